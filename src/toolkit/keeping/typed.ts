import { login } from '@/app/session'
import type { Page } from '@/platform/pages'
import type { FormRecord } from '@/toolkit/records'
import { dropForm, keepForm, keptForm, offerKeptForm, type Keeper } from './kept'

/** A record on the server that people edit on a page. */
export interface Draft {
  id: string
  /** Whether the record can still be changed. */
  open: boolean
  /** The version of the record, as text. Typed values are offered again only if the record still has this version. */
  version: string
}

/**
 * Keeps typed but unsaved values on the phone until logout, and offers them again. If they belong to a record on the server,
 * they are offered only if the record can still be changed and nobody has changed it since. Without a login and an owner, nothing
 * is kept, because the next visitor on this phone can be somebody else.
 */
export class Typed {
  private readonly page: Page
  private readonly owner: string
  /** The id of the person who types here. It stays the same if their login expires. It is empty for a visitor. */
  private userId = login.value?.userId ?? ''
  /** The values that were kept or restored last, as text. */
  private last?: string

  /** If the values belong to one person or application, `owner` names these. Then the values are offered only for this `owner`. */
  constructor(page: Page, owner = '') {
    this.page = page
    this.owner = owner
  }

  private get isKept() {
    return Boolean(this.userId || this.owner)
  }

  private keeper(draft?: Draft): Keeper {
    const { owner, page, userId } = this
    return { infoflowId: owner ? `${owner}@${page.path}` : page.path, userId, serialNo: draft?.id ?? '', untilLogout: true }
  }

  /** `typed` is `undefined` when the form holds the same values as the server. */
  keep(typed: FormRecord | undefined, draft?: Draft) {
    const { last } = this
    const text = typed && JSON.stringify(typed)
    if (text && text !== last && !this.userId && login.value) {
      // A visitor has logged in while this page was open. From now on, the values are kept under the id of that login.
      this.drop(draft)
      this.userId = login.value.userId
    }
    // Phones have kept the version under the name `stood`.
    if (typed && this.isKept) keepForm(this.keeper(draft), { typed, stood: draft?.version })
    else if (last) this.drop(draft)
    this.last = text
  }

  drop(draft?: Draft) {
    dropForm(this.keeper(draft))
  }

  /** Asks whether the person wants the kept values back, and gives the values if they do. */
  async offer(draft?: Draft): Promise<FormRecord | undefined> {
    const keeper = this.keeper(draft)
    // Earlier versions of the app kept every visitor's values.
    if (!this.isKept || (draft && !(draft.open && keptForm(keeper)?.stood === draft.version))) dropForm(keeper)
    const typed = (await offerKeptForm(keeper, this.page))?.formData.typed
    this.last = typed && JSON.stringify(typed)
    return typed
  }
}
