import type { OperationCode, OwnArgsOf } from '@/app/operations'
import { progressPath } from '@/app/page-table'
import { call, type Answer } from '@/app/request'
import { ask, pause, say, toast, type Tell } from '@/platform/ask'
import { NoReply } from '@/platform/http'
import { back, replace, type Query } from '@/platform/pages'
import type { Form } from '@/toolkit/form'
import { dropForm, keepForm, keptForm, type FormDraftCache, type Keeper } from '@/toolkit/keeping/kept'
import type { FormRecord } from '@/toolkit/records'
import { answerOrState } from './answer-or-state'

/** An application that is open on a page, with its form. Each kind of application adds the data that its buttons need. */
export interface Host {
  query: Query
  keeper: Keeper
  form: Form
  /**
   * The form's values without unsaved changes, as text. If the form now has other values, they aren't saved yet. If the server
   * may have other values, `stored` is empty.
   */
  stored: string
  /** The phone's copy of the form from before the first change on this page. */
  before?: { kept?: FormRecord }
}

/** `stored` and `before` for a form that has just been opened. If the phone's copy was restored, `stored` lacks its changes. */
export const storedState = async (form: Form, kept?: FormDraftCache): Promise<Pick<Host, 'stored' | 'before'>> =>
  kept ? { stored: kept.stored ?? '', before: {} } : { stored: JSON.stringify(await form.dataProcessing()) }

export interface Button<H extends Host> {
  text: string
  main?: true
  tap: (host: H, tell: Tell) => unknown
}

/** The steps of an action before and after its call. */
export interface ActionSteps<H extends Host> {
  question?: string
  busy: string
  /** 0 collects the form without checking it, 1 checks it first. */
  collect?: 0 | 1
  /** Runs directly before the call. If it gives a message, the person sees the message and nothing is sent. */
  holdBack?: (host: H, record: FormRecord) => string | undefined | Promise<string | undefined>
  /** Only for a step that can't be repeated. Decides by the application's state whether the step was taken. */
  wasDone?: (state: string, refused: boolean, host: H) => boolean | undefined
  /** Asks the server for the state that `wasDone` needs. By default, this is the `bizState`. */
  stateOf?: (serialNo: string) => Promise<Answer<string>>
  /** Said when the server refuses without words of its own. */
  refused: string
  /** Said when the step is done. A function can take the words from the server's answer. */
  done?: string | ((value: unknown) => string)
  next?: (host: H, record: FormRecord) => unknown
}

/** One operation of the server, with a function that makes its arguments. */
type ActionCall<H extends Host> = {
  [Code in OperationCode]: { operation: Code; args: (host: H, record: FormRecord) => OwnArgsOf<Code> }
}[OperationCode]

/** The work of a button: its call to the server, with the steps before and after. */
export type Action<H extends Host> = ActionSteps<H> & ActionCall<H>

/** Runs an action; true when the server has done it. */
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
    // The server may have saved these values although no reply came. So its version of the form is unknown.
    if (error instanceof NoReply && collects && JSON.stringify(record) !== host.stored) host.stored = ''
    throw error
  })
  if (!answer.done) {
    await say(answer.words || action.refused)
    return false
  }
  if (collects) {
    host.stored = JSON.stringify(record)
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

/** Keeps unsaved values on the phone, in case the person leaves the form or the app is closed. They are offered again. */
export async function keepTyped(host: Host) {
  const { form, keeper } = host
  if (form.detailDisabled) return
  const record = await form.dataProcessing(true)
  // If the person has undone all changes, the phone keeps its earlier copy again.
  const changed = JSON.stringify(record) !== host.stored
  if (changed) host.before ??= { kept: keptForm(keeper) }
  const kept = changed ? record : host.before?.kept
  if (kept) keepForm(keeper, kept, host.stored)
  else if (host.before) dropForm(keeper)
  if (!changed) host.before = undefined
}

/** Goes back to where the application was opened from, usually the progress list. */
export const goLookover = (query: Query) => ('back' in query ? back() : replace(progressPath))
