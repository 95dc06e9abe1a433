/*
 * Exercises topics and experts: following and giving up, paid subscriptions, and moving between
 * pages of details. The tests of payment pass two boxes, first the password and then the price,
 * and hold or cut answers around these steps. They also count the payment requests received,
 * because a second payment need not show on the screen.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, hold, openHome, received, signInPhone, tapUntil, test, trouble } from './learner'

const payment = 'subscription/front/subscription'

async function openExpert(page: Page, id: string): Promise<void> {
  await page.goto(`/#/expertDetails/expert-${id}`)
  await expect(page.getByRole('button', { name: /^订阅（/ })).toBeVisible()
}

const box = (page: Page, text: string): Locator => page.getByRole('dialog').filter({ hasText: text })
const agree = (place: Locator): Promise<void> => place.getByRole('button', { name: '确定' }).click()

async function countPayments(page: Page): Promise<number> {
  // Keeps only addresses that end in the payment path; longer ones that merely contain it do not
  // count.
  return (await received(page, payment)).filter(({ url }) => url.endsWith(payment)).length
}

test('a topic is followed and found again; given up elsewhere, it comes back without a question', async ({
  page,
}) => {
  // The button keeps this name while its text changes between "+ 关注" and "已关注", so one locator
  // serves both states.
  const follow = page.getByRole('button', { name: '关注 消防安全' })
  await page.goto('/#/ask')
  await page.getByRole('tab', { name: '话题广场' }).click()
  await page.getByRole('button', { name: '类别: 全部' }).click()
  await page.getByRole('button', { name: '安全生产' }).click()
  await expect(page.getByText('门店销售')).toBeHidden()
  await follow.click()
  await expect(follow).toHaveText('已关注')
  // It shows at once; now the platform knows of it, too.
  await expect(page.getByText('关注成功', { exact: true })).toBeVisible()

  // Leaving for a blank page ends the running app. A mere change of the hash would keep its
  // memory, and the topic could show without the platform knowing of it.
  await page.goto('about:blank')
  await page.goto('/#/topicSquare/myTopic')
  await page.getByRole('button', { name: /^消防安全/ }).click()
  await expect(page.getByRole('heading', { name: '消防安全' })).toBeVisible()
  await follow.click()
  await expect(follow).toHaveText('+ 关注')
  await expect(page.getByText('取消关注成功')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '我关注的话题' })).toBeVisible()
  await expect(follow).toHaveText('+ 关注')
  await tapUntil(follow, follow.filter({ hasText: '已关注' }))
  await expect(page.getByText('关注成功', { exact: true })).toBeVisible()

  await follow.click()
  await box(page, '是否取消关注').getByRole('button', { name: '确认' }).click()
  await expect(follow).toBeHidden()
  await page.reload()
  // Waits for another topic first: right after the reload the list is still empty, and the check
  // below would pass for that reason alone.
  await expect(page.getByRole('button', { name: '关注 门店销售' })).toBeVisible()
  await expect(follow).toBeHidden()
})

test('a subscription is paid once, however slow the network is', async ({ page }) => {
  await page.clock.install()
  await openExpert(page, 'colleague-2')
  const subscribe = page.getByRole('button', { name: '订阅（25积分）' })
  await subscribe.click()
  const proof = box(page, '请先进行身份验证')
  await proof.getByPlaceholder('请输入您的登录密码').fill('learner123')
  await agree(proof)
  // The next box stands in the same place, and takes no second half of a double tap.
  await page.clock.runFor(300)

  // The password alone must not pay; only agreeing to the price does.
  expect(await countPayments(page)).toBe(0)
  const order = await hold(page, (url) => url.pathname.endsWith(payment))
  await agree(box(page, '本次订阅将消耗25积分，是否确定'))
  await order.isAsked
  // By now the mask over the app has given up.
  await page.clock.runFor(22_000)
  // With force, the tap goes out without waiting for the button to be free. While the first
  // payment has no answer, it must not start a second.
  await subscribe.click({ force: true })
  order.release()
  await expect(page.getByText('订阅成功')).toBeVisible()
  await expect(page.getByText('已订阅（25积分）')).toBeVisible()
  expect(await countPayments(page)).toBe(1)
})

test('whoever has gone back before the question of a subscription came is asked on the next visit', async ({
  page,
}) => {
  // Gives goBack a page to return to.
  await openHome(page)
  await openExpert(page, 'colleague-2')
  const subscribe = page.getByRole('button', { name: '订阅（25积分）' })
  const { isAsked, release } = await hold(page, /need-check/)
  await subscribe.click()
  await isAsked
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  await openExpert(page, 'colleague-2')
  // The question of the first visit still has no answer when the learner taps again. Once it is
  // released, the box must appear on this visit.
  await subscribe.click()
  release()
  await expect(box(page, '请先进行身份验证')).toBeVisible()
})

test('where the answer to a payment got lost, the next tap asks before anybody pays again', async ({
  page,
}) => {
  await page.clock.install()
  await openExpert(page, 'colleague-5')
  const subscribe = page.getByRole('button', { name: /^订阅（/ })
  await subscribe.click()
  const proof = box(page, '请先进行身份验证')
  await proof.getByPlaceholder('请输入您的登录密码').fill('learner123')
  await agree(proof)
  await page.clock.runFor(300)
  const question = box(page, '本次订阅将消耗')
  await expect(question).toBeVisible()
  // The payment arrives, but its answer is cut, so the page cannot know whether it has paid. Both
  // attempts to read the expert fail as well, which leaves only the network message.
  await trouble(page, { path: payment, cut: 'answer', times: 1 })
  // What only reads goes out once more.
  await trouble(page, { path: 'expert/front', cut: 'answer', times: 2 })
  await agree(question)
  await expect(page.getByText('网络连接失败')).toBeVisible()

  // Now the reading gets through and shows the subscription. The tap must end in success without
  // another payment, so the count stays at one.
  await subscribe.click()
  await expect(page.getByText('订阅成功')).toBeVisible()
  expect(await countPayments(page)).toBe(1)
})

test('experts come to their own page by its address, and pay nobody', async ({ browser }) => {
  const phone = await browser.newContext()
  await signInPhone(phone, 'teacher')
  const page = await phone.newPage()
  await page.goto('/#/expertDetails/expert-member-teacher')
  await expect(page.getByRole('heading', { name: '我是专家' })).toBeVisible()
  // Checked after the heading has appeared, since an empty page would have no such button either.
  await expect(page.getByRole('button', { name: /^订阅（/ })).toHaveCount(0)
})

test('nobody reads, follows or pays another one than they have opened', async ({ page }) => {
  await page.goto('/#/topicDetails/topic-fire')
  await expect(page.getByRole('heading', { name: '消防安全' })).toBeVisible()
  await page.goto('/#/expertDetails/expert-colleague-2')
  await expect(page.getByRole('heading', { name: '郑一诺' })).toBeVisible()
  await page.goto('/#/topicDetails/topic-store')
  await expect(page.getByRole('heading', { name: '门店销售' })).toBeVisible()

  // An empty answer leaves the page with no expert to show. It must offer to load again, without
  // the name of the expert opened before and without a button to follow.
  await page.request.post('/demo-backend/troubles', { data: { path: 'expert/front', body: '' } })
  await page.goto('/#/expertDetails/expert-colleague-3')
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(page.getByRole('heading', { name: '郑一诺' })).toBeHidden()
  await expect(page.getByRole('button', { name: /关注/ })).toHaveCount(0)

  // Three steps back from the failed page lead past the second topic and the first expert to the
  // first topic, whose own heading must show.
  await page.goBack()
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '消防安全' })).toBeVisible()
  await expect(page.getByRole('heading', { name: '门店销售' })).toBeHidden()
})

test('the tabs of a topic stay under the finger, however little the next one holds', async ({ page }) => {
  // An empty list makes the next tab as short as can be. If the page shrank with it, the browser
  // would have to scroll up and the tabs would move.
  await trouble(page, { path: 'topic-wait-discuss', body: '{"items":[],"recordCount":0}' })
  await page.goto('/#/topicDetails/topic-fire')
  await page.getByRole('listitem').nth(5).scrollIntoViewIfNeeded()
  await expect(page.getByRole('heading', { name: '消防安全' })).not.toBeInViewport()
  const unanswered = page.getByRole('tab', { name: '等待讨论' })
  const { y } = (await unanswered.boundingBox())!

  await unanswered.click()
  await expect(page.getByText('暂无内容')).toBeInViewport()
  // With 0 digits, toBeCloseTo allows a difference of less than half a pixel.
  expect((await unanswered.boundingBox())!.y).toBeCloseTo(y, 0)
})
