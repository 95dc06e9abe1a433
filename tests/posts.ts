/*
 * Creates a question through the platform's interface, with the login of the open page.
 */
import type { Page } from '@playwright/test'
import { expect } from './learner'

/** Sends what the composer would send; gives the post's id, which its author's own page has. */
export async function publish(page: Page, path: string, form: Record<string, string>): Promise<string> {
  await page.goto('/#/ask')
  await expect(page.getByRole('article').first()).toBeVisible()
  // These requests bypass the app, so they need its token, without the stored prefix.
  const authorization = await page.evaluate(() => localStorage.save_cookie.replace('authorization=', ''))
  const topics = '[{"topicId":"topic-store"},{"topicId":"topic-customer"}]'
  const headers = { authorization }
  await page.request.post(`/api/v1/ask-bar/question/${path}`, {
    form: { content: '<p>请教大家</p>', contentTxt: '请教大家', topics, ...form },
    headers,
  })
  const own = await page.request.get('/api/v1/ask-bar/trend/scroll/trends-mine', { headers })
  const { items } = (await own.json()) as { items: { id: string; question?: { title: string } }[] }
  // The title has to be unique among the author's posts: the first match wins, and without one
  // this throws.
  return items.find(({ question }) => question?.title === form.title)!.id
}
