/** A business name from its draft to its approval, as the name service keeps it. */
export interface NamePerson {
  name: string
  cerNo: string
  cerType: string
  /** Face and signature verified in the outside identity service, since the last hand-over. */
  verified: boolean
  /** The person's record as the app sent it. */
  record: Record<string, unknown>
}

export interface NameRecord {
  id: string
  /** The account that declared it. */
  owner: string
  /** The application it belongs to. */
  serialNo: string
  /** "GT" an individual business, "GS" a company. */
  kind: string
  name: string
  /** draft, handed over to the identity service, approved, or used by an application that was submitted. */
  state: 'draft' | 'waiting' | 'approved' | 'used'
  /** The name record as the app last saved it. */
  info: Record<string, unknown>
  persons: NamePerson[]
  created: string
}
