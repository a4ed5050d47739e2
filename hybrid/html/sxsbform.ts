/*
 * Runs start as soon as the page loads it. The steps there depend on each other: the settings feed
 * the global variables, the engine's scripts find those variables when they run, and the engine's
 * functions exist only after its scripts have loaded. Whatever fails on the way ends in one
 * message in place of the form.
 */
import { baseServiceConfig, baseServiceUrl, loadSettings } from '@/app/settings'
import { timetostring } from '@/app/text'
import { http } from '@/platform/http'

/**
 * A page around the server's own form engine, which draws the form. Global variables tell the engine which form is meant.
 * Then the page loads the engine's scripts and gives them the server's data.
 */
interface Engine {
  loadDatasBind: (dataBind: unknown) => void
  loadActFormAcl: (formAcl: unknown) => void
  loadFormsData: (formData: unknown) => void
}

const formId = 'M_TQ_SPJYXK_KB'
const formDataId = ''
const flag = 'out'

/** Global variables that tell the engine the paths of the server's parts. */
const paths = () => ({
  webPath: baseServiceUrl.main('/'),
  staticPath: '/',
  commandPath: '/olmuout/command/',
  srrUrl: '/srr',
  psoutUrl: '/psout',
  olmuUrl: '/olmu',
  bpmUrl: '/bpm',
  olmuoutUrl: '/olmuout',
  cformClientUrl: '/cformout',
  cfileSerUrl: '/cfileserver',
  cfileOutUrl: '/cfileout',
  demoUrl: '/demo',
  bspUrl: '/bsp',
  serverUrl: '/',
  iapoutUrl: '/iapout',
  napoutUrl: '/NAPOUT',
  cformUrl: '/cform',
  settingscenterUrl: '/sc',
})

/** Global variables that tell the engine about the application. */
function application() {
  // A parameter that the address lacks becomes null here.
  const query = new URLSearchParams(location.search)
  const empty = [
    ...['accessToken', 'olmuExtParams', 'resourceJspPath', 'is2Dc', 'backUrl', '_operateOpinion', '_corpId', '_companyName'],
    ...['actDefUniqueId', 'originalSerialNo', 'materialType'],
  ]
  return {
    ...Object.fromEntries(empty.map((name) => [name, ''])),
    infoflowId: query.get('infoflowId'),
    serialNo: query.get('serialNo'),
    flag,
    _applyType: 'out',
    appName: 'OLMU',
    taskType: '1',
    _taskState: 'DRAFTOUT',
    _bizState: 'DraftOut',
    _belongIndustry: 'fooddrug',
    _belongProject: 'tqv',
    infoflowName: '食品经营许可开办',
    _bizTypeCode: 'FoodLicence',
    formId,
    formDataId,
    _procDefUniqueId: baseServiceConfig.foodLicenceProcess,
    contextPath: '/olmuout/',
    bizReoperate: '已处理，请勿重复提交！',
    isFullflow: '0',
    isDisplayYwclOut: '1',
    dataexchangeType: '1',
    isLoadFormdata: '0',
    _isInspect: '0',
    _applyBaseDataState: '1',
    _recentPermitOpinion: 'null',
    isCfNavForm: false,
    _currentDate: timetostring('', 'Y-m-d'),
  }
}

/** Scripts and markup from another server could act for the logged-in person, so they are refused. */
function own(address: string) {
  // A relative address is resolved against this server, so cform/a.js becomes /cform/a.js on it. A
  // full address keeps its own origin, and a different one throws before anything is requested.
  const { origin, href } = new URL(address, location.origin)
  if (origin !== location.origin) throw new Error(`not on this server: ${address}`)
  return href
}

const loadScript = (address: string) =>
  new Promise((resolve, reject) => {
    // The handlers are set before the element enters the document, so neither event can be missed.
    // The promise resolves after the script has run.
    const script = Object.assign(document.createElement('script'), { src: own(address), onload: resolve, onerror: reject })
    document.head.append(script)
  })

const get = (path: string) => http({ url: own(baseServiceUrl.main(path)), method: 'GET' })

const renderer = 'cformout/command/dispatcher/com.ostrel.vordex.cform.tasklist.cmd.RenderDispatcherCmd/renderForm'

async function start(container: Element) {
  await loadSettings(import.meta.env.BASE_URL)
  Object.assign(window, paths(), application())
  // The scripts load one after another, in the order of the settings, so a later one can use what
  // an earlier one defined.
  for (const address of baseServiceConfig.formEngineScripts) await loadScript(address)

  container.innerHTML = await get(`cform/jsp/cform/output/${formId}.html`)
  // The random number makes each address different, so the browser doesn't reuse an old reply.
  const reply = await get(`${renderer}?formId=${formId}&formDataId=${formDataId}&r=${Math.random()}`)
  // With an empty reply, the markup stays on the page without data.
  if (!reply) return
  const { dataBind, formAcl, formData } = JSON.parse(reply)
  const engine = window as unknown as Engine
  engine.loadDatasBind(dataBind)
  // The listener is added before the data is loaded, because the event may come during that call.
  // The access rules follow once the parts of the form have their data, and then the engine hears
  // that the form is complete.
  document.addEventListener('afterLoadSubFormData', () => {
    engine.loadActFormAcl(formAcl)
    document.dispatchEvent(new Event('afterLoadFormData'))
  })
  engine.loadFormsData(formData)
}

const container = document.querySelector('main')!
start(container).catch((error) => {
  console.warn(error)
  container.innerHTML = '<p role="alert">加载表单出现异常!</p>'
})
