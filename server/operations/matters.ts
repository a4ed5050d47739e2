/*
 * Answers questions about the catalogue of matters: what an id stands for, which industries and
 * item types exist, and which matters fit a search. The operations only read, and what they don't
 * find gives an empty reply instead of a failure.
 */
import { infoflowOf } from '../applications.ts'
import { itemFlowOf } from '../item-flows.ts'
import { findName } from '../names.ts'
import { findMatters, guideOf, industries, itemTypes, matters as catalogue } from '../matters.ts'
import { success, type ServerOperation } from '../operation.ts'

/** Matters of the government-service catalogue. */
export const matters: Record<string, ServerOperation> = {
  /** `infoflowId` can also be the id of a declared name. The reply has an industry only for item applications. */
  'olmu.out.getInfoFlowAndParam': {
    send: 'cmdParams',
    login: true,
    args: ['infoflowId'],
    run({ infoflowId }, { world }) {
      // Item flows are tried first, since only they carry a form, a title and an industry.
      const item = itemFlowOf(infoflowId)
      if (item) {
        const { industry: belongIndustry, formId: formOutId, title: appPieceName } = item
        return { informationFlow: { id: infoflowId, belongIndustry, formOutId, appPieceName } }
      }
      // Here it only counts whether the id exists. The reply repeats the id and nothing else.
      const known = infoflowOf(infoflowId) ?? findName(world, infoflowId)
      return known ? { informationFlow: { id: infoflowId } } : {}
    },
  },
  'psout.getEnum': {
    send: 'cmdParams',
    login: true,
    args: ['enumName'],
    run: ({ enumName }) => ({ rows: enumName === 'PS.INDUSTRY' ? industries : [] }),
  },
  'psout.getItemTypeByUser': {
    send: 'cmdParams',
    login: true,
    args: ['userId', 'FIELD'],
    run: ({ FIELD }) => success({ map: { ItemType: itemTypes.filter(({ note }) => note === FIELD) } }),
  },
  /** People can read the list of matters without a login. */
  'psout.queryItemList': {
    send: 'cmdParams',
    args: ['IS_PUBLISH', 'ITEM_TYPE?', 'FIELD', 'userId', 'start', 'limit', 'ITEM_NAME', 'sort'],
    run({ start, limit, ...query }) {
      // The paging values are kept out of the query, so `total` covers all matches and not just
      // the page.
      const found = findMatters(query)
      return { rows: found.slice(start, start + limit), total: found.length }
    },
  },
  'psout.queryAll': {
    send: 'cmdParams',
    login: true,
    args: ['ITEM_CODE'],
    run({ ITEM_CODE }, { user }) {
      const matter = catalogue.find((one) => one.ITEM_CODE === ITEM_CODE)
      // The matter is copied because its guide address depends on the user and must not end up in
      // the shared catalogue.
      return { rows: matter ? [{ ...matter, GUIDE_URL: guideOf(matter, user) }] : [] }
    },
  },
}
