/*
 * Fills the business scope and the codes that belong to it from the result of a picker, so the
 * text and its codes change together. Before anything is picked, `prefill` takes the same fields
 * from the record in `dinfo`. The number `cNo` makes a round trip: it is handed to the picker and
 * replaced by the one that comes back.
 */
import { pick } from '@/platform/ask'
import { defineForm, defineTable } from '@/toolkit/definition'
import { column } from '@/toolkit/records'
import { needsPermitFirst, onNegativeList, type BusinessScopeResult } from '@/toolkit/services/scope'

const permits = defineTable({
  title: '前置许可经营事项',
  fields: {
    XuKeJiGuan_list: { list: 'RADEDE_SC_APPRORG' },
    YouXiaoQiZi_list: { kind: 'date' },
    YouXiaoQiZhi_list: { kind: 'date' },
  },
})

/** The business scope of an enterprise. It is chosen in the business-scope service and never typed. */
export default defineForm({
  sections: [
    {
      fields: {
        JingYingFanWei: {
          label: '经营范围',
          kind: 'tapped',
          must: true,
          button: '选择',
          async tap(data, at) {
            const { jbxi, dinfo, serialNo } = at.otherInfo
            // The fallback to `dinfo` applies only if QiYeDaLei is null or undefined. An empty
            // text would be passed on as it is.
            const scope = await pick<BusinessScopeResult>('scope', {
              cNo: data.cNo,
              qylx: jbxi.QiYeDaLei ?? column(dinfo, 'RA_MER_BASE.OPETYPE'),
              openo: serialNo,
            })
            // Without a result, all fields keep their values, so the earlier scope stays complete.
            if (!scope) return
            data.JingYingFanWei = scope.jyfwStr
            data.JingYingFanWeiDaiMa = scope.busscopecode
            data.ZhuYingTiaoMu = scope.firstName
            data.ZhuYingTiaoMuDaiMa = scope.firstcode
            data.cNo = scope.cNo
            // Both flags are worked out from the whole result, which isn't kept. They must
            // therefore be set here, as '1' or '0'.
            data.isPerApproveItem = needsPermitFirst(scope) ? '1' : '0'
            data.ShiFouFuMianQingDan = onNegativeList(scope) ? '1' : '0'
          },
        },
        JingYingFanWeiDaiMa: {},
        ZhuYingTiaoMu: { label: '主营条目', kind: 'locked', must: true },
        cNo: {},
        YinCangQuYujjfw: {},
        ZhuYingTiaoMuDaiMa: {},
        ShiFouFuMianQingDan: {},
        isPerApproveItem: {},
      },
    },
    // If an application came with permits, they are saved with it again. Nobody sees or changes the permits here.
    { when: () => false, fields: { QianZhiXuKeXinXiX: { table: permits } } },
  ],

  prefill(data, at) {
    const from = (name: string) => column(at.otherInfo.dinfo, name)
    data.JingYingFanWei = from('RA_MER_BASE.OPSCOPE')
    data.JingYingFanWeiDaiMa = from('RA_MER_BASE_EXT.BUSSCOPECODE')
    data.ZhuYingTiaoMu = from('RA_MER_BASE_EXT.MAINSCOPECN')
    data.cNo = from('RA_MER_BASE_EXT.BUSSCOPECNO')
    data.ZhuYingTiaoMuDaiMa = from('RA_MER_BASE_EXT.MAINSCOPE')
    data.ShiFouFuMianQingDan = from('RA_MER_BASE_EXT.IS_SCOPEBLACKLIST')
    data.isPerApproveItem = from('RA_MER_BASE_EXT.IS_PERAPPROVEITEM')
  },
})
