/*
 * Builds the first pledge applications of one company and holds the old values for changing its
 * pledge. `forms` keeps saved form sections by form id, and `pledge` copies one of them into a new
 * application, then sets its states and dates its steps. `registeredPledge` serves twice: inside
 * the saved change form here, and in the register that fills the old values of such a form.
 */
import { newApplication, note, type Application } from './applications.ts'
import { itemFlows } from './item-flows.ts'
import { noteDecision } from './office.ts'

const company = 'Kelvar晨光商贸有限公司'
const creditCode = '91990101KELYAR0120'
/**
 * The keys have no prefix here, because `table` adds "Y_" for the old values. The change form
 * replaces just one value: CZGQSE_list goes from 30 to 45.
 */
const pledgor = { CZRXM_list: '周文博', CZRZJHM_list: '110105198510150535', CZRLX_list: '1', CZGQSE_list: '30', CZEDW_list: '1' }
/**
 * Wraps one row as a table of a form. With the prefix "Y_", the key CZRXM_list becomes
 * Y_CZRXM_list. Without a prefix, the keys stay as they are.
 */
const table = (row: Record<string, string>, prefix = '') => ({
  zoneData: [Object.fromEntries(Object.entries(row).map(([code, value]) => [prefix + code, value]))],
  pageInfo: { isPaging: false },
})

const agent = { WTDLR: '陈晓雨', WTDLRZJLX: '10', WTDLRZJHM: '11010119900307168X', YDDH: '13800000001' }
/**
 * These sections are spread into all three forms, so the forms share the same objects until
 * `pledge` clones them.
 */
const shared = { SUB_GQCZ_SQWT: agent, SUB_GQCZ_YZJD: { ShiFouYouJi: '0' } }

/** The company's registered pledge. The form for changing a pledge has these fields for the old values. */
export const registeredPledge = {
  QGCZ_BG: {},
  SUB_QGCZ_BGSX: { Y_GQSZGSMC: company, Y_ZQRXM: '孙志强', Y_ZQRZJHM: '110105197904162315' },
  SUB_GQCZ_CZRXX_Y: { CZRXX_Y: table(pledgor, 'Y_') },
}

/** The saved values of each kind of application. Only the required fields are filled in. */
const forms: Record<string, Record<string, object>> = {
  GQCZ_SL_WW: {
    SUB_GQCZ_SL_JBXX: {
      GQSZGSMC: company,
      TongYiSheHuiXinYongDaiMa: creditCode,
      ZQRXM: '孙志强',
      ZQRZJHM: '110105197904162315',
    },
    SUB_GQCZ_CZRXX: { CZRXX: table(pledgor) },
    SUB_GQCZSL_SBSX: { BDBZQSE: '120.5', GuQuanLeiXing: '1', ZQRLX: '1' },
    ...shared,
  },
  QGCZ_BG: {
    SUB_QGCZ_BGSX: {
      ...registeredPledge.SUB_QGCZ_BGSX,
      cf_swithcheckboxH_GQSZGSMC: '0',
      cf_swithcheckboxH_ZQRXM: '1',
      BG_ZQRXM: '李思远',
      cf_swithcheckboxH_ZQRZJHM: '1',
      BG_ZQRZJHM: '120101199506123113',
    },
    SUB_GQCZ_CZRXX_Y: registeredPledge.SUB_GQCZ_CZRXX_Y,
    SUB_GQCZBG_CZR: { CZRXX_BG: table({ ...pledgor, CZGQSE_list: '45' }) },
    ...shared,
  },
  GQCZ_ZX: {
    SUB_GQCZ_ZXXX: {
      QGSZGSMC: company,
      GQSZGSTYSHXYDM: creditCode,
      GQSZGSZCH: '990101000012345',
      ZQRXM: '孙志强',
      SLRQ: '2026-01-05',
      ZXYY: '主债权已清偿',
    },
    SUB_GQCZ_CZRXX: { CZRXX: table(pledgor) },
    ...shared,
  },
}

/**
 * `formId` must occur both in `itemFlows` and in `forms`. `day` is month and day, such as "03-20",
 * and always falls in 2026.
 */
function pledge(serialNo: string, formId: string, state: string, taskState: string, day: string): Application {
  const { infoflowId } = itemFlows.find((flow) => flow.formId === formId)!
  const application = newApplication(serialNo, 'qiye', infoflowId)
  const { formDataId } = application
  // The new form data keeps the id that the application already has. The clone matters because
  // four applications start from GQCZ_SL_WW, and an edit in one must not reach the others.
  Object.assign(application, {
    ...{ formId, kind: '', ywType: '', name: company, state, taskState },
    created: `2026-${day}T02:20:30.000Z`,
    formData: { formDataId, M: { [formId]: { formDataId } }, S: structuredClone(forms[formId]) },
  })
  if (taskState !== 'DRAFTOUT') {
    note(application, 'qiye', '提交申请')
    noteDecision(application)
    // The steps are read by position, so the submission has to be noted before the decision. There
    // may be no second step.
    const [submission, decision] = application.trail
    submission.time = application.created
    // Missing documents were asked for only yesterday, so people still have time to bring them.
    const decided = taskState === 'SUPPLY' ? Date.now() - 86_400_000 : Date.parse(application.created) + 14_400_000
    // A decision comes four hours after the start: 02:20:30 becomes 06:20:30 on the same day. The
    // progress list sorts by the time of the last step.
    if (decision) decision.time = new Date(decided).toISOString()
  }
  return application
}

/** A company's pledges of equity, in different states of an item application. */
export const firstPledges = () => [
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b50', 'GQCZ_SL_WW', 'DraftOut', 'DRAFTOUT', '03-20'),
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b51', 'QGCZ_BG', 'WaitAccept', 'TODO', '03-18'),
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b52', 'GQCZ_ZX', '', 'TODO', '03-16'),
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b53', 'GQCZ_SL_WW', 'Supply', 'SUPPLY', '03-12'),
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b54', 'GQCZ_ZX', '', 'REJECT', '03-10'),
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b55', 'GQCZ_SL_WW', '', 'SUSPEND', '03-05'),
  pledge('a1d3f5b7c9e0412d8a6b4c2e0f1d3b56', 'GQCZ_SL_WW', '', 'COMPLETE', '01-05'),
]
