import { onForget } from '@/app/session'
import { storage } from '@/platform/storage'

/** Who confirms an identity: what was typed, completed by what the card says. */
export interface IdentityInfo {
  name: string
  zjNum: string
  zjType: string
  zjTypeName: string
  /** "记住登录信息": the next visit finds the entries filled in. */
  agreement?: boolean
  startDate?: string
  endDate?: string
  signOrg?: string
  province?: string
  city?: string
  sex?: string
  birthday?: string
  nation?: string
  address?: string
  legalName?: string
  legalCertNo?: string
  phone?: string
  /** Who confirms a business: 1 a person, 2 an enterprise. */
  type?: 1 | 2
}

/** The certificate that everybody here has. */
export const residentCard = { zjType: '10', zjTypeName: '中华人民共和国居民身份证' }

/** What the pages of a flow hand to each other. */
interface IdentityRecord {
  info?: IdentityInfo
  phone?: string
  /** The text-message code that belongs to the phone. */
  validateCode?: string
  /** The card's side with the portrait, the side with the emblem, and the face cut from the first. */
  identification_just?: string
  identification_back?: string
  imgHead?: string
  /** The live face and the drawn signature of whoever signs. */
  faceImg?: string
  signImg?: string
  /** When the server confirmed the person the last time, for a run that renews it. */
  before?: string
  /** When the last step was taken. */
  time?: number
}

/** What people typed, without what their card added. */
function withoutCardData({ name, zjNum, zjType, zjTypeName, agreement, phone, legalName, legalCertNo, type }: IdentityInfo): IdentityInfo {
  return { name, zjNum, zjType, zjTypeName, agreement, phone, legalName, legalCertNo, type }
}

/** What a flow that was given up left behind is kept this long. */
const abandonedAfter = 60 * 60 * 1000

/** What a window keeps for itself, over a reload too; a browser may refuse it. */
function windowStorage() {
  try {
    return globalThis.sessionStorage as Storage | undefined
  } catch {
    return undefined
  }
}

/**
 * One flow's record. No page knows where it is kept. The phone has one for all its windows, and each window
 * remembers whom it has let in: of anybody else it reads nothing, and adds nothing to them.
 */
export class KeptIdentity {
  private readonly key: string
  /** By their number; empty text for nobody. */
  private admitted: string
  constructor(key: string) {
    this.key = key
    this.admitted = windowStorage()?.getItem(key) ?? ''
  }

  private admit(zjNum: string) {
    this.admitted = zjNum
    windowStorage()?.setItem(this.key, zjNum)
  }

  private get record(): IdentityRecord {
    return storage.get<IdentityRecord>(this.key) ?? {}
  }

  private write(record: IdentityRecord) {
    storage.set(this.key, { ...record, time: Date.now() })
  }

  get abandoned() {
    return Date.now() - (this.record.time ?? 0) > abandonedAfter
  }

  /** What is kept of somebody. */
  recordOf(zjNum: string): IdentityRecord {
    return this.record.info?.zjNum === zjNum ? this.record : {}
  }

  /** What is kept of whoever this window has let in. */
  get current(): IdentityRecord {
    return this.recordOf(this.admitted)
  }

  /** What the flow's form starts with, whichever window it was typed in. */
  get remembered(): IdentityInfo | undefined {
    const { info } = this.record
    return info?.agreement ? info : undefined
  }

  /** A flow begins anew: nothing of an earlier run stays. */
  begin(info: IdentityInfo, phone?: string) {
    this.admit(info.zjNum)
    this.write({ info, phone: phone || undefined })
  }

  /** The next step adds what it has found out. */
  add(more: IdentityRecord) {
    if (this.current.info) this.write({ ...this.current, ...more })
  }

  /** The server has them now: pictures, code and what the card said go, who it was stays for the pages that follow. */
  dropPictures({ info, phone } = this.current) {
    if (info) this.write({ info: withoutCardData(info), phone })
  }

  /** Nobody is at it any more: only the entries that the person wanted remembered stay. */
  abandon() {
    if (this.remembered) this.dropPictures(this.record)
    else storage.remove(this.key)
    if (!this.current.info) this.admit('')
  }
}

export const keptIdentities = {
  person: new KeptIdentity('identity_authentication'),
  card: new KeptIdentity('identity_authentication_card'),
  enterprise: new KeptIdentity('identity_authentication_enterprise'),
  /** Whoever confirms a business now, and what the ways in remember of people and of enterprises. */
  party: new KeptIdentity('set_ywrzperson_info'),
  partyPerson: new KeptIdentity('set_authentication_info'),
  partyEnterprise: new KeptIdentity('set_authentication_info_enterprise'),
}

const all = Object.values(keptIdentities)
onForget(() => all.forEach((kept) => kept.abandon()))

/** At the app's start. */
export const dropAbandoned = () => all.filter(({ abandoned }) => abandoned).forEach((kept) => kept.abandon())
