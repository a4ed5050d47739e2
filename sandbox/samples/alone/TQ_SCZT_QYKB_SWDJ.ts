import { record as ordered } from '../opening/TQ_SCZT_QYKB_SWDJ'

// Whoever orders it by itself isn't asked whether.
const record: Record<string, string> = { ...ordered }
delete record.ShiFuShenLingFaPiao
export { record }
