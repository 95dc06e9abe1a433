import type { Browser, Page } from '@playwright/test'
import { classPaths } from '../src/api/class/paths'
import { expect, received, signInPhone, test, trouble } from './learner'

/** The head teacher of the learner's classes, on a phone of their own. */
async function openDesk(browser: Browser, learner: string, path: string): Promise<Page> {
  const phone = await browser.newContext()
  await signInPhone(phone, learner.replace('learner', 'teacher'))
  const desk = await phone.newPage()
  await desk.goto(`/#${path}`)
  return desk
}

/** What the learner's own pages ask of the platform. */
async function post(page: Page, path: string, data: object): Promise<void> {
  const authorization = await page.evaluate(() => localStorage.getItem('save_cookie')!.split('=')[1]!)
  const answer = await page.request.post(`/${path}`, { headers: { authorization }, data })
  expect(answer.ok()).toBe(true)
}

const back = (page: Page): Promise<void> => page.getByRole('button', { name: '返回' }).click()
const sessionOf = (desk: Page, name: string) => desk.getByRole('article').filter({ hasText: name })

test('the code at the door lets the learner in, and the head teacher sees it', async ({
  page,
  learner,
  browser,
}) => {
  await page.goto('/#/home')
  const desk = await openDesk(browser, learner, '/profile/train/sign/class-lead')
  const session = sessionOf(desk, '今日签到')
  await expect(session.getByRole('button', { name: '0 已签到' })).toBeVisible()

  // Without a code there is a way to ask again; the code of another session never stands in its place.
  await trouble(desk, { path: 'sign/time-stamp', status: 500, times: 1 })
  await session.getByRole('button', { name: '出示签到码' }).click()
  const sheet = desk.getByRole('dialog', { name: '今日签到' })
  const renewed = desk.waitForResponse(/time-stamp/)
  await sheet.getByRole('button', { name: '点击重新获取' }).click()
  const { timeStamp } = (await (await renewed).json()) as { timeStamp: string }
  await expect(sheet.getByRole('img', { name: '二维码' })).toBeVisible()

  const firm = 'c0a80001-0000-4000-8000-000000000001'
  const code = `signId=sign-lead-now&timeStamp=${timeStamp}&businessId=class-lead&businessType=8`
  await page.goto(`/#/qrScan?${code}&organization=${firm}`)
  await expect(page.getByText('签到成功')).toBeVisible()
  await expect(sheet.getByText('已签到 1')).toBeVisible()

  await sheet.getByRole('button', { name: '完成' }).click()
  await session.getByRole('button', { name: '1 已签到' }).click()
  await expect(desk.getByRole('tab', { name: '已签到' })).toHaveAttribute('aria-selected', 'true')
  await expect(desk.getByText('林晓雯')).toBeVisible()
})

test('the code renews itself while it is held up', async ({ learner, browser }) => {
  const desk = await openDesk(browser, learner, '/profile/train/sign/class-lead')
  await desk.clock.install()
  await sessionOf(desk, '今日签到').getByRole('button', { name: '出示签到码' }).click()
  const code = desk.getByRole('img', { name: '二维码' })
  const first = await code.getAttribute('src')
  await desk.clock.runFor(66_000)
  await expect(code).not.toHaveAttribute('src', first!)
})

test('a correction leaves alone whoever signs in meanwhile', async ({ learner, browser }) => {
  const desk = await openDesk(
    browser,
    learner,
    '/profile/train/signDetail/sign-lead-now/class-lead?name=今日签到&status=3&classStatus=5',
  )
  const other = await openDesk(
    browser,
    learner,
    '/profile/train/signDetail/sign-lead-now/class-lead?name=今日签到&classStatus=5',
  )
  const mark = async (page: Page, state: string, ...names: string[]): Promise<void> => {
    await page.getByRole('button', { name: '编辑' }).click()
    for (const name of names) await page.getByRole('button', { name }).click()
    await page.getByRole('button', { name: `修改状态 (${names.length})` }).click()
    await page.getByRole('button', { name: state, exact: true }).click()
  }
  await desk.getByRole('button', { name: '编辑' }).click()
  await desk.getByRole('button', { name: '柏伟' }).click()
  await desk.getByRole('button', { name: '曹一诺' }).click()
  await mark(other, '已签到', '柏伟')
  await expect(other.getByText('操作成功')).toBeVisible()

  await desk.getByRole('button', { name: '修改状态 (2)' }).click()
  await desk.getByRole('button', { name: '请假', exact: true }).click()
  await expect(desk.getByText('1人的状态刚刚有变化')).toBeVisible()
  await expect(desk.getByRole('tab', { name: '1 请假' })).toBeVisible()
  await expect(desk.getByRole('tab', { name: '1 已签到' })).toBeVisible()
})

test('a closed class stays as it is', async ({ learner, browser }) => {
  const desk = await openDesk(browser, learner, '/profile/train/sign/class-autumn')
  await desk.getByRole('button', { name: '未签到' }).first().click()
  await expect(desk.getByRole('tab', { name: '全部' })).toBeVisible()
  await expect(desk.getByRole('button', { name: '编辑' })).toHaveCount(0)
})

test('leave is asked for and decided, once', async ({ page, learner, browser }) => {
  await page.goto('/#/home')
  const leave = { signId: 'sign-lead-next', classId: 'class-lead', leaveReson: '下午要盘点。' }
  await post(page, classPaths.askLeaves, leave)

  const desk = await openDesk(browser, learner, '/profile/train/sign/class-lead')
  await sessionOf(desk, '课后签到').getByRole('button', { name: '请假审批 3' }).click()
  await desk.getByRole('button', { name: /林晓雯/ }).click()
  await expect(desk.getByText('下午要盘点。')).toBeVisible()

  await desk.getByRole('radio', { name: '拒绝' }).click()
  await desk.getByRole('button', { name: '拒绝请假' }).click()
  await expect(desk.getByText('请填写拒绝原因')).toBeVisible()
  await desk.getByPlaceholder(/拒绝的原因/).fill('这一节有考核。')

  // Refused by the platform, it says so, and nothing typed is lost.
  await trouble(desk, { path: 'head-teacher/leave', status: 500, times: 1 })
  await desk.getByRole('button', { name: '拒绝请假' }).click()
  await expect(desk.getByText('审批失败，请重试')).toBeVisible()
  await desk.getByRole('radio', { name: '批准' }).click()
  await trouble(desk, { path: 'head-teacher/leave', delay: 1000 })
  await desk.getByRole('button', { name: '批准请假' }).dblclick()
  await expect(desk.getByText('审批成功')).toBeVisible()
  await expect(desk.getByText('已批准')).toBeVisible()

  const sent = (await received(desk, 'head-teacher/leave/')).filter(({ method }) => method === 'PUT')
  // The reason for a refusal doesn't go with what is granted.
  expect(sent.map(({ body }) => [body.leaveStatus, body.refuseContnet])).toEqual([
    ['3', '这一节有考核。'],
    ['2', ''],
  ])
  await back(desk)
  await expect(sessionOf(desk, '课后签到').getByRole('button', { name: '1 请假' })).toBeVisible()
})
