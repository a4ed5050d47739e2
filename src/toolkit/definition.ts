import type { DictItem } from '@/app/operations/dictionaries'
import type { Tell } from '@/platform/ask'
import type { FormRecord, OtherInfo, ZoneRow } from './records'

/**
 * A form as its author writes it. A form has sections, a section has fields, and a field may be a table.
 * A container is a form whose sections hold whole forms.
 *
 * Functions decide which fields show, are required or are locked. They get the form's values, and its surroundings in `at`.
 */
export interface FormDef<C extends string = string, F extends string = string> {
  title?: string
  sections: Section<C, F>[]
  /** Worked-out values that the saved record holds beside the fields, by their names in the record. */
  saved?: Record<string, Follows<NoInfer<C>, unknown>>
  /** Fills a new form. */
  prefill?: Follows<NoInfer<C>, unknown>
  /** Runs after a saved record has been loaded; in a container, after the forms inside it have been loaded too. */
  loaded?: Follows<NoInfer<C>, unknown>
  /**
   * One or more checks that look at several values together. They answer at once, so that their faults stand beside the fields
   * like any other.
   */
  verify?: Together<NoInfer<C>> | Together<NoInfer<C>>[]
  /** A check that asks the server or the person. It runs only if nothing else is wrong. */
  lastly?: Check<NoInfer<C>>
  /** Whether a mode locks the form; by default, 3 and 4 do. */
  locked?: (operation: FormMode) => boolean
  /** In a container: runs after the person has changed something in one of its forms. */
  onFormChange?: (form: string, at: At) => unknown
  /** In a container: the form with the application's basic information. */
  basic?: NoInfer<F>
  /** In a container: the forms that are checked, in this order; by default, all that show. */
  check?: (at: At) => readonly NoInfer<F>[]
}

/** A definition that still knows its codes, so that a page can't misspell one either. */
export type FormOf<C extends string> = FormDef & { codes?: C }

/** How a form was opened: 1 as a new one, 2 as a draft, 3 or 4 read-only. */
export type FormMode = 1 | 2 | 3 | 4

/** A section with a title folds. */
export interface Section<C extends string = string, F extends string = string> {
  title?: string
  /** Whether the section is unfolded at first. A function decides this once the form is loaded. */
  open?: boolean | Test<NoInfer<C>>
  when?: Test<NoInfer<C>>
  /** A text above the fields. It shows only while the form can be changed. */
  note?: string | Follows<NoInfer<C>, string>
  fields?: Fields<C>
  forms?: { [K in F]?: Son }
}

/** A form inside a container. It is loaded and saved also while it doesn't show. */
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
  /** A field without a label is loaded and saved, but never shown. With an empty label, it belongs to the label above. */
  label?: string
  /** By default `select` for a field with a list, and `text` for any other. */
  kind?: Kind | ((at: At) => Kind)
  list?: List<C>
  /** Whether the field is required. A text replaces "…不能为空"; if it begins with "请", it also stands in the empty field. */
  must?: boolean | string | Follows<C, boolean | string>
  /** The rules that a value has to pass. In a pair, the rule has a message of its own. */
  checks?: (Rule<C> | [rule: Rule<C>, words: string | ((value: string) => string)])[]
  /** The value that a new form or row starts with. */
  start?: string | ((at: At) => string)
  /** A value that nobody enters: a constant, or worked out from others. While it is `undefined`, the field can be filled in. */
  fixed?: string | Follows<C, string | undefined>
  when?: Test<C>
  lock?: Test<C>
  /** The field's name in the saved record, if it differs from the field's code. */
  savedAs?: string
  /** The value is neither saved nor loaded. */
  screenOnly?: true
  /** Runs after the person has changed the value, or the rows of a table. If it fails, the field gets its old value back. */
  onChange?: Follows<C, unknown>
  placeholder?: string
  /** A text below the field. It shows only while the field can be changed. */
  hint?: string | Follows<C, string>
  /** The greatest number of characters; by default 100. */
  max?: number
  /** The words on a button beside the field. */
  button?: string | ((data: Data<C>) => string)
  /** Runs after a tap on the button, or on a field of the kind `tapped`. `tell` shows the person what they are waiting for. */
  tap?: (data: Data<C>, at: At, tell: Tell) => unknown
  /**
   * The fields for a region's codes and names: province, its name, city, its name, district, its name. Without them, only the
   * region's text is saved.
   */
  parts?: C[]
  /** The first and last day that may be chosen. The picker is then a calendar. */
  between?: () => [from: Date, to: Date]
  /** Whether the saved value is loaded; by default, if it is not empty. */
  take?: (saved: Data, at: At) => boolean
  /**
   * While the field doesn't show, its value or its table's rows are not saved. They come back as soon as the field shows again.
   * A function can say when this holds.
   */
  dropHidden?: true | Test<C>
  /** A table may have `when`, `lock` and `must` like any field. If it is required, it needs at least one row. */
  table?: Table
}

export type Kind =
  | 'text'
  | 'number' // keyboard with a point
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
  | 'switch' // its list holds the value for off, then for on
  | 'date'
  | 'monthday'
  | 'region' // province, city, district
  | 'address' // down to the street
  | 'domicile' // an address whose district can't be changed once it is filled in
  | 'tapped' // filled only by its own `tap`
  | 'locked'

/**
 * A list of options: a dictionary by its code, a dictionary with further selectors, fixed items, or a function of the values.
 * The function may give a text instead, which says why there are no items yet.
 */
export type List<C extends string = string> =
  | string
  | { code: string; all?: true; parentCode?: string; note?: string }
  | readonly Item[]
  | Follows<C, readonly Item[] | string | Promise<readonly Item[]>>
export type Item = DictItem

/** A table's rows are edited one by one, each on a copy. */
export interface Table<C extends string = string> {
  /** The editor's title. */
  title: string
  fields: Fields<C>
  /** The fields that a row's card shows; by default, all with a label. */
  columns?: NoInfer<C>[]
  /** Whether a row may be added. A text forbids it, and is shown to a person who tries. */
  add?: (at: At) => boolean | string
  /** Whether rows may be deleted. A text is a question that the person has to confirm first. */
  remove?: (at: At) => boolean | string
  /** Runs after a tap on "确认", before the checks of the fields. It may refuse the row or change it. */
  accept?: Check<NoInfer<C>>
  /** Checks of the whole row, after those of its fields. */
  verify?: Check<NoInfer<C>>
  /** Whether rows may be changed. A text forbids it, and is shown to a person who tries. */
  change?: (at: At) => boolean | string
  /**
   * A table inside a row is saved as JSON text. These are the names in that text, each with the field that it stands for.
   * Without them, the text holds whole rows.
   */
  asText?: Record<string, NoInfer<C>>
}

type Together<C extends string> = Follows<C, [field: C, words: string] | string | false | void>
/** A check of several values. It gives the fault and its field, or `true` if the person has been told already. */
export type Check<C extends string = string> = Follows<C, Refusal<C> | Promise<Refusal<C>>>
export type Refusal<C extends string = string> = [field: C, words: string] | string | boolean | void

/**
 * A rule for one value, which is never empty. It gives `true` if the value is right. If not, the message is the field's label
 * followed by `fault`, which is "不正确" by default.
 */
export type Rule<C extends string = string> = ((value: string, data: Data<C>, at: At) => boolean) & { fault?: string }

export type Data<C extends string = string> = { [K in C]: string }
/** A function that works something out from the values. */
type Follows<C extends string, Result> = (data: Data<C>, at: At) => Result
type Test<C extends string = string> = Follows<C, boolean>

/** The surroundings of the values, for the functions of a definition. */
export interface At extends Tables {
  otherInfo: OtherInfo
  operation: FormMode
  /** The smart-approval mode of the deployment. */
  smart: boolean
  /** The application's basic information as it stands now. */
  basic: Data
  /** In a row: the values of the form around the table, and the table's other rows. */
  form: Data
  otherRows: ZoneRow[]
  /** In a container and in its forms: all forms of the container, by their codes. */
  forms: Record<string, FormHandle>
  /** A code's text in the list of a field; empty if the list lacks the code. */
  label: (field: string, code: string) => string
  /** The code, or an empty text if the field's list lacks it. If the list failed to load, nobody can tell, so the code stays. */
  codeInList: (field: string, code: string) => string
}

interface Tables {
  /**
   * The rows of a table. Deleted rows are left out, and so are rows that are not saved because their table doesn't show.
   * In a container, this also reads the tables of the other forms. A form on its own gets no rows for them.
   */
  rows: (table: string) => ZoneRow[]
  /** Fills a table with rows made from other data. */
  fill: (table: string, rows: Partial<ZoneRow>[]) => void
}

/** A form as the container around it uses it. */
export interface FormHandle extends Tables {
  def: FormDef
  data: Data
  detailDisabled: boolean
  /** The answers in the form: one list for its own fields with a label, then one for each row. */
  answers: string[][]
  /** Rows that were left half-way. */
  unconfirmedRows?: object
  /** Begins anew with another record, or empty. */
  restart: (record: FormRecord) => Promise<void>
}

/** The answers to a plain question. */
export const yesNo: readonly Item[] = [
  { value: '1', text: '是' },
  { value: '0', text: '否' },
]
export const agreeOrNot: readonly Item[] = [
  { value: '1', text: '同意' },
  { value: '0', text: '不同意' },
]

/**
 * Fields written once for many forms, which spread them among their own. Without `NoInfer` such a form would no longer be
 * checked for its codes.
 */
export type SharedFields<C extends string> = { [K in NoInfer<C>]: Omit<Field, 'parts'> }

/** Codes are inferred from the keys alone, so a misspelt one anywhere else does not compile. */
type Fields<C extends string> = { [K in C]?: Field<NoInfer<C>> }

// Codes are checked here; afterwards a definition is plain data.
export const defineForm = <C extends string, F extends string>(def: FormDef<C, F>) => def as unknown as FormOf<C>
export const defineTable = <C extends string>(def: Table<C>) => def as unknown as Table
