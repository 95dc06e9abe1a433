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
