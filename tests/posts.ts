import type { Page } from '@playwright/test'
import { expect } from './learner'

/** Sends what the composer would send; gives the post's id. */
export async function publish(page: Page, path: string, form: Record<string, string>): Promise<string> {
  await page.goto('/#/ask')
  await expect(page.getByRole('article').first()).toBeVisible()
  const authorization = await page.evaluate(() => localStorage.save_cookie.replace('authorization=', ''))
  const topics = '[{"topicId":"topic-store"},{"topicId":"topic-customer"}]'
  const answer = await page.request.post(`/api/v1/ask-bar/question/${path}`, {
    form: { content: '<p>请教大家</p>', contentTxt: '请教大家', topics, ...form },
    headers: { authorization },
  })
  return ((await answer.json()) as { id: string }).id
}
