/*
 * Plays a learner's days in a class through the browser, against a demo backend: signing in at the
 * door, asking for leave, photos and files, and putting colleagues forward. The tests tap as the
 * learner does, while the teacher's part goes straight to the backend over `teacherOf`, so both
 * work on the same sessions. Between the taps, requests are refused, held or cut off from their
 * answers, and the screen has to tell the truth all the same. Order matters: a disturbance is set
 * up before the tap whose request it is meant for, and a held request is awaited through `isAsked`
 * before the test goes on.
 */
import type { Locator, Page } from '@playwright/test'
import { classPaths } from '../src/api/class/paths'
import { alter, expect, flickerNetwork, hold, openHome, received, tapUntil, test, trouble } from './learner'

/** The platform as the learner's head teacher has it. */
async function teacherOf(learner: string, page: Page) {
  // The teacher belongs to the learner by name: the first `learner` in the account becomes
  // `teacher`, so `learner-3` would give `teacher-3`. An account without that word would stay as
  // it is and open a session for itself.
  const account = learner.replace('learner', 'teacher')
  const session = await page.request.post('/demo-backend/open-session', { data: { account } })
  const { token: authorization } = (await session.json()) as { token: string }
  return {
    // Asks the backend for the session's present `timeStamp` and builds the text that a code at
    // the door would hold. The class is fixed to `class-lead`, so `signId` has to be one of its
    // sessions. Drawing a second time renews the code, which the test of the long wait relies on.
    async drawCode(signId: string): Promise<string> {
      const answer = await page.request.get(`/${classPaths.signUpdate(signId)}`, {
        headers: { authorization },
      })
      const { timeStamp } = (await answer.json()) as { timeStamp: string }
      return `http://platform.example//app/wechat/#/qrScan?signId=${signId}&timeStamp=${timeStamp}&businessId=class-lead&businessType=8`
    },
    async deleteSession(signId: string): Promise<void> {
      await page.request.delete(`/${classPaths.signs(signId)}`, { headers: { authorization } })
    },
    // The name of the last parameter is also the name of the form field that is sent, because the
    // form uses it in shorthand: renaming it here would change the request.
    async refuseLeave(signId: string, fullName: string, refuseContnet: string): Promise<void> {
      const query = { params: { signId, fullName }, headers: { authorization } }
      const list = await page.request.get(`/${classPaths.leaveList}`, query)
      // Takes the first request that the backend lists for this session and this name. With an
      // empty list there is no `id` to read and the call throws, so the leave has to have arrived
      // before.
      const [request] = ((await list.json()) as { items: { id: string }[] }).items
      const form = { leaveStatus: '3', refuseContnet }
      await page.request.put(`/${classPaths.leaveUpdate(request!.id)}`, { form, headers: { authorization } })
    },
  }
}

const back = (page: Page): Promise<void> => page.getByRole('button', { name: '返回' }).click()

/** A learner looks at today's sign-in, and their teacher draws its codes. */
async function comeToTheDoor(page: Page, learner: string) {
  const teacher = await teacherOf(learner, page)
  // The query stands before the hash and so belongs to the document, not to the route within the
  // app. Both tests that call `window.demoPhone` begin at this address.
  await page.goto('/?phone=android#/class/sign/class-lead')
  // Locators look their element up anew at each use, so `session` and `signIn` still hold after a
  // reload or a sign-in in between.
  const session = page.locator('.fact-card', { hasText: '今日签到' })
  return { teacher, session, signIn: session.getByRole('button', { name: '签到' }) }
}

async function scan(page: Page, button: Locator, text: string): Promise<void> {
  // Whichever button opens the scanner, the text goes into the same field. The function returns
  // right after the last tap, without waiting for what comes of it: that is left to the caller.
  const code = page.getByLabel('Text of the code')
  // Right after a scan, a tap is the second half of a double tap.
  await tapUntil(button, code)
  await code.fill(text)
  await page.getByRole('button', { name: 'Scanned' }).click()
}

test.describe('in WeChat', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/100.0 MicroMessenger/8.0' })
  test("WeChat's scanner reads the code at the door", async ({ page, learner }) => {
    const teacher = await teacherOf(learner, page)
    const code = await teacher.drawCode('sign-lead-now')
    // The scanner shows up as a browser dialog here, and `accept` answers it with the code. The
    // listener has to stand before the tap, since Playwright dismisses a dialog that nobody
    // listens for.
    page.on('dialog', (scanner) => scanner.accept(code))
    await page.goto('/#/class/sign/class-lead')
    const session = page.locator('.fact-card', { hasText: '今日签到' })
    await session.getByRole('button', { name: '签到' }).click()
    await expect(session).toContainText('签到成功')
  })
})

test('a photo of a class that was swiped away in a tunnel comes once the network is back', async ({
  page,
}) => {
  // Set before the page opens, so that it catches the first request for the photo. With `times:
  // 1`, a later request for the same photo is left alone.
  await trouble(page, { path: 'first-week.svg', holds: true, times: 1 })
  await page.goto('/#/classPhoto?id=class-lead&index=0')
  const photo = page.locator('.stage img[src*="first-week.svg"]')
  const small = page.locator('.strip .swiper-slide')
  await expect(photo).toBeAttached()
  // The third photo is far enough away for the stage to drop the first one. Without the wait for
  // it to go, the way back could find the old image still in place and prove nothing.
  await small.nth(2).click()
  await expect(photo).not.toBeAttached()
  await small.first().click()
  await expect(photo).toBeAttached()

  await flickerNetwork(page)
  // An image element is attached long before its picture is there. `naturalWidth` stays 0 until
  // the picture has been loaded, so this is what shows that it came.
  await expect(photo).not.toHaveJSProperty('naturalWidth', 0)
})

test('a finger that rests on a photo of the class, and trembles, is offered to save it', async ({ page }) => {
  await page.goto('/#/classPhoto?id=class-lead&index=0')
  const photo = page.locator('.stage img').first()
  await expect(photo).toBeVisible()
  // No `touchend` follows, so the finger stays down. It moves from 100 to 101, a single pixel,
  // which must not pass for a swipe and call off the long press.
  await photo.evaluate((target) => {
    const tell = (type: string, clientX: number): boolean =>
      target.dispatchEvent(
        new TouchEvent(type, { touches: [new Touch({ identifier: 1, target, clientX })], bubbles: true }),
      )
    tell('touchstart', 100)
    tell('touchmove', 101)
  })
  await expect(page.getByRole('dialog').getByRole('button', { name: '保存图片' })).toBeVisible()
})

for (const messenger of ['MicroMessenger', 'DingTalk']) {
  test.describe(`in ${messenger}`, () => {
    test.use({ userAgent: `Mozilla/5.0 (Linux; Android 14) Chrome/100.0 ${messenger}/8.0` })
    test('a long press on a photo of the class opens the menu that saves it', async ({ page }) => {
      await page.goto('/#/classPhoto?id=class-lead&index=0')
      const photo = page.getByRole('main').getByRole('img').first()
      await expect(photo).toBeVisible()
      // `dispatchEvent` returns false when a listener has called `preventDefault` on a cancelable
      // event. True therefore means that the page leaves the messenger's own menu alone. Without
      // `cancelable` the result would be true in either case.
      const isOpened = photo.evaluate((image) =>
        image.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true })),
      )
      expect(await isOpened).toBe(true)
      await expect(page.getByRole('button', { name: '保存图片' })).toBeHidden()
    })
  })
}

test('at the door, one scan counts once, though its answer is lost', async ({ page, learner }) => {
  const { teacher, session, signIn } = await comeToTheDoor(page, learner)

  await scan(page, signIn, 'WIFI:S:guests;P:welcome;;')
  await expect(page.getByText('抱歉，该二维码无法识别')).toBeVisible()
  // A proper code of the platform, but drawn for another session: the page has to compare its
  // `signId` with that of the session whose button was tapped.
  await scan(page, signIn, await teacher.drawCode('sign-lead-next'))
  await expect(page.getByText('签到Id不一致')).toBeVisible()

  // The sign-in reaches the backend and only the answer is lost, so the page has to find out for
  // itself that it counted. The tab further down, with 1 and not 2, shows that it counted once.
  await trouble(page, { path: 'class-sign/sign-in', cut: 'answer', times: 1 })
  // The list is slow to follow; the page says so all the same.
  await trouble(page, { path: 'class-sign/list?', delay: 1500, times: 3 })
  await scan(page, signIn, await teacher.drawCode('sign-lead-now'))
  await expect(session).toContainText(/签到成功.*打卡时间：.*\d\d:\d\d/)
  await expect(page.getByRole('tab', { name: '1 正常' })).toBeVisible()
  // The code of the other session was turned down on the phone already: no request was sent for
  // it.
  expect(await received(page, 'sign-in/sign-lead-next')).toHaveLength(0)

  const arrival = page.locator('.arrival')
  // The new state of the arrival is asked for but held back, and nothing here lets it go. What the
  // page says next must therefore come from the scan itself, not from a fresh reading.
  const news = await hold(page, `**/${classPaths.studentSignupStatus}*`)
  const arrive = arrival.getByRole('button', { name: '报到' })
  // Arrival is told apart from a sign-in by `businessType`, 9 here against 8 in the teacher's
  // codes, and it names the class rather than a session. The text also does without the address in
  // front.
  await scan(page, arrive, 'qrScan?businessType=9&businessId=class-lead')
  await news.isAsked
  await expect(arrival).toContainText('报到成功')
  await expect(arrive).toBeHidden()

  // After the reload nothing is left of what the page remembered on screen, so the sign-in has to
  // be told once more from what was stored.
  await page.reload()
  await expect(session).toContainText('签到成功')
})

test('a scan without a network waits for one however long, and whoever waited has to read of a failure', async ({
  page,
  learner,
}) => {
  const { teacher, signIn } = await comeToTheDoor(page, learner)
  const code = await teacher.drawCode('sign-lead-now')
  await expect(signIn).toBeVisible()
  // Installed once the page stands, and before the scan, so that the timers which the waiting scan
  // starts run on the clock that the test can move.
  await page.clock.install()
  const sending = '**/class-sign/sign-in/**'
  // The requests fail and the phone reports that it is offline, both before the scan, so the first
  // try already finds no network.
  await page.route(sending, (route) => route.abort())
  await page.evaluate(() => window.demoPhone!.fireOffline())
  const promise = page.getByText('没有网络，恢复后自动提交')
  await scan(page, signIn, code)
  await expect(promise).toBeVisible()
  // Moves the page's clock on by 25 seconds and fires the timers due on the way, without the test
  // having to wait. The notice has to outlast them.
  await page.clock.runFor(25_000)
  await expect(promise).toBeVisible()

  // A newer scan takes the place of the one that waits, even if its text is of no use: the notice
  // goes, and scanning the right code brings it back.
  await scan(page, signIn, 'WIFI:S:guests;P:welcome;;')
  await expect(promise).toBeHidden()
  await scan(page, signIn, code)
  await expect(promise).toBeVisible()

  // Meanwhile, the code has been renewed.
  await teacher.drawCode('sign-lead-now')
  // The way has to be free before the phone says that it is online, because that event sets off
  // the sending. The code that waited is older than the one just drawn, so the backend refuses it
  // and the learner has to be told.
  await page.unroute(sending)
  await page.evaluate(() => window.demoPhone!.fireOnline('wifi'))
  await expect(page.getByRole('dialog', { name: '签到失败' })).toContainText('请重新扫码')
  await expect(promise).toBeHidden()
})

test('a scan that was repeated without a network goes out, though a sign-in comes between', async ({
  page,
  learner,
}) => {
  const { teacher, session, signIn } = await comeToTheDoor(page, learner)
  const code = await teacher.drawCode('sign-lead-now')
  await expect(signIn).toBeVisible()
  const sending = '**/class-sign/sign-in/**'
  await page.route(sending, (route) => route.abort())
  await page.evaluate(() => window.demoPhone!.fireOffline())
  await scan(page, signIn, code)
  await expect(page.getByText('没有网络，恢复后自动提交')).toBeVisible()
  // The same code again while the first scan still waits: the repeated one must not cancel the
  // sending.
  await scan(page, signIn, code)

  // Ends the session behind the page's back. The page learns of it when it sends the scan, and has
  // to keep the scan until the learner has signed in again.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.unroute(sending)
  await page.evaluate(() => window.demoPhone!.fireOnline('wifi'))
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(session).toContainText('签到成功')
})

test('what stands above the sessions of a class is loaded anew with them', async ({ page }) => {
  // Each of the three requests behind this screen fails once. The one tap on the button has to
  // repeat them all, or some part of the screen would stay empty.
  for (const path of ['list', 'counts', 'report-status'])
    await trouble(page, { path: `class-sign/${path}`, status: 500, times: 1 })
  await page.goto('/#/class/sign/class-lead')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '报到' })).toBeVisible()
  // The tab must not be left at 0: the counts, too, have to come with that tap.
  await expect(page.getByRole('tab', { name: '0 全部' })).toBeHidden()

  // The arrival has no place among those that are late: nor has the word that it couldn't be read.
  await trouble(page, { path: 'class-sign/report-status', status: 500, times: 1 })
  await page.reload()
  const readAgain = page.getByRole('button', { name: '重新加载' })
  await expect(readAgain).toBeAttached()
  await page.getByRole('tab', { name: '未签到' }).click()
  // Waits until the list has followed the chosen tab. Only then does the count of 0 below say
  // something about the new list and not about the moment before.
  await expect(page.locator('.fact-card')).toHaveCount(1)
  await expect(readAgain).toHaveCount(0)
})

test.describe('on a phone abroad', () => {
  // The form works with dates and times, and the phone's own zone is hours away from the +08:00 in
  // which the class lives. A time read in the wrong zone could leave the session out of the chosen
  // span.
  test.use({ timezoneId: 'America/New_York' })

  test('leave is asked for, refused with a reason, and asked for again', async ({ page, learner }) => {
    const teacher = await teacherOf(learner, page)
    await page.goto('/#/class/sign/class-lead')
    const session = page.locator('.fact-card', { hasText: '课后签到' })
    await session.getByRole('button', { name: '请假' }).click()

    await page.getByRole('button', { name: '提交' }).click()
    await expect(page.getByText('请选择请假结束时间')).toBeVisible()
    await page.getByRole('button', { name: '结束时间' }).click()
    await page.getByRole('button', { name: '下一步' }).click()
    await page.getByRole('button', { name: '确定' }).click()
    // Nobody has tapped the checkbox: choosing the end of the leave ticks the session that falls
    // within it.
    await expect(page.getByRole('checkbox', { name: '课后签到' })).toBeChecked()
    await page.getByLabel('请假原因').fill('下午要去新店交接')

    // What was typed outlives a failure and a reload; what has arrived isn't asked for twice.
    await trouble(page, { path: 'class-sign/leave', status: 500, times: 1 })
    const submit = page.getByRole('button', { name: '提交' })
    const confirm = page.getByRole('dialog').getByRole('button', { name: '确认' })
    await submit.click()
    await confirm.click()
    await expect(page.getByText('请假申请失败')).toBeVisible()
    await page.reload()
    await expect(page.getByLabel('请假原因')).toHaveValue('下午要去新店交接')
    await expect(page.getByRole('checkbox', { name: '课后签到' })).toBeChecked()
    await submit.click()
    await expect(confirm).toBeVisible()
    await trouble(page, { path: 'class-sign/leave', cut: 'answer', times: 1 })
    // Once it has been sent, nobody can look whether it has arrived.
    let isSent = false
    // Once true, `||=` keeps it true. Readings of the list before the sending go through, and
    // those after it fail. The listener has to be in place before the tap that confirms.
    page.on('request', (request) => (isSent ||= request.url().endsWith('class-sign/leave')))
    const list = /class-sign\/list/
    await page.route(list, (route) => (isSent ? route.fulfill({ status: 500 }) : route.continue()))
    await confirm.click()
    await expect(page.getByText('网络连接失败')).toBeVisible()
    // The reload below reads the list again, so it has to be readable by then.
    await page.unroute(list)
    // It has arrived: whoever tries again, or opens the app again, learns of it.
    await page.reload()
    await expect(page.getByText('你的请假申请已提交！')).toBeVisible()
    await page.getByRole('button', { name: '确认' }).click()

    await session.getByRole('button', { name: '请假待审批' }).click()
    await expect(page.getByText('你的请假正在审核中…')).toBeVisible()
    // Works only because the leave has arrived: the teacher looks it up by session and full name.
    // The page hears nothing of the refusal until it is reloaded.
    await teacher.refuseLeave('sign-lead-next', '林晓雯', '当天有考核，请尽量参加')
    await page.reload()
    await expect(page.getByText('当天有考核，请尽量参加')).toBeVisible()
    await page.getByRole('button', { name: '重新申请' }).click()
    await expect(page.getByRole('checkbox', { name: '课后签到' })).toBeChecked()
  })
})

test('leave that was just asked for is said in the class at once, and can be looked at', async ({ page }) => {
  await page.goto('/#/classdetails/class-lead')
  await page.getByRole('button', { name: '请假' }).click()
  await page.getByRole('button', { name: '结束时间' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('请假原因').fill('下午要盘点')
  // This answer is held and not released, so the button that says the leave is pending has to
  // appear from what the page knows itself.
  const news = await hold(page, /class-sign\/processing/)
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('你的请假申请已提交！')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await news.isAsked
  await page.getByRole('button', { name: '请假待审批' }).click()
  await expect(page.getByText('你的请假正在审核中…')).toBeVisible()
})

test('whoever opens the form again while leave is being asked for isn’t asked a second time', async ({
  page,
}) => {
  await page.goto('/#/classdetails/class-lead')
  const begin = page.getByRole('button', { name: '请假' })
  await begin.click()
  await page.getByRole('button', { name: '结束时间' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('请假原因').fill('下午要盘点')
  const asking = await hold(page, `**/${classPaths.askLeaves}`)
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await asking.isAsked
  // The request is on its way by now, which `isAsked` made certain. Leaving the form doesn't call
  // it off, and the form that opens next has to know of it.
  await page.goBack()
  await begin.click()
  await expect(page.getByText('上次提交的内容还在发送')).toBeVisible()
  asking.release()
  await expect(page.getByRole('button', { name: '请假待审批' })).toBeVisible()
})

test('leave is asked from the sessions that are ticked, and from no other', async ({ page }) => {
  const hour = 3_600_000
  // The span runs from 100 hours ago to one hour ahead, 101 hours in all. That is more than four
  // days, enough to take in sessions of earlier days beside today's.
  const [start, end] = [Date.now() - 100 * hour, Date.now() + hour]
  await page.goto(`/#/class/askLeave/${start}/${end}?classId=class-lead`)
  await page.getByRole('button', { name: '结束时间' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The sessions in the span come ticked, so this tap takes today's out.
  await page.getByRole('checkbox', { name: '今日签到' }).click()
  await page.getByLabel('请假原因').fill('那几天在外地')
  await received(page, 'leave')
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('你的请假申请已提交！')).toBeVisible()
  const [sent] = await received(page, 'class-sign/leave')
  // The ids are sent as one text, joined by commas. `sign-lead-day-1,sign-lead-day-2` matches,
  // while `sign-lead-day-1,sign-lead-now` doesn't, because the pattern is anchored at both ends.
  expect(sent!.body.signId).toMatch(/^sign-lead-day-\d+(,sign-lead-day-\d+)*$/)
})

test('whoever chooses the last day for the end of a leave sees its clock, at the latest time that it has', async ({
  page,
}) => {
  // From 15:45 on the first day to 10:30 on the next. The clock of the first day runs later than
  // the last day allows, so a time carried over from it would lie past the end.
  const [start, end] = ['2099-03-01 15:45', '2099-03-02 10:30'].map((time) => Date.parse(`${time}+08:00`))
  await page.goto(`/#/class/askLeave/${start}/${end}?classId=class-lead`)
  const endTime = page.getByRole('button', { name: '结束时间' })
  await endTime.click()
  await page.getByRole('button', { name: '02日' }).click()
  // The second tap may land when the clock has just come up. It must not pass over the clock or
  // change its time.
  await page.getByRole('button', { name: '下一步' }).dblclick()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(endTime).toContainText('2099-3-2 周一 10:30')
})

test('leave from a session that the teacher has deleted meanwhile is not said to be asked for', async ({
  page,
  learner,
}) => {
  const teacher = await teacherOf(learner, page)
  await page.goto('/#/class/sign/class-lead')
  const session = page.locator('.fact-card', { hasText: '课后签到' })
  await session.getByRole('button', { name: '请假' }).click()
  await page.getByRole('button', { name: '结束时间' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('checkbox', { name: '课后签到' })).toBeChecked()
  await page.getByLabel('请假原因').fill('下午要去新店交接')

  // Only now, when the form has already read the session and ticked it. Deleted earlier, the
  // session wouldn't be on the form, and there would be nothing to refuse.
  await teacher.deleteSession('sign-lead-next')
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('该内容已不存在或已下架')).toBeVisible()
  await expect(page.getByText('所选时间段内没有签到活动')).toBeVisible()
  await expect(page.getByLabel('请假原因')).toHaveValue('下午要去新店交接')
})

test('whoever was put forward before stays so when others are added', async ({ page }) => {
  // Puts the home screen into the history first: the last step of this test goes back and expects
  // to land there.
  await openHome(page)
  const nomination = classPaths.classReportDetails('report-0')
  await page.goto('/#/class/report/report-0')
  await expect(page.getByText('提报人员：1/3')).toBeVisible()
  // Set once the nomination is on screen, so that the failure meets the reading which the list of
  // colleagues makes for itself.
  await trouble(page, { path: nomination, status: 500, times: 1 })
  await page.getByRole('button', { name: '添加学员' }).click()
  // As long as it isn't known who has been put forward, nobody may be added.
  await expect(page.getByRole('button', { name: /^添加（/ })).toBeDisabled()
  await page.getByRole('button', { name: '重新加载' }).click()

  // Whoever stands in the nomination already can't be tapped, and so can't be dropped by accident
  // while others are chosen.
  await expect(page.getByRole('button', { name: '邹一诺 (u00024)' })).toBeDisabled()
  await page.getByRole('button', { name: '朱子墨 (u00028)' }).click()
  // Reading and saving share one path. Without the method, a reading could use up the single
  // failure before the saving comes.
  await trouble(page, { method: 'PUT', path: nomination, cut: 'answer', times: 1 })
  // The number counts the one who was there before: 1 and 1 newly chosen make 2.
  await page.getByRole('button', { name: '添加（已选择 2人）' }).click()
  await expect(page.getByText('提报人员：2/3')).toBeVisible()
  await expect(page.getByText('邹一诺')).toBeVisible()

  await page.getByRole('button', { name: '更多操作' }).first().click()
  await trouble(page, { path: classPaths.classReportDeletePerson('report-0'), cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '移除' }).first().click()
  await expect(page.getByText('提报人员：1/3')).toBeVisible()

  // The look at the class leaves no step behind, and a double tap is one step back.
  await page.getByRole('button', { name: '查看详情' }).click()
  await page.getByRole('button', { name: '继续提报' }).dblclick()
  await expect(page.getByText('提报人员：1/3')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
})

test('whoever is put forward while others are chosen stays so', async ({ page }) => {
  await page.goto('/#/class/report/report-0')
  await expect(page.getByText('提报人员：1/3')).toBeVisible()
  // When the list of colleagues was opened, nobody stood there yet.
  const report = `**/${classPaths.classReportDetails('report-0')}`
  // Only the first reading is emptied, so the list counts 1 chosen below where it would otherwise
  // count 2. The result is still 2/3, which takes a look at the present nomination when saving.
  await alter(page, report, (answer) => ({ ...answer, students: [] }), { times: 1 })
  await page.getByRole('button', { name: '添加学员' }).click()
  await page.getByRole('button', { name: '朱子墨 (u00028)' }).click()
  await page.getByRole('button', { name: '添加（已选择 1人）' }).click()
  await expect(page.getByText('提报人员：2/3')).toBeVisible()
})

test('of two people who are put forward right after each other, both stay so', async ({ page }) => {
  // The platform answers from a copy that hears of each change three readings later.
  let [known, oldAnswers] = ['', 0]
  await page.route(`**/${classPaths.classReportDetails('report-0')}`, async (route) => {
    const isReading = route.request().method() === 'GET'
    // A change sets `oldAnswers` to 3. The next three readings find 3, 2 and 1 and get the `known`
    // text from before the change; the fourth finds 0 and is fetched afresh. Below 0 the counter
    // does no harm, since the next change sets it anew. The test of the method comes first, so
    // that a saving doesn't count.
    if (isReading && oldAnswers-- > 0) return route.fulfill({ body: known })
    const response = await route.fetch()
    if (isReading) known = await response.text()
    else oldAnswers = 3
    await route.fulfill({ response })
  })
  await page.goto('/#/class/report/report-0')
  // The second round begins while readings may still leave out the first person. If the page saved
  // what it had just read, that person would be lost and the count would end at 2/3.
  for (const name of ['朱子墨 (u00028)', '鲁俊杰 (u00032)']) {
    await page.getByRole('button', { name: '添加学员' }).click()
    await page.getByRole('button', { name }).click()
    await page.getByRole('button', { name: /^添加（/ }).click()
  }
  await expect(page.getByText('提报人员：3/3')).toBeVisible()
})

test('Back leads out of a team, and whoever was ticked stays so', async ({ page }) => {
  await page.goto('/#/class/report/report-0')
  await expect(page.getByText('提报人员：1/3')).toBeVisible()
  // A small department: its teams stand below its own people.
  await alter(page, /class-source\/members\?.*dept-sales/, (people: unknown[]) => people.slice(0, 8))
  // The teams fail to load once, while the people of the department are there and can be ticked.
  // The button with the notice then loads the teams again.
  await trouble(page, { path: classPaths.organizationList, status: 500, times: 1 })
  await page.getByRole('button', { name: '添加学员' }).click()
  await page.getByRole('button', { name: '朱子墨 (u00028)' }).click()
  await page.getByRole('button', { name: '下级部门没有加载出来' }).click()
  const team = page.getByRole('listitem').getByRole('button', { name: '上海门店组' })
  await team.click()
  await expect(team).toBeHidden()
  // The page's own button here, the browser's Back further down: both have to lead out of the team
  // and not out of the list.
  await back(page)
  await team.click()
  await expect(team).toBeHidden()
  await page.goBack()
  await expect(team).toBeVisible()
  // From within a team, too, the list leads back to the nomination.
  await team.click()
  await page.getByRole('button', { name: '添加（已选择 2人）' }).click()
  await expect(page.getByText('提报人员：2/3')).toBeVisible()
})

test('classmates stand by group, and their photos turn one by one', async ({ page }) => {
  await page.goto('/#/class/classBook/class-academy')
  const people = page.locator('.person')
  await expect(people.first()).toBeVisible()
  // Everybody on screen stood in this group, since folding it leaves nobody. Whoever appears after
  // the next tap therefore belongs to the group tapped then.
  await page.getByRole('button', { name: '晨光组' }).click()
  await expect(people).toHaveCount(0)
  await page.getByRole('button', { name: '其它' }).click()
  await expect(people.filter({ hasText: '林晓雯' })).toBeVisible()

  await page.goto('/#/class/rankinglist/class-academy/1')
  await expect(people).toHaveCount(10)

  await page.goto('/#/class/classAlbum/class-academy')
  await page.getByRole('button', { name: '第 1 天 5' }).click()
  await expect(page.getByRole('heading', { name: '5 / 14' })).toBeVisible()
  // Counted from 0, so this is the sixth photo. The first day has five, and the sixth is the first
  // of the second day: the strip runs on across the days.
  await page.locator('.strip .swiper-slide').nth(5).click()
  await expect(page.getByRole('heading', { name: '6 / 14' })).toBeVisible()
  await expect(page.getByRole('img', { name: '第 2 天 1' })).toBeInViewport()
})

test('the files of a class open, Back leads to their list, and none opens late over the next screen', async ({
  page,
}) => {
  // Gives the list of files a known screen behind it, which Back has to reach at the end.
  await page.goto('/#/profile/setting')
  await page.goto('/#/class/file/class-lead')
  await page.getByRole('button', { name: '教室路线' }).click()
  await expect(page.getByRole('img', { name: '教室路线' })).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: '小组名单' }).click()
  await expect(page.frameLocator('iframe').getByRole('heading')).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: '排班模板.zip' }).click()
  await expect(page.getByText('请在学习平台的电脑版网站打开')).toBeVisible()

  const file = await hold(page, '**/file/safe/*')
  await page.getByRole('button', { name: '教室路线' }).click()
  await file.isAsked
  await page.goBack()
  await expect(page).toHaveURL(/profile\/setting/)
  // The file comes only now, after the learner has left. The address is checked before and after,
  // because a viewer that opened late would show itself only once the file is there.
  await file.arrive()
  await expect(page).toHaveURL(/profile\/setting/)
})
