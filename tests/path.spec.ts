/*
 * Follows learning paths from the list to the last item: which item comes next, what is locked,
 * what opens where, and how a mark arrives that the path hears of late. Items are finished behind
 * the page's back by a command to the backend, so the page learns of it only when it asks for the
 * marks again. To keep the path ignorant for a while, tests replay an old answer or hold a new
 * one, then restore the real one and run the page's clock forward. The rest covers paths that are
 * only links, which count once they have opened, and visitors who arrive with an id and a token in
 * the address.
 */
import type { Page } from '@playwright/test'
import type { SubjectChapterAnswer } from '../src/api/path'
import {
  alter,
  android,
  expect,
  hold,
  isTakenUp,
  received,
  tapUntil,
  test,
  trouble,
  visitorTest,
} from './learner'

/**
 * The ids of the reported paths, in the order of the reports and with repetitions, so a path that
 * was reported twice shows up twice.
 */
const doneLinks = async (page: Page): Promise<unknown[]> =>
  (await received(page, 'course-front/url-progress')).map(({ body }) => body.sectionId)

/** What happens to an item without the learner: a review, marks, a class. */
async function finish(page: Page, account: string, item: string): Promise<void> {
  // The key of an item is the path, the chapter and the place in it: subject-all-year-12-20 is the
  // twentieth lesson of December. The open page isn't told.
  await page.request.post('/demo-backend/commands/finishPathItem', { data: { account, item } })
}

/** The first finished item is one that was handed in, and that nobody has looked at yet. */
async function leaveFirstUnderReview(page: Page): Promise<void> {
  await page.route(/subject\/chapter-progress/, async (route) => {
    // The real answer is fetched and passed on with one change, so everything else in it stays
    // true to the backend.
    const response = await route.fetch()
    // A text pattern replaces its first match only, so of several finished items just the first
    // turns from 2 to 5. Without a finished item the answer stays as it is.
    const body = (await response.text()).replace('"finishStatus":2', '"finishStatus":5')
    await route.fulfill({ response, body })
  })
}

test('a path is followed from its first item to the last, each in its turn', async ({ page, learner }) => {
  await page.goto('/#/study/subject/detail/subject-safety')
  const next = page.getByRole('button', { name: '开始学习' })
  const course = page.getByRole('button', { name: '消防安全入门' })
  // This item is still locked. The tap opens no course but names the item that has to be done
  // before.
  await course.click()
  await expect(page.getByRole('dialog')).toContainText(/请先学完前面的章节\s+先完成：隐患清单/)
  await page.getByRole('button', { name: '确认' }).click()

  const list = page.waitForEvent('popup')
  await next.click()
  await expect(await list).toHaveURL(/phrase-table/)
  // Opening the list was enough to finish it, and the page shows that without being loaded again.
  await expect(page.getByRole('button', { name: /^已完成 隐患清单/ })).toBeVisible()

  await course.click()
  await expect(page).toHaveURL(/course\/detail\/fire-safety/)
  // Finished while the course is open. The return must fetch the marks and move on past all five
  // items at once.
  for (const item of ['1-2', '1-3', '1-4', '1-5', '2-1'])
    await finish(page, learner, `subject-safety-${item}`)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(course).toContainText('已完成')
  await expect(page.getByText('接下来 · 课程')).toBeVisible()

  // The last of the seven items is finished before the tap, so the return from its course finds
  // the whole path done.
  await finish(page, learner, 'subject-safety-2-2')
  await next.click()
  await expect(page).toHaveURL(/course\/detail\/short-2/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('全部学完了')).toBeVisible()
})

test('an exam that comes next is called one, and electives are told from what is required', async ({
  page,
  learner,
}) => {
  // Two items are done, which makes the exam the third one. The button then says so, in place of
  // the usual words.
  for (const item of ['1-1', '1-2']) await finish(page, learner, `subject-service-${item}`)
  await page.goto('/#/study/subject/detail/subject-service')
  await expect(page.getByRole('button', { name: '开始考试' })).toBeVisible()

  // With these two the required part is complete, and what is left is elective.
  for (const item of ['1-3', '2-1']) await finish(page, learner, `subject-service-${item}`)
  await page.reload()
  await expect(page.getByText('必修已学完，还有选修 · 课程')).toBeVisible()

  await leaveFirstUnderReview(page)
  // The altered answer takes effect only when the marks are read anew. Now a required item is
  // waiting, so the text must no longer say that the required part is finished.
  await page.reload()
  await expect(page.getByText('等待批阅，可先学选修 · 课程')).toBeVisible()
})

test('the chapters of a path say whether they are open, and stand so again after the phone has dropped the page', async ({
  page,
}) => {
  await page.goto('/#/study/subject/detail/subject-service')
  // Names match by part of the text unless exact is set, and a single character would be found in
  // many buttons.
  const [first, second] = ['听', '答'].map((name) => page.getByRole('button', { name, exact: true }))
  await expect(second!).toHaveAttribute('aria-expanded', 'false')
  // Each chapter gets one tap, which turns both states round: the first closes and the second
  // opens. The reload must keep both, not just the open one.
  await first!.click()
  await second!.click()
  await page.reload()
  await expect(second!).toHaveAttribute('aria-expanded', 'true')
  await expect(first!).toHaveAttribute('aria-expanded', 'false')
})

test('back from a finished course, the same button doesn’t open it again', async ({ page, learner }) => {
  // With the first item done, the course is what the card offers.
  await finish(page, learner, 'subject-safety-1-1')
  await page.goto('/#/study/subject/detail/subject-safety')
  const card = page.locator('.next-step')
  await expect(card).toContainText('消防安全入门')
  await card.getByRole('button').click()
  await expect(page).toHaveURL(/course\/detail\/fire-safety/)

  await finish(page, learner, 'subject-safety-1-2')
  // Holds back the new marks, so the learner returns to a card that still offers the finished
  // course.
  const marks = await hold(page, /subject\/chapter-progress/)
  await page.getByRole('button', { name: '返回' }).click()
  await marks.isAsked
  // Tapped while the answer is outstanding. The card must not act on the old marks: after the
  // release it offers the next item, and the path is still on the screen.
  await card.getByRole('button').click()
  marks.release()
  await expect(card).toContainText('充电区安全')
  // With the new marks in place the same button works at once.
  await card.getByRole('button').click()
  await expect(page).toHaveURL(/course\/detail\/short-/)
})

test('each kind of item opens in its own place, and keeps its mark', async ({ page, learner }) => {
  await page.goto('/#/study/subject/detail/subject-open-week')
  // Pairs the name of an item with the address that it has to open. The patterns are checked one
  // after the other, always starting from the path.
  const items: [name: string, place: RegExp][] = [
    ['如何写好一封邮件', /course\/detail\/short-14\/6\/true/],
    ['相关班级', /activity\/classes\/list\?from=course&ftwofId=class-lead/],
    ['门店服务直播', /activity\/genseeQN\/live-service/],
    ['写下你这周学到的一件事', /workDetails\/null\/task-one-thing\?memberId=member-learner/],
    ['第一周感受调研', /activity\/research\/detail\/survey-first-week\/subject-open-week/],
    ['讲师评估', /activity\/research\/detail\/survey-lecturers\/subject-open-week/],
  ]
  for (const [name, place] of items) {
    await page.getByRole('listitem').getByRole('button', { name }).click()
    await expect(page).toHaveURL(place)
    // The address pattern itself tells which rows are surveys: the last two.
    const isSurvey = place.source.includes('research')
    // An open survey asks before it is left.
    if (isSurvey) await expect(page.getByRole('button', { name: '交卷' })).toBeVisible()
    await page.goBack()
    // Only a survey asks for a confirmation. Waiting for that button after another kind of item
    // would run into the time limit.
    if (isSurvey) await page.getByRole('button', { name: '确认' }).click()
  }
  // Nobody has finished this item by command: opening it has set the mark.
  await expect(page.getByRole('button', { name: /^已完成 门店服务直播/ })).toBeVisible()

  const exam = page.getByRole('listitem').getByRole('button', { name: '服务细节小测' })
  await exam.click()
  await expect(page).toHaveURL(/exam\/answer-paper\/exam-of-path/)
  await finish(page, learner, 'subject-open-week-1-7')
  // A goto that changes only the part after the hash would not load the app anew. The empty page
  // in between makes sure that it starts from the beginning and reads the new marks.
  await page.goto('about:blank')
  await page.goto('/#/study/subject/detail/subject-open-week')
  // A finished exam opens its result, with the time it was handed in, and not the paper again.
  await exam.click()
  await expect(page.getByText('交卷时间')).toBeVisible()
})

test('whoever comes back from an item finds the same place, and one mark changed', async ({
  page,
  learner,
}) => {
  await page.goto('/#/study/subject/detail/subject-all-year')
  await page.getByRole('button', { name: '12 月', exact: true }).click()
  const lesson = page.getByRole('button', { name: '12 月第 20 讲' })
  await lesson.scrollIntoViewIfNeeded()
  // Measured after the scrolling, so this is the place on the screen that the learner has left.
  const place = await lesson.boundingBox()

  await lesson.click()
  await expect(page).toHaveURL(/course\/detail\/weekly-295/)
  await finish(page, learner, 'subject-all-year-12-20')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(lesson).toContainText('已完成')
  // The whole box is compared, so neither the scroll position nor the height of what lies above
  // may have changed. It is polled because the page may still be settling.
  await expect.poll(() => lesson.boundingBox()).toEqual(place)
})

test('a path that waits for a review shows what has become of it, though nobody taps', async ({
  page,
  learner,
}) => {
  await page.clock.install()
  // All seven items are finished in the backend. Only the altered answer below makes the first
  // look as if it were waiting.
  for (const item of ['1-1', '1-2', '1-3', '1-4', '1-5', '2-1', '2-2'])
    await finish(page, learner, `subject-safety-${item}`)
  await leaveFirstUnderReview(page)
  await page.goto('/#/study/subject/detail/subject-safety')
  await expect(page.getByText('已提交，等待批阅')).toBeVisible()
  // The course is done as well, yet the dialog explains what holds up the path: the item under
  // review.
  await page.getByRole('button', { name: '消防安全入门' }).click()
  await expect(page.getByRole('dialog')).toContainText('等待批阅：隐患清单')
  await page.getByRole('button', { name: '确认' }).click()
  // From here on the page gets the real answer, in which the first item is finished.
  await page.unroute(/subject\/chapter-progress/)
  // No tap and no reload follow, so the page has to ask again within these 25 seconds.
  await page.clock.runFor(25_000)
  await expect(page.getByText('全部学完了')).toBeVisible()
})

test('an exam of which the path hears late shows its mark there, though nobody taps', async ({
  page,
  learner,
}) => {
  // With "later" the path isn't told the results of this learner's exams; "now" lets them through.
  const pathHears = (when: string): Promise<unknown> =>
    page.request.post('/demo-backend/commands/keepExamsBack', { data: { account: learner, when } })
  await page.clock.install()
  for (const item of ['1-1', '1-2']) await finish(page, learner, `subject-service-${item}`)
  // Has to come before the exam is handed in, or the path would hear of it at once.
  await pathHears('later')
  await page.goto('/#/study/subject/detail/subject-service')
  const begin = page.getByRole('button', { name: '开始考试' })
  await begin.click()
  await page.getByRole('button', { name: '交卷' }).click()
  // One locator for two dialogs in turn: the question whether to hand in, then the message that it
  // worked.
  const box = page.getByRole('dialog')
  await box.getByRole('button', { name: '确认' }).click()
  await expect(box).toContainText('交卷成功')
  await box.getByRole('button', { name: '确认' }).click()
  // The exam is handed in, but the path doesn't know yet and still offers it.
  await expect(begin).toBeVisible()

  await pathHears('now')
  await page.clock.runFor(31_000)
  // The exam no longer comes next, so the button has its usual words again, without a reload.
  await expect(page.locator('.next-step').getByRole('button')).toHaveText('继续学习')
})

test('a survey of which the path hears late shows its mark there, too', async ({ page }) => {
  await page.clock.install()
  // The wait is set before the page loads, to catch the first answer with the marks.
  const marks = page.waitForResponse(/subject\/chapter-progress/)
  await page.goto('/#/study/subject/detail/subject-open-week')
  const old = await (await marks).text()
  // Every later question gets the text from before the survey, so the path seems to have heard
  // nothing.
  await page.route(/subject\/chapter-progress/, (route) => route.fulfill({ body: old }))
  const survey = page.getByRole('listitem').getByRole('button', { name: '第一周感受调研' })
  await survey.click()
  for (const answer of ['一般', '门店参观', '工作餐', '还行'])
    await page.getByText(answer, { exact: true }).first().click()
  await page.getByRole('button', { name: '交卷' }).click()
  // Not every question was answered, so the first dialog warns of that and the second reports
  // success. The text tells them apart, since one may still be closing while the other opens.
  for (const said of ['题未答', '您的调研已成功提交']) {
    const box = page.getByRole('dialog').filter({ hasText: said })
    await box.getByRole('button', { name: '确认' }).click()
  }
  await expect(survey).toBeVisible()
  // Until now the old marks were served. The next question that the page asks by itself brings the
  // new ones.
  await page.unroute(/subject\/chapter-progress/)
  await page.clock.runFor(31_000)
  await expect(page.getByRole('button', { name: /^已完成 第一周感受调研/ })).toBeVisible()
})

test('a course that was read to its end is done on its path, though that hears of it late', async ({
  page,
}) => {
  await page.clock.install()
  // Whoever comes by a path is registered first. Not every platform has more than a word for that.
  await page.route(/course-register/, async (route) =>
    route.fulfill({ response: await route.fetch(), body: 'success' }),
  )
  const marks = page.waitForResponse(/subject\/chapter-progress/)
  await page.goto('/#/study/subject/detail/subject-all-year')
  const old = await (await marks).text()
  await page.route(/subject\/chapter-progress/, (route) => route.fulfill({ body: old }))
  const lesson = page.getByRole('listitem').getByRole('button', { name: /^1 月第 1 讲/ })
  await lesson.click()
  const isCounted = page.waitForResponse(/start-progress/)
  await page.getByRole('button', { name: /心肺复苏操作要点 文档/ }).click()
  // The clock moves only after the start is logged. Otherwise the 31 seconds might pass before any
  // reading counts.
  await isCounted
  await page.clock.runFor(31_000)
  const back = page.getByRole('button', { name: '返回' })
  await back.click()
  // The course itself already counts its only lesson as read, while the path still receives the
  // old marks.
  await expect(page.getByText('已学完 1/1 节')).toBeVisible()
  // A tap can come while the screen isn't ready for it, so it is repeated until the lesson on the
  // path can be seen.
  await tapUntil(back, lesson)

  await page.unroute(/subject\/chapter-progress/)
  await page.clock.runFor(31_000)
  await expect(page.getByRole('button', { name: /^已完成 1 月第 1 讲/ })).toBeVisible()
})

test('a link to another path shows that path, and the way back the first one', async ({ page }) => {
  await page.goto('/#/study/subject/detail/subject-service')
  // The bookmark is what tells the two paths apart below: one has it, the other doesn't.
  await page.getByRole('button', { name: '收藏' }).click()
  await expect(page.getByRole('button', { name: '已收藏' })).toBeVisible()
  await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
  await expect(page).toHaveURL(/course\/detail/)

  // Only the hash changes, so the running app has to exchange one path for the other. Nothing of
  // the first may stay behind, neither its heading nor its bookmark.
  await page.goto('/#/study/subject/detail/subject-newcomer')
  await expect(page.getByRole('heading', { name: '新员工三十天' })).toBeVisible()
  // Exact, because "已收藏" contains "收藏" and would match as well.
  await expect(page.getByRole('button', { name: '收藏', exact: true })).toBeVisible()
  // The first step leads to the course that was opened in between, the second to the first path.
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '好服务的一百个细节' })).toBeVisible()
  await expect(page.getByRole('button', { name: '已收藏' })).toBeVisible()
})

test('a path that was opened from another one is found again where it was left', async ({ page }) => {
  // A small window makes the list longer than the screen. Without scrolling there would be no
  // place to come back to.
  await page.setViewportSize({ width: 360, height: 420 })
  await page.goto('/#/study/subject/detail/subject-newcomer')
  await page.getByRole('tab', { name: '简介' }).click()
  await page.getByRole('button', { name: '学习开放周' }).click()
  const homework = page.getByRole('button', { name: '写下你这周学到的一件事' })
  await homework.scrollIntoViewIfNeeded()
  const place = await homework.boundingBox()

  await homework.click()
  await expect(homework).toBeHidden()
  await page.getByRole('button', { name: '返回' }).click()
  // The path was itself opened from another one, and still its scroll position must return
  // exactly.
  await expect.poll(() => homework.boundingBox()).toEqual(place)
})

test('paths of other kinds lead on to where they are studied', async ({ page, context }) => {
  await page.goto('/#/study/subject/index')
  const row = (name: string) => page.getByRole('listitem').getByRole('button', { name })
  await row('店长成长之路').click()
  await expect(page).toHaveURL(/subject\/game\/subject-manager/)
  await page.goBack()
  await row('安全生产月专题页').click()
  await expect(page).toHaveURL(/static-link\/subject-safety-page/)
  await page.goBack()

  const website = page.waitForEvent('popup')
  // Two quick taps must open one tab, not two. The count of pages below, the app and the website,
  // proves it.
  await row('门店服务标准（网页）').dblclick()
  await expect(await website).toHaveURL(/service-standard/)
  await expect(row('门店服务标准（网页）')).toContainText('已完成')
  expect(context.pages()).toHaveLength(2)

  // Another site knows the learner by their session, in whatever way they come.
  await doneLinks(page)
  await page.goto('/#/study/subject/detail/subject-partner')
  // This path stays within the app, in a dialog with a frame, so the session is read from the
  // frame's address.
  const partner = page.getByRole('dialog', { name: '外部专题' }).locator('iframe')
  await expect(partner).toHaveAttribute('src', /retail-college\?session=[\w.-]{8,}/)
  // Opened is done.
  await page.goBack()
  await expect.poll(() => doneLinks(page)).toContain('subject-partner')
  // This path can't be studied on the present device. The message says where to open it, and
  // confirming leads back to the list instead of an empty screen.
  await page.goto('/#/study/subject/detail/subject-finance')
  await expect(page.getByRole('dialog')).toContainText('请在学习平台的电脑版网站打开')
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/subject\/index$/)
})

test.describe('in a messenger, which has no tabs', () => {
  test.use({ userAgent: `${android} MicroMessenger/8.0` })

  test('a path that is only a link is done, too, once it has opened', async ({ page }) => {
    // Set before the app's own scripts run. A null from window.open is what a browser gives that
    // opens no tab, and the app must then use the present one.
    await page.addInitScript(() => (window.open = () => null))
    await page.goto('/#/study/subject/index')
    const row = page.getByRole('listitem').getByRole('button', { name: '门店服务标准（网页）' })
    await row.click()
    await expect(page).toHaveURL(/service-standard/)
    // The website has replaced the app in this tab, so the report must have got out although the
    // page was left.
    await page.goBack()
    await expect(row).toContainText('已完成')
  })
})

// An undefined userAgent leaves the browser's own, which is that of a computer.
for (const { what, userAgent, id } of [
  { what: 'on another site, on a phone', userAgent: android, id: 'subject-partner' },
  { what: 'that is only a link, on a phone', userAgent: android, id: 'subject-standard' },
  { what: 'that is only a link, at a computer', userAgent: undefined, id: 'subject-standard' },
])
  test.describe(`a path ${what}`, () => {
    test.use({ userAgent })

    test('is done once it has opened, and not where the learner would rather not', async ({ page }) => {
      // Without a tap, browsers open no tab.
      await page.addInitScript(() => {
        const { open } = window
        // The first call returns null, as for a blocked tab, and puts the real function back.
        // Later calls in the same document then open normally.
        window.open = () => {
          window.open = open
          return null
        }
      })
      // Cuts the address at the first question mark, so "college?session=1" becomes "college". The
      // other properties of the path stay.
      await alter(page, /subject-info/, (path: { url: string }) => ({
        ...path,
        url: path.url.replace(/\?.*/, ''),
      }))
      await doneLinks(page)
      await page.goto(`/#/study/subject/detail/${id}`)
      // The learner declines, so this visit must not be reported.
      const question = page.getByRole('dialog').filter({ hasText: '是否打开页面？' })
      await question.getByRole('button', { name: '取消' }).click()
      await expect(question).toBeHidden()

      const isTold = page.waitForResponse(/url-progress/)
      await page.goto(`/#/study/subject/detail/${id}`)
      await isTold
      // Exactly one id: it comes from the second visit. A report from the cancelled one would make
      // two.
      expect(await doneLinks(page)).toEqual([id])
    })
  })

test('a path on another site is not done where its learner has gone on before it opened', async ({
  page,
}) => {
  expect(await doneLinks(page)).toEqual([])
  // Holds the script of the screen that shows other sites, so the path is asked for but can't open
  // yet. The pattern leaves room for the changing part of the file's name.
  const late = await hold(page, /gotoEexternalActivity-.*\.js/)
  await page.goto('/#/study/subject/detail/subject-partner')
  await late.isAsked
  await page.goto('/#/home')
  await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  await late.arrive()
  await isTakenUp(page)
  // Checked only after the late script has arrived. Any sooner, the list would be empty in any
  // case.
  expect(await doneLinks(page)).toEqual([])
})

test('among the learner’s own, too, a path that is only a link is done once it has opened', async ({
  page,
}) => {
  const row = page.getByRole('listitem').getByRole('button', { name: '门店服务标准（网页）' })
  // The report is refused this time, though the path itself opens.
  await trouble(page, { path: '/url-progress', status: 503 })
  await page.goto('/#/study/subject/index')
  const refused = page.waitForResponse(/url-progress/)
  await row.click()
  await refused
  // An address that comes while something lies on top is taken for a step back.
  await expect(page.getByText('正在加载中')).toHaveCount(0)
  await page.goto('/#/profile/mysubject')
  // The refused report must not leave a mark in the learner's own list: the progress stays at 0%.
  await expect(row).toContainText('0%')
  await expect(row).not.toContainText('已完成')

  await page.request.delete('/demo-backend/troubles')
  // A second tap reports again, and this time both the mark and the percentage change without a
  // reload.
  await row.click()
  await expect(row).toContainText('已完成')
  await expect(row).toContainText('100%')
})

test('what was read without a network marks the path as soon as it is booked', async ({ context, page }) => {
  await page.clock.install()
  await page.goto('/#/study/subject/detail/subject-all-year')
  const lesson = page.getByRole('button', { name: '1 月第 1 讲' })
  await lesson.click()
  await expect(page).toHaveURL(/course\/detail/)
  const hasBegun = page.waitForResponse(/start-progress/)
  await page.getByRole('listitem').getByRole('button').first().click()
  // The reading has to be logged as begun while there is still a network.
  await hasBegun

  // The booking takes half a second longer once the network is back. Marks that were fetched
  // before it is through would still be the old ones.
  await trouble(page, { path: '/doc-progress', delay: 500 })
  await context.setOffline(true)
  await page.clock.runFor(40_000)
  // The first step closes the document, the second leaves the course. Both happen without a
  // network.
  await page.goBack()
  await page.goBack()
  await expect(lesson).toBeVisible()
  await context.setOffline(false)
  // Nobody taps after the return of the network, so the path must ask for its marks when the
  // booking is done.
  await expect(lesson).toContainText('已完成')
})

visitorTest('a visitor’s page of pictures leads to the paths behind it', async ({ page }) => {
  // For a visitor the id, the code and the token stand before the hash, and the screen after it.
  await page.goto('/?id=subject-safety-page&code=c&outTokenVal=learner#/study/subject/out-detail')
  await expect(page.getByRole('button', { name: '新员工三十天' })).toBeVisible()
})

visitorTest(
  'a visitor from another platform studies the path without the firm around it',
  async ({ page, learner, baseURL }) => {
    await alter(page, /subject\/chapter-progress/, (chapters: SubjectChapterAnswer[]) => {
      // The second item of the first chapter gets an address within this app, to be tapped at the
      // end of the test.
      chapters[0]!.courseChapterSections![1]!.url = `${baseURL}/#/study/course/detail/fire-safety`
      return chapters
    })
    // Its token holds a "+", as theirs may.
    await page.goto(`/?id=subject-service&code=c&outTokenVal=${learner}#/study/subject/out-detail`)
    await expect(page.getByRole('heading', { name: '好服务的一百个细节' })).toBeVisible()
    await expect(page.getByText('发布部门')).toBeVisible()
    await expect(page.getByText('讨论区')).toBeHidden()

    await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
    // The course opens on the screen for visitors, too, and is told to hide its own way back.
    await expect(page).toHaveURL(/course\/outDetail\/0\/customer-talk\/0\?hideBack=true&type=6&isRequired=1/)

    // A link to a page of this very app.
    await page.goBack()
    await page.getByRole('button', { name: '门店服务标准' }).click()
    await expect(page.getByRole('button', { name: '灭火器的使用' })).toBeVisible()
  },
)

// Three kinds of path take different ways through the app, but all must lead back to the sender.
for (const { what, id, name } of [
  { what: 'a path', id: 'subject-service', name: '好服务的一百个细节' },
  { what: 'a path that is only a link', id: 'subject-standard', name: '门店服务标准（网页）' },
  { what: 'a page of pictures', id: 'subject-safety-page', name: '安全生产月专题页' },
])
  visitorTest(
    `from ${what}, a visitor goes back to the page that has sent them`,
    async ({ page, context }) => {
      const link = `/?id=${id}&code=c&outTokenVal=learner#/study/subject/out-detail`
      const back = { name: '返回' }
      await page.goto('/demo-backend')
      const ownTab = context.waitForEvent('page')
      // With noopener the new tab has neither an opener nor a history, so there is nowhere to go
      // back to and no button may be offered. Void drops the result, which the test has no use
      // for.
      await page.evaluate((address) => void window.open(address, '_blank', 'noopener'), link)
      await expect((await ownTab).getByRole('heading', { name })).toBeVisible()
      await expect((await ownTab).getByRole('button', back)).toHaveCount(0)

      // Now the same link replaces the sender's page in its own tab. The history holds that page,
      // so the button appears and leads there.
      await page.evaluate((address) => location.assign(address), link)
      await expect(page.getByRole('heading', { name })).toBeVisible()
      await page.getByRole('button', back).click()
      await expect(page).toHaveURL(/\/demo-backend$/)
    },
  )

visitorTest('a path that is only a link is done for a visitor, too, once it has opened', async ({ page }) => {
  await received(page, 'url-progress')
  await page.goto('/?id=subject-standard&code=c&outTokenVal=learner#/study/subject/out-detail')
  await expect(page.frameLocator('iframe').getByText('送客至门口')).toBeVisible()
  // The list must match in length as well, so a second report for the same opening would fail
  // here.
  await expect
    .poll(async () => (await received(page, 'url-progress')).map(({ body }) => body))
    .toMatchObject([{ sectionId: 'subject-standard', finishStatus: 2 }])
})

test('a visitor from another platform whose session has lapsed is asked to sign in', async ({
  page,
  learner,
}) => {
  await page.goto('/#/study/subject/outDetail/0/subject-service/0')
  await expect(page.getByText('发布部门')).toBeVisible()
  // The session ends in the backend only. The page still looks signed in until its next request is
  // refused.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await page.getByRole('button', { name: '听懂顾客，说清方案' }).click()
  // The learner gets the form to sign in, not an error or a course that stays empty.
  await expect(page.getByLabel('密码')).toBeVisible()
})
