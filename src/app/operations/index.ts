import type { Operation } from './row'
import { accounts } from './accounts'
import { archive } from './archive'
import { bank } from './bank'
import { confirming } from './confirming'
import { dictionaries } from './dictionaries'
import { establishing } from './establishing'
import { forms } from './forms'
import { identity } from './identity'
import { items } from './items'
import { login } from './login'
import { matters } from './matters'
import { namePersons } from './name-persons'
import { names } from './names'
import { review } from './review'
import { signing } from './signing'

/** Every operation of the mobile server that the app calls, by its full code. */
export const operations = {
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

export type OperationCode = keyof typeof operations
export type ValueOf<Code extends OperationCode> = (typeof operations)[Code] extends Operation<infer Value, object> ? Value : never
export type ArgsOf<Code extends OperationCode> = (typeof operations)[Code] extends Operation<unknown, infer Args> ? Args : never
