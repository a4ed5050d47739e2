import { person } from '@/forms/people'
import { defineForm } from '@/toolkit/definition'

const banks = ['中国银行', '中国工商银行', '中国农业银行', 'Kelvar商银行', 'Kelvar农村信用合作社']

/** An appointment for opening the enterprise's bank account. */
export default defineForm({
  sections: [
    {
      fields: {
        QXZYYKHYX: {
          label: '请选择预约开户银行',
          must: true,
          list: [{ value: ' ', text: '请选择' }, ...banks.map((bank) => ({ value: bank, text: bank }))],
        },
        KaihuBank: {},
        KaihuBank_shi: {},
        KaihuBank_qu: {},
        KaihuBankName: {},
        KHDiShiHidden: {},
        KHDiQuHidden: {},
        KaihuBank_all: {
          label: '请选择地区',
          kind: 'region',
          must: true,
          parts: ['KaihuBank', 'KaihuBankName', 'KaihuBank_shi', 'KHDiShiHidden', 'KaihuBank_qu', 'KHDiQuHidden'],
        },
        // The bank's outlets have no dictionary code. The server gives their list if the code is empty.
        QingXuanZeBanLiWangDian: { label: '请选择办理网点', list: { code: '' } },
        QingXZeBLWDHidden: {},
        netlink: { label: '网点联系方式', kind: 'locked' },
        netaddress: { label: '网点详细地址', kind: 'locked' },
        ShenQingRenXingMing: { ...person.name, label: '申请人姓名' },
        ShenQingRenLianXiFangShi: { ...person.mobile, label: '申请人联系方式' },
      },
    },
  ],
})
