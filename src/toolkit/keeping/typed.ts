import { login } from '@/app/session'
import type { FormRecord } from '@/toolkit/records'
import { dropForm, keepForm, keptForm, offerKeptForm, type Keeper } from './kept'

/** A record of the server that a page changes. */
export interface Draft {
  id: string
  /** It can still be changed. */
  open: boolean
  /** How it stands: what is typed belongs to no other version. */
  stood: string
}

/** What was typed on a page and not saved. It stays on the phone until logout; on that of a stored record, as long as this is the same draft. */
export class Typed {
  private readonly page: string
  /** Who types here, also after their login has lapsed; empty for a visitor. */
  private userId = login.value?.userId ?? ''
  /** What was kept or restored last. */
  private last?: string

  constructor(page: string) {
    this.page = page
  }

  private keeper(draft?: Draft): Keeper {
    return { infoflowId: this.page, userId: this.userId, serialNo: draft?.id ?? '', untilLogout: true }
  }

  /** Without `typed`, the form says again what the server holds. */
  keep(typed: FormRecord | undefined, draft?: Draft) {
    const { last } = this
    const text = typed && JSON.stringify(typed)
    if (text && text !== last && !this.userId && login.value) {
      // Who has logged in over the open page goes on in their own name.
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

  /** Asks whether it shall stand in the form again. */
  async offer(draft?: Draft): Promise<FormRecord | undefined> {
    const keeper = this.keeper(draft)
    if (draft && !(draft.open && keptForm(keeper)?.stood === draft.stood)) dropForm(keeper)
    const typed = (await offerKeptForm(keeper))?.formData.typed
    this.last = typed && JSON.stringify(typed)
    return typed
  }
}
