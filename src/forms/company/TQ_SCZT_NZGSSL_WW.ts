import { defineForm } from '@/toolkit/definition'
import fund from '@/forms/opening/TQ_SCZT_QYKB_GJJDJ'
import seals from '@/forms/opening/TQ_SCZT_QYKB_KZYZ'
import insurance from '@/forms/opening/TQ_SCZT_QYKB_SBDJ'
import tax from '@/forms/opening/TQ_SCZT_QYKB_SWDJ'
import bank from '@/forms/opening/TQ_SCZT_QYKB_YhYYKH'
import agent from './SUB_SCZT_NZDJ_JBRXX'
import staff from './TQ_SCZT_NZGSSL_BCXX'
import scope from './TQ_SCZT_NZGSSL_JYFW'
import officers from './TQV_SCZT_NZGSSL_RYXX'
import founders from './TQ_SUB_SCZT_NZGSSL_GDXX'
import basic from './TQ_SUB_SCZT_NZGSSL_JBXX'
import finance from './TQ_SUB_SCZT_QYSL_CWFZR'
import certificates from './TQ_SUB_SCZT_QYSL_DZHY'
import joint from './TQ_SUB_SCZT_QYSL_LBJL'
import liaison from './TQ_SUB_SCZT_QYSL_LLY'
import notification from './TQ_SUB_SCZT_QYSL_SGZ'
import capital from './TQ_SUB_SCZT_QYSL_WZCZ'
import apart from './TQ_SUB_SCZT_QYSL_ZZFL'

/** For forms that people never see or change. They are only loaded and saved for the server. */
const never = () => false

/** The application to establish a company. */
export default defineForm({
  title: '内资公司设立登记',
  basic: 'TQ_SUB_SCZT_NZGSSL_JBXX',
  sections: [
    {
      forms: {
        TQ_SUB_SCZT_NZGSSL_JBXX: { form: basic, title: '基本信息', open: true },
        SUB_SCZT_NZDJ_JBRXX: { form: agent, when: never },
        TQ_SCZT_NZGSSL_JYFW: { form: scope, title: '经营范围' },
        TQ_SUB_SCZT_QYSL_DZHY: { form: certificates, when: never },
        TQ_SUB_SCZT_QYSL_SGZ: { form: notification, when: never },
        TQ_SUB_SCZT_QYSL_LBJL: { form: joint, when: never },
        TQ_SUB_SCZT_NZGSSL_GDXX: { form: founders },
        TQ_SUB_SCZT_QYSL_WZCZ: { form: capital },
        TQV_SCZT_NZGSSL_RYXX: { form: officers },
        TQ_SUB_SCZT_QYSL_LLY: { form: liaison },
        TQ_SUB_SCZT_QYSL_CWFZR: { form: finance, when: never },
        TQ_SCZT_NZGSSL_BCXX: { form: staff, title: '补充信息' },
        TQ_SCZT_QYKB_KZYZ: { form: seals, title: '刻制印章', when: (at) => at.otherInfo.sealShow },
        TQ_SCZT_QYKB_SWDJ: { form: tax, title: '税务登记', when: (at) => at.otherInfo.taxShow },
        TQ_SCZT_QYKB_SBDJ: { form: insurance, title: '社保登记', when: (at) => at.otherInfo.socialShow },
        TQ_SCZT_QYKB_GJJDJ: { form: fund, title: '公积金登记', when: (at) => at.otherInfo.fundShow },
        TQ_SCZT_QYKB_YhYYKH: { form: bank, title: '银行预约开户', when: (at) => at.otherInfo.bankShow },
        TQ_SUB_SCZT_QYSL_ZZFL: { form: apart, when: never },
      },
      fields: { NeiZiGongSi: {} },
    },
  ],
})
