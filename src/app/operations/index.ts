import { accounts } from './accounts'
import { archive } from './archive'
import { confirming } from './confirming'
import { forms } from './forms'
import { identity } from './identity'
import { napout } from './napout'
import { olmu } from './olmu'
import { psout } from './psout'
import { radede } from './radede'
import { radedeout } from './radedeout'
import type { Operation } from './row'
import { sc } from './sc'
import { signing } from './signing'

/** Every operation of the mobile server that the app calls, by its full code. */
export const operations = {
  ...accounts,
  ...archive,
  ...confirming,
  ...forms,
  ...identity,
  ...napout,
  ...olmu,
  ...psout,
  ...radede,
  ...radedeout,
  ...sc,
  ...signing,
}

export type OperationCode = keyof typeof operations
export type ValueOf<Code extends OperationCode> = (typeof operations)[Code] extends Operation<infer Value> ? Value : never
