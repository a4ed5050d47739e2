import { addressDetail, region } from '@/forms/address'
import { birthDateOf, numberOf, person, refuseResident, checkRestrictions } from '@/forms/people'
import { toast } from '@/platform/ask'
import { defineForm, defineTable, type At, type Data, type Field, type Item } from '@/toolkit/definition'
import type { ZoneRow } from '@/toolkit/records'
import { mobile, oneLine, sameNumber } from '@/toolkit/rules'

const typeOf = ({ basic: { QiYeLeiXing = '' } }: At) => QiYeLeiXing
const limitedByShares = (at: At) => /^(12|52|62)/.test(typeOf(at))
const ownedByState = (at: At) => typeOf(at) === '1110'
/**
 * Companies limited by shares and state-owned companies must have a board of directors. If they have supervisors, they must also
 * have a board of supervisors.
 */
const mustHaveBoards = (at: At) => limitedByShares(at) || ownedByState(at)
/** A company that one person owns alone needs no manager. */
const ownedByOne = (at: At) => typeOf(at) === '1151'
/** The smart-approval mode accepts only identity cards. */
const certificate = { ...person.certificate, fixed: (_: unknown, at: At) => (at.smart ? '10' : undefined) }

// ---- Directors, managers and the finance officer

const hasBoard = ({ ShiFuSheDongShiHui }: Data) => ShiFuSheDongShiHui === '1'

const duties: Item[] = [
  { value: '431A', text: '董事长' },
  { value: '431B', text: '副董事长' },
  { value: '432A', text: '董事' },
  { value: '410A', text: '董事长兼总经理' },
  { value: '410B', text: '董事兼总经理' },
  { value: '434Q', text: '总经理' },
  { value: '434R', text: '副总经理' },
  { value: '436A', text: '经理' },
  { value: '490B', text: '财务负责人' },
  { value: '9999', text: '其他人员' },
]
// Duties in groups, for the checks below. Codes that aren't in the list above, such as 410D, come only with saved data.
const chairs = ['431A', '410A']
const members = [...chairs, '431B', '432A', '410B', '432C']
const executives = ['432K', '410C', '410D']
const managers = ['410A', '410B', '410C', '410D', '434Q', '436A']
const onBoardAlone = ['431A', '431B', '410A', '410B']
/** The company's legal representative must be a manager or a director. */
const dutiesOfRepresentative = ['436A', '432A']

/** A restriction can forbid these duties to a person, so each of these duties needs a further check. */
const restrictedDuties = [...onBoardAlone, ...executives, ...dutiesOfRepresentative, '434Q']

/** Whether one person is allowed to have both duties. */
const mayBeCombined = (one: string, other: string) =>
  one !== other &&
  (dutiesOfRepresentative.includes(one) || dutiesOfRepresentative.includes(other) || [one, other].sort().join() === '410D,490B')

const officers = defineTable({
  title: '董事人员信息',
  fields: {
    MingChenDSZS: person.name,
    ZhengJianLeiXingDSZS: certificate,
    ZhengJianHaoMaDSZS: numberOf('ZhengJianLeiXingDSZS'),
    GuoBieHeDiQuDSZS: { ...person.country, label: '国别和地区' },
    XingBieDSZS: person.sex,
    LianXiDianHuaDSZS: person.mobile,
    GuDingDianDuaDSZS: person.phone,
    DianZiYouXiangDSZS: person.email,
    ChuShengRiQiDSZS: birthDateOf('ZhengJianLeiXingDSZS', 'ZhengJianHaoMaDSZS'),
    ZhiWuDSZS: {
      label: '职务',
      must: true,
      list: (_, at) => duties.filter(({ value }) => hasBoard(at.form) || !onBoardAlone.includes(value)),
    },
    ChanShengFangShiDSZS: { label: '职务产生方式', must: true, list: 'RADEDE_SC_POSTMODE' },
    YouZhengBianMa_Lie: person.postcode,
    ShenQingQingZhiYeZK_Y: { label: '申请前职业状况', must: true, checks: [[oneLine(40), '请输入正确的申请前职业状况']] },
    ...region('住所区域地址', 'ZhuZhiQuDS', ['HuJiDengJiDiZhi01DSZS', 'HuJiDengJiDiZhi02DSZS', 'HuJiDengJiDiZhi03DSZS']),
    HuJiDengJiDiZhi04DSZS: { ...addressDetail, label: '住所详细地址' },
    RenYuanBiaoShiDSZS: { fixed: 'DSZ' },
  },
  columns: ['MingChenDSZS', 'ZhengJianHaoMaDSZS', 'ZhiWuDSZS'],
  async accept(row, at) {
    const { ZhengJianHaoMaDSZS: number, ZhiWuDSZS: duty } = row
    const checks = restrictedDuties.includes(duty) ? ['10', '18', '314'] : ['10', '18']
    if ((await checkRestrictions(checks, number, at, duty)) === 'found') return true
    const dutiesHeld = at.otherRows.filter((other) => sameNumber(other.ZhengJianHaoMaDSZS, number)).map(({ ZhiWuDSZS }) => ZhiWuDSZS)
    if (!dutiesHeld.every((other) => mayBeCombined(other, duty))) return ['ZhengJianHaoMaDSZS', '该人员已添加']
    const onlyOnce = duty === '432A' && !hasBoard(at.form)
    if (onlyOnce && at.otherRows.some(({ ZhiWuDSZS }) => ZhiWuDSZS === duty)) return ['ZhiWuDSZS', '该职务人员已添加']
    return refuseResident(row, { name: 'MingChenDSZS', certificate: 'ZhengJianLeiXingDSZS', number: 'ZhengJianHaoMaDSZS' })
  },
})

function officersNeeded(data: Data, at: At) {
  const board = `${limitedByShares(at) ? '5-19' : '3-13'}名董事会成员（其中董事长1名）`
  const needed = [hasBoard(data) ? board : '1名董事', ...(ownedByOne(at) ? [] : ['至少1名经理或总经理']), '1名财务负责人']
  return `需要${needed.join('、')}。“董事”和“经理”可以兼任其他职务，每个职务各添加一条。`
}

/**
 * The first fault in the list of officers, such as a wrong number of directors. The rules depend on the company's type and on
 * whether there is a board.
 */
function refuseOfficers(data: Data, at: At): string | undefined {
  const rowsWith = (...codes: string[]) => at.rows('DongShiRenYuanXinXi').filter(({ ZhiWuDSZS }) => codes.includes(ZhiWuDSZS))
  const count = (...codes: string[]) => rowsWith(...codes).length
  // One person can have several rows, such as a chair who also has to be a director to represent the company.
  const numbers = rowsWith(...members, '432K', '410C').map(({ ZhengJianHaoMaDSZS: number }, place) => number?.toUpperCase() || place)
  const directors = new Set(numbers).size
  if (limitedByShares(at) && (directors < 5 || directors > 19)) return '股份有限公司必须设立董事会且董事会成员应该在5-19人之间！'
  if (!hasBoard(data)) {
    if (count(...chairs, '431B')) return '当前选择的是不设董事会，请取消董事长职位！'
    if (directors !== 1) return '当前选择的是不设董事会，必须设立董事1人！'
  } else {
    if (count(...executives)) return '当前选择的是设董事会，请取消执行董事职位！'
    if (count(...chairs) !== 1) return '董事长必须有且只能有1人，请先取消其他人的董事长职位！'
    if (!limitedByShares(at) && (directors < 3 || directors > 13)) return '当前选择的是设董事会，要求董事成员为3-13人，其中董事长1人！'
  }
  if (!ownedByOne(at) && !count(...managers)) return '至少需要1名经理或总经理！'
  if (count('490B') !== 1) return '财务负责人必须为1人！'
}

// ---- The legal representative: one of the officers

const candidates = (at: At) => at.rows('DongShiRenYuanXinXi').filter(({ ZhiWuDSZS }) => dutiesOfRepresentative.includes(ZhiWuDSZS))
const keyOf = (row: ZoneRow) => [row.MingChenDSZS, row.ZhengJianHaoMaDSZS, row.ZhiWuDSZS].join(';')
const chosenFrom = (data: Data<'FaDingDaiBiaoRen'>, at: At) => candidates(at).find((row) => keyOf(row) === data.FaDingDaiBiaoRen)
const representative = (data: Data<'FaDingDaiBiaoRen'>, at: At, field: string) => chosenFrom(data, at)?.[field] ?? ''

/** The saved fields of the representative, each with the field of the officer's row from which its value is copied. */
const copied = {
  FDDBR_XingMing: 'MingChenDSZS',
  FDDBR_ZhengJianHaoMa: 'ZhengJianHaoMaDSZS',
  FDDBR_ZhengJianLeiXi: 'ZhengJianLeiXingDSZS',
  FDDBR_GuoBie: 'GuoBieHeDiQuDSZS',
  FDDBR_XingBie: 'XingBieDSZS',
  FDDBR_WenHuaChengDu: 'WenHuaChengDuDSZS',
  FDDBR_MinZu: 'MinZuDSZS',
  FDDBR_ZhengZhiMianMa: 'ZhengZhiMianMaoDSZS',
  FddbrPosition: 'ZhiWuDSZS',
  FaDingDaiBiaoRenDZYZ: 'DianZiYouXiangDSZS',
  FDDBR_ZhuSuoSheng: 'HuJiDengJiDiZhi01DSZS',
  FDDBR_ZhuSuoShi: 'HuJiDengJiDiZhi02DSZS',
  FDDBR_ZhuSuoQu: 'HuJiDengJiDiZhi03DSZS',
  FDDBR_ZhuSuoXiangXi: 'HuJiDengJiDiZhi04DSZS',
  FDDBR_youzbm: 'YouZhengBianMa_Lie',
  FaDingDaichushrq: 'ChuShengRiQiDSZS',
  FaDingDaizhiyzk: 'ShenQingQingZhiYeZK_Y',
  fddbrtelHidden: 'GuDingDianDuaDSZS',
}
const copiedCodes = Object.keys(copied) as (keyof typeof copied)[]
/**
 * A saved value stays until people choose again if the representative's row lacks it. Drafts of the desktop site have such rows.
 * The same holds for a saved representative who can't be chosen here.
 */
const carried = Object.fromEntries(
  Object.entries(copied).map(([code, field]) => [
    code,
    { fixed: (data, at) => (data.FaDingDaiBiaoRen ? chosenFrom(data, at)?.[field] : '') },
  ]),
) as Record<keyof typeof copied, Field<'FaDingDaiBiaoRen'>>

type Chosen = Data<'FaDingDaiBiaoRen' | 'FDDBR_YiDongDianHua' | 'FDDBR_GuDingDianHua'>
const clearRepresentative = (data: Chosen) => {
  data.FaDingDaiBiaoRen = data.FDDBR_YiDongDianHua = data.FDDBR_GuDingDianHua = ''
}
/** After a change among the officers, the representative has to be chosen again. */
function askForRepresentativeAgain(data: Chosen) {
  if (data.FaDingDaiBiaoRen) toast('人员有变动，请重新选择法定代表人')
  clearRepresentative(data)
}

// ---- Supervisors

const hasSupervisoryBoard = (_: unknown, at: At) => at.form.ShiFuSheJianShiHui === '1'
/**
 * The position of a supervisor. If nobody has answered the question whether this supervisor is the chair, the result is
 * `undefined`, and the saved position stays.
 */
function positionOf({ ShiFuWeiJianShiHuiZhuXi_list: chair }: Data, at: At) {
  if (!hasSupervisoryBoard(null, at) || chair === '0') return '408A'
  return chair ? '408C' : undefined
}
const isChair = (row: Data, at: At) => (positionOf(row, at) ?? row.ZhiWuJSZS) === '408C'
const isOfficer = (number: string, at: At) =>
  at.basic.YeWuLeiXing === '20' && at.rows('DongShiRenYuanXinXi').some((row) => sameNumber(row.ZhengJianHaoMaDSZS, number))
const officerToo = '董事、高级管理人员不能兼任监事！'

const supervisors = defineTable({
  title: '监事人员信息',
  fields: {
    MingChenJSZS: person.name,
    ZhengJianLeiXingJSZS: certificate,
    ZhengJianHaoMaJSZS: numberOf('ZhengJianLeiXingJSZS'),
    GuoBieHeDiQuJSZS: { ...person.country, label: '国别和地区' },
    XingBieJSZS: person.sex,
    LianXiDianHuaJSZS: { ...person.mobile, placeholder: '请填写联系电话' },
    ChanShengFangShiJSZS: { label: '产生方式', must: true, list: 'RADEDE_SC_POSTMODE' },
    ...region('住所区域地址', 'HuJiDengJiDiZhi', ['HuJiDengJiDiZhi01JSZS', 'HuJiDengJiDiZhi02JSZS', 'HuJiDengJiDiZhi03JSZS']),
    HuJiDengJiDiZhi04JSZS: { label: '住所详细地址', must: true },
    GuDingDianHuaJSZS: person.phone,
    DianZiYouXiangJSZS: person.email,
    ChuShengRiQiJSZS: birthDateOf('ZhengJianLeiXingJSZS', 'ZhengJianHaoMaJSZS'),
    ShiFuWeiJianShiHuiZhuXi_list: {
      label: '是否为监事会主席',
      must: true,
      when: hasSupervisoryBoard,
      dropHidden: true,
      list: 'RADEDE_ISORNOT',
    },
    JianShiLeiXingJSZS: {
      label: '监事类型',
      when: hasSupervisoryBoard,
      dropHidden: true,
      list: [
        { value: '408B', text: '职工监事' },
        { value: '408E', text: '股东监事' },
      ],
    },
    YouZhengBianMaJianShi_Lie: person.postcode,
    ZhiYeZhuangKuang_Lie: { ...person.occupation, label: '申请前职业状况', placeholder: '请填写职业状况' },
    ZhiWuJSZS: { start: '408A', fixed: positionOf },
    ZhiWuJianShi: { label: '职务', when: () => false, fixed: (row, at) => (isChair(row, at) ? '监事会主席' : '监事') },
    RenYuanBiaoShiJSZS: { fixed: 'JSCY' },
  },
  columns: ['MingChenJSZS', 'ZhengJianHaoMaJSZS', 'ChanShengFangShiJSZS', 'ZhiWuJianShi'],
  async accept(row, at) {
    const number = row.ZhengJianHaoMaJSZS
    if ((await checkRestrictions(['10', '18', '314'], number, at, row.ZhiWuJSZS)) === 'found') return true
    if (at.otherRows.some((other) => sameNumber(other.ZhengJianHaoMaJSZS, number))) return ['ZhengJianHaoMaJSZS', '该人员已添加']
    if (isOfficer(number, at)) return ['ZhengJianHaoMaJSZS', officerToo]
    return refuseResident(row, { name: 'MingChenJSZS', certificate: 'ZhengJianLeiXingJSZS', number: 'ZhengJianHaoMaJSZS' })
  },
})

function supervisorsNeeded({ ShiFuSheJianShiHui: choice }: Data, at: At) {
  if (choice === '3') return ''
  const board = `需要至少${ownedByState(at) ? '5名监事，其中' : '3名监事，其中监事会主席1名、'}职工监事不少于三分之一。`
  const advice = mustHaveBoards(at) ? '这类企业应选择设立监事会或不设监事。' : ''
  return `${choice === '1' ? board : advice}董事、高级管理人员不能兼任监事。`
}

/** The first fault in the list of supervisors, such as a wrong number of them. */
function refuseSupervisors(
  { ShiFuSheJianShiHui: choice }: Data,
  at: At,
): [field: 'ShiFuSheJianShiHui' | 'JianShiRenYuanXinXi', words: string] | undefined {
  const rows = at.rows('JianShiRenYuanXinXi')
  const chairs = rows.filter((row) => isChair(row, at)).length
  const employees = rows.filter(({ JianShiLeiXingJSZS }) => JianShiLeiXingJSZS === '408B').length
  if (choice === '0') {
    if (limitedByShares(at)) return ['ShiFuSheJianShiHui', '股份有限公司必须设监事会!']
    if (ownedByState(at)) return ['ShiFuSheJianShiHui', '国有独资公司必须设监事会！']
    if (rows.length > 2) return ['JianShiRenYuanXinXi', '当前选择的是不设立监事会，要求监事人数1-2人！']
  }
  if (choice === '1') {
    if (ownedByState(at) && rows.length < 5) return ['JianShiRenYuanXinXi', '国有独资企业监事人数必须不少于5人']
    if (!ownedByState(at) && (chairs !== 1 || rows.length < 3))
      return ['JianShiRenYuanXinXi', '当前选择的是设立监事会，要求监事人数至少为3人，其中设监事会主席1人！']
    if (employees * 3 < rows.length) return ['JianShiRenYuanXinXi', '设立监事会时监事会成员中职工代表人数不少于监事会总人数的三分之一！']
  }
  if (rows.some((row) => isOfficer(row.ZhengJianHaoMaJSZS, at))) return ['JianShiRenYuanXinXi', officerToo]
}

/** The people who direct, represent and supervise a company. */
export default defineForm({
  sections: [
    {
      title: '董事',
      open: true,
      note: officersNeeded,
      fields: {
        ShiFuSheDongShiHui: {
          label: '是否设董事会',
          kind: 'radio',
          must: true,
          start: '0',
          fixed: (_, at) => (mustHaveBoards(at) ? '1' : undefined),
          lock: (_, at) => at.smart,
          list: [
            { value: '0', text: '不设董事会，应当有且仅有一名董事，该董事可以兼任公司经理。' },
            { value: '1', text: '设董事会，董事成员为3-13人，其中董事长1人' },
          ],
          onChange: askForRepresentativeAgain,
        },
        DongShiRenYuanXinXi: {
          label: '董事、高级管理人员',
          table: officers,
          must: '董事、高级管理人员至少一条',
          onChange: askForRepresentativeAgain,
        },
        // Earlier versions of the form had a table of managers. Its rows are loaded and saved, but never shown.
        JingLiRenYuanXinXi: { when: () => false, table: { title: '经理', fields: {} } },
      },
    },
    {
      title: '法定代表人',
      fields: {
        FaDingDaiBiaoRen: {
          label: '法定代表人',
          must: true,
          hint: (data) => `只能选择职务为“董事”或“经理”的人员。${hasBoard(data) ? '由董事长担任的，请先为其再添加一条“董事”。' : ''}`,
          list(_, at) {
            const people = candidates(at).map((row) => ({
              value: keyOf(row),
              text: `${row.MingChenDSZS}(${at.label('ZhiWuDSZS', row.ZhiWuDSZS)})`,
            }))
            return people.length ? people : '请先在“董事”中添加职务为“董事”或“经理”的人员'
          },
          async onChange(data, at, replaced) {
            const { FaDingDaiBiaoRen: chosen, FDDBR_YiDongDianHua, FDDBR_GuDingDianHua } = data
            const number = representative(data, at, 'ZhengJianHaoMaDSZS')
            // Nobody is chosen until the check has passed. The phone can keep the form and close the app in the meantime.
            clearRepresentative(data)
            const result = await checkRestrictions(['02', '04', '10', '18', '26'], number, at).catch((error) => {
              Object.assign(data, replaced, { FDDBR_YiDongDianHua, FDDBR_GuDingDianHua })
              throw error
            })
            if (result !== 'passed') return
            for (const code of copiedCodes) data[code] = ''
            data.FaDingDaiBiaoRen = chosen
            data.FDDBR_YiDongDianHua = representative(data, at, 'LianXiDianHuaDSZS')
            data.FDDBR_GuDingDianHua = representative(data, at, 'GuDingDianDuaDSZS')
          },
        },
        FaDingDaiBiaoRenZhiWu: {
          label: '法定代表人职务',
          must: true,
          when: (data) => Boolean(data.FaDingDaiBiaoRen),
          fixed: (data, at) => representative(data, at, 'ZhiWuDSZS'),
          list: duties,
        },
        FDDBR_YiDongDianHua: { label: '法定代表人（移动电话）', kind: 'digits', must: true, checks: [mobile] },
        FDDBR_GuDingDianHua: { label: '法定代表人（固定电话）' },
        FDDBR_RenYuanBiaoZhi: { fixed: 'fddbr' },
        ...carried,
      },
    },
    {
      title: '监事',
      note: supervisorsNeeded,
      fields: {
        ShiFuSheJianShiHui: {
          label: '是否设监事会',
          kind: 'radio',
          must: true,
          start: '0',
          // The smart-approval mode doesn't offer a board of supervisors, but a board in the saved data stays.
          list: (data, at) =>
            [
              { value: '0', text: '不设立监事会，有且只能设一名监事' },
              { value: '1', text: '设立监事会，监事人数在3人以上（含3人）' },
              { value: '3', text: '不设监事' },
            ].filter(({ value }) => value !== '1' || !at.smart || data.ShiFuSheJianShiHui === '1'),
        },
        JianShiRenYuanXinXi: {
          label: '监事人员',
          table: supervisors,
          must: '监事信息至少一条',
          when: (data) => data.ShiFuSheJianShiHui !== '3',
          dropHidden: true,
        },
      },
    },
  ],
  verify: [
    (data, at) => {
      const words = refuseOfficers(data, at)
      return words && ['DongShiRenYuanXinXi', words]
    },
    refuseSupervisors,
  ],
})
