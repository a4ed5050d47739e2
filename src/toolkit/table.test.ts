/*
 * Takes a form with a table of 人员 through what a person does with it, and compares the rows, the
 * messages and the editor with what is expected. `open` builds and loads the form and gives
 * helpers that work on the live table. `add`, `change` and `look` open an editor; after that
 * `confirm` tries to store its values, `cancel` drops them and `leave` keeps them as unconfirmed.
 * Typing alone does not alter a stored row, so several tests compare `rows()` with the editor's
 * own data.
 */
import { expect, test } from 'vitest'
import { useStandIn } from '../../sandbox/standin'
import { toasts } from '@/platform/ask'
import { defineForm, defineTable, type Table } from './definition'
import { Form } from './form'
import type { ZoneRow } from './records'

const standIn = useStandIn()

/**
 * `more` is spread last, so a test that gives `fields` replaces both default fields. To keep them,
 * it has to spread `people().fields` itself.
 */
const people = (more: Partial<Table> = {}) =>
  ({ title: '人员', fields: { name: { label: '姓名', must: true }, role: { label: '职务', start: '员工' } }, ...more }) as Table

async function open(table: Table, ...rows: Partial<ZoneRow>[]) {
  const def = defineForm({ sections: [{ fields: { people: { table } } }] })
  const form = new Form(def, { model: rows.length ? { people: { zoneData: rows } } : {} })
  await form.load()
  const state = form.tables.get('people')!
  // Looks up the editor at each call, because another one may be open by then. It fails if none is
  // open.
  const type = (name: string) => state.state.editor!.fields.choose('name', name)
  return {
    form,
    table: state,
    type,
    async store(name: string, row?: ZoneRow) {
      await (row ? state.change(row) : state.add())
      await type(name)
      await state.confirm()
    },
    /** All stored rows, including deleted rows. Each text has the row's name, number and state. */
    rows: () => state.collect().zoneData.map((row) => [row.name, row.SUB_TBL_NUM, row.cf_recordState].join(' ')),
    row: (name: string) => state.rows.find((row) => row.name === name)!,
  }
}
const saved = (name: string, at: number) => ({ name, SUB_TBL_PK: `key${at}`, SUB_TBL_NUM: `${at}`, cf_recordState: '1' })

test('the server learns which rows were added, changed and deleted', async () => {
  const { form, table, store, rows, row } = await open(people(), saved('甲', 1), saved('乙', 2), saved('丙', 3), { name: '丁' })
  // 丁 came without a number and a state, so it starts with number 1 and state 3, although 甲 has
  // number 1 too. The later steps number the rows anew.
  expect(rows()).toEqual(['甲 1 1', '乙 2 1', '丙 3 1', '丁 1 3'])
  await table.remove(row('乙'))
  await store('戊')
  await store('甲甲', row('甲'))
  await store('戊戊', row('戊'))
  // The remaining rows are numbered without gaps: 丙 moves from 3 to 2. The deleted 乙 keeps its old
  // 2 and gets state 2. The changed 甲甲 gets state 3, but a new number alone leaves 丙 at state 1,
  // and 戊戊, added in this test, has 1 even after its change.
  expect(rows()).toEqual(['甲甲 1 3', '乙 2 2', '丙 2 1', '丁 3 3', '戊戊 4 1'])
  await table.remove(row('丁'))
  await table.remove(row('戊戊'))
  // 丁, which came without a key, and 戊戊, which was added in this test, vanish when they are
  // removed. 乙 has a key, so it stays among the collected rows and the server can learn of its
  // deletion.
  expect(rows()).toEqual(['甲甲 1 3', '乙 2 2', '丙 2 1'])
  expect(table.rows.map((one) => one.SUB_TBL_PK)).toEqual(['key1', 'key3'])

  // The new record contains the deleted row 乙, without a state. So 乙 is restored.
  await form.restart({ people: { zoneData: [{ name: '乙', SUB_TBL_PK: 'key2', SUB_TBL_NUM: '1' }] } })
  expect(rows()).toEqual(['甲甲 1 2', '丙 2 2', '乙 1 3'])
})

test('rows hold texts, even if the server sent numbers or `null`; if two rows share a key, only the chosen row is deleted', async () => {
  const sent = { name: 5, role: null, SUB_TBL_PK: 7, SUB_TBL_NUM: 1, cf_recordState: 1 } as unknown as ZoneRow
  // Both rows have key 7. After one is removed, the other still uses that key, so no deleted row
  // is collected beside it.
  const { table, rows } = await open(people(), sent, sent)
  await table.change(table.rows[0])
  expect(table.state.editor!.fields.data).toMatchObject({ name: '5', role: '' })
  table.cancel()
  await table.remove(table.rows[1])
  expect([rows(), table.rows[0].SUB_TBL_PK]).toEqual([['5 1 1'], '7'])
})

test('the table knows whether a row from other data has no value for a required field', async () => {
  const phone = { label: '电话', must: true, when: ({ role }: Record<string, string>) => role === '经理' }
  const table = people({ fields: { ...people().fields, phone } })
  const { table: state } = await open(table, saved('甲', 1), { ...saved('乙', 2), role: '经理' }, { ...saved('', 3) })
  // 甲 has no phone either, but `when` asks for one only if the role is 经理. The third row fails
  // because its name is empty.
  expect(state.rows.map((row) => state.lacksAnswer(row))).toEqual([false, true, true])
})

test('"新增" adds a row, even if another row was left unconfirmed before', async () => {
  const { table, type, store, rows, row } = await open(people(), saved('甲', 1))
  await table.change(row('甲'))
  await type('乙')
  table.leave()
  await table.add()
  expect(table.state.editor!.fields.data.name).toBe('')

  await type('丙')
  table.leave()
  await store('甲甲', row('甲'))
  await table.look(row('甲甲'))
  table.cancel()
  await table.add()
  // The values typed for the new row outlast a change to another row, and `cancel` after `look`
  // does not drop them either. Once they are confirmed, the next `add` begins with the start
  // values.
  expect(table.state.editor!.fields.data.name).toBe('丙')
  await table.confirm()
  await table.add()
  expect(table.state.editor!.fields.data).toMatchObject({ name: '', role: '员工' })
  expect(rows()).toEqual(['甲甲 1 3', '丙 2 1'])
})

test('after a tap outside the editor, the typed values come back, and only "确认" stores them', async () => {
  const { form, table, type, rows, row } = await open(people(), saved('甲', 1), saved('乙', 2))
  await table.change(row('甲'))
  table.leave()
  // An editor that was left without any typing counts as no change, so the form has nothing to
  // keep.
  expect([table.isUnconfirmed(row('甲')), form.unconfirmedRows]).toEqual([false, undefined])
  await table.change(row('甲'))
  await type('丙')
  table.leave()
  expect([rows(), table.isUnconfirmed(row('甲'))]).toEqual([['甲 1 1', '乙 2 1'], true])

  // The phone keeps the change, so it comes back when the form is opened again.
  const again = await open(people(), saved('甲', 1), saved('乙', 2))
  again.form.unconfirmedRows = form.unconfirmedRows
  await again.table.change(again.row('甲'))
  expect([again.table.state.editor!.fields.data.name, again.rows()]).toEqual(['丙', ['甲 1 1', '乙 2 1']])
  await again.table.confirm()
  expect([again.rows(), again.form.unconfirmedRows]).toEqual([['丙 1 3', '乙 2 1'], undefined])

  // The first form still holds its own unconfirmed 丙, because only the second one was confirmed.
  // `cancel` drops it, and the stored name comes back.
  await table.change(row('甲'))
  table.cancel()
  await table.change(row('甲'))
  expect(table.state.editor!.fields.data.name).toBe('甲')
})

test('an unconfirmed row keeps its key and its new number when it is confirmed after the deletion of another row', async () => {
  const { table, type, rows, row } = await open(people(), saved('甲', 1), saved('乙', 2), saved('丙', 3))
  await table.change(row('丙'))
  await type('丁')
  table.leave()
  await table.remove(row('甲'))
  await table.change(row('丙'))
  await table.confirm()
  // Removing 甲 moves 丙 from number 3 to 2 while its changes wait. Confirming them must not bring
  // the old 3 back, and `key3` has to stay with the row.
  expect([rows(), row('丁').SUB_TBL_PK]).toEqual([['甲 1 2', '乙 1 1', '丁 2 3'], 'key3'])
})

test('a form with an unconfirmed row does not pass its check', async () => {
  const { form, table, type, row } = await open(people(), saved('甲', 1))
  // The message names the button that opens the unconfirmed row again: 新增 for a new row, 修改 for a
  // stored one.
  const words = (button: string) => `人员中有未确认的内容，请点击“${button}”打开，再点击“确认”或“取消”`
  await table.add()
  await type('乙')
  table.leave()
  expect([await form.dataSave(1), form.shownFault('people')]).toEqual([false, words('新增')])
  await table.add()
  await table.confirm()
  await table.change(row('甲'))
  await type('丙')
  table.leave()
  expect(await form.dataSave(1)).toBe(false)
  await table.change(row('甲'))
  table.cancel()
  expect([await form.dataVerification(), standIn.said]).toEqual([true, [words('新增'), words('修改')]])
})

test('a form does not pass its check while changes stand in an open editor, and "修改" beneath it opens them again', async () => {
  const { form, table, type, row } = await open(people(), saved('甲', 1))
  await table.change(row('甲'))
  expect(await form.dataVerification()).toBe(true)
  await type('丙')
  expect(await form.dataVerification()).toBe(false)
  // `change` on the row that is already open must not load the stored 甲 over the typed 丙.
  await table.change(row('甲'))
  expect(table.state.editor!.fields.data.name).toBe('丙')
  await table.confirm()
  expect([await form.dataVerification(), table.rows[0].name]).toEqual([true, '丙'])
})

test('several taps on "确认" store only one row', async () => {
  // `accept` gives a promise, so the second `confirm` starts while the first still waits. The
  // third comes when the row is already stored.
  const { table, type, rows } = await open(people({ accept: () => Promise.resolve() }))
  await table.add()
  await type('甲')
  await Promise.all([table.confirm(), table.confirm()])
  await table.confirm()
  expect(rows()).toEqual(['甲 1 1'])
})

test('a change is dropped with a message if its row has been deleted', async () => {
  const { form, table, type, rows, row } = await open(people(), saved('甲', 1))
  await table.change(row('甲'))
  await type('乙')
  form.fill('people', [])
  await table.confirm()
  expect([rows(), standIn.said, table.state.editor]).toEqual([['甲 1 2'], ['该条信息已被删除，本次修改未保存'], undefined])
})

test('a refused row stays in the editor, and the stored row stays as it was', async () => {
  const accept: Table['accept'] = (row, { otherRows }) => (otherRows.some(({ name }) => name === row.name) ? '该人员已添加' : undefined)
  const { table, type, store, rows, row } = await open(people({ accept }), saved('甲', 1), saved('乙', 2))
  await store('乙', row('甲'))
  await type('')
  await table.confirm()
  expect(standIn.said).toEqual(['该人员已添加', '姓名不能为空'])
  expect(table.state.editor!.row).toBe(row('甲'))
  table.cancel()
  expect(rows()).toEqual(['甲 1 1', '乙 2 1'])
})

test('a refused row shows all its faults, and the start value of a new row can depend on `at`', async () => {
  const fields: Table['fields'] = {
    name: { label: '姓名', must: true },
    kind: { label: '类型', start: ({ operation }) => `第${operation}类` },
  }
  const { table } = await open(people({ fields, accept: () => '该人员受限' }))
  await table.add()
  await table.confirm()
  const row = table.state.editor!.fields
  // Only the text from `accept` is in `said`; the missing name is shown at its field. So both
  // checks ran, and neither stopped the other.
  expect([standIn.said, row.shownFault('name'), row.data.kind]).toEqual([['该人员受限'], '姓名不能为空', '第1类'])
})

test('if `add` gives a text, no row is added; if `remove` gives a text, the person has to confirm it first', async () => {
  const words: Partial<Table> = { add: (at) => !at.rows('people').length || '只能添加一位', remove: () => '确认要删除吗？' }
  const { table, store, rows, row } = await open(people(words))
  await store('甲')
  await table.add()
  expect([table.state.editor, toasts.map(({ text }) => text)]).toEqual([undefined, ['只能添加一位']])
  await table.remove(row('甲'))
  expect([standIn.said, rows()]).toEqual([['确认要删除吗？'], []])
})

test('rows are saved with the texts of their codes', async () => {
  const fields = { name: {}, role: { label: '职务', list: async () => [{ value: '1', text: '经理' }] } }
  const { form } = await open(people({ fields }), { ...saved('甲', 1), role: '1' })
  expect(await form.dataSave()).toMatchObject({ people: { zoneData: [{ role: '1', roleName: '经理' }] } })
})

test('a code gets its current text from the list; if the code is not in the list, the old text stays', async () => {
  const fields = { name: {}, role: { label: '职务', list: [{ value: '1', text: '总经理' }] } }
  // Both rows come with the old text 经理. Code 1 is in the list, so 总经理 replaces it. Code 9 is not,
  // so the old text is all there is to show.
  const named = (at: number, role: string) => ({ ...saved('甲', at), role, roleName: '经理' })
  const { form, table } = await open(people({ fields }), named(1, '1'), named(2, '9'))
  expect(table.rows.map((row) => table.text(row, 'role'))).toEqual(['总经理', '经理'])
  expect(await form.dataSave()).toMatchObject({ people: { zoneData: [{ roleName: '总经理' }, { roleName: '经理' }] } })
})

test('a row is stored as it was checked, even if the person types during the check', async () => {
  const asked: string[] = []
  const { table, type, store, rows } = await open(
    people({
      // Types 丙 while `confirm` waits for the answer. The names in `asked` show that the empty
      // name never got this far, and the stored 乙 shows that the later 丙 was left out.
      async verify({ name }) {
        asked.push(name)
        await type('丙')
        return name === '甲' ? '该人员受限' : undefined
      },
    }),
  )
  await store('甲')
  await type('')
  await table.confirm()
  await type('乙')
  await table.confirm()
  expect([rows(), asked, standIn.said]).toEqual([['乙 1 1'], ['甲', '乙'], ['该人员受限', '姓名不能为空']])
})

test('a table inside a row is stored as text in that row', async () => {
  // `asText` maps a property of the stored text to a field of the inner table: `je` holds what the
  // editor calls `money`.
  const shares = defineTable({ title: '出资', fields: { money: { label: '金额' } }, asText: { je: 'money' } })
  const { table, rows, row } = await open(people({ fields: { name: {}, shares: { table: shares } } }), {
    ...saved('甲', 1),
    shares: '[{"je":"5"}]',
  })
  await table.change(row('甲'))
  const inner = table.state.editor!.fields.tables.get('shares')!
  await inner.add()
  await inner.state.editor!.fields.choose('money', '7')
  await inner.confirm()
  // Confirming the inner row changes only what the outer editor holds. The stored row takes the
  // new text when the outer row is confirmed too.
  expect(row('甲').shares).toBe('[{"je":"5"}]')
  await table.confirm()
  expect([row('甲').shares, rows()]).toEqual(['[{"je":"5"},{"je":"7"}]', ['甲 1 3']])
})

/** Opens a table whose only row holds a table of contributions. `openShares` opens this row and gives the table inside it. */
async function openWithShares(text: string) {
  const shares = defineTable({ title: '出资', fields: { money: { label: '金额' } }, asText: { je: 'money' } })
  const { table, row } = await open(people({ fields: { name: {}, shares: { table: shares } } }), { ...saved('甲', 1), shares: text })
  const openShares = async () => {
    await table.change(row('甲'))
    return table.state.editor!.fields.tables.get('shares')!
  }
  return { table, row, openShares }
}

test('unconfirmed changes of a row within a row come back when the outer row is opened again', async () => {
  const { table, row, openShares } = await openWithShares('[{"je":"5"},{"je":"6"}]')
  const before = await openShares()
  await before.change(before.rows[1])
  await before.state.editor!.fields.choose('money', '7')
  before.leave()
  await before.remove(before.rows[0])
  table.leave()
  const after = await openShares()
  // The row with 6 now stands first, as the one with 5 was removed, and its 7 is still
  // unconfirmed. So the outer `confirm` is refused until the inner row is confirmed.
  await table.confirm()
  expect(standIn.said).toEqual([expect.stringContaining('出资中有未确认的内容')])
  await after.change(after.rows[0])
  await after.confirm()
  await table.confirm()
  expect(row('甲').shares).toBe('[{"je":"7"}]')
})

test('the unconfirmed values of a row within a row do not get into another row', async () => {
  const { table, openShares } = await openWithShares('[{"je":"5"},{"je":"6"},{"je":"7"}]')
  const typeMoney = async (money: string, at: number) => {
    await inner.change(inner.rows[at])
    await inner.state.editor!.fields.choose('money', money)
  }
  let inner = await openShares()
  await typeMoney('60', 1)
  inner.leave()
  await inner.remove(inner.rows[0])
  // Removing the row with 5 moved this row from place 1 to 0. Its unconfirmed 60 has to move along
  // and must not stay at place 1, where the row with 7 now stands.
  await inner.change(inner.rows[0])
  await inner.confirm()
  await typeMoney('61', 0)
  inner.leave()
  table.leave()
  inner = await openShares()
  // `isUnconfirmed` is handed over without its table, so it has to work without `this`.
  expect(inner.rows.map(inner.isUnconfirmed)).toEqual([true, false])
})

test('a hidden table with `dropHidden` keeps its rows, but neither counts nor saves them; a required table needs a row', async () => {
  const def = defineForm({
    sections: [
      {
        fields: {
          none: { start: '0' },
          people: {
            table: people(),
            must: '至少有一名监事',
            when: (data) => data.none !== '1',
            lock: (data) => data.none === '2',
            dropHidden: true,
          },
        },
      },
    ],
  })
  const form = new Form(def, { model: { people: { zoneData: [saved('甲', 1)] } } })
  await form.load()
  form.fill('people', [...form.rows('people'), { name: '乙' }])
  const collected = async () =>
    (await form.dataProcessing()).people.zoneData.map((row: ZoneRow) => [row.name, row.cf_recordState].join(' '))
  // With 1 the table is hidden: it counts no rows and collects none. With 2 it is shown but
  // locked, and both rows are back, so hiding did not delete them.
  await form.choose('none', '1')
  expect([form.at.rows('people').length, await collected(), await form.dataVerification()]).toEqual([0, [], true])
  await form.choose('none', '2')
  expect([await collected(), form.tables.get('people')!.allows('add')]).toEqual([['甲 1', '乙 3'], false])
  form.fill('people', [])
  expect([await form.dataVerification(), standIn.said, form.shownFault('people')]).toEqual([false, ['至少有一名监事'], '至少有一名监事'])
})

test('if the editor hides a fixed value, every row gets it, even if nobody opens the row', async () => {
  // `mark` has no label and `share` is never shown, so both get their values without an editor.
  // `kind` can be seen there, and the unopened 甲 keeps its 20.
  const fields: Table['fields'] = {
    name: { label: '姓名' },
    kind: { label: '类型', fixed: '10' },
    mark: { fixed: 'gdxx' },
    share: { label: '份额', when: () => false, fixed: (row, at) => `${row.name}/${at.rows('people').length}` },
  }
  const { form, table } = await open(people({ fields }), { name: '甲', kind: '20' }, { name: '乙' })
  expect(table.rows.map((row) => table.text(row, 'share'))).toEqual(['甲/2', '乙/2'])
  expect((await form.dataProcessing()).people.zoneData).toMatchObject([
    { kind: '20', mark: 'gdxx', share: '甲/2' },
    { mark: 'gdxx', share: '乙/2' },
  ])
})

test('without `asText`, a table inside a row stores whole rows; if the stored text is not a list, it stays until a row is stored', async () => {
  const shares = defineTable({ title: '出资', fields: { money: { label: '金额' } } })
  // The text `0` is valid JSON but not a list. The inner table shows no rows, and confirming the
  // outer row untouched must not turn the text into `[]`.
  const { table, row } = await open(people({ fields: { name: {}, shares: { table: shares } } }), { ...saved('甲', 1), shares: '0' })
  await table.change(row('甲'))
  await table.confirm()
  expect(row('甲').shares).toBe('0')
  await table.change(row('甲'))
  const inner = table.state.editor!.fields.tables.get('shares')!
  expect(inner.rows).toEqual([])
  await inner.add()
  await inner.state.editor!.fields.choose('money', '7')
  await inner.confirm()
  await table.confirm()
  expect(JSON.parse(row('甲').shares)).toMatchObject([{ money: '7', SUB_TBL_NUM: '1', cf_recordState: '1' }])
})

test('if people can’t change a row, they can still look at it', async () => {
  const { table, row } = await open(people({ change: () => false }), saved('甲', 1))
  // `change` still opens the editor, but only for reading. Removal is decided separately, so it
  // stays allowed.
  await table.change(row('甲'))
  expect([table.state.editor!.readOnly, table.allows('remove')]).toEqual([true, true])
})
