/*
 * Checks, largely with the keyboard alone, where the focus goes when a sheet, a message or a
 * refusal appears, and what a screen reader is told. Locators are mostly by role and accessible
 * name, so a lost label fails a test as a lost focus does. DevTools sessions serve for the full
 * accessibility tree and for the insets of a notch. openExam returns once the timer shows, so its
 * callers start inside a running exam.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './learner'

test('with a keyboard, the answer sheet leads to a question', async ({ page }) => {
  await openExam(page, 'exam-every-type')
  await page.getByRole('button', { name: /^答题卡/ }).press('Enter')
  await page.getByRole('button', { name: '7 未答' }).press('Enter')
  await expect(page.getByRole('heading', { name: /^7\./ })).toBeFocused()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await page.keyboard.type('bd')
  await expect(page.getByPlaceholder('请输入排序')).toHaveValue('BD')
})

test('with a keyboard, “next” stays where it is and tells the question', async ({ page }) => {
  await openExam(page, 'exam-service')
  await expect(page.getByRole('dialog', { name: /左右滑动/ })).toBeFocused()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  const next = page.getByRole('button', { name: '下一题' })
  await next.focus()
  // From question 1, three presses reach 4 with the focus still on the button; the fourth reaches
  // 5, where the focus moves to the heading instead.
  for (const number of [2, 3, 4]) {
    await page.keyboard.press('Enter')
    await expect(page.getByRole('status')).toHaveText(`第 ${number} 题，共 5 题`)
    await expect(next).toBeFocused()
  }
  // Nothing comes after the last one.
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: /^5\./ })).toBeFocused()
})

test('whoever listens hears a message once, inside the sheet that is open', async ({ page }) => {
  await page.goto('/#/activity/basic/exam/exam-guarded')
  await page.getByRole('button', { name: '开始考试' }).click()
  const codes = page.getByRole('dialog', { name: '请输入考试密码' })
  await codes.getByLabel('考试密码').fill('wrong1')
  await codes.getByRole('button', { name: '开始考试' }).click()
  await expect(page.getByText('考试密码错误')).toBeVisible()

  const devtools = await page.context().newCDPSession(page)
  const { nodes } = await devtools.send('Accessibility.getFullAXTree')
  // Climbs from a node to the root and gives the roles on the way, innermost first; it ends where
  // no parent is found. A message in a sheet could give StaticText, alert, dialog and so on up.
  const around = (id?: string): string[] => {
    const node = nodes.find(({ nodeId }) => nodeId === id)
    return node ? [node.role?.value as string, ...around(node.parentId)] : []
  }
  // Only the pieces of text count, since an element around them can take its name from the same
  // words and would be counted again.
  const said = nodes.filter(
    ({ role, name }) => role?.value === 'StaticText' && /考试密码错误/.test(name?.value),
  )
  const heard = said.map(({ nodeId }) => around(nodeId)).filter((places) => places.includes('alert'))
  expect(heard).toHaveLength(1)
  expect(heard[0]).toContain('dialog')
})

test('a sheet that one comes back to keeps the keyboard and the screen reader', async ({ page }) => {
  await page.goto('/#/knowledge-map')
  await page.getByRole('region').getByRole('button', { name: '展开详情' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '新员工三十天' }).click()
  await expect(page).toHaveURL(/subject-newcomer/)
  await page.goBack()
  await expect(sheet).toHaveAttribute('aria-modal', 'true')
  // The focus is put on the back button by hand, and a single Tab must lead from there to the
  // sheet.
  await page.getByRole('button', { name: '返回' }).focus()
  await page.keyboard.press('Tab')
  await expect(sheet).toBeFocused()
})

test('a message that takes the place of a question is read out', async ({ page }) => {
  await page.goto('/?phone=android#/profile/setting')
  await page.getByRole('button', { name: '退出登录' }).click()
  await expect(page.getByRole('dialog', { name: '退出' })).toBeFocused()
  // The question about signing out is still open and has the focus, so the message must take it
  // over.
  await page.evaluate(() => window.demoPhone!.fireNotification({ text: '考试改到三点' }))
  const message = page.getByRole('dialog', { name: '考试改到三点' })
  await expect(message).toBeFocused()
  await expect(message).toHaveAttribute('aria-modal', 'true')
})

test('a survey that is refused leads to the question that lacks its answer', async ({ page }) => {
  await page.goto('/#/activity/research/survey-first-week/0')
  await page.getByRole('button', { name: '进入调研' }).press('Enter')
  await page.getByRole('button', { name: '交卷' }).press('Enter')
  await expect(page.getByText('您有未作答的必答题')).toBeVisible()
  await expect(page.getByRole('heading', { name: /^1\. .*必填/ })).toBeFocused()
})

test('with a keyboard, one gets to write a post before the posts of all others', async ({ page }) => {
  await page.goto('/#/ask')
  // Both the list and the button are awaited before the Tab, since the check is about their order
  // and would prove little with no posts there.
  await expect(page.getByRole('listitem').first()).toBeVisible()
  await expect(page.getByRole('button', { name: '发布内容' })).toBeVisible()
  await page.getByRole('tab', { name: '话题广场' }).focus()
  await page.keyboard.press('Tab')
  await expect(page.getByRole('button', { name: '发布内容' })).toBeFocused()
})

test('a banner stands still while it has the focus', async ({ page }) => {
  // The clock must be installed before the page loads, or the banner could set its timers on real
  // time.
  await page.clock.install()
  await page.goto('/#/home')
  const banner = page.locator('.swiper-initialized').first()
  await banner.focus()
  const said = (await banner.getAttribute('aria-label'))!
  // Ten seconds bring no new name while the banner is focused; after the blur, four are enough.
  await page.clock.runFor(10_000)
  await expect(banner).toHaveAccessibleName(said)
  await banner.blur()
  await page.clock.runFor(4000)
  await expect(banner).not.toHaveAccessibleName(said)
})

test('a film in full screen keeps the keyboard, and gives it back', async ({ page }) => {
  await page.goto('/#/study/course/detail/fire-safety')
  await page.getByRole('button', { name: '全屏播放' }).press('Enter')
  await expect(page.getByRole('button', { name: '退出全屏' }).last()).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('button', { name: '全屏播放' })).toBeFocused()
})

test('held sideways, a document keeps clear of the notch, and its words can be heard', async ({ page }) => {
  await page.setViewportSize({ width: 812, height: 375 })
  const devtools = await page.context().newCDPSession(page)
  const insets = { left: 47, right: 47 }
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets })
  // As on iPhones and in older web views.
  await page.addInitScript(() => Reflect.deleteProperty(ReadableStream.prototype, Symbol.asyncIterator))
  await page.goto('/#/study/course/detail/check-handbook')
  await page.getByRole('button', { name: '检查手册' }).click()
  const paper = page.getByRole('img', { name: '第 1 页', exact: true })
  // The paper starts at 47 and is 812 minus 94, so 718, wide; polling allows for a layout that
  // settles late.
  await expect.poll(() => paper.boundingBox()).toMatchObject({ x: insets.left, width: 812 - 2 * insets.left })
  // Attached is enough: the words are there to be heard and need not be visible.
  await expect(page.getByText('本条适用于第 1 责任区的电梯机房')).toBeAttached()
})

async function openExam(page: Page, id: string): Promise<void> {
  await page.goto(`/#/activity/basic/exam/${id}`)
  await page.getByRole('button', { name: '开始考试' }).press('Enter')
  await expect(page.getByRole('timer')).toBeVisible()
}
