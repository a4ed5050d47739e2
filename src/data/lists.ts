/** An item of a list that is part of the app. It has the same fields as an item of the server's dictionaries. */
interface ListItem {
  parentCode: string
  dictCode: string
  text: string
  value: string
}

/** Reads a list with a code and its text on each line. */
export const listOf = (dictCode: string, lines: string, parentCode = '-1'): ListItem[] =>
  lines
    .trim()
    .split('\n')
    .map((line) => {
      const [value] = line.split(' ', 1)
      return { parentCode, dictCode, text: line.slice(value.length + 1), value }
    })

/** Certificate types of a person; "10" is the resident identity card. */
export const idcardType = listOf(
  'RADEDE_SC_CERTYPE',
  `
10 中华人民共和国居民身份证
20 中华人民共和国军官证
30 中华人民共和国警官证
40 外国（地区）护照
51 香港特别行政区护照
52 香港（永久性）居民身份证
53 澳门特别行政区护照
54 澳门（永久性）居民身份证
55 港澳居民来往内地通行证
57 台湾居民来往大陆通行证
58 台湾农民身份有关证明
60 户口薄
90 其他有效身份证件
62 华侨护照
C1 护照
63 港澳居民居住证
D1 回乡证
64 台湾居民居住证
E1 内地通行证
61 外国人永久居留身份证
A1 来往大陆通行证
B1 旅行证`,
)

/** Kinds of investors of a company. */
export const investmentList = listOf(
  'NAME_SC_INVATT',
  `
01 法人股东
02 企业法人
03 事业法人
04 社团法人
05 机关法人
06 外商投资企业
07 外国（地区）投资者
08 外国（地区）企业
09 外国（地区）经济组织
10 外商投资投资性公司
11 外商投资创业投资企业
12 合伙企业
13 内资合伙企业
14 外商投资合伙企业
15 个人独资企业
16 自然人股东
17 农民自然人
18 非农民自然人
19 外国（地区）自然人
20 华侨
21 其他投资者`,
)

/** Special industries. If an enterprise belongs to one of them, its name is checked separately. */
export const cindustriesList = listOf(
  'NAME_SC_SPEINDSCOPE',
  `
01 不是特殊行业
02 因私出入境中介
03 登记注册代理机构
04 旧动车经纪
05 期货经纪机构
11 交易类企业（含交易类企业分支机构）
07 征信
08 母婴护理企业
09 煤矿
10 汽车交易市场专营
06 投资基金（不含基金管理公司）`,
)
/** The same industries for branches. */
export const fzindustriesList = cindustriesList

/** Enterprise types that a branch can belong to. */
export const subEnttypeList = listOf(
  'NAME_SC_ENTERPRISETYPE',
  `
1100 有限责任公司
1200 股份有限公司
3000 内资企业法人
3400 股份合作制
4530 合伙企业
4540 个人独资
5100 外资有限责任公司
5200 外资股份有限公司
5300 外资非公司
5400 外资投资合伙企业
6100 港澳台有限责任公司
6200 港澳台股份有限公司
6300 港澳台非公司
6400 港澳台投资合伙企业
7300 外国（地区）企业在中国境内从事生产经营活动
9100 农民专业合作社
9510 个体户`,
)

/** The words with which a branch's name can end. */
export const fzorganization = listOf(
  'NAME_SC_ORGANIZATION',
  `
01 营业厅
03 分公司
02 营业部`,
  'B',
)

/** The values that accounts store for a person's sex. */
export const sexes = [
  { value: '0', text: '男' },
  { value: '1', text: '女' },
]
