/*
 * Builds small groups of documents and checks what `shownGroups` offers for them on the different
 * screens, and which missing document `missingDocument` reports. By default, a built document is
 * optional and has one file, so a test names only what differs.
 */
import { expect, test } from 'vitest'
import type { MaterialDocument, MaterialGroup } from '@/app/operations/archive'
import { shownGroups, isPicture, missingDocument } from './documents'

const file = (id: string, fileType = 0) => ({ id, filePath: `${id}.pdf`, fileType })
const document = (docType: string, more: Partial<MaterialDocument> = {}): MaterialDocument => ({
  id: 'd',
  docName: '租赁合同',
  docType,
  fileType: '0',
  docRequire: '0',
  fileList: { list: [file('a')] },
  ...more,
})
const group = (list: MaterialDocument[], docRequire = '0'): MaterialGroup => ({ groupTitle: '材料', docRequire, docList: { list } })

/** The three values say whether people can add files, delete files and have the server make the document again. */
test.each([
  ['a document that the server makes', document('1', { fileType: '1', custom: '0' }), [false, false, true]],
  ['a document that the applicant may replace', document('1', { custom: '1' }), [true, true, true]],
  ['a card with one photo', document('2'), [true, false, false]],
  ['a card with both photos', document('2', { fileList: { list: [file('a'), file('b')] } }), [false, false, false]],
  ['a document that the applicant brings', document('3', { fileType: '1' }), [true, true, false]],
])('%s', (_, one, offers) => {
  // "materials" allows both adding and deleting, so these results depend on the document alone.
  // `remakes` is true for any non-empty `custom`, even "0", but that same "0" forbids deleting.
  const [{ takesFiles, files, remakes }] = shownGroups([group([one])], 'materials')[0].documents
  expect([takesFiles, files[0].removes, remakes]).toEqual(offers)
})

test('a file keeps its number if an earlier file is hidden', () => {
  const card = document('2', { fileList: { list: [file('a', 2), file('b', 1)] } })
  // File "a" has type 2, which a card doesn't show. Numbers are given before the hidden files are
  // filtered out, so "b" stays number 2.
  expect(shownGroups([group([card])], 'archive')[0].documents[0].files.map(({ number, file }) => [number, file.id])).toEqual([[2, 'b']])
})

test('for reading, only the documents that the server made are shown', () => {
  // The second group is dropped whole, although it contains a "1", because its first document is a
  // "2". The first group stays, but loses its "3".
  const groups = [group([document('1'), document('3')]), group([document('2'), document('1')])]
  expect(shownGroups(groups, 'reading').map(({ documents }) => documents.length)).toEqual([1])
})

/**
 * A `fileList` without a `list` counts as no files.
 */
const needed = document('3', { docRequire: '1', fileList: {} })
test.each([
  ['nothing is needed', [group([document('3', { fileList: {} })])], undefined],
  ['an earlier document is needed', [group([needed, document('3')])], '请上传租赁合同文件'],
  ['a needed group is empty', [group([], '1')], '无文件信息'],
])('%s', (_, groups, words) => expect(missingDocument(groups)?.words).toBe(words))

test('pictures are recognised by their ending, in capital or small letters', () => {
  // "png" has no dot before it, so it is a bare name and not an ending.
  expect(['a.PNG', 'a.b.jpeg', 'png', 'a.pdf'].map((filePath) => isPicture({ id: '', fileType: 0, filePath }))).toEqual([
    true,
    true,
    false,
    false,
  ])
})
