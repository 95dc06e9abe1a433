/*
 * Checks a learner's own lists of courses, tasks, exams and broadcasts against what happens to
 * their entries: a course watched or given up, an exam taken again, a broadcast withdrawn. The
 * tests find an entry by its text, act on it through its menu and confirm where a dialog asks.
 * Meanwhile they make chosen requests fail, lag or lose their answers. Such a trouble has to be
 * set before the step whose request it is to meet.
 */
import { randomUUID } from 'node:crypto'
import type { Locator, Page } from '@playwright/test'
import { expect, hold, received, test, trouble } from './learner'

const rows = (page: Page): Locator => page.getByRole('listitem')
/**
 * Matches any row that contains the text. A click needs exactly one match, so the name has to be
 * distinctive within the list.
 */
const row = (page: Page, name: string): Locator => rows(page).filter({ hasText: name })
const back = (page: Page): Promise<void> => page.getByRole('button', { name: '返回' }).click()
const confirm = (page: Page): Promise<void> =>
  page.getByRole('dialog').getByRole('button', { name: '确认' }).click()

async function choose(page: Page, filter: string, choice: string): Promise<void> {
  await page.getByRole('button', { name: filter }).click()
  // Matched exactly, because the filter's own button also contains the word once it is chosen, as
  // in 状态：未开始.
  await page.getByRole('button', { name: choice, exact: true }).click()
}

/** Plays a film until the platform counts it as seen. */
async function watch(page: Page, film: string): Promise<void> {
  // A moment of it is enough here.
  const value = { VIDEO_PALY_THRESHOLD: '5', VIDEO_PROCESS_THRESHOLD: '5', TIME_PLAY: '1' }
  await page.request.post('/demo-backend/rules', { data: { key: 'COURSE_COMPLETE_RULE', value } })
  await page.getByRole('listitem').getByRole('button', { name: film }).click()
  const video = page.locator('video')
  await video.evaluate((player: HTMLVideoElement) => player.play())
  // Asks the player for its position until more than 2.5 seconds have played, since a started film
  // may still be loading.
  await expect
    .poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime), { timeout: 20_000 })
    .toBeGreaterThan(2.5)
}

test('who comes back from a course finds the list as it was, and the course as it is now', async ({
  page,
}) => {
  await page.goto('/#/study/course/detail/short-2')
  await watch(page, 'AED 的位置与使用')
  await page.goto('/#/profile/mycourse')
  await expect(row(page, 'AED')).toContainText('已完成')

  await choose(page, '状态：全部', '未开始')
  // An array asks for exactly as many rows as it has patterns, so this also proves that the filter
  // leaves no other course.
  await expect(rows(page)).toHaveText([/必修消防安全入门.*未开始/])
  await rows(page).getByRole('button').click()
  await watch(page, '灭火器的使用')
  // The list waits for the study that has just ended.
  await trouble(page, { path: 'video-progress', delay: 1000, times: 1 })
  await back(page)
  await expect(page.getByRole('button', { name: '状态：未开始' })).toBeVisible()
  // The filter is still set, but the course is now 学习中 and no longer falls under it.
  await expect(page.getByText('暂无内容')).toBeVisible()
  await page.getByRole('button', { name: '清除筛选' }).click()
  const state = row(page, '消防安全入门').getByText('学习中')
  // The locator is resolved anew at each use, so the same one finds the word here and in the
  // course index, where its colour has to be equal.
  const colour = await state.evaluate((word) => getComputedStyle(word).color)
  await page.goto('/#/study/course/index')
  await expect(page.getByRole('heading', { name: '课程', exact: true })).toBeVisible()
  await expect(state).toHaveCSS('color', colour)
})

test('a course that the platform does not let go comes back, and one given up can be begun anew', async ({
  page,
}) => {
  // Gives the status with which the platform answers the start of the film. The wait is set up
  // before the click, so that a quick answer isn't missed.
  const begin = async (): Promise<number> => {
    const begun = page.waitForResponse(/start-progress/)
    await page.getByRole('listitem').getByRole('button', { name: '心肺复苏操作要点' }).first().click()
    return (await begun).status()
  }
  await page.goto('/#/study/course/detail/short-1')
  await begin()
  await page.goto('/#/profile/mycourse')
  const course = row(page, '心肺复苏操作要点')
  // What is required stays.
  await expect(page.getByRole('button', { name: '更多操作' })).toHaveCount(1)
  // Opening the course and going back leaves its page ahead in the history, which the step forward
  // at the end relies on.
  await course.getByRole('button', { name: '心肺复苏操作要点' }).click()
  await expect(page.getByRole('tab', { name: '章节目录' })).toBeVisible()
  await back(page)

  const giveUp = async (): Promise<void> => {
    await course.getByRole('button', { name: '更多操作' }).click()
    await course.getByRole('button', { name: '放弃学习' }).click()
    await confirm(page)
  }
  await trouble(page, { path: 'giveupStudyUrl', status: 400, times: 1 })
  // Holding the refusal back makes the time before it visible: the course disappears at once, and
  // returns only when the refusal comes in.
  const answer = await hold(page, /giveupStudyUrl/)
  await giveUp()
  await expect(course).toHaveCount(0)
  answer.release()
  await expect(course).toBeVisible()

  // This time the request arrives and only its answer is lost, so the course must stay away and
  // the learner must read of success.
  await trouble(page, { path: 'giveupStudyUrl', cut: 'answer', times: 1 })
  await giveUp()
  await expect(page.getByText('已放弃学习')).toBeVisible()
  await expect(course).toHaveCount(0)

  // Its page still stands in the history.
  await page.goForward()
  // The page dates from before the course was given up. It has to ask for a new start all the
  // same, and the platform has to grant it.
  expect(await begin()).toBe(200)
})

test('a tab shows its own tasks, however late the others come', async ({ page }) => {
  // The empty status belongs to the tab 全部. Its first answer takes two seconds, so it is still on
  // its way when the learner changes to 已过期.
  await trouble(page, { path: 'myTask?page=1&pageSize=20&status=&', delay: 2000, times: 1 })
  await page.goto('/#/profile/mytasks')
  await page.getByRole('tab', { name: '已过期' }).click()
  await expect(rows(page)).toHaveText([/上季度制度考试/])
  await page.getByRole('tab', { name: '全部' }).click()
  await expect(rows(page)).toHaveCount(8)

  // A list may also hold what was given to somebody else.
  const items = [
    { id: 'task-other', name: '别人的班级', businessType: 5, businessId: 'x', memberId: 'other' },
  ]
  // Replaces the list of the tab 未开始. The memberId is not the learner's, so a tap has to end in
  // the notice instead of the class.
  await trouble(page, { path: '&status=2&', body: JSON.stringify({ items, recordCount: 1 }) })
  await page.getByRole('tab', { name: '未开始' }).click()
  await row(page, '别人的班级').getByRole('button').click()
  await expect(page.getByRole('dialog')).toContainText('您的账号暂无该内容的操作权限')
  await confirm(page)
  await page.getByRole('tab', { name: '全部' }).click()
  await row(page, '急救员实操班').getByRole('button').click()
  // The kind of task decides where it leads: a class to its sign-up, a subject to its detail page.
  await expect(page).toHaveURL(/class\/signup\/class-first-aid/)
  await page.goBack()
  await row(page, '新员工三十天').getByRole('button').click()
  await expect(page).toHaveURL(/subject\/detail\/subject-newcomer/)
})

test('a double tap on the dots of an exam shows what can be done with it, and does nothing of it', async ({
  page,
}) => {
  await page.clock.install()
  await page.goto('/#/profile/myexam')
  const pending = row(page, '急救员考试（报名待审核）')
  const dots = pending.getByRole('button', { name: '更多操作' })
  await expect(dots).toBeVisible()
  // Measured beforehand, because both taps go to a point on the screen and not to an element. The
  // second hits whatever lies there by then.
  const { x, y, width, height } = (await dots.boundingBox())!
  const [dotsX, dotsY] = [x + width / 2, y + height / 2]
  // Without a clock, the loading mask would stay and take the taps itself.
  await page.addStyleTag({ content: '#eLoading { display: none }' })
  await page.clock.pauseAt(Date.now() + 5000)
  await page.mouse.click(dotsX, dotsY)
  const withdraw = pending.getByRole('button', { name: '取消报名' })
  // Waits until the left edge of the withdraw button has passed the tapped point, so that the
  // second tap falls on the button and not beside it.
  await expect.poll(async () => (await withdraw.boundingBox())!.x).toBeLessThan(dotsX)
  await page.mouse.click(dotsX, dotsY)
  await page.clock.resume()
  // A trial makes all the checks of a click without clicking: once time runs again, the button can
  // be used.
  await withdraw.click({ trial: true })
  // The second tap did land on the button, yet no withdrawal may have been sent.
  expect(await received(page, 'cancelSign')).toEqual([])
})

test('an exam is taken again from the list, and a sign-up withdrawn', async ({ page }) => {
  await page.goto('/#/profile/myexam')
  const pending = row(page, '急救员考试（报名待审核）')
  const withdraw = async (): Promise<void> => {
    await pending.getByRole('button', { name: '更多操作' }).click()
    await pending.getByRole('button', { name: '取消报名' }).click()
  }
  // Three tries follow: no connection, a refusal, a success. The entry has to outlast the first
  // two, or the next try would find no row.
  await trouble(page, { path: 'myExam/cancelSign', cut: true })
  await withdraw()
  await expect(page.getByText('网络连接失败')).toBeVisible()
  // The cut has no limit on its times and would meet the next try as well, so it is removed before
  // the refusal is set.
  await page.request.delete('/demo-backend/troubles')
  await trouble(page, { path: 'myExam/cancelSign', status: 400, times: 1 })
  await withdraw()
  await expect(page.getByText('取消报名失败')).toBeVisible()
  await withdraw()
  await expect(page.getByText('已取消报名')).toBeVisible()
  await expect(pending).toHaveCount(0)

  const attempt = row(page, '收银操作考试（可重考）')
  await expect(attempt).toContainText('得分 45')
  await attempt.getByRole('button', { name: '答题记录' }).click()
  const attempts = page.getByRole('dialog')
  await expect(attempts).toContainText('收银操作考试（可重考）')
  await expect(attempts.getByText('45').first()).toBeVisible()
  // Back closes the dialog and leaves the list in place, so the address must still be that of the
  // list.
  await page.goBack()
  await expect(page).toHaveURL(/profile\/myexam/)

  await attempt.getByRole('button', { name: '更多操作' }).click()
  await attempt.getByRole('button', { name: '重新考试' }).click()
  await expect(page).toHaveURL(/answer-paper\/exam-entry-6/)
  await expect(page.getByText('油锅起火')).toBeVisible()

  // While it runs, nobody reads its right answers.
  await page.goBack()
  // Leaving a running exam asks first. Confirming leads back to the list while the attempt goes
  // on.
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await attempt.getByRole('button', { name: '答题记录' }).click()
  const readable = attempts.getByRole('listitem').getByRole('button')
  // The running attempt stands before the finished one with 45, but only the finished one may have
  // a button that opens it.
  await expect(attempts.getByRole('listitem')).toContainText(['进行中', '45'])
  await expect(readable).toHaveText([/45/])
})

/**
 * Replaces the learner with a lecturer under a random name, so that a run doesn't meet the
 * broadcasts of an earlier one.
 */
const lecturerTest = test.extend({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads here what a fixture needs
  learner: ({}, use) => use(`teacher+${randomUUID().slice(0, 8)}`),
})

lecturerTest(
  'a lecturer finds their broadcast again, changes, withdraws and publishes it',
  async ({ page }) => {
    const name = `晨会直播_${randomUUID().slice(0, 8)}`
    await page.goto('/#/profile/mygensee')
    await page.getByRole('button', { name: '创建直播' }).click()
    await expect(page.getByLabel('名称')).toBeVisible()
    // At a desk, an hour takes fewer taps to choose.
    const startTime = `${new Date(Date.now() + 2 * 86_400_000).toISOString().slice(0, 10)} 09:00`
    const authorization = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
    // Two days ahead by the UTC date is in the future in every time zone, so the broadcast counts
    // as not yet started.
    const created = await page.request.post('/api/v1/course-study/gensee/student/establish-gensee', {
      headers: { authorization },
      form: { subject: name, startTime, estimateDuration: 45, viewPerson: 1 },
    })

    // The form was only opened, never sent. The broadcast made by the request has to be in the
    // list after going back.
    await back(page)
    await page.getByRole('tab', { name: '我主讲的' }).click()
    const live = row(page, name)
    await expect(live).toContainText('由我创建')
    const act = async (action: string): Promise<void> => {
      await live.getByRole('button', { name: '更多操作' }).click()
      await live.getByRole('button', { name: action }).click()
    }
    // Its answer gets lost.
    await trouble(page, { path: 'genseeCancel', cut: 'answer', times: 1 })
    await act('撤销')
    await expect(page.getByRole('dialog')).toContainText(`你确定撤销名为 ${name} 的直播吗？`)
    await confirm(page)
    // Although the answer was lost, the learner has to read of success and the row has to change.
    await expect(page.getByText('撤销成功')).toBeVisible()
    await expect(live).toContainText('已撤销')
    await act('发布')
    await confirm(page)
    await expect(live).toContainText('未开始')
    await choose(page, '状态：全部', '未开始')
    // Two patterns mean two rows: the broadcast just published comes first, followed by another
    // that hasn't started.
    await expect(rows(page)).toHaveText([new RegExp(name), /未开始/])

    // On another device it has just been withdrawn, of which the list doesn't know yet.
    await hold(page, /genseeRecord/)
    const { id } = (await created.json()) as { id: string }
    await page.request.post('/demo-backend/commands/liveStatus', { data: { id, status: '2' } })
    await act('分享')
    await expect(page.getByText('直播已撤销')).toBeVisible()
    // Being withdrawn rules out sharing but not editing: the form must open with the name filled
    // in.
    await act('编辑')
    await expect(page.getByLabel('名称')).toHaveValue(name)
  },
)

test('broadcasts that can no longer be entered hide no others', async ({ page }) => {
  const live = (index: number, status: number) => ({ id: `live-${index}`, subject: `第${index}场`, status })
  // The twenty entries that the list leaves out fill the whole first page. The two to be shown
  // come on the second, so a list that stopped after the first would look empty.
  const all = [...Array.from({ length: 20 }, (_, index) => live(index, 5)), live(20, 3), live(21, 2)]
  await page.route('**/profile/genseeRecord*', (route) => {
    // Pages count from 1: page 2 begins at index 20 and brings the last two entries.
    const first = (Number(new URL(route.request().url()).searchParams.get('page')) - 1) * 20
    return route.fulfill({ json: { items: all.slice(first, first + 20), recordCount: all.length } })
  })
  await page.goto('/#/profile/mygensee')
  await page.getByRole('tab', { name: '我主讲的' }).click()
  // The running broadcast stands above the ended one, though the answer gives them the other way
  // round.
  await expect(rows(page)).toHaveText([/第21场.*直播中/, /第20场.*已结束/])
})
