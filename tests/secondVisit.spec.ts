/*
 * Sends a form, leaves it while the answer is held back, and opens it again. Until the first
 * answer is in, the screen shows a notice instead of the form; afterwards the form is empty and
 * can be sent once more. Feedback and questions share the steps, and the table supplies what
 * differs.
 */
import type { Page } from '@playwright/test'
import { expect, hold, openHome, test } from './learner'

const tap = (page: Page, name: string): Promise<void> =>
  page.getByRole('button', { name, exact: true }).first().click()

// The answer is slow: the learner has gone back, and opens the same form again.
for (const { what, screen, slow, fill, send, begins } of [
  {
    what: 'feedback',
    screen: '/feedBack',
    slow: /system\/feedback/,
    fill: (page: Page, text: string) => page.getByRole('textbox').fill(text),
    send: (page: Page) => tap(page, '提交'),
    begins: '',
  },
  {
    what: 'a question',
    screen: '/putQuestion/new/question',
    slow: /ask-bar\/question\b/,
    fill: (page: Page, text: string) => page.getByRole('textbox').first().fill(text),
    send: (page: Page) => tap(page, '发布'),
    begins: '',
  },
])
  test(`who sends ${what} twice begins anew, and nothing gets lost`, async ({ page }) => {
    // Moves by the hash alone: loading the page anew would lose the request that is still under
    // way.
    const open = (path: string): Promise<string> => page.evaluate((path) => (location.hash = path), path)
    await openHome(page)
    await open(screen)
    await fill(page, '第一次写的内容')
    const sending = await hold(page, slow)
    await send(page)
    await sending.isAsked
    await page.goBack()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()

    await open(screen)
    await expect(page.getByText('上次提交的内容还在发送')).toBeVisible()
    // No field may be offered yet, or the answer to the first text could clear the second one.
    await expect(page.getByRole('textbox')).toHaveCount(0)
    sending.release()
    await expect(page.getByRole('textbox').first()).toHaveValue(begins)
    await fill(page, '第二次写的内容')
    await send(page)
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  })
