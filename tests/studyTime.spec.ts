import { expect, hold, test as learnerTest, trouble } from './learner'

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
  await expect(courses).toHaveText(/共学习 \d+\+? 门课程/)
  await expect(total).not.toHaveText('–')
  const thisYear = await courses.innerText()
  const hoursOfThisYear = await total.innerText()

  // Last year answers only when this year stands again.
  const lastYear = `${new Date().getFullYear() - 1}-01-01`
  const late = await hold(page, ({ searchParams }) => searchParams.get('startTime') === lastYear)
  await choose('去年')
  await expect(courses).toHaveText('共学习 – 门课程')
  await choose('今年')
  await expect(courses).toHaveText(thisYear)
  await late.arrive()
  await expect(total).toHaveText(hoursOfThisYear)
  await expect(courses).toHaveText(thisYear)

  await choose('去年')
  await expect(courses).not.toHaveText(thisYear)
  await expect(total).not.toHaveText(hoursOfThisYear)

  await page.getByLabel('来源').selectOption('Pellow')
  await expect(courses).toHaveText(/共学习 \d+\+? 门课程/)
  const lessonsOfLastYear = await courses.innerText()
  await choose('今年')
  await expect(courses).toHaveText(/共学习 \d+\+? 门课程/)
  await expect(courses).not.toHaveText(lessonsOfLastYear)
})

test('the figures are as short as they are right, and each part of a course has its row', async ({
  page,
}) => {
  const answer = (path: string, body: object) => trouble(page, { path, body: JSON.stringify(body) })
  await answer('course-hour-and-credit', { courseHour: 12.25, credit: 0.1 + 0.2 })
  const part = { courseId: 'fire-safety', courseInfo: { name: '消防安全入门' } }
  const items = [
    { ...part, name: '第一节' },
    { ...part, name: '第二节' },
  ]
  await answer('getLearnCourseDatas', { items, recordCount: 2 })
  const late = await hold(page, /course-hour-and-credit/)
  await page.goto('/#/home/profile')
  const figures = page.getByRole('region', { name: '今年的学习' })
  await late.isAsked
  await expect(figures).toContainText('–学时')
  late.release()
  await expect(figures).toContainText('12.25学时')
  await expect(figures).toContainText(/\D0\.3学分/)
  await figures.getByRole('button', { name: '学习时长' }).click()
  await expect(page.getByRole('listitem')).toHaveCount(2)

  const lessons = [1, 0].map((finishStatus) => ({
    name: '早会五分钟',
    linkUrl: `${finishStatus}`,
    finishStatus,
  }))
  await answer('getPellowList', { items: lessons })
  await page.getByLabel('来源').selectOption('Pellow')
  await expect(page.getByRole('listitem')).toContainText(['已完成', '学习中'])
})
