import type { Page } from '@playwright/test'
import { alter, expect, hold, openHome, test } from './learner'

const hour = 3_600_000
const tap = (page: Page, name: string): Promise<void> => page.getByRole('button', { name }).first().click()

// The answer is slow, and the learner has gone back before it comes.
for (const { what, screen, slow, ask } of [
  {
    what: 'a replay',
    screen: () => '/activity/gensee/live-safety',
    slow: /access-record/,
    ask: (page: Page) => tap(page, '第2段回放'),
  },
  {
    what: 'a practice',
    screen: () => '/exam/practice/index',
    slow: /practice.*\/enter/,
    ask: (page: Page) => page.getByText('消防安全模拟练习').click(),
  },
  {
    what: 'a homework of a course',
    screen: () => '/study/course/detail/first-week',
    slow: /course-front\/course-register/,
    ask: async (page: Page) => {
      await tap(page, '第五天 回顾')
      await tap(page, '写一份学习总结')
    },
  },
  {
    what: 'the marks of a paper',
    screen: (learner: string) => `/activity/exam-markpaper/exam-to-mark-${learner}-1`,
    slow: /mark-paper-info/,
    ask: async (page: Page) => {
      for (const at of [0, 1, 2]) await page.getByRole('textbox').nth(at).fill('1')
      await tap(page, '提交')
      await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    },
  },
  {
    what: 'a request for leave',
    screen: () => `/class/askLeave/${Date.now() - 100 * hour}/${Date.now() + hour}?classId=class-lead`,
    slow: /class-sign\/leave/,
    ask: async (page: Page) => {
      await tap(page, '结束时间')
      await tap(page, '下一步')
      await tap(page, '确定')
      await page.getByLabel('请假原因').fill('下午要去新店交接')
      await tap(page, '提交')
      await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    },
  },
  {
    what: 'a subscription, whose password is being checked',
    screen: () => '/expertDetails/expert-colleague-2',
    slow: /accessSecret-validate/,
    ask: async (page: Page) => {
      await tap(page, '订阅（25积分）')
      await page.getByPlaceholder('请输入您的登录密码').fill('learner123')
      await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    },
  },
  {
    what: 'a reminder of a broadcast',
    screen: () => '/activity/gensee/live-leaders',
    slow: /sub\?genseeId/,
    ask: (page: Page) => tap(page, '预约'),
  },
  {
    what: 'the attempts at an exam, whose sheet has yet to load',
    screen: () => '/class/calendar/class-lead',
    slow: /\/popups-.*\.js/,
    ask: (page: Page) => tap(page, '班组安全考试'),
  },
  {
    what: 'the scanner, whose files have yet to load',
    screen: () => '/home',
    slow: /\/scannedRecord-.*\.js/,
    ask: (page: Page) => tap(page, '扫一扫'),
  },
  {
    what: 'a course on another site, whose frame has yet to load',
    screen: () => '/study/course/index',
    slow: /\/showPageOnTop-.*\.js/,
    ask: (page: Page) => tap(page, '合作院校公开课'),
  },
])
  test(`whoever has gone back from ${what} stays where they are`, async ({ page, learner }) => {
    // In this course, everything may be studied at once.
    await alter(page, /course-front\/info\/first-week/, (course) => ({ ...course, learnSequence: 0 }))
    const go = (path: string): Promise<string> => page.evaluate((path) => (location.hash = path), path)
    await openHome(page)
    // A screen whose files are there opens at once.
    await go('/workDetails/null/task-summary')
    await expect(page.getByRole('button', { name: '提交作业' })).toBeVisible()
    await go('/activity/basic/exam/exam-to-mark')
    const behind = page.getByRole('heading', { name: '门店主管竞聘笔试' })
    await expect(behind).toBeVisible()
    await go(screen(learner))
    const answer = await hold(page, slow)
    await ask(page)
    await answer.isAsked
    await page.goBack()
    await expect(page).toHaveURL(/basic\/exam/)
    await expect(behind).toBeVisible()

    const moves: string[] = []
    page.on('framenavigated', (frame) => moves.push(frame.url()))
    await answer.arrive()
    expect(moves).toEqual([])
    await expect(page.getByRole('dialog')).toBeHidden()
  })

// The session lapses with the slow answer.
for (const { what, screen, slow } of [
  { what: '学习账单', screen: '/home/profile', slow: /profile\/studyBill/ },
  { what: '消防安全入门', screen: '/study/course/index', slow: /course-front\/info/ },
])
  test(`whoever has gone back from ${what} finds the screen behind after a sign-in`, async ({
    page,
    learner,
  }) => {
    await openHome(page)
    const go = (path: string): Promise<string> => page.evaluate((path) => (location.hash = path), path)
    await go('/activity/basic/exam/exam-to-mark')
    const behind = page.getByRole('heading', { name: '门店主管竞聘笔试' })
    await expect(behind).toBeVisible()
    await go(screen)
    const answer = await hold(page, slow)
    if (what === '学习账单') await page.getByRole('button', { name: '知识图谱' }).scrollIntoViewIfNeeded()
    await tap(page, what)
    await answer.isAsked
    await page.goBack()
    await expect(behind).toBeVisible()
    await page.request.post('/demo-backend/end-session', { data: { account: learner } })
    answer.release()
    await page.getByLabel('账号').fill(learner)
    await page.getByLabel('密码').fill('learner123')
    await page.getByRole('button', { name: '登录', exact: true }).click()
    await expect(behind).toBeVisible()
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
  })
