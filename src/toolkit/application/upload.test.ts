/*
 * Checks the fields that fileFields makes from a file, and the cases in which uploadFile must
 * reject: an empty file, a refusal by the server and a picture that can't be drawn. Stubs replace
 * the browser's file reader, image and canvas.
 */
import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { fileFields, uploadFile } from './upload'

const standIn = useStandIn()

/** Reads a file or a picture at once. */
class Loaded {
  /**
   * Reading and setting `src` both call this handler immediately, so the tested code must assign
   * its own handler first.
   */
  onload = () => {}
  readAsDataURL = () => this.onload()
  set src(_: string) {
    this.onload()
  }
}

// With isfiletype 1, the part after the last dot is the type, and the other dots are dropped from
// the name. A name without a dot becomes the type, and fileName stays empty.
test.each([
  ['申请.第2版.pdf', 1, { fileName: '申请第2版', fileType: 'pdf' }],
  ['合同', 1, { fileName: '', fileType: '合同' }],
  ['申请.第2版.pdf', undefined, { fileName: '申请.第2版.pdf' }],
])('%s with isfiletype %s', (name, isfiletype, named) => {
  const sent = 'data:image/jpeg;base64,AA=='
  // A compressed picture keeps the type that it had on the phone.
  expect(fileFields(name, 'data:image/png;base64,BB==', sent, isfiletype)).toEqual({
    ...named,
    contentType: 'image/png',
    fileContent: sent,
    imageStr: sent,
  })
})

test('an empty file is refused, because it would count as the required document', () =>
  expect(uploadFile('radedeout.upArchiveFile', { docId: '1' }, new File([], '合同.pdf'))).rejects.toThrow('文件内容为空，请重新选择'))

test('a file that the server refuses does not count as uploaded', async () => {
  vi.stubGlobal('FileReader', Loaded)
  await standIn.logIn()
  await standIn.sandbox('next', { operation: 'radedeout.upArchiveFile', reply: 'refuse' })
  const contract = new File(['%PDF'], '合同.pdf', { type: 'application/pdf' })
  await expect(uploadFile('radedeout.upArchiveFile', { docId: '1' }, contract)).rejects.toThrow('上传失败了')
})

test('a picture that the phone can’t draw is refused, because an empty file would be stored', async () => {
  vi.stubGlobal('FileReader', Loaded)
  vi.stubGlobal('Image', Loaded)
  // Browsers return "data:," for a canvas without pixels. The picture itself loads here, so the
  // refusal must come from this result.
  const canvas = { getContext: () => ({ fillRect() {}, drawImage() {} }), toDataURL: () => 'data:,' }
  vi.stubGlobal('document', { createElement: () => canvas })
  const photo = new File(['photo'], '合同.jpg', { type: 'image/jpeg' })
  await expect(uploadFile('radedeout.upArchiveFile', { docId: '1' }, photo)).rejects.toThrow('图片无法读取，请重新选择')
})
