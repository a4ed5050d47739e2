/** The name as a signature: broken into lines no longer than this, around the middle of the picture. */
const longest = 140
export const picture = { width: 170, height: 200 }

/** What stands on each line, and where it begins. `measure` tells how long a text is in the picture's font. */
export function nameLines(name: string, measure: (text: string) => number) {
  const lines = ['']
  for (const char of name) {
    if (measure(lines.at(-1) + char) > longest) lines.push('')
    lines[lines.length - 1] += char
  }
  return lines.map((text, at) => ({ text, x: 15, y: 100 - 10 * lines.length + 25 * at }))
}
