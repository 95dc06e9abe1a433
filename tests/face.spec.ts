/*
 * Drives the sign-in by face on pages that are opened with an android or ios phone parameter. The
 * first test takes one learner through registering, signing in and deleting, and each stage relies
 * on the state that the one before has left. The two visitor tests cover refusals: a face that
 * nobody has registered, and a platform name that is not found.
 */
import type { Page } from '@playwright/test'
import { expect, expectSessionOf, signOut, test, trouble, visitorTest } from './learner'

const face = (page: Page) => page.getByRole('button', { name: '点击人脸识别' })

async function confirmPassword(page: Page, password: string): Promise<void> {
  await page.getByRole('dialog').getByPlaceholder('请输入密码').fill(password)
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
}

test('a face is registered, signs in, and is deleted', async ({ page, learner }) => {
  await page.goto('/?phone=android#/profile/setting')
  await page.getByRole('button', { name: '人脸识别设置' }).click()
  await trouble(page, { path: 'addOrUpdate-face', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '开始采集人脸ID' }).click()
  // A given password may be of digits alone: the platform says whether it is right.
  await confirmPassword(page, '20261224')
  await expect(page.getByText('登录密码输入错误')).toBeVisible()
  // No button is tapped between the two passwords, so the refusal must leave the dialog ready for
  // another try.
  await confirmPassword(page, 'learner123')
  await expect(page.getByText('人脸ID已采集')).toBeVisible()

  await signOut(page)
  await expect(page).toHaveURL(/#\/login/)
  await page.goto('/?phone=android#/home')
  await page.getByRole('button', { name: /消防安全入门/ }).click()
  await page.getByRole('button', { name: '人脸' }).click()
  await face(page).click()
  await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
  // Back leads to where they have looked around, and not to the course again.
  for (const _ of [1, 2]) {
    // Each step is checked by itself: one check after both would miss a course screen in between.
    await page.goBack()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  }
  await expectSessionOf(page, '林晓雯')

  // Who is signed out from elsewhere comes back by face, too.
  await page.goto('/?phone=android#/profile/setting')
  // The session ends on the backend and not in the page. The tap that follows must lead through a
  // confirmation to the face button, and then on to the screen it was meant for.
  await page.request.post('/demo-backend/end-session', { data: { account: learner, errorCode: 90901 } })
  await page.getByRole('button', { name: '人脸识别设置' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await face(page).click()
  await expect(page).toHaveURL(/#\/recognitionSetting/)
  await page.getByRole('button', { name: '删除人脸ID' }).click()
  await confirmPassword(page, 'learner123')
  await trouble(page, { path: 'empty-face', cut: 'answer', times: 1 })
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(page.getByRole('button', { name: '开始采集人脸ID' })).toBeVisible()
})

visitorTest(
  'a face that nobody has registered is refused, and the third time leads to the login page',
  async ({ page }) => {
    // An init script runs before the page's own scripts, so the entries are there when the app
    // starts.
    await page.addInitScript(() => {
      localStorage.setItem('guided', '1')
      sessionStorage.setItem('prestart', 'true')
    })
    await page.goto('/?phone=ios#/recognition')
    for (let refusals = 0; refusals < 3; refusals++) {
      // The message of the round before must be gone first; otherwise it would satisfy the check
      // below without a new refusal.
      await expect(page.getByText('验证失败，请核对后重试')).toBeHidden()
      await face(page).click()
      await expect(page.getByText('验证失败，请核对后重试')).toBeVisible()
    }
    await expect(page).toHaveURL(/#\/login$/)
    expect(await page.evaluate(() => localStorage.getItem('recognition_companyName'))).toBeNull()
  },
)

visitorTest(
  'where firms share the app, the phone asks for the platform, three times at most',
  async ({ page }) => {
    await page.addInitScript(() => {
      localStorage.setItem('guided', '1')
      sessionStorage.setItem('prestart', 'true')
      // The getter gives an empty string and the setter drops what is assigned, so no script can
      // fill in the id later. Without a setter, an assignment in strict code would throw.
      Object.defineProperty(window, 'companyId', { get: () => '', set: () => undefined })
    })
    await page.goto('/?phone=android#/recognition')
    const confirm = page.getByRole('button', { name: '确定', exact: true })
    const cancel = page.getByRole('dialog').getByRole('button', { name: '取消' })
    // Blanks alone bring the request for a name and use up no try: the limit is reached with the
    // third "Nobody" after them.
    await page.getByLabel('平台名称').fill('  ')
    await confirm.click()
    await expect(page.getByText('请输入平台名称')).toBeVisible()

    await page.getByLabel('平台名称').fill('Nobody')
    for (const text of ['未找到对应平台', '未找到对应平台', '您输入次数已达到3次']) {
      await confirm.click()
      await expect(page.getByRole('dialog')).toContainText(text)
      await cancel.click()
      await expect(page.getByRole('dialog')).toBeHidden()
    }

    await page.reload()
    await page.getByLabel('平台名称').fill('Orvane')
    await confirm.click()
    await expect(face(page)).toBeVisible()
  },
)
