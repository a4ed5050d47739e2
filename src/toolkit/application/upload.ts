import type { SentFile } from '@/app/operations/archive'
import type { MaterialOfFile } from '@/app/operations/items'
import { call, valueOrThrow } from '@/app/request'
import { dataUrl } from '@/platform/files'
import { Refused } from '@/platform/http'
import { loadImage, toJpeg } from '@/platform/pictures'

/** An operation that stores a file, with the arguments that it needs besides the file. */
export type Upload =
  { operation: 'radedeout.upArchiveFile'; args: { docId: string } } | { operation: 'olmu.out.uploadInfoflowResource'; args: MaterialOfFile }

/**
 * The fields that describe a file. If `isfiletype` is 1, `fileType` is the extension, and `fileName` is the part before it,
 * without its dots.
 */
export function fileFields(name: string, read: string, sent: string, isfiletype?: unknown): SentFile {
  const parts = name.split('.')
  const named = String(isfiletype) === '1' ? { fileType: parts.pop(), fileName: parts.join('') } : { fileName: name }
  return { ...named, contentType: /^data:([^;,]*)/.exec(read)?.[1] ?? '', fileContent: sent, imageStr: sent }
}

/**
 * These kinds of pictures are compressed, because a file is sent as text, which makes it larger. The width and height of a picture
 * don't change.
 */
const compressed = ['image/jpeg', 'image/png', 'image/bmp']

/** Small print stays legible in a strongly compressed picture only if the picture has many pixels. */
const qualityFor = ({ naturalWidth, naturalHeight }: HTMLImageElement) => (naturalWidth * naturalHeight < 6_000_000 ? 0.6 : 0.1)

/** Sends a file with the arguments of the operation that stores it. */
export async function uploadFile(operation: Upload['operation'], args: Upload['args'] & { isfiletype?: number }, file: File) {
  if (!file.size) throw new Refused('文件内容为空，请重新选择')
  const read = await dataUrl(file)
  let sent = read
  if (compressed.includes(file.type)) {
    const image = await loadImage(read).catch(() => undefined)
    sent = image ? toJpeg(image, qualityFor(image)) : ''
    // If the phone couldn't draw the picture, `sent` is "data:,".
    if (!sent.startsWith('data:image/')) throw new Refused('图片无法读取，请重新选择')
  }
  await valueOrThrow(call(operation, { ...args, ...fileFields(file.name, read, sent, args.isfiletype) }), '上传失败了')
}
