import { record as ordered } from '../opening/TQ_SCZT_QYKB_KZYZ'

// A form ordered on its own lacks the question 是否申请刻章.
const record: Record<string, string> = { ...ordered }
delete record.ShiFuShenQingKeZhang
export { record }
