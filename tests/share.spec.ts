import { expect, signIn, test } from './learner'

/** What stands in for the messengers' scripts has heard this. */
type Messenger = { wx?: { shared?: { title: string; link: string } }; dd?: { title?: string } }

test('a shared link opens the course for a second person, and nothing of the first one goes along', async ({
  page,
  context,
  browser,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/#/study/course/detail/fire-safety/6/true')
  await page.getByRole('button', { name: '分享' }).click()
  await page.getByRole('button', { name: '复制链接' }).click()
  await expect(page.getByText('复制成功')).toBeVisible()
  const link = await page.evaluate(() => navigator.clipboard.readText())
  expect(link).toMatch(/^http:\/\/localhost:\d+\/#\/study\/course\/detail\/fire-safety$/)

  const colleague = await (await browser.newContext()).newPage()
  await signIn(colleague, 'learner+received')
  await colleague.goto(link)
  await expect(colleague.getByRole('heading', { name: '消防安全入门' })).toBeVisible()
})

test('on the phone a course goes to the apps that are there, counts, and opens for who gets it', async ({
  page,
  context,
}) => {
  await page.goto('/?phone=android#/study/course/detail/fire-safety')
  const counted = page.waitForRequest(/count-share/)
  const targets: (string | null)[] = []
  page.on('request', (request) => {
    if (request.url().includes('count-share'))
      targets.push(new URLSearchParams(request.postData() ?? '').get('target'))
  })
  await page.getByRole('button', { name: '分享' }).click()
  await page.getByRole('button', { name: '微信好友' }).dblclick()
  await counted
  expect(targets).toEqual(['4'])
  const calls = await page.evaluate(() => JSON.stringify(window.demoPhone!.calls))
  expect(calls).toContain('【课程】消防安全入门')
  expect(calls).toContain('"mediaTagName":"","messageExt":"","messageAction":""')

  const [, card] = /"webpageUrl":"(.*?)"/.exec(calls)!
  expect(card).toMatch(/courseDetials\?id=fire-safety&type=1$/)
  const receiver = await context.newPage()
  await receiver.goto(card!)
  await expect(receiver).toHaveURL(/study\/course\/detail\/fire-safety/)
})

test.describe('inside WeChat', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 12) MicroMessenger/8.0' })
  test('each screen is shared by its own name', async ({ page }) => {
    await page.goto('/#/study/course/detail/fire-safety')
    const shared = (): Promise<string | undefined> =>
      page.evaluate(() => (window as Messenger).wx?.shared?.title)
    await expect.poll(shared).toBe('消防安全入门')
    await page.getByRole('button', { name: '完成规则' }).click()
    const rules = page.getByRole('dialog')
    await expect(rules).toBeVisible()
    await page.goBack()
    await expect(rules).toBeHidden()
    expect(await shared()).toBe('消防安全入门')
    for (const [screen, name] of [
      ['home', 'Orvane学堂'],
      ['class/signup/class-first-aid', '急救员实操班'],
      ['articleTemplate/advert-check', '安全生产月'],
    ]) {
      await page.goto(`/#/${screen}`)
      await expect.poll(shared).toBe(name)
    }
  })

  for (const { what, page: opened, taps = [], link } of [
    {
      what: "a course without its sharer's path",
      page: 'study/course/detail/fire-safety/6/true',
      link: /\/#\/study\/course\/detail\/fire-safety$/,
    },
    {
      what: 'a class by the page where one applies',
      page: 'classdetails/class-lead',
      link: /\/#\/class\/signup\/class-lead$/,
    },
    {
      what: "a broadcast without its sharer's id",
      page: 'activity/genseeQN/live-windows?uid=u1&playTerminal=0&isLecturer=false&shareFrom=',
      link: /\/#\/activity\/genseeQN\/live-windows$/,
    },
    {
      what: 'the recording that plays',
      page: 'activity/gensee/live-safety?index=2',
      link: /\/#\/activity\/gensee\/live-safety\?index=2$/,
    },
    {
      what: 'a broadcast for outsiders by their way in',
      page: 'activity/genseeQN/cast-live-leaders?uid=&shareFrom=outside&saasId=live-leaders',
      link: /\/#\/activity\/genseeQN\/cast-live-leaders\?shareFrom=outside&saasId=live-leaders$/,
    },
    {
      what: 'a document by its course',
      page: 'study/course/detail/check-handbook',
      taps: ['检查手册'],
      link: /\/#\/study\/course\/detail\/check-handbook$/,
    },
    {
      what: 'a link in a course by the course',
      page: 'study/course/detail/customer-talk',
      taps: ['门店服务标准'],
      link: /\/#\/study\/course\/detail\/customer-talk$/,
    },
    {
      what: 'a result by its exam',
      page: 'activity/exam/score-detail/exam-entry-7',
      link: /\/#\/activity\/basic\/exam\/exam-entry-7$/,
    },
    {
      what: 'a paper by its survey',
      page: 'activity/research/survey-canteen/0',
      taps: ['进入调研'],
      link: /\/#\/activity\/research\/detail\/survey-canteen\/0$/,
    },
  ])
    test(`its menu shares ${what}`, async ({ page }) => {
      await page.goto(`/#/${opened}`)
      for (const name of taps) {
        await page.getByRole('button', { name }).click()
        await expect(page).not.toHaveURL(new RegExp(`${opened}$`))
      }
      const shared = (): Promise<string | undefined> =>
        page.evaluate(() => (window as Messenger).wx?.shared?.link)
      await expect.poll(shared).toMatch(link)
    })
})

test.describe('inside DingTalk on an iPhone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 16_0 like Mac OS X) DingTalk/7.6' })
  test("the title bar shows the page's title", async ({ page }) => {
    await page.goto('/#/home')
    const shown = (): Promise<string | undefined> => page.evaluate(() => (window as Messenger).dd?.title)
    await expect.poll(shown).toBe('Orvane学堂')
  })
})
