/*
 * These tests let the parties of a company's application confirm, sign or return it on simulated
 * phones, with the sandbox as the server. A party usually goes from the hub through an entry form
 * to the application, shows their face where it's asked for, and signs. The helpers cover the way
 * in, while the tests vary what happens afterwards: refusals, reloads, steps back and a second
 * window. What the server has recorded is read back from the sandbox, which is reset before each
 * test.
 */
import type { Page, Request } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { answer, field, logIn, sees, tap, top, useApp } from './app'
import { captcha, comeBack, fill, showFace, storedEntry, write } from './people'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

const company = 'Kelvar星河文具有限公司'

/** Goes from the home page to the hub, the page on which the parties of an application begin to confirm it. */
async function openHub(page: Page) {
  await tap(page, '认证管理')
  await answer(page, '采集相关人员的身份信息', '已知晓')
  await tap(page, '业务确认')
}

/** Goes from the entry form to the application that waits for this party. */
async function comeIn(page: Page, values: Record<string, string>) {
  // Only the given values and the captcha are typed. With empty `values`, whatever the app has
  // filled in already stays, which is how the agent comes in.
  await fill(page, { ...values, code: await captcha(page) })
  await tap(page, '进入')
  await tap(page, '知道了')
  await tap(page, company)
  await top(page).locator('[data-document="公司登记申请书"]').waitFor()
}

/** The width of the stroke in the shown signature, divided by the stroke's height. */
const lengthOfInk = (page: Page) =>
  top(page)
    .getByAltText('签名')
    .evaluate(async (image: HTMLImageElement) => {
      // The natural size and the pixels are only reliable once the image is decoded.
      await image.decode()
      const { naturalWidth: width, naturalHeight: height } = image
      const pen = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
      pen.drawImage(image, 0, 0)
      const { data } = pen.getImageData(0, 0, width, height)
      // Each pixel takes four bytes, and a red value below 128 counts as ink. Transparent pixels
      // would read as 0 and count too, so the measure needs an image with a light, opaque
      // background. With a width of 100, pixel 205 lies in column 5 of row 2.
      const ink = Array.from({ length: width * height }, (_, at) => at).filter((at) => data[at * 4] < 128)
      const [columns, rows] = [ink.map((at) => at % width), ink.map((at) => Math.floor(at / width))]
      // Spreading a long list of pixels into `Math.max` could exceed the limit on arguments, so
      // it's reduced instead. Without any ink, `reduce` has no initial value and throws, so a
      // blank signature fails the test.
      const reach = (values: number[]) => values.reduce((a, b) => Math.max(a, b)) - values.reduce((a, b) => Math.min(a, b))
      // A stroke that reaches over 300 columns and 20 rows gives 15. The same stroke lying on its
      // side would give about 0.07, so the ratio reveals a signature that was saved with the wrong
      // rotation.
      return reach(columns) / reach(rows)
    })

test('the parties of a company confirm it one after another; its documents carry their signatures', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const agent = await app.phone('pages/login/login')
  await logIn(agent)
  await tap(agent, '办理进度')
  await answer(agent, '请前往电脑端查询')
  await top(agent).locator('article').filter({ hasText: company }).getByRole('button', { name: '签名' }).click()
  await sees(agent, '未签名')
  await tap(agent, '去签名')
  await tap(agent, '个人业务确认')
  // The name comes from the account and may arrive after the page is drawn, so it's polled for.
  // The next step relies on it, since it types nothing but the captcha.
  await expect.poll(() => top(agent).locator('[data-field=name] input').inputValue()).toBe('陈晓雨')
  await comeIn(agent, {})
  await tap(agent, '查看所有材料')
  await agent.frameLocator('iframe').locator('canvas').first().waitFor()
  await agent.goBack()
  await tap(agent, '确认提交')
  await tap(agent, '识别')
  // Somebody else's face must be refused without ending the process, so the right person can try
  // again at once.
  await showFace(agent, '赵敏')
  await answer(agent, '人脸识别失败')
  await tap(agent, '识别')
  await showFace(agent, '陈晓雨')
  // The phone is turned while the signature is being written.
  await write(agent)
  await agent.getByLabel('签名区域，已顺时针转90度').waitFor()
  await agent.setViewportSize({ width: 740, height: 375 })
  // The exact match matters, because the label of the turned pad begins with the same words and
  // would match as well.
  await agent.getByLabel('签名区域', { exact: true }).waitFor()
  await tap(agent, '提交')
  await sees(agent, '更换签名')
  expect(await lengthOfInk(agent)).toBeGreaterThan(10)
  // Only the next signing call is refused. The second tap on the same button must work without a
  // new face or a new signature.
  await app.sandbox('next', { operation: 'radede.signPdf', reply: 'refuse', message: '系统繁忙' })
  await tap(agent, '确认提交')
  await answer(agent, '系统繁忙')
  await tap(agent, '确认提交')
  await sees(agent, '确认完成')
  await sees(agent, '业务查询')
  // After the confirmation, the entry that the phone stores must not hold the signature image.
  expect(await storedEntry(agent, 'set_ywrzperson_info')).not.toContain('data:image')

  // This shareholder's signature is already on file.
  const shareholder = await app.loggedIn('', 'zhuanjia', '赵敏')
  // This account may not start applications, yet it can confirm one as a party.
  await tap(shareholder, '事项申办')
  await answer(shareholder, '无此权限')
  await openHub(shareholder)
  await tap(shareholder, '个人业务确认')
  await comeIn(shareholder, { name: '赵敏', zjNum: '140105197511202027', phone: '13800000004' })
  await tap(shareholder, '确认提交')
  await tap(shareholder, '识别')
  await showFace(shareholder, '赵敏')
  await sees(shareholder, '更换签名')
  await tap(shareholder, '确认提交')
  await sees(shareholder, '业务查询')

  // This enterprise confirms the application without a login.
  const enterprise = await app.phone()
  await openHub(enterprise)
  await tap(enterprise, '法人股东业务确认')
  await comeIn(enterprise, {
    name: 'Kelvar晨光商贸有限公司',
    zjNum: '91990101KELYAR0120',
    legalName: '周文博',
    legalCertNo: '110105198510150535',
  })
  // Unlike the persons above, the enterprise goes straight to the signature pad, with no face
  // recognition in between.
  await tap(enterprise, '确认提交')
  await write(enterprise)
  await tap(enterprise, '重写')
  // This function runs in the browser, so it can't use variables of the test. Every byte must be
  // 255, including the opacity, so a pad that was cleared to transparent would fail.
  const isWhite = (pad: HTMLCanvasElement) => {
    const { data } = pad.getContext('2d')!.getImageData(0, 0, pad.width, pad.height)
    return data.every((value) => value === 255)
  }
  expect(await enterprise.getByLabel('签名区域').evaluate(isWhite)).toBe(true)
  await write(enterprise, true)
  await tap(enterprise, '提交')
  await sees(enterprise, '更换签名')
  expect(await lengthOfInk(enterprise)).toBeGreaterThan(10)
  await tap(enterprise, '确认提交')
  await sees(enterprise, '业务查询')

  // The state is read only after the last of the three parties has confirmed.
  const [{ serialNo, state }] = await app.sandbox<{ serialNo: string; state: string }[]>('applications')
  expect(state).toBe('PreAudit')
  await agent.goto(`${app.url}pages/mine/jindu/stepsign?serialNo=${serialNo}`)
  await sees(agent, '签名成功')
  expect(await top(agent).getByText('签名成功').count()).toBe(3)
  const pdf = await (await fetch(`${app.url}pdfs/files/${serialNo}/application.pdf`)).text()
  // Each party's signature is one image object in the PDF, so three are expected. The search works
  // on the raw text of the file and needs the object headers to be uncompressed.
  expect(pdf.match(/Subtype \/Image/g)).toHaveLength(3)
})

test('if the account’s data arrive while a party types her name with an input method, only her name stands in the form', async () => {
  const page = await app.loggedIn()
  let arrive = () => {}
  // The promise runs its function at once, so `arrive` is already the real release when it's
  // called below.
  const late = new Promise<void>((resolve) => (arrive = resolve))
  const asksForAccount = (request: Request) => Boolean(request.postData()?.includes('psout.getReginfo'))
  // Only the request for the account's data is held back. All other requests pass, so the page is
  // usable in the meantime.
  await page.route('**/*', async (route) => {
    if (asksForAccount(route.request())) await late
    await route.fallback()
  })
  await page.goto(`${app.url}pages/index/renzheng/ywrz/ywrzperson`)
  const [name, phone] = ['name', 'phone'].map((code) => field(page, code).locator('input'))
  await name.click()
  // A composition can't be produced with ordinary key presses, so it's sent through the browser's
  // debugging protocol, which ties this test to Chromium. The text has 7 letters, and the
  // selection from 7 to 7 puts the cursor at its end.
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: 'zhaomin', selectionStart: 7, selectionEnd: 7 })
  // The wait is set up before the data is released, or the response could slip by unnoticed.
  const arrived = page.waitForResponse((response) => asksForAccount(response.request()))
  arrive()
  await (await arrived).finished()
  // An empty phone number shows that the late data was not mixed into a form that somebody has
  // begun to fill in.
  expect(await phone.inputValue()).toBe('')
  // This commits the composition. The chosen characters replace the letters, and neither the
  // letters nor the account's name may remain.
  await keyboard.send('Input.insertText', { text: '赵敏' })
  expect(await name.inputValue()).toBe('赵敏')
})

test('a party who finds a mistake shows their face, returns the application to its agent, and comes back to the list', async () => {
  const page = await app.phone('pages/index/renzheng/ywrz/ywrz')
  await tap(page, '个人业务确认')
  await comeIn(page, { name: '赵敏', zjNum: '140105197511202027', phone: '13800000004' })
  // The party's entry has to survive a reload, so the application shows again without the form.
  await page.reload()
  await sees(page, company)
  await tap(page, '退回经办人')
  await tap(page, '识别')
  await showFace(page, '赵敏')
  await fill(page, { opinion: '住所有误' })
  await app.sandbox('next', { operation: 'radede.backToSubmit', reply: 'refuse', message: '系统繁忙' })
  await tap(page, '提交')
  await answer(page, '系统繁忙')
  // The reason was typed but refused by the server. After the reload it's offered again, and the
  // next submission goes through without typing it a second time.
  await page.reload()
  await answer(page, '是否还原')
  await tap(page, '提交')
  await page.waitForURL('**/ywrz/ywqrp')
  await sees(page, '数据为空')
  const [{ state }] = await app.sandbox<{ state: string }[]>('applications')
  expect(state).toBe('DraftOut')
  // The application's page still lies ahead in the history. It must notice that the application
  // was returned and no longer offer to submit it.
  await page.goForward()
  await sees(page, '该业务已无需确认')
  expect(await top(page).getByRole('button', { name: '确认提交' }).count()).toBe(0)
})

test('after a party has gone back, the next step needs a new face, because somebody else may have the phone', async () => {
  const page = await app.phone('pages/index/renzheng/ywrz/ywrz')
  // If the app remembered the earlier face, the recognition button wouldn't appear and this step
  // would time out. So each call also proves that a new face is demanded.
  const show = async () => {
    await tap(page, '识别')
    await showFace(page, '赵敏')
  }
  await tap(page, '个人业务确认')
  await comeIn(page, { name: '赵敏', zjNum: '140105197511202027', phone: '13800000004' })
  await tap(page, '确认提交')
  await show()
  await sees(page, '更换签名')
  await page.goBack()
  await sees(page, '进入确认')
  // The history can lead forward to the signature page, but the confirmation has to begin again
  // from the application.
  await page.goForward()
  await tap(page, '确认提交')
  await show()
  await sees(page, '更换签名')
  await page.goBack()
  await tap(page, company)
  await tap(page, '退回经办人')
  await show()
  await sees(page, '退回理由')
  await page.goBack()
  await tap(page, '退回经办人')
  await show()
  await sees(page, '退回理由')
})

test('a party who comes back sees the corrected application with its new documents, or still the old version of both', async () => {
  const page = await app.phone('pages/index/renzheng/ywrz/ywrz')
  await tap(page, '个人业务确认')
  await comeIn(page, { name: '赵敏', zjNum: '140105197511202027', phone: '13800000004' })
  const [{ serialNo, documents }] = await app.sandbox<{ serialNo: string; documents: { name: string }[] }[]>('applications')
  const [first, ...others] = documents
  // The name and the first document change together, so a mixture of old and new can be recognized
  // on the page.
  const corrected = { name: 'Kelvar星河文化有限公司', documents: [{ ...first, name: '更正后的申请书' }, ...others] }
  await app.sandbox('applications', { serialNo, ...corrected })
  // The application itself can be loaded in its new version while its documents can't. The page
  // must then keep the old name along with the old documents.
  await app.sandbox('next', { operation: 'radedeout.queryArchiveDoc', reply: 'refuse' })
  const refused = page.waitForResponse((response) => Boolean(response.request().postData()?.includes('queryArchiveDoc')))
  await comeBack(page)
  // The old version was on the page before, so seeing it proves something only after the refusal
  // has arrived.
  await refused
  await sees(page, company)
  await top(page).locator('[data-document="公司登记申请书"]').waitFor()
  await comeBack(page)
  await sees(page, corrected.name)
  await top(page).locator('[data-document="更正后的申请书"]').waitFor()
})

test('people who are not allowed to enter learn why; a later page that is opened directly leads to the hub', async () => {
  const page = await app.phone('pages/index/renzheng/ywrz/perlook?id=1')
  await sees(page, '请先填写身份信息')
  await tap(page, '个人业务确认')
  // `comeIn` can't be used here, since it expects the entry to succeed.
  const enter = async (values: Record<string, string>) => {
    await fill(page, { ...values, code: await captcha(page) })
    await tap(page, '进入')
  }
  await enter({ name: '李思远', zjNum: '120101199506123113', phone: '13800000002' })
  await answer(page, '您还未进行身份确认', '去认证')
  await page.waitForURL('**/sfrz/sfqr')
  // The number is carried over to the identity page, so the person needn't type it again.
  expect(await top(page).locator('[data-field=zjNum] input').inputValue()).toBe('120101199506123113')
  await page.goBack()
  expect(await top(page).locator('[data-field=name] input').inputValue()).toBe('李思远')
  await enter({ name: '王建国', zjNum: '130102198001010117', phone: '13800000003' })
  await sees(page, '您的办理企业登记注册时间已过期')
  await page.waitForURL('**/sfrz/sfqr')
  expect(await top(page).locator('[data-field=zjNum] input').inputValue()).toBe('130102198001010117')
  await page.goBack()
  await enter({ name: 'Kelvar晨光商贸有限公司', zjNum: '91990101KELYAR0120' })
  await sees(page, '您的账户是法人账户，请点击【法人股东业务确认】进入办理')
  await page.waitForURL('**/ywrz/ywrz')
  await tap(page, '法人股东业务确认')
  // The legal representative given here differs from the one with whom this enterprise comes in
  // elsewhere, so the entry is refused.
  await enter({ name: 'Kelvar晨光商贸有限公司', zjNum: '91990101KELYAR0120', legalName: '孙志强', legalCertNo: '110105197904162315' })
  await answer(page, '信息不一致')

  // This person forbids the use of her identity, and then comes in to sign.
  const zhao = { name: '赵敏', zjNum: '140105197511202027' }
  await page.goto(`${app.url}pages/index/renzheng/sfrz/sfqr`)
  await enter(zhao)
  await top(page).getByRole('switch').click()
  await answer(page, '修改成功')
  await page.goto(`${app.url}pages/index/renzheng/ywrz/ywrzperson`)
  await enter({ ...zhao, phone: '13800000004' })
  await sees(page, '请先开启办理企业登记注册')
  await page.waitForURL('**/sfrz/sfqr')
})

test('a person with two duties has a card for each, also when the list is reloaded in another order', async () => {
  const page = await app.loggedIn()
  const [chen, zhao] = ['11010119900307168X', '140105197511202027']
  // The handler below reads this variable at each request, so assigning a new list changes the
  // next reply. The first two entries share one number, so the number alone can't tell the cards
  // apart.
  let signers = [
    { CER_NO: chen, ROLE_NAME: '法定代表人', REAL_STATE: '0' },
    { CER_NO: chen, ROLE_NAME: '自然人股东', REAL_STATE: '0' },
    { CER_NO: zhao, ROLE_NAME: '监事', REAL_STATE: '0' },
  ]
  await page.route('**/*', (route) => {
    if (!route.request().postData()?.includes('getRealNameList')) return route.fallback()
    const recordSet = signers.map((data) => ({ data }))
    // The reply carries its result as JSON text inside the JSON, so it's encoded twice.
    return route.fulfill({ json: { code: 0, result: JSON.stringify({ Status: '01', Data: { recordSet } }) } })
  })
  await page.goto(`${app.url}pages/index/matter/business/radedeSign/radedeSign?serialNo=1`)
  await sees(page, '未认证')
  const [first, second, third] = signers.map((signer) => ({ ...signer, REAL_STATE: '1' }))
  // The last signer moves to the front, and all are verified now. A card that was matched by
  // position or by number alone could show the wrong duty or an old state.
  signers = [third, first, second]
  await tap(page, '刷新列表')
  await sees(page, '已认证')
  // The pattern accepts both states, so a card that is still unverified would turn up in the list
  // and fail the comparison. The texts come in the order on the page, with a duty and its state
  // for each card.
  expect(
    await top(page)
      .getByText(/^(监事|法定代表人|自然人股东|.认证)$/)
      .allInnerTexts(),
  ).toEqual(signers.flatMap(({ ROLE_NAME }) => [ROLE_NAME, '已认证']))
})

test('if the card photo on file shows no face, the person is told so and led back', async () => {
  const page = await app.phone('pages/index/renzheng/ywrz/ywrz')
  await tap(page, '个人业务确认')
  await comeIn(page, { name: '赵敏', zjNum: '140105197511202027', phone: '13800000004' })
  // The reply is replaced only after the party has come in, so the failure hits the confirmation
  // itself.
  await page.route('**/ocr', (route) => route.fulfill({ json: { result: 0 } }))
  await tap(page, '确认提交')
  await sees(page, '身份证识别失败')
  await page.waitForURL('**/ywrz/ywqrp')
})

test('in two windows of one phone, nobody can sign for the person who came in at the other window', async () => {
  // This asks the sandbox, not the page, so it shows whose signature was really recorded.
  const signatures = async () => {
    const [{ parties }] = await app.sandbox<{ parties: { name: string; signature?: string }[] }[]>('applications')
    return parties.filter(({ signature }) => signature).map(({ name }) => name)
  }
  const [zhao, chenguang] = ['赵敏', 'Kelvar晨光商贸有限公司']
  const enterprise = { name: chenguang, zjNum: '91990101KELYAR0120', legalName: '周文博', legalCertNo: '110105198510150535' }
  const hub = 'pages/index/renzheng/ywrz/ywrz'
  const first = await app.phone(hub)
  // This begins at the hub and ends before the final submission, so it can be run again once the
  // first window has been sent back there.
  const person = async () => {
    await tap(first, '个人业务确认')
    await comeIn(first, { name: zhao, zjNum: '140105197511202027', phone: '13800000004' })
    await tap(first, '确认提交')
    await tap(first, '识别')
    await showFace(first, zhao)
    await sees(first, '更换签名')
  }
  await person()
  await tap(first, '更换签名')
  await write(first)
  await tap(first, '提交')
  await sees(first, '更换签名')

  // A page of the same context shares cookies and local storage with the first, like a second
  // window on one phone.
  const second = await first.context().newPage()
  await second.goto(app.url + hub)
  await tap(second, '法人股东业务确认')
  await comeIn(second, enterprise)
  // Browsers slow down windows in the background, so the first window comes to the front.
  await first.bringToFront()
  // The enterprise has come in since, so this window's signature belongs to somebody who is no
  // longer the current party. The app must refuse it and record nothing for either of them.
  await tap(first, '确认提交')
  await sees(first, '请先填写身份信息')
  await first.waitForURL(`**/${hub}`)
  expect(await signatures()).toEqual([])

  // The person in the first window starts again. Now the second window must start again too, even after a reload.
  await person()
  await second.reload()
  await second.waitForURL(`**/${hub}`)
  // The first window now holds the current entry, so it may reload and still submit. Only this
  // person's signature is recorded in the end.
  await first.reload()
  await tap(first, '确认提交')
  await sees(first, '业务查询')
  expect(await signatures()).toEqual([zhao])
})
