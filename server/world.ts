import { firstAccounts } from './accounts.ts'
import { firstChat } from './chat.ts'
import { companyToSign } from './company-to-sign.ts'
import { firstIdentities } from './identities.ts'
import { firstFiles } from './materials.ts'
import { firstNames } from './names.ts'
import { firstPledges } from './pledges.ts'

/** How the next call of an operation ends, as the control page or a test asked. */
export interface Next {
  operation: string
  reply: 'loginPage' | 'script' | 'refuse' | 'decline' | 'break' | 'late' | 'lost' | 'empty'
  message?: string
}

/** Everything that the stand-in server remembers. */
export function createWorld() {
  const applications = [companyToSign(), ...firstPledges()]
  return {
    accounts: firstAccounts(),
    /** Confirmed identities and card photos, of people with an account or without. */
    identities: firstIdentities(),
    /** Session to user name. */
    sessions: new Map<string, string>(),
    /** Codes that the portal handed out, to user name. */
    portalCodes: new Map<string, string>(),
    /** The code that was sent last to each mobile number and not yet used. */
    codes: new Map<string, string>(),
    messages: [] as { mobileNo: string; code: string; time: string }[],
    settings: {} as Record<string, unknown>,
    next: [] as Next[],
    /** The version that the update prompt is told of. */
    version: undefined as { version: string; note: string } | undefined,
    names: firstNames(),
    applications,
    /** Files that applicants have brought for their item applications, by serial number. */
    materials: firstFiles(applications),
    chat: firstChat(),
    /** Opening services that the control page ordered, by serial number; they outlast what the app saves. */
    services: new Map<string, string[]>(),
    /** The flags record of each application's chosen services, with its `owner`, by serial number; the newest stands last. */
    handleBusiness: new Map<string, Record<string, string>>(),
    /** What applicants have asked partner banks to do for them. */
    bankRequests: [] as Record<string, string>[],
  }
}

export type World = ReturnType<typeof createWorld>
