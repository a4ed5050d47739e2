import { code0, isListed, listOrEmpty, value } from './row'

/** How a matter is handled: its page, its form and its title. */
export interface InformationFlow {
  belongIndustry?: string
  formOutId?: string
  appPieceName?: string
}

export interface ItemType {
  itemCode: string
  /** "-1" for an entry at the top level. */
  parentCode: string
  itemValue: string
  /** The industry of the matters under this entry. */
  note: string
}

/** A matter that can be handled, as the server writes it. */
export type MatterItem = Record<
  | 'ITEM_NAME'
  | 'ITEM_CODE'
  /** The matter's industry. It decides which page handles the matter. */
  | 'FIELD'
  /** For a registration, the address of its page. For other matters, the id of the information flow or an empty text. */
  | 'MOBILE_ITEM_URL'
  /** The address of the server's own page. Its query has the id of the information flow. */
  | 'ITEM_URL'
  | 'DN_TASKCODE'
  | 'GUIDE_URL',
  string
>

interface MatterQuery {
  IS_PUBLISH: '1'
  ITEM_TYPE?: string
  FIELD: string
  userId: string
  start: number
  limit: number
  ITEM_NAME: string
  sort: 'SEQ'
}

/** Matters of the government-service catalogue. */
export const matters = {
  /**
   * A matter's information flow, or `undefined` if the server has none under this id. If `belongIndustry` is set, this industry
   * decides which page handles the matter.
   */
  'olmu.out.getInfoFlowAndParam': value<InformationFlow | undefined, { infoflowId: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => reply?.informationFlow ?? undefined,
  }),
  /** An enumeration of the server, such as the industries of the catalogue. */
  'psout.getEnum': value<{ value: string; text: string }[], { enumName: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => listOrEmpty(reply?.rows),
  }),
  'psout.getItemTypeByUser': value<ItemType[], { userId: string; FIELD: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => listOrEmpty(reply?.map?.ItemType),
  }),
  'psout.queryItemList': value<{ rows: MatterItem[]; total: number }, MatterQuery>({
    send: 'cmdParams',
    done: (reply, envelope) => code0(reply, envelope) && isListed(reply?.rows),
    value: (reply) => ({ rows: listOrEmpty(reply?.rows), total: Number(reply?.total ?? 0) }),
  }),
  'psout.queryAll': value<MatterItem | undefined, { ITEM_CODE: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => listOrEmpty(reply?.rows)[0],
  }),
}
