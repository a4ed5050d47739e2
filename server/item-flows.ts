/** A document that a matter asks for. */
export interface Material {
  id: string
  name: string
  required?: true
  /** Whether files can still be added when the office asks for missing documents. */
  supply?: true
  /** Whether the document is handed in only on paper. */
  paper?: true
  templates?: [name: string, ending: string][]
}

/** A matter of the catalogue that is filed as an item application. `industry` names the app's page that shows the form. */
export interface ItemFlow {
  infoflowId: string
  formId: string
  title: string
  industry: 'stock' | 'subbg' | 'subother'
  materials: Material[]
}

const pledged = (id: string, title: string): Material[] => [
  {
    id: `${id}01`,
    name: `${title}申请书`,
    required: true,
    templates: [
      [`${title}申请书`, 'pdf'],
      ['填写样例', 'png'],
    ],
  },
  { id: `${id}02`, name: '指定代表或者委托代理人的证明', supply: true },
  { id: `${id}03`, name: '股权出质合同原件', paper: true },
]

const pledge = (infoflowId: string, formId: string, title: string): ItemFlow => ({
  infoflowId,
  formId,
  title,
  industry: 'stock',
  materials: pledged(infoflowId.slice(-8), title),
})
const other = (infoflowId: string, formId: string, title: string): ItemFlow => ({
  infoflowId,
  formId,
  title,
  industry: 'subother',
  materials: [],
})
const change = (infoflowId: string, formId: string, title: string): ItemFlow => ({
  ...other(infoflowId, formId, title),
  industry: 'subbg',
})

export const itemFlows: ItemFlow[] = [
  pledge('8a8a840254e057950154ebf10c130083', 'GQCZ_SL_WW', '股权出质设立登记'),
  pledge('8a8a840254e05795015504ac1a9900be', 'QGCZ_BG', '股权出质变更登记'),
  pledge('8a8a840254e0579501550599577c00c8', 'GQCZ_ZX', '股权出质注销登记'),
  pledge('8a8a840254e057950155059a1d4400cc', 'GQCZ_CX', '股权出质撤销登记'),
  change('c3a2f1e4b5d6478c9d0e1f2a3b4c5d6e', 'TQ_SCZT_NZGSBGX', '内资公司变更登记'),
  change('d4b3a2f5c6e7489dae1f203b4c5d6e7f', 'TQ_SCZT_GTHBG', '个体工商户变更登记'),
  other('e5c4b3a6d7f84aaebf20314c5d6e7f80', 'TQ_SCZT_QYKB_KZYZ', '公章刻制备案'),
  other('f6d5c4b7e8094bbfc031425d6e7f8091', 'TQ_SCZT_QYKB_SWDJ', '涉税事项登记'),
  other('07e6d5c8f91a4cc0d142536e7f8091a2', 'TQ_SCZT_QYKB_SBDJ', '企业社会保险登记'),
  other('18f7e6d90a2b4dd1e253647f8091a2b3', 'TQ_SCZT_QYKB_GJJDJ', '住房公积金缴存登记'),
]

export const findMaterial = (id: string) => itemFlows.flatMap(({ materials }) => materials).find((one) => one.id === id)
export const itemFlowOf = (infoflowId: string) => itemFlows.find((flow) => flow.infoflowId === infoflowId)
