/*
 * Tests the life of a business name: composing it, checking it, trying it out, declaring, saving,
 * reopening and deleting it, with `standIn` answering for the server. Most cases write a person's
 * input as a string of steps; `begin` composes a definition on the top page, `fill` applies the
 * steps in order, and the test then compares the full name, the form, or what `standIn` said and
 * stored. A watcher answers the pickers that open on the way, so the tests never answer one
 * themselves. `standIn`, `against` and `acceptsCommitment` are shared by the tests; `beforeEach`
 * renews the first two, but not the third.
 */
import { afterAll, beforeEach, describe, expect, it } from 'vitest'
import { watch } from 'vue'
import type { NameHit } from '@/app/operations/names'
import { endSession } from '@/app/session'
import { questions } from '@/platform/ask'
import { top } from '@/platform/pages'
import { branchName } from '@/pages/index/matter/declare/branch/fzmanage/branch-name'
import { companyName } from '@/pages/index/matter/declare/commonly/manage/company-name'
import { individualName } from '@/pages/index/matter/declare/personal/permanage/individual-name'
import { companyQuery } from '@/pages/index/matter/designa/domestic/company-query'
import { individualQuery } from '@/pages/index/matter/designa/individual/individual-query'
import { tapButton } from '@/toolkit/choosing'
import { defineForm, type Item } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { compose, Composer, type NameDefinition } from '@/toolkit/names/composer'
import { declareName, deleteName, saveName, tryName } from '@/toolkit/names/declare'
import { Composition } from '@/toolkit/names/composition'
import { residence } from '@/toolkit/names/fields'
import { shopWords } from '@/toolkit/names/lists'
import type { NameRecord } from '@/toolkit/names/record'
import { sampleHome } from '@/toolkit/names/samples'
import { anyId, useStandIn, withoutEmpty } from './standin'

const standIn = useStandIn()
/** Existing names that the name service has reported as reasons against the new name. */
const against: string[] = []
/**
 * Read at the moment a commitment picker is answered. No hook sets it back, so a test that makes
 * it false must make it true again before anything else is declared.
 */
let acceptsCommitment = true
/** Plays a person who chooses the second pronunciation and the second "商行". */
const stop = watch(questions, () => {
  // Dialogs are passed over and get no answer here. If nothing but dialogs is waiting, `picker` is
  // undefined and the optional chaining below turns the rest into a no-op.
  const picker = questions.find(({ kind }) => kind !== 'dialog')
  // Records the names before the picker is answered. The answer table below has no key for "hits",
  // so such a picker is answered with undefined.
  if (picker?.kind === 'hits') against.push(...(picker.props.hits as NameHit[]).flatMap(({ names }) => names))
  // Two endings have the text 商行, so they can only be told apart by their value. Picking the
  // second shows whether the code really follows the choice instead of looking the text up, which
  // would find the first.
  const shops = (picker?.props.items as Item[] | undefined)?.filter(({ text }) => text === '商行')
  // The whole table is built for each picker, whatever its kind, and then indexed by that kind.
  // That is why the parts need optional access: a commitment picker may have neither readings nor
  // items.
  picker?.answer({ reading: (picker.props.readings as string[])?.[1], commitment: acceptsCommitment, list: shops?.[1]?.value }[picker.kind])
})
afterAll(stop)
beforeEach(async () => {
  // Emptied in place, because the watcher pushes into this same array.
  against.length = 0
  await standIn.sandbox('reset', {})
  // Needed before each test, since some tests end the session.
  await standIn.logIn()
})

/** Words that people choose in a picker, with the other fields that the picker fills in. */
const terms: Record<string, object> = {
  百货: { industryCode: '5211', industryCategory: 'F' },
  融资租赁: { industryCode: '7111', industryCategory: 'L' },
  有限公司: { organizationCode: 'C4785AB130AE65D6E055000000000001' },
}

/** Fills in one field after the other, as a person does. An example of `steps`: "city=990100 district=990102". */
async function fill(name: Composer, steps: string) {
  // Splitting an empty string gives one empty step; the filter removes it, so '' means that
  // nothing is filled in. The steps are awaited one by one because a later choice can depend on an
  // earlier one or undo it. Values can't contain a space.
  for (const step of steps.split(' ').filter(Boolean)) {
    // "province=" gives an empty value, which takes an earlier choice back.
    const [code, value] = step.split('=')
    // A known term is written straight into the data together with its codes: "industryName=百货"
    // sets `industryName` to 百货, `industryCode` to 5211 and `industryCategory` to F. This bypasses
    // `form.choose`, so nothing that `choose` does beyond setting the value happens for these
    // terms.
    if (value in terms) Object.assign(name.form.data, { [code]: value }, terms[value])
    else await name.form.choose(code, value)
  }
  return name
}
const begin = async (def: NameDefinition, steps: string, query = {}) => fill(await compose(def, query, top()!), steps)

/**
 * 店 is not in `terms`, so it goes through `form.choose`, whereas 有限公司 below is written with its
 * organization code.
 */
const shop = 'industryName=百货 organizationWord=店'
const firm = 'industryName=百货 organizationWord=有限公司'

// The order of the steps is part of each case. In the third and fourth rows, city 990200 comes
// after district 990102 and drops it: the individual business is left without a region, while the
// company gets 松陵市. An individual business shows its city only in the row with 990481, which has
// no districts.
it.each<[string, NameDefinition, string, string]>([
  ['a district without its city', individualName, `city=990100 district=990102 keyWord=晨曦 ${shop}`, '锦溪区晨曦百货店（个体工商户）'],
  ['a city that has no districts', individualName, `city=990481 keyWord=晨曦 ${shop}`, '澜石市晨曦百货店（个体工商户）'],
  [
    'no district of another city',
    individualName,
    `city=990100 district=990102 city=990200 keyWord=晨曦 ${shop}`,
    '晨曦百货店（个体工商户）',
  ],
  [
    'no district of another city, for a company',
    companyName,
    `city=990100 district=990102 city=990200 keyWord=晨曦 ${firm}`,
    '松陵市晨曦百货有限公司',
  ],
  [
    'a street and the operator',
    individualName,
    `compoundMode=2 district=990102 street=人民路 operator=陈晓雨 ${shop}`,
    '锦溪区人民路陈晓雨百货店（个体工商户）',
  ],
  [
    'nothing of another mode',
    individualQuery,
    `street=人民路 keyWord=晨曦 compoundMode=3 district=990102 market=东风市场 ${shop}`,
    '锦溪区东风市场百货店',
  ],
  [
    'the whole region',
    companyName,
    `province=990000_1 city=990100_1 district=990102 keyWord=晨曦 ${firm}`,
    'Kelvar云屏锦溪区晨曦百货有限公司',
  ],
  ['no region that was taken back', companyName, `province=990000 city=990100 province= keyWord=晨曦 ${firm}`, '云屏市晨曦百货有限公司'],
  ['the region in brackets', companyQuery, `city=990100 keyWord=晨曦 layout=1 ${firm}`, '晨曦（云屏市）百货有限公司'],
  ['the region without brackets', companyQuery, `city=990100 keyWord=晨曦 layout=2 clearBrackets=1 ${firm}`, '晨曦百货云屏市有限公司'],
])('a full name holds %s', async (_, def, steps, full) => {
  expect((await begin(def, steps)).name).toBe(full)
})

// The last two columns are the city and district of the domicile, then the codes of the offered
// organs. A place of ' ' is two empty codes joined by a space. Choosing only district 990102 also
// yields its city 990100. Zone 990191 becomes 990171 in the domicile for `individualName`, but
// stays 990191 for `individualQuery`; its organs begin with 990191 in both.
it.each<[string, NameDefinition, string, string, string]>([
  ['the organ of its district, which has no lower offices', individualName, 'district=990102', '990100 990102', '990102000'],
  ['the organ of its district, or a lower office', individualName, 'district=990104', '990100 990104', '990104000 990104001 990104002'],
  ['the only organ that the server names', individualName, 'district=990101', '990100 990101', '990101000'],
  ['an office that the server names', individualName, 'district=990103', '990100 990103', '990103001 990103002'],
  ['its zone, under the code of the division', individualName, 'district=990191', '990100 990171', '990191000 990191001 990191002'],
  [
    'the organ of its county-level city, or a lower office',
    individualName,
    'city=990481 addrDistrict=990481002',
    '990481 990481002',
    '990481000 990481001 990481002',
  ],
  ['the organ of its district, for a company', companyName, `district=990101 ${firm}`, '990100 990101', '990101000'],
  ['the organ of the region that was chosen last', companyName, `district=990101 district= ${firm}`, '990100 990101', '990101000'],
  ['its zone, under the code used in names', individualQuery, 'district=990191', '990100 990191', '990191000 990191001 990191002'],
  ['no organ, because no region is chosen', individualQuery, 'district=990102 district=', ' ', ''],
  ['the organ of its city or of its district', companyQuery, `district=990102 ${firm}`, '990100 990102', '990100000 990102000'],
])('a business is registered at %s', async (_, def, steps, place, organs) => {
  const { form } = await begin(def, steps)
  // Loads the organs for the data as the last step left it, so that the items read below belong to
  // that region. They are joined in the order offered, so a changed order fails too.
  await form.lists.load('regorg', form.fields.get('regorg')!.list, form.data, form.at)
  expect([
    `${form.data.addrCity} ${form.data.addrDistrict}`,
    form
      .items('regorg')
      .map(({ value }) => value)
      .join(' '),
  ]).toEqual([place, organs])
})

it('if two endings have the same text, the chosen ending is kept', async () => {
  const name = await begin(individualName, '')
  // Opens the ending picker, which the watcher at the top answers with the second 商行.
  await tapButton(name.form, 'organizationWord')
  const same = (await shopWords()).filter(({ ORGANIZATIONAL_NAME }) => ORGANIZATIONAL_NAME === '商行')
  expect(name.record().info).toMatchObject({ organizationWord: '商行', organizationCode: same[1].ID })
})

it("a branch's full name can be corrected by hand, until one of its parts changes", async () => {
  const name = new Composition(branchName)
  await name.form.load()
  // The entries are chosen in the order written here, and the name is noted after each. `fullName`
  // must come after the parts it corrects and before `noWord`, whose change is what discards the
  // correction.
  const steps = {
    region: '云屏市',
    zihao: '晨曦',
    formality: '03',
    fullName: '云屏市晨曦营业部',
    noWord: '1',
    road: '人民路1号',
  }
  const names: string[] = []
  for (const [code, value] of Object.entries(steps)) {
    await name.form.choose(code, value)
    names.push(name.name)
  }
  // The first two names are left out because `formality` is not chosen yet. Then 营业部 replaces 分公司
  // by hand; `noWord` brings the composed name back, now without 晨曦; and the road takes the place
  // of 晨曦.
  expect(names.slice(2)).toEqual(['云屏市晨曦分公司', '云屏市晨曦营业部', '云屏市分公司', '云屏市人民路1号分公司'])
})

it('if another domicile is chosen, the organs of the new district and of its city are offered', async () => {
  const form = new Form(defineForm({ sections: [{ fields: residence }] }), { model: sampleHome })
  await form.load()
  const organs = async () => {
    await form.lists.load('organ', residence.organ.list, form.data, form.at)
    return form.items('organ').map(({ value }) => value)
  }
  expect(await organs()).toEqual(['990101000', '990100000'])
  // The codes are written before the text is chosen, so whatever the choice of `home` sets off
  // already finds the new city and district.
  Object.assign(form.data, { homeCity: '990500', homeDistrict: '990501' })
  await form.choose('home', '鹭川市云杉区')
  expect(await organs()).toEqual(['990501000', '990500000'])
})

it('offers no organ of another district if the list can’t be loaded', async () => {
  const { form } = await begin(individualName, 'district=990101')
  const load = () => form.lists.load('regorg', form.fields.get('regorg')!.list, form.data, form.at)
  // Puts organs of 990101 into the list first. Without them, an empty list at the end would not
  // show that old items are removed when loading fails.
  await load()
  await form.choose('district', '990103')
  await standIn.sandbox('next', { operation: 'napout.queryRegorgLimitSetting', reply: 'break' })
  await load()
  expect(form.items('regorg')).toEqual([])
})

it('the domicile has the same places as the name, and only the missing places are chosen by hand', async () => {
  const locks = async (def: NameDefinition, steps: string) => {
    const { form } = await begin(def, steps)
    return [form.locked('addrCity'), form.locked('addrDistrict')]
  }
  for (const def of [individualName, individualQuery, companyQuery, companyName]) {
    // A place chosen in the name locks the same place of the domicile; a place that the name lacks
    // stays open. Taking back the district therefore unlocks the district but not the city.
    expect(await locks(def, '')).toEqual([false, false])
    expect(await locks(def, 'city=990100')).toEqual([true, false])
    expect(await locks(def, 'city=990100 district=990102')).toEqual([true, true])
    expect(await locks(def, 'city=990100 district=990102 district=')).toEqual([true, false])
  }
  // The definitions differ once the city is taken back: `individualQuery` unlocks it, while
  // `companyName` keeps the domicile's city locked, just as its organs stay those of the region
  // chosen last.
  expect(await locks(individualQuery, 'city=990100 city=')).toEqual([false, false])
  expect(await locks(companyName, 'city=990100 city=')).toEqual([true, false])
})

it('the district of a domicile can be chosen only after its city', async () => {
  const { form } = await begin(individualName, '')
  const load = () => form.lists.load('addrDistrict', form.fields.get('addrDistrict')!.list, form.data, form.at)
  // `load` resolves to the words that tell people what to choose first, or to undefined if the
  // list could be loaded.
  expect(await load()).toBe('请先选择城市')
  await form.choose('addrCity', '990100')
  expect([await load(), form.items('addrDistrict')[0].text]).toEqual([undefined, '云岭区'])
})

it.each([
  ['another region in the name', 'district=990102 regorg=990102000 district=990101'],
  ['another district for the domicile', 'city=990100 addrDistrict=990102 regorg=990102000 addrDistrict=990101'],
])('if people choose %s, they choose the registration organ again', async (_, steps) => {
  // An organ belongs to a district, so 990102000 must not survive the change to 990101. An empty
  // string, not undefined, marks the organ as not chosen.
  for (const def of [individualName, companyName]) expect((await begin(def, steps)).form.data.regorg).toBe('')
})

it('a city offers its districts, and the short form of a city also offers their short forms', async () => {
  const offered = async (city: string) => {
    const { form } = await begin(companyName, `city=${city}`)
    // Narrows the list to three districts by the start of their codes, so a short form such as
    // 990121_1 passes as well. Only 990121 gains a short form here, and only under the short form
    // of the city.
    return form.items('district').flatMap(({ value }) => (/^99010[12]|^990121/.test(value) ? [value] : []))
  }
  expect(await offered('990100')).toEqual(['990101', '990102', '990121'])
  expect(await offered('990100_1')).toEqual(['990101', '990102', '990121', '990121_1'])
})

const article7 = expect.stringContaining('第七条')
/**
 * Told for 融资租赁 once no other fault is left: `individualName` and `companyName` reach it after the
 * organ is chosen, `companyQuery` without an ending or an organ.
 */
const finance = '当前企业全名包含禁用字符，请修改后再操作'

describe('the first fault is told', () => {
  // The steps of one case build on each other, so their order can't be changed freely. For
  // example, "street=云屏路" causes a fault, and "street=" removes it, which brings the missing
  // industry to light.
  it.each<[string, NameDefinition, [steps: string, words: unknown][]]>([
    [
      'of an individual business',
      individualName,
      [
        ['', '请选择行政区划'],
        ['city=990100', article7],
        ['district=990102', '请填写字号'],
        ['keyWord=晨', '字号长度为2-6个汉字'],
        ['keyWord=A晨B曦A', '"A","B"不在总局通用规范汉字表里'],
        ['keyWord=晨曦 street=云屏路', expect.stringContaining('请勿将省市区行政区划填写入街道中')],
        ['street=', '请选择行业特点'],
        ['industryName=融资租赁', '请选择组织形式'],
        ['organizationWord=店', '请选择登记机关'],
        ['regorg=990102000', finance],
        ['compoundMode=2', '请填写街道（乡镇）名'],
        ['street=人民路1号', '街道（乡镇）名必须为汉字'],
        ['street=人民路', '请填写经营者姓名'],
        ['compoundMode=3', '请填写市场名'],
      ],
    ],
    [
      'of a company',
      companyName,
      [
        ['', '请输入名称行政区划！'],
        ['province=990000_1', '请输入字号内容！'],
        ['keyWord=晨曦a', '字号必须为汉字，最少2个，最多六个！'],
        ['keyWord=晨曦', '请输入行业内容！'],
        ['industryName=融资租赁', '请选择组织形式！'],
        ['organizationWord=有限公司', '请输入住所内容！'],
        ['addrCity=990100 addrDistrict=990102', '请选择登记机关！'],
        ['regorg=990102000', finance],
      ],
    ],
    [
      'of an individual business that is tried out',
      individualQuery,
      [
        ['', '企业全名必须为汉字！'],
        ['keyWord=晨曦', '请选择行政区划！'],
        ['city=990481', '请选择行业特点'],
      ],
    ],
    [
      'of a company that is tried out',
      companyQuery,
      [
        ['', '企业全名不能为空，\n 请完善信息后再操作'],
        ['keyWord=晨曦', '请选择省份'],
        ['province=990000_1', '请选择行业用语'],
        ['industryName=融资租赁', finance],
      ],
    ],
  ])('%s', async (_, def, steps) => {
    const name = await compose(def, {}, top()!)
    for (const [step, words] of steps) {
      // Leaves only the words of the coming check, so the comparison below also proves that a
      // single fault is told, however many fields are still empty.
      standIn.said.length = 0
      await fill(name, step)
      expect([await name.check(), standIn.said]).toEqual([false, [words]])
    }
  })
})

const passed = '您的名称检查通过，以审批人员最终核定为准！'

// The columns are the word, what is said, and which existing names are held against it. For 启明 a
// name is reported in place of the passing message; for 九州 neither is expected.
it.each([
  ['晨曦', [passed], []],
  ['宏达', [passed], []],
  ['乐行', [passed], []],
  ['启明', [], ['Kelvar启明商贸有限公司']],
  ['九州', [], []],
])('the name service judges %s, also without a login', async (word, said, names) => {
  endSession()
  for (const [def, steps] of [
    [individualQuery, `district=990102 ${shop} regorg=990102000`],
    [companyQuery, `province=990000_1 district=990102 ${firm} regorg=990102000`],
  ] as const) {
    // Both arrays are emptied for each definition, because `beforeEach` runs only once for the
    // two.
    standIn.said.length = against.length = 0
    await tryName(await begin(def, `${steps} keyWord=${word}`))
    expect([standIn.said, against]).toEqual([said, names])
  }
})

/**
 * Ends with an open "keyWord=", so a test appends its word directly. The organ stands after the
 * district because choosing another region would empty it.
 */
const whole = `district=990102 ${shop} regorg=990102000 keyWord=`
/**
 * Reads what the server has stored. The newest record is last, so tests take `at(-1)`, and they
 * compare with a count taken beforehand.
 */
const names = () => standIn.sandbox<{ id: string; serialNo: string; info: Record<string, string>; extendInfo: object }[]>('names')

describe('a declared name', () => {
  it('is saved after the commitment, and the next page opens; if the name is changed later, no second record is made', async () => {
    const before = (await names()).length
    acceptsCommitment = false
    await declareName(await begin(individualName, `${whole}晨曦`))
    // Set back before the expectation, so a failure there doesn't leave the following tests
    // refusing the commitment.
    acceptsCommitment = true
    expect((await names()).length).toBe(before)
    await declareName(await begin(individualName, `${whole}乐行`, { serialNo: 'a1' }))
    const stored = (await names()).at(-1)!
    // 乐行 has more than one reading, and the watcher chose the second; the stored pinyin shows that
    // this choice reached the server.
    expect(stored.info).toMatchObject({ enterpriseName: '锦溪区乐行百货店（个体工商户）', keyWordPinyin: 'yuè xíng' })
    expect(top()).toMatchObject({
      path: 'pages/index/matter/declare/commonly/handle/handle',
      query: { id: stored.id, isPerson: '"true"', serialNo: 'a1' },
    })

    const again = await compose(individualName, { id: stored.id }, top()!)
    expect([again.name, again.next, again.record()]).toEqual([
      stored.info.enterpriseName,
      '',
      expect.objectContaining({ state: 3, info: stored.info }),
    ])
    await fill(again, 'keyWord=晨曦')
    // Makes reading the record back fail once. The two saves that follow must still update the
    // record under its known id instead of adding another.
    await standIn.sandbox('next', { operation: 'napout.getEnterpriseAllInfoById', reply: 'break' })
    await saveName(again)
    await saveName(again)
    // The slice holds just what was added since the start: one record with the old id and the new
    // name. Its pinyin is empty, because the reading belonged to 乐行, which was replaced.
    expect((await names()).slice(before).map(({ id, info }) => [id, info.enterpriseName, info.keyWordPinyin])).toEqual([
      [stored.id, '锦溪区晨曦百货店（个体工商户）', ''],
    ])
  })

  // What both kinds of business send alike. The comparisons below use `toEqual`, so an unexpected
  // filled field fails the test just as a missing one does.
  const common = {
    ...{ id: anyId, applier: 'geren', applierNameIn: '陈晓雨' },
    ...{ industryCode: '5211', industryName: '百货', industryCategory: 'F' },
    ...{ acceptanceState: '6', approvalState: '24' },
    ...{ businessType: '0', noKeyWord: '0', isParent: '0', promiseMsg: '0', isTrack: '0', isIndexed: '0', isSync: '0' },
  }
  /** In this zone, the codes in the name differ from those of the domicile. */
  const zone = { addrProvince: '990000', addrCity: '990100', addrDistrict: '990171', regorg: '990191000', approvalRegorg: '990191000' }

  it('of an individual business reaches the server whole', async () => {
    // In this mode the operator's name serves as the `keyWord` of the record, and the market is
    // stored as `street`.
    const mode3 = `compoundMode=3 city=990100 district=990191 market=东风市场 operator=李思远 ${shop} regorg=990191000`
    const name = await begin(individualName, mode3)
    // Replaces 店 with the second 商行, so the expected organization code below is that of the chosen
    // ending.
    await tapButton(name.form, 'organizationWord')
    await declareName(name)
    const { info, extendInfo } = (await names()).at(-1)!
    expect(withoutEmpty(info)).toEqual({
      ...common,
      serialNo: anyId,
      approvalType: 'A',
      enterpriseName: '云屏经济技术开发区东风市场李思远百货商行（个体工商户）',
      compoundMode: '3',
      keyWord: '李思远',
      organizationCode: 'C4785AB130FF65D6E055000000000001',
      organizationWord: '商行',
      ...{ enterpriseTypeCode: '9500', entertypecode: '9500', entertype: '9500', enterprisetypedesc: '个体工商户' },
      organCode: '990191000',
    })
    expect(withoutEmpty(extendInfo)).toEqual({
      ...zone,
      enterpriseInfoId: anyId,
      ...{ city: '990100', district: '990191', street: '东风市场' },
      ...{ organCode: '990191000', organ: '云屏经济技术开发区市场监督管理局' },
      ...{ isStateAssets: '0', clearBrackets: '0' },
    })
  })

  it('of a company reaches the server whole', async () => {
    const steps = `province=990000_1 city=990100_1 district=990191 keyWord=乐行 ${firm} regorg=990191000`
    await declareName(await begin(companyName, steps, { serialNo: 'a1' }))
    const { info, extendInfo } = (await names()).at(-1)!
    expect(withoutEmpty(info)).toEqual({
      ...common,
      serialNo: 'a1',
      approvalType: '1',
      enterpriseName: 'Kelvar云屏云屏经济技术开发区乐行百货有限公司',
      QiYeMingChen: 'Kelvar云屏云屏经济技术开发区乐行百货有限公司',
      compoundMode: '1',
      keyWord: '乐行',
      keyWordPinyin: 'yuè xíng',
      organizationCode: 'C4785AB130AE65D6E055000000000001',
      organizationWord: '有限公司',
      ...{ enterpriseCategory: '1000', enterpriseCategoryName: '内资企业' },
      ...{ enterpriseType: '1100', enterpriseTypeName: '有限责任公司' },
      ...{ enterpriseTypeCode: '1151', enterpriseTypeDesc: '自然人独资' },
    })
    // The short forms stay in the name's part of the record, as 990000_1 with Kelvar and 990100_1
    // with 云屏, while the domicile gets the plain codes and the long names Kelvar自治区 and 云屏市.
    expect(withoutEmpty(extendInfo)).toEqual({
      ...zone,
      enterpriseInfoId: anyId,
      ...{ province: '990000_1', provinceName: 'Kelvar', city: '990100_1', cityName: '云屏' },
      ...{ district: '990191', districtName: '云屏经济技术开发区', regionNames: 'Kelvar云屏云屏经济技术开发区' },
      ...{ addrProvinceName: 'Kelvar自治区', addrCityName: '云屏市', addrDistrictName: '云屏经济技术开发区' },
      regorgName: '云屏经济技术开发区市场监督管理局',
      clearBrackets: '0',
    })
  })

  it.each(['napout.checkRegisterName', 'napout.save'] as const)(
    'isn’t saved if the server refuses %s, and people read why',
    async (operation) => {
      for (const go of [declareName, saveName]) {
        standIn.said.length = 0
        // Prepared anew for each function, directly before the run that is to meet it. Both
        // functions must stop at either operation and show the server's message once.
        await standIn.sandbox('next', { operation, reply: 'decline', message: '系统繁忙' })
        await go(await begin(individualName, `${whole}晨曦`))
        expect(standIn.said).toEqual(['系统繁忙'])
      }
    },
  )

  it('can be saved although the name service objects to it, but only for a company', async () => {
    const before = (await names()).length
    await saveName(await begin(individualName, `${whole}启明`))
    // The count is unchanged, so the objection to 启明 kept the individual business from being
    // stored. The company below has the same word and is stored.
    expect((await names()).length).toBe(before)
    await saveName(await begin(companyName, `province=990000_1 district=990102 ${firm} regorg=990102000 keyWord=启明`, { serialNo: 'a2' }))
    expect((await names()).at(-1)).toMatchObject({ serialNo: 'a2', info: { enterpriseName: 'Kelvar锦溪区启明百货有限公司' } })
    expect(top()!.path).toBe('pages/mine/jindu/jindu')
  })

  it('is found again if the answer to its first save got lost, but not if it was never saved', async () => {
    const before = (await names()).length
    const name = await begin(individualName, `${whole}晨曦`)
    // The server stores the name, but the reply doesn't arrive. The second save has to find that
    // record: the count grows by one, not two, and `name.id` becomes the stored id.
    await standIn.sandbox('next', { operation: 'napout.save', reply: 'lost' })
    await saveName(name)
    await saveName(name)
    expect([(await names()).length, name.id]).toEqual([before + 1, (await names()).at(-1)!.id])

    // Here nothing is stored, so the count stays at `before + 1`, and people are pointed to 【办理进度】
    // instead.
    await standIn.sandbox('next', { operation: 'napout.save', reply: 'break' })
    await saveName(await begin(individualName, `${whole}晨露`))
    expect([(await names()).length, standIn.said.at(-1)]).toEqual([before + 1, expect.stringContaining('【办理进度】')])
  })

  it('keeps unsaved input on the phone, as long as the draft stays the same', async () => {
    // Reads `name.id` at each call, so it must be called only after `name` exists and has been
    // saved.
    const open = () => compose(individualName, { id: name.id }, top()!)
    const name = await begin(individualName, `${whole}晨曦`)
    name.keepTyped()
    expect((await compose(individualName, {}, top()!)).name).toBe('锦溪区晨曦百货店（个体工商户）')
    await saveName(name)
    // Saving discards the kept input: a new name starts with nothing but the fixed ending.
    expect((await compose(individualName, {}, top()!)).name).toBe('（个体工商户）')

    const changed = await fill(await open(), 'keyWord=晨露')
    changed.keepTyped()
    expect((await open()).name).toBe('锦溪区晨露百货店（个体工商户）')
    // Saves 晨光 from a page with another path. The stored draft is then no longer the one that 晨露
    // was typed into, so the next opening shows 晨光 and not the kept input.
    await saveName(await fill(await compose(individualName, { id: name.id }, { ...top()!, path: 'elsewhere' }), 'keyWord=晨光'))
    expect((await open()).name).toBe('锦溪区晨光百货店（个体工商户）')

    // If the person logs out in another window, this page closes, and its input is not kept.
    const closedPage = await fill(await open(), 'keyWord=晨露')
    endSession()
    closedPage.keepTyped()
    await standIn.logIn()
    expect((await open()).name).toBe('锦溪区晨光百货店（个体工商户）')
  })

  it.each([
    ['an individual business', individualName, `${whole}晨曦`],
    ['one in a zone', individualName, `district=990191 ${shop} regorg=990191000 keyWord=晨曦`],
    ['a company', companyName, `province=990000_1 district=990102 ${firm} regorg=990102000 keyWord=晨曦`],
  ])('gets its domicile from the places in the name if no domicile was stored: %s', async (_, def, steps) => {
    await saveName(await begin(def, steps))
    const stored = (await standIn.sandbox<NameRecord[]>('names')).at(-1)!
    // Builds the composer directly from a record, so the same stored name can be opened with
    // different `extendInfo`.
    const opened = async (extendInfo: object) => (await new Composer(def, top()!, '', { ...stored, extendInfo }).load()).record()
    // Spread after the stored values, these undefined entries override them. The places must then
    // be worked out from the name again; for the zone, 990191 in the name has to lead back to
    // 990171 in the domicile.
    const missing = { addrCity: undefined, addrCityName: undefined, addrDistrict: undefined, addrDistrictName: undefined }
    expect(await opened({ ...stored.extendInfo, ...missing })).toEqual(await opened(stored.extendInfo))
  })

  it('keeps its organ if the list of organs can’t be loaded', async () => {
    const name = await begin(individualName, `${whole}晨曦`)
    await saveName(name)
    // Must precede `compose`, so that the failure meets the loading done while the draft opens.
    // The organ's name then comes from the saved record.
    await standIn.sandbox('next', { operation: 'napout.queryRegorgLimitSetting', reply: 'break' })
    const { form } = await compose(individualName, { id: name.id }, top()!)
    expect(form.data.regorgName).toBe('锦溪区市场监督管理局')
  })

  it('counts as a new name again only after the person has confirmed its deletion and the server has deleted it', async () => {
    const name = await begin(individualName, `${whole}晨曦`)
    // Nothing is saved yet, so this only produces a message. `said` is not emptied in this test,
    // which is why the last expectation finds it at index 0.
    await deleteName(name)
    await saveName(name)
    const { id } = name
    // The question is still asked, but answered with no, so the id stays.
    standIn.confirms = false
    await deleteName(name)
    expect([name.id, standIn.said.at(-1)]).toEqual([id, '确认要进行删除吗？'])
    standIn.confirms = true
    // The person agrees this time, but the server refuses; the id must stay, or the next save
    // would create a second record.
    await standIn.sandbox('next', { operation: 'napout.deleteDraft', reply: 'refuse', message: '暂不能删除' })
    await deleteName(name)
    expect([name.id, standIn.said.at(-1)]).toEqual([id, '暂不能删除'])
    await deleteName(name)
    // Only the last attempt is both confirmed and carried out; the empty id and state 0 make the
    // composer a new name again.
    expect([name.id, name.record().state, standIn.said[0]]).toEqual(['', 0, '当前项目未保存无法删除！'])
  })
})
