import { deploymentDivisions } from '@/data/deployment-divisions'
import { http, Refused } from '@/platform/http'
import { version } from '../../package.json'

/**
 * The deployment's settings. `deployment.json` is read at start and overrides these values, so one build serves every
 * deployment. `deployment.json` is public, so it must not hold any secret of the server.
 */
export const baseServiceConfig = {
  appName: 'Kelvar市场登记',
  version,

  // Servers. If a host is empty, the app's own address is used.
  scheme: 'http',
  host: '',
  port: '7011',
  cpsscheme: 'http',
  cpsprogramhost: '',
  cpsprogramport: '7011',
  cpsprogramname: '',
  frontscheme: 'https',
  fronthost: '',
  frontport: '4443',
  /**
   * Other addresses of the main server, such as "http://10.0.0.5:7011". If the server is behind a proxy, its documents can have
   * such addresses.
   */
  serverAddresses: [] as string[],
  /** The main server's folders with documents. The app shows nothing from the server's other folders. */
  documentFolders: ['pdfs/'],
  // Outside services. These are paths on the app's own origin, which forwards the requests.
  gisqueryarea: '/',
  /** With these, a phone shell (an app around this app) checks that a real person is in front of the camera. */
  publicCloudUrl: '',
  privateCloudAppKey: '',
  privateCloudSecret: '',
  mapurl: '/mapurl/',
  mapKey: '',

  /** 1: smart-approval mode. The tab bar is hidden, and the forms use their smart variant. */
  znspcheck: 1,
  /** 1: the app runs inside the region's government-service app, and people log in through its portal. */
  zeqcheck: 0,

  /** The address of the portal's login page, with or without a query. If it is empty, the portal's usual path is used. */
  zeqLoginUrl: '',
  zeqClientId: '',
  passwordSalt: '',
  appkey: '',
  supportHotline: '',
  /** The regulator's full name. The map searches for it, and the notice about banks cites it. */
  regulatorName: 'Kelvar自治区市场监督管理局',

  /** Pages of outside services that the app shows in a frame: the live chat of the consultation tab, and parcel tracking. */
  liveChatUrl: '',
  parcelUrl: '',
  /** The site on which changes of registered enterprises are filled in. Empty if there is none. */
  h5webviewUrl: '',

  /**
   * The server's own form engine draws the form for food licences. `formEngineScripts` are the addresses of the engine's scripts
   * on the app's own origin. `foodLicenceProcess` is the id of the form's process.
   */
  formEngineScripts: [] as string[],
  foodLicenceProcess: '',

  scopeServiceUrl: '',
  scopeAuthCode: '',

  ...deploymentDivisions,

  /** Customer service: its host without a scheme (empty for the main server), and the emoji that it knows. */
  chat: { baseURL: '', https_switch: false, expression: [] as { src: string; title: string }[] },

  /**
   * The stand-in server sets these two settings. `standIn` turns on what people need only to try out the app, such as sample
   * faces. `uploadTestDocId` is the document for a test upload.
   */
  standIn: false,
  uploadTestDocId: '',
}

export const smartMode = () => baseServiceConfig.znspcheck === 1
export const inPortal = () => baseServiceConfig.zeqcheck === 1

/** A sentence that names the hotline. Empty text if the deployment has none. */
export const callHotline = (end = '') => baseServiceConfig.supportHotline && `请拨打${baseServiceConfig.supportHotline}进行处理${end}`

/** Joins an address and a path with exactly one "/" between them. */
export const join = (base: string, path: string) => `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`

const ownOrigin = () => (typeof location === 'undefined' ? '' : location.origin)

/** A server's root without a closing "/". */
export const serverRoot = (scheme: string, host: string, port: string) => (host ? `${scheme}://${host}${port && `:${port}`}` : ownOrigin())

const mainServer = () => serverRoot(baseServiceConfig.scheme, baseServiceConfig.host, baseServiceConfig.port)

const serviceAddress = (base: string, path: string) => join(/^https?:/.test(base) ? base : join(mainServer(), base), path)

/** Addresses of the servers. Every operation goes to `dispatcher`, which knows the operations by their codes. */
export const baseServiceUrl = {
  main: (path = '') => join(mainServer(), path),
  mobile: (path = '') => join(mainServer(), `mobileserver/${path}`),
  dispatcher: () => baseServiceUrl.mobile('command/dispatcher/com.ostrel.vordex.mobileServer.command.VordexMobileAPICommandDispatch'),
  getToken: () => baseServiceUrl.mobile('radede/command/dispatcher/com.ostrel.vordex.safety.auth.cmd.VordexSafetyAuthRestful/createToken'),
  getNewVersion: () => baseServiceUrl.main('through/api/version/getNewVersion'),
  knowledge: () => baseServiceUrl.main('through/api/kefu/getKbs'),
  /** The face and recognition service. */
  face(path: string) {
    const { cpsscheme, cpsprogramhost, cpsprogramport, cpsprogramname } = baseServiceConfig
    return join(join(serverRoot(cpsscheme, cpsprogramhost, cpsprogramport), cpsprogramname), path)
  },
  /** The regulator's geographic fence. */
  gis: (path: string) => serviceAddress(baseServiceConfig.gisqueryarea, path),
  /** Tiles and places of the map service. */
  map: (path: string) => serviceAddress(baseServiceConfig.mapurl, path),
  webForm: (path: string) => serviceAddress(baseServiceConfig.h5webviewUrl, path),
  /** The address of the face service, for a phone shell (an app around this app). */
  faceCloud: () => serverRoot(baseServiceConfig.scheme, baseServiceConfig.cpsprogramhost, baseServiceConfig.port),
  /** The portal's login page. After the login, the portal sends the person back to the app's `loginPage` with a code. */
  portalLogin(state: string, loginPage: string) {
    const { frontscheme, fronthost, frontport, zeqLoginUrl, zeqClientId } = baseServiceConfig
    const [page, ...own] = (zeqLoginUrl || join(serverRoot(frontscheme, fronthost, frontport), 'yrvan/auth2.0/authorize')).split('?')
    const query = { app_id: zeqClientId, scope: 'base_info,auth_user', redirect_uri: loginPage }
    // If `zeqLoginUrl` has parameters, they replace the usual ones. The `state` is never replaced, because it belongs to this
    // login attempt.
    const all = { ...query, ...Object.fromEntries(new URLSearchParams(own.join('?'))), state }
    return `${page}?${new URLSearchParams(all)}`
  },
}

function urlOf(address: string) {
  try {
    return new URL(address, mainServer())
  } catch {
    return undefined
  }
}

/** The main server can have several addresses. Gives the one that the app can reach, or `undefined` for other servers. */
export function onMainServer(address: string): string | undefined {
  const url = urlOf(address)
  const ours = url && [mainServer(), ...baseServiceConfig.serverAddresses].some((server) => urlOf(server)?.host === url.host)
  return ours ? baseServiceUrl.main(url.pathname + url.search) : undefined
}

/** Like `onMainServer`, but only for addresses in the folders with documents. */
export function documentAt(address: string): string | undefined {
  const found = onMainServer(address)
  const path = found && urlOf(found)!.pathname
  return path && baseServiceConfig.documentFolders.some((folder) => path.startsWith(join('', join(folder, '')))) ? found : undefined
}

/** Gives the address of a document if the app can show it. The app shows PDFs, and documents in the server's own viewer. */
export function shownDocument(address: string): string | undefined {
  const found = documentAt(address)
  if (!found) return
  const { pathname, searchParams, host } = new URL(found)
  if (/\.pdf$/i.test(pathname)) return found
  if (!pathname.endsWith('/web/viewer.html')) return
  // The viewer opens only documents on its own host. If the document's address has another host of this server, that host is
  // replaced.
  const file = searchParams.get('file') ?? ''
  if (urlOf(file)?.host === host) return found
  const beside = documentAt(file)
  return beside && `${found.split('?')[0]}?file=${encodeURIComponent(beside)}`
}

/**
 * People write `deployment.json` by hand, so a value can have the wrong type. Each value is converted to the type of its default.
 * If a value is null or missing, the default stays.
 */
function overrideSettings(own: Record<string, unknown>, given: object) {
  for (const [name, value] of Object.entries(given)) {
    const usual = own[name]
    if (value === null) continue
    if (typeof usual === 'number') own[name] = Number(value)
    else if (typeof usual === 'string') own[name] = String(value)
    else if (typeof usual === 'boolean') own[name] = ['true', '1'].includes(String(value))
    else if (typeof usual === 'object' && !Array.isArray(usual)) overrideSettings(usual as Record<string, unknown>, value)
    else own[name] = value
  }
}

export async function loadSettings(base: string) {
  const text = await http({ url: join(base, 'deployment.json'), method: 'GET' })
  try {
    overrideSettings(baseServiceConfig, JSON.parse(text))
  } catch (error) {
    console.error(error)
    throw new Refused('设置文件 deployment.json 无法读取')
  }
  if (!baseServiceConfig.passwordSalt) console.warn('deployment.json names no passwordSalt: the server will refuse every login.')
}
