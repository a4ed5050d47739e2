import { backToDraft, findApplication, note, type Application, type Party } from '../applications.ts'
import { noteDecision } from '../office.ts'
import { accepted, declined, type Args, type ServerOperation } from '../operation.ts'
import { readJpeg } from '../pictures/jpeg.ts'
import { subjects } from '../progress.ts'
import { bytesOf, clock, sameNumber } from '../values.ts'
import type { World } from '../world.ts'
import { isPictureOf } from './identity.ts'

const isPicture = (url: string) => Boolean(readJpeg(bytesOf(url)))

/** An operation for the parties of an application. It is allowed only while the application waits for signatures. */
const byParty = (
  args: string[],
  run: (application: Application, party: Party, args: Args, world: World) => unknown,
  unicode = false,
): ServerOperation => ({
  send: 'param',
  unicode,
  args: [...args, 'serialNo', 'perName', 'certNum'],
  run(sent, { world }) {
    const application = findApplication(world, sent.serialNo)
    const party = application?.parties.find(({ name, cerNo }) => name === sent.perName && sameNumber(cerNo, sent.certNum))
    if (!application || !party) return declined('您不是该业务的签名人员')
    return application.state === 'WaitSign' ? run(application, party, sent, world) : declined('该业务当前不需要签名')
  },
})

/**
 * After the last signature, the application goes to the registration authority. In the smart mode, the licence of an individual
 * business is issued at once.
 */
function takeToOffice({ settings }: World, application: Application) {
  const issued = application.kind === 'GT' && Number(settings.znspcheck ?? 1) === 1
  Object.assign(application, { state: 'PreAudit', newState: issued ? 'Permit' : '' })
  if (issued) noteDecision(application)
}

/** The applications that still need this party's signature, newest first. */
const applicationsToSign = (world: World, number: string) =>
  world.applications
    .filter(({ state, parties }) => state === 'WaitSign' && parties.some(({ cerNo, signature }) => !signature && sameNumber(cerNo, number)))
    .reverse()

/** The parties of an application sign it or send it back. They need no login, because their identity was confirmed before. */
export const signing: Record<string, ServerOperation> = {
  'radede.getSignList': {
    send: 'param',
    args: ['cerno', 'signState'],
    run: ({ cerno }, { world }) =>
      accepted({
        signList: applicationsToSign(world, cerno).map(({ serialNo, name, kind, ywType, created }) => ({
          serialNo,
          remark1: name,
          remark2: subjects[kind],
          remark3: clock(created),
          businType: ywType,
          opeType: kind,
        })),
      }),
  },
  'radede.signPdf': byParty(
    ['signImg', 'signType', 'faceImg?'],
    (application, party, { signImg, signType, faceImg = '' }, world) => {
      if (party.signature) return declined('您已完成签名，请勿重复提交')
      if (signType !== (party.enterprise ? 'qy' : 'zrr')) return declined('签名类型不正确')
      if (!party.enterprise && !isPictureOf(faceImg, party.cerNo, 'face')) return declined('人脸与身份证信息不一致，请重新进行人脸识别')
      if (!isPicture(signImg)) return declined('签名图片无法读取，请重新签名')
      Object.assign(party, { face: faceImg, signature: signImg, signedAt: clock() })
      note(application, party.name, `${party.name}签名确认`)
      if (application.parties.every(({ signature }) => signature)) takeToOffice(world, application)
      return accepted()
    },
    true,
  ),
  'radede.backToSubmit': byParty(['opinion'], (application, party, { opinion }) => {
    if (!opinion) return declined('请填写退回理由')
    backToDraft(application, true)
    note(application, party.name, `${party.name}退回经办人`, opinion)
    return accepted()
  }),
}
