/*
 * Compares the operations that the files of each folder export with that folder's index, and then
 * the app's index with the server's.
 */
import { expect, test } from 'vitest'
import { operations } from '@/app/operations'
import { operations as standIn } from '../server/operations'

const app = import.meta.glob<object>(['../src/app/operations/*.ts', '!../src/app/operations/index.ts'], { eager: true })
const server = import.meta.glob<object>(['../server/operations/*.ts', '!../server/operations/index.ts'], { eager: true })

test('every operation is entered in the index exactly once, and the stand-in server accepts what the app sends', () => {
  // Codes are the keys of the objects that a file exports. Duplicates are kept, so a code defined
  // in two files makes the sorted lists differ.
  const codes = (files: Record<string, object>) => Object.values(files).flatMap((file) => Object.values(file).flatMap(Object.keys))
  expect(codes(app).sort()).toEqual(Object.keys(operations).sort())
  expect(codes(server).sort()).toEqual(Object.keys(standIn).sort())
  const sent = Object.entries(operations).map(([code, { send }]) => [code, send])
  expect(sent.filter(([code, send]) => standIn[code]?.send !== send)).toEqual([])
})
