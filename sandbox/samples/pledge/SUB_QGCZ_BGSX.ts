export const record = {
  cf_swithcheckboxH_GQSZGSMC: '1',
  Y_GQSZGSMC: 'Kelvar晨光商贸有限公司',
  BG_GQSZGSMC: 'Kelvar晨光贸易有限公司',
  cf_swithcheckboxH_ZQRXM: '1',
  Y_ZQRXM: '孙志强',
  BG_ZQRXM: '李思远',
  cf_swithcheckboxH_ZQRZJHM: '0',
  Y_ZQRZJHM: '110105197904162315',
  BG_ZQRZJHM: '',
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = ['Y_GQSZGSMC', 'Y_ZQRXM', 'Y_ZQRZJHM']
