import { findName, openName, type NameRecord } from '../names.ts'
import { accepted, declined, misfit, recordSet, refuse, type Args, type ServerOperation } from '../operation.ts'

/** An operation on a name, allowed only while the name isn't approved. */
const onOpenName = (args: string[], run: (name: NameRecord, args: Args) => unknown): ServerOperation => ({
  send: 'param',
  args,
  run(sent, { world }) {
    const name = openName(world, sent.nameId)
    return typeof name === 'string' ? declined(name) : run(name, sent)
  },
})

/** Operations for the persons of a business name. They verify face and signature in the outside identity service. */
export const namePersons: Record<string, ServerOperation> = {
  /** `realNameList` is JSON text inside the JSON text of the arguments. */
  'radede.pushNapRealName': onOpenName(['nameId', 'entName', 'realNameList'], (name, { realNameList }) => {
    const list: Args[] = typeof realNameList === 'string' ? JSON.parse(realNameList) : []
    if (!list.length || list.some((person) => misfit(['name', 'cerNo'], person))) return refuse('radede.pushNapRealName: realNameList')
    name.persons = list
    return accepted()
  }),
  'radede.getNapRealNameList': {
    send: 'param',
    args: ['nameId'],
    run({ nameId }, { world }) {
      const persons = findName(world, nameId)?.persons ?? []
      // The identity service writes its states as the numbers 1 (verified) and 0 (not verified).
      const rows = persons.map(({ name, cerNo, verified }) => ({ NAME: name, CER_NO: cerNo, REAL_STATE: Number(verified ?? false) }))
      return accepted(recordSet(rows))
    },
  },
  /** Deletes the persons. The app then has to send them again, and they have to verify again. */
  'radede.resetNapRealName': onOpenName(['nameId'], (name) => {
    name.persons = []
    return accepted()
  }),
  'radede.checkNapCompleteRealNameAndFrgd': onOpenName(['nameId'], ({ persons }) => {
    const missing = persons.filter(({ verified }) => !verified).map(({ name }) => name)
    if (!persons.length) return declined('请返回填写页面，重新提交人员进行实名认证')
    return missing.length ? declined(`${missing.join('、')}尚未完成实名认证和签名`) : accepted()
  }),
}
