/*
 * Runs one scenario over four screens: a secondary request fails once with status 500, the main
 * content must still show, and the reload button must then bring the missing part.
 */
import { expect, test, trouble } from './learner'

for (const { screen, lost, stands, comes } of [
  {
    screen: '/#/workDetails/null/task-summary',
    lost: 'find-people-progress',
    stands: '写一份学习总结',
    comes: '提交作业',
  },
  {
    screen: '/#/class/classBook/class-academy',
    lost: 'class-member/groups',
    stands: '林晓雯',
    comes: '晨光组',
  },
  {
    screen: '/#/apply/teachersDetail?memberId=member-teacher',
    lost: 'lecturer/find-by-member',
    stands: '消防安全入门',
    comes: '周启明',
  },
  { screen: '/#/lottery/0/lottery-spring', lost: 'roll-records', stands: '我的积分', comes: '获得' },
])
  test(`what ${screen} can do without costs nothing else, and comes when it is asked for again`, async ({
    page,
  }) => {
    // Set before the page opens, so that the first request meets it; being limited to one, it lets
    // the reload through.
    await trouble(page, { path: lost, status: 500, times: 1 })
    await page.goto(screen)
    await expect(page.getByText(stands).first()).toBeVisible()
    await expect(page.getByText(comes)).toHaveCount(0)
    await page.getByRole('button', { name: '加载失败 重新加载' }).click()
    await expect(page.getByText(comes).first()).toBeVisible()
  })
