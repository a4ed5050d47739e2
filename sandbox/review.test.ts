/*
 * Takes an application through the steps of an expert's review and checks what each step returns
 * and says. `underReview` prepares the application on the server and in the app, and the table
 * then runs one step on it. The other tests check who leads the review, how the application opens
 * as a document, and how a registered licence fills in a new form.
 */
import { expect, test } from 'vitest'
import { findTopForm } from '@/forms'
import { top } from '@/platform/pages'
import { runAction, type Action } from '@/toolkit/application/host'
import { saveItem } from '@/toolkit/application/item-steps'
import { openItem, type Item } from '@/toolkit/application/items'
import { getQueryInitCert } from '@/toolkit/application/licence-forms'
import {
  conclude,
  leadsReview,
  readApplication,
  saveReviewed,
  submitReviewed,
  toApplicant,
  toPreviousStep,
} from '@/toolkit/application/review'
import { itemFlows } from '../server/item-flows'
import { useStandIn } from './standin'

const standIn = useStandIn()
const { infoflowId } = itemFlows.find(({ formId }) => formId === 'GQCZ_CX')!
const quiet = () => {}

/**
 * Saves the item first, so that the server has an application under this serial number whose state
 * can be set. The opened item knows nothing of that change, so the copy returned here carries the
 * same two states.
 */
async function underReview(taskState: string) {
  await standIn.logIn('zhuanjia')
  const item = (await openItem({ infoflowId }, { find: findTopForm })).host!
  await runAction({ ...saveItem, done: undefined, next: quiet }, item, quiet)
  await standIn.sandbox('applications', { serialNo: item.keeper.serialNo, state: 'WaitReview', taskState })
  return { ...item, bizState: 'WaitReview', taskState }
}

// The last column is the message of a step that must fail. Rows without it must succeed silently.
test.each<[string, Action<Item>, string, string?]>([
  ['a conclusion without a report', conclude('1'), 'TODO', '请上传材料'],
  ['a conclusion', conclude('1'), 'WAITREVIEW'],
  ['the reviewed form', saveReviewed, 'WAITREVIEW'],
  ['the review', submitReviewed, 'WAITREVIEW'],
  ['back without a reason', toPreviousStep(''), 'WAITREVIEW', '请填写返回原因'],
  ['back to the step before', toPreviousStep('数据有误'), 'WAITREVIEW'],
  ['back to nobody without a reason', toApplicant(''), 'WAITREVIEW', '请填写退回原因'],
  ['back to the applicant', toApplicant('缺少证书'), 'WAITREVIEW'],
])('%s', async (_, step, taskState, words) => {
  const item = await underReview(taskState)
  // `done` and `next` are replaced, so that only the step itself runs and not what would follow
  // it.
  expect(await runAction({ ...step, done: undefined, next: quiet }, item, quiet)).toBe(!words)
  expect(standIn.said).toEqual(words ? [words] : [])
})

test('an expert leads the review and reads the application as a document', async () => {
  const item = await underReview('WAITREVIEW')
  expect([await leadsReview(item), await leadsReview({ ...item, bizState: 'WaitAccept' })]).toEqual([true, false])
  await readApplication(item)
  // The document's path is itself a query value, so its slashes appear as `%2F`.
  expect(top()!.query.pdfurl).toContain(`pdfs%2Fimages%2F${item.keeper.serialNo}.pdf`)
})

test('a new form is filled in from a registered licence, including its table rows', async () => {
  await standIn.logIn()
  const of = { formId: 'TQ_GYCPXKJHCX_BG', infoflowId: '' }
  // The third argument names a field that is set to '1' in the main data, as the next expectation
  // shows.
  const { sonData, ...main } = await getQueryInitCert('XK05-001-00007', of, 'YiJiaZai')
  expect(main).toEqual({ QiYeMingChen: 'Kelvar晨光商贸有限公司', YiJiaZai: '1' })
  expect(sonData.SUB_CP.ChanPin.zoneData).toMatchObject([{ MingChen: '防水卷材', SUB_TBL_NUM: '1', cf_recordState: '3' }])
  await expect(getQueryInitCert('XK05-001-1', of)).rejects.toThrow('无此数据')
})
