/*
 * Browser tests of the ways into the app: a protected address opened without a sign-in, the start
 * page, the login address for a learner who is signed in already, and an engine too old to run the
 * scripts. Where visitorTest is used, the page starts without a session, so the sign-in form is
 * filled in by hand.
 */
import { expect, openHome, skipStartPages, test, visitorTest } from './learner'

visitorTest('a protected address asks for the sign-in and opens afterwards', async ({ page, learner }) => {
  await skipStartPages(page)
  await page.goto('/#/study/course/index')
  await expect(page).toHaveURL(/#\/login\?redirect=\/study\/course\/index/)
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
  await page.reload()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
})

visitorTest('the start page leads on, also where its own address opens the app', async ({ page }) => {
  await page.goto('/#/prestart')
  await expect(page).toHaveURL(/#\/guide$/)
})

test('the address of the login page leads a signed-in learner home, on a new visit and on a reload', async ({
  context,
  page,
}) => {
  await openHome(page)
  const nextVisit = await context.newPage()
  await nextVisit.goto('/#/login')
  await expect(nextVisit).toHaveURL(/#\/home$/)

  // A goto that changes only the hash stays in the same document. The blank page in between makes
  // the next one a full load.
  await page.goto('about:blank')
  await page.goto('/#/login')
  await expect(page).toHaveURL(/#\/home$/)
})

for (const address of ['/', '/wechat-auth.html?code=x', '/oauth2-center.html'])
  test(`a web view that is too old for the app says at ${address} what to do`, async ({ page }) => {
    await page.addInitScript(() => {
      window.Function = function () {
        throw new SyntaxError("Unexpected token '='")
      } as unknown as FunctionConstructor
    })
    // No engine can parse this, so scripts ending in .js or .ts fail on arrival, and the notice
    // cannot depend on them.
    const unreadable = { contentType: 'text/javascript', body: 'a ? ? = 1' }
    await page.route('**/*.{js,ts}', (route) => route.fulfill(unreadable))
    await page.goto(address)
    await expect(page.getByText('系统或浏览器版本过低')).toBeVisible()
    await expect(page.locator('.start-wait')).toBeHidden()
  })
