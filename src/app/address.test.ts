import { expect, test } from 'vitest'
import { GetRequest, setUrlParam } from './address'

test('a record as a query, and back', () => {
  expect([setUrlParam({}), setUrlParam({ serialNo: 'a1', did: 2 })]).toEqual(['', '?serialNo=a1&did=2'])
  expect(GetRequest('?serialNo=a1&name=%u4e91%E5%B2%AD=x&did')).toEqual({ serialNo: 'a1', name: '云岭', did: '' })
  expect(GetRequest('serialNo=a1')).toEqual({})
})
