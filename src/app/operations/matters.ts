import { value } from './row'

/** Matters of the government-service catalogue. */
export const matters = {
  /** A matter's information flow; nothing when the server has none under this id. Some have a page for their industry. */
  'olmu.out.getInfoFlowAndParam': value<{ belongIndustry?: string } | undefined>({
    send: 'cmdParams',
    login: true,
    value: (reply) => reply?.informationFlow ?? undefined,
  }),
}
