/*
 * Builds a sample company application that is already submitted and waits for signatures.
 * `companyToSign` looks up the approved name by a fixed serial number, and `formsOf` lays that
 * name's values over the sample form. The resulting forms are used twice: `takeForm` stores them
 * in the application, and `partiesIn` reads from them who has to sign.
 */
import { record } from '../sandbox/samples/company/TQ_SCZT_NZGSSL_WW.ts'
import { table } from '../sandbox/samples/table.ts'
import type { Account } from './accounts.ts'
import { infoflows, newApplication, noteSubmission, takeForm, type Application } from './applications.ts'
import type { NameRecord } from './names.ts'
import { partiesIn } from './parties.ts'

/**
 * The application and its approved name share this number. `names` must contain a record with it,
 * or `formsOf` throws.
 */
const serialNo = '5d0c7be2f4a94e0c8a61b3d79f20e4c8'

/** The sample company with the values of this approved name. 赵敏 is a founder, and 陈晓雨 represents the company. */
function formsOf({ id, info }: NameRecord) {
  // These three forms are rebuilt below from copies, so the shared sample record keeps its values.
  // The other forms are taken over as they are.
  const { TQ_SUB_SCZT_NZGSSL_JBXX: basics, TQ_SCZT_NZGSSL_JYFW: scope, TQ_SUB_SCZT_NZGSSL_GDXX: founders, ...others } = record.sonData
  // The first founder row of the sample serves as a template. Fields that aren't listed here keep
  // the sample's values.
  const founder = {
    ...founders.ZiRanRenGuDongXinXi.zoneData[0],
    XingMingZRRGDZS: '赵敏',
    ShenFenZhengHaoMaZRRGDZS: '140105197511202027',
    ChuShengRiQi_Lie_gd: '1975-11-20',
    YiDongDianHua_Lie_gd: '13800000004',
  }
  return {
    ...others,
    TQ_SUB_SCZT_NZGSSL_JBXX: {
      ...basics,
      QiYeMingChen: info.enterpriseName,
      QiYeLeiXing: info.enterpriseTypeCode,
      MingChengZhuJian: id,
      MingChenZiHao: info.keyWord,
      MingChenHeZhunHao: info.registrationNoPrint,
      HangYeMenLei: info.industryCategory,
      HangYeLeiXing: info.industryCode,
    },
    TQ_SCZT_NZGSSL_JYFW: {
      ...scope,
      JingYingFanWei: info.businessScope,
      JingYingFanWeiDaiMa: info.jyfwCode,
      ZhuYingTiaoMu: info.jyfwMainText,
      ZhuYingTiaoMuDaiMa: info.jyfwMainCode,
      cNo: info.jyfwCno,
      QianZhiXuKeXinXiX: table(),
    },
    TQ_SUB_SCZT_NZGSSL_GDXX: { ...founders, ZiRanRenGuDongXinXi: table(founder) },
  }
}

/** The application of a new company that two people and an enterprise still have to sign. */
export function companyToSign(accounts: Account[], names: NameRecord[]): Application {
  const { infoflowId, formId } = infoflows.find(({ kind }) => kind === 'GS')!
  const application = newApplication(serialNo, 'geren', infoflowId)
  const forms = formsOf(names.find((name) => name.serialNo === serialNo)!)
  takeForm(application, { M: { [formId]: { NeiZiGongSi: '' } }, S: forms })
  // The parties count as verified from the start. They are set directly, without `askParties`, so
  // `atCounter` stays empty.
  application.parties = partiesIn({ accounts }, forms).map((party) => ({ ...party, verified: true }))
  application.state = 'WaitSign'
  noteSubmission(application, '提交登记')
  return application
}
