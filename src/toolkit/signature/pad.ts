/**
 * People sign on this pad. On an upright phone the pad is turned clockwise by 90 degrees, so that people write along the phone's
 * long side.
 */

export interface Size {
  width: number
  height: number
}

/** The position of a finger on the pad. `x` grows in the direction of writing, even if the pad is `turned`. */
export const onPad = (
  { clientX, clientY }: Pick<PointerEvent, 'clientX' | 'clientY'>,
  box: Pick<DOMRect, 'left' | 'top' | 'right'>,
  turned: boolean,
) => (turned ? { x: clientY - box.top, y: box.right - clientX } : { x: clientX - box.left, y: clientY - box.top })

/** If the phone is turned, the pad's shape changes. Then the earlier writing is scaled to fit and shown in the middle. */
export function fit(written: Size, pad: Size) {
  const scale = Math.min(pad.width / written.width, pad.height / written.height)
  return { scale, x: (pad.width - written.width * scale) / 2, y: (pad.height - written.height * scale) / 2 }
}
