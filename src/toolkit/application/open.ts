import { call } from '../../app/request'
import { Refused } from '../../platform/http'
import type { Query } from '../../platform/pages'
import type { FormDef } from '../definition'
import { Form } from '../form'
import { envelope, notSaved, type Host } from './actions'
import { loadApplication, type Application } from './load'

export interface Opened {
  application: Application
  /** Nothing when the app has no such form yet. */
  host?: Host
}

/**
 * Opens an application's form. A new establishment is saved once by itself as soon as its form stands, and opened
 * again from what the server holds; until then the person has typed nothing that could get lost.
 */
export async function openApplication(query: Query, find: (formId: string) => Promise<FormDef | undefined>): Promise<Opened> {
  const application = await loadApplication(query)
  const def = await find(application.formId)
  if (!def) return { application }
  const form = new Form(def, application)
  await form.load()
  const host: Host = { application, form, basic: def.basic ?? '' }
  if (application.formDataId || application.ywlx !== '20') return { application, host }
  if (form.incomplete) throw new Refused('表单所需的选项加载失败，请重新加载')

  const saved = await call('radedeout.saveForm', envelope(host, await form.dataProcessing()))
  if (!saved.done) throw new Refused(saved.words || notSaved)
  const { serialNo } = application.keeper
  await call('radedeout.changeMcStatus', { serialNo, nameid: query.did ?? '', busstype: '0', pripid: '', actionname: 'save' }).catch(() => {})
  const again = await loadApplication(query)
  const stored = new Form(def, again)
  await stored.load()
  return { application: again, host: { ...host, application: again, form: stored } }
}
