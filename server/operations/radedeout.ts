/*
 * Looks up restrictions on accounts and keeps the flags of registration businesses by serial
 * number.
 */
import type { ServerOperation } from '../operation.ts'

interface Check {
  map: { checktype: string; param: string }
}

/** Registration businesses. */
export const radedeout: Record<string, ServerOperation> = {
  'radedeout.paramquery': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'rtnType', 'paramlist'],
    run({ paramlist }, { world }) {
      // Only checks of type "31" are answered. An account is a hit if it is restricted and its
      // `IDCARD_NO` occurs anywhere in `param`.
      const asked = (paramlist.list as Check[]).filter(({ map }) => map.checktype === '31')
      const hits = world.accounts.filter(
        ({ restricted, record }) => restricted && asked.some(({ map }) => map.param.includes(record.IDCARD_NO)),
      )
      return { map: { list: { javaClass: 'ArrayList', list: hits.map(({ restricted }) => ({ map: { yjnr: restricted } })) } } }
    },
  },
  'radedeout.saveHandleBusiness': {
    send: 'cmdParams',
    login: true,
    run(flags, { world }) {
      // Flags sent earlier remain unless the new request has the same key.
      world.handleBusiness.set(flags.serialNo, { ...world.handleBusiness.get(flags.serialNo), ...flags })
      return { status: 'success' }
    },
  },
}
