import { expect, test as learnerTest } from './learner'

/** Somebody with two years of study behind them, which this test only looks at. */
const test = learnerTest.extend({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads here what a fixture needs
  learner: ({}, use) => use('teacher'),
})

test('study time follows the period, and a late answer stays out of another one', async ({ page }) => {
  const choose = async (name: string): Promise<void> => {
    await page.locator('.choice').click()
    await page.getByRole('dialog', { name: '时间范围' }).getByRole('button', { name }).click()
  }
  await page.goto('/#/profile/learnTime')
  const total = page.getByRole('definition').first()
  const courses = page.getByRole('status').filter({ hasText: '共学习' })
  await expect(total).toHaveText('41h33m')
  await expect(courses).toHaveText(/共学习 \d+ 门课程/)
  const thisYear = await courses.innerText()

  // Last year answers only when this year stands again.
  let answer = (): void => undefined
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  const lastYear = `${new Date().getFullYear() - 1}-01-01`
  await page.route(
    (url) => url.searchParams.get('startTime') === lastYear,
    async (route) => {
      await isAnswered
      await route.continue()
    },
    { times: 2 },
  )
  await choose('去年')
  await expect(courses).toHaveText('共学习 – 门课程')
  await choose('今年')
  await expect(courses).toHaveText(thisYear)
  const late = page.waitForResponse((response) => response.url().includes(lastYear))
  answer()
  await late
  await expect(total).toHaveText('41h33m')
  await expect(courses).toHaveText(thisYear)

  await choose('去年')
  await expect(total).toHaveText('9h28m')
})
