import { lastLogin } from '@/app/session'
import { ask } from '@/platform/ask'
import { storage } from '@/platform/storage'
import type { FormRecord } from '@/toolkit/records'

/**
 * A form is kept on the phone while it travels to the server, and when it is left unsaved: a lapsed login, a lost
 * reply or a closed app costs nothing that was typed. It belongs to one application of one person.
 */
export interface FormDraftCache {
  userId: string
  formData: FormRecord
  /** An application's form as it stood before anything was typed; nothing where the server may have it otherwise by now. */
  stored?: string
  serialNo: string
  begun?: true
  untilLogout?: true
}

export interface Keeper {
  infoflowId: string
  userId: string
  serialNo: string
  /** A new application that only this phone knows: what is kept brings its serial number back. */
  begun?: true
  /** Nothing on the server tells later whether it is still wanted. */
  untilLogout?: true
}

const ofMatter = ({ infoflowId, userId }: Omit<Keeper, 'serialNo'>) => infoflowId + userId
const key = (of: Keeper) => ofMatter(of) + of.serialNo

export function keepForm(of: Keeper, formData: FormRecord, stored?: string) {
  // A page that closes because of a logout would bring back what has just gone. A lapse ends nothing for whom it befell,
  // but whoever types as a visitor after it leaves nothing behind.
  if (of.untilLogout && (lastLogin()?.userId ?? '') !== of.userId) return
  const { userId, serialNo, begun, untilLogout } = of
  storage.set(key(of), { userId, formData, stored, serialNo, begun, untilLogout } satisfies FormDraftCache)
}
const cachedForm = (of: Keeper) => storage.get<FormDraftCache>(key(of))
export const keptForm = (of: Keeper) => cachedForm(of)?.formData
export const dropForm = (of: Keeper) => storage.remove(key(of))

/** Offers what was typed and never reached the server. */
export async function offerKeptForm(of: Keeper): Promise<FormDraftCache | undefined> {
  const kept = cachedForm(of)
  if (!kept) return
  const wanted = await ask('检测此事项有缓存数据，是否还原！')
  // Whoever only closes the question is asked again next time.
  if (wanted === false) dropForm(of)
  return wanted ? kept : undefined
}

/** The serial number under which the person began a new application of a matter and left it unsaved. */
export const serialNoBegunBefore = (of: Omit<Keeper, 'serialNo'>) =>
  storage
    .keys()
    .filter((name) => name.startsWith(ofMatter(of)))
    .map((name) => storage.get<FormDraftCache>(name))
    .find((kept) => kept?.begun && kept.userId === of.userId)?.serialNo

function dropWhere(goes: (kept: FormDraftCache) => unknown) {
  for (const name of storage.keys()) {
    const kept = storage.get<FormDraftCache>(name)
    if (kept?.formData && goes(kept)) storage.remove(name)
  }
}
/** Everything that a person has kept, once their account has ended. */
export const dropFormsOf = (userId: string) => dropWhere((kept) => kept.userId === userId)
export const dropAtLogout = () => dropWhere((kept) => kept.untilLogout)
