import { bringMissing } from './materials.ts'
import { orderApplication } from './office.ts'
import { everybody } from './pictures/cards.ts'
import { drawFace } from './pictures/portraits.ts'
import { applyNo, matterOf } from './progress.ts'
import { isBarred } from './restrictions.ts'
import { dataUrl, sameNumber } from './values.ts'
import { orderChat } from './services/chat.ts'
import { createWorld, type Next, type World } from './world.ts'

/** Answers a request of the control page. Tests send the same requests. */
type Control = (world: World, body: Record<string, unknown>) => unknown

/** Persons of names and applications who still have to verify face and signature in the outside identity service. */
const waiting = ({ names, applications }: World) =>
  [...names.flatMap(({ persons }) => persons), ...applications.flatMap(({ parties }) => parties)].filter(({ verified }) => !verified)

export const controls: Record<string, Control> = {
  'GET /sandbox/messages': (world) => world.messages,
  'GET /sandbox/people': (world) =>
    world.accounts.map(({ userId, kind, groupId, record }) => ({
      userId,
      kind,
      groupId,
      name: record.ORGAN_NAME ?? record.CONTACTOR,
      mobile: record.MOBILE_NO,
      number: record.CREDIT_CODE ?? record.IDCARD_NO,
      legalPerson: record.LEGAL_PERSON,
      legalNumber: record.LEGAL_PERSON && record.IDCARD_NO,
    })),
  /** Sample faces for people without a camera. */
  'GET /sandbox/faces': (world) => [...everybody(world)].map(([number, name]) => ({ name, number, picture: dataUrl(drawFace(number)) })),
  /** People whose sample card the app offers. An account that is opened with the card of a barred person could do nothing. */
  'GET /sandbox/cards': (world) =>
    [...everybody(world)].filter(([number]) => !isBarred(number)).map(([number, name]) => ({ name, number })),
  'GET /sandbox/applications': (world) =>
    world.applications.map((one) => ({
      ...one,
      services: world.services.get(one.serialNo) ?? [],
      matter: matterOf(one),
      applyNo: applyNo(world, one),
    })),
  'POST /sandbox/applications'(world, order) {
    const ordered = orderApplication(world, order)
    if ('infoflowId' in ordered) bringMissing(world, ordered)
    return ordered
  },
  'GET /sandbox/bank': (world) => world.bankRequests,
  'GET /sandbox/chat': (world) => orderChat(world, {}),
  'POST /sandbox/chat': orderChat,
  'GET /sandbox/names': (world) => world.names,
  'GET /sandbox/waiting': (world) => [...new Map(waiting(world).map(({ name, cerNo }) => [cerNo.toUpperCase(), { name, cerNo }])).values()],
  /** Marks a person as verified by the outside identity service, in all names and applications that wait for this person. */
  'POST /sandbox/verified': (world, { cerNo }) => {
    const theirs = waiting(world).filter((one) => sameNumber(one.cerNo, String(cerNo)))
    for (const one of theirs) one.verified = true
    return { verified: theirs.length }
  },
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
  'POST /sandbox/reset'(world) {
    orderChat(world, { close: 1006 })
    Object.assign(world, createWorld())
    return { reset: true }
  },
}
