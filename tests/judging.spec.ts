/*
 * Plays a judge who scores works by table or by a single number, a member who looks up how their
 * own works fare, and a table whose text carries markup. The helpers at the end find a work, an
 * option or a row by its visible text, and ask the platform directly for the count that the list
 * is held against. Faults and held requests are set up before the step that sends the request,
 * since they must be in place when it leaves.
 */
import type { Page } from '@playwright/test'
import { expect, hold, received, signInPhone, test, trouble, visitorTest } from './learner'

test('a judge fills in a score table over a bad network, and it counts once', async ({ page }) => {
  await page.goto('/#/profile/mymatch')
  await page.getByRole('button', { name: '我是评委' }).click()
  await work(page, '一件衬衫叠三折').getByRole('button').click()
  await page.getByRole('button', { name: '开始评分' }).click()
  await choose(page, '选题来自', '每天都会遇到')
  await choose(page, '讲的内容准确吗', '可以直接照着做')
  await choose(page, '你会把它转给新同事吗', '改一改再转')
  await rate(page, '开头五秒')
  await expect(page.getByText('已答 4/10')).toBeVisible()

  // Another look at the film.
  await page.goBack()
  await page.getByRole('button', { name: '开始评分' }).click()
  await expect(page.getByText('已答 4/10')).toBeVisible()
  // Three choices and one row made four; these five make nine, which leaves 结尾好记 as the one
  // missing answer for the refusal below.
  for (const row of ['语言清楚', '节奏', '画面或排版', '举例', '时长合适']) await rate(page, row)

  const submit = page.getByRole('button', { name: '提交' })
  await submit.click()
  await expect(page.getByText('您还有未完成的题目,不允许提交')).toBeVisible()
  const missing = page.getByRole('radiogroup', { name: '结尾好记' })
  await expect(missing).toBeInViewport()
  await missing.getByText('不错').click()

  // The answer to scoreSubmit is cut once and mark-score gives 500 once, so the table can have
  // arrived while the judge sees no success. With the double click and the retry, submit is
  // pressed three times after this, yet only one POST may be recorded.
  await trouble(page, { path: 'scoreSubmit', cut: 'answer', times: 1 })
  await trouble(page, { path: 'mark-score', status: 500, times: 1 })
  await submit.dblclick()
  await expect(page.getByText('评分成功')).toBeHidden()
  await submit.click()
  await expect(page.getByText('评分成功')).toBeVisible()
  await expect(page.getByRole('button', { name: '修改评分' })).toBeVisible()
  const sent = await received(page, 'scoreSubmit')
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(1)

  await page.goBack()
  await expect(work(page, '一件衬衫叠三折')).toContainText('92分')
})

test('what is judged leaves the list of the unjudged, and no other work with it', async ({ page }) => {
  await page.goto('/#/profile/myjudges')
  await page.getByRole('button', { name: '状态' }).click()
  await page.getByText('未评审').click()
  const name = '月亮出来之前'
  await work(page, name).getByRole('button').click()
  await page.getByRole('button', { name: '开始评分' }).click()
  const field = page.getByLabel('欢迎对作品进行评分')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请输入分数')).toBeVisible()
  // The only point of a Chinese keyboard.
  await field.pressSequentially('8。56')
  // The Chinese full stop becomes a decimal point, and the second decimal, 6, is not taken.
  await expect(field).toHaveValue('8.5')
  await field.press('Enter')
  await expect(page.getByText('评分成功')).toBeVisible()
  await page.goBack()
  await expect(work(page, name)).toBeHidden()

  const { recordCount } = await unjudged(page)
  const rows = page.getByRole('listitem')
  // Each round scrolls to the last row, which lets the list load more, and gives the count half a
  // second; toPass repeats this until the rows number recordCount.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded()
    await expect(rows).toHaveCount(recordCount, { timeout: 500 })
  }).toPass()
  expect(recordCount).toBeGreaterThan(20)
  // The right count could still hide a row shown twice in place of one left out, so the texts must
  // all differ.
  expect(new Set(await rows.allTextContents()).size).toBe(recordCount)
})

test('a score that arrives late is told where the judge has gone back to', async ({ page }) => {
  await page.goto('/#/profile/myjudges')
  const [first, second] = ['月亮出来之前', '小朋友的高度'] as const
  await work(page, first).getByRole('button').click()
  await page.getByRole('button', { name: '开始评分' }).click()
  const field = page.getByLabel('欢迎对作品进行评分')
  await field.fill('9.5')
  // Only the first digit is changed.
  await field.press('Home')
  // 9.5 turns into .5 and then 8.5, so the field must bear a number without its whole part for a
  // moment.
  await field.press('Delete')
  await field.press('8')
  await expect(field).toHaveValue('8.5')
  const score = await hold(page, /mark-score/)
  await field.press('Enter')
  // The judge may leave only once the request is on its way; that is what makes its answer late.
  await score.isAsked
  await page.goBack()
  await page.goBack()

  // No other work waits for it.
  await work(page, second).getByRole('button').click()
  await page.getByRole('button', { name: '开始评分' }).click()
  await expect(field).toHaveValue('')
  await page.goBack()
  await page.goBack()
  await expect(work(page, first)).toContainText('待评审')
  score.release()
  // The list was already open before the release, so the score must reach it without a reload.
  await expect(work(page, first)).toContainText('8.5分')
})

visitorTest('a member sees how their works do, and why one was refused', async ({ page, context }) => {
  await signInPhone(context, 'learner')
  await page.goto('/#/profile/myworks')
  await work(page, '退换货一页纸').getByRole('button', { name: '查看原因' }).click()
  const box = page.getByRole('dialog')
  await expect(box).toContainText('赠品遗失可以折价')
  await box.getByRole('button', { name: '我知道了' }).click()
  await page.getByRole('searchbox').fill('征文')
  await page.getByRole('searchbox').press('Enter')
  await expect(page.getByRole('listitem')).toHaveCount(1)
  await expect(page.getByRole('listitem')).toContainText('一只手套')

  await trouble(page, { path: 'matchWorks', status: 500, times: 1 })
  await page.goto('/#/profile/matchlist')
  const competition = page.getByRole('listitem').filter({ hasText: '一分钟微课大赛' })
  await competition.getByRole('button', { name: '赛程' }).click()
  await competition.getByRole('button', { name: '重新加载' }).click()
  await expect(competition.getByRole('button', { name: /一分钟讲清退换货.*晋级/ })).toContainText('分')
  const entry = competition.getByRole('button', { name: /一分钟讲清退换货.*参赛中/ })
  await expect(entry).toBeVisible()
  // The digit in the pattern matters: the name itself contains 分, in 一分钟.
  await expect(entry).not.toContainText(/\d分/)
})

test('what stands in a score table runs nothing', async ({ page }) => {
  const content = '<b>A</b><img src=x onerror="document.title=\'stolen\'">'
  const options = [{ name: '0', value: content, score: 100 }]
  const questions = [{ id: 'q', type: 1, content, questionAttrs: options }]
  const body = JSON.stringify({ researchQuestionary: { dimensions: [{ id: 'd', questions }] } })
  await trouble(page, { path: 'editTableInfo', body })
  await page.goto('/#/profile/scoretab/works-returns/table')
  // Question and option carry the same markup, so two bold letters show that both were rendered.
  // Waiting for them first keeps the next checks from passing on a page that is still empty.
  await expect(page.locator('b', { hasText: 'A' })).toHaveCount(2)
  await expect(page.locator('[onerror]')).toHaveCount(0)
  await expect(page).not.toHaveTitle('stolen')
})

/**
 * Gives a locator, looked up anew at each use, so it stays good after the page has changed.
 * hasText matches any part of a row's text, so a name that is clicked must lead to one row only.
 */
const work = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

const choose = (page: Page, question: string, option: string): Promise<void> =>
  page.getByRole('radiogroup', { name: question }).getByText(option).click()

async function rate(page: Page, row: string): Promise<void> {
  await page.getByRole('button', { name: row }).click()
  await choose(page, row, '很好')
}

/** What the platform says that this judge has yet to score. */
async function unjudged(page: Page): Promise<{ recordCount: number }> {
  // save_cookie holds a name and a value joined by =, and the API takes the value as
  // authorization.
  const session = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
  const answer = await page.request.get('/api/v1/profile/judges/judgesList?name=&isScored=0', {
    headers: { authorization: session },
  })
  return answer.json()
}
