/*
 * Checks how screens, the layers above them and the browser's history work together: what a step
 * back closes, where the focus goes, what is found again, and when the page is loaded anew. The
 * tests sign in by themselves and then move by taps, by a new hash or by a full load. The choice
 * matters, because a new hash keeps the running app with everything a test has put into its
 * window, while a full load drops it. Several tests hold an answer back to look at the state
 * before it arrives.
 */
import type { Page } from '@playwright/test'
import { expect, hold, putAside, received, signIn, tapUntil, trouble, visitorTest as test } from './learner'

/**
 * Needs the home page to be open, and looks for the button only there. It returns once the address
 * has changed, so a step back right after it has a list to leave.
 */
async function openCourses(page: Page): Promise<void> {
  await page.locator('.home-page').getByRole('button', { name: '课程', exact: true }).click()
  await expect(page).toHaveURL(/course\/index/)
}

async function openDescription(page: Page, account: string): Promise<void> {
  await signIn(page, account)
  await openCourses(page)
  await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
  await page.getByRole('tab', { name: '简介' }).click()
}

test('back closes what lies on top, and only then the screen', async ({ page, learner }) => {
  await openDescription(page, learner)
  await page.getByRole('img', { name: '三楼疏散路线' }).click()
  const picture = page.locator('.pswp')
  await expect(picture).toBeVisible()

  await page.goBack()
  // The picture takes a history step of its own: the first step back removes it and leaves the
  // text standing, and the second one leads to the list.
  await expect(picture).toHaveCount(0)
  await expect(page.getByText('真实对话')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/course\/index/)

  await page.getByRole('button', { name: '课程归属' }).click()
  const choice = page.getByRole('button', { name: '其他公司' })
  await expect(choice).toBeVisible()
  await page.goBack()
  await expect(choice).toBeHidden()
  await expect(page).toHaveURL(/course\/index/)
})

// The height follows the width of 375. The formula of 300 by 120 becomes 375 by 150, and a top
// edge at 331 centres it on a screen 812 high, as (812 - 150) / 2 = 331. The long picture becomes
// about 3472 high, far more than fits, and so begins at the top.
for (const { kind, size, shown } of [
  { kind: 'long picture', size: 'width="1080" height="10000"', shown: { x: 0, y: 0 } },
  { kind: 'small formula', size: 'width="300" height="120"', shown: { x: 0, y: 331 } },
])
  test(`a ${kind} opens as wide as the screen`, async ({ page, learner }) => {
    const body = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><rect width="9" height="9"/></svg>`
    // Answers the request for the picture with a drawing of the wanted size. It must be in place
    // before the course opens and asks for it.
    await page.route(/floor\.jpg/, (route) => route.fulfill({ contentType: 'image/svg+xml', body }))
    await openDescription(page, learner)
    await page.getByRole('img', { name: '三楼疏散路线' }).click({ position: { x: 50, y: 50 } })
    // Polled, since the picture may still be moving into place when it is first measured.
    await expect
      .poll(() => page.locator('.pswp__img').last().boundingBox())
      .toMatchObject({ ...shown, width: 375 })
  })

test('on a screen that a link has opened, back closes what lies on top, too', async ({ page, learner }) => {
  await signIn(page, learner)
  // A second tab of the same context shares cookies and local storage, and so the session, but its
  // history begins with the link: there is no home page behind it.
  const link = await page.context().newPage()
  await link.goto('/#/study/course/index')
  await link.getByRole('button', { name: '课程归属' }).click()
  const choice = link.getByRole('button', { name: '其他公司' })
  await expect(choice).toBeVisible()
  await link.goBack()
  await expect(choice).toBeHidden()
  await expect(link).toHaveURL(/course\/index/)
  await link.getByRole('button', { name: '消防安全入门' }).click()
  await expect(link).toHaveURL(/course\/detail/)
  await link.goBack()
  await expect(link.getByRole('button', { name: '消防安全入门' })).toBeVisible()

  // The same tab goes on with another link.
  await link.getByRole('button', { name: '课程归属' }).click()
  // This time Escape closes the choice and not a step back. What the choice has left in the
  // history must not disturb the steps after it.
  await link.keyboard.press('Escape')
  await expect(choice).toBeHidden()
  await link.evaluate(() => (location.hash = '#/study/subject/index'))
  await link.getByRole('listitem').getByRole('button', { name: '新员工三十天' }).click()
  await expect(link).toHaveURL(/subject\/detail/)
  await link.goBack()
  await expect(link).toHaveURL(/subject\/index/)
})

test('an address that is typed into the open app is a step of its own, and back asks before it ends a play', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  // Only the hash changes, so the app goes on running and the home page stays one step behind.
  await page.evaluate(() => (location.hash = '#/gameQuestion/game-safety/0/1'))
  await expect(page.getByRole('heading', { name: '第1题' })).toBeVisible()
  // The step back must first bring up the question; the home page comes only when it is confirmed.
  await page.goBack()
  await page
    .getByRole('dialog', { name: /确定放弃答题吗/ })
    .getByRole('button', { name: '确定' })
    .click()
  await expect(page).toHaveURL(/#\/home$/)
})

test('an address that is typed while a step back is under way opens, and stays', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  await page.evaluate(() => (location.hash = '#/profile/setting'))
  await page.getByRole('button', { name: '关于我们' }).click()
  const about = page.getByRole('heading', { name: '关于我们' })
  await expect(about).toBeVisible()
  // The files of the screen behind take a moment then.
  await page.reload()
  await expect(about).toBeVisible()
  // The listener runs once, during the step back, and sets another address while the app is still
  // dealing with the first. The new address must win, and the settings must be the step behind it.
  await page.evaluate(() =>
    addEventListener('popstate', () => (location.hash = '#/feedBack'), { once: true }),
  )
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('0/300')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
})

test('a message stands over the picture of a course, and leaves it open', async ({ page, learner }) => {
  await signIn(page, learner)
  await page.goto('/?phone=android#/study/course/photodetails?src=/route.png')
  const picture = page.locator('.pswp--open')
  await expect(picture).toBeVisible()
  await page.evaluate(() => window.demoPhone!.fireNotification({ text: '考试改到三点' }))
  const message = page.getByRole('dialog').filter({ hasText: '考试改到三点' })
  await message.getByRole('button', { name: '取消' }).click()
  await expect(message).toBeHidden()
  // Turning the message down may take away the top layer only; the class shows that the picture
  // below has stayed open.
  await expect(picture).toBeVisible()
})

test('back turns a message down, and leaves the menu below it open', async ({ page, learner }) => {
  await signIn(page, learner)
  await page.goto('/?phone=android#/home')
  await openCourses(page)
  await page.getByRole('button', { name: '消防安全入门' }).click()
  await page.getByRole('tab', { name: '讨论区' }).click()
  await page.getByRole('button', { name: '更多操作' }).first().click()
  const menu = page.getByRole('button', { name: '举报' })
  await expect(menu).toBeVisible()
  await page.evaluate(() => window.demoPhone!.fireNotification({ text: '考试改到三点' }))
  const message = page.getByRole('dialog').filter({ hasText: '考试改到三点' })
  await expect(message).toBeVisible()

  // Two layers are open now, the menu and the message above it. One step back may take only the
  // upper one.
  await page.goBack()
  await expect(message).toBeHidden()
  // Being visible is not enough: the menu must still work after the message has gone. Its tap
  // leads to the choices, and the next step back closes those without leaving the course.
  await menu.click()
  await expect(page.getByRole('radio').first()).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('radio').first()).toBeHidden()
  await expect(page).toHaveURL(/course\/detail/)
})

test('with a keyboard, a sheet keeps the focus until Escape closes it', async ({ page, learner }) => {
  await signIn(page, learner)
  await page.goto('/#/study/course/detail/check-handbook')
  const rules = page.getByRole('button', { name: '完成规则' })
  // Opened with Enter, so the button has the focus at that moment and can be given it back when
  // the sheet closes.
  await rules.press('Enter')
  const sheet = page.getByRole('dialog', { name: '学习规则' })
  await expect(sheet).toBeFocused()
  // Going backwards from the sheet itself would lead to what lies before it in the page. The focus
  // must stay inside.
  await page.keyboard.press('Shift+Tab')
  await expect(sheet).toBeFocused()

  await page.keyboard.press('Escape')
  await expect(sheet).toBeHidden()
  await expect(rules).toBeFocused()
  await expect(page).toHaveURL(/check-handbook/)
})

test('keyboards and screen readers go along: into a new screen, a late sheet, a question, and back', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  const course = page.getByRole('button', { name: /消防安全入门/ }).first()
  await course.press('Enter')
  // The focus goes to the title of the new screen, so that a screen reader begins there and not at
  // a button that is no longer shown.
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()

  const share = page.getByRole('button', { name: '分享', exact: true })
  await share.press('Enter')
  await expect(page.getByRole('dialog', { name: '分享' })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(share).toBeFocused()
  await page.goBack()
  // The step back must return the focus to the very course that was opened, and not to the top of
  // the page.
  await expect(course).toBeFocused()

  await page.goto('/#/profile/setting')
  const signOut = page.getByRole('button', { name: '退出登录' })
  await signOut.press('Enter')
  await expect(page.getByRole('dialog', { name: /确定退出吗/ })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(signOut).toBeFocused()
})

/** Notes each screen that the app moves in. `told`: what the browser says of a swipe; older iPhones say nothing. */
async function noteMoves(page: Page, told?: boolean): Promise<() => Promise<unknown>> {
  // Wraps the browser's own animate: each call notes the current hash and is then passed on with
  // the same element and arguments, so movements run as usual. Call it after signing in, since a
  // full page load drops both the wrapper and the list.
  await page.evaluate((told) => {
    const { animate } = Element.prototype
    const moves: unknown[] = []
    const noteMove = function (this: Element, ...given: Parameters<Element['animate']>): Animation {
      moves.push(location.hash)
      return animate.apply(this, given)
    }
    Object.assign(Element.prototype, { animate: noteMove })
    // Every popstate event reads this value from the prototype. With told left out, the getter
    // gives undefined, just as in a browser that does not know the property.
    Object.defineProperty(PopStateEvent.prototype, 'hasUAVisualTransition', { get: () => told })
    Object.assign(window, { moves })
  }, told)
  // Hands back a reader and not a snapshot, so that a test can poll until the expected moves are
  // there.
  return () => page.evaluate('moves')
}

test('a screen that the browser has moved in after a swipe does not move again', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  const moves = await noteMoves(page, true)
  await openCourses(page)
  await page.goBack()
  await openCourses(page)
  // Two taps forward give two entries. The step back between them must add none, because the
  // browser says it has shown that movement itself.
  await expect.poll(moves).toEqual(['#/study/course/index', '#/study/course/index'])
})

test.describe('on an older iPhone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 15_0 like Mac OS X) AppleWebKit/605.1.15' })

  test('after a swipe that only closes a sheet, the next screen moves in', async ({ page, learner }) => {
    await signIn(page, learner)
    const moves = await noteMoves(page)
    await openCourses(page)
    await page.getByRole('button', { name: '课程归属' }).click()
    const choice = page.getByRole('button', { name: '其他公司' })
    await expect(choice).toBeVisible()
    // This step back closes the sheet and changes no screen. If the app still took it for a swipe
    // between screens afterwards, the course opened next would appear without its movement.
    await page.goBack()
    await expect(choice).toBeHidden()
    await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
    await expect.poll(moves).toEqual(['#/study/course/index', expect.stringContaining('/course/detail/')])
  })
})

test('a link in a text opens inside the app, and back leads to the text', async ({ page, learner }) => {
  await openDescription(page, learner)
  await page.getByRole('link', { name: '消防安全入门' }).click()
  await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '听懂顾客，说清方案' })).toBeVisible()
})

test('a screen is found again as it was left, and begins anew with each visit', async ({ page, learner }) => {
  await signIn(page, learner)
  const filter = page.getByRole('button', { name: '好评', exact: true }).first()
  await openCourses(page)
  // The button bears the name of the order in use. Once 好评 is chosen it is found under that name,
  // which is how the test later sees whether the choice has been kept.
  await page.getByRole('button', { name: '最新', exact: true }).click()
  await page.getByRole('button', { name: '好评', exact: true }).click()
  await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
  await expect(page).toHaveURL(/course\/detail/)
  await page.goBack()
  await expect(filter).toBeVisible()

  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  await openCourses(page)
  // The list must be there before the old choice is looked for in vain; an empty screen would pass
  // that check, too.
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
  await expect(filter).toHaveCount(0)
})

test('without a network, a tap on a course says so, also right after the start', async ({
  page,
  learner,
  context,
}) => {
  await signIn(page, learner)
  const message = page.getByText('网络连接失败')
  const course = page.getByRole('button', { name: /消防安全入门/ }).first()
  await expect(course).toBeVisible()
  // The network goes only after the course has been seen, so the tap itself is what fails and not
  // the loading of the home page.
  await context.setOffline(true)
  await course.click()
  await expect(message.first()).toBeVisible()

  // Not even the kit's file has come.
  await context.setOffline(false)
  // With this file blocked, the message has to appear without it. The network is back for the
  // reload and goes again before the tap, so the start itself succeeds.
  await page.route('**/assets/dialog-*', (route) => route.abort())
  await page.reload()
  await expect(course).toBeVisible()
  await context.setOffline(true)
  await course.click()
  await expect(message).toBeVisible()
})

test('the loading mask leaves the way back open, and goes while there is no network', async ({
  page,
  learner,
  context,
}) => {
  await signIn(page, learner)
  await openCourses(page)
  // The answer about the course is held, which keeps the loading mask up for as long as the checks
  // below need it.
  const answer = await hold(page, /course-front\/info/)
  await page.getByRole('button', { name: '消防安全入门' }).click()
  await answer.isAsked
  const mask = page.getByText('正在加载中')
  await expect(mask).toBeVisible()
  await context.setOffline(true)
  await expect(mask).toBeHidden()
  await context.setOffline(false)
  // The held request is still waiting when the network returns, so the mask must come back as
  // well.
  await expect(mask).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  // The course has not opened yet, as its answer is still held. Back therefore leaves the list and
  // leads home, and does not lead from the course to the list.
  await expect(page).toHaveURL(/#\/home$/)
  await expect(mask).toBeHidden()
})

test('a message that came before the sign-in is read after it, whatever opens below', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  // Leaves the running app, so that the next line starts it from nothing with the session already
  // ended.
  await page.goto('about:blank')
  await page.goto('/?phone=ios#/study/course/index')
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  const message = page.getByRole('dialog').filter({ hasText: '明早九点开会' })
  await page.waitForFunction(() => !!window.demoPhone)
  await page.evaluate(() => {
    // The message arrives while the sign-in form is filled in but not yet sent. It has to be kept
    // through the sign-in and the change of screen, and shown above the list.
    const detail = { aps: { alert: '明早九点开会' } }
    document.dispatchEvent(new CustomEvent('jpush.openNotification', { detail }))
  })
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
  await expect(message).toBeVisible()

  await page.goBack()
  await expect(message).toBeHidden()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
})

test('whoever comes back after hours gets a fresh page, but not while they read or under their finger', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  const isFormerPage = (): Promise<boolean> => page.evaluate(() => 'isFormerPage' in window)
  // The mark lives as long as the page does: once it is missing, the page has been loaded anew.
  await page.evaluate(() => Object.assign(window, { isFormerPage: true }))
  const ownAddress = (url: URL): boolean => url.pathname === '/'
  // Each round puts the app aside for seven hours and holds the request for its own address. Then
  // four seconds go by on the clock in one round, and another screen is opened in the other. Both
  // times the answer comes too late to replace the page, and the mark must still be there.
  for (const goOn of [() => page.clock.fastForward('00:04'), () => openCourses(page)]) {
    const { isAsked, release } = await hold(page, ownAddress)
    const answer = page.waitForResponse((response) => ownAddress(new URL(response.url())))
    await putAside(page, '07:00:00')
    await isAsked
    await goOn()
    release()
    await answer
    // One more round trip gives the page time to act on the answer. Without it, the check could
    // come before a wrong reload.
    await page.evaluate(() => fetch('/custom/config.json'))
    expect(await isFormerPage()).toBe(true)
  }

  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  // It is still due, but not after a look into another app.
  let isAsked = false
  // Once true, the value stays true, so a single request for the page's own address at any time
  // from here on is noticed.
  page.on('request', (request) => (isAsked ||= ownAddress(new URL(request.url()))))
  // Ten seconds away are too short even for asking, while the eleven minutes further down must
  // lead to a fresh page.
  await putAside(page, '00:10')
  await page.evaluate(() => fetch('/custom/config.json'))
  expect(isAsked).toBe(false)
  // On a slow machine, it may come too late: then the next time will do.
  await expect(async () => {
    await putAside(page, '00:11:00')
    await expect.poll(isFormerPage, { timeout: 3000 }).toBe(false)
  }).toPass()
  await expect(page).toHaveURL(/#\/home$/)
})

test('only the page in the open tab may take the menu away', async ({ page, learner, baseURL }) => {
  await signIn(page, learner)
  const menu = page.getByRole('navigation', { name: '主导航' })
  // Runs first in the page itself and then inside the frame. The message goes to the top window
  // both times and reads the same; only its sender differs, and that must decide.
  const hideMenu = (): void => window.top!.postMessage({ pageStatus: 'detailPage' }, '*')
  const address = encodeURIComponent(`${baseURL}/app/pages/service-standard`)
  await page.evaluate((address) => void (location.hash = `#/home/discovery?address=${address}`), address)
  // The heading shows that the frame has loaded, so that it can be reached as the first child
  // frame below.
  await expect(page.frameLocator('iframe').getByRole('heading').first()).toBeVisible()
  await page.evaluate(hideMenu)
  await expect(menu).toBeVisible()

  await page.mainFrame().childFrames()[0]!.evaluate(hideMenu)
  await expect(menu).toBeHidden()
  await page.goBack()
  await expect(menu).toBeVisible()
})

test('the star shows before the answer is there, a double tap collects once, and a refusal takes it back', async ({
  page,
  learner,
}) => {
  await signIn(page, learner)
  await page.goto('/#/study/course/detail/fire-safety')
  const star = page.getByRole('button', { name: '收藏', exact: true })
  const collected = page.getByRole('button', { name: '已收藏' })
  await expect(star).toBeVisible()
  const path = '/system/collect'
  // Only the removal fails; collecting goes through. The refusal at the end of the test therefore
  // concerns the second half alone.
  await trouble(page, { path, method: 'DELETE', status: 500 })
  // Collecting uses the path itself, while removing adds something behind a further slash. This
  // hold and the one below can thus each stop one of the two.
  const { release } = await hold(page, (url) => url.pathname.endsWith(path))
  await star.dblclick()
  await expect(collected).toBeVisible()
  release()
  await expect(page.getByText('收藏成功')).toBeVisible()
  // Counts what was received and not what is shown: two quick taps must have led to one POST.
  const sent = await received(page, path)
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(1)

  const removal = await hold(page, /system\/collect\/./)
  // While the removal is held, the star already shows as not collected. Its failure must then turn
  // it back.
  await tapUntil(collected, star)
  removal.release()
  await expect(collected).toBeVisible()
})

test('slides that turn by themselves stop when their screen goes', async ({ page, learner }) => {
  await signIn(page, learner)
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('button', { name: '退出登录' })).toBeVisible()
  // Replaces both timer functions by ones that keep the running clocks in a set. This happens
  // after the settings have appeared and before the slides open, so clocks begun earlier do not
  // count.
  await page.evaluate(() => {
    const clocks = new Set<number>()
    // The browser's functions are taken out first, because the wrappers call them after the names
    // on window have been given to the wrappers.
    const { setInterval: begin, clearInterval: end } = window
    const setInterval = (task: () => void, pause: number): number => {
      const clock = begin(task, pause)
      clocks.add(clock)
      return clock
    }
    const clearInterval = (clock: number): void => {
      clocks.delete(clock)
      end(clock)
    }
    Object.assign(window, { clocks, setInterval, clearInterval })
  })
  const clocks = (): Promise<unknown> => page.evaluate('clocks.size')
  // Only the hash differs from the address before, so the page stays and with it the wrappers. A
  // full load would remove them.
  await page.goto('/#/match/index')
  await expect.poll(clocks).toBe(1)
  await page.goBack()
  await expect(page.getByRole('button', { name: '退出登录' })).toBeVisible()
  // Counted only after the settings are back on the screen. One clock was running for the slides,
  // and none may be left once their screen has gone.
  expect(await clocks()).toBe(0)
})
