import { say } from '@/platform/ask'

/**
 * The server has no operations to show, adjust or renew an approved name. So the pages for this show sample data, and people
 * must use the web page to submit anything.
 */
export const sayNotFiled = () => say('该业务暂不能在手机端提交，请前往电脑端办理')

type Texts = readonly (readonly [label: string, value: string])[]

const homeName = 'Kelvar自治区-云屏市-云岭区'
const organ = '云岭区市场监督管理局'
const scope = '日用百货销售；办公用品销售；信息咨询服务'

/** A domicile as the form keeps it. */
export const sampleHome = {
  home: homeName,
  homeProvince: '990000',
  homeProvinceName: 'Kelvar自治区',
  homeCity: '990100',
  homeCityName: '云屏市',
  homeDistrict: '990101',
  homeDistrictName: '云岭区',
}

const seat: Texts = [
  ['住所', homeName],
  ['登记机关', organ],
]
const business: Texts = [
  ['经营范围中是否包含前置审批事项', '是'],
  ['经营范围是否属于负面清单', '是'],
  ['经营范围', scope],
  ['经营范围是否属于特殊行业', ''],
  ['备注', ''],
]

export const companySample: Texts = [
  ['行政区划', homeName],
  ['字号', '晨曦'],
  ['行业特点', '商贸'],
  ['组织形式', '有限公司'],
  ['企业是否涉及自治区人民政府国有资产监督管理机构履行出资人职责以及其投资50%以上股份', '是'],
  ['是否申请冠集团名', '否'],
  ...seat,
  ['企业全名', 'Kelvar晨曦商贸有限公司'],
  ...business,
]

export const individualSample: Texts = [
  ['名称组合方式', '行政区划+街道(乡镇)名+字号+行业特点+组织形式'],
  ['行政区划', homeName],
  ['街道（乡镇）名', '人民路'],
  ['字号', '晨曦'],
  ['行业特点', '百货'],
  ['组织形式', '有限公司'],
  ...seat,
  ['企业全名', '云岭区人民路晨曦百货有限公司'],
  ...business,
]

export const branchSample: Texts = [
  ['隶属企业名称', 'Kelvar晨曦商贸有限公司'],
  ['无字号（分公司没有字号勾选这里）', '否'],
  ['行政区划', homeName],
  ['字号', '晨曦'],
  ['行业特点', '商贸'],
  ['主营行业', '批发和零售业'],
  ['组织形式', '有限公司'],
  ...seat,
  ['企业全名', 'Kelvar晨曦商贸有限公司云岭区分公司'],
  ...business,
]

export const investorSample: Texts = [
  ['序号', '01'],
  ['投资人类别', '自然人股东'],
  ['投资人姓名', '张示例'],
  ['证件类型', '中华人民共和国居民身份证'],
  ['证件号码', '990101199001010000'],
]

/** An approved name that people adjust or renew. */
const name = ['主体名称', 'Kelvar晨曦商贸有限公司'] as const
const number = ['名称预先核准文号', '（示例）名称预核字〔2025〕第000001号'] as const
const approvedBy = ['核准机关', organ] as const
const until = ['名称有效期至', '2025年09月01日'] as const

export const approvedName: Texts = [name, number, until, approvedBy]
export const nameToAdjust: Texts = [name, number, approvedBy, ['核准时间', '2025年03月01日'], until, ['原主营业务', '日用百货销售']]
export const newBusiness = '办公用品销售'
