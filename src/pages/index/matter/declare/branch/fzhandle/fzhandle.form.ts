/*
 * Asks for the business activities of a branch as free text, together with yes-or-no answers that
 * all start at '0' and a list of special industries that depends on one of them.
 */
import { fzindustriesList } from '@/data/lists'
import { defineForm, yesNo } from '@/toolkit/definition'
import { negativeList, permitFirst, permitNotice } from '@/toolkit/names/scope'

/** The business activities of a branch. */
export default defineForm({
  sections: [
    {
      note: permitNotice,
      fields: {
        isPerApproveItem: { ...permitFirst, kind: 'radio', start: '0' },
        isScopeBlackList: { ...negativeList, kind: 'radio', start: '0' },
        comType: { label: '经营范围是否属于特殊行业', kind: 'radio', start: '0', list: yesNo },
        intro: { label: '经营范围', kind: 'lines', max: 2000 },
        industries: {
          label: '经营范围是否包含以下特殊行业',
          placeholder: '请选择特殊行业',
          // `comType` starts at '0', so the list stays hidden until people answer '1'.
          when: ({ comType }) => comType === '1',
          list: fzindustriesList,
        },
        introBz: { label: '备注', kind: 'lines', max: 500 },
      },
    },
  ],
})
