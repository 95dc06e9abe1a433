/*
 * Walks through the activity list and the class lists as a learner does, with the demo backend
 * behind them. Many tests leave a screen and come back, then compare requests, row counts or
 * places on the screen with those from before. Troubles set on the backend make a service slow,
 * empty or broken. Listeners and waits are set up before the step that causes the request, since
 * an answer could otherwise slip by.
 */
import type { Page } from '@playwright/test'
import { expect, hold, isTakenUp, signInPhone, test, trouble } from './learner'

/** The requests whose address has these words, as they are sent. */
function requestsFor(page: Page, words: string): string[] {
  // Returned at once and filled later: a test reads its length after the page has had time to ask.
  const sent: string[] = []
  page.on('request', (request) => {
    if (request.url().includes(words)) sent.push(request.url())
  })
  return sent
}

async function readToEnd(page: Page): Promise<void> {
  // The wheel turns what lies under the pointer, so that has to be over the list first.
  await page.mouse.move(180, 500)
  // Rows are added as one scrolls, so one turn of the wheel may not reach the end. The short wait
  // inside lets the next turn follow soon.
  await expect(async () => {
    await page.mouse.wheel(0, 1500)
    await expect(page.getByText('没有更多了')).toBeInViewport({ timeout: 300 })
  }).toPass()
}

test('from what is on to an exam and back', async ({ page }) => {
  const bannerRequests = requestsFor(page, 'recommends-activity-list')
  await page.goto('/#/activity')
  await expect(page.getByText('门店服务直播：把投诉变成回头客').first()).toBeVisible()
  const exam = page.getByRole('listitem').filter({ hasText: '安全知识考试' })
  await exam.click()
  await expect(page).toHaveURL(/activity\/basic\/exam\/exam-safety/)
  expect(bannerRequests).toHaveLength(1)

  await page.getByRole('button', { name: '返回' }).click()
  await expect(exam).toBeVisible()
  // The request may leave after the rows are back on the screen, hence the poll.
  await expect.poll(() => bannerRequests).toHaveLength(2)
})

test('where the firm recommends nothing, what is on has its place at once from the second visit on', async ({
  page,
}) => {
  await trouble(page, { path: 'recommends-activity-list', body: '[]' })
  await page.goto('/#/activity')
  const tabs = page.getByRole('tablist')
  await expect(tabs).toBeVisible()
  await expect(page.locator('.banners')).toHaveCount(0)
  // The first visit has learned that there are no banners; this is where the tabs stand without
  // them.
  const place = await tabs.boundingBox()
  const banners = await hold(page, /recommends-activity-list/)
  await page.reload()
  // From here the banners have been asked for but not answered. If room were kept for them, the
  // tabs would now stand lower.
  await banners.isAsked
  await expect(page.getByRole('listitem').first()).toBeVisible()
  expect(await tabs.boundingBox()).toEqual(place)
})

test('whoever has read what is on to its end comes back to that place', async ({ page }) => {
  await page.goto('/#/activity')
  const rows = page.getByRole('listitem')
  await readToEnd(page)
  const [count, place] = [await rows.count(), await rows.last().boundingBox()]

  await page.goto('/#/message')
  // The old list has to be gone first, or the checks after going back could pass on rows that
  // never left.
  await expect(page.getByText('没有更多了')).toBeHidden()
  const answer = page.waitForResponse(/soon-activity-list/)
  await page.goBack()
  // Fresh rows could shorten the list or move it, so count and place are compared only after the
  // answer has been dealt with.
  await isTakenUp(page, answer)
  await expect(rows).toHaveCount(count)
  await expect.poll(() => rows.last().boundingBox()).toEqual(place)
})

test('whoever comes back while one service is down finds what is new in the others, and the rest at the end', async ({
  page,
}) => {
  await page.goto('/#/activity')
  await readToEnd(page)
  await page.goto('/#/message')
  await expect(page.getByText('没有更多了')).toBeHidden()
  // One service has a new exam while another fails: the new row must show in spite of the failure.
  const exam = { id: 'new', name: '今早的考试', startTime: Date.now() }
  const body = JSON.stringify({ items: [exam], recordCount: 1 })
  await trouble(page, { path: 'exam/front/processing-activity-list', body })
  await trouble(page, { path: 'gensee/', status: 500 })
  await page.goBack()
  await expect(page.getByRole('listitem').filter({ hasText: '今早的考试' })).toBeVisible()
  const rest = page.getByRole('button', { name: '重新加载' })
  await expect(rest).toBeVisible()
  // With the troubles deleted, the button can fetch the rest and the list reaches its end.
  await page.request.delete('/demo-backend/troubles')
  await rest.click()
  await expect(page.getByText('没有更多了')).toBeVisible()
})

test('the timeline tells the time of the rows that pass beside it', async ({ page }) => {
  await page.goto('/#/activity')
  const mark = page.getByText('正在进行')
  await expect(mark).toBeVisible()
  const place = await mark.boundingBox()

  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 1000)
  // Proves that the rows did move; without it, an unmoved mark would say nothing.
  await expect(page.getByRole('listitem').filter({ hasText: '安全知识考试' })).not.toBeInViewport()
  expect(await mark.boundingBox()).toEqual(place)

  // At the end, what comes has marks of its own.
  await readToEnd(page)
  await expect(mark).not.toBeInViewport()
  await expect(page.getByText('即将开始')).toBeInViewport()
})

test('with large text, each row has room for its name and its times', async ({ browser, learner }) => {
  const phone = await browser.newContext({ isMobile: true, viewport: { width: 360, height: 740 } })
  await signInPhone(phone, learner)
  // As a messenger does it whose user has chosen larger text.
  await phone.addInitScript(() => {
    // An init script runs before the page has a body, so the style waits for the document.
    document.addEventListener('DOMContentLoaded', () =>
      document.body.style.setProperty('-webkit-text-size-adjust', '150%'),
    )
  })
  const page = await phone.newPage()
  await page.goto('/#/activity')
  const row = page.getByRole('button', { name: /^考试 安全知识考试/ })
  await expect(row).toBeVisible()
  // Content that is larger than its box makes the scroll size exceed the client size.
  const isCut = await row.evaluate(
    (row) => row.scrollHeight > row.clientHeight || row.scrollWidth > row.clientWidth,
  )
  expect(isCut).toBe(false)
})

test('whoever is in no class of a path yet is shown those to join', async ({ page }) => {
  await page.goto('/#/activity/classes/list?from=course&ftwofId=class-first-aid')
  await page.getByRole('button', { name: '看看可参与的班级' }).click()
  await expect(page.getByRole('listitem')).toContainText('急救员实操班')
})

test('a quick change of tabs shows the rows of the last one, each once', async ({ page }) => {
  // Only the answer for the middle tab is slow, so it comes after that of the last tab.
  await page.request.post('/demo-backend/troubles', { data: { path: 'searchStatus=1', delay: 1500 } })
  const firstRequests = requestsFor(page, 'class-info/activity-list')
  await page.goto('/#/home/classlist')
  const rows = page.getByRole('listitem')
  await expect(rows).toHaveCount(8)
  expect(firstRequests).toHaveLength(1)

  const lateAnswer = page.waitForResponse(/class-info.*searchStatus=1/)
  await page.getByRole('tab', { name: '正在进行' }).click()
  await page.getByRole('tab', { name: '已结束' }).click()
  await expect(rows).toHaveText([/秋季班/])
  await isTakenUp(page, lateAnswer)
  // The same check again, now that the late answer is in: it must not replace the rows. A list of
  // one pattern also demands exactly one row.
  await expect(rows).toHaveText([/秋季班/])

  await page.getByRole('tab', { name: '全部' }).click()
  await expect(rows).toHaveCount(8)
  await rows.filter({ hasText: '外派' }).click()
  await expect(page.getByText('当前班级为外派培训班')).toBeVisible()
})
