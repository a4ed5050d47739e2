import { infoflowOf } from '../applications.ts'
import { findName } from '../names.ts'
import type { ServerOperation } from '../operation.ts'

/** Matters of the government-service catalogue. */
export const matters: Record<string, ServerOperation> = {
  /** A name under declaration answers to its own id. None of these matters has a page of its industry. */
  'olmu.out.getInfoFlowAndParam': {
    send: 'cmdParams',
    login: true,
    args: ['infoflowId'],
    run({ infoflowId }, { world }) {
      const known = infoflowOf(infoflowId) ?? findName(world, infoflowId)
      return known ? { informationFlow: { id: infoflowId } } : {}
    },
  },
}
