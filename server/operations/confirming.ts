/*
 * Takes the parties of an application through card photos and identity checks, and reports how far
 * they have come. onApplication finds the application by its serial number and hands its parties
 * to the operation, which reads or changes those same objects. Uploading fills a party's card,
 * resetting clears card and verified, and the check operations list the names of those who still
 * lack one or the other. decideToRealNamePage turns this progress into the next page.
 */
import { findApplication, shownApplication, type Party } from '../applications.ts'
import { wholePath } from '../archive.ts'
import { accepted, declined, failure, recordSet, success, type Args, type ServerOperation } from '../operation.ts'
import { readMark } from '../pictures/marks.ts'
import { sameNumber } from '../values.ts'
import type { World } from '../world.ts'

const names = (parties: Party[]) => parties.map(({ name }) => name).join('、')

/** An operation on one application. It needs no login, because only the people involved know the application's serial number. */
const onApplication = (run: (parties: Party[], args: Args, world: World) => unknown, args = ['serialNo']): ServerOperation => ({
  send: 'param',
  args,
  // The operation receives the application's own array of parties, not a copy, so a change to a
  // party is a change to the stored application.
  run(sent, { world }) {
    const application = findApplication(world, sent.serialNo)
    return application ? run(application.parties, sent, world) : declined('业务不存在')
  },
})

/**
 * Enterprises among the parties are left out wherever card photos are concerned. Without this,
 * withoutCard would keep naming them.
 */
const persons = (parties: Party[]) => parties.filter(({ enterprise }) => !enterprise)
const withoutCard = (parties: Party[]) => persons(parties).filter(({ card }) => !card)

/** Operations for an application's parties, who send card photos, confirm their identity and sign before its final submission. */
export const confirming: Record<string, ServerOperation> = {
  'radede.getRealNamePersonList': onApplication((parties) =>
    accepted(recordSet(persons(parties).map(({ name, cerNo, cerType }) => ({ NAME: name, CER_NO: cerNo, CER_TYPE: cerType })))),
  ),
  'radede.uploadCerAndOcr': onApplication(
    (parties, { cerNo, sfzz, sfzf }) => {
      const party = parties.find((one) => sameNumber(one.cerNo, cerNo))
      if (!party) return declined('人员不存在')
      // The order matters: sfzf is read as the front, which must show the portrait, and sfzz as
      // the back.
      const [front, back] = [readMark(sfzf), readMark(sfzz)]
      // A readable portrait side isn't enough. Its number must also fit the party's number, so
      // another person's card is declined.
      if (front?.kind !== 'portrait' || !sameNumber(front.number, cerNo)) return declined('身份证人像面无法识别，请重新上传')
      // The back passes with a readable mark of a kind other than "face" or "portrait", so the
      // front can't be sent twice.
      if (!back || back.kind === 'face' || back.kind === 'portrait') return declined('身份证国徽面无法识别，请重新上传')
      // Both photos are stored together after both checks, so a declined upload leaves an earlier
      // card in place.
      party.card = { front: sfzf, back: sfzz }
      return accepted()
    },
    ['serialNo', 'name', 'cerNo', 'cerType', 'sfzz', 'sfzf'],
  ),
  'radede.checkCompleteSfzUpload': onApplication((parties) =>
    withoutCard(parties).length ? declined(names(withoutCard(parties))) : accepted(),
  ),
  'radede.resetRealName': onApplication((parties) => {
    // Enterprises are reset too, because they also have to be verified. Afterwards withoutCard
    // names each person again.
    for (const party of parties) Object.assign(party, { card: undefined, verified: false })
    return accepted()
  }),
  'radede.getRealNameList': onApplication((parties) =>
    accepted(
      recordSet(
        parties.map(({ name, cerNo, role, verified }) => ({
          NAME: name,
          CER_NO: cerNo,
          ROLE_NAME: role,
          REAL_STATE: Number(verified ?? false),
        })),
      ),
    ),
  ),
  'radede.checkCompleteRealNameAndFrgd': onApplication((parties) => {
    // Counts all parties, enterprises included, unlike the check for card photos.
    const missing = parties.filter(({ verified }) => !verified)
    return missing.length ? declined(`${names(missing)}尚未完成实名认证和签名`) : accepted()
  }),
  'radede.realNameSubmit': onApplication(() => accepted()),
  /** The reply says which page comes next: "1" the card photos, "2" the signing list, "0" the form. */
  'radede.decideToRealNamePage': {
    send: 'param',
    args: ['serialNo'],
    run({ serialNo }, { world }) {
      // An unknown serial number gets an empty state and therefore the answer "0".
      const { state = '', parties = [] } = findApplication(world, serialNo) ?? {}
      if (state !== 'WaitSignNotAccept') return accepted('0')
      // One person without a card is enough for "1". With two persons and one card the answer is
      // "1", with both cards "2".
      return accepted(withoutCard(parties).length ? '1' : '2')
    },
  },
  'radede.getPDFUrl': {
    send: 'fields',
    args: ['serialNo'],
    run({ serialNo }, { world, origin }) {
      const application = findApplication(world, serialNo)
      if (!application) return declined('业务不存在')
      return accepted({ pdfUrl: `${origin}/pdfs/web/viewer.html?file=${wholePath(application, 'application')}` })
    },
  },
  'radedeout.queryWaitSign': {
    send: 'cmdParams',
    login: true,
    args: ['SERIAL_NO'],
    run({ SERIAL_NO }, caller) {
      const application = shownApplication(caller, SERIAL_NO)
      if (!application) return failure('业务不存在')
      const signers = application.parties.map(({ name, cerNo, mobile, role, signature }) => ({
        persname: name,
        cerno: cerNo,
        mobile,
        position: role,
        signState: signature ? '1' : '',
      }))
      return success({ result: recordSet(signers) })
    },
  },
}
