/*
 * Holds one row for a business licence, with the code for an original next to its label.
 */
import { table } from '../table'

export const record = {
  CaiLiaoLeiXing: table({ CaiLMChen: '营业执照', YJianFYJian: '1', YJianFYJianName: '原件', FSw: '2' }),
}
