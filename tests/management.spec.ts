/*
 * Checks the pages of people with roles: the management page with its panels, a lecturer's
 * introduction and the requirements of a position. Before each test the phone is signed in as the
 * teacher whose account comes from the learner's, with "learner" replaced by "teacher". Several
 * tests let an early request fail or come late and then do something else, so that the last thing
 * chosen has to win.
 */
import { expect, isTakenUp, signInPhone, swipeUp, trouble, visitorTest as test } from './learner'

/** Has every role. */
test.beforeEach(({ context, learner }) => signInPhone(context, learner.replace('learner', 'teacher')))

test('somebody who leads people has a page for it, with a panel for each role', async ({ page, context }) => {
  await page.goto('/#/home/profile')
  await page.getByRole('button', { name: '管理主页' }).click()

  // A panel whose files are lost says so, and comes by itself once the network is back.
  await page.route(/ProfileMyExpert/, (route) => route.abort())
  await page.getByRole('tab', { name: '专家' }).click()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Has to be lifted before the network returns, or the panel's own new try would fail as well.
  // Nobody taps 重新加载: going offline and online again is what brings the panel.
  await page.unroute(/ProfileMyExpert/)
  await context.setOffline(true)
  await expect(page.getByRole('main').getByText('暂无网络')).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByRole('tab', { name: '等待我讨论' })).toBeVisible()

  // The answer to a search that is no longer wanted comes too late.
  await page.getByRole('tab', { name: '主管' }).click()
  await expect(page.getByText('许嘉禾')).toBeVisible()
  // The name stands percent-encoded in the address, 张 as %E5%BC%A0, so the delay and the wait
  // below both look for that form.
  await trouble(page, { path: `name=${encodeURIComponent('张')}`, delay: 1500 })
  const field = page.getByPlaceholder('输入姓名搜索下属')
  await field.fill('张')
  const late = page.waitForResponse(/name=%E5%BC%A0/)
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByRole('button', { name: '清空' }).click()
  await expect(page.getByText('许嘉禾')).toBeVisible()
  // The full list is already right before the late answer arrives. Only the look after this wait
  // shows that the answer was dropped.
  await isTakenUp(page, late)
  await expect(page.getByText('许嘉禾')).toBeVisible()

  // Without their counts, requests can be decided all the same.
  await trouble(page, { path: 'userWorkFlowCount', status: 500 })
  const refusal = page.waitForResponse(/userWorkFlowCount/)
  await page.getByRole('tab', { name: '审批' }).click()
  // The tabs are judged after the failed count has come in completely; before that, a missing
  // number would prove nothing.
  await (await refusal).finished()
  await expect(page.getByText('去审批').first()).toBeVisible()
  // With exact, the name may carry no number, so a count that failed isn't shown as some figure.
  await expect(page.getByRole('tab', { name: '待我审批', exact: true })).toBeVisible()

  // The phone's back key closes the code, and the page stays.
  await page.getByRole('tab', { name: '班务' }).click()
  await page.getByRole('button', { name: '二维码' }).first().click()
  await expect(page.getByRole('dialog', { name: '二维码' }).getByRole('img')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog', { name: '二维码' })).toBeHidden()
  await expect(page.getByRole('heading', { name: '管理主页' })).toBeVisible()
  await page.getByRole('button', { name: '个人主页' }).click()
  await expect(page).toHaveURL(/home\/profile/)
})

test('nobody reads that they have no role while that can’t be asked', async ({ page }) => {
  const questions = ['is-lecturer', 'isExpert', 'member-superior', 'userWorkFlowCount', 'isTeacher']
  // Each question fails just once, so the tap on 重新加载 gets real answers. Until then the page must
  // offer that button and not conclude that there is no role.
  for (const path of questions) await trouble(page, { path, status: 500, times: 1 })
  await page.goto('/#/management')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('tab', { name: '专家' })).toBeVisible()
})

test('a lecturer’s new introduction stands on their card at once', async ({ page, learner }) => {
  await page.goto('/#/profile/lecturer')
  await page.getByRole('button', { name: '编辑简介' }).click()
  const editor = page.getByRole('textbox', { name: '介绍您的经历和擅长的主题' })
  await editor.fill('😀')
  await page.getByRole('button', { name: '完成' }).click()
  await expect(page.getByText('暂不支持输入表情!')).toBeVisible()
  await editor.fill('带过六届店长班。')
  // A session that ends takes no word with it.
  await trouble(page, { path: 'lecturer/remark', status: 401, times: 1 })
  await page.getByRole('button', { name: '完成' }).click()
  await expect(page).toHaveURL(/#\/login/)
  await page.getByLabel('账号').fill(learner.replace('learner', 'teacher'))
  await page.getByLabel('密码').fill('teacher123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  // Signing in leads back to the editor, and the words typed before the session ended must still
  // stand there, ready to be saved without typing again.
  await expect(editor).toHaveText('带过六届店长班。')
  await page.getByRole('button', { name: '完成' }).click()
  await expect(page.getByText('简介已保存')).toBeVisible()
  await page.goto('/#/profile/lecturer')
  await expect(page.getByText('带过六届店长班。')).toBeVisible()
})

test('the position shown is the one chosen last, and leads to what it asks for', async ({ page }) => {
  await page.goto('/#/profile/jobs/job')
  await expect(page.getByRole('heading', { name: '门店顾问' })).toBeVisible()
  await page.getByRole('tab', { name: '岗位晋升' }).click()
  await expect(page.getByText('店长成长之路')).toBeVisible()

  await page.request.post('/demo-backend/troubles', { data: { path: 'position-trainer', delay: 1500 } })
  const late = page.waitForResponse(/position-trainer/)
  await page.getByRole('tab', { name: '内训师' }).click()
  await page.getByRole('tab', { name: '门店店长' }).click()
  // The answer for 内训师 comes after 门店店长 was tapped. The course is tapped only then, so it would be
  // missing if the late answer had replaced the chosen position.
  await isTakenUp(page, late)
  await page.getByRole('button', { name: /现场安全检查三百条/ }).click()
  await expect(page).toHaveURL(/study\/course\/detail\/check-handbook/)
})

test('a pull tells how far one is by now with what the position asks for', async ({ page }) => {
  // The empty answers run out after two, so a reading caused by the pull can bring the real list.
  await trouble(page, { path: 'jobs/course', body: '[]', times: 2 })
  await page.goto('/#/profile/jobs/job')
  await expect(page.getByRole('heading', { name: '学习要求' })).toBeVisible()
  await expect(page.getByRole('listitem')).toHaveCount(0)
  // The negative distance turns the swipe round: the finger goes down, which is a pull.
  await swipeUp(page, page.getByRole('heading', { name: '门店顾问' }), -300)
  await expect(page.getByRole('listitem').first()).toBeVisible()
})
