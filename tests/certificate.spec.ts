import type { Locator, Page } from '@playwright/test'
import { expect, flickerNetwork, hold, received, test, trouble } from './learner'

// Whoever travels finds the days of their papers.
test.use({ timezoneId: 'America/New_York' })

const finish = (page: Page, account: string, id: string): Promise<unknown> =>
  page.request.post('/demo-backend/commands/finish', { data: { account, id, minutes: '0' } })
const open = (page: Page, name: string): Promise<void> =>
  page.getByRole('listitem').filter({ hasText: name }).getByRole('button').click()
const certificate = (page: Page): Locator => page.locator('#eCertView')

test('who finishes a course finds its certificate, with their name and the day of the paper', async ({
  page,
  learner,
}) => {
  await finish(page, learner, 'short-2')
  // Of what kind it is, the list couldn't learn.
  await trouble(page, { path: 'profile/getCerts', status: 500, times: 1 })
  await page.goto('/#/profile/mycert')
  await open(page, 'AED 的位置与使用')

  const today = new Intl.DateTimeFormat('zh-CN', { timeZone: 'Asia/Shanghai', dateStyle: 'long' })
  const [year, month, day] = today.format().match(/\d+/g)!
  const written = `${year} 年 ${month!.padStart(2, '0')} 月 ${day!.padStart(2, '0')} 日`
  await expect(certificate(page)).toContainText('林晓雯')
  await expect(certificate(page)).toContainText(written)
  // It has slid in.
  await expect(certificate(page)).toBeInViewport({ ratio: 1 })
  // A long press finds no picture: sent on, it would have no name on it.
  const { x, y, width, height } = (await certificate(page).boundingBox())!
  const pressed = ([x, y]: number[]): string => document.elementFromPoint(x!, y!)!.tagName
  expect(await page.evaluate(pressed, [x + width / 2, y + height / 2])).toBe('DIV')
  await page.goBack()
  await expect(certificate(page)).toBeHidden()
  await expect(page.getByRole('tab', { name: '全部' })).toBeVisible()
})

test('the details of one certificate never land on another one', async ({ page, learner }) => {
  await finish(page, learner, 'short-2')
  await finish(page, learner, 'short-5')
  const late = await hold(page, '**/subjectDetail/cert-short-2')
  await page.goto('/#/profile/mycert')
  await open(page, 'AED 的位置与使用')
  await page.getByRole('button', { name: '关闭证书' }).click()
  await open(page, '橱窗陈列的三个层次')
  await expect(certificate(page)).toContainText('《橱窗陈列的三个层次》')
  await late.arrive()
  await expect(certificate(page)).toContainText('《橱窗陈列的三个层次》')
})

test('every word stays on its line, however long names are and however narrow the phone is', async ({
  page,
  learner,
}) => {
  await finish(page, learner, 'short-2')
  await finish(page, learner, 'short-5')
  const details = {
    issueTime: Date.UTC(2026, 2, 7, 16, 30),
    fullName: 'Maximiliane Alexandrina Konstantinopolis',
    courseName: '面向全国门店店长与储备干部的零售数字化运营与团队管理能力提升综合课程第二期进阶班',
    organizationName: '人力资源部',
    num: 'A1',
  }
  await trouble(page, { path: 'cert-short-2', status: 200, body: JSON.stringify(details) })
  await page.goto('/#/profile/mycert')
  /** How high the name is, and where the last words stand, in parts of the picture. */
  const measure = async (course: string, fullName: string): Promise<{ name: number; end: number }> => {
    await open(page, course)
    const end = certificate(page).getByText('永久').first()
    await expect(end).toBeInViewport()
    const name = await certificate(page).getByText(fullName).first().boundingBox()
    const [words, picture] = [await end.boundingBox(), await certificate(page).boundingBox()]
    await page.getByRole('button', { name: '关闭证书' }).click()
    await expect(certificate(page)).toBeHidden()
    return { name: name!.height / picture!.height, end: (words!.y - picture!.y) / picture!.height }
  }
  const usual = await measure('橱窗陈列的三个层次', '林晓雯')
  await page.setViewportSize({ width: 320, height: 568 })
  const long = await measure('AED 的位置与使用', details.fullName)
  expect(long.end).toBeCloseTo(usual.end, 2)
  expect(long.name).toBeLessThanOrEqual(usual.name)
})

test('a certificate that is a finished picture opens with it, not before it', async ({ page, learner }) => {
  const name = '第一次带团队（秋季班）'
  await finish(page, learner, 'class-autumn')
  await trouble(page, { path: 'app/certificates', holds: true, times: 1 })
  await page.goto('/#/profile/mycert')
  await open(page, name)
  await expect.poll(() => received(page, 'app/certificates')).toHaveLength(1)
  const sheet = page.getByRole('dialog', { name, exact: true })
  await expect(sheet).toBeHidden()
  await flickerNetwork(page)
  await expect(sheet.getByRole('img')).toBeVisible()
  expect(await sheet.getByRole('img').evaluate((image: HTMLImageElement) => image.complete)).toBe(true)
})

test('a certificate whose picture is missing says so at once', async ({ page, learner }) => {
  await finish(page, learner, 'short-2')
  await trouble(page, { path: 'app/certificates', status: 404 })
  await page.goto('/#/profile/mycert')
  await open(page, 'AED 的位置与使用')
  await expect(page.getByText('证书暂时打不开，请稍后再试')).toBeVisible()
  await expect(certificate(page)).toBeHidden()
})
