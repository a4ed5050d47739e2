/**
 * Holds flat sample values for one sub-form, as strings even for numbers such as 120.5.
 */
export const record = {
  BDBZQSE: '120.5',
  GuQuanLeiXing: '1',
  ZQRLX: '1',
  BZ: '担保2026年1月签订的借款合同。',
}
