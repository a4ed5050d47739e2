/** An application from its first draft to the licence. */
export interface Application {
  serialNo: string
  infoflowId: string
  formId: string
  formDataId: string
  /** The account that made it. */
  owner: string
  /** "GT" an individual business, "GS" a company. */
  kind: string
  /** "20" establishment, "30" change. */
  ywType: string
  /** The approved name it was begun with. */
  nameId: string
  name: string
  /** DraftOut, WaitSignNotAccept, WaitSign, RADEDE_RejectTermination, … */
  state: string
  /** The progress list's own state, where the control page has set one. */
  newState: string
  /** Saved form data in plain form. */
  formData?: { formDataId: string; M: Record<string, object>; S: Record<string, object> }
  documents: ArchiveDocument[]
  /** What happened to it, oldest first. */
  trail: { time: string; who: string; what: string; opinion: string }[]
  parties: Party[]
}

export interface ArchiveDocument {
  docId: string
  name: string
  files: { fileId: string; name: string; type: string; content: string }[]
}

/** A person or enterprise that has to confirm and sign. */
export interface Party {
  name: string
  cerNo: string
  role: string
  enterprise: boolean
  /** Card photos sent with this application. */
  card?: { front: string; back: string }
  face?: string
  signature?: string
  signedAt?: string
}

/** The matters that this server knows: their information flow decides the form. */
export const infoflows = [
  { infoflowId: 'a1f0c3d2b4e54f6a8b7c9d0e1f2a3b4c', kind: 'GT', formId: 'TQ_SCZT_GTHSL_WW' },
  { infoflowId: 'b2e1d4c3a5f64e7b9c8d0f1e2a3b4c5d', kind: 'GS', formId: 'TQ_SCZT_NZGSSL_WW' },
]
export const infoflowOf = (infoflowId: string) => infoflows.find((one) => one.infoflowId === infoflowId)
