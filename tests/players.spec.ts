import type { Locator, Page } from '@playwright/test'
import { alter, expect, hold, studiedSeconds, tapUntil, test } from './learner'

const play = (page: Page): Promise<void> => page.getByRole('button', { name: '播放', exact: true }).click()

/** The platform gives the sound of a film as one more of its files. */
const withSound = (files: object[]): object[] => [...files, { ...files[0], def: 4 }]

async function openSection(page: Page, course: string, section: RegExp): Promise<Locator> {
  await page.goto(`/#/study/course/detail/${course}`)
  const row = page.getByRole('button', { name: section })
  // The first one stands there from the beginning, and a tap on it would play it.
  if ((await row.getAttribute('aria-current')) !== 'true') await row.click()
  return page.locator('video, audio')
}

async function watchUntil(media: Locator, second: number): Promise<void> {
  await expect.poll(() => secondOf(media), { timeout: 40_000 }).toBeGreaterThanOrEqual(second)
}

function secondOf(media: Locator): Promise<number> {
  return media.evaluate((element: HTMLMediaElement) => element.currentTime)
}

const isPaused = (media: Locator): Promise<boolean> =>
  media.evaluate((element: HTMLMediaElement) => element.paused)

/**
 * As after a phone has dropped the page. To the browser, each look of a test is a touch: as on older iPhones, it tells
 * nothing of them. A shell lets films begin by themselves; a browser, only those without sound.
 */
async function reloadFilm(page: Page): Promise<void> {
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'userActivation', { value: undefined })
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = function () {
      this.muted = true
      return play.call(this)
    }
  })
  await page.reload()
}

async function middleOf(element: Locator): Promise<{ x: number; y: number }> {
  const { x, y, width, height } = (await element.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}

/**
 * Tells how many seconds of playing the app has heard of, until the film ends. A busy machine silences the player for a
 * second now and then, which counts as a stall.
 */
async function listen(media: Locator): Promise<() => Promise<number>> {
  const heard = await media.evaluateHandle((player: HTMLMediaElement) => {
    const heard = { seconds: 0 }
    const end = new AbortController()
    let last = Infinity
    const count = (): void => {
      const gap = performance.now() - last
      if (gap > 0 && gap < 1000) heard.seconds += gap / 1000
      last = player.paused ? Infinity : performance.now()
    }
    player.addEventListener('timeupdate', count, { signal: end.signal })
    player.addEventListener('ended', () => end.abort())
    return heard
  })
  return async () => Math.floor(await heard.evaluate(({ seconds }) => seconds))
}

/** Seconds that the browser has really played of this file. */
function playedSeconds(media: Locator): Promise<number> {
  return media.evaluate(({ played }: HTMLMediaElement) =>
    Array.from({ length: played.length }, (_, range) => played.end(range) - played.start(range)).reduce(
      (sum, part) => sum + part,
      0,
    ),
  )
}

test('a video watched to its end counts in full, and the next one begins', async ({ page, learner }) => {
  // What a busy machine costs is no matter here.
  const value = { VIDEO_PALY_THRESHOLD: '50', VIDEO_PROCESS_THRESHOLD: '90', TIME_PLAY: '1' }
  await page.request.post('/demo-backend/rules', { data: { key: 'COURSE_COMPLETE_RULE', value } })
  const video = await openSection(page, 'daily-lessons', /^1 月第 1 课/)
  const heard = await listen(video)
  await play(page)
  await expect(page.getByRole('button', { name: /^1 月第 2 课/ })).toHaveAttribute('aria-current', 'true', {
    timeout: 40_000,
  })
  await expect(page.getByRole('button', { name: /^1 月第 1 课/ })).toContainText('已完成')
  const seconds = await studiedSeconds(page, learner, 'daily-lessons-1-1')
  expect(seconds).toBeGreaterThanOrEqual((await heard()) - 1)
  expect(seconds).toBeLessThanOrEqual(21)
})

test('a notice of the course that somebody watches leaves its film alone, and the next one begins', async ({
  page,
}) => {
  const value = { VIDEO_PALY_THRESHOLD: '0', VIDEO_PROCESS_THRESHOLD: '90', TIME_PLAY: '1' }
  await page.request.post('/demo-backend/rules', { data: { key: 'COURSE_COMPLETE_RULE', value } })
  await page.goto('/?phone=android#/study/course/detail/daily-lessons')
  await play(page)
  const film = page.locator('video')
  await watchUntil(film, 1)
  await film.evaluate((film: HTMLVideoElement) => film.classList.add('first'))
  for (const container of ['', '/6/true']) {
    await page.evaluate((container) => {
      const link = `${location.origin}/link-app/#/study/course/detail/daily-lessons${container}`
      window.demoPhone!.fireNotification({ text: '今天的课', link })
    }, container)
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(page.getByRole('dialog')).toBeHidden()
    if (!container) await expect(page.locator('video.first')).toBeVisible()
  }
  await expect(page.getByRole('button', { name: /^1 月第 2 课/ })).toHaveAttribute('aria-current', 'true', {
    timeout: 60_000,
  })
})

test('pauses and skipped parts do not count; the section goes on where it was left', async ({
  page,
  learner,
}) => {
  await page.clock.install()
  const video = await openSection(page, 'fire-safety', /^灭火器的使用/)
  const heard = await listen(video)
  await play(page)
  await watchUntil(video, 3)
  await video.click()
  await page.clock.runFor(60_000)
  await page.getByRole('slider', { name: '播放进度' }).fill('0.6')
  await play(page)
  await watchUntil(video, 14)
  await video.click()
  const played = await playedSeconds(video)
  await expect
    .poll(() => studiedSeconds(page, learner, 'fire-safety-1-1'))
    .toBeGreaterThanOrEqual((await heard()) - 1)
  expect(await studiedSeconds(page, learner, 'fire-safety-1-1')).toBeLessThanOrEqual(Math.ceil(played))

  const file = await hold(page, /\/app\/files\/file-/)
  await reloadFilm(page)
  // Too early: its length isn't known yet.
  await page.getByRole('slider', { name: '播放进度' }).click()
  file.release()
  await expect.poll(() => secondOf(video)).toBeGreaterThanOrEqual(13)
  expect(await isPaused(video)).toBe(true)
})

test('a tap brings the controls back and presses none; the slider follows a finger, sideways, too', async ({
  page,
}) => {
  const video = await openSection(page, 'fire-safety', /^灭火器的使用/)
  await play(page)
  await watchUntil(video, 1)
  const player = page.locator('media-controller')
  await expect(player).toHaveAttribute('userinactive')
  const pause = await middleOf(page.getByRole('button', { name: '暂停' }))
  await page.touchscreen.tap(pause.x, pause.y)
  await expect(player).not.toHaveAttribute('userinactive')
  expect(await video.evaluate((film: HTMLVideoElement) => film.paused)).toBe(false)
  // Where the second tap comes late, they have gone again.
  await expect(async () => {
    await page.touchscreen.tap(pause.x, pause.y)
    await expect
      .poll(() => video.evaluate((film: HTMLVideoElement) => film.paused), { timeout: 1000 })
      .toBe(true)
  }).toPass()

  await page.getByRole('button', { name: '全屏播放' }).tap()
  const slider = await page.locator('media-time-range').boundingBox()
  const devtools = await page.context().newCDPSession(page)
  const x = slider!.x + slider!.width / 2
  for (const part of [0.2, 0.3, 0.4, 0.5]) {
    const touchPoints = [{ x, y: slider!.y + slider!.height * part }]
    await devtools.send('Input.dispatchTouchEvent', {
      type: part === 0.2 ? 'touchStart' : 'touchMove',
      touchPoints,
    })
  }
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect.poll(() => secondOf(video)).toBeCloseTo(10, 0)
  await page.getByRole('button', { name: '退出全屏' }).first().tap()
  await expect(page.getByRole('button', { name: '全屏播放' })).toBeVisible()
})

test('where a phone has its home bar, a page ends above it, and the controls lie at the edge of the film', async ({
  page,
}) => {
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 34 } })
  const film = await openSection(page, 'fire-safety', /^灭火器的使用/)
  const bottomOf = async (part: Locator): Promise<number> => {
    const { y, height } = (await part.boundingBox())!
    return Math.round(y + height)
  }
  const controls = page.getByRole('button', { name: '全屏播放' })
  await expect.poll(async () => (await bottomOf(film)) - (await bottomOf(controls))).toBe(0)
  const share = page.getByRole('button', { name: '分享' })
  expect(await bottomOf(share)).toBeLessThanOrEqual(812 - 34)
})

test('a video goes on at its place when the network is back, and no second is lost', async ({
  page,
  context,
  learner,
}) => {
  const video = await openSection(page, 'fire-safety', /^灭火器的使用/)
  const heard = await listen(video)
  await play(page)
  await watchUntil(video, 3)
  await context.setOffline(true)
  await video.hover()
  await page.getByRole('button', { name: '高清' }).click()
  await page.getByRole('button', { name: '流畅' }).click()
  const trouble = page.getByRole('alert').filter({ hasText: '网络已断开' })
  await expect(trouble).toBeVisible()

  await context.setOffline(false)
  await watchUntil(video, 6)
  await expect(trouble).toBeHidden()
  await video.click()
  const seconds = (await heard()) - 1
  await expect.poll(() => studiedSeconds(page, learner, 'fire-safety-1-1')).toBeGreaterThanOrEqual(seconds)
})

test('a file that does not load can be tried again', async ({ page }) => {
  await page.request.post('/demo-backend/troubles', { data: { path: '/app/files/', cut: true } })
  const video = await openSection(page, 'fire-safety', /^灭火器的使用/)
  await expect(page.getByRole('alert')).toContainText('暂时无法播放')

  await page.request.delete('/demo-backend/troubles')
  await page.getByRole('button', { name: '重试' }).click()
  await watchUntil(video, 1)
})

for (const { kind, course, section, answer } of [
  { kind: 'film', course: 'fire-safety', section: /^灭火器的使用/, answer: '**/info-app/*' },
  { kind: 'sound', course: 'customer-talk', section: /^一次成功的接待/, answer: '**/file/safe/*' },
])
  test(`a ${kind} whose address has ended over lunch goes on with a new one, and asks nothing again`, async ({
    page,
  }) => {
    let given = 0
    await page.route(answer, async (route) => {
      const text = await (await route.fetch()).text()
      given += 1
      await route.fulfill({ body: text.replace(/\.(mp4|mp3|m4a)"/g, `.$1?ends=${given}"`) })
    })
    await page.route(/ends=1$/, (route) => route.fulfill({ status: 403 }))
    await page.clock.install()
    await page.goto(`/?phone=android#/study/course/detail/${course}`)
    await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
    await page.getByRole('button', { name: section }).click()
    await page.getByRole('button', { name: '继续播放' }).click()
    const trouble = page.getByRole('alert').filter({ hasText: '暂时无法播放' })
    await expect(trouble).toBeVisible()
    expect(given).toBe(1)

    await page.clock.fastForward('11:00')
    await page.getByRole('button', { name: '重试' }).click()
    await watchUntil(page.locator('video, audio'), 1)
    await expect(trouble).toBeHidden()
    expect(given).toBe(2)
  })

test('a film that was taken upright fills the upright phone, however it is tilted', async ({ page }) => {
  let isThere = Promise.resolve()
  await page.route(/\/app\/files\/file-fire-safety-1-1/, async (route) => {
    const answer = await route.fetch({ headers: { range: '' } })
    const film = await answer.body()
    // So cameras store it: on its side, with the note to turn it.
    const turned = [0, 1 << 16, 0, -1 << 16, 0, 0, 360 << 16, 0, 1 << 30]
    const matrix = film.indexOf('tkhd') + 44
    turned.forEach((value, place) => film.writeInt32BE(value, matrix + place * 4))
    await isThere
    await route.fulfill({ body: film, contentType: 'video/mp4' })
  })
  const tilt = (x: number): Promise<boolean> =>
    page.evaluate(
      (x) =>
        window.dispatchEvent(
          new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity: { x, y: 0, z: 0 } }),
        ),
      x,
    )
  await page.goto('/?phone=android#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: /^灭火器的使用/ }).click()
  const film = page.locator('video')
  await play(page)
  await watchUntil(film, 1)
  await film.hover()
  await page.getByRole('button', { name: '全屏播放' }).click()
  const player = page.locator('media-controller')
  const fills = { x: 0, y: 0, width: 375, height: 812 }
  await expect.poll(() => player.boundingBox()).toEqual(fills)
  await tilt(9.8)
  await tilt(0)
  await expect(page.getByRole('button', { name: '退出全屏' }).last()).toBeVisible()
  expect(await player.boundingBox()).toEqual(fills)
  const turns = (): Promise<unknown[]> =>
    page.evaluate(() =>
      window.demoPhone!.calls.filter(({ name }) => name.endsWith('orientation')).map(({ params }) => params),
    )
  expect(await turns()).toEqual([])

  await page.getByRole('button', { name: '退出全屏' }).last().click()
  await expect(page.getByRole('button', { name: '全屏播放' })).toBeVisible()

  // Before the film is there, nobody knows how it was taken.
  let bring = (): void => undefined
  isThere = new Promise((resolve) => (bring = resolve))
  await page.reload()
  await page.getByRole('button', { name: '全屏播放' }).click()
  await expect.poll(turns).toHaveLength(1)
  bring()
  await expect(player).toHaveAttribute('tall')
  expect((await turns()).at(-1)).toEqual([false, 0])
})

for (const { kind, id } of [
  { kind: 'film', id: 'extinguisher' },
  { kind: 'sound', id: 'voice' },
])
  test(`a ${kind} that belongs to no course stands at its place after the phone has dropped the page`, async ({
    page,
  }) => {
    await page.goto(`/#/knowledge/detail/knowledge-${id}`)
    const media = page.locator('video, audio')
    await media.evaluate((element: HTMLMediaElement) => element.play())
    await watchUntil(media, 4)
    await reloadFilm(page)
    await expect.poll(() => secondOf(media)).toBeGreaterThanOrEqual(2)
    expect(await isPaused(media)).toBe(true)
    await expect(page.getByRole('slider', { name: '播放进度' })).not.toHaveValue('0')
  })

test('a wide film that fills the upright phone has its controls below the clock', async ({ page }) => {
  await page.goto('/?phone=android#/knowledge/detail/knowledge-extinguisher')
  const film = page.locator('video')
  await expect.poll(() => film.evaluate((film: HTMLVideoElement) => film.currentTime)).toBeGreaterThan(0)
  await film.hover()
  await page.getByRole('button', { name: '全屏播放' }).click()
  const clock = await page.locator('#demo-phone .bar').boundingBox()
  for (const control of await page.locator('media-controller').getByRole('button').all()) {
    const box = await control.boundingBox()
    expect(box!.y).toBeGreaterThanOrEqual(clock!.height)
  }
})

test('a film leaves full screen once the phone is upright again', async ({ page }) => {
  // As on iPhones.
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'requestFullscreen'))
  await page.goto('/#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: '全屏播放' }).click()
  const leave = page.getByRole('button', { name: '退出全屏' }).last()
  await page.setViewportSize({ width: 812, height: 375 })
  await expect(page.locator('media-controller')).toHaveCSS('width', '812px')
  await expect(leave).toBeVisible()
  await page.setViewportSize({ width: 375, height: 812 })
  await expect(leave).toBeHidden()
  await expect(page.getByRole('button', { name: '全屏播放' })).toBeVisible()
})

test('a learner who leaves the Wi-Fi is asked before the video uses mobile data', async ({
  page,
  learner,
}) => {
  await page.goto('/?phone=android#/study/course/detail/fire-safety')
  const video = page.locator('video')
  await play(page)
  await watchUntil(video, 2)
  await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
  await expect(page.getByRole('alert')).toHaveText('播放将消耗 272 KB 流量')
  await expect(page.getByRole('button', { name: '全屏播放' })).toBeHidden()
  expect(await video.getAttribute('src')).toBeNull()

  // Put into the pocket like this, it stays silent when there is Wi-Fi again, and goes on when it comes out.
  const isSilent = (): Promise<boolean> => video.evaluate((film: HTMLVideoElement) => film.paused)
  const loaded = (): Promise<number> => video.evaluate((film: HTMLVideoElement) => film.readyState)
  await page.evaluate(() => window.demoPhone!.firePause())
  await page.evaluate(() => window.demoPhone!.fireOnline('wifi'))
  await expect.poll(loaded).toBeGreaterThan(2)
  expect(await isSilent()).toBe(true)
  await page.evaluate(() => window.demoPhone!.fireResume())
  await expect.poll(isSilent).toBe(false)

  // Whoever looks at another app before they agree studies as well as everybody else.
  const left = await secondOf(video)
  await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
  await page.evaluate(() => window.demoPhone!.firePause())
  await page.evaluate(() => window.demoPhone!.fireResume())
  await page.getByRole('button', { name: '继续播放' }).press('Enter')
  await expect(page.locator('media-controller')).toBeFocused()
  await watchUntil(video, left + 4)
  await page.getByRole('button', { name: '暂停' }).press('Enter')
  await expect.poll(() => studiedSeconds(page, learner, 'fire-safety-1-1')).toBeGreaterThan(left + 1)
})

for (const { phone, asksAgain } of [
  { phone: 'android', asksAgain: false },
  { phone: 'ios', asksAgain: true },
])
  test(`what was chosen at one film of a course holds for the next, on ${phone}`, async ({ page }) => {
    await page.goto(`/?phone=${phone}#/study/course/detail/fire-safety`)
    const question = page.getByRole('button', { name: '继续播放' })
    const video = page.locator('video')
    await page.getByRole('button', { name: /^第二章/ }).click()
    await page.getByRole('button', { name: /^火场逃生三要点/ }).click()
    await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
    await question.click()
    await watchUntil(video, 1)
    await video.hover()
    await page.getByRole('button', { name: '倍速' }).click()
    await page.getByRole('button', { name: '我知道了' }).click()
    await page.getByRole('button', { name: '1.5x' }).click()
    await video.hover()
    await page.getByRole('button', { name: '静音' }).click()

    await page.getByRole('button', { name: /^灭火器的使用/ }).click()
    if (asksAgain) await question.click()
    await expect(video).toHaveAttribute('src', /fire-safety-1-1/)
    await watchUntil(video, 1)
    expect(
      await video.evaluate(({ muted, playbackRate }: HTMLVideoElement) => ({ muted, playbackRate })),
    ).toEqual({ muted: true, playbackRate: 1.5 })
    await video.hover()
    await page.getByRole('button', { name: '全屏播放' }).click()
    await page.getByRole('button', { name: '高清' }).click()
    await page.getByRole('button', { name: '流畅' }).click()
    await question.click()

    // The other film has no such copy: its own may use more. Where there is one, it plays.
    await page.getByRole('button', { name: /^火场逃生三要点/ }).click()
    await expect(question).toBeVisible()
    const section = page.getByRole('button', { name: /^灭火器的使用/ })
    await tapUntil(section, section.and(page.locator('[aria-current=true]')))
    if (asksAgain) await question.click()
    await expect(video).toHaveAttribute('src', /file-low-definition/)
  })

test('audio plays on while the learner reads about the course', async ({ page, learner }) => {
  const audio = await openSection(page, 'customer-talk', /^一次成功的接待/)
  await play(page)
  await page.getByRole('tab', { name: '简介' }).click()
  await watchUntil(audio, 2)
  await page.getByRole('button', { name: '暂停' }).click()
  await expect.poll(() => studiedSeconds(page, learner, 'customer-talk-1-1')).toBeGreaterThanOrEqual(1)
})

test('a film that is heard in the pocket is followed by the sound of the next one, in a lift, too', async ({
  page,
}) => {
  const value = { VIDEO_PALY_THRESHOLD: '0', VIDEO_PROCESS_THRESHOLD: '90', TIME_PLAY: '1' }
  await page.request.post('/demo-backend/rules', { data: { key: 'COURSE_COMPLETE_RULE', value } })
  await alter(page, '**/info-app/file-daily-lessons-*', withSound)
  await page.goto('/?phone=android#/study/course/detail/daily-lessons')
  await page.getByRole('button', { name: '播放音频' }).click()
  await play(page)
  const sound = page.locator('audio')
  await watchUntil(sound, 1)
  await page.evaluate(() => window.demoPhone!.firePause())
  const lift = await hold(page, '**/video-progress')
  await sound.evaluate((audio: HTMLAudioElement) => (audio.currentTime = audio.duration - 1))
  await expect(page.getByText('正在保存学习进度…')).toBeVisible()
  lift.release()
  await expect(page.getByRole('button', { name: /^1 月第 2 课/ })).toHaveAttribute('aria-current', 'true')
  await watchUntil(sound, 1)
})

test('whoever lets short films run on is asked whether they are there', async ({ page }) => {
  const rules = {
    COURSE_COMPLETE_RULE: { VIDEO_PALY_THRESHOLD: '0', VIDEO_PROCESS_THRESHOLD: '90' },
    ANTI_BRUSH_COURSE_MECHANISM: { appEnableAuti: '1', appPauseTime: '1' },
  }
  for (const [key, value] of Object.entries(rules)) {
    await page.request.post('/demo-backend/rules', { data: { key, value } })
  }
  await page.clock.install()
  const video = await openSection(page, 'daily-lessons', /^1 月第 1 课/)
  await play(page)
  await watchUntil(video, 1)
  await page.clock.runFor(40_000)
  await video.evaluate((film: HTMLVideoElement) => (film.currentTime = film.duration - 1))
  await expect(page.getByRole('button', { name: /^1 月第 2 课/ })).toHaveAttribute('aria-current', 'true')
  await watchUntil(video, 1)
  await page.clock.runFor(20_000)
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /还在|好的/ })
    .click()
  const second = await secondOf(video)
  await watchUntil(video, second + 1)
})

test("what the phone's own player shows counts as study, and the player asks whether somebody is there", async ({
  page,
  learner,
}) => {
  const rule = { key: 'COURSE_COPY', value: { androidType: 'm3u8', iosType: 'm3u8' } }
  await page.request.post('/demo-backend/rules', { data: rule })
  await alter(page, '**/info-app/file-fire-safety-1-1*', withSound)
  await page.goto('/?phone=android#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: /^灭火器的使用/ }).click()
  const video = page.locator('#demo-phone video')
  const heard = await listen(video)
  await video.evaluate((video: HTMLVideoElement) => video.play())
  await watchUntil(video, 6)
  await page.evaluate(() => window.demoPhone!.firePause())
  await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.paused)).toBe(true)
  const seconds = (await heard()) - 1
  await expect.poll(() => studiedSeconds(page, learner, 'fire-safety-1-1')).toBeGreaterThanOrEqual(seconds)
  const shown = Math.ceil(await secondOf(video))
  expect(await studiedSeconds(page, learner, 'fire-safety-1-1')).toBeLessThanOrEqual(shown)

  // Back in the app it goes on, and where it was left after a new start.
  await page.evaluate(() => window.demoPhone!.fireResume())
  await watchUntil(video, 8)

  // In full screen, it would hide a message.
  const film = page.locator('#demo-phone .stage')
  await page.getByRole('button', { name: 'Full screen' }).click()
  await expect(film).toHaveClass(/landscape/)
  await page.evaluate(() => window.demoPhone!.fireNotification({ text: '考试改到三点' }))
  await expect(page.getByText('考试改到三点')).toBeVisible()
  await expect(film).not.toHaveClass(/landscape/)
  await page.goBack()

  await page.evaluate(() => window.demoPhone!.firePause())
  await reloadFilm(page)
  await expect.poll(() => secondOf(video)).toBeGreaterThanOrEqual(7)
  expect(await isPaused(video)).toBe(true)

  // The player lies over the page, which hears of no touch there: a click by script is none either.
  await page.getByRole('button', { name: 'Audio only' }).dispatchEvent('click')
  await expect.poll(() => isPaused(page.locator('audio'))).toBe(false)
})

test("another platform's film plays from the section's address, on phones in their own player", async ({
  page,
}) => {
  const film = await openSection(page, 'customer-talk', /^嘉宾分享/)
  await expect(film).toHaveAttribute('src', /file-customer-talk-1-5/)
  await expect(page.getByRole('button', { name: '高清' })).toBeVisible()
  await page.goto('/?phone=android#/study/course/detail/customer-talk')
  await page.getByRole('button', { name: /^嘉宾分享/ }).click()
  await expect(page.locator('#demo-phone video')).toHaveAttribute('src', /file-customer-talk-1-5/)
})

test("another platform's stream plays with help, and without where its host wants that", async ({ page }) => {
  await page.addInitScript(() => {
    // So do Chrome and Edge, which play it badly.
    HTMLMediaElement.prototype.canPlayType = () => 'maybe'
  })
  await page.route('**/course-front/info/customer-talk*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('talk.mp4', 'talk.m3u8') })
  })
  const pieces = [0, 1, 2].map((at) => `#EXTINF:2,\n/app/live/cast/piece${at}.m4s`)
  const head = '#EXT-X-VERSION:7\n#EXT-X-TARGETDURATION:2\n#EXT-X-MAP:URI="/app/live/cast/start.mp4"'
  const whole = ['#EXTM3U', head, ...pieces, '#EXT-X-ENDLIST'].join('\n')
  const sound = '#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="a",NAME="a",URI="sound.m3u8"'
  const soundApart = `#EXTM3U\n${sound}\n#EXT-X-STREAM-INF:BANDWIDTH=9,AUDIO="a"\npicture.m3u8`

  await page.route('**/talk.m3u8', (route) => route.fulfill({ body: whole }))
  const film = await openSection(page, 'customer-talk', /^嘉宾分享/)
  await play(page)
  await watchUntil(film, 1)
  await expect(film).toHaveAttribute('src', /^blob:/)

  for (const answer of [{ body: soundApart }, { status: 403 }]) {
    await page.route('**/talk.m3u8', (route) => route.fulfill(answer))
    await page.reload()
    await openSection(page, 'customer-talk', /^嘉宾分享/)
    await expect(film).toHaveAttribute('src', /talk\.m3u8/)
  }
})

test("a stream among a course's files plays in the player of its host, from the settings' own script", async ({
  page,
}) => {
  const rule = { key: 'COURSE_COPY', value: { androidType: 'm3u8', iosType: 'm3u8' } }
  await page.request.post('/demo-backend/rules', { data: rule })
  await page.goto('/?phone=ios#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: /^灭火器的使用/ }).waitFor()
  await page.evaluate(() => (location.hash = '#/study/subject/download/file-fire-safety-1-1/film/6'))
  await expect(page.locator('.prism-player video')).toBeVisible()
  // The service's player brings buttons for what the app decides.
  const settings = '<button class="prism-setting-btn">Settings</button>'
  await page
    .locator('.prism-player')
    .evaluate((player, html) => player.insertAdjacentHTML('beforeend', html), settings)
  await expect(page.getByText('Settings')).toBeHidden()
})
