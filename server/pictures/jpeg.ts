/** A decoded picture. The first plane holds the brightness, the other two hold colour differences. All have the full size. */
export interface Planes {
  width: number
  height: number
  /**
   * Pixel (x, y) is at y * width + x. A greyscale picture has only one plane.
   */
  planes: Uint8ClampedArray[]
}

/**
 * Filled in three steps: the frame header gives `h`, `v` and `quant`, the scan header gives the
 * Huffman tables, and `scan` adds the rest.
 */
interface Component {
  h: number
  v: number
  quant: number[]
  dc: Codes
  ac: Codes
  last: number
  stride: number
  samples: Uint8ClampedArray
}

/** Huffman codes and their values. Each key combines a code's length and its bits. */
type Codes = Map<number, number>

/**
 * Maps a coefficient's place in the stream to its row-by-row place in the block: the third one
 * (index 2) goes to 8, the start of the second row.
 */
const zigzag = [
  0, 1, 8, 16, 9, 2, 3, 10, 17, 24, 32, 25, 18, 11, 4, 5, 12, 19, 26, 33, 40, 48, 41, 34, 27, 20, 13, 6, 7, 14, 21, 28, 35, 42, 49, 56, 57,
  50, 43, 36, 29, 22, 15, 23, 30, 37, 44, 51, 58, 59, 52, 45, 38, 31, 39, 46, 53, 60, 61, 54, 47, 55, 62, 63,
]
/**
 * Indexed by sample * 8 + frequency. Frequency 0 has the smaller weight, about 0.354.
 */
const cosines = Array.from({ length: 64 }, (_, at) => {
  const [x, u] = [at >> 3, at & 7]
  return (Math.cos(((2 * x + 1) * u * Math.PI) / 16) * (u ? 1 : Math.SQRT1_2)) / 2
})

/** Turns eight rows or columns of a block from frequencies into samples. */
function transform(from: Float32Array, to: Float32Array, step: number, next: number) {
  for (let line = 0; line < 8; line++) {
    for (let x = 0; x < 8; x++) {
      let sum = 0
      for (let u = 0; u < 8; u++) sum += cosines[x * 8 + u] * from[line * next + u * step]
      to[line * next + x * step] = sum
    }
  }
}

/** Reads baseline JPEG, which browsers make from a canvas. Other formats give `undefined`. */
export function readJpeg(data: Uint8Array): Planes | undefined {
  if (data[0] !== 0xff || data[1] !== 0xd8) return
  const quants: number[][] = []
  const tables: Codes[] = []
  const components = new Map<number, Component>()
  let [width, height, restart, at] = [0, 0, 0, 2]
  const word = (where: number) => (data[where] << 8) | data[where + 1]

  while (at < data.length) {
    const marker = data[at + 1]
    // A segment's length includes its own two bytes, but not the two of the marker.
    const end = at + 2 + word(at + 2)
    let read = at + 4
    at = end
    if (marker === 0xdb) {
      while (read < end) {
        const id = data[read++]
        // The table stays in stream order, so it is indexed by `k` and not by `zigzag[k]`.
        quants[id & 15] = Array.from({ length: 64 }, () => (id >> 4 ? word((read += 2) - 2) : data[read++]))
      }
    } else if (marker === 0xc4) {
      while (read < end) {
        const id = data[read++]
        const counts = data.subarray(read, (read += 16))
        const codes: Codes = new Map()
        let code = 0
        counts.forEach((count, length) => {
          // The length is part of the key because 00 and 000 are different codes. With one code of
          // two bits and more of three, the first is 00 and the next is (0 + 1) << 1, which is
          // 010.
          for (let one = 0; one < count; one++) codes.set(((length + 1) << 16) | code++, data[read++])
          code <<= 1
        })
        // The high half of `id` is 1 for AC tables, so they start at index 16.
        tables[id] = codes
      }
    } else if (marker === 0xdd) {
      restart = word(read)
    } else if (marker === 0xc0 || marker === 0xc1) {
      ;[height, width] = [word(read + 1), word(read + 3)]
      for (let one = read + 6; one < end; one += 3) {
        // The quantisation table is looked up now, so its segment must come before this one.
        components.set(data[one], { h: data[one + 1] >> 4, v: data[one + 1] & 15, quant: quants[data[one + 2]] } as Component)
      }
    } else if (marker === 0xda) {
      // Checked before `scan` allocates its planes. 5000 x 4000 pixels is just allowed.
      if (!width || !height || width * height > 2e7) return
      for (let one = read + 1; one < end - 3; one += 2) {
        const component = components.get(data[one])!
        Object.assign(component, { dc: tables[data[one + 1] >> 4], ac: tables[16 + (data[one + 1] & 15)] })
      }
      return scan(data, end, { width, height, restart, components: [...components.values()] })
    } else if ((marker & 0xf0) === 0xc0) return
  }
}

interface Frame {
  width: number
  height: number
  restart: number
  components: Component[]
}

function scan(data: Uint8Array, start: number, { width, height, restart, components }: Frame): Planes {
  const across = Math.max(...components.map(({ h }) => h))
  const down = Math.max(...components.map(({ v }) => v))
  const columns = Math.ceil(width / (8 * across))
  const rows = Math.ceil(height / (8 * down))
  for (const one of components) {
    // Planes are padded to whole units. At width 100 with `across` 2 there are 7 columns, so a
    // component with `h` 1 has a stride of 56.
    one.stride = columns * one.h * 8
    Object.assign(one, { last: 0, samples: new Uint8ClampedArray(one.stride * rows * one.v * 8) })
  }

  let [at, bits, bitsLeft] = [start, 0, 0]
  const bit = () => {
    if (!bitsLeft) {
      // After the end of the data, bits read as 0, so decoding a block still ends.
      bits = data[at++] ?? 0
      // In the coded data, a 0xff byte is followed by a filler byte that carries no bits.
      if (bits === 0xff) at++
      bitsLeft = 8
    }
    return (bits >> --bitsLeft) & 1
  }
  const value = (codes: Codes) => {
    for (let code = 0, length = 1; length <= 16; length++) {
      code = (code << 1) | bit()
      const found = codes.get((length << 16) | code)
      if (found !== undefined) return found
    }
    return 0
  }
  const number = (size: number) => {
    let bits = 0
    for (let one = 0; one < size; one++) bits = (bits << 1) | bit()
    // A leading 0 bit means a negative number. With size 3, 101 is 5, but 010 is 2 - 8 + 1 = -5.
    return size && bits < 1 << (size - 1) ? bits - (1 << size) + 1 : bits
  }

  const [block, half, samples] = [new Float32Array(64), new Float32Array(64), new Float32Array(64)]
  const readBlock = (one: Component, x: number, y: number) => {
    block.fill(0)
    // The stream holds only the difference from the same component's previous block, so blocks
    // must be read in stream order.
    one.last += number(value(one.dc))
    block[0] = one.last * one.quant[0]
    for (let k = 1; k < 64; k++) {
      const run = value(one.ac)
      if (!run) break
      // The high half counts zeros to skip and the low half is the size of the next number. 0xf0
      // skips 16 places: 15 here and one by the loop.
      k += run >> 4
      if (run & 15) block[zigzag[k]] = number(run & 15) * one.quant[k]
    }
    // Rows first, then columns: the second call swaps the two step widths.
    transform(block, half, 1, 8)
    transform(half, samples, 8, 1)
    for (let line = 0; line < 8; line++) {
      for (let column = 0; column < 8; column++) {
        // Samples are centred on 0 until here. The clamped array keeps results within 0 to 255.
        one.samples[(y * 8 + line) * one.stride + x * 8 + column] = samples[line * 8 + column] + 128
      }
    }
  }

  for (let unit = 0; unit < rows * columns; unit++) {
    if (restart && unit && unit % restart === 0) {
      bitsLeft = 0
      while (data[at] !== 0xff || data[at + 1] < 0xd0 || data[at + 1] > 0xd7) at++
      at += 2
      // Differences start from 0 again after a restart, so an older sum would shift the brightness
      // or colour of all later blocks.
      for (const one of components) one.last = 0
    }
    const [row, column] = [Math.floor(unit / columns), unit % columns]
    for (const one of components) {
      // A unit holds `h` x `v` blocks of each component in turn, for example four of brightness,
      // then one of each colour.
      for (let y = 0; y < one.v; y++) for (let x = 0; x < one.h; x++) readBlock(one, column * one.h + x, row * one.v + y)
    }
  }

  const planes = components.map(({ h, v, stride, samples }) => {
    const plane = new Uint8ClampedArray(width * height)
    for (let y = 0; y < height; y++) {
      const line = Math.floor((y * v) / down) * stride
      // Repeats samples of smaller components to reach full size: with `h` 1 and `across` 2,
      // pixels 4 and 5 both take sample 2.
      for (let x = 0; x < width; x++) plane[y * width + x] = samples[line + Math.floor((x * h) / across)]
    }
    return plane
  })
  return { width, height, planes }
}
