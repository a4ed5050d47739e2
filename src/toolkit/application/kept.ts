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
}

export interface Keeper {
  infoflowId: string
  userId: string
  serialNo: string
}

const key = ({ infoflowId, userId, serialNo }: Keeper) => infoflowId + userId + serialNo

export const keepForm = (of: Keeper, formData: FormRecord) =>
  storage.set(key(of), { userId: of.userId, formData, serialNo: of.serialNo } satisfies FormDraftCache)
export const keptForm = (of: Keeper) => storage.get<FormDraftCache>(key(of))?.formData
export const dropForm = (of: Keeper) => storage.remove(key(of))

/** Everything that a person has kept, once their account has ended. */
export function dropFormsOf(userId: string) {
  for (const name of storage.keys()) {
    const kept = storage.get<FormDraftCache>(name)
    if (kept?.formData && kept.userId === userId) storage.remove(name)
  }
}
