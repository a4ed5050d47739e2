import { infoflowOf } from '../applications.ts'
import { itemFlowOf } from '../item-flows.ts'
import { findName } from '../names.ts'
import type { ServerOperation } from '../operation.ts'

/** Matters of the government-service catalogue. */
export const matters: Record<string, ServerOperation> = {
  /** A name under declaration answers to its own id. Only matters that are filed as items have a page for their industry. */
  'olmu.out.getInfoFlowAndParam': {
    send: 'cmdParams',
    login: true,
    args: ['infoflowId'],
    run({ infoflowId }, { world }) {
      const item = itemFlowOf(infoflowId)
      if (item) {
        const { industry: belongIndustry, formId: formOutId, title: appPieceName } = item
        return { informationFlow: { id: infoflowId, belongIndustry, formOutId, appPieceName } }
      }
      const known = infoflowOf(infoflowId) ?? findName(world, infoflowId)
      return known ? { informationFlow: { id: infoflowId } } : {}
    },
  },
}
