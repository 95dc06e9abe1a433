import type { Browser, Locator, Page } from '@playwright/test'
import { expect, hold, readOldCopy, signInPhone, test } from './learner'
import { publish } from './posts'

const card = (page: Page, text: string): Locator => page.getByRole('article').filter({ hasText: text })
const button = (page: Page, name: string): Locator => page.getByRole('button', { name, exact: true })

async function phoneOf(browser: Browser, account: string): Promise<Page> {
  const phone = await browser.newContext()
  await signInPhone(phone, account)
  return phone.newPage()
}

test('a report is decided once, whoever of two managers is slower', async ({ page, learner, browser }) => {
  test.slow()
  const title = `${learner}：内部价转让样衣`
  await publish(page, 'article', { title })

  const reader = await phoneOf(browser, `${learner}-b`)
  await reader.goto('/#/ask')
  await card(reader, title).getByRole('button', { name: '更多操作' }).click()
  await button(reader, '举报').click()
  await reader.getByRole('radio', { name: '垃圾信息' }).click()
  await button(reader, '提交').click()
  await expect(reader.getByText('举报成功')).toBeVisible()

  const entry = (of: Page): Locator => of.getByRole('button').filter({ hasText: title })
  const managers = [learner, `${learner}-b`].map((name) => name.replace('learner', 'manager'))
  const [first, second] = [await phoneOf(browser, managers[0]!), await phoneOf(browser, managers[1]!)]
  for (const manager of [first, second]) {
    await manager.goto('/#/profile/myAsk')
    await button(manager, '我的管理').click()
    await entry(manager).click()
    await expect(manager.getByText('1 人举报')).toBeVisible()
  }

  const note = first.getByLabel('写下处理意见')
  await note.fill('门店里不做私人买卖')
  await first.goBack()
  await entry(first).click()
  await expect(note).toHaveValue('门店里不做私人买卖')
  await first.request.post('/demo-backend/troubles', {
    data: { path: 'audit/verify', status: 400, times: 1 },
  })
  await button(first, '举报成立').click()
  await expect(first.getByText('系统繁忙')).toBeVisible()
  await expect(note).toHaveValue('门店里不做私人买卖')
  await button(first, '举报成立').click()
  await expect(first.getByText('审核结果已保存')).toBeVisible()
  await expect(entry(first)).toContainText('举报成立')

  await button(second, '驳回举报').click()
  await expect(second.getByText('其他管理员已经处理了')).toBeVisible()
  await expect(second.getByText('门店里不做私人买卖')).toBeVisible()
  await expect(button(second, '驳回举报')).toBeHidden()
  // The list knows before it has been read again.
  const reading = await hold(second, /audit\/front/)
  await second.goBack()
  await reading.isAsked
  await expect(entry(second)).toContainText('举报成立')
  reading.release()

  await reader.getByRole('tab', { name: '推荐' }).click()
  await expect(reader.getByRole('article').first()).toBeVisible()
  await expect(card(reader, title)).toHaveCount(0)
})

test('what waits for its review is refused with a reason, and its author reads it', async ({
  page,
  learner,
  browser,
}) => {
  const title = `${learner}：请审核`
  await publish(page, 'question', { title })
  const manager = await phoneOf(browser, learner.replace('learner', 'manager'))
  await manager.goto('/#/profile/myManagement')
  await button(manager, '审核状态：全部').click()
  await button(manager, '待审核').click()
  const entry = manager.getByRole('button').filter({ hasText: title })
  await entry.click()
  await button(manager, '拒绝').click()
  const sheet = manager.getByRole('dialog')
  await sheet.getByRole('textbox').fill('请写明是哪家门店😀')
  await sheet.getByRole('button', { name: '拒绝' }).click()
  await expect(manager.getByText('暂不支持输入表情')).toBeVisible()
  await sheet.getByRole('textbox').fill('请写明是哪家门店')
  // The list knows by itself: once it is read again, nothing moves under the finger.
  const reading = await hold(manager, /audit\/front.*auditStatus=0/)
  await sheet.getByRole('button', { name: '拒绝' }).click()
  await expect(manager.getByText('审核结果已保存')).toBeVisible()
  await expect(button(manager, '审核状态：待审核')).toBeVisible()
  await reading.isAsked
  await expect(entry).toHaveCount(0)
  reading.release()

  await page.goto('/#/profile/myAskQuestion')
  await expect(card(page, title)).toContainText('拒绝理由：请写明是哪家门店')
  await card(page, title).getByRole('button', { name: '编辑' }).click()
  await page.getByRole('textbox').first().fill(`${title}，南京店`)
  await button(page, '发布').click()
  await expect(card(page, `${title}，南京店`)).toContainText('待审核')
  await manager.reload()
  await entry.click()
  // The answer to a decision may get lost: it is still the manager's own.
  const lost = { path: 'audit/verify', cut: 'answer', times: 1 }
  await manager.request.post('/demo-backend/troubles', { data: lost })
  await button(manager, '通过').click()
  await expect(manager.getByText('审核结果已保存')).toBeVisible()
})

test('in their own corner, learners read how much they follow by now, though the platform reads from an older copy', async ({
  page,
}) => {
  await readOldCopy(page, /ask-bar\/attention$/)
  const follow = page.getByRole('button', { name: '关注 消防安全' })
  const followed = page.getByRole('button', { name: /关注的话题/ })
  await page.goto('/#/topicSquare/allTopic')
  await expect(follow).toHaveText('+ 关注')
  await page.goto('/#/profile/myAsk')
  await expect(followed).toHaveText(/^1/)
  await page.goBack()
  await follow.click()
  await expect(page.getByText('关注成功', { exact: true })).toBeVisible()
  await page.goForward()
  await expect(followed).toHaveText(/^2/)
})

test('own articles: one is changed, one deleted, and the list has each of the others once', async ({
  page,
  learner,
}) => {
  test.slow()
  // They wait for a review, in no topic: two dozen posts at once would push those of other tests out of the feed.
  const titleOf = (number: number): string => `${learner}：请审核第${number}篇。`
  for (let number = 25; number > 0; number -= 1)
    await publish(page, 'article', { title: titleOf(number), topics: '[]' })
  await page.goto('/#/profile/myAsk')
  await button(page, '我发布的内容').click()

  await card(page, titleOf(2)).getByRole('button', { name: '编辑' }).click()
  const changed = `${titleOf(2)}改过`
  await expect(page.getByRole('textbox').first()).toHaveValue(titleOf(2))
  await page.getByRole('textbox').first().fill(changed)
  await button(page, '发布').click()
  await expect(card(page, changed)).toBeVisible()

  await card(page, titleOf(1)).getByRole('button', { name: '删除' }).click()
  await button(page, '确认').click()
  await expect(page.getByText('删除成功')).toBeVisible()
  // Tall enough for all of them.
  await page.setViewportSize({ width: 375, height: 6000 })
  await expect(page.getByText('没有更多了')).toBeVisible()
  const numbers = Array.from({ length: 24 }, (_, at) => at + 2)
  await expect(page.getByRole('article').getByRole('heading')).toHaveText([
    changed,
    ...numbers.slice(1).map(titleOf),
  ])
})
