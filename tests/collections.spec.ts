/*
 * Checks the tabs of a learner's collections: a held answer for one tab must not delay another,
 * and a tab that was found empty must be asked for again on a later visit. Collections are made by
 * direct requests to the platform, so the open page learns of them only when it asks for a list
 * itself. A predicate on businessType decides which of those list requests is held.
 */
import type { Page } from '@playwright/test'
import { expect, hold, test } from './learner'

const kinds = { course: '1', subject: '2', knowledge: '7' }
const ofKnowledge = { uploadMemberId: 'somebody', collectionMemberCount: 0, fileType: 3 }

/** Collects things on the platform itself, as on another device. */
async function collect(page: Page, kind: keyof typeof kinds, names: string[]): Promise<void> {
  // The stored cookie has the form name=value; index 1 is the value, up to a second "=" if there
  // were one.
  const authorization = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
  for (const collectName of names) {
    await page.request.post('/api/v1/system/collect', {
      headers: { authorization },
      form: { businessId: `${kind}-${collectName}`, businessType: kinds[kind], collectName, ...ofKnowledge },
    })
  }
}

const isOf = (type: string) => (url: URL) =>
  url.pathname.endsWith('collect/front-list') && url.searchParams.get('businessType') === type

test('a slow tab keeps nobody from the others, and an empty one is asked again', async ({ page }) => {
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('button', { name: '编辑信息' })).toBeVisible()
  const courses = Array.from({ length: 13 }, (_, index) => `第${index + 1}课`)
  await collect(page, 'course', courses)
  await collect(page, 'knowledge', ['门店常用话术.pdf'])

  const slow = await hold(page, isOf('1'))
  await page.goto('/#/profile/myCollection/me')
  await page.getByRole('tab', { name: '知识' }).click()
  await expect(page.getByRole('listitem')).toContainText([
    /门店常用话术.pdf收藏时间：\d{4}-\d\d-\d\d \d\d:\d\d/,
  ])
  // The course list comes while the knowledge tab is in sight. That tab must keep its one item and
  // not take in the 13 courses.
  await slow.arrive()
  await expect(page.getByRole('listitem')).toHaveCount(1)
  await page.getByRole('tab', { name: '课程' }).click()
  await expect(page.getByRole('listitem')).toHaveCount(13)

  await page.getByRole('tab', { name: '专题' }).click()
  await page.getByRole('button', { name: '去看看专题' }).click()
  await expect(page).toHaveURL(/subject/)
  await collect(page, 'subject', ['安全月'])
  await page.goBack()
  await page.getByRole('tab', { name: '课程' }).click()
  await page.getByRole('tab', { name: '专题' }).click()
  await expect(page.getByRole('listitem')).toContainText(['安全月'])
})
