/*
 * Checks what happens to screens, history and stored data when a session ends and somebody signs
 * in again. A session ends by a sign-out, by a request to the demo backend, or by a single 401 on
 * a chosen path; the test then goes through the login form as the same person or another. The same
 * person should return to where they were, while the next one must find nothing of the last. Pages
 * of one browser context share localStorage, which several tests use to stand for a later visit or
 * a second tab.
 */
import type { Page } from '@playwright/test'
import {
  expect,
  expectSessionOf,
  openHome,
  received,
  signInPhone,
  signOut,
  skipStartPages,
  test,
  trouble,
} from './learner'

/** The app is closed, and the session ends on the platform: the phone does not know of it yet. */
async function endSession(page: Page, account: string, errorCode?: number): Promise<void> {
  await page.goto('about:blank')
  // The request doesn't depend on what the page shows, so it also works from the blank page. An
  // errorCode that isn't given is left out of the JSON.
  await page.request.post('/demo-backend/end-session', { data: { account, errorCode } })
}

/** The app is opened again, the next morning perhaps. */
async function openAgain(page: Page, address: string): Promise<Page> {
  // A new page in the same context keeps cookies and localStorage but starts with a sessionStorage
  // of its own, as an app does that was closed in between.
  const nextVisit = await page.context().newPage()
  await skipStartPages(nextVisit)
  await nextVisit.goto(address)
  return nextVisit
}

/**
 * Expects the login form and returns right after the click. Accounts with another password than
 * the learners' must pass theirs.
 */
async function signInAgain(page: Page, account: string, password = 'learner123'): Promise<void> {
  await page.getByLabel('账号').fill(account)
  await page.getByLabel('密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

test('a reload keeps the session, a sign-out ends it for good', async ({ page }) => {
  await openHome(page)
  await expectSessionOf(page, '林晓雯')

  await signOut(page)
  await expect(page).toHaveURL(/#\/login$/)
  await page.goto('/#/study/course/index')
  await expect(page).toHaveURL(/#\/login/)
  // The first check may rest on what the page has in memory; after a reload, only what is stored
  // counts.
  await page.reload()
  await expect(page.getByLabel('密码')).toBeVisible()
})

test('a sign-out without a network changes nothing, and the next one works', async ({ page }) => {
  await page.request.post('/demo-backend/troubles', { data: { path: '/oauth/api/v1/token/', cut: true } })
  await signOut(page)
  await expect(page.getByText('网络连接失败')).toBeVisible()
  // The sign-out must not clear anything on the phone before the platform has answered, or the
  // learner would be half signed out.
  await expectSessionOf(page, '林晓雯')

  await page.request.delete('/demo-backend/troubles')
  await signOut(page)
  await expect(page).toHaveURL(/#\/login$/)
  await page.reload()
  await expect(page.getByLabel('密码')).toBeVisible()
})

test('a lapsed session leads to the login page and back', async ({ page, learner }) => {
  await openHome(page)
  await endSession(page, learner)
  const nextVisit = await openAgain(page, '/#/study/course/index')
  // The login address carries the wanted path, which is how the sign-in finds its way back.
  await expect(nextVisit).toHaveURL(/#\/login\?redirect=\/study\/course\/index/)

  await signInAgain(nextVisit, learner)
  await expect(nextVisit).toHaveURL(/#\/study\/course\/index/)
})

test('a session that has lapsed overnight leads from the start pages to the sign-in', async ({
  page,
  learner,
}) => {
  await openHome(page)
  await endSession(page, learner)
  const nextMorning = await page.context().newPage()
  // Takes away the mark in sessionStorage before the app starts, so the start pages do appear. For
  // the same reason openAgain, which skips them, isn't used here.
  await nextMorning.addInitScript(() => sessionStorage.removeItem('prestart'))
  await nextMorning.goto('/')
  await signInAgain(nextMorning, learner)
  await expect(nextMorning).toHaveURL(/#\/home$/)
  await expect(nextMorning.getByRole('navigation', { name: '主导航' })).toBeVisible()
})

for (const { next, finds } of [
  { next: 'learner', finds: /#\/study\/course\/detail\/fire-safety/ },
  { next: 'teacher', finds: /#\/study\/course\/index/ },
])
  test(`what was tapped when the session had lapsed: after the sign-in, ${next} finds ${finds}`, async ({
    page,
    learner,
  }) => {
    await page.goto('/#/study/course/index')
    // Set after the list has opened, so the session lapses with the tap. It happens once, and the
    // same request succeeds after the sign-in.
    await trouble(page, { path: 'course-front/info/', status: 401, times: 1 })
    await page.getByRole('button', { name: '消防安全入门' }).click()
    // Swaps the role within the account's name, so the teacher belongs to the same test's learner;
    // the password follows the role.
    await signInAgain(page, learner.replace('learner', next), `${next}123`)
    await expect(page).toHaveURL(finds)
    // Only the learner was taken on to the course; for the teacher the list is already the end of
    // the way.
    if (next !== 'learner') return
    await page.goBack()
    await expect(page).toHaveURL(/#\/study\/course\/index/)
  })

// Each row names a list, the check that answers 401 when an entry is tapped, and the screen that
// the tap was meant for.
for (const { place, lapsesAt, tapped, finds } of [
  {
    place: '/#/activity/classes/list',
    lapsesAt: 'student-check',
    tapped: '第一次带团队（冬季班）',
    finds: /#\/classdetails\/class-lead/,
  },
  // The class asks first whether its stage is open.
  {
    place: '/#/class/todo/class-lead?isStage=true',
    lapsesAt: 'class-task/check',
    tapped: '门店消防自查记录',
    finds: /#\/workDetails\/null\/task-inspection/,
  },
  {
    place: '/#/activity/research/list?classId=class-lead',
    lapsesAt: 'research-record/research',
    tapped: '开班满意度评估',
    finds: /#\/activity\/research\/detail\//,
  },
])
  test(`${tapped} opens after a sign-in that came between`, async ({ page, learner }) => {
    await page.goto(place)
    // Strikes at the check between tap and screen: the sign-in has to lead to the tapped screen,
    // not just back to the list.
    await trouble(page, { path: lapsesAt, status: 401, times: 1 })
    await page.getByText(tapped).first().click()
    await signInAgain(page, learner)
    await expect(page).toHaveURL(finds)
  })

test('a session that lapses in the middle changes nothing on the way back', async ({ page, learner }) => {
  await openHome(page)
  await page.getByRole('main').getByRole('button', { name: '课程', exact: true }).click()
  // The home page has a button of that name, too.
  await expect(page).toHaveURL(/#\/study\/course\/index/)
  await page.getByRole('button', { name: '消防安全入门' }).click()
  await expect(page.getByRole('button', { name: '收藏' })).toBeVisible()
  // Ends the session on the platform while the page stays open, so the app learns of it only from
  // the next request, the tap below.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.getByRole('button', { name: '收藏' }).click()
  // The phone may drop the page while the learner looks for the password.
  await expect(page.getByLabel('密码')).toBeVisible()
  await page.reload()

  await signInAgain(page, learner)
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  // From here on, each step back must meet a screen from before the sign-in. A login page left in
  // the history would show up here.
  await page.goBack()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
})

for (const looksForth of [false, true])
  test(`whoever goes back from the login page${looksForth ? ' and forth' : ''} finds the course in its path`, async ({
    page,
    learner,
  }) => {
    await page.goto('/#/study/subject/detail/subject-service')
    await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
    await expect(page).toHaveURL(/course\/detail\/customer-talk/)
    // Puts the course list on top of the course in the history without loading the page, so Back
    // has somewhere to go.
    await page.evaluate(() => (location.hash = '#/study/course/index'))
    await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
    await page.request.post('/demo-backend/end-session', { data: { account: learner } })
    await page.reload()
    await expect(page.getByLabel('密码')).toBeVisible()
    // The course below can't be shown without a session either, so its address turns into a login
    // page with a redirect of its own.
    await page.goBack()
    await expect(page).toHaveURL(/redirect=.*customer-talk/)
    // The result isn't needed: the call is made so that registrations are recorded from here on.
    await received(page, '')
    if (looksForth) {
      await page.goForward()
      await expect(page).toHaveURL(/redirect=.*course\/index/)
    }

    await signInAgain(page, learner)
    if (looksForth) {
      // After going forth, the sign-in belongs to the list, and the course is reached by one more
      // step back.
      await expect(page).toHaveURL(/#\/study\/course\/index/)
      await page.goBack()
    }
    await expect(page).toHaveURL(/course\/detail\/customer-talk/)
    await expect(page.getByRole('button', { name: '收藏' })).toBeVisible()
    // The default makes an absent request an empty body, so the comparison below fails with a
    // clear message instead of the destructuring.
    const [{ body } = { body: {} }] = await received(page, 'course-register')
    // The course must be registered as part of its path. Without the type and source, it would
    // count as opened by itself.
    expect(body).toMatchObject({ type: '6', sourceId: 'subject-service' })
  })

// Each of these screens has an entry check, which would make something else of it from the screen below.
for (const { what, account = 'learner', below, open, screen, keeps } of [
  {
    what: 'an exam of a class is only looked at',
    below: '/study/course/index',
    // Waits for the list before moving on by the hash, so that the exam really is opened from the
    // list and has it below in the history.
    open: async (page: Page) => {
      await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
      await page.evaluate(() => (location.hash = '#/activity/basic/exam/exam-lead'))
      await expect(page.getByRole('button', { name: '开始考试' })).toBeVisible()
    },
    screen: /#\/activity\/basic\/exam\/exam-lead$/,
    keeps: (page: Page) => expect(page.getByRole('button', { name: '开始考试' })).toBeVisible(),
  },
  {
    what: 'a course belongs to its path',
    below: '/study/subject/detail/subject-service',
    open: (page: Page) => page.getByRole('button', { name: '听懂顾客，说清方案' }).click(),
    screen: /#\/study\/course\/detail\/customer-talk\/6.*entrance=10$/,
    keeps: async (page: Page) => {
      await expect(page.getByRole('button', { name: '收藏' })).toBeVisible()
      const [{ body } = { body: {} }] = await received(page, 'course-register')
      expect(body).toMatchObject({ type: '6', sourceId: 'subject-service' })
    },
  },
  {
    what: 'a head teacher looks at their class',
    account: 'teacher',
    below: '/profile/train',
    open: (page: Page) => page.getByRole('button', { name: '第一次带团队（冬季班）' }).first().click(),
    screen: /#\/classdetails\/class-lead$/,
    keeps: async (page: Page) =>
      expect(await page.evaluate(() => sessionStorage.getItem('CLASS_DESKS'))).toContain('class-lead'),
  },
])
  test(`after a sign-in in the middle, ${what} as before`, async ({ browser, learner }) => {
    // For the default role, the replacement changes nothing; for the teacher it gives the matching
    // teacher's account.
    const own = learner.replace('learner', account)
    // A context of its own, because one of the cases needs a teacher's session from the start.
    const phone = await browser.newContext()
    await signInPhone(phone, own)
    const page = await phone.newPage()
    await page.goto(`/#${below}`)
    await expect(page.getByRole('main')).toBeVisible()
    await open(page)
    await expect(page).toHaveURL(screen)
    await page.request.post('/demo-backend/end-session', { data: { account: own } })
    // From here on, the platform tells what it has received.
    await received(page, '')
    await page.reload()

    await signInAgain(page, own, `${account}123`)
    await expect(page).toHaveURL(screen)
    await keeps(page)
    // Checked a second time, since an entry check may still change the address after the screen
    // has appeared.
    await expect(page).toHaveURL(screen)
    await page.goBack()
    // The screen below must be the one it was opened from, with no login in between.
    await expect(page).toHaveURL(new RegExp(`#${below}`))
  })

test('whoever signs in again in the middle of a list reads on where they were', async ({ page, learner }) => {
  await openHome(page)
  await page.getByRole('main').getByRole('button', { name: '课程', exact: true }).click()
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
  const end = page.getByText('没有更多了')
  await page.mouse.move(180, 500)
  // Further entries load while one scrolls, so the wheel is turned until the end of the list comes
  // into view.
  await expect(async () => {
    await page.mouse.wheel(0, 1500)
    await expect(end).toBeInViewport({ timeout: 300 })
  }).toPass()
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.reload()

  await signInAgain(page, learner)
  // Nothing scrolls after the sign-in: the loaded entries and the position both have to be
  // restored.
  await expect(end).toBeInViewport()
})

for (const { end, leave } of [
  {
    end: 'a sign-out',
    // Signs out through the settings, with a visit to another screen and back on the way.
    leave: async (page: Page) => {
      await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '我的' }).click()
      await page.getByRole('button', { name: '设置' }).click()
      // What lies ahead of the settings then is no sign that the next screen there was seen before.
      await page.getByRole('button', { name: '关于' }).click()
      await expect(page).toHaveURL(/setting\/about/)
      await page.goBack()
      await page.getByRole('button', { name: '退出登录' }).click()
      await page.getByRole('dialog').getByRole('button', { name: '退出' }).click()
    },
  },
  {
    end: 'a lapsed session',
    // Opens a course from the lower part of the home page, so the session ends on another screen
    // than the one that was scrolled.
    leave: async (page: Page, learner: string) => {
      await page.getByRole('main').getByRole('button').filter({ hasText: '课程' }).last().click()
      await expect(page).toHaveURL(/course\/detail/)
      await page.request.post('/demo-backend/end-session', { data: { account: learner } })
      await page.reload()
    },
  },
])
  test(`after ${end}, the next learner’s home page opens at its top`, async ({ page, learner }) => {
    await openHome(page)
    const menu = page.getByRole('main').getByRole('button', { name: '课程', exact: true })
    const last = page.getByText('猜你喜欢')
    await expect(menu).toBeInViewport()
    // Leaves the home page scrolled down, with its menu out of view. That position must not be
    // handed on to the next learner.
    await last.scrollIntoViewIfNeeded()
    await expect(menu).not.toBeInViewport()
    await leave(page, learner)

    // Another account with the learners' usual password, so this is a different person on the same
    // phone.
    await signInAgain(page, `${learner}-next`)
    await expect(page).toHaveURL(/#\/home$/)
    await expect(last).toBeVisible()
    await expect(menu).toBeInViewport()
  })

test('who is signed out by a sign-in elsewhere reads why', async ({ page, learner }) => {
  await openHome(page)
  // With this code, the app explains the sign-out in a dialog; the tests that give none go to the
  // login page without it.
  await endSession(page, learner, 90901)
  const nextVisit = await openAgain(page, '/#/study/course/index')
  const box = nextVisit.getByRole('dialog').filter({ hasText: '提示' })
  await expect(box).toContainText('您的账号已在其他设备登录，请重新登录')
  await box.getByRole('button').click()
  await signInAgain(nextVisit, learner)
  await expect(nextVisit).toHaveURL(/#\/study\/course\/index$/)
})

/**
 * Leaves the page in a running exam with one answer chosen, and returns only when the paper has
 * been saved for the first time.
 */
async function answerInExam(page: Page): Promise<void> {
  await page.goto('/#/activity/basic/exam/exam-safety')
  // The paper is saved as soon as it stands: a session that ended before that would not wait for the hand-in.
  const isSaved = page.waitForResponse(/submitPaper/)
  await page.getByRole('button', { name: '开始考试' }).click()
  await page.getByText('关火并盖上锅盖').click()
  await isSaved
}

for (const { next, finds } of [
  { next: 'learner', finds: /answer-paper\/exam-safety/ },
  { next: 'teacher', finds: /#\/home$/ },
])
  test(`signed out of an exam by a sign-in elsewhere: ${next} finds ${finds}`, async ({ page, learner }) => {
    // Must come before the page opens, so that the app's timers run on the test's clock.
    await page.clock.install()
    await answerInExam(page)
    await page.request.post('/demo-backend/end-session', { data: { account: learner, errorCode: 90901 } })
    await page.getByRole('button', { name: '交卷' }).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await page.getByRole('dialog').filter({ hasText: '其他设备登录' }).getByRole('button').click()
    // The phone may drop the page while the learner looks for the password.
    await page.reload()

    // The learner's account is the test's own, while the teacher signs in with the shared account
    // of that name.
    await page.getByLabel('账号').fill(next === 'learner' ? learner : next)
    await page.getByLabel('密码').fill(`${next}123`)
    await page.getByRole('button', { name: '登录', exact: true }).click()
    // Waits until the sign-in is through; the clock may move on only then.
    await expect(page).not.toHaveURL(/#\/login/)
    // Lets all timers due within three seconds fire, so a screen that still moves on by itself has
    // done so before the address is judged.
    await page.clock.runFor(3000)
    await expect(page).toHaveURL(finds)
  })

test('who has looked around at the login page leaves the exam with one question', async ({
  page,
  learner,
}) => {
  await answerInExam(page)
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.getByRole('button', { name: '交卷' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/login\?redirect=.*answer-paper/)
  // Back and forth among addresses that all need a session: each shows the login page with its own
  // redirect.
  await page.goBack()
  await expect(page).toHaveURL(/login\?redirect=.*basic/)
  await page.goForward()
  await expect(page).toHaveURL(/login\?redirect=.*answer-paper/)

  await signInAgain(page, learner)
  await expect(page.getByRole('timer')).toBeVisible()
  // One step back and one confirmation must be enough. Entries left over from looking around would
  // keep the exam open or ask again.
  await page.goBack()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('timer')).toBeHidden()
})

test('the next person on the same phone finds nothing of the last one', async ({ page, learner }) => {
  await openHome(page)
  await endSession(page, learner)
  const nextVisit = await openAgain(page, '/#/study/course/detail/fire-safety')
  await expect(nextVisit).toHaveURL(/#\/login/)

  await nextVisit.getByLabel('账号').fill('teacher')
  await nextVisit.getByLabel('密码').fill('teacher123')
  await nextVisit.getByRole('button', { name: '登录', exact: true }).click()
  // What they have opened themselves is there.
  await expect(nextVisit).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  await expectSessionOf(nextVisit, '周启明')
  // Takes the whole storage as one text, so the last learner's account is found in any key or
  // value.
  const kept = await nextVisit.evaluate(() => JSON.stringify(localStorage))
  expect(kept).not.toContain(learner)
})

test('the next person on the same phone isn’t registered for the course that the last one had open', async ({
  page,
  learner,
}) => {
  await page.goto('/#/study/subject/detail/subject-service')
  // Opened from within the path, so a return to this course would register whoever is signed in.
  await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
  await expect(page).toHaveURL(/course\/detail\/customer-talk/)
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.reload()
  await expect(page).toHaveURL(/login\?redirect=.*customer-talk/)

  // The record starts before the sign-in, or a registration sent straight after it could be
  // missed.
  await received(page, '')
  await signInAgain(page, learner.replace('learner', 'teacher'), 'teacher123')
  await expect(page).toHaveURL(/#\/home$/)
  // Waits for the lower part of the home page, so a registration would have had time to go out
  // before the empty list is taken as proof.
  await expect(page.getByText('猜你喜欢')).toBeVisible()
  expect(await received(page, 'course-register')).toEqual([])
})

test('a sign-in that broke off sends nothing of the last learner in the name of the next one', async ({
  page,
  learner,
}) => {
  await openHome(page)
  await expectSessionOf(page, '林晓雯')
  await endSession(page, learner)
  // The session is already over, so this address brings up the login form while the last learner's
  // data is still on the phone.
  await page.goto('/#/profile/learnTime')
  await expect(page.getByLabel('账号')).toBeVisible()
  // Earlier, it would still go out in her own name.
  await page.evaluate(() => {
    // Reads her id from the cached user data. If that were missing, this line would throw and the
    // test would fail here.
    const { currentUser } = JSON.parse(localStorage.getItem('localStorage_cache_user_data')!)
    const waiting = { userId: currentUser.id, kind: 'doc', commit: { logId: 'of-lin', studyTime: 60 } }
    // Study time that has not been sent yet, marked with her id and not with that of whoever signs
    // in next.
    localStorage.setItem('app.common.studycommits', JSON.stringify([waiting]))
  })
  // Breaks the sign-in half way: the password is accepted, but the settings that follow fail once.
  await trouble(page, { path: 'setting/config', status: 500, times: 1 })
  await page.getByLabel('账号').fill('teacher')
  await page.getByLabel('密码').fill('teacher123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.getByText('系统繁忙，请稍后重试')).toBeVisible()

  // Registered before the app opens again, because waiting study may be sent as soon as it starts.
  const isDelivered = page.waitForRequest('**/batch-study-progress')
  await page.evaluate(() => {
    // The teacher's own study, which goes out with all that waits.
    const record = { id: 's1', courseId: 'c1', resourceId: 'r1', userId: 'member-teacher', studyTime: 9 }
    localStorage.setItem('app.common.offcsdao', JSON.stringify([record]))
  })
  // Leaves the app first, so that openHome loads it anew and not just changes its route.
  await page.goto('about:blank')
  await openHome(page)
  // Shows that the sending has taken place. Without this, the empty list below would prove
  // nothing.
  await isDelivered
  expect(await received(page, 'doc-progress')).toEqual([])
  // Her study time must neither go out under the teacher's name nor be thrown away: it stays until
  // she is back.
  expect(await page.evaluate(() => localStorage.getItem('app.common.studycommits'))).toContain('of-lin')
})

test('who signs out or in on one page does so on all', async ({ page, learner }) => {
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  // Shares the storage with the first page, as a second tab does.
  const other = await page.context().newPage()
  await signOut(other)
  // Nobody has touched this page: it has to notice the sign-out that took place on the other one.
  await expect(page).toHaveURL(/#\/login/)

  await signInAgain(other, learner)
  await expect(page).not.toHaveURL(/#\/login/)
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  // The first page also returns to the screen that it showed before, not to the home page.
  await expect(page).toHaveURL(/#\/profile\/setting/)
})

test('who signs out on a page that was left open since their last sign-in is signed out', async ({
  page,
  learner,
}) => {
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  // Ends only the session that the first page began with; the newer page then starts another for
  // the same account.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  const newer = await page.context().newPage()
  await newer.goto('/#/profile/setting')
  await signInAgain(newer, learner)
  await expect(newer.getByRole('heading', { name: '林晓雯' })).toBeVisible()

  // The tap comes from the older page, yet it must end the session that is current now.
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '退出' }).click()
  // Both pages have to ask for the password, otherwise the learner would still be signed in on one
  // of them.
  for (const each of [page, newer]) await expect(each.getByLabel('密码')).toBeVisible()
})

test('a page left open by one person takes nothing from the next one', async ({ page, learner }) => {
  // It rests while the next one signs in, and learns of it only later.
  await page.addInitScript(() => addEventListener('storage', (event) => event.stopImmediatePropagation()))
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  // A mark on the window, which disappears when the page is loaded anew; the wait further down
  // relies on that.
  await page.evaluate(() => Object.assign(window, { isOld: true }))
  const next = await page.context().newPage()
  await next.goto('/#/profile/setting')
  await signOut(next)
  await next.getByLabel('账号').fill('teacher')
  await next.getByLabel('密码').fill('teacher123')
  await next.getByRole('button', { name: '登录', exact: true }).click()
  await expect(next).toHaveURL(/#\/home/)

  // Their session is over: whatever is tapped there, the page begins anew.
  const leave = page.getByRole('button', { name: '退出登录' })
  // The old page still shows the last learner, but the stored session is the teacher's, and this
  // sign-out must not end it.
  await leave.click()
  await page.getByRole('dialog').getByRole('button', { name: '退出' }).click()
  // The mark is gone only once the page has really been loaded again, not merely redrawn.
  await page.waitForFunction(() => !('isOld' in window))
  await expect(leave).toBeVisible()
  // Both pages must show the teacher now, which also proves that the sign-out left the teacher's
  // session alone.
  for (const each of [page, next]) await expectSessionOf(each, '周启明')
  // The old page might have written its own data back on the way out; nothing with the last
  // learner's account may remain.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(learner)
})
