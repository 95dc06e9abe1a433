/*
 * Follows the ways into the app and checks that each ends on the right screen or on a message that
 * says why not: damaged storage, a network lost at a chosen moment, a silent or refusing platform,
 * links from other systems, scanned codes and partner redirects. Cases built on the plain test
 * reach the learner's own screens without signing in, while the visitor cases meet the login page
 * or bring a token in the link. To break the start at an exact point, a test holds the request for
 * one built file, waits until it is asked for, changes the network and then releases it. Routes
 * and listeners are set up before the step that triggers them.
 */
import {
  expect,
  expectSessionOf,
  hold,
  openHome,
  skipStartPages,
  test,
  trouble,
  visitorTest,
} from './learner'

test.describe('bad luck at the start', () => {
  test('damaged and missing records on the phone do not stop it', async ({ page }) => {
    await openHome(page)
    for (const key of ['localStorage_cache_user_data', 'app_store', 'skinPeeler', 'downloadInfo']) {
      // The word "undefined" is no valid JSON, so any reader that parses these records without
      // catching errors would throw.
      await page.evaluate((key) => localStorage.setItem(key, 'undefined'), key)
    }
    await expectSessionOf(page, '林晓雯')
  })

  visitorTest('a phone without room or leave to store anything opens the login page', async ({ page }) => {
    await page.addInitScript(() => {
      // This has to come before the replacement below, or marking the guide as seen would itself
      // throw.
      localStorage.setItem('guided', '1')
      // Replacing the method on the prototype covers localStorage and sessionStorage at once, and
      // the init script does so before the app's own code runs.
      Storage.prototype.setItem = () => {
        throw new DOMException('full', 'QuotaExceededError')
      }
    })
    await page.goto('/#/study/course/index')
    await expect(page.getByLabel('密码')).toBeVisible()
  })

  visitorTest('a network that dies on the way says so and offers another try', async ({ page }) => {
    await skipStartPages(page)
    // Safari asks for a lost file only once a script has fetched it.
    await page.addInitScript(() =>
      Object.defineProperty(navigator, 'vendor', { value: 'Apple Computer, Inc.' }),
    )
    let isLost = true
    await page.route('**/assets/app-*.js', (route) => {
      // Stays true while the file is asked for as a script and turns false with the first fetch.
      // Being an and-assignment it can't turn true again: script, abort; fetch, let through; any
      // later script, let through as well.
      isLost &&= route.request().resourceType() !== 'fetch'
      return isLost ? route.abort() : route.fallback()
    })
    await page.goto('/#/login')
    await expect(page.getByRole('alert')).toContainText('请检查网络后重试')
    await page.getByRole('button', { name: '重试' }).click()
    await expect(page.getByLabel('密码')).toBeVisible()
  })

  test('a screen whose files have gone missing opens in a fresh page; without a network the old one stays', async ({
    context,
    page,
  }) => {
    await openHome(page)
    // Changes just the hash, so the running app has to load the screen's file itself. The void
    // keeps the assigned string from being returned.
    const open = (path: string) => page.evaluate((path) => void (location.hash = path), path)
    await context.setOffline(true)
    await open('/feedBack')
    await expect(page.getByText('网络连接失败')).toBeVisible()

    await context.setOffline(false)
    // The network is back and a single request fails, as if the file had been removed. The second
    // request, made by the fresh page, gets through.
    await page.route('**/assets/ProfileSettingIndex-*.js', (route) => route.abort(), { times: 1 })
    await open('/profile/setting')
    await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  })

  test('whoever loses the network right after the start is told so, and the app hears of the phone later', async ({
    context,
    page,
  }) => {
    // Holding the file catches the app just after its first screen stands. The request must be
    // under way before the network goes, so that its loss falls after the start.
    const background = await hold(page, '**/assets/background-*.js')
    await page.goto('/#/home')
    const search = page.getByRole('button', { name: '请输入你想要搜索的内容' })
    await expect(search).toBeVisible()
    await background.isAsked
    await context.setOffline(true)
    background.release()
    // The page may hear of the lost network a little later than the test does, and the tap must
    // not come before that.
    await page.waitForFunction(() => !navigator.onLine)
    await search.click()
    await expect(page.getByText('暂无网络', { exact: true })).toBeVisible()
    // The listener is set before the network returns, since the app may ask for the file again at
    // once. No tap is needed for it.
    const isHeard = page.waitForResponse('**/assets/background-*.js')
    await context.setOffline(false)
    await isHeard
  })

  // Each row names the file whose loss stops the start at that stage and the address that must be
  // reached in the end. The register link appears twice: without the guided mark the guide's file
  // is needed first, with it the screen's own.
  for (const { what, link, file, end, isGuided } of [
    { what: 'the guide', link: '/#/register', file: 'GuidePages', end: /#\/register$/ },
    { what: 'a screen', link: '/#/register', file: 'SysRegister', end: /#\/register$/, isGuided: true },
    {
      what: 'the sign-in of a link from another system',
      link: '/#/study/course/out-resource/org/fire-safety/learner',
      file: 'resourceLogin',
      end: /outDetail\/org\/fire-safety\/0$/,
    },
    {
      what: 'the screen to which such a link leads',
      link: '/#/study/course/out-resource/org/fire-safety/learner',
      file: 'OutsideCourse',
      end: /outDetail\/org\/fire-safety\/0$/,
    },
  ])
    visitorTest(
      `where the network goes before ${what}, the start says so, and goes on there once it is back`,
      async ({ context, page }) => {
        if (isGuided) await page.addInitScript(() => localStorage.setItem('guided', '1'))
        const needed = await hold(page, `**/assets/${file}-*.js`)
        await page.goto(link)
        await needed.isAsked
        await context.setOffline(true)
        // Released only now, the held request meets the dead network. What was loaded before it is
        // intact, so the start fails at this stage and no earlier.
        needed.release()
        const notice = page.getByRole('alert')
        await expect(notice).toContainText('请检查网络后重试')
        // Without a network, another try ends here again, and not on the browser's own page.
        await page.getByRole('button', { name: '重试' }).click()
        await expect(notice).toBeVisible()
        await context.setOffline(false)
        // Nobody taps between the return of the network and this check, so the start has to go on
        // by itself.
        await expect(page).toHaveURL(end)
        await expect(notice).toHaveCount(0)
      },
    )

  visitorTest(
    'a link whose sign-in is lost before the first screen stands says so, too',
    async ({ page }) => {
      // Keeps the first screen from being built until the sign-in file has failed. The failure
      // thus happens while there is no screen to show it, and must still be told once the routes
      // arrive.
      const screens = await hold(page, '**/assets/routes-*.js')
      await page.route('**/assets/resourceLogin-*.js', (route) => route.abort())
      const isLost = page.waitForEvent('requestfailed')
      await page.goto('/#/study/course/out-resource/org/fire-safety/learner')
      await isLost
      await screens.isAsked
      screens.release()
      await expect(page.getByRole('alert')).toContainText('请检查网络后重试')
    },
  )

  visitorTest(
    'a platform that answers with a web page instead of data does not keep the learner out',
    async ({ page }) => {
      await skipStartPages(page)
      // The start has to cope with HTML where it expects data. The same trouble is put on the
      // sign-in request only after the form is filled in.
      await trouble(page, { path: '/api/', body: '<html>Sign in to the hotel</html>' })
      await page.goto('/#/login')
      await page.getByLabel('账号').fill('learner')
      await page.getByLabel('密码').fill('learner123')
      await trouble(page, { path: '/oauth/', body: '<html>Sign in to the hotel</html>' })
      await page.getByRole('button', { name: '登录', exact: true }).click()
      await expect(page.getByText('系统繁忙，请稍后重试')).toBeVisible()
      // A failed attempt must not cost the learner what was typed.
      await expect(page.getByLabel('账号')).toHaveValue('learner')
    },
  )

  visitorTest('a platform that never answers keeps nobody out', async ({ page }) => {
    await skipStartPages(page)
    // A handler that neither answers nor aborts leaves the request pending for good, so the app
    // has to stop waiting by itself. The long timeout below leaves room for that.
    await page.route('**/custom-config/front?*', () => undefined)
    await page.goto('/#/login')
    await expect(page.getByLabel('密码')).toBeVisible({ timeout: 30_000 })
  })

  test('an address that does not exist says so and leads home', async ({ page }) => {
    await page.goto('/#/no/such/page')
    await expect(page.getByText('页面不存在或已被移除')).toBeVisible()
    await page.getByRole('button', { name: '返回首页' }).click()
    await expect(page).toHaveURL(/#\/home$/)
  })
})

visitorTest(
  "a firm's own code runs before the app, from protected addresses only, and keeps nobody out",
  async ({ page }) => {
    await skipStartPages(page)
    const entry = { id: '1', name: 'Firm', moduleName: 'app', moduleLoadPath: 'js/app.js' }
    // Playwright asks the route registered last first, so each call overrides the list served
    // before it.
    const serveList = (domain: string) =>
      page.route('**/custom-config/front?*', (route) => route.fulfill({ json: [{ ...entry, domain }] }))
    await page.route('*://firm.example/**', (route) =>
      route.fulfill({
        contentType: 'text/javascript',
        body: `window.firm = document.querySelector('#app').childElementCount`,
      }),
    )

    await serveList('https://firm.example/')
    await page.goto('/#/login')
    await expect(page.getByLabel('密码')).toBeVisible()
    expect(await page.evaluate('window.firm')).toBe(0)

    // Neither the list nor the code answers: the last known list holds, and the app starts without the code.
    await page.route('**/custom-config/front?*', () => undefined)
    await page.route('https://firm.example/**', () => undefined)
    // Waiting for this request shows that the app still knew the address without a fresh list,
    // since the route above leaves the list unanswered.
    const asked = page.waitForRequest('https://firm.example/**')
    // The page itself counts as loaded only with the code.
    await page.reload({ waitUntil: 'commit' })
    await asked
    await expect(page.getByLabel('密码')).toBeVisible({ timeout: 30_000 })

    await serveList('http://firm.example/')
    // Drops the remembered list, so that what is tested is the new entry and not the https address
    // kept from before.
    await page.evaluate(() => localStorage.removeItem('customModules'))
    await page.reload()
    await expect(page.getByLabel('密码')).toBeVisible()
    // A new page starts with a new window, so a value here could come only from the http script
    // having run.
    expect(await page.evaluate('window.firm')).toBeUndefined()
  },
)

test.describe('links from other systems', () => {
  // Links come in two shapes: with the token as the last part of the path behind the hash, or as
  // outTokenVal in a query before it. Both lead to addresses in which a 0 stands where the token
  // would be.
  const cases = [
    {
      name: 'a class of which the visitor is a member opens',
      link: '/#/train-new/class/out-resource/org/enrolled/learner',
      end: /#\/train-new\/class\/outDetail\/0\/enrolled\/0$/,
    },
    {
      name: 'a course opens',
      link: '/#/study/course/out-resource/org/fire-safety/learner',
      end: /#\/study\/course\/outDetail\/org\/fire-safety\/0$/,
    },
    {
      name: 'a subject of the resource platform opens',
      link: '/?id=subject-service&code=c&outTokenVal=learner#/study/subject/out-detail',
      end: /#\/study\/subject\/outDetail\/0\/subject-service\/0$/,
    },
    {
      name: 'a class whose enrolment is still closed says so',
      link: '/?id=later&code=c&outTokenVal=learner&type=4#/train-new/class/out-detail',
      end: /#\/errorPage/,
      text: '当前培训班报名尚未开始!',
    },
    {
      name: 'a refused token is told why',
      link: '/#/study/course/out-resource/org/fire-safety/nobody',
      end: /#\/errorPage/,
      text: '验证失败',
    },
  ]
  for (const { name, link, end, text } of cases) {
    visitorTest(name, async ({ page }) => {
      await page.goto(link)
      await expect(page).toHaveURL(end)
      // The token must be gone from the address, neither its parameter nor its value left to be
      // copied or found in the history.
      expect(page.url()).not.toMatch(/outTokenVal|learner/)
      if (text) await expect(page.getByRole('alert')).toContainText(text)
    })
  }

  visitorTest('an activity that is a page of this very app opens there', async ({ page }) => {
    await page.goto('/?id=own-page&code=c&outTokenVal=learner&type=2#/train-new/class/out-detail')
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  })

  visitorTest(
    'what is not for the visitor says so, though the platform gives no reason',
    async ({ page }) => {
      await trouble(page, { path: '/subject-service', status: 403, errorCode: 1 })
      await page.goto('/?id=subject-service&code=c&outTokenVal=learner#/study/subject/out-detail')
      // The whole text is compared, so nothing may be added to the general message when the
      // platform sends none of its own.
      await expect(page.getByRole('alert')).toHaveText('暂无访问权限')
    },
  )

  test('pasted into the open app or tapped in a text, a link of somebody else changes the account only when asked to', async ({
    page,
    learner,
  }) => {
    await page.goto('/#/profile/setting')
    await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
    // The stored session is compared as a raw string: unchanged after declining, different after
    // the change of accounts.
    const session = () => page.evaluate(() => localStorage.getItem('save_cookie'))
    const own = await session()
    const answer = async (name: string) => {
      const box = page.getByRole('dialog')
      await expect(box).toContainText('此前登录的是林晓雯的账号，而此链接将登录林晓雯的账号')
      await box.getByRole('button', { name, exact: true }).click()
    }
    const course = '/#/study/course/out-resource/org/fire-safety/learner'
    // The link differs from the open page only behind the hash, so the browser loads nothing anew
    // and the running app has to notice it.
    const paste = () => page.evaluate((link) => (location.href = link), course)
    await paste()
    await answer('不切换')
    await expect(page).toHaveURL(/#\/home$/)

    // The ampersands are escaped because the address goes into an HTML attribute; the browser
    // turns them back when it parses the message.
    const subject = '/?id=subject-service&amp;code=c&amp;outTokenVal=learner#/study/subject/out-detail'
    const content = `<a href="${course}">课程</a><a href="${subject}">专题</a>`
    await page.route('**/message-notice/links', (route) => route.fulfill({ json: { id: 'links', content } }))
    // The two links take different ways: the first differs before the hash, which would normally
    // load the page anew, the second only behind it. Both must ask first.
    for (const name of ['专题', '课程']) {
      await page.goto('/#/message/details/links')
      await page.getByRole('link', { name }).click()
      await answer('不切换')
      await expect(page).toHaveURL(/#\/home$/)
    }
    expect(await session()).toBe(own)

    // The phone still knows whose the session was.
    await page.request.post('/demo-backend/end-session', { data: { account: learner } })
    // This screen needs a session, and the backend has just ended it, so the app lands on the
    // login page.
    await page.evaluate(() => (location.hash = '#/profile/myexam'))
    await expect(page).toHaveURL(/#\/login/)
    await paste()
    await answer('切换账号')
    await expect(page).toHaveURL(/outDetail\/org\/fire-safety/)
    expect(await session()).not.toBe(own)
  })

  test('whoever declines to change accounts as the app starts is at home', async ({ page }) => {
    await page.goto('/#/profile/setting')
    await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
    await page.addInitScript(() => sessionStorage.removeItem('prestart'))
    // From the open app the next address would be a mere change of hash. Going by way of an empty
    // page forces a real start, and the init script clears the session's mark before it.
    await page.goto('about:blank')
    await page.goto('/#/study/course/out-resource/org/fire-safety/learner')
    await page.getByRole('button', { name: '不切换' }).click()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    await expect(page).toHaveURL(/#\/home$/)
  })

  visitorTest(
    'a session that the platform refuses ends on the page that says so, not on the login page',
    async ({ page }) => {
      await trouble(page, { path: 'auth-registered', status: 401, errorCode: 90127 })
      await page.goto('/#/study/course/out-resource/org/fire-safety/learner')
      await expect(page.getByRole('alert')).toContainText('企业已过期')
      await page.getByRole('button', { name: '返回首页' }).click()
      await expect(page).toHaveURL(/#\/home$/)
    },
  )

  visitorTest('a platform that is silent is told before the mask drops', async ({ page }) => {
    // The clock has to be replaced before the app loads, or its timers would run on real time.
    // Moving it on by 19 seconds then takes no waiting, and the message must have come by that
    // time while the request is still held.
    await page.clock.install()
    const answer = await hold(page, '**/auth-registered')
    await page.goto('/#/study/course/out-resource/org/fire-safety/learner')
    await answer.isAsked
    await page.clock.runFor(19_000)
    await expect(page.getByRole('alert')).toContainText('网络连接失败')
  })
})

visitorTest(
  'a scanned code leads to the sign-in for what it names, also on the first visit',
  async ({ page }) => {
    await page.addInitScript(() => localStorage.setItem('guided', '1'))
    // The value of routerPath contains a question mark of its own. Only "&" parts parameters, so
    // "?from=x" belongs to the path and has to survive in the redirect.
    await page.goto('/?routerPath=/study/course/detail/7?from=x')
    await expect(page).toHaveURL(/#\/login\?redirect=\/study\/course\/detail\/7\?from=x$/)
  },
)

visitorTest(
  'who would rather not sign in for a scanned lottery gets back to the home page',
  async ({ page }) => {
    await skipStartPages(page)
    await page.goto('/#/home?lotteryId=lottery-spring')
    await expect(page.getByLabel('密码')).toBeVisible()
    await page.goBack()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    // The address must have lost the lottery's id, otherwise going back would lead straight to the
    // sign-in again.
    await expect(page).toHaveURL(/#\/home$/)
  },
)

test('a link that opens the app on an iPhone leads to what it names', async ({ page }) => {
  await page.goto('/?phone=ios#/profile/setting')
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  // Plays the phone's part in handing a link to the running app; this type and id have to open the
  // knowledge page numbered 42.
  await page.evaluate(() => window.demoPhone!.fireUniversalLink({ id: '42', type: '3' }))
  await expect(page).toHaveURL(/#\/knowledge\/detail\/42/)
})

test('a link that comes while the app still starts leads to what it names', async ({ page }) => {
  const firstScreen = await hold(page, '**/assets/HomeView-*.js')
  // Waits only for the first bytes, because the held file may keep the page from counting as
  // loaded.
  await page.goto('/#/home', { waitUntil: 'commit' })
  await firstScreen.isAsked
  await page.evaluate(() => (location.hash = '#/study/course/detail/fire-safety'))
  firstScreen.release()
  await expect(page.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
  // The home screen, though it was overtaken before it stood, must still be one step back in the
  // history.
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
})

test('an address that would run a script is neither framed nor opened', async ({ page }) => {
  await page.goto('/#/resourcesUrl?address=javascript:parent.document.title=1&titleName=News')
  await expect(page.getByText('错误的链接地址')).toBeVisible()
  // The message alone would not show that no frame was made beside it.
  await expect(page.locator('iframe')).toHaveCount(0)
})

test('a partner site gets the token, a disguised one nothing', async ({ page }) => {
  await page.route('https://partner.example/**', (route) => route.fulfill({ body: 'Partner' }))
  const back = encodeURIComponent('https://partner.example/in')
  // The state is given with a plus sign and must come back as "%2B": read as form data it would
  // turn into a blank and no longer match what the partner sent.
  await page.goto(`/oauth2-center.html?redirect_uri=${back}&state=s+1`)
  await expect(page).toHaveURL(/^https:\/\/partner\.example\/in\?&code=[\w-]{36}&state=s%2B1$/)

  // "%2540" becomes "%40" when decoded once and "@" when decoded twice. Then everything before it
  // would be a user name and evil.example the real host.
  await page.goto('/oauth2-center.html?redirect_uri=https://partner.example%2540evil.example')
  // Gives a redirect time to happen, so that the progress bar seen afterwards means the page has
  // stayed.
  await page.waitForLoadState('networkidle')
  await expect(page.getByRole('progressbar')).toBeVisible()
})
