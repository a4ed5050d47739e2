/*
 * Describes the form for a person's account, with the identity in the first section and the
 * contact details in the second. `scanned` controls the first section: while it holds any text,
 * `wasScanned` locks the name, sex, certificate type and number together, and while it is empty,
 * all four can be edited. In the second section, the button for the text message code takes its
 * number from the `phone` field. `saved` then adds values that no field holds under those names.
 */
import { sexes } from '@/data/lists'
import { codeButton } from '@/toolkit/accounts/phone-code'
import { defineForm } from '@/toolkit/definition'
import { certificateNumber, length, mobile } from '@/toolkit/rules'

/** Locks the details that were read from the identity card. */
const wasScanned = ({ scanned }: { scanned: string }) => Boolean(scanned)

/** The person behind a new account. */
export default defineForm({
  sections: [
    {
      fields: {
        userId: {},
        password: {},
        scanned: { screenOnly: true },
        name: {
          label: '姓名:',
          savedAs: 'userName',
          must: '请输入姓名',
          lock: wasScanned,
          checks: [[length(2, 25), '姓名长度在2到25个字符']],
        },
        sex: { label: '性别:', kind: 'radio', list: sexes, lock: wasScanned },
        cardtype: {
          label: '证件类型:',
          savedAs: 'idcardType',
          must: '请选择证件类型',
          list: { code: 'PUB_PERSONAL_CERT_TYPE', all: true },
          start: '10',
          lock: wasScanned,
          // The number's check reads `cardtype`, so a number that was typed for another type must
          // not stay. For example, a change from '10' to another type leaves `zjhm` empty, and its
          // `must` applies again.
          onChange: (data) => (data.zjhm = ''),
        },
        cardtypeName: { screenOnly: true, start: '中华人民共和国居民身份证' },
        zjhm: {
          label: '证件号码:',
          savedAs: 'idcardNo',
          must: '请输入证件号码',
          placeholder: '请填写证件号码',
          lock: wasScanned,
          checks: [[certificateNumber('cardtype'), '证件号码格式错误']],
        },
      },
    },
    {
      fields: {
        post: { label: '联系地址:', savedAs: 'contactAddress', must: '请填写联系地址' },
        china: {
          label: '国家:',
          savedAs: 'country',
          placeholder: '请选择国家',
          list: { code: 'RADEDE_SC_COUNTRY', all: true },
          start: '156',
        },
        chinaName: { screenOnly: true, start: '中国' },
        phone: {
          label: '手机号码:',
          savedAs: 'mobileNo',
          kind: 'digits',
          must: '请输入手机号',
          placeholder: '请填写手机号码',
          checks: [[mobile, '手机号码不正确']],
        },
        sendcode: {
          label: '短信验证码:',
          screenOnly: true,
          must: '请输入验证码',
          placeholder: '请输入短信验证码',
          ...codeButton(({ phone }) => phone),
        },
        yzbm: { label: '邮编:', savedAs: 'postalCode', kind: 'digits', must: '请填写邮政编码' },
        email: { label: 'E-mail:', placeholder: '请填写邮箱地址' },
      },
    },
  ],
  saved: {
    // The typed name has two keys: `userName` through `savedAs`, and this one.
    contactor: (data) => data.name,
    state: () => 1,
    // This value and the next are constants that differ between the two account forms. The
    // enterprise form has '20' and '0' in their place.
    userGroupId: () => '10',
    isUnitsOrPerson: () => '1',
  },
})
