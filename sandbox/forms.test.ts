import * as controls from 'vant'
import { expect, test } from 'vitest'
import { createSSRApp } from 'vue'
import { renderToString } from 'vue/server-renderer'
import { getUserInfo } from '@/app/profile'
import { baseServiceConfig } from '@/app/settings'
import FormSections from '@/components/form/FormSections.vue'
import { findForm, formNames } from '@/forms'
import type { FormMode } from '@/toolkit/definition'
import type { FieldSet } from '@/toolkit/fields'
import { Form } from '@/toolkit/form'
import { newOtherInfo, type FormRecord } from '@/toolkit/records'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()

const open = async (name: string, operation: FormMode, smart = 0, model?: FormRecord) => {
  baseServiceConfig.znspcheck = smart
  await standIn.logIn()
  const otherInfo = newOtherInfo({
    ...(await getUserInfo()),
    serialNo: 'test',
    sealShow: true,
    taxShow: true,
    socialShow: true,
    fundShow: true,
    bankShow: true,
  })
  const form = new Form((await findForm(name))!, { model: model ?? (operation === 1 ? {} : await sample(name)), operation, otherInfo })
  await form.load()
  return form
}

/** The keys of a record. If the record is a container, the codes of its forms are included. */
const keys = (record: FormRecord) => [...Object.keys(record), ...Object.keys(record.sonData ?? {})].sort()

test.each(formNames)('%s saves exactly the keys that stored applications hold, and all its lists are loaded', async (name) => {
  const form = await open(name, 1)
  expect(keys(await form.dataProcessing())).toEqual(keys(await sample(name)))
  expect([form, ...Object.values(form.sons)].some(({ lists }) => lists.anyFailed)).toBe(false)
})

test.each(formNames)('%s gives back what was saved, and passes its checks', async (name) => {
  const form = await open(name, 2)
  expect(await form.dataSave()).toEqual(await sample(name))
  expect([await form.dataVerification(), ...standIn.said]).toEqual([true])
})

test.each(formNames)('%s is locked if it is opened read-only', async (name) => {
  const form = await open(name, 3)
  expect([form.detailDisabled, await form.dataSave()]).toEqual([true, await sample(name)])
})

/**
 * A record as other servers can send it. Some texts become numbers or `null`, and some are left out. Each run changes the same
 * texts.
 */
function asOtherServersSave(record: FormRecord): FormRecord {
  let at = 1
  return JSON.parse(JSON.stringify(record), (_, value) => {
    if (typeof value !== 'string') return value
    at = (at * 48271) % 2147483647
    const wear = at % 16
    if (wear === 0) return undefined
    if (wear === 1) return null
    return wear < 4 ? Number(value) || value : value
  })
}

/** Renders the form with all sections unfolded. */
const drawn = (set: FieldSet) => {
  set.open.fill(true)
  return renderToString(createSSRApp(FormSections, { set }).use(controls))
}

test.each(formNames)('%s shows, checks and keeps a record whose values are not all texts', async (name) => {
  for (const smart of [0, 1]) {
    const form = await open(name, 2, smart, asOtherServersSave(await sample(name)))
    await form.dataVerification()
    await drawn(form)
    for (const table of form.tables.values()) {
      for (const row of table.rows) {
        await table.change(row)
        if (table.state.editor) await drawn(table.state.editor.fields)
        table.cancel()
      }
    }
    const saved = await form.dataSave()
    expect(await (await open(name, 2, smart, saved || {})).dataSave()).toEqual(saved)
  }
})
