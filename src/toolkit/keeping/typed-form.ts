import type { Page } from '@/platform/pages'
import type { Form } from '@/toolkit/form'
import { Typed } from './typed'

/**
 * Keeps the unsent values of a page's own form on the phone, and offers them again. Only changed values are kept, so that all
 * other fields show what the server has now. The code from a text message or a picture is never kept.
 */
export class TypedForm {
  private readonly form: Form
  private readonly typed: Typed
  private readonly neverKept: readonly string[]
  private storedValues: Record<string, string>

  /** If the values belong to one person or application, `owner` names these. The values of the fields in `neverKept` are never kept. */
  constructor(form: Form, page: Page, owner?: string, neverKept: readonly string[] = []) {
    this.form = form
    this.neverKept = neverKept
    this.typed = new Typed(page, owner)
    this.storedValues = this.values
  }

  private get values() {
    const { fields, data } = this.form
    const codes = [...fields.keys()].filter((code) => !['code', 'captcha'].includes(this.form.kind(code)) && !this.neverKept.includes(code))
    return Object.fromEntries(codes.map((code) => [code, data[code]]))
  }

  async offer() {
    const typed = Object.entries((await this.typed.offer()) ?? {})
    // Earlier versions of the app kept some of these fields.
    Object.assign(this.form.data, Object.fromEntries(typed.filter(([code]) => !this.neverKept.includes(code))))
  }

  keep() {
    const changed = Object.entries(this.values).filter(([code, value]) => value !== this.storedValues[code])
    // A field without a label can change by itself, for example when a list brings the text of a code.
    const hasTyped = changed.some(([code]) => this.form.fields.get(code)!.label !== undefined)
    this.typed.keep(hasTyped ? Object.fromEntries(changed) : undefined)
  }

  /** Must be called when the server has saved the form's values. */
  markSent() {
    this.storedValues = this.values
    this.typed.drop()
  }
}
