/*
 * Walks the knowledge graph by touch and checks that it opens, folds and comes back without moving
 * what is already there. Course nodes are found by a full name that carries the learning state, so
 * 未开始 turning into 已完成 shows that the graph was refreshed. Some tests run as the learner, others
 * as a teacher who is signed in before each of them and has people to look after. Faults are set
 * ahead of the step that sends the request.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, signInPhone, test, trouble, visitorTest } from './learner'

/** The graph stands still: what is tapped is where it is seen. */
test.use({ contextOptions: { reducedMotion: 'reduce' } })
// visitorTest is a test object of its own, so options set on test don't reach it.
visitorTest.use({ contextOptions: { reducedMotion: 'reduce' } })

const graphOf = (page: Page): Locator => page.getByRole('list', { name: '知识图谱' })
const nodeOf = (page: Page, name: string): Locator => graphOf(page).getByRole('button', { name, exact: true })

test('the graph leads from the learner to a course, and stands as it was when they come back', async ({
  page,
  learner,
}) => {
  await page.goto('/#/home/profile')
  await page.getByRole('button', { name: '知识图谱' }).click()
  // What they study opens by itself.
  const sheet = page.getByRole('region')
  await expect(sheet.getByRole('heading', { name: '学习内容' })).toBeVisible()
  await nodeOf(page, '消防安全入门 必修/未开始').tap()
  await expect(sheet).toContainText('讲师 周启明')
  await expect(nodeOf(page, '充电区安全')).toBeVisible()

  // The sheet lists what the graph has no room for. The back key draws it down again.
  await sheet.getByRole('button', { name: '展开详情' }).click()
  const drawnUp = page.getByRole('dialog')
  await expect(drawnUp.getByRole('button', { name: '充电区安全' })).toBeVisible()
  // Measured with the sheet drawn up; the node must be at the same spot after the visit to the
  // course and two steps back.
  const before = await nodeOf(page, '充电区安全').boundingBox()
  await drawnUp.getByRole('button', { name: '去看看' }).click()
  await expect(page).toHaveURL(/study\/course\/detail\/fire-safety/)
  // The course is finished straight on the platform while its page is open, so the graph has to
  // fetch the new state on return.
  await page.request.post('/demo-backend/commands/finish', {
    data: { account: learner, id: 'fire-safety', minutes: '10' },
  })
  await page.goBack()
  await expect(nodeOf(page, '消防安全入门 必修/已完成')).toBeAttached()
  await expect(drawnUp.getByRole('button', { name: '充电区安全' })).toBeVisible()
  await page.goBack()
  await expect(drawnUp).toBeHidden()
  await expect(sheet.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
  expect(await nodeOf(page, '充电区安全').boundingBox()).toEqual(before)
})

test('the sheet opens courses and paths', async ({ page }) => {
  await page.goto('/#/knowledge-map')
  await page.getByRole('region').getByRole('button', { name: '展开详情' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '新员工三十天' }).click()
  await expect(page).toHaveURL(/subject\/detail\/subject-newcomer/)
})

test('a post that the learner may grow into leads to what it asks for', async ({ page }) => {
  await page.goto('/#/knowledge-map')
  await nodeOf(page, '门店顾问').tap()
  await page.getByRole('region').getByRole('button', { name: '内训师' }).click()
  await expect(page.getByRole('tab', { name: '内训师' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('把自己会的变成别人也会的。')).toBeVisible()
})

visitorTest.describe('somebody who leads people', () => {
  visitorTest.beforeEach(async ({ page, context, learner }) => {
    // The account differs from the learner's only in that word: learner-1 would become teacher-1.
    await signInPhone(context, learner.replace('learner', 'teacher'))
    await page.goto('/#/knowledge-map')
    await expect(nodeOf(page, '消防安全入门 必修/未开始')).toBeAttached()
  })

  visitorTest('opens and folds a node, and nothing that stands moves', async ({ page }) => {
    const team = nodeOf(page, '下属')
    // Reads where the first six nodes are laid out. Offsets ignore CSS transforms, so moving or
    // scaling the graph as a whole that way wouldn't count.
    const ring = (): Promise<number[][]> =>
      graphOf(page)
        .getByRole('listitem')
        .evaluateAll((nodes: HTMLElement[]) =>
          nodes.slice(0, 6).map(({ offsetLeft, offsetTop }) => [offsetLeft, offsetTop]),
        )
    const before = await ring()
    // Repeated, since a small shift could add up from one opening to the next.
    for (const _time of [1, 2, 3]) {
      await team.tap()
      await expect(nodeOf(page, '高远')).toBeAttached()
      expect(await ring()).toEqual(before)
      await team.tap()
      await expect(nodeOf(page, '高远')).toBeHidden()
    }
  })

  visitorTest('sees each colleague’s own figures, and hears of those that are lost', async ({ page }) => {
    await nodeOf(page, '下属').tap()
    const sheet = page.getByRole('region')
    await trouble(page, { path: 'subordinate-statistics', status: 500, times: 1 })
    await nodeOf(page, '高远').tap()
    await sheet.getByRole('button', { name: '重新加载' }).click()
    await sheet.getByRole('button', { name: '展开详情' }).click()
    await expect(page.getByRole('dialog')).toContainText('热线服务组')
    await expect(page.getByRole('dialog')).toContainText('1/2')
  })
})

test('a picture that can’t be read leaves the graph standing, a graph that can’t says so', async ({
  page,
}) => {
  // The app hasn't seen them yet, and keeps no older picture.
  await page.goto('/custom/config.json')
  // A JSON file of the same origin gives access to localStorage without starting the app.
  const authorization = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
  await page.request.put('/api/v1/human/member/update-person', {
    headers: { authorization },
    form: { headPortrait: 'file-map' },
  })
  // Listening starts before the visit and is awaited at the end; without it the test could pass
  // though the picture was never asked for.
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('file-map'))
  await page.route(/file-map/, (route) => route.abort())
  // These requests fail once each, so the first visit ends in 加载失败 and the reload gets through.
  for (const path of ['edit-detail/', 'my-course-statistics', 'my-subordinate', 'get-member-tags'])
    await trouble(page, { path, status: 500, times: 1 })
  await page.goto('/#/knowledge-map')
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(nodeOf(page, '群组')).toBeAttached()
  await lost
})
