import { storage } from '@/platform/storage'
import type { FormRecord } from '@/toolkit/records'

/**
 * A form is kept on the phone while it travels to the server, and when it is left unsaved: a lapsed login, a lost
 * reply or a closed app costs nothing that was typed. It belongs to one application of one person.
 */
interface FormDraftCache {
  userId: string
  formData: FormRecord
  serialNo: string
  begun?: true
}

export interface Keeper {
  infoflowId: string
  userId: string
  serialNo: string
  /** A new application that only this phone knows: what is kept brings its serial number back. */
  begun?: true
}

const ofMatter = ({ infoflowId, userId }: Omit<Keeper, 'serialNo'>) => infoflowId + userId
const key = (of: Keeper) => ofMatter(of) + of.serialNo

export const keepForm = (of: Keeper, formData: FormRecord) =>
  storage.set(key(of), { userId: of.userId, formData, serialNo: of.serialNo, begun: of.begun } satisfies FormDraftCache)
export const keptForm = (of: Keeper) => storage.get<FormDraftCache>(key(of))?.formData
export const dropForm = (of: Keeper) => storage.remove(key(of))

/** The serial number under which the person began a new application of a matter and left it unsaved. */
export const begunBefore = (of: Omit<Keeper, 'serialNo'>) =>
  storage
    .keys()
    .filter((name) => name.startsWith(ofMatter(of)))
    .map((name) => storage.get<FormDraftCache>(name))
    .find((kept) => kept?.begun && kept.userId === of.userId)?.serialNo

/** Everything that a person has kept, once their account has ended. */
export function dropFormsOf(userId: string) {
  for (const name of storage.keys()) {
    const kept = storage.get<FormDraftCache>(name)
    if (kept?.formData && kept.userId === userId) storage.remove(name)
  }
}
