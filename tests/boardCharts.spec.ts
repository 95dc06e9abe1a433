/*
 * Checks how the charts on a board answer touches, keep their position, release memory and recover
 * when their library fails to load. A canvas holds no text, so the tests read the figures from the
 * accessible name of the chart, which `chart` finds inside its `panel`. Answers are set through
 * `trouble` before the page asks for them, which makes the expected figures known in advance. A
 * canvas exists only while its panel is near the screen, so the tests scroll there before touching
 * or measuring it.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, putAside, signInPhone, trouble, visitorTest } from './learner'

/** Boards are for those who lead people. */
const test = visitorTest.extend({
  // Signing in happens before `use` hands the context over, so the first page already has the
  // teacher's session.
  context: async ({ context, learner }, use) => {
    await signInPhone(context, learner.replace('learner', 'teacher'))
    await use(context)
  },
})
const board = '/#/dashIndex/board-all'
const panel = (page: Page, title: string): Locator => page.getByRole('region', { name: title, exact: true })
/** The chart of a panel, which tells its title and its figures. */
const chart = (page: Page, title: string): Locator => panel(page, title).getByRole('img', { name: title })

test('a touch on a chart tells its figures, until something else is touched', async ({ page }) => {
  // With a single day, a tap in the middle of the canvas has only one figure to find.
  const day = { date: '05', totalMemberNum: 7 }
  await trouble(page, { path: '/loginTrend/', body: JSON.stringify({ type: 'day', data: [day] }) })
  await page.goto(board)
  await panel(page, '登录趋势').scrollIntoViewIfNeeded()
  await expect(chart(page, '登录趋势')).toHaveAccessibleName('登录趋势：人数：05 7')
  const told = panel(page, '登录趋势').getByText('5日 人数: 7')
  // A canvas may be visible before it responds to touch, so the tap is repeated until the figures
  // appear. The short timeouts let a vain attempt end quickly.
  await expect(async () => {
    await panel(page, '登录趋势').locator('canvas').tap({ timeout: 1000 })
    await expect(told).toBeVisible({ timeout: 1000 })
  }).toPass()
  await panel(page, '登录趋势').getByRole('heading').tap()
  await expect(told).toBeHidden()
})

test('a finger that moves sideways shows the later days, which stay in sight', async ({ page }) => {
  // Day and total rise together, so one tells the other: the first is 1 with 100, the last 20 with
  // 119.
  const days = Array.from({ length: 20 }, (_, at) => ({ time: String(20240301 + at), total: 100 + at }))
  await trouble(page, { path: '/dashLineLearn/', body: JSON.stringify(days) })
  await page.goto(board)
  const trend = chart(page, '学习趋势')
  await expect(trend).toHaveAccessibleName(/：1 100，/)

  const { x, y, width, height } = (await trend.locator('canvas').boundingBox())!
  const phone = await page.context().newCDPSession(page)
  // Places are fractions of the chart's width: 0.8 on a chart 300 wide is 240 from its left edge.
  // `touchEnd` is sent without places because no finger is left on the screen. These events go
  // through the protocol of Chromium and need that browser.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    phone.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((place) => ({ x: x + width * place, y: y + height / 2 })),
    })
  await touch('touchStart', 0.8)
  // The finger travels from 0.8 to 0.3. With ten days in view that is five days, so the first one
  // shown changes from 1 with 100 to 6 with 105.
  for (const place of [0.7, 0.6, 0.5, 0.4, 0.3]) await touch('touchMove', place)
  await touch('touchEnd')
  // Half of its width is half of its ten days. It gets there in steps.
  await expect(trend).toHaveAccessibleName(/：6 105，/)
  const later = (await trend.getAttribute('aria-label'))!

  await panel(page, '考试趋势').scrollIntoViewIfNeeded()
  // The canvas has to be gone before scrolling back, or the position would survive merely because
  // nothing was removed.
  await expect(trend.locator('canvas')).toHaveCount(0)
  await trend.scrollIntoViewIfNeeded()
  await expect(trend.locator('canvas')).toBeVisible()
  await expect(trend).toHaveAccessibleName(later)
  // So they do where newer figures come.
  await page.request.delete('/demo-backend/troubles')
  // Each total moves from the hundreds to the two hundreds, 105 to 205, while the days stay the
  // same. New figures can thus be told from old ones without a change of place.
  await trouble(page, {
    path: '/dashLineLearn/',
    body: JSON.stringify(days).replace(/"total":1/g, '"total":2'),
  })
  await putAside(page)
  // The pattern takes a space and three digits, so it changes totals such as 105 but not the days,
  // which have two digits at most.
  await expect(trend).toHaveAccessibleName(later.replace(/ 1(\d\d)/g, ' 2$1'))
})

test('charts that are far away or left give back their memory', async ({ page }) => {
  await page.goto(board)
  const first = panel(page, '学习趋势').locator('canvas')
  await expect(first).toBeVisible()
  // The handle keeps hold of the canvases after they leave the page, so their size can still be
  // read.
  const drawn = await page.evaluateHandle(() => [...document.querySelectorAll('canvas')])
  const last = panel(page, '考试趋势')
  await last.scrollIntoViewIfNeeded()
  await expect(last.locator('canvas')).toBeVisible()
  await expect(first).toHaveCount(0)
  // Removing a canvas does not free its bitmap while something refers to it; setting its size to
  // zero does.
  expect(await drawn.evaluate(([canvas]) => canvas!.width * canvas!.height)).toBe(0)

  const left = await last.locator('canvas').elementHandle()
  // Only the part after the # changes, so the document lives on. A full load would make the handle
  // useless.
  await page.goto('/#/dashList')
  await expect(page.getByRole('heading', { name: '数据看板' })).toBeVisible()
  expect(await left!.evaluate((canvas: HTMLCanvasElement) => canvas.width * canvas.height)).toBe(0)
})

test('where the library of charts does not arrive, each panel says so and tries again', async ({ page }) => {
  await page.route('**/assets/library-*.js', (route) => route.abort())
  await page.goto(board)
  const trend = panel(page, '学习趋势')
  await expect(trend).toContainText('加载失败')
  // Rankings are plain lists and must appear without the library.
  await expect(panel(page, '员工登录排行').getByRole('listitem')).toHaveCount(5)
  await page.unroute('**/assets/library-*.js')
  // Works without reloading the page, so the failed import must not be remembered as final.
  await trend.getByRole('button', { name: '重新加载' }).click()
  await expect(trend.locator('canvas')).toBeVisible()
})
