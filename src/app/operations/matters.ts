import { value } from './row'

/** How a matter is handled: its page, its form and its title. */
export interface InformationFlow {
  belongIndustry?: string
  formOutId?: string
  appPieceName?: string
}

/** Matters of the government-service catalogue. */
export const matters = {
  /** A matter's information flow; nothing when the server has none under this id. Some have a page for their industry. */
  'olmu.out.getInfoFlowAndParam': value<InformationFlow | undefined>({
    send: 'cmdParams',
    login: true,
    value: (reply) => reply?.informationFlow ?? undefined,
  }),
}
