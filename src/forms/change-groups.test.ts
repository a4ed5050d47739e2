/*
 * Tests how `changeGroups` runs one switch between an old and a new form inside a small parent
 * form. `open` builds the parent from given records and loads it; the tests then choose values and
 * read the switch, the new side's data and its disabled state. They share the flag `broken`, so a
 * test that sets it must reset it before it ends.
 */
import { expect, test } from 'vitest'
import { useStandIn } from '../../sandbox/standin'
import { defineForm, type Data } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { scope } from './change/TQ_SUB_SCZT_BG_JYFW'
import { changeGroups } from './change-groups'

const standIn = useStandIn()

const formOf = (...codes: string[]) =>
  defineForm({ sections: [{ fields: Object.fromEntries(codes.map((code) => [code, { label: '范围' }])) }] })
const broken = { on: false }
/**
 * The group of the real change form is used here with only its `copy` wrapped, so its other
 * settings are tested too.
 */
const groups = changeGroups({
  scope: {
    ...scope,
    copy(forms) {
      if (broken.on) throw new Error('no reply')
      scope.copy!(forms)
    },
  },
})
const change = defineForm({
  sections: [
    groups.section('经营范围', 'scope', {
      TQ_SUB_SCZT_BG_JYFW_Y: { form: formOf('JingYingFanWei_Y', 'JingYingFanWeiDaiMa_Y', 'cNo_Y'), operation: 3 },
      TQ_SUB_SCZT_BG_JYFW: {
        form: defineForm({
          sections: [
            { fields: { JingYingFanWeiBGH: { label: '经营范围', must: true }, JingYingFanWeiDaiMa: {}, cNo: {}, isPerApproveItem: {} } },
          ],
        }),
      },
    }),
  ],
  loaded: groups.loaded,
  onFormChange: groups.onFormChange,
  check: groups.check,
})

/**
 * The old side is the same in each test; the cases differ only in the new side and the operation.
 */
async function open(after: Partial<Data>, operation: 1 | 2 | 3 = 2) {
  const before = { JingYingFanWei_Y: '茶叶零售', JingYingFanWeiDaiMa_Y: 'F1', cNo_Y: '01' }
  const form = new Form(change, { model: { sonData: { TQ_SUB_SCZT_BG_JYFW_Y: before, TQ_SUB_SCZT_BG_JYFW: after } }, operation })
  await form.load()
  return { form, after: form.sons.TQ_SUB_SCZT_BG_JYFW }
}

// The last case has the same new scope as the third, but operation 1. There `loaded` compares
// nothing, so the switch keeps its start value "0".
test.each([
  ['without new values', {}, 2, false],
  ['with only a hidden new value', { cNo: '01' }, 2, false],
  ['with a new scope', { JingYingFanWeiBGH: '茶具零售' }, 2, true],
  ['with the same scope as before', { JingYingFanWeiBGH: '茶叶零售', JingYingFanWeiDaiMa: 'F1' }, 2, false],
  ['whose text was emptied', { JingYingFanWeiDaiMa: 'F1' }, 2, true],
  ['in a new form', { JingYingFanWeiBGH: '茶具零售' }, 1, false],
] as const)('a group %s (%o, operation %i) is on: %s', async (_, values, operation, on) => {
  const { form, after } = await open(values, operation)
  // The last entry shows that loading leaves the new side's text as it was given, even where the
  // group is switched on.
  expect([form.data.scope === '1', form.open[0], after.data.JingYingFanWeiBGH]).toEqual([on, on, (values as Data).JingYingFanWeiBGH ?? ''])
})

// The new text is required but empty at first, and the submit still passes, because `check` names
// no forms while the switch is off. Once the group is on, the same empty text stops the submit
// with a message.
test('a group starts with the old values when it is switched on, and a submit checks only groups that are on', async () => {
  const { form, after } = await open({ isPerApproveItem: '1' })
  expect(await form.dataVerification()).toBe(true)
  await form.choose('scope', '1')
  expect([after.detailDisabled, after.data.JingYingFanWeiBGH, after.data.cNo]).toEqual([false, '茶叶零售', '01'])
  await after.choose('JingYingFanWeiBGH', '')
  expect([await form.dataVerification(), standIn.said]).toEqual([false, ['经营范围不能为空']])
  await form.choose('scope', '0')
  expect([after.detailDisabled, after.shownFault('JingYingFanWeiBGH')]).toEqual([true, ''])
  expect(await after.dataSave()).toEqual({ JingYingFanWeiBGH: '', JingYingFanWeiDaiMa: '', cNo: '', isPerApproveItem: '1' })
  expect(await form.dataVerification()).toBe(true)
})

// 茶叶零售 equals the old value, so the switch stays off, while 茶具零售 differs and turns it on.
// Switching off then clears the typed text, so the next switch-on finds an empty new side and
// copies the old value again.
test('new values switch their group on, and stay', async () => {
  const { form, after } = await open({})
  await after.choose('JingYingFanWeiBGH', '茶叶零售')
  expect(form.data.scope).toBe('0')
  await after.choose('JingYingFanWeiBGH', '茶具零售')
  expect([form.data.scope, after.data.JingYingFanWeiBGH]).toEqual(['1', '茶具零售'])
  await form.choose('scope', '0')
  await form.choose('scope', '1')
  expect(after.data.JingYingFanWeiBGH).toBe('茶叶零售')
})

// The error must reach the caller of `choose`, and the switch must be back at "0"; otherwise the
// group would be on with nothing filled in.
test('a group stays off if its new values could not be filled in', async () => {
  const { form, after } = await open({})
  broken.on = true
  await expect(form.choose('scope', '1')).rejects.toThrow('no reply')
  broken.on = false
  expect([form.data.scope, after.data.JingYingFanWeiBGH]).toEqual(['0', ''])
})
