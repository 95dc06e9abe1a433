/*
 * Drives the search from the home page: typing, tabs, recent words, labels, further pages, and the
 * way back from a hit. Most tests enter through openSearch, act on the field and look for hits by
 * their text; questions records what the app has asked meanwhile. Recorders, holds and troubles
 * have to be set up before the typing or tap that causes the request. Several tests let an older
 * answer arrive late, since only the newest search may fill the list.
 */
import type { Page } from '@playwright/test'
import {
  android,
  buttonUnderThumb,
  compose,
  expect,
  hold,
  openHome,
  skipStartPages,
  swipeUp,
  test,
  trouble,
  visitorTest,
} from './learner'

const field = (page: Page) => page.getByRole('searchbox')
/**
 * Matches any article that contains the text and takes the first, because one name may occur in
 * several hits and a click needs exactly one.
 */
const hit = (page: Page, name: string) => page.getByRole('article').filter({ hasText: name }).first()

/**
 * Ends only when the field has the focus, so callers can type straight away.
 */
async function openSearch(page: Page): Promise<void> {
  await openHome(page)
  await page.getByRole('button', { name: '搜索' }).first().click()
  await expect(field(page)).toBeFocused()
}

/** What the app has asked the search for. */
function questions(page: Page): URLSearchParams[] {
  const asked: URLSearchParams[] = []
  // Listens from this call on and keeps filling the returned array. Call it after the searches
  // that shouldn't count, and read it once the page shows the result.
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.endsWith('/indexSearch')) asked.push(searchParams)
  })
  return asked
}

test('the first search has its field within the tap: iPhones show their keyboard only then', async ({
  page,
}) => {
  // The wait starts before the home page opens, because that page itself fetches the search's
  // script ahead of the tap.
  const files = page.waitForResponse(/FullSearch.*js/)
  await openHome(page)
  // Importing the same address resolves when the module has run, so the tap below doesn't have to
  // wait for the network.
  await page.evaluate((file) => import(file), (await files).url())
  await page.evaluate(() => {
    // A channel message arrives as a task of its own, after the click has been handled. A focus
    // set during the tap still finds isOver false; one set in a later task finds it true.
    const { port1, port2 } = new MessageChannel()
    const tap = { isOver: false }
    port1.onmessage = () => (tap.isOver = true)
    // Listens in the capture phase, so the message is posted before the app's own click handlers
    // run.
    addEventListener('click', () => port2.postMessage(''), true)
    addEventListener('focusin', () => (document.title = tap.isOver ? 'late' : 'within the tap'))
  })
  await page.getByRole('button', { name: '搜索' }).first().click()
  await expect(field(page)).toBeFocused()
  await expect(page).toHaveTitle('within the tap')
})

test('the search answers while the learner types, and Back finds it as it was', async ({ page }) => {
  await openSearch(page)
  await field(page).pressSequentially('安全')
  await expect(hit(page, '消防安全入门').locator('em')).toHaveText('安全')
  await expect(field(page)).toBeFocused()
  await swipeUp(page, hit(page, '消防安全入门'), 100)
  // The keyboard makes room for what one scrolls.
  await expect(field(page)).not.toBeFocused()

  // The name contains a "<", so it is found only if the hit shows it as text instead of reading it
  // as markup.
  const place = hit(page, '安全通道 <1.2 米')
  // The list may grow while one scrolls, so each round turns the wheel by 800 pixels and looks for
  // 300 ms before the next.
  await expect(async () => {
    await page.mouse.move(180, 500)
    await page.mouse.wheel(0, 800)
    await expect(place).toBeInViewport({ timeout: 300 })
  }).toPass()
  // A trial run scrolls the button into place and checks that it can be clicked, without clicking.
  // Otherwise the real click might scroll first, and the measured position would be wrong.
  await place.getByRole('button').first().click({ trial: true })
  const before = await place.boundingBox()
  await place.getByRole('button').first().click()
  await expect(page).toHaveURL(/qDetails/)
  await page.goBack()
  await expect(field(page)).toHaveValue('安全')
  // Polls because the list needs a moment to be drawn and scrolled after Back; then position and
  // size must match exactly.
  await expect.poll(() => place.boundingBox()).toEqual(before)

  // The phone drops the page meanwhile.
  await place.getByRole('button').first().click()
  await expect(page).toHaveURL(/qDetails/)
  await page.reload()
  // Waits until the reloaded details stand, so that Back starts from a complete page.
  await expect(page.getByRole('heading', { name: /详情$/ })).toBeVisible()
  await page.goBack()
  await expect(field(page)).toHaveValue('安全')
  await expect.poll(() => place.boundingBox()).toEqual(before)
  // Neither the keyboard comes, nor does a button look as if it had been chosen.
  await expect(page.getByRole('heading', { name: '搜索' })).toBeFocused()

  await page.getByRole('tab', { name: '考试' }).click()
  await expect(hit(page, '安全知识考试')).toBeInViewport()

  const topics = page.getByRole('tab', { name: '话题' })
  await topics.click()
  await hit(page, '大家都在聊的消防安全').getByRole('button').first().click()
  await expect(page).toHaveURL(/topicDetails/)
  await page.goBack()
  await expect(topics).toBeInViewport()
  // This time the search page itself is reloaded, not the page of a hit: the chosen tab and its
  // hits must return from what outlives the page.
  await page.reload()
  await expect(topics).toHaveAttribute('aria-selected', 'true')
  await expect(hit(page, '大家都在聊的消防安全')).toBeVisible()
})

visitorTest(
  'a learning path that is a link counts once it has been opened; visitors sign in first',
  async ({ page, learner }) => {
    await skipStartPages(page)
    await openSearch(page)
    await field(page).fill('门店服务标准')
    // A locator is looked up anew at each use, so it still serves after the login page and Back.
    const found = hit(page, '门店服务标准').getByRole('button').first()
    await found.click()
    // Leaves the login without signing in; the search must still have its words, and the second
    // tap starts over.
    await page.getByRole('button', { name: '返回' }).click()
    await expect(field(page)).toHaveValue('门店服务标准')
    await found.click()
    await page.getByLabel('账号').fill(learner)
    await page.getByLabel('密码').fill('learner123')
    // Popup and request can both follow the sign-in at once, so the waits for them come before the
    // click.
    const opened = page.waitForEvent('popup')
    const counted = page.waitForRequest(/url-progress/)
    await page.getByRole('button', { name: '登录', exact: true }).click()
    await expect(await opened).toHaveURL(/service-standard/)
    await counted
  },
)

visitorTest(
  'a survey that a visitor has tapped opens after the sign-in, though the phone has dropped the page',
  async ({ page, learner }) => {
    await skipStartPages(page)
    await openSearch(page)
    await field(page).fill('第一周感受调研')
    await hit(page, '第一周感受调研').getByRole('button').first().click()
    await expect(page.getByLabel('密码')).toBeVisible()
    // Takes away all that the page held in memory, so the tapped survey has to be remembered
    // somewhere that survives a reload.
    await page.reload()
    await page.getByLabel('账号').fill(learner)
    await page.getByLabel('密码').fill('learner123')
    await page.getByRole('button', { name: '登录', exact: true }).click()
    await expect(page).toHaveURL(/#\/activity\/research\//)
  },
)

test('what was searched for is offered again, the newest first', async ({ page }) => {
  await openSearch(page)
  // The pattern /./ leaves out buttons without any text, so that only words are compared and
  // counted.
  const past = page.getByRole('region', { name: '最近搜索' }).getByRole('button').filter({ hasText: /./ })
  // Eight entries, with 三 among them twice. The second 三 moves to the front instead of appearing
  // again, and as six are kept, the oldest, 一, drops out: 三, 安全, 六, 五, 四, 二.
  for (const words of ['一', '二', '三', '四', '五', '六', '安全', '三']) {
    await field(page).fill(words)
    await field(page).press('Enter')
  }
  // Must match exactly, because the name of the button that empties the recent searches begins
  // with the same word.
  await page.getByRole('button', { name: '清空', exact: true }).click()
  await expect(past).toHaveText(['三', '安全', '六', '五', '四', '二'])

  const asked = questions(page)
  await past.filter({ hasText: '安全' }).click()
  await expect(field(page)).toHaveValue('安全')
  await expect(hit(page, '消防安全入门')).toBeVisible()
  // Exactly one request: putting the word into the field must not count as typing and search a
  // second time.
  expect(asked.map((query) => query.get('keyword'))).toEqual(['安全'])

  await page.getByRole('button', { name: '清空', exact: true }).click()
  await page.getByRole('button', { name: '清空最近搜索' }).click()
  await expect(past).toHaveCount(0)
})

test('a label finds what is about it, also after words that find nothing, and typing takes its place', async ({
  page,
}) => {
  await openSearch(page)
  const asked = questions(page)
  await field(page).fill('恐龙化石')
  await expect(page.getByRole('status').filter({ hasText: '没有搜到' })).toBeVisible()
  await page.getByRole('button', { name: '急救知识' }).click()
  await expect(hit(page, '安全知识考试')).toBeVisible()
  // Checked after the label's own hit is visible, since an absent hit also counts as hidden while
  // nothing has been drawn.
  await expect(hit(page, '消防安全入门')).toBeHidden()
  await field(page).fill('消防')
  await expect(hit(page, '消防安全入门')).toBeVisible()
  // A missing parameter reads as null, an empty one as ''. The label goes out with an empty
  // keyword, and typing afterwards drops the labelId.
  expect(asked.map((query) => [query.get('keyword'), query.get('labelId')])).toEqual([
    ['恐龙化石', null],
    ['', 'topic-first-aid'],
    ['消防', null],
  ])
  await page.getByRole('button', { name: '清空', exact: true }).click()
  await page.getByRole('region', { name: '最近搜索' }).getByRole('button', { name: '急救知识' }).click()
  await expect(hit(page, '安全知识考试')).toBeVisible()
})

test('on a slow network only the newest search is shown', async ({ page }) => {
  await openSearch(page)
  const everywhere = await hold(page, /indexSearch.*type=0/)
  await field(page).fill('安全')
  await everywhere.isAsked
  // Waits for the older request to be broken off, not just for its answer to be ignored. It has to
  // be registered before the tab is tapped.
  const stopped = page.waitForEvent('requestfailed', (request) => request.url().includes('type=0'))
  await page.getByRole('tab', { name: '考试' }).click()
  await expect(hit(page, '安全知识考试')).toBeVisible()
  await stopped
  everywhere.release()
  await expect(hit(page, '消防安全入门')).toBeHidden()
  await expect(page.getByRole('tab', { name: '考试' })).toHaveAttribute('aria-selected', 'true')
})

test('whoever taps a hit while the next ones come opens none of these', async ({ page }) => {
  await openSearch(page)
  await field(page).fill('安全')
  const first = page.getByRole('article').first().getByRole('button').first()
  await first.click({ trial: true })
  // Set up while the old hits are on screen, and read only after the words have changed.
  const tapped = await buttonUnderThumb(page, first, '顾客')
  await field(page).fill('顾客')
  expect(await tapped()).toBe('')
  // An ordinary click waits until the button takes taps again, so this shows that the new hits can
  // be opened.
  await first.click()
  await expect(page).not.toHaveURL(/fullSearch/)
})

test('further pages belong to the search that is shown', async ({ page }) => {
  await openSearch(page)
  const asked = questions(page)
  // Once more where the home page has told of further areas in the meantime.
  const pages = (words: string) => [
    ...new Set(asked.filter((query) => query.get('keyword') === words).map((query) => query.get('page'))),
  ]
  await field(page).fill('安全')
  await expect(hit(page, '消防安全入门')).toBeVisible()
  // The "&" at the end keeps a page number such as 20 from matching.
  const further = await hold(page, /indexSearch.*page=2&/)
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 4000)
  await further.isAsked
  // New words while page 2 of the old ones is still on its way.
  await field(page).fill('顾客')
  const first = page.getByRole('article').first()
  await expect(first).toContainText('顾客')
  // Lets the late page in; the list must still begin with a hit for the new words.
  await further.arrive()
  await expect(first).toContainText('顾客')
  expect(pages('安全')).toEqual(['1', '2'])
  expect(pages('顾客')[0]).toBe('1')
})

test('a lost network is no empty result', async ({ page }) => {
  await openSearch(page)
  // No number of times is given, so the search stays cut off until the troubles are deleted below.
  await trouble(page, { path: 'indexSearch', cut: true })
  await field(page).fill('安全')
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page.getByText('没有搜到')).toBeHidden()
  await page.request.delete('/demo-backend/troubles')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(hit(page, '消防安全入门')).toBeVisible()

  // The words look like markup and have to be repeated to the learner letter by letter.
  await field(page).fill('<b>呵呵</b>')
  await expect(page.getByText('～抱歉，没有搜到“<b>呵呵</b>”相关内容哟～')).toBeVisible()
})

test('a word that is still being composed neither searches nor reaches the limit', async ({ page }) => {
  await openSearch(page)
  const asked = questions(page)
  // 48 characters and the two of 安全 make 50. While composing, the six letters of anquan make it
  // 54, and a limit applied at that moment would spoil the word.
  await field(page).fill('字'.repeat(48))
  await expect(page.getByText('没有搜到')).toBeVisible()
  await compose(page, 'anquan')
  // This Enter falls into the composition, so it must not start a search.
  await page.keyboard.press('Enter')
  await page.keyboard.insertText('安全')
  await expect(field(page)).toHaveValue(`${'字'.repeat(48)}安全`)
  await expect.poll(() => asked.at(-1)?.get('keyword')).toMatch(/安全$/)
  // A Latin letter in a keyword would mean that a half-composed word had been searched for.
  expect(asked.filter((query) => /[a-z]/.test(query.get('keyword')!))).toHaveLength(0)
})

test.describe('on Android', () => {
  test.use({ userAgent: android })

  test('an English word is found while it is typed, and its search key searches', async ({ page }) => {
    await openSearch(page)
    const asked = questions(page)
    // The opposite of the test before: here the text being composed is searched for at once,
    // without waiting for its end.
    await compose(page, 'Exc')
    await expect.poll(() => asked.at(-1)?.get('keyword')).toBe('Exc')
    await compose(page, 'Excel')
    await page.keyboard.press('Enter')
    await expect(field(page)).not.toBeFocused()
    await expect.poll(() => asked.at(-1)?.get('keyword')).toBe('Excel')
  })
})

test('whoever searches before the home page is there finds every area', async ({ page }) => {
  // Holds back the first answer about the home page's modules for three seconds, so the search
  // runs before they are known.
  await trouble(page, { path: 'system/home-module', delay: 3000, times: 1 })
  await openSearch(page)
  await field(page).fill('安全')
  await expect(page.getByRole('tab', { name: '考试' })).toBeVisible()
})
