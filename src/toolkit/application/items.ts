import { shallowReactive } from 'vue'
import type { FormData } from '@/app/form-data'
import { getUserInfo, type UserInfo } from '@/app/profile'
import { call, throwLapsed } from '@/app/request'
import { isEnterprise } from '@/app/session'
import { generateUUID } from '@/app/text'
import { Refused } from '@/platform/http'
import { top, type Page, type Query } from '@/platform/pages'
import type { FormDef } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { serialNoBegunBefore, dropForm, keptForm, offerKeptForm, type FormDraftCache, type Keeper } from '@/toolkit/keeping/kept'
import { newOtherInfo, type FormRecord, type OtherInfo } from '@/toolkit/records'
import { storedState, type Host } from './host'
import { neededValue, savedModel, loadFailed } from './load'

/** An application for a matter of the catalogue. */
export interface Item extends Host {
  formId: string
  /** Empty until the first save. */
  formDataId: string
  /**
   * The application's state at the office, and its state in the workflow. Both were read when the form was opened. They are empty
   * if the application is new or if the server gave no state.
   */
  bizState: string
  taskState: string
  /** False if the form was opened without a matter. The form can then only be filled in and checked. */
  filed: boolean
  otherInfo: OtherInfo
  /** `id` is the missing material that stopped the last submit. */
  lacks: { id?: string }
}

/** The applicant. An enterprise applies under its own name, not under its contact person's name. */
export function applicant({ otherInfo: { userInfo, user_login_info } }: Item) {
  return { applyUserId: userInfo.USER_ID, applyUserName: isEnterprise(user_login_info) ? userInfo.ORGAN_NAME : userInfo.CONTACTOR }
}

/** The forms that a page can open, and how the page finds them. */
export interface ItemForms {
  /** Gives the code of the form to show. By default, this is the code that the server names (`named`). */
  code?: (query: Query, named: string) => string
  find: (code: string, page?: Page) => Promise<FormDef | undefined>
  /** Gives the first values of a new application. By default, the form starts empty. */
  firstValues?: (formId: string, user: UserInfo) => Promise<FormRecord>
}

/** Whether the applicant can change the form in this state of the workflow. */
export const isChangeable = (taskState: string) => ['', 'DRAFTOUT', 'EXPERTRETURN', 'TURNDOWN', 'SUPPLY'].includes(taskState)

interface Known {
  saved?: FormData
  bizState: string
  taskState: string
}

/** The saved form of an application and its states, as the server has them. */
async function readKnown(serialNo: string): Promise<Known> {
  const [saved, { applyBase }] = await Promise.all([
    neededValue(call('olmu.out.getFormDataByserialNo', { serialNo })),
    neededValue(call('olmu.out.getApplyBaseAndInfoFlow', { serialNo })),
  ])
  return { saved, bizState: applyBase?.bizState ?? '', taskState: applyBase?.taskState ?? '' }
}

/** The server answers questions about a deleted application, but without a form and without a state. */
const isOnServer = ({ saved, bizState, taskState }: Known) => Boolean(saved || bizState || taskState)

/** The values that fill a form. `kept` is the phone's copy, if the person has restored it. */
interface Opened {
  keeper: Keeper
  known: Known
  model: FormRecord
  kept?: FormDraftCache
}

const notOnServer: Known = { bizState: '', taskState: '' }

/** If the server doesn't have an application, it can refuse to answer. The application is then treated as new. */
function unknownIfRefused(error: unknown) {
  if (error instanceof Refused) return notOnServer
  throw error
}

/** Begins a new application. If the phone has an unfinished application for the same matter, the person can go on with it. */
async function begin(matter: Omit<Keeper, 'serialNo'>, page: Page | undefined, first: () => Promise<FormRecord>): Promise<Opened> {
  const keeper: Keeper = { ...matter, serialNo: serialNoBegunBefore(matter) ?? '', begun: true }
  if (keeper.serialNo) {
    // Perhaps a save or submit reached the server, and only the answer got lost. So the application's state is read first.
    const known = await readKnown(keeper.serialNo).catch(unknownIfRefused)
    if (!isChangeable(known.taskState)) dropForm(keeper)
    else {
      const kept = await offerKeptForm(keeper, page)
      if (kept) return { keeper, known, model: kept.formData, kept }
    }
  }
  return { keeper: { ...keeper, serialNo: generateUUID() }, known: notOnServer, model: await first() }
}

/** Goes on with an application that the server has. */
async function resume(keeper: Keeper, page: Page | undefined, known: Known, formId: string): Promise<Opened> {
  if (!known.saved) throw new Refused(loadFailed)
  if (!isChangeable(known.taskState)) dropForm(keeper)
  const kept = await offerKeptForm(keeper, page)
  return { keeper, known, model: kept?.formData ?? savedModel(known.saved, formId), kept }
}

/** Opens an application's form. With a `serialNo` this is a saved application, otherwise a new one. */
export async function openItem(
  query: Query,
  { code = (_, named) => named, find, firstValues = async () => ({}) }: ItemForms,
): Promise<{ title: string; host?: Item; why?: string }> {
  const { infoflowId = '', serialNo } = query
  const page = top()
  const [user, flow, saved] = await Promise.all([
    getUserInfo(),
    infoflowId ? neededValue(call('olmu.out.getInfoFlowAndParam', { infoflowId })) : undefined,
    serialNo ? readKnown(serialNo) : undefined,
  ])
  if (!user) throwLapsed()
  const formId = code(query, flow?.formOutId ?? '')
  const def = await find(formId, page)
  const title = flow?.appPieceName || def?.title || ''
  if (!def) return { title }
  if (saved && !isOnServer(saved)) return { title, why: '没有查到该业务，可能已被删除' }

  const matter = { infoflowId: infoflowId || formId, userId: user.user_login_info.userId }
  const { keeper, known, model, kept } = saved
    ? await resume({ ...matter, serialNo }, page, saved, formId)
    : await begin(matter, page, () => firstValues(formId, user))
  const { bizState, taskState } = known
  const otherInfo = newOtherInfo({ ...user, infoflowId, serialNo: keeper.serialNo, formId })
  // If the person has restored an unsaved application, its form opens as a draft, like a saved one.
  const newOrDraft = saved || keptForm(keeper) ? 2 : 1
  const operation = isChangeable(taskState) ? newOrDraft : 3
  const form = new Form(def, { model, kept, operation, otherInfo })
  await form.load()
  const formDataId = known.saved?.formDataId ?? ''
  const filed = Boolean(infoflowId)
  const lacks = shallowReactive<Item['lacks']>({})
  const measure = await storedState(form, kept)
  return { title, host: { query, keeper, form, ...measure, formId, formDataId, bizState, taskState, filed, otherInfo, lacks } }
}
