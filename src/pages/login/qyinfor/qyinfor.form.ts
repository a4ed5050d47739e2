/*
 * Describes a form as plain data for `defineForm`: two sections of fields, then `saved`, whose
 * functions work out further values from what was typed. The code refers to a field by its key, as
 * in `data.zjhm` or `certificateNumber('cardtype')`, while `savedAs` holds a second name for it. A
 * new key therefore has to be changed in those places too. Each of the two certificates takes
 * three fields: type, type name and number. The number is checked against the type, so a change of
 * type empties the number.
 */
import { captchaField } from '@/toolkit/accounts/captcha'
import { defineForm } from '@/toolkit/definition'
import { certificateNumber, CheckSocialCreditCode, length, mobile } from '@/toolkit/rules'

/**
 * Both certificate lists share this object. `as const` keeps the exact types of its values, where
 * they would otherwise widen to `string` and `boolean`.
 */
const certificates = { code: 'PUB_PERSONAL_CERT_TYPE', all: true } as const
/**
 * Both type name fields start with this text, beside a type field that starts as '10'. If one
 * start value changes, the other has to follow.
 */
const identityCard = '中华人民共和国居民身份证'

/** The enterprise behind a new account, and its agent. */
export default defineForm({
  sections: [
    {
      title: '企业基本信息',
      open: true,
      fields: {
        userId: {},
        password: {},
        company: { label: '企业名称', savedAs: 'userName', must: '请输入企业名称' },
        xym: {
          label: '统一社会信用代码:',
          savedAs: 'creditCode',
          must: '请输入统一社会信用代码',
          placeholder: '统一社会信用代码',
          checks: [[CheckSocialCreditCode, '统一社会信用代码错误']],
        },
        post: { label: '注册地址:', savedAs: 'contactAddress', must: '请输入注册地址', placeholder: '请填写注册地址' },
        name: {
          label: '法定代表人姓名',
          savedAs: 'legalPerson',
          must: '请输入法定代表人姓名',
          checks: [[length(2, 25), '法定代表人姓名长度在2到25个字符']],
        },
        cardtype: {
          label: '证件类型:',
          savedAs: 'idcardType',
          must: '请选择证件类型',
          placeholder: '请输入证件类型',
          list: certificates,
          start: '10',
          // A number typed for the old type could fail the check for the new one, or pass it by
          // chance. The person types it again.
          onChange: (data) => (data.zjhm = ''),
        },
        cardtypeName: { screenOnly: true, start: identityCard },
        zjhm: {
          label: '证件号码:',
          savedAs: 'idcardNo',
          must: '请输入证件号码',
          placeholder: '请填写证件号码',
          checks: [[certificateNumber('cardtype'), '证件号码格式错误']],
        },
        phone: {
          label: '手机号码:',
          savedAs: 'mobileNo',
          kind: 'digits',
          must: '请输入手机号',
          placeholder: '请填写手机号码',
          checks: [[mobile, '手机号码不正确']],
        },
      },
    },
    {
      title: '联系人信息',
      open: true,
      fields: {
        jbname: {
          label: '经办人姓名',
          savedAs: 'operatorName',
          must: '请输入经办人姓名',
          checks: [[length(2, 25), '经办人姓名长度在2到25个字符']],
        },
        jbcardtype: {
          label: '经办人证件类型:',
          savedAs: 'operatorIdcardType',
          must: '请选择经办人证件类型',
          placeholder: '请输入经办人证件类型',
          list: certificates,
          start: '10',
          onChange: (data) => (data.jbzjhm = ''),
        },
        jbcardtypeName: { screenOnly: true, start: identityCard },
        jbzjhm: {
          label: '经办人证件号码:',
          savedAs: 'operatorIdcardNo',
          must: '请输入经办人证件号码',
          placeholder: '请填写经办人证件号码',
          checks: [[certificateNumber('jbcardtype'), '经办人证件号码格式错误']],
        },
        jbphone: {
          label: '经办人手机号码:',
          savedAs: 'operatorMobile',
          kind: 'digits',
          must: '请输入经办人手机号码',
          placeholder: '请填写经办人手机号码',
          checks: [[mobile, '经办人手机号码不正确']],
        },
        code: { screenOnly: true, ...captchaField, label: '校验码', placeholder: '请输入校验码' },
      },
    },
  ],
  saved: {
    // The company's name has two keys: `userName` through `savedAs`, and this one.
    organName: (data) => data.company,
    // An identity number can end in the check character X. If somebody types a small "x", "…123x"
    // becomes "…123X" here.
    idcardNo: (data) => data.zjhm.toUpperCase(),
    state: () => 1,
    // The form has no field for a postal code or an email address, so both are empty text.
    postalCode: () => '',
    email: () => '',
    userGroupId: () => '20',
    isUnitsOrPerson: () => '0',
  },
})
