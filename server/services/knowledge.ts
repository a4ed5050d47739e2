import { json, type Address } from './address.ts'

/** The answers of the knowledge base, by a word in the question. */
const answers = {
  营业执照: '登记办结后，可以在“我的”页面查看电子营业执照。',
  名称: '企业名称和个体户名称都可以在首页自主查询。',
  身份: '提交申请前，申请人、投资人和任职人员都需要完成本人身份确认。',
}

const ask: Address = ({ body }) => {
  const keyword = new URLSearchParams(body).get('keyword') ?? ''
  const found = Object.entries(answers).find(([word]) => keyword.includes(word))
  return json({ code: 1, data: found ? { answer: found[1] } : [] })
}

export const knowledge: Record<string, Address> = { '/through/api/kefu/getKbs': ask }
