import { expect, test } from 'vitest'
import { formDisplayfootOrHide, formDisplayOrQsHide, GongyeXukeShixiang, staffRatios } from './licence-forms'

test.each([
  ['XK05-001-7', 'TQ_GYCPXKJHCX_BG', undefined],
  ['（Kelvar）XK05-001-7', 'TQ_GYCPXKJHCX_BG', undefined],
  ['XK05-001-7', 'TQ_GYCPXKGZCNSP_BG', '请输入简化程序核查许可证号！'],
  ['XK06-001-7', 'TQ_GYCPXKJHCX_BG', '请输入后置现场核查许可证号！'],
  ['XK99-001-7', 'TQ_GYCPXKJHCX_BG', '请输入正确的核查许可证号！'],
  ['', 'TQ_GYCPXKJHCX_BG', '请输入正确的核查许可证号！'],
])('the licence number %s on %s', (number, form, words) => expect(GongyeXukeShixiang(number, form)).toBe(words))

test('the percentages of staff are 0 as long as the total is 0', () => {
  const staff = { ZhiGongZongShu: '80', JiShuRenYuanShu: '20', GaoJiZhiChenRenShu: '', ZhongJiZhiChenRenShu: '8' }
  expect(Object.values(staffRatios(staff))).toEqual([25, 0, 10])
  expect(Object.values(staffRatios({ ...staff, ZhiGongZongShu: '0' }))).toEqual([0, 0, 0])
})

const shown = (switches: Record<string, boolean>) => Object.keys(switches).filter((name) => switches[name])
const at = (formId: string, activity: string, flag = 'in') => ({ formId, activity, flag, model: {} })
test.each([
  [formDisplayOrQsHide(at('TQ_GYCPXKJHCX_SC', '组织评审', 'out')), 0],
  [formDisplayOrQsHide(at('TQ_GYCPXKJHCX_SC', '组织评审')), 3],
  [formDisplayOrQsHide({ ...at('TQ_GYCPXKHZXCHC_BG', ''), model: { NiJieZhiHeChaRiQi: '2026-01-05' } }, '防水卷材'), 2],
  [formDisplayfootOrHide({ ...at('TQ_SPSCXK_KB_PT', '审核部门现场核查'), filled: {} }), 6],
  [formDisplayfootOrHide({ ...at('TQ_SPSCXK_KB', '审核部门现场核查'), filled: { details: '1' } }), 1],
  [formDisplayfootOrHide({ ...at('TQ_SPSCXZF_HF', '', 'out'), certAreaShow: true, filled: {} }), 1],
])('the parts that show at an office: %o', (switches, count) => expect(shown(switches)).toHaveLength(count))
