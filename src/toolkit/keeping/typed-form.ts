import type { Form } from '@/toolkit/form'
import { Typed } from './typed'

/**
 * Keeps the unsent values of a page's own form on the phone, and offers them again. Only changed values are kept, so that all
 * other fields show what the server has now. A code from a text message is never kept.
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

  /** Must be called when the server has saved the form's values. */
  markSent() {
    this.clean = this.values
    this.typed.drop()
  }
}
