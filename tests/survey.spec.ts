import type { Locator, Page } from '@playwright/test'
import { expect, hold, openHome, test, trouble } from './learner'

test('a survey is answered over a bad network and handed in once', async ({ page, context }) => {
  await enter(page, 'survey-first-week')
  await question(page, '第一周的安排').getByText('不满意').click()
  await question(page, '第一周的安排').getByRole('textbox').fill('休息太少')
  await context.setOffline(true)
  const helpful = question(page, '帮助最大')
  for (const option of ['线上课程', '门店参观', '带教师傅']) await helpful.getByText(option).click()
  await expect(page.getByText('选择选项数不能多于最多选项哦')).toBeVisible()
  await expect(helpful.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await page.close()

  await context.setOffline(false)
  const reopened = await context.newPage()
  await enter(reopened, 'survey-first-week')
  await expect(reopened.getByRole('textbox').first()).toHaveValue('休息太少')
  await handIn(reopened)
  await expect(reopened.getByText('您有未作答的必答题')).toBeVisible()
  await expect(question(reopened, '各项打分')).toBeInViewport({ ratio: 0.5 })
  await reopened.getByRole('button', { name: '工作餐' }).click()
  await question(reopened, '各项打分').getByText('还行').click()

  await reopened.request.post('/demo-backend/troubles', {
    data: { path: 'answer-record/submit', cut: 'answer', times: 1 },
  })
  await handIn(reopened)
  const box = reopened.locator('.van-dialog')
  await expect(box).toContainText('您有1题未答,确定交卷吗?')
  // Who would rather go on answering is led to what is missing.
  await box.getByRole('button', { name: '取消' }).click()
  await expect(question(reopened, '还有什么想告诉我们').getByRole('heading').last()).toBeFocused()
  await handIn(reopened)
  await box.getByRole('button', { name: '确认' }).click()
  await expect(box).toContainText('您的调研已成功提交')
  await box.getByRole('button', { name: '确认' }).click()

  await expect(reopened.getByText('已参与人数：74')).toBeVisible()
  await expect(reopened.getByRole('heading', { name: '相关调研' })).toBeVisible()
  await reopened.locator('.van-popup__close-icon').click()
  await reopened.getByRole('button', { name: '查看详情' }).click()
  await expect(reopened.getByRole('heading', { name: '统计结果' })).toBeVisible()
  await expect(question(reopened, '第一周的安排')).toContainText('休息太少')
  await expect(question(reopened, '第一周的安排').getByRole('radio', { name: /不满意/ })).toBeChecked()
})

test('on one long page, too, a reload leaves the learner at their question', async ({ page }) => {
  await enter(page, 'survey-first-week')
  const last = question(page, '还有什么想告诉我们')
  await expect(last).not.toBeInViewport()
  await last.getByRole('textbox').click()
  await page.reload()
  await expect(last).toBeInViewport({ ratio: 0.5 })
})

test('with one question a page, the missing one opens; the back key asks before answers are left', async ({
  page,
}) => {
  // No address leads past the entry check, not even for a moment.
  const papers: string[] = []
  page.on('request', (request) => request.url().includes('research-detail') && papers.push(request.url()))
  await page.goto('/#/activity/research/tranDetail/survey-canteen/0')
  await expect(page.getByRole('button', { name: '进入调研' })).toBeVisible()
  expect(papers).toEqual([])
  await expect(page.getByRole('button', { name: '搜索' })).toHaveCount(0)
  await page.getByRole('button', { name: '进入调研' }).click()
  await page.getByRole('button', { name: /左右滑动/ }).click()
  await page.getByText('还行').click()
  await page.getByRole('button', { name: '下一题' }).click()
  await expect(question(page, '菜量够吗')).toBeVisible()
  await page.reload()
  await expect(question(page, '菜量够吗')).toBeVisible()
  await handIn(page)
  await expect(question(page, '希望增加哪些菜')).toContainText('(最少选择 2 项,最多选择 3 项)')
  await page.getByText('水果').click()
  await handIn(page)
  await expect(page.getByText('您还有未填完的多选题')).toBeVisible()

  await page.goBack()
  const box = page.locator('.van-dialog')
  await expect(box).toContainText('未完成答卷哦，确认离开吗？')
  await box.getByRole('button', { name: '取消' }).click()
  await expect(question(page, '希望增加哪些菜')).toBeVisible()
  await page.goBack()
  await box.getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '进入调研' }).click()
  await expect(page.getByText('已答 2/5')).toBeVisible()

  // What is being handed in isn't left unfinished.
  await handIn(page)
  await page.getByText('粗粮').click()
  await handIn(page)
  const answers = await hold(page, /answer-record\/submit/)
  await box.getByRole('button', { name: '确认' }).click()
  await answers.isAsked
  await page.goBack()
  await expect(page.getByRole('button', { name: '进入调研' })).toBeVisible()
  answers.release()
  await expect(page.getByText('您的调研已成功提交')).toBeVisible()
})

test('who waits on a survey’s page for its beginning gets in', async ({ page }) => {
  await page.clock.install()
  await enter(page, 'survey-next-month')
  await page.locator('.van-dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('button', { name: '未开始' })).toBeDisabled()
  await page.clock.fastForward(30 * 24 * 3_600_000)
  await expect(page.getByRole('button', { name: '进入调研' })).toBeEnabled()
})

test('the address of a class’s evaluation opens it for this class, and its answers once it is done', async ({
  page,
}) => {
  await openHome(page)
  const address = '/#/activity/research/detail/assessment-opening/class-lead'
  await trouble(page, { path: 'research-record/research', status: 500, times: 1 })
  await page.goto(address)
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByText('合适', { exact: true }).click()
  await page.getByText('马上能用').click()
  await handIn(page)
  for (const said of ['您有1题未答', '您的评估已成功提交']) {
    const box = page.getByRole('dialog').filter({ hasText: said })
    await box.getByRole('button', { name: '确认' }).click()
  }
  await expect(page).toHaveURL(/#\/home$/)
  // Anew, as from a message.
  await page.evaluate(() => sessionStorage.clear())
  await page.goto('about:blank')
  await page.goto(address)
  await expect(page).toHaveURL(/research\/answer\//)
  await expect(page.getByRole('radio', { name: '1 合适' })).toBeChecked()
})

test('three lecturers are evaluated and handed in together', async ({ page }) => {
  await page.goto('/#/activity/research/survey-first-week/0')
  await page.getByRole('link', { name: '讲师评估' }).click()
  await evaluate(page)
  await expect(page.getByLabel('必填')).toHaveCount(3)
  await handIn(page)
  const box = page.locator('.van-dialog')
  await expect(box).toContainText('您还有6道题未答，请答完再提交')
  await box.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('tab', { name: '陈若溪' })).toHaveAttribute('aria-selected', 'true')
  await page.getByText('非常清楚').click()
  await page.getByRole('tab', { name: '顾南乔' }).click()
  await expect(page.getByText('已答 0/3')).toBeVisible()
  await page.reload()
  await evaluate(page)
  await handIn(page)
  await expect(page.getByRole('tab', { name: '陈若溪' })).toHaveAttribute('aria-selected', 'true')
  await expect(question(page, '案例')).toBeInViewport({ ratio: 0.9 })
  await page.getByText('非常贴近').click()
  await page.getByRole('textbox').fill('谢谢')
  await page.getByRole('tab', { name: '周启明' }).click()
  await expect(page.getByRole('textbox')).toHaveValue('谢谢')
  await handIn(page)
  await expect(box).toContainText('您的评估已成功提交')
  // The back key turns the box down, and the finished paper with it.
  await page.goBack()
  await expect(page.getByRole('heading', { name: '调研详情' })).toBeVisible()
})

test('a double tap on the way in answers no question', async ({ page }) => {
  await page.clock.install()
  await page.goto('/#/activity/research/survey-first-week/0')
  const wayIn = page.getByRole('button', { name: '进入调研' })
  await expect(wayIn).toBeVisible()
  // Without a clock, the loading mask would stay and take the tap itself.
  await page.addStyleTag({ content: '#eLoading { display: none }' })
  await page.clock.pauseAt(Date.now() + 5000)
  await wayIn.click()
  const option = question(page, '第一周的安排').getByText('一般')
  await expect(option).toBeVisible()

  const { x, y } = (await option.boundingBox())!
  await page.mouse.click(x + 4, y + 4)
  await expect(page.getByText('已答 0/4')).toBeVisible()
  await page.clock.runFor(300)
  await page.mouse.click(x + 4, y + 4)
  await expect(page.getByText('已答 1/4')).toBeVisible()
})

async function enter(page: Page, id: string): Promise<void> {
  await page.goto(`/#/activity/research/${id}/0`)
  await page.getByRole('button', { name: '进入调研' }).click()
}

async function evaluate(page: Page): Promise<void> {
  await expect(page.getByText('已答 0/3')).toBeVisible()
  await page.getByText('非常清楚').click()
  await page.getByText('非常贴近').click()
  await page.getByRole('textbox').fill('谢谢')
}

const question = (page: Page, words: string): Locator => page.locator('.survey-question', { hasText: words })
const handIn = (page: Page): Promise<void> => page.getByRole('button', { name: '交卷' }).click()
