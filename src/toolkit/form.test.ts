/*
 * Drives forms the way a page and a person would, then compares the values, the saved record and
 * the messages. A test defines a small form, opens it with or without a saved record, and chooses
 * or types values by field code; checking and saving load the form first if the test hasn't. With
 * a picker, the test keeps the promise of `openPicker` open, takes the question from the shared
 * `questions` list, answers it, and awaits the promise before it looks at the data.
 */
import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../sandbox/standin'
import { questions } from '@/platform/ask'
import { openPicker } from './choosing'
import { defineForm, defineTable, yesNo, type Field, type Item } from './definition'
import { Form } from './form'
import { fixedLine, mobile, wholeNumber } from './rules'

const standIn = useStandIn()
/**
 * Polls until a question is open and returns the first one. An answered question must have left
 * the list before the next call, or the test would get the old one again.
 */
const nextQuestion = () => vi.waitUntil(() => questions[0], 60_000)
/**
 * Needs at least one digit, so '' fails here. An optional field can still be emptied, because the
 * form doesn't run `checks` on an empty value.
 */
const digits = (value: string) => /^\d+$/.test(value)

test('the person is told the first fault on the screen, and its section unfolds', async () => {
  const def = defineForm({
    sections: [
      {
        title: '甲',
        fields: { name: { label: '姓名', must: true }, phone: { label: '电话', must: '请留下电话', checks: [[digits, '电话不正确']] } },
      },
      { title: '乙', when: (data) => data.name === '乙', fields: { hidden: { label: '隐藏', must: true } } },
      {
        title: '丙',
        fields: {
          size: { label: '人数', checks: [[digits, '人数不正确']] },
          note: { label: '备注', must: true, when: (data) => data.size === '9' },
        },
      },
    ],
  })
  const form = new Form(def)
  expect(await form.dataSave(1)).toBe(false)
  // Section 乙 stays folded and its required field causes no fault, because its `when` needs the
  // name '乙'.
  expect([form.attention.to?.field, [...form.open]]).toEqual(['name', [true, false, false]])

  // A value of blanks counts as empty, so the next check tells the same message a second time.
  await form.choose('name', '  ')
  await form.dataVerification()
  await form.choose('name', '甲')
  await form.dataVerification()
  await form.choose('phone', '1-2')
  await form.dataVerification()
  await form.choose('phone', '12')
  await form.choose('size', 'x')
  await form.dataVerification()
  // With `size` empty again, the form has no fault left: `note` is required, but is shown only for
  // the size '9'.
  await form.choose('size', '')
  expect(standIn.said).toEqual(['姓名不能为空', '姓名不能为空', '请留下电话', '电话不正确', '人数不正确'])
  // The hidden fields `hidden` and `note` still get their keys in the record, with empty values.
  expect(await form.dataSave(1)).toEqual({ name: '甲', phone: '12', hidden: '', size: '', note: '' })
})

test('faults from checks of the whole form are shown beside the fields until something changes', async () => {
  const def = defineForm({
    sections: [{ fields: { from: { label: '起' }, to: { label: '止' } } }],
    verify: [(data) => data.from > data.to && ['to', '止早于起'], (data) => data.from > '2' && ['from', '起太晚']],
  })
  // Both checks of `verify` fail with these values: '3' > '2' holds for the order of the two
  // fields and for the limit of `from`.
  const form = new Form(def, { model: { from: '3', to: '2' } })
  await form.dataVerification()
  // Both faults are marked, but only the first in the order of `verify` is told.
  expect([standIn.said, form.shownFault('from'), form.shownFault('to')]).toEqual([['止早于起'], '起太晚', '止早于起'])
  // Changing `from` also removes the mark at `to`, because a fault from `verify` can depend on
  // several fields.
  await form.choose('from', '1')
  expect(form.shownFault('to')).toBe('')
})

test('the value of a hidden field is saved, unless the field has `dropHidden`', async () => {
  const shown = (data: { answer: string }) => data.answer === '1'
  const def = defineForm({
    sections: [{ fields: { answer: {}, kept: { label: '甲', when: shown }, dropped: { label: '乙', when: shown, dropHidden: true } } }],
  })
  const form = new Form(def, { model: { answer: '1', kept: 'a', dropped: 'b' } })
  await form.load()
  await form.choose('answer', '0')
  // Both fields are hidden now. `dropped` is emptied in the record, not in the form.
  expect(await form.dataSave()).toEqual({ answer: '0', kept: 'a', dropped: '' })
  await form.choose('answer', '1')
  // 'b' comes back because the form kept it while the field was hidden.
  expect(await form.dataSave()).toEqual({ answer: '1', kept: 'a', dropped: 'b' })
})

test('a `fixed` value is always current; while it is `undefined`, the field has its own value again', async () => {
  const def = defineForm({
    sections: [
      {
        fields: {
          kind: {
            list: [
              { value: '1', text: '个人' },
              { value: '2', text: '家庭' },
            ],
          },
          size: { label: '人数', fixed: (data) => (data.kind === '1' ? '1' : undefined) },
          family: { label: '家庭成员', must: true, when: (data) => data.size !== '1' },
        },
      },
    ],
    saved: { text: ({ kind, size }, at) => `${at.label('kind', kind)}${size}人` },
  })
  const form = new Form(def, { model: { kind: '2', size: '3' } })
  await form.load()
  // Saves without a check, because `family` is visible, required and empty here; `dataSave(1)`
  // would return `false`.
  expect([form.locked('size'), form.shown('family'), await form.dataSave()]).toMatchObject([false, true, { size: '3', text: '家庭3人' }])
  await form.choose('kind', '1')
  // The fixed size '1' hides `family`, so the checked save succeeds. `saved.text` is built from
  // the same current values: the label 个人 and the size 1.
  expect([form.locked('size'), form.shown('family'), await form.dataSave(1)]).toMatchObject([true, false, { size: '1', text: '个人1人' }])
  await form.choose('kind', '2')
  // The '3' from the saved record was covered by the fixed '1', not overwritten.
  expect(form.data.size).toBe('3')
})

test('a list says what has to be chosen first, and ignores the answer to an older request', async () => {
  // Collects the `resolve` function of each request in the order of the requests, so that the test
  // decides when and in which order they are answered.
  const answers: ((items: Item[]) => void)[] = []
  const def = defineForm({
    sections: [
      {
        fields: {
          city: { label: '城市' },
          organ: { label: '机关', list: ({ city }) => (city ? new Promise<Item[]>((resolve) => answers.push(resolve)) : '请先选择城市') },
        },
      },
    ],
  })
  const form = new Form(def)
  await form.load()
  // The second tap is ignored, because the app is still handling the first one.
  await Promise.all([openPicker(form, 'organ'), openPicker(form, 'organ')])
  expect(standIn.said).toEqual(['请先选择城市'])

  // Starts a request for the city that is chosen at the moment of the call.
  const organs = () => form.lists.load('organ', form.fields.get('organ')!.list, form.data, form.at)
  await form.choose('city', '甲')
  // Not awaited here: the promise stays open until the test calls `answers[0]`, so waiting would
  // block the test.
  const first = organs()
  await form.choose('city', '乙')
  const second = organs()
  // The newer request, for 乙, is answered first. The late answer for 甲 must not replace its items.
  answers[1]([{ value: '2', text: '乙局' }])
  answers[0]([{ value: '1', text: '甲局' }])
  await Promise.all([first, second])
  expect(form.items('organ')).toEqual([{ value: '2', text: '乙局' }])
})

test('if only the days between two dates are allowed, people choose the day on a calendar', async () => {
  // Months count from 0 in `Date`, so this is 1 to 31 January 2026.
  const between = (): [Date, Date] => [new Date(2026, 0, 1), new Date(2026, 0, 31)]
  const form = new Form(defineForm({ sections: [{ fields: { day: { label: '日期', kind: 'date', between } } }] }))
  // Awaiting the picker here would block the test, because it finishes only after the calendar is
  // answered below.
  const choosing = openPicker(form, 'day')
  const calendar = await nextQuestion()
  calendar.answer(new Date(2026, 0, 5))
  await choosing
  expect([calendar.kind, calendar.props.between, form.data.day]).toEqual(['calendar', between(), '2026-01-05'])
})

/**
 * The order of the keys matters: the test below pairs them by position with the saved values, as
 * code and name of province, city and district.
 */
const places = { shop_pro_hidden: {}, shop_pro: {}, shop_city_hidden: {}, shop_city: {}, shop_cou_hidden: {}, shop_cou: {} }

test.each(['region', 'domicile'] as const)('in a saved %s without the code of its city, people choose the city anew', async (kind) => {
  const parts = Object.keys(places) as (keyof typeof places)[]
  // The third value, the code of the city, is empty, although the city's name and the district are
  // complete.
  const saved = ['990000', 'Kelvar自治区', '', '云屏市', '990101', '云岭区']
  const model = Object.fromEntries(parts.map((part, at) => [part, saved[at]]))
  const def = defineForm({ sections: [{ fields: { shop_show: { label: '住所', kind, parts }, ...places } }] })
  const form = new Form(def, { model: { ...model, shop_show: 'Kelvar自治区云屏市云岭区' } })
  await form.load()
  const choosing = openPicker(form, 'shop_show')
  const { props, answer } = await nextQuestion()
  // An answer without a value closes the picker without a choice.
  answer()
  await choosing
  // Only the province can be locked.
  expect([props.start, props.keepLevels ?? 1]).toEqual([[{ value: '990000', text: 'Kelvar自治区' }], 1])
})

/** A form whose lists fail until `server.answers` is set. */
function withFailingList() {
  // The tests change this object after the form is built. The list reads it again on each request,
  // so a later attempt can succeed.
  const server = { answers: false }
  const colours = async (): Promise<Item[]> => {
    if (!server.answers) throw new Error('no reply')
    return [{ value: 'r', text: '红' }]
  }
  const cars = defineTable({ title: '车辆', fields: { paint: { label: '漆色', list: colours } } })
  const def = defineForm({
    sections: [{ fields: { colour: { label: '颜色', list: colours }, cars: { table: cars } } }],
    prefill(data, at) {
      // 'x' is not in the list and 'r' below is. Asking for the codes also records both lists as
      // needed for filling the form, which `incomplete` relies on.
      data.colour = at.codeInList('colour', 'x')
      at.fill('cars', [{ paint: at.codeInList('paint', 'r') }])
    },
  })
  return { def, server }
}

test('if `onChange` fails, the field gets its old value, text and codes back, and the caller gets the error', async () => {
  const chosen = () => Promise.reject(new Error('no reply'))
  const def = defineForm({
    sections: [
      {
        fields: {
          on: { label: '变更', kind: 'switch', start: '0', list: yesNo, onChange: chosen },
          home: { label: '居住地', kind: 'region', start: '云屏市', onChange: chosen },
          homeCode: { start: '990100' },
        },
      },
    ],
  })
  const form = new Form(def)
  await expect(form.choose('on', '1')).rejects.toThrow('no reply')
  // The third argument sets the code together with the name, so both must be restored when
  // `onChange` rejects.
  await expect(form.choose('home', '锦溪区', { homeCode: '990102' })).rejects.toThrow('no reply')
  expect(form.data).toMatchObject({ on: '0', onName: '否', home: '云屏市', homeCode: '990100' })
})

// What is removed depends on the kind and the checks of the field, not on the text alone.
// '1391234-5678' loses its hyphen in a field for mobile numbers, but '138-0000-0001' keeps its
// hyphens in a field for whole numbers.
test.each<[field: Omit<Field, 'parts'>, typed: string, left: string]>([
  [{}, ' a b ', 'a b'],
  [{ kind: 'password' }, ' a b ', ' a b '],
  // A mobile number as phones copy it from their contacts.
  [{ checks: [mobile] }, '\u202d139 1234 5678\u202c', '13912345678'],
  [{ kind: 'digits', checks: [[mobile, '手机号码不正确']] }, '1391234-5678', '13912345678'],
  [{ kind: 'idcard' }, '110101 19900307 168x', '11010119900307168X'],
  [{}, '110101-19900307-168X', '11010119900307168X'],
  // Texts from spreadsheets and chats.
  [{ checks: [mobile] }, '+86 139 1234 5678', '13912345678'],
  [{ kind: 'digits' }, '8613912345678', '13912345678'],
  [{ kind: 'digits' }, '139.1234.5678（WeChat同号）', '13912345678'],
  [{ kind: 'code' }, '112233您的验证码是482913，5分钟内有效', '482913'],
  [{ kind: 'code' }, '验证码：482 913，5分钟内有效', '482913'],
  [{ kind: 'idcard' }, '１１０１０１１９９００３０７１６８ｘ', '11010119900307168X'],
  [{}, ' 91990101 kelyar ０１２０', '91990101KELYAR0120'],
  [{}, '统一社会信用代码：91990101KELYAR0120', '91990101KELYAR0120'],
  [{}, '统一社会信用代码\t91990101KELYAR0120', '91990101KELYAR0120'],
  [{}, '赵敏：140105197511202027', '赵敏：140105197511202027'],
  [{}, '赵\u3000敏', '赵敏'],
  // Voice input ends every text with a full stop.
  [{}, '赵敏。', '赵敏'],
  [{ checks: [mobile] }, '139 1234 5678。', '13912345678'],
  [{ kind: 'lines' }, '住所有误。', '住所有误。'],
  // Here blanks and hyphens belong to the value: a user name, landlines, a foreign licence's number, an old registration number.
  [{ kind: 'username' }, '110101 19900307 168X', '110101 19900307 168X'],
  [{ checks: [fixedLine] }, '010-12345678', '010-12345678'],
  [{ checks: [mobile] }, '0990-2300001', '0990-2300001'],
  // Nobody has 13,800,000,001 employees.
  [{ kind: 'digits', checks: [wholeNumber] }, '138-0000-0001', '138-0000-0001'],
  [{}, '13 912 345 678', '13 912 345 678'],
  [{}, '赵 敏 君', '赵 敏 君'],
  // This foreign licence's number has the check character of a credit code, but no region.
  [{}, 'hrb2024k0070017abl', 'hrb2024k0070017abl'],
  [{}, '110101-900307168', '110101-900307168'],
])('when the person leaves the field %o, the typed "%s" becomes "%s"', async (field, typed, left) => {
  const form = new Form(defineForm({ sections: [{ fields: { one: { label: '号码', ...field } } }] }))
  await form.choose('one', typed)
  // `choose` stores the text, and leaving the field tidies it, so the test needs both steps.
  await form.leaveField('one')
  expect(form.data.one).toBe(left)
})

test('a number is stored without its unit already while people type it, because the app can be closed then', async () => {
  const form = new Form(defineForm({ sections: [{ fields: { area: { label: '营业面积（平方米）', kind: 'number' } } }] }))
  // Uses `type` without `leaveField`, so the unit must be gone before the person leaves the field.
  await form.type('area', '135平方米')
  expect(form.data.area).toBe('135')
})

test('a `screenOnly` value is not saved, and a field can be saved under a different name', async () => {
  const def = defineForm({
    sections: [{ fields: { joined: { label: '地址', screenOnly: true }, city: { label: '城市', savedAs: 'CITY' } } }],
  })
  // The record uses the name `CITY`, which fills the field `city`. The saved 'x' is not read into
  // `joined`.
  const form = new Form(def, { model: { CITY: '云屏市', joined: 'x' } })
  await form.load()
  expect([form.data.joined, await form.dataSave()]).toEqual(['', { CITY: '云屏市' }])
})

test('in a locked field, the rules are not checked, but a required value must not be empty', async () => {
  const name = (value: string) =>
    new Form(
      defineForm({ sections: [{ fields: { name: { label: '姓名', kind: 'locked', must: true, start: value, checks: [digits] } } }] }),
    )
  // The elements are evaluated in order, so `said` is read after both checks. The first name isn't
  // made of digits and still passes.
  expect([await name('阿依·努尔').dataVerification(), await name('').dataVerification(), standIn.said]).toEqual([
    true,
    false,
    ['姓名不能为空'],
  ])
})

test('one check marks the faults of all forms, tells the first, and asks the server only if there is no fault', async () => {
  const asked: string[] = []
  const part = (name: string) =>
    defineForm({
      sections: [{ title: name, fields: { a: { label: `${name}甲`, must: true }, b: { label: `${name}乙`, must: true } } }],
      // `void` drops the new length that `push` returns. Any truthy result of `lastly` counts as a
      // refusal.
      lastly: () => void asked.push(name),
    })
  const form = new Form(defineForm({ sections: [{ forms: { one: { form: part('一') }, two: { form: part('二') } } }] }))
  expect([await form.dataVerification(), standIn.said, asked]).toEqual([false, ['一甲不能为空'], []])
  // Two forms with two empty required fields each give 4 faults, though one message was told.
  expect([form.faultCount, form.sons.two.shownFault('b')]).toEqual([4, '二乙不能为空'])
  for (const son of Object.values(form.sons)) for (const code of ['a', 'b']) await son.choose(code, 'x')
  // `faultCount` is read before the new check, so the choices alone have already removed the
  // marks.
  expect([form.faultCount, await form.dataVerification(), asked]).toEqual([0, true, ['一', '二']])
})

test('a form loads although its list fails, and the picker offers to try again', async () => {
  const { def, server } = withFailingList()
  // The saved text 朱红 differs from the list's 红, so the test can tell which of them the table
  // shows.
  const row = { paint: 'r', paintName: '朱红', SUB_TBL_PK: 'k', SUB_TBL_NUM: '1', cf_recordState: '1' }
  const form = new Form(def, { model: { colour: 'r', cars: { zoneData: [row] } } })
  await form.load()
  const cars = form.tables.get('cars')!
  // `incomplete` is false because a saved form doesn't run `prefill`, so no list was needed to
  // fill it.
  expect([form.incomplete, form.data.colour, cars.text(cars.rows[0], 'paint')]).toEqual([false, 'r', '朱红'])

  const choosing = openPicker(form, 'colour')
  const failed = await nextQuestion()
  expect(failed.props).toMatchObject({ failed: true, items: [] })
  // Must be set before 'retry' is answered, because that answer requests the list again.
  server.answers = true
  failed.answer('retry')
  const ready = await nextQuestion()
  expect(ready.props).toMatchObject({ failed: false, items: [{ value: 'r' }] })
  ready.answer('r')
  await choosing
  expect(form.data.colourName).toBe('红')

  const closing = openPicker(form, 'colour')
  const closed = await nextQuestion()
  closed.answer()
  await closing
  // Closing the picker keeps the code and its text, and leaves no question open.
  expect([form.data.colour, form.data.colourName, questions]).toEqual(['r', '红', []])
})

test('if a list was missing when a new form was filled, the form is `incomplete`', async () => {
  const { def, server } = withFailingList()
  const without = new Form(def)
  await without.load()
  // `without` is already filled and doesn't load its lists again, so only `complete` benefits from
  // this.
  server.answers = true
  const complete = new Form(def)
  await complete.load()
  // A code is removed only if its list was loaded and does not contain the code.
  const filled = (form: Form) => [form.incomplete, form.data.colour, form.tables.get('cars')!.rows[0].paint]
  // `without` keeps the unknown 'x' because it couldn't be compared with a list; `complete` loses
  // it. 'r' stays in both.
  expect([filled(without), filled(complete)]).toEqual([
    [true, 'x', 'r'],
    [false, '', 'r'],
  ])
})

test('if a list is missing, a new form is `incomplete` only if the list was needed to fill it', async () => {
  const { def, server } = withFailingList()
  // This `prefill` sets the code without asking `at` for a list, so the failed lists don't count
  // as needed.
  const form = new Form({ ...def, prefill: (data) => void (data.colour = 'x') })
  await form.load()
  expect([form.incomplete, form.lacksLists]).toEqual([false, true])
  server.answers = true
  // Requests the failed lists again; those that are already loaded are not fetched a second time.
  await form.getDataDictionaries()
  expect(form.lacksLists).toBe(false)
})

test.each(['RADEDE_SC_ENTTYPE', { code: 'RADEDE_SC_ENTTYPE', all: true } as const])(
  'the empty list %o counts as missing, and can be loaded again',
  async (list) => {
    // `result` is a JSON text inside the JSON reply. Each call builds a new `Response`, because a
    // body can be read only once.
    const empty = async () => new Response(JSON.stringify({ code: 0, result: '"[]"' }))
    vi.spyOn(globalThis, 'fetch').mockImplementation(empty)
    const form = new Form(defineForm({ sections: [{ fields: { type: { label: '类型', list } } }] }), { model: { type: '1' } })
    await form.getDataDictionaries()
    expect(form.lacksLists).toBe(true)
    // Removes the empty replies, so the next call reaches the `fetch` that was in place before.
    vi.restoreAllMocks()
    await form.getDataDictionaries()
    expect(form.lacksLists).toBe(false)
  },
)

test('places get their names if only codes were saved, and an address includes the detail that was typed later', async () => {
  const def = defineForm({
    sections: [
      {
        fields: {
          home: { label: '居住地', kind: 'region', parts: ['p', 'pName', 'c', 'cName', 'd', 'dName'] },
          p: {},
          pName: {},
          c: {},
          cName: {},
          d: {},
          dName: {},
          shop_show: { label: '经营场所', kind: 'address' },
          shop_hidden: {},
          shop: { label: '详细地址' },
        },
      },
    ],
  })
  // The names of the places are missing, and the code '000000' in `d` yields no name, so `home`
  // ends with the city.
  const form = new Form(def, { model: { p: '990000', c: '990100', d: '000000', shop_show: '云屏市云岭区', shop: '1号' } })
  await form.load()
  // Replaces the saved '1号'. The full address is joined when the record is built, so it has the
  // new detail.
  await form.choose('shop', '长宁路18号')
  expect(await form.dataSave()).toMatchObject({
    home: 'Kelvar自治区云屏市',
    cName: '云屏市',
    dName: '',
    shop_hidden: '云屏市云岭区长宁路18号',
  })
})

test('a container checks only the visible forms, saves all forms, and reacts only to changes by the person', async () => {
  const basic = defineForm({ sections: [{ fields: { kind: { label: '类型', must: true } } }] })
  const people = defineForm({
    sections: [
      { fields: { name: { label: '姓名', must: true, when: (_, at) => at.basic.kind === '2' }, size: { label: '人数', must: true } } },
    ],
  })
  const def = defineForm({
    basic: 'basic',
    sections: [
      {
        forms: {
          basic: { form: basic, onFieldChange: { kind: (value, at) => void (at.forms.people.data.size = value) } },
          people: { form: people, title: '人员' },
          seals: { form: people, when: () => false },
        },
      },
    ],
  })
  const model = { sonData: { basic: { kind: '1' }, people: { size: '5' } } }
  const form = new Form(def, { model })
  const record = await form.dataSave(1)
  // `seals` is hidden, so its empty required `size` doesn't stop the save, yet it is in the
  // record. The size '5' shows that loading `kind` didn't run `onFieldChange`, which would have
  // made it '1'.
  expect(record).toEqual({ sonData: { basic: { kind: '1' }, people: { name: '', size: '5' }, seals: { name: '', size: '' } } })

  await form.sons.basic.choose('kind', '2')
  expect(form.sons.people.data.size).toBe('2')
  // With the kind '2', `name` is visible, required and empty. `people` has a title and so starts
  // folded; the fault unfolds it.
  expect([await form.dataSave(1), form.unfolded.people, standIn.said]).toEqual([false, true, ['姓名不能为空']])
})

test('in a container, a form can read the tables of the other forms; on its own, it gets no rows', async () => {
  const shares = defineForm({ sections: [{ fields: { holders: { table: defineTable({ title: '股东', fields: { money: {} } }) } } }] })
  const capital = defineForm({
    sections: [
      {
        fields: {
          total: { label: '总额', fixed: (_, at) => String(at.rows('holders').reduce((sum, { money }) => sum + Number(money), 0)) },
        },
      },
    ],
  })
  const form = new Form(defineForm({ sections: [{ forms: { capital: { form: capital }, shares: { form: shares } } }] }))
  // The inner forms are created while the container loads, so `form.sons.shares` doesn't exist
  // before this.
  await form.load()
  form.sons.shares.fill('holders', [{ money: '3' }, { money: '4' }])
  // `capital` has no table `holders`, so it asks its container, which finds the rows in `shares`:
  // 3 + 4 = 7. Without a container there are no rows, and the sum stays at its start value 0.
  expect([form.sons.capital.data.total, new Form(capital).data.total]).toEqual(['7', '0'])
})
