import { say } from '@/platform/ask'
import type { Data, FormDef } from '@/toolkit/definition'
import { Form, type FormInputs } from '@/toolkit/form'

/** One part of a name. The hint is shown while the text is empty. */
export type Part = [text: string, hint?: string]

/** A form in which people put a business name together. */
export interface NameForm {
  form: FormDef
  parts: (data: Data) => Part[]
  /** Checks of the whole name. `first` runs before the checks of the fields, `last` runs after them. */
  first?: (name: string) => string | false
  last?: (name: string) => string | false
}

export const textOfParts = (parts: Part[]) => parts.map(([text]) => text).join('')

export async function sayAndRefuse(words: string): Promise<false> {
  await say(words)
  return false
}

/** A business name while people put it together, with its form and its full text. */
export class Composition<Def extends NameForm = NameForm> {
  readonly def: Def
  readonly form: Form

  constructor(def: Def, inputs?: FormInputs) {
    this.def = def
    this.form = new Form(def.form, inputs)
  }

  get shape(): Part[] {
    return this.def.parts(this.form.data)
  }

  get name() {
    return textOfParts(this.shape)
  }

  /** The instruction for the first field that is empty or wrong. If all fields are right, the instruction is an empty text. */
  get next(): string {
    const { form } = this
    for (const section of form.sections) {
      for (const [code, field] of Object.entries(section.fields ?? {})) {
        const words = form.sectionShown(section) && form.shown(code) && form.fault(code)
        if (words) return (!form.data[code] && field!.placeholder?.startsWith('请') && field!.placeholder) || words
      }
    }
    return ''
  }

  /** Runs the checks that need no server. If one of them fails, a message says what is wrong. */
  async passesChecks() {
    const { first, last } = this.def
    const early = first?.(this.name)
    if (early) return sayAndRefuse(early)
    if (!(await this.form.dataVerification())) return false
    const late = last?.(this.name)
    return late ? sayAndRefuse(late) : true
  }
}
