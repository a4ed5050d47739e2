import { record as ordered } from '../opening/TQ_SCZT_QYKB_SWDJ'

// If this form is ordered on its own, it has no question 是否申领发票.
const record: Record<string, string> = { ...ordered }
delete record.ShiFuShenLingFaPiao
export { record }
