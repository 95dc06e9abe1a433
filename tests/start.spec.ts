import { expect, test } from '@playwright/test'
import { signIn, skipStartPages } from './learner'

test('a protected address asks for the sign-in and opens afterwards', async ({ page }) => {
  await skipStartPages(page)
  await page.goto('/#/study/course/index')
  await expect(page).toHaveURL(/#\/login\?redirect=\/study\/course\/index/)
  await page.getByLabel('账号').fill('learner+redirect')
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
  await page.reload()
  await expect(page).toHaveURL(/#\/study\/course\/index/)
})

test('the address of the login page leads a signed-in learner home, on a new visit and on a reload', async ({
  context,
  page,
}) => {
  await signIn(page, 'learner+again')
  const nextVisit = await context.newPage()
  await nextVisit.goto('/#/login')
  await expect(nextVisit).toHaveURL(/#\/home$/)

  await page.goto('about:blank')
  await page.goto('/#/login')
  await expect(page).toHaveURL(/#\/home$/)
})

test('a firm’s own code runs first, and keeps nobody out when neither it nor its list answers', async ({
  page,
}) => {
  const code = 'https://firm.example/app.js?*'
  const list = '**/custom-config/front?*'
  const modules = [{ moduleName: 'app', domain: 'https://firm.example/', moduleLoadPath: 'app.js' }]
  await page.route(list, (route) => route.fulfill({ json: modules }))
  await page.route(code, (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'document.body.id = "firm"' }),
  )
  await skipStartPages(page)
  await page.goto('/#/login')
  await expect(page.getByLabel('账号')).toBeVisible()
  await expect(page.locator('body')).toHaveId('firm')

  await page.route(list, () => undefined)
  await page.route(code, () => undefined)
  const asked = page.waitForRequest(code)
  await page.reload()
  await asked
  await expect(page.getByLabel('账号')).toBeVisible({ timeout: 9000 })
})
