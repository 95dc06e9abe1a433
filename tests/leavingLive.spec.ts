/*
 * Checks that a live broadcast no longer acts on a learner who has left it, and that one still
 * open recovers from a stop. The shared path starts at home, opens the broadcast by its hash and,
 * where an early way out is tested, goes back while the platform still holds the answer. What must
 * not happen is checked after a further round trip, because such a check would otherwise pass too
 * early.
 */
import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { expect, isTakenUp, openHome, test, trouble } from './learner'

async function openFromHome(page: Page, address: string): Promise<void> {
  await openHome(page)
  await page.evaluate((address) => (location.hash = address), address)
}

/** The learner taps a broadcast, and goes back before its answer under `path` has arrived. */
async function leaveWhileAsking(page: Page, address: string, path: string): Promise<void> {
  await trouble(page, { path, holds: true, times: 1 })
  const asked = page.waitForRequest((request) => request.url().includes(path))
  const answered = page.waitForResponse((response) => response.url().includes(path))
  await openFromHome(page, address)
  await asked
  await page.goBack()
  await expect(page).toHaveURL(/#\/home/)
  // The answer is let go only once home is back, so it reaches an app that has left the broadcast.
  await page.request.delete('/demo-backend/troubles')
  await answered
}

test('a broadcast that stops for a moment goes on, and one that was left leaves the learner where they are', async ({
  page,
}) => {
  await page.clock.install()
  // The service's player tells this test, too, whom it speaks to.
  await page.addInitScript(() => {
    type Channel = { bind: (event: string, react: (told: object) => void) => void }
    const heard: Record<string, (told: object) => void> = {}
    const listen = (): void => {
      const service = (window as unknown as { GS?: { createChannel: () => Channel; isHeard?: true } }).GS
      if (!service || service.isHeard) return
      const { createChannel } = service
      service.isHeard = true
      service.createChannel = () => {
        const channel = createChannel()
        // Keeps the app's reaction for this test and hands it to the real channel as well; a later
        // binding of the same event replaces it.
        const bind: Channel['bind'] = (event, react) => channel.bind(event, (heard[event] = react))
        return { ...channel, bind }
      }
    }
    // A script's load event does not bubble, so it is caught on the way down. It comes for each
    // script: isHeard keeps the channel from being wrapped twice.
    document.addEventListener('load', listen, true)
    Object.assign(window, { stopBroadcast: () => heard.onStop!({ data: {} }) })
  })
  await openFromHome(page, '/activity/gensee/live-questions')
  await expect(page.getByText('加载完毕')).toBeVisible()
  await page.evaluate('stopBroadcast()')
  await expect(page.getByText('直播暂无视频')).toBeVisible()
  await page.clock.runFor(8000)
  await expect(page.getByText('直播暂无视频')).toBeHidden()

  await page.goBack()
  await page.getByRole('navigation', { name: '主导航' }).getByText('课程').click()
  await expect(page).toHaveURL(/home\/course/)
  const place = page.url()
  await trouble(page, { path: 'student/detail', body: '{"id":"live-questions","status":3}' })
  // Calls the reaction that the broadcast bound while it was open, although the learner has left.
  // The 8 seconds are the same span in which the open broadcast recovered.
  await page.evaluate('stopBroadcast()')
  await page.clock.runFor(8000)
  await isTakenUp(page)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(page.url()).toBe(place)
})

test("the phone's player doesn't start for a learner who has gone back", async ({ page }) => {
  await page.goto('/?phone=android#/home')
  await leaveWhileAsking(page, '/activity/gensee/live-questions', 'student/access')
  const isStarted = (): Promise<boolean> =>
    page.evaluate(() => window.demoPhone!.calls.some(({ name }) => name === 'LivePlugin.startLive'))
  // What follows the answer has run by the time a second request is through.
  await page.evaluate(() => fetch('/demo-backend/requests'))
  expect(await isStarted()).toBe(false)
})

test('a learner who goes back while the room lets them in is not in its chat', async ({ page }) => {
  const asked: string[] = []
  // Listening starts before the visit, so a messaging script asked for at any moment of it would
  // be in the list.
  page.on('request', (request) => asked.push(request.url()))
  await leaveWhileAsking(page, `/activity/genseeQN/live-windows%2B${randomUUID()}`, 'join-live')
  await page.evaluate(() => fetch('/demo-backend/requests'))
  expect(asked.filter((url) => url.includes('vendors/messaging'))).toEqual([])
})
