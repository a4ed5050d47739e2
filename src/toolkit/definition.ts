import type { DictItem } from '@/app/operations/dictionaries'
import type { Tell } from '@/platform/ask'
import type { FormRecord, OtherInfo, ZoneRow } from './records'

/**
 * A form as its author writes it. A form has sections, a section has fields, and a field can be a table.
 * A container is a form whose sections contain other forms.
 *
 * Functions decide which fields are shown, required or locked. They get the form's values as `data`. `at` has all other
 * information, such as the application's data and the other forms.
 */
export interface FormDef<C extends string = string, F extends string = string> {
  title?: string
  sections: Section<C, F>[]
  /** Extra values in the saved record, by name. Each is worked out from the form's values. */
  saved?: Record<string, Follows<NoInfer<C>, unknown>>
  /** Fills a new form. */
  prefill?: Follows<NoInfer<C>, unknown>
  /** Runs after a saved record has been loaded. In a container, the forms inside it are loaded first. */
  loaded?: Follows<NoInfer<C>, unknown>
  /**
   * One or more checks that compare several values. These checks are synchronous, so that their faults can be shown beside the
   * fields like any other fault.
   */
  verify?: Together<NoInfer<C>> | Together<NoInfer<C>>[]
  /** A check that asks the server or the person. It runs only if no other check has found a fault. */
  lastly?: Check<NoInfer<C>>
  /** Whether the form is read-only in this mode. By default, it is read-only in modes 3 and 4. */
  locked?: (operation: FormMode) => boolean
  /** In a container: runs after the person has changed something in one of its forms. */
  onFormChange?: (form: string, at: At) => unknown
  /** In a container: the form with the application's basic information. */
  basic?: NoInfer<F>
  /** In a container: the codes of the forms to check, in this order. By default, all visible forms are checked. */
  check?: (at: At) => readonly NoInfer<F>[]
}

/** A definition whose type includes the field codes. A misspelt code in a page then doesn't compile. */
export type FormOf<C extends string> = FormDef & { codes?: C }

/** How a form was opened: 1 as a new form, 2 as a draft, 3 or 4 read-only. */
export type FormMode = 1 | 2 | 3 | 4

/** A section can be folded and unfolded if it has a title. */
export interface Section<C extends string = string, F extends string = string> {
  title?: string
  /** Whether the section is unfolded at first. If it has a switch, only the switch decides. */
  open?: boolean
  /**
   * The code of a switch that stands beside the title. After the form has been loaded, and each time people tap the switch, the
   * section is unfolded if the switch is on, otherwise folded.
   */
  switch?: NoInfer<C>
  when?: Test<NoInfer<C>>
  /** A text above the fields. It shows only while the form can be changed. */
  note?: string | Follows<NoInfer<C>, string>
  fields?: Fields<C>
  forms?: { [K in F]?: Son }
}

/** A form inside a container. It is loaded and saved even while it is hidden. */
export interface Son {
  form: FormDef
  title?: string
  open?: boolean
  when?: (at: At) => boolean
  operation?: FormMode
  /** Functions by field code, for fields that matter to other forms. Each runs after the person has changed the field. */
  onFieldChange?: Record<string, (value: string, at: At) => unknown>
}

export interface Field<C extends string = string> {
  /**
   * Without a label, the field is loaded and saved, but never shown. If the label is an empty text, the field is shown as part of
   * the field above it.
   */
  label?: string
  /** By default, a field with a list is a `select`, and any other field is a `text`. */
  kind?: Kind | ((at: At) => Kind)
  list?: List<C>
  /**
   * Whether the field is required. If this is a text, it is shown instead of "…不能为空". A text that begins with "请" is also the
   * placeholder.
   */
  must?: boolean | string | Follows<C, boolean | string>
  /** The rules for the value. A rule can be written as a pair with its own message. */
  checks?: (Rule<C> | [rule: Rule<C>, words: string | ((value: string) => string)])[]
  /** The value that a new form or row starts with. */
  start?: string | ((at: At) => string)
  /** A constant or worked-out value, which people can't change. While it is `undefined`, they can fill in the field. */
  fixed?: string | Follows<C, string | undefined>
  when?: Test<C>
  lock?: Test<C>
  /** The field's name in the saved record, if it differs from the field's code. */
  savedAs?: string
  /** The value is neither saved nor loaded. */
  screenOnly?: true
  /**
   * Runs after the person has changed the value or the table's rows. If this function fails, the field gets its old value back.
   * `replaced` has the values that this change has replaced.
   */
  onChange?: (data: Data<C>, at: At, replaced: Data) => unknown
  placeholder?: string
  /** A text below the field. It shows only while the field can be changed. */
  hint?: string | Follows<C, string>
  /**
   * The greatest number of characters, in a field for a number the greatest number of digits; by default 100. A copied text is
   * shortened to it, but a copied number stays whole and is refused.
   */
  max?: number
  /** The limits for a password that the phone makes up, in the format of the HTML attribute `passwordrules`. */
  passwordRules?: string
  /** The words on a button beside the field. */
  button?: string | ((data: Data<C>) => string)
  /** Runs after a tap on the button, or on a field of the kind `tapped`. `tell` shows the person what they are waiting for. */
  tap?: (data: Data<C>, at: At, tell: Tell) => unknown
  /**
   * The fields for a region's codes and names, in this order: province code, province name, city code, city name, district code,
   * district name. If `parts` is not set, only the region's text is saved.
   */
  parts?: C[]
  /** The first and last day that people can choose. If this is set, they choose the day on a calendar. */
  between?: () => [from: Date, to: Date]
  /** Whether the saved value is loaded. By default, it is loaded unless it is empty. */
  take?: (saved: Data, at: At) => boolean
  /**
   * If set, the value or the table's rows are not saved while the field is hidden. They come back when the field is shown again.
   * A function can decide whether this applies.
   */
  dropHidden?: true | Test<C>
  /** A table can have `when`, `lock` and `must` like any field. If the table is required, it needs at least one row. */
  table?: Table
}

export type Kind =
  | 'text'
  | 'number' // keyboard with a point
  | 'amount' // a number in 万元, so "50万" means 50
  | 'digits'
  | 'lines'
  | 'idcard' // keyboard with an X
  | 'username' // stays as typed, even if it looks like an identity number
  | 'password'
  | 'captcha' // with the picture beside it
  | 'code' // from a text message; the phone offers to fill it in
  | 'select'
  | 'tree' // a list with several levels
  | 'radio'
  | 'checks'
  | 'switch' // its list has two values: the first for off, the second for on
  | 'date'
  | 'monthday'
  | 'region' // province, city, district
  | 'address' // down to the street
  | 'domicile' // an address in which people can't change a district that is already filled in
  | 'tapped' // filled only by its own `tap`
  | 'locked'

/**
 * The options of a field: a dictionary's code, a dictionary's code with more arguments, fixed items, or a function. If the
 * function has no items yet, it can return a text that says why.
 */
export type List<C extends string = string> =
  | string
  | { code: string; all?: true; parentCode?: string; note?: string }
  | readonly Item[]
  | Follows<C, readonly Item[] | string | Promise<readonly Item[]>>
export type Item = DictItem

/** The rows of a table are edited one at a time. The editor works on a copy of the row. */
export interface Table<C extends string = string> {
  /** The editor's title. */
  title: string
  fields: Fields<C>
  /** The fields that a row's card shows; by default, all with a label. */
  columns?: NoInfer<C>[]
  /** Whether people can add a row. If the result is a text, they can't, and the text is shown when they try. */
  add?: (at: At) => boolean | string
  /** Whether people can delete rows. If the result is a text, it is a question that they must confirm first. */
  remove?: (at: At) => boolean | string
  /** Runs after a tap on "确认", before the fields are checked. This function can refuse the row or change it. */
  accept?: Check<NoInfer<C>>
  /** Checks the whole row after its fields have been checked. */
  verify?: Check<NoInfer<C>>
  /** Whether people can change rows. If the result is a text, they can't, and the text is shown when they try. */
  change?: (at: At) => boolean | string
  /**
   * A table inside a row is saved as JSON text. `asText` maps the names in that text to field codes. If `asText` is not set, the
   * text contains whole rows.
   */
  asText?: Record<string, NoInfer<C>>
}

type Together<C extends string> = Follows<C, [field: C, words: string] | string | false | void>
/**
 * A check of several values. If there is a fault, the check returns the message, and the field if there is one. If the check has
 * already told the person about the fault, it returns `true`, or the field with an empty message.
 */
export type Check<C extends string = string> = Follows<C, Refusal<C> | Promise<Refusal<C>>>
export type Refusal<C extends string = string> = [field: C, words: string] | string | boolean | void

/**
 * A rule for one value. Empty values are not passed to rules. The rule returns `true` if the value is right. If not, the message
 * is the field's label followed by `fault`, which is "不正确" by default.
 */
export type Rule<C extends string = string> = ((value: string, data: Data<C>, at: At) => boolean) & { fault?: string }

export type Data<C extends string = string> = { [K in C]: string }
/** A function that works something out from the values. */
type Follows<C extends string, Result> = (data: Data<C>, at: At) => Result
type Test<C extends string = string> = Follows<C, boolean>

/** Everything that a definition's functions can use besides the values themselves. */
export interface At extends Tables {
  otherInfo: OtherInfo
  operation: FormMode
  /** Whether the deployment uses the smart-approval mode. */
  smart: boolean
  /** The application's current basic information. */
  basic: Data
  /** In a table row: `form` has the values of the form around the table, and `otherRows` has the other rows of the table. */
  form: Data
  otherRows: ZoneRow[]
  /**
   * The values before the edit: in a row's editor the stored values of the row, in a form the values with which it was opened. The
   * unsaved changes of a restored form aren't among them. For a new row, this is `undefined`. Each time an editor opens, this is a
   * new object.
   */
  before?: Data
  /** In a container and in its forms: all forms of the container, by their codes. */
  forms: Record<string, FormHandle>
  /** The text of a code in a field's list. If the code is not in the list, the text is empty. */
  label: (field: string, code: string) => string
  /** The code of a text in a field's list. If the text is not in the list, the code is empty. */
  codeOf: (field: string, text: string) => string
  /**
   * Returns the code if it is in the field's list, otherwise an empty text. If the list is still loading or failed to load, the code
   * is returned unchecked.
   */
  codeInList: (field: string, code: string) => string
}

interface Tables {
  /**
   * The rows of a table, without deleted rows. If the table is hidden and therefore not saved, there are no rows. In a container,
   * this also finds the tables of the other forms. If a form is opened on its own, those tables have no rows.
   */
  rows: (table: string) => ZoneRow[]
  /** Fills a table with rows made from other data. */
  fill: (table: string, rows: Partial<ZoneRow>[]) => void
}

/** The parts of a form that its container uses. */
export interface FormHandle extends Tables {
  def: FormDef
  /** The record with which the form was opened. */
  model: FormRecord
  data: Data
  detailDisabled: boolean
  /** The answers in the form: first a list for the form's own fields with a label, then a list for each table row. */
  answers: string[][]
  /** Rows that were left half-way. */
  unconfirmedRows?: object
  /** Replaces all values with those of another record. An empty record resets the form. */
  restart: (record: FormRecord) => Promise<void>
}

/** The answers to a yes-or-no question. */
export const yesNo: readonly Item[] = [
  { value: '1', text: '是' },
  { value: '0', text: '否' },
]
export const agreeOrNot: readonly Item[] = [
  { value: '1', text: '同意' },
  { value: '0', text: '不同意' },
]

/**
 * Fields that several forms share. Each form spreads them into its own fields. Without `NoInfer`, TypeScript would no longer
 * check the codes in such a form.
 */
export type SharedFields<C extends string> = { [K in NoInfer<C>]: Omit<Field, 'parts'> }

/** TypeScript learns the field codes only from the keys. So a misspelt code in any other place does not compile. */
type Fields<C extends string> = { [K in C]?: Field<NoInfer<C>> }

// These functions return the definition unchanged. They only let TypeScript check its codes.
export const defineForm = <C extends string, F extends string>(def: FormDef<C, F>) => def as unknown as FormOf<C>
export const defineTable = <C extends string>(def: Table<C>) => def as unknown as Table
