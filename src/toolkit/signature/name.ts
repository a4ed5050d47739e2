/** The greatest length of a line, when a name is drawn as a signature. */
const maxLineWidth = 140
export const picture = { width: 170, height: 200 }

/**
 * The text of each line and the point where it begins. The lines are in the middle of the picture, one below the other.
 * `measure` gives the length of a text in the picture's font.
 */
export function nameLines(name: string, measure: (text: string) => number) {
  const lines = ['']
  for (const char of name) {
    if (measure(lines.at(-1) + char) > maxLineWidth) lines.push('')
    lines[lines.length - 1] += char
  }
  return lines.map((text, at) => ({ text, x: 15, y: 100 - 10 * lines.length + 25 * at }))
}
