/*
 * Follows a newcomer from the first sign-in to the home page. The learner fixture gives each test
 * a new random account, so the questions of the first day are still open and no test depends on
 * another. The first test goes through personal data, picture, topics and the question about the
 * password, in the order in which the app brings them; the others look at the day's announcement
 * and at the change of a phone number. Where the screen alone would not prove a change, the
 * platform's own record is read.
 */
import { randomInt, randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { expect, hold, lastCode, ownRecord, test as learnerTest, trouble } from './learner'

/** A colleague who signs in for the first time. */
const test = learnerTest.extend({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads here what a fixture needs
  learner: ({}, use) => use(`newcomer+${randomUUID().slice(0, 8)}`),
})

/**
 * Matches the label alone or followed by a space and more text, so a row is found before and after
 * it has a value, while a longer label that begins alike is not.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}( |$)`) })
/**
 * Limited to the frame of the open field, because the form and the topics dialog have buttons of
 * the same name.
 */
const save = (page: Page) => page.locator('.field-frame').getByRole('button', { name: '确定' })

test('the first day: data put right, a picture, topics, and the home page', async ({ page }) => {
  await page.goto('/#/home')
  await expect(page.getByText('您好，许嘉禾')).toBeVisible()

  await row(page, '性别').click()
  await page.getByRole('radio', { name: '男' }).click()
  await save(page).click()
  await expect(row(page, '性别')).toContainText('男')
  // The platform writes the declaration with every change: it must still be there.
  expect((await ownRecord(page)).memberDetail.summary).toBe('每天进步一点点')

  await row(page, '证件号码').click()
  await expect(page.getByText('请先选择证件类型')).toBeVisible()
  await row(page, '证件类型').click()
  await page.getByRole('radio', { name: '身份证' }).click()
  await save(page).click()
  await expect(row(page, '证件类型')).toContainText('身份证')
  await row(page, '证件号码').click()
  await page.getByRole('textbox', { name: '证件号码' }).fill('1234')
  await save(page).click()
  await expect(page.getByText('身份证输入不合法')).toBeVisible()
  // This number ends in the letter X, a valid check character, so the check must not insist on
  // digits alone.
  await page.getByRole('textbox', { name: '证件号码' }).fill('11010519491231002X')
  await save(page).click()
  await expect(row(page, '证件号码')).toContainText('11010519491231002X')

  // The same type, chosen again, keeps the number.
  await row(page, '证件类型').click()
  const identityCard = page.getByRole('radio', { name: '身份证' })
  await expect(identityCard).toBeChecked()
  await identityCard.click()
  await save(page).click()
  await page.locator('.field-frame').getByRole('button', { name: '取消' }).click()
  await expect(row(page, '证件号码')).toContainText('11010519491231002X')

  // The upload is held so that the form can be confirmed while the picture is still on its way:
  // the topics must open without waiting for it, and success is reported after the release.
  const upload = await hold(page, '**/upload-photo')
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '更换头像' }).click()
  const picture = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>')
  await (await chooser).setFiles({ name: 'me.svg', mimeType: 'image/svg+xml', buffer: picture })
  await upload.isAsked
  // The frame must be gone, or the next tap could find two buttons of the same name.
  await expect(save(page)).toHaveCount(0)
  await page.getByRole('button', { name: '确定' }).click()
  const topics = page.getByRole('dialog', { name: '首次登录' })
  await expect(topics.getByRole('button', { name: '换一批' })).toBeVisible()
  upload.release()
  await expect(page.getByText('设置成功')).toBeVisible()
  expect((await ownRecord(page)).memberDetail.headPortraitPath).toMatch(/me\.svg/)

  await topics.getByRole('button', { name: '消防安全', exact: true }).click()
  await topics.getByRole('button', { name: '换一批' }).click()
  await topics.getByRole('button', { name: '公益活动' }).click()
  // The first choice must outlive the change of batch: the request below has to carry both topics,
  // in the order in which they were chosen.
  await expect(page.getByRole('button', { name: '移除消防安全' })).toBeVisible()
  const followed = page.waitForRequest(/member\/topic\?/)
  const rule = await hold(page, /PSW_FORCE_UPDATE/)
  await page.getByRole('button', { name: '确定' }).click()
  expect(new URL((await followed).url()).searchParams.get('topicIds')).toBe('topic-fire,topic-charity')

  // Whoever has gone on by then is asked once they are back, and what opens by itself leaves the question standing.
  await rule.isAsked
  // A new hash moves inside the running app, so the held answer still finds the page that asked
  // for it. A full load would drop it.
  const goOn = () => page.evaluate(() => (location.hash = '#/profile/setting'))
  const settings = page.getByRole('heading', { name: '许嘉禾' })
  await goOn()
  await expect(settings).toBeVisible()
  await rule.arrive()
  const later = page.getByRole('button', { name: '稍后处理' })
  await expect(later).toBeHidden()
  await page.goBack()
  await expect(later).toBeVisible()
  await goOn()
  await expect(settings).toBeVisible()
  await later.click()
  await expect(page.getByText('在个人中心中可以继续修改初始密码')).toBeVisible()
  await page.goto('/#/home')
  // The goto above changes only the hash; this reload starts the app anew, and the topics must not
  // be asked for a second time.
  await page.reload()
  await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  await expect(page.getByText('选择您喜欢的')).toBeHidden()
})

test('the announcement of the day waits for the answer about the password', async ({ page }) => {
  const announced = [{ id: 'announcement-upgrade', title: '今晚系统升级', content: '请提前保存。' }]
  await trouble(page, { path: 'announcement/person-list-all', body: JSON.stringify(announced) })
  await page.goto('/#/home')
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('dialog', { name: '首次登录' }).getByRole('button', { name: '消防安全' }).click()
  const told = page.waitForResponse(/person-list-all/)
  await page.getByRole('button', { name: '确定' }).click()
  const question = page.getByText('您的密码为初始密码')
  await expect(question).toBeVisible()
  // Makes sure that the announcement has arrived while the question is still open. Without this
  // wait, the order of the two would be left to chance.
  await told
  // The phone's back key answers what is seen.
  await page.goBack()
  await expect(question).toBeHidden()
  await expect(page.getByText('今晚系统升级')).toBeVisible()
})

test('a phone number counts only with the code that was sent to it', async ({ page }) => {
  // Eleven digits each: 138 and a random number from 10000000 to 99999999, which makes a clash
  // with an earlier run unlikely.
  const [number, other] = [0, 1].map(() => `138${randomInt(1e7, 1e8)}`) as [string, string]
  await page.goto('/#/home')
  await row(page, '手机号').click()
  const field = page.getByLabel('新手机')
  const code = page.getByLabel('验证码', { exact: true })
  const send = page.getByRole('button', { name: '获取验证码' })
  await field.fill('12345')
  await send.click()
  await expect(page.getByText('手机号码不正确')).toBeVisible()
  await field.fill(number)
  await send.click()
  // Right after sending, the countdown has three digits. After the reload time has passed, so the
  // pattern there takes any number of digits.
  await expect(page.getByRole('button', { name: /^1\d\d秒$/ })).toBeDisabled()
  await expect(code).toBeFocused()
  // Phones drop the page while the learner looks for the code.
  await page.reload()
  await row(page, '手机号').click()
  await expect(field).toHaveValue(number)
  await expect(page.getByRole('button', { name: /^\d+秒$/ })).toBeDisabled()
  await code.fill(await lastCode(page, number))

  // The code belongs to the first number. With another one in the field, saving is refused
  // although a code stands there, and a new code can be requested at once, without waiting for the
  // countdown.
  await field.fill(other)
  await expect(send).toBeEnabled()
  await save(page).click()
  await expect(page.getByText('请重新获取验证码')).toBeVisible()

  // The code is taken, but the change gets lost: the second try needs no other code.
  await field.fill(number)
  await page.route('**/update-person', (route) => route.abort(), { times: 1 })
  await save(page).click()
  await expect(page.getByText('网络连接失败')).toBeVisible()
  await save(page).click()
  await expect(row(page, '手机号')).toContainText(number)
  expect((await ownRecord(page)).phoneNumber).toBe(number)

  // From now on, codes for a new password are sent there.
  await row(page, '手机号').click()
  await expect(page.getByText('请先用当前手机收到的验证码确认是您本人')).toBeVisible()
  await expect(field).toBeHidden()
})
