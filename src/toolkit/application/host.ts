import type { OperationCode, OwnArgsOf } from '@/app/operations'
import { progressPath } from '@/app/page-table'
import { call, type Answer } from '@/app/request'
import { ask, pause, say, toast, type Tell } from '@/platform/ask'
import { NoReply } from '@/platform/http'
import { back, replace, type Query } from '@/platform/pages'
import type { Form } from '@/toolkit/form'
import { dropForm, keepForm, keptForm, type FormDraftCache, type Keeper } from '@/toolkit/keeping/kept'
import { hasValuesOf, type FormRecord } from '@/toolkit/records'
import { answerOrState } from './answer-or-state'

/** An application that is open on a page, with its form. Each kind of application adds the data that its buttons need. */
export interface Host {
  query: Query
  keeper: Keeper
  form: Form
  /**
   * The form's values without unsaved changes, as text. If the form now has different values, these aren't saved yet. If it is
   * unknown which values the server has, `stored` is empty.
   */
  stored: string
  /** The phone's copy of the form, as it was before the first change on this page. */
  before?: { kept?: FormRecord }
}

/**
 * `stored` and `before` for a form that has just been opened. If the person restored the phone's copy, its changes are still
 * unsaved, so `stored` doesn't contain them.
 */
export const storedState = async (form: Form, kept?: FormDraftCache): Promise<Pick<Host, 'stored' | 'before'>> =>
  kept ? { stored: kept.stored ?? '', before: {} } : { stored: JSON.stringify(await form.dataProcessing()) }

export interface Button<H extends Host> {
  text: string
  main?: true
  tap: (host: H, tell: Tell) => unknown
}

/** The steps of an action before and after its call to the server. */
export interface ActionSteps<H extends Host> {
  question?: string
  busy: string
  /** 0 collects the form's values without checking them, 1 checks them first. */
  collect?: 0 | 1
  /** Runs directly before the call. If the result is a text, it is shown as a message and nothing is sent. */
  holdBack?: (host: H, record: FormRecord) => string | undefined | Promise<string | undefined>
  /** Only for a step that can't be repeated. Decides by the application's state whether the step was taken. */
  wasDone?: (state: string, refused: boolean, host: H) => boolean | undefined
  /** Asks the server for the state that `wasDone` needs. By default, this is the `bizState`. */
  stateOf?: (serialNo: string) => Promise<Answer<string>>
  /** The message that is shown if the server refuses the step and gives no reason. */
  refused: string
  /** The message that is shown after the step is done. A function can take this message from the server's answer. */
  done?: string | ((value: unknown) => string)
  next?: (host: H, record: FormRecord) => unknown
}

/** One operation of the server, with a function that makes its arguments. */
type ActionCall<H extends Host> = {
  [Code in OperationCode]: { operation: Code; args: (host: H, record: FormRecord) => OwnArgsOf<Code> }
}[OperationCode]

/** The work of a button: its call to the server, with the steps before and after. */
export type Action<H extends Host> = ActionSteps<H> & ActionCall<H>

/** Whether the form has values that the server doesn't have, or perhaps doesn't have. */
function isUnsaved({ stored }: Host, record: FormRecord) {
  if (!stored) return true
  const saved = JSON.parse(stored)
  // A record can lack a column in which the other one has a value, because the register's rows don't have all columns.
  return !hasValuesOf(saved, record) || !hasValuesOf(record, saved)
}

/** Runs an action. The result is true if the server has done it. */
export async function runAction<H extends Host>(action: Action<H>, host: H, tell: Tell): Promise<boolean> {
  if (action.question && !(await ask(action.question))) return false
  tell(action.busy)
  const { keeper } = host
  const collects = action.collect !== undefined
  const record = collects ? await host.form.dataSave(action.collect) : {}
  if (!record) return false
  if (collects) {
    host.before ??= { kept: keptForm(keeper) }
    keepForm(keeper, record)
  }
  const reason = await action.holdBack?.(host, record)
  if (reason) {
    await say(reason)
    return false
  }
  const sent = call(action.operation, action.args(host, record))
  const { wasDone, stateOf } = action
  const answered = wasDone ? answerOrState(keeper.serialNo, (state, refused) => wasDone(state, refused, host), sent, stateOf) : sent
  const answer = await answered.catch((error) => {
    if (error instanceof NoReply && collects) {
      // If no reply came, the server has perhaps saved these values anyway. So it is unknown which values the server has.
      if (isUnsaved(host, record)) host.stored = ''
      host.form.markSaved()
    }
    throw error
  })
  if (!answer.done) {
    await say(answer.words || action.refused)
    return false
  }
  if (collects) {
    host.stored = JSON.stringify(record)
    host.form.markSaved()
    dropForm(keeper)
    host.before = undefined
  }
  if (action.done) {
    toast(typeof action.done === 'string' ? action.done : action.done(answer.value))
    await pause(1000)
  }
  await action.next?.(host, record)
  return true
}

export const runOnTap =
  <H extends Host>(action: Action<H>): Button<H>['tap'] =>
  (host, tell) =>
    runAction(action, host, tell)

/**
 * Keeps unsaved values on the phone, in case the person leaves the form or the app is closed. When the form is opened again, the
 * person can restore them.
 */
export async function keepTyped(host: Host) {
  const { form, keeper } = host
  if (form.detailDisabled) return
  const record = await form.dataProcessing(true)
  // If the person has undone all changes, the phone keeps its earlier copy again.
  const changed = isUnsaved(host, record)
  if (changed) host.before ??= { kept: keptForm(keeper) }
  const kept = changed ? record : host.before?.kept
  if (kept) keepForm(keeper, kept, host.stored)
  else if (host.before) dropForm(keeper)
  if (!changed) host.before = undefined
}

/** After this call, `keepTyped` keeps the form even if nothing was typed. */
export function keepUntouchedToo(host: Host) {
  host.stored = ''
}

/** Goes back to the page from which the application was opened. Usually this is the progress list. */
export const goLookover = (query: Query) => ('back' in query ? back() : replace(progressPath))
