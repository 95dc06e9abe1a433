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

test('signing in shows the home page', async ({ page }) => {
  await signIn(page, 'learner+start')
  await expect(page.getByText('林晓雯')).toBeVisible()
})
