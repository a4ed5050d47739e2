/*
 * Turns a field's data into pairs of a test and a message. Names in `rule` are looked up in a
 * fixed table, and limits on the number of choices come after them, so a caller that shows the
 * first failure follows the order of the text.
 */
import {
  chinese,
  checkIdCardString,
  digits,
  email,
  letters,
  mobile,
  password,
  postcode,
  realDate,
  telephone,
  userName,
  webAddress,
} from './rules'

/** A field that is described by data. `rule` contains the names of its rules, separated by semicolons. */
export interface DescribedField {
  rule: string
  title: string
  type?: string
  minimum?: number
  maximum?: number
}
type Rule = [test: (value: string) => boolean, message: string]

/**
 * Markup is removed before trimming, so `<p> </p>` is empty.
 */
const filled = (value: string) => Boolean(value.replace(/<[^>]*>/g, '').trim())
const matches = (pattern: RegExp) => (value: string) => pattern.test(value)

const rules: Record<string, Rule> = {
  digits: [digits, '请填写数字'],
  letters: [letters, '请填写字母'],
  date: [realDate, '请填写正确日期格式'],
  time: [matches(/^([01]\d|2[0-3]):[0-5]\d:[0-5]\d$/), '请填写正确时间格式'],
  email: [email, '请填写正确邮箱'],
  url: [webAddress, '请填写正确网址'],
  qq: [matches(/^[1-9]\d{4,10}$/), '请填写正确QQ号码'],
  IDcard: [checkIdCardString, '请填写正确身份证件号'],
  tel: [telephone, '请填写正确电话号码'],
  mobile: [mobile, '请填写正确手机号码'],
  zipcode: [postcode, '请填写正确邮编'],
  chinese: [chinese, '请填写中文'],
  username: [userName, '请填写3-12位数字、字母、下划线'],
  password: [password, '请填写6-16位字符，不能包含空格'],
}

const countable = ['checkbox', 'selects', 'images', 'files']
/**
 * An empty text still counts as 1, so both limits below handle it separately.
 */
const count = (value: string) => value.split(',').length

/** The rules of a described field in their order. Unknown names are ignored. */
export function getRules({ rule, title, type = '', minimum = 0, maximum = 0 }: DescribedField): Rule[] {
  const named = rule.split(';').map((name) => name.trim())
  // `required` is built here because its message contains the title. `Object.hasOwn` keeps
  // inherited names such as `constructor` from being taken for rules.
  const found = named.map((name) =>
    name === 'required' ? ([filled, `${title}不能为空`] as Rule) : Object.hasOwn(rules, name) && rules[name],
  )
  // With a minimum of 2, "a" fails and "a,b" passes. An empty value fails even without `required`.
  if (type === 'checkbox' && minimum > 0) found.push([(value) => Boolean(value) && count(value) >= minimum, `最少必须选择${minimum}项`])
  if (countable.includes(type) && maximum > 0) found.push([(value) => !value || count(value) <= maximum, `最多只能选择${maximum}项`])
  return found.filter((one) => one !== false)
}
