/*
 * Assembles the application to establish an individual business from form modules that are defined
 * elsewhere, keyed by their form codes. The five opening services appear according to flags in
 * `at.otherInfo`, such as `sealShow`, while three further forms have a condition that is false in
 * every case. `check` names the forms that matter for a submit, and its answer depends on
 * `at.smart`.
 */
import { defineForm } from '@/toolkit/definition'
import agent from '@/forms/company/SUB_SCZT_NZDJ_JBRXX'
import scope from '@/forms/company/TQ_SCZT_NZGSSL_JYFW'
import certificates from '@/forms/company/TQ_SUB_SCZT_QYSL_DZHY'
import joint from '@/forms/company/TQ_SUB_SCZT_QYSL_LBJL'
import liaison from '@/forms/company/TQ_SUB_SCZT_QYSL_LLY'
import notification from '@/forms/company/TQ_SUB_SCZT_QYSL_SGZ'
import fund from '@/forms/opening/TQ_SCZT_QYKB_GJJDJ'
import seals from '@/forms/opening/TQ_SCZT_QYKB_KZYZ'
import insurance from '@/forms/opening/TQ_SCZT_QYKB_SBDJ'
import tax from '@/forms/opening/TQ_SCZT_QYKB_SWDJ'
import bank from '@/forms/opening/TQ_SCZT_QYKB_YhYYKH'
import basic from './TQ_SCZT_GTH_JBXX'
import persons from './TQ_SCZT_GTH_RYXX'

/**
 * These five codes are checked in both modes. Each must match a key under `forms` below, and `as
 * const` keeps them as literal types instead of plain strings.
 */
const main = ['TQ_SCZT_GTH_JBXX', 'SUB_SCZT_NZDJ_JBRXX', 'TQ_SCZT_GTH_RYXX', 'TQ_SUB_SCZT_QYSL_LLY', 'TQ_SCZT_NZGSSL_JYFW'] as const
/**
 * These are the same five codes whose `when` reads a flag below. They join the check only outside
 * the smart-approval mode, which makes ten codes there instead of five.
 */
const services = ['TQ_SCZT_QYKB_KZYZ', 'TQ_SCZT_QYKB_SWDJ', 'TQ_SCZT_QYKB_SBDJ', 'TQ_SCZT_QYKB_GJJDJ', 'TQ_SCZT_QYKB_YhYYKH'] as const
/**
 * Used as a `when`, this keeps a form in the definition while its condition is false whatever the
 * data holds.
 */
const never = () => false

/** The application to establish an individual business. */
export default defineForm({
  title: '个体户设立登记',
  basic: 'TQ_SCZT_GTH_JBXX',
  sections: [
    {
      forms: {
        TQ_SCZT_GTH_JBXX: {
          form: basic,
          title: '基本信息',
          open: true,
        },
        SUB_SCZT_NZDJ_JBRXX: { form: agent, title: '委托代理人信息', open: true },
        TQ_SCZT_GTH_RYXX: { form: persons },
        TQ_SUB_SCZT_QYSL_LLY: { form: liaison },
        TQ_SCZT_NZGSSL_JYFW: { form: scope, title: '经营范围', open: true },
        TQ_SUB_SCZT_QYSL_DZHY: { form: certificates, title: '多证合一', when: never },
        TQ_SUB_SCZT_QYSL_LBJL: { form: joint, title: '联办记录', when: never },
        TQ_SCZT_QYKB_KZYZ: { form: seals, title: '刻制印章', when: (at) => at.otherInfo.sealShow },
        TQ_SCZT_QYKB_SWDJ: { form: tax, title: '税务登记', when: (at) => at.otherInfo.taxShow },
        TQ_SCZT_QYKB_SBDJ: { form: insurance, title: '社保登记', when: (at) => at.otherInfo.socialShow },
        TQ_SCZT_QYKB_GJJDJ: { form: fund, title: '公积金登记', when: (at) => at.otherInfo.fundShow },
        TQ_SCZT_QYKB_YhYYKH: { form: bank, title: '银行预约开户', when: (at) => at.otherInfo.bankShow },
        TQ_SUB_SCZT_QYSL_SGZ: { form: notification, when: never },
      },
      fields: { YinCang: {} },
    },
  ],
  // In the smart-approval mode, people can submit before they fill in the opening services.
  check: (at) => (at.smart ? main : [...main, ...services]),
})
