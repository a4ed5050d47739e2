/** Pictures: they are read, made smaller and turned into JPEGs. */

/**
 * Fails if the browser can't show the picture. A browser that is set to show no pictures reports neither a success nor an error.
 * So this also fails after 30 seconds.
 */
export const loadImage = (source: string): Promise<HTMLImageElement> =>
  new Promise((resolve, reject) => {
    const image = new Image()
    const fail = () => reject(new Error('not a picture'))
    image.onload = () => resolve(image)
    image.onerror = fail
    setTimeout(fail, 30_000)
    image.src = source
  })

/** Phones can't draw a canvas with more pixels than this. They report no error, but give "data:," as its picture. */
const maxPixels = 4096 * 4096

/** The picture as an upright JPEG data URL, no side longer than `longest` pixels. */
export function toJpeg(image: HTMLImageElement | HTMLVideoElement, quality: number, longest = Infinity): string {
  const [width, height] = 'videoWidth' in image ? [image.videoWidth, image.videoHeight] : [image.naturalWidth, image.naturalHeight]
  const scale = Math.min(1, longest / Math.max(width, height), Math.sqrt(maxPixels / (width * height)))
  const canvas = document.createElement('canvas')
  // If both sides were rounded up, the canvas could have a few pixels too many.
  canvas.width = Math.floor(width * scale)
  canvas.height = Math.floor(height * scale)
  const context = canvas.getContext('2d')!
  // JPEG has no transparency. Without a white background, transparent parts would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality)
}

/** Like `toJpeg`, but for a request. The quality is lowered until the picture has less than `most` bytes. */
export function fitJpeg(image: HTMLImageElement, most: number, longest?: number): string {
  for (let quality = 0.8; ; quality *= 0.7) {
    const picture = toJpeg(image, quality, longest)
    if (picture.length * 0.75 < most || quality < 0.05) return picture
  }
}
