import { expect, test } from 'vitest'
import seals from '@/forms/opening/TQ_SCZT_QYKB_KZYZ'
import taxes from '@/forms/opening/TQ_SCZT_QYKB_SWDJ'
import { Form } from '@/toolkit/form'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()

test('the form always has the details of the engraving unit that is chosen now', async () => {
  await standIn.logIn()
  const form = new Form(seals, { model: await sample('opening/TQ_SCZT_QYKB_KZYZ') })
  await form.load()
  await standIn.sandbox('next', { operation: 'radedeout.queryByName', reply: 'late' })
  const first = form.choose('XuanZeKeZhangDanWei', '云屏市方圆刻章服务部')
  // The first choice is not awaited, so its reply is still outstanding and the details must be
  // blank.
  expect([form.data.KeZhangQiYeMingChen, form.data.KeZhangQiYeLianXiRen]).toEqual(['', ''])
  await form.choose('XuanZeKeZhangDanWei', '松陵市公信印章制作中心')
  // Waiting for the late reply proves that it no longer overwrites the second unit's details.
  await first
  expect([form.data.KeZhangQiYeMingChen, form.data.KeZhangQiYeLianXiRen]).toEqual(['松陵市公信印章制作中心', '马建军'])
  // This engraving unit has no landline.
  expect(await form.dataSave()).toMatchObject({ KeZhangQiYeLianXiDianHua: '' })

  await standIn.sandbox('next', { operation: 'radedeout.queryByName', reply: 'break' })
  await expect(form.choose('XuanZeKeZhangDanWei', '云屏市方圆刻章服务部')).rejects.toThrow('网络异常')
  const earlier = { XuanZeKeZhangDanWei: '松陵市公信印章制作中心', KeZhangQiYeLianXiRen: '马建军' }
  expect(await form.dataSave()).toMatchObject(earlier)
})

test('an enterprise without a tax agent can register for taxes', async () => {
  const noAgent = { SWDLR_XingMing: '', SWDLR_ShenFenZhengJian: '', SWDLR_YiDongDianHua: '' }
  const form = new Form(taxes, { model: { ...(await sample('opening/TQ_SCZT_QYKB_SWDJ')), ...noAgent } })
  await form.load()
  expect([await form.dataVerification(), standIn.said]).toEqual([true, []])
})
