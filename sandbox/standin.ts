import { afterAll, beforeAll, beforeEach, expect } from 'vitest'
import { watch } from 'vue'
import { listen } from '../server/listen'
import { call } from '@/app/request'
import { endSession, startSession } from '@/app/session'
import { baseServiceConfig, loadSettings } from '@/app/settings'
import { questions } from '@/platform/ask'
import { storage } from '@/platform/storage'
import { getmd5Pwd } from '@/toolkit/accounts/password'
import type { AskInTest } from './ask'
import { startPagesInMemory } from './pages'

/** The record without its empty values. */
export const withoutEmpty = (record: object) => JSON.parse(JSON.stringify(record, (_, value) => (value === '' ? undefined : value)))

/** The pattern of all ids that the app or the server has made. */
export const anyId = expect.stringMatching(/^[0-9a-f]{32}$/)

/** Starts a stand-in server for tests without a browser. Each dialog is answered with `confirms`. */
export function useStandIn() {
  const said: string[] = []
  let close = async (): Promise<unknown> => undefined
  const standIn = {
    /** The texts of all dialogs since the test began. */
    said,
    /** `undefined` closes a dialog without pressing a button. */
    confirms: true as boolean | undefined,
    url: '',
    async logIn(userName = 'geren') {
      const answer = await call('psout.login', { userName, password: getmd5Pwd('Kelvar2026') })
      if (!answer.done) throw new Error(answer.words)
      startSession(answer.value)
    },
    sandbox: (async (path: string, order?: object): Promise<unknown> => {
      const reply = await fetch(`${standIn.url}sandbox/${path}`, order && { method: 'POST', body: JSON.stringify(order) })
      return reply.json()
    }) as AskInTest,
  }
  const stop = watch(questions, () => {
    const [question] = questions
    if (question?.kind !== 'dialog') return
    said.push(question.text)
    question.answer(standIn.confirms)
  })
  beforeAll(async () => {
    startPagesInMemory()
    const server = await listen()
    close = server.close
    Object.assign(baseServiceConfig, { scheme: 'http', host: '127.0.0.1', port: server.port })
    standIn.url = `http://127.0.0.1:${server.port}/`
    await loadSettings(standIn.url)
    Object.assign(baseServiceConfig, { host: '127.0.0.1', port: server.port })
  })
  beforeEach(() => {
    said.length = 0
    standIn.confirms = true
    endSession()
    storage.clear()
  })
  afterAll(async () => {
    stop()
    await close()
  })
  return standIn
}
