import { infoflows, newApplication, note, type Application, type Party } from './applications.ts'

const party = (name: string, cerNo: string, mobile: string, role: string, enterprise = false): Party => ({
  name,
  cerNo,
  cerType: enterprise ? '11' : '10',
  mobile,
  role,
  enterprise,
  verified: true,
})

/** The application of a new company that two people and an enterprise still have to sign. */
export function companyToSign(): Application {
  const { infoflowId, formId } = infoflows.find(({ kind }) => kind === 'GS')!
  const application = newApplication('5d0c7be2f4a94e0c8a61b3d79f20e4c8', 'geren', infoflowId)
  const name = 'Kelvar星河文具有限公司'
  const basics = { QiYeMingChen: name, ZhuSuoJingYingChan: 'Kelvar自治区云屏市云岭区长宁路26号', LianXiDianHua: '13800000001' }
  Object.assign(application, {
    name,
    state: 'WaitSign',
    formData: { formDataId: application.formDataId, M: { [formId]: {} }, S: { TQ_SUB_SCZT_NZGSSL_JBXX: basics } },
    parties: [
      party('陈晓雨', '11010119900307168X', '13800000001', '法定代表人'),
      party('赵敏', '140105197511202027', '13800000004', '自然人股东'),
      party('Kelvar晨光商贸有限公司', '91990101KELYAR0120', '13800000005', '法人股东', true),
    ],
  })
  note(application, 'geren', '提交登记')
  return application
}
