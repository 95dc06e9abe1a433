import type { Locator } from '@playwright/test'
import { android, expect, openHome, received, studiedSeconds, test } from './learner'

test('a course on another site is studied over the app, its time counts once, and Back closes it, as it hears', async ({
  page,
  learner,
}) => {
  await page.clock.install()
  await openHome(page)
  const logs = (): Promise<unknown[]> => received(page, 'start-progress')
  expect(await logs()).toEqual([])
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '课程' }).click()
  await page.getByRole('button', { name: /合作院校公开课/ }).click()
  const lecture = page.getByRole('dialog', { name: '外部课程' })
  const title = lecture.frameLocator('iframe').getByRole('heading').first()
  await expect(title).toBeVisible()
  await title.evaluate(() =>
    window.addEventListener('message', ({ data }: MessageEvent<{ data: { msg: string } }>) =>
      console.log(`The app says: ${data.data.msg}`),
    ),
  )
  await expect.poll(logs).toHaveLength(1)
  await page.clock.runFor(40_000)
  const farewell = page.waitForEvent('console', (line) => line.text() === 'The app says: close')
  await page.goBack()
  await expect(lecture).toBeHidden()
  await farewell
  await expect(page).toHaveURL(/home\/course/)
  const seconds = (): Promise<number> => studiedSeconds(page, learner, 'partner-lecture-1-1')
  await expect.poll(seconds).toBeGreaterThanOrEqual(40)
  expect(await seconds()).toBeLessThan(80)
})

test('where the other site does not come, nothing counts as studied', async ({ page }) => {
  await page.clock.install()
  await openHome(page)
  const logs = (): Promise<unknown[]> => received(page, 'start-progress')
  expect(await logs()).toEqual([])
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '课程' }).click()
  const isLost = page.waitForEvent('requestfailed', (request) => request.isNavigationRequest())
  await page.route('**/pages/partner-lecture*', (route) => route.abort())
  await page.getByRole('button', { name: /合作院校公开课/ }).click()
  await isLost
  const lecture = page.getByRole('dialog', { name: '外部课程' })
  await expect(lecture.getByRole('status')).toBeHidden()
  await page.clock.runFor(40_000)
  await page.goBack()
  await expect(lecture).toBeHidden()
  expect(await logs()).toEqual([])
})

test('one tap on the arrow is enough, whatever somebody has read inside a web page before', async ({
  page,
}) => {
  await page.route('**/app/pages/*', (route) => {
    const number = Number(/\d*$/.exec(route.request().url())) + 1
    return route.fulfill({ contentType: 'text/html', body: `<a href="?${number}">Page ${number}</a>` })
  })
  const link = (name: string): Locator => page.frameLocator('iframe').getByRole('link', { name })
  const readOn = async (): Promise<void> => {
    await link('Page 1').click()
    await link('Page 2').click()
    await expect(link('Page 3')).toBeVisible()
  }
  const arrow = page.getByRole('button', { name: '返回', exact: true })
  await openHome(page)
  await page.goto('/#/activity')
  await page.getByRole('button', { name: '秋季行业交流会' }).first().click()
  await readOn()
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page.locator('iframe')).toHaveCount(0)
  await arrow.click()
  await expect(page).toHaveURL(/#\/home$/)

  await page.goto('/#/study/course/detail/customer-talk')
  await page.getByRole('button', { name: '门店服务标准' }).click()
  await readOn()
  await page.evaluate(() => history.back())
  await expect(link('Page 2')).toBeVisible()
  await arrow.click()
  await expect(page).toHaveURL(/detail\/customer-talk/)
})

test.describe('in the browser of a phone', () => {
  test.use({ userAgent: android })

  test('an activity whose site lets nobody frame it has a page of its own', async ({ page, context }) => {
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
