/*
 * Changes a learner's own record through the app's screens: phone number, password, e-mail
 * address, declaration, position, department, account and picture. The screens are compared with
 * the record that the backend holds, because a message of success alone proves little. Answers are
 * cut off, refused or held back to see that a change is made once and that no change undoes
 * another. A learner with a random phone number runs in each test, so that changed numbers and
 * passwords don't meet those of another test.
 */
import { randomInt } from 'node:crypto'
import type { Page } from '@playwright/test'
import {
  alter,
  expect,
  hold,
  lastCode,
  ownRecord,
  received,
  signInPhone,
  test as learnerTest,
  trouble,
} from './learner'

/** A colleague who can be reached by SMS: the phone number is the account. */
const test = learnerTest.extend({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads here what a fixture needs
  learner: ({}, use) => use(`139${randomInt(1e7, 1e8)}`),
})

const phonePage = '/#/profile/center/me/phoneValidate'
const passwordPage = '/#/profile/setting/modifyPwd/1'

/**
 * The name must stand at the start and be followed by a space or the end. So a row is found
 * whatever value it shows, but not by another name that merely begins alike.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}( |$)`) })
async function givePassword(page: Page): Promise<void> {
  await page.getByPlaceholder('请输入密码').fill('learner123')
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
}
/**
 * Limited to the sheet with the field, as a dialog or the page may have a button of the same name.
 */
const save = (page: Page) => page.locator('.field-frame').getByRole('button', { name: '确定' })

test('a new phone number takes a code from the old one', async ({ page, learner }) => {
  // The upper bound is left out, so the random part runs from 10000000 to 99999999: eight digits
  // every time, eleven with the prefix. The prefix differs from the learner's, so it can't be the
  // present number by chance.
  const number = `137${randomInt(1e7, 1e8)}`
  await page.goto(phonePage)
  const next = page.getByLabel('新手机')
  const [currentCode, nextCode] = [page.locator('[name=code]'), page.locator('[name=nextCode]')]
  const send = page.getByRole('button', { name: '获取验证码' })
  await expect(next).toBeDisabled()

  // Two fields can offer a code under the same name, hence first(). The plain clicks further down
  // need a single match, so by then this button must have changed its label.
  await send.first().click()
  await expect(page.getByText(/^验证码已发送至/)).toBeVisible()
  // Filling in the code is enough to have it checked; no button is tapped. A wrong one leaves the
  // field for the new number locked.
  await currentCode.fill('0000')
  await expect(page.getByText('验证失败，请核对后重试')).toBeVisible()
  await expect(next).toBeDisabled()
  await currentCode.fill(await lastCode(page, learner))
  await expect(next).toBeEnabled()

  // Ten digits, one too few. The number is refused and the button stays ready for the next
  // attempt.
  await next.fill('1371234567')
  await send.click()
  await expect(page.getByText('手机号格式错误').first()).toBeVisible()
  await next.fill(number)
  await send.click()
  // A countdown replaces the label, with three digits and a leading 1, so it is caught between 199
  // and 100 seconds.
  await expect(page.getByRole('button', { name: /^\(1\d\ds\)$/ })).toBeDisabled()
  // This code went to the new number, not to the learner's old one.
  await nextCode.fill(await lastCode(page, number))
  // A code counts only once: where its answer is lost, there is no second try.
  await trouble(page, { path: 'update-member-info', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  // The answer was lost on the way, so the backend's record is what shows that the change was
  // made.
  expect((await ownRecord(page)).phoneNumber).toBe(number)
})

test('a WeChat account is bound and let go once, though the answers get lost', async ({ page }) => {
  await page.goto('/?phone=android#/profile/center/own')
  // Locators look anew at each use, so these two serve both before and after the binding.
  const [bind, letGo] = ['去绑定', '解除绑定'].map((name) => page.getByRole('button', { name }))
  await trouble(page, { path: 'app-weChat-binding', cut: 'answer', times: 1 })
  await bind!.click()
  await expect(letGo!).toBeVisible()

  await trouble(page, { path: 'weChat-untying', cut: 'answer', times: 1 })
  await letGo!.click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(bind!).toBeVisible()
  // The text is common to both requests, app-weChat-binding and weChat-untying. Two in all means
  // that neither was sent again after its answer was lost.
  expect(await received(page, 'eChat-')).toHaveLength(2)
})

test('while nobody knows the present number, none can be set', async ({ page }) => {
  // Two failures: the phone page uses up the first and the password page the second. The tap on
  // the retry button is the third request and gets through.
  await trouble(page, { path: 'edit-aes-detail', status: 500, errorCode: 3, times: 2 })
  await page.goto(phonePage)
  const retry = page.getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  await expect(page.getByRole('textbox')).toHaveCount(0)
  await page.goto(passwordPage)
  await expect(retry).toBeVisible()
  // A failed answer must not pass for a learner without a number, who would be offered to add one.
  await expect(page.getByRole('button', { name: '去添加手机号' })).toBeHidden()
  await retry.click()
  await expect(page.getByLabel('新密码')).toBeVisible()
})

test('a new password ends every session', async ({ page, browser, learner, baseURL }) => {
  // A context has cookies and storage of its own, so this is a second session of the same learner.
  const other = await browser.newContext({ baseURL })
  await signInPhone(other, learner)
  const otherPage = await other.newPage()
  await otherPage.goto('/#/profile/center/me')
  // Shows that the other session was valid before the password changed. Otherwise its end would
  // prove nothing.
  await expect(row(otherPage, '学习宣言')).toBeVisible()

  // Installed before the page loads, so that the wait of 3 seconds at the end can be run through
  // at once.
  await page.clock.install()
  await page.goto(passwordPage)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText(/^验证码已发送至/)).toBeVisible()
  await page.locator('[name=code]').fill(await lastCode(page, learner))
  // Eleven letters are within the length but lack the other kinds of characters, and the form
  // refuses them before anything is sent.
  await page.getByLabel('新密码').fill('onlyletters')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('密码应为6至20位').first()).toBeVisible()
  await page.getByLabel('新密码').fill('Lantern#2027')
  // The platform has it, and nothing comes back.
  await trouble(page, { path: 'update-member-info', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(page).toHaveURL(/#\/login$/)

  // The other page still stands as it was loaded. Only when it asks the platform for something
  // does it learn that its session is over.
  await row(otherPage, '性别').click()
  await otherPage.getByRole('radio', { name: '女' }).click()
  await save(otherPage).click()
  await expect(otherPage).toHaveURL(/#\/login/)
  await other.close()

  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('Lantern#2027')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  // What the learner came for would open there a moment later. The form for a password is done with.
  await page.waitForURL('**/#/home')
  await page.clock.runFor(3000)
  await expect(page).toHaveURL(/#\/home$/)
})

test('an e-mail address is added only with the password, and together with the declaration', async ({
  page,
  learner,
}) => {
  const address = `${learner}@mail.example`
  await page.goto(passwordPage)
  await page.getByRole('radio', { name: '邮箱' }).click()
  await page.getByRole('button', { name: '去添加邮箱' }).click()
  await page.getByRole('textbox', { name: '邮箱' }).fill(address)
  // The declaration can't be read: the change would erase it.
  await trouble(page, { path: 'member/edit-detail', status: 500, errorCode: 3, times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await givePassword(page)
  await expect(page.getByText('系统繁忙，请稍后重试')).toBeVisible()
  // The change was given up as a whole: no address was saved, and the declaration is still there.
  expect(await ownRecord(page)).toMatchObject({ email: null, memberDetail: { summary: '每天进步一点点' } })

  await page.getByRole('button', { name: '确定' }).click()
  // Whoever holds the unlocked phone could have the codes for a new password sent to themselves.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  // The password was not given, so nothing may have been written.
  expect(await ownRecord(page)).toMatchObject({ email: null })
  await page.getByRole('button', { name: '确定' }).click()
  await givePassword(page)
  await expect(page.getByText('邮箱添加成功')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/modifyPwd/)
  // Both values are checked together, because an update that carried only the address would lose
  // the declaration.
  expect(await ownRecord(page)).toMatchObject({
    email: address,
    memberDetail: { summary: '每天进步一点点' },
  })
})

test('a mistyped address that is on its way is not taken for the right one', async ({ page, learner }) => {
  await page.goto(passwordPage)
  // Walks the same way for both addresses, from the choice of e-mail to the password.
  async function add(address: string): Promise<void> {
    await page.getByRole('radio', { name: '邮箱' }).click()
    await page.getByRole('button', { name: '去添加邮箱' }).click()
    await page.getByRole('textbox', { name: '邮箱' }).fill(address)
    await page.getByRole('button', { name: '确定' }).click()
    await givePassword(page)
  }
  // The change with the mistyped address is stopped on its way. The learner goes back and gives
  // the right one while the first is still open, then the first is let go. The two addresses
  // differ only in "mial" and "mail".
  const change = await hold(page, /update-person/)
  await add(`${learner}@mial.example`)
  await change.isAsked
  await page.goBack()
  await add(`${learner}@mail.example`)
  change.release()
  // By then there is an address, which only a code can replace.
  await expect(page.getByText('验证失败，请核对后重试')).toBeVisible()
  // Success here would tell the learner that the right address was saved, while the record holds
  // the other one.
  await expect(page.getByText('邮箱添加成功')).toBeHidden()
})

test('what is written stays, whatever is changed after it', async ({ page }) => {
  await page.goto('/#/profile/center/me')
  await expect(row(page, '学习宣言')).toBeVisible()
  // The whole row can be tapped: its button lies over the name, too.
  await page.getByText('学习宣言', { exact: true }).click({ force: true })
  const box = page.getByRole('textbox')
  await box.fill('')
  // Inserts text as typing does, at the cursor, so the limit of the box applies: of 230 characters
  // 200 stay. The empty fill before it has put the focus into the box, without which nothing would
  // be inserted.
  await box.evaluate((field) => document.execCommand('insertText', false, '学'.repeat(230)) && field)
  await expect(box).toHaveValue('学'.repeat(200))
  await page.goBack()
  await expect(box).toBeHidden()
  await row(page, '学习宣言').click()
  // The draft was not saved, yet it is there again when the box is opened anew.
  await expect(box).toHaveValue('学'.repeat(200))
  // A space alone counts as empty.
  await page.getByRole('textbox').fill(' ')
  await save(page).click()
  await expect(page.getByText('内容不能为空')).toBeVisible()
  await page.getByRole('textbox').fill('学会带团队')
  // Goes by the end of the path, so a query doesn't matter. It is kept in a constant because
  // unroute needs the same function to find the route again.
  const isRecord = (url: URL): boolean => url.pathname.endsWith('member/edit-detail')
  // What has changed shows all the same.
  await page.route(isRecord, (route) => route.abort())
  await save(page).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(row(page, '学习宣言')).toContainText('学会带团队')
  await page.unroute(isRecord)

  // Each change takes the declaration along. This one is slow, and the learner doesn't wait for it.
  const slowChange = await hold(page, /update-person/)
  await row(page, '性别').click()
  await page.getByRole('radio', { name: '女' }).click()
  await save(page).click()
  // The request must be under way before the sheet is closed. Cancelling then closes the sheet but
  // doesn't call the change back.
  await slowChange.isAsked
  await page.getByRole('button', { name: '取消' }).click()
  await row(page, '学习宣言').click()
  await box.fill('每天带一个新人')
  await save(page).click()
  // Let go only after the second change was saved, so that the two overlap.
  slowChange.release()
  await expect(box).toBeHidden()
  await expect(row(page, '性别')).toContainText('女')
  // The first change set out with the older declaration. Had it been written last, "学会带团队" would
  // stand here again; both the new declaration and the sex must be in the record.
  expect(await ownRecord(page)).toMatchObject({ sex: 1, memberDetail: { summary: '每天带一个新人' } })
})

test('whoever belongs to no department yet finds one from the firm down, and reads that no position fits', async ({
  page,
}) => {
  // Without a department there is no starting point in the tree, and the list has to begin at the
  // top.
  await alter(page, /member\/edit-detail/, (person) => ({ ...person, organization: null }))
  await trouble(page, { path: 'select-position', status: 200, body: '' })
  await page.goto('/#/profile/center/me')
  await row(page, '主岗位').click()
  await expect(page.getByText('暂无内容')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  await row(page, '部门').click()
  await expect(page.getByRole('radio', { name: '客户服务中心' })).toBeVisible()
})

test('the own record: position, department and account, and what stands in the way', async ({
  page,
  learner,
}) => {
  await page.goto('/#/profile/center/me')
  await row(page, '主岗位').click()
  await page.getByRole('radio', { name: '店长助理' }).click()
  await save(page).click()
  await expect(row(page, '主岗位')).toContainText('店长助理')

  await row(page, '部门').click()
  await page.getByRole('radio', { name: '客户服务中心' }).click()
  // The groups appear below the department that was chosen before. The row then names the group,
  // not the department above it.
  await page.getByRole('radio', { name: '热线服务组' }).click()
  await save(page).click()
  await expect(row(page, '部门')).toContainText('热线服务组')

  await row(page, '账号').click()
  const account = page.getByRole('textbox', { name: '账号' })
  // The "@" makes this account invalid.
  await account.fill('xiaowen@shop')
  await save(page).click()
  await expect(page.getByText(/^账号 仅支持/)).toBeVisible()
  // The random number keeps the account from meeting one that another run has taken.
  const name = `xiaowen-${randomInt(1e9)}`
  await account.fill(name)
  await save(page).click()
  // Once is all.
  await expect(page.getByText(name)).toBeVisible()
  await expect(row(page, '账号')).toBeHidden()

  // Codes for a new password go to the phone number: who replaces it knows the password, or receives a code there.
  const next = page.getByLabel('新手机')
  const code = page.getByLabel('验证码', { exact: true })
  await row(page, '手机号').click()
  await page.getByRole('button', { name: '改用登录密码验证' }).click()
  // The key goes to whatever has the focus, so the dialog must have it before Escape is pressed.
  await expect(page.getByRole('dialog', { name: '安全验证' })).toBeFocused()
  await page.keyboard.press('Escape')
  // The sheet below the box stays.
  await page.getByRole('button', { name: '改用登录密码验证' }).click()
  await givePassword(page)
  await expect(next).toBeVisible()
  // The password has opened the way to a new number. Cancelling and starting over tries the other
  // way, with a code.
  await page.locator('.field-frame').getByRole('button', { name: '取消' }).click()
  await row(page, '手机号').click()
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText(/^验证码已发送至/)).toBeVisible()
  await code.fill('0000')
  await expect(page.getByText('验证失败，请核对后重试')).toBeVisible()
  await expect(next).toBeHidden()
  await code.fill(await lastCode(page, learner))
  const number = `137${randomInt(1e7, 1e8)}`
  await next.fill(number)
  await page.getByRole('button', { name: '获取验证码' }).click()
  // The same locator now finds the field for the second code. The focus moves there by itself once
  // that code is sent.
  await expect(code).toBeFocused()
  await code.fill(await lastCode(page, number))
  await save(page).click()
  // Compares the last four digits, which hold even if the row hides the middle of the number.
  await expect(row(page, '手机号')).toContainText(number.slice(-4))

  // A picture that the platform refuses doesn't show.
  await trouble(page, { path: 'update-person', status: 500, errorCode: 900005, times: 1 })
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '更换头像' }).click()
  const picture = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>')
  // The picture is made in memory, so the test needs no file on the disk.
  await (await chooser).setFiles({ name: 'me.svg', mimeType: 'image/svg+xml', buffer: picture })
  await expect(page.locator('.van-toast')).toBeVisible()
  // The chosen picture must not stay as a preview after it was refused.
  await expect(page.getByRole('button', { name: '更换头像' }).locator('img')).toHaveCount(0)
})
