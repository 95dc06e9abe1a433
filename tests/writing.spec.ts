import type { Locator, Page } from '@playwright/test'
import { expect, test } from './learner'

const button = (page: Page, name: string): Locator => page.getByRole('button', { name, exact: true })
const titleField = (page: Page): Locator => page.getByRole('textbox').first()
const textField = (page: Page): Locator => page.getByRole('textbox').last()
const card = (page: Page, text: string): Locator => page.getByRole('article').filter({ hasText: text })

type Request = { method: string; url: string; body: Record<string, string> }
async function sent(page: Page, path: string): Promise<Request[]> {
  const requests = (await (await page.request.get('/demo-backend/requests')).json()) as Request[]
  return requests.filter(({ method, url }) => method !== 'GET' && url.includes(path))
}
const trouble = (page: Page, data: object): Promise<unknown> =>
  page.request.post('/demo-backend/troubles', { data: { times: 1, ...data } })

const picture = (name: string): { name: string; mimeType: string; buffer: Buffer } => ({
  name: `${name}.svg`,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40"><title>${name}</title></svg>`,
  ),
})

async function choosePictures(page: Page, names: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await button(page, '添加图片').click()
  await (await chooser).setFiles(names.map(picture))
}

test('a question goes from a draft to everybody, once, over a bad network', async ({ page, learner }) => {
  const title = `${learner}：小票丢了怎么退货？`
  await page.goto('/#/writeArticl/new/question')
  await titleField(page).fill(title)
  await textField(page).click()
  await page.keyboard.type('先查会员记录')
  await choosePictures(page, ['a', 'b', 'c'])
  await expect(textField(page).locator('img')).toHaveCount(3)

  await button(page, '选择标签，最多添加5个').click()
  await button(page, '门店销售').click()
  await button(page, '自定义标签').click()
  await page.getByLabel('自定义标签').fill('退货与换货怎么办才好呢')
  await expect(page.getByLabel('自定义标签')).toHaveValue('退货与换货怎么办才好')
  await button(page, '提交').click()
  await expect(button(page, '移除退货与换货怎么办才好')).toBeVisible()
  // Somebody calls, and the phone has closed the app.
  await page.reload()
  await button(page, '提交').click()
  await expect(titleField(page)).toHaveValue(title)
  await expect(textField(page)).toContainText('先查会员记录')
  await expect(button(page, '移除门店销售')).toBeVisible()

  await trouble(page, { path: 'question/question', status: 400 })
  await button(page, '发布').click()
  await expect(page.getByText('发布失败')).toBeVisible()
  // It arrives, and the answer doesn't.
  await trouble(page, { path: 'question/question', cut: 'answer' })
  await trouble(page, { path: 'question/my-question', status: 500 })
  await button(page, '发布').click()
  await expect.poll(async () => (await sent(page, 'question/question')).length).toBe(2)
  await expect(titleField(page)).toHaveValue(title)
  await button(page, '发布').click()
  await expect(page.getByText('发布成功')).toBeVisible()

  const posts = await sent(page, 'question/question')
  expect(posts).toHaveLength(2)
  const { content, topicIds } = posts[1]!.body
  expect(content).toMatch(/先查会员记录(<img[^>]*>){3}/)
  expect(topicIds).toMatch(/^topic-store,topic-./)

  await page.goto('/#/ask')
  await expect(card(page, title)).toHaveCount(1)
  await page.goto('/#/writeArticl/new/question')
  await expect(titleField(page)).toHaveValue('')
  await expect(textField(page)).toHaveText('')
})
