/*
 * Checks what a learner meets when a script that the app loads on demand comes late or not at all,
 * and how they get on from there. Several tests answer that script with 404 until the page fires
 * domcontentloaded, so what they expect afterwards has to come from a newly loaded document.
 * Others abort the request, cut the network or keep the request waiting. The interception has to
 * stand before the tap that asks for the script, and a wait for an event has to begin before the
 * action that causes it.
 */
import { expect, hold, openHome, received, tapUntil, test } from './learner'

test('a live room that does not arrive says so, and leaves a way back', async ({ page }) => {
  await openHome(page)
  // The files of an older version have gone: only a fresh page finds the new ones.
  let isOldPage = true
  // Moving between hash addresses keeps the document and fires no domcontentloaded. The visit to
  // the room below therefore still counts as the old page and gets the 404.
  page.on('domcontentloaded', () => (isOldPage = false))
  await page.route(/WebRtcRoom-.*\.js/, (route) =>
    isOldPage ? route.fulfill({ status: 404 }) : route.fallback(),
  )
  const room = '/#/activity/genseeQN/live-windows'
  await page.goto(room)
  const reload = page.getByRole('button', { name: '重新加载' })
  await expect(reload).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/#\/home$/)

  // The flag is still true here, so the room fails a second time. Its script gets through only
  // once the tap on the button has loaded a new document.
  await page.goto(room)
  await reload.click()
  await expect(page.getByText('新春橱窗陈列').first()).toBeVisible()
})

test('goods whose entry check has gone with an older version open on the second tap', async ({ page }) => {
  await page.goto('/#/integral-mall/index')
  const goods = page.getByRole('button', { name: /学堂保温杯/ }).first()
  await expect(goods).toBeVisible()
  // The flag is set up after the first load: that load's own domcontentloaded would otherwise turn
  // it false, and the 404 would not be given.
  let isOldPage = true
  page.on('domcontentloaded', () => (isOldPage = false))
  await page.route(/openGoods-.*\.js/, (route) =>
    isOldPage ? route.fulfill({ status: 404 }) : route.fallback(),
  )
  // Waiting begins before the tap, since the event could be over by the time the click returns.
  // The first tap has to load the page anew by itself; if it does not, the test fails at this
  // wait.
  const isFresh = page.waitForEvent('domcontentloaded')
  await goods.click()
  await isFresh
  await goods.click()
  await expect(page.getByRole('heading', { name: '学堂保温杯' })).toBeVisible()
})

test('a picture whose viewer has gone with an older version opens on the second tap', async ({ page }) => {
  await page.goto('/#/study/course/detail/customer-talk')
  await page.getByRole('tab', { name: '简介' }).click()
  const picture = page.getByRole('img', { name: '三楼疏散路线' })
  let isOldPage = true
  page.on('domcontentloaded', () => (isOldPage = false))
  await page.route(/photoGallery-.*\.js/, (route) =>
    isOldPage ? route.fulfill({ status: 404 }) : route.fallback(),
  )
  const isFresh = page.waitForEvent('domcontentloaded')
  await picture.click()
  await isFresh
  await page.getByRole('tab', { name: '简介' }).click()
  await picture.click()
  await expect(page.locator('.pswp')).toBeVisible()
})

test('a section whose player has gone with an older version opens all the same, counts, and leads back', async ({
  page,
}) => {
  const logs = (): Promise<unknown[]> => received(page, 'start-progress/customer-talk-1-2')
  // The first question starts the platform's record for this browser, so it has to come before the
  // course is opened. The one entry expected later is then this section's own start.
  expect(await logs()).toEqual([])
  await page.goto('/#/study/course/detail/customer-talk')
  const section = page.getByRole('button', { name: /门店服务标准/ })
  await expect(section).toBeVisible()
  let isOldPage = true
  page.on('domcontentloaded', () => (isOldPage = false))
  await page.route(/CourseUrl-.*\.js/, (route) =>
    isOldPage ? route.fulfill({ status: 404 }) : route.fallback(),
  )
  await section.click()
  await expect.poll(logs).toHaveLength(1)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(section).toBeVisible()
})

test('where the screen behind does not come, nobody is led past it', async ({ page, context }) => {
  await openHome(page)
  // Each address adds a step to the history: home, course, settings. The course is thus the screen
  // that the arrow should lead back to.
  for (const screen of ['/#/study/course/detail/customer-talk', '/#/profile/setting']) await page.goto(screen)
  await expect(page.getByRole('button', { name: '退出登录' })).toBeVisible()
  // It has forgotten the screens behind.
  await page.reload()
  const arrow = page.getByRole('button', { name: '返回', exact: true })
  await expect(arrow).toBeVisible()
  await context.setOffline(true)
  const isLost = page.waitForEvent('requestfailed', (request) => request.url().includes('CourseDetail'))
  await arrow.click()
  await isLost
  await expect(page.getByText('网络连接失败')).toBeVisible()
  await expect(page).toHaveURL(/profile\/setting/)
  await context.setOffline(false)
  // The first round waits 2 seconds for the course's tab and the next one 4, because patience
  // doubles before each use.
  await tapUntil(arrow, page.getByRole('tab', { name: '简介' }))
})

test('a screen that does not arrive draws nobody away who has gone on', async ({ page }) => {
  await page.goto('/#/home/profile')
  let fail = (): void => undefined
  const isHeld = new Promise<void>((resolve) => (fail = resolve))
  await page.route(/ProfileSettingIndex-.*\.js/, (route) => isHeld.then(() => route.abort()))
  await page.getByRole('button', { name: '设置' }).click()
  // The sign of it is in nobody's way, and goes with the wish.
  const sign = page.getByText('正在加载中...')
  await expect(sign).toBeVisible()
  await page.getByRole('navigation', { name: '主导航' }).getByText('首页').click()
  await expect(page).toHaveURL(/#\/home$/)
  await expect(sign).toBeHidden()
  const isNoticed = page.waitForEvent('console', (line) => /dynamically imported/.test(line.text()))
  fail()
  await isNoticed
  // Whoever would load the page anew asks this first.
  await page.evaluate(() => fetch(location.pathname, { cache: 'no-store' }))
  // This was true before the failure too, so it tells something only after the failure has been
  // noted and a later request answered.
  await expect(page).toHaveURL(/#\/home$/)
  await expect(page.getByRole('heading', { name: '设置' })).toBeHidden()
})

test('the scanner opens on the second tap, though its files have gone with an older version', async ({
  page,
}) => {
  await openHome(page)
  let isOldPage = true
  page.on('domcontentloaded', () => (isOldPage = false))
  await page.route(/webAnswers-.*\.js/, (route) =>
    isOldPage ? route.fulfill({ status: 404 }) : route.fallback(),
  )
  const scan = page.getByRole('button', { name: '扫一扫' })
  const isFresh = page.waitForEvent('domcontentloaded')
  await scan.click()
  await isFresh
  await scan.click()
  await expect(page.getByText('这里不能扫码，请用手机相机扫描')).toBeVisible()
})

test('a discussion that does not arrive comes by itself once the network is back', async ({
  page,
  context,
}) => {
  await page.route(/CComment-.*\.js/, (route) => route.abort())
  await page.goto('/#/study/course/detail/fire-safety')
  await page.getByRole('tab', { name: '讨论区' }).click()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()

  // The script could come again from here on, but no tap asks for it: going offline and back is
  // what has to make the discussion try once more.
  await page.unroute(/CComment-.*\.js/)
  await context.setOffline(true)
  await expect(page.getByRole('main').getByText('暂无网络')).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByText(/共 \d+\+? 条讨论/)).toBeVisible()
})

test('a score that cannot be given yet can be put off, or asked for again', async ({ page }) => {
  await page.route(/CScore-.*\.js/, (route) => route.abort())
  // In a class, the course counts as begun.
  await page.goto('/#/study/course/detail/fire-safety/5')
  await page.getByRole('tab', { name: '简介' }).click()
  const score = page.getByRole('button', { name: '评分' })
  const reload = page.getByRole('button', { name: '重新加载' })
  await score.click()
  await expect(reload).toBeVisible()
  // The step back takes away only the failed score: the course stays, and its button can be tapped
  // again.
  await page.goBack()
  await expect(reload).toBeHidden()
  await score.click()
  await page.unroute(/CScore-.*\.js/)
  await reload.click()
  await expect(page.getByText('欢迎对学习内容进行评分')).toBeVisible()
})

test('while other subjects are still on their way, a tap and the way back lead to them all the same', async ({
  page,
}) => {
  await page.goto('/#/study/course/index')
  const courses = page.getByRole('heading', { name: '课程' })
  await expect(courses).toBeVisible()
  await openHome(page)

  const subjects = await hold(page, '**/assets/routes-*.js')
  await page.reload()
  await subjects.isAsked
  await page.goBack()
  subjects.release()
  await expect(courses).toBeVisible()
  await page.goForward()
  await expect(page).toHaveURL(/#\/home$/)

  // A released hold lets later requests straight through, so the second reload needs a new one.
  // Playwright asks the handler added last first.
  const again = await hold(page, '**/assets/routes-*.js')
  await page.reload()
  await again.isAsked
  await page.getByRole('button', { name: '消息' }).click()
  again.release()
  await expect(page).toHaveURL(/#\/message/)
  // The tap added its step although the subjects were missing: from the messages, one step back is
  // home and two are the courses.
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  await page.goBack()
  await expect(courses).toBeVisible()
})
