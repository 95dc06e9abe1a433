/*
 * Drives the lottery pages in a real browser and checks two sides of each story: what the learner
 * sees, and which draw and claim requests were received. Prizes are usually fixed ahead through
 * the demo backend, so a fixPrize call has to come before the click that draws. The tests then
 * break the flow at chosen moments, with a lost answer, a reload, a step back or a lapsed session,
 * and look for the same prize without a second draw. The balances they expect all start from 900
 * points, with 50 taken for a draw after the free one.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, hold, received, tapUntil, test, trouble } from './learner'

// The light goes straight to its cell, but where a test looks at it.
test.use({ contextOptions: { reducedMotion: 'reduce' } })

const lottery = '/#/lottery/0/lottery-spring'
const button = (page: Page, name: string | RegExp): Locator => page.getByRole('button', { name })
/**
 * Only the start of the label is matched, because the rest changes with the price: 免费1次 at first,
 * 50积分 once the free draw is used.
 */
const start = (page: Page): Locator => button(page, /^开始抽奖/)
const draws = (page: Page) => received(page, 'lottery-activity/lottery?')
const claims = (page: Page) => received(page, 'exchange-student')

/** Prizes by their cells: 5 is an umbrella, 6 are 50 points, 7 is a blank. */
async function fixPrize(page: Page, account: string, order: number): Promise<void> {
  await page.request.post('/demo-backend/commands/nextPrize', { data: { account, order } })
}

/** Draws, and looks at what has come of it. */
async function draw(page: Page): Promise<void> {
  await start(page).click()
  // The status inside tells the result from the other dialogs, such as the question about the
  // price. This helper doesn't answer that question, so it suits free draws only.
  const result = page.getByRole('dialog').filter({ has: page.getByRole('status') })
  await result.getByRole('button').last().click()
  // A dialog still closing could get in the way of the caller's next click.
  await expect(result).toBeHidden()
}

test('from the home page to goods that are sent to an address', async ({ page, learner }) => {
  await fixPrize(page, learner, 5)
  await page.goto('/#/home')
  await button(page, '新春学习抽奖').click()
  await expect(page.getByRole('img', { name: '晴雨两用伞' })).toBeVisible()
  // Motion is switched back on for this page, or the light would be at its cell before anyone
  // could leave.
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  // The wait is set up before the click, since a quick answer could otherwise pass unnoticed.
  const drawn = page.waitForResponse(/lottery-activity\/lottery\b/)
  await start(page).click()
  await drawn

  // The light runs: whoever leaves now is asked.
  await button(page, '返回').click()
  const question = page.getByRole('dialog').filter({ hasText: '抽奖进行中，确定要离开？' })
  await question.getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('status')).toContainText('恭喜中奖')
  await expect(page.getByRole('status')).toContainText('晴雨两用伞')
  await button(page, '立即兑换').click()

  // The first press was on the result, this one is on the page it leads to. Without an address it
  // must bring up the hint and send no claim.
  await button(page, '立即兑换').click()
  await expect(page.getByText('请选择收货地址')).toBeVisible()
  expect(await claims(page)).toEqual([])
  await button(page, /从模版中选择/).click()
  await button(page, '新增收货地址').click()
  await page.getByLabel('收货人').fill('林晓雯')
  await page.getByLabel('联系电话').fill('13800138000')
  await page.getByLabel('详细地址').fill('人民路128号')
  await button(page, '保存').click()
  await page.getByText('人民路128号').click()
  await expect(page.getByText('13800138000')).toBeVisible()

  // Two quick presses must make one claim, which is why the list of others has to be empty below.
  await button(page, '立即兑换').dblclick()
  await expect(page.getByText('兑换申请成功，等待管理员审核')).toBeVisible()
  await expect(start(page)).toContainText('50积分')
  const [claim, ...others] = await claims(page)
  expect(claim!.body).toMatchObject({ name: '林晓雯', address: '人民路128号', phone: '13800138000' })
  expect(others).toEqual([])

  await page.goto('/#/lottery-record')
  await button(page, /晴雨两用伞.*待兑换/).click()
  await expect(page.getByText('物流单号')).toBeVisible()
})

test('the second draw is a new one, and asks before it takes points', async ({ page, context, learner }) => {
  await fixPrize(page, learner, 7)
  await page.goto(lottery)
  await expect(start(page)).toContainText('免费1次')
  // A second tab in the same context shares the session, so it can use up the free draw while the
  // first page still shows the old price.
  const tab = await context.newPage()
  await tab.goto(lottery)
  await draw(tab)
  await tab.close()

  // The page still tells of a free draw. Where it can't be read again, nothing is drawn.
  await trouble(page, { path: 'activity-info', status: 500, times: 1 })
  // This click meets the failing read and ends in a dialog with a single button. The next one
  // reads the activity properly and finds that a draw now costs 50 points.
  await start(page).click()
  await page.getByRole('dialog').getByRole('button').click()
  await start(page).click()
  const question = page.getByRole('dialog').filter({ hasText: /此次抽奖需消耗\s*50积分/ })
  await question.getByRole('button', { name: '取消' }).click()
  expect(await draws(page)).toEqual([])

  // The platform lets phones keep the answer.
  await fixPrize(page, learner, 6)
  await start(page).click()
  await question.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('status')).toHaveText(/恭喜中奖\s*50积分/)
  await button(page, '稍后兑换').click()
  // 900 less 50 for the draw makes 850. The 50 points won aren't in it, as claiming them was put
  // off.
  await expect(page.getByText('我的积分：850')).toBeVisible()
})

test('whoever thinks about the price until the session has lapsed only signs in again', async ({
  page,
  learner,
}) => {
  await fixPrize(page, learner, 7)
  await page.goto(lottery)
  await draw(page)
  await expect(start(page)).toContainText('50积分')
  await start(page).click()
  const question = page.getByRole('dialog').filter({ hasText: '此次抽奖需消耗' })
  // The session may end only after the question is on screen, so that it is the confirmation that
  // meets the lapse.
  await expect(question).toBeVisible()
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await question.getByRole('button', { name: '确认' }).click()
  await expect(page.getByLabel('密码')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
})

test('who has too few points draws nothing, and a lottery has its time', async ({ page, learner }) => {
  expect(await draws(page)).toEqual([])
  await page.goto(lottery)
  await draw(page)
  await expect(start(page)).toContainText('50积分')
  // 900 less 880 leaves 20, too few for a draw at 50. The page learns of it by the reload.
  await page.request.post('/demo-backend/commands/givePoints', { data: { account: learner, points: -880 } })
  await page.reload()
  await start(page).click()
  await expect(page.getByRole('dialog')).toContainText('积分不足')

  // Whatever the phone's clock says.
  await page.clock.setFixedTime(Date.now() + 1000 * 24 * 3600 * 1000)
  for (const [id, words] of [
    ['autumn', '活动已结束'],
    ['soon', '活动未开始'],
  ]) {
    await page.goto(`/#/lottery/0/lottery-${id}`)
    await start(page).click()
    await expect(page.getByRole('dialog')).toContainText(words!)
    await button(page, '确认').click()
  }
  // The one draw is the free one at the beginning; the three refused clicks sent none.
  expect(await draws(page)).toHaveLength(1)
})

test('a prize whose answer gets lost is still won, and claimed once', async ({ page, learner }) => {
  await page.goto(lottery)
  await fixPrize(page, learner, 6)
  await trouble(page, { path: 'lottery-activity/lottery?', cut: 'answer', times: 1 })
  await start(page).click()
  await expect(page.getByText('50积分')).toBeVisible()

  await trouble(page, { path: 'exchange-student', status: 500, times: 1 })
  await button(page, '立即兑换').click()
  await expect(page.getByText('兑换失败')).toBeVisible()
  // This time the claim gets through and only its answer is lost, so the page has to find out that
  // it succeeded.
  await trouble(page, { path: 'exchange-student', cut: 'answer', times: 1 })
  await button(page, '立即兑换').click()
  await expect(page.getByText('兑换成功')).toBeVisible()
  // 900 and one prize of 50. A claim counted twice would show 1000.
  await expect(page.getByText('我的积分：950')).toBeVisible()
  expect(await draws(page)).toHaveLength(1)
})

test('a free draw whose page is closed on the way, or while the light runs, is told and not drawn again', async ({
  page,
  learner,
}) => {
  await page.goto(lottery)
  await fixPrize(page, learner, 7)
  await trouble(page, { path: 'lottery-activity/lottery?', holds: true, times: 1 })
  await start(page).click()
  // Reloading before the request has been received could cancel it, and there would be no draw to
  // tell of.
  await expect.poll(async () => (await draws(page)).length).toBe(1)
  await page.reload()
  // The trouble is lifted so that the reloaded page can get its answers.
  await page.request.delete('/demo-backend/troubles')
  await expect(page.getByRole('status')).toContainText('差一点点哟')
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('我的积分：900')).toBeVisible()

  await page.emulateMedia({ reducedMotion: 'no-preference' })
  await fixPrize(page, learner, 5)
  await start(page).click()
  await button(page, '确认').click()
  // More than 12 animations at once serve as the sign that the light is running.
  await expect.poll(() => page.evaluate(() => document.getAnimations().length)).toBeGreaterThan(12)
  await page.reload()
  await expect(page).toHaveURL(/exchange/)
  await expect(page.getByText('晴雨两用伞')).toBeVisible()
  // One free draw and one paid; neither reload added another.
  expect(await draws(page)).toHaveLength(2)
})

test('a draw that the platform never got is no blank, though points have gone elsewhere since', async ({
  page,
  learner,
}) => {
  // The clock goes in before the page loads, so that the page's timers can be moved by hand.
  await page.clock.install()
  await page.goto(lottery)
  // The request is dropped in the browser, so the free draw is still unused.
  await page.route(/lottery-activity\/lottery\?/, (route) => route.abort(), { times: 1 })
  await start(page).click()
  await expect(page.getByRole('dialog')).toContainText('网络连接失败')
  // The balance falls by 20 without a draw, so a changed balance alone can't prove that one took
  // place.
  await page.request.post('/demo-backend/commands/givePoints', { data: { account: learner, points: -20 } })

  // Had the page been loaded anew at once, the reload itself might have ended the request.
  await page.clock.runFor(2000)
  await page.reload()
  await expect(start(page)).toContainText('正在确认上次的抽奖')
  await page.clock.fastForward(10_000)
  await expect(start(page)).toContainText('免费1次')
  await expect(page.getByRole('status')).toBeHidden()
})

test('whoever goes back before a draw begins keeps it, and who looks at the rules during one learns what they have won', async ({
  page,
  learner,
}) => {
  await fixPrize(page, learner, 5)
  await page.goto('/#/home')
  await button(page, '新春学习抽奖').click()
  await expect(start(page)).toContainText('免费1次')
  // Holding this answer keeps the click at the step before the draw, where going back must still
  // cost nothing.
  const look = await hold(page, /activity-info/)
  await start(page).click()
  await look.isAsked
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  // The answer comes after the learner has left, and must not set off the draw.
  await look.arrive()
  expect(await draws(page)).toEqual([])

  await button(page, '新春学习抽奖').click()
  const prize = await hold(page, /lottery-activity\/lottery\?/)
  await start(page).click()
  await prize.isAsked
  await button(page, '活动须知').click()
  await button(page, '确认').click()
  await expect(page).toHaveURL(/lottery-notice/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/lottery\//)
  // The draw is answered only now, after the visit to the rules, and the result must still appear.
  prize.release()
  await expect(page.getByRole('dialog').filter({ hasText: /恭喜中奖\s*晴雨两用伞/ })).toBeVisible()
})

test('whoever leaves while the light runs still learns what they have won', async ({ page, learner }) => {
  await fixPrize(page, learner, 5)
  await page.goto('/#/home')
  await button(page, '新春学习抽奖').click()
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  await start(page).click()
  await expect.poll(() => page.evaluate(() => document.getAnimations().length)).toBeGreaterThan(12)
  await button(page, '返回').click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()

  // The text tells the news from the question about leaving, which is a dialog too.
  const news = page.getByRole('dialog').filter({ hasText: /恭喜中奖\s*晴雨两用伞/ })
  await expect(page).toHaveURL(/#\/home$/)
  await news.getByRole('button', { name: '立即兑换' }).click()
  await expect(button(page, /从模版中选择/)).toBeVisible()
})

test('a blank whose answer gets lost is told, and whoever comes back to the app sees the prize', async ({
  page,
  learner,
}) => {
  await page.goto(lottery)
  await fixPrize(page, learner, 7)
  await trouble(page, { path: 'lottery-activity/lottery?', cut: 'answer', times: 1 })
  await start(page).click()
  await expect(page.getByRole('status')).toContainText('差一点点哟')
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click()

  await page.emulateMedia({ reducedMotion: 'no-preference' })
  await page.clock.install()
  await fixPrize(page, learner, 5)
  await tapUntil(start(page), button(page, '确认'))
  await button(page, '确认').click()
  await expect.poll(() => page.evaluate(() => document.getAnimations().length)).toBeGreaterThan(12)
  // No timer goes on behind another app.
  await page.clock.pauseAt(Date.now() + 1000)
  // The event is sent by hand to stand for the return to the app.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(page.getByRole('status')).toContainText('晴雨两用伞')
})
