import type { BankRow } from '@/app/operations/bank'
import { call, valueOrThrow, type Answer } from '@/app/request'
import { baseServiceConfig } from '@/app/settings'
import { pick, say } from '@/platform/ask'
import { codeButton } from '@/toolkit/accounts/phone-code'
import { defineForm, type Data } from '@/toolkit/definition'
import { mobile } from '@/toolkit/rules'

/** The fields that must be filled in before a code is sent, in the order on the screen. */
const needs: Record<string, string> = {
  bankCategory: '请选择代办银行',
  cityCn: '请选择城市',
  countryCn: '请选择地区',
  bankName: '请选择办理网点',
  linkManName: '请输入申请人名称',
  linkManPhone: '请输入申请人联系方式',
}
const wrongPhone = '请输入正确的申请人联系方式'

/** Gives the message for the first missing field. A bank outlet counts as missing if it has no mobile number to call. */
const missing = (data: Data, codes = Object.keys(needs)) =>
  needs[codes.find((code) => !data[code] || (code === 'bankName' && !data.contactMobile)) ?? '']

/** One of the choices that lead to an outlet: the bank, the city, the district, or the outlet itself. */
interface Step {
  list: (data: Data) => Promise<Answer<BankRow[]>>
  /** The message that is shown if there is nothing to choose from. */
  none: string
  /** The fields that a chosen row fills, each with its column. The first column is also the row's text in the list. */
  take: Record<string, string>
}

/** Each choice depends on the choices above it. */
const steps: Record<string, Step> = {
  bankCategory: {
    list: () => call('radedeout.queryBankCategory'),
    none: '暂无可以代办的银行',
    take: { bankCategory: 'BANK_CATEGORY' },
  },
  cityCn: {
    list: ({ bankCategory }) => call('radedeout.queryCityBank', { bankCategory }),
    none: '该银行暂无办理网点，请选择其他银行',
    take: { cityCn: 'CITY_CN', city: 'CITY' },
  },
  countryCn: {
    list: ({ bankCategory, city }) => call('radedeout.queryCountryBank', { bankCategory, city }),
    none: '该银行在这个城市暂无办理网点，请选择其他城市',
    take: { countryCn: 'COUNTRY_CN', country: 'COUNTRY' },
  },
  bankName: {
    list: ({ bankCategory, city, country }) => call('radedeout.queryBankName', { bankCategory, city, country }),
    none: '该银行在这个地区暂无办理网点，请选择其他地区',
    take: { bankName: 'BANK_NAME', bankCodeId: 'BANK_CODE_ID', oneStopService: 'ONE_STOP_SERVICE' },
  },
}
const order = Object.keys(steps)

/** The contact details of an outlet. Some outlets have none. */
const contact = { contactTel: 'contactTel', dom: 'dom', contactName: 'contactName', contactMobile: 'contactMobile' }

const valuesFrom = (take: Record<string, string>, row: BankRow = {}) =>
  Object.fromEntries(Object.entries(take).map(([code, column]) => [code, row[column] ?? '']))

function note({ TOTAL_COUNT, ONE_STOP_COUNT, ONE_STOP_SERVICE }: BankRow) {
  if (TOTAL_COUNT) return `网点${TOTAL_COUNT}个，一站式服务${ONE_STOP_COUNT}个`
  return ONE_STOP_SERVICE === '1' ? '具备一站式服务条件' : undefined
}

/** A choice clears all choices below it. An outlet and its contact details are set together, so that they always match. */
const choice = (code: string, title: string) => ({
  kind: 'tapped' as const,
  placeholder: title,
  must: needs[code],
  async tap(data: Data) {
    const at = order.indexOf(code)
    const first = missing(data, order.slice(0, at))
    if (first) return say(first)
    const { list, none, take } = steps[code]
    const rows = await valueOrThrow(list(data))
    if (!rows.length) return say(none)
    const items = rows.map((row, at) => ({ value: String(at), text: row[take[code]], note: note(row) }))
    // All values are compared, because several outlets can have the same name.
    const value = items.find((_, at) => Object.entries(valuesFrom(take, rows[at])).every(([own, is]) => data[own] === is))?.value
    const chosen = await pick<string>('list', { title, items, value })
    if (chosen === undefined || chosen === value) return
    const row = rows[Number(chosen)]
    const [agency] = row.BANK_CODE_ID ? await valueOrThrow(call('radedeout.querySysBankAgency', { BANK_CODE_ID: row.BANK_CODE_ID })) : []
    for (const below of order.slice(at + 1)) Object.assign(data, valuesFrom(steps[below].take))
    Object.assign(data, valuesFrom(take, row), valuesFrom(contact, agency))
  },
})

/** A request to the outlet of a partner bank. */
export default defineForm({
  sections: [
    {
      fields: {
        bankCategory: { label: '请选择银行:', ...choice('bankCategory', '请选择银行') },
        province: { fixed: () => baseServiceConfig.provinceCode },
        provinceCn: { label: '请选择地区:', fixed: () => baseServiceConfig.provinceName },
        cityCn: { label: '', ...choice('cityCn', '请选择城市') },
        city: {},
        countryCn: { label: '', ...choice('countryCn', '请选择地区') },
        country: {},
        bankName: {
          label: '请选择办理网点:',
          ...choice('bankName', '请选择办理网点'),
          checks: [[(_, { contactMobile }) => Boolean(contactMobile), needs.bankName]],
          hint: ({ bankName, contactMobile }) => (bankName && !contactMobile ? '该网点没有留下联系方式，请选择其他网点' : ''),
        },
        bankCodeId: {},
        contactTel: { label: '网点联系方式:', kind: 'locked', when: ({ contactTel }) => Boolean(contactTel) },
        dom: { label: '网点详细地址:', kind: 'locked', when: ({ dom }) => Boolean(dom) },
        contactName: {},
        contactMobile: {},
        oneStopService: {},
        oneStop: {
          label: '一站式服务情况:',
          fixed: '该网点具备一站式服务条件',
          when: ({ oneStopService }) => oneStopService === '1',
          screenOnly: true,
        },
      },
    },
    {
      fields: {
        linkManName: { label: '申请人名称:', must: needs.linkManName },
        linkManPhone: { label: '申请人联系方式:', kind: 'digits', must: needs.linkManPhone, checks: [[mobile, wrongPhone]] },
        validateCode: {
          label: '短信验证码:',
          must: '请填写短信验证码',
          placeholder: '请输入短信验证码',
          ...codeButton(
            ({ linkManPhone }) => linkManPhone,
            (data) => missing(data) ?? (mobile(data.linkManPhone) ? undefined : wrongPhone),
            (mobileNo) => call('psout.sendAgentValCode', { mobileNo }),
          ),
        },
        /**
         * Set if a request got no answer. If the server refuses the next request, the person is told that the earlier request has
         * perhaps arrived.
         */
        unanswered: { screenOnly: true },
      },
    },
  ],
})
