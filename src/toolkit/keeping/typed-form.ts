import type { Form } from '@/toolkit/form'
import { Typed } from './typed'

/**
 * What is typed in a page's own form and not sent: the phone keeps it and offers it again. Only what differs from the form
 * as it was opened is kept, so that other values stay as the server has them now; a code from a text message never is.
 */
export class TypedForm {
  private readonly form: Form
  private readonly typed: Typed
  private clean: Record<string, string>

  constructor(form: Form, page: string) {
    this.form = form
    this.typed = new Typed(page)
    this.clean = this.values
  }

  private get values() {
    const { fields, data } = this.form
    return Object.fromEntries([...fields.keys()].filter((code) => this.form.kind(code) !== 'code').map((code) => [code, data[code]]))
  }

  async offer() {
    Object.assign(this.form.data, await this.typed.offer())
  }

  keep() {
    const changed = Object.entries(this.values).filter(([code, value]) => value !== this.clean[code])
    this.typed.keep(changed.length ? Object.fromEntries(changed) : undefined)
  }

  /** The server has what stands in the form. */
  markSent() {
    this.clean = this.values
    this.typed.drop()
  }
}
