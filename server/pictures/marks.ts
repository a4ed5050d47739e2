import { bytesOf } from '../values.ts'
import { readJpeg, type Planes } from './jpeg.ts'

/**
 * Drawn cards and faces carry their person's number as blocks in a magenta frame. The blocks can still be read after a phone
 * has scaled, cropped or compressed the picture. The recognition service reads nothing else.
 */
interface Mark {
  kind: MarkKind
  number: string
}

const kinds = ['face', 'portrait', 'emblem', 'expired'] as const
/** A live face, the portrait side of a card, its emblem side, and the emblem side of an expired card. */
export type MarkKind = (typeof kinds)[number]

const digits = '0123456789X'
export const columns = 16
export const rows = 5
/** The frame around the blocks is as wide as one block. */
export const frame = 1

const checksum = (symbols: number[]) => symbols.reduce((sum, symbol, at) => sum + symbol * (at + 1), 0) & 15

/** The blocks row by row: true is black, false is white. */
export function marksOf({ kind, number }: Mark): boolean[] {
  const symbols = [kinds.indexOf(kind), ...[...number.toUpperCase().padEnd(18).slice(0, 18)].map((char) => digits.indexOf(char) & 15)]
  return [...symbols, checksum(symbols)].flatMap((symbol) => [8, 4, 2, 1].map((bit) => (symbol & bit) > 0))
}

/** Finds the frame, which is the only strong magenta in the picture. */
function findFrame({ width, height, planes: [, blue, red] }: Planes) {
  let [left, right, top, bottom] = [width, -1, height, -1]
  for (let at = 0; at < blue.length; at++) {
    if (blue[at] < 165 || red[at] < 185) continue
    const [x, y] = [at % width, Math.floor(at / width)]
    left = Math.min(left, x)
    right = Math.max(right, x)
    top = Math.min(top, y)
    bottom = Math.max(bottom, y)
  }
  return { left, top, cellWidth: (right - left + 1) / (columns + 2 * frame), cellHeight: (bottom - top + 1) / (rows + 2 * frame) }
}

/** Reads the kind of picture and the person's number from the blocks. A picture without blocks gives `undefined`. */
export function readMark(picture: string): Mark | undefined {
  const image = readJpeg(bytesOf(picture))
  if (!image || image.planes.length < 3) return
  const { left, top, cellWidth, cellHeight } = findFrame(image)
  if (!(cellWidth >= 2 && cellHeight >= 2)) return
  const symbols = Array.from({ length: (columns * rows) / 4 }, (_, symbol) =>
    [0, 1, 2, 3].reduce((value, bit) => {
      const at = symbol * 4 + bit
      const x = Math.floor(left + ((at % columns) + frame + 0.5) * cellWidth)
      const y = Math.floor(top + (Math.floor(at / columns) + frame + 0.5) * cellHeight)
      return value * 2 + Number(image.planes[0][y * image.width + x] < 128)
    }, 0),
  )
  const check = symbols.pop()
  const kind = kinds[symbols[0]]
  if (!kind || check !== checksum(symbols)) return
  return {
    kind,
    number: symbols
      .slice(1)
      .map((symbol) => digits[symbol] ?? '')
      .join(''),
  }
}
