/*
 * Holds one row that links a keyword of the business scope to a licence and its department.
 */
import { table } from '../table.ts'

export const record = {
  ShiFuZhengZhaoFenli: '1',
  ZhengZhaoFenLiXinXi: table({ ZZFL_Keyword: '住宿服务', ZZFL_ShiXiangMingChen: '公共场所卫生许可', ZZFL_BanLiBuMen: '卫生健康部门' }),
}
