import { defineForm } from '@/toolkit/definition'

/** The message that people leave while nobody is on duty. */
export default defineForm({
  sections: [
    {
      fields: {
        name: { label: '姓名', placeholder: '请输入您的姓名' },
        contact: { label: '联系方式', must: '联系方式不能为空哦~', placeholder: '请输入手机/QQ/微信号' },
        message: {
          label: '留言内容',
          kind: 'lines',
          max: 1000,
          placeholder: '遇到的问题、所需服务、产品等，我们将尽快与您取得联系',
        },
      },
    },
  ],
})
