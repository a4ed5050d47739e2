import { say } from '@/platform/ask'
import type { Data, FormDef } from '@/toolkit/definition'
import { Form, type FormInputs } from '@/toolkit/form'

/** What a name is made of, in order; a part that is still missing has a hint. */
export type Part = [text: string, hint?: string]

/** A form in which a name takes shape. */
export interface NameForm {
  form: FormDef
  parts: (data: Data) => Part[]
  /** Faults of the whole name, told before and after those of the fields. */
  first?: (name: string) => string | false
  last?: (name: string) => string | false
}

export const textOfParts = (parts: Part[]) => parts.map(([text]) => text).join('')

export async function sayAndRefuse(words: string): Promise<false> {
  await say(words)
  return false
}

/** A business name while it is composed: its form, and the full text that grows out of it. */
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

  /** What to do next: the first field that is still empty or wrong; nothing when the name can be checked. */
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

  /** The checks that need no server; the person is told what is wrong. */
  async passesChecks() {
    const { first, last } = this.def
    const early = first?.(this.name)
    if (early) return sayAndRefuse(early)
    if (!(await this.form.dataVerification())) return false
    const late = last?.(this.name)
    return late ? sayAndRefuse(late) : true
  }
}
