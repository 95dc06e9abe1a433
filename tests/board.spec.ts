/*
 * Reads the boards of figures as a teacher, from the list through single panels to the feedback
 * form, and checks what remains usable when answers fail, are malformed or grow old. The extended
 * `test` signs the context in before a page exists, and `panel` finds a widget by its title.
 * `trouble` replaces the answers for a path, a limited number of times where `times` is given, so
 * it must be called before the request it is meant for. Once such a limit is used up, asking again
 * gets the regular answer.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, putAside, signInPhone, swipeUp, trouble, visitorTest } from './learner'

/** Boards are for those who lead people. Unlike managers, teachers find no announcement over their home page. */
const test = visitorTest.extend({
  context: async ({ context, learner }, use) => {
    // The teacher's account is derived from the learner's, so each test keeps an account of its
    // own: `learner-3` would become `teacher-3`.
    await signInPhone(context, learner.replace('learner', 'teacher'))
    await use(context)
  },
})
const board = '/#/dashIndex/board-all'
/**
 * Without `exact`, a title would also match panels whose longer names contain it.
 */
const panel = (page: Page, title: string): Locator => page.getByRole('region', { name: title, exact: true })

test('a manager finds the boards, reads one with every kind of widget, and says what is wrong', async ({
  page,
}) => {
  await page.goto('/#/home/profile')
  await page.getByRole('button', { name: '数据看板' }).click()
  await page.getByRole('button', { name: '学习平台运营总览' }).click()
  await expect(page.getByRole('heading', { name: '学习平台运营总览' })).toBeVisible()
  // Waits for the whole board. The next check looks for no failures, which would also hold on a
  // page that is still empty.
  await expect(page.getByRole('region')).toHaveCount(33)
  await expect(page.getByText('加载失败')).toHaveCount(0)

  const ranking = panel(page, '员工登录排行')
  await expect(ranking.getByRole('listitem')).toHaveCount(5)
  await ranking.getByRole('button', { name: '展开' }).click()
  // Unfolding shows 20 entries in place of 5, and folding has to bring back the same 5.
  await expect(ranking.getByRole('listitem')).toHaveCount(20)
  await ranking.getByRole('button', { name: '收起' }).click()
  await expect(ranking.getByRole('listitem')).toHaveCount(5)

  await page.getByRole('button', { name: '快速反馈' }).click()
  const sheet = page.getByRole('dialog', { name: '快速反馈' })
  const [words, submit] = [sheet.getByLabel('描述'), sheet.getByRole('button', { name: '提交' })]
  await sheet.getByText('数据不准确').click()
  await words.fill('上海门店的人数不对😀')
  await submit.click()
  await expect(page.getByText('暂不支持输入表情!')).toBeVisible()
  await words.fill('上海门店的人数不对')
  // Only the first submission fails. The sheet has to keep its words, so that the second one can
  // send them without typing.
  await trouble(page, { path: 'dashReport', status: 500, times: 1 })
  await submit.click()
  await expect(page.getByText('网络异常请检查网络')).toBeVisible()
  await expect(words).toHaveValue('上海门店的人数不对')
  await submit.click()
  await expect(page.getByText('反馈成功!')).toBeVisible()
  await expect(sheet).toBeHidden()
  const reports = await page.request.get('/demo-backend/board-reports')
  // The chosen reason arrives as the string `3`, not as a number. Other reports and further fields
  // may be present.
  expect(await reports.json()).toContainEqual(
    expect.objectContaining({ dashboardId: 'board-all', type: '3', content: '上海门店的人数不对' }),
  )
})

test('figures that fail say so in their own panel, and come when they are asked for again', async ({
  page,
}) => {
  await trouble(page, { path: '/preLoginRank/', status: 500, times: 1 })
  // Without `times` this answer stays for every request. Its eight digits must appear in full,
  // neither shortened nor grouped.
  await trouble(page, { path: '/dashTextLearn/', body: '{"total":12345678}' })
  // Valid JSON of the wrong shape: the entry has a total but no time. The panel has to treat it as
  // a failure, just like the status 500 above.
  await trouble(page, { path: '/dashLineLearn/', body: '[{"total":7}]', times: 1 })
  await page.goto(board)
  await expect(panel(page, '累计学习人次').getByRole('img', { name: '12345678' })).toHaveText('12345678')
  await expect(panel(page, '部门登录排行').getByRole('listitem')).toHaveCount(5)
  const [ranking, unreadable] = [panel(page, '员工登录排行'), panel(page, '学习趋势')]
  await expect(ranking).toContainText('加载失败')
  await expect(unreadable).toContainText('加载失败')
  // The exact count shows that two failed panels do not drag others down with them.
  await expect(page.getByText('加载失败')).toHaveCount(2)
  await ranking.getByRole('button', { name: '重新加载' }).click()
  await expect(ranking.getByRole('listitem')).toHaveCount(5)
  await unreadable.getByRole('button', { name: '重新加载' }).click()
  await expect(unreadable.locator('canvas')).toBeVisible()
})

test('a board that cannot be had leaves the manager in the list, and figures of one never stand on another', async ({
  page,
}) => {
  await trouble(page, { path: 'dashboard/dashboard/', status: 500, times: 1 })
  await page.goto('/#/dashList')
  await page.getByRole('button', { name: '重新加载' }).click()
  const first = page.getByRole('button', { name: '学习平台运营总览' })
  // The failure is met by the first tap only. The list must still be there afterwards, since the
  // same button is tapped again.
  await trouble(page, { path: 'dashTemplate', status: 500, times: 1 })
  await first.click()
  await expect(page.getByText('网络异常请检查网络')).toBeVisible()
  await first.click()
  await expect(panel(page, '累计学习人次').getByRole('img')).toBeVisible()

  await trouble(page, { path: 'dashTextLearn/board-stores', status: 500 })
  // Only the part after the # changes, so the app keeps running with the first board's figures in
  // memory. A reload would hide figures that are wrongly carried over.
  await page.goto('/#/dashIndex/board-stores')
  await expect(panel(page, '门店一年学了多少次')).toContainText('加载失败')
  await expect(page.getByText('统计起始')).toBeVisible()
  // This title belongs to the first board, so finding it here would mean that its panel was left
  // behind.
  await expect(panel(page, '累计学习人次')).toBeHidden()
})

test('a finger that begins on any panel scrolls the board', async ({ page }) => {
  await page.goto(board)
  await expect(page.locator('canvas').first()).toBeVisible()
  const topOf = (one: Locator): Promise<number> => one.evaluate((node) => node.getBoundingClientRect().top)
  // Below the last ones, nothing is left to scroll to.
  for (const one of (await page.getByRole('region').all()).slice(0, -3)) {
    // Centring leaves room for the finger to move within the screen.
    await one.evaluate((node) => node.scrollIntoView({ block: 'center' }))
    const before = await topOf(one)
    await swipeUp(page, one, 80)
    // The panel must rise by more than 30 after a swipe of 80: one that began at 300 has to end
    // above 270. The panel's label goes into the message so that a failure names it.
    await expect
      .poll(() => topOf(one), String(await one.getAttribute('aria-label')))
      .toBeLessThan(before - 30)
  }
})

test('a pull brings newer figures, also to rankings and words, and so does the next morning', async ({
  page,
}) => {
  // The old figures are served once, so whatever asks next receives the regular ones.
  await trouble(page, { path: '/preLoginRank/', body: '[{"name":"昨天的第一","total":1}]', times: 1 })
  await trouble(page, { path: '/dashHot/', body: '[{"name":"昨天的话题"}]', times: 1 })
  await page.goto(board)
  const [ranking, words] = [panel(page, '员工登录排行'), panel(page, '热门话题').getByRole('img')]
  await expect(ranking).toContainText('昨天的第一')
  await expect(words).toHaveAccessibleName('昨天的话题')
  // A negative distance turns the swipe into a pull downwards.
  await swipeUp(page, panel(page, '累计学习人次'), -300)
  await expect(ranking.getByRole('listitem')).toHaveCount(5)
  await expect(words).toHaveAccessibleName(/消防安全/)
  await trouble(page, { path: '/dashHot/', body: '[{"name":"今天的话题"}]' })
  // No pull follows here: coming back to the app must be enough to replace the words.
  await putAside(page)
  await expect(words).toHaveAccessibleName('今天的话题')
})

test('on a narrow phone, charts keep to their place', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 640 })
  await page.goto('/#/dashIndex/board-stores')
  const chart = panel(page, '一年来的登录')
  await expect(chart.locator('canvas')).toBeVisible()
  // Measures the height, lets 20 frames pass and measures again. A chart that fits itself to a box
  // which in turn grows with the chart would creep with each frame, and a single measurement would
  // miss it.
  const heights = await chart.evaluate(async (node) => {
    const seen = [node.clientHeight]
    for (let frame = 0; frame < 20; frame += 1) await new Promise(requestAnimationFrame)
    return [...seen, node.clientHeight]
  })
  expect(heights[1]).toBe(heights[0])
})
