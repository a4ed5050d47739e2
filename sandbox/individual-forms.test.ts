/*
 * Loads two form definitions with sample or start data, makes choices as a person would, and
 * compares what `dataSave` and `dataVerification` return. `open` builds and loads a form. After
 * that, `choose` enters a value together with the reactions of the form, while writing to
 * `form.data` only sets up a starting state. Questions and messages collect in `standIn.said`, and
 * `standIn.confirms` decides how a question is answered.
 */
import { beforeEach, expect, test } from 'vitest'
import { baseServiceConfig } from '@/app/settings'
import basics from '@/forms/individual/TQ_SCZT_GTH_JBXX'
import persons from '@/forms/individual/TQ_SCZT_GTH_RYXX'
import type { FormDef } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { newOtherInfo } from '@/toolkit/records'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()

beforeEach(async () => {
  // The settings object is shared and a test below changes it, so each test has to start from the
  // same value.
  baseServiceConfig.znspcheck = 0
  await standIn.logIn()
})

async function open(def: FormDef, model: object, jbxi = {}) {
  const form = new Form(def, { model, operation: 2, otherInfo: newOtherInfo({ jbxi }) })
  await form.load()
  return form
}

test.each([0, 1])('without a paper licence there are no copies of it (smart mode: %i)', async (smart) => {
  baseServiceConfig.znspcheck = smart
  // Spread last, these values replace those of the sample. The same object is then expected back,
  // so an empty number of copies must not be filled with a start value.
  const unprinted = { ShenLingZhiZhao: '0', ZhiZhaoFuBenShuFen: '' }
  const form = await open(basics, { ...(await sample('individual/TQ_SCZT_GTH_JBXX')), ...unprinted })
  expect(await form.dataSave(1)).toMatchObject(unprinted)
})

test('people are asked once, at the submission, whether a large amount is really in units of 10,000 yuan', async () => {
  const form = await open(basics, await sample('individual/TQ_SCZT_GTH_JBXX'))
  // Typing 120 passes through 1 and 12. None of the three may ask yet, because the question would
  // interrupt the typing.
  for (const typed of ['1', '12', '120']) await form.choose('ZiJinShuE', typed)
  expect([form.data.ZiJinShuE, standIn.said]).toEqual(['120', []])
  standIn.confirms = false
  expect([await form.dataVerification(), standIn.said]).toEqual([false, [expect.stringContaining('出资额是以“万元”计算')]])
  standIn.confirms = true
  expect(await form.dataVerification()).toBe(true)
})

test('an online shop has only a county; for real premises, street, detail and map point are asked for again', async () => {
  const form = await open(basics, await sample('individual/TQ_SCZT_GTH_JBXX'))
  await form.choose('ShiFuShenQingWangDianDengJi', '1')
  expect(await form.dataSave(1)).toMatchObject({ ZhuSuoJingYCDzsw_show: 'Kelvar自治区云屏市云岭区', ZhuSuoJingYCDzsw_cou_hidden: '990101' })
  // Switching back restores only the county and what lies above it. The online shop had no street,
  // detail or map point, so those come back empty.
  await form.choose('ShiFuShenQingWangDianDengJi', '0')
  expect(await form.dataSave()).toMatchObject({
    JingYingChangSuo_show: 'Kelvar自治区云屏市云岭区',
    ZhuSuoJingYingChan_cou_hidden: '990101',
    JingYingChangSuo_str_hidden: '',
    JingYingChangSuo: '',
    GeTiJingDu: '',
  })
  // The address detail and the map point are missing.
  expect([await form.dataVerification(), form.faultCount]).toEqual([false, 2])
  await form.choose('ShiFuShenQingWangDianDengJi', '1')
  expect(await form.dataVerification()).toBe(true)
})

// Each row gives county and street before the choice, the same after it, and the expected
// longitude. Changing 红旗街道 to 建设街道 empties the point. If no street was set before, the point may
// lie in the chosen one, so 100.1 stays.
test.each([
  ['another street', ['云岭区', '红旗街道'], ['云岭区', '建设街道'], ''],
  ['the first street', ['云岭区', ''], ['云岭区', '建设街道'], '100.1'],
  // In a county-level city, the street stands in the district's place.
  ['another street of a county-level city', ['中心街道', ''], ['东山街道', ''], ''],
  ['the first street of a county-level city', ['', ''], ['东山街道', ''], '100.1'],
])('after people choose %s, the old map point stays only if it can be right', async (_, before, after, GeTiJingDu) => {
  const form = await open(basics, await sample('individual/TQ_SCZT_GTH_JBXX'))
  const parts = ([cou, str]: string[]) => ({ ZhuSuoJingYingChan_cou: cou, ZhuSuoJingYingChan_str: str })
  // Sets the old address without `choose`, so the choice on the next line is the only one that can
  // touch the map point.
  Object.assign(form.data, parts(before))
  await form.choose('ZhuSuoJingYingChan_show', after.join(''), parts(after))
  // For an empty longitude, the `&&` gives '' as the latitude too, and otherwise '40.1'. So both
  // coordinates must be dropped or kept together.
  expect(await form.dataSave()).toMatchObject({ GeTiJingDu, GeTiWeiDu: GeTiJingDu && '40.1' })
})

test.each([
  ['10', 'A'],
  ['55', 'B'],
  ['57', 'C'],
])('an operator with the certificate %s starts in the category %s', async (CERTYPE, category) => {
  const otherInfo = newOtherInfo({ dinfo: { cityText: '云屏市' }, zzrinfo: [JSON.stringify({ 'RA_MER_PERSONS.CERTYPE': CERTYPE })] })
  const form = new Form(basics, { otherInfo })
  await form.load()
  expect(await form.dataSave()).toMatchObject({ JingYingZheSuoZaiDi: category })
})

test.each([
  ['B', {}, true],
  ['C', {}, false],
  ['B', { JYZ_WHCD_list: '' }, false],
])('an operator from Hong Kong in the category %s with %o', async (JingYingZheSuoZaiDi, values, passes) => {
  const record = await sample('individual/TQ_SCZT_GTH_RYXX')
  const outsider = { JYZ_CSRQ_list: '1990-03-07', JYZ_Sfzyxq_list: '2036-01-01', JYZ_sf_list: 'B1' }
  // The values of the row come last, so that '' can blank a field that the sample has filled.
  Object.assign(record.GeTiHuJingYingZhe.zoneData[0], outsider, values)
  const form = await open(persons, record, { JingYingZheSuoZaiDi, ZuChengXingShi: '1' })
  // If the form passes, the expected array is only `[true]`, which also proves that no message was
  // shown.
  expect([await form.dataVerification(), ...standIn.said]).toEqual(passes ? [true] : [false, '请完善经营者信息'])
})
