import { call } from '@/app/request'
import { lastLogin } from '@/app/session'
import { LoginLapsed, Refused } from '@/platform/http'
import { top, type Query } from '@/platform/pages'
import type { FormDef } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { dropForm } from '@/toolkit/keeping/kept'
import { hasValuesOf } from '@/toolkit/records'
import { storedState } from './host'
import type { ItemForms } from './items'
import { loadApplication, loadFailed, type Application } from './load'
import { envelope, notSaved, type Registration } from './registration'
import { answerOrState } from './answer-or-state'

/**
 * Opens an application's form. If an establishment is new, its form is first saved, and then the saved form opens. People can't
 * type before that, so nothing that they type can get lost.
 */
export async function openApplication(query: Query, find: ItemForms['find']) {
  const page = top()
  const application = await loadApplication(query, page)
  const def = await find(application.formId, page)
  if (!def) return { title: '' }
  let host = await openForm(application, def)
  if (!application.formDataId && application.ywlx === '20') {
    await saveFirst(host)
    const stored = await loadApplication(query, page)
    if (!stored.formDataId) throw new Refused(loadFailed)
    host = await openForm(stored, def)
  }
  return { title: def.title ?? '', host }
}

async function openForm(application: Application, def: FormDef): Promise<Registration> {
  const { model, kept } = application
  const form = new Form(def, { ...application, model: kept?.formData ?? model })
  await form.load()
  // If only the answer to a save got lost, the server has all values of the phone's copy. So nothing is unsaved.
  if (kept && hasValuesOf(model, kept.formData)) kept.stored = JSON.stringify(await form.dataProcessing())
  return { ...application, form, ...(await storedState(form, kept)) }
}

/** People can leave the form while it loads, and log out. The next person on this phone has nothing to do with the application. */
function endIfLoggedOut({ otherInfo }: Registration) {
  if (lastLogin()?.userId !== otherInfo.user_login_info!.userId) throw new LoginLapsed()
}

async function saveFirst(host: Registration) {
  if (host.form.incomplete) throw new Refused('表单所需的选项加载失败，请重新加载')
  const { form, keeper, query } = host
  const { serialNo } = keeper
  const record = await form.dataProcessing()
  endIfLoggedOut(host)
  const sent = call('radedeout.saveForm', envelope(host, record))
  const saved = await answerOrState(serialNo, (state) => state === 'DraftOut', sent)
  if (!saved.done) throw new Refused(saved.words || notSaved)
  dropForm(keeper)
  endIfLoggedOut(host)
  await call('radedeout.changeMcStatus', { serialNo, nameid: query.did ?? '', busstype: '0', pripid: '', actionname: 'save' }).catch(
    () => {},
  )
}
