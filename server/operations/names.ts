/*
 * Takes a business name from the first check through drafts to approval, and serves the reference
 * lists needed on the way. `onRecord` tests the fields of a sent record before an operation sees
 * it, and `openName` then yields either the changeable name or a text with the reason for
 * declining. Names live in `world.names`. Saving the draft or the other information empties
 * `persons`, and submission needs that list filled and verified, so the persons have to be sent
 * again after each such save.
 */
import { judge, forbidsName } from '../name-check.ts'
import { enterpriseTypes, industryTerms, nameRegions, organForms } from '../name-lists.ts'
import { applicationWithoutName, approvedState, draftState, findName, openName, reservedUntil, type NameRecord } from '../names.ts'
import { accepted, declined, misfit, recordSet, refuse, type Args, type ServerOperation } from '../operation.ts'
import { organLimits } from '../organs.ts'
import { clock, newId } from '../values.ts'

/** An operation that returns a reference list. Each item of the list has its values in `data`. */
const reference = (rows: () => object[]): ServerOperation => ({
  send: 'cmdParams',
  args: [],
  // `rows` is called for each request, and the list travels as JSON text inside the reply.
  run: () => ({ map: { data: JSON.stringify(recordSet(rows())) } }),
})

// ---- The name record's fields. For checking a name, only the fields listed in `tried` and `place` are required.
const words = (text: string) => text.trim().split(/\s+/)
/**
 * A question mark at the end marks a field as optional: "organ" becomes "organ?".
 */
const maybe = (names: string[]) => names.map((name) => `${name}?`)

const tried = words(`
  id acceptanceState approvalType businessType enterpriseName noKeyWord keyWord keyWordPinyin industryCode industryName
  isParent enterpriseType enterpriseTypeCode enterpriseTypeDesc organizationCode organizationWord compoundMode approvalState`)
const declared = words('industryCategory enterpriseCategory applier applierNameIn promiseMsg isTrack isIndexed isSync')
const scope = words('businessScope jyfwCno jyfwCode jyfwMainCode jyfwMainText isPerApproveItem isScopeBlackList')
const moreInfo = words(`
  QiYeMingChen parentName enterpriseCategoryName enterpriseTypeName entertypecode entertype enterprisetypedesc organCode organ
  regionNames serialNo`)

const place = words('extId enterpriseInfoId province city district addrProvince addrCity addrDistrict isStateAssets clearBrackets regorg')
const morePlace = words(`
  street provinceName cityName districtName regionNames regin addrProvinceName addrCityName addrDistrictName approvalRegorg
  regorgName organ organCode subEntname subEnttype subUnscid parentName grpshform`)

const person = words('id enterpriseInfoId attributes names nation numberType numbers')

/**
 * `onRecord` recognises this list by identity, not by content. Pass this very array, because a
 * copy would skip the check of `extendInfo`.
 */
const whole = ['info', 'extendInfo', 'state', 'resultList?', 'grantInfoList?', 'shareHolderList?']
/**
 * A check can come early, when the declaration is still incomplete, so the declared fields are
 * optional here. Saving uses `infoDeclared`, which requires them.
 */
const infoTried = [...tried, ...maybe([...declared, ...scope, ...moreInfo])]
const infoDeclared = [...tried, ...declared, ...maybe([...scope, ...moreInfo])]
const extendInfoFields = [...place, ...maybe(morePlace)]

/** An operation on a name record. It refuses a record with missing or unknown fields. */
const onRecord = (args: string[], info: string[], run: ServerOperation['run']): ServerOperation => ({
  send: 'nameInfo',
  args,
  run(record, caller) {
    const persons: Args[] = record.shareHolderList ?? []
    // Only the first problem is reported, in the order `info`, `extendInfo`, persons. A missing
    // list of persons counts as empty.
    const wrong =
      misfit(info, record.info) ??
      (args === whole ? misfit(extendInfoFields, record.extendInfo) : undefined) ??
      persons.map((one) => misfit(person, one)).find(Boolean)
    return wrong ? refuse(`名称信息有误：${wrong}`) : run(record, caller)
  },
})

const now = () => new Date().toISOString()

/** Replaces the whole list of persons. A person without an id gets a new id. */
const takePersons = (name: NameRecord, list: Args[]) => {
  // Ids that were sent are kept, while `enterpriseInfoId` is always set to this name, whatever the
  // app sent.
  name.shareHolderList = list.map((one) => ({ ...one, id: one.id || newId(), enterpriseInfoId: name.id }))
}

/** Operations on business names: the reference lists, the check of a name, its draft and its submission. */
export const names: Record<string, ServerOperation> = {
  'napout.queryAllArea': reference(nameRegions),
  'napout.queryAllOrganInfo': reference(() => organForms()),
  'napout.queryAllOrganInfoByJt': reference(() => organForms(true)),
  'napout.queryAllEntType': reference(() => enterpriseTypes()),
  'napout.queryAllEntTypeByJt': reference(() => enterpriseTypes(true)),
  'napout.industryname': {
    send: 'fields',
    args: ['industryName', 'approvalType?'],
    run({ industryName, approvalType }) {
      // The term must arrive escaped, with capital hex digits: "%E9" passes, but "%e9" or a plain
      // Chinese character is refused.
      if (!/^([\w.~+-]|%[\dA-F]{2})*$/.test(industryName)) return refuse('napout.industryname: industryName is not escaped')
      // Plus signs become spaces before decoding, so that an escaped plus survives: "a+b%2Bc"
      // gives "a b+c".
      return industryTerms(decodeURIComponent(industryName.replaceAll('+', ' ')), approvalType)
    },
  },
  'napout.queryRegorgLimitSetting': {
    send: 'fields',
    args: ['district', 'enterpriseType?', 'enterpriseTypeCode?', 'enterpriseCategory?'],
    // Without limits the text is "null". `JSON.stringify` would turn undefined into no text at
    // all.
    run: ({ district, enterpriseTypeCode }) =>
      accepted({ regorgLimitSetting: JSON.stringify(organLimits(district, enterpriseTypeCode) ?? null) }),
  },

  'napout.checkRegisterName': onRecord(whole, infoTried, ({ info }, { world }) => {
    const { hits, readings } = judge(world, info)
    // As long as there are readings, they take the place of the hits, and the reply has no
    // `result`.
    if (readings.length) return accepted({ resultList: readings, pinyin: '1' })
    return accepted({ resultList: hits, pinyin: '', result: hits.some(forbidsName) ? '' : '1' })
  }),
  /** Saves a draft without checking the name. The app then has to send the name's persons to the identity service again. */
  'napout.save': onRecord(whole, infoDeclared, ({ info, extendInfo }, { world }) => {
    // A record without an id is a new name. With an id, the name must still be open to this
    // applier.
    const known = info.id ? openName(world, info.id, info.applier) : undefined
    if (typeof known === 'string') return declined(known)
    const id = known?.id ?? newId()
    // An existing name keeps its serial number. Otherwise the number that was sent is used, and
    // only without one is an application created.
    const serialNo = known?.serialNo ?? (info.serialNo || applicationWithoutName(world, info.applier))
    // The order of the fields matters. `known` overrides the two defaults above it, so the
    // creation time and the earlier shareholders survive, and the fields below it override
    // `known`. Shareholders in the sent record are not stored here.
    const name: NameRecord = {
      shareHolderList: [],
      created: now(),
      ...known,
      id,
      owner: info.applier,
      serialNo,
      info: { ...known?.info, ...info, id, serialNo, approvalState: draftState },
      extendInfo: { ...known?.extendInfo, ...extendInfo, enterpriseInfoId: id },
      persons: [],
      saved: now(),
    }
    // The name is replaced by a new object at the end of the list. For a new name, `known` is
    // undefined and the filter removes nothing.
    world.names = [...world.names.filter((one) => one !== known), name]
    return accepted({ id, resultMsg: '名称保存成功！' })
  }),
  'napout.getEnterpriseAllInfoById': {
    send: 'fields',
    args: ['id'],
    run({ id }, { world }) {
      const name = findName(world, id)
      if (!name) return refuse('名称不存在或者已被删除')
      const { info, extendInfo, approved } = name
      // If no person was entered yet, the server sends `null` instead of an empty list.
      const shareHolderList = name.shareHolderList.length ? name.shareHolderList : null
      return accepted({
        entAllInfo: JSON.stringify({ info, extendInfo, shareHolderList, effectDateTime: approved ? clock(reservedUntil(name)) : '' }),
      })
    },
  },
  'napout.saveOtherInfo': onRecord(['info', 'shareHolderList'], [...scope, 'id', 'applier'], ({ info, shareHolderList }, { world }) => {
    const name = openName(world, info.id, info.applier)
    if (typeof name === 'string') return declined(name)
    // The new values are merged over the old ones, and the emptied `persons` block submission
    // until everybody has verified again.
    Object.assign(name, { info: { ...name.info, ...info }, persons: [], saved: now() })
    takePersons(name, shareHolderList)
    return accepted()
  }),
  /** Checks the name again, because somebody else can have taken it since, or it was saved in spite of an objection. */
  'napout.submit': onRecord(['info', 'shareHolderList'], [...scope, 'id', 'applier'], ({ info, shareHolderList }, { world }) => {
    const name = openName(world, info.id, info.applier)
    if (typeof name === 'string') return declined(name)
    if (!name.persons.length || name.persons.some(({ verified }) => !verified)) return declined('名称相关人员尚未完成实名认证和签名')
    // The stored name is judged, not the sent `info`, which has only the scope fields, the id and
    // the applier.
    const against = judge(world, name.info).hits.find(forbidsName)
    if (against) return declined(`名称“${name.info.enterpriseName}”不能使用：${against.ruleExplain}${against.notice}`)
    takePersons(name, shareHolderList)
    // This must come before the count, which includes this name. The first approved name gets 100
    // + 1 = 101, so in 2024 its number is "K2024000101".
    name.approved = now()
    const number = 100 + world.names.filter(({ approved }) => approved).length
    const registrationNoPrint = `K${clock().slice(0, 4)}${String(number).padStart(6, '0')}`
    // The state and the number come last, so nothing in the sent `info` can override them.
    Object.assign(name.info, info, { approvalState: approvedState, registrationNoPrint })
    return accepted({ effectiveDate: clock(name.approved) })
  }),
  'napout.deleteDraft': {
    send: 'fields',
    args: ['id', 'userId'],
    run({ id, userId }, { world }) {
      // Only an open name can be deleted, so an approved one stays in the list.
      const name = openName(world, id, userId)
      if (typeof name === 'string') return declined(name, { resultMsg: name })
      world.names = world.names.filter((one) => one !== name)
      return accepted({ resultMsg: '名称删除成功！' })
    },
  },
}
