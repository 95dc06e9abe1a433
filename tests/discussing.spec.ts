import type { Locator, Page } from '@playwright/test'
import { alter, countRecord, expect, hold, signInPhone, test, received, trouble } from './learner'

const title = '收银机断网时怎么登记订单？'
const question = '/#/qDetails/question-2/1'

const remark = (page: Page, text: string): Locator =>
  page.getByRole('article').filter({ hasText: text }).last()
const publish = (page: Page): Promise<void> => page.getByRole('button', { name: '发布' }).click()

/** Opens the editor from the post or the discussion, and writes. */
async function write(page: Page, button: '参加讨论' | '添加回复', text: string): Promise<void> {
  await page.getByRole('button', { name: button }).click()
  await page.getByRole('textbox').click()
  await page.keyboard.type(text)
}

async function sent(page: Page, method: string, path: string): Promise<number> {
  return (await received(page, path)).filter((one) => one.method === method).length
}

test('a question goes from an answer to its essence between two people', async ({
  page,
  learner,
  browser,
}) => {
  const words = `${learner}：先写在登记表上，恢复以后补录。`
  await page.goto(question)
  await write(page, '参加讨论', words)
  await publish(page)
  await expect(page.getByText('回复成功')).toBeVisible()
  await expect(remark(page, words)).toBeInViewport()

  const desk = await browser.newContext()
  await signInPhone(desk, learner.replace('learner', 'manager'))
  const manager = await desk.newPage()
  await manager.goto(question)
  const answer = remark(manager, words)
  await answer.getByRole('button', { name: /^点赞/ }).click()
  await answer.getByRole('button', { name: '更多操作' }).click()
  await manager.getByRole('button', { name: '加精' }).click()
  await expect(answer).toContainText('精')
  await answer.getByRole('button', { name: /^回复/ }).click()
  await write(manager, '添加回复', '登记表在哪里？')
  await publish(manager)
  await expect(remark(manager, '登记表在哪里？')).toBeVisible()
  await manager.goBack()
  await expect(answer.getByRole('button', { name: '回复（1）' })).toBeVisible()

  // A reply to the reply, from the first phone.
  await page.reload()
  await expect(remark(page, words)).toContainText('精')
  await expect(remark(page, words).getByRole('button', { name: '点赞 1' })).toBeVisible()
  await remark(page, words).getByRole('button', { name: '回复（1）' }).click()
  await remark(page, '登记表在哪里？').getByRole('button', { name: /^回复/ }).click()
  await page.getByRole('textbox').fill('在收银台左边的抽屉里')
  await page.getByRole('button', { name: '发送' }).click()
  const answered = await remark(page, '登记表在哪里？').locator('.name').first().textContent()
  await expect(remark(page, '在收银台左边的抽屉里').locator('.name')).toHaveText([/./, answered!])

  // Gone here, and on the page below.
  await page.getByRole('banner').getByRole('button', { name: '更多操作' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  await expect(remark(page, words)).toHaveCount(0)
  await desk.close()
})

test('a notification about an answer shows it on the page where its reader is already', async ({
  page,
  learner,
}) => {
  await page.goto(`/?phone=android${question.slice(1)}`)
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  const words = `${learner}：有一本登记表。`
  const colleague = { data: { account: `manager+${learner}` } }
  const session = await page.request.post('/demo-backend/open-session', colleague)
  const { token: authorization } = (await session.json()) as { token: string }
  await page.request.post('/api/v1/ask-bar/discuss', {
    form: { questionId: 'question-2', content: `<p>${words}</p>`, contentText: words },
    headers: { authorization },
  })

  const position = (): Promise<number> => page.evaluate(() => history.state.position)
  const before = await position()
  await page.evaluate(() => {
    const link = `${location.origin}/link-app/#/ask/question/detail/question-2`
    return window.demoPhone!.fireNotification({ text: '您的问题有新回答', link })
  })
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(remark(page, words)).toBeVisible()
  await expect(page).toHaveURL(/qDetails\/question-2\/1$/)
  expect(await position()).toBe(before)
})

test('an answer gets through a bad network once, and no word of it is lost', async ({ page, learner }) => {
  const words = `${learner}：手机热点也可以应急。`
  await page.goto(question)
  await write(page, '参加讨论', words)
  // Whoever leaves by mistake goes on where they were.
  await page.goBack()
  await page.getByRole('button', { name: '参加讨论' }).click()
  await expect(page.getByRole('textbox')).toContainText(words)

  await trouble(page, { method: 'POST', path: 'ask-bar/discuss', status: 400, errorCode: 3, times: 1 })
  await publish(page)
  await expect(page.getByText('内容发布失败，请稍后再试')).toBeVisible()
  await expect(page.getByRole('textbox')).toContainText(words)

  await trouble(page, { method: 'POST', path: 'ask-bar/discuss', cut: 'answer', times: 1 })
  await publish(page)
  await expect(remark(page, words)).toBeInViewport()
  await expect(page.getByRole('article').filter({ hasText: words })).toHaveCount(1)
  expect(await sent(page, 'POST', 'ask-bar/discuss')).toBe(2)
  await page.getByRole('button', { name: '参加讨论' }).click()
  await expect(page.getByRole('textbox')).toHaveText('')
})

test('an answer that was lost is found again on a platform that counts its posts', async ({
  page,
  learner,
}) => {
  const words = `${learner}：先用纸质收据。`
  await countRecord(page, 'question-2', 7004002)
  await page.goto('/#/qDetails/7004002/1')
  await write(page, '参加讨论', words)
  await trouble(page, { method: 'POST', path: 'ask-bar/discuss', cut: 'answer', times: 1 })
  await publish(page)
  await expect(remark(page, words)).toBeVisible()
  expect(await sent(page, 'POST', 'ask-bar/discuss')).toBe(1)
})

test('an answer that has arrived though nobody could tell is no draft any more', async ({
  page,
  learner,
}) => {
  const words = `${learner}：可以用备用机。`
  const own = { method: 'GET', path: 'discuss/my-discuss' }
  await page.goto(question)
  await write(page, '参加讨论', words)
  await trouble(page, { method: 'POST', path: 'ask-bar/discuss', cut: 'answer', times: 1 })
  // The first look comes before it is sent.
  await trouble(page, { ...own, times: 1 })
  await trouble(page, { ...own, status: 500, times: 1 })
  await publish(page)
  await expect(page.getByText('网络连接失败')).toBeVisible()
  await expect(page.getByRole('textbox')).toContainText(words)
  await page.goBack()
  await page.getByRole('button', { name: '参加讨论' }).click()
  await expect(page.getByRole('textbox')).toHaveText('')
})

test('a discussion can be reported though its post can’t be read', async ({ page }) => {
  await trouble(page, { path: 'question/new/question-1', status: 500 })
  await page.goto('/#/dDetails/question-1-discuss-2/1')
  await page.getByRole('banner').getByRole('button', { name: '更多操作' }).click()
  await page.getByRole('button', { name: '举报' }).click()
  await page.getByRole('radio').first().click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('举报成功')).toBeVisible()
})

test('a reply is changed in plain words', async ({ page, learner }) => {
  const words = `${learner}：在抽屉里`
  await page.goto('/#/dDetails/question-1-discuss-2/1')
  await write(page, '添加回复', words)
  await publish(page)
  await expect(page.getByText('回复成功')).toBeVisible()
  // The way back from the composer has ended.
  await expect(remark(page, words)).toBeVisible()
  await page.goto('/#/profile/myAskAnswer')
  // The same words stand on the screen before.
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeHidden()
  await remark(page, words).getByRole('button', { name: '更多操作' }).click()
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  await expect(page.getByRole('textbox')).toHaveText(words)
  await expect(page.getByRole('button', { name: '添加图片' })).toHaveCount(0)
})

test('an answer that waits for its review says so, and nobody likes or answers it', async ({
  page,
  learner,
}) => {
  const words = `${learner}：请审核`
  await page.goto(question)
  await write(page, '参加讨论', words)
  await publish(page)
  await expect(page.getByText('回复成功，等待审核')).toBeVisible()
  await expect(remark(page, words)).toContainText('待审核')
  await expect(remark(page, words).getByRole('button')).toHaveCount(1)
})

test('while the way back is slow, a second tap sends nothing', async ({ page }) => {
  await page.goto(question)
  await page.getByRole('button', { name: '参加讨论' }).click()
  await expect(page.getByRole('textbox')).toBeVisible()
  // The post's screen has to be fetched anew.
  await page.reload()
  await page.getByRole('textbox').fill('登记表每周换一次')
  expect(await sent(page, 'POST', 'ask-bar/discuss')).toBe(0)
  const screen = await hold(page, /AskQDetails/)
  await publish(page)
  await expect(page.getByText('回复成功')).toBeVisible()
  await publish(page)
  screen.release()
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  expect(await sent(page, 'POST', 'ask-bar/discuss')).toBe(1)
})

test('a reply that is refused stays in its box', async ({ page, learner }) => {
  const words = `${learner}：三分钟就够`
  await page.goto('/#/dDetails/question-1-discuss-1/1')
  const answered = page.getByRole('article').filter({ hasText: '同意，我们也是这样' }).first()
  await answered.getByRole('button', { name: /^回复/ }).click()
  const box = page.getByRole('textbox')
  // The keyboard is up, and one sees what one answers.
  await page.setViewportSize({ width: 375, height: 440 })
  await expect(answered).toBeInViewport({ ratio: 1 })
  await box.fill(words)
  await trouble(page, { path: 'discuss/reply', status: 400, errorCode: 3, times: 1 })
  await page.getByRole('button', { name: '发送' }).click()
  await expect(page.getByText('内容发布失败，请稍后再试')).toBeVisible()
  await expect(box).toHaveValue(words)

  await page.getByRole('button', { name: '发送' }).click()
  await expect(remark(page, words)).toBeInViewport()
  await answered.getByRole('button', { name: /^回复/ }).click()
  await expect(box).toHaveValue('')
})

test('where the firm hides discussions, nobody sees them, not even for a moment', async ({ page }) => {
  const ban = { open: true, modules: [7], showHistory: false }
  await trouble(page, { path: 'system/forbidden', delay: 1500, body: { value: JSON.stringify(ban) } })
  const isTold = page.waitForResponse(/system\/forbidden/)
  await page.goto(question)
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  await isTold
  await page.getByRole('button', { name: '参加讨论' }).click()
  await expect(page.getByRole('article')).toHaveCount(1)
  expect(await sent(page, 'GET', 'ask-bar/discuss?')).toBe(0)
})

test('back from a link, the reader finds the same line, and nothing is loaded again', async ({ page }) => {
  type Said = { content: string; items?: Said[] }
  await alter(page, /ask-bar\/discuss[?/](?!reply)/, (answer: Said) => {
    const said = answer.items ? answer.items[39] : answer
    if (said) said.content = '<p>见<a href="www.a.example?x=1&amp;y=2">说明</a></p>'
    return answer
  })
  await page.context().route('https://www.a.example/**', (route) => route.fulfill({ body: '说明' }))
  await page.goto('/#/qDetails/question-1/1')
  const link = page.getByRole('link', { name: '说明' })
  await link.scrollIntoViewIfNeeded()
  const [outside] = await Promise.all([page.waitForEvent('popup'), link.click()])
  await outside.waitForURL('https://www.a.example/?x=1&y=2')
  await outside.close()

  const line = page.getByRole('article').filter({ has: link })
  await line.getByRole('button', { name: /^回复/ }).click()
  await expect(page.getByRole('button', { name: '添加回复' })).toBeVisible()
  const loaded = await sent(page, 'GET', 'ask-bar/discuss?')
  await page.goBack()
  await expect(link).toBeInViewport()
  expect(await sent(page, 'GET', 'ask-bar/discuss?')).toBe(loaded)
})

test('a reward is paid once, also when the network loses the answer', async ({ page }) => {
  await page.clock.install()
  await page.goto('/#/qDetails/question-4/1')
  await page.getByRole('button', { name: '打赏', exact: true }).click()
  await page.getByRole('button', { name: '立即打赏' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '10', exact: true }).click()
  await trouble(page, { path: 'reward/front/insert', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '立即打赏' }).click()
  await page.getByPlaceholder('请输入您的登录密码').fill('learner123')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('本次打赏将消耗10积分，是否确定')).toBeVisible()
  // It stands where the last box did, and takes no second half of a double tap.
  await page.clock.runFor(300)
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('打赏成功')).toBeVisible()
  await expect(page.getByText(/共[1-9]\d*次打赏/)).toBeVisible()
  await page.getByRole('button', { name: '打赏', exact: true }).click()
  await expect(page.getByText('您已经打赏过了')).toBeVisible()
  await expect(page.getByText('您已经打赏过了')).toBeHidden()
  // Nor is an earlier reward told as a new one.
  await page.goForward()
  await page.getByRole('button', { name: '20', exact: true }).click()
  await page.getByRole('button', { name: '立即打赏' }).click()
  await expect(page.getByText('您已经打赏过了')).toBeVisible()
  expect(await sent(page, 'POST', 'reward/front/insert')).toBe(1)
})

test('whoever has left before a reward is paid is asked for no password on another screen', async ({
  page,
}) => {
  await page.goto('/#/qDetails/question-4/1')
  const reward = page.getByRole('button', { name: '打赏', exact: true })
  await reward.click()
  await page.getByRole('button', { name: '10', exact: true }).click()
  const look = await hold(page, '**/reward/front/is-reward?*')
  expect(await sent(page, 'GET', 'identity/need-check')).toBe(0)
  await page.getByRole('button', { name: '立即打赏' }).click()
  await look.isAsked
  await page.goBack()
  await expect(reward).toBeVisible()
  await look.arrive()
  expect(await sent(page, 'GET', 'identity/need-check')).toBe(0)
})
