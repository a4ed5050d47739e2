import { address } from '@/forms/address'
import { defineForm, yesNo, type Data } from '@/toolkit/definition'

const premises = address('JingYingChangSuoNO', '经营场所', '经营场所详细地址')
const hasPremises = (data: Data<'BianGengHouShiFuChunWangDian'>) => data.BianGengHouShiFuChunWangDian !== '1'

/** The premises of an individual business after the change. A shop that only sells online has no premises. */
export default defineForm({
  sections: [
    {
      fields: {
        BianGengHouShiFuChunWangDian: { label: '变更后是否纯网店', kind: 'radio', list: yesNo },
        WangLuoDiZhi: { label: '网络地址' },
        ...premises,
        // A detail without its region is no address.
        JingYingChangSuoNO_show: {
          ...premises.JingYingChangSuoNO_show,
          must: (data) => hasPremises(data) || Boolean(data.JingYingChangSuoNO),
        },
        JingYingChangSuoNO: { ...premises.JingYingChangSuoNO, must: hasPremises },
      },
    },
  ],
})
