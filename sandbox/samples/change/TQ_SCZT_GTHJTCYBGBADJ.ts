/*
 * A sample table with one row, in which coded columns are followed by a `LieName` column with the
 * choice in words.
 */
import { table } from '../table'

export const record = {
  JiaTiCheYuanXinXi: table({
    JiaTingXingMing_Lie: '李思远',
    JiaTingngYuanXie_Lie: '1',
    JiaTingngYuanXie_LieName: '男',
    JiaTgZhgJianLeiXing_Lie: '10',
    JiaTgZhgJianLeiXing_LieName: '中华人民共和国居民身份证',
    JiaTingZheianoMa_Lie: '120101199506123113',
    JiaTiZgZhiMMao_Lie: '13',
    JiaTiZgZhiMMao_LieName: '群众',
  }),
}
