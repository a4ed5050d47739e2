import { firstAccounts } from './accounts.ts'
import { firstChat } from './chat.ts'
import { companyToSign } from './company-to-sign.ts'
import { firstIdentities } from './identities.ts'
import { firstFiles } from './materials.ts'
import { firstNames } from './names.ts'
import { firstPledges } from './pledges.ts'

/** How the next call of an operation ends. The control page or a test sets this. */
export interface Next {
  operation: string
  reply: 'loginPage' | 'script' | 'refuse' | 'decline' | 'break' | 'late' | 'lost' | 'empty'
  message?: string
}

/** Everything that the stand-in server remembers. */
export function createWorld() {
  const accounts = firstAccounts()
  const names = firstNames()
  const applications = [companyToSign(accounts, names), ...firstPledges()]
  return {
    accounts,
    /** Confirmed identities and card photos, of people with an account or without. */
    identities: firstIdentities(),
    /** User names by session id. */
    sessions: new Map<string, string>(),
    /** User names by the login code that the government-service portal gave out. */
    portalCodes: new Map<string, string>(),
    /** The last code sent to each mobile number. It is deleted after use. */
    codes: new Map<string, string>(),
    messages: [] as { mobileNo: string; code: string; time: string }[],
    settings: {} as Record<string, unknown>,
    next: [] as Next[],
    /** The new version that the app offers as an update. */
    version: undefined as { version: string; note: string } | undefined,
    names,
    applications,
    /** Files that applicants have uploaded for their item applications, by serial number. */
    materials: firstFiles(applications),
    chat: firstChat(),
    /** Opening services that the control page ordered, by serial number. The app can't cancel them. */
    services: new Map<string, string[]>(),
    /** The chosen services of each application and its `owner`, by serial number. The newest record is the last one. */
    handleBusiness: new Map<string, Record<string, string>>(),
    /** The requests of applicants to partner banks. */
    bankRequests: [] as Record<string, string>[],
  }
}

export type World = ReturnType<typeof createWorld>
