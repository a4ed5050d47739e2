import { expect, test } from 'vitest'
import { families, operations } from '@/app/operations'
import { families as answered, operations as standIn } from '../server/operations'

test('every operation stands once, and the stand-in server takes what the app sends', () => {
  const codes = (sides: object[]) => sides.flatMap((family) => Object.keys(family))
  const twice = (all: string[]) => all.filter((code, at) => all.indexOf(code) !== at)
  expect([twice(codes(families)), twice(codes(answered))]).toEqual([[], []])
  const sent = Object.entries(operations).map(([code, { send }]) => [code, send])
  expect(sent.filter(([code, send]) => standIn[code]?.send !== send)).toEqual([])
})
