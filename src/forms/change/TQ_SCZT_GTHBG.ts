/*
 * Declares a form that combines two kinds of changes. Name, capital and composition are single
 * items, each with its own three field codes, while operators, scope and premises are groups of
 * whole forms with an old and a new side. The hooks of `groups` connect them: loading sets the
 * switches, an edit on a new side can turn its switch on, and a submit checks the groups that are
 * on. At the end, `lastly` looks at items, groups and family members together.
 */
import { changeGroups } from '@/forms/change-groups'
import { changeItem, anyItemChanged, enterpriseMissing, switchNote } from '@/forms/changes'
import agent from '@/forms/company/SUB_SCZT_NZDJ_JBRXX'
import { defineForm, yesNo, type At } from '@/toolkit/definition'
import { textOf } from '@/toolkit/lists'
import operators from './TQ_SCZT_GTH_JYZXXBG'
import operatorsBefore from './TQ_SCZT_GTH_JYZXX_Y'
import family from './TQ_SCZT_GTHJTCYBGBADJ'
import scopeAfter, { scope } from './TQ_SUB_SCZT_BG_JYFW'
import scopeBefore from './TQ_SUB_SCZT_BG_JYFW_Y'
import materials from './TQ_SUB_SCZT_ZTTJ_CLLX'
import premises from './TQ_SUB_SCZTBG_GTH_JYCS'
import premisesBefore from './TQ_SUB_SCZTBG_GTH_JYCS_Y'

/**
 * Whether the new premises are only a copy of the registered ones. The register has the address as one text, and 是 or 否 for the
 * online shop. So texts are compared, not codes.
 */
function premisesRepeated({ TQ_SUB_SCZTBG_GTH_JYCS_Y: { data: before }, TQ_SUB_SCZTBG_GTH_JYCS: { data: after } }: At['forms']) {
  // The new side holds the address in two fields, so they are joined without a separator before
  // the comparison: "A市B区" and "C路1号" match a registered "A市B区C路1号". A site address counts as new
  // by itself, whereas an unanswered question about the online shop doesn't count as a difference.
  const { BianGengHouShiFuChunWangDian: online, WangLuoDiZhi: site } = after
  const address = after.JingYingChangSuoNO_show + after.JingYingChangSuoNO
  return address === before.JingYingChangSuo_Y && !site && (!online || textOf(yesNo, online) === before.ShiFuChunWangDian_Y)
}

/**
 * The operators and the premises have no `before`, so their old forms aren't compared
 * automatically. For the operators, any answer on the new side counts as a change; for the
 * premises, `repeated` can still rule it out. Switching either group off empties its new form
 * without reading the register.
 */
const groups = changeGroups({
  JingYingZheXinXi_new: { after: ['TQ_SCZT_GTH_JYZXXBG'] },
  JingYingFanWei_new: scope,
  JingYingChangSuo_new: { after: ['TQ_SUB_SCZTBG_GTH_JYCS'], repeated: premisesRepeated },
})

/**
 * The three tuples list their codes in the same order. Each goes both to `changeItem` and to
 * `anyItemChanged`, so the fields and the final comparison can't drift apart.
 */
const name = ['cf_swithcheckboxH_QYXXBG1', 'BianGengQianMingChen', 'BianGengHouMingChen'] as const
const capital = ['cf_swithcheckboxH_GTHBGHX3', 'BianGengQianZiJinShuE', 'BianGengHouZiJinShuE'] as const
const composition = ['cf_swithcheckboxH_ZuChengX05', 'ZuChengXingShi_Y', 'ZuChengXingShi'] as const

/** The application to change a registered individual business. */
export default defineForm({
  title: 'Kelvar_市场主体_个体户变更',
  sections: [
    {
      title: '变更信息',
      open: true,
      note: (data) => switchNote(data.BianGengQianMingChen),
      fields: {
        ...changeItem('名称', name, { max: 255 }),
        ...changeItem('资金数额', capital, { max: 255, hint: '单位：万元' }),
        ...changeItem('组成形式', composition, { list: 'RADEDE_SC_COMFORM' }),
        // The registry's data of the business is saved unchanged.
        JingYingNianXian: {},
        GeTiHu: {},
        QiYeDaLei: { start: 'GT' },
        QiYeLeiXing: {},
        ChengLiRiQi: {},
        HeZhunRiQi: {},
        ZhuTiShenFenDaiMa: {},
        WangShangShenQingHao: {},
        YeWuLeiXing: { start: '30' },
        QiYeZhuJian: {},
        MingChenZhuJian: {},
        DengJiJiGuan: {},
        BianGengBianMaJi: {},
        Y_FaDingDaiBiaoRen: {},
        Y_FDDBR_CERNO: {},
        Y_ZuChengXiangShi: {},
        TongYiSheHuiXinYongDaiMa: {},
        BeTongYiSheHuiXinYonDaiMa: {},
        BeZhuCeHao: {},
        JingYingQiXianZi: {},
        Y_FaDingDaiBiaoRenzhus: {},
        ZhiZhaoFuBenShuhuix: {},
        JingYingZheSuoZaiDi: {},
      },
    },
    groups.section('经营者信息', 'JingYingZheXinXi_new', {
      TQ_SCZT_GTH_JYZXX_Y: { title: '原经营者信息', form: operatorsBefore, operation: 3 },
      TQ_SCZT_GTH_JYZXXBG: { title: '变更后经营者信息', open: true, form: operators },
    }),
    groups.section('经营范围', 'JingYingFanWei_new', {
      TQ_SUB_SCZT_BG_JYFW_Y: { title: '原经营范围', open: true, form: scopeBefore, operation: 3 },
      TQ_SUB_SCZT_BG_JYFW: { title: '变更后经营范围', open: true, form: scopeAfter },
    }),
    groups.section('经营场所', 'JingYingChangSuo_new', {
      TQ_SUB_SCZTBG_GTH_JYCS_Y: { title: '变更前经营场所', open: true, form: premisesBefore, operation: 3 },
      TQ_SUB_SCZTBG_GTH_JYCS: { title: '变更后经营场所', open: true, form: premises },
    }),
    {
      forms: {
        TQ_SCZT_GTHJTCYBGBADJ: { title: '家庭成员信息', form: family },
        TQ_SUB_SCZT_ZTTJ_CLLX: { title: '材料类型', form: materials },
        SUB_SCZT_NZDJ_JBRXX: { title: '经办人信息', form: agent },
      },
    },
  ],
  loaded: groups.loaded,
  onFormChange: groups.onFormChange,
  // The groups use QiYeZhuJian as well: it is the first key that `registeredForms` tries when it
  // reads the registered values.
  verify: (data) => enterpriseMissing(data.BianGengQianMingChen, data.QiYeZhuJian),
  // If one of the three items has changed, `unchanged` returns false at once, without reading the
  // register. The family form has no switch, so it is named here; otherwise an application that
  // changes only family members would be taken for one without changes.
  lastly: (data, at) => groups.unchanged(anyItemChanged(data, [name, capital, composition]), at, ['TQ_SCZT_GTHJTCYBGBADJ']),
  check: groups.check,
})
