import { record as ordered } from '../opening/TQ_SCZT_QYKB_KZYZ'

// If this form is ordered on its own, it has no question 是否申请刻章.
const record: Record<string, string> = { ...ordered }
delete record.ShiFuShenQingKeZhang
export { record }
