/*
 * Sits exams as a learner on a phone would, against a demo backend, and checks that no answer,
 * photo or score is lost on the way. Nearly every test begins by opening an exam, which starts or
 * resumes the attempt and waits for the timer; small locators then find questions, the answer
 * sheet and photos by their visible words. A closed app is played by closing the page and opening
 * another in the same browser context, which shares its storage. Requests are held, troubled or
 * counted to place a failure exactly, and commands to the backend stand for what the platform does
 * by itself.
 */
import type { Locator, Page } from '@playwright/test'
import { alter, expect, flickerNetwork, hold, received, test, trouble } from './learner'

test('an exam with every type of question is sat from its first answer to the score', async ({ page }) => {
  await openExam(page, 'exam-every-type')
  await question(page, '油锅起火').getByText('关火并盖上锅盖').click()
  await question(page, '初期火灾').getByText('呼叫同事').click()
  await question(page, '初期火灾').getByText('使用灭火器').click()
  await question(page, '绿色区域').getByText('正确').click()
  const order = question(page, '灭火器的顺序')
  // Typed key by key, as the field tidies each letter: b gives B, d gives BD, x is no option and
  // drops out, the second d is a repeat, and c and a complete BDCA.
  await order.getByRole('textbox').pressSequentially('bdxdca')
  await expect(order.getByRole('textbox')).toHaveValue('BDCA')
  await question(page, '有效喷射').getByRole('textbox', { name: '填空2' }).fill('每月😀')

  const essay = question(page, '疏散路线')
  await essay.getByRole('textbox').fill('从东门离开')
  // The first photo is deleted again below, so the one left is yard, chosen as HEIC. The record
  // must show it as yard.jpg.
  await choosePhotos(page, essay, 'gate.png', 'yard.HEIC')
  await expect(photosOf(essay)).toHaveCount(2)
  await essay.getByRole('button', { name: '删除照片' }).first().click()
  await expect(photosOf(essay)).toHaveCount(1)

  await question(page, '顾客来电').getByText('送达时间').click()
  await question(page, '火警电话是多少').getByRole('button', { name: '待检查' }).click()
  await sheet(page).click()
  // The sheet's buttons carry the number and the state of a question. A tap on one has to scroll
  // that question into view.
  await page.getByRole('button', { name: '10 已答', exact: true }).click()
  await expect(question(page, '顾客来电')).toBeInViewport({ ratio: 0.3 })

  await handIn(page)
  const box = page.getByRole('dialog')
  await expect(box).toContainText('您有3题未答,1题标记为待检查,确定交卷吗?')
  await box.getByRole('button', { name: '确认' }).click()
  await expect(box).toContainText('交卷成功，评卷老师将会尽快为您评卷')
  await box.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/basic\/exam\/exam-every-type/)

  await page.goto('/#/activity/exam/score-detail/exam-every-type')
  await expect(question(page, '油锅起火')).toContainText('本题得分: 5')
  await expect(question(page, '灭火器的顺序')).toContainText('本题得分: 10')
  await expect(question(page, '初期火灾').getByText('标准答案')).toHaveCount(3)
  await expect(question(page, '有效喷射')).toContainText('答2：每月')
  await expect(essay).toContainText('从东门离开')
  // Whoever marks it sees it, too.
  await expect(photosOf(essay)).toHaveAttribute('src', /yard\.jpg/)
  await expect(page.getByText('得分 25')).toBeVisible()
})

test('the back key asks before it leaves a paper, and turns that question down', async ({ page }) => {
  await openExam(page, 'exam-safety')
  // Here the name stands for the dialog that asks about leaving and hides the helper of the same
  // name.
  const question = page.getByRole('dialog').filter({ hasText: '考试尚未结束' })
  // The first press opens the dialog and the second closes it while the paper stays. Doing this
  // twice shows that the back key is caught anew after each refusal, not just once.
  for (const _ of ['once', 'twice']) {
    await page.goBack()
    await expect(question).toBeVisible()
    await page.goBack()
    await expect(question).toBeHidden()
    await expect(page.getByRole('timer')).toBeVisible()
  }
  await page.goBack()
  await question.getByRole('button', { name: '确认' }).click()
  // The offer to continue shows that leaving has not handed the paper in.
  await expect(page.getByRole('button', { name: '继续考试' })).toBeVisible()
})

for (const { allowed, warning } of [
  { allowed: 0, warning: '再次进入将自动交卷。' },
  { allowed: 1, warning: '再次进入计为一次切屏。' },
]) {
  test(`with ${allowed} switches allowed, whoever leaves reads what coming back means`, async ({ page }) => {
    const limits = { isAllowSwitch: 1, allowSwitchTimes: allowed }
    // Changes the paper on its way to the page, so it has to be in place before the exam is
    // opened.
    await alter(page, /exam-paper/, (paper) => ({ ...paper, ...limits }))
    await openExam(page, 'exam-safety')
    await page.goBack()
    await expect(page.getByRole('dialog')).toContainText(`${warning}考试尚未结束，离开后考试会继续计时`)
  })
}

test('a notice about another result asks before it takes anybody out of their paper', async ({ page }) => {
  await openExam(page, 'exam-safety', '?phone=android')
  const box = page.getByRole('dialog')
  // Two dialogs follow each other: the notice, confirmed both times, and the question about
  // leaving, which gets this round's answer. Cancelling keeps the paper open for the second round,
  // confirming leads to the result.
  for (const answer of ['取消', '确认']) {
    // The text differs in each round, so the filter below can't pick up the earlier notice.
    const text = `成绩已公布，选择${answer}`
    const open = (): Promise<boolean> =>
      page.evaluate((text) => {
        const link = `${location.origin}/link-app/#/exam/score-detail/1/another`
        return window.demoPhone!.fireNotification({ text, link })
      }, text)
    // Repeated until the call returns true, because the app may not be ready for notifications at
    // once.
    await expect.poll(open).toBe(true)
    await box.filter({ hasText: text }).getByRole('button', { name: '确认' }).click()
    await box.filter({ hasText: '考试尚未结束' }).getByRole('button', { name: answer }).click()
  }
  await expect(page).toHaveURL(/answer-records\/another/)
})

test('a network that is lost in the middle costs no answer', async ({ page, context }) => {
  await openExam(page, 'exam-safety')
  await context.setOffline(true)
  await page.getByText('关火并盖上锅盖').click()
  await expect(page.getByRole('alert')).toContainText('网络已断开')
  // Handing in without a network has to fail with a message and leave the paper open, so that the
  // next answer can still be given.
  await handIn(page)
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('网络异常请检查网络')).toBeVisible()
  await page.getByText('119').click()
  await context.setOffline(false)
  await expect(page.getByText('已保存')).toBeVisible()
  // With the phone's own records gone, ticks on the second page can come only from the backend,
  // which proves that both answers were sent.
  await page.evaluate(() => localStorage.clear())
  await openExam(await context.newPage(), 'exam-safety')
  const [, second] = context.pages()
  await expect(second!.getByRole('radio', { name: '关火并盖上锅盖' })).toBeChecked()
  await expect(second!.getByRole('radio', { name: '119' })).toBeChecked()
})

test('an exam that found no network waits for the learner’s tap, though the network is back', async ({
  page,
  context,
}) => {
  await page.goto('/#/activity/basic/exam/exam-safety')
  const start = page.getByRole('button', { name: '开始考试' })
  await expect(start).toBeVisible()
  // From now on, the backend remembers what this phone asks for.
  await received(page, '')
  // One failed request for the paper, while the network as such is fine. It is ended in the
  // browser, so the backend doesn't count it.
  await page.route('**/exam-paper?*', (route) => route.abort(), { times: 1 })
  await start.click()
  await expect(page.getByText('加载失败')).toBeVisible()
  await context.setOffline(true)
  await expect(page.getByText('暂无网络')).toBeVisible()
  await context.setOffline(false)
  // The phone has looked whether an attempt is under way.
  await expect.poll(() => received(page, 'user-record')).toHaveLength(1)
  // Counted only after the app has visibly reacted to the return of the network; checked earlier,
  // zero would prove nothing. Loading the paper may start an attempt, so it has to wait for the
  // tap.
  expect(await received(page, 'exam-paper')).toHaveLength(0)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('timer')).toBeVisible()
})

test('a photo that is taken without a network is in the paper all the same', async ({ page, context }) => {
  await openExam(page, 'exam-every-type')
  const essay = question(page, '疏散路线')
  await context.setOffline(true)
  await choosePhotos(page, essay, 'gate.png')
  await expect(page.getByText('照片未上传')).toBeVisible()
  // As long as a photo is waiting, the paper must not claim to be saved.
  await expect(page.getByText('已保存')).toBeHidden()
  await context.setOffline(false)
  // The photo was chosen once, so it must be sent by the app itself as soon as the network allows
  // it.
  await expect(photosOf(essay)).toHaveCount(1)
  await handIn(page)
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('交卷成功')).toBeVisible()
  await page.goto('/#/activity/exam/score-detail/exam-every-type')
  await expect(photosOf(essay)).toHaveCount(1)
})

test('the photos of an answer are swiped one by one, each as it was taken', async ({ page }) => {
  await openExam(page, 'exam-every-type')
  const essay = question(page, '疏散路线')
  await choosePhotos(page, essay, 'gate.png', 'yard.png', 'stairs.png')
  await expect(photosOf(essay)).toHaveCount(3)
  await photosOf(essay).first().click()
  // The viewer keeps neighbouring slides in the page as well; the one not hidden is the one being
  // looked at.
  const photo = page.locator('.pswp__item[aria-hidden=false] img')
  for (const place of ['1/3', '2/3', '3/3']) {
    await expect(page.getByText(place, { exact: true })).toBeVisible()
    await expect(photo).toHaveCount(1)
    // The test photos are screenshots of the page and share the screen's proportions. Undistorted,
    // such a photo fills the screen exactly.
    await expect.poll(() => photo.boundingBox()).toMatchObject({ width: 375, height: 812 })
    await page.keyboard.press('ArrowRight')
  }
})

test('a photo for an answer is no way out of the exam, though the phone first asks whether it may take one', async ({
  page,
}) => {
  // With no switch allowed, a single one wrongly counted would already end the exam.
  await alter(page, /exam-paper/, (paper) => ({ ...paper, isAllowSwitch: 1, allowSwitchTimes: 0 }))
  await openExam(page, 'exam-every-type', '?phone=android')
  // From now on, the backend remembers what this phone sends.
  await received(page, '')
  const essay = question(page, '疏散路线')
  await choosePhotos(page, essay, 'gate.png')
  await expect(photosOf(essay)).toHaveCount(1)
  expect(await received(page, 'switch-screen')).toHaveLength(0)
  // A real return to the app must still count. Without this check, the zero above could also mean
  // that switches were not watched at all.
  await page.evaluate(() => window.demoPhone!.fireResume())
  await expect(page.getByRole('dialog')).toContainText('切屏次数已满')
})

test.describe('inside WeChat', () => {
  // The app is told where it runs by the user agent alone; the name in it is that of WeChat's
  // browser.
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 12) MicroMessenger/8.0' })
  test('a written answer takes photos, too', async ({ page }) => {
    await openExam(page, 'exam-every-type')
    const essay = question(page, '疏散路线')
    await choosePhotos(page, essay, 'gate.png', 'yard.png')
    await expect(photosOf(essay)).toHaveCount(2)
  })
})

test('whoever closes the app in an exam goes on where they were', async ({ page, context }) => {
  await openExam(page, 'exam-service')
  await page.getByRole('button', { name: '知道了' }).click()
  // Set before the first answer, so that none of the saving in this sitting goes undisturbed. What
  // the reopened app shows has to survive the close all the same.
  await page.request.post('/demo-backend/troubles', { data: { path: 'submitPaper', cut: true } })
  const option = page.getByText('关火并盖上锅盖')
  await option.click()

  // Whoever marks words draws a finger along them, too. The next one turns the page, though they are still marked.
  await swipe(page, -120, () => option.evaluate((words) => getSelection()!.selectAllChildren(words)))
  await swipe(page, -120)
  await expect(page.getByText('火警电话')).toBeVisible()
  await page.getByText('119').tap()
  await page.close()

  const reopened = await context.newPage()
  await openExam(reopened, 'exam-service')
  await expect(sheet(reopened)).toHaveText('2/5')
  await expect(reopened.getByRole('radio', { name: '关火并盖上锅盖' })).toBeChecked()
  // The app reopens at the question that was left, the second of five, but one before the tap on
  // 119 would also be plausible: one step on must show that answer ticked.
  await reopened.getByRole('button', { name: '下一题' }).click()
  await expect(reopened.getByRole('radio', { name: '119' })).toBeChecked()
})

test('a double tap on “next” skips no question of an exam or a survey', async ({ page }) => {
  await page.clock.install()
  for (const [paper, begin, tip] of [
    ['basic/exam/exam-service', '开始考试', '知道了'],
    ['research/survey-canteen/0', '进入调研', /左右滑动/],
  ] as const) {
    // The second address differs from the first only behind the hash, so an empty page in between
    // gives each round a fresh start.
    await page.goto('about:blank')
    await page.goto(`/#/activity/${paper}`)
    await page.getByRole('button', { name: begin }).click()
    await page.getByRole('button', { name: tip }).click()
    // Jumps five seconds ahead, letting pending timers run, and then stops the clock. Both taps
    // thus fall into the same instant, however slow the machine is.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 5000)
    const next = page.getByRole('button', { name: '下一题' })
    await next.dblclick()
    await expect(page.getByText(/^第 \d 题/)).toHaveText(/^第 2 题/)
    // Time has to move again before the next tap, or it would still count as part of the double
    // one.
    await page.clock.resume()
    await next.click()
    await expect(page.getByText(/^第 \d 题/)).toHaveText(/^第 3 题/)
  }
})

test('with one question a screen, the next picture is there before its question', async ({ page }) => {
  await openExam(page, 'exam-service')
  await page.getByRole('button', { name: '知道了' }).click()
  // The picture belongs to the third question, and the listener is set before the second one
  // opens. The file must therefore arrive while its own question is still out of sight.
  const picture = page.waitForResponse(/escape-map/)
  await page.getByRole('button', { name: '下一题' }).click()
  await expect(page.getByText('火警电话')).toBeVisible()
  // A response is reported as soon as its headers are in; this waits for the whole body.
  await (await picture).finished()
  await page.getByRole('button', { name: '下一题' }).click()
  await expect(page.getByText('三楼疏散路线图')).toBeVisible()
  await expect(page.locator('.question img')).toHaveJSProperty('complete', true)
})

test('a picture that a tunnel has held up comes once the network is back, also to a question that was left', async ({
  page,
}) => {
  await openExam(page, 'exam-service')
  await page.getByRole('button', { name: '知道了' }).click()
  const next = page.getByRole('button', { name: '下一题' })
  // A request made while this is false is never taken up again, as its handler has already run.
  // When the network returns, the picture can come only through a new request.
  let isBack = false
  // Phones don't end a request for a lost network: it hangs.
  await page.route(/escape-map/, (route) => isBack && route.continue())
  const picture = page.waitForRequest(/escape-map/)
  await next.click()
  await picture
  await next.click()
  await expect(page.getByText('三楼疏散路线图')).toBeVisible()
  await page.getByRole('button', { name: '上一题' }).click()
  await expect(page.getByText('火警电话')).toBeVisible()

  isBack = true
  // Only the events are played, because really cutting the network would end the hanging request
  // and with it the case under test.
  for (const word of ['offline', 'online'])
    await page.evaluate((word) => void dispatchEvent(new Event(word)), word)
  await next.click()
  // A picture that failed also counts as complete, but its natural width is 0. The width shows
  // that it was really read.
  await expect(page.locator('.question img')).not.toHaveJSProperty('naturalWidth', 0)
})

test('a picture that a tunnel has left half drawn comes whole, and no option moves meanwhile', async ({
  page,
}) => {
  await trouble(page, { path: 'escape-map', holds: 'half', times: 1 })
  await openExam(page, 'exam-service')
  await page.getByRole('button', { name: '知道了' }).click()
  const next = page.getByRole('button', { name: '下一题' })
  await next.click()
  await next.click()
  const picture = page.locator('.question img')
  // The width is known from the first part of the file while loading goes on, which is how a half
  // drawn picture can be told.
  await expect(picture).not.toHaveJSProperty('naturalWidth', 0)
  await expect(picture).toHaveJSProperty('complete', false)
  const heights = await page.locator('.question').evaluateHandle((question) => {
    const seen = new Set<number>()
    // The observer reports once as soon as it starts, which puts the present height into the set.
    // Any later change would add a second value, so a size of 1 at the end means that nothing
    // moved.
    new ResizeObserver(() => seen.add(question.clientHeight)).observe(question)
    return seen
  })

  await flickerNetwork(page)
  await expect
    .poll(() =>
      picture.evaluate(({ complete, naturalWidth }: HTMLImageElement) => complete && naturalWidth > 0),
    )
    .toBe(true)
  expect(await heights.evaluate(({ size }) => size)).toBe(1)
})

test('the sound of a question that the network has broken off goes on once it is back', async ({
  page,
  context,
}) => {
  await openExam(page, 'exam-every-type')
  const play = question(page, '顾客来电').getByRole('button', { name: '播放' })
  // Holds the sound before the tap, so that the network is lost while the file is on its way.
  const file = await hold(page, /\.mp3/)
  await play.click()
  await file.isAsked
  await context.setOffline(true)
  file.release()
  await expect(page.getByText('恢复后将继续播放')).toBeVisible()
  await expect(play).toHaveAttribute('aria-pressed', 'false')

  await context.setOffline(false)
  const second = (): Promise<number> =>
    page.locator('audio').evaluate((audio: HTMLAudioElement) => audio.currentTime)
  // A time beyond one second shows that the sound is really running, and nobody has tapped again
  // to start it.
  await expect.poll(second).toBeGreaterThan(1)
  await expect(play).toHaveAttribute('aria-pressed', 'true')
})

test('answers that a closed app has kept arrive though a link leads elsewhere', async ({ page, context }) => {
  await openExam(page, 'exam-safety')
  await trouble(page, { path: 'submitPaper', cut: true })
  await page.getByText('关火并盖上锅盖').click()
  await page.close()

  const reopened = await context.newPage()
  // Ends the trouble before the app opens, so the first attempt to send what was kept can succeed.
  await reopened.request.delete('/demo-backend/troubles')
  const arrival = reopened.waitForResponse('**/submitPaper')
  // Opens a screen that has nothing to do with the exam: sending kept answers must not depend on
  // the paper being opened again.
  await reopened.goto('/#/profile/setting')
  expect(await (await arrival).json()).toMatchObject({ status: 1 })
})

test('whoever loads the page anew while the paper is handed in learns first what has become of it', async ({
  page,
}) => {
  await openExam(page, 'exam-every-type')
  await page.getByText('关火并盖上锅盖').click()
  await trouble(page, { path: 'submitPaper', holds: true })
  await handIn(page)
  const box = page.getByRole('dialog')
  await box.getByRole('button', { name: '确认' }).click()
  // Saving and handing in share one address and differ in submitType. The reload must wait until
  // the hand-in itself has reached the backend.
  await expect
    .poll(async () => (await received(page, 'submitPaper')).map(({ body }) => body.submitType))
    .toContain('Hand')
  await page.reload()
  await expect(page.getByText('正在确认刚才的交卷')).toBeVisible()
  // An open paper would invite more answers although it may already be handed in, so it stays away
  // until the outcome is known.
  await expect(page.getByRole('timer')).toBeHidden()
  await page.request.delete('/demo-backend/troubles')
  await expect(box).toContainText('交卷成功，评卷老师将会尽快为您评卷')
  await box.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/basic\/exam/)
})

test('whoever leaves while the paper is handed in finds its score on the exam’s page', async ({ page }) => {
  await openExam(page, 'exam-safety')
  await page.getByText('关火并盖上锅盖').click()
  const paper = await hold(page, /submitPaper/)
  await handIn(page)
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await paper.isAsked
  await page.goBack()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('button', { name: '继续考试' })).toBeVisible()
  // The request has outlived the paper's screen. Its result must change the exam's page from the
  // offer to continue to the score, without a reload.
  paper.release()
  await expect(page.getByText('成绩')).toBeVisible()
})

test('whose phone has dropped the page goes on at their question', async ({ page, context }) => {
  await openExam(page, 'exam-service')
  await page.getByRole('button', { name: '知道了' }).click()
  await page.getByRole('button', { name: '下一题' }).click()
  const second = page.getByRole('heading', { name: /^2\./ })
  await expect(second).toBeVisible()
  await page.reload()
  await expect(second).toBeVisible()

  const longPaper = await context.newPage()
  await openExam(longPaper, 'exam-two-hundred')
  await sheet(longPaper).click()
  await longPaper.getByRole('button', { name: '150 未答', exact: true }).click()
  // The sheet leads to question 150, but the answer is given in the one after it. After the reload
  // it is 151 that must be back in view, not the place the sheet had chosen.
  const next = longPaper.locator('.question[data-id="151"]')
  await next.getByText('外观').click()
  await longPaper.reload()
  await expect(next).toBeInViewport({ ratio: 0.9 })
  await expect(next.getByRole('checkbox', { name: '外观' })).toBeChecked()
})

test('when time is up the paper is handed in, and the phone may sleep', async ({ page, learner }) => {
  await openExam(page, 'exam-service', '?phone=android')
  expect(await isKeptAwake(page)).toBe(true)
  await page.getByRole('button', { name: '知道了' }).click()
  await page.getByText('关火并盖上锅盖').click()
  // Of its ten minutes some seconds are left.
  await command(page, 'timeExpand', { account: learner, minutes: '-9.9' })
  // Has the page learn the shortened time. Of ten minutes 9.9 are taken away, which leaves at most
  // six seconds, less what the test has already used.
  await page.reload()
  await expect(page.getByRole('dialog')).toContainText('已超过考试时长，考试已自动提交')
  // Once the paper is in, the phone must be allowed to sleep again, even though no one has tapped
  // anything.
  expect(await isKeptAwake(page)).toBe(false)
  await page.goto('/#/activity/exam/score-detail/exam-service')
  await expect(page.getByText('不错哟，答对了')).toBeVisible()
})

test('an administrator hands a paper in', async ({ page, learner }) => {
  await openExam(page, 'exam-safety')
  await page.getByText('关火并盖上锅盖').click()
  // A command sent before the page listens would go unheard, so it is repeated. The short timeout
  // inside leaves time for further attempts.
  await expect(async () => {
    await command(page, 'submitPaper', { account: learner })
    await expect(page.getByRole('dialog')).toContainText('您本次考试已被管理员强制交卷', { timeout: 1000 })
  }).toPass()
  await page.goto('/#/activity/exam/score-detail/exam-safety')
  await expect(question(page, '油锅起火')).toContainText('本题得分: 20')
  await expect(page.getByText('不及格')).toBeVisible()
})

test('the back key closes the answer sheet, then asks before the exam is left', async ({ page }) => {
  await openExam(page, 'exam-safety')
  await sheet(page).click()
  const sheetTitle = page.getByRole('heading', { name: '答题卡' })
  await expect(sheetTitle).toBeVisible()
  // Each press of the key undoes one layer: first the sheet alone, and only the next one asks
  // about the exam.
  await page.goBack()
  await expect(sheetTitle).toBeHidden()
  await page.goBack()
  const box = page.getByRole('dialog').filter({ hasText: '离开后考试会继续计时' })
  await box.getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/answer-paper/)
  // The button on the screen has to ask the same question as the phone's key.
  await page.getByRole('button', { name: '返回' }).click()
  await box.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/basic\/exam/)
})

/**
 * The phone goes before the hash as a query, as in "/?phone=android#/activity/…". The button's
 * name depends on whether an attempt is under way, so both are accepted. The visible timer means
 * that the paper is loaded and can be answered.
 */
async function openExam(page: Page, id: string, phone = ''): Promise<void> {
  await page.goto(`/${phone}#/activity/basic/exam/${id}`)
  await page.getByRole('button', { name: /(开始|继续)考试/ }).click()
  await expect(page.getByRole('timer')).toBeVisible()
}

/**
 * Takes the latest keepAwake call, since earlier ones are outdated by it. Without such a call the
 * result is undefined, which equals neither true nor false in the checks.
 */
const isKeptAwake = (page: Page): Promise<unknown> =>
  page.evaluate(
    () => window.demoPhone!.calls.filter(({ name }) => name === 'phone.keepAwake').at(-1)?.params[0],
  )

/**
 * Matches any part of a question's text, so the words must occur in just one question of the
 * paper, or actions on it fail as ambiguous.
 */
const question = (page: Page, words: string): Locator => page.locator('.question', { hasText: words })
const sheet = (page: Page): Locator => page.getByRole('button', { name: /^答题卡/ })
const handIn = (page: Page): Promise<void> => page.getByRole('button', { name: '交卷' }).click()

const photosOf = (essay: Locator): Locator => essay.getByRole('img', { name: '图片预览' })

/**
 * The wait for the file chooser begins before the tap, because the event would otherwise be
 * missed. All files get the same screenshot as their content, so a HEIC photo is one by name and
 * type alone.
 */
async function choosePhotos(page: Page, essay: Locator, ...names: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await essay.getByRole('button', { name: /上传照片/ }).click()
  const buffer = await page.screenshot()
  // Takes the part behind the first dot, so names need exactly one: "yard.HEIC" gives
  // "image/heic".
  const typeOf = (name: string): string => `image/${name.split('.')[1]!.toLowerCase()}`
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: typeOf(name), buffer })))
}

/** A finger that is drawn over the question, and what it does on its way. */
async function swipe(page: Page, right: number, meanwhile?: () => Promise<void>): Promise<void> {
  // Touches are sent through the DevTools protocol, since a mouse drag would not raise the touch
  // events a swipe consists of.
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: places.map((x) => ({ x, y: 300 })) })
  await touch('touchStart', 200)
  await meanwhile?.()
  // The finger starts at 200 and moves by the given distance at an unchanged height. With -120 it
  // ends at 80, a stroke to the left that leads to the next question.
  await touch('touchMove', 200 + right)
  await touch('touchEnd')
  await phone.detach()
}

/**
 * Does to the learner's attempt what the platform would do. The response is not looked at, so
 * callers have to judge by what the page shows afterwards.
 */
async function command(page: Page, name: string, values: Record<string, string>): Promise<void> {
  await page.request.post(`/demo-backend/commands/${name}`, { data: values })
}
