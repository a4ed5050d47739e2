import { forms } from './forms'
import { psout } from './psout'
import { radedeout } from './radedeout'
import type { Operation } from './row'
import { sc } from './sc'

/** Every operation of the mobile server that the app calls, by its full code. */
export const operations = { ...forms, ...psout, ...radedeout, ...sc }

export type OperationCode = keyof typeof operations
export type ValueOf<Code extends OperationCode> = (typeof operations)[Code] extends Operation<infer Value> ? Value : never
