/*
 * Opens other sites' pages from within the app and checks what counts as studied, when a path
 * hears of it, and where one step back leads. Links followed inside a frame write into the same
 * history that the app uses, so the tests of the arrow first read on in the frame and then look at
 * the address after a single tap. Where time matters, the page's clock is installed before the app
 * loads and is then run forward by hand.
 */
import type { Locator, Page } from '@playwright/test'
import type { SubjectChapterAnswer } from '../src/api/path'
import type { FinishStatus } from '../src/api/course'
import { alter, android, expect, openHome, received, studiedSeconds, tapUntil, test } from './learner'

test('a course on another site is studied over the app, its time counts once, and Back closes it, as it hears', async ({
  page,
  learner,
}) => {
  await page.clock.install()
  await openHome(page)
  const logs = (): Promise<unknown[]> => received(page, 'start-progress')
  // Empty before the tap, so the one start that is expected below belongs to this lecture.
  expect(await logs()).toEqual([])
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '课程' }).click()
  await page.getByRole('button', { name: /合作院校公开课/ }).click()
  const lecture = page.getByRole('dialog', { name: '外部课程' })
  const title = lecture.frameLocator('iframe').getByRole('heading').first()
  await expect(title).toBeVisible()
  // The listener sits in the frame's own window, where the app's messages arrive. Writing them to
  // the console makes them visible to the test.
  await title.evaluate(() =>
    window.addEventListener('message', ({ data }: MessageEvent<{ data: { msg: string } }>) =>
      console.log(`The app says: ${data.data.msg}`),
    ),
  )
  await expect.poll(logs).toHaveLength(1)
  await page.clock.runFor(40_000)
  // Has to be registered before the step back, because the frame disappears with the dialog.
  const farewell = page.waitForEvent('console', (line) => line.text() === 'The app says: close')
  await page.goBack()
  await expect(lecture).toBeHidden()
  await farewell
  await expect(page).toHaveURL(/home\/course/)
  const seconds = (): Promise<number> => studiedSeconds(page, learner, 'partner-lecture-1-1')
  await expect.poll(seconds).toBeGreaterThanOrEqual(40)
  // The clock ran for 40 seconds. Time that was booked twice would come to 80 or more.
  expect(await seconds()).toBeLessThan(80)
})

test('a partner’s course is done on its path, though that hears of it late', async ({ page }) => {
  await page.clock.install()
  // The handler below reads this variable at every answer, so assigning to it later changes what
  // the next answer says.
  let finishStatus: FinishStatus = 1
  await alter(page, /subject\/chapter-progress/, (chapters: SubjectChapterAnswer[]) => {
    const item = chapters[0]!.courseChapterSections![0]!
    // Changes the first item of the first chapter in place. Its other properties, such as its
    // name, stay as they are.
    Object.assign(item, { resourceId: 'partner-lecture', progress: { finishStatus } })
    return chapters
  })
  await page.goto('/#/study/subject/detail/subject-all-year')
  const isCounted = page.waitForResponse(/start-progress/)
  await page.getByRole('listitem').getByRole('button', { name: '1 月第 1 讲' }).click()
  await isCounted
  const isAskedAtOnce = page.waitForResponse(/subject\/chapter-progress/)
  await page.getByRole('button', { name: '关闭' }).click()
  // The question asked on closing still gets status 1. The status may change only after this
  // answer, or the test would not show the later question.
  await isAskedAtOnce

  finishStatus = 2
  // Nobody taps during these 31 seconds: the app has to ask for the marks again by itself.
  await page.clock.runFor(31_000)
  await expect(page.getByRole('button', { name: /^已完成 1 月第 1 讲/ })).toBeVisible()
})

test('where the other site does not come, nothing counts as studied', async ({ page }) => {
  await page.clock.install()
  await openHome(page)
  const logs = (): Promise<unknown[]> => received(page, 'start-progress')
  expect(await logs()).toEqual([])
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '课程' }).click()
  // The document of a frame is a navigation request, too. The filter keeps a failed picture or
  // script from being taken for the lost site.
  const isLost = page.waitForEvent('requestfailed', (request) => request.isNavigationRequest())
  await page.route('**/pages/partner-lecture*', (route) => route.abort())
  await page.getByRole('button', { name: /合作院校公开课/ }).click()
  await isLost
  const lecture = page.getByRole('dialog', { name: '外部课程' })
  await expect(lecture.getByRole('status')).toBeHidden()
  // As long as in the first test, so a start or a booking on a timer would have had its chance.
  await page.clock.runFor(40_000)
  await page.goBack()
  await expect(lecture).toBeHidden()
  expect(await logs()).toEqual([])
})

const link = (page: Page, name: string): Locator => page.frameLocator('iframe').getByRole('link', { name })

/** Follows two links of a web page in a frame: each writes an entry in the history. */
async function readOn(page: Page): Promise<void> {
  await link(page, 'Page 1').click()
  await link(page, 'Page 2').click()
  // Waiting for the third link makes sure that the second navigation is complete and its entry is
  // written.
  await expect(link(page, 'Page 3')).toBeVisible()
}

test.describe('one tap on the arrow is enough, whatever somebody has read inside a web page before', () => {
  const arrow = { name: '返回', exact: true }

  test.beforeEach(({ context }) =>
    context.route('**/app/pages/*', (route) => {
      // The digits at the end of the address number the page. An address without any gives an
      // empty match, which counts as 0, so the first page offers "Page 1" at ?1, and that one
      // offers "Page 2" at ?2.
      const number = Number(/\d*$/.exec(route.request().url())) + 1
      return route.fulfill({ contentType: 'text/html', body: `<a href="?${number}">Page ${number}</a>` })
    }),
  )

  test('over the app', async ({ page }) => {
    await openHome(page)
    await page.goto('/#/activity')
    await page.getByRole('button', { name: '秋季行业交流会' }).first().click()
    await readOn(page)
    // Two entries of the frame lie on top by now. One tap must still remove the whole frame, and
    // the next one must lead home, not back into a page that was read.
    await page.getByRole('button', { name: '关闭' }).click()
    await expect(page.locator('iframe')).toHaveCount(0)
    await page.getByRole('button', arrow).click()
    await expect(page).toHaveURL(/#\/home$/)
  })

  test('on the screen that shows what a link has named', async ({ page, baseURL }) => {
    await openHome(page)
    await page.goto(`/#/resourcesUrl?address=${baseURL}/app/pages/a`)
    await readOn(page)
    await page.getByRole('button', { name: '关闭' }).click()
    await expect(page).toHaveURL(/#\/home$/)
  })

  // Chromium keeps 50 entries. Once the history is full, a new entry pushes out the oldest and
  // history.length stands still, so the length can't tell how much was read.
  for (const { kind, entries } of [
    { kind: 'a short history', entries: 0 },
    { kind: 'one that is full', entries: 50 },
  ])
    test(`in a lesson, with ${kind}`, async ({ page }) => {
      await page.goto('/#/study/course/detail/customer-talk')
      const lesson = page.getByRole('button', { name: '门店服务标准' })
      await expect(lesson).toBeVisible()
      await page.evaluate((count) => {
        // State and address are repeated, so these entries fill the history without leading
        // anywhere else.
        for (let i = 0; i < count; i++) history.pushState(history.state, '')
      }, entries)
      await lesson.click()
      await readOn(page)
      // One step back inside the frame, from the page offering "Page 3" to the one offering "Page
      // 2". Now entries lie ahead as well as behind when the arrow is tapped.
      await page.evaluate(() => history.back())
      await expect(link(page, 'Page 2')).toBeVisible()
      await page.getByRole('button', arrow).click()
      await expect(page).toHaveURL(/detail\/customer-talk/)
    })

  test('in a lesson with more pages than the browser remembers, and the next one leads home', async ({
    page,
  }) => {
    await page.goto('/#/study/course/detail/customer-talk')
    await page.getByRole('button', { name: '门店服务标准' }).click()
    // Runs inside the frame. Its 60 entries exceed the 50 that are kept, so the entry of the
    // course page is gone and no number of steps back can reach it.
    await link(page, 'Page 1').evaluate(() => {
      for (let i = 0; i < 60; i++) history.pushState(null, '')
    })
    await page.getByRole('button', arrow).click()
    await expect(page).toHaveURL(/detail\/customer-talk/)
    await tapUntil(page.getByRole('button', arrow), page.getByRole('navigation', { name: '主导航' }))
  })

  test('for a visitor whom another site has sent', async ({ page, learner, baseURL }) => {
    const site = 'https://partner.example/courses'
    const app = `${baseURL}/?id=subject-standard&code=c&outTokenVal=${learner}#/study/subject/out-detail`
    const body = `<a href="${app}">Learn</a>`
    // The other site exists only as this answer, which holds a link into the app with the path,
    // the code and the learner's token ahead of the hash.
    await page.route(site, (route) => route.fulfill({ contentType: 'text/html', body }))
    await page.goto(site)
    await page.getByRole('link', { name: 'Learn' }).click()
    await readOn(page)
    await page.evaluate(() => history.back())
    await expect(link(page, 'Page 2')).toBeVisible()
    await page.getByRole('button', arrow).click()
    await expect(page).toHaveURL(site)
  })
})

test.describe('in the browser of a phone', () => {
  test.use({ userAgent: android })

  test('an activity whose site lets nobody frame it has a page of its own', async ({ page, context }) => {
    // Set on the context, since the page of its own is another page, which a route on this one
    // would not cover. The real answer goes through with one header added, which forbids framing.
    await context.route('**/app/pages/*', async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, headers: { ...response.headers(), 'x-frame-options': 'DENY' } })
    })
    await page.goto('/#/activity')
    const opened = page.waitForEvent('popup')
    await page.getByRole('button', { name: '秋季行业交流会' }).first().click()
    await expect((await opened).getByText('凭工牌在南门领取参观证')).toBeVisible()
  })

  test('a path whose address holds the session stays where no menu forwards it', async ({ page }) => {
    await openHome(page)
    await page.getByRole('button', { name: '合作院校：零售管理' }).click()
    const address = page.getByRole('dialog', { name: '外部专题' }).locator('iframe')
    await expect(address).toHaveAttribute('src', /\?session=[\w-]{36}/)
  })
})
