import type { None, Operation } from './row'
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

type NamesIn<Args> = Args extends unknown ? keyof Args : never
/**
 * Refuses arguments that the operation doesn't know. TypeScript alone would allow them if the record was built before the call or
 * with a spread.
 */
export type Exactly<Args, Given> = Given & Record<Exclude<NamesIn<Given>, NamesIn<Args>>, never>
type AnyName = { [Code in OperationCode]: string extends NamesIn<ArgsOf<Code>> ? never : NamesIn<ArgsOf<Code>> }[OperationCode]
/**
 * The type for a function that returns an operation's arguments. TypeScript would also accept additional arguments, so this type
 * refuses the argument names of all other operations.
 */
export type OwnArgsOf<Code extends OperationCode> = ArgsOf<Code> & { [Name in Exclude<AnyName, NamesIn<ArgsOf<Code>>>]?: never }
/** Operations that need no arguments. */
export type BareCode = { [Code in OperationCode]: ArgsOf<Code> extends None ? Code : never }[OperationCode]
