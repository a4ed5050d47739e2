/** Values as all records of the server write them. */

/** The key of a record: 32 hexadecimal digits. */
export const newId = () => crypto.randomUUID().replaceAll('-', '')

/** A moment as people read it; without one, now. */
export const clock = (time: string | number = Date.now()) => new Date(time).toLocaleString('sv-SE')

/** Identity numbers may end with an "x" written either way. */
export const sameNumber = (one: string, other: string) => one.toUpperCase() === other.toUpperCase()

/** Pictures are kept as data URLs; who reads or draws them knows only their Base64 text. */
export const dataUrl = (base64: string) => `data:image/jpeg;base64,${base64}`
export const base64Of = (url: string) => url.replace(/^data:[^,]*,/, '')
