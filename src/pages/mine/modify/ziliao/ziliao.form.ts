/*
 * Describes the form for an enterprise's account and fills it from the stored `userInfo`. The keys
 * match those of `userInfo`, and `savedAs` holds the name for saving, which can differ a lot, as
 * with `MOBILE_NO` and `org_telephone`. The mobile number passes its check if `mobile` accepts it
 * or if it equals the stored number without outer spaces. So an enterprise can keep an old number
 * that the rule refuses.
 */
import { idcardType } from '@/data/lists'
import { defineForm } from '@/toolkit/definition'
import { mobile } from '@/toolkit/rules'

/** The details in an enterprise's account. Its identity comes from the register and is locked. Its contact details can change. */
export default defineForm({
  sections: [
    {
      fields: {
        USER_ID: { label: '用户名', savedAs: 'userId', kind: 'locked' },
        ORGAN_NAME: { label: '企业名称', screenOnly: true, kind: 'locked' },
        CREDIT_CODE: { label: '统一社会信用代码', screenOnly: true, kind: 'locked' },
      },
    },
    {
      fields: {
        LEGAL_PERSON: { label: '法定代表人姓名', screenOnly: true, kind: 'locked' },
        IDCARD_TYPE: { label: '证件类型', screenOnly: true, kind: 'locked', list: idcardType },
        IDCARD_NO: { label: '证件号码', screenOnly: true, kind: 'locked' },
        // A forgotten password is replaced with a code that is sent to this number.
        MOBILE_NO: {
          label: '手机号码',
          savedAs: 'org_telephone',
          kind: 'digits',
          placeholder: '请输入手机号码',
          checks: [(number, _, { otherInfo }) => mobile(number) || number === otherInfo.userInfo.MOBILE_NO?.trim()],
        },
      },
    },
    {
      fields: {
        OPERATOR_NAME: { label: '经办人姓名', screenOnly: true, kind: 'locked' },
        OPERATOR_MOBILE: { label: '经办人手机号码', savedAs: 'operatorMobile', kind: 'digits', placeholder: '请输入经办人手机号码' },
        CONTACT_ADDRESS: { label: '公司地址', savedAs: 'comAddress', placeholder: '请输入公司地址' },
        PHONE_NUM: { label: '公司电话', savedAs: 'comPhone', placeholder: '请输入公司电话' },
        FAX: { label: '公司传真', savedAs: 'fax', placeholder: '请输入公司传真' },
        POSTAL_CODE: { label: '邮编', savedAs: 'organ_postalCode', kind: 'digits', placeholder: '请输入邮编' },
        EMAIL: { label: '邮箱', savedAs: 'org_email', placeholder: '请输入邮箱' },
      },
    },
  ],
  prefill(data, { otherInfo: { userInfo } }) {
    // Locked fields are filled here too, since nobody can type into them. A field needs a key that
    // `userInfo` knows, or it starts empty. Null and missing values become empty text, but an
    // empty text or a 0 is copied as it is.
    for (const code of Object.keys(data) as (keyof typeof data)[]) data[code] = userInfo[code] ?? ''
  },
})
