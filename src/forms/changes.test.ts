/*
 * Checks that the switch made by `changeItem` decides whether a new value is loaded, open for
 * input, required and kept.
 */
import { expect, test } from 'vitest'
import { defineForm } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { changeItem } from './changes'

const item = defineForm({ sections: [{ fields: changeItem('名称', ['flag', 'old', 'new'], {}, ['', '01']) }] })

// The first item loses 乙 because `take` needs the switch on; the third is on but has no value to
// take.
test.each([
  [{ flag: '', old: '甲', new: '乙' }, '', false],
  [{ flag: '01', old: '甲', new: '乙' }, '乙', true],
  [{ flag: '01', old: '甲' }, '', true],
])('a saved item %o has the new value "%s" and is open for changes: %s', async (model, value, on) => {
  const form = new Form(item, { model })
  await form.load()
  expect([form.data.new, !form.locked('new'), Boolean(form.must('new'))]).toEqual([value, on, on])
  if (!on) await form.choose('flag', '01')
  await form.choose('new', '丙')
  await form.choose('flag', '')
  expect(await form.dataSave(1)).toEqual({ flag: '', old: '甲', new: '' })
  // The switch's `onChange` emptied 丙, so switching on again doesn't restore it.
  await form.choose('flag', '01')
  expect([form.data.new, form.check('new')]).toEqual(['', '名称不能为空'])
})
