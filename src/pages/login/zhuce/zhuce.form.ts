import { defineForm } from '@/toolkit/definition'
import { length } from '@/toolkit/rules'

/**
 * A password needs a small letter, a capital letter, a digit and a special character. The six characters from "[" to "`" don't
 * count as special.
 */
const mixed = [/[a-z]/, /[A-Z]/, /\d/, /[^A-Za-z0-9[\\\]^_`]/]
/** A password must not have one of these characters in second place. */
const secondPlace = /^.[%&',;=?$"]/

const composed = (password: string) => mixed.every((part) => part.test(password)) && !secondPlace.test(password)

/** The same limits for a password that an iPhone makes up. These special characters are allowed in every place. */
const passwordRules = 'minlength: 8; maxlength: 18; required: lower; required: upper; required: digit; required: [-!#*+@];'

/** A new account's name and password. */
export default defineForm({
  sections: [
    {
      fields: {
        name: {
          label: '用户名',
          kind: 'username',
          must: '请输入用户名',
          hint: '用户名由6-18个英文字符或数字组成！',
          checks: [[(name) => /^[A-Za-z0-9]{6,18}$/.test(name), '用户名由6-18个英文字符或数字组成！']],
        },
        password: {
          label: '密码',
          kind: 'password',
          must: '请输入密码',
          hint: '密码必须由8~18位的大小写字母、数字和特殊字符组成！',
          checks: [
            [length(8, 18), '密码长度应为8~18位！'],
            [composed, '密码必须由8~18位的大小写字母、数字和特殊字符组成'],
          ],
          passwordRules,
        },
        rePassword: {
          label: '确认密码',
          kind: 'password',
          must: '请输入确认密码',
          placeholder: '请确认输入密码',
          checks: [[(again, { password }) => again === password, '两次输入的密码不相等']],
          passwordRules,
        },
      },
    },
  ],
})
