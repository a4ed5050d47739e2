import { call, valueOrThrow } from '@/app/request'
import { generateUUID } from '@/app/text'
import { Refused } from '@/platform/http'
import type { FormRecord, ZoneTable } from '@/toolkit/records'

/** The common parts of the forms for production licences. The forms themselves are on the server's own pages. */

// ---- A form that begins from an existing licence

const region = '（Kelvar）'
/** The kinds of procedure, by the code of their form. `numbers` lists how the licence numbers of each kind begin. */
const procedures = {
  TQ_GYCPXKHZXCHC_BG: { kind: '后置现场', numbers: ['XK06-001', 'XK12-002', 'XK12-001'] },
  TQ_GYCPXKJHCX_BG: {
    kind: '简化程序',
    numbers: [
      ...['XK05-001', 'XK17-004', 'XK08-001', 'XK09-001', 'XK09-005', 'XK09-006', 'XK09-007'],
      ...['XK13-006', 'XK13-008', 'XK13-010', 'XK13-011', 'XK13-014', 'XK13-021'],
    ],
  },
  TQ_GYCPXKGZCNSP_BG: {
    kind: '告知承诺',
    numbers: ['XK01-302', 'XK16-114', 'XK16-204', 'XK16-205', 'XK16-203', 'XK13-002', 'XK13-001'],
  },
} as const satisfies Record<string, { kind: string; numbers: readonly string[] }>

/** The message if a licence number doesn't fit a form. People can leave out the region before the number. */
export function GongyeXukeShixiang(certNo: string, formId: string): string | undefined {
  const start = certNo.replace(region, '').split('-').slice(0, 2).join('-')
  const found = Object.entries(procedures).find(([, { numbers }]) => (numbers as readonly string[]).includes(start))
  if (found?.[0] !== formId) return `请输入${found?.[1].kind ?? '正确的'}核查许可证号！`
}

const isTable = (value: unknown): value is ZoneTable => Array.isArray((value as ZoneTable | undefined)?.zoneData)

/** Copies a record of an existing licence. The copied table rows get new keys, and are marked as filled in from other data. */
const ownRows = (record: FormRecord): FormRecord =>
  Object.fromEntries(
    Object.entries(record).map(([code, value]) => {
      if (!isTable(value)) return [code, value]
      const rows = value.zoneData.map((row, at) => ({
        ...row,
        SUB_TBL_NUM: String(at + 1),
        SUB_TBL_PK: generateUUID(),
        cf_recordState: '3',
      }))
      return [code, { zoneData: rows, pageInfo: { isPaging: false } }]
    }),
  )

/** The first values of a form, taken from a licence. If `flag` names a field, this field is set to "1". */
export async function getQueryInitCert(certNo: string, of: { formId: string; infoflowId: string }, flag = ''): Promise<FormRecord> {
  if (!certNo) throw new Refused('请输入编号')
  const found = await valueOrThrow(call('olmu.out.queryInitCert', { certNo, ...of }))
  if (!found) throw new Refused('无此数据')
  const { [of.formId]: main = '{}', ...sons } = found
  const sonData = Object.fromEntries(Object.entries(sons).map(([code, text]) => [code, ownRows(JSON.parse(text))]))
  return { ...JSON.parse(main), sonData, ...(flag && { [flag]: '1' }) }
}

// ---- Staff

/** The percentages of technical staff, of senior titles and of medium titles among all staff. */
export function staffRatios(staff: Record<'ZhiGongZongShu' | 'JiShuRenYuanShu' | 'GaoJiZhiChenRenShu' | 'ZhongJiZhiChenRenShu', string>) {
  const all = Number(staff.ZhiGongZongShu)
  const part = (count: string) => (all && Number(count) ? (Number(count) / all) * 100 : 0)
  return {
    ZhanZhiGongZongShuBiLi02: part(staff.JiShuRenYuanShu),
    ZhanZhiGongZongShuBiLi03: part(staff.GaoJiZhiChenRenShu),
    ZhanZhiGongZongShuBiLi04: part(staff.ZhongJiZhiChenRenShu),
  }
}

// ---- The parts of a form that show at an office, depending on the current activity of the application

interface Office {
  formId: string
  /** "in" if the form is open at an office, "out" if it is open in this app. */
  flag: string
  activity: string
  model: Record<string, string | undefined>
}

/**
 * `date` is the activity in which a form shows the date of the planned check. `product` is the activity in which the form shows
 * the product. The keys are beginnings of form codes.
 */
const checks: Record<string, { date: string; product: string }> = {
  TQ_GYCPXKHZXCHC: { date: '后置现场审查', product: '审查即决定' },
  TQ_GYCPXKGZCNSP: { date: '确定例行检查人员', product: '审查决定' },
}

/** Whether the parts of an industrial licence's form show. If a part is missing in the result, it stays as it was. */
export function formDisplayOrQsHide({ formId, flag, activity, model }: Office, product = ''): Record<string, boolean> {
  const [, kind] = /^(.*)_(?:SC|BG)$/.exec(formId) ?? []
  if (flag !== 'in' || !kind) return {}
  const { DengJiZhuCeJuLianXiRen: person, DengJiZhuCeJuLianXiDianHua: phone, NiJieZhiHeChaRiQi: date } = model
  if (kind === 'TQ_GYCPXKJHCX') {
    const JHCXShow = activity === '审核'
    if (activity === '组织评审')
      return { NiJieZhiHeChaRiQiShow: true, DengJiZhuCeJuLianXiRenShow: true, DengJiZhuCeJuLianXiDianHuaShow: true, JHCXShow }
    return { NiJieZhiHeChaRiQiShow: Boolean(date), DengJiZhuCeJuLianXiRenShow: Boolean(person && phone), JHCXShow }
  }
  const check = checks[kind]
  if (!check) return {}
  return {
    NiJieZhiHeChaRiQiShow: activity === check.date || Boolean(date),
    JHCXShow: activity === check.product || Boolean(product),
  }
}

/**
 * The on-site check for food licences. During `activity`, these forms always show the results of the check. At other times, they
 * show only results that exist. If `edit` is true, the results can be changed during `activity`.
 */
const food = [
  {
    activity: '现场核查及文件上传',
    forms: ['KB', 'KB_TY', 'KB_BJSP', 'KB_YYE', 'BG', 'ZX', 'YX'],
    edit: false,
  },
  { activity: '审核部门现场核查', forms: ['KB_PT', 'BG_PT', 'YX_PT', 'BF_PT', 'ZX_PT'], edit: true },
]

interface FoodOffice extends Office {
  certAreaShow?: boolean
  /** The results of the on-site check. */
  filled: { checked?: string; details?: string; scores?: number }
}

export function formDisplayfootOrHide({ formId, flag, activity, certAreaShow, filled }: FoodOffice): Record<string, boolean> {
  if (flag === 'out') return formId === 'TQ_SPSCXZF_HF' ? { dengJiJiGuanShow: Boolean(certAreaShow) } : {}
  const group = food.find(({ forms }) => forms.some((form) => formId === `TQ_SPSCXK_${form}`))
  if (!group) return {}
  const now = activity === group.activity
  return {
    XianChangHeChaJieGuoShow: now || Boolean(filled.checked),
    HeChaJieGuoMingXiShow: now || Boolean(filled.details),
    HeChaJieGuoXiZePingFenShow: now || Boolean(filled.scores),
    ...(now &&
      group.edit && {
        XianChangHeChaJieGuoEditShow: true,
        HeChaJieGuoMingXiEditShow: true,
        HeChaJieGuoXiZePingFenEditShow: true,
      }),
  }
}
