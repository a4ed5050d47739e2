import { expect, test } from 'vitest'
import { getUserInfo } from '@/app/profile'
import { baseServiceConfig } from '@/app/settings'
import { findForm, formNames } from '@/forms'
import type { FormMode } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { newOtherInfo, type FormRecord } from '@/toolkit/records'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()

const open = async (name: string, operation: FormMode, smart = 0) => {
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
  const form = new Form((await findForm(name))!, { model: operation === 1 ? {} : await sample(name), operation, otherInfo })
  await form.load()
  return form
}

/** A container's forms are keyed like its fields. */
const keys = (record: FormRecord) => [...Object.keys(record), ...Object.keys(record.sonData ?? {})].sort()

test.each(formNames)('%s saves exactly the keys that stored applications hold, and all its lists have come', async (name) => {
  const form = await open(name, 1)
  expect(keys(await form.dataProcessing())).toEqual(keys(await sample(name)))
  expect([form, ...Object.values(form.sons)].some(({ lists }) => lists.anyFailed)).toBe(false)
})

test.each(formNames)('%s gives back what was saved, and passes its checks', async (name) => {
  const form = await open(name, 2)
  expect(await form.dataSave()).toEqual(await sample(name))
  expect([await form.dataVerification(), ...standIn.heard]).toEqual([true])
})

test.each(formNames)('%s is locked when it may only be looked at', async (name) => {
  const form = await open(name, 3)
  expect([form.detailDisabled, await form.dataSave()]).toEqual([true, await sample(name)])
})
