/*
 * Follows votes in a class from both sides at once: the teacher in a browser context of their own,
 * which `openDesk` signs in, and the learner in the test's own `page`. What one of them publishes,
 * casts, ends or deletes is then looked for on a screen, often the other's. Failures are laid on
 * single requests shortly before the tap that sends them, mostly by losing the answer to something
 * that did arrive. The page must then find out what became of it, and neither send it twice nor
 * call it failed.
 */
import type { Browser, Locator, Page } from '@playwright/test'
import {
  expect,
  hold,
  keptByPhone,
  readOldCopy,
  received,
  signInPhone,
  tapUntil,
  test,
  trouble,
} from './learner'

/** The head teacher of the learner's class, at the list of its votes. */
async function openDesk(browser: Browser, learner: string): Promise<Page> {
  // A context has cookies and storage of its own, so the teacher's sign-in doesn't push out the
  // learner's. Each call makes another one, as if the teacher had a second phone.
  const desk = await browser.newContext()
  await signInPhone(desk, learner.replace('learner', 'teacher'))
  const page = await desk.newPage()
  await page.goto('/#/profile/train')
  await page.getByRole('listitem').filter({ hasText: '冬季班' }).getByRole('button', { name: '投票' }).click()
  return page
}

/**
 * The first button in the entry opens the vote; those for ending and deleting are looked up by
 * name instead.
 */
const voteOf = (page: Page, name: string): Locator =>
  page.getByRole('listitem').filter({ hasText: name }).getByRole('button').first()
const question = (page: Page, number: number): Locator => page.getByRole('region', { name: `${number}-问题` })
/** The next question may stand in the same box: it has to be gone first. */
async function confirm(page: Page): Promise<void> {
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
}

/** Whatever stands there is good enough. */
async function chooseEnd(page: Page): Promise<void> {
  await page.getByRole('button', { name: /截止日期/ }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
}

test('a teacher asks, a learner votes once over a bad network, and both read the same result', async ({
  page,
  learner,
  browser,
}) => {
  const teacher = await openDesk(browser, learner)
  await teacher.getByRole('button', { name: '发起投票' }).click()
  await teacher.getByLabel(/投票标题/).fill('周五带什么')
  const first = question(teacher, 1)
  await first.getByRole('textbox', { name: '1-问题' }).fill('哪一种水果')
  await first.getByLabel('选项1', { exact: true }).fill('苹果')
  await first.getByLabel('选项2', { exact: true }).fill('橘子')
  await first.getByLabel('选项2', { exact: true }).press('Enter')
  await expect(first.getByLabel('选项3', { exact: true })).toBeFocused()
  await first.getByLabel('选项3', { exact: true }).fill('甜度 <5 & 脆')
  // With the second option gone, the third moves up and becomes option 2, which is why its text is
  // looked for there after the reload. The option added next is the new option 3, and it gets the
  // picture.
  await first.getByRole('button', { name: '删除选项2' }).click()
  await first.getByRole('button', { name: '添加选项' }).click()
  // Not awaited yet: the chooser opens only with the tap below, so waiting here would never end,
  // and listening after the tap could come too late.
  const chooser = teacher.waitForEvent('filechooser')
  await first.getByRole('button', { name: '给选项3添加图片' }).click()
  const upload = await hold(teacher, /upload-photo/)
  const picture = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="90" height="60"/>')
  await (await chooser).setFiles({ name: 'grapes.svg', mimeType: 'image/svg+xml', buffer: picture })
  // It may be all that an option is.
  await teacher.getByRole('button', { name: '发布' }).click()
  // The upload is held, so publishing has to be refused for the moment: the vote would go out
  // without the picture.
  await expect(teacher.getByText('图片还在上传')).toBeVisible()
  upload.release()
  await expect(first.getByRole('img', { name: '图片1' })).toBeVisible()
  await expect(first.getByRole('progressbar')).toHaveCount(0)
  await chooseEnd(teacher)
  // Waits until the chosen end has been written to the phone's storage. A first digit from 1 to 9
  // rules out an end of 0. Reloading sooner could lose what was just chosen.
  await expect.poll(() => keptByPhone(teacher)).toMatch(/"endTime":[1-9]/)

  // Somebody calls, and the phone takes the page away.
  await teacher.reload()
  await expect(first.getByLabel('选项2', { exact: true })).toHaveValue('甜度 <5 & 脆')
  await expect(first.getByRole('img', { name: '图片1' })).toBeVisible()
  // The vote is created and only the answer is lost. The count of 1 below shows that it wasn't
  // published a second time.
  await trouble(teacher, { method: 'POST', path: 'vote/front/app', cut: 'answer', times: 1 })
  await teacher.getByRole('button', { name: '发布' }).click()
  await confirm(teacher)
  await expect(teacher.getByText('投票发布成功')).toBeVisible()
  await expect(teacher.getByText('周五带什么')).toHaveCount(1)

  await page.goto('/#/class/list/class-lead')
  await expect(voteOf(page, '周五带什么')).toContainText('参与人数：0')
  await voteOf(page, '周五带什么').click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('第1个问题,请选择')).toBeVisible()

  // Whoever teaches the class has no vote there, whichever way they come.
  const visit = await teacher.context().newPage()
  // The learner's page stands at the ballot, so its address is the second way in, past the list.
  for (const address of ['/#/class/list/class-lead', page.url()]) {
    await visit.goto(address)
    await expect(visit.getByText('投票由学员参与')).toBeVisible()
    await expect(visit.getByText('周五带什么')).toHaveCount(0)
  }
  await visit.getByRole('button', { name: '返回' }).last().click()
  await expect(visit).toHaveURL(/class\/list/)

  // The third option has a picture and no text. `force` skips Playwright's checks of whether the
  // input can be tapped. The tap on the second option then has to replace this choice.
  await page.getByRole('radio').nth(2).check({ force: true })
  await page.getByText('甜度 <5 & 脆').click()
  // Whoever is enrolled votes, whatever becomes of the list of lecturers.
  await trouble(page, { path: 'lecturer-ids', status: 500 })
  await page.reload()
  await expect(page.getByRole('radio', { name: '甜度' })).toBeChecked()
  await trouble(page, { path: 'vote/submit', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '提交' }).click()
  await confirm(page)
  await expect(page.getByText('提交成功')).toBeVisible()
  // The answer was lost, and yet the ballot was sent once.
  expect(await received(page, 'vote/submit')).toHaveLength(1)

  await voteOf(page, '周五带什么').click()
  const chosen = page.getByRole('listitem').filter({ hasText: '甜度 <5 & 脆' })
  await expect(chosen).toContainText('100%')
  await expect(chosen).toContainText('1票')
  await expect(chosen.getByRole('img', { name: '我的选择' })).toBeVisible()
  await expect(page.getByRole('img', { name: '我的选择' })).toHaveCount(1)

  await voteOf(teacher, '周五带什么').click()
  await expect(teacher.getByText('(1人参与)')).toBeVisible()
  await expect(teacher.getByRole('listitem').filter({ hasText: '甜度 <5 & 脆' })).toContainText('100%')
})

test('who looks at their vote again at once finds what they chose, though the platform reads from an older copy', async ({
  page,
}) => {
  await readOldCopy(page, /vote\/submit/)
  await page.goto('/#/class/list/class-lead')
  await voteOf(page, '结业晚餐').click()
  await page.getByText('火锅').click()
  await page.getByText('排班').click()
  await page.getByRole('button', { name: '提交' }).click()
  await confirm(page)
  await voteOf(page, '结业晚餐').click()
  // And no empty ballot meanwhile.
  await expect(page).toHaveURL(/voteDetail\/\w+/)
  expect(page.url()).toContain('voteDetail/result')
  const chosen = page.getByRole('listitem').filter({ has: page.getByRole('img', { name: '我的选择' }) })
  // Given a list, the check wants exactly these two entries in this order, so a third one marked
  // as chosen would fail it.
  await expect(chosen).toContainText(['火锅', '排班'])
})

test('a vote whose questions haven’t come can’t be cast', async ({ page }) => {
  await trouble(page, { path: 'vote/front/paper', body: '{}', times: 1 })
  await page.goto('/#/class/voteDetail/answer/class-lead?voteId=class-lead-dinner')
  // Waited for first, so that the check for the button isn't made while the page is still loading.
  await expect(page.getByText('暂无内容')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toHaveCount(0)
})

test('what nobody wants any more is ended and deleted after a question, and a refusal leaves it there', async ({
  page,
  learner,
  browser,
}) => {
  const teacher = await openDesk(browser, learner)
  const dinner = teacher.getByRole('listitem').filter({ hasText: '结业晚餐' })
  // The learner opens the vote and chooses before it is ended, so that their ballot is out of date
  // when they submit it.
  await page.goto('/#/class/list/class-lead')
  await voteOf(page, '结业晚餐').click()
  await page.getByText('火锅').click()
  await page.getByText('排班').click()

  await trouble(teacher, { path: 'end-vote', status: 400, times: 1 })
  await trouble(teacher, { path: 'end-vote', cut: 'answer', times: 1 })
  // The first try is refused, and the vote has to go on as before. The second arrives and only its
  // answer is lost, so the vote has to be shown as ended.
  for (const [says, standing] of [
    ['系统繁忙', '进行中'],
    ['投票已结束', '已结束'],
  ] as const) {
    // The button rests until the list has followed.
    await tapUntil(dinner.getByRole('button', { name: '结束投票' }), teacher.getByRole('dialog'))
    await confirm(teacher)
    await expect(teacher.getByRole('dialog')).toBeHidden()
    await expect(teacher.getByText(says)).toBeVisible()
    await expect(dinner).toContainText(standing)
  }

  // Too late, for somebody who was still choosing.
  await page.getByRole('button', { name: '提交' }).click()
  await confirm(page)
  await expect(page.getByText('投票已结束')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await voteOf(page, '结业晚餐').click()
  await expect(page.getByText('由于您未参与该投票活动')).toBeVisible()

  await dinner.getByRole('button', { name: '删除' }).click()
  await teacher.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  // That the button can be tapped again shows that cancelling left the vote in place.
  await dinner.getByRole('button', { name: '删除' }).click()
  await trouble(teacher, { path: 'vote/front/app/', cut: 'answer', times: 1 })
  await confirm(teacher)
  await expect(teacher.getByText('投票已删除')).toBeVisible()
  await expect(dinner).toHaveCount(0)
})

test('a tap on a vote that is being published finds out whether it is', async ({ learner, browser }) => {
  const teacher = await openDesk(browser, learner)
  const reading = teacher.getByRole('listitem').filter({ hasText: '课后读书' })
  await expect(reading).toContainText('发布中')
  // Laid on after the list has shown the old state, so the list doesn't know of the change. The
  // tap has to ask again, and the entry then follows.
  await teacher.route(/exam\/vote\/front/, async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replaceAll('"status":6', '"status":3')
    await route.fulfill({ response, body })
  })
  await voteOf(teacher, '课后读书').click()
  await expect(teacher.getByText('发布中，请稍后重试')).toBeVisible()
  await expect(reading).toContainText('进行中')
})

test('a draft is published once, and stays as it is when learners may vote on it', async ({
  learner,
  browser,
}) => {
  const teacher = await openDesk(browser, learner)
  const other = await openDesk(browser, learner)
  // Both phones open the draft before either publishes it, so the second one works from a state
  // that is out of date by the time it taps.
  for (const page of [teacher, other]) {
    await voteOf(page, '下期主题').click()
    await expect(question(page, 2)).toBeVisible()
  }
  await trouble(teacher, { path: 'vote/front/app', cut: 'answer', times: 1 })
  for (const page of [teacher, other]) {
    await page.getByRole('button', { name: '发布' }).click()
    await confirm(page)
    await expect(page.getByText(page === teacher ? '投票发布成功' : '这个投票已经发布')).toBeVisible()
  }
  // Reading uses the same path, so the savings are picked out by method. The second phone must not
  // have sent one: it would have written over a vote that learners can already answer.
  const puts = (await received(other, 'vote/front/app')).filter(({ method }) => method === 'PUT')
  expect(puts).toHaveLength(0)
})
