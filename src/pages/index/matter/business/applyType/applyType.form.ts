import { defineForm } from '@/toolkit/definition'

/** The choice whether an establishment is handled online or at the window. The server may have decided this already. */
export default defineForm({
  sections: [
    {
      fields: {
        finishType: {
          label: '企业登记受理',
          kind: 'radio',
          must: '请选择企业登记受理',
          lock: (data) => data.fixed === '1',
          list: [
            { value: '1', text: '是(全流程网上办理)' },
            { value: '0', text: '否(窗口办理)' },
          ],
        },
        fixed: {},
      },
    },
  ],
})
