/*
 * Checks the audio page on its own: it is handed a section with a stored position, has to play on
 * from there, and what is heard must be added to the learner's seconds at the backend.
 */
import type { StudiedAudio } from '../src/pages/course/studiedAudio'
import { expect, studiedSeconds, test } from './learner'

test('an audio on a page of its own goes on where it stopped, and what is heard counts', async ({
  page,
  learner,
}) => {
  await page.goto('/#/study/course/detail/customer-talk')
  const hasBegun = page.waitForResponse(/start-progress/)
  await page.getByRole('button', { name: '播放' }).first().click()
  await hasBegun

  await page.goto('/#/AudioSceen')
  await page.evaluate(() => {
    const section = {
      id: 'customer-talk-1-1',
      courseId: 'customer-talk',
      resourceId: 'file-customer-talk-1-1',
      sectionType: 5,
      lessonLocation: 12,
    } as const
    const src = `${location.origin}/app/files/file-customer-talk-1-1/voice.mp3`
    const audio: StudiedAudio = { section, name: '听懂顾客，说清方案', title: '一次成功的接待', src }
    // The audio is handed over in the history entry, under the name of its page. That entry
    // survives the reload, which makes the app start with it.
    history.replaceState({ ...history.state, carried: { AudioSceen: { audio } } }, '')
    location.reload()
  })
  await expect(page.getByText('一次成功的接待')).toBeVisible()
  await expect(page.getByText('00:30')).toBeVisible()
  const before = await studiedSeconds(page, learner, 'customer-talk-1-1')
  const play = page.getByRole('button', { name: '播放', exact: true })
  // The audio may be playing already, and then there is no play button to tap.
  if (await play.isVisible()) await play.click()
  // From the stored 12 seconds, the clock shows 00:15 after three; the two seconds asked for below
  // leave room for rounding.
  await expect(page.getByText(/^00:(1[5-9]|2\d)$/)).toBeVisible()
  await page.getByRole('button', { name: '暂停' }).click()
  await expect
    .poll(() => studiedSeconds(page, learner, 'customer-talk-1-1'))
    .toBeGreaterThanOrEqual(before + 2)
})
