/*
 * Plays exams through in a browser: entering with passwords and a face check, answering, leaving
 * and coming back, signing up, withdrawing and marking. The tests share one route into a guarded
 * paper: openGuarded gets past the password, showFace answers a face check, and answerUntilCheck
 * gives the answers that bring up the next one. Altered answers, held requests and refusals are
 * set up before the step whose request they are meant for, since they act on what is sent
 * afterwards. The helpers at the end keep no state; what they leave behind is the open page and
 * the troubles posted to the demo backend.
 */
import type { Page } from '@playwright/test'
import { alter, expect, hold, putAside, received, tapUntil, test, trouble } from './learner'

test('from the home page through password and face check into the paper, and back with both codes', async ({
  page,
}) => {
  await page.goto('/?phone=android#/home')
  await page.getByRole('button', { name: /内审员资格考试/ }).click()
  await expect(page.getByText('切屏超过两次将自动交卷')).toBeVisible()
  await page.getByRole('button', { name: '开始考试' }).click()

  const codes = page.getByRole('dialog', { name: '请输入考试密码' })
  const password = codes.getByLabel('考试密码')
  // One box at the first entry; after the exam has been left, the same dialog also has 个人密码,
  // filled further down.
  await expect(codes.getByRole('textbox')).toHaveCount(1)
  await password.fill('wrong1')
  await codes.getByRole('button', { name: '开始考试' }).click()
  await expect(page.getByText('考试密码错误')).toBeVisible()
  await expect(password).toHaveValue('')
  await password.fill('orvane')
  await codes.getByRole('button', { name: '开始考试' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await showFace(page)
  await expect(page.getByRole('timer')).toBeVisible()

  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '继续考试' }).click()
  await password.fill('orvane')
  // Going back in the browser has to close the dialog and keep the exam page, as the next tap
  // needs its 继续考试. What was typed must not survive the closing.
  await page.goBack()
  await expect(codes).toBeHidden()
  await page.getByRole('button', { name: '继续考试' }).click()
  await expect(password).toHaveValue('')
  await password.fill('orvane')
  await codes.getByLabel('个人密码').fill('123')
  await codes.getByRole('button', { name: '开始考试' }).click()
  await expect(page).toHaveURL(/answer-paper\/exam-guarded/)
})

test('a double tap on an exam in a list doesn’t begin it', async ({ page }) => {
  // Installed before the page loads, so that the timers of the page run on this clock from the
  // start.
  await page.clock.install()
  await page.goto('/#/activity/exam/list')
  await received(page, '')
  const exam = page.getByText('安全知识考试', { exact: true })
  await expect(exam).toBeVisible()
  // Without a clock, the loading mask would stay and take the tap itself.
  await page.addStyleTag({ content: '#eLoading { display: none }' })
  // The clock can only jump forward, hence a moment five seconds ahead. From here on the page's
  // time stands still until runFor or resume.
  await page.clock.pauseAt(Date.now() + 5000)
  await exam.click()
  const start = page.getByRole('button', { name: '开始考试' })
  await expect(start).toBeVisible()

  // The second tap goes to a point on the screen. A click on the locator would wait until the
  // button is enabled, and the early tap would never happen.
  const { x, y } = (await start.boundingBox())!
  await page.mouse.click(x + 40, y + 10)
  await page.clock.runFor(300)
  await expect(start).toBeEnabled()
  // The button is awake by now, so an empty list means that the early tap was dropped and not
  // merely delayed.
  expect(await received(page, 'valiate-exam')).toEqual([])
  await page.clock.resume()
  await start.click()
  await expect(page.getByRole('timer')).toBeVisible()
})

test('a button that has just turned into "retake" takes no tap yet: that would begin an attempt', async ({
  page,
}) => {
  // Also over the moment for which the first buttons rest: it would end that of the next one.
  await page.clock.install()
  // The platform counts the last attempt late.
  let examedTimes = 1
  // The callback reads the variable each time it runs, so a later assignment changes the answers
  // that follow.
  await alter(page, /front\/user-record/, (exam) => ({ ...exam, examedTimes }))
  await page.goto('/#/activity/basic/exam/exam-entry-23')
  const details = page.getByRole('button', { name: '查看详情' })
  // Measured while 查看详情 is still there; once it has gone, there is no box left to ask for.
  const { x, y } = (await details.boundingBox())!
  // Looks up which button a tap would hit, without tapping, as a hit would begin an attempt. A box
  // at 20, 600 is probed at 60, 610; undefined means that no button lies there to take the tap.
  const tapped = (): Promise<string | undefined> =>
    page.evaluate(
      ([x, y]) => document.elementFromPoint(x!, y!)?.closest('button')?.innerText,
      [x + 40, y + 10],
    )
  await page.clock.pauseAt(Date.now() + 5000)
  // Raised before putAside, so that a record fetched because of it already carries the second
  // attempt.
  examedTimes = 2
  await putAside(page)
  await expect(details).toBeHidden()
  expect(await tapped()).toBeUndefined()
  await page.clock.runFor(300)
  expect(await tapped()).toBe('重新考试')
})

test('a face check in the middle says no, then yes, and costs no time', async ({ page }) => {
  await openGuarded(page, 'ios')
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await showFace(page)
  // Set up after the first face, because it lasts for a single request and is meant for the check
  // in the middle.
  await refuseOnce(page, 'face/front/collect', 130004)
  const answer = page.getByRole('checkbox', { name: /使用灭火器/ })
  await answerUntilCheck(page)

  // By keyboard and screen reader, too, the paper rests.
  await expect(check(page)).toBeFocused()
  await expect(answer).toBeDisabled()
  // Focus must not get out of the check backwards either, or the paper behind it could be reached.
  await page.keyboard.press('Shift+Tab')
  await expect(check(page)).toBeFocused()
  await expect(page.getByRole('timer')).toContainText('计时已暂停')
  // Read once the pause is announced; read earlier, it could still tick and differ from the later
  // reading for no fault of the check.
  const time = await page.getByRole('timer').innerText()
  await showFace(page)
  await expect(check(page)).toContainText('没有检测到人脸或人脸不匹配')
  expect(await page.getByRole('timer').innerText()).toBe(time)
  await check(page).getByRole('button', { name: '重新采集' }).click()
  await check(page).getByRole('button', { name: '开始校验' }).click()
  await expect(check(page)).toContainText('验证通过')
  await check(page).getByRole('button', { name: '继续考试' }).click()
  await expect(check(page)).toBeHidden()
  await expect(answer).toBeFocused()
  // Retries until the text has changed, since the timer needs a moment to go on.
  await expect(page.getByRole('timer')).not.toHaveText(time)
})

test('whoever leaves at a face check may come back and go on, though the exam allows no switch', async ({
  page,
}) => {
  // Must precede the opening, as the paper brings these settings with it.
  await alter(page, /exam-paper/, (paper) => ({ ...paper, isAllowSwitch: 1, allowSwitchTimes: 0 }))
  await openGuarded(page, 'ios')
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await showFace(page)
  await answerUntilCheck(page)
  await expect(page.getByRole('timer')).toContainText('计时已暂停')
  await check(page).getByRole('button', { name: '离开考试' }).click()
  await page.getByRole('button', { name: '继续考试' }).click()
  const codes = page.getByRole('dialog', { name: '请输入考试密码' })
  await codes.getByLabel('考试密码').fill('orvane')
  await codes.getByLabel('个人密码').fill('123')
  await codes.getByRole('button', { name: '开始考试' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  // This face does for both, the paper and the check.
  await showFace(page)
  await page.getByText('待检查').first().click()
  // The four answers from answerUntilCheck are still counted after leaving and returning; the
  // total behind the slash is left open.
  await expect(page.getByRole('button', { name: /答题卡/ })).toContainText('4/')
})

test('after the last failed face check, the paper rests until it is handed in', async ({ page }) => {
  await alter(page, /exam-paper/, (paper) => ({ ...paper, faceFailedRule: 2 }))
  await openGuarded(page, 'ios')
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await showFace(page)
  const answer = page.getByRole('radio', { name: /关火并盖上锅盖/ })
  // Shows that the answer could be chosen before, so that its being disabled at the end comes from
  // the failed check.
  await expect(answer).toBeEnabled()
  await answerUntilCheck(page)
  // Unlike the refusals of refuseOnce, this one arrives with status 200: the verdict is in the
  // body, where overLimit says that no further try is left.
  const refusal = { result: 0, companySupport: true, examFaceStatistics: { count: 2, overLimit: true } }
  await trouble(page, { path: 'face/front/collect', status: 200, body: JSON.stringify(refusal) })
  // With handing in failing, the paper stays in the state between the last check and the end, long
  // enough to be looked at.
  await trouble(page, { path: 'submitPaper', status: 500 })
  await showFace(page)
  await expect(check(page)).toBeHidden()
  await expect(page.getByText('考试已结束，正在自动交卷')).toBeVisible()
  await expect(page.getByRole('button', { name: '交卷', exact: true })).toBeDisabled()
  await expect(answer).toBeDisabled()
})

test('a face is registered only by who knows the password', async ({ page }) => {
  // Refuses the paper once with the code that leads to registering a face; the next request for it
  // gets through.
  await refuseOnce(page, 'exam-paper', 130006)
  await openGuarded(page, 'android')
  // The face check is a dialog too and may be open at the same time, so the password box is told
  // apart by lacking its heading.
  const box = page.getByRole('dialog').filter({ hasNot: page.getByRole('heading', { name: '人脸验证' }) })
  await box.getByRole('button', { name: '确认' }).click()
  await box.getByPlaceholder('请输入密码').fill('guessed')
  await page.keyboard.press('Enter')
  await expect(page.getByText('登录密码输入错误')).toBeVisible()
  await box.getByPlaceholder('请输入密码').fill('learner123')
  await box.getByRole('button', { name: '确认' }).click()
  await check(page).getByRole('button', { name: '点击人脸注册' }).click()
  await check(page).getByRole('button', { name: '开始注册' }).click()
  await expect(page.getByRole('timer')).toBeVisible()
})

test('signing up with a form: what is shown is sent, once, also after a lapsed session', async ({
  page,
  learner,
}) => {
  await page.goto('/#/activity/basic/exam/exam-sign-up')
  await page.getByRole('button', { name: '我要报名' }).click()
  const submit = page.getByRole('button', { name: '立即报名' })
  // Eleven digits like the valid number below, but beginning with 2 instead of 1, so length alone
  // can't be what is refused.
  await page.getByLabel('手机号码').fill('23800000001')
  await page.getByLabel('邮箱').fill('lin@orvane.example')
  await submit.click()
  await expect(page.getByText('手机号格式错误').first()).toBeVisible()
  await page.getByLabel('手机号码').fill('13800000001')
  await page.getByRole('button', { name: '性别 请选择' }).click()
  await page.getByRole('button', { name: '女', exact: true }).click()
  // Ends the session on the server while the form is open. The page learns of it on submitting,
  // and the login must then give the filled form back.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await submit.click()
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.getByLabel('手机号码')).toHaveValue('13800000001')

  // Both arrive, and both answers are lost.
  await trouble(page, { path: 'sign-auth', cut: 'answer', times: 2 })
  // Waiting starts before the click and is awaited after it; the other way round, the request
  // could be gone before anyone listens.
  const sent = page.waitForRequest(/sign-auth/)
  await submit.click()
  // 女 is what the form shows, 1 is what it sends for it.
  expect(new URLSearchParams((await sent).postData()!).get('sex')).toBe('1')
  await expect(page.getByText('报名已提交，正在审核中')).toBeVisible()
  await page.goto('/#/activity/basic/exam/exam-sign-up')
  await page.getByRole('button', { name: '取消报名' }).click()
  await expect(page.getByRole('button', { name: '我要报名' })).toBeVisible()
})

test('who opens the form again while it is being sent is led back to the exam once it has arrived', async ({
  page,
}) => {
  await page.goto('/#/activity/basic/exam/exam-sign-up')
  await page.getByRole('button', { name: '我要报名' }).click()
  await page.getByLabel('手机号码').fill('13800000001')
  await page.getByLabel('邮箱').fill('lin@orvane.example')
  const sending = await hold(page, /sign-auth/)
  await page.getByRole('button', { name: '立即报名' }).click()
  // The request has to be under way before the form is left, or there would be nothing still being
  // sent on the return.
  await sending.isAsked
  await page.goBack()
  await page.getByRole('button', { name: '我要报名' }).click()
  await expect(page.getByText('上次提交的内容还在发送')).toBeVisible()
  sending.release()
  await expect(page.getByRole('button', { name: '取消报名' })).toBeVisible()
})

test('who withdraws once nobody can sign up any more is asked before', async ({ page }) => {
  // 86,400,000 milliseconds are one day, so sign-up ended yesterday.
  await alter(page, /user-record/, (exam) => ({ ...exam, applicantEndTime: Date.now() - 86_400_000 }))
  await page.goto('/#/activity/basic/exam/exam-entry-3')
  // Limited to the footer, because the question has a button of the same name.
  const withdraw = page.getByRole('contentinfo').getByRole('button', { name: '取消报名' })
  await withdraw.click()
  const box = page.getByRole('dialog').filter({ hasText: '报名已截止' })
  await expect(box).toBeVisible()
  await box.getByRole('button', { name: '保留报名' }).click()
  await expect(box).toBeHidden()
  await tapUntil(withdraw, box)
  // The question has been opened twice and declined once by now, and nothing may have been sent
  // before its own 取消报名 is tapped.
  expect(await received(page, 'cancel-sign')).toHaveLength(0)
  await box.getByRole('button', { name: '取消报名' }).click()
  await expect(page.getByText('取消报名成功')).toBeVisible()
})

test('an earlier attempt is looked at from the list of attempts', async ({ page }) => {
  await page.goto('/#/activity/basic/exam/exam-entry-23')
  await page.getByRole('button', { name: '考试记录' }).click()
  const list = page.getByRole('dialog', { name: '考试记录' })
  await expect(list.getByRole('listitem')).toHaveCount(2)
  await list
    .getByRole('button', { name: /不及格/ })
    .first()
    .click()
  await expect(page).toHaveURL(/answer-records/)
  await expect(list).toBeHidden()
  // The first step back leads from the attempt to the list, open again; the second closes the list
  // and stays on the exam.
  await page.goBack()
  await expect(list.getByRole('listitem')).toHaveCount(2)
  await page.goBack()
  await expect(list).toBeHidden()
  await expect(page.getByRole('button', { name: '考试记录' })).toBeVisible()
})

test.describe(() => {
  // Requests answered by a service worker can escape Playwright's routing, and the script held
  // below could then arrive regardless.
  test.use({ serviceWorkers: 'block' })

  test('who went elsewhere before an attempt could open doesn’t find the list of attempts later', async ({
    page,
  }) => {
    const files = await hold(page, '**/assets/ActivityExam-*.js')
    await page.goto('/#/activity/basic/exam/exam-entry-23')
    const records = page.getByRole('button', { name: '考试记录' })
    const list = page.getByRole('dialog', { name: '考试记录' })
    await records.click()
    await list
      .getByRole('button', { name: /不及格/ })
      .first()
      .click()
    await expect(list).toBeHidden()
    // Changing just the hash keeps the document running, and with it the attempt that is still
    // waiting for its script.
    await page.evaluate(() => (location.hash = '/notice'))
    await expect(page.getByText('新增一章').first()).toBeVisible()
    // Released while another page is shown: the late script must neither pull the learner to the
    // attempt nor leave anything over the exam.
    files.release()
    await page.goBack()
    // What lies on top would take the tap.
    await records.click()
    await expect(list.getByRole('listitem')).toHaveCount(2)
  })
})

test('a teacher marks a paper; a failure costs no marks', async ({ page, learner }) => {
  await page.goto('/#/activity/basic/exam/exam-to-mark')
  await expect(page.getByRole('heading', { name: '门店主管竞聘笔试' })).toBeVisible()
  await page.goto(`/#/activity/exam-markpaper/exam-to-mark-${learner}-1`)
  const box = page.getByRole('dialog')
  const submit = page.getByRole('button', { name: '提交' })
  await page.getByRole('textbox').nth(0).fill('3.5')
  await submit.click()
  // Three boxes, one filled with 3.5: two are left, and half marks count as marks.
  await expect(box).toContainText('您有2题还没有评分')
  await box.getByRole('button', { name: '确认' }).click()
  await page.getByRole('textbox').nth(1).fill('8')
  await page.getByRole('textbox').nth(2).fill('9')

  await refuseOnce(page, 'mark-paper-info', 3)
  // The same marks are submitted twice without being typed again: the first round meets the
  // refusal, the second succeeds.
  for (const answer of ['系统繁忙，请稍后重试', '评卷成功']) {
    await submit.click()
    await expect(box).toContainText('是否提交评卷？')
    await box.getByRole('button', { name: '确认' }).click()
    await expect(page.getByText(answer)).toBeVisible()
  }

  // The address is the same as before, so a detour over an empty page makes the app load afresh
  // and ask the server again.
  await page.goto('about:blank')
  await page.goto(`/#/activity/exam-markpaper/exam-to-mark-${learner}-1`)
  await expect(page.getByText('该试卷已被评卷')).toBeVisible()
  await expect(submit).toBeHidden()
})

test('where no face can be scanned, an exam that compares faces says so, and asks for no password', async ({
  page,
}) => {
  await refuseOnce(page, 'exam-paper', 130006)
  await openGuarded(page, 'off')
  await expect(check(page)).toContainText('请在手机App中参加考试')
  // The face check is the sole dialog, so no password box stands beside it as it does when a face
  // can be registered.
  await expect(page.getByRole('dialog')).toHaveCount(1)
  await check(page).getByRole('button', { name: '离开考试' }).click()
  await expect(page.getByRole('button', { name: '开始考试' })).toBeVisible()
})

/**
 * A locator is looked up anew at each use, so this serves the check at the entry and those in the
 * middle. Being a const, it may be used inside tests and helpers, which run after the file has
 * loaded, but not at the top level above this line.
 */
const check = (page: Page) => page.getByRole('dialog', { name: '人脸验证' })

/**
 * Stops right after the password has been sent, without waiting for what comes next: a
 * confirmation, a face check or a refusal, depending on the phone and on what the caller has set
 * up beforehand.
 */
async function openGuarded(page: Page, phone: string): Promise<void> {
  await page.goto(`/?phone=${phone}#/activity/basic/exam/exam-guarded`)
  await page.getByRole('button', { name: '开始考试' }).click()
  const codes = page.getByRole('dialog', { name: '请输入考试密码' })
  await codes.getByLabel('考试密码').fill('orvane')
  await codes.getByRole('button', { name: '开始考试' }).click()
}

/**
 * Gives three answers by tap and a fourth by keyboard, which brings up the check. It returns with
 * the check open, so the caller has to answer or leave it.
 */
async function answerUntilCheck(page: Page): Promise<void> {
  await page.getByText('关火并盖上锅盖').click()
  await page.getByText('119').click()
  await page.getByText('提起灭火器', { exact: true }).first().click()
  await expect(check(page)).toBeHidden()
  // By keyboard: who has chosen with it finds it there again.
  await page.getByRole('checkbox', { name: /使用灭火器/ }).press('Space')
  await expect(check(page)).toBeVisible()
}

/** The demo phone's camera always sees somebody. */
async function showFace(page: Page): Promise<void> {
  // Returns once the check has been started. Whether the face passes depends on the backend's
  // answer, so callers wait for the outcome they expect.
  await check(page).getByRole('button', { name: '点击人脸识别' }).click()
  await check(page).getByRole('button', { name: '开始校验' }).click()
}

/**
 * Makes the demo backend answer one request matching the path with status 422 and the given code.
 * A second request gets through, which lets a test show a failure and then the successful retry.
 */
async function refuseOnce(page: Page, path: string, errorCode: number): Promise<void> {
  const data = { path, status: 422, errorCode, times: 1 }
  await page.request.post('/demo-backend/troubles', { data })
}
