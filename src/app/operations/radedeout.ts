import { statusTrue, value } from './row'

/** Registration businesses. */
export const radedeout = {
  /** The texts of the restrictions that stand against a person. */
  'radedeout.paramquery': value<string[]>({
    send: 'cmdParams',
    login: true,
    done: statusTrue,
    value: (reply) => (reply?.map?.list?.list ?? []).map((hit: { map: { yjnr: string } }) => hit.map.yjnr),
    why: () => '调取失信名单错误',
  }),
  'radedeout.saveHandleBusiness': value<void>({ send: 'cmdParams', login: true, done: statusTrue }),
}
