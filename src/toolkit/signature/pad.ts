/** The pad on which people sign stands a quarter turn clockwise on an upright phone, so that they write along its long side. */

export interface Size {
  width: number
  height: number
}

/** The position of a finger on the pad. `x` runs along the pad's own text, also when the pad is `turned`. */
export const onPad = (
  { clientX, clientY }: Pick<PointerEvent, 'clientX' | 'clientY'>,
  box: Pick<DOMRect, 'left' | 'top' | 'right'>,
  turned: boolean,
) => (turned ? { x: clientY - box.top, y: box.right - clientX } : { x: clientX - box.left, y: clientY - box.top })

/** When the phone is turned, the pad gets another shape. The earlier writing is then shown whole and in the middle. */
export function fit(written: Size, pad: Size) {
  const scale = Math.min(pad.width / written.width, pad.height / written.height)
  return { scale, x: (pad.width - written.width * scale) / 2, y: (pad.height - written.height * scale) / 2 }
}
