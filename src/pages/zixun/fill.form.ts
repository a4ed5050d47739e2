import { defineForm } from '@/toolkit/definition'

/** A postal address. Any text is accepted. */
export default defineForm({
  sections: [
    {
      title: '邮寄信息',
      open: true,
      fields: {
        company: { label: '姓名', must: '请输入姓名' },
        xym: { label: '手机号码:', must: '请输入手机号码', placeholder: '手机号码' },
        post: { label: '邮政编码:', must: '请输入邮政编码', placeholder: '请填写邮政编码' },
        name: { label: '邮寄地址', must: '请输入邮寄地址' },
      },
    },
  ],
})
