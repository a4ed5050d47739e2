import { expect, test } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { baseServiceConfig } from '@/app/settings'
import { choosingAddress, scopeFault, scopeResult } from './scope'

const standIn = useStandIn()

const [fruit, paper] = [
  { scopeCode: 'F1', standardItem: '新鲜水果零售' },
  { scopeCode: 'F2', standardItem: '文具用品零售' },
]
const [meals, hotel] = [
  { scopeCode: 'H1', standardItem: '餐饮服务', permitType: '2' },
  { scopeCode: 'H2', standardItem: '住宿服务', permitType: '6' },
]
/**
 * Goes beneath each case, so a case names only the lists that it changes.
 */
const nothing = { genSelectList: [], perSelectList: [], limitSelectList: [], selectList: [], jyfwStr: '', cNo: '' }

// Empty or `null` lists leave the separators standing, so the third case gives `,` and a single
// space.
test.each([
  [
    { genSelectList: [fruit, paper], perSelectList: [meals, hotel], limitSelectList: [paper], selectList: [meals, fruit, paper, hotel] },
    {
      busscopecode: 'F1;F2,H1;H2',
      busscope1: '新鲜水果零售；文具用品零售【分支机构经营】 餐饮服务；住宿服务',
      permitType: '2;6;',
      firstName: '餐饮服务',
    },
  ],
  [{ genSelectList: [fruit] }, { busscopecode: 'F1,', busscope1: '新鲜水果零售 ', permitType: '', firstcode: '' }],
  [
    { genSelectList: null, perSelectList: undefined, limitSelectList: null },
    { busscopecode: ',', busscope1: ' ', permitType: '' },
  ],
])('a selection becomes the texts that forms keep', (selection, texts) => {
  expect(scopeResult({ ...nothing, ...selection })).toMatchObject(texts)
})

test.each([
  [
    { qylx: 'GT', openo: 's1', cNo: '7' },
    { s: 's1', cNo: '7', entType: '3', xfz: 'close' },
  ],
  [{ qylx: 'WZHHFZ' }, { entType: '1', xfz: 'open' }],
  [{ qylx: 'HZSFZ' }, { entType: '4', xfz: 'open' }],
  [{}, { entType: '2', xfz: 'close' }],
])('the service learns for which enterprise a scope is chosen: %o', (question, pairs) => {
  // The query stands behind the `#`, where `URL.search` would not find it, so the address is split
  // at `?`.
  const query = new URLSearchParams(choosingAddress(question).split('?')[1])
  expect(Object.fromEntries(query)).toEqual({ authCode: 'a1b2c3d4e5', ac: '990000', plugin: 'true', back: 'false', ...pairs })
})

// In the fourth case the inner brackets go first, then `除` cuts the rest, so 押运 disappears.
// 货物（不含药品）进口 keeps spaces where the brackets were, so it does not become the listed 货物进口.
test.each([
  ['1;', '烟花爆竹零售；门卫', /前置许可/],
  ['2;6;', '互联网新闻信息服务', /负面清单/],
  ['', '门卫；押运', /多证合一/],
  ['', '劳务服务（不含劳务派遣）；装卸(除押运(含巡逻)、守护外)；货物（不含药品）进口', undefined],
  ['', '劳务服务（不含劳务派遣）；安保服务（含门卫，不含押运）', /多证合一/],
  ['2;', '住宿服务', /证照分离/],
  ['2;', '餐饮服务；新鲜水果零售', undefined],
])('whether the smart-approval mode accepts a scope with permits "%s" for %s', async (permitType, jyfwStr, words) => {
  await standIn.logIn()
  const scope = { ...scopeResult(nothing), permitType, jyfwStr }
  // With 0 the same scope has to pass, so a refusal after the switch to 1 comes from the mode.
  baseServiceConfig.znspcheck = 0
  expect(await scopeFault(scope)).toBeUndefined()
  baseServiceConfig.znspcheck = 1
  const refused = await scopeFault(scope)
  if (words) expect(refused).toMatch(words)
  else expect(refused).toBeUndefined()
})

test.each(['refuse', 'break'] as const)('if a scope can’t be checked (%s), it is not accepted', async (reply) => {
  await standIn.logIn()
  await standIn.sandbox('next', { operation: 'radedeout.queryZzfl', reply })
  expect(await scopeFault({ ...scopeResult(nothing), jyfwStr: '餐饮服务' })).toBe('信息校验失败')
})
