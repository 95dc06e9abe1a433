import { alter, expect, hold, readOldCopy, received, test, trouble } from './learner'

const window = '/#/match/detail/contest-window'
const tenDays = 10 * 24 * 60 * 60 * 1000

test('a colleague finds a competition, looks through its works, and says something to one', async ({
  page,
  learner,
}) => {
  await page.goto('/#/match/index')
  await page.getByRole('button', { name: /橱窗陈列大赛 进行中/ }).click()
  await expect(page.getByRole('heading', { name: '赛程展示' })).toBeVisible()
  await page.getByRole('button', { name: /^作品展示（\d+）/ }).click()

  await page.getByRole('button', { name: '类别：全部' }).click()
  await page.getByRole('button', { name: '儿童专区' }).click()
  await expect(page.getByRole('listitem')).toHaveCount(1)
  await page.getByRole('button', { name: /小朋友的高度/ }).click()

  // Whoever writes has read the page: what came later would push their words out of sight.
  await expect(page.getByRole('heading', { name: '参赛历程' })).toBeVisible()
  await expect(page.getByText(/共 .+ 条讨论|还没有人发言/)).toBeVisible()
  const words = `${learner}：蹲下来看，真的很好。`
  await page.getByPlaceholder('说点什么').fill(words)
  await page.getByRole('button', { name: '发送' }).click()
  const comment = page.getByRole('listitem').filter({ hasText: words })
  await expect(comment).toBeInViewport()
  await page.getByRole('button', { name: /^赞/ }).click()
  await expect(page.getByRole('button', { name: /^赞/ })).toHaveClass(/liked/)

  await page.goBack()
  await expect(page.getByRole('button', { name: '类别：儿童专区' })).toBeVisible()
  await page.getByRole('button', { name: /小朋友的高度/ }).click()
  await expect(comment).toBeVisible()
})

test('a mention leads to the work, with what was said in all its stages', async ({ page }) => {
  await page.goto('/#/my')
  const mention = page.getByRole('listitem').filter({ hasText: '一分钟讲清退换货' })
  await mention.getByRole('button', { name: '查看详情' }).click()
  await expect(page.getByText('赠品一起带来就好')).toBeVisible()
  await page.getByText('已经推荐给我们店了').click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  await received(page, '/comment/reply')
  await page.getByRole('textbox').fill('我们店也在看')
  await page.getByRole('button', { name: '发送' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: '我们店也在看' })).toBeVisible()
  await expect.poll(async () => (await received(page, '/comment/reply'))[0]?.body.ext).toBe('1')
})

test('whoever comments on a work sees it stand there, though what others said is still to come', async ({
  page,
  learner,
}) => {
  const words = `${learner}：明天就试。`
  await trouble(page, { path: 'comment/front', holds: true })
  const isAsked = page.waitForRequest(/comment\/front/)
  await page.goto('/#/match/worksDetail/works-returns')
  await isAsked
  await page.getByPlaceholder('说点什么').fill(words)
  await page.getByRole('button', { name: '发送' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: words })).toBeInViewport({ ratio: 1 })
})

test('a sign-up arrives once: over a lost answer, and with two taps', async ({ page }) => {
  await page.clock.setFixedTime(Date.now() + tenDays)
  await page.goto(window)
  await trouble(page, { path: '/competition-regist', method: 'POST', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '我要报名' }).dblclick()
  await expect(page.getByText('已报名')).toBeVisible()
  await expect(page.getByRole('button', { name: '取消报名' })).toBeVisible()
  expect(await received(page, '/competition-regist')).toHaveLength(1)
})

test('words that wait in the field leave room for the sign-up', async ({ page }) => {
  await page.goto(window)
  await page.getByPlaceholder('说点什么').fill('我还在想')
  await page.reload()
  await expect(page.getByPlaceholder('说点什么')).toHaveValue('我还在想')
  await page.getByRole('button', { name: '我要报名' }).click()
  await expect(page.getByText('已报名')).toBeVisible()
})

test('a refused sign-up tells why, and can be tried again', async ({ page, learner }) => {
  const reviewNote = '请先选择门店。'
  await page.request.post('/demo-backend/commands/reviewSignUp', {
    data: { account: learner, competitionId: 'contest-window', reviewStatus: '2', reviewNote },
  })
  await page.goto(window)
  await page.getByRole('button', { name: '审核不通过' }).click()
  await expect(page.getByRole('dialog')).toContainText(reviewNote)
  await page.getByRole('button', { name: '我知道了' }).click()
  await page.getByRole('button', { name: '重新报名' }).click()
  await expect(page.getByRole('button', { name: '取消报名' })).toBeVisible()
  await expect(page.getByRole('button', { name: '审核不通过' })).toBeHidden()
})

test('a score is given once, though its answer got lost', async ({ page }) => {
  await page.goto('/#/match/worksDetail/works-sign')
  await page.getByRole('button', { name: '评分' }).click()
  await page.getByRole('radio').nth(3).click()
  await trouble(page, { path: '/member-mark-score', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByRole('button', { name: '已评' })).toBeVisible()
  expect(await received(page, '/member-mark-score')).toHaveLength(1)
})

test('who gives another score after a lost answer sees the one that counts', async ({ page }) => {
  await page.goto('/#/match/worksDetail/works-sign')
  await page.getByRole('button', { name: '评分' }).click()
  await page.getByRole('radio').nth(3).click()
  await trouble(page, { path: '/member-mark-score', cut: 'answer', times: 1 })
  await trouble(page, { path: '/worksDeatil/', status: 500, times: 1 })
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('网络连接失败')).toBeVisible()
  await page.getByRole('radio').nth(4).click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('上次提交的内容已经生效')).toBeVisible()
  expect(await received(page, '/member-mark-score')).toHaveLength(1)
})

test('a score arrives as it was given, though its box is closed meanwhile', async ({ page }) => {
  await page.goto('/#/match/worksDetail/works-sign')
  await page.getByRole('button', { name: '评分' }).click()
  await page.getByRole('radio').nth(3).click()
  await trouble(page, { path: '/member-mark-score', status: 503, times: 1 })
  await trouble(page, { path: '/worksDeatil/', status: 500, times: 1 })
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.locator('.van-toast')).toBeVisible()
  // The next try looks for the first one.
  const look = await hold(page, /worksDeatil/)
  await page.getByRole('button', { name: '提交' }).click()
  await look.isAsked
  await page.getByRole('button', { name: '取消' }).click()
  look.release()
  await expect(page.getByRole('button', { name: '已评' })).toBeVisible()
  const tries = await received(page, '/member-mark-score')
  expect(tries.map(({ url }) => /&score=\d+/.exec(url)?.[0])).toEqual(['&score=8', '&score=8'])
})

test('a refused like goes again; one whose answer got lost stays, though the platform reads from an older copy', async ({
  page,
}) => {
  await page.goto('/#/match/worksDetail/works-green')
  const likes = page.getByRole('button', { name: /^赞 \(/ })
  const failure = page.locator('.van-toast')
  await trouble(page, { path: '/worksZan/', status: 403, times: 1 })
  await likes.click()
  await expect(failure).toBeVisible()
  await expect(likes).not.toHaveClass(/liked/)
  await expect(failure).toBeHidden()

  let looks = 0
  await alter(page, /worksDeatil/, (work: { praiseTotal: number }) => {
    looks += 1
    return looks > 1 ? work : { ...work, haveClick: 0, praiseTotal: work.praiseTotal - 1 }
  })
  await trouble(page, { path: '/worksZan/', cut: 'answer', times: 1 })
  await likes.click()
  await expect.poll(() => looks).toBe(2)
  await expect(likes).toHaveClass(/liked/)
  await expect(failure).toBeHidden()
})

test('a like counts everywhere at once, though the platform reads from an older copy', async ({ page }) => {
  await readOldCopy(page, /worksZan/)
  await page.goto('/#/match/worksList/contest-photos')
  const card = page.locator('.work-card').first()
  const likes = page.getByRole('button', { name: /^赞 \(/ })
  await card.click()
  await likes.click()
  await expect(likes).toHaveClass(/liked/)
  const total = /\d+/.exec(await likes.innerText())![0]
  await page.goBack()
  await expect(card.getByRole('img', { name: `${total}人点赞` })).toBeVisible()
  await card.click()
  await expect(likes).toHaveText(`赞 (${total})`)
  await expect(likes).toHaveClass(/liked/)
})

test('what a bad network has kept back comes with the next try', async ({ page }) => {
  await trouble(page, { path: '/judges/', status: 500, times: 2 })
  await trouble(page, { path: '/file/safe/', status: 500, times: 1 })
  await page.goto('/#/match/worksDetail/works-returns')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '参赛历程' })).toBeVisible()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.locator('video')).toBeAttached()
})

test('a film that the phone can’t read gives way to its cover, and falls silent with its page', async ({
  page,
}) => {
  await trouble(page, { path: '/app/files/file-works-fold', body: 'no film' })
  await page.goto('/#/match/worksDetail/works-fold')
  await expect(page.getByRole('button', { name: '请在学习平台的电脑版网站打开' })).toBeVisible()

  await page.goto('/#/match/worksDetail/works-returns')
  await page.locator('video').evaluate((film: HTMLVideoElement) => film.play())
  const film = await page.locator('video').elementHandle()
  await page.getByRole('button', { name: /烫伤了，先冲十五分钟/ }).click()
  await expect(page.getByRole('heading', { name: '烫伤了，先冲十五分钟' })).toBeVisible()
  expect(await film!.evaluate((film: HTMLVideoElement) => film.paused)).toBe(true)
})

test('a late answer of the work that was left changes nothing', async ({ page }) => {
  await page.goto('/#/match/worksDetail/works-autumn')
  const late = await hold(page, /worksDeatil\/works-rain/)
  await page.getByRole('button', { name: /下雨天也想出门/ }).click()
  await late.isAsked
  await page.goBack()
  await expect(page.getByRole('heading', { name: '一片叶子掉进店里' })).toBeVisible()
  await late.arrive()
  await expect(page.getByText('参赛者：苏曼')).toBeVisible()
})

test('whoever comes back on the day of the results reads what their work has won', async ({ page }) => {
  let isFinish = 0
  await alter(page, /worksDeatil/, ({ competitionInfo, ...work }: { competitionInfo: object }) => ({
    ...work,
    competitionInfo: { ...competitionInfo, isFinish },
  }))
  await page.route(/worksProgress/, (route) => {
    const competitionProcess = { name: '决赛', isLast: 1, isFinish, startTime: 0, resultPublish: 0 }
    const results = isFinish ? { totalScore: 9200, competitionPrize: { id: 'first', name: '一等奖' } } : {}
    return route.fulfill({ json: [{ competitionProcess, ...results }] })
  })
  await page.goto('/#/match/worksDetail/works-autumn')
  await expect(page.getByText('决赛')).toBeVisible()
  await page.getByText('路过真的停下来看了').click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  isFinish = 1
  await page.goBack()
  await expect(page.getByText('一等奖')).toBeVisible()
  await expect(page.getByText('得分：92')).toBeVisible()
})

test('a competition that can’t be shown says why', async ({ page }) => {
  await page.goto('/#/match/detail/contest-leaders')
  await expect(page.getByText('您没有权限查看该赛事')).toBeVisible()
  await page.goto('/#/match/detail/contest-uniforms')
  await expect(page.getByText('该资源已不存在')).toBeVisible()

  await trouble(page, { path: '/competition/detail/', status: 500, times: 1 })
  await page.goto('/#/match/detail/contest-photos')
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByRole('button', { name: '获奖作品' }).click()
  await expect(page.getByRole('button', { name: /年度照片.*第一盏灯/ })).toBeVisible()
})

test('whoever has read a thread comes back to their place below the work', async ({ page }) => {
  await page.goto('/#/match/worksDetail/works-autumn')
  const comment = page.getByText('路过真的停下来看了')
  await comment.scrollIntoViewIfNeeded()
  await comment.click()
  await expect(page.getByRole('heading', { name: '讨论详情' })).toBeVisible()
  await page.goBack()
  await expect(comment).toBeInViewport()

  const other = page.getByRole('button', { name: /下雨天也想出门/ })
  await other.click()
  await expect(page.getByRole('heading', { name: '下雨天也想出门' })).toBeInViewport()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '相关作品' })).toBeInViewport()
})
