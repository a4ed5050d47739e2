import type { ServerOperation } from '../operation.ts'
import { accounts } from './accounts.ts'
import { archive } from './archive.ts'
import { bank } from './bank.ts'
import { confirming } from './confirming.ts'
import { dictionaries } from './dictionaries.ts'
import { establishing } from './establishing.ts'
import { forms } from './forms.ts'
import { identity } from './identity.ts'
import { items } from './items.ts'
import { login } from './login.ts'
import { matters } from './matters.ts'
import { namePersons } from './name-persons.ts'
import { names } from './names.ts'
import { review } from './review.ts'
import { signing } from './signing.ts'

/** Every operation of the mobile server that the stand-in answers, by its full code. */
export const operations: Record<string, ServerOperation> = {
  ...accounts,
  ...archive,
  ...bank,
  ...confirming,
  ...dictionaries,
  ...establishing,
  ...forms,
  ...identity,
  ...items,
  ...login,
  ...matters,
  ...namePersons,
  ...names,
  ...review,
  ...signing,
}
