import { login } from '@/app/session'
import type { FormRecord } from '@/toolkit/records'
import { dropForm, keepForm, keptForm, offerKeptForm, type Keeper } from './kept'

/** A record of the server that a page changes. */
export interface Draft {
  id: string
  /** Whether the record can still be changed. */
  open: boolean
  /** The version of the record, as text. Typed values belong to this version alone. */
  stood: string
}

/**
 * Keeps on the phone what was typed on a page and not saved, until logout. If the page changes a stored record, the typed values
 * are offered again only as long as the record is the same draft.
 */
export class Typed {
  private readonly page: string
  /** The person who types here, also after their login has lapsed; empty for a visitor. */
  private userId = login.value?.userId ?? ''
  /** The values that were kept or restored last, as text. */
  private last?: string

  constructor(page: string) {
    this.page = page
  }

  private keeper(draft?: Draft): Keeper {
    return { infoflowId: this.page, userId: this.userId, serialNo: draft?.id ?? '', untilLogout: true }
  }

  /** `typed` is `undefined` when the form holds the same values as the server. */
  keep(typed: FormRecord | undefined, draft?: Draft) {
    const { last } = this
    const text = typed && JSON.stringify(typed)
    if (text && text !== last && !this.userId && login.value) {
      // A visitor who has logged in while this page was open goes on in their own name.
      this.drop(draft)
      this.userId = login.value.userId
    }
    if (typed) keepForm(this.keeper(draft), { typed, stood: draft?.stood })
    else if (last) this.drop(draft)
    this.last = text
  }

  drop(draft?: Draft) {
    dropForm(this.keeper(draft))
  }

  /** Asks whether the kept values shall stand in the form again. */
  async offer(draft?: Draft): Promise<FormRecord | undefined> {
    const keeper = this.keeper(draft)
    if (draft && !(draft.open && keptForm(keeper)?.stood === draft.stood)) dropForm(keeper)
    const typed = (await offerKeptForm(keeper))?.formData.typed
    this.last = typed && JSON.stringify(typed)
    return typed
  }
}
