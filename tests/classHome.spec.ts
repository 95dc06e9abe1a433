/*
 * Drives the class screens in a browser as a learner: enrolling and being reviewed, then the
 * class's own page with its sign-in, to-dos, stages and daily lessons. The helpers at the top
 * reach the backend as the head teacher or fill in the enrolment form. Several tests shape the
 * backend's answers, holding, failing or altering them, and this has to be set up before the step
 * that sends the request. A held answer lets a test look at the page in between, then release it
 * and compare.
 */
import type { APIRequestContext, Locator, Page, Route } from '@playwright/test'
import { alter, expect, hold, swipeUp, test, trouble } from './learner'

const teaching = '/api/v1/training/head-teacher'

/** The head teacher whom this learner's classes have. */
async function teacherOf(request: APIRequestContext, learner: string): Promise<{ authorization: string }> {
  // Teacher accounts mirror learner accounts, so a name like "learner-3" gives "teacher-3". A name
  // without "learner" would stay as it is and open a session for that same account.
  const account = learner.replace('learner', 'teacher')
  const answer = await request.post('/demo-backend/open-session', { data: { account } })
  return { authorization: `Bearer__${((await answer.json()) as { token: string }).token}` }
}

/** 2 accepts, 3 refuses. */
async function review(page: Page, learner: string, status: 2 | 3, auditReason = ''): Promise<void> {
  const headers = await teacherOf(page.request, learner)
  // One entry is enough, as only the first is reviewed. The learner must have applied before this
  // runs: with an empty list, `items[0]!.id` throws.
  const params = { classId: 'class-first-aid', type: 1, page: 1, pageSize: 1 }
  const answer = await page.request.get(`${teaching}/student`, { headers, params })
  const { items } = (await answer.json()) as { items: { id: string }[] }
  // The ids travel as a JSON array inside one form field, for example `["a1"]`, because the
  // request is sent as a form and not as a JSON body.
  const form = { ids: JSON.stringify([items[0]!.id]), status, auditReason }
  // Checking the answer here makes a review that didn't go through fail at once, not later as a
  // puzzling state on the learner's screen.
  expect(await (await page.request.put(`${teaching}/student/audit`, { headers, form })).json()).toBe(true)
}

async function enrol(page: Page, button: string, reason: string): Promise<void> {
  await page.getByRole('button', { name: button }).last().click()
  await page.getByRole('textbox', { name: '输入报名理由' }).fill(reason)
  await page.getByRole('button', { name: '提交报名' }).click()
}

test('an enrolment waits for its review, is refused, asked for again, and opens the class', async ({
  page,
  learner,
}) => {
  await page.goto('/#/activity/classes/list')
  const row = page.getByText('急救员实操班')
  await row.click()
  // Fails a single time, so that the second tap on the same form gets through to the backend.
  await trouble(page, { path: 'class-student', status: 502, times: 1 })
  await enrol(page, '我要报名', '门店还没有急救员')
  await expect(page.getByText('系统繁忙，请稍后重试')).toBeVisible()
  // The reason has to outlive the failure: the next step submits again without typing anything.
  await expect(page.getByRole('textbox', { name: '输入报名理由' })).toHaveValue('门店还没有急救员')

  await page.getByRole('button', { name: '提交报名' }).click()
  const isSent = page.getByText('报名成功，请耐心等待管理员审核！')
  await expect(isSent).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  // Another class of the list, used as the sign that the list is on screen again.
  const other = page.getByText('手冲咖啡体验课')
  await expect(other).toBeVisible()

  // Refused after the enrolment was sent, since the review looks it up, and before the row is
  // opened, so that the screen opens on the refusal.
  await review(page, learner, 3, '请先完成线上课程')
  await row.click()
  await page.getByRole('button', { name: '查看未通过原因' }).click()
  await expect(page.getByText('请先完成线上课程')).toBeVisible()
  await enrol(page, '重新报名', '线上课程已完成')
  await expect(isSent).toBeVisible()
  // The phone's back key leads to the same screen as the button.
  await page.goBack()
  await expect(other).toBeVisible()

  await review(page, learner, 2)
  // The enrolment address of a class the learner is now in has to lead on to the class itself.
  await page.goto('/#/class/signup/class-first-aid')
  await expect(page).toHaveURL(/classdetails\/class-first-aid/)
  await expect(page.getByRole('heading', { name: '急救员实操班' })).toBeVisible()
})

test('whoever gets a link to a class before they are in it can apply', async ({ page }) => {
  await page.goto('/#/classdetails/class-first-aid')
  await expect(page.getByRole('button', { name: '我要报名' })).toBeVisible()
})

test('whoever leaves while they enrol hears what became of it', async ({ page }) => {
  // Puts a screen into the history for `goBack` to return to while the enrolment is still under
  // way.
  await page.goto('/#/home')
  await page.goto('/#/class/signup/class-barista')
  const answer = await hold(page, /class-student$/)
  await page.getByRole('button', { name: '我要报名' }).click()
  await page.goBack()
  // Home must be showing before the answer is released; otherwise the message might still come
  // from the enrolment screen.
  await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  answer.release()
  // Away from the enrolment screen, the message has to name the class it is about, so the pattern
  // is anchored to that name.
  await expect(page.getByText(/^手冲咖啡体验课\s+报名失败，班级已满员/)).toBeVisible()
})

test('a class that is full, has closed its enrolment or not opened it says so', async ({ page }) => {
  await page.goto('/#/class/signup/class-barista')
  // Only the first POST gets this answer, shown as not approved. The second tap gets the backend's
  // own answer, that the class is full.
  await trouble(page, { path: 'class-student', method: 'POST', body: '{"status":0}', times: 1 })
  await page.getByRole('button', { name: '我要报名' }).click()
  await expect(page.getByText('报名失败，审核未通过')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '我要报名' }).click()
  await expect(page.getByText('报名失败，班级已满员，如需参与请联系班务人员')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  // A full class may be asked again, whereas the two classes below, closed or not yet open,
  // disable their button.
  await expect(page.getByRole('button', { name: '重新报名' })).toBeEnabled()
  await page.goto('/#/class/signup/class-mba')
  await expect(page.getByRole('button', { name: '报名已结束' })).toBeDisabled()
  await page.goto('/#/class/signup/class-spring')
  await expect(page.getByRole('button', { name: '报名尚未开始' })).toBeDisabled()
})

test('the day begins on the first page of a class: notices, the code at the door, and a task', async ({
  page,
  learner,
}) => {
  await page.goto('/?phone=android#/classdetails/class-lead')
  await page.getByRole('button', { name: '班级公告，有未读' }).click()
  await expect(page.getByText('周四换教室')).toBeVisible()
  await page.goBack()
  // Names match by substring unless `exact` is set, so without it the button still marked as
  // unread would pass too.
  await expect(page.getByRole('button', { name: '班级公告', exact: true })).toBeVisible()

  const headers = await teacherOf(page.request, learner)
  const answer = await page.request.get(`${teaching}/sign/time-stamp/sign-lead-now`, { headers })
  const { timeStamp } = (await answer.json()) as { timeStamp: string }
  await page.getByRole('button', { name: '签到', exact: true }).click()
  // The code at the door carries the time stamp just fetched as the teacher, along with the class
  // and the sign-in it belongs to.
  const code = `qrScan?businessType=8&businessId=class-lead&signId=sign-lead-now&timeStamp=${timeStamp}`
  await page.getByLabel('Text of the code').fill(code)
  await page.getByRole('button', { name: 'Scanned' }).click()
  await expect(page.getByRole('button', { name: '签到 签到成功' })).toBeVisible()
  await expect(page.getByRole('button', { name: '签到', exact: true })).toBeHidden()

  // Back from a task, the stages are still shown.
  await page.getByRole('tab', { name: '阶段列表' }).click()
  await page
    .getByRole('button', { name: /门店消防自查记录/ })
    .last()
    .click()
  await expect(page).toHaveURL(/workDetails/)
  await page.goBack()
  await expect(page.getByRole('tab', { name: '阶段列表' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('button', { name: /第二阶段/ })).toHaveAttribute('aria-expanded', 'true')
})

test('nobody at the door waits for tasks, photos or the timetable', async ({ page }) => {
  // These answers stay away until `release`, so whatever is visible before then was shown without
  // waiting for them.
  const extras = await hold(page, /business-list|photos|class-task|class-assessment|student-check/)
  await trouble(page, { path: 'class-sign/processing', status: 502, times: 1 })
  // Some platforms number their classes.
  await alter(page, /class-info\/basic/, (info) => ({ ...info, id: 7 }))
  await page.goto('/#/classdetails/class-lead')
  // That it couldn't be read doesn't say that there is none.
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '签到', exact: true })).toBeVisible()
  // While the answers are outstanding, the page may neither offer an album nor claim that there
  // are no tasks.
  await expect(page.getByRole('button', { name: '班级相册' })).toBeHidden()
  await expect(page.getByText('目前暂无未完成任务')).toBeHidden()
  // The learner's progress has its place above the day: what stands below is about to be tapped.
  await expect(page.locator('.part-instead')).toBeVisible()
  extras.release()
  await expect(page.getByRole('button', { name: '班级相册' })).toBeVisible()
  await expect(page.getByText('布置任务：说清楚，也听得懂')).toBeVisible()
  await expect(page.getByRole('button', { name: /待办任务 \d/ })).toBeVisible()
})

test('what couldn’t be read of a class isn’t taken for nothing: its place stays, and reads it again', async ({
  page,
}) => {
  // Each path fails once, so one reload is enough wherever its failure shows: first on the class
  // page, then behind "查看更多" for the teachers.
  for (const path of ['class-attachment/photos', 'class-assessment', 'class-member/teachers'])
    await trouble(page, { path, status: 500, times: 1 })
  await page.goto('/#/classdetails/class-lead')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '学习进度' })).toBeVisible()

  await page.getByRole('button', { name: '查看更多' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '班务人员' })).toBeVisible()
})

test('what the phone gives up on takes nothing away that has come since', async ({ page }) => {
  // The empty function only gives the variable a value. A promise runs its executor at once, so
  // `giveUp` is the resolver before anyone calls it.
  let giveUp = (): void => undefined
  const isGivenUp = new Promise<void>((resolve) => (giveUp = resolve))
  const hangs = async (route: Route): Promise<void> => {
    await isGivenUp
    await route.abort()
  }
  // Only the first request for photos hangs. The one sent on coming back is served, so the older
  // request fails after the newer one has succeeded.
  await page.route(/photos/, hangs, { times: 1 })
  await page.goto('/#/classdetails/class-lead')
  await page.getByRole('button', { name: '同学录' }).click()
  await expect(page.getByRole('button', { name: '同学录' })).toBeHidden()
  await page.goBack()
  const album = page.getByRole('button', { name: '班级相册' })
  await expect(album).toBeVisible()

  // Listening has to start before `giveUp`, or the event could pass unnoticed.
  const isLost = page.waitForEvent('requestfailed')
  giveUp()
  await isLost
  // The event may reach the test before the page has drawn its reaction. Waiting for a frame gives
  // a vanishing album the time to vanish.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect(album).toBeVisible()
})

test('a day of which nothing comes any more says so', async ({ page }) => {
  // Never released: the day's list stays outstanding for the whole test, and from the return on,
  // the class's basic data fails as well.
  await hold(page, /business-list/)
  await page.goto('/#/classdetails/class-lead')
  await page.getByRole('button', { name: '同学录' }).click()
  await expect(page.getByRole('button', { name: '同学录' })).toBeHidden()
  await trouble(page, { path: '/basic/', status: 500 })
  await page.goBack()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
})

test('a pull brings what has changed in the stages of a class', async ({ page }) => {
  const items = [{ id: 'old', businessId: 'old', businessType: 5, businessName: '昨天的任务' }]
  // Replaces the list of stages once, so the pull further down gets the backend's own list,
  // without the old task.
  await trouble(page, {
    path: 'stage-activities',
    body: JSON.stringify({ items, recordCount: 1 }),
    times: 1,
  })
  await page.goto('/#/classdetails/class-lead')
  await page.getByRole('tab', { name: '阶段列表' }).click()
  const old = page.getByText('昨天的任务')
  await expect(old).toBeVisible()
  await swipeUp(page, page.getByText('今日签到'), -300)
  await expect(old).toBeHidden()
  await expect(page.getByRole('button', { name: /门店消防自查记录/ }).last()).toBeVisible()
})

test('in the morning, the sign-in finds its place, and nothing moves', async ({ page }) => {
  // Times 1 and 2 lie just after the epoch, so this sign-in is long over and the first visit shows
  // none for today.
  const yesterday = { id: 'sign-over', classId: 'class-lead', startTime: 1, endTime: 2 }
  await trouble(page, {
    path: 'class-sign/processing',
    body: JSON.stringify({ items: [yesterday], recordCount: 1 }),
    times: 1,
  })
  // Waiting begins before the navigation, as the answer could otherwise arrive unobserved.
  const answer = page.waitForResponse(/class-sign\/processing/)
  await page.goto('/#/classdetails/class-lead')
  await answer
  const todo = page.getByRole('button', { name: /待办任务/ })
  await expect(todo).toBeVisible()
  // Held across the reload, so the to-dos seen next come from what the page already knew, and
  // their position is measured before any news arrives.
  const news = await hold(page, /training\/student/)
  await page.reload()
  await expect(todo).toBeVisible()
  await expect(page.getByText('今日签到')).toBeHidden()
  const place = await todo.boundingBox()
  news.release()
  await expect(page.getByText('今日签到')).toBeVisible()
  // Compares x, y, width and height: the sign-in that has just appeared must neither push nor
  // resize the to-dos.
  expect(await todo.boundingBox()).toEqual(place)
})

test('the day stays in its place when what stands above it comes late, and when to-dos are done', async ({
  page,
}) => {
  const late = await hold(page, /class-task|class-assessment/)
  await page.goto('/#/classdetails/class-lead')
  const todo = page.getByRole('button', { name: /待办任务/ })
  await expect(todo).toBeVisible()
  // Rounded to whole pixels, so that 411.8 and 412.3 count as the same place.
  const placeOfDay = async (): Promise<number> =>
    Math.round((await page.locator('.activities').boundingBox())!.y)
  const place = await placeOfDay()
  late.release()
  // A digit shows that the late counts have arrived; measuring earlier would prove nothing.
  await expect(todo).toContainText(/\d/)
  await expect(page.getByRole('button', { name: '学习进度' })).toBeVisible()
  expect(await placeOfDay()).toBe(place)

  await page.getByRole('button', { name: '同学录' }).click()
  await expect(todo).toBeHidden()
  await trouble(page, { path: 'not-finish-num', body: '{}' })
  await page.goBack()
  await expect(todo).toContainText('目前暂无未完成任务')
  expect(await placeOfDay()).toBe(place)
})

test('on a page that stays open, the next day brings its own lessons', async ({ page }) => {
  const day = 24 * 3600 * 1000
  // The Swedish locale writes dates as 2024-03-09, and `slice(5)` leaves 03-09, which the heading
  // has to contain.
  const dayShown = (time: number): Locator =>
    page.getByRole('heading', { name: new Date(time).toLocaleDateString('sv').slice(5) })
  const lesson = page.getByText('布置任务：说清楚，也听得懂')
  // Has to come before the navigation, so that the page runs on the clock that is moved forward
  // later.
  await page.clock.install()
  // Sets the server a day back, so the page opens on yesterday although the backend's lessons are
  // for today.
  await alter(page, /class-info\/basic/, (info: { serverTime: number }) => ({
    ...info,
    serverTime: info.serverTime - day,
  }))
  const today = Date.now()
  await page.goto('/#/classdetails/class-lead')
  await expect(dayShown(today - day)).toBeVisible()
  await expect(lesson).toBeHidden()

  // From here the server's own time comes through. It agrees with the page's clock: yesterday plus
  // the day skipped below is today.
  await page.unroute(/class-info\/basic/)
  const news = await hold(page, /business-list/)
  await page.clock.fastForward(day)
  await expect(dayShown(today)).toBeVisible()
  // Only once the new day's list has been asked for does a missing reload button show that waiting
  // isn't taken for failure.
  await news.isAsked
  await expect(page.getByRole('button', { name: '重新加载' })).toBeHidden()
  news.release()
  await expect(lesson).toBeVisible()
})

test('a notification about a class shows what is new there to whoever is on its page already', async ({
  page,
}) => {
  await page.goto('/?phone=android#/classdetails/class-lead')
  const tasks = page.getByRole('button', { name: /待办任务/ })
  // Waits for the first count. If 41 were set up earlier, it could come from the initial load and
  // say nothing about the notification.
  await expect(tasks).toHaveText(/[1-9]/)
  await trouble(page, { path: 'not-finish-num', body: '{"exam":41}' })
  await page.evaluate(() => {
    // Leads to the class that is already open, so the new count has to come without a change of
    // screen.
    const link = `${location.origin}/link-app/#/classdetails/class-lead`
    return window.demoPhone!.fireNotification({ text: '班级有新任务', link })
  })
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(tasks).toHaveText(/41/)
})

test('a class that is known stands at once, and nothing of it in another one', async ({ page }) => {
  await page.goto('/#/classdetails/class-lead')
  await expect(page.getByText('班组安全考试').first()).toBeVisible()
  // No limit on the times: what appears after this can only come from what the first visit left
  // behind.
  await trouble(page, { path: 'training/student', status: 500 })

  // Anew, as on the next morning.
  await page.goto('about:blank')
  await page.goto('/#/classdetails/class-lead')
  await expect(page.getByText('班组安全考试').first()).toBeVisible()
  // Only the hash changes, so the page keeps running with the first class still known, and none of
  // that may show up here.
  await page.goto('/#/classdetails/class-academy')
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(page.getByText('第一次带团队')).toHaveCount(0)
})
