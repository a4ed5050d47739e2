import { rightCode } from '../accounts.ts'
import { newIdentity, type Identity } from '../identities.ts'
import { accepted, declined, misfit, refuse, type Args, type ServerOperation } from '../operation.ts'
import { readMark, type MarkKind } from '../pictures/marks.ts'
import { clock, sameNumber } from '../values.ts'
import type { World } from '../world.ts'

const flag = (on?: boolean) => (on ? '1' : '0')

/** Finds an identity only if both the name and the number match. */
const find = (world: World, { perName, certNum }: Args): Identity | undefined =>
  world.identities.find(({ name, cerNo }) => name === perName && sameNumber(cerNo, certNum))

function findOrAdd(world: World, { perName, certNum }: Args) {
  const known = find(world, { perName, certNum })
  if (known) return known
  const added = newIdentity(perName, certNum.toUpperCase())
  world.identities.push(added)
  return added
}

/** Whether the picture shows the face, or this side of the card, of the person with this identity number. */
export function isPictureOf(picture: string, certNum: string, ...kinds: MarkKind[]) {
  const mark = readMark(picture)
  return mark?.number === certNum.toUpperCase() && kinds.includes(mark.kind)
}

/** Whether both sides of the person's card were sent. The side with the emblem counts as the card's front. */
const hasCard = ({ certNum, backCardImg = '', frontCardImg = '' }: Args) =>
  isPictureOf(backCardImg, certNum, 'portrait') && isPictureOf(frontCardImg, certNum, 'emblem', 'expired')

const enterpriseArgs = [
  'perName',
  'certTo',
  'certFrom',
  'certNum',
  'certType',
  'mobile',
  'backCardImg',
  'frontCardImg',
  'faceImg',
  'realState',
  'realNameType',
]
const cardArgs = ['perName', 'certNum', 'certType', 'backCardImg?', 'frontCardImg?', 'cardFaceImg?']
const personArgs = [
  ...cardArgs,
  ...['certTo', 'certFrom', 'mobile', 'validateCode', 'signOrg', 'province', 'city', 'sex', 'birthday', 'nation', 'address'],
  ...['realState', 'realNameType', 'faceImg', 'applyType?'],
]

function confirmPerson(args: Args, world: World) {
  const { certNum, mobile, validateCode, backCardImg = '', frontCardImg = '', cardFaceImg = '', faceImg, realState, applyType } = args
  if (!rightCode(world, mobile, validateCode)) return declined('短信验证码错误或已失效，请重新获取')
  if (!hasCard(args)) return declined('身份证照片与填写的证件号码不一致')
  // If a card never expires, its last day is "长期", which comes after all digits.
  if (args.certTo && args.certFrom > args.certTo) return declined('身份证有效期不正确')
  if (realState === '1' && applyType !== 'zeq' && !isPictureOf(faceImg, certNum, 'face')) return declined('人脸与身份证信息不一致')
  world.codes.delete(mobile)
  // If the person wants a check at the counter, the identity isn't confirmed yet.
  if (realState === '1') {
    Object.assign(findOrAdd(world, args), { confirmed: clock(), face: cardFaceImg, portraitSide: backCardImg, emblemSide: frontCardImg })
  }
  return accepted()
}

/** Operations on confirmed identities, their permissions and card photos. Nobody needs a login for these operations. */
export const identity: Record<string, ServerOperation> = {
  'radede.ifRealName': {
    send: 'param',
    unicode: true,
    args: ['perName', 'certNum', 'ifNeedImg'],
    run(args, { world }) {
      const known = find(world, args)
      if (!known?.confirmed) return accepted({ realState: '0' })
      return accepted({
        realState: '1',
        realNameType: known.enterprise ? '2' : '1',
        ifregister: flag(known.allowed),
        regdateto: known.until,
        realDate: known.confirmed,
        signImg: known.signature,
        ...(args.ifNeedImg === '1' && { cardFaceImg: known.face, backCardImg: known.portraitSide }),
      })
    },
  },
  'radede.realName': {
    send: 'param',
    unicode: true,
    run(args, { world }) {
      const enterprise = args?.realNameType === '2'
      const wrong = misfit(enterprise ? enterpriseArgs : personArgs, args)
      if (wrong) return refuse(wrong)
      if (!enterprise) return confirmPerson(args, world)
      Object.assign(findOrAdd(world, args), { enterprise, confirmed: clock() })
      return accepted()
    },
  },
  'radede.getIdCardInfo': {
    send: 'param',
    unicode: true,
    args: ['perName', 'certNum'],
    run(args, { world }) {
      const photos = find(world, args)?.photos
      if (!photos) return accepted({ realState: '0' })
      return accepted({ realState: '1', cardFaceImgBase64: photos.face, realdate: photos.date, ifregister: flag(photos.allowed) })
    },
  },
  'radede.uploadIdCardRealName': {
    send: 'param',
    unicode: true,
    args: cardArgs,
    run(args, { world }) {
      const { cardFaceImg = '' } = args
      if (!hasCard(args)) return declined('身份证照片与填写的证件号码不一致')
      const person = findOrAdd(world, args)
      person.photos = { face: cardFaceImg, date: clock(), allowed: person.photos?.allowed ?? true }
      return accepted()
    },
  },
  'radede.updateRealNameAuth': {
    send: 'param',
    unicode: true,
    args: ['perName', 'certNum', 'ifregister', 'regdateto?', 'pictureFileImg?'],
    run(args, { world }) {
      const known = find(world, args)
      const allowed = String(args.ifregister) === '1'
      // If `regdateto` was sent, even empty, the permission is for registration business. Otherwise it is for the card photos.
      if (args.regdateto !== undefined && known?.confirmed) Object.assign(known, { allowed, until: args.regdateto })
      else if (args.regdateto === undefined && known?.photos) known.photos.allowed = allowed
      else return declined('未查询到该人员的认证信息')
      return accepted()
    },
  },
}
