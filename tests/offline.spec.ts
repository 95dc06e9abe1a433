/*
 * Plays through what becomes of study when the network goes: records kept in localStorage are sent
 * later, a page that was loaded without a network recovers, and a tap or a file lost on the way is
 * made good. The tests take the network away and bring it back, then compare what the page has
 * stored or asked with what the demo backend has received. Sending runs in the app's own time, so
 * such results are polled.
 */
import type { Page } from '@playwright/test'
import { expect, flickerNetwork, openHome, received, studiedSeconds, tapUntil, test } from './learner'

const record = { courseId: 'fire-safety', resourceId: 'r1', lessonLocation: '0', resourceTotalTime: 0 }

test('time studied without a network arrives when the network is back, and nothing of a colleague goes', async ({
  page,
  context,
  learner,
}) => {
  await openHome(page)
  // The app has all that it needs without a network.
  await page.waitForLoadState('networkidle')
  // The backend refuses the first delivery with a 500, to show that a record outlives a failed
  // attempt.
  await page.request.post('/demo-backend/troubles', {
    data: { path: 'batch-study-progress', status: 500 },
  })
  await context.setOffline(true)
  // Both records share the id and the section. Only userId tells them apart, so a sender that goes
  // by id alone would be caught here.
  const colleague = { ...record, id: 's1', userId: 'member-teacher', studyTime: 20, createTime: 1 }
  const own = { ...record, id: 's1', userId: `member-${learner}`, studyTime: 95, createTime: 1 }
  await page.evaluate(
    (records) => localStorage.setItem('app.common.offcsdao', records),
    JSON.stringify([colleague, own]),
  )

  // Registered before the network returns, or a quick answer could be missed.
  const refused = page.waitForResponse('**/batch-study-progress')
  await context.setOffline(false)
  await refused
  expect(await taken(page, learner)).toEqual([])
  await page.request.delete('/demo-backend/troubles')

  // The page is online already, so the network has to go once more before the browser can report
  // it as back and start a second delivery.
  await context.setOffline(true)
  await context.setOffline(false)
  await expect.poll(() => taken(page, learner)).toMatchObject([{ sectionId: 's1', studyTime: 95 }])
  // What was accepted leaves the storage, and the colleague's record stays untouched. A missing
  // key reads as null, which does not match either.
  await expect
    .poll(() => page.evaluate(() => JSON.parse(localStorage.getItem('app.common.offcsdao') ?? 'null')))
    .toEqual([colleague])
})

test('a document that was loaded anew without a network is studied on once there is one', async ({
  page,
  context,
}) => {
  await page.goto('/#/study/course/detail/short-1')
  const startedLogs = (): Promise<unknown[]> => received(page, 'start-progress')
  await startedLogs()
  const canvas = page.locator('canvas').first()
  await tapUntil(page.getByRole('listitem').getByRole('button', { name: /文档/ }).first(), canvas)
  await expect.poll(startedLogs).toHaveLength(1)
  await context.setOffline(true)
  // The browser says itself that there is no network.
  await page.reload().catch(() => undefined)
  await context.setOffline(false)
  // The document opens by itself here, without a tap, and its start is logged anew: the count goes
  // from 1 to 2.
  await page.reload()
  await expect.poll(startedLogs).toHaveLength(2)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/detail\/short-1/)
})

for (const { place, tapped, hangs, opens } of [
  {
    place: '/#/activity/basic/exam/exam-safety',
    tapped: '开始考试',
    hangs: /over-exam-time/,
    opens: (page: Page) => expect(page.getByRole('timer')).toBeVisible(),
  },
  {
    place: '/#/study/subject/index',
    tapped: '安全生产月专题页',
    hangs: /register-pc/,
    opens: (page: Page) => expect(page).toHaveURL(/static-link/),
  },
])
  test(`${tapped}: what was tapped as the network went opens once it is back`, async ({ page }) => {
    await page.goto(place)
    // The handler neither answers nor aborts, so the request hangs. It serves a single time, so
    // the app's second attempt gets through.
    await page.route(hangs, () => undefined, { times: 1 })
    const isAsked = page.waitForRequest(hangs)
    await page.getByRole('button', { name: tapped }).click()
    await isAsked
    await flickerNetwork(page)
    await opens(page)
  })

test('what was studied without a network is not lost with the app', async ({ page, context, learner }) => {
  await page.goto('/#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: '播放', exact: true }).click()
  const video = page.locator('video')
  const second = (): Promise<number> => video.evaluate((film: HTMLVideoElement) => film.currentTime)
  // The film passes second 1 with a network and second 3 without one, so at least 2 seconds must
  // be booked in the end.
  await expect.poll(second).toBeGreaterThan(1)
  await context.setOffline(true)
  await expect.poll(second).toBeGreaterThan(3)
  await page.goto('about:blank')

  // The closed page writes while the next one opens already: here nothing but its record is looked at.
  await context.setOffline(false)
  // A plain file of the same origin gives access to the app's localStorage without starting the
  // app, which might send the record at once.
  await page.goto('/custom/config.json')
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('app.common.studycommits')))
    .toContain('logId')
  await page.goto('/#/study/course/index')
  await expect.poll(() => studiedSeconds(page, learner, 'fire-safety-1-1')).toBeGreaterThanOrEqual(2)
})

test.describe('on a phone', () => {
  // Requests that a service worker makes can escape page.route, and the abort below depends on it.
  test.use({ serviceWorkers: 'block' })

  test('what a lost network has kept from the start follows once it is back', async ({ page }) => {
    const file = /assets\/background-/
    const isLost = page.waitForEvent('requestfailed', (request) => file.test(request.url()))
    await page.route(file, (route) => route.abort())
    await page.goto('/?phone=android#/home')
    await isLost
    await page.unroute(file)
    const comesBack = (): Promise<string[]> =>
      page.evaluate(async () => {
        const { fireOffline, fireOnline, calls } = window.demoPhone!
        fireOffline()
        // One frame lies between the two events, so that the page can react to the loss before the
        // return.
        await new Promise(requestAnimationFrame)
        fireOnline()
        return calls.map(({ name }) => name)
      })
    // Each poll goes offline and online again and reads the whole list of calls.
    await expect.poll(comesBack).toContain('push.init')
  })
})

async function taken(page: Page, account: string): Promise<{ studyTime: number }[]> {
  const answer = await page.request.get('/demo-backend/offline-study', { params: { account } })
  return (await answer.json()) as { studyTime: number }[]
}
