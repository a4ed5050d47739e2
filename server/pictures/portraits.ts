import { columns, frame, marksOf, rows, type MarkKind } from './marks.ts'

type Colour = readonly [red: number, green: number, blue: number]

/**
 * A JPEG consists of squares that are eight pixels wide. Here each square has only one colour. This keeps files small, and no
 * drawing library is needed.
 */
const square = 8

const word = (value: number) => [value >> 8, value & 255]
const segment = (marker: number, ...body: number[]) => [0xff, marker, ...word(body.length + 2), ...body]
const header = (width: number, height: number) => [
  ...[0xff, 0xd8],
  ...segment(0xe0, ...Buffer.from('JFIF\0'), 1, 1, 0, 0, 1, 0, 1, 0, 0),
  ...segment(0xdb, 0, ...Array<number>(64).fill(square)),
  ...segment(0xc0, 8, ...word(height), ...word(width), 3, 1, 0x11, 0, 2, 0x11, 0, 3, 0x11, 0),
  // The first Huffman table has a code of four bits for each possible length of a colour difference, from 0 to 8 bits.
  // The second table has only one code, which says that a square has no finer details.
  ...segment(0xc4, 0, ...[0, 0, 0, 9, ...Array<number>(12).fill(0)], ...[0, 1, 2, 3, 4, 5, 6, 7, 8]),
  ...segment(0xc4, 0x10, 1, ...Array<number>(15).fill(0), 0),
  ...segment(0xda, 3, 1, 0, 2, 0, 3, 0, 0, 63, 0),
]

function jpeg(width: number, height: number, colourAt: (x: number, y: number) => Colour) {
  const bytes = header(width * square, height * square)
  let [byte, count] = [0, 0]
  const put = (bits: number, length: number) => {
    for (let one = length - 1; one >= 0; one--) {
      byte = (byte << 1) | ((bits >> one) & 1)
      if (++count < 8) continue
      bytes.push(byte, ...(byte === 255 ? [0] : []))
      ;[byte, count] = [0, 0]
    }
  }
  const last = [0, 0, 0]
  for (let at = 0; at < width * height; at++) {
    const [red, green, blue] = colourAt(at % width, Math.floor(at / width))
    const light = 0.299 * red + 0.587 * green + 0.114 * blue
    ;[light - 128, (blue - light) * 0.564, (red - light) * 0.713].forEach((exact, plane) => {
      const value = Math.max(-128, Math.min(127, Math.round(exact)))
      const difference = value - last[plane]
      const length = difference ? 32 - Math.clz32(Math.abs(difference)) : 0
      put(length, 4)
      put(difference < 0 ? difference + (1 << length) - 1 : difference, length)
      put(0, 1)
      last[plane] = value
    })
  }
  put(127, 7)
  return Buffer.from([...bytes, 0xff, 0xd9]).toString('base64')
}

const [width, height] = [60, 76]
const black: Colour = [20, 20, 20]
const white: Colour = [255, 255, 255]
const magenta: Colour = [255, 0, 255]
const skins: Colour[] = [
  [242, 207, 178],
  [229, 188, 155],
  [214, 170, 136],
]
const hairs: Colour[] = [
  [34, 30, 30],
  [58, 42, 34],
  [92, 88, 90],
]
const shirts: Colour[] = [
  [49, 92, 160],
  [70, 120, 100],
  [120, 76, 110],
  [90, 96, 112],
]

const ellipse = (x: number, y: number, wide: number, high: number) => (px: number, py: number) =>
  ((px - x) / wide) ** 2 + ((py - y) / high) ** 2 <= 1
const box = (left: number, top: number, wide: number, high: number) => (px: number, py: number) =>
  px >= left && px < left + wide && py >= top && py < top + high

const [cellWidth, cellHeight, marksLeft, marksTop] = [3, 2, 3, 60]

/** A sample face as a Base64 JPEG. The same number always gives the same face. The blocks on the shirt hold the number. */
export function drawFace(number: string, kind: MarkKind = 'face'): string {
  const seed = [...number].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 9973, 7)
  const choose = <T>(from: T[], by: number) => from[Math.floor(seed / by) % from.length]
  const [skin, hair, shirt] = [choose(skins, 1), choose(hairs, 3), choose(shirts, 9)]
  const long = Number(number[16]) % 2 === 0
  const marks = marksOf({ kind, number })
  const layers: [shape: (x: number, y: number) => boolean, colour: Colour][] = [
    [ellipse(30, 25, 17, 20), hair],
    ...(long ? [[box(13, 25, 34, 24), hair] as (typeof layers)[0]] : []),
    [ellipse(30, 66, 28, 18), shirt],
    [box(25, 40, 10, 10), skin],
    [ellipse(30, 29, 14, 17), skin],
    [box(18, 12, 24, 7), hair],
    [ellipse(24, 28, 2, 1.6), black],
    [ellipse(36, 28, 2, 1.6), black],
    [box(21, 24, 6, 1), hair],
    [box(33, 24, 6, 1), hair],
    [box(29, 31, 2, 3), [200, 150, 122]],
    [box(26, 38, 8, 1), [178, 84, 80]],
  ]
  return jpeg(width, height, (x, y) => {
    const column = Math.floor((x - marksLeft) / cellWidth)
    const row = Math.floor((y - marksTop) / cellHeight)
    if (column >= 0 && column < columns + 2 * frame && row >= 0 && row < rows + 2 * frame) {
      const [inColumn, inRow] = [column - frame, row - frame]
      if (inColumn < 0 || inColumn >= columns || inRow < 0 || inRow >= rows) return magenta
      return marks[inRow * columns + inColumn] ? black : white
    }
    return layers.findLast(([shape]) => shape(x, y))?.[1] ?? [214, 228, 244]
  })
}

/** A sample signature: one stroke of ink on white. */
export function drawSignature(): string {
  const stroke = Array.from({ length: 400 }, (_, at) => {
    const t = at / 400
    return [6 + t * 68 + 4 * Math.sin(t * 31), 20 + 11 * Math.sin(t * 19) * (1 - t / 2)]
  })
  const ink = new Set(stroke.map(([x, y]) => Math.round(y) * 80 + Math.round(x)))
  return jpeg(80, 40, (x, y) => (ink.has(y * 80 + x) ? black : white))
}
