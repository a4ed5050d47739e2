import { act, ask, say } from './ask'
import { inTime } from './http'
import { portalBridge } from './portal'
import { shellModule } from './shell'

/** Files that the person chooses, downloads or opens. */

/**
 * The types to name where people choose a picture. With "image/*" alone, Chrome and Edge offer no camera on Android 14 and later. A
 * second type, which no file has, brings the camera back. Both browsers get it on each Android, because they hide its version.
 * Browsers in chat apps need "image/*" alone.
 */
export const pictureTypes = () =>
  /Android.*\) Chrome\/\S+ (Mobile )?Safari\/\S+( EdgA\/\S+)?$/.test(navigator.userAgent) ? 'image/*,android/camera' : 'image/*'

/** Lets the person choose one file. Gives `undefined` if they close the chooser. */
export function chooseFile(accept = ''): Promise<File | undefined> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept })
    const end = (file?: File) => {
      removeEventListener('pointerdown', touched, true)
      resolve(file)
    }
    const opened = performance.now()
    // People often tap twice. The second tap can come before the chooser is open, so taps in the first second are ignored.
    const touched = ({ timeStamp }: Event) => timeStamp - opened > 1000 && end()
    input.onchange = () => end(input.files?.[0])
    input.oncancel = () => end()
    // Older browsers don't report a closed chooser. A touch on the page shows that it is closed. The listener also keeps `input`
    // in memory. Without it, iPhones lose the chosen file.
    addEventListener('pointerdown', touched, true)
    input.click()
  })
}

/** True in an app on an iPhone's home screen. Other phones have no `standalone`. */
const onHomeScreen = () => 'standalone' in navigator && Boolean(navigator.standalone)

/**
 * True in the browser inside a chat app. Its name has "; wv)" on Android, and no "Safari" on an iPhone. If neither is the case, the
 * name of the chat app itself tells it. An app on an iPhone's home screen, a phone shell and the government-service app have such
 * names too, but don't count.
 */
function inChatApp() {
  if (onHomeScreen() || shellModule() || portalBridge()) return false
  return /; wv\)|MicroMessenger|AliApp|iPhone(?!.*Safari)/.test(navigator.userAgent)
}

/** Many browsers inside chat apps ignore downloads and new windows, and report nothing. So people there are told what to do. */
function clickLink(link: Partial<HTMLAnchorElement>) {
  Object.assign(document.createElement('a'), link).click()
  if (inChatApp()) void say('如果文件没有打开，请用其他浏览器打开本应用后重试')
}

/** Opens an address outside the app. Browsers allow it only right after a tap. */
export const openOutside = (href: string) => clickLink({ href, target: '_blank', rel: 'noopener noreferrer' })

/**
 * In an app on an iPhone's home screen, a download leads to a screen without a way back. So a file goes to the phone's share sheet
 * there, if the phone can share it.
 */
const goesToShareSheet = (file: File) => onHomeScreen() && Boolean(navigator.canShare?.({ files: [file] }))

/** The name of the file at an address. */
function fileName(address: string) {
  const name = address.split(/[?#]/)[0].split('/').pop()!
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** Downloads a file and never shows it, because a web page from the app's own server could act for the logged-in person. */
export function download(href: string) {
  const follow = () => clickLink({ href, download: '', target: '_blank', rel: 'noopener noreferrer' })
  const name = fileName(href)
  if (!goesToShareSheet(new File([], name))) return follow()
  // The share sheet needs the file's content, and some servers don't let the app fetch it.
  void act('加载中', async () => {
    if ((await openFile(href, name)) !== 'opened') follow()
  })
}

/** Hands a file to the phone's own viewer, or to its share sheet. */
function handOver(file: File) {
  const save = () => {
    const href = URL.createObjectURL(file)
    clickLink({ href, download: file.name })
    setTimeout(() => URL.revokeObjectURL(href), 60_000)
  }
  if (!goesToShareSheet(file)) return save()
  const share = () =>
    navigator.share({ files: [file] }).catch((error: Error) => {
      // The person has closed the sheet.
      if (error.name !== 'AbortError') throw error
    })
  // The sheet opens only shortly after a tap. After a long download, another tap is needed.
  void share().catch(async () => {
    if (await ask('文件已下载', { ok: '打开' })) await share().catch(save)
  })
}

/** Reads a file part by part. Each part has its own 60 seconds, so a large file also arrives on a slow network. */
async function readFile(reply: Response): Promise<Blob> {
  const reader = reply.body!.getReader()
  const parts: BlobPart[] = []
  for (;;) {
    const { done, value } = await inTime(reader.read())
    // `blob()` sets the file's type. Browsers derive it from the headers in different ways.
    if (done) return new Response(new Blob(parts), reply).blob()
    parts.push(value)
  }
}

/** Fetches a file and hands it to the phone's own viewer. If the server sends a page instead, the viewer doesn't get it. */
export async function openFile(address: string, download: string): Promise<'opened' | 'page' | 'failed'> {
  const request = new AbortController()
  try {
    const reply = await inTime(fetch(address, { signal: request.signal }))
    if (reply.status !== 200) return 'failed'
    if (reply.headers.get('content-type')?.includes('html')) return 'page'
    const file = await readFile(reply)
    // Some servers report an error as JSON. But people can also have uploaded a JSON file.
    const isError = file.type.includes('/json') && !/json$/i.test(download)
    if (!file.size || isError) return 'failed'
    handOver(new File([file], download, { type: file.type }))
    return 'opened'
  } catch {
    return 'failed'
  } finally {
    request.abort()
  }
}

/** A file's content as a data URL. */
export const dataUrl = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
