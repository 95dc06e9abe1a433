import type { Locator, Page } from '@playwright/test'
import { android, expect, skipStartPages, test, visitorTest } from './learner'

const section = (page: Page, name: string): Locator =>
  page.getByRole('listitem').getByRole('button', { name })

visitorTest(
  'a visitor from another system studies a course like everybody else, without the firm’s own matters',
  async ({ page }) => {
    // The platform answers before the app knows all its screens.
    await page.route('**/assets/routes-*.js', (route) => setTimeout(() => void route.continue(), 1000))
    await page.goto('/#/study/course/out-resource/org/customer-talk/learner')
    await expect(page.getByText('发布部门')).toBeVisible()
    for (const name of ['返回', '收藏', '分享', '评分']) {
      await expect(page.getByRole('button', { name, exact: true })).toHaveCount(0)
    }
    await expect(page.getByRole('tab')).toHaveCount(0)

    const hasBegun = page.waitForResponse(/start-progress/)
    await section(page, '门店服务标准').click()
    await expect(page.frameLocator('iframe').getByText('送客至门口')).toBeVisible()
    await hasBegun
    await page.getByRole('button', { name: '返回' }).click()
    await expect(section(page, '门店服务标准')).toContainText('学习中')
  },
)

test('the link of a second course shows that one, wherever in the first the visitor is', async ({ page }) => {
  await page.goto('/#/study/course/outDetail/0/check-handbook/0?hideBack=true')
  await section(page, '检查手册').click()
  await expect(page).toHaveURL(/CoursePDF/)
  await page.evaluate(() => (location.hash = '/study/course/outDetail/0/customer-talk/0?hideBack=true'))
  await expect(section(page, '一次成功的接待')).toBeVisible()
  await expect(section(page, '检查手册')).toHaveCount(0)
})

visitorTest('who got the address from a visitor signs in and studies', async ({ page, learner }) => {
  await skipStartPages(page)
  await page.goto('/#/study/course/outDetail/0/customer-talk/0')
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(section(page, '一次成功的接待')).toBeVisible()
})

test('a visitor who has scrolled on stays there when the next film begins', async ({ page }) => {
  await page.goto('/#/study/course/outDetail/0/daily-lessons/0')
  await page.getByRole('button', { name: /^2 月/ }).click()
  await section(page, '2 月第 1 课').click()
  const video = page.locator('video')
  await video.evaluate((film: HTMLVideoElement) => film.play())
  const last = section(page, '2 月第 20 课')
  await last.evaluate((row) => row.scrollIntoView({ block: 'center' }))
  const { y } = (await last.boundingBox())!
  await video.evaluate((film: HTMLVideoElement) => (film.currentTime = film.duration - 1))
  await expect(section(page, '2 月第 2 课')).toHaveAttribute('aria-current', 'true')
  await expect(video).toHaveJSProperty('paused', false)
  expect((await last.boundingBox())!.y).toBeCloseTo(y, 0)
})

const closed = [
  { course: 'finance-system', reason: '该课程不适配在APP上学习,请您转至电脑学习哦' },
  { course: 'old-system', reason: '该内容已不存在或已下架' },
]
test.describe('on a phone', () => {
  test.use({ userAgent: android })
  for (const { course, reason } of closed) {
    test(`a visitor reads why ${course} does not open`, async ({ page }) => {
      await page.goto(`/#/study/course/outDetail/0/${course}/0`)
      await expect(page.getByRole('alert')).toHaveText(reason)
    })
  }
})
