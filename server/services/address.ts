import type { World } from '../world.ts'

/** A request for something other than an operation, such as a file, a part of the map or the recognition of a card. */
interface Visit {
  world: World
  url: URL
  /** The body of the request. Empty if nothing was posted. */
  body: string
  /** The same body, read as form fields and files. */
  form: () => Promise<FormData>
}
interface Found {
  type: string
  body: string | Buffer
}
/** Answers a request. `undefined` means that there is nothing at the address. */
export type Address = (visit: Visit) => Found | undefined | Promise<Found | undefined>

export const json = (value: unknown): Found => ({ type: 'application/json', body: JSON.stringify(value) })
