/*
 * Checks that a learner's lists keep their place, filters, tabs and search words through a visit
 * to an entry, a reload, a quick change of filter or a lost network. A reload stands for a phone
 * that has dropped the page, so what is found afterwards can't come from the page's memory. One
 * helper brings a test to a loaded course list, one scrolls until a text is in view, and one opens
 * a filter and taps through its choices; the tests join these steps and then compare rows, counts
 * or positions. Failures and delays asked for with trouble must be set before the step that sends
 * the request they are meant for.
 */
import type { Page } from '@playwright/test'
import { buttonUnderThumb, expect, isTakenUp, test, trouble } from './learner'

/**
 * Returns once a known course is drawn, so that no caller scrolls or filters a list that is still
 * empty.
 */
async function openCourses(page: Page): Promise<void> {
  await page.goto('/#/study/course/index')
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
}

/** Scrolls on until the text stands at the end of the list. */
async function readTo(page: Page, text: string): Promise<void> {
  // Wheel events go to what lies under the pointer, so it has to rest on the list first. The point
  // also fits the 360 by 640 screen that one test sets.
  await page.mouse.move(180, 500)
  // Rows may be loaded on the way down, so one turn isn't enough. Each round scrolls 1500 pixels
  // and gives the text 300 ms; if it isn't in view, toPass runs the block again.
  await expect(async () => {
    await page.mouse.wheel(0, 1500)
    await expect(page.getByText(text)).toBeInViewport({ timeout: 300 })
  }).toPass()
}

/**
 * The filter's button takes the name of what was chosen, so a second call has to use that name:
 * after '课程归属' was set to '其他公司', it is opened as '其他公司'. Choices are tapped in the given order,
 * outer category first. Exact names keep '全部' from matching '全部课程'.
 */
async function choose(page: Page, filter: string, ...choices: string[]): Promise<void> {
  await page.getByRole('button', { name: filter, exact: true }).click()
  for (const choice of choices) await page.getByRole('button', { name: choice, exact: true }).click()
}

test('a list read to its end is found again at the same place', async ({ page }) => {
  await openCourses(page)
  await readTo(page, '没有更多了')
  const course = page.getByRole('button', { name: '高效会议八条' })
  // "128人浏览过" gives 128. If the text had no number, this would be NaN, and the later comparison
  // would fail instead of passing by chance.
  const visits = Number(/(\d+)人浏览过/.exec(await course.innerText())?.[1])
  // The box is measured from the edge of the view, so an equal box later means the same scroll
  // position and not just the same row.
  const place = await course.boundingBox()

  await course.click()
  await expect(page).toHaveURL(/course\/detail/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(course).toContainText(`${visits + 1}人浏览过`)
  await expect.poll(() => course.boundingBox()).toEqual(place)
})

test('whoever’s phone has dropped the page finds their filter and their place in it', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await openCourses(page)
  await readTo(page, '没有更多了')
  await page.reload()
  // Nobody scrolls after the reload: the end must come into view by itself, which needs the
  // further pages as well as the position.
  await expect(page.getByText('没有更多了')).toBeInViewport()
  const firstRow = page.getByRole('listitem').first()
  await choose(page, '最新', '最热')
  // Another order makes another list, which starts at its top. The ratio asks for nine tenths of
  // the row, so one half hidden at the edge doesn't count.
  await expect(firstRow).toBeInViewport({ ratio: 0.9 })

  await readTo(page, '没有更多了')
  await page.reload()
  await expect(page.getByRole('button', { name: '最热', exact: true })).toBeVisible()
  await expect(page.getByText('没有更多了')).toBeInViewport()
})

for (const { list, address, filter, category } of [
  { list: 'courses', address: '/#/study/course/index', filter: '全部课程', category: '安全生产' },
  { list: 'knowledge', address: '/#/knowledge', filter: '知识目录', category: '安全生产' },
  {
    list: 'a library',
    address: '/#/apply/wares?libraryType=library_case&libraryCategory=lib_case_category&filterText=案例',
    filter: '案例目录',
    category: '服务',
  },
])
  test(`the filter of ${list} still shows the chosen category after the phone has dropped the page`, async ({
    page,
  }) => {
    await page.goto(address)
    await choose(page, filter, category)
    const panel = page.getByRole('dialog')
    const all = panel.locator('.levels .content').getByRole('button', { name: '全部', exact: true })
    await all.click()
    // The filter's own button now bears the category's name. With expanded: false, this can't
    // match the button of the same name in the panel, which has a pressed state, and it matches
    // only once the panel is closed.
    const chosen = page.getByRole('button', { name: category, exact: true, expanded: false })
    await expect(chosen).toBeVisible()
    await page.reload()
    await chosen.click()
    await expect(all).toHaveAttribute('aria-pressed', 'true')
    await expect(panel.getByRole('button', { name: category, exact: true, pressed: true })).toBeVisible()
    // A tap on the choice that stands already closes the panel and must keep the category.
    await all.click()
    await expect(chosen).toBeVisible()
  })

// For a new entry, take a tab with which the screen doesn't open; otherwise the test passes though
// nothing is remembered.
for (const { screen, address, chosen } of [
  { screen: 'a list', address: '/#/profile/mytasks', chosen: '待完成' },
  { screen: 'a class', address: '/#/classdetails/class-lead', chosen: '阶段列表' },
  { screen: 'a course', address: '/#/study/course/detail/fire-safety', chosen: '讨论区' },
  { screen: 'a learning path', address: '/#/study/subject/detail/subject-safety', chosen: '讨论区' },
  { screen: 'the community', address: '/#/ask', chosen: '话题广场' },
  { screen: 'the activities', address: '/#/activity', chosen: '往期回顾' },
  { screen: 'the news', address: '/#/news/Orvane', chosen: '人物' },
  { screen: 'a broadcast', address: '/#/activity/gensee/live-questions', chosen: '聊天' },
])
  test(`the chosen tab of ${screen} stands again after the phone has dropped the page`, async ({ page }) => {
    await page.goto(address)
    const tab = page.getByRole('tab', { name: chosen })
    await tab.click()
    await expect(tab).toHaveAttribute('aria-selected', 'true')
    await page.reload()
    await expect(tab).toHaveAttribute('aria-selected', 'true')
  })

test('search words stand again after the phone has dropped the page, and a new visit begins anew', async ({
  page,
}) => {
  await page.goto('/#/profile/myjudges')
  const field = page.getByRole('searchbox')
  const rows = page.getByRole('listitem')
  // A second row shows that the list holds more than the one row that the search leaves.
  await expect(rows.nth(1)).toBeVisible()
  await field.fill('月亮')
  await field.press('Enter')
  await expect(rows).toHaveCount(1)
  await page.reload()
  await expect(rows).toHaveCount(1)
  await expect(field).toHaveValue('月亮')

  // Just the part after # changes, so the page stays loaded and could still know the old words.
  // The missing field shows that the first visit is really over.
  await page.goto('/#/profile/mytasks')
  await expect(field).toHaveCount(0)
  await page.goto('/#/profile/myjudges')
  await expect(rows.nth(1)).toBeVisible()
  await expect(field).toHaveValue('')
})

// comeBack leads to the search screen again: by a reload in one case, from a detail with the back
// key in the other.
for (const { next, screen, comeBack } of [
  {
    next: 'search after the phone has dropped the page',
    screen: '/#/fullSearch/all',
    comeBack: (page: Page) => page.reload(),
  },
  {
    next: 'search for goods after a look at some',
    screen: '/#/order-search/shelf-2',
    comeBack: async (page: Page) => {
      await page.getByRole('listitem').getByRole('button').last().click()
      // Without this wait, goBack could come before the detail has opened and leave the search
      // itself.
      await expect(page).toHaveURL(/integral-mall\/detail/)
      await page.goBack()
    },
  },
])
  test(`the next ${next} begins at its first row`, async ({ page }) => {
    await page.setViewportSize({ width: 360, height: 420 })
    await page.goto(screen)
    const field = page.getByRole('searchbox')
    const rows = page.getByRole('listitem')
    await field.press('Enter')
    await rows.nth(5).scrollIntoViewIfNeeded()
    // Shows that the list was really scrolled; otherwise the last check could pass for nothing.
    await expect(rows.first()).not.toBeInViewport()

    await comeBack(page)
    await field.press('Enter')
    await expect(rows.first()).toBeInViewport({ ratio: 0.9 })
  })

test('of two course lists, each shows the visit to a course that was opened from it', async ({ page }) => {
  await page.goto('/#/home/course')
  const course = page.getByRole('button', { name: '消防安全入门' })
  await expect(course).toContainText('人浏览过')
  const visits = Number(/(\d+)人浏览过/.exec(await course.innerText())?.[1])
  const tabs = page.getByRole('navigation', { name: '主导航' })
  await tabs.getByRole('button', { name: '首页' }).click()
  await page.getByRole('main').getByRole('button', { name: '课程', exact: true }).click()
  await expect(page).toHaveURL(/study\/course\/index/)
  await expect(course).toBeVisible()
  // Both lists have now been loaded with the old count. The course is then opened from the first
  // one, so a correction that reached just the list loaded last would show up as a wrong number.
  await page.goBack()
  await tabs.getByRole('button', { name: '课程' }).click()

  await course.click()
  await expect(page).toHaveURL(/course\/detail/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(course).toContainText(`${visits + 1}人浏览过`)
})

test('filters that find nothing are taken back with one tap', async ({ page }) => {
  await openCourses(page)
  await choose(page, '全部类型', '销售与服务', '投诉处理')
  await expect(page.getByRole('button', { name: '退换货政策解读' })).toBeVisible()
  await choose(page, '课程归属', '其他公司')
  await expect(page.getByText('暂无内容')).toBeVisible()

  // One tap undoes all three choices: the course is back, and the button is called 课程归属 again
  // instead of 其他公司.
  await page.getByRole('button', { name: '清除筛选' }).click()
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
  await expect(page.getByRole('button', { name: '课程归属' })).toBeVisible()
})

test('whoever has looked into a category gets back to all courses', async ({ page }) => {
  await openCourses(page)
  await choose(page, '全部课程', '销售与服务')
  await page.getByRole('tab', { name: '全部课程' }).click()
  // Looking into a category has chosen nothing yet, so '全部' is still pressed at the first level.
  const all = page.getByRole('dialog').getByRole('button', { name: '全部', exact: true })
  await expect(all).toHaveAttribute('aria-pressed', 'true')
  await all.click()
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
})

test('a page that fails leaves the others standing, and is asked for again', async ({ page }) => {
  // The list reads ahead: it may ask for this page as soon as it opens.
  await trouble(page, { path: 'page=3&', status: 500, times: 1 })
  await page.goto('/#/study/course/index')
  await readTo(page, '加载失败')
  await expect(page.getByRole('listitem')).toHaveCount(20)

  await page.getByRole('button', { name: '重新加载' }).click()
  await readTo(page, '没有更多了')
  // Exactly one: trying again must not append the first rows a second time.
  await expect(page.getByRole('button', { name: '消防安全入门' })).toHaveCount(1)
})

test('what a lost network kept away comes by itself once it is back', async ({ page, context }) => {
  await page.goto('/#/profile/mycourse')
  const rows = page.getByRole('listitem')
  await expect(rows).toHaveCount(1)
  await context.setOffline(true)
  await page.getByRole('button', { name: '学习时间' }).click()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await context.setOffline(false)
  // Nobody taps 重新加载 here; the list has to ask again by itself.
  await expect(rows).toHaveCount(1)
})

test('a learner who changes the filter quickly sees what the last one finds', async ({ page }) => {
  await openCourses(page)
  await trouble(page, { path: 'companyType=3', delay: 1500 })
  // The wait is set up before the tap that causes the request, so the answer can't be missed. The
  // delay of 1.5 seconds lets it arrive after that for 本公司, which was asked later.
  const lateAnswer = page.waitForResponse(/companyType=3/)
  await choose(page, '课程归属', '其他公司')
  await choose(page, '其他公司', '本公司')
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()

  // Before the late answer has come, the right courses would stand there in any case; the checks
  // below count only after it.
  await isTakenUp(page, lateAnswer)
  await expect(page.getByRole('button', { name: '消防安全入门' })).toBeVisible()
  await expect(page.getByText('服务心理学')).toBeHidden()
})

for (const { where, screen, path } of [
  { where: 'on "我的"', screen: '/#/home/profile', path: 'profile/task' },
  { where: 'in a class', screen: '/#/classdetails/class-lead', path: 'class-task/activities' },
])
  test(`where a finished task goes ${where}, a tap on the next one opens none of those that move up`, async ({
    page,
  }) => {
    const answerWith = (names: string[], more = {}): Promise<void> => {
      const items = names.map((id) => ({ id, name: id, businessName: id, businessId: id, businessType: 1 }))
      return trouble(page, { path, body: JSON.stringify({ items, recordCount: items.length }), ...more })
    }
    await answerWith(['任务甲', '任务乙', '任务丙'], { times: 1 })
    await page.goto(screen)
    await expect(page.getByRole('button', { name: '任务乙' })).toBeVisible()
    await page.goto('/#/message')
    await expect(page.getByRole('button', { name: '任务乙' })).toBeHidden()
    // This must stand before goBack, since the return asks for the list. The first task is gone in
    // the new answer, so 任务丙 moves to the second place, where 任务乙 was when the thumb aimed.
    await answerWith(['任务乙', '任务丙', '任务丁'], { holds: true })
    await page.goBack()
    const next = page.getByRole('button', { name: '任务乙' })
    // The screen itself has been new for long enough.
    await next.click({ trial: true })

    const tapped = await buttonUnderThumb(page, next, '任务丁')
    await page.request.delete('/demo-backend/troubles')
    // An empty string means that the tap opened none of the tasks.
    expect(await tapped()).toBe('')
  })
