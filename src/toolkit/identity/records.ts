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
function typed({ name, zjNum, zjType, zjTypeName, agreement, phone, legalName, legalCertNo, type }: IdentityInfo): IdentityInfo {
  return { name, zjNum, zjType, zjTypeName, agreement, phone, legalName, legalCertNo, type }
}

/** What a flow that was given up left behind is kept this long. */
const abandonedAfter = 60 * 60 * 1000

/** One flow's record. No page knows where it is kept. */
export class KeptIdentity {
  private readonly key: string
  constructor(key: string) {
    this.key = key
  }

  get read(): IdentityRecord {
    return storage.get<IdentityRecord>(this.key) ?? {}
  }

  /** What the flow's form starts with. */
  get remembered(): IdentityInfo | undefined {
    const { info } = this.read
    return info?.agreement ? info : undefined
  }

  /** A flow begins anew: nothing of an earlier run stays. */
  begin(info: IdentityInfo, phone?: string) {
    storage.set(this.key, { info, phone: phone || undefined, time: Date.now() })
  }

  /** The next step adds what it has found out. */
  add(more: IdentityRecord) {
    storage.set(this.key, { ...this.read, ...more, time: Date.now() })
  }

  /** The server has them now: pictures, code and what the card said go, who it was stays for the pages that follow. */
  strip() {
    const { info, phone } = this.read
    if (info) this.begin(typed(info), phone)
  }

  /** Nobody is at it any more: only the entries that the person wanted remembered stay. */
  leave() {
    if (this.remembered) this.strip()
    else storage.remove(this.key)
  }
}

export const identityOf = {
  person: new KeptIdentity('identity_authentication'),
  card: new KeptIdentity('identity_authentication_card'),
  enterprise: new KeptIdentity('identity_authentication_enterprise'),
  /** Whoever confirms a business now, and what the ways in remember of people and of enterprises. */
  party: new KeptIdentity('set_ywrzperson_info'),
  partyPerson: new KeptIdentity('set_authentication_info'),
  partyEnterprise: new KeptIdentity('set_authentication_info_enterprise'),
}

const all = Object.values(identityOf)
onForget(() => all.forEach((kept) => kept.leave()))

/** At the app's start. */
export const dropAbandoned = () =>
  all.filter(({ read: { time = 0 } }) => Date.now() - time > abandonedAfter).forEach((kept) => kept.leave())
