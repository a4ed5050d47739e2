import { addressDetail, region } from '@/forms/address'
import { forgetPerson, unlessRegistered } from '@/forms/changes'
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable, type At, type Data } from '@/toolkit/definition'
import { charactersSpecialCheck, checkIdCardString, digits, enterpriseName, getIdCardInfo, notBefore, personName } from '@/toolkit/rules'
import { followRepresentative, telephoneAfter } from './TQ_SUB_SCZT_GSBG_FDDBR'

const details = ['XingBieXZZYRYZS', 'ChuShengRiQiXZZYRYZS'] as const
type Details = Data<(typeof details)[number]>
type Holder = Details & Data<'ZhengJianLeiXingXZZYRYZS' | 'ZhengJianHaoMaXZZYRYZS'>

/** The sex and the birth date in an identity number. */
function detailsIn(number: string, at: At): Details {
  const { gender, birthday } = getIdCardInfo(number)
  return { XingBieXZZYRYZS: at.codeOf('XingBieXZZYRYZS', gender), ChuShengRiQiXZZYRYZS: birthday }
}

/**
 * A new identity number sets the sex and the birth date, so that a successor doesn't keep those of the predecessor. They aren't
 * `fixed` values, because unchanged rows must keep their registered values. These also come back if the old number is typed again.
 */
function setDetails(row: Holder, at: At) {
  const { ZhengJianLeiXingXZZYRYZS: type, ZhengJianHaoMaXZZYRYZS: number } = row
  const { before } = at
  const isAsBefore = type === before?.ZhengJianLeiXingXZZYRYZS && number === before.ZhengJianHaoMaXZZYRYZS
  const found = type === '10' && checkIdCardString(number) ? detailsIn(number, at) : row
  for (const code of details) row[code] = (isAsBefore && before[code]) || found[code]
}

/**
 * Another type of certificate empties the sex and the birth date of somebody with an identity card. But a value that was chosen in
 * this editor stays, because people choose the sex before the type.
 */
function resetDetails(row: Holder, at: At) {
  const { before } = at
  const notChosen = [before?.ZhengJianLeiXingXZZYRYZS === '10' ? before : undefined, detailsIn(row.ZhengJianHaoMaXZZYRYZS, at)]
  for (const code of details) if (notChosen.some((values) => values?.[code] === row[code])) row[code] = ''
  setDetails(row, at)
}

// The region's text isn't saved, because the record has no field for it.
const home = region('住址', 'ZhuZhiXZZYRYZS', ['ZhuSuoShengXZZYRYZS', 'ZhuSuoShiXZZYRYZS', 'ZhuSuoQuXZZYRYZS'], { screenOnly: true })
const forgetOldPerson = forgetPerson('XingMingXZZYRYZS', 'ZhengJianHaoMaXZZYRYZS', [
  ['ZhengJianYouXiaoQiZiXZZYRYZS'],
  ['ZhengJianYouXiaoQiZhiXZZYRYZS'],
  ['MinZuXZZYRYZS'],
  Object.keys(home) as (keyof typeof home)[],
  ['ZhuSuoXiangXiDiZhiXZZYRYZS'],
  ['WenHuaChengDuXZZYRYZS'],
  ['YiDongDianHuaXZZYRYZS'],
  ['RenZhiQiXianZiXZZYRYZS'],
  ['RenZhiQiXianZhiXZZYRYZS'],
])

const persons = defineTable({
  title: '主要人员',
  fields: {
    XingMingXZZYRYZS: {
      ...person.name,
      onChange: forgetOldPerson,
      checks: [unlessRegistered(personName, 'XinZengZhuYaoRenYuan_Y', 'XingMingXZZYRYZS_Y')],
    },
    XingBieXZZYRYZS: { ...person.sex, must: false },
    ZhengJianLeiXingXZZYRYZS: { ...person.certificate, onChange: resetDetails },
    ZhengJianHaoMaXZZYRYZS: {
      ...numberOf('ZhengJianLeiXingXZZYRYZS'),
      onChange(row, at, replaced) {
        setDetails(row, at)
        forgetOldPerson(row, at, replaced)
      },
    },
    ZhengJianYouXiaoQiZiXZZYRYZS: { label: '证件有效期自', kind: 'date' },
    ZhengJianYouXiaoQiZhiXZZYRYZS: {
      label: '证件有效期至',
      kind: 'date',
      checks: [notBefore('ZhengJianYouXiaoQiZiXZZYRYZS', '证件有效期自不能大于证件有效期至')],
    },
    MinZuXZZYRYZS: person.nation,
    GuoBieHeDiQuXZZYRYZS: { ...person.country, label: '国别和地区' },
    ...home,
    ZhuSuoXiangXiDiZhiXZZYRYZS: {
      ...addressDetail,
      label: '住址详细地址',
      checks: [unlessRegistered(charactersSpecialCheck, 'XinZengZhuYaoRenYuan_Y', 'ZhuSuoXiangXiXZZYRYZS_Y')],
    },
    ChuShengRiQiXZZYRYZS: person.birth,
    WenHuaChengDuXZZYRYZS: { ...person.education, must: false },
    YiDongDianHuaXZZYRYZS: person.mobile,
    RenZhiNianXianXZZYRYZS: { label: '任职年限', kind: 'digits', must: true, checks: [digits] },
    GuDingDianHuaXZZYRYZS: { ...person.phoneWithAreaCode, checks: [telephoneAfter] },
    ZhiWuXZZYRYZS: { label: '职务', must: true, list: 'RADEDE_SC_POSITION' },
    ChanShengFangShiXZZYRYZS: { label: '产生方式', must: true, list: 'RADEDE_SC_POSTMODE' },
    RenZhiQiXianZiXZZYRYZS: { label: '任职期限自', kind: 'date' },
    RenZhiQiXianZhiXZZYRYZS: {
      label: '任职期限至',
      kind: 'date',
      checks: [notBefore('RenZhiQiXianZiXZZYRYZS', '任职期限自不能大于任职期限至')],
    },
    RenYuanBiaoShiXZZYRYZS: {},
    BianGengLeiXingXZZYRYZS: { start: '2' },
    DianZiYouXiangXZZYRYZS: person.email,
    WeiPaiFangXZZYRYZS: { label: '委派方', checks: [enterpriseName] },
  },
  columns: ['XingMingXZZYRYZS', 'ZhengJianHaoMaXZZYRYZS', 'ZhiWuXZZYRYZS'],
  verify: followRepresentative,
})

/** The people who direct, manage and supervise a company after the change. */
export default defineForm({ sections: [{ fields: { XinZengZhuYaoRenYuan: { table: persons } } }] })
