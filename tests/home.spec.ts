import type { Locator, Page } from '@playwright/test'
import {
  alter,
  buttonUnderThumb,
  expect,
  flickerNetwork,
  hold,
  openHome,
  putAside,
  signInPhone,
  skipStartPages,
  test,
  trouble,
  visitorTest,
} from './learner'

const place = (page: Page): Promise<number> =>
  page.locator('.home-page .area').evaluate((area) => area.scrollTop)

test('from the home page to a course and back to the same place', async ({ page }) => {
  await openHome(page)
  const course = page.getByRole('button', { name: /现场安全检查三百条/ })
  await course.scrollIntoViewIfNeeded()
  const left = await place(page)
  expect(left).toBeGreaterThan(500)

  await course.click()
  await expect(page).toHaveURL(/#\/study\/course\/detail\/check-handbook/)
  await page.goBack()
  await expect(course).toBeInViewport()
  expect(await place(page)).toBe(left)
})

test('a newer version of the app is offered on the home page alone, and the announcement comes after the answer', async ({
  browser,
  learner,
}) => {
  const phone = await browser.newContext({ serviceWorkers: 'block' })
  await signInPhone(phone, learner.replace('learner', 'manager'))
  const page = await phone.newPage()
  const published = { androidversion: '9.0.0', androidaddrs: 'https://learn.example/learn.apk' }
  await trouble(page, { path: 'app-config.json', body: JSON.stringify(published) })
  const check = await hold(page, '**/app-config.json?*')
  await page.goto('/?phone=android#/home')
  await check.isAsked
  await page.getByRole('button', { name: /消防安全入门/ }).click()
  await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
  await check.arrive()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.goBack()
  const question = page.getByText('发现新版本9.0.0')
  const announcement = page.getByText('今晚系统升级')
  await expect(question).toBeVisible()
  await expect(announcement).toHaveCount(0)
  await page.goBack()
  await expect(question).toBeHidden()
  await expect(announcement).toBeVisible()
})

test('a banner that a tunnel has held up comes once the network is back, and the header takes its colours', async ({
  page,
}) => {
  await trouble(page, { path: 'banners/fire.svg', holds: true, times: 1 })
  const asked = page.waitForRequest('**/banners/fire.svg')
  await openHome(page)
  await asked

  await flickerNetwork(page)
  await expect(page.locator('.swiper img[src*="fire.svg"]').first()).not.toHaveJSProperty('naturalWidth', 0)
  await expect(page.locator('.template-banner .picture').last()).toHaveCSS('background-image', /fire\.svg/)
})

test('the header keeps its colour while a row further down is swiped, and Back finds that row as it was', async ({
  page,
}) => {
  await openHome(page)
  const topics = page.locator('.home-page .row', { hasText: '公益活动' })
  await topics.scrollIntoViewIfNeeded()
  const colour = page.locator('.template-banner')
  const scrolledAway = 'matrix(1, 0, 0, 1, 0, -72)'
  await expect(colour).toHaveCSS('transform', scrolledAway)

  await topics.evaluate(async (row) => {
    const moves = new Promise((moved) => row.addEventListener('scroll', moved, { once: true }))
    row.scrollLeft = 100
    await moves
  })
  await expect(colour).toHaveCSS('transform', scrolledAway)

  await page.evaluate(() => (location.hash = '/message'))
  await expect(topics).toBeHidden()
  await page.goBack()
  await expect.poll(() => topics.evaluate((row) => row.scrollLeft)).toBe(100)
})

visitorTest('a visitor who taps a course signs in and finds it open', async ({ page, learner }) => {
  await skipStartPages(page)
  await page.goto('/#/home')
  await page.getByRole('button', { name: /消防安全入门/ }).click()
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
})

visitorTest('a visitor who goes back from the login page looks around further', async ({ page, learner }) => {
  await skipStartPages(page)
  await page.goto('/#/home')
  // An article, a course and an exam, each of which has a way in of its own.
  for (const name of [/冬季消防演练本周五举行/, /消防安全入门/, /安全知识考试/]) {
    await page.getByRole('button', { name }).first().click()
    await expect(page.getByLabel('密码')).toBeVisible()
    await page.getByRole('button', { name: '返回' }).click()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  }

  await page.getByRole('button', { name: /消防安全入门/ }).click()
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  await page.goBack()
  await expect(page.getByText('猜你喜欢')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

for (const { name, opens, title, isDropped } of [
  { name: /安全知识考试/, opens: /activity\/basic\/exam\/exam-safety/, title: '安全知识考试' },
  { name: '大家都在学, 更多', opens: /newAndHotList\?.*orderBy=1/, title: '大家都在学' },
  { name: '本月必修, 更多', opens: /home\/more\/layout\//, title: '本月必修' },
  { name: '排行榜', opens: /rank\?.*rankType=rank-finish-course,/, title: '排行榜' },
  { name: /^资讯$/, opens: /news\//, title: '资讯', isDropped: true },
]) {
  visitorTest(
    `a visitor who taps "${name}" signs in and finds it open, as it was tapped`,
    async ({ page, learner }) => {
      await skipStartPages(page)
      await page.goto('/#/home')
      await page.getByRole('button', { name }).click()
      await expect(page.getByLabel('账号')).toBeVisible()
      if (isDropped) await page.reload()
      await page.getByLabel('账号').fill(learner)
      await page.getByLabel('密码').fill('learner123')
      await page.getByRole('button', { name: '登录', exact: true }).click()
      await expect(page).toHaveURL(opens)
      await expect(page.getByRole('heading', { name: title })).toBeVisible()
    },
  )
}

visitorTest('a visitor sees all that a business unit has picked', async ({ page }) => {
  await skipStartPages(page)
  await page.goto('/#/business-home?id=business-stores')
  await page.getByRole('button', { name: '门店必备, 更多' }).click()
  await expect(page).toHaveURL(/home\/more\/layout\//)
  await expect(page.getByRole('heading', { name: '门店必备' })).toBeVisible()
})

test('another organisation changes everything together, however late the former one answers', async ({
  page,
}) => {
  await openHome(page)
  const menu = page.getByRole('navigation', { name: '主导航' })
  const choose = async (organization: RegExp): Promise<void> => {
    await page.getByRole('button', { name: '切换机构' }).click()
    await page.getByRole('button', { name: organization }).click()
  }
  await choose(/华东销售部/)
  await expect(page.getByRole('heading', { name: '门店必备' })).toBeVisible()
  await expect(menu).toContainText('发现')
  await expect(page.getByRole('heading', { name: '本月必修' })).toHaveCount(0)

  const former = await hold(page, /home-module\?homeConfigId=home-firm/)
  await choose(/Orvane/)
  await former.isAsked
  await choose(/华东销售部/)
  await expect(page.getByRole('heading', { name: '门店必备' })).toBeVisible()
  await former.arrive()
  await expect(menu).toContainText('发现')
  await expect(page.getByRole('heading', { name: '本月必修' })).toHaveCount(0)
  await expect(page.getByRole('heading', { name: '门店必备' })).toBeVisible()
})

test('what stood further down the last time is read again as the learner comes to it, and takes no tap meant for the old', async ({
  page,
}) => {
  await openHome(page)
  const news = page.locator('section').filter({ has: page.getByRole('heading', { name: '公司资讯' }) })
  await expect(news.getByRole('button').nth(1)).toBeVisible()
  const isQuiet = page.waitForResponse(/setting\/config/)
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await page.reload()
  await isQuiet
  await expect(news.getByRole('button').nth(1)).toBeVisible()
  expect(asked.join()).toContain('home-module')
  expect(asked.join()).not.toContain('home-news')

  const today = [1, 2, 3, 4, 5, 6, 7].map((at) => ({ id: `today-${at}`, title: `今早 ${at}` }))
  await trouble(page, { path: 'home-news', body: JSON.stringify(today) })
  const answer = await hold(page, /home-news/)
  await news.scrollIntoViewIfNeeded()
  await answer.isAsked
  const tapped = await buttonUnderThumb(page, news.getByRole('button').last(), '今早 7')
  answer.release()
  await expect(news).toContainText('今早 7')
  expect(await tapped()).toBe('')
})

/* The firm adds a block */

const modules = /system\/home-module/
const addedBlock = (page: Page): Locator => page.getByRole('heading', { name: '本月必修' })
const lastBlock = (page: Page): Locator => page.getByRole('heading', { name: '公司资讯' })

async function openHomeBefore(page: Page): Promise<void> {
  await alter(page, modules, (blocks: { moduleCode: string }[]) =>
    blocks.filter(({ moduleCode }) => moduleCode !== 'layout'),
  )
  await openHome(page)
  await expect(lastBlock(page)).toBeVisible()
  await page.unroute(modules)
}

test('where the firm has added blocks since the last visit, all stand there', async ({ page }) => {
  await openHomeBefore(page)
  const answer = await hold(page, modules)
  await page.reload()
  await expect(lastBlock(page)).toBeVisible()
  answer.release()
  await expect(addedBlock(page)).toBeVisible()
  await expect(lastBlock(page)).toBeVisible()
})

test('whoever takes up the phone again finds what the firm has added since', async ({ page }) => {
  await openHomeBefore(page)
  await putAside(page)
  await expect(addedBlock(page)).toBeVisible()
})

test('a start without a network shows the last visit, and what is new once the network is back', async ({
  page,
  context,
}) => {
  await openHomeBefore(page)
  await page.route('**/api/**', (route) => route.abort())
  await page.reload()
  await expect(lastBlock(page)).toBeVisible()

  await context.setOffline(true)
  await expect(page.getByText('暂无网络').first()).toBeVisible()
  await page.unroute('**/api/**')
  await expect(addedBlock(page)).toBeHidden()
  await context.setOffline(false)
  await expect(addedBlock(page)).toBeVisible()
})

test('a start that hangs since the network went goes on once it is back', async ({ page }) => {
  // As on phones, which say nothing of the requests that were under way.
  const loseNetwork = async (): Promise<void> => {
    await page.evaluate(() => dispatchEvent(new Event('offline')))
    await expect(page.getByText('暂无网络').first()).toBeVisible()
    await page.evaluate(() => dispatchEvent(new Event('online')))
  }
  // What follows the start is still on its way.
  const background = await hold(page, /assets\/background-/)
  const blocks = /system\/home-module/
  await page.route(blocks, () => undefined, { times: 1 })
  const isAsked = page.waitForRequest(blocks)
  await page.goto('/#/home')
  await isAsked
  await loseNetwork()
  await expect(page.getByRole('heading', { name: '本月必修' })).toBeVisible()
  background.release()

  // So does a tap, whichever of its answers is missing.
  for (const part of [/course-front\/info\/fire-safety/, /course-section-progress/]) {
    await page.route(part, () => undefined, { times: 1 })
    const isOpening = page.waitForRequest(part)
    await page.getByRole('button', { name: /消防安全入门/ }).click()
    await isOpening
    await loseNetwork()
    await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
    await page.goBack()
  }
})

test('what was shared to the app opens, though the home page is still on its way', async ({ page }) => {
  const blocks = await hold(page, /system\/home-module/)
  await page.addInitScript(() =>
    sessionStorage.setItem('demo-phone-share', JSON.stringify({ id: 'fire-safety', type: '1' })),
  )
  await page.goto('/?phone=android#/home')
  await blocks.isAsked
  await expect(page).toHaveURL(/course\/detail\/fire-safety/)
  blocks.release()
})

test('a block that cannot be read says so, and the others stand', async ({ page }) => {
  await trouble(page, { path: 'home-content', status: 500 })
  await trouble(page, { path: 'home-footer', status: 502, times: 1 })
  await openHome(page)
  // The menu comes by itself.
  await expect(page.getByRole('navigation', { name: '主导航' })).toContainText('我的')
  const failed = page.locator('section').filter({ hasText: '本月必修' })
  await expect(failed).toContainText('加载失败')
  await expect(page.getByRole('heading', { name: '新课上架' })).toBeVisible()

  await page.request.delete('/demo-backend/troubles')
  await failed.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: /安全知识考试/ })).toBeVisible()
})

test('a tab that was opened by its address gets the menu and its name there, also after a failure', async ({
  page,
}) => {
  await trouble(page, { path: 'home-config/config', status: 502, times: 1 })
  await page.goto('/#/home/ask')
  await expect(page.getByRole('navigation', { name: '主导航' })).toContainText('我的')
  await expect(page.getByRole('heading', { name: '问答', exact: true })).toBeVisible()
})

test('a link to a class signs the learner in once, whatever was opened before', async ({ page }) => {
  await page.goto('/#/study/course/index')
  await expect(page.getByRole('listitem').first()).toBeVisible()

  const link = `/#/home?signId=sign-morning&classId=class-lead&timeStamp=${Date.now()}`
  const signedIn = page.waitForRequest(/sign-in\/sign-morning/)
  const files = await hold(page, '**/assets/attendance-*.js')
  await page.goto(link)
  await files.isAsked
  // Whoever looks around on the home page meanwhile has come for it all the same.
  await page.getByRole('button', { name: '切换机构' }).click()
  files.release()
  await signedIn
  await expect(page.getByText('签到成功')).toBeVisible()
  await expect(page).toHaveURL(/#\/home$/)

  await page.goto(link)
  await expect(page.getByText('签到成功')).toBeVisible()
})

test('a link to a class signs the learner in, though a file for it is lost on the way', async ({ page }) => {
  await openHome(page)
  const files = '**/assets/class-shared-*.js'
  await page.route(files, (route) => route.abort())
  // The app loads the page anew for them.
  page.once('load', () => page.unroute(files))
  await page.goto(`/#/home?signId=sign-morning&classId=class-lead&timeStamp=${Date.now()}`)
  await expect(page.getByText('签到成功')).toBeVisible()
})

test('a menu that could not be read is asked for again while a tab of the home page is shown, and only then', async ({
  page,
}) => {
  await page.clock.install()
  const config = /home-config\/config/
  let failures = 0
  await page.route(config, (route) => {
    failures += 1
    return route.fulfill({ status: 502 })
  })
  await page.goto('/#/home/course')
  await expect.poll(() => failures).toBeGreaterThan(1)

  // On another screen, nobody misses it.
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('button', { name: '退出登录' })).toBeVisible()
  failures = 0
  await page.clock.runFor(30_000)
  expect(failures).toBe(0)

  await page.unroute(config)
  await page.goBack()
  await expect(page.getByRole('navigation', { name: '主导航' })).toContainText('我的')
})
