/*
 * Keeps the liaison in a table that holds exactly one person. The table must have a row, and `add`
 * stops offering another as soon as one exists.
 */
import { numberOf, person, refuseResident } from '@/forms/people'
import { defineForm, defineTable } from '@/toolkit/definition'
import { email } from '@/toolkit/rules'

const liaisons = defineTable({
  title: '联络员信息',
  fields: {
    XingMingLLYZS: person.name,
    XingMingYingWenLLYZS: {},
    ZhengJianLeiXingLLYZS: {
      label: '证件类型',
      must: true,
      start: '10',
      // Smart mode holds the certificate type at '10'. In other modes `undefined` leaves the
      // choice to people, and '10' is only the starting value.
      fixed: (_, at) => (at.smart ? '10' : undefined),
      list: 'RADEDE_SC_CERTYPE',
    },
    ZhengJianHaoMaLLYZS: numberOf('ZhengJianLeiXingLLYZS'),
    LianXiDianHuaLLYZS: { ...person.mobile, label: '联系电话' },
    GuDingDianHuaLLYZS: person.phoneWithAreaCode,
    DianZiYouJianLLYZS: { label: '电子邮件', checks: [email] },
    ZhengJianYouXiaoQiQiLLYZS: {},
    ZhengJianYouXiaoQiZhiLLYZS: {},
    RenYuanBiaoShiLLYZS: { fixed: 'gslly' },
  },
  // An enterprise has only one liaison.
  add: (at) => !at.rows('LianLuoYuanXinXi').length,
  // The shared check reads the row through these three column names, so they must match the keys
  // above.
  accept: (row) => refuseResident(row, { name: 'XingMingLLYZS', certificate: 'ZhengJianLeiXingLLYZS', number: 'ZhengJianHaoMaLLYZS' }),
})

/** The one person whom the registry contacts about the enterprise. */
export default defineForm({
  sections: [{ title: '联络员', open: true, fields: { LianLuoYuanXinXi: { table: liaisons, must: '至少有一条联络员' } } }],
})
