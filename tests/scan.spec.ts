/*
 * Opens the app by way of scanned codes and shared links, then waits for the screen that the firm,
 * business type and id in the address should lead to. Tests made with visitorTest sign in by
 * themselves through the login form; those made with test reach their screens without it. Answers
 * of the platform are prepared with demo-backend requests or with helpers such as hold, trouble
 * and alter, and that has to happen before the step that asks for them. Several tests also go back
 * through the history, since a link must leave no stray login or scan page there.
 */
import type { Page } from '@playwright/test'
import type { SettingsRecord } from '../src/api/settings'
import {
  alter,
  android,
  countRecord,
  expect,
  hold,
  openHome,
  signIn,
  skipStartPages,
  test,
  trouble,
  visitorTest,
} from './learner'

/**
 * The firm in a link unless a test is about another one. One test pairs it with the number 8001001
 * and then puts only the number into the link.
 */
const firm = 'c0a80001-0000-4000-8000-000000000001'

/**
 * Needs the login form on screen and fits accounts with the learners' password only. It returns
 * after the click, not after the sign-in, so callers wait for the next address themselves.
 */
async function fillInLogin(page: Page, account: string): Promise<void> {
  await page.getByLabel('账号').fill(account)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

visitorTest('a code scanned before the sign-in leads to its course after it', async ({ page, learner }) => {
  await skipStartPages(page)
  // The query stands ahead of any "#" here, so it is part of the page address itself and not of
  // the app's hash route.
  await page.goto(`/?routerPath=/study/course/detail/fire-safety&organization=${firm}`)
  await fillInLogin(page, learner)
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
})

visitorTest(
  'whoever scans a broadcast’s code signs in for it once, and goes back to the home page',
  async ({ page, learner }) => {
    await skipStartPages(page)
    await page.goto(`/#/qrScan?organization=${firm}&businessType=5&businessId=live-safety`)
    await expect(page.getByLabel('密码')).toBeVisible()
    // Comes after the password field is visible: a count of zero would also hold on a page that
    // has drawn nothing yet.
    await expect(page.getByRole('button', { name: '返回' })).toHaveCount(0)
    await fillInLogin(page, learner)
    await expect(page).toHaveURL(/#\/activity\/gensee\/live-safety/)
    // One step back must reach the home page and the next one the blank page the tab began with.
    // An entry left by the scan address or the login would show up in between.
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
    await page.goBack()
    await expect(page).toHaveURL('about:blank')
  },
)

test('a code whose words stand behind the "#" starts the app, too', async ({ page }) => {
  await page.goto('/#/home?routerPath=/study/course/detail/fire-safety')
  await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
})

test.describe('a shared link', () => {
  // Joins firm and query with "&". The class test hands in a query with an "&" of its own, which
  // makes "&&businessType=9", so an empty parameter must do no harm.
  const link = (query: string) => `/#/qrScan?organization=${firm}&${query}`

  test('leads to an exam, by way of the home page', async ({ page }) => {
    await page.goto(link('businessType=3&businessId=exam-safety'))
    await expect(page).toHaveURL(/#\/activity\/basic\/exam\/exam-safety/)
    // The link opened the exam directly, yet the home page has to lie below it, or Back would
    // leave the app.
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
  })

  test('leads to a course, also on a platform that numbers its firms', async ({ page }) => {
    // Prepared ahead of the link, because the link names the firm as 8001001 and not by its long
    // id.
    await countRecord(page, firm, 8001001)
    await page.goto('/#/qrScan?organization=8001001&businessType=1&businessId=fire-safety')
    await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  })

  test('has a learner arrive at a class, once', async ({ page }) => {
    await page.goto(link('&businessType=9&businessId=class-1'))
    await expect(page.getByText('报到成功')).toBeVisible()
    await expect(page).toHaveURL(/#\/home$/)
  })

  test('gives way to the next one', async ({ page }) => {
    const rule = await hold(page, /key=SHARE_CONFIG/)
    await page.goto(link('businessType=3&businessId=exam-safety'))
    // Makes sure that the first link is really waiting for its answer; otherwise the second one
    // might simply replace it before it had begun.
    await rule.isAsked
    // Only the part behind "#" differs, so the page isn't loaded anew and the first link's work is
    // still pending in the running app.
    await page.goto(link('businessType=1&businessId=fire-safety'))
    // The exam's answer comes in after the course link was opened, and must not lead away from the
    // course.
    rule.release()
    await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  })

  test('says what is wrong, and can be tried again', async ({ page }) => {
    await page.goto('/#/qrScan')
    await expect(page.getByText('参数错误')).toBeVisible()

    await page.request.post('/demo-backend/rules', { data: { key: 'SHARE_CONFIG', value: { weChat: 0 } } })
    // Without this stop, the next address would differ from the current one behind the "#" only,
    // and the app would run on with what it had already loaded.
    await page.goto('about:blank')
    await page.goto(link('businessType=1&businessId=fire-safety'))
    await expect(page.getByText('该企业未开通微信分享')).toBeVisible()

    await page.request.post('/demo-backend/rules', { data: { key: 'SHARE_CONFIG', value: { weChat: 1 } } })
    // Fails one request only: the first attempt gets the 500, and the one made by the reload
    // button goes through.
    const trouble = { path: 'key=SHARE_CONFIG', status: 500, times: 1 }
    await page.request.post('/demo-backend/troubles', { data: trouble })
    await page.goto('about:blank')
    await page.goto(link('businessType=1&businessId=fire-safety'))
    await page.getByRole('button', { name: '重新加载' }).click()
    await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  })
})

visitorTest(
  "another firm's link asks to sign in there, and shows nothing of it to anybody else",
  async ({ page, learner }) => {
    await signIn(page, learner)
    await page.goto('/#/qrScan?organization=other-firm&businessType=1&businessId=fire-safety')
    await expect(page.getByText('您已登录其他学习平台')).toBeVisible()
    await page.getByRole('button', { name: '确定' }).click()
    // The closing "$" matters: the address names the firm but nothing of the course behind the
    // link.
    await expect(page).toHaveURL(/#\/login\?fromQrScan=true&organization=other-firm$/)
    await fillInLogin(page, learner)
    // The same account signs in again and still doesn't belong to other-firm, so the course isn't
    // opened and the home page comes instead.
    await expect(page).toHaveURL(/#\/home$/)
  },
)

visitorTest('whoever signs in at the other firm reads what its link shows', async ({ page, learner }) => {
  // The callback below reads this variable each time a settings answer passes, so a later
  // assignment changes the firm without a second alter.
  let id = 8001001
  await alter<SettingsRecord>(page, /system\/setting\/config/, ({ currentUser, ...rest }) => ({
    ...rest,
    ...(currentUser && { currentUser: { ...currentUser, rootOrganization: { id, name: '' } } }),
  }))
  await signIn(page, learner)
  await page.goto('/#/qrScan?organization=8001002&businessType=1&businessId=fire-safety')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/#\/login\?fromQrScan=true&organization=8001002$/)
  // Has to change before the second sign-in. With 8001001 still in the settings, the learner would
  // again be at another firm than the link's 8001002.
  id = 8001002
  await fillInLogin(page, learner)
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
})

/**
 * What differs between the messengers: the user agent that gives them away, the last part of the
 * authorize address, the parameters sent there and the page that they return to.
 */
const messengers = [
  {
    name: 'WeCom',
    userAgent: 'MicroMessenger/8.0 wxwork/4.1',
    page: 'authorize',
    asked: { appid: 'demo-wecom', scope: 'snsapi_base' },
    back: 'work-wechat-auth.html',
  },
  {
    name: 'DingTalk',
    userAgent: 'DingTalk/7.6',
    page: 'sns_authorize',
    asked: { appid: 'demo-dingtalk', scope: 'snsapi_auth' },
    back: 'dingtalk-auth.html',
  },
]
for (const messenger of messengers) {
  test.describe(`in ${messenger.name}`, () => {
    visitorTest.use({
      userAgent: `Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 ${messenger.userAgent}`,
    })

    visitorTest('a shared link has the messenger tell who the learner is', async ({ page }) => {
      await skipStartPages(page)
      // Answers the authorize address within the test, so the browser stays on it and its
      // parameters can be read from page.url().
      await page.route('**/connect/oauth2/**', (route) => route.fulfill({ body: messenger.name }))
      await page.goto(`/#/qrScan?organization=${firm}&businessType=8&businessId=c1&signId=s1&timeStamp=5`)
      await page.waitForURL(`**/connect/oauth2/${messenger.page}?*`)
      const asked = new URL(page.url())
      // Compares decoded values and the whole set of them, so an additional parameter fails the
      // test as a missing one does.
      expect(Object.fromEntries(asked.searchParams)).toEqual({
        ...messenger.asked,
        redirect_uri: `${asked.origin}/${messenger.back}`,
        response_type: 'code',
        // An "&" would end the state on its way.
        state: `${firm},/home?classId=c1@signId=s1@timeStamp=5`,
      })
      // The authorize page has the app's own origin here, so this reads the app's storage. Both a
      // missing entry and an empty one pass.
      expect(await page.evaluate(() => localStorage.getItem('save_cookie'))).toBeFalsy()
    })
  })
}

test.describe('in WeChat', () => {
  test.use({ userAgent: `${android} MicroMessenger/8.0` })

  test('whoever scans before the page may do so waits a moment, and types no code', async ({ page }) => {
    // What was lost at the start is asked for again.
    await trouble(page, { path: 'wechat/auth', status: 502, times: 1 })
    // Registered before the home page opens, since the failed answer could otherwise have passed
    // unnoticed.
    const isLost = page.waitForResponse(/wechat\/auth/)
    await openHome(page)
    await isLost
    // Set only after the 502 has come in, so that it catches the second request and not the lost
    // one.
    const leave = await hold(page, /wechat\/auth/)
    await page.getByRole('button', { name: '扫一扫' }).click()
    await expect(page.getByText('正在打开…')).toBeVisible()
    // The handler must be in place before the release, because the dialog for the code's text can
    // open at once.
    page.once('dialog', (box) => void box.accept('{"businessType":0,"businessId":"fire-safety"}'))
    leave.release()
    await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  })
})

test('a code scanned on the home page opens what its record names', async ({ page }) => {
  await page.goto('/?phone=android#/home')
  await page.getByRole('button', { name: '扫一扫' }).click()
  // In a code's record, type 0 opens the course, while the shared links use type 1 for the same
  // course. The two must not be mixed.
  await page.getByLabel('Text of the code').fill('{"businessType":0,"businessId":"fire-safety"}')
  await page.getByRole('button', { name: 'Scanned' }).click()
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
})
