/*
 * Checks which page or message pageForAction chooses for a row of the progress list, and which
 * buttons rowActions gives the row. A mock answers from `replies` in place of the server, so a
 * case fills in the setting and the answers before it asks for the page.
 */
import { expect, test, vi } from 'vitest'
import type { ProgressRow } from '@/app/operations/login'
import { baseServiceConfig } from '@/app/settings'
import { rowActions, pageForAction } from './progress'

/** The server's answers, by operation. */
const replies: Record<string, unknown> = {}
// Vitest moves this mock above the imports. That works because `replies` is read only when a call
// is made, and by then it has its value.
vi.mock('@/app/request', () => ({ call: async (code: string) => ({ done: true, value: replies[code] }) }))

const row = (more: Partial<ProgressRow>): ProgressRow => ({
  SERIAL_NO: 's1',
  APPLY_NO: '',
  APPLY_SUBJECT_NAME: '个体户设立登记',
  ENT_NAME: '',
  SUBMIT_TIME: '',
  NEW_STATE: '',
  NEW_STATE_NAME: '',
  BIZ_STATE_NAME: '',
  HANDLE_NAME: '编辑',
  HANDLE_URL: '',
  ...more,
})
const draft = '/napout/jsp/name_info.jsp?id=n1'
/**
 * This address also contains "napout", so its page test must stand above the general one for
 * names.
 */
const approved = '/napout/jsp/base_name_info.jsp?id=n1'
const form = '/radedeout/jsp/form.jsp?infoflowId='
const company = { HANDLE_URL: draft, APPLY_SUBJECT_NAME: '内资公司设立登记' }

test.each([
  ['an application that waits for signatures', { NEW_STATE: 'WaitPreAudit' }, {}, 'jindu/stepsign serialNo=s1'],
  ['a matter of an industry', { HANDLE_URL: `${form}f1&x=2` }, { industry: 'qs' }, 'shixiang/ip infoflowId=f1 serialNo=s1'],
  ['a company', company, {}, '企业请前往网页版申报'],
  ['a company outside the smart mode', company, { smart: 0 }, 'commonly/manage/manage serialNo=s1 id=n1'],
  ['the second of two actions', { HANDLE_NAME: '查看;签名', HANDLE_URL: `${form}f1;${draft}` }, {}, 'permanage serialNo=s1 id=n1'],
  ['one of two actions with one address', { HANDLE_NAME: '查看;签名', HANDLE_URL: draft }, {}, 'permanage/permanage'],
  ['a name whose persons confirm their identity', { HANDLE_URL: draft }, { signers: [{}] }, 'namefollow/namefollow serialNo=s1 id=n1'],
  ['a name still composed', { HANDLE_URL: draft }, {}, 'permanage/permanage serialNo=s1 id=n1'],
  ['another matter’s name', { HANDLE_URL: draft, APPLY_SUBJECT_NAME: '名称变更' }, {}, 'nothing'],
  ['an approved name without a form', { HANDLE_URL: approved }, {}, 'jindu/jdResult id=n1 serialNo=s1'],
  [
    'an approved name with its form',
    { HANDLE_URL: `${approved}&infoflowId=undefined` },
    { infoflowId: 'f2' },
    'jindu/jdResult id=n1 serialNo=s1 infoflowId=f2',
  ],
  ['a form', { HANDLE_URL: `${form}f1` }, { infoflowId: 'f2', businessType: '20' }, 'shixiang/subject serialNo=s1 infoflowId=f1'],
  ['a form of another business', { HANDLE_URL: `${form}f1` }, { businessType: '30' }, 'shixiang/webform serialNo=s1 infoflowId=f1 ywlx=30'],
  ['a row without an address', { HANDLE_URL: undefined }, {}, 'nothing'],
])('%s opens its page', async (_, fields, { industry, signers = [], smart = 1, ...found }: Record<string, unknown>, expected) => {
  Object.assign(baseServiceConfig, { znspcheck: smart })
  // Every case overwrites all three answers, so none is left over from the case before. Without an
  // industry, the first answer is still an object, and the choice goes on to the later tests.
  Object.assign(replies, {
    'olmu.out.getInfoFlowAndParam': { belongIndustry: industry },
    'radede.getNapRealNameList': signers,
    'radedeout.getInfoflowIdBySerialNo': found,
  })
  // Where the row offers only 编辑, the label 签名 isn't found, and the row's first address is used.
  // With 查看;签名 and two addresses, 签名 has index 1 and gets the second.
  const way = (await pageForAction(row(fields), '签名')) ?? 'nothing'
  const text = typeof way === 'string' ? way : [way[0], ...Object.entries(way[1]).map((pair) => pair.join('='))].join(' ')
  // A case gives only part of the text, but the order of the query counts: "serialNo=s1 id=n1"
  // doesn't match "id=n1 serialNo=s1".
  expect(text).toContain(expected)
})

test('a row shows the actions from the server first, then the progress', () => {
  expect(rowActions(row({ HANDLE_NAME: '编辑;撤回' })).map(({ text }) => text)).toEqual(['编辑', '撤回', '进度查询'])
  expect(rowActions(row({ HANDLE_NAME: '' })).map(({ text }) => text)).toEqual(['进度查询'])
})
