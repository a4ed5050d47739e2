import { defineForm } from '@/toolkit/definition'

/** The choice to establish an enterprise online or at the office's counter. Sometimes the server has already decided. */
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
