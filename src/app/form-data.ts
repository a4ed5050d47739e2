/**
 * Saved form data of one application: the main record by the top form's id, and the records of its forms.
 * It is loaded as plain JSON and sent in the dispatcher's own form for structured values.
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

/** What a form has collected, as the server takes it. */
export function dataSplicing(formId: string, formDataId: string, { sonData = {}, ...main }: Values) {
  const sons = Object.entries(sonData as Record<string, Values>).map(([code, values]) => [code, record(values)])
  return keyed({
    M: keyed({ [formId]: record({ ...main, formDataId }) }),
    S: keyed(Object.fromEntries(sons)),
    formDataId,
  })
}
