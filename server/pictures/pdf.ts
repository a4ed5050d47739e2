/** A text or a JPEG picture. Titles have a larger `size` and are centred with `middle`. */
export type Block = { text: string; size?: number; middle?: true } | { picture: Buffer; width: number }

const page = { width: 595, height: 842, margin: 56 }

/** Text uses the PDF reader's own Chinese font, because the file contains none. */
const font = [
  '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light-UniGB-UTF16-H /Encoding /UniGB-UTF16-H /DescendantFonts [4 0 R] >>',
  `<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /DW 1000 /W [1 95 500 814 939 500]
 /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >> /FontDescriptor 5 0 R >>`,
  `<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880]
 /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>`,
]

const narrow = (char: string) => char < '\u0080'
const widthOf = (text: string) => [...text].reduce((sum, char) => sum + (narrow(char) ? 0.5 : 1), 0)

/** Cuts a text into lines that are at most as wide as `most` Chinese characters. */
function wrap(text: string, most: number): string[] {
  const lines = ['']
  for (const char of text) {
    if (widthOf(lines.at(-1) + char) > most) lines.push('')
    lines[lines.length - 1] += char
  }
  return lines
}

const hex = (text: string) => `<${Buffer.from(text, 'utf16le').swap16().toString('hex')}>`

/** A rare character has a string of its own, because some PDF readers misread the rest of its string. */
const strings = (line: string) =>
  line
    .split(/([\u{10000}-\u{10ffff}])/u)
    .map(hex)
    .join('')

/** Width and height stand in the picture's frame header. */
function sizeOf(jpeg: Buffer) {
  let at = 2
  while (at < jpeg.length && (jpeg[at + 1] < 0xc0 || jpeg[at + 1] > 0xc2)) at += 2 + jpeg.readUInt16BE(at + 2)
  return { height: jpeg.readUInt16BE(at + 5), width: jpeg.readUInt16BE(at + 7) }
}

/** Writes the blocks one below the other on as many pages as they need. */
export function makePdf(blocks: Block[]): Buffer {
  const pages: string[] = ['']
  const pictures: string[] = []
  let top = page.height - page.margin
  const draw = (height: number, commands: (bottom: number) => string) => {
    if (top - height < page.margin) {
      pages.push('')
      top = page.height - page.margin
    }
    top -= height
    pages[pages.length - 1] += `${commands(top)}\n`
  }
  for (const block of blocks) {
    if ('picture' in block) {
      const { width, height } = sizeOf(block.picture)
      const drawn = (block.width * height) / width
      const name = `P${pictures.length}`
      pictures.push(
        `<< /Type /XObject /Subtype /Image /Width ${width} /Height ${height} /ColorSpace /DeviceRGB /BitsPerComponent 8
 /Filter /DCTDecode /Length ${block.picture.length} >>\nstream\n${block.picture.toString('latin1')}\nendstream`,
      )
      draw(drawn + 8, (bottom) => `q ${block.width} 0 0 ${drawn.toFixed(2)} ${page.margin} ${bottom.toFixed(2)} cm /${name} Do Q`)
      continue
    }
    const { text, size = 12, middle } = block
    const room = page.width - 2 * page.margin
    for (const line of wrap(text, room / size)) {
      const left = page.margin + (middle ? (room - widthOf(line) * size) / 2 : 0)
      draw(size * 1.8, (bottom) => `BT /F ${size} Tf ${left.toFixed(2)} ${(bottom + size * 0.5).toFixed(2)} Td [${strings(line)}] TJ ET`)
    }
  }

  const first = 6 + pictures.length
  const names = pictures.map((_, at) => `/P${at} ${6 + at} 0 R`).join(' ')
  const sheets = pages.flatMap((commands, at) => [
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${page.width} ${page.height}] /Contents ${first + at * 2 + 1} 0 R
 /Resources << /Font << /F 3 0 R >> /XObject << ${names} >> >> >>`,
    `<< /Length ${commands.length} >>\nstream\n${commands}endstream`,
  ])
  const kids = pages.map((_, at) => `${first + at * 2} 0 R`).join(' ')
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${kids}] /Count ${pages.length} >>`,
    ...font,
    ...pictures,
    ...sheets,
  ]

  let file = '%PDF-1.5\n'
  const starts = objects.map((object, at) => {
    const start = file.length
    file += `${at + 1} 0 obj\n${object}\nendobj\n`
    return String(start).padStart(10, '0')
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${starts.map((start) => `${start} 00000 n \n`).join('')}`
  file += `${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
  return Buffer.from(file, 'latin1')
}
