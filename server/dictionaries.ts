/*
 * Serves lists of choices by dictionary code, as flat lists whose items point to their parent.
 * `sources` holds each list either as a compact string of codes and labels or as a function that
 * supplies the items. `wholeDictionary` turns a source into items at the first request and keeps
 * the result in `built`. `dictionary` then picks one level by comparing `parentCode`, so a caller
 * can walk down a tree by passing the `value` of a chosen item as the next parent.
 */
import { countryList } from '../src/data/countries.ts'
import { divisions, type AreaNode } from '../src/data/divisions.ts'
import { cindustriesList, fzorganization, idcardType, investmentList, subEnttypeList } from '../src/data/lists.ts'
import { organs, region, type Place } from '../src/data/region.ts'

/**
 * One choice in a list. The levels of a tree exist only through `parentCode`, which repeats the
 * `value` of the item above.
 */
export interface DictItem {
  value: string
  text: string
  /**
   * An item without this field is part of the whole dictionary, but `dictionary` finds it on no
   * level, because it compares with a parent's code or with `top`.
   */
  parentCode?: string
}
/**
 * The parent code of items on the first level. `dictionary` also falls back to it if the caller
 * gives no parent or an empty one.
 */
const top = '-1'

/** Reads "code label" items with commas between them. */
const items = (list: string, parentCode = top): DictItem[] =>
  list.split(',').map((entry) => {
    // Only the first space separates code and label, so a label can contain spaces but no ASCII
    // comma. Trimming removes the line breaks inside long lists: an entry with a break before `19
    // 销售部` still gives the value `19` and the text `销售部`.
    const [value] = entry.trim().split(' ', 1)
    return { value, text: entry.trim().slice(value.length + 1), parentCode }
  })

/** Reads items whose label is also the stored value. */
const words = (list: string): DictItem[] => list.split(',').map((text) => ({ value: text, text, parentCode: top }))

/**
 * Puts each node directly before everything below it. The nodes bring their own `parentCode`,
 * which is kept.
 */
const flatten = (nodes: AreaNode[]): DictItem[] =>
  nodes.flatMap(({ value, text, parentCode, children = [] }) => [{ value, text, parentCode }, ...flatten(children)])

/**
 * Does the same for the region's places. They are nested without a parent code, so each call hands
 * its own code down to the next level.
 */
const places = (list: Place[], parentCode: string): DictItem[] =>
  list.flatMap(({ code, name, places: below }) => [{ value: code, text: name, parentCode }, ...places(below, code)])

/** All places. The list goes down to the streets in the sample region, and to the counties elsewhere. */
const addresses = () => divisions.flatMap((node) => (node.value === region.code ? places([region], top) : flatten([node])))

/**
 * The organs are already a flat list, so only the field names change. An organ is on the first
 * level only if its `parent` equals `top`.
 */
const registrationOrgans = () => organs.map(({ code, name, parent }) => ({ value: code, text: name, parentCode: parent }))

/** Each city has a housing-fund centre, with an office in each of its counties or streets. */
const fundCentres = () =>
  region.places.flatMap(({ code, name, places: counties }) => [
    { value: code, text: `${name}住房公积金中心`, parentCode: top },
    ...counties.map((county) => ({ value: county.code, text: `${county.name}管理部`, parentCode: code })),
  ])

/**
 * Moves the country with the code 156 to the front. The sort is stable, so the others keep their
 * order. It works on a copy because `PUB_COUNTRY` serves the same list in its original order.
 */
const citizensFirst = () => [...countryList].sort((a, b) => Number(b.value === '156') - Number(a.value === '156'))

/**
 * The order matters, because the codes are made from the positions: `汉` gets `01` and `蒙古` gets
 * `02`. A name inserted in the middle would shift the codes of all later ones, and `approvedName`
 * relies on `01`.
 */
const nations =
  '汉,蒙古,回,藏,维吾尔,苗,彝,壮,布依,朝鲜,满,侗,瑶,白,土家,哈尼,哈萨克,傣,黎,傈僳,佤,畲,高山,拉祜,水,东乡,纳西,景颇,柯尔克孜,土,达斡尔,仫佬,羌,布朗,撒拉,毛南,仡佬,锡伯,阿昌,普米,塔吉克,怒,乌孜别克,俄罗斯,鄂温克,德昂,保安,裕固,京,塔塔尔,独龙,鄂伦春,赫哲,门巴,珞巴,基诺'

/**
 * Two dictionary codes share this text, so a change here shows in both. The same holds for
 * `subjection`, `party`, `unitTypes` and `investors` below.
 */
const political =
  '01 中共党员,02 中共预备党员,03 共青团员,04 民革党员,05 民盟盟员,06 民建会员,07 民进会员,08 农工党党员,09 致公党党员,10 九三学社社员,11 台盟盟员,12 无党派人士,13 群众'
const subjection = '10 中央,20 省（自治区）,40 地区（市）,50 县（市、区）,61 街道,62 镇,63 乡,71 居民委员会,72 村民委员会,90 其他'
const party = '1 自然人,2 企业法人,3 事业单位法人,4 社会团体法人,5 合伙企业,9 其他组织'
const unitTypes = '01 企业法人,02 事业单位法人,03 社会团体法人,04 机关法人,05 农民专业合作社,06 合伙企业,07 个人独资企业,99 其他'
const investors = '20 自然人股东,21 农民自然人,22 非农民自然人,30 华侨,35 外国（地区）自然人,90 其他投资者'

/**
 * The second argument of each call is the code of the parent, which has to exist in an earlier
 * call. For example, `4531` is below `4530`, that is below `4500`, and that is below `1000`. With
 * a wrong parent code, an item can't be reached level by level.
 */
const enterpriseTypes = () => [
  ...items('1000 内资企业,5000 外商投资企业,6000 港、澳、台商投资企业,7000 外国（地区）企业,9000 其他'),
  ...items('1100 有限责任公司,1200 股份有限公司,3000 内资企业法人,4500 内资非法人企业', '1000'),
  ...items(
    '1110 有限责任公司（国有独资）,1121 有限责任公司（外商投资企业合资）,1122 有限责任公司（外商投资企业与内资合资）,1123 有限责任公司（外商投资企业法人独资）,1130 有限责任公司（自然人投资或控股）,1140 有限责任公司（国有控股）,1151 有限责任公司（自然人独资）,1152 有限责任公司（自然人投资或控股的法人独资）,1153 有限责任公司（非自然人投资或控股的法人独资）,1190 其他有限责任公司',
    '1100',
  ),
  ...items('1210 股份有限公司（上市）,1220 股份有限公司（非上市）', '1200'),
  ...items('3100 全民所有制,3200 集体所有制,3300 股份制,3400 股份合作制,3500 联营', '3000'),
  ...items('4530 合伙企业,4540 个人独资企业', '4500'),
  ...items('4531 普通合伙企业,4532 特殊普通合伙企业,4533 有限合伙企业', '4530'),
  ...items('5100 有限责任公司,5200 股份有限公司,5300 非公司,5400 外商投资合伙企业', '5000'),
  ...items('6100 有限责任公司,6200 股份有限公司,6300 非公司,6400 港、澳、台投资合伙企业', '6000'),
  ...items('7300 外国（地区）企业在中国境内从事生产经营活动', '7000'),
  ...items('9100 农民专业合作社,9500 个体工商户', '9000'),
]

/** The words that a name can end with. The words under "A" are for individual businesses, the words under "B" for branches. */
const nameEndings = () => [
  ...items('A 个体工商户,B 分支机构'),
  ...items(
    `04 桌,05 经营部,06 门店,07 站,08 商行,09 坊,10 专卖店,11 营业合作厅,12 宾馆,13 饭店,14 队,15 大队,16 市场,17 城,18 铺,
      19 销售部,20 室,21 加盟店,22 专营店,23 连锁店,24 代售点,25 家庭农场,26 部,27 馆,28 门市,29 店,30 处,31 会馆,32 俱乐部,
      33 经销部,34 超市,35 商店,36 便利店,37 酒店,38 所,39 社,40 厂,41 分校,42 门市部,43 加油站,44 合作营业店,45 站,46 营业所,
      47 加气站,48 信用社,49 营业所,50 支行,51 办事处,52 分部,53 经销处,54 分社,55 吧,56 旅馆,57 旅店,58 宾馆,59 门店,60 分厂,
      61 诊所,62 工作室,63 家庭牧场,64 储蓄所,65 分店,66 营销服务部,67 营业厅,68 服务社,69 供应站,70 营业厅,71 画廊,72 分理处,73 中心,
      74 行,75 场,76 商场`,
    'A',
  ),
  ...fzorganization,
]

/** Four-digit codes of the trades that small businesses register, by category. */
const industries: Record<string, string> = {
  A: '0111 稻谷种植,0141 蔬菜种植,0143 花卉种植,0151 仁果类和核果类水果种植,0311 牛的饲养,0314 羊的饲养,0321 鸡的饲养,0511 种子种苗培育活动',
  C: '1311 稻谷加工,1411 糕点、面包制造,1811 运动机织服装制造,2110 木质家具制造,3311 金属结构制造',
  E: '4710 住宅房屋建筑,4910 电气安装,5011 公共建筑装饰和装修,5012 住宅装饰和装修',
  F: '5123 果品、蔬菜批发,5132 服装批发,5165 建材批发,5174 五金产品批发,5181 贸易代理,5189 贸易代理,5211 百货零售,5212 超级市场零售,5213 便利店零售,5221 粮油零售,5222 糕点、面包零售,5223 果品、蔬菜零售,5224 肉、禽、蛋、奶及水产品零售,5226 酒、饮料及茶叶零售,5232 服装零售,5233 鞋帽零售,5234 化妆品及卫生用品零售,5236 钟表、眼镜零售,5239 其他日用品零售,5241 文具用品零售,5243 图书、报刊零售,5251 西药零售,5263 汽车零配件零售,5272 日用家电零售,5274 通信设备零售,5281 五金零售,5283 家具零售,5299 其他未列明零售业',
  G: '5431 普通货物道路运输,5910 装卸搬运,5990 其他仓储业,6020 快递服务',
  H: '6110 旅游饭店,6129 其他一般旅馆,6130 民宿服务,6210 正餐服务,6220 快餐服务,6231 茶馆服务,6232 咖啡馆服务,6239 其他饮料及冷饮服务,6291 小吃服务,6299 其他未列明餐饮业',
  I: '6513 应用软件开发,6531 信息系统集成服务,6560 信息技术咨询服务',
  K: '7020 物业管理,7030 房地产中介服务',
  L: '7111 汽车租赁,7211 企业总部管理,7241 会计、审计及税务服务,7251 互联网广告服务,7263 劳务派遣服务,7284 文化会展服务,7291 旅行社及相关服务,7297 商务代理代办服务,7299 其他未列明商务服务业',
  M: '7320 工程和技术研究和试验发展,7481 工程管理服务,7492 专业设计服务,7511 农林牧渔技术推广服务,7519 其他技术推广服务',
  N: '7820 环境卫生管理,7840 绿化管理',
  O: '8010 家庭服务,8030 洗染服务,8040 理发及美容服务,8051 洗浴服务,8060 摄影扩印服务,8070 婚姻服务,8111 汽车修理与维护,8131 家用电子产品修理,8223 宠物美容服务',
  P: '8391 职业技能培训,8393 文化艺术培训',
  Q: '8425 门诊部（所）,8514 老年人、残疾人养护服务',
  R: '8760 电影放映,8810 文艺创作与表演,8930 健身休闲活动',
}
/**
 * Serves as a dictionary of its own and as the first level of `industryTree`. The letters must
 * match the keys of `industries`, or the trades lose their parent.
 */
const industryCategories =
  'A 农、林、牧、渔业,B 采矿业,C 制造业,D 电力、热力、燃气及水生产和供应业,E 建筑业,F 批发和零售业,G 交通运输、仓储和邮政业,H 住宿和餐饮业,I 信息传输、软件和信息技术服务业,J 金融业,K 房地产业,L 租赁和商务服务业,M 科学研究和技术服务业,N 水利、环境和公共设施管理业,O 居民服务、修理和其他服务业,P 教育,Q 卫生和社会工作,R 文化、体育和娱乐业,S 公共管理、社会保障和社会组织,T 国际组织'
/**
 * A trade gets its category's letter as parent, so `1311` is below `C`. A category without trades,
 * such as `B`, gives an empty list for its lower level, not `undefined`.
 */
const industryTree = () => [
  ...items(industryCategories),
  ...Object.entries(industries).flatMap(([category, list]) => items(list, category)),
]

/** Outlets of the partner banks. The app asks for this dictionary with an empty code. */
const outlets = () =>
  ['中国银行', '中国工商银行', '中国农业银行', 'Kelvar商银行', 'Kelvar农村信用合作社'].flatMap((bank, at) =>
    region.places.slice(0, 3).map(({ code, name }) => ({ value: `${code}${at + 1}`, text: `${bank}${name}营业部`, parentCode: top })),
  )

/**
 * A string stands for a list with a single level, because `items` then puts every entry under
 * `top`. Functions supply trees and lists from other data, and run only when their dictionary is
 * first requested.
 */
const sources: Record<string, string | (() => DictItem[])> = {
  '': outlets,
  // Places and authorities
  RADEDE_SC_DISTRICT: () => flatten(divisions),
  OLMU_TQVCODE: addresses,
  RADEDE_SC_REGORG: registrationOrgans,
  RADEDE_SC_LOCALADM: registrationOrgans,
  RADEDE_SC_APPRORG:
    '01 市场监督管理部门,02 卫生健康部门,03 公安机关,04 交通运输部门,05 文化和旅游部门,06 教育部门,07 烟草专卖部门,08 农业农村部门,99 其他部门',
  RADEDE_SC_ACCCENTERCODE: fundCentres,
  RADEDE_ISORNOT: '1 是,0 否',
  // People
  RADEDE_SC_SEX: '1 男,2 女',
  RADEDE_SC_CERTYPE: () => idcardType,
  // Returns the imported array itself, the same one as for `RADEDE_SC_CERTYPE`.
  PUB_PERSONAL_CERT_TYPE: () => idcardType,
  RADEDE_SC_COUNTRY: citizensFirst,
  PUB_COUNTRY: () => countryList,
  // Builds code and label together: the position, counted from 1 and padded to two digits, and the
  // name with `族` added.
  RADEDE_SC_NATION: () =>
    nations.split(',').map((name, at) => ({ value: String(at + 1).padStart(2, '0'), text: `${name}族`, parentCode: top })),
  RADEDE_SC_LITEDEG: '10 研究生,20 大学本科,30 大学专科,40 中等职业教育,60 普通高中,70 初中,80 小学,90 其他',
  RADEDE_SC_POLITICAL: political,
  PUB_POLITICAL_STATUS: political,
  RADEDE_SC_GTSF: 'B1 香港居民,B2 澳门居民,C1 台湾居民,C2 台湾农民',
  RADEDE_SC_POSITION:
    '431A 董事长,431B 副董事长,432A 董事,432C 职工董事,432K 执行董事,410A 董事长兼总经理,410B 董事兼总经理,410C 执行董事兼总经理,410D 执行董事兼经理,434Q 总经理,434R 副总经理,436A 经理,408A 监事,408B 职工监事,408C 监事会主席,408E 股东监事,490B 财务负责人,9999 其他人员',
  RADEDE_SC_POSTMODE: '01 选举,02 委派,03 聘任,04 指定',
  // Investors
  RADEDE_SC_PERINVTYPE: investors,
  RADEDE_SC_TZRTYPE: investors,
  RADEDE_SC_UNITTYPE: unitTypes,
  RADEDE_SC_DWLX: unitTypes,
  RADEDE_SC_LICENSETYPE: '01 营业执照,02 事业单位法人证书,03 社会团体法人登记证书,04 统一社会信用代码证书,10 经营者居民身份证,99 其他',
  RADEDE_SC_ZWFBS: '1 中方,2 外方',
  RADEDE_SC_CURRENCY: '156 人民币,840 美元,978 欧元,344 港元,446 澳门元,392 日元,826 英镑',
  RADEDE_SC_SHARTYPE: '1 有限责任公司股权,2 股份有限公司股份',
  RADEDE_SC_EXPMORTYPE: party,
  RADEDE_SC_IMPMORTYPE: party,
  // The business
  RADEDE_SC_ENTTYPE: enterpriseTypes,
  RADEDE_SC_COMFORM: '1 个人经营,2 家庭经营',
  RADEDE_SC_INDUSTRYPHY: industryCategories,
  RADEDE_SC_INDUSTRYCO: industryTree,
  RADEDE_SC_SHELIFANGSHI: '1 发起设立,2 募集设立',
  RADEDE_SC_DOMPROMODE: '1 自有,2 租赁,3 无偿使用,9 其他',
  RADEDE_SC_DOMRIGHTS: '1 国有产权,2 集体产权,3 私有产权,9 其他',
  // Needs `words`, because these entries have no code. As a plain string, the list would go
  // through `items`, which would leave each text empty.
  RADEDE_SC_USEHOUSE: () => words('商业,办公,住宅,工业,仓储,其他'),
  RADEDE_SC_GTHJYDSCDY: '1 城镇,2 乡村',
  RADEDE_SC_MATERIAIS: '1 原件,2 复印件',
  // Tax, social security and housing fund
  RADEDE_SC_TAXREGTYPE: '1110 单位纳税人,1120 个体经营纳税人,1130 临时税务登记纳税人,1140 扣缴义务人',
  RADEDE_SC_TAXPAYTYPE: '01 增值税,02 消费税,03 个人所得税,04 资源税,05 车船税,06 印花税',
  RADEDE_SC_TAXSUBBUSIND: industryCategories,
  RADEDE_SC_ACCOUNTANT: '101 企业会计准则,102 小企业会计准则,103 企业会计制度,104 农民专业合作社财务会计制度,109 其他',
  RADEDE_SC_SUBJECTION: subjection,
  RADEDE_SC_SOCSUBJECTION: subjection,
  RADEDE_SC_SOCUNITTYPE: '10 企业,20 事业单位,30 机关,40 社会团体,50 民办非企业单位,60 有雇工的个体工商户,90 其他',
  RADEDE_SC_SOCPERSTATE: '1 在职,2 退休,3 离职,9 其他',
  RADEDE_SC_SOCEMPLOY: '1 固定期限劳动合同,2 无固定期限劳动合同,3 以完成一定工作任务为期限的劳动合同,4 劳务派遣,5 非全日制用工',
  RADEDE_SC_SOCSKILLLEVEL:
    '10 管理岗位,21 正高级职称,22 副高级职称,23 中级职称,24 初级职称,31 高级技师,32 技师,33 高级工,34 中级工,35 初级工,90 无',
  RADEDE_SC_SOCEXSERVICEMAN: '0 非退役军人,1 退役士兵,2 转业军官,3 复员干部,4 军队离退休干部',
  RADEDE_SC_ACCECOTYPE:
    '110 国有经济,120 集体经济,150 有限责任公司,160 股份有限公司,170 私营经济,175 个体经济,200 港、澳、台投资,300 外商投资,900 其他',
  RADEDE_SC_ACCUNITPROP: '1 国家机关,2 事业单位,3 国有企业,4 城镇集体企业,5 外商投资企业,6 城镇私营企业,7 社会团体,9 其他',
  // Names
  NAME_SC_ENTERPRISETYPE: () => subEnttypeList,
  NAME_SC_INVATT: () => investmentList,
  NAME_SC_SPEINDSCOPE: () => cindustriesList,
  NAME_SC_ORGANIZATION: nameEndings,
}

/**
 * Finished lists stay here as long as the process runs. Callers get the same array and the same
 * item objects each time, so they mustn't change them.
 */
const built = new Map<string, DictItem[]>()

/** All items of all levels in one flat list, each after its parent. An unknown dictionary gives `undefined`. */
export function wholeDictionary(code: string): DictItem[] | undefined {
  // Only own keys count. Otherwise a code such as `toString` would find an inherited function, and
  // the next line would call it.
  const source = Object.hasOwn(sources, code) ? sources[code] : undefined
  if (source && !built.has(code)) built.set(code, typeof source === 'string' ? items(source) : source())
  return built.get(code)
}

/** One level of a dictionary: the items below `parentCode`, or the top level. */
export const dictionary = (code: string, parentCode?: string): DictItem[] | undefined =>
  wholeDictionary(code)?.filter((item) => item.parentCode === (parentCode || top))
