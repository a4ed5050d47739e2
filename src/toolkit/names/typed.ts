import { lastLogin } from '@/app/session'
import { dropForm, keepForm, keptForm, type Keeper } from '@/toolkit/application/kept'
import { restored } from '@/toolkit/application/load'
import type { FormRecord } from '@/toolkit/records'
import type { NameRecord } from './record'

const draft = '24'

/** What people know their name by: another window or the web page may have changed it since. */
const standing = ({ info, extendInfo, shareHolderList = [] }: NameRecord) =>
  JSON.stringify([info.enterpriseName, info.businessScope, extendInfo.regorg, shareHolderList.map(({ numbers }) => numbers)])

/** What was typed on a page and not saved. It stays on the phone until logout; on that of a stored name, as long as this is the same draft. */
export class Typed {
  private readonly of: Omit<Keeper, 'serialNo'>
  private kept = false

  constructor(page: string) {
    this.of = { infoflowId: page, userId: lastLogin()?.userId ?? '', untilLogout: true }
  }

  private keeper(stored?: NameRecord): Keeper {
    return { ...this.of, serialNo: stored?.info.id ?? '' }
  }

  /** Without `typed`, the form says again what the server holds. */
  keep(typed: FormRecord | undefined, stored?: NameRecord) {
    if (typed) keepForm(this.keeper(stored), { typed, stood: stored && standing(stored) })
    else if (this.kept) this.drop(stored)
    this.kept = Boolean(typed)
  }

  drop(stored?: NameRecord) {
    dropForm(this.keeper(stored))
  }

  /** Asks whether it shall stand in the form again. */
  async offer(stored?: NameRecord): Promise<FormRecord | undefined> {
    const kept = keptForm(this.keeper(stored))
    const same = !stored || (stored.info.approvalState === draft && kept?.stood === standing(stored))
    if (kept && !same) this.drop(stored)
    return (await restored(this.keeper(stored)))?.typed
  }
}
