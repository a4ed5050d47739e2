import { storage } from '../../platform/storage'
import type { FormRecord } from '../records'

/**
 * A form is kept on the phone while it travels to the server: a lapsed login, a lost reply or a closed app
 * costs nothing that was typed. It belongs to one application of one person.
 */
export interface FormDraftCache {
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
  storage.set(key(of), { formData, serialNo: of.serialNo } satisfies FormDraftCache)
export const keptForm = (of: Keeper) => storage.get<FormDraftCache>(key(of))?.formData
export const dropForm = (of: Keeper) => storage.remove(key(of))
