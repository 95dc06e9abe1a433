/*
 * Walks a learner through the home page and the homes of business units: news, attachments,
 * followed topics, and the fallback to the firm's home. Most tests navigate by hash address or by
 * tapping, then judge by headings, tabs and the URL. Two of them empty or hold back the list of
 * the units' homes, and so have to do that before the address is opened.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, hold, openHome, skipStartPages, test, visitorTest } from './learner'

/**
 * Looks a section up by its exact heading, so that a button with a common name such as 更多 is
 * searched for inside one block only.
 */
const block = (page: Page, title: string): Locator =>
  page.locator('section').filter({ has: page.getByRole('heading', { name: title, exact: true }) })

test('from the news of the home page to an article, and on to the course that it names', async ({ page }) => {
  await openHome(page)
  await block(page, '公司资讯').getByRole('button', { name: '更多' }).click()
  await page.getByRole('tab', { name: '人物' }).click()
  await page.getByRole('button', { name: /年度学习达人名单公布/ }).click()
  await expect(page.getByRole('article')).toContainText('详情请向所在部门咨询')
  await page.getByRole('link', { name: '消防安全入门' }).click()
  await expect(page).toHaveURL(/course\/detail\/fire-safety/)
  // The first step back leaves the course, the second the article. The chosen tab has to survive
  // both.
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('tab', { name: '人物' })).toHaveAttribute('aria-selected', 'true')
})

test('a file that is attached to the news is saved, and the article stays', async ({ page }) => {
  await openHome(page)
  await block(page, '公司资讯')
    .getByRole('button', { name: /冬季消防演练/ })
    .click()
  // The wait starts before the click and is awaited after it; a download that begins during the
  // click would otherwise be missed.
  const file = page.waitForEvent('download')
  await page.getByRole('link', { name: '三楼疏散路线' }).click()
  expect((await file).suggestedFilename()).toBe('三楼疏散路线.jpg')
  await expect(page.getByRole('article')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
})

test('a topic is followed on the home page, and stays followed', async ({ page }) => {
  await openHome(page)
  const follow = (): Locator => page.getByRole('button', { name: '关注 消防安全' })
  await follow().click()
  await expect(page.getByText('关注成功')).toBeVisible()
  // The reload drops what the page holds in memory, so the pressed state must come from what was
  // stored.
  await page.reload()
  await expect(follow()).toHaveAttribute('aria-pressed', 'true')
})

test('to the home of a business unit, and back to the firm’s', async ({ page }) => {
  await openHome(page)
  await page.getByRole('button', { name: '切换机构' }).click()
  await page.getByRole('button', { name: '门店业务部' }).click()
  await expect(page.getByRole('heading', { name: '门店都在学' })).toBeVisible()
  await page.getByRole('button', { name: '新员工三十天' }).click()
  await expect(page).toHaveURL(/subject\/detail/)
  // One step back reaches the unit's home, the next the firm's: switching has to add a history
  // entry, not replace one.
  await page.goBack()
  await expect(page.getByRole('heading', { name: '门店都在学' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '本月必修' })).toBeVisible()
})

test('the home of a business unit leads to its own news, also where its address names none', async ({
  page,
}) => {
  await page.goto('/#/business-home?id=business-stores')
  await expect(page.getByRole('heading', { name: '门店都在学' })).toBeVisible()
  await page.goto('/#/business-home')
  await page.getByRole('button', { name: '门店快讯' }).first().click()
  await expect(page).toHaveURL(/news\/business-stores/)
})

test('whoever is offered no unit’s home comes to the firm’s', async ({ page }) => {
  await page.route(/business-home-config\/organization/, (route) => route.fulfill({ json: [] }))
  await page.goto('/#/business-home?id=business-stores')
  await expect(page).toHaveURL(/#\/home$/)
  await expect(page.getByRole('heading', { name: '本月必修' })).toBeVisible()
})

visitorTest('so does a visitor whose address names none, or one that has gone', async ({ page }) => {
  await skipStartPages(page)
  for (const id of ['', 'gone']) {
    // Addresses that differ only after the hash don't load the document again. The blank page in
    // between makes the app start afresh for each id.
    await page.goto('about:blank')
    await page.goto(`/#/business-home?id=${id}`)
    await expect(page).toHaveURL(/#\/home$/)
  }
})

test('the home page stays what it is, though the home of a business unit was on its way', async ({
  page,
}) => {
  const homes = await hold(page, /business-home-config\/organization/)
  await page.goto('/#/business-home?id=business-stores')
  await homes.isAsked
  await page.goto('/#/home')
  const own = page.getByRole('heading', { name: '本月必修' })
  await expect(own).toBeVisible()
  // The answer comes only now, after the learner has moved on. The second look at the same heading
  // shows that it no longer changes the screen.
  await homes.arrive()
  await expect(own).toBeVisible()
})
