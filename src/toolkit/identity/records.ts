import { lastLogin, onForget } from '@/app/session'
import { storage } from '@/platform/storage'

/** The data of somebody who confirms an identity: typed entries, and later the data of the card. */
export interface IdentityInfo {
  name: string
  zjNum: string
  zjType: string
  zjTypeName: string
  /** If "记住登录信息" is ticked, the entries are filled in on the next visit. */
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
  /** The kind of party that confirms an application: 1 a person, 2 an enterprise. */
  type?: 1 | 2
}

/** The only type of certificate that people can choose here. */
export const residentCard = { zjType: '10', zjTypeName: '中华人民共和国居民身份证' }

/** The data that the pages of a flow hand to each other. */
interface IdentityRecord {
  info?: IdentityInfo
  /**
   * The account under which the entries were typed, or an empty text without a login. Entries that an earlier version of the app
   * kept have no `userId` and are no longer offered.
   */
  userId?: string
  phone?: string
  /** The code from the text message that was sent to `phone`. */
  validateCode?: string
  /** The card's side with the portrait. */
  identification_just?: string
  /** The card's side with the emblem. */
  identification_back?: string
  /** The portrait, cut out of the card's photo. */
  imgHead?: string
  /** The live face and the drawn signature of a party that signs. */
  faceImg?: string
  signImg?: string
  /** The time of the person's last confirmation, if this flow renews it. */
  before?: string
  /** When the last step was taken. */
  time?: number
}

/** Keeps only what people typed. */
function withoutCardData({ name, zjNum, zjType, zjTypeName, agreement, phone, legalName, legalCertNo, type }: IdentityInfo): IdentityInfo {
  return { name, zjNum, zjType, zjTypeName, agreement, phone, legalName, legalCertNo, type }
}

/**
 * The account of the person who types now, or an empty text without a login. An expired login still counts, because a login can
 * expire while somebody types.
 */
const typingAccount = () => lastLogin()?.userId ?? ''

/** The data of an abandoned flow is kept this long. */
const abandonedAfter = 60 * 60 * 1000

/** The browser's storage for this window alone. It stays after a reload. `undefined` if the browser refuses access. */
function windowStorage() {
  try {
    return globalThis.sessionStorage as Storage | undefined
  } catch {
    return undefined
  }
}

/**
 * The data of one flow. Only this class knows where the data is kept. All windows of the browser share the data, but each window
 * remembers the person who began the flow there. If the data is about a different person by now, the later steps in this window
 * neither use it nor add to it.
 */
export class KeptIdentity {
  private readonly key: string
  /** The certificate number of the person who began the flow in this window, or an empty text. */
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

  /** The record if it is about this person, otherwise an empty record. */
  private recordOf(zjNum: string): IdentityRecord {
    return this.record.info?.zjNum === zjNum ? this.record : {}
  }

  /** The record about this person. It is empty if the entries were typed under another account. */
  ownRecordOf(zjNum: string): IdentityRecord {
    return this.record.userId === typingAccount() ? this.recordOf(zjNum) : {}
  }

  /** The record if it is about the person who began the flow in this window, otherwise an empty record. */
  get current(): IdentityRecord {
    return this.recordOf(this.admitted)
  }

  /** The entries that the flow's form starts with. They can also come from another window, but not from another account. */
  get remembered(): IdentityInfo | undefined {
    const { info, userId } = this.record
    return info?.agreement && userId === typingAccount() ? info : undefined
  }

  /** Begins the flow and drops everything of an earlier run. */
  begin(info: IdentityInfo, phone?: string) {
    this.admit(info.zjNum)
    this.write({ info, phone: phone || undefined, userId: typingAccount() })
  }

  /** Adds what a step has found out. */
  add(more: IdentityRecord) {
    if (this.current.info) this.write({ ...this.current, ...more })
  }

  /**
   * Deletes the pictures, the code and the card's data, for example after the server has taken them. The typed entries stay,
   * because the next pages need them. The time of the last step stays, so an abandoned flow still ends after an hour.
   */
  dropScans({ info, phone, userId, time } = this.current) {
    if (info) storage.set(this.key, { info: withoutCardData(info), phone, userId, time })
  }

  /** Ends a flow that nobody continues. Only the typed entries stay, and only if the person asked the app to remember them. */
  abandon() {
    // `remembered` can't be used here, because after a logout it is already `undefined`.
    if (this.record.info?.agreement) this.dropScans(this.record)
    else storage.remove(this.key)
    // Otherwise, the remembered entries would still open the person's pages in this window.
    this.admit('')
  }
}

export const keptIdentities = {
  person: new KeptIdentity('identity_authentication'),
  card: new KeptIdentity('identity_authentication_card'),
  enterprise: new KeptIdentity('identity_authentication_enterprise'),
  /** The party that is confirming an application now. */
  party: new KeptIdentity('set_ywrzperson_info'),
  /** The remembered entries of the first forms for confirming applications, one form for people and one for enterprises. */
  partyPerson: new KeptIdentity('set_authentication_info'),
  partyEnterprise: new KeptIdentity('set_authentication_info_enterprise'),
}

const all = Object.values(keptIdentities)
onForget(() => all.forEach((kept) => kept.abandon()))

/** Runs when the app starts. */
export const dropAbandoned = () => all.filter(({ abandoned }) => abandoned).forEach((kept) => kept.abandon())
