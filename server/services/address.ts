import type { World } from '../world.ts'

/** Somebody asks for an address that is no operation of the dispatcher: files, pictures, maps, recognition. */
interface Visit {
  world: World
  url: URL
  /** What was posted; empty for a plain look. */
  body: string
  /** The same as form fields and files. */
  form: () => Promise<FormData>
}
interface Found {
  type: string
  body: string | Buffer
}
/** Without an answer there is nothing at that address. */
export type Address = (visit: Visit) => Found | undefined | Promise<Found | undefined>

export const json = (value: unknown): Found => ({ type: 'application/json', body: JSON.stringify(value) })
