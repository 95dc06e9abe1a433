import { randomUUID } from 'node:crypto'
import {
  expect,
  test as base,
  type BrowserContext,
  type Locator,
  type Page,
  type Request,
  type Response,
  type Route,
} from '@playwright/test'
import type { Person } from '../src/api/person'

export { expect }

/** For what happens before somebody signs in. `learner` is the account of a fresh colleague of the test's own. */
export const visitorTest = base.extend<{ learner: string; phonesPutAway: void }>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads here what a fixture needs
  learner: ({}, use) => use(`learner+${randomUUID().slice(0, 8)}`),
  /**
   * Phones that a test has opened beside its own go with it: they would keep the machine busy. Nobody waits any more for
   * answers that the test is still changing.
   */
  phonesPutAway: [
    async ({ browser, context }, use) => {
      await use()
      for (const phone of browser.contexts()) {
        for (const asking of [phone, ...phone.pages()]) await asking.unrouteAll({ behavior: 'ignoreErrors' })
        if (phone !== context) await phone.close()
      }
    },
    { auto: true },
  ],
})

/** The usual test: `learner` is signed in on this phone, and `page.goto('/#/any/screen')` opens it at once. */
export const test = visitorTest.extend({
  context: async ({ context, learner }, use) => {
    await signInPhone(context, learner)
    await use(context)
  },
})

/** The phone of somebody else: `await browser.newContext()` gives one. */
export async function signInPhone(phone: BrowserContext, account: string): Promise<void> {
  const answer = await phone.request.post('/demo-backend/open-session', { data: { account } })
  const { token } = (await answer.json()) as { token: string }
  await phone.addInitScript((token) => {
    sessionStorage.setItem('prestart', 'true')
    // Once: a session that ends stays ended.
    if (localStorage.getItem('guided')) return
    localStorage.setItem('guided', '1')
    localStorage.setItem('save_cookie', `authorization=${token}`)
  }, token)
}

export async function openHome(page: Page): Promise<void> {
  await page.goto('/#/home')
  await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
}

/** Signs in with the login form, for tests of the sign-in itself. */
export async function signIn(page: Page, account: string): Promise<void> {
  await skipStartPages(page)
  await page.goto('/#/login')
  await page.getByLabel('账号').fill(account)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL('**/#/home')
}

/** A phone that has seen the start and guide pages before. */
export async function skipStartPages(page: Page): Promise<void> {
  await page.addInitScript(() => {
    localStorage.setItem('guided', '1')
    sessionStorage.setItem('prestart', 'true')
  })
}

/** Starts the app anew: its settings tell whose session the phone has kept. */
export async function expectSessionOf(page: Page, fullName: string): Promise<void> {
  await page.goto('about:blank')
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('heading', { name: fullName })).toBeVisible()
}

/** Taps until `opened` shows: right after the last tap, a section of a course and a way back don't count another one. */
export async function tapUntil(tapped: Locator, opened: Locator): Promise<void> {
  let patience = 1000
  await expect(async () => {
    if (!(await opened.isVisible())) await tapped.click({ timeout: 1000 })
    await expect(opened).toBeVisible({ timeout: (patience *= 2) })
  }).toPass()
}

export async function signOut(page: Page): Promise<void> {
  await page.goto('/#/profile/setting')
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '退出' }).click()
}

/** What the platform has booked for a section, over all its logs. */
export async function studiedSeconds(page: Page, account: string, sectionId: string): Promise<number> {
  const answer = await page.request.get('/demo-backend/study-commits', { params: { account } })
  const logs = (await answer.json()) as { sectionId: string; seconds: number }[]
  return logs.filter((log) => log.sectionId === sectionId).reduce((sum, { seconds }) => sum + seconds, 0)
}

/** The newest code that the platform has sent to a phone number or an e-mail address. */
export async function lastCode(page: Page, to: string): Promise<string> {
  const answer = await page.request.get('/demo-backend/messages', { params: { to } })
  return ((await answer.json()) as { code: string }[]).at(-1)!.code
}

/** What the captcha says that is on show. A text counts once: after a refusal, the next picture brings another. */
export async function captchaText(page: Page): Promise<string> {
  const picture = page.getByAltText('换一张图形验证码')
  let text = ''
  await expect
    .poll(async () => {
      const answer = await page.request.get('/demo-backend/captcha')
      text = ((await answer.json()) as { text: string }).text
      return text && (await picture.evaluate((image: HTMLImageElement) => image.complete))
    })
    .toBe(true)
  return text
}

/** What the platform knows about who is signed in. */
export async function ownRecord(page: Page): Promise<Person> {
  const session = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
  const answer = await page.request.get('/api/v1/human/member/edit-detail', {
    headers: { authorization: session },
  })
  return answer.json()
}

export type ReceivedRequest = { method: string; url: string; body: Record<string, string> }

/** What the platform has received under a path, since this browser has asked for the first time. */
export async function received(page: Page, path: string): Promise<ReceivedRequest[]> {
  const answer = await page.request.get('/demo-backend/requests')
  return ((await answer.json()) as ReceivedRequest[]).filter(({ url }) => url.includes(path))
}

/** Answers from an address come changed, as another platform would give them. Refusals stay as they are. */
export async function alter<Answer extends object>(
  page: Page | BrowserContext,
  address: string | RegExp,
  change: (answer: Answer) => object,
  options?: { times: number },
): Promise<void> {
  const giveChanged = async (route: Route): Promise<void> => {
    const response = await route.fetch()
    const json = response.ok() && change((await response.json()) as Answer)
    await route.fulfill({ response, ...(json && { json }) })
  }
  await page.route(address, giveChanged, options)
}

/** The record with this id has a number instead, as on platforms that count their records. */
export async function countRecord(page: Page, id: string, number: number): Promise<void> {
  await page.route('**/api/v1/**', async (route) => {
    const request = route.request()
    const named = (text: string): string => text.replaceAll(String(number), id)
    const postData = named(request.postData() ?? '')
    const response = await route.fetch({ url: named(request.url()), postData }).catch(() => undefined)
    if (!response) return route.abort()
    // Pictures and films are no text.
    if (!response.headers()['content-type']?.includes('json')) return route.fulfill({ response })
    const body = (await response.text()).replaceAll(`"${id}"`, String(number))
    await route.fulfill({ response, body })
  })
}

/**
 * The platform reads from a copy that hears of these `writes`, as "PUT https://…", two seconds later: until then, it tells
 * what it told before.
 */
export async function readOldCopy(page: Page, writes: RegExp): Promise<void> {
  const told = new Map<string, string>()
  let oldUntil = -Infinity
  await page.route(/api\/v1\//, async (route) => {
    const url = route.request().url()
    const method = route.request().method()
    const isWrite = writes.test(`${method} ${url}`)
    const known = isWrite ? undefined : told.get(url)
    if (known !== undefined && Date.now() < oldUntil) return route.fulfill({ body: known })
    const response = await route.fetch()
    if (response.ok() && isWrite) oldUntil = Date.now() + 2000
    else if (response.ok() && method === 'GET') told.set(url, await response.text())
    await route.fulfill({ response })
  })
}

/** Makes the network bad, for this browser alone. */
export async function trouble(page: Page, data: object): Promise<void> {
  await page.request.post('/demo-backend/troubles', { data })
}

/** The network goes and comes back. As on phones, nothing is said of the requests that were under way. */
export async function flickerNetwork(page: Page): Promise<void> {
  await page.evaluate(async () => {
    window.demoPhone?.fireOffline()
    dispatchEvent(new Event('offline'))
    await new Promise(requestAnimationFrame)
    window.demoPhone?.fireOnline('wifi')
    dispatchEvent(new Event('online'))
  })
}

type Held = {
  /** Resolves with the first request. */
  isAsked: Promise<void>
  release: () => void
  /** Releases what was asked for, and ends once the page has taken up every answer. */
  arrive: () => Promise<void>
}

/** Keeps what the page asks for at an address on its way. */
export async function hold(page: Page, address: string | RegExp | ((url: URL) => boolean)): Promise<Held> {
  let [tell, release] = [(): void => undefined, (): void => undefined]
  const isAsked = new Promise<void>((resolve) => (tell = resolve))
  const isReleased = new Promise<void>((resolve) => (release = resolve))
  const asked: Request[] = []
  await page.route(address, async (route) => {
    asked.push(route.request())
    tell()
    await isReleased
    await route.continue()
  })
  const arrive = async (): Promise<void> => {
    await isAsked
    release()
    await isTakenUp(page, ...asked.map((request) => request.response()))
  }
  return { isAsked, release, arrive }
}

/** Answers that nobody waits for any more have come: what the page makes of them, it has done and drawn. */
export async function isTakenUp(page: Page, ...late: Promise<Response | null>[]): Promise<void> {
  for (const answer of late) await (await answer)?.finished()
  // The next answer comes after them.
  await page.evaluate(async () => {
    await fetch('/custom/config.json')
    await new Promise(requestAnimationFrame)
  })
}

/** The phone rests for a while, and is taken up again: browsers and messengers tell it in no other way. */
export async function putAside(page: Page, time = '02:00', meanwhile?: () => Promise<void>): Promise<void> {
  const turn = (isHidden: boolean): Promise<void> =>
    page.evaluate((isHidden) => {
      Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, isHidden)
  // A second time, the clock goes on from there.
  await page.clock.install({ time: await page.evaluate(() => Date.now()) })
  await turn(true)
  await page.clock.fastForward(time)
  await meanwhile?.()
  await turn(false)
}

/** The button under somebody's thumb in the very moment in which a text appears. To be called before. */
export async function buttonUnderThumb(
  page: Page,
  thumb: Locator,
  text: string,
): Promise<() => Promise<string>> {
  const { x, y } = (await thumb.boundingBox())!
  const tapped = await page.evaluateHandle(
    ([x, y, text]) => {
      const name = new Promise<string>((resolve) => {
        const look = (): void => {
          if (!document.body.innerText.includes(text)) return
          resolve(document.elementFromPoint(x, y)?.closest('button')?.innerText ?? '')
        }
        new MutationObserver(look).observe(document.body, { childList: true, subtree: true })
      })
      return { name }
    },
    [x + 20, y + 20, text] as const,
  )
  return () => tapped.evaluate(({ name }) => name)
}

/** A finger goes up by so many pixels; down, where they are negative. */
export async function swipeUp(page: Page, from: Locator, pixels: number): Promise<void> {
  const phone = await page.context().newCDPSession(page)
  const { x, y, width, height } = (await from.boundingBox())!
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...parts: number[]) =>
    phone.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: parts.map((part) => ({ x: x + width / 2, y: y + height / 2 - pixels * part })),
    })
  await touch('touchStart', 0)
  for (const part of [0.25, 0.5, 0.75, 1]) await touch('touchMove', part)
  await touch('touchEnd')
  await phone.detach()
}

/** A keyboard shows in the field what it is composing. On Android, that is each word up to its space. */
export async function compose(page: Page, text: string): Promise<void> {
  const keyboard = await page.context().newCDPSession(page)
  const { length } = text
  await keyboard.send('Input.imeSetComposition', { text, selectionStart: length, selectionEnd: length })
}
export const android = 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/120.0 Mobile'

/** What the phone has kept of long texts. It shows a moment earlier: wait for it before a reload. */
export const keptByPhone = (page: Page): Promise<string> =>
  page.evaluate(
    () =>
      new Promise<string>((resolve, reject) => {
        const opened = indexedDB.open('learner-client')
        opened.onerror = () => reject(opened.error as Error)
        opened.onsuccess = () => {
          const read = opened.result.transaction('values').objectStore('values').getAll()
          read.onsuccess = () => {
            opened.result.close()
            resolve(JSON.stringify(read.result))
          }
        }
      }),
  )
