/*
 * Tests how the app works with the phone around it: push messages, the native player, the status
 * bar, downloads and the room for the clock, with one test for the plain browser. The `phone`
 * parameter in the address picks the platform; the page then has `window.phoneShell` for calling
 * plugins and `window.demoPhone` for firing notifications and reading the calls made. Both live in
 * the page, so tests reach them through `page.evaluate` and pass values in as arguments. Tests
 * built on `visitorTest` begin at the login page, those on `learnerTest` go straight to inner
 * pages.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, skipStartPages, test as learnerTest, visitorTest as test } from './learner'

/** A second of silence: short, and every browser plays it. */
function second(): string {
  const header = Buffer.from(
    '524946460000000057415645666d74201000000001000100401f0000401f0000010008006461746100000000',
    'hex',
  )
  // A WAV file states its length twice, in little-endian order: at byte 4 all that follows the
  // first eight bytes, 36 + 8000 = 8036, and at byte 40 the samples alone, 8000. Both must change
  // along with the buffer below. That is filled with 128, the middle of an unsigned byte and thus
  // silence; 0 would be the lowest level.
  header.writeUInt32LE(36 + 8000, 4)
  header.writeUInt32LE(8000, 40)
  return `data:audio/wav;base64,${Buffer.concat([header, Buffer.alloc(8000, 128)]).toString('base64')}`
}

/**
 * The start pages are dealt with before the first load, and the wait for the account field makes
 * sure the app is running before a test calls into the shell.
 */
async function takePhone(page: Page, platform: string): Promise<void> {
  await skipStartPages(page)
  await page.goto(`/?phone=${platform}#/login`)
  await expect(page.getByLabel('账号')).toBeVisible()
}

for (const platform of ['android', 'ios'] as const) {
  test.describe(platform, () => {
    test('push arrives only while somebody is signed in, and a notification leads to its page', async ({
      page,
      learner,
    }) => {
      const open = (text: string): Promise<boolean> =>
        page.evaluate((text) => {
          // This runs in the page, so `location` is the app's own origin and the text has to be
          // handed over as an argument.
          const link = `${location.origin}/link-app/#/study/subject/detail/42`
          return window.demoPhone!.fireNotification({ text, link })
        }, text)

      await takePhone(page, platform)
      await expect.poll(() => open('Too early')).toBe(false)
      await signIn(page, learner)
      // Signing in does not make the app ready for push at once, so the notification is fired
      // again until it is accepted. Its text carries markup on purpose: the dialog must show the
      // words alone, with no link to click, and confirming leads to the notification's `link`, not
      // to the address inside the text.
      await expect.poll(() => open('<a href="/own.html">新的专题</a>&nbsp;今晚上线')).toBe(true)
      const message = page.getByRole('dialog').filter({ hasText: '推送消息' })
      await expect(message).toContainText('新的专题 今晚上线')
      await expect(message.getByRole('link')).toHaveCount(0)
      await message.getByRole('button', { name: '确认' }).click()
      await expect(page).toHaveURL(/#\/study\/subject\/detail\/42/)

      await page.evaluate(() => window.demoPhone!.fireNotification({ text: '考试改到三点', startsApp: true }))
      await expect(message).toContainText('考试改到三点')
    })

    test('the native player plays, obeys and tells', async ({ page }) => {
      await takePhone(page, platform)
      const events = await page.evaluate(
        async ([platform, src]) => {
          const shell = window.phoneShell!
          // Success and failure callbacks are the same function, so every answer lands in one list
          // in the order of arrival. `told` looks through it every 20 ms and has no limit of its
          // own; a code that never comes ends with the timeout of the test.
          const events: { code: number; data: string }[] = []
          const hear = (answer: unknown): unknown => events.push(JSON.parse(String(answer)))
          const told = async (code: number): Promise<void> => {
            while (!events.some((event) => event.code === code)) await new Promise((go) => setTimeout(go, 20))
          }
          // The two platforms expose the player differently: Android through `exec` with the
          // plugin's name, iOS as a function of its own. Name, parameters and callbacks are the
          // same for both.
          const command = (name: string, ...params: unknown[]): void =>
            platform === 'android'
              ? shell.exec!('VideoPlugin', name, params, hear, hear)
              : shell.objects!.Videoplugin(name, params, hear, hear)

          command('startup', JSON.stringify({ options: { sources: [{ src }], controls: true } }))
          // Seeking waits until the player has answered the startup with code 20. Starting at 0.8
          // leaves only the last fifth of the one-second sound to play, which keeps the test
          // short.
          await told(20)
          command('seekTo', '0.8')
          command('play')
          await told(19)
          command('release')
          return events
        },
        [platform, second()] as const,
      )
      const codes = events.map(({ code }) => code)
      expect(codes[0]).toBe(16)
      // `indexOf` gives -1 for a missing code. Since `told(20)` has made sure of 20, a missing 18
      // fails here, just as one that came too early does.
      expect(codes.indexOf(18)).toBeGreaterThan(codes.indexOf(20))
      expect(events.filter(({ code }) => code === 22).pop()?.data).toBe('1&1')
    })
  })
}

/** What the app has asked of the phone's pages last, in its order. */
const asked = (page: Page, names: RegExp): Promise<string[]> =>
  page.evaluate(
    (names) =>
      window
        .demoPhone!.calls.filter(({ name }) => new RegExp(names).test(name))
        .map(({ name, params }) => `${name.split('.')[1]} ${params.join()}`),
    names.source,
  )

learnerTest('clock and battery can be read again after a course, and a film makes room', async ({ page }) => {
  await page.goto('/?phone=android#/study/course/index')
  await page
    .getByRole('button', { name: /消防安全入门/ })
    .first()
    .click()
  // A logged call is written as the part of its name after the first dot, then its parameters:
  // `statusbartext` with false reads "statusbartext false". The pattern keeps other calls from
  // counting as the last one.
  const colours = (): Promise<string[]> => asked(page, /statusBarShowsHide|statusbartext/)
  await expect.poll(async () => (await colours()).at(-1)).toBe('statusBarShowsHide 1')
  await page.goBack()
  // Both calls must be the latest and in this order, hence the last two are compared together.
  // They follow the navigation with some delay, so the log is polled.
  await expect
    .poll(async () => (await colours()).slice(-2))
    .toEqual(['statusBarShowsHide 0', 'statusbartext false'])

  await page.goto('/?phone=android#/knowledge')
  await page.getByRole('button', { name: /三十秒学会用灭火器/ }).click()
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '评分' }).click()
  await expect(page.getByRole('button', { name: '提交' })).toBeVisible()
  // Read without polling: once the rating form is visible, the film must already have been told.
  // After cancelling there is nothing visible to wait for, so that check polls.
  expect((await asked(page, /videoDisplay/)).at(-1)).toBe('videoDisplay true')
  await page.getByRole('dialog', { name: /评分/ }).getByRole('button', { name: '取消' }).click()
  await expect.poll(async () => (await asked(page, /videoDisplay/)).at(-1)).toBe('videoDisplay false')
})

learnerTest(
  'clock and battery can be read again after a sign-in that leads back',
  async ({ page, learner }) => {
    await page.goto('/?phone=android#/feedBack')
    await expect(page.getByRole('textbox')).toBeVisible()
    // The session ends at the backend only, and the open page is not told. Moving to the course
    // list makes the app find out and show the login, and signing in must then lead to that list,
    // not to the page before it.
    await page.request.post('/demo-backend/end-session', { data: { account: learner } })
    await page.evaluate(() => (location.hash = '#/study/course/index'))
    const colour = async (): Promise<string | undefined> => (await asked(page, /statusbartext/)).at(-1)
    await expect.poll(colour).toBe('statusbartext true')
    await page.getByLabel('账号').fill(learner)
    await page.getByLabel('密码').fill('learner123')
    await page.getByRole('button', { name: '登录', exact: true }).click()
    await expect(page).toHaveURL(/#\/study\/course\/index/)
    await expect.poll(colour).toBe('statusbartext false')
  },
)

test('a browser offers nothing that only the app on the phone can do', async ({ page, learner }) => {
  // Without `exact`, a name also matches as part of a longer one, and the checks for absence could
  // stumble over another button.
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await skipStartPages(page)
  await page.goto('/#/login')
  // The firm's rule for this page has arrived.
  await expect(page.getByRole('tab', { name: '验证码登录' })).toBeVisible()
  // A count of 0 also holds on a page still empty. Each check for absence therefore follows a wait
  // for something visible: the tab here, 扫一扫 on the home page, 评分 in the menu.
  for (const name of ['人脸登录', '微信登录']) await expect(button(name)).toHaveCount(0)

  await signIn(page, learner)
  await page.goto('/#/home')
  await expect(button('扫一扫')).toBeVisible()
  await expect(button('语音搜索')).toHaveCount(0)

  await page.goto('/#/knowledge/detail/knowledge-display')
  await button('更多').click()
  await expect(button('评分')).toBeVisible()
  await expect(button('下载')).toHaveCount(0)
})

test('a cut-off download goes on where it ended, and the file opens without a network', async ({
  page,
  context,
}) => {
  await takePhone(page, 'android')
  // Eleven characters take 29 bytes in UTF-8, so 200 repeats make 5800 bytes, well beyond the
  // first part of 1000. The cut falls inside a character (34 × 29 = 986, and 14 bytes more end
  // within 火), so the text survives only if the parts are joined as bytes.
  const text = '第一章 灭火器的使用 '.repeat(200)
  const answer = await page.request.post('/api/v1/human/file/upload', {
    multipart: { file: { name: 'chapter.txt', mimeType: 'text/plain', buffer: Buffer.from(text) } },
  })
  const [{ path }] = (await answer.json()) as [{ path: string }]

  const file = await page.evaluate(async (source) => {
    const shell = window.phoneShell!
    const target = `${shell.files.storageDirectory}me/chapter.txt`
    // `startPos` tells the plugin where the part belongs in the file, `Range` tells the server
    // what to send, and the two must agree. Ranges include their last byte, so after 0-999 the
    // next part starts at 1000.
    const fetchPart = (start: number, range: string): Promise<unknown> =>
      new Promise((done, failed) => {
        const task = JSON.stringify({ source, startPos: start })
        shell.createFileTransfer().download(task, target, done, failed, { headers: { Range: range } })
      })
    await fetchPart(0, 'bytes=0-999')
    await fetchPart(1000, 'bytes=1000-')
    await navigator.serviceWorker.ready
    // A page may not show what lies at the path.
    return new Promise<string>((done, failed) =>
      shell.files.resolve(target, ({ localURL }) => done(localURL), failed),
    )
  }, `/${path}`)

  // The reload needs the network and so comes before going offline. The address of the file is
  // kept in the test, not in the page, and the fresh page must read the whole text from it.
  await page.reload()
  await context.setOffline(true)
  expect(await page.evaluate((file) => fetch(file).then((answer) => answer.text()), file)).toBe(text)
})

learnerTest('the firm’s discovery page begins below the phone’s clock', async ({ page }) => {
  await page.goto('/?phone=android#/home/discovery')
  const place = page.locator('iframe').first()
  // `boundingBox` gives null while the frame is not visible; `?.y` turns that into undefined, and
  // polling goes on until the frame stands 32 pixels below the top.
  await expect.poll(async () => (await place.boundingBox())?.y).toBe(32)
})
