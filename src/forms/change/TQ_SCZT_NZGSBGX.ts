/*
 * Assembles the application for changing a company from two kinds of parts. The name and the
 * company type keep their old and new values in this form's own data, while scope, domicile,
 * shareholders, key people and liaison are groups of separate forms for before and after. The
 * single `groups` object supplies the sections of these groups as well as the `loaded`,
 * `onFormChange` and `check` hooks, so they all work from the same definition. At the end,
 * `lastly` combines the changes of both kinds. Within the group of key people, a change in
 * `XinZengZhuYaoRenYuan` also reaches over to the data of the representative's form.
 */
import { changeGroups } from '@/forms/change-groups'
import { changeItem, anyItemChanged, enterpriseMissing, isUnchanged, switchNote } from '@/forms/changes'
import agent from '@/forms/company/SUB_SCZT_NZDJ_JBRXX'
import { defineForm } from '@/toolkit/definition'
import scopeAfter, { scope } from './TQ_SUB_SCZT_BG_JYFW'
import scopeBefore from './TQ_SUB_SCZT_BG_JYFW_Y'
import enterprises from './TQ_SUB_SCZT_BG_GDFZRR'
import enterprisesBefore from './TQ_SUB_SCZT_BG_GDFZRR_Y'
import people from './TQ_SUB_SCZT_BG_GDZRR'
import peopleBefore from './TQ_SUB_SCZT_BG_GDZRR_Y'
import permits from './TQ_SUB_SCZT_BG_QZXK'
import capital from './TQ_SUB_SCZT_BG_ZCZB'
import capitalBefore from './TQ_SUB_SCZT_BG_ZCZB_Y'
import personsBefore from './TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y'
import representative, { askForRepresentativeAgain } from './TQ_SUB_SCZT_GSBG_FDDBR'
import representativeBefore from './TQ_SUB_SCZT_GSBG_FDDBR_Y'
import liaison from './TQ_SUB_SCZT_WGQY_BG_LLY'
import liaisonBefore from './TQ_SUB_SCZT_WGQY_BG_LLY_Y'
import domicileAfter, { domicile } from './TQ_SUB_SCZT_WGQY_BG_ZS'
import domicileBefore from './TQ_SUB_SCZT_WGQY_BG_ZS_Y'
import persons from './TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR'
import materials from './TQ_SUB_SCZT_ZTTJ_CLLX'

/**
 * The new fields of the boards and the representative, each with the field of its old value. People have to fill in the new
 * fields even if nothing changes, so equal values don't count as a change.
 */
const represented = {
  ShiFuSheLiDongShiHui: 'ShiFuSheLiDongShiHui_Y',
  ShiFuSheLiJianShiHui: 'ShiFuSheLiJianShiHui_Y',
  FDDBR_XingMing: 'FDDBR_XingMing_Y',
  FDDBR_ZhengJianHaoMa: 'FDDBR_ZhengJianHaoMa_Y',
  FDDBR_YiDongDianHua: 'FDDBR_YiDongDianHua_bef',
  FDDBR_GuDingDianHua: 'FDDBR_GuDingDianHua_bef',
}

/**
 * Each key is the switch of a group and comes back as the second argument of `groups.section`, so
 * a new group needs an entry here and a section below. `after` lists the forms for the new values,
 * and `before` maps such a form to the one with its old values. The form names must be the same as
 * the keys in the sections. The scope and the domicile bring their group definitions from the
 * files of their own forms.
 */
const groups = changeGroups({
  JingYingFanWei_new: scope,
  ZhuSuo_new: domicile,
  GuDongXinXi_new: {
    after: ['TQ_SUB_SCZT_BG_GDZRR', 'TQ_SUB_SCZT_BG_GDFZRR', 'TQ_SUB_SCZT_BG_ZCZB'],
    before: {
      TQ_SUB_SCZT_BG_GDZRR: 'TQ_SUB_SCZT_BG_GDZRR_Y',
      TQ_SUB_SCZT_BG_GDFZRR: 'TQ_SUB_SCZT_BG_GDFZRR_Y',
      TQ_SUB_SCZT_BG_ZCZB: 'TQ_SUB_SCZT_BG_ZCZB_Y',
    },
  },
  ZhuYaoRenYuan_new: {
    after: ['TQ_SUB_SCZT_GSBG_FDDBR', 'TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR'],
    before: { TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: 'TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y' },
    // `before` has no entry for the representative's form, so its six fields in `represented` are
    // compared here. The new form has to come first and the old one second, because the keys of
    // `represented` belong to the new form and its values to the old one. A difference in a field
    // outside that map isn't noticed by this comparison.
    repeated: (forms) => isUnchanged(represented, forms.TQ_SUB_SCZT_GSBG_FDDBR, forms.TQ_SUB_SCZT_GSBG_FDDBR_Y),
  },
  lly_new: { after: ['TQ_SUB_SCZT_WGQY_BG_LLY'], before: { TQ_SUB_SCZT_WGQY_BG_LLY: 'TQ_SUB_SCZT_WGQY_BG_LLY_Y' } },
})

/**
 * The order within the tuple matters: first the switch, then the field of the old value, then the
 * field of the new one. `changeItem` and `anyItemChanged` both get this tuple, so the fields in
 * the section and the fields tested for a change stay the same.
 */
const name = ['cf_swithcheckboxH_QYXXBG01', 'Y_MingChen', 'BG_MingChen'] as const
const type = ['cf_swithcheckboxH_QYXXBG04', 'Y_QiYeLeiXing', 'BG_QiYeLeiXing'] as const
const types = { code: 'RADEDE_SC_ENTTYPE', all: true, parentCode: '1000', note: 'GS' } as const

/**
 * The name gets this as its `lock`, so the lock doesn't depend on the data.
 */
const always = () => true
/**
 * As the `when` of the last section, this condition is never met, whatever the data. The permits,
 * the materials and the agent still belong to the definition of the application.
 */
const never = () => false

/** The application to change a registered company. */
export default defineForm({
  title: 'Kelvar_市场主体_内资公司变更',
  sections: [
    {
      title: '变更信息',
      open: true,
      note: (data) => switchNote(data.Y_MingChen),
      fields: {
        ...changeItem('名称', name, { must: false, lock: always }, ['', '01']),
        ...changeItem('企业类型', type, { kind: 'tree', list: types }, ['', '04']),
        // The fields for the company's period of business and its category are loaded and saved, but never shown.
        cf_swithcheckboxH_QYXXBG05: {},
        Y_JingYingNianXian: {},
        BG_JingYingNianXian: { take: (saved) => saved.cf_swithcheckboxH_QYXXBG05 === '05' && Boolean(saved.BG_JingYingNianXian) },
        Y_JingYingQiXianZi: {},
        BG_JingYingQiXianZi: {},
        Y_JingYingQiXianZhi: {},
        BG_JingYingQiXianZhi: {},
        cf_swithcheckboxH_QYXXBG53: {},
        Y_QiYeDaLei: {},
        BG_QiYeDaLei: { start: 'GS', take: (saved) => saved.cf_swithcheckboxH_QYXXBG53 === '53' && Boolean(saved.BG_QiYeDaLei) },
        // The registry's data of the company is saved unchanged.
        NaZiGongSi: {},
        HangYeMenLei: {},
        HangYeLeiXing: {},
        ChengLiRiQi: {},
        HeZhunRiQi: {},
        ZhuTiShenFenDaiMa: {},
        WangShangShenQingHao: {},
        YeWuLeiXing: { start: '30' },
        QiYeZhuJian: {},
        MingChengZhuJian: {},
        MingChenZiHao: {},
        MingChenZiHaoPinYin: {},
        MingChenHeZhunHao: {},
        SheDongShiHuiHidden: {},
        SheJiShiHuiHidden: {},
        DengJiJiGuan: {},
        BianGengBianMaJi: {},
        TongYiSheHuiXinYongDaiMa: {},
        ZhuCeHao: {},
        BeTongYiSheHuiXinYonDaiMa: {},
        BeZhuCeHao: {},
      },
    },
    groups.section('经营范围', 'JingYingFanWei_new', {
      TQ_SUB_SCZT_BG_JYFW_Y: { title: '原经营范围', open: true, form: scopeBefore, operation: 3 },
      TQ_SUB_SCZT_BG_JYFW: { title: '变更后经营范围', open: true, form: scopeAfter },
    }),
    groups.section('住所', 'ZhuSuo_new', {
      TQ_SUB_SCZT_WGQY_BG_ZS_Y: { title: '原住所', open: true, form: domicileBefore, operation: 3 },
      TQ_SUB_SCZT_WGQY_BG_ZS: { title: '变更后住所', open: true, form: domicileAfter },
    }),
    groups.section('股东信息', 'GuDongXinXi_new', {
      TQ_SUB_SCZT_BG_GDZRR_Y: { title: '原股东信息', form: peopleBefore, operation: 3 },
      TQ_SUB_SCZT_BG_GDFZRR_Y: { title: '原股东非自然人', form: enterprisesBefore, operation: 3 },
      TQ_SUB_SCZT_BG_ZCZB_Y: { title: '原股东注册资本', open: true, form: capitalBefore, operation: 3 },
      TQ_SUB_SCZT_BG_GDZRR: { title: '变更后股东信息', open: true, form: people },
      TQ_SUB_SCZT_BG_GDFZRR: { title: '变更股东非自然人', open: true, form: enterprises },
      TQ_SUB_SCZT_BG_ZCZB: { title: '变更股东注册资本', open: true, form: capital },
    }),
    groups.section('主要人员', 'ZhuYaoRenYuan_new', {
      TQ_SUB_SCZT_GSBG_FDDBR_Y: { title: '原主要人员法定代表人', open: true, form: representativeBefore, operation: 3 },
      TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y: { title: '原主要人员', form: personsBefore, operation: 3 },
      TQ_SUB_SCZT_GSBG_FDDBR: { title: '变更后主要人员法定代表人', open: true, form: representative },
      TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: {
        title: '变更主要人员',
        open: true,
        form: persons,
        onFieldChange: { XinZengZhuYaoRenYuan: (_, at) => askForRepresentativeAgain(at.forms.TQ_SUB_SCZT_GSBG_FDDBR.data, at) },
      },
    }),
    groups.section('联络员', 'lly_new', {
      TQ_SUB_SCZT_WGQY_BG_LLY_Y: { title: '原联络员', open: true, form: liaisonBefore, operation: 3 },
      TQ_SUB_SCZT_WGQY_BG_LLY: { title: '变更后联络员', open: true, form: liaison },
    }),
    {
      fields: {
        QingXuanZeBeiAnFangShi: {
          label: '请选择备案方式',
          kind: 'radio',
          list: [
            { value: '01', text: '提交章程修正案' },
            { value: '02', text: '提交新版公司章程' },
          ],
        },
      },
    },
    {
      when: never,
      forms: {
        TQ_SUB_SCZT_BG_QZXK: { form: permits },
        TQ_SUB_SCZT_ZTTJ_CLLX: { form: materials },
        SUB_SCZT_NZDJ_JBRXX: { form: agent },
      },
    },
  ],
  loaded: groups.loaded,
  onFormChange: groups.onFormChange,
  // The outcome depends only on the old name and `QiYeZhuJian`. Switches and new values play no
  // part in it.
  verify: (data) => enterpriseMissing(data.Y_MingChen, data.QiYeZhuJian),
  // The groups can't see changes to the items in this form's own data, so the first argument tells
  // them. If `anyItemChanged` gives false but `cf_swithcheckboxH_QYXXBG05` holds '05',
  // `Boolean('05')` makes that argument true. Any text that isn't empty counts here, whereas the
  // `take` conditions above ask for exactly '05' or '53' and for a saved value as well. A further
  // item built with `changeItem` has to be added to the list `[name, type]`, or its change goes
  // unnoticed here.
  lastly: (data, at) =>
    // The switches for the period of business and the category are never shown. If the office has turned one of them on, this
    // counts as a change.
    groups.unchanged(anyItemChanged(data, [name, type]) || Boolean(data.cf_swithcheckboxH_QYXXBG05 || data.cf_swithcheckboxH_QYXXBG53), at),
  check: groups.check,
})
