import { findApplication, note, takeForm } from '../applications.ts'
import { failure, plain, recordSet, refuse, success, type Args, type Caller, type ServerOperation } from '../operation.ts'

/** An expert's step on an application. The application keeps its state until the control page changes it. */
const reviewed = (args: string[], what: string): ServerOperation => ({
  send: 'cmdParams',
  login: true,
  args: ['serialNo', 'infoflowId', ...args],
  run({ serialNo, formData, backOpinion, conclusion }: Args, { world, user }: Caller) {
    const application = findApplication(world, serialNo)
    if (!application || user.groupId !== 'expert_review') return refuse('无权审核该业务')
    if (formData) takeForm(application, plain(formData))
    note(application, user.userId, what, backOpinion ?? conclusion)
    return success()
  },
})

/** The experts' review of an item application, and the search for a licence whose values can fill its form. */
export const review: Record<string, ServerOperation> = {
  'olmu.out.saveFormsDataOnly': reviewed(['formData', 'psUserInfo'], '保存审核数据'),
  'olmu.out.expertReview': reviewed(['conclusion', 'userId', 'userName'], '专家审核'),
  'olmu.out.expertRevert': reviewed(['backOpinion'], '返回上一环节'),
  'olmu.out.submitExamine': reviewed(['userId', 'formData', 'psUserInfo'], '提交审核'),
  'olmu.out.returnCorrection': reviewed(['backOpinion', 'userId', 'userName'], '退回补证'),
  'olmu.out.queryDispatchRecord': {
    send: 'cmdParams',
    login: true,
    args: ['SERIAL_NO', 'IN_USE', 'DISPATCH_STATE', 'EXPERT_USER_ID?'],
    run: (_, { user }) => ({
      result: { recordSet: user.groupId === 'expert_review' ? [{ state: 0, data: { isLeader: '1' } }] : [] },
    }),
  },
  /** There is no report before the application is accepted for review. */
  'olmu.out.queryExpertReport': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'infoflowId', 'resourceCode'],
    run({ serialNo }, { world }) {
      const accepted = findApplication(world, serialNo)?.taskState === 'WAITREVIEW'
      return { result: recordSet(accepted ? [{ name: '核查报告', mime_type: 'pdf' }] : []) }
    },
  },
  'olmu.out.produceApplication': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'infoflowId', 'userId', 'formData'],
    run: ({ serialNo }, { world }) => (findApplication(world, serialNo) ? success({ result: `${serialNo}.pdf` }) : failure('业务不存在')),
  },
  /** Finds a licence by its number. The stand-in server has only one licence. */
  'olmu.out.queryInitCert': {
    send: 'cmdParams',
    login: true,
    args: ['certNo', 'formId', 'infoflowId'],
    run({ certNo, formId }) {
      if (!certNo.endsWith('XK05-001-00007')) return {}
      const formData = {
        [formId]: JSON.stringify({ QiYeMingChen: 'Kelvar晨光商贸有限公司' }),
        SUB_CP: JSON.stringify({ ChanPin: { zoneData: [{ MingChen: '防水卷材', cf_recordState: '1' }], pageInfo: { isPaging: false } } }),
      }
      return { loadData: JSON.stringify({ businessBaseDataMap: { data: JSON.stringify({ formData }) } }) }
    },
  },
}
