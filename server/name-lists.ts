import { deploymentDivisions } from '../src/data/deployment-divisions.ts'
import { region, type Place } from '../src/data/region.ts'
import { dictionary, wholeDictionary } from './dictionaries.ts'

const { provinceCode, provinceName, provinceShortName, countyCityCodeA, zonePairs } = deploymentDivisions

/** A division as it is written in names. If its code ends with "_1" or "_2", it is a second way to write the same division. */
interface NameRegion {
  ITEM_CODE: string
  ITEM_VALUE?: string
  PARENT_CODE: string
  /** Region, city or county. */
  CANT_LEVEL: '1' | '2' | '3'
  /** "0": a company's name can contain this county without the county's city. */
  SXQ: '0' | '1'
  XH: number
  IN_USE: string
}

const counties = region.places.flatMap(({ places }) => places)
const ambiguous = ({ name }: Place) => counties.filter((other) => other.name === name).length > 1
const nameCode = ({ code }: Place) => zonePairs.find(({ district }) => district === code)?.zone ?? code
const shortName = (name: string) => name.replace(/(市|地区|县)$/, '')

/** The answer of `napout.queryAllArea`, which lists the divisions that a business name can contain. */
export function nameRegions(): NameRegion[] {
  const rows: NameRegion[] = []
  const add = (
    ITEM_CODE: string,
    ITEM_VALUE: string | undefined,
    PARENT_CODE: string,
    CANT_LEVEL: NameRegion['CANT_LEVEL'],
    SXQ: '0' | '1' = '0',
  ) => rows.push({ ITEM_CODE, ITEM_VALUE, PARENT_CODE, CANT_LEVEL, SXQ, XH: rows.length + 1, IN_USE: '1' })

  add(provinceCode, provinceName, '-1', '1')
  add(`${provinceCode}_1`, provinceShortName, '-1', '1')
  for (const city of region.places) {
    add(city.code, city.name, provinceCode, '2')
    add(`${city.code}_${city.code === countyCityCodeA ? 2 : 1}`, shortName(city.name), provinceCode, '2')
    if (city.code === countyCityCodeA) continue
    for (const county of city.places) {
      add(nameCode(county), county.name, city.code, '3', ambiguous(county) ? '1' : '0')
      // Short names have rows of their own: the row of a county's short name stands below that of the city's short name. The row
      // of a 管理区 has no text.
      if (county.name.endsWith('县')) add(`${county.code}_1`, shortName(county.name), `${city.code}_1`, '3')
      if (county.name.endsWith('管理区')) add(`${county.code}_1`, undefined, `${city.code}_1`, '3')
    }
  }
  return rows
}

/** A word that the names of one enterprise type can end with. */
export interface OrganForm {
  ID: string
  ENTERPRISE_CODE: string
  /** "2": individual businesses can't use the word. "1": all other words. */
  ORGANIZATIONAL_CODE: string
  ORGANIZATIONAL_INDEX: string
  ORGANIZATIONAL_NAME: string
}

const limited = '有限公司,有限责任公司'
const shares = '股份有限公司,股份公司'
const partnership = '合伙企业,中心,事务所'
const commonWords = '店,经营部,商行,超市,馆,院,室,市,宿'
/** Words for branches and for credit business. Individual businesses must not use these words. */
const branchWords = '分校,信用社,支行,办事处,分部,分社,分厂,储蓄所,分店,营销服务部,分理处'.split(',')
/** "商行" is listed twice, because the app must be able to distinguish two words with the same text. */
const shopWords = () =>
  [...new Set([...commonWords.split(','), ...dictionary('NAME_SC_ORGANIZATION', 'A')!.map(({ text }) => text)]), '商行'].join(',')

const endings = (): Record<string, string> => ({
  1100: limited,
  1200: shares,
  3000: '厂,公司,中心',
  4530: partnership,
  4540: shopWords(),
  5100: limited,
  5200: shares,
  5300: '中心',
  5400: partnership,
  6100: limited,
  6200: shares,
  6300: '中心',
  6400: partnership,
  9100: '专业合作社',
})
const groupEndings = {
  1100: '集团有限公司,（集团）有限公司,集团有限责任公司,（集团）有限责任公司',
  1200: '集团股份有限公司,（集团）股份有限公司',
}

/** The answer of `napout.queryAllOrganInfo`, or of `napout.queryAllOrganInfoByJt` for enterprise groups. */
export function organForms(group = false): OrganForm[] {
  const rows = Object.entries(group ? groupEndings : endings()).flatMap(([type, words]) =>
    words.split(',').map((word, at) => ({ type, word, at })),
  )
  const firstId = group ? 0x40ae : 0x30ae
  return rows.map(({ type, word, at }, row) => ({
    ID: `C4785AB1${(firstId + row).toString(16).toUpperCase()}65D6E055000000000001`,
    ENTERPRISE_CODE: type,
    ORGANIZATIONAL_CODE: branchWords.includes(word) ? '2' : '1',
    ORGANIZATIONAL_INDEX: String(at + 1),
    ORGANIZATIONAL_NAME: word,
  }))
}

interface EnterpriseType {
  typeCode: string
  typeName: string
  parentTypeId: string
  /** Empty for a type that can no longer be chosen. */
  typeIndex: number | ''
  useState: string
  indication: string
}

/** Each line begins with the code of a type. The subtypes of this type follow. */
const types = `
1 1000 内资企业,5000 外资企业,6000 港澳台企业,9000 农民专业合作社
1000 1100 有限责任公司,1200 股份有限公司,1300 股份合作公司,3000 非公司企业法人,4530 合伙企业,4540 个人独资企业
1100 1151 自然人独资,1130 自然人投资或控股,1110 国有独资,1140 国有控股,1152 自然人投资或控股的法人独资,1153 非自然人投资或控股的法人独资
1200 1210 上市,1220 非上市
4530 4531 普通合伙,4532 特殊普通合伙,4533 有限合伙
5000 5100 有限责任公司,5200 股份有限公司,5300 非公司,5400 投资合伙企业
6000 6100 有限责任公司,6200 股份有限公司,6300 非公司,6400 投资合伙企业
9000 9100 农民专业合作社`
const withdrawn = '1300'

/**
 * The answer of `napout.queryAllEntType`, or of `napout.queryAllEntTypeByJt` for enterprise groups. Only companies can form
 * a group.
 */
export const enterpriseTypes = (group = false): EnterpriseType[] =>
  types
    .trim()
    .split('\n')
    .flatMap((line) => {
      const [parentTypeId] = line.split(' ', 1)
      return line
        .slice(parentTypeId.length + 1)
        .split(',')
        .map((type) => ({ parentTypeId, typeCode: type.slice(0, 4), typeName: type.slice(5) }))
    })
    .filter(({ typeCode }) => !group || /^1[0-2]/.test(typeCode))
    .map((type, at) => ({
      ...type,
      typeIndex: type.typeCode === withdrawn ? '' : at + 1,
      useState: type.typeCode === withdrawn ? '0' : '1',
      indication: '1',
    }))

export interface IndustryTerm {
  mainTypeCode: string
  indName: string
  industryCategory: string
  value: string
}

/** Incomplete industry terms, such as "超". The last word of an individual business's name, such as "市", completes them. */
const openWords = '5212 超,5233 鞋,6110 宾,6129 旅,5211 商,5239 花,8514 养老,8760 电影,7299 工作,6130 民,5243 书,6210 面'
/** All other industry terms, each after the code of its industry. Some are followed by more words that find the term. */
const tradeWords = `
5211 百货,5213 便利 小卖部 杂货,5221 粮油,5222 糕点 甜品,5222 蛋糕,5222 面包,5223 水果,5223 果蔬,5224 水产 海鲜,5224 生鲜,5226 茶叶,5226 酒水 烟酒,5232 服装 女装 男装,5232 童装,
5234 化妆品,5236 眼镜,5239 鲜花,5239 母婴,5241 文具,5251 医药 药店,5263 汽车配件 汽配 轮胎,5272 家电,5274 通讯器材,5274 手机,5281 五金,5283 家具,5181 商贸,5181 贸易,
5189 贸易,5165 建材,5132 服饰,5431 运输 物流 货运 搬家,5910 装卸,5990 仓储,6020 快递,6210 餐饮 饭店 饭馆 餐馆 餐厅 酒楼 川菜,6210 火锅,6210 烧烤 烤肉,6210 拉面,6220 快餐,
6231 茶艺 茶楼,6232 咖啡,6291 小吃 早餐 米粉 麻辣烫,6239 奶茶 冷饮,6513 软件,6531 信息科技,6560 信息技术,7519 科技,7020 物业管理,7030 房产经纪,7111 汽车租赁,7211 企业管理,
7241 财税咨询,7251 广告,7263 劳务,7284 会展,7291 旅行,7297 商务服务,7320 工程技术,7481 工程管理,7492 设计,7511 农业技术,7820 保洁,7840 园林绿化,8010 家政 保姆 月嫂,8030 洗衣 干洗,
8040 美容,8040 理发,8040 美发 发廊,8040 美甲,8051 洗浴 足浴,8060 摄影 照相 影楼,8070 婚庆,8111 汽车维修 汽修 修车 洗车,8131 家电维修,8223 宠物,8391 技能培训,8393 艺术培训,8425 门诊,
8810 文化传媒,8930 健身 瑜伽,0141 蔬菜种植,0143 花卉,0314 养羊,0321 养鸡,0511 种业,1311 粮食加工,1411 食品,1811 制衣,2110 木业,3311 金属制品,4710 建筑,4910 机电安装,5011 装饰工程,
5012 装修`

/**
 * The answer of `napout.industryname`, which is a list of industry terms for a text. The text may be longer than the term. For
 * example, "超市" finds "超". The approval type "A" adds the terms for individual businesses.
 */
export function industryTerms(text = '', approvalType = ''): IndustryTerm[] {
  const industries = new Map(wholeDictionary('RADEDE_SC_INDUSTRYCO')!.map((industry) => [industry.value, industry]))
  return `${approvalType === 'A' ? `${openWords},` : ''}${tradeWords}`.split(',').flatMap((entry) => {
    const [mainTypeCode, indName, ...words] = entry.trim().split(' ')
    const industry = industries.get(mainTypeCode)!
    const value = `${indName}（${industry.text}）`
    const isFound = [value, indName, ...words].some((word) => word.includes(text) || text.startsWith(word))
    return isFound ? [{ mainTypeCode, indName, industryCategory: industry.parentCode!, value }] : []
  })
}
