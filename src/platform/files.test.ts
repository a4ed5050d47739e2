/*
 * Tests how files are fetched, shared and downloaded, without a real browser. Each test replaces
 * `navigator` and, where needed, `document` and `fetch`, then calls the function and looks at two
 * traces: the clicks on links and the records in `questions`. That list is shared by all tests
 * here, so a test that causes a question also has to remove it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { pause, questions } from './ask'
import { download, openFile, pictureTypes } from './files'

// Only the download test uses fake timers. If they stayed, `pause(0)` in the next test would never
// end.
afterEach(() => vi.useRealTimers())

/**
 * The word "Safari" matters: `inChatApp` takes an iPhone without it for a chat app, unless the app
 * is on the home screen.
 */
const safari = '(iPhone; CPU iPhone OS 18_0 like Mac OS X) Version/18.0 Mobile/15E148 Safari/604.1'
const insideAppOnIPhone = '(iPhone; CPU iPhone OS 18_0 like Mac OS X) Mobile/15E148'

/** Replaces the browser. Its links only report that they were clicked. */
function browser(navigator: object) {
  const click = vi.fn()
  vi.stubGlobal('navigator', navigator)
  // `clickLink` copies the link's properties onto this object and then calls its `click`.
  vi.stubGlobal('document', { createElement: () => ({ click }) })
  return click
}

/** The numbers say how many seconds the reply takes, and then each part of the file. */
test.each([
  ['is slow', 'opened', [50, 50, 50, 50]],
  ['gets no reply', 'failed', [1000]],
  ['stops half-way', 'failed', [1, 1, 1000]],
  ['brings nothing', 'failed', [1]],
])('a download that %s counts as %s', async (_, end, [reply, ...parts]) => {
  // Just these two are faked, because the waiting under test is built on them. Promises and the
  // stream keep running by themselves.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  browser({ userAgent: safari })
  const content = new ReadableStream({
    async pull(stream) {
      const seconds = parts.shift()
      // With no part left, `shift` gives `undefined` and the stream ends. In the last row this
      // happens at once, so the file has 0 bytes and counts as failed.
      if (!seconds) return stream.close()
      await pause(seconds * 1000)
      stream.enqueue(new Uint8Array(9))
    },
  })
  vi.stubGlobal('fetch', () => pause(reply * 1000).then(() => new Response(content)))
  // Not awaited yet, because the fake clock stands still until the next line moves it.
  const opening = openFile('/a.pdf', 'a.pdf')
  // 300 seconds are enough for the slow row, whose four waits add up to 200. That is more than 60
  // in total, but each single wait stays below the limit.
  await vi.advanceTimersByTimeAsync(300_000)
  expect(await opening).toBe(end)
})

// The columns are the errors of successive `share` calls, the questions shown, and the expected
// numbers of shares and of clicked links. In the last row both shares fail, so the file is saved
// through a link: 2 and 1.
test.each([
  ['shares it', [], [], 1, 0],
  ['closes the share sheet', ['AbortError'], [], 1, 0],
  ['shares it after a long download', ['NotAllowedError'], ['文件已下载'], 2, 0],
  ['has a phone that can’t share it', ['DataError', 'DataError'], ['文件已下载'], 2, 1],
])('on an iPhone’s home screen, a file goes to the share sheet: somebody %s', async (_, errors, texts, shares, downloads) => {
  const share = vi.fn(async () => {
    // Each call uses up one error. Once the list is empty, sharing succeeds.
    if (errors.length) throw new DOMException('', errors.shift())
  })
  const click = browser({ userAgent: insideAppOnIPhone, standalone: true, canShare: () => true, share })
  vi.stubGlobal('fetch', async () => new Response('%PDF'))
  expect(await openFile('/a.pdf', 'a.pdf')).toBe('opened')
  // `openFile` doesn't wait for the share sheet, so the question appears only after the failed
  // share has been handled.
  await pause(0)
  expect(questions.map(({ text }) => text)).toEqual(texts)
  // The first two rows have no question to answer. In the others, the answer also removes the
  // question from the shared list.
  questions[0]?.answer(true)
  await pause(0)
  expect([share.mock.calls.length, click.mock.calls.length]).toEqual([shares, downloads])
})

// The second row and the last have the same user agent. Only `standalone` tells a chat app from
// the home screen.
test.each([
  ['a chat app on Android', true, { userAgent: '(Linux; Android 14; wv) Version/4.0 Chrome/130.0 Mobile Safari/537.36' }],
  ['a chat app on an iPhone', true, { userAgent: insideAppOnIPhone, standalone: false }],
  ['a chat app on HarmonyOS', true, { userAgent: '(Phone; OpenHarmony 5.0) Chrome/114.0 Mobile Safari/537.36 MicroMessenger/8.0' }],
  ['another chat app', true, { userAgent: '(Linux; Android 14) Version/4.0 Chrome/130.0 Mobile Safari/537.36 AliApp/8.0' }],
  ['Chrome', false, { userAgent: '(Linux; Android 14) Chrome/130.0 Mobile Safari/537.36' }],
  ['Safari', false, { userAgent: safari, standalone: false }],
  ['an iPhone’s home screen', false, { userAgent: insideAppOnIPhone, standalone: true }],
])('people read what to do if a file doesn’t open in %s: %s', (_, isTold, navigator) => {
  // Browsers allow the click only right after a tap, so the message must not come first.
  const click = browser(navigator).mockImplementation(() => expect(questions).toEqual([]))
  download('/a.pdf')
  expect(click).toHaveBeenCalled()
  // `splice` reads the messages and empties the list for the next row.
  const told = questions.splice(0).map(({ text }) => text)
  expect(told).toEqual(isTold ? ['如果文件没有打开，请用其他浏览器打开本应用后重试'] : [])
})

test.each([
  ['Chrome', true, ''],
  ['Edge', true, ' EdgA/130.0'],
  ['another browser', false, ' OPR/80.0'],
  ['a chat app', false, ' AliApp/8.0'],
])('on Android, the types of pictures bring the camera back in %s: %s', (_, isNamed, end) => {
  vi.stubGlobal('navigator', { userAgent: `(Linux; Android 10; K) (KHTML, like Gecko) Chrome/130.0 Mobile Safari/537.36${end}` })
  expect(pictureTypes().includes('android/camera')).toBe(isNamed)
})
