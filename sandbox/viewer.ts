import { getDocument, GlobalWorkerOptions, InvalidPDFException } from 'pdfjs-dist/legacy/build/pdf.mjs'
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'

/**
 * The stand-in server's page for PDF files. It draws the files itself, because many phone browsers can't show a PDF in a frame.
 */

GlobalWorkerOptions.workerSrc = worker

/** Some Chinese PDF files need character maps that aren't in the file itself. */
const maps = import.meta.glob<string>('/node_modules/pdfjs-dist/cmaps/*.bcmap', { query: '?url', import: 'default' })

class CharacterMaps {
  async fetch({ filename }: { filename: string }) {
    const address = await maps[`/node_modules/pdfjs-dist/cmaps/${filename}`]?.()
    if (!address) throw new Error(`no ${filename}`)
    return new Uint8Array(await (await fetch(address)).arrayBuffer())
  }
}

/**
 * The scale for a page of this width. Firefox loses thin strokes if it makes a picture much smaller. So on a computer's screen with
 * large pixels, a page is drawn only about one and a half times as wide as it is shown.
 */
function scaleFor(width: number) {
  if (devicePixelRatio >= 2) return 2
  const marginsAndScrollBar = 32
  const shown = (document.body.clientWidth - marginsAndScrollBar) * devicePixelRatio
  return Math.min(2, (1.5 * shown) / width)
}

const notice = document.querySelector('p')!
try {
  const file = new URLSearchParams(location.search).get('file') ?? ''
  const url = new URL(file, location.origin)
  if (url.origin !== location.origin) throw new Error('not a file of this server')
  const pdf = await getDocument({ url: url.href, BinaryDataFactory: CharacterMaps, useWorkerFetch: false }).promise
  for (let number = 1; number <= pdf.numPages; number++) {
    const page = await pdf.getPage(number)
    const viewport = page.getViewport({ scale: scaleFor(page.getViewport({ scale: 1 }).width) })
    const canvas = Object.assign(document.createElement('canvas'), { width: viewport.width, height: viewport.height })
    await page.render({ canvas, viewport }).promise
    document.body.append(canvas)
    notice.remove()
  }
} catch (error) {
  console.warn(error)
  notice.textContent = error instanceof InvalidPDFException ? '该文件无法在此显示' : '文件无法显示，请稍后重试'
}
