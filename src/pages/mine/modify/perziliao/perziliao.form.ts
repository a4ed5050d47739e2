/*
 * Describes the form in which a person edits their account, and fills it from the stored
 * `userInfo`. The keys are in capitals because `prefill` looks up each one in `userInfo` under the
 * same name, while `savedAs` holds the name for saving.
 */
import { countryList } from '@/data/countries'
import { sexes } from '@/data/lists'
import { defineForm } from '@/toolkit/definition'
import { email, mobile } from '@/toolkit/rules'

/** The details in a person's account. */
export default defineForm({
  sections: [
    { fields: { USER_ID: { label: '用户名', savedAs: 'userId', kind: 'locked' } } },
    {
      fields: {
        CONTACTOR: { label: '姓名', savedAs: 'contactor', must: '请填写姓名' },
        IDCARD_NO: { label: '证件号码', screenOnly: true, kind: 'locked' },
        SEX: { label: '性别', savedAs: 'sexType', must: '请选择性别', list: sexes },
        COUNTRY: { label: '国家', savedAs: 'country', must: '请选择国家', list: countryList },
        CONTACT_ADDRESS: { label: '联系地址', savedAs: 'contactAddress', must: '请填写联系地址' },
      },
    },
    {
      fields: {
        POSTAL_CODE: { label: '邮编', savedAs: 'postalCode', kind: 'digits', must: '请填写邮编' },
        MOBILE_NO: { label: '手机号码', savedAs: 'mobileNo', kind: 'digits', must: '请填写手机号', checks: [mobile] },
        EMAIL: { label: '邮箱', savedAs: 'email', must: '请填写邮箱', checks: [[email, '请填写正确的邮箱']] },
      },
    },
  ],
  prefill(data, { otherInfo: { userInfo } }) {
    // A key that `userInfo` lacks, or whose value is null, gives an empty text. This must run
    // before the line for `SEX`, which changes the copied value: "2" becomes "1", and "0" stays.
    for (const code of Object.keys(data) as (keyof typeof data)[]) data[code] = userInfo[code] ?? ''
    // Any value other than "0" means a woman. An empty value stays empty.
    if (data.SEX && data.SEX !== '0') data.SEX = '1'
  },
})
