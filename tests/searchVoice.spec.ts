/*
 * Talks to the voice assistant through the field labelled Speech, which the simulated phone shows
 * while it listens. Text in that field is what has been heard so far, and Enter ends the turn;
 * when the field is hidden, nobody is listening. The phone is chosen by the query ahead of the
 * "#", and without it the browser cannot hear. The tests check replies, follow-up questions,
 * taking back, the wake phrase and the way back.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './learner'

const mouth = (page: Page) => page.getByLabel('Speech')

/**
 * Fills and finishes one turn. Empty words are allowed and stand for a turn in which nothing was
 * understood.
 */
async function say(page: Page, words: string): Promise<void> {
  await mouth(page).fill(words)
  await mouth(page).press('Enter')
}

async function speakFromHome(page: Page): Promise<void> {
  await page.goto('/?phone=android#/home')
  await page.getByRole('button', { name: '语音搜索' }).click()
  await expect(mouth(page)).toBeFocused()
}

test('the assistant shows what it hears, asks back and finds', async ({ page }) => {
  await speakFromHome(page)
  // No Enter follows, so the words must appear while the phone is still listening; the button then
  // ends the turn.
  await mouth(page).pressSequentially('查下安全')
  await expect(page.getByText('查下安全')).toBeVisible()
  await page.getByRole('button', { name: '轻点一下立刻搜索' }).click()
  await page.getByRole('button', { name: '查下安全直播' }).click()
  const lesson = page.getByRole('article').filter({ hasText: '安全培训第一课' })
  await expect(lesson).toBeVisible()

  // Back from a hit, the results are there and nobody listens.
  await lesson.getByRole('button').first().click()
  await expect(page).toHaveURL(/gensee/)
  await page.goBack()
  await expect(lesson).toBeVisible()
  await expect(mouth(page)).toBeHidden()

  await page.getByRole('button', { name: '取消' }).click()
  // Only the subject of the spoken sentence arrives in the text search, without the words of
  // asking around it.
  await expect(page.getByRole('searchbox')).toHaveValue('安全')
  await expect(page.getByRole('tab', { name: '商品' })).toBeHidden()
})

test('it answers aloud, opens things, and says when it could not hear', async ({ page }) => {
  await speakFromHome(page)
  // Registered before the words are spoken, as the sound may be fetched together with the written
  // answer.
  const voice = page.waitForResponse(/app\/speech/)
  await say(page, '你好')
  await expect(page.getByText('你好，想学点什么？')).toBeVisible()
  expect((await voice).headers()['content-type']).toBe('audio/mpeg')

  const button = page.getByRole('button', { name: '轻点一下开始使用' })
  await button.click()
  await say(page, '')
  await expect(page.getByText('语音识别失败')).toBeVisible()

  await button.click()
  await say(page, '打开我的收藏')
  await expect(page).toHaveURL(/profile\/myCollection/)
})

test('held down and slid up, the button takes back what was said', async ({ page }) => {
  await speakFromHome(page)
  await mouth(page).fill('不对')
  const button = page.getByRole('button', { name: '轻点一下立刻搜索' })
  await button.hover()
  const box = (await button.boundingBox())!
  await page.mouse.down()
  await expect(page.getByText('长按上滑取消')).toBeVisible()
  // 60 pixels above the button's upper edge, so the finger is let go outside it, which takes the
  // words back.
  await page.mouse.move(box.x + 30, box.y - 60)
  await page.mouse.up()
  await expect(page.getByText('轻点一下开始使用')).toBeVisible()
  await expect(page.getByText('不对')).toBeHidden()
  await expect(mouth(page)).toBeHidden()
})

test('the wake phrase opens the assistant from anywhere', async ({ page, learner }) => {
  // Runs ahead of the page's own scripts, so the app already finds the setting when it starts. The
  // key holds the learner's account.
  await page.addInitScript(
    (key) => localStorage.setItem(key, 'true'),
    `member-${learner}_setting_allow_voice_awaken`,
  )
  await page.goto('/?phone=ios#/study/course/index')
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
  const wake = () => page.evaluate(() => window.demoPhone!.fireWakePhrase())
  await page.evaluate(() => window.demoPhone!.fireResume())
  // The app may not be ready for the phrase yet, so it is spoken again until the assistant
  // listens.
  await expect(async () => {
    await wake()
    await expect(mouth(page)).toBeVisible({ timeout: 3000 })
  }).toPass()
  await expect(page).toHaveURL(/fullSearch\/all\?id=2$/)

  // Heard on this very screen, it begins a new turn.
  await say(page, '你好')
  await expect(page.getByText('你好，想学点什么？')).toBeVisible()
  await wake()
  await expect(page.getByText('你好，想学点什么？')).toBeHidden()
  await expect(mouth(page)).toBeVisible()
  // The phrase was heard more than once, yet a single step back must lead to the courses.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/course\/index/)
})

test('a browser that cannot hear leads to the text search', async ({ page }) => {
  await page.goto('/#/home')
  // Changes only the part behind "#", so the home page stays in the history for the step back
  // below.
  await page.goto('/#/fullSearch/all?id=2')
  await expect(page.getByText('这里听不到语音')).toBeVisible()
  await page.getByRole('searchbox').fill('安全')
  await expect(page.getByRole('article').first()).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/#\/home/)
})
