/** The pictures and sounds of the chat server: emoji, the symbols of its tools, and the sound of a new message. */

const eyes = '<circle cx="21" cy="26" r="3"/><circle cx="43" cy="26" r="3"/>'
const line = 'fill="none" stroke="#5b4210" stroke-width="3" stroke-linecap="round"'

/** The emoji, each with its file name, its text code and its drawing. */
const faces: [file: string, title: string, drawn: string][] = [
  ['smile', '[微笑]', `${eyes}<path d="M20 38q12 11 24 0" ${line}/>`],
  ['laugh', '[大笑]', `<path d="M16 27q5-6 10 0M38 27q5-6 10 0" ${line}/><path d="M19 36h26q-3 14-13 14T19 36z"/>`],
  ['wink', '[眨眼]', `<circle cx="21" cy="26" r="3"/><path d="M38 27h10M22 39q10 8 20 0" ${line}/>`],
  ['thanks', '[感谢]', `<path d="M16 28q5-6 10 0M38 28q5-6 10 0M22 39q10 8 20 0" ${line}/>`],
  ['surprised', '[惊讶]', `${eyes}<circle cx="32" cy="43" r="6"/>`],
  ['puzzled', '[疑问]', `${eyes}<path d="M17 19l9-3M24 43l16-4" ${line}/>`],
  ['sad', '[难过]', `${eyes}<path d="M21 45q11-10 22 0" ${line}/>`],
  ['crying', '[流泪]', `${eyes}<path d="M21 45q11-10 22 0" ${line}/><path d="M18 32q-5 9 0 11t6-3q0-4-6-8z" fill="#5aa9e6"/>`],
]

/** The emoji list for the deployment's settings. */
export const expression = faces.map(([file, title]) => ({ src: `/face/${file}.svg`, title }))

const svg = (size: number, drawn: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 64 64">${drawn}</svg>`
const face = (drawn: string) => svg(60, `<circle cx="32" cy="32" r="28" fill="#ffd65c"/><g fill="#5b4210">${drawn}</g>`)
const symbol = (drawn: string) => svg(48, `<path d="${drawn}" fill="none" stroke="#4a5666" stroke-width="4" stroke-linejoin="round"/>`)

export const pictures: Record<string, string> = {
  ...Object.fromEntries(faces.map(([file, , drawn]) => [`face/${file}.svg`, face(drawn)])),
  'more.png': svg(60, `<path d="M32 20v24M20 32h24" ${line}/><circle cx="32" cy="32" r="24" ${line}/>`.replaceAll('#5b4210', '#4a5666')),
  'order.svg': symbol('M16 10h32v44H16zM24 22h16M24 32h16M24 42h9'),
  'goods.svg': symbol('M10 14q12-5 22 2 10-7 22-2v36q-12-5-22 2-10-7-22-2zM32 16v36'),
  'file.svg': symbol('M10 14h44v36H10zM10 44l14-14 10 10 8-7 12 11M40 24h4'),
}

/** Two short tones, as a sound file of 8,000 samples a second. */
export function ring(): Buffer {
  const samples = Buffer.from(
    Array.from({ length: 2400 }, (_, at) => 128 + 50 * Math.sin((at / 8000) * 2 * Math.PI * (at < 1200 ? 880 : 1175))),
  )
  const head = Buffer.alloc(44)
  head.write('RIFF    WAVEfmt ')
  head.writeUInt32LE(36 + samples.length, 4)
  ;[16, 0x10001, 8000, 8000, 0x80001].forEach((value, at) => head.writeUInt32LE(value, 16 + at * 4))
  head.write('data', 36)
  head.writeUInt32LE(samples.length, 40)
  return Buffer.concat([head, samples])
}
