/*
 * Follows messages from the badge on the home screen through the list to what they lead to, and
 * checks that what is read or deleted stays so when the platform is slow or the network fails. The
 * helpers at the top find the way back, the number on a kind of message, and pull the list down
 * with made-up touches. Notices are created by commands to the platform, and their ids are built
 * from the learner's account and a number. Checks that something is gone often wait first for a
 * sign that the screen is there.
 */
import type { Locator, Page } from '@playwright/test'
import {
  expect,
  flickerNetwork,
  hold,
  openHome,
  putAside,
  signInPhone,
  tapUntil,
  test,
  trouble,
} from './learner'

const wayBack = (page: Page): Locator => page.getByRole('button', { name: '返回' })
const back = (page: Page): Promise<void> => wayBack(page).click()
const count = (page: Page, name: string) => page.getByRole('button', { name }).getByLabel(/条待处理/)

/** Pulls the list down with a finger, and waits for its first page. */
async function pullDown(page: Page): Promise<void> {
  // Begins to listen before the gesture, since the new first page may be asked for as soon as the
  // finger lifts.
  const reloaded = page.waitForResponse(/message-notice\?page=1&/)
  await page.locator('.area').evaluate(async (area) => {
    area.scrollTop = 0
    // The list listens to fingers once it has drawn itself at its top.
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
    const touch = (y: number): Touch => new Touch({ identifier: 1, target: area, clientX: 100, clientY: y })
    // The events bubble, so a listener further up hears them too, and they are cancelable, so the
    // list may keep the browser from scrolling.
    const tell = (type: string, touches: Touch[]): boolean =>
      area.dispatchEvent(new TouchEvent(type, { touches, cancelable: true, bubbles: true }))
    // One finger goes from 100 to 500, a pull of 400 pixels. At the end no touches are left, as
    // the finger is off the glass.
    tell('touchstart', [touch(100)])
    tell('touchmove', [touch(200)])
    tell('touchmove', [touch(500)])
    tell('touchend', [])
  })
  await reloaded
}

test('a notice leads to its course; on the way back it is read, however slow the platform hears of it', async ({
  page,
}) => {
  await openHome(page)
  await page.getByRole('button', { name: '消息，有未读' }).click()
  await expect(count(page, '通知')).toHaveText('5')
  await trouble(page, { path: 'markRead', delay: 1000 })

  await page.getByRole('button', { name: '通知' }).click()
  const first = page.getByRole('listitem').first()
  await expect(first.getByLabel('未读')).toBeVisible()
  await first.getByText('查看详情').click()
  await expect(page.getByRole('heading', { name: /新增一章/ })).toBeVisible()
  await back(page)
  // The platform is told with a second's delay, so a list read meanwhile may still call the notice
  // unread. The screen has to go by what was opened here.
  await expect(first.getByLabel('未读')).toBeHidden()
  await tapUntil(wayBack(page), count(page, '通知'))
  await expect(count(page, '通知')).toHaveText('4')

  await page.getByRole('button', { name: '通知' }).click()
  await first.getByText('查看详情').click()
  await page.getByRole('button', { name: '进入详情' }).click()
  await expect(page).toHaveURL(/study\/course\/detail\/fire-safety/)
})

test('from the home of a business unit, messages and points mall lead back to it', async ({ page }) => {
  await page.goto('/#/business-home?id=business-stores')
  await page.getByRole('button', { name: '消息，有未读' }).click()
  await expect(count(page, '通知')).toHaveText('5')
  await back(page)
  await expect(page).toHaveURL(/#\/business-home/)
  // Changes the hash in the running app, so what it knows of the way here is kept, and the step
  // back can lead to the business unit.
  await page.evaluate(() => (location.hash = '/integral-mall/index'))
  await expect(page.getByRole('button', { name: '分类' })).toBeVisible()
  await back(page)
  await expect(page).toHaveURL(/#\/business-home/)
})

test('a notice that comes while the phone is put aside counts once it is taken up', async ({
  page,
  learner,
}) => {
  await page.goto('/#/message')
  await expect(count(page, '通知')).toHaveText('5')
  await page.request.post('/demo-backend/commands/sendNotice', { data: { account: learner } })
  // The notice was sent past the page. Coming back to the front is what has to make it count
  // again, from 5 to 6.
  await putAside(page)
  await expect(count(page, '通知')).toHaveText('6')
})

test('a double tap on the way back is one step, also where the screen behind is there at once', async ({
  page,
}) => {
  // Has to come before the app loads, so that its timers and times run on this clock from the
  // start.
  await page.clock.install()
  await openHome(page)
  await page.getByRole('button', { name: '消息，有未读' }).click()
  const notices = page.getByRole('button', { name: '通知' })
  await notices.click()
  await expect(page).toHaveURL(/#\/notice$/)
  await expect(page.getByRole('listitem').first()).toBeVisible()

  // From here on, no time passes between two taps.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000))
  await back(page)
  await expect(notices).toBeVisible()
  // Falls on the same instant as the tap before it and must do nothing. If it counted, the page
  // would be at home already and the next tap would find no 通知.
  await back(page)
  // Whoever has gone on meanwhile means it.
  await notices.click()
  await expect(page).toHaveURL(/#\/notice$/)
  await expect(page.getByRole('listitem').first()).toBeVisible()
  // The clock still stands, yet this step counts, because a screen was opened since the last one.
  // Time alone can't be what tells a double tap.
  await back(page)
  await expect(notices).toBeVisible()
  // After 300 milliseconds a tap on the way back is a new one, even with nothing opened in
  // between.
  await page.clock.runFor(300)
  await back(page)
  await expect(page).toHaveURL(/#\/home$/)
})

test('whoever opens a message again in a tunnel sees its picture once the network is back', async ({
  page,
  learner,
}) => {
  // The first request for the picture is left hanging, just once, so a later one can succeed.
  await trouble(page, { path: 'escape-map', holds: true, times: 1 })
  await page.goto('/#/notice')
  await expect(page.getByText('系统维护通知')).toBeVisible()
  const picture = page.locator('.rich-text img')
  const open = async (): Promise<void> => {
    await page.evaluate(
      (id) => (location.hash = `/message/details/${encodeURIComponent(id)}`),
      `notice-${learner}-1`,
    )
    await expect(picture).toBeAttached()
  }
  await open()
  await page.goBack()
  await expect(picture).not.toBeAttached()
  // The second visit puts a new image element in place while the first request may still hang. The
  // picture has to recover there, not just where it was first asked for.
  await open()

  await flickerNetwork(page)
  // An image has a natural width of 0 until its data has been read, so being attached proves
  // nothing about being seen.
  await expect(picture).not.toHaveJSProperty('naturalWidth', 0)
})

for (const isClosed of [false, true]) {
  const where = isClosed ? 'in its text, where it was closed again' : 'as large as it stands'
  test(`a half-drawn picture that was enlarged in a tunnel comes whole ${where}`, async ({
    page,
    learner,
  }) => {
    await trouble(page, { path: 'escape-map', holds: 'half', times: 1 })
    await page.goto(`/#/message/details/${encodeURIComponent(`notice-${learner}-1`)}`)
    // The enlarged view also draws a placeholder, which is left out so that large means the real
    // picture.
    const [small, large] = [
      page.locator('.rich-text img'),
      page.locator('.pswp__img:not(.pswp__img--placeholder)'),
    ]
    // Half a picture already knows its width. That is why the check at the end asks for complete
    // as well; the width alone would pass from the start.
    await expect(small).not.toHaveJSProperty('naturalWidth', 0)
    await tapUntil(small, large)
    // The step back closes the enlarged picture and leaves the message open, so the small one is
    // the one to come whole.
    if (isClosed) await page.goBack()
    if (isClosed) await expect(large).not.toBeAttached()

    await flickerNetwork(page)
    const picture = isClosed ? small : large
    await expect
      .poll(() => picture.evaluate((shown: HTMLImageElement) => shown.complete && shown.naturalWidth > 0))
      .toBe(true)
  })
}

test('notices lead to every kind of thing', async ({ page, learner }) => {
  const places = [
    /study\/course\/detail\/fire-safety/,
    /activity\/genseeQN\/live-service/,
    /activity\/basic\/exam\/exam-safety/,
    /activity\/research\/survey-first-week\/0/,
    /study\/subject\/detail\/subject-newcomer/,
    /knowledge\/detail\/knowledge-phrases/,
    /classdetails\/class-lead/,
    /qDetails\/[\w-]+\/5/,
    /integral-mall\/detail\/goods-cup/,
  ]
  // The places stand in the order of the notices, whose numbers begin at 1: index 0 belongs to the
  // id that ends in -1. A new place has to go in at its notice's position.
  for (const [index, place] of places.entries()) {
    await page.goto(`/#/message/details/${encodeURIComponent(`notice-${learner}-${index + 1}`)}`)
    await page.getByRole('button', { name: '进入详情' }).click()
    await expect(page).toHaveURL(place)
  }
  await page.goto('/#/notice')
  // Waits for the list, as one that is still empty has no unread notices either.
  await expect(page.getByText('新增一章')).toBeVisible()
  await expect(page.getByLabel('未读')).toHaveCount(0)
})

test('what waits for a teacher leads there from their notices, and no learner hears of it', async ({
  page,
  learner,
  browser,
}) => {
  // A context of its own keeps the teacher's login apart from the learner's, so both can be signed
  // in at once.
  const phone = await browser.newContext()
  await signInPhone(phone, learner.replace('learner', 'teacher'))
  const desk = await phone.newPage()
  const notice = (on: Page, name: RegExp): Locator => on.getByRole('listitem').filter({ hasText: name })
  for (const [name, place] of [
    [/林晓雯：门店主管竞聘笔试/, new RegExp(`exam-markpaper/exam-to-mark-${encodeURIComponent(learner)}-1`)],
    [/许嘉禾申请学习/, /profile\/myApproval\/detail\/process-1\?flag=message$/],
  ] as const) {
    await desk.goto('/#/notice')
    await notice(desk, name).getByText('查看详情').click()
    await desk.getByRole('button', { name: '进入详情' }).click()
    await expect(desk).toHaveURL(place)
  }
  await page.goto('/#/notice')
  // The learner's list must be there before it can show that nothing for teachers is in it.
  await expect(notice(page, /系统维护通知/)).toBeVisible()
  await expect(notice(page, /评阅|审批/)).toHaveCount(0)
})

test('many are deleted at once, and only those that stand on the screen', async ({ page, learner }) => {
  // Each stands there twice, as subject and as text.
  const notice = (number: number) => page.getByText(`今日提醒 ${number}。`).first()
  // Counts down, so number 1 is sent last. The loop ends at 0, which is false.
  for (let number = 12; number; number -= 1) {
    // The full stop closes the number, so looking for 1 doesn't also find 11.
    const data = { account: learner, subject: `今日提醒 ${number}。` }
    await page.request.post('/demo-backend/commands/sendNotice', { data })
  }
  await page.goto('/#/notice')
  await page.getByRole('button', { name: '编辑' }).click()
  for (const name of [/新增一章/, /考试提醒/]) await page.getByRole('checkbox', { name }).click()
  await expect(page.getByRole('button', { name: '删除(2)' })).toBeVisible()

  // Only the first page stands after a reload.
  await pullDown(page)
  // The two chosen notices are no longer on the screen, so they must not stay chosen: a deletion
  // would take what nobody sees.
  await expect(page.getByRole('button', { name: '删除', exact: true })).toBeDisabled()
  await trouble(page, { path: 'removeAll', cut: 'answer', times: 1 })
  await page.getByRole('checkbox', { name: '今日提醒 2。' }).click()
  await page.getByRole('button', { name: '删除(1)' }).click()
  await expect(notice(2)).toBeHidden()
  for (const name of ['今日提醒 1。', '今日提醒 3。']) await page.getByRole('checkbox', { name }).click()
  const deletion = page.waitForRequest(/removeAll/)
  // Holds the new reading of the list, so the deleted notices have to leave the screen without it.
  const reading = await hold(page, /message-notice\?page=1&/)
  await page.getByRole('button', { name: '删除(2)' }).click()
  // Two ids of 36 characters, joined by a comma. The notices chosen before the reload would make
  // the text longer and fail the match.
  expect(new URL((await deletion).url()).searchParams.get('ids')).toMatch(/^[\w-]{36},[\w-]{36}$/)
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(notice(1)).toBeHidden()
  await expect(page.getByRole('checkbox')).toHaveCount(0)

  // The next ones don't wait until the list is read anew.
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByRole('checkbox', { name: '今日提醒 5。' }).click()
  await page.getByRole('button', { name: '删除(1)' }).click()
  await expect(notice(5)).toBeHidden()
  reading.release()
})

test('whoever chooses all and marks them read has read all, also those further down', async ({
  page,
  learner,
}) => {
  // These 40 and the 5 that a learner begins with make the 45 expected below.
  for (let number = 40; number; number -= 1) {
    const data = { account: learner, subject: `今日提醒 ${number}。` }
    await page.request.post('/demo-backend/commands/sendNotice', { data })
  }
  await page.goto('/#/message')
  await expect(count(page, '通知')).toHaveText('45')
  const nextPage = await hold(page, /message-notice\?page=2&/)
  await page.getByRole('button', { name: '通知' }).click()
  await page.getByRole('button', { name: '编辑' }).click()
  // Tapped while the second page is still on its way. Rows that come in afterwards have to arrive
  // chosen, which the eleventh one shows.
  await page.getByRole('button', { name: '全选' }).click()
  nextPage.release()
  await expect(page.getByRole('checkbox').nth(10)).toBeChecked()
  await page.getByRole('button', { name: /^标为已读/ }).click()
  await expect(page.getByText('设置成功')).toBeVisible()
  await back(page)
  // The badge is also absent while the screen is still changing, so its button is awaited first.
  await expect(page.getByRole('button', { name: '通知' })).toBeVisible()
  await expect(count(page, '通知')).toBeHidden()
})

test('a notice that cannot be opened leads back, but nobody who has gone on', async ({ page }) => {
  await page.goto('/#/message')
  await page.getByRole('button', { name: '通知' }).click()
  await trouble(page, { path: 'message-notice/notice', status: 500 })
  await page.getByText('查看详情').first().click()
  await expect(page.getByText('获取新闻详情失败')).toBeVisible()
  await expect(page).toHaveURL(/#\/notice/)

  // The failure set above has no limit, so this held answer is a failure too.
  const answer = await hold(page, /message-notice\/notice/)
  await page.getByText('查看详情').first().click()
  await answer.isAsked
  await back(page)
  await expect(page).toHaveURL(/#\/notice/)
  // The learner has already gone back by themselves. If the failure led back once more, it would
  // take them from the list to the messages.
  await answer.arrive()
  await expect(page).toHaveURL(/#\/notice/)
})

test('a mention is read when its question is opened', async ({ page }) => {
  await page.goto('/#/my')
  const answer = page.getByRole('listitem').filter({ hasText: '讨论了你' }).first()
  await expect(answer.getByLabel('未读')).toBeVisible()
  await answer.getByRole('button', { name: '查看详情' }).click()
  await expect(page).toHaveURL(/qDetails\/question-2\/1/)
  await page.goBack()
  // The list has to be drawn again first; a mention that isn't there has no unread mark either.
  await expect(answer).toBeVisible()
  await expect(answer.getByLabel('未读')).toBeHidden()
})
