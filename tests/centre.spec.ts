import type { Page } from '@playwright/test'
import {
  expect,
  openHome,
  putAside,
  signIn,
  signInPhone,
  signOut,
  skipStartPages,
  test,
  visitorTest,
  received,
  trouble,
} from './learner'

const centre = '/#/home/profile'
const tab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })

async function requestsFor(page: Page, path: string): Promise<number> {
  return (await received(page, path)).length
}

test('the centre shows what waits and opens it, and stands again without any answer', async ({ page }) => {
  await page.request.get('/demo-backend/requests')
  await page.goto(centre)
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  await expect(page.getByRole('button', { name: '我的课程' })).toBeVisible()
  await expect(page.getByRole('button', { name: '我是讲师' })).toBeHidden()

  await page.getByRole('button', { name: '消防安全入门' }).click()
  await expect(page).toHaveURL(/course\/detail\/fire-safety/)
  await page.goBack()
  await expect(page.getByText('去完成').first()).toBeVisible()
  expect(await requestsFor(page, 'check-display-myplw')).toBe(1)

  await trouble(page, { path: '/api/', cut: true })
  await page.reload()
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
  await page.context().setOffline(true)
  await page.waitForFunction(() => !navigator.onLine)
  await page.getByRole('button', { name: '我的收藏' }).click()
  await expect(page.getByText('联网后即可查看')).toBeVisible()
})

test('what was done elsewhere is no task any more once the phone is taken up, and the menu stays in its place', async ({
  page,
  learner,
}) => {
  await page.goto(centre)
  const task = page.getByRole('button', { name: '消防安全入门' })
  await expect(task).toBeVisible()
  const menu = page.getByRole('button', { name: '我的课程' })
  const height = async (): Promise<number> => (await menu.boundingBox())!.y
  const before = await height()
  const data = { account: learner, id: 'fire-safety', minutes: '0' }
  await page.request.post('/demo-backend/commands/finish', { data })
  await putAside(page)
  await expect(task).toBeHidden()

  await trouble(page, { path: 'profile/task', body: '{"items":[]}' })
  await page.getByRole('button', { name: '我的任务' }).click()
  await expect(menu).toBeHidden()
  await page.goBack()
  await expect(page.getByText('暂无待完成的任务')).toBeVisible()
  expect(await height()).toBe(before)
})

test('who leads people finds their duties, and the next person on the phone does not', async ({
  browser,
  learner,
}) => {
  const phone = await browser.newContext()
  await signInPhone(phone, learner.replace('learner', 'manager'))
  const page = await phone.newPage()
  await page.goto(centre)
  const management = page.getByRole('button', { name: '管理主页' })
  await expect(management).toBeVisible()
  await expect(page.getByRole('button', { name: '我的下属' })).toBeVisible()
  await expect(page.getByRole('button', { name: '我的审批' })).toBeHidden()

  await signOut(page)
  await signIn(page, learner)
  await trouble(page, { path: 'member-superior', delay: 3000 })
  await tab(page, '我的').click()
  await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  await expect(page.getByRole('button', { name: '我的课程' })).toBeVisible()
  await expect(management).toBeHidden()
  await phone.close()
})

visitorTest('a visitor finds the menu, which asks them to sign in first', async ({ page }) => {
  await skipStartPages(page)
  await page.goto('/#/home')
  await tab(page, '我的').click()
  await expect(page.getByRole('button', { name: '我的收藏' })).toBeVisible()
  await page.waitForLoadState('networkidle')
  await expect(page).toHaveURL(/#\/home\/profile/)

  await page.getByRole('button', { name: '我的收藏' }).click()
  await expect(page).toHaveURL(/#\/login/)
})

test('the language changes at once and for good, where the firm allows it', async ({ page }) => {
  await openHome(page)
  await page.goto('/#/profile/setting')
  await page.getByRole('button', { name: '语言' }).click()
  const choose = async (name: string, confirm: string) => {
    await page.getByRole('radio', { name }).click()
    await page.getByRole('dialog').getByRole('button', { name: confirm }).click()
  }

  const setRule = (switchLanguage: number) =>
    page.request.post('/demo-backend/rules', {
      data: { key: 'SETTING_LANGUAGE', value: { switchLanguage, languageGroup: '1,2' } },
    })

  await setRule(0)
  await choose('English', '切换')
  await expect(page.getByText('您所在的企业未开放语言切换')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()

  await setRule(1)
  await choose('English', '切换')
  await expect(page.getByRole('heading', { name: 'Language' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Change password' })).toBeVisible()

  await page.goto(centre)
  await expect(page.getByRole('button', { name: 'Learning paths' })).toBeVisible()
  await expect(page.getByRole('navigation').getByRole('button', { name: 'Courses' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: 'Learning paths' })).toBeVisible()
})
