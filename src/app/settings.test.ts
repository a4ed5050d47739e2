/*
 * Checks which document addresses are shown, how the portal's address is built and how
 * `deployment.json` is converted. All tests change the one shared `baseServiceConfig`, so their
 * order matters: the last one empties `documentFolders`, after which `shownDocument` would refuse
 * every address.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { baseServiceConfig, baseServiceUrl, loadSettings, shownDocument } from './settings'

beforeAll(() => {
  Object.assign(baseServiceConfig, { scheme: 'https', host: 'market.example.com', port: '', serverAddresses: ['http://10.0.0.5:7011'] })
})

const ours = 'https://market.example.com'
const inner = 'http://10.0.0.5:7011'
// The expected address is always on `ours`, even if the document came with the inner one.
// `/pdfs/../cfileout/a.pdf` is refused because URL parsing turns it into `/cfileout/a.pdf`,
// outside `pdfs/`.
test.each([
  ['a path alone', '/pdfs/a.pdf', `${ours}/pdfs/a.pdf`],
  ['the server’s address behind a proxy', `${inner}/pdfs/a.PDF`, `${ours}/pdfs/a.PDF`],
  ['the viewer behind a proxy', `${inner}/pdfs/web/viewer.html?file=pdfs/a.pdf`, `${ours}/pdfs/web/viewer.html?file=pdfs/a.pdf`],
  [
    'the viewer and its document behind a proxy',
    `${inner}/pdfs/web/viewer.html?file=${inner}/pdfs/a.pdf`,
    `${ours}/pdfs/web/viewer.html?file=${encodeURIComponent(`${ours}/pdfs/a.pdf`)}`,
  ],
  ['another server', 'http://10.0.0.6:7011/pdfs/a.pdf', undefined],
  ['another server inside the viewer', `${ours}/pdfs/web/viewer.html?file=https://example.com/pdfs/a.pdf`, undefined],
  ['an uploaded page', `${inner}/pdfs/a.html`, undefined],
  ['another folder', `${inner}/pdfs/../cfileout/a.pdf`, undefined],
  ['no address', 'http://', undefined],
])('a document is shown only from the server: %s', (_, address, shown) => expect(shownDocument(address)).toBe(shown))

const usual = { app_id: 'client', scope: 'base_info,auth_user', redirect_uri: `${ours}/login`, state: 'mine' }
// The last case has a second "?" inside `redirect_uri`, which must survive the split at "?". Its
// `state={}` must lose to `mine`.
test.each([
  ['', 'https://portal.example.com:4443/yrvan/auth2.0/authorize', usual],
  ['https://a.example.com/sso', 'https://a.example.com/sso', usual],
  [
    'https://a.example.com/sso?app_id=theirs&lang=zh&redirect_uri=https://b.example.com/?x=1&state={}',
    'https://a.example.com/sso',
    { ...usual, app_id: 'theirs', lang: 'zh', redirect_uri: 'https://b.example.com/?x=1' },
  ],
])('the portal’s address holds each parameter once: %s', (zeqLoginUrl, page, query) => {
  Object.assign(baseServiceConfig, { zeqLoginUrl, fronthost: 'portal.example.com', zeqClientId: 'client' })
  const { origin, pathname, searchParams } = new URL(baseServiceUrl.portalLogin('mine', `${ours}/login`))
  // Spreading `searchParams` keeps duplicates, so a parameter that is sent twice fails here.
  // Sorting makes the order irrelevant.
  expect([origin + pathname, [...searchParams].sort()]).toEqual([page, Object.entries(query).sort()])
})

test('a deployment.json written by hand is read as it is meant', async () => {
  const expression = [{ src: '/face/smile.svg', title: '[微笑]' }]
  // The text 'false' must become `false`, although a non-empty string is truthy. The null must
  // leave the default name in place.
  const file = {
    znspcheck: '1',
    zeqcheck: '0',
    provinceCode: 880000,
    regulatorName: null,
    documentFolders: [],
    chat: { https_switch: 'false', expression },
  }
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(file)))
  // `loadSettings` changes the object in place, nested `chat` included, so the defaults need a
  // deep copy first.
  const { regulatorName, chat } = structuredClone(baseServiceConfig)
  await loadSettings('/')
  expect(baseServiceConfig).toMatchObject({
    znspcheck: 1,
    zeqcheck: 0,
    provinceCode: '880000',
    regulatorName,
    chat: { ...chat, expression },
  })
  // An empty list counts as given and replaces the default folder.
  expect(baseServiceConfig.documentFolders).toEqual([])
})
