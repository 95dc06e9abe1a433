/*
 * Drives the app in a real browser against a simulated phone, window.demoPhone, and checks that
 * downloads start, break off, resume, play, vanish and free their space. Tests steer the phone
 * through that object and read results from the page, from its recorded calls and from
 * localStorage, where downloadInfo holds the download list. Navigation mostly changes only the
 * location hash, which keeps the loaded document and a running transfer alive. keepFilm ends on
 * the downloads page, where openFilm begins. loseNetwork needs a loaded app page, because it
 * speaks to window.demoPhone.
 */
import type { Locator, Page } from '@playwright/test'
import { countRecord, expect, studiedSeconds, tapUntil, test, trouble } from './learner'

/**
 * Both titles must match the page's labels. Playwright takes a plain string name as a substring,
 * so the film title also finds a longer label that contains it.
 */
const course = '消防安全入门'
const film = '灭火器的使用'

/** The app's own files lie on the phone: without a network only the platform is missing. */
const platform = /\/(api\/v1|oauth|app\/files|socket\.io)\//

/**
 * The route goes on the browser context, so it outlives reloads and new navigations. It is set
 * before the event, so that whatever the app does on hearing of the loss already meets a dead
 * platform.
 */
async function loseNetwork(page: Page): Promise<void> {
  await page.context().route(platform, (route) => route.abort())
  await page.evaluate(() => window.demoPhone!.fireOffline())
}

/**
 * Requests are let through before the event is fired, since the app may start sending the moment
 * it hears of the network. The same pattern object has to be passed for the route to be found.
 */
async function findNetwork(page: Page): Promise<void> {
  await page.context().unroute(platform)
  await page.evaluate(() => window.demoPhone!.fireOnline('wifi'))
}

/** Phones play by themselves; a browser may want a tap first. */
async function plays(media: Locator): Promise<void> {
  // The void keeps evaluate from waiting for the promise of play(). A refused play is only logged;
  // the poll on currentTime decides whether the media really moves.
  await media.evaluate((element: HTMLMediaElement) => void element.play().catch(console.info))
  await expect
    .poll(() => media.evaluate((element: HTMLMediaElement) => element.currentTime))
    .toBeGreaterThan(0.5)
}

/** Begins the course, chooses its first film and goes to the downloads. */
async function keepFilm(page: Page, breaksOffAt = 1): Promise<void> {
  await page.goto('/?phone=android#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: '播放', exact: true }).click()
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(0.5)
  // Set after the page has loaded, because the value lives on that page's window. It goes in as an
  // argument, since code run in the browser can't see variables of the test. With 0.5 the download
  // fails on its way, with 1 it completes.
  await page.evaluate((part) => (window.demoPhone!.files.breaksOffAt = part), breaksOffAt)
  await page.getByRole('button', { name: '缓存', exact: true }).click()
  const chooser = page.locator('.download-chooser')
  await chooser.getByRole('button', { name: film }).click()
  // The opening bracket tells this button, whose label carries something in brackets, from the
  // plain 缓存 button that opened the chooser.
  await chooser.getByRole('button', { name: /缓存 \(/ }).click()
  await expect(page.getByText('已经加入下载队列')).toBeVisible()
  await page.evaluate(() => (location.hash = '#/profile/myDownload'))
}

async function openFilm(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '已下载' }).click()
  await page.getByRole('button', { name: course }).click()
  await page.getByRole('button', { name: film }).click()
}

test('a download that breaks off goes on, plays in flight mode after a restart, and each second counts once', async ({
  page,
  learner,
}) => {
  await keepFilm(page, 0.5)
  await expect(page.getByRole('listitem').getByText('下载失败').first()).toBeVisible()
  // Overnight, the address of the first day has ended.
  await page.evaluate(() => {
    const list = localStorage.getItem('downloadInfo')!
    // The greedy pattern runs to the last slash of the address, so "url":"/app/files/a/b.mp4"
    // becomes "url":"/app/files/ended/b.mp4". The file name stays; without a g flag only the first
    // address in the list changes.
    localStorage.setItem('downloadInfo', list.replace(/"url":"[^"]*\//, '"url":"/app/files/ended/'))
  })
  await page.reload()
  // Counted after the reload and before the tap, so that awake() sees only what this second
  // attempt calls.
  const before = await page.evaluate(() => window.demoPhone!.calls.length)
  await page.getByRole('button', { name: `下载 ${film}` }).click()
  await expect(page.getByText(`“${film}”下载完成`)).toBeVisible()
  // Meanwhile the screen stays on.
  const awake = (): Promise<unknown[]> =>
    page.evaluate((from) => {
      const calls = window.demoPhone!.calls.slice(from)
      return calls.flatMap(({ name, params }) => (name === 'phone.keepAwake' ? params : []))
    }, before)
  // Exactly one switch on and then one off. Polled, because the release may follow the completion
  // message.
  await expect.poll(awake).toEqual([true, false])
  const ranges = await page.evaluate(() =>
    window
      .demoPhone!.calls.filter(({ name }) => name === 'fileTransfer.download')
      .map(({ params }) => JSON.parse(String(params[0])).startPos as number),
  )
  // One transfer call and no more, although the stored address had ended.
  expect(ranges).toEqual([expect.any(Number)])
  // A start position of 0 would mean that the half already fetched was thrown away.
  expect(ranges[0]).toBeGreaterThan(100_000)

  await loseNetwork(page)
  // A goto that differs only in its hash would keep the running document. The detour by a blank
  // page forces a true restart, and the aborted routes still hold.
  await page.goto('about:blank')
  await page.goto('/?phone=android#/home')
  await page.getByRole('button', { name: '看已下载的内容' }).click()
  await openFilm(page)
  const video = page.locator('video')
  // It goes on where it was left: on a slow phone that may be far on.
  await expect
    .poll(() =>
      video.evaluate(({ played }: HTMLVideoElement) => {
        // The position says little where play resumes midway, so the length of the last played
        // range counts: from 40 to 43.5 gives 3.5, which passes. With no range yet, end(-1) would
        // throw, hence the 0.
        const last = played.length - 1
        return last < 0 ? 0 : played.end(last) - played.start(last)
      }),
    )
    .toBeGreaterThan(3)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('button', { name: film })).toBeVisible()
  // Sums the study time still waiting on the phone. A missing key reads as an empty list and gives
  // 0.
  const waiting = (): Promise<number> =>
    page.evaluate(() => {
      const records = JSON.parse(localStorage.getItem('app.common.offcsdao') ?? '[]') as {
        studyTime: number
      }[]
      return records.reduce((sum, { studyTime }) => sum + studyTime, 0)
    })
  await expect.poll(waiting).toBeGreaterThan(1)
  // Both figures are taken while the network is still gone, before the waiting records can be
  // sent.
  const studied = await studiedSeconds(page, learner, 'fire-safety-1-1')
  const offline = await waiting()

  await findNetwork(page)
  await expect.poll(waiting).toBe(0)
  // Exact on purpose: with 20 studied and 5 waiting it must be 25. A record sent twice would give
  // 30, a lost one 20.
  expect(await studiedSeconds(page, learner, 'fire-safety-1-1')).toBe(studied + offline)
})

test('a downloaded film opens on its course page, also on a platform that numbers its people', async ({
  page,
  learner,
}) => {
  await countRecord(page, `member-${learner}`, 7004009)
  await keepFilm(page)
  await openFilm(page)
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
})

test('whoever deletes all downloads reads that their space is free', async ({ page }) => {
  await page.goto('/?phone=ios#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: '播放', exact: true }).click()
  await expect(page.getByRole('button', { name: '暂停', exact: true })).toBeVisible()
  await page.getByRole('button', { name: '缓存', exact: true }).click()
  await page.getByRole('button', { name: '全部缓存' }).click()
  await expect(page.getByText('已经加入下载队列')).toBeVisible()
  await page.evaluate(() => (location.hash = '#/profile/myDownload'))
  await page.getByRole('tab', { name: '下载中' }).click()
  // An empty list of running downloads shows that nothing is still being fetched when the deletion
  // begins.
  await expect(page.getByText('暂无下载内容')).toBeVisible()

  await page.getByRole('tab', { name: '已下载' }).click()
  // The digit must not be 0, so the later text 已缓存 0B can't satisfy this check.
  await expect(page.getByText(/已缓存 [1-9]/)).toBeVisible()
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByRole('button', { name: '全选' }).click()
  await page.getByRole('button', { name: '删除 (1)' }).click()
  await expect(page.getByText('已缓存 0B')).toBeVisible()
})

test('a full phone begins nothing, and a lost file is fetched again', async ({ page }) => {
  await keepFilm(page)
  // Where the film was quicker than the page, that opens with the other tab.
  await page.getByRole('tab', { name: '下载中' }).click()
  await expect(page.getByText('暂无下载内容')).toBeVisible()
  await loseNetwork(page)
  // Only the files go. The entry stays in the list, so the film can still be tapped and the loss
  // shows on opening.
  await page.evaluate(() => window.demoPhone!.files.loseFiles('灭火器'))
  await openFilm(page)
  await expect(page.getByText('手机中的文件已丢失，请重新下载')).toBeVisible()

  await findNetwork(page)
  await page.getByRole('tab', { name: '下载中' }).click()
  // The lost film is now offered for download again. Space runs out before the tap, so this
  // attempt must fail, and the same button must work once there is room.
  await page.evaluate(() => (window.demoPhone!.files.freeBytes = 0))
  const again = page.getByRole('button', { name: `下载 ${film}` })
  await again.click()
  await expect(page.getByText(`“${film}”下载失败`)).toBeVisible()
  await page.evaluate(() => (window.demoPhone!.files.freeBytes = 1e9))
  await again.click()
  await expect(page.getByText(`“${film}”下载完成`)).toBeVisible()

  // On its course page the phone's own player has it, and the network adds what doesn't lie there.
  await page.evaluate(() => (location.hash = '#/study/course/detail/fire-safety'))
  await expect(page.locator('#demo-phone video')).toHaveAttribute('src', /demo-phone-files/)
  // With a network the sound comes from its own sound-only file. After the loss below, the same
  // button must fall back to the downloaded film.
  await page.getByRole('button', { name: 'Audio only' }).click()
  await expect(page.locator('audio')).toHaveAttribute('src', /sound-only/)
  await page.getByRole('button', { name: '播放视频' }).click()
  await loseNetwork(page)
  await page.getByRole('button', { name: 'Audio only' }).click()
  await expect(page.locator('audio')).toHaveAttribute('src', /demo-phone-files/)
  await plays(page.locator('audio'))
})

// Each cut runs when the film is already on the phone but its course page was opened before that.
// The text in end completes the test's title.
for (const { end, cut } of [
  {
    end: 'its address has ended over lunch',
    cut: async (page: Page) => {
      // Playwright reads this as minutes and seconds, so eleven minutes pass.
      await page.clock.fastForward('11:00')
      await page.route('**/app/files/**', (route) => route.abort())
      // Makes the element ask for its source again. Without it, the part already buffered could
      // play on and hide the dead address.
      await page.locator('video').evaluate((video: HTMLVideoElement) => video.load())
    },
  },
  {
    end: 'the Wi-Fi is left',
    cut: async (page: Page) => {
      await plays(page.locator('video'))
      await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
    },
  },
  {
    end: 'the network is lost',
    cut: async (page: Page) => {
      await loseNetwork(page)
      await page.getByRole('button', { name: '继续播放' }).click()
    },
  },
])
  test(`a film that has come to the phone since it was opened goes on from there when ${end}`, async ({
    page,
  }) => {
    // Must come before the first navigation, so that the page's timers run on the clock that one
    // of the cuts moves forward.
    await page.clock.install()
    await keepFilm(page)
    // It may have come before this page was there to tell of it.
    await page.getByRole('tab', { name: '已下载' }).click()
    // Proof that the film has fully arrived; a cut made earlier would leave nothing to go on from.
    await expect(page.getByRole('button', { name: course })).toBeVisible()
    await page.goBack()
    // The chooser is still open on returning, a sign that the course page was kept and not built
    // anew.
    await page.locator('.download-chooser .van-popup__close-icon').click()
    await cut(page)
    await plays(page.locator('#demo-phone video'))
  })

test('a downloaded document opens from the phone on its course page, with a network and without one', async ({
  page,
}) => {
  await page.goto('/?phone=android#/study/course/detail/check-handbook')
  const section = page.getByRole('button', { name: /^检查手册/ })
  await section.click()
  // Going back before the document's address is reached would leave the course page instead.
  await expect(page).toHaveURL(/CoursePDF/)
  await page.goBack()
  await page.getByRole('button', { name: '缓存', exact: true }).click()
  await page.getByRole('button', { name: '全部缓存' }).click()
  await expect(page.getByText('已下载', { exact: true })).toBeVisible()
  await page.goBack()

  const copy = page.getByRole('region', { name: '检查手册（300 页）' })
  await tapUntil(section, copy)
  // Listening starts before the click that causes the answer, which could otherwise be missed. It
  // is awaited before the network goes, or this last commit would be aborted.
  const lastCommit = page.waitForResponse('**/doc-progress')
  await page.getByRole('button', { name: 'Close' }).click()
  await lastCommit
  await loseNetwork(page)
  await tapUntil(section, copy)
})

for (const phone of ['android', 'ios']) {
  test(`a sound on an ${phone} phone plays from there, and uses no mobile data`, async ({ page }) => {
    const name = '真丝洗护录音课.mp3'
    await page.goto(`/?phone=${phone}#/knowledge/detail/knowledge-silk`)
    await page.getByRole('button', { name: '更多' }).click()
    await page.getByRole('button', { name: '下载', exact: true }).click()
    await expect
      .poll(() => page.evaluate(() => localStorage.getItem('downloadInfo')))
      .toContain('"status":12')

    await page.evaluate(() => window.demoPhone!.fireOnline('cellular'))
    // Lets the page choose its source afresh, now that the file lies on the phone.
    await page.reload()
    const sound = page.locator('audio')
    await expect(sound).toHaveAttribute('src', /demo-phone-files/)
    await plays(sound)

    await loseNetwork(page)
    await page.evaluate(() => (location.hash = '#/profile/myDownload'))
    await page.getByRole('tab', { name: '已下载' }).click()
    await page.getByRole('button', { name }).click()
    await expect(page).toHaveURL(/profile\/offline/)
    await plays(sound)
  })
}

test('a film of the knowledge base plays from the phone while the platform is silent', async ({ page }) => {
  const name = '三十秒学会用灭火器.mp4'
  await page.goto('/?phone=android#/knowledge')
  await page.getByRole('button', { name }).click()
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '下载', exact: true }).click()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('downloadInfo'))).toContain('"status":12')

  // The answer is held back for a minute, so the film must open without waiting for it.
  await trouble(page, { path: '/knowledge/front/', delay: 60_000 })
  await page.evaluate(() => (location.hash = '#/profile/myDownload'))
  await page.getByRole('tab', { name: '已下载' }).click()
  await page.getByRole('button', { name }).click()
  await expect(page.locator('video')).toHaveAttribute('src', /demo-phone-files/)

  // Clears the delay first, so that the second round meets a quick refusal instead of a slow
  // answer.
  await page.request.delete('/demo-backend/troubles')
  await trouble(page, { path: '/knowledge/front/', status: 503 })
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name }).click()
  await expect(page.locator('video')).toHaveAttribute('src', /demo-phone-files/)
})

test('what lies on the phone opens without any network: of two editions, the one that was tapped', async ({
  page,
  learner,
}) => {
  // The last of the files that come in the background.
  const editor = page.waitForResponse('**/assets/editor-*.js')
  await page.goto('/?phone=android#/home')
  await page.evaluate(async (userId) => {
    const phone = await caches.open('demo-phone-files')
    const list: Record<string, object> = {}
    for (const childName of ['旧版', '新版']) {
      const name = `${childName}.mp4`
      await phone.put(`/demo-phone-files/download_files/${userId}/${name}`, new Response('film'))
      const facts = { type: 'knowledge', userId, parentId: `${userId}rules`, childId: childName, childName }
      // The sizes fit the stored body: the text "film" is 4 bytes long, and progress equal to
      // total marks nothing left to fetch.
      const file = {
        url: `https://files.example/${name}`,
        extention: 'mp4',
        total: 4,
        progress: 4,
        status: 12,
      }
      // The key is type, parentId and childId joined. For the user member-5 the old edition gets
      // knowledgemember-5rules旧版. Both editions share the parentId, so only the last part keeps
      // them apart.
      list[`knowledge${userId}rules${childName}`] = { ...facts, ...file }
    }
    localStorage.setItem('downloadInfo', JSON.stringify(list))
  }, `member-${learner}`)
  // The app's own files are cut off too from here on, so the background loading has to be finished
  // first.
  await editor
  await loseNetwork(page)
  // The routes abort only requests to the platform; this stops the rest as well.
  await page.context().setOffline(true)
  await page.getByRole('button', { name: '看已下载的内容' }).click()
  await page.getByRole('tab', { name: '已下载' }).click()
  // The newer one goes first, so a page that shows the newest whatever was tapped fails on the
  // second round.
  for (const edition of ['新版', '旧版']) {
    await page.getByRole('button', { name: edition }).click()
    await expect(page.getByRole('heading', { name: edition })).toBeVisible()
    await page.getByRole('button', { name: '返回' }).click()
  }
  // The page of the item itself makes way for the newer one.
  await page.context().setOffline(false)
  // The path holds the parentId without the user's prefix and names no edition. The platform is
  // still unreachable, as its routes were not lifted.
  await page.evaluate(() => (location.hash = '#/knowledge/detail/rules'))
  await expect(page.getByRole('heading', { name: '新版' })).toBeVisible()
})

test('courseware that a tunnel has cut off opens after it, as its box says', async ({ page }) => {
  await page.goto('/?phone=android#/class/calendar/class-lead')
  await page.evaluate(() => (window.demoPhone!.files.breaksOffAt = 0.5))
  await page.getByRole('button', { name: '查看课件' }).click()
  await page.getByRole('button', { name: '第一课讲义.pdf' }).click()
  const box = page.getByRole('dialog').filter({ hasText: '正在下载' })
  await expect(box).toBeVisible()
  // Only the event is fired here and no request is blocked; the break itself comes from
  // breaksOffAt.
  await page.evaluate(() => window.demoPhone!.fireOffline())
  await expect(box).toContainText('没有网络，恢复后继续')

  // Has to precede the online event, since the resumed transfer would otherwise break off at half
  // again.
  await page.evaluate(() => (window.demoPhone!.files.breaksOffAt = 1))
  await page.evaluate(() => window.demoPhone!.fireOnline('wifi'))
  await expect(page.getByTitle('第一课讲义.pdf')).toHaveAttribute('src', /demo-phone-files/)
})

test('the start picture on the phone shows, though no page may open its path', async ({ page }) => {
  await page.goto('/?phone=android#/home')
  await page.evaluate(async () => {
    // Waits for an active service worker, as the picture is put only into the browser's cache and
    // not on a server.
    await navigator.serviceWorker.ready
    const phone = await caches.open('demo-phone-files')
    const headers = { 'Content-Type': 'image/svg+xml' }
    const picture = new Response('<svg xmlns="http://www.w3.org/2000/svg" />', { headers })
    await phone.put('/demo-phone-files/start_imgs/new-year.svg', picture)
    // The stored path is a file address that a web page may not load, while the picture lies under
    // /demo-phone-files. It shows only if the one is turned into the other.
    localStorage.setItem('start_img', 'file:///demo-phone/start_imgs/new-year.svg')
  })
  // Registered before the page changes, so that a quick answer isn't missed.
  const picture = page.waitForResponse('**/start_imgs/new-year.svg')
  await page.evaluate(() => (location.hash = '#/startAD'))
  expect((await picture).ok()).toBe(true)
})
