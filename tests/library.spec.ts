/*
 * Walks through the app's libraries as a learner would: filtering, opening a document, a teacher
 * or a project, and coming back. Tests that start at home share one helper, which goes through the
 * applications tab to a library by its name. Some change or delay the platform's answers first,
 * and one counts the requests that the platform has received, to see what the screen alone does
 * not show.
 */
import type { Page } from '@playwright/test'
import { alter, expect, hold, openHome, received, signInPhone, tapUntil, test } from './learner'

/**
 * The exact name matters, since longer names that contain it would match too. Documents, whose
 * names carry more text, are looked up by pattern instead.
 */
const button = (page: Page, name: string): ReturnType<Page['getByRole']> =>
  page.getByRole('button', { name, exact: true })

async function openLibrary(page: Page, name: string): Promise<void> {
  await openHome(page)
  await page.getByRole('navigation', { name: '主导航' }).getByText('应用').click()
  await button(page, name).click()
}

test('from a library to a document that is read, and back to the same place', async ({ page }) => {
  await openLibrary(page, '案例库')
  await button(page, '案例目录').click()
  await button(page, '服务').click()
  await button(page, '差评挽回').click()
  const document = page.getByRole('button', { name: /^差评挽回：案例全文/ })
  await expect(page.getByRole('button', { name: /^断码不断单/ })).toHaveCount(0)

  await document.click()
  await expect(page.getByText('1 / 5')).toBeVisible()
  await button(page, '返回').click()
  // The chosen folder has to outlast the document: both the choice and its list are there again
  // without a new tap.
  await expect(button(page, '差评挽回')).toBeVisible()
  await expect(document).toBeVisible()

  // Another library begins with all that it holds.
  await tapUntil(button(page, '返回'), button(page, '知识库'))
  await button(page, '知识库').click()
  await expect(button(page, '知识目录')).toBeVisible()
  await expect(page.getByRole('button', { name: /^退换货操作步骤/ })).toBeVisible()
})

test('the last choice counts, however late the one before is answered', async ({ page }) => {
  await openLibrary(page, '课件库')
  const film = page.getByRole('button', { name: /\.mp4/ })
  // The button bears the name of the present choice, so the second call below starts from PPT and
  // no longer from 全部.
  const choose = async (from: string, to: string): Promise<void> => {
    await button(page, from).click()
    await button(page, to).click()
  }
  // Has to stand before the first choice, whose request it keeps back. The second choice is then
  // answered first, and arrive waits until the page has dealt with the late one.
  const late = await hold(page, /front-list.*type=5/)
  await choose('全部', 'PPT')
  await choose('PPT', 'MP4')
  await expect(film.first()).toBeVisible()
  await late.arrive()
  await expect(page.getByRole('button', { name: /\.pptx/ })).toHaveCount(0)
  await expect(film.first()).toBeVisible()
})

test('a teacher is found by level, introduced, and their course opened', async ({ page }) => {
  // The bold text is to show as bold, while the picture's onerror would leave a mark on window if
  // it ran.
  const contentRich = '<b>三十场</b><img src=x onerror="window.attacked = true">'
  await alter(page, '**/find-by-member*', (teacher) => ({ ...teacher, contentRich }))
  await openLibrary(page, '师资库')
  await button(page, '讲师级别').click()
  await button(page, '高级讲师').click()
  await button(page, '全部').last().click()
  await expect(page.getByRole('button', { name: /中级讲师/ })).toHaveCount(0)
  await page.getByRole('button', { name: /^周启明/ }).click()

  await page.getByRole('button', { name: /门店经验/ }).click()
  await expect(page.locator('b', { hasText: '三十场' })).toBeVisible()
  await button(page, '关闭').click()
  expect(await page.evaluate(() => 'attacked' in window)).toBe(false)

  await page.getByRole('tab', { name: '可授课程' }).click()
  await expect(page.getByText('授课范围')).toHaveCount(2)
  await page.getByRole('tab', { name: '在线课程' }).click()
  await page.getByRole('button', { name: /消防安全入门/ }).click()
  await expect(page).toHaveURL(/course\/detail\/fire-safety/)
})

test('teachers and projects are closed to some', async ({ browser }) => {
  const phone = await browser.newContext()
  // The sign-in works through an init script, which reaches only documents loaded afterwards: it
  // has to come before the first visit.
  await signInPhone(phone, 'lecturer')
  const page = await phone.newPage()
  await openLibrary(page, '师资库')
  await expect(page.getByText('您暂无浏览权限！')).toBeVisible()
  await expect(page).toHaveURL(/apply\/index/)
  await phone.close()
})

test('a project shows its stages, and files that only its supplier has', async ({ page }) => {
  await openLibrary(page, '项目库')
  await page.getByRole('button', { name: /^第一次带团队（冬季班）/ }).click()
  // The first stage is passed: the second one stands open.
  await expect(page.getByText('布置任务：说清楚，也听得懂')).toBeVisible()
  await page.getByRole('button', { name: /^第一阶段/ }).click()
  await expect(page.getByText('开班：角色的变化')).toBeVisible()
  await expect(page.getByText('布置任务：说清楚，也听得懂')).toHaveCount(0)

  await button(page, '返回').click()
  await page.getByRole('button', { name: /^急救员实操班/ }).click()
  await button(page, '班级资料').click()
  await expect(page.getByText('学员手册.pdf')).toHaveCount(0)
  await button(page, '课堂互动包.zip').click()
  await expect(page.getByText('请在学习平台的电脑版网站打开')).toBeVisible()
  await button(page, '课程方案与报价说明.pdf').click()
  await expect(page.getByRole('heading', { name: '供应商课程方案' })).toBeVisible()
  await expect(page.getByText('1 / 5')).toBeVisible()
})

test('a document on the phone is still one of its library', async ({ page }) => {
  await page.goto('/?phone=android#/apply/wares?libraryType=library_case&title=案例库')
  const name = '差评挽回：案例全文.pdf'
  const askedFor = async (path: string): Promise<number> => (await received(page, path)).length
  expect(await askedFor('/library-info/library_case')).toBe(0)
  await page.getByRole('button', { name }).click()
  await button(page, '更多').click()
  await button(page, '下载').click()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('downloadInfo'))).toContain('"status":12')

  // Only the hash changes, so the document and its phone=android stay; a visit to
  // '/#/profile/myDownload' would drop that query.
  await page.evaluate(() => (location.hash = '#/profile/myDownload'))
  await page.getByRole('tab', { name: '已下载' }).click()
  await page.getByRole('button', { name }).click()
  await expect(page.getByTitle(name)).toHaveAttribute('src', /demo-phone-files/)
  // The count goes from 0 to 2 over the two openings, one from the list and one from the
  // downloads. The second shows the phone's own file, and yet the library's path has to be asked,
  // not the general one below.
  expect(await askedFor('/library-info/library_case')).toBe(2)
  expect(await askedFor('/knowledge/front/library_case')).toBe(0)
})
