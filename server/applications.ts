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
  /** Opening services that the control page has ordered; they outlast what the app saves. */
  services: string[]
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
