import type { DictItem } from '../app/operations/sc'
import type { OtherInfo, ZoneRow } from './records'

/**
 * What the author of a form writes. A form has sections, a section has fields, a field may be a table;
 * `when` decides whether a section or a field shows and is checked. A container's sections may hold whole forms.
 * Every function gets the values and `at`, the surroundings.
 */
export type Data<C extends string = string> = { [K in C]: string }

export interface At {
  otherInfo: OtherInfo
  operation: number
  /** The smart-approval mode of the deployment. */
  smart: boolean
  /** The application's basic information as it stands now. */
  basic: Data
  /** In a row: the values of the form around the table. */
  form: Data
  /** In a row: the table's other rows. */
  rows: ZoneRow[]
  /** In a row: how it was when its editor opened; nothing for a new one. */
  was?: ZoneRow
  /** The rows of one of the form's tables, without deleted ones. */
  table: (code: string) => ZoneRow[]
  /** Fills one of the form's tables with rows made from other data. */
  fill: (code: string, rows: Partial<ZoneRow>[]) => void
  /** In a container: the forms that it holds. */
  forms: Record<string, FormHandle>
  /** A code's text in a field's list; empty when it is not there. */
  label: (field: string, code: string) => string
  /** The code when its list holds it, or when the list never came: then nobody can tell. */
  known: (field: string, code: string) => string
}

export type Test<C extends string> = (data: Data<C>, at: At) => boolean

export type Item = DictItem
/** A dictionary by its code, or with selectors; a fixed list; a list that follows from the values or is fetched. */
export type List<C extends string = string> =
  | string
  | { code: string; parentCode?: string; all?: true; fresh?: true }
  | readonly Item[]
  | ((data: Data<C>, at: At) => readonly Item[] | Promise<readonly Item[]>)

export type Kind =
  | 'text'
  | 'number' // number keyboard with a point
  | 'digits'
  | 'lines'
  | 'idcard' // keyboard with an X
  | 'password'
  | 'captcha' // with the picture beside it
  | 'select'
  | 'radio'
  | 'checks'
  | 'switch' // its list holds the value for off, then for on
  | 'date'
  | 'monthday'
  | 'region' // province, city, district
  | 'address' // down to the street
  | 'locked'

export interface Field<C extends string = string> {
  /** Without a label the field is only carried: loaded and saved, never shown. A blank one goes on under the label above. */
  label?: string
  kind?: Kind | ((at: At) => Kind)
  /** Required, with a message of its own if the usual one doesn't serve. */
  must?: boolean | string | ((data: Data<C>, at: At) => boolean | string)
  /** The value that a new form or row starts with. */
  start?: string
  /** A value that follows from others, or that nobody may change; while it gives nothing, the field is free. */
  fixed?: string | ((data: Data<C>, at: At) => string | undefined)
  when?: Test<C>
  lock?: Test<C>
  /** A value that is not shown is not saved either. */
  dropHidden?: true
  list?: List<C>
  /** An empty value passes. */
  checks?: [test: (value: string, data: Data<C>, at: At) => boolean, message: string | ((value: string) => string)][]
  /** A region's codes and names: province, its name, city, its name, district, its name. */
  parts?: C[]
  /** An address that is filled in keeps this many of its leading levels. */
  keepLevels?: number
  /** Earliest and latest day that may be chosen. */
  between?: () => [from: Date, to: Date]
  /** What a tap does in place of opening the kind's picker; when it answers true, the picker opens all the same. */
  tap?: (data: Data<C>, at: At) => unknown
  /** An icon beside the field takes a choice back. */
  clearable?: true
  placeholder?: string
  hint?: string | ((data: Data<C>) => string)
  /** Carried fields that get their values with this one: what is wrong with them shows here. */
  carries?: C[]
  max?: number
  /** A button beside the field; its work may say what it is doing. */
  button?: {
    text: string | ((data: Data<C>) => string)
    when?: Test<C>
    tap: (data: Data<C>, at: At, tell: (text: string) => void) => unknown
  }
  /** Runs after the person's own choice or input, never while loading; a choice may also be the one before. */
  chosen?: (data: Data<C>, at: At, before: string) => unknown
  /** Whether a saved value is loaded; usually when it is not empty. */
  take?: 'always' | ((saved: Data, at: At) => boolean)
  table?: Table
}

/** The one type trick: codes are learnt from the keys alone, so a misspelt one anywhere else is an error. */
export type Fields<C extends string> = { [K in C]?: Field<NoInfer<C>> }

type Refused = string | false | undefined | void

export interface Table<C extends string = string> {
  /** The editor's title. */
  title: string
  fields: Fields<C>
  /** The fields that a row's card shows; without it, every field with a label. */
  columns?: NoInfer<C>[]
  /** What may be done with the rows. Without a test, all of it while the form is open for changes. */
  add?: (at: At) => boolean
  remove?: (at: At) => boolean
  /** Why there can be no further row; the button that adds one stays and says so. */
  full?: (at: At) => string | undefined
  /** Asked before a row is deleted. */
  removeQuestion?: string
  /** The word on the button that opens a row's editor. */
  changeWord?: string
  /** Runs when the editor has opened on a row or a new one. */
  opened?: (row: Data<NoInfer<C>>, at: At) => unknown
  /** Runs at "确认", before the fields' own checks. Words refuse the row; false does too, having said why itself. */
  accept?: (row: Data<NoInfer<C>>, at: At) => Refused | Promise<Refused>
  /** Runs after the fields' own checks: what only the server can tell. It refuses like `accept`. */
  verified?: (row: Data<NoInfer<C>>, at: At) => Refused | Promise<Refused>
  /** Runs after a row was stored or deleted, on the form around the table. */
  changed?: (data: Data, at: At) => unknown
  /** Rows kept as JSON text in a field of the row around them: name in the text to field. */
  asText?: Record<string, NoInfer<C>>
}

export interface Section<C extends string = string> {
  title?: string
  /** Open at start; a section with a title can be folded. */
  open?: boolean
  when?: Test<NoInfer<C>>
  /** Checked although it does not show. */
  checkHidden?: true
  note?: string
  fields?: Fields<C>
  forms?: Record<string, Son>
}

/** A form inside a container. All of them are loaded and collected, also those that don't show. */
export interface Son {
  form: FormDef
  title?: string
  open?: boolean
  when?: (at: At) => boolean
  /** Checked before a submit. */
  checked?: boolean | ((at: At) => boolean)
  operation?: number
  /** The person's choice in one of its fields may change other forms; loading never runs this. */
  heard?: Record<string, (value: string, at: At) => unknown>
}

/** What a container may do with the forms that it holds. */
export interface FormHandle {
  data: Data
  detailDisabled: boolean
  empty: (table: string) => void
}

/** Where something is wrong, and what to say. */
type Found<C extends string> = [field: C, words: string] | undefined

type Saved<C extends string> = C | [name: string, from: C | ((data: Data<C>, at: At) => unknown)]

export interface FormDef<C extends string = string> {
  title?: string
  sections: Section<C>[]
  /** The saved record's keys where they differ from the fields as written: order, names, computed values. */
  saved?: Saved<NoInfer<C>>[]
  /** Fills a new form. */
  prefill?: (data: Data<NoInfer<C>>, at: At) => unknown
  /** Runs after saved data was taken. */
  loaded?: (data: Data<NoInfer<C>>, at: At) => unknown
  /** Checks of the whole form, after its sections: the first fault. */
  verify?: (data: Data<NoInfer<C>>, at: At) => Found<NoInfer<C>> | Promise<Found<NoInfer<C>>>
  /** The operations that lock the form; usually 3 and 4. */
  locked?: (operation: number) => boolean
  /** In a container: the form with the application's basic information. */
  basic?: string
  /** In a container: orders that differ from the order on the screen. */
  collect?: string[]
  check?: string[]
}

/** The answers to a plain question. */
export const yesNo: readonly Item[] = [
  { value: '1', text: '是' },
  { value: '0', text: '否' },
]

// Codes are checked here; afterwards a definition is plain data.
export const defineForm = <C extends string>(def: FormDef<C>) => def as unknown as FormDef
export const defineTable = <C extends string>(def: Table<C>) => def as unknown as Table
