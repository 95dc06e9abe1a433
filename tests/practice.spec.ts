/*
 * Takes a learner through practice papers: answering, handing in, reading the result and repeating
 * what went wrong, also with the network gone or the session ended. The tests share the helpers at
 * the end, which open a paper, confirm an answer and hand in. The fire safety paper has six
 * questions, so one right answer gives 17% wherever that figure is expected.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, received, test, trouble } from './learner'

test('what went wrong is practised until it is right', async ({ page }) => {
  await openPractice(page)
  await answer(page, '用水浇灭')
  await expect(page.getByText('真可惜，答错了')).toBeVisible()
  await expect(question(page)).toContainText('我的答案 A')
  await page.getByRole('button', { name: '下一题' }).click()
  await answer(page, '呼叫同事', '使用灭火器', '拨打火警电话')
  await expect(page.getByText('不错哟，答对了')).toBeVisible()
  await handIn(page)
  // One right, one wrong and four left open: 1 of 6 is 16.7, rounded to 17%. The other five are
  // what the next button counts.
  await expect(page.getByText('17%')).toBeVisible()

  await page.getByRole('button', { name: '5道题答错或未答' }).click()
  await sheet(page).click()
  await page.getByRole('button', { name: '5 未答' }).click()
  await expect(question(page)).toContainText('我的答案 未答')
  await page.getByRole('button', { name: '查看结果' }).click()
  await expect(page.getByText('17%')).toBeVisible()

  // Back leads past the paper.
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '错题收集' }).click()
  // Only the wrong answer has entered the book. The four questions left open have not, hence 1
  // here and 1/1 on the sheet.
  await page.getByRole('button', { name: '消防安全模拟练习 1' }).click()
  await expect(sheet(page)).toHaveText('1/1')
  await answer(page, '关火并盖上锅盖')
  await handIn(page)
  await expect(page.getByText('100%')).toBeVisible()

  await page.getByRole('button', { name: '再做一套' }).click()
  await expect(sheet(page)).toHaveText('1/1')
  await answer(page, '关火并盖上锅盖')
  // One right answer has left the question in the book, as the second 1/1 shows. After this button
  // and the handing in, the list is empty.
  await page.getByRole('button', { name: '错题集' }).click()
  await handIn(page)
  await expect(page.getByText('100%')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('暂无内容')).toBeVisible()
})

test('a double tap on "confirm" leaves the learner with the right answer', async ({ page }) => {
  // Comes before the page loads, so that the app's timers run on the clock that the test can stop.
  await page.clock.install()
  await openPractice(page)
  await page.getByText('用水浇灭').click()
  // With time standing still, no timer fires between the two taps, and both meet the same state of
  // the screen.
  await page.clock.pauseAt(Date.now() + 60_000)
  await page.getByRole('button', { name: '确定' }).dblclick()
  await expect(question(page)).toContainText('我的答案 A')
  // Runs the timers due within 300 ms; only then is the next question asked for.
  await page.clock.runFor(300)
  await page.getByRole('button', { name: '下一题' }).click()
  await expect(question(page)).toContainText('2.')
})

test('the sheet leads to the next question, also where the browser scrolls to what gets the focus', async ({
  page,
}) => {
  // As iPhones before iOS 15 do.
  await page.addInitScript(() => {
    const focus = HTMLElement.prototype.focus
    // Passes no arguments on, so an option such as preventScroll is lost and the browser scrolls
    // to the element.
    HTMLElement.prototype.focus = function () {
      focus.call(this)
    }
  })
  await openPractice(page)
  await sheet(page).click()
  await page.getByRole('button', { name: '2 未答' }).click()
  await expect(question(page)).toContainText('2.')
  // Once nothing slides any more.
  await page.evaluate(() => Promise.allSettled(document.getAnimations().map(({ finished }) => finished)))
  // Any sideways scroll caused by the focus would shift the slide away from the left edge, where x
  // is 0.
  expect((await question(page).boundingBox())?.x).toBe(0)
})

test('answers stay until the platform has them', async ({ page, context }) => {
  await openPractice(page)
  await answer(page, '关火并盖上锅盖')
  await page.reload()
  await expect(page.getByText('不错哟，答对了')).toBeVisible()
  await context.setOffline(true)
  await handIn(page)
  await expect(page.getByText('网络连接失败')).toBeVisible()
  // Nothing moves under a thumb when a train enters a tunnel.
  await expect(page.getByText('暂无网络')).toBeHidden()
  await context.setOffline(false)

  await page.goBack()
  const box = page.getByRole('dialog')
  await expect(box).toContainText('确认放弃练习？')
  await box.getByRole('button', { name: '取消' }).click()
  // Also what is answered after that.
  await page.getByRole('button', { name: '下一题' }).click()
  await answer(page, '呼叫同事')
  await expect(page.getByText('真可惜，答错了')).toBeVisible()
  await page.goBack()
  // By now a wrong answer is among those not handed in, so the warning has to mention the book
  // too.
  await expect(box).toContainText('错题集也不会更新')
  await box.getByRole('button', { name: '取消' }).click()
  await page.reload()
  await expect(question(page)).toContainText('真可惜，答错了')
  // While they are on their way, none can be added. A reload then costs none.
  await page.route(/practice\/front\/submit/, () => undefined, { times: 1 })
  await handIn(page)
  await expect(page.getByText('交卷中...')).toBeVisible()
  await expect(question(page)).toBeHidden()
  await page.reload()
  await expect(page.getByText('不错哟，答对了')).toBeVisible()
  // They arrive, and the answer is lost: nobody has to hand them in again.
  const path = 'practice/front/submit'
  await trouble(page, { path, cut: 'answer', times: 1 })
  await handIn(page)
  await expect(page.getByText('17%')).toBeVisible()
  // The request left hanging never got out of the browser, and the one whose answer was lost is
  // not sent again: one in all.
  expect(await received(page, path)).toHaveLength(1)
  await page.reload()
  await expect(page.getByText('17%')).toBeVisible()
})

test('a session that lapses in the middle costs no answer', async ({ page, learner }) => {
  await openPractice(page)
  await answer(page, '关火并盖上锅盖')
  // The page isn't told of this. It finds out when it hands in, and has to keep the answer through
  // the login.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await handIn(page)
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.getByText('不错哟，答对了')).toBeVisible()
  // All is right: no book tells whether the answers have arrived.
  await trouble(page, { path: 'practice/front/submit', status: 504, times: 1 })
  await handIn(page)
  await expect(page.getByText('17%')).toBeVisible()
})

test('a practice that cannot be entered leaves the learner in the list', async ({ page }) => {
  await page.request.post('/demo-backend/troubles', {
    data: { path: 'practice/front/list', status: 500, times: 1 },
  })
  await page.goto('/#/exam/practice/index')
  // The trouble is set for one request, so the second attempt gets the list.
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByText('叉车上岗考试模拟题').click()
  await expect(page.getByText('该内容已不存在或已下架')).toBeVisible()
  await expect(page).toHaveURL(/practice\/index/)
})

async function openPractice(page: Page): Promise<void> {
  await page.goto('/#/exam/practice/index')
  await page.getByText('消防安全模拟练习').click()
  await expect(page.getByRole('timer')).toBeVisible()
}

/**
 * Ticks all the options first and confirms once, as questions with several right answers need it.
 */
async function answer(page: Page, ...options: string[]): Promise<void> {
  for (const option of options) await page.getByText(option).click()
  await page.getByRole('button', { name: '确定' }).click()
}

/** The one on the screen, not its neighbours. */
const question = (page: Page): Locator => page.locator('.slide:not([inert])')
const sheet = (page: Page): Locator => page.getByRole('button', { name: /^答题卡/ })

/**
 * Returns when the dialog is confirmed, not when the answers have arrived. Callers wait for the
 * outcome they expect, which lets them also look at the time in between.
 */
async function handIn(page: Page): Promise<void> {
  await page.getByRole('banner').getByRole('button', { name: '交卷' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
}
