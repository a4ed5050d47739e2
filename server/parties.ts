import type { Party } from './applications.ts'
import { sameNumber } from './values.ts'
import type { World } from './world.ts'

type Texts = Record<string, string>
type Forms = Record<string, object>

/** The fields of a form that describe a party. If `table` is set, these fields are in the rows of that table. */
interface Place {
  role: string
  form: string
  table?: string
  name: string
  cerNo: string
  cerType: string
  /** Missing for an enterprise. The mobile number of the enterprise's account is used instead. */
  mobile?: string
}

const places: Place[] = [
  {
    role: '经营者',
    form: 'TQ_SCZT_GTH_RYXX',
    table: 'GeTiHuJingYingZhe',
    name: 'JYZ_XingMing_list',
    cerNo: 'JYZ_ZJHM_list',
    cerType: 'JYZ_ZJLX_list_list',
    mobile: 'JYZ_YDDH_list',
  },
  {
    role: '法定代表人',
    form: 'TQV_SCZT_NZGSSL_RYXX',
    name: 'FDDBR_XingMing',
    cerNo: 'FDDBR_ZhengJianHaoMa',
    cerType: 'FDDBR_ZhengJianLeiXi',
    mobile: 'FDDBR_YiDongDianHua',
  },
  {
    role: '自然人股东',
    form: 'TQ_SUB_SCZT_NZGSSL_GDXX',
    table: 'ZiRanRenGuDongXinXi',
    name: 'XingMingZRRGDZS',
    cerNo: 'ShenFenZhengHaoMaZRRGDZS',
    cerType: 'ZhengJianLeiXingZRRGDZS',
    mobile: 'YiDongDianHua_Lie_gd',
  },
  {
    role: '法人股东',
    form: 'TQ_SUB_SCZT_NZGSSL_GDXX',
    table: 'FeiZiRanRenGuDongXinXi',
    name: 'DanWeiMingChenFZRRGDZS',
    cerNo: 'ZhengZhaoHaoMaFZRRGDZS',
    cerType: 'ZhengZhaoLeiXing_list',
  },
]

function namedAt(forms: Forms, { form, table }: Place): Texts[] {
  const record = forms[form] as Record<string, { zoneData?: Texts[] }> | undefined
  if (!record) return []
  if (!table) return [record as unknown as Texts]
  return record[table]?.zoneData?.filter(({ cf_recordState }) => cf_recordState !== '2') ?? []
}

/** All parties that an application's forms name. If a party has two roles, it is listed only with the first role. */
export function partiesIn({ accounts }: Pick<World, 'accounts'>, forms: Forms): Party[] {
  const parties: Party[] = []
  for (const place of places) {
    for (const row of namedAt(forms, place)) {
      const [name, cerNo, enterprise] = [row[place.name], row[place.cerNo], !place.mobile]
      if (!cerNo || parties.some((party) => sameNumber(party.cerNo, cerNo))) continue
      const account = accounts.find(({ record }) => enterprise && sameNumber(record.CREDIT_CODE ?? '', cerNo))
      const mobile = place.mobile ? row[place.mobile] : (account?.record.MOBILE_NO ?? '')
      parties.push({ name, cerNo, cerType: row[place.cerType], mobile, role: place.role, enterprise })
    }
  }
  return parties
}
