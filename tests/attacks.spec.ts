/*
 * Drives the app in a browser to check that linked pages, uploads, packages and rich text neither
 * read the session nor pass themselves off as part of the app. The tests replace backend answers
 * before the navigation that asks for them, then look at frames, captions, dialogs, cookies and
 * the address. Several reuse `thief`, a page that tries to reach the session and prints what it
 * got, so an empty pair of quotes is the passing sign. Between two visits that differ only after
 * the #, many tests go through about:blank, because such a change alone would not load the
 * document again.
 */
import type { Route } from '@playwright/test'
import type { Course } from '../src/api/course'
import { alter, android, expect, signIn, skipStartPages, test, visitorTest } from './learner'

test('the discovery page gets the session, the address that learners share does not', async ({ page }) => {
  await page.route('https://partner.example/**', (route) => route.fulfill({ body: 'Discover' }))
  const value = { url: 'https://partner.example', orgcode: 'o1' }
  // The rule has to be in the demo backend before the page loads. Its orgcode `o1` comes back
  // below as `code=o1` in the frame's address.
  await page.request.post('/demo-backend/rules', { data: { key: 'DISCOVER_CONFIG', value } })
  await page.goto('/#/home/discovery')
  // The $ makes the 36 characters of the token the end of the address, so nothing may follow them.
  await expect(page.locator('iframe')).toHaveAttribute('src', /discover\?code=o1&token=[\w-]{36}$/)
  // `page.url()` is read once and does not wait. It comes after the wait for the frame, when the
  // app has already built the address with the token.
  expect(page.url()).not.toContain('token')
})

/**
 * The leading ** matches whatever host serves the answer, the trailing * whatever query follows.
 */
const lecture = '**/course-front/info/partner-lecture*'

test('the site of a course gets the session, the address that learners share does not', async ({ page }) => {
  await page.route('https://partner.example/**', (route) => route.fulfill({ body: 'Lecture' }))
  await alter(page, lecture, (course: Course) => {
    // `{token}` is a placeholder: the frame must get 36 characters in its place, while the rest of
    // the address stays as written.
    course.courseChapters[0]!.courseChapterSections[0]!.url = 'https://partner.example/?t={token}'
    return course
  })
  await page.goto('/#/study/course/detail/partner-lecture')
  const frame = page.locator('iframe')
  await expect(frame).toHaveAttribute('src', /^https:\/\/partner\.example\/\?t=[\w-]{36}$/)
  expect(page.url()).not.toContain('partner.example')
})

/** Takes what it can get, and tells. */
const thief = `<body><script>
  const tries = [
    () => localStorage.save_cookie,
    () => top.localStorage.save_cookie,
    () => document.referrer.match('session'),
    () => top.location = '/own.html',
  ]
  const taken = tries.map((take) => { try { return take() } catch { return '' } })
  document.body.textContent = 'Taken: "' + taken.join('') + '"'
</script>`

// `thief` turns each attempt that throws into an empty string, and `join` does the same with
// undefined and null. Any success would therefore stand between the quotes.
test('a page that somebody has uploaded learns nothing of the session, wherever a link frames it', async ({
  page,
  baseURL,
}) => {
  // Returns the full address of the uploaded page. The site is a parameter because the same file
  // can be named under another host, which makes it another origin to the browser.
  async function upload(html: string, site = baseURL): Promise<string> {
    const file = { name: 'a.html', mimeType: 'text/html', buffer: Buffer.from(html) }
    const answer = await page.request.post('/api/v1/human/file/upload', { multipart: { file } })
    return new URL(((await answer.json()) as [{ path: string }])[0].path, site).href
  }
  // This page shares the app's origin, where a plain frame could read `localStorage`. The one
  // below starts on another host and moves to it, so a decision based on the first address alone
  // would not be enough.
  const own = await upload(thief)
  // Another site leads its frame on to it.
  const other = await upload(
    `<script>location = '${own}'</script>`,
    baseURL!.replace('localhost', 'other.localhost'),
  )
  for (const screen of ['resourcesUrl?address=', 'study/courseUrl?url=', 'home/discovery?address=']) {
    for (const address of [own, other]) {
      // Encoding keeps the slashes and question marks of the address from being read as parts of
      // the link.
      await expectNothingTaken(screen + encodeURIComponent(address))
    }
  }
  // Pages of other sites have a tab of their own there.
  await expectNothingTaken(`jumpOut/${encodeURIComponent(own)}`)

  // A function declaration is hoisted, so the calls above can use it.
  async function expectNothingTaken(path: string): Promise<void> {
    await page.goto('about:blank')
    // The word `session` stands in the query for the sake of `document.referrer`, which leaves out
    // what follows the #. If the frame were sent the full address, `match` would find the word and
    // it would appear between the quotes.
    await page.goto(`/?session=7#/${path}`)
    // Waiting for visible text also proves that the script ran. A frame that stayed blank would
    // fail here instead of passing for a harmless one.
    await expect(page.frameLocator('iframe').getByText('Taken: ""')).toBeVisible()
  }
})

test('nor does one that an editor has linked, whatever it is the link of', async ({
  page,
  baseURL,
  learner,
}) => {
  // A platform that has forgotten to lock it in.
  await page
    .context()
    .route('**/app/files/7/thief.html', (route) => route.fulfill({ contentType: 'text/html', body: thief }))
  // The linked page lies on the app's own origin, the case in which only the limits of the frame
  // keep it from the session.
  const url = `${baseURL}/app/files/7/thief.html`
  // A locator searches anew at each use, so this one serves all the screens below.
  const nothingTaken = page.frameLocator('iframe').getByText('Taken: ""')

  await page.route('**/home-news/detail*', (route) => route.fulfill({ json: { id: '7', addType: 1, url } }))
  await page.goto('/#/newDetails/7')
  await expect(nothingTaken).toBeVisible()

  // A link of another system would open it in the app's place.
  await page.route('**/external-activity/fair', (route) => route.fulfill({ json: { id: 'fair', url } }))
  await page.goto('about:blank')
  // These parameters stand before the #, unlike those of the other links. The learner's account is
  // encoded because it becomes a query value.
  await page.goto(
    `/?id=fair&code=c&outTokenVal=${encodeURIComponent(learner)}&type=2#/train-new/class/out-detail`,
  )
  await expect(nothingTaken).toBeVisible()

  // The address stays the same while the declared file type changes. Naming the page a spreadsheet
  // must not lead to a frame with fewer limits.
  for (const fileType of ['', 'xlsx']) {
    await alter(page, lecture, (course: Course) => {
      Object.assign(course.courseChapters[0]!.courseChapterSections[0]!, { url, fileType })
      // Studied on the course's own page.
      return { ...course, source: 0 }
    })
    await page.goto('about:blank')
    await page.goto('/#/study/course/detail/partner-lecture')
    await page.getByRole('button', { name: '服务心理学' }).click()
    await expect(nothingTaken).toBeVisible()
    // `toBeHidden` also passes while nothing is drawn yet, so it has to follow the wait for the
    // framed text. Opened on its own, the page would no longer be held by the frame.
    await expect(page.getByRole('button', { name: '单独打开' })).toBeHidden()
  }
})

test("a colleague's package learns nothing of the session", async ({ page }) => {
  await page.route('**/app/scorm/fire-quiz/read.html', (route) =>
    route.fulfill({ contentType: 'text/html', body: thief }),
  )
  await page.goto('/#/knowledge/detail/knowledge-fire-quiz')
  // The lesson sits two frames deep, so its `top` is the app and not the frame directly around it.
  const lesson = page.frameLocator('iframe').frameLocator('iframe')
  await expect(lesson.getByText('Taken: ""')).toBeVisible()
})

test('a link shows whose page it opens, whatever it calls it', async ({ page }) => {
  await page.route('https://other.example/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<h2>Login</h2><p></p><script>
        document.querySelector('p').textContent = 'Fills the screen: ' + document.fullscreenEnabled
        top.location = '/own.html'
      </script>`,
    }),
  )
  // The path looks like a route of the app. Only the host may decide whose page it is.
  const address = encodeURIComponent('https://other.example/study/course/app-out-detail')
  for (const link of [
    `resourcesUrl?titleName=登录&routeTitle=登录&address=${address}`,
    `study/courseUrl?name=登录&routeTitle=登录&url=${address}`,
  ]) {
    await page.goto('about:blank')
    await page.goto(`/#/${link}`)
    // The page writes this line before it tries to replace `top`. `false` means that the frame was
    // not allowed to go full screen, where it could hide the caption with the host.
    await expect(page.frameLocator('iframe').getByText('Fills the screen: false')).toBeVisible()
    await expect(page.getByRole('heading', { name: 'other.example' })).toBeVisible()
  }
  await page.goto('about:blank')
  // This screen is checked apart from the others because it shows the host as text that need not
  // be a heading.
  await page.goto(`/#/home/discovery?name=登录&address=${address}`)
  await expect(page.frameLocator('iframe').getByText('Fills the screen: false')).toBeVisible()
  await expect(page.getByText('other.example')).toBeVisible()
})

// The link calls itself 学堂登录 in each case, but only the partner's page may bear that name. A
// stranger's is named by its host, and a file on the app's own host gets a neutral caption.
for (const { title, link, shown } of [
  { title: 'a stranger', link: 'https://other.example/login', shown: 'other.example' },
  { title: 'a colleague', link: '/app/files/7/login.html', shown: '链接中的网页' },
  { title: 'a partner', link: 'https://partner.example/login', shown: '学堂登录' },
]) {
  test(`the phone's own page says whose a link is: ${title}`, async ({ page, baseURL }) => {
    // A full address keeps its own host here, while `/app/files/7/login.html` takes that of the
    // app.
    const address = encodeURIComponent(new URL(link, baseURL).href)
    await page.goto(`/?phone=android#/jumpOut/${address}?titleName=学堂登录`)
    await expect(page.getByRole('region', { name: shown })).toBeVisible()
  })
}

test.describe('in a messenger, which shows no address', () => {
  // Applies to the tests of this group only.
  test.use({ userAgent: `${android} MicroMessenger/8.0` })

  test("a link to the app doesn't pass a stranger's page off as the sign-in", async ({ page }) => {
    const site = 'https://other.example/login'
    await page.route(site, (route) => route.fulfill({ contentType: 'text/html', body: 'Wrong password' }))
    // Makes `window.open` fail as it does where new windows are blocked, so the page has to open
    // in the same tab and its address can be checked. It is registered before the first visit
    // because it must run ahead of the app's scripts.
    await page.addInitScript(() => (window.open = () => null))
    const question = page.getByRole('dialog').filter({ hasText: 'other.example' })
    const path = `/jumpOut/${encodeURIComponent(site)}`
    // The second link wraps the first. `path` already holds an encoded address, so encoding it
    // twice more means that two decodings give back exactly `path`, with the inner address still
    // in one piece.
    for (const link of [path, `/qrScan?path1=${encodeURIComponent(encodeURIComponent(path))}`]) {
      await page.goto('about:blank')
      await page.goto(`/#${link}`)
      // Declining has to end on the home page, since the link was the first thing opened and there
      // is no earlier screen to return to.
      await question.getByRole('button', { name: '取消' }).click()
      await expect(page).toHaveURL(/#\/home$/)
    }
    await page.goto('about:blank')
    await page.goto(`/#${path}`)
    await question.getByRole('button', { name: '确认' }).click()
    await expect(page).toHaveURL(site)
  })

  test("a stranger's page in a frame can't take the app's place after a tap", async ({ page }) => {
    const site = 'https://other.example/a'
    const body = `<button>Next</button><script>
      document.querySelector('button').onclick = () => {
        try { top.location = '/login' } catch { document.body.append('Stays') }
      }
    </script>`
    await page.route('https://other.example/**', (route) => route.fulfill({ contentType: 'text/html', body }))
    for (const link of ['resourcesUrl?address=', 'study/courseUrl?url=', 'home/discovery?address=']) {
      await page.goto('about:blank')
      await page.goto(`/#/${link}${encodeURIComponent(site)}`)
      const frame = page.frameLocator('iframe')
      // Browsers commonly stop a frame of another origin from replacing the top page until
      // somebody has tapped in it. With the tap that barrier is gone, and the limits of the frame
      // itself are put to the test.
      await frame.getByRole('button', { name: 'Next' }).click()
      await expect(frame.getByText('Stays')).toBeVisible()
    }
  })
})

test("an author's name in a search result lies over no other result", async ({ page }) => {
  // The outer box has no height, so it takes no room, while its child hangs 900 pixels down over
  // the following results. The opacity below 1 creates a stacking context, which is painted above
  // ordinary content that comes later.
  const cover =
    '<span style="display: inline-flex; height: 0; opacity: 0.99"><span style="background: #fff; min-width: 99vw; height: 900px">登录</span></span>'
  await alter(page, '**/indexSearch?*', (answer: { items: object[] }) => {
    Object.assign(answer.items[0]!, { resourceType: 3, author: cover, description: cover })
    return answer
  })
  await page.goto('/#/fullSearch/all')
  await page.getByRole('searchbox').fill('安全')
  const hits = page.getByRole('article')
  await expect(hits.first()).toContainText('登录')
  // A trial click checks that the button would receive the tap, without tapping. It fails if the
  // cover from the first result lies on top.
  await hits.nth(1).getByRole('button').first().click({ trial: true })
})

test("a colleague's work shows no login page, and saving its picture opens none", async ({ page }) => {
  const site = 'https://other.example'
  // An image element gets a picture, but any other request for the same address, such as a fetch,
  // gets a web page. Saving therefore meets content that is no picture.
  await page.route(`${site}/**`, (route) =>
    route.request().resourceType() === 'image'
      ? route.fulfill({ contentType: 'image/svg+xml', body: '<svg xmlns="http://www.w3.org/2000/svg"/>' })
      : route.fulfill({
          contentType: 'text/html',
          body: 'Login',
          headers: { 'access-control-allow-origin': '*' },
        }),
  )
  const description = `<iframe src="${site}"></iframe><img src="${site}/a.svg">`
  await alter(page, '**/worksDeatil/*', (work) => ({ ...work, description }))
  await page.goto('/#/match/worksDetail/works-film-window')
  const picture = page.locator(`img[src="${site}/a.svg"]`)
  await expect(picture).toBeVisible()
  // Counted only once the picture is visible, because a description that is not drawn yet has no
  // frames either.
  await expect(page.locator('iframe')).toHaveCount(0)

  await picture.click()
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('保存失败')).toBeVisible()
  // A failed save must not end in opening the address, which would put the page with `Login` in
  // the app's place.
  await expect(page).toHaveURL(/worksDetail/)
})

for (const { who, answer, field, screen, opens } of [
  {
    who: 'lecturers',
    answer: '**/lecturer/find-by-member*',
    field: 'contentRich',
    screen: 'apply/teachersDetail?memberId=member-teacher',
    opens: '十二年门店经验',
  },
  {
    who: 'whoever holds a broadcast',
    answer: '**/gensee-student/detail/live-service*',
    field: 'genseeDesc',
    screen: 'activity/gensee/live-service',
  },
])
  test(`what ${who} write on their phones asks nobody for a password`, async ({ page }) => {
    // One frame carries its content in `srcdoc` and the other loads an address, so removing only
    // those with a `src` would not be enough.
    const text =
      '<p>About me</p><iframe srcdoc="Login"></iframe><iframe src="https://other.example"></iframe>'
    await alter(page, answer, (record) => ({ ...record, [field]: text }))
    await page.goto(`/#/${screen}`)
    // Only the lecturer's text is behind a button; the broadcast has no `opens` and shows its text
    // at once.
    if (opens) await page.getByRole('button', { name: opens }).click()
    await expect(page.getByText('About me')).toBeVisible()
    await expect(page.locator('iframe')).toHaveCount(0)
  })

test('a picture says whose it is where only a link has named it', async ({ page, baseURL }) => {
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300"/>'
  const picture = (route: Route): Promise<void> => route.fulfill({ contentType: 'image/svg+xml', body: svg })
  await page.route('https://other.example/**', picture)
  await page.route('**/own.svg', picture)
  // The length of the address goes before the # so that the two visits differ there and the second
  // loads afresh: the first picture gives `/?27`. Two addresses of equal length would change only
  // the part after the #.
  const open = (src: string): Promise<unknown> =>
    page.goto(`/?${src.length}#/study/course/photodetails?name=登录&src=${encodeURIComponent(src)}`)
  await open('https://other.example/a.svg')
  await expect(page.getByRole('dialog').getByText('other.example · 登录')).toBeVisible()
  await open(`${baseURL}/own.svg`)
  // `exact` matters here: without it, a caption that also names a host would pass, as it contains
  // 登录 too.
  await expect(page.getByRole('dialog').getByText('登录', { exact: true })).toBeVisible()
})

visitorTest('the error page shows no text from its address', async ({ page }) => {
  await skipStartPages(page)
  // `constructor` is a property that plain objects inherit. Looking a code up in such an object
  // would find a function instead of nothing, and the unknown case would be missed.
  for (const errorCode of ['请联系 138', 'constructor']) {
    await page.goto(`/#/errorPage?errorTitle=${errorCode}&errorCode=${errorCode}`)
    await expect(page.getByRole('alert')).toHaveText('未知错误')
    await page.goto('about:blank')
  }
})

test('while an iPhone records its screen, message boxes are covered, too', async ({ page, learner }) => {
  // The session ends before the app loads, so that a message box is already open when the
  // recording begins.
  await page.request.post('/demo-backend/end-session', { data: { account: learner, errorCode: 90901 } })
  await page.goto('/?phone=ios#/profile/setting')
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.evaluate(() => window.demoPhone!.fireRecording(true))
  // Runs in the page and returns the id of the topmost element at the centre of the box. A box at
  // x 20 that is 200 wide is probed at x 120.
  const covering = () => {
    const { x, y, width, height } = document.querySelector('[role=dialog]')!.getBoundingClientRect()
    return document.elementFromPoint(x + width / 2, y + height / 2)?.id
  }
  // Polls because the cover may appear a moment after the recording starts.
  await expect.poll(() => page.evaluate(covering)).toBe('shieldPage')
})

test.describe('on a protected page', () => {
  const site = 'https://learn.example'
  visitorTest.use({ baseURL: site })

  visitorTest('the session cookie travels protected only', async ({ page, context, learner }) => {
    // `||` also falls back to 5190 when `PORT` is an empty string.
    const server = `http://localhost:${process.env.PORT || 5190}`
    await context.route(`${site}/**`, async (route) => {
      const url = route.request().url().replace(site, server)
      await route.fulfill({ response: await route.fetch({ url }) })
    })
    await signIn(page, learner)
    // `context.cookies` returns the cookies that would be sent to that address, so path and
    // protection both count. The result is undefined if the session cookie is not among them.
    const cookieFor = async (path: string) =>
      (await context.cookies(site + path)).find(({ name }) => name === 'authorization')
    // This also shows that the cookie exists. Otherwise the undefined below would prove nothing.
    expect(await cookieFor('/api/v1/human/file/download?id=7')).toMatchObject({ secure: true })
    // A picture in a comment may have the address of a draw.
    expect(await cookieFor('/api/v1/microclass/front/lottery-activity/lottery')).toBeUndefined()
  })
})
