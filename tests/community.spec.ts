/*
 * Drives the community feed and what hangs on it: its weight, the place one returns to, speech
 * bans, posts, likes, reports, deletion and followed experts. Posts are found as articles by their
 * text, and a second person works in a browser context of their own. Bans and failures are set up
 * as troubles before the requests that should meet them, and some are taken away again to see how
 * the page recovers.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, signInPhone, tapUntil, test, trouble } from './learner'
import { publish } from './posts'

const card = (page: Page, text: string): Locator => page.getByRole('article').filter({ hasText: text })
/**
 * The name only has to begin with 点赞, so the count behind it may change. The place must hold a
 * single such button, because a click on several matches fails.
 */
const like = (place: Locator): Locator => place.getByRole('button', { name: /^点赞/ })

async function openCommunity(page: Page): Promise<void> {
  await page.goto('/#/ask')
  await expect(page.getByRole('article').first()).toBeVisible()
}

test('a long feed stays light, and is found again where it was left', async ({ page }) => {
  // Triples the time limit of the test, since the scrolling below alone may take 90 seconds.
  test.slow()
  await openCommunity(page)
  const feed = page.locator('.area')
  // Every shop writes what the others have written before: by now there are hundreds of posts.
  await expect(async () => {
    // Jumps to the present end again and again, since the feed grows as posts arrive. It stops at
    // a post with a number from 10 to 19.
    await feed.evaluate((area) => (area.scrollTop = area.scrollHeight))
    await expect(page.getByText(/第 1\d 次/).first()).toBeAttached({ timeout: 50 })
  }).toPass({ intervals: [50], timeout: 90_000 })
  await page.waitForLoadState('networkidle')
  // Counts the elements of the whole document: a feed that kept each post it has loaded would grow
  // past the limit.
  expect(await page.evaluate(() => document.querySelectorAll('*').length)).toBeLessThan(3000)

  const postInSight = (): Promise<string> =>
    page.getByRole('article').evaluateAll((cards) => {
      // Measures how far a card's top is from 400 pixels down the window. Tops at -100, 250 and
      // 700 give 500, 150 and 300, so the second card is taken.
      const fromMiddle = (card: Element): number => Math.abs(card.getBoundingClientRect().top - 400)
      const [nearest] = cards.sort((one, other) => fromMiddle(one) - fromMiddle(other))
      return nearest!.querySelector('h3')!.textContent
    })
  const titleOf = (post: string): Locator => card(page, post).locator('h3')
  let opened = ''
  // Posts are drawn frame by frame: until the last one stands, what was in sight may be put away.
  await expect(async () => {
    // Chosen anew on each try, since the post of the last try may be gone. What remains in opened
    // is the title that was really clicked, and the check after going back relies on it.
    opened = await postInSight()
    await titleOf(opened).getByRole('button').click({ timeout: 5000 })
  }).toPass()
  await page.waitForURL(/qDetails/)
  await page.goBack()
  await expect(titleOf(opened)).toBeInViewport()
})

for (const { screen, address, chosen } of [
  { screen: 'the community', address: '/#/ask', chosen: '关注' },
  { screen: 'the news', address: '/#/news/Orvane', chosen: '人物' },
  { screen: 'the collections', address: '/#/profile/myCollection/me', chosen: '知识' },
]) {
  test(`${screen} open on the list that was chosen last`, async ({ page }) => {
    await page.goto(address)
    const tab = page.getByRole('tab', { name: chosen })
    await tab.click()
    await page.goto('/#/profile/setting')
    // Makes sure that the screen has gone. Otherwise the last check could pass on the old tab,
    // which was still selected, and prove nothing about what is remembered.
    await expect(tab).toHaveCount(0)
    await page.goto(address)
    await expect(tab).toHaveAttribute('aria-selected', 'true')
  })
}

test('whoever’s phone has dropped the feed finds the post that they read, though others have come since', async ({
  page,
  context,
}) => {
  await openCommunity(page)
  const read = card(page, '西安人民路店：巡检的时候发现的')
  await page.mouse.move(180, 400)
  await expect(async () => {
    await page.mouse.wheel(0, 600)
    await expect(read).toBeAttached({ timeout: 300 })
  }).toPass()
  await read.evaluate((post) => post.scrollIntoView({ block: 'center' }))
  // The new page shares the session of the first but not its feed, so the feed in sight knows
  // nothing of this post until it is reloaded.
  await publish(await context.newPage(), 'question', { title: '今天谁值班？' })
  const top = async (): Promise<number> => (await read.boundingBox())!.y
  const before = await top()

  await page.reload()
  // The post may move by less than 2 pixels in the window, although the feed now holds one more.
  // It is polled because the place is found again only once posts are drawn.
  await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(2)
  // As a tap on the phone's clock does: no finger touches the feed.
  await page.locator('.area').evaluate((area) => (area.scrollTop = 0))
  await expect(page.getByText('活跃专家')).toBeInViewport()
})

const forbidToWrite = (page: Page): Promise<void> => {
  const ban = { open: true, modules: [7], showHistory: true }
  // The value is JSON text inside the body, hence the stringify of its own.
  return trouble(page, { path: 'system/forbidden', body: { value: JSON.stringify(ban) } })
}

test('whoever shares something during a speech ban hears of it before they write', async ({ page }) => {
  await forbidToWrite(page)
  await page.goto('/#/study/course/detail/fire-safety/6/true')
  await page.getByRole('button', { name: '分享', exact: true }).click()
  await page.getByRole('button', { name: 'Murmel', exact: true }).click()
  await expect(page.getByPlaceholder('填写你的分享标题')).toBeVisible()
  await expect(page.getByText('暂不支持发表言论')).toBeVisible()
})

test('whoever comes back after a speech ban may write again', async ({ page }) => {
  // Installed before the page loads, so that its timers and dates follow the test's clock.
  await page.clock.install()
  await forbidToWrite(page)
  await openCommunity(page)
  const post = page.getByRole('article').first()
  await expect(post.getByRole('button', { name: /^讨论/ })).toHaveClass(/dimmed/)
  const write = page.getByRole('button', { name: '发布内容' })
  await expect(write).toHaveCount(0)

  await post.getByRole('heading').getByRole('button').click()
  const answer = page.getByRole('button', { name: '参加讨论' })
  await expect(answer).toHaveClass(/dimmed/)
  await answer.click()
  await expect(page.getByText('暂不支持发表言论')).toBeVisible()
  // The ban has to end before the clock moves on: only then can what the page asks after that
  // minute bring the news. Going back must show the button for writing again.
  await page.request.delete('/demo-backend/troubles')
  await page.clock.runFor(61_000)
  await page.goBack()
  await expect(write).toBeVisible()
  await expect(post.getByRole('button', { name: /^讨论/ })).not.toHaveClass(/dimmed/)
})

test('two people meet in the feed: a post, a like, a report, and its end', async ({
  page,
  learner,
  browser,
}) => {
  const title = `${learner}：样品可以借给顾客试用吗？`
  await publish(page, 'question', { title })

  const phone = await browser.newContext()
  await signInPhone(phone, `${learner}-b`)
  const other = await phone.newPage()
  await openCommunity(other)
  const post = card(other, title)
  // Fails the next like only. The count must return to 0, and a later tap must succeed.
  await other.request.post('/demo-backend/troubles', {
    data: { path: 'ask-bar/praise', status: 400, times: 1 },
  })
  await like(post).click()
  await expect(other.getByText('点赞失败')).toBeVisible()
  await expect(like(post)).toHaveText('点赞(0)')
  await tapUntil(like(post), post.getByText('点赞(1)'))
  await post.getByRole('button', { name: '更多操作' }).click()
  await other.getByRole('button', { name: '举报' }).click()
  await other.getByRole('radio', { name: '垃圾信息' }).click()
  await other.getByRole('button', { name: '提交' }).click()
  await expect(other.getByText('举报成功')).toBeVisible()
  await post.getByRole('heading').getByRole('button').click()
  // This page stays open on the post while its author deletes it from the feed, which the steps at
  // the end depend on.
  await expect(other.getByRole('button', { name: '参加讨论' })).toBeVisible()

  await page.getByRole('tab', { name: '推荐' }).click()
  await expect(like(card(page, title))).toHaveText('点赞(1)')
  await card(page, title).getByRole('button', { name: '更多操作' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(card(page, title)).toHaveCount(0)
  // Whoever reads it at that moment can take a like back, and learns of it when they like it anew.
  await like(other.locator('body')).click()
  await expect(other.getByText('取消点赞成功')).toBeVisible()
  await tapUntil(like(other.locator('body')), other.getByRole('button', { name: '去社区看看' }))
  await page.getByRole('tab', { name: '推荐' }).click()
  await expect(page.getByRole('article').first()).toBeVisible()
  await expect(card(page, title)).toHaveCount(0)
})

test('whoever follows no expert is offered some, and reads what they write', async ({ page }) => {
  await openCommunity(page)
  await page.getByRole('tab', { name: '关注' }).click()
  const chooser = page.getByRole('dialog').filter({ hasText: '关注一下你喜欢的专家吧' })
  // The tap takes this expert out of the choice: afterwards he is missing among the followed,
  // while another whom nobody has tapped is there. So the chooser has to open with experts already
  // chosen.
  await chooser.getByRole('button', { name: '周启明' }).click()
  await chooser.getByRole('button', { name: '完成' }).click()
  await expect(chooser).toBeHidden()
  const experts = page.getByRole('region', { name: '我关注的专家' })
  // Experts that come later than the posts wait for the next visit of the tab.
  await tapUntil(page.getByRole('tab', { name: '关注' }), experts.getByRole('button', { name: '吴海峰' }))
  await expect(experts.getByRole('button', { name: '周启明' })).toBeHidden()
})
