import type { DictItem } from '@/app/operations/dictionaries'
import type { Tell } from '@/platform/ask'
import type { FormRecord, OtherInfo, ZoneRow } from './records'

/**
 * What the author of a form writes. A form has sections, a section has fields, a field may be a table;
 * a container's sections hold whole forms. What shows, is required or locked follows from the values:
 * functions get them, and `at` with what surrounds them.
 */
export interface FormDef<C extends string = string, F extends string = string> {
  title?: string
  sections: Section<C, F>[]
  /** What the saved record holds beside the fields: worked-out values by their names there. */
  saved?: Record<string, Follows<NoInfer<C>, unknown>>
  /** Fills a new form. */
  prefill?: Follows<NoInfer<C>, unknown>
  /** Runs after a saved form has been taken, in a container with the forms inside it. */
  loaded?: Follows<NoInfer<C>, unknown>
  /** What several values say together, in one check or several. It stands beside its field like any other fault, so it answers at once. */
  verify?: Together<NoInfer<C>> | Together<NoInfer<C>>[]
  /** A check that asks the server or speaks itself: only when nothing else is wrong. */
  lastly?: Check<NoInfer<C>>
  /** The modes that lock the form; usually 3 and 4. */
  locked?: (operation: FormMode) => boolean
  /** In a container: the person has changed something in one of its forms. */
  onFormChange?: (form: string, at: At) => unknown
  /** In a container: the form with the application's basic information. */
  basic?: NoInfer<F>
  /** In a container: the forms that are checked, in their order; usually all that show. */
  check?: (at: At) => readonly NoInfer<F>[]
}

/** A definition that still knows its codes, so that a page can't misspell one either. */
export type FormOf<C extends string> = FormDef & { codes?: C }

/** How a form was opened: 1 a new one, 2 a draft, 3 to be looked at alone; 4 is as good as 3. */
export type FormMode = 1 | 2 | 3 | 4

/** A section with a title folds. */
export interface Section<C extends string = string, F extends string = string> {
  title?: string
  /** Unfolded at start; a test decides it once the form is loaded. */
  open?: boolean | Test<NoInfer<C>>
  when?: Test<NoInfer<C>>
  /** Stands above the fields while they are open for changes. */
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
  /** The person's changes to its fields that matter to other forms, by field. */
  onFieldChange?: Record<string, (value: string, at: At) => unknown>
}

export interface Field<C extends string = string> {
  /** Without a label the field is only carried: loaded and saved, never shown. An empty one goes on under the label above. */
  label?: string
  /** Usually a select where there is a list, else a text. */
  kind?: Kind | ((at: At) => Kind)
  list?: List<C>
  /** Required. Words take the place of "…不能为空"; those that ask ("请…") also stand in the empty field. */
  must?: boolean | string | Follows<C, boolean | string>
  /** What a value has to pass: a rule by its name, or with words of its own. */
  checks?: (Rule<C> | [rule: Rule<C>, words: string | ((value: string) => string)])[]
  /** The value that a new form or row starts with. */
  start?: string | ((at: At) => string)
  /** A value that nobody enters: a constant, or what follows from others. While it gives nothing, the field is free. */
  fixed?: string | Follows<C, string | undefined>
  when?: Test<C>
  lock?: Test<C>
  /** Its name in the saved record, where that is another one. */
  savedAs?: string
  /** Lives on the screen alone: neither saved nor loaded. */
  screenOnly?: true
  /** Runs after the person has changed the value, or the rows of a table. When it fails, the value is the old one again. */
  onChange?: Follows<C, unknown>
  placeholder?: string
  /** Stands below the field while it is open for changes. */
  hint?: string | Follows<C, string>
  /** The most characters; usually 100. */
  max?: number
  /** The words on a button beside the field. */
  button?: string | ((data: Data<C>) => string)
  /** What the button does; `tell` says what the person waits for. */
  tap?: (data: Data<C>, at: At, tell: Tell) => unknown
  /** A region's codes and names: province, its name, city, its name, district, its name. Without them only its text is kept. */
  parts?: C[]
  /** The days that may be chosen, on a calendar. */
  between?: () => [from: Date, to: Date]
  /** Whether a saved value is taken; usually when it is not empty. */
  take?: (saved: Data, at: At) => boolean
  /** What doesn't show is not saved either; of a table, its rows. They are back as soon as it shows again. A test says when that holds. */
  dropHidden?: true | Test<C>
  /** A table may have `when`, `lock` and `must` like any field: required means at least one row. */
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
  | 'code' // out of a text message, which the phone offers to fill in
  | 'select'
  | 'tree' // a list whose items lie below each other
  | 'radio'
  | 'checks'
  | 'switch' // its list holds the value for off, then for on
  | 'date'
  | 'monthday'
  | 'region' // province, city, district
  | 'address' // down to the street
  | 'domicile' // an address whose district stays once it is filled in
  | 'tapped' // filled by its own `tap` alone
  | 'locked'

/** A dictionary by its code, or with all its levels; fixed items; items that follow from the values, or words why there are none yet. */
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
  /** The fields that a row's card shows; usually all with a label. */
  columns?: NoInfer<C>[]
  /** Whether a row may be added. Words are said in its place. */
  add?: (at: At) => boolean | string
  /** Whether rows may be deleted. Words are asked first. */
  remove?: (at: At) => boolean | string
  /** Runs at "确认" before the checks of the fields: refuses the row, or changes it. */
  accept?: Check<NoInfer<C>>
  /** Checks of the whole row, after those of its fields. */
  verify?: Check<NoInfer<C>>
  /** Whether rows may be changed. Words are said in its place. */
  change?: (at: At) => boolean | string
  /** A table inside a row is saved as JSON text: its names there, and the fields that they stand for. Without them whole rows. */
  asText?: Record<string, NoInfer<C>>
}

type Together<C extends string> = Follows<C, [field: C, words: string] | string | false | void>
/** A check of several values says what is wrong, and in which field; true when the person has been told already. */
export type Check<C extends string = string> = Follows<C, Refusal<C> | Promise<Refusal<C>>>
export type Refusal<C extends string = string> = [field: C, words: string] | string | boolean | void

/** A rule for one value answers true for a pass; an empty value never gets here. What it finds is said after the field's label: `fault`, usually "不正确". */
export type Rule<C extends string = string> = ((value: string, data: Data<C>, at: At) => boolean) & { fault?: string }

export type Data<C extends string = string> = { [K in C]: string }
/** What follows from the values. */
type Follows<C extends string, Result> = (data: Data<C>, at: At) => Result
type Test<C extends string = string> = Follows<C, boolean>

/** What surrounds the values. */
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
  /** In a container and in its forms: all of these by their codes. */
  forms: Record<string, FormHandle>
  /** A code's text in the list of a field; empty when it is not there. */
  label: (field: string, code: string) => string
  /** The code if the field's list holds it, or never came: then nobody can tell. */
  codeInList: (field: string, code: string) => string
}

interface Tables {
  /**
   * The rows of a table, without deleted ones and without those that are not saved. In a container also the tables of the
   * forms beside this one; none when the form stands alone.
   */
  rows: (table: string) => ZoneRow[]
  /** Fills a table with rows made from other data. */
  fill: (table: string, rows: Partial<ZoneRow>[]) => void
}

/** What a container may do with one of its forms. */
export interface FormHandle extends Tables {
  def: FormDef
  data: Data
  detailDisabled: boolean
  /** What has been answered: the form's own fields with a label, then those of each row. */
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

/** Fields written once for many forms, which spread them among their own. Without `NoInfer` such a form would no longer be checked for its codes. */
export type SharedFields<C extends string> = { [K in NoInfer<C>]: Omit<Field, 'parts'> }

/** Codes are learnt from the keys alone: a misspelt one anywhere else does not compile. */
type Fields<C extends string> = { [K in C]?: Field<NoInfer<C>> }

// Codes are checked here; afterwards a definition is plain data.
export const defineForm = <C extends string, F extends string>(def: FormDef<C, F>) => def as unknown as FormOf<C>
export const defineTable = <C extends string>(def: Table<C>) => def as unknown as Table
