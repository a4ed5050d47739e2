import { lastLogin } from '@/app/session'
import type { FormRecord } from '@/toolkit/records'
import { dropForm, keepForm, keptForm, restored, type Keeper } from './kept'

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
  private readonly of: Omit<Keeper, 'serialNo'>
  private kept = false

  constructor(page: string) {
    this.of = { infoflowId: page, userId: lastLogin()?.userId ?? '', untilLogout: true }
  }

  private keeper(draft?: Draft): Keeper {
    return { ...this.of, serialNo: draft?.id ?? '' }
  }

  /** Without `typed`, the form says again what the server holds. */
  keep(typed: FormRecord | undefined, draft?: Draft) {
    if (typed) keepForm(this.keeper(draft), { typed, stood: draft?.stood })
    else if (this.kept) this.drop(draft)
    this.kept = Boolean(typed)
  }

  drop(draft?: Draft) {
    dropForm(this.keeper(draft))
  }

  /** Asks whether it shall stand in the form again. */
  async offer(draft?: Draft): Promise<FormRecord | undefined> {
    const keeper = this.keeper(draft)
    if (draft && !(draft.open && keptForm(keeper)?.stood === draft.stood)) dropForm(keeper)
    return (await restored(keeper))?.typed
  }
}
