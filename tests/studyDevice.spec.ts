import type { Locator, Page } from '@playwright/test'
import { expect, hold, studiedSeconds, tapUntil, test } from './learner'

const section = (page: Page, name: string): Locator =>
  page.getByRole('listitem').getByRole('button', { name })

async function setRule(page: Page, key: string, value: object): Promise<void> {
  await page.request.post('/demo-backend/rules', { data: { key, value } })
}

test('one device at a time: the other stops and leads back to its course, where a tap goes on', async ({
  context,
  page,
}) => {
  await setRule(page, 'ANTI_BRUSH_COURSE_MECHANISM', { enableUnique: '1' })
  await page.goto('/#/study/course/detail/check-handbook')
  const document = page.getByRole('img', { name: '第 1 页，共 300 页' })
  await tapUntil(section(page, '检查手册'), document)

  const other = await context.newPage()
  const course = await hold(other, /course-front\/info\/fire-safety/)
  await other.goto('/#/study/course/detail/fire-safety')
  const notice = '您已在其他终端登录学习'
  await expect(page.getByText(notice)).toBeVisible()
  await expect(page).toHaveURL(/detail\/check-handbook/)

  // The other one has its course only now, and plays nothing of it.
  await tapUntil(section(page, '检查手册'), document)
  course.release()
  await expect(other.getByText(notice)).toBeVisible()
  await expect(other.locator('video')).toHaveCount(0)
  await expect(document).toBeVisible()
})

test('a document that is open in two tabs counts once', async ({ context, page, learner }) => {
  const tabs = [page, await context.newPage()]
  for (const tab of tabs) {
    await tab.clock.install()
    await tab.goto('/#/study/course/detail/check-handbook')
    const hasBegun = tab.waitForResponse(/start-progress/)
    await tapUntil(section(tab, '检查手册'), tab.getByRole('img', { name: '第 1 页，共 300 页' }))
    await hasBegun
  }
  await Promise.all(tabs.map((tab) => tab.clock.runFor(60_000)))
  for (const tab of tabs) await tab.evaluate(() => (location.hash = '/home'))
  const seconds = (): Promise<number> => studiedSeconds(page, learner, 'check-handbook-1-1')
  await expect.poll(seconds).toBeGreaterThanOrEqual(60)
  expect(await seconds()).toBeLessThan(100)
})

test('a course that too many people watch closes by itself', async ({ context, page }) => {
  await setRule(page, 'ONLINE_USER_NUMBER_CONTROL', { courseDetailMaxNumber: 1 })
  // The platform counts whom it has greeted.
  const isCounted = new Promise<void>((resolve) =>
    page.on('websocket', (line) =>
      line.on('framereceived', ({ payload }) => String(payload).startsWith('40/course-study') && resolve()),
    ),
  )
  await page.goto('/#/study/course/detail/check-handbook')
  await isCounted

  const second = await context.newPage()
  await second.goto('/#/study/course/index')
  await second.getByRole('button', { name: /消防安全入门/ }).click()
  const box = second.getByRole('dialog')
  await expect(box).toContainText(/当前正在观看课件人数已达上限.*[0-5]s/s)
  await expect(second).toHaveURL(/course\/index/, { timeout: 10_000 })
  await expect(box).toBeHidden()
})
