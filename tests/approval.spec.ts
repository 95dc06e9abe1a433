/*
 * Plays requests for courses through the hands of learner, teacher and approver, each signed in to
 * a browser context of their own. Requests are put straight into the demo backend; decisions and
 * withdrawals go through the screens. The tests then look at what the others see, often while an
 * answer is late, lost or out of date. Lists and details are checked in turn, because a decision
 * on one page must show on the other.
 */
import type { Browser, Page } from '@playwright/test'
import { expect, hold, isTakenUp, readOldCopy, received, signInPhone, test, trouble } from './learner'

/**
 * Makes a request in the learner's name without walking through the course screens.
 */
async function ask(page: Page, account: string, courseId: string): Promise<void> {
  await page.request.post('/demo-backend/commands/requestCourse', { data: { account, courseId } })
}

/**
 * A context of its own has its own storage and sign-in, so several people can act side by side in
 * one test.
 */
async function openDesk(browser: Browser, account: string): Promise<Page> {
  const desk = await browser.newContext()
  await signInPhone(desk, account)
  const page = await desk.newPage()
  await page.goto('/#/profile/myApproval')
  return page
}

/**
 * A locator looks anew each time it is used, so one made here stays good after the list is read
 * again.
 */
const rowOf = (page: Page, course: string) => page.getByRole('listitem').filter({ hasText: course })
const back = (page: Page): Promise<void> => page.getByRole('button', { name: '返回' }).click()

test('a request goes through everybody’s hands, and all of them see how it stands', async ({
  page,
  learner,
  browser,
}) => {
  await ask(page, learner, 'first-week')
  await ask(page, learner, 'customer-talk')
  await ask(page, learner, 'check-handbook')
  // The accounts of one test differ only in the word for the role.
  const teacher = await openDesk(browser, learner.replace('learner', 'teacher'))

  // One is refused, with a reason.
  await rowOf(teacher, '新员工入职第一周').getByRole('button').click()
  await teacher.getByRole('radio', { name: '拒绝' }).click()
  await teacher.getByPlaceholder(/说明理由/).fill('下个月开班，到时再来。')
  await teacher.getByRole('button', { name: '拒绝申请' }).click()
  await expect(teacher.getByText('提交成功')).toBeVisible()
  // Once decided, there is nothing left to choose.
  await expect(teacher.getByRole('radio')).toHaveCount(0)
  await back(teacher)
  // Two requests wait there from the start, as the last test shows too: with three new ones and
  // one refused, 4 are left.
  await expect(teacher.getByRole('tab', { name: '待我审批 (4)' })).toBeVisible()
  await expect(rowOf(teacher, '新员工入职第一周')).toHaveCount(0)

  // One is passed on, and passes.
  const passed = rowOf(teacher, '听懂顾客').filter({ hasText: '林晓雯' })
  await passed.getByRole('button').click()
  await teacher.getByRole('button', { name: '同意申请' }).click()
  await expect(teacher.getByText('提交成功')).toBeVisible()
  // Opened only after the teacher has agreed, since that is what brings the request to the
  // approver.
  const approver = await openDesk(browser, learner.replace('learner', 'approver'))
  await rowOf(approver, '林晓雯').getByRole('button').click()
  await approver.getByRole('button', { name: '同意申请' }).click()
  await expect(approver.locator('.stamp')).toHaveText('已通过')

  await back(teacher)
  const withdrawn = rowOf(teacher, '现场安全检查')
  // The row must be on the teacher's screen before the learner withdraws the request.
  await expect(withdrawn).toBeVisible()
  // Holds back the teacher's next reading of the list, so that the outdated row stays there to be
  // tapped.
  const news = await hold(teacher, /approval\/list/)

  // The learner sees both, and takes the third one back.
  await page.goto('/#/profile/myApproval')
  await page.getByRole('tab', { name: '我发起的 (3)' }).click()
  await expect(rowOf(page, '听懂顾客')).toContainText('已通过')
  await rowOf(page, '新员工入职第一周').getByRole('button').click()
  await expect(page.getByText('下个月开班，到时再来。')).toBeVisible()
  await back(page)
  const third = rowOf(page, '现场安全检查')
  await third.getByRole('button').click()
  await page.getByRole('button', { name: '撤销申请' }).click()
  // Cancelling must change nothing: the button is there for a second try.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await page.getByRole('button', { name: '撤销申请' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.locator('.stamp')).toHaveText('已撤销')
  await back(page)
  await expect(third).toContainText('已撤销')

  // Whoever still has it in their list learns that it no longer waits.
  await withdrawn.getByRole('button').click()
  await expect(teacher.getByText('不再需要您审批')).toBeVisible()
  // Now the new list may arrive, and the row goes.
  news.release()
  await expect(withdrawn).toHaveCount(0)
})

test('a request can be read though nobody knows yet whether it waits, and lists are read again', async ({
  page,
  learner,
  browser,
}) => {
  const teacher = await openDesk(browser, learner.replace('learner', 'teacher'))
  // One failure is got over without a tap, as the steps further down show; two leave the button to
  // load again. The request itself can be read meanwhile.
  await trouble(teacher, { path: 'ifExistTask', status: 500, times: 2 })
  await rowOf(teacher, '消防安全入门').getByRole('button').click()
  await expect(teacher.getByText('消防安全入门')).toBeVisible()
  await teacher.getByRole('button', { name: '重新加载' }).click()
  await expect(teacher.getByRole('button', { name: '同意申请' })).toBeVisible()

  // Asked while the teacher is on the detail page: only a list that is read again on the way back
  // can show it.
  await ask(page, learner, 'first-week')
  await back(teacher)
  await expect(rowOf(teacher, '新员工入职第一周')).toBeVisible()

  // The list of all that waits leads there, too.
  await trouble(teacher, { path: 'ifExistTask', status: 500, times: 1 })
  await teacher.goto('/#/agency')
  await teacher.getByRole('tab', { name: '审批', exact: true }).click()
  await rowOf(teacher, '消防安全入门').getByRole('button').click()
  await expect(teacher.getByRole('button', { name: '同意申请' })).toBeVisible()

  // So does the notice about it.
  await teacher.goto('/#/notice')
  await teacher
    .getByRole('button', { name: /课程报名需要你审批/ })
    .first()
    .click()
  // Set after the notice is open, so that the failure meets the detail page's question.
  await trouble(teacher, { path: 'ifExistTask', status: 500, times: 1 })
  await teacher.getByRole('button', { name: '进入详情' }).click()
  await expect(teacher.getByRole('button', { name: '同意申请' })).toBeVisible()
})

test('nobody decides on a request that is not the one shown, and nobody twice', async ({
  page,
  learner,
  browser,
}) => {
  await ask(page, learner, 'first-week')
  const teacher = await openDesk(browser, learner.replace('learner', 'teacher'))

  // The first request's answer comes two seconds late, when another request is already open.
  await trouble(teacher, { path: 'desc/process-1', delay: 2000, times: 1 })
  const late = teacher.waitForResponse(/desc\/process-1/)
  await rowOf(teacher, '消防安全入门').getByRole('button').click()
  // Makes sure that the first detail page was really entered before it is left.
  await expect(teacher).toHaveURL(/detail\/process-1/)
  await back(teacher)
  await rowOf(teacher, '新员工入职第一周').getByRole('button').click()
  // The late answer has come in by now; it must not take the place of the request being shown.
  await isTakenUp(teacher, late)
  await expect(teacher.getByText('新员工入职第一周')).toBeVisible()

  // The next step is theirs, too: a hasty tap must not decide that one.
  await trouble(teacher, { path: 'ifExistTask', body: 'true' })
  // Keeps the first word on its way while the second tap lands.
  await trouble(teacher, { path: 'approval/operate', delay: 1000 })
  const sent: string[] = []
  teacher.on('request', (request) => request.url().includes('operate') && sent.push(request.url()))
  await teacher.getByRole('button', { name: '同意申请' }).dblclick()
  await expect(teacher.getByText('提交成功')).toBeVisible()
  await expect(teacher.getByRole('button', { name: '同意申请' })).toHaveCount(0)
  // Two taps, one decision: a second one would have decided the next step as well.
  expect(sent).toHaveLength(1)

  await back(teacher)
  // Without its description nobody can see what they would decide on. The button must stay away,
  // though the backend still says that the request waits.
  await trouble(teacher, { path: 'approval/desc', status: 500 })
  await rowOf(teacher, '消防安全入门').getByRole('button').click()
  await expect(teacher.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(teacher.getByRole('button', { name: '同意申请' })).toHaveCount(0)
})

test('a word counts once: its answer may be lost, and others may be faster', async ({
  page,
  learner,
  browser,
}) => {
  await ask(page, learner, 'first-week')
  await ask(page, learner, 'check-handbook')
  const teacher = await openDesk(browser, learner.replace('learner', 'teacher'))
  const agree = teacher.getByRole('button', { name: '同意申请' })

  // What was begun is there again, with its verdict.
  await rowOf(teacher, '新员工入职第一周').getByRole('button').click()
  await teacher.getByRole('radio', { name: '拒绝' }).click()
  await teacher.getByPlaceholder(/说明理由/).fill('名额已满')
  // The reason must survive a reload, and so must the verdict: the button below still refuses.
  await teacher.reload()
  await expect(teacher.getByPlaceholder(/说明理由/)).toHaveValue('名额已满')
  // The decision arrives, but its answer is lost on the way back.
  await trouble(teacher, { path: 'approval/operate', cut: 'answer', times: 1 })
  await teacher.getByRole('button', { name: '拒绝申请' }).click()
  await expect(teacher.getByText('提交成功')).toBeVisible()
  await expect(teacher.locator('.stamp')).toHaveText('已拒绝')
  // The page reports success, yet the backend has had the decision only once.
  expect(await received(teacher, 'approval/operate')).toHaveLength(1)
  await back(teacher)

  await rowOf(teacher, '现场安全检查').getByRole('button').click()
  // The teacher's page must offer the decision before the learner withdraws the request, so that
  // the tap below comes too late.
  await expect(agree).toBeVisible()
  await page.goto('/#/profile/myApproval')
  await page.getByRole('tab', { name: '我发起的 (2)' }).click()
  await rowOf(page, '现场安全检查').getByRole('button').click()
  await page.getByRole('button', { name: '撤销申请' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.locator('.stamp')).toHaveText('已撤销')
  await agree.click()
  await expect(teacher.getByText('申请进度已更新')).toBeVisible()
  // The page takes over how the request really stands, and no longer offers a decision.
  await expect(teacher.locator('.stamp')).toHaveText('已撤销')
  await expect(agree).toBeHidden()
  await back(teacher)
  // Waits for the list to be there; an empty one would pass the next check at once.
  await expect(rowOf(teacher, '消防安全入门')).toBeVisible()
  await expect(rowOf(teacher, '现场安全检查')).toHaveCount(0)
})

test('who learns that a request no longer waits goes on where they are in the list', async ({
  page,
  learner,
  browser,
}) => {
  // Enough rows that the one looked for, the twenty-third, lies far down the list.
  for (let at = 0; at < 25; at += 1) await ask(page, learner, 'first-week')
  const teacher = await openDesk(browser, learner.replace('learner', 'teacher'))
  // Whichever request is opened, the backend says that it no longer waits for the teacher.
  await trouble(teacher, { path: 'ifExistTask', body: 'false' })
  const row = teacher.getByRole('listitem').nth(22)
  for (const { screen, tab, list } of [
    { screen: '/#/profile/myApproval', tab: /待我审批/, list: /approval\/list/ },
    { screen: '/#/agency', tab: /^审批$/, list: /student-approved-record/ },
  ]) {
    await teacher.goto(screen)
    await teacher.getByRole('tab', { name: tab }).click()
    // Scrolling to the last row brings more rows, so this goes on until the wanted one exists.
    await expect(async () => {
      await teacher.getByRole('listitem').last().scrollIntoViewIfNeeded()
      await expect(row).toBeVisible({ timeout: 300 })
    }).toPass()
    await row.scrollIntoViewIfNeeded()
    // The wait begins before the tap, which leads to the list being read again.
    const again = teacher.waitForResponse(list)
    await row.getByRole('button').click()
    await expect(teacher.getByText('不再需要您审批')).toBeVisible()
    await isTakenUp(teacher, again)
    // Reading the list again must not throw the reader back to its top.
    await expect(row).toBeInViewport()
  }
})

test('what was decided waits no longer, though the platform reads from an older copy', async ({
  page,
  learner,
  browser,
}) => {
  await ask(page, learner, 'first-week')
  const teacher = await openDesk(browser, learner.replace('learner', 'teacher'))
  // After the decision, what is read comes from a copy that doesn't know of it yet.
  await readOldCopy(teacher, /approval\/operate/)
  await teacher.reload()
  const counted = teacher.getByRole('tab', { name: /待我审批/ })
  // The two that wait from the start, and the one just asked.
  await expect(counted).toContainText('(3)')
  await rowOf(teacher, '新员工入职第一周').getByRole('button').click()
  await teacher.getByRole('radio', { name: '拒绝' }).click()
  await teacher.getByRole('button', { name: '拒绝申请' }).click()
  await expect(teacher.locator('.stamp')).toHaveText('已拒绝')
  await back(teacher)
  // The old copy would still say 3; the page has to leave out what was decided here.
  await expect(counted).toContainText('(2)')
  await expect(rowOf(teacher, '新员工入职第一周')).toHaveCount(0)
})
