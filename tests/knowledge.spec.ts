/*
 * Follows knowledge items through browsing, reading, buying, scoring and publishing, with the
 * points on the account as the measure of what was really paid. The helpers ask the platform for
 * that balance and for the requests it received, so a wrong screen can't hide a double payment.
 * Tests of a bad network set a fault or hold a request first, then act, then check what the
 * learner sees and what the platform has. The expected 880 and 890 rest on an account that starts
 * with 900 points.
 */
import type { Page } from '@playwright/test'
import { expect, hold, received, test, trouble } from './learner'

/**
 * The exact match is needed because button names contain one another: 收藏 is part of 已收藏, and 销售与服务
 * of 销售与服务的下级目录.
 */
const button = (page: Page, name: string): ReturnType<Page['getByRole']> =>
  page.getByRole('button', { name, exact: true })

/** What the platform has booked: a download that costs points is asked for once. */
async function paymentsOf(page: Page): Promise<number> {
  return (await received(page, '/knowledge/down/')).length
}

async function pointsOf(page: Page): Promise<number> {
  return page.evaluate(async () => {
    // The stored text carries the prefix authorization=, which has to go before the rest can serve
    // as the header.
    const authorization = localStorage.save_cookie.replace('authorization=', '')
    const answer = await fetch('/api/v1/profile/grade', { headers: { authorization } })
    return ((await answer.json()) as { totalScore: number }).totalScore
  })
}

test('from a category to a document that is read, and back to the same place', async ({ page }) => {
  await page.goto('/#/knowledge')
  await button(page, '知识目录').click()
  await button(page, '销售与服务').click()
  await button(page, '接待顾客').click()
  const row = page.getByRole('button', { name: '门店常用话术.pdf' })
  await expect(page.getByRole('button', { name: '三十秒学会用灭火器.mp4' })).toBeHidden()
  // The view count is read from the row's accessible text: with 12次浏览, the row must show 13
  // afterwards. Were it not found, views would be NaN and the last check would fail, not pass by
  // chance.
  const views = Number(/(\d+)次浏览/.exec((await row.ariaSnapshot()) ?? '')?.[1])

  await row.click()
  await expect(page.getByText('1 / 5')).toBeVisible()
  await button(page, '返回').click()
  await expect(button(page, '接待顾客')).toBeVisible()
  await expect(row.getByRole('img', { name: `${views + 1}次浏览` })).toBeVisible()
})

test('a category that is chosen again shows everything below it', async ({ page }) => {
  await page.goto('/#/knowledge')
  await button(page, '知识目录').click()
  await button(page, '制度与办公').click()
  await button(page, '假期').click()
  await page.getByRole('tab', { name: '病假' }).click()
  await expect(page.getByRole('button', { name: '年假怎么算.txt' })).toBeHidden()

  // The first click opens a dialog, and the second picks the same category inside it; that puts
  // the tab back from 病假 to 全部.
  await button(page, '假期').click()
  await page.getByRole('dialog').getByRole('button', { name: '假期' }).click()
  await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('button', { name: '年假怎么算.txt' })).toBeVisible()
})

test('an item is bought with points, once, over a bad network', async ({ page }) => {
  await page.goto('/?phone=android#/knowledge/detail/knowledge-display')
  const download = async (): Promise<void> => {
    await button(page, '更多').click()
    await button(page, '下载').click()
  }
  const question = page.getByRole('dialog').filter({ hasText: '下载需要20积分，确认下载？' })

  // The platform takes the points, and its answer gets lost: the app finds out.
  await page.request.post('/demo-backend/troubles', {
    data: { path: '/knowledge/down/', cut: 'answer', times: 1 },
  })
  await download()
  await question.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('已经加入下载队列')).toBeVisible()
  // One payment in spite of the lost answer: 900 less 20 is 880, and the second download finds the
  // file already there and costs nothing.
  expect(await paymentsOf(page)).toBe(1)
  expect(await pointsOf(page)).toBe(880)
  await download()
  await expect(page.getByText('已经下载')).toBeVisible()
  expect(await pointsOf(page)).toBe(880)

  // From now on the phone's own reader opens it, from the phone.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('downloadInfo'))).toContain('"status":12')
  await page.reload()
  const reader = page.getByTitle('橱窗陈列图集.pptx')
  await expect(reader).toHaveAttribute('src', /demo-phone-files/)
})

test('who has too few points, or none to spare, pays nothing; exactly enough are enough', async ({
  page,
}) => {
  await page.goto('/?phone=android#/knowledge/detail/knowledge-season')
  await button(page, '更多').click()
  await button(page, '下载').click()
  await expect(page.getByRole('dialog').filter({ hasText: '积分不足!' })).toBeVisible()
  await button(page, '确认').click()

  await page.goto('/?phone=android#/knowledge')
  await page.getByRole('button', { name: '倾听的力量.epub' }).click()
  const question = page.getByRole('dialog').filter({ hasText: '下载需要10积分，确认下载？' })
  await question.getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/#\/knowledge$/)
  expect(await pointsOf(page)).toBe(900)

  // Whoever goes back before the question comes isn't asked on the list.
  const points = await hold(page, '**/profile/grade*')
  await page.getByRole('button', { name: '倾听的力量.epub' }).click()
  await points.isAsked
  await expect(page.getByText('正在加载中...')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/#\/knowledge$/)
  // The question depends on this balance, so the answer has to arrive before the absence of the
  // question means anything.
  await points.arrive()
  await expect(question).toBeHidden()

  // The app is told once of 10 points, exactly the price, so the equal case must pass; the
  // platform still counts from 900 and ends at 890.
  await trouble(page, { path: 'profile/grade', body: '{"totalScore":10}', times: 1 })
  await page.getByRole('button', { name: '倾听的力量.epub' }).click()
  await question.getByRole('button', { name: '确认' }).click()
  await expect(page.getByTitle('Book')).toBeVisible()
  await button(page, 'Close').click()
  await expect(page).toHaveURL(/#\/knowledge$/)
  expect(await pointsOf(page)).toBe(890)
})

test('a score is given once and changes the average; a collected item stays collected', async ({ page }) => {
  await page.goto('/#/knowledge/detail/knowledge-escape')
  await button(page, '更多').click()
  await button(page, '收藏').click()
  await expect(page.getByText('收藏成功！')).toBeVisible()
  await button(page, '评分').click()
  // nth counts from zero, so this is the fourth choice, and the page then shows a score of 8.
  await page.getByRole('radio').nth(3).click()
  await button(page, '提交').click()
  await expect(page.getByText('评分成功')).toBeVisible()
  await expect(page.getByRole('img', { name: /^评分 8/ })).toBeVisible()

  await page.reload()
  await button(page, '更多').click()
  await expect(button(page, '已收藏')).toBeVisible()
  await button(page, '评分').click()
  await expect(page.getByText('查看知识评分')).toBeVisible()
  await expect(button(page, '提交')).toBeHidden()
})

test('a photo is published with tags for one department, and shows after its review', async ({ page }) => {
  const photo = { name: '秋冬橱窗.png', mimeType: 'image/png', buffer: Buffer.from(onePixel, 'base64') }
  await page.goto('/#/knowledge/add-knowledge')
  await button(page, '提交审核').click()
  await expect(page.getByText('知识名称&所属目录不能为空哦～')).toBeVisible()

  // The time sets the name apart, so later lookups find this item and not one from an earlier run.
  const name = `秋冬橱窗 ${Date.now()}`
  await page.getByLabel('知识名称').fill(name)
  await page.getByRole('button', { name: '所属目录' }).click()
  await button(page, '销售与服务的下级目录').click()
  await button(page, '陈列').click()
  await button(page, '保存').click()

  // The wait starts before the click, or the event could pass unheard.
  const chooser = page.waitForEvent('filechooser')
  await button(page, '图片或视频').click()
  await (await chooser).setFiles(photo)
  await page.getByRole('button', { name: '发布范围' }).click()
  await button(page, '仅限发布人所在部门人员可见').click()

  const points = page.getByLabel('下载积分')
  await points.pressSequentially('1001')
  // The last digit is refused, and 100 is what the request below must carry.
  await expect(points).toHaveValue('100')

  await page.getByRole('button', { name: '选择标签' }).click()
  // The category may be shown as a button or as a tab; whichever is there gets the click.
  await button(page, '销售与服务')
    .or(page.getByRole('tab', { name: '销售与服务' }))
    .click()
  await button(page, '门店销售').click()
  await button(page, '自定义标签').click()
  await page.getByLabel('自定义标签').fill('橱窗灯光')
  await button(page, '添加标签').click()
  await expect(button(page, '移除橱窗灯光')).toBeVisible()
  await button(page, '保存').click()
  await expect(page.getByRole('button', { name: '选择标签 门店销售、橱窗灯光' })).toBeVisible()

  // The first try fails when its author has left, and nothing is lost. The second one arrives, and its answer is lost.
  const once = { method: 'POST', path: '/course-study/knowledge', times: 1 }
  await trouble(page, { ...once, status: 500 })
  // The hold keeps the failing request open while the author leaves and returns, so that the page
  // can be seen to say it is still sending. The 500 is set for one request only, which leaves the
  // second try to the cut answer.
  const sending = await hold(page, /course-study\/knowledge$/)
  await button(page, '提交审核').click()
  await sending.isAsked
  await button(page, '返回').click()
  await expect(page.getByLabel('知识名称')).toHaveCount(0)
  await page.goto('/#/knowledge/add-knowledge')
  await expect(page.getByText('上次提交的内容还在发送')).toBeVisible()
  sending.release()
  await expect(page.getByText('添加失败')).toBeVisible()
  await trouble(page, { ...once, cut: 'answer' })
  // Nothing is filled in again: the form must still hold what was entered before the failure.
  await button(page, '提交审核').click()
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect(page.getByLabel('知识名称')).toHaveCount(0)
  const requests = await received(page, '/knowledge')
  // Both tries can be among the requests, so the last POST is taken.
  const sent = requests.filter(({ method, url }) => method === 'POST' && url.endsWith('/knowledge')).pop()!
  expect(sent.body).toMatchObject({ name, integral: '100', shareScope: '1' })
  // The chosen tag comes first, and something must follow its comma for the tag that was typed in
  // by hand.
  expect(sent.body.topicIds).toMatch(/^topic-store,./)

  // Its owner sees it before that.
  await page.goto('/#/profile/myknowledge')
  await page.getByRole('listitem').getByRole('button', { name }).click()
  await expect(page.locator('.pswp img').first()).toBeVisible()
  await page.goBack()

  await page.request.post('/demo-backend/commands/approveKnowledge', { data: {} })
  await page.goto('/#/knowledge')
  await page.getByRole('button', { name }).click()
  const picture = page.getByRole('img', { name, exact: true })
  // The width is 0 as long as the picture hasn't loaded, and stays 0 if it can't be, hence the
  // poll for 1.
  await expect.poll(() => picture.evaluate((shown: HTMLImageElement) => shown.naturalWidth)).toBe(1)
})

/**
 * Declared below its use, which works because the test bodies run only after the module has been
 * evaluated.
 */
const onePixel =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
