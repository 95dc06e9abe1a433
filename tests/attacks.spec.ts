import { expect, signIn, skipStartPages, test, visitorTest } from './learner'

test('the discovery page gets the session, the address that learners share does not', async ({ page }) => {
  await page.route('https://partner.example/**', (route) => route.fulfill({ body: 'Discover' }))
  const value = { url: 'https://partner.example', orgcode: 'o1' }
  await page.request.post('/demo-backend/rules', { data: { key: 'DISCOVER_CONFIG', value } })
  await page.goto('/#/home/discovery')
  await expect(page.locator('iframe')).toHaveAttribute('src', /discover\?code=o1&token=[\w-]{36}$/)
  expect(page.url()).not.toContain('token')
})

test('a page that somebody has uploaded learns nothing of the session, wherever a link frames it', async ({
  page,
  baseURL,
}) => {
  const script = `
    const tries = [() => localStorage.save_cookie, () => top.localStorage.save_cookie, () => top.location = '/upload/own.html']
    const taken = tries.map((take) => { try { return take() } catch { return '' } })
    document.body.textContent = 'Taken: "' + taken.join('') + '"'`
  await page.route('**/upload/*.html', (route) =>
    route.fulfill({ contentType: 'text/html', body: `<body><script>${script}</script>` }),
  )
  const upload = encodeURIComponent(`${baseURL}/upload/a.html`)
  for (const screen of ['resourcesUrl?address=', 'study/courseUrl?url=', 'home/discovery?address=']) {
    await page.goto(`/#/${screen}${upload}`)
    await expect(page.frameLocator('iframe').getByText('Taken: ""')).toBeVisible()
  }
})

test("an author's name in a search result lies over no other result", async ({ page }) => {
  const cover =
    '<span style="display: inline-flex; height: 0; opacity: 0.99"><span style="background: #fff; min-width: 99vw; height: 900px">登录</span></span>'
  await page.route('**/indexSearch?*', async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    answer.items[0] = { ...answer.items[0], resourceType: 3, author: cover, description: cover }
    await route.fulfill({ response, json: answer })
  })
  await page.goto('/#/fullSearch/all')
  await page.getByRole('searchbox').fill('安全')
  const hits = page.getByRole('article')
  await expect(hits.first()).toContainText('登录')
  await hits.nth(1).getByRole('button').first().click({ trial: true })
})

visitorTest('the error page shows no text from its address', async ({ page }) => {
  await skipStartPages(page)
  for (const errorCode of ['请联系 138', 'constructor']) {
    await page.goto(`/#/errorPage?errorTitle=${errorCode}&errorCode=${errorCode}`)
    await expect(page.getByRole('alert')).toHaveText('未知错误')
    await page.goto('about:blank')
  }
})

test('while an iPhone records its screen, message boxes are covered, too', async ({ page, learner }) => {
  await page.request.post('/demo-backend/end-session', { data: { account: learner, errorCode: 90901 } })
  await page.goto('/?phone=ios#/profile/setting')
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.evaluate(() => window.demoPhone!.fireRecording(true))
  const covering = () => {
    const { x, y, width, height } = document.querySelector('[role=dialog]')!.getBoundingClientRect()
    return document.elementFromPoint(x + width / 2, y + height / 2)?.id
  }
  await expect.poll(() => page.evaluate(covering)).toBe('shieldPage')
})

test.describe('on a protected page', () => {
  const site = 'https://learn.example'
  visitorTest.use({ baseURL: site })

  visitorTest('the session cookie travels protected only', async ({ page, context, learner }) => {
    const server = `http://localhost:${process.env.PORT || 5190}`
    await context.route(`${site}/**`, async (route) => {
      const url = route.request().url().replace(site, server)
      await route.fulfill({ response: await route.fetch({ url }) })
    })
    await signIn(page, learner)
    const cookies = await context.cookies(site)
    expect(cookies.find(({ name }) => name === 'authorization')).toMatchObject({ secure: true })
  })
})
