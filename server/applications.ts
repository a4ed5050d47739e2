import type { Caller } from './operation.ts'
import { partiesIn } from './parties.ts'
import { sameNumber } from './values.ts'
import type { World } from './world.ts'

/** An application from its first draft to the licence. */
export interface Application {
  serialNo: string
  infoflowId: string
  formId: string
  formDataId: string
  /** The account that made the application. */
  owner: string
  /** "GT" an individual business, "GS" a company. */
  kind: string
  /** "20" establishment, "30" change. */
  ywType: string
  /** The key of the approved name that the application was begun with. */
  nameId: string
  name: string
  /** DraftOut, WaitSignNotAccept, WaitSign, RADEDE_RejectTermination, … */
  state: string
  /** If the control page has set this state, the progress list shows it instead of `state`. */
  newState: string
  /** Whether the draft was submitted before, and a party or the office has sent it back. */
  returned?: boolean
  /** The workflow state. Only item applications have one. Their business state is in `state`. */
  taskState?: string
  /** The saved form data as plain JSON. */
  formData?: { formDataId: string; M: Record<string, object>; S: Record<string, object> }
  /** How the application can be submitted: "1" only online, "0" only at the office's counter. Otherwise the applicant chooses. */
  fullFlow?: string
  /** The documents are made when somebody first asks for them, and deleted when the applicant goes back to the form. */
  documents: ArchiveDocument[]
  created: string
  /** When the applicant last submitted the application. */
  submitted?: string
  /** The history of the application, oldest entry first. */
  trail: { time: string; who: string; what: string; opinion: string }[]
  parties: Party[]
  /** People without an identity card. They can't confirm their identity on the phone, so they sign at the office's counter. */
  atCounter: Party[]
}

/** One document of an application with its files. The materials page shows documents with the same `group` together. */
export interface ArchiveDocument {
  docId: string
  group: string
  name: string
  remark: string
  /** "1" made by the server, "2" from card photos, "3" brought by the applicant. */
  docType: string
  /** "1": only the server makes the document. */
  fileType: string
  /** "0": the applicant can't replace the document. "1": the applicant can. Empty: the server can't generate the document. */
  custom: string
  required: boolean
  files: ArchiveFile[]
}

export interface ArchiveFile {
  fileId: string
  fileType: number
  /** The file extension: "pdf", "jpg", … */
  ending: string
  /** A data URL. If it is empty, the server generates the file from the application each time somebody opens it. */
  content: string
}

/** A person or enterprise that has to confirm its identity and sign the application. */
export interface Party {
  name: string
  cerNo: string
  cerType: string
  mobile: string
  role: string
  enterprise: boolean
  /** Card photos sent with this application. */
  card?: { front: string; back: string }
  /** Whether face and signature were verified in the outside identity service since the last submit. */
  verified?: boolean
  face?: string
  signature?: string
  signedAt?: string
}

/** The information flows for establishing an enterprise. Each one has its own form. */
export const infoflows = [
  { infoflowId: 'a1f0c3d2b4e54f6a8b7c9d0e1f2a3b4c', kind: 'GT', formId: 'TQ_SCZT_GTHSL_WW' },
  { infoflowId: 'b2e1d4c3a5f64e7b9c8d0f1e2a3b4c5d', kind: 'GS', formId: 'TQ_SCZT_NZGSSL_WW' },
]
export const infoflowOf = (infoflowId: string) => infoflows.find((one) => one.infoflowId === infoflowId)

/** The states of a registration before its final submission. In these states, the applicant can change its form and its documents. */
export const changeable = ['DraftOut', 'WaitSignNotAccept']

export const findApplication = (world: World, serialNo: string) => world.applications.find((one) => one.serialNo === serialNo)

/** Whether the caller is one of the `parties`. An identity number or a credit code has to match. */
export const isOneOf = ({ user }: Caller, parties: { cerNo: string }[]) =>
  [user.record.IDCARD_NO, user.record.CREDIT_CODE].some((number) => number && parties.some(({ cerNo }) => sameNumber(cerNo, number)))

/** The application, if the caller is its owner or one of its parties. Anybody else gets `undefined`. */
export function shownApplication(caller: Caller, serialNo: string) {
  const application = findApplication(caller.world, serialNo)
  return application && (application.owner === caller.user.userId || isOneOf(caller, application.parties)) ? application : undefined
}

export function newApplication(serialNo: string, owner: string, infoflowId: string): Application {
  const { kind = '', formId = '' } = infoflowOf(infoflowId) ?? {}
  return {
    serialNo,
    infoflowId,
    formId,
    formDataId: crypto.randomUUID(),
    owner,
    kind,
    ywType: '20',
    nameId: '',
    name: '',
    state: 'DraftOut',
    newState: '',
    documents: [],
    created: new Date().toISOString(),
    trail: [],
    parties: [],
    atCounter: [],
  }
}

type Saved = { M: Record<string, object>; S: Record<string, object> }
type Texts = Record<string, string>

/** The saved values of the form that holds the enterprise's basic details. */
export const basicsOf = ({ formData }: { formData?: Saved }) =>
  (formData?.S?.TQ_SCZT_GTH_JBXX ?? formData?.S?.TQ_SUB_SCZT_NZGSSL_JBXX ?? {}) as Texts

/** Stores the form's values in the application, which also gets its name from them. */
export function takeForm(application: Application, formData: Saved) {
  application.formData = { ...formData, formDataId: application.formDataId }
  const basics = basicsOf(application)
  application.nameId = basics.MingChengZhuJian ?? application.nameId
  application.name = basics.GeTiMingChen ?? basics.QiYeMingChen ?? application.name
}

/** The certificate type of an identity card. */
const identityCard = '10'
/** Whether the party signs on the phone. A person without a certificate type is treated as somebody with an identity card. */
const signsOnPhone = ({ enterprise, cerType }: Party) => enterprise || !cerType || cerType === identityCard

/** Each submit makes a new list of parties. Their card photos, confirmations and signatures are then needed again. */
export function askParties(world: World, application: Application) {
  const everybody = partiesIn(world, application.formData?.S ?? {})
  application.parties = everybody.filter(signsOnPhone)
  application.atCounter = everybody.filter((party) => !signsOnPhone(party))
  application.documents = application.documents.filter(({ docType }) => docType !== '2')
}

export const note = (application: Application, who: string, what: string, opinion = '') =>
  application.trail.push({ time: new Date().toISOString(), who, what, opinion })

/** Notes a step with which the applicant submits something. */
export function noteSubmission(application: Application, what: string) {
  note(application, application.owner, what)
  application.submitted = application.trail.at(-1)!.time
}

/** Everybody then has to sign again. */
export function dropSignatures({ parties }: Application) {
  for (const party of parties) Object.assign(party, { face: undefined, signature: undefined, signedAt: undefined })
}

/** Makes the application a draft again. `returned` is false if the applicant has withdrawn it. */
export function backToDraft(application: Application, returned: boolean) {
  Object.assign(application, { state: 'DraftOut', newState: '', returned })
  dropSignatures(application)
}
