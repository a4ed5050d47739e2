/*
 * Runs `partiesIn` on the forms of one company and compares the whole list, so order, roles and
 * mobile numbers count as well as names. The expected list holds three parties although the forms
 * name five, because one is a repeat and one row is marked as removed.
 */
import { expect, test } from 'vitest'
import { partiesIn } from './parties.ts'
import { createWorld } from './world.ts'

test("a company's parties are its legal representative and its founders, each listed only once", () => {
  // State '2' takes a row out of the result, as with the third founder below.
  const founder = (XingMingZRRGDZS: string, ShenFenZhengHaoMaZRRGDZS: string, cf_recordState = '3') => ({
    XingMingZRRGDZS,
    ShenFenZhengHaoMaZRRGDZS,
    YiDongDianHua_Lie_gd: '13800000009',
    cf_recordState,
  })
  // The first founder repeats the representative's number with a capital X, so the match must
  // ignore case.
  const forms = {
    TQV_SCZT_NZGSSL_RYXX: { FDDBR_XingMing: '陈晓雨', FDDBR_ZhengJianHaoMa: '11010119900307168x', FDDBR_YiDongDianHua: '13800000001' },
    TQ_SUB_SCZT_NZGSSL_GDXX: {
      ZiRanRenGuDongXinXi: {
        zoneData: [
          founder('陈晓雨', '11010119900307168X'),
          founder('赵敏', '140105197511202027'),
          founder('李思远', '120101199506123113', '2'),
        ],
      },
      FeiZiRanRenGuDongXinXi: {
        zoneData: [{ DanWeiMingChenFZRRGDZS: 'Kelvar晨光商贸有限公司', ZhengZhaoHaoMaFZRRGDZS: '91990101KELYAR0120' }],
      },
    },
  }
  // The enterprise has no mobile in the forms; its number comes from an account of the new world.
  expect(partiesIn(createWorld(), forms).map(({ name, role, mobile, enterprise }) => [name, role, mobile, enterprise])).toEqual([
    ['陈晓雨', '法定代表人', '13800000001', false],
    ['赵敏', '自然人股东', '13800000009', false],
    ['Kelvar晨光商贸有限公司', '法人股东', '13800000005', true],
  ])
})
