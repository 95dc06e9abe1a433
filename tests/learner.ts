import { expect, type Page } from '@playwright/test'

/** Signs in as a learner would. Each test may have a colleague of its own: "learner+anything". */
export async function signIn(page: Page, account: string, password = 'learner123'): Promise<void> {
  await skipStartPages(page)
  await page.goto('/#/login')
  await page.getByLabel('账号').fill(account)
  await page.getByLabel('密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL('**/#/home')
}

/** A phone that has seen the start and guide pages before. */
export async function skipStartPages(page: Page): Promise<void> {
  await page.addInitScript(() => {
    localStorage.setItem('guided', '1')
    sessionStorage.setItem('prestart', 'true')
  })
}

/** Starts the app anew: its settings tell whose session the phone has kept. */
export async function expectSessionOf(page: Page, fullName: string): Promise<void> {
  await page.goto('about:blank')
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('heading', { name: fullName })).toBeVisible()
}

export async function signOut(page: Page): Promise<void> {
  await page.goto('/#/profile/setting')
  await page.getByRole('button', { name: '退出登录' }).click()
}
