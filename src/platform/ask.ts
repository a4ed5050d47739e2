import { computed, reactive, shallowReactive, watch } from 'vue'
import { Interrupted, wordsOf } from './http'
import { cover, top } from './pages'

/**
 * Questions to the person are records in a list. One component draws them, and tests read and answer them.
 * Pickers are questions too, with the choice as their answer.
 */
interface Question {
  id: number
  kind: string
  /** The id of the page that a picker belongs to. A dialog belongs to no page, because it lies over all pages. */
  page?: string
  title: string
  text: string
  ok: string
  cancel: string
  props: Record<string, unknown>
  /** Closes the question with the person's answer, or with `undefined` if there is none. */
  answer: (value?: unknown) => void
}

export const questions = shallowReactive<Question[]>([])
let last = 0

function addQuestion<T>(question: Partial<Question> & { kind: string }): Promise<T | undefined> {
  return new Promise((resolve) => {
    const answer = (value?: unknown) => {
      const at = questions.indexOf(whole)
      if (at < 0) return
      questions.splice(at, 1)
      uncover()
      resolve(value as T | undefined)
    }
    const whole: Question = { id: ++last, title: '提示', text: '', ok: '确定', cancel: '', props: {}, ...question, answer }
    const uncover = cover(() => answer(), whole.page ?? '')
    questions.push(whole)
  })
}

/** Removes all questions without an answer. The work that waits for an answer doesn't go on. */
export const dropQuestions = () => void questions.splice(0)

interface Words {
  title?: string
  ok?: string
  cancel?: string
}

/** Shows a message in a dialog with one button. Gives false if the person closes the dialog without pressing the button. */
export const say = async (text: string, words: Words = {}): Promise<boolean> =>
  (await addQuestion<boolean>({ kind: 'dialog', text, ...words })) === true

/** Tells the person that the app doesn't have this service yet. */
export const sayUnavailable = () => say('功能暂未开放')

/** Asks a question with two buttons. The answer is `undefined` if the person closes the dialog without pressing a button. */
export const ask = (text: string, words: Words = {}) => addQuestion<boolean>({ kind: 'dialog', text, cancel: '取消', ...words })

/** Loads a picker's code. Gives `undefined` if the code is already there. The layer that draws the pickers sets this function. */
let loadPicker: (kind: string) => Promise<unknown> | undefined = () => undefined
export const loadPickersWith = (load: typeof loadPicker) => void (loadPicker = load)

/**
 * Opens a picker. The answer is `undefined` if nothing was chosen. A picker needs its code first, which can take long on a slow
 * network. Meanwhile the person reads "加载中", and a second tap opens nothing.
 */
export async function pick<T>(kind: string, props: Record<string, unknown>): Promise<T | undefined> {
  const page = top()?.id
  const code = loadPicker(kind)
  if (code) {
    if (works.some((work) => work.loadsPicker && work.layer === topLayer())) return
    const end = begin({ layer: topLayer(), text: '加载中', loadsPicker: true })
    await code.finally(end)
  }
  return addQuestion<T>({ kind, page, props })
}

export const toasts = reactive<{ id: number; text: string }[]>([])

/** A short notice that disappears by itself. */
export function toast(text: string, ms = 2000) {
  const id = ++last
  toasts.splice(0, toasts.length, { id, text })
  setTimeout(() => {
    const at = toasts.findIndex((one) => one.id === id)
    if (at >= 0) toasts.splice(at, 1)
  }, ms)
}

export const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

// ---- Work that a tap starts

interface Work {
  layer: string | number
  text: string
  /** True if the person waits for a picker to open. */
  loadsPicker?: true
}
const works = reactive<Work[]>([])

/** Adds work that the person waits for. The returned function removes it. */
function begin(work: Work) {
  works.push(work)
  return () => {
    const at = works.indexOf(work)
    if (at >= 0) works.splice(at, 1)
  }
}

/** The question or page on top, which gets the taps. If running work opens a picker, the picker is on top and can be tapped. */
const topLayer = () => questions.findLast(({ page }) => !page || page === top()?.id)?.id ?? top()?.id ?? ''

/** The text that says what running work is doing. `undefined` if no work runs, or while the work asks the person something. */
export const busy = computed(() => works.findLast((work) => work.layer === topLayer())?.text)

/**
 * Back has no effect while the person waits, like any other tap. Otherwise the work could open its next page on top of the
 * wrong page.
 */
let releaseBack = () => {}
watch(
  busy,
  (text) => {
    releaseBack()
    releaseBack = text ? cover(() => {}) : () => {}
  },
  { flush: 'sync' },
)

/** Tells the person why something failed. An `Interrupted` needs no words, because the person has left or already knows. */
export async function explain(error: unknown) {
  if (error instanceof Interrupted) return
  const words = wordsOf(error)
  if (!words) console.error(error)
  await say(words || '操作失败，请稍后重试')
}

/** Changes the text that tells the person what running work is doing. */
export type Tell = (text: string) => void

/**
 * Runs the work that a tap starts. Further taps are ignored until the work has ended. If the work fails, the person is told why.
 * If `text` is empty, no loading indicator is shown. The work can change the text with `tell`.
 */
export async function act<T>(text: string, work: (tell: Tell) => Promise<T> | T): Promise<T | undefined> {
  const mine = reactive<Work>({ layer: topLayer(), text })
  if (works.some((other) => other.layer === mine.layer)) return
  const end = begin(mine)
  try {
    return await work((next) => (mine.text = next))
  } catch (error) {
    end()
    await explain(error)
  } finally {
    end()
  }
}
