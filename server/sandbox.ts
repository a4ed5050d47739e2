import { createWorld, type Next, type World } from './world.ts'

/** The control page's questions and orders: what it shows and sets for people, and as JSON for tests. */
export type Control = (world: World, body: Record<string, unknown>) => unknown

export const controls: Record<string, Control> = {
  'GET /sandbox/messages': (world) => world.messages,
  'GET /sandbox/people': (world) =>
    world.accounts.map(({ userId, kind, groupId, record }) => ({ userId, kind, groupId, name: record.ORGAN_NAME ?? record.CONTACTOR, mobile: record.MOBILE_NO })),
  'GET /sandbox/settings': (world) => world.settings,
  'POST /sandbox/settings': (world, body) => Object.assign(world.settings, body),
  'POST /sandbox/next': (world, body) => {
    world.next.push(body as unknown as Next)
    return body
  },
  'POST /sandbox/version': (world, body) => {
    world.version = body.version ? (body as { version: string; note: string }) : undefined
    return body
  },
  'POST /sandbox/reset': (world) => Object.assign(world, createWorld()) && { reset: true },
}
