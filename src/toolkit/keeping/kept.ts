import { lastLogin } from '@/app/session'
import { ask } from '@/platform/ask'
import { endIfLeft, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import type { FormRecord } from '@/toolkit/records'

/**
 * A copy of a form on the phone. It is kept while the form is sent to the server, and when the form is left unsaved. So typed
 * values aren't lost if the login expires, a reply is lost or the app is closed. Each copy belongs to one application of one
 * person.
 */
export interface FormDraftCache {
  userId: string
  formData: FormRecord
  /** An application's values without the unsaved changes, as text. Empty or missing if the server perhaps has other values. */
  stored?: string
  serialNo: string
  begun?: true
  untilLogout?: true
}

export interface Keeper {
  /** If the values belong to a page's own form, this is the page's path, perhaps with an owner before it. */
  infoflowId: string
  userId: string
  /**
   * If the values belong to a page's own form, this is the id of the record that people edit there, or the id of the open page. It
   * can be empty.
   */
  serialNo: string
  /** True for a new application that only this phone knows. Its serial number is later read from the kept form. */
  begun?: true
  /** If true, the form is removed at logout, because the server can't say later whether the person still needs the form. */
  untilLogout?: true
}

const ofMatter = ({ infoflowId, userId }: Omit<Keeper, 'serialNo'>) => infoflowId + userId
const key = (of: Keeper) => ofMatter(of) + of.serialNo

export function keepForm(of: Keeper, formData: FormRecord, stored?: string) {
  // A logout removes these forms. Pages that close after the logout must not keep the forms again. If the login has only expired,
  // the person's own form is still kept, but not what a visitor types.
  if (of.untilLogout && (lastLogin()?.userId ?? '') !== of.userId) return
  const { userId, serialNo, begun, untilLogout } = of
  storage.set(key(of), { userId, formData, stored, serialNo, begun, untilLogout } satisfies FormDraftCache)
}
const cachedForm = (of: Keeper) => storage.get<FormDraftCache>(key(of))
export const keptForm = (of: Keeper) => cachedForm(of)?.formData
export const dropForm = (of: Keeper) => storage.remove(key(of))

/**
 * Asks whether the person wants to restore the kept form, and gives the form if they do. `page` is the page that loads. If people
 * have left it, they aren't asked, because they would take the question for one about the page that they see.
 */
export async function offerKeptForm(of: Keeper, page: Page | undefined): Promise<FormDraftCache | undefined> {
  const kept = cachedForm(of)
  if (!kept) return
  endIfLeft(page)
  const wanted = await ask('检测此事项有缓存数据，是否还原！')
  // If the person only closes the question, it comes again next time.
  if (wanted === false) dropForm(of)
  return wanted ? kept : undefined
}

/** If the person began a new application of this matter and left it unsaved, this is its serial number. */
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
/** Drops all kept forms of a person, for example when their account is closed. For visitors, `userId` is empty. */
export const dropFormsOf = (userId: string) => dropWhere((kept) => kept.userId === userId)
/**
 * Drops the forms with `untilLogout` that belong to visitors or to the person who logs out. What another person typed before their
 * login expired stays for that person. This function must be called before the session ends.
 */
export const dropAtLogout = () => dropWhere(({ untilLogout, userId }) => untilLogout && (!userId || userId === lastLogin()?.userId))
