import { changeItem, switchFirst } from '@/forms/changes'
import { defineForm } from '@/toolkit/definition'

/** The parts of a registered pledge that people can change. */
export default defineForm({
  sections: [
    {
      note: switchFirst,
      fields: {
        ...changeItem('股权所在公司名称', ['cf_swithcheckboxH_GQSZGSMC', 'Y_GQSZGSMC', 'BG_GQSZGSMC']),
        ...changeItem('质权人姓名', ['cf_swithcheckboxH_ZQRXM', 'Y_ZQRXM', 'BG_ZQRXM'], { must: false, max: 1000 }),
        ...changeItem('质权人证照号码', ['cf_swithcheckboxH_ZQRZJHM', 'Y_ZQRZJHM', 'BG_ZQRZJHM'], { must: false, max: 1000 }),
      },
    },
  ],
})
