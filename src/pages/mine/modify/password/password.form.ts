import { defineForm } from '@/toolkit/definition'

/** A new password, for which the old one is needed. */
export default defineForm({
  sections: [
    {
      fields: {
        oldPassword: { label: '原密码', kind: 'password', must: '请输入密码', placeholder: '请输入原密码' },
        password: { label: '新密码', kind: 'password', must: '请输入密码' },
        rePassword: {
          label: '确认新密码',
          kind: 'password',
          must: '请重新输入密码',
          placeholder: '请确认密码',
          checks: [[(again, { password }) => again === password, '两次输入的密码不相等']],
        },
      },
    },
  ],
})
