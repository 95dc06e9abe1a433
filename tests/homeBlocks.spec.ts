/*
 * Drives the home page in a browser and checks what a learner sees of its blocks, recommendations,
 * banners, community button and links to outside pages. A test first tells the demo backend,
 * through `trouble` or a direct post, how to answer, then opens the page, acts as a finger or key
 * would, and waits for the result. What an answer is meant to affect comes after its setup, and
 * listeners for responses or popups start before the action that sets them off. Steps within a
 * test build on the state that earlier ones left in the page.
 */
import type { Page } from '@playwright/test'
import {
  buttonUnderThumb,
  expect,
  hold,
  isTakenUp,
  openHome,
  putAside,
  tapUntil,
  test,
  trouble,
} from './learner'

/** Follows a link that stands in a message, an article or a menu. */
async function follow(page: Page, path: string): Promise<void> {
  // Changing the hash moves the app to another route without loading the document again, so what
  // it holds in memory stays. Assigning the hash that already stands there fires no event.
  await page.evaluate((path) => (location.hash = path), path)
}

test('a block leads to its full list, the list to a course, and back to where it was', async ({ page }) => {
  await openHome(page)
  await page.getByRole('button', { name: '本月必修, 更多' }).click()
  await expect(page.getByRole('heading', { name: '本月必修' })).toBeVisible()
  // An array makes this check the number and the order of the entries as well: exactly four, each
  // matching its own pattern.
  await expect(page.getByRole('listitem')).toHaveText([
    /消防安全入门/,
    /新员工三十天/,
    /安全知识考试/,
    /带团队/,
  ])

  // From now on the platform would fail: what stood must stand without it.
  await page.request.post('/demo-backend/troubles', { data: { path: 'home-content', status: 500 } })
  await page.getByRole('button', { name: '消防安全入门' }).click()
  await expect(page).toHaveURL(/study\/course\/detail\/fire-safety/)
  await page.goBack()
  // The list is back with its four entries although home-content would now answer 500.
  await expect(page.getByRole('listitem')).toHaveCount(4)
})

test('what may interest the learner stays until they ask for others, or start the app again', async ({
  page,
}) => {
  const guess = page.locator('section').filter({ has: page.getByRole('heading', { name: '猜你喜欢' }) })
  // Earlier troubles go first, so that an older answer for the same path doesn't compete with the
  // new one. The name marks the batch: '昨天' yields '昨天 1' to '昨天 4'.
  const recommend = async (name: string): Promise<void> => {
    await page.request.delete('/demo-backend/troubles')
    const courses = [1, 2, 3, 4].map((at) => ({
      id: `${name}-${at}`,
      name: `${name} ${at}`,
      businessType: 0,
    }))
    await trouble(page, { path: 'front/recommend', body: JSON.stringify(courses) })
  }
  await recommend('昨天')
  await openHome(page)
  await expect(guess).toContainText('昨天 1')
  // With home-module held back, the reload has to show yesterday's courses without that answer.
  await trouble(page, { path: 'home-module', holds: true })
  await page.reload()
  await expect(guess).toContainText('昨天 1')
  await recommend('今早')
  // The order matters: the hold stands before the scroll that sets off the request, and the
  // release waits until the request is out and the button is being watched. Otherwise the new
  // courses could replace the old ones unobserved.
  const answer = await hold(page, /front\/recommend/)
  await guess.scrollIntoViewIfNeeded()
  await answer.isAsked
  const tapped = await buttonUnderThumb(page, guess.getByText('昨天 1'), '今早 1')
  answer.release()
  await expect(guess).toContainText('今早 1')
  expect(await tapped()).toBe('')

  await recommend('现在')
  // Not awaited here: waitForResponse sees only what arrives after the call, so listening has to
  // start before the app is put aside.
  const late = page.waitForResponse(/front\/recommend/)
  await putAside(page)
  await isTakenUp(page, late)
  // The batch '现在' has reached the page by now, yet the courses on screen stay until the learner
  // asks for others.
  await expect(guess).toContainText('今早 1')
  await guess.getByRole('button', { name: '换一批' }).click()
  await expect(guess).toContainText('现在 1')
})

test.describe('slides that turn', () => {
  // By keys alone.
  test.use({ contextOptions: { reducedMotion: 'reduce' } })

  test('a tap opens the headline below the finger though the next one comes, and its slide stands on the way back', async ({
    page,
  }) => {
    await openHome(page)
    const news = page.locator('section').filter({ has: page.getByRole('heading', { name: '公司资讯' }) })
    const slides = news.locator('.swiper')
    await slides.scrollIntoViewIfNeeded()
    await expect(news.locator('.swiper-pagination-bullet')).toHaveCount(4)

    // Read before the key is pressed, because the label changes with the slide.
    const tapped = (await slides.getAttribute('aria-label'))!
    // Key and click run in one synchronous task, so the browser paints nothing between them. The
    // click thus hits what lies 20 pixels inside the corner just as the turn begins.
    await slides.evaluate((place) => {
      const { left, top } = place.getBoundingClientRect()
      // An event made this way doesn't bubble, so it is dispatched on the slider itself.
      place.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight' }))
      ;(document.elementFromPoint(left + 20, top + 20) as HTMLElement).click()
    })
    await expect(page.getByRole('heading', { name: tapped })).toBeVisible()
    await page.goBack()
    await expect(slides).toBeVisible()
    // The way back shows the slide that the key had turned to, not the one whose article was
    // opened.
    await expect(slides).not.toHaveAttribute('aria-label', tapped)
  })
})

test('one list after the other: each block opens its own, and a failed one can be tried again', async ({
  page,
}) => {
  await openHome(page)
  await page.getByRole('button', { name: '大家都在学, 更多' }).click()
  await expect(page.getByRole('heading', { name: '大家都在学' })).toBeVisible()
  await expect(page.getByRole('listitem').first()).toContainText('门店每日一课')
  await page.goBack()

  // Hides the imported helper of the same name within this test. With times at 1, the first
  // request fails and the one after 重新加载 gets through.
  const trouble = { path: 'rank-study', status: 500, times: 1 }
  await page.request.post('/demo-backend/troubles', { data: trouble })
  await page.getByRole('button', { name: '新课上架, 更多' }).click()
  await expect(page.getByRole('heading', { name: '新课上架' })).toBeVisible()
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('listitem').first()).toContainText('橱窗陈列的三个层次')
})

test('a banner that leads nowhere at the moment says why, and later opens the activity for its visitor', async ({
  page,
}) => {
  const linkAddress = '/activity/external-detail/outside-fair'
  const fair = { id: 'fair', title: '秋季行业交流会', linkType: 2, linkAddress, businessId: 'outside-fair' }
  await trouble(page, { path: 'home-advertisement', body: JSON.stringify([fair]) })
  await openHome(page)
  // Set up after the home page has opened, so that its single failure is left for the tap on the
  // banner.
  await trouble(page, { path: 'external-activity/list', status: 500, times: 1 })
  const banner = page.getByRole('button', { name: '秋季行业交流会' }).first()
  await banner.click()
  await expect(page.getByText('系统繁忙，请稍后重试')).toBeVisible()
  await tapUntil(banner, page.getByRole('dialog', { name: '外部活动' }))
  // The address has to end with a visitor value of exactly 36 letters, digits, underscores or
  // hyphens.
  await expect(page.locator('iframe')).toHaveAttribute('src', /industry-fair\?visitor=[\w-]{36}$/)
})

// Declares one test per place. The place goes into the title, which keeps the titles distinct, as
// Playwright requires.
for (const { place, address } of [
  { place: 'home page', address: '/#/business-home?id=business-stores' },
  { place: 'competitions', address: '/#/match/index' },
  { place: 'mall', address: '/#/integral-mall/index' },
]) {
  test(`banners of another shape stand whole, at the next start even before they are there: ${place}`, async ({
    page,
  }) => {
    const picture = 'app/banners/contest-high.svg'
    const body = JSON.stringify([{ id: 'high', path: picture, picturePath: picture, clientType: 2 }])
    for (const path of ['competition-banner/find', 'mall/banner'])
      await trouble(page, { path, status: 200, body })
    await page.goto(address)
    // Relates height to width, so the result doesn't depend on the screen: 400 wide and 200 high
    // gives 50. An invisible cover has no box, and the destructuring would fail.
    const heightInPercent = async (): Promise<number> => {
      const { width, height } = (await page.locator('.swiper .cover').first().boundingBox())!
      return Math.round((height / width) * 100)
    }
    // Polled, since the cover may take its final shape only after the picture has loaded.
    await expect.poll(heightInPercent).toBe(50)

    const pictures = await hold(page, '**/banners/**')
    await page.reload()
    await pictures.isAsked
    // Read once, while the pictures are still held back: the height can't come from the picture of
    // this start.
    expect(await heightInPercent()).toBe(50)
    pictures.release()
  })
}

test('the first of two banners decides how high they are, whichever picture comes first, and they take turns', async ({
  page,
}) => {
  const banners = ['contest', 'contest-high'].map((id) => ({
    id,
    title: id,
    picturePath: `app/banners/${id}.svg`,
  }))
  await trouble(page, { path: 'competition-banner/find', status: 200, body: JSON.stringify(banners) })
  // The first banner's picture is kept back while the second one's arrives, which is the order
  // that could mislead the height.
  const first = await hold(page, '**/contest.svg')
  const second = page.waitForResponse('**/contest-high.svg')
  await page.goto('/#/match/index')
  await isTakenUp(page, second)
  const { width, height } = (await page.locator('.swiper .cover').first().boundingBox())!
  // 45 is the shape of the first banner, whose picture is still on hold. The picture contest-high
  // alone gives 50, as in the test above.
  expect(Math.round((height / width) * 100)).toBe(45)
  first.release()

  const shown = page.locator('.swiper')
  await expect(shown.locator('.swiper-pagination-bullet')).toHaveCount(2)
  await shown.focus()
  const name = (await shown.getAttribute('aria-label'))!
  await shown.press('ArrowRight')
  await expect(shown).not.toHaveAttribute('aria-label', name)
  // With two banners, the step after the second leads round to the first: name, other name, name
  // again.
  await shown.press('ArrowRight')
  await expect(shown).toHaveAttribute('aria-label', name)
})

test('a banner that was left while it turned goes on later, and meanwhile stops no finger elsewhere', async ({
  page,
}) => {
  await openHome(page)
  const banner = page.locator('.home-page .swiper').first()
  await expect(banner.locator('.swiper-pagination-bullet')).not.toHaveCount(0)
  // A turn of 60 seconds is still running when the hash changes in the same call, so the page is
  // left in the middle of it.
  await banner.evaluate((place) => {
    ;(place as unknown as { swiper: { slideNext: (milliseconds: number) => void } }).swiper.slideNext(60_000)
    location.hash = '/message'
  })
  await expect(page.getByRole('button', { name: '通知' })).toBeVisible()
  // Page scripts can't list the listeners of a node, so this goes through the DevTools protocol,
  // which Chromium offers. The evaluated document comes back as an object id, which the second
  // command needs.
  const browser = await page.context().newCDPSession(page)
  const { result } = await browser.send('Runtime.evaluate', { expression: 'document' })
  const { listeners } = await browser.send('DOMDebugger.getEventListeners', { objectId: result.objectId! })
  // A touchmove listener on the document that isn't passive may cancel scrolling, so the browser
  // has to wait for it wherever the finger moves.
  expect(listeners.filter(({ type, passive }) => type === 'touchmove' && !passive)).toEqual([])

  await page.goBack()
  const former = (await banner.getAttribute('aria-label'))!
  await banner.press('ArrowRight')
  await expect(banner).not.toHaveAttribute('aria-label', former)
})

test('the community is called as in the menu, and the home page knows what was given up there', async ({
  page,
}) => {
  // Looked up anew at each use, so the same locator finds the button on the home page and later in
  // the topic square. It hides the module's function of that name here.
  const follow = page.getByRole('button', { name: '关注 门店销售' })
  await openHome(page)
  await expect(follow).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('main').getByRole('button', { name: '问答' }).click()
  await expect(page.getByRole('heading', { name: '问答' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('heading', { name: '问答' })).toBeVisible()
  await page.getByRole('tab', { name: '话题广场' }).click()
  await follow.click()
  await expect(page.getByText('取消关注成功')).toBeVisible()
  await page.goBack()
  // So far down, the home page reads anew what somebody comes near.
  await expect(async () => {
    // Scrolling and checking are repeated together. The short timeouts end a failed attempt early
    // enough for another one.
    await follow.scrollIntoViewIfNeeded({ timeout: 2000 })
    await expect(follow).toHaveAttribute('aria-pressed', 'false', { timeout: 2000 })
  }).toPass()
})

test.describe('links to outside pages', () => {
  const partner = 'https://partner.example/offer?id=7'
  // If this ran, the title would become 'taken', which later tests look for.
  const script = `javascript:void(document.title='taken')`

  test.beforeEach(async ({ page }) => {
    // Registered on the context and not on the page, so that windows opened from the page get this
    // answer, too.
    await page
      .context()
      .route('https://partner.example/**', (route) =>
        route.fulfill({ contentType: 'text/html', body: '<h1>Partner</h1>' }),
      )
    await openHome(page)
  })

  test('the page opens in a window of its own, without the text before its address', async ({ page }) => {
    for (const [before, address] of [
      ['', partner],
      [`${script}//`, `${partner}&again=1`],
    ]) {
      const opened = page.waitForEvent('popup')
      // Encoding keeps the slashes, the question mark and the ampersand of the address from being
      // read as parts of the app's own route.
      await follow(page, `/jumpOut/${encodeURIComponent(`${before}${address}`)}`)
      const popup = await opened
      await expect(popup).toHaveURL(address!)
      await popup.close()
    }
    await expect(page).toHaveURL(/#\/home$/)
  })

  test('a link that starts the app leads on to the home page', async ({ context }) => {
    for (const isFirstVisit of [false, true]) {
      const start = await context.newPage()
      // An init script runs before the page's own scripts, so on this round the app finds no
      // 'prestart' when it starts.
      if (isFirstVisit) await start.addInitScript(() => sessionStorage.removeItem('prestart'))
      const opened = start.waitForEvent('popup')
      await start.goto(`/#/jumpOut/${encodeURIComponent(partner)}`)
      await expect(await opened).toHaveURL(partner)
      await expect(start).toHaveURL(/#\/home$/)
      await expect(start.getByRole('heading', { name: '本月必修' })).toBeVisible()
    }
  })

  test('a subject on another site opens over the app', async ({ page }) => {
    await page.getByRole('button', { name: '合作院校：零售管理' }).click()
    const subject = page.getByRole('dialog', { name: '外部专题' })
    await expect(subject.locator('iframe')).toHaveAttribute('src', /\/app\/pages\/retail-college\?session=/)
    await subject.getByRole('button', { name: '关闭' }).click()
    await expect(subject).toBeHidden()
  })

  test('a script opens nothing', async ({ page }) => {
    for (const place of ['/jumpOut/', '/home/jumpOut/', '/home/discovery?address=']) {
      await follow(page, place + encodeURIComponent(script))
      await expect(page.getByText('错误的链接地址')).toBeVisible()
      // The message has to go before the next round, or the old one would satisfy the check for
      // the new address.
      await expect(page.getByText('错误的链接地址')).toBeHidden()
    }
    await expect(page).not.toHaveTitle('taken')
    // One page in the context means that none of the three addresses opened a window.
    expect(page.context().pages()).toHaveLength(1)
  })

  test('the discovery tab frames a web address only, and keeps it when a wrong one comes', async ({
    page,
  }) => {
    await follow(page, `/home/discovery?address=${encodeURIComponent(`${script}//${partner}`)}`)
    const framed = page.frameLocator('iframe').getByRole('heading', { name: 'Partner' })
    await expect(framed).toBeVisible()
    await expect(page.locator('iframe')).toHaveAttribute('src', partner)

    await follow(page, '/home')
    await follow(page, `/home/discovery?address=${encodeURIComponent(script)}`)
    await expect(page.getByText('错误的链接地址')).toBeVisible()
    // The partner page from the first visit is still framed, although the visit between had no
    // address and the last one a wrong one.
    await expect(framed).toBeVisible()
    await expect(page).not.toHaveTitle('taken')

    await follow(page, '/home')
    await follow(page, '/home/discovery')
    await expect(page.frameLocator('iframe').getByRole('heading', { name: '本周发现' })).toBeVisible()

    // A firm without a page of its own.
    await page.request.post('/demo-backend/rules', { data: { key: 'DISCOVER_CONFIG', value: {} } })
    await follow(page, '/home')
    // Starts the app again after the rule was changed, so that it doesn't go on with what it had
    // read before.
    await page.reload()
    await follow(page, '/home/discovery')
    await expect(page.getByRole('status').filter({ hasText: '功能权限未开启' })).toBeVisible()
  })
})
