import { classPaths } from '../src/api/class/paths'
import { expect, hold, openHome, test, trouble } from './learner'

const calendar = (id: string): string => `/#/class/calendar/${id}`

test('a day goes from task to task, and the day stays chosen', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 })
  await page.goto(calendar('class-lead'))
  await expect(page.getByText('布置任务：说清楚，也听得懂')).toBeVisible()
  const heights = await page
    .getByText('23:59')
    .evaluateAll((times) => times.map((time) => time.getBoundingClientRect().height))
  expect(Math.max(...heights), 'a date and its hour stand in one line').toBeLessThan(30)

  await page.getByRole('button', { name: '班组安全考试' }).click()
  const records = page.getByRole('dialog', { name: '考试记录' })
  await expect(records).toContainText('班组安全考试')
  await expect(records.getByRole('button', { name: '开始考试' })).toBeVisible()
  await page.goBack()
  await expect(records).toBeHidden()

  await page.getByRole('button', { name: '门店消防自查记录' }).click()
  await expect(page).toHaveURL(/workDetails\/null\/task-inspection/)
  await page.goBack()
  await expect(page.getByText('布置任务：说清楚，也听得懂')).toBeVisible()

  // A notification, say, leads on: the list of attempts stays behind with its screen.
  await page.getByRole('button', { name: '班组安全考试' }).click()
  await expect(records).toBeVisible()
  await page.evaluate(() => (location.hash = '/home'))
  await expect(records).toBeHidden()
})

test('an exam of a class says why it can’t be begun', async ({ page }) => {
  const records = page.getByRole('dialog', { name: '考试记录' })
  await page.goto(calendar('class-lead'))
  await trouble(page, { path: 'exam/front/find-by-ids', status: 500 })
  await page.getByRole('button', { name: '班组安全考试' }).click()
  const again = records.getByRole('button', { name: '重新加载' })
  await expect(again).toBeVisible()
  await page.request.delete('/demo-backend/troubles')
  await again.click()
  await expect(records.getByRole('button', { name: '开始考试' })).toBeVisible()

  await page.goto('/#/class/todo/class-autumn')
  await page.getByRole('button', { name: '未完成', exact: true }).first().click()
  await page.getByRole('button', { name: '全部状态' }).click()
  await page.getByRole('listitem').filter({ hasText: '考试' }).getByRole('button').first().click()
  await expect(records.getByText('本次考试已结束')).toBeVisible()
})

test('the marks of an exam show in the open list of attempts once the platform has given them', async ({
  page,
}) => {
  await page.clock.install()
  await page.goto(calendar('class-lead'))
  const exam = page.getByRole('button', { name: '班组安全考试' })
  await exam.click()
  await page.getByRole('button', { name: '开始考试' }).click()
  await page.getByRole('button', { name: '交卷' }).click()
  const box = page.locator('.van-dialog')
  await box.getByRole('button', { name: '确认' }).click()
  const marking = { id: 'one', startTime: Date.now(), submitTime: Date.now(), status: 2 }
  const answer = { items: [marking], recordCount: 1 }
  await trouble(page, { path: 'exam-record/front/page', body: JSON.stringify(answer) })
  await box.getByRole('button', { name: '确认' }).click()
  await exam.click()
  const records = page.getByRole('dialog', { name: '考试记录' })
  const attempt = records.getByRole('listitem')
  await expect(attempt).toContainText('进行中-')
  await page.request.delete('/demo-backend/troubles')
  const marks = await hold(page, /exam-record\/front\/page/)
  await page.clock.runFor(30_000)
  await marks.isAsked
  await expect(records.getByRole('button', { name: '重新考试' })).toBeVisible()
  marks.release()
  await expect(attempt).toContainText('不及格0')
})

test('whoever has left while a task still opened stays where they are', async ({ page }) => {
  const asked: [task: string, of: RegExp][] = [
    ['门店消防自查记录', /class-task\/check/],
    ['班组安全考试', /class-task\/check/],
    ['团队现状小调研', /info\/survey/],
  ]
  for (const [task, of] of asked) {
    await openHome(page)
    await page.evaluate(() => (location.hash = '/class/calendar/class-lead'))
    const answer = await hold(page, of)
    await page.getByRole('button', { name: task }).click()
    await answer.isAsked
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
    await answer.arrive()
    await expect(page).toHaveURL(/#\/home$/)
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }
})

test('a lesson brings its courseware, and what belongs to a later stage says so', async ({ page }) => {
  await page.goto(calendar('class-lead'))
  await page.getByRole('button', { name: '查看课件' }).click()
  const courseware = page.getByRole('dialog', { name: '课件' })
  await courseware.getByRole('button', { name: '第一课讲义.pdf' }).click()
  await expect(page.getByRole('heading', { name: '第一课讲义.pdf' })).toBeVisible()
  await page.goBack()
  const show = courseware.getByRole('button', { name: '班前会示范' })
  const film = page.getByRole('dialog', { name: '班前会示范' })
  const answer = await hold(page, `**/${classPaths.trainfileUrl}*`)
  await show.click()
  await answer.isAsked
  await film.getByRole('button', { name: '关闭' }).click()
  await expect(film).toBeHidden()
  answer.release()
  await show.click()
  await expect(film.locator('video')).toBeVisible()
  await page.goBack()
  await expect(film).toBeHidden()
  await page.goBack()
  await expect(courseware).toBeHidden()

  // In two days.
  await page
    .getByRole('button', { name: /有活动/, pressed: false })
    .nth(1)
    .click()
  await page.getByRole('button', { name: '讲师评估' }).click()
  await expect(page.getByText('该活动暂不能学')).toBeVisible()
})

test('courseware that goes on in the background waits for another tap, and keeps nobody from it', async ({
  page,
}) => {
  await page.goto('/?phone=android#/class/calendar/class-lead')
  await page.getByRole('button', { name: '查看课件' }).click()
  const handout = page.getByRole('dialog', { name: '课件' }).getByRole('button', { name: '第一课讲义.pdf' })
  const file = await hold(page, /files\/file-guide/)
  await handout.click()
  const progress = page.getByRole('dialog').filter({ hasText: '正在下载' })
  await progress.getByRole('button', { name: '在后台下载' }).click()
  await expect(progress).toBeHidden()
  // The phone fetches one file after the other.
  await page.getByRole('button', { name: '班前会示范' }).click()
  await progress.getByRole('button', { name: '在后台下载' }).click()
  await expect(progress).toBeHidden()
  await handout.click()
  await expect(progress).toBeVisible()
  file.release()
  await expect(page.getByTitle('第一课讲义.pdf')).toHaveAttribute('src', /demo-phone-files/)
})

test('what comes on another day can be looked at, its courseware not yet', async ({ page }) => {
  const coming = {
    id: 'coming',
    businessId: 'coming',
    businessType: 0,
    businessName: '反馈谈话练习',
    startTime: Date.now() + 2 * 86_400_000,
    businessAttachments: [{ attachId: 'one', attachmentId: 'file-guide', name: '讲义.pdf' }],
  }
  await trouble(page, { path: 'class-info/business-list', body: '[]' })
  await trouble(page, { path: 'class-info/activity-forecast', body: JSON.stringify([coming]) })
  await page.goto('/#/classdetails/class-lead')
  await page.getByRole('button', { name: '查看课件' }).click()
  await expect(page.getByText('现在不在活动的时间范围内哦！')).toBeVisible()
})

test.describe('on a phone abroad', () => {
  // For most of a day, it still has the one before.
  test.use({ timezoneId: 'Etc/GMT+12' })

  test('today is what the platform has today', async ({ page }) => {
    await page.goto(calendar('class-lead'))
    await expect(page.getByText('布置任务：说清楚，也听得懂')).toBeVisible()
    await expect(page.getByRole('button', { pressed: true })).toHaveAttribute('aria-current', 'date')
  })
})

test('a timetable of a year opens on today, and only the weeks around it are drawn', async ({ page }) => {
  await page.goto(calendar('class-academy'))
  const today = page.getByRole('button', { pressed: true })
  await expect(today).toHaveAttribute('aria-current', 'date')
  const weeks = page.locator('.week')
  expect(await weeks.count()).toBeGreaterThan(52)
  expect(await page.locator('.week > button').count()).toBeLessThan(42)

  const month = page.locator('.week-strip h2')
  const thisMonth = await month.innerText()
  for (let week = 0; week < 5; week++) {
    const first = page.locator('.week').filter({ has: page.getByRole('button') })
    const before = await first.first().getByRole('button').first().textContent()
    await page.getByRole('button', { name: '下一周' }).click()
    await expect(first.first().getByRole('button').first()).not.toHaveText(before!)
  }
  await expect(month).not.toHaveText(thisMonth)
})

test('the list of tasks goes on with the parts of activities, and keeps its filter', async ({ page }) => {
  await page.goto('/#/class/todo/class-lead')
  const rows = page.getByRole('listitem')
  await expect(rows.filter({ hasText: '班组安全考试' })).toBeVisible()
  await page.getByRole('button', { name: '未完成', exact: true }).first().click()
  await page.getByRole('button', { name: '全部状态' }).click()
  await expect(rows.filter({ hasText: '随堂小测' })).toBeVisible()

  await page.getByRole('button', { name: '全部类型' }).click()
  await page.getByRole('button', { name: '作业', exact: true }).click()
  await expect(rows).toContainText(['门店消防自查记录', '写一段三分钟的任务说明'])
  await rows.first().getByRole('button').click()
  await expect(page).toHaveURL(/workDetails/)
  await page.goBack()
  await expect(rows).toContainText(['门店消防自查记录', '写一段三分钟的任务说明'])
})

test('what is still being handed in leaves the list of tasks once the platform has it', async ({ page }) => {
  await page.goto('/#/class/todo/class-lead')
  const evaluation = page.getByRole('listitem').filter({ hasText: '开班满意度评估' })
  await evaluation.getByRole('button').click()
  await page.getByText('合适', { exact: true }).click()
  await page.getByText('马上能用').click()
  const answers = await hold(page, /answer-record\/submit/)
  await page.getByRole('button', { name: '交卷' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await answers.isAsked
  await page.goBack()
  await expect(evaluation).toBeVisible()
  answers.release()
  await expect(evaluation).toBeHidden()
})

test('a class of which nothing could be read says so, and shows itself on the next try', async ({ page }) => {
  await trouble(page, { path: 'class-info/basic', status: 500, times: 1 })
  await page.goto('/#/class/info/class-lead')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '第一次带团队（冬季班）' })).toBeVisible()
  await expect(page.getByText('团队管理')).toBeVisible()
  await page.getByRole('button', { name: '展开全部' }).click()
  await expect(page.getByRole('link', { name: '打电话给周启明' })).toHaveAttribute('href', 'tel:13800000066')
})

test('a visitor from another platform enrols, and finds what is on and what is to do', async ({ page }) => {
  await page.goto('/#/train-new/class/outSign/0/class-office/0')
  await page.getByRole('button', { name: '我要报名' }).click()
  await expect(page.getByText('报名成功')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/outDetail\/0\/class-office\/0/)

  await page.goto('/#/train-new/class/outDetail/0/class-lead/0')
  await expect(page.getByRole('button', { name: /待办任务/ })).toBeVisible()
  await expect(page.getByText('同学录')).toBeHidden()
  await page.getByRole('button', { name: /课程表/ }).click()
  await expect(page).toHaveURL(/outCalendar/)
  // Broadcasts are for the firm's own people.
  await page.getByRole('button', { name: '门店服务直播' }).click()
  await expect(page.getByText('您好，该资源无法学习')).toBeVisible()
})
