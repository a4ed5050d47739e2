import { record as ordered } from '../opening/TQ_SCZT_QYKB_SWDJ'

// A form ordered on its own lacks the question 是否申领发票.
const record: Record<string, string> = { ...ordered }
delete record.ShiFuShenLingFaPiao
export { record }
