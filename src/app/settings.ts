import { http } from '@/platform/http'

/**
 * The deployment's settings. `deployment.json` is read at start and overrides what stands here,
 * so that one build serves every deployment. It is public: nothing in it is a secret of the server.
 */
export const baseServiceConfig = {
  appName: 'Kelvar市场登记',
  version: '1.0.0',

  // Servers. An empty host means the address the app was opened from.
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
  // Outside services: paths on the app's own origin, which forwards them.
  gisqueryarea: '/',
  /** Where a phone shell's own module judges live faces, with the keys that it shows there. */
  publicCloudUrl: '',
  privateCloudAppKey: '',
  privateCloudSecret: '',
  mapurl: '/mapurl/',
  mapKey: '',

  /** 1: smart-approval mode. The tab bar is hidden and the forms take their smart variant. */
  znspcheck: 1,
  /** 1: the app runs inside the region's government-service app and signs in through its portal. */
  zeqcheck: 0,

  /** The portal's authorisation page; empty means the portal's usual path. */
  zeqLoginUrl: '',
  zeqClientId: '',
  passwordSalt: '',
  appkey: '',
  supportHotline: '',

  scopeServiceUrl: '',
  scopeAuthCode: '',

  // The deployment's own divisions.
  provinceCode: '',
  provinceName: 'Kelvar自治区',
  provinceShortName: '',
  capitalName: '',
  capitalFullName: '',
  countyCityCodeA: '',
  countyCityCodeB: '',
  /** Development zones of the name-region list, each with the division under which it lies. */
  zonePairs: [] as { zone: string; district: string }[],
  /** Divisions whose organs stand under another code. */
  replacedDistricts: [] as { district: string; organs: string }[],
  districtWithoutLowerOrgans: '',
  specialStreet: '',
  specialPlaces: [] as string[],

  /** Set by the stand-in server: what is allowed only beside it, and the document for trying an upload. */
  standIn: false,
  uploadTestDocId: '',
}

/** Joins an address and a path with exactly one "/" between them. */
export const join = (base: string, path: string) => `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`

const here = () => (typeof location === 'undefined' ? '' : location.origin)

/** A server's root without a closing "/". */
export const root = (scheme: string, host: string, port: string) => (host ? `${scheme}://${host}${port && `:${port}`}` : here())

const main = () => root(baseServiceConfig.scheme, baseServiceConfig.host, baseServiceConfig.port)

const outside = (base: string, path: string) => join(/^https?:/.test(base) ? base : join(main(), base), path)

/** Where the servers answer. Every operation goes to `dispatcher`, which tells them apart by their codes. */
export const baseServiceUrl = {
  main: (path = '') => join(main(), path),
  mobile: (path = '') => join(main(), `mobileserver/${path}`),
  dispatcher: () => baseServiceUrl.mobile('command/dispatcher/com.ostrel.vordex.mobileServer.command.VordexMobileAPICommandDispatch'),
  getToken: () => baseServiceUrl.mobile('radede/command/dispatcher/com.ostrel.vordex.safety.auth.cmd.VordexSafetyAuthRestful/createToken'),
  getNewVersion: () => baseServiceUrl.main('through/api/version/getNewVersion'),
  /** The face and recognition service. */
  face(path: string) {
    const { cpsscheme, cpsprogramhost, cpsprogramport, cpsprogramname } = baseServiceConfig
    return join(join(root(cpsscheme, cpsprogramhost, cpsprogramport), cpsprogramname), path)
  },
  /** The regulator's geographic fence. */
  gis: (path: string) => outside(baseServiceConfig.gisqueryarea, path),
  /** Tiles and places of the map service. */
  map: (path: string) => outside(baseServiceConfig.mapurl, path),
  /** The face service as a phone shell's own module reaches it. */
  faceCloud: () => root(baseServiceConfig.scheme, baseServiceConfig.cpsprogramhost, baseServiceConfig.port),
  /** The portal's authorisation page; it sends the person back to the login page with a code. */
  portalLogin(state: string, loginPage: string) {
    const { frontscheme, fronthost, frontport, zeqLoginUrl, zeqClientId } = baseServiceConfig
    const query = { app_id: zeqClientId, scope: 'base_info,auth_user', redirect_uri: loginPage, state }
    return `${zeqLoginUrl || join(root(frontscheme, fronthost, frontport), 'yrvan/auth2.0/authorize')}?${new URLSearchParams(query)}`
  },
}

/** Whether an address lies on one of the configured servers: documents are opened from nowhere else. */
export function isConfigured(address: string) {
  if (!address) return false
  const { cpsscheme, cpsprogramhost, cpsprogramport, frontscheme, fronthost, frontport } = baseServiceConfig
  const servers = [main(), root(cpsscheme, cpsprogramhost, cpsprogramport), root(frontscheme, fronthost, frontport)]
  try {
    const { origin } = new URL(address, main())
    return servers.some((server) => new URL(server).origin === origin)
  } catch {
    return false
  }
}

export async function loadSettings(base: string) {
  const text = await http({ url: join(base, 'deployment.json'), method: 'GET' })
  Object.assign(baseServiceConfig, JSON.parse(text))
}
