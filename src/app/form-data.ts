/**
 * The saved form data of one application. `M` has the record of the top form, under that form's id. `S` has the records of the
 * forms inside the top form. The data is loaded as plain JSON, but sent in the server's own format for structured values.
 */
export interface FormData {
  formDataId: string
  M: Record<string, Record<string, unknown>>
  S?: Record<string, Record<string, unknown>>
}

type Values = Record<string, unknown>

const keyed = (map: Values) => ({ javaClass: 'HashMap', map })
const list = (entries: unknown[]) => ({ javaClass: 'ArrayList', list: entries })

const isTable = (value: unknown): value is { zoneData: Values[] } =>
  typeof value === 'object' && value !== null && Array.isArray((value as { zoneData?: unknown }).zoneData)

const sent = (value: unknown) =>
  isTable(value) ? keyed({ pageInfo: keyed({ isPaging: 'false' }), zoneData: list(value.zoneData.map(keyed)) }) : value

const record = (values: Values) => keyed(Object.fromEntries(Object.entries(values).map(([name, value]) => [name, sent(value)])))

/** The collected values of a form in the server's format. */
export function dataSplicing(formId: string, formDataId: string, { sonData = {}, ...main }: Values) {
  const sons = Object.entries(sonData as Record<string, Values>).map(([code, values]) => [code, record(values)])
  return keyed({
    M: keyed({ [formId]: record({ ...main, formDataId }) }),
    S: keyed(Object.fromEntries(sons)),
    formDataId,
  })
}
