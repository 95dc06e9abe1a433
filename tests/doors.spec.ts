/*
 * Playwright tests that come into the app as people do: by registering, by replacing a password,
 * by scanning a code, and through a messenger's consent page. The browser plays the person, while
 * requests to /demo-backend play everybody else: they set rules, approve accounts, end sessions
 * and hand out the messages that were sent. The small helpers at the top and the bottom carry the
 * steps that tests share, and the tests check what the page shows, what address it reaches and
 * which requests were made. Order matters throughout: init scripts, routes, held requests and the
 * fake clock have to be in place before the navigation or click that they are meant to affect.
 */
import { randomInt } from 'node:crypto'
import type { Page } from '@playwright/test'
import {
  alter,
  captchaText,
  countRecord,
  expect,
  hold,
  openHome,
  putAside,
  signOut,
  skipStartPages,
  test as learnerTest,
  visitorTest as test,
  received,
  tapUntil,
  trouble,
} from './learner'

/**
 * It has to be the id that the demo backend writes into its desktop code, because the scanning
 * test swaps it for another one by plain text replacement.
 */
const firmId = 'c0a80001-0000-4000-8000-000000000001'
/**
 * The upper bound is exclusive, so the random part runs from 10000000 to 99999999 and has eight
 * digits; with a beginning of three that makes a number of eleven.
 */
const freshNumber = (beginning = '139') => `${beginning}${randomInt(1e7, 1e8)}`

async function open(page: Page, path: string): Promise<void> {
  await skipStartPages(page)
  await page.goto(`/#/${path}`)
}

/**
 * The text belongs to the picture that is shown at this moment, so call this right before the
 * button that uses it. The label is a parameter because the two forms name the field differently.
 */
async function fillCaptcha(page: Page, label: string): Promise<void> {
  await page.getByLabel(label).fill(await captchaText(page))
}

/** What the phone number or mailbox was sent last. */
async function lastMessage(page: Page, to: string): Promise<{ code: string; text: string }> {
  const answer = await page.request.get('/demo-backend/messages', { params: { to } })
  // An empty list would give undefined here, and the exclamation mark only quiets the type
  // checker. Callers therefore wait for the page to say that something was sent before they read
  // it.
  return ((await answer.json()) as { code: string; text: string }[]).at(-1)!
}

/**
 * Returns only once the address ends in #/home, so a test that expects another page afterwards
 * checks a move that follows the arrival at home.
 */
async function signIn(page: Page, account: string, password: string): Promise<void> {
  await page.getByLabel('账号').fill(account)
  await page.getByLabel('密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/home$/)
}

/**
 * Playwright takes a plain name as a part of the whole; without exact, '登录' would also find '返回登录'
 * and '确认登录'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test.describe('registration', () => {
  // Stops short of sending the form, so that each test can set up its trouble first and judge the
  // answer itself. The password typed here is the one that the tests sign in with later.
  async function fillIn(page: Page, account: string): Promise<void> {
    const phone = freshNumber('137')
    await page.getByLabel('账号').fill(account)
    await page.getByLabel('姓名').fill('赵小满')
    await page.getByLabel('手机号').fill(phone)
    await fillCaptcha(page, '验证码')
    await button(page, '获取短信码').click()
    // For 13712345678 the expected text holds 137****5678: the first three digits, four stars, and
    // everything from the eighth digit on.
    await expect(page.getByText(`验证码已发送至${phone.slice(0, 3)}****${phone.slice(7)}`)).toBeVisible()
    // While the countdown runs, the button is named by the seconds left, such as (119). The
    // pattern takes only three digits from 100 to 199, so this check has to come soon after the
    // click.
    await expect(page.getByRole('button', { name: /^\(1\d\d\)$/ })).toBeDisabled()
    // The code is typed below with a space in its middle, and the form has to accept it so.
    const { code } = await lastMessage(page, phone)
    // As people copy it.
    await page.getByLabel('短信码').fill(`${code.slice(0, 3)} ${code.slice(3)}`)
    await page.getByLabel('设置密码').fill('spring-2026')

    // The first two taps go one level deeper and leave the sheet open; the third closes it. The
    // field then shows the last name alone, not the way to it.
    await page.getByLabel('归属组织').click()
    const sheet = page.getByRole('dialog', { name: '请选择所在组织' })
    await sheet.getByRole('button', { name: '华东门店' }).click()
    await sheet.getByRole('button', { name: '苏州' }).click()
    await sheet.getByRole('button', { name: '火车站店' }).click()
    await expect(sheet).toBeHidden()
    await expect(page.getByLabel('归属组织')).toHaveValue('火车站店')
  }

  test('somebody new finds their place in the firm, and then the course that they came for', async ({
    page,
  }) => {
    const account = `new${randomInt(1e9)}`
    // The visitor starts at the course, not at the login page, so the app has to remember that
    // address through registration and sign-in.
    await open(page, 'study/course/detail/fire-safety')
    await page.getByRole('link', { name: '注册' }).click()
    await expect(page.getByLabel('姓名')).toBeVisible()
    await fillIn(page, account)
    await button(page, '立刻注册').click()
    await expect(page.getByText('注册成功')).toBeVisible()
    await signIn(page, account, 'spring-2026')
    // signIn has already seen #/home by now, so this waits for the course to open after it.
    await expect(page).toHaveURL(/course\/detail\/fire-safety/)
  })

  test('whoever has to be approved is told so, and can come in afterwards', async ({ page }) => {
    // Set before the form is opened. With this rule the form ends in an application that waits,
    // where the test above ended in 注册成功.
    const rule = { key: 'REGISTER_CONFIG', value: { user_register: 1, audit_register: 1 } }
    await page.request.post('/demo-backend/rules', { data: rule })
    const account = `new${randomInt(1e9)}`
    await open(page, 'register')
    await fillIn(page, account)
    await button(page, '立刻注册').click()
    await expect(page.getByText('注册申请已提交，请耐心等待。')).toBeVisible()
    // Approval happens in the backend alone, and the page isn't told. The random account name is
    // what ties it to the application just sent.
    await page.request.post('/demo-backend/commands/approveRegistration', { data: { account } })
    await button(page, '返回登录页').click()
    await signIn(page, account, 'spring-2026')
  })

  test('nobody registers twice because an answer got lost', async ({ page }) => {
    const rule = { key: 'REGISTER_CONFIG', value: { user_register: 1, audit_register: 1 } }
    await page.request.post('/demo-backend/rules', { data: rule })
    await open(page, 'register')
    await fillIn(page, `new${randomInt(1e9)}`)
    // Set after the form is filled, so that it strikes the registration itself, and only once. The
    // second press gets through, and the page must then say that the first may have been received,
    // rather than report a plain success or refusal.
    await trouble(page, { path: 'app-register', cut: 'answer', times: 1 })
    await button(page, '立刻注册').click()
    await expect(page.getByText('网络连接失败')).toBeVisible()
    await button(page, '立刻注册').click()
    await expect(page.getByText('刚才的注册可能已提交')).toBeVisible()
  })

  test('where firms share the app, the organisation is that of the firm in the form', async ({ page }) => {
    // Runs before the page's own scripts. The getter keeps the firm empty whatever the page
    // assigns, and the setter that does nothing is needed because assigning to a property without
    // one throws in strict mode.
    await page.addInitScript(() => {
      Object.defineProperty(window, 'companyId', { get: () => '', set: () => undefined })
    })
    await open(page, 'register')
    const [firm, place] = [page.getByLabel('平台名称'), page.getByLabel('归属组织')]
    const sheet = page.getByRole('dialog', { name: '请选择所在组织' })
    // Without a firm there is no tree to show, so the tap has to end in a message instead of an
    // open sheet.
    await place.click()
    await expect(page.getByText('请输入平台名称', { exact: true }).first()).toBeVisible()
    // A beginning isn't enough: 'Orvan' finds nothing, and the full 'Orvane' on the next try does.
    await firm.fill('Orvan')
    await place.click()
    await expect(page.getByText('没有找到匹配的组织，请重新输入平台名称')).toBeVisible()
    await firm.fill('Orvane')
    await place.click()
    await sheet.getByRole('button', { name: '华东销售部' }).click()
    await sheet.getByRole('button', { name: '上海门店组' }).click()
    await expect(place).toHaveValue('上海门店组')

    // Back to where the choice was made, and up to the firm itself.
    await place.click()
    await expect(sheet.getByRole('button', { name: '杭州门店组' })).toBeVisible()
    await sheet.getByRole('button', { name: 'Orvane', exact: true }).click()
    await sheet.getByRole('button', { name: '人力资源部' }).click()
    await expect(place).toHaveValue('人力资源部')
    // Another firm makes the chosen organisation meaningless, so changing the name has to empty
    // the field below it.
    await firm.fill('Orvane学堂')
    await expect(place).toHaveValue('')
  })

  test('each picture brings one code, and everything else stays as it was typed', async ({ page }) => {
    // The answer isn't used here. The call stands first because the test ends with an exact count
    // of requests.
    await page.request.get('/demo-backend/requests')
    // The clock has to be replaced before the page loads, or the countdown would run on real
    // timers and the test would have to wait two minutes.
    await page.clock.install()
    await open(page, 'register')
    // Typed with spaces, kept without: the next line expects the eleven digits in one piece.
    await page.getByLabel('手机号').fill('137 0000 0001')
    await expect(page.getByLabel('手机号')).toHaveValue('13700000001')
    // Nobody types before there is a picture.
    await captchaText(page)
    await page.getByLabel('验证码').fill('0000')
    await button(page, '获取短信码').click()
    await expect(page.getByText('图形验证码错误')).toBeVisible()
    // A refused try empties this field, since the next one needs the text of a new picture.
    await expect(page.getByLabel('验证码')).toHaveValue('')

    await fillCaptcha(page, '验证码')
    await button(page, '获取短信码').click()
    await expect(page.getByText('验证码已发送至137****0001')).toBeVisible()
    // runFor fires every timer tick on the way, so the countdown goes through all its steps and
    // ends, and the button has its old name again.
    await page.clock.runFor(121_000)
    await button(page, '获取短信码').click()
    await expect(page.getByText('请输入新的图形验证码').first()).toBeVisible()
    // Three presses, two requests: the wrong text and the right one were sent, while the third
    // press was stopped in the page because its picture was already used.
    expect(await received(page, 'register-verification-code')).toHaveLength(2)
    await page.reload()
    await expect(page.getByLabel('手机号')).toHaveValue('13700000001')
  })
})

test.describe('a lost password', () => {
  // Doesn't wait for an outcome, because that depends on the account: a manager is sent a mail,
  // 'learner' is offered a choice, and a phone number leads to the step with the code.
  async function nameAccount(page: Page, account: string): Promise<void> {
    await open(page, 'login')
    await page.getByRole('link', { name: '忘记密码' }).click()
    await page.getByLabel('请输入您的账号').fill(account)
    await fillCaptcha(page, '请输入验证码')
    await button(page, '下一步').click()
  }

  // The masked text has 139 written out, so this works only for numbers from freshNumber with its
  // default beginning. It can be called again when a proof has expired.
  async function prove(page: Page, phone: string): Promise<void> {
    await button(page, '获取验证码').click()
    await expect(page.getByText(`验证码已发送至139****${phone.slice(7)}`)).toBeVisible()
    await page.getByLabel('验证码').fill((await lastMessage(page, phone)).code)
    await button(page, '下一步').click()
  }
  // Types the same password twice and confirms, and leaves the outcome to the caller: it may be a
  // refusal of the length, an expired proof, a lost answer or success.
  async function choose(page: Page, password: string): Promise<void> {
    await page.getByLabel('请输入新密码').fill(password)
    await page.getByLabel('确定新密码').fill(password)
    await button(page, '确认').click()
  }

  test('is replaced by mail', async ({ page }) => {
    // The random part gives this run a mailbox of its own, so the last message in it can't be one
    // from another test.
    const account = `manager+${randomInt(1e9)}`
    await nameAccount(page, account)
    await expect(page.getByText('密码重置链接邮件发送成功')).toBeVisible()
    await expect(page.getByText('已发送至 m***@orvane.example')).toBeVisible()

    const { text } = await lastMessage(page, `${account}@orvane.example`)
    // The link opens in a second tab so that the first one keeps its 返回登录 button for the end of
    // the test.
    const platform = await page.context().newPage()
    // Takes the first link in the mail, up to the next white space.
    await platform.goto(/http\S+/.exec(text)![0])
    await platform.getByLabel('New password').fill('autumn-2026')
    await platform.getByRole('button').click()
    await expect(platform.locator('body')).toHaveText('{}')

    await button(page, '返回登录').click()
    await signIn(page, account, 'autumn-2026')
  })

  test('is not asked for by a mail whose link would lead nowhere', async ({ page }) => {
    await page.request.get('/demo-backend/requests')
    // The app asks for this setting before it asks for the mail. Failing it once shows that no
    // mail is requested without it, and that the second try works.
    await trouble(page, { path: 'WEBSITE_HOST', status: 502, times: 1 })
    await nameAccount(page, 'manager')
    await expect(page.getByText(/^获取失败/)).toBeVisible()
    expect(await received(page, 'verification-code')).toHaveLength(0)
    // The picture's text counts as used even though no mail went out, so it has to be filled in
    // anew.
    await expect(page.getByLabel('请输入验证码')).toHaveValue('')
    await fillCaptcha(page, '请输入验证码')
    await button(page, '下一步').click()
    await expect(page.getByText('密码重置链接邮件发送成功')).toBeVisible()
  })

  test('is given back in the way that the learner chooses', async ({ page }) => {
    await page.request.get('/demo-backend/requests')
    await nameAccount(page, 'learner')
    await expect(page.getByRole('radio', { name: '手机号码 138****0001' })).toBeChecked()
    await button(page, '下一步').click()
    // The phone is chosen beforehand, and that way needs a code; pressing on without one must be
    // stopped in the page.
    await expect(page.getByText('验证码不能为空').first()).toBeVisible()
    await page.getByRole('radio', { name: '邮箱 l***@orvane.example' }).check()
    // Choosing the mailbox mustn't send anything yet. The request goes out with the button that
    // follows.
    expect(await received(page, 'verification-code')).toHaveLength(0)
    await button(page, '下一步').click()
    await expect(page.getByText('已发送至 l***@orvane.example')).toBeVisible()
    const [sent] = await received(page, 'verification-code')
    // The page shows only l***, yet the request has to carry the full address. toMatchObject lets
    // the body hold further fields.
    expect(sent!.body).toMatchObject({ verificationType: 'email', email: 'learner@orvane.example' })
  })

  test('is replaced with a code, also when the learner took their time', async ({ page }) => {
    const phone = freshNumber()
    await page.clock.install()
    await nameAccount(page, phone)
    await prove(page, phone)
    // A password manager's: cut in silence, it would lock its owner out.
    await choose(page, 'generated-password-2026!')
    await expect(page.getByText('新密码应为6至20位').first()).toBeVisible()
    // The text has 24 characters and the limit is 20. The field has to keep all of them, so that
    // the learner sees what was refused.
    await expect(page.getByLabel('请输入新密码')).toHaveValue('generated-password-2026!')

    // Three minutes, for the browser's clock only. The backend's time doesn't move with it, which
    // is why the next line makes it forget the proof separately.
    await page.clock.fastForward('03:00')
    await page.request.post('/demo-backend/commands/forgetPasses', { data: { account: phone } })
    await choose(page, 'autumn-2026')
    await expect(page.getByText('验证已过期，请重新获取验证码')).toBeVisible()
    // An expired proof has to lead back to the step with the code, where a new one can be sent at
    // once because the countdown is over too.
    await prove(page, phone)
    await choose(page, 'autumn-2026')
    await expect(page.getByText('密码已重置成功')).toBeVisible()
    await button(page, '返回登录').click()
    await signIn(page, phone, 'autumn-2026')
  })

  test('is replaced, though the platform’s answer gets lost', async ({ page }) => {
    const phone = freshNumber()
    await nameAccount(page, phone)
    await prove(page, phone)
    // Set only after the proof, so that it is the change itself whose answer is lost. The backend
    // has taken the new password by then, as the sign-in at the end shows.
    await trouble(page, { path: 'reset-password', cut: 'answer', times: 1 })
    await choose(page, 'autumn-2026')
    await expect(page.getByText('网络连接失败')).toBeVisible()
    await button(page, '确认').click()
    // The page can't know which of the two tries was effective, so it may only say that the
    // password has possibly changed.
    await expect(page.getByText('新密码可能已生效')).toBeVisible()
    await button(page, '返回登录').click()
    await signIn(page, phone, 'autumn-2026')
  })
})

learnerTest('the password of the first day gives way to an own one', async ({ page }) => {
  await openHome(page)
  // openWith rewrites the address of the page that is open, so a page of the app has to be there
  // first.
  await openWith(page, 'resetPass', { isOffered: true })
  await page.getByLabel('请输入新密码').fill('autumn-2026')
  await page.getByLabel('确定新密码').fill('autumn-2027')
  await button(page, '确认').click()
  await expect(page.getByText('密码和确定密码不相同').first()).toBeVisible()
  await page.getByLabel('确定新密码').fill('autumn-2026')
  await button(page, '确认').click()
  await expect(page.getByText('初始密码修改成功')).toBeVisible()
  await expect(page).toHaveURL(/#\/home$/)
})

test('a WeChat account is bound once, with fields that the phone has filled', async ({ page, learner }) => {
  await open(page, 'login')
  await openWith(page, 'wechatLogin', { code: 'wechat-code' })
  await button(page, '登录').click()
  await expect(page.getByText('您好,请输入登录账号').first()).toBeVisible()
  // Without a key, and without a word to the page.
  const fill = (label: string, value: string) =>
    page.getByLabel(label).evaluate((field: HTMLInputElement, value) => (field.value = value), value)
  // Setting the value from a script fires no input event, unlike Playwright's own fill. The page
  // must therefore read the fields themselves when the button is pressed, not a copy that it kept
  // from events.
  await fill('账号', learner)
  await fill('密码', 'learner123')
  await button(page, '登录').click()
  await expect(page).toHaveURL(/#\/home$/)
})

learnerTest('a scanned code signs in the desktop, once', async ({ page, context }) => {
  const desktop = await context.newPage()
  await desktop.goto('/demo-backend/desktop')
  const code = await desktop.locator('#code').textContent()

  // From here on, two pages of one browser stand for two devices: this one is the phone, and the
  // other waits with the code on show.
  await page.goto('/?phone=android#/home')
  await page.getByRole('button', { name: '扫一扫' }).click()
  await page.getByLabel('Text of the code').fill(code!)
  await page.getByRole('button', { name: 'Scanned' }).click()
  await button(page, '确认登录').click()
  await expect(desktop.getByText('Signed in: 林晓雯')).toBeVisible()
  await expect(page).toHaveURL(/#\/home$/)

  // Cuts the key out of the scanned text, up to the next ampersand; the comma skips the full
  // match.
  const [, key] = /loginUUid=([^&]*)/.exec(code!)!
  // With the key merely in the address, the screen must offer no confirmation, only another scan.
  // Otherwise a link could do what only a scan should.
  await page.goto(`/#/pclogin?id=${key}`)
  await expect(button(page, '重新扫码')).toBeVisible()
  await expect(button(page, '确认登录')).toBeHidden()
  // The same key handed over as the app does it brings the confirmation back, but it was used
  // above and so has expired.
  await openWith(page, 'pclogin', { id: key })
  await button(page, '确认登录').click()
  await expect(page.getByText('二维码已过期')).toBeVisible()
  await button(page, '重新扫码').click()
  // The code stays the same except for the firm, which is enough for the app to treat it as a link
  // from outside.
  await page.getByLabel('Text of the code').fill(code!.replace(firmId, 'other-firm'))
  await page.getByRole('button', { name: 'Scanned' }).click()
  await expect(page.getByText('该链接为外部链接')).toBeVisible()
  await expect(button(page, '重新扫码')).toBeVisible()
})

test.describe('from a messenger', () => {
  // Starts at the consent page itself, with the landing page to return to and the firm as the
  // state. Inner groups have their own agree for the cases where the app leads there by itself.
  const agree = async (page: Page, landing: string, account: string): Promise<void> => {
    await skipStartPages(page)
    const query = new URLSearchParams({ redirect_uri: `/${landing}.html`, state: firmId })
    await page.goto(`/demo-backend/connect/oauth2/authorize?${query}`)
    await page.getByLabel('Account').fill(account)
    await button(page, 'Agree').click()
  }

  test('a learner is at home at once, and going back sends no used code', async ({ page, learner }) => {
    await page.request.get('/demo-backend/requests')
    await agree(page, 'wechat-auth', learner)
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    // One step back has to show the consent page again. If it showed the landing page, that would
    // send its used code a second time, and the count below would be two.
    await page.goBack()
    await expect(page.getByText('Orvane学堂 wants to know')).toBeVisible()
    expect(await received(page, '/celebrity/auth')).toHaveLength(1)
  })

  test('who comes in while the network is away reads so, and is let in with the next try', async ({
    page,
    learner,
  }) => {
    // Keeps the files with this beginning from loading, so the retry button has to come from
    // something that doesn't depend on them.
    await page.route('**/landing-*', (route) => route.abort())
    await agree(page, 'wechat-auth', learner)
    const again = button(page, '重试 Retry')
    await expect(again).toBeVisible()
    // The pattern must be the same as the one given to route, or the block would stay.
    await page.unroute('**/landing-*')
    await again.click()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  })

  test.describe('in WeCom', () => {
    // WeCom names itself with both marks, wxwork and MicroMessenger; the WeChat group further down
    // has the second alone. An app that looked for MicroMessenger first would take one for the
    // other.
    test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/100.0 MicroMessenger/8.0 wxwork/4.1' })

    test('whose answer is lost, a new code brings to the course that they came for', async ({
      page,
      learner,
    }) => {
      const agree = async (): Promise<void> => {
        await page.getByLabel('Account').fill(learner)
        await button(page, 'Agree').click()
      }
      await skipStartPages(page)
      const course = `/#/qrScan?organization=${firmId}&path1=/study/course/detail/fire-safety`
      await page.goto(course)
      // Each retry leads back to the consent page for a new code, so agree runs three times: once
      // before the cut answer, once before the 502, and once more for the try that succeeds.
      for (const lost of [{ cut: 'answer' }, { status: 502 }]) {
        await trouble(page, { path: 'free-login/auth', ...lost, times: 1 })
        await agree()
        await button(page, '重试').click()
      }
      await agree()
      await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
    })

    test('the code at the door signs in whoever scans it, though real ids are long', async ({
      page,
      learner,
    }) => {
      await skipStartPages(page)
      // 'sign-' and 31 digits make 36 characters, the length of a UUID. A short id could pass
      // where a real one would not fit.
      const session = `signId=sign-${'5'.repeat(31)}&timeStamp=${Date.now()}`
      await page.goto(`/#/qrScan?organization=${firmId}&businessType=8&businessId=class-lead&${session}`)
      await page.getByLabel('Account').fill(learner)
      await button(page, 'Agree').click()
      await expect(page.getByText('签到成功')).toBeVisible()
    })

    learnerTest(
      'whose session has lapsed comes in without a password, and finds what they had written',
      async ({ page, learner }) => {
        await page.goto('/#/feedBack')
        const feedback = page.getByRole('textbox')
        await feedback.fill('尚未发送')
        // Leaves the app altogether. Going from one hash address to another doesn't load the page
        // anew, so it would still be running when the session ends.
        await page.goto('about:blank')
        await page.request.post('/demo-backend/end-session', { data: { account: learner } })
        await page.goto(`/#/qrScan?organization=${firmId}&businessType=1&businessId=fire-safety`)
        await page.getByLabel('Account').fill(learner)
        await button(page, 'Agree').click()
        await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
        await page.goto('/#/feedBack')
        // The locator looks the field up afresh, so this reads the newly built screen and shows
        // that the text outlived both the sign-in and the reload.
        await expect(feedback).toHaveValue('尚未发送')
      },
    )

    // Where no link is given, the link is the path itself. The second case opens the workbench's
    // address and has to end at /home like the first.
    for (const { path, link = path } of [
      { path: '/home' },
      { path: '/home', link: `/qrScan?organization=${firmId}&path1=%2Fhome` },
      { path: '/study/course/detail/fire-safety' },
    ])
      learnerTest(`who opens ${link} after a night needs no password either`, async ({ page, learner }) => {
        await openHome(page)
        await page.goto('about:blank')
        await page.request.post('/demo-backend/end-session', { data: { account: learner } })
        await page.goto(`/#${link}`)
        await page.getByLabel('Account').fill(learner)
        await button(page, 'Agree').click()
        await expect(page).toHaveURL(new RegExp(`#${path}`))
      })

    learnerTest('whom another device has signed out needs none either, once', async ({ page, learner }) => {
      await leaveUntouched(page)
      // As on iPhones with iOS 14.
      await page.addInitScript(() => Reflect.deleteProperty(Performance.prototype, 'timeOrigin'))
      // Unloads the app before the session is taken, so that the loss is discovered when it starts
      // again and not by a page still open.
      const openWorkbench = async (): Promise<void> => {
        await page.goto('about:blank')
        await signInElsewhere(page, learner)
        await page.goto(`/#/qrScan?organization=${firmId}&path1=%2Fhome`)
      }
      await openHome(page)
      await openWorkbench()
      await page.getByLabel('Account').fill(learner)
      await button(page, 'Agree').click()
      await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()

      // Two devices that sign each other out lead round in no circle.
      await openWorkbench()
      // The first loss was mended by a new consent. The second has to end at the login page with
      // its reason, or two devices would take the session from each other without end.
      await expectSignedOut(page)
    })

    // Both ways run meanwhile while the page is out of sight and then bring it back: one by
    // putting it aside for two minutes, the other by leaving it and going back.
    for (const { what, lieAside } of [
      {
        what: 'put aside',
        lieAside: (page: Page, meanwhile: () => Promise<void>) => putAside(page, '02:00', meanwhile),
      },
      {
        what: 'dropped',
        lieAside: async (page: Page, meanwhile: () => Promise<void>) => {
          await page.goto('about:blank')
          await meanwhile()
          await page.goBack()
        },
      },
    ])
      learnerTest(
        `a glance at a page that was ${what} takes the session from no other device`,
        async ({ page, learner }) => {
          // Has to come before openHome, since an init script acts only on pages loaded after it.
          await leaveUntouched(page)
          await openHome(page)
          await lieAside(page, () => signInElsewhere(page, learner))
          await expectSignedOut(page)
        },
      )

    learnerTest('who comes from the workbench waits for no answer', async ({ page }) => {
      await openHome(page)
      await page.goto('about:blank')
      // The settings stay unanswered until release, so the navigation must appear without them. An
      // app that waited for them would fail the check below.
      const settings = await hold(page, /setting\/config/)
      await page.goto(`/#/qrScan?organization=${firmId}&path1=%2Fhome`)
      await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
      settings.release()
    })

    test('who opens what a colleague has forwarded needs no password, and signs out for good', async ({
      page,
      learner,
    }) => {
      await page.addInitScript(() => localStorage.setItem('guided', '1'))
      // %26 is an encoded ampersand. Decoded too early on the way through the sign-in, it would
      // split the query.
      await page.goto('/#/study/course/detail/fire-safety?from=%26')
      await page.getByLabel('Account').fill(learner)
      await button(page, 'Agree').click()
      await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
      await signOut(page)
      // Signing out must end at the password form. The messenger's consent page here would mean
      // that the app was about to sign the learner in again.
      await expect(page.getByLabel('密码')).toBeVisible()
    })

    test('who is invited to a broadcast needs none, and who isn’t of the firm is asked for none', async ({
      page,
      context,
      learner,
    }) => {
      // Set on the context, because the colleague's page is opened later and needs it as well.
      await context.addInitScript(() => localStorage.setItem('guided', '1'))
      const invitation = '/#/activity/gensee-share/live-windows?genseeflag=1'
      await page.goto(`${invitation}&shareFrom=outside&joinId=join_cast-live-windows`)
      // A guest from outside gets the field for the key straight away; the colleague, whose link
      // lacks shareFrom and joinId, goes through the consent page.
      await expect(page.getByLabel('密钥')).toBeVisible()

      const colleague = await context.newPage()
      await colleague.goto(invitation)
      await colleague.getByLabel('Account').fill(learner)
      await button(colleague, 'Agree').click()
      await expect(colleague).toHaveURL(/#\/activity\/gensee(QN)?\/live-windows/)
    })

    test('what was forwarded may hold the address of another page, with all that belongs to it', async ({
      page,
      learner,
    }) => {
      // The address has a query of its own. Encoded, it stays one value; if it were decoded too
      // soon, &c=2 would be read as belonging to the app, and the frame would get only a part.
      const address = 'https://other.example/a?b=1&c=2'
      await page.route('https://other.example/**', (route) => route.fulfill({ body: 'Lesson' }))
      await page.addInitScript(() => localStorage.setItem('guided', '1'))
      await page.goto(`/#/study/courseUrl?url=${encodeURIComponent(address)}`)
      await page.getByLabel('Account').fill(learner)
      await button(page, 'Agree').click()
      await expect(page.locator('iframe')).toHaveAttribute('src', address)
    })

    test('who opens it where the firm has no such sign-in is asked for the password', async ({ page }) => {
      await page.addInitScript(() => localStorage.setItem('guided', '1'))
      // An empty configuration stands for a firm without this sign-in. The app then has to fall
      // back to the password and keep the course in the address.
      await page.route('**/free-login/config*', (route) => route.fulfill({ json: {} }))
      await page.goto('/#/study/course/detail/fire-safety')
      await expect(page.getByLabel('密码')).toBeVisible()
      await expect(page).toHaveURL(/redirect=\/study\/course\/detail\/fire-safety/)
    })

    learnerTest('who waits for the next session reads of no failure', async ({ page, learner }) => {
      await page.goto('/#/feedBack')
      await expect(page.getByRole('textbox')).toBeVisible()
      await page.request.post('/demo-backend/end-session', { data: { account: learner } })
      const messenger = await hold(page, /free-login\/config/)
      await page.goto('/#/profile/myCollection/course')
      // Waits until the app has really asked, so that the checks below look at the time of waiting
      // and not at the moment before it.
      await messenger.isAsked
      await expect(page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible()
      // This passes at once when nothing is there, so it means something only after the loading
      // sign has been seen.
      await expect(page.getByText('加载失败')).toBeHidden()
      messenger.release()
      await page.getByLabel('Account').fill(learner)
      await button(page, 'Agree').click()
      await expect(page).toHaveURL(/#\/profile\/myCollection\/course/)
    })

    learnerTest('whose session has lapsed needs no password on any screen', async ({ page, learner }) => {
      const endSession = () => page.request.post('/demo-backend/end-session', { data: { account: learner } })
      await openHome(page)
      await openWith(page, 'pclogin', { id: 'key' })
      await expect(button(page, '确认登录')).toBeVisible()
      // Ended only after the button is on show, so that it is the press that meets the lapsed
      // session and not the opening of the screen.
      await endSession()
      await button(page, '确认登录').click()
      await page.getByLabel('Account').fill(learner)
      await button(page, 'Agree').click()
      // The screen comes back with all that it was opened with.
      await expect(button(page, '确认登录')).toBeVisible()

      // A session that is refused anew leads round in no circle.
      await endSession()
      // This time the password form has to come, not the consent page: a second refusal so soon
      // after a new sign-in mustn't start the same round again.
      await tapUntil(button(page, '确认登录'), page.getByLabel('密码'))
    })
  })

  test.describe('in WeChat', () => {
    test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/100.0 MicroMessenger/8.0' })

    learnerTest('whom another device has signed out reads why', async ({ page, learner }) => {
      await leaveUntouched(page)
      await openHome(page)
      await page.goto('about:blank')
      await signInElsewhere(page, learner)
      await page.goto('/#/home')
      // The same loss that WeCom mends once by a new consent leads straight to the login page
      // here, with the reason in the dialog.
      await expectSignedOut(page)
    })
  })

  test.describe('on a desktop', () => {
    // Again both marks are present, but in the other order and on Windows, so neither the order
    // nor a single mark can decide.
    test.use({ userAgent: 'Mozilla/5.0 (Windows NT 10.0) Chrome/100.0 wxwork/4.1 MicroMessenger/7.0' })

    test("WeCom hands the session to the firm's desktop site and keeps none here", async ({
      page,
      learner,
    }) => {
      // The wait starts before agree, so that the address is caught even if it changes soon after
      // the click.
      const desktopSite = page.waitForURL(
        /#\/access_token=[\w-]+&token_type=Bearer&expires_in=\d+&state=\/home&lang=cn$/,
      )
      await agree(page, 'work-wechat-auth', learner)
      await desktopSite
      expect(await page.evaluate(() => localStorage.getItem('save_cookie'))).toBeFalsy()
    })

    test("what a colleague has forwarded opens in WeCom, whose workbench still leads to the firm's desktop site", async ({
      page,
      learner,
    }) => {
      const agree = async (): Promise<void> => {
        await page.getByLabel('Account').fill(learner)
        await button(page, 'Agree').click()
      }
      const comeIn = async (address: string): Promise<void> => {
        await page.goto(address)
        await agree()
      }
      await page.addInitScript(() => localStorage.setItem('guided', '1'))
      await comeIn('/#/study/course/detail/fire-safety')
      // A forwarded page stays in this app even on a desktop. Only the workbench's link at the end
      // of the test leads to the other site.
      await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)

      // Also where they have gone on to this app's home page, and its session lapses there.
      await openHome(page)
      await page.request.post('/demo-backend/end-session', { data: { account: learner } })
      // The app knows that it was already running here, so the renewed sign-in must come back to
      // its own home page and not go to the desktop site.
      await page.reload()
      await agree()
      await expect(page).toHaveURL(/#\/home$/)
      await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()

      await comeIn(`/#/qrScan?organization=${firmId}&path1=%2Fhome`)
      await expect(page).toHaveURL(/#\/access_token=/)
    })
  })

  test('somebody else on the same phone finds nothing of the one before', async ({ page, learner }) => {
    await page.addInitScript(() => {
      const before = { currentUser: { id: 'somebody', fullName: '前一位' } }
      // Init scripts run at every load. Without this condition the old person's data would be
      // written back over that of the new one after the sign-in.
      if (!localStorage.getItem('cache_login_key')) {
        localStorage.setItem('localStorage_cache_user_data', JSON.stringify(before))
      }
    })
    await agree(page, 'wechat-auth', learner)
    await button(page, '切换账号').click()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    await page.goto('/#/profile/setting')
    await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
  })

  learnerTest('a link of somebody else changes the account only when asked to', async ({ page, learner }) => {
    // Reads what the app has stored for the session, so two readings can be compared to tell
    // whether the account has changed.
    const session = () => page.evaluate(() => localStorage.getItem('save_cookie'))
    await page.goto('/#/profile/setting')
    await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
    const own = await session()

    await agree(page, 'wechat-auth', `${learner}-other`)
    // Keeping the account has to leave the stored session exactly as it was. The second visit
    // takes the other button and has to change it.
    await button(page, '继续使用林晓雯的账号').click()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    expect(await session()).toBe(own)

    await agree(page, 'wechat-auth', `${learner}-other`)
    await button(page, '切换账号').click()
    await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    expect(await session()).not.toBe(own)
  })

  learnerTest(
    'where people have numbers, whoever comes in again isn’t asked whether to change accounts',
    async ({ page, learner }) => {
      // The same person appears as the number 7004010 in one place and as the text '7004010' in
      // another. A strict comparison would see two people and ask whether to change accounts.
      const number = 7004010
      await countRecord(page, `member-${learner}`, number)
      // This service writes the number as text.
      await alter(page, '**/celebrity/auth?*', (session) => ({ ...session, userid: String(number) }))
      await page.goto('/#/profile/setting')
      await expect(page.getByRole('heading', { name: '林晓雯' })).toBeVisible()
      await agree(page, 'wechat-auth', learner)
      await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
    },
  )

  test("a partner's ticket is read by the platform, and one that anybody could write opens nothing", async ({
    page,
    learner,
  }) => {
    await skipStartPages(page)
    const { ticket } = (await (
      await page.request.get('/demo-backend/ticket', { params: { account: learner } })
    ).json()) as { ticket: string }
    const session = () => page.evaluate(() => localStorage.getItem('save_cookie'))
    // Every visit names the firm; the ticket and its type come from the caller.
    const visit = (query: Record<string, string>) =>
      page.goto(`/free-auth.html?${new URLSearchParams({ companyId: firmId, ...query })}`)

    // A ticket that is just the account's name can be written by anybody. The home address is
    // reached all the same, so only the stored session shows that it was refused.
    await visit({ ticket: learner, ticketType: '2' })
    await expect(page).toHaveURL(/#\/home$/)
    expect(await session()).toBeFalsy()
    await visit({ ticket })
    await expect(page).toHaveURL(/#\/home$/)
    // Polled, because the address may be right before the session has been stored.
    await expect.poll(session).toContain('authorization=Bearer__')

    // Clears away the session that the ticket brought, so that the same ticket can be tried again.
    // It has been used, so nothing may be stored this time.
    await page.evaluate(() => localStorage.removeItem('save_cookie'))
    await visit({ ticket })
    await expect(page).toHaveURL(/#\/home$/)
    expect(await session()).toBeFalsy()
  })

  learnerTest('a refused code leads to the course, too, where somebody is signed in', async ({ page }) => {
    for (const isFirstVisit of [false, true]) {
      // The script acts on every later load, so the round without it has to come first. It makes
      // the second round look like a first visit, for which the start pages are still due.
      if (isFirstVisit) await page.addInitScript(() => sessionStorage.removeItem('prestart'))
      await page.goto(`/dingtalk-auth.html?code=x&state=${firmId},/study/course/detail/fire-safety`)
      await expect(page).toHaveURL(/#\/study\/course\/detail\/fire-safety/)
    }
  })

  test('a closed firm is named, with another way in', async ({ page }) => {
    const said: string[] = []
    // Once there is a listener, Playwright leaves each dialog to it, and the page stands still
    // until the dialog is answered; hence the accept.
    page.on('dialog', (box) => {
      said.push(box.message())
      void box.accept()
    })
    await skipStartPages(page)
    await page.goto('/dingtalk-auth.html?code=x&state=other-firm,/study/course/index')
    await button(page, '使用账号登录').click()
    await expect(page).toHaveURL(/#\/login\?loginPath=\/study\/course\/index$/)
    // Exact, so a second message or a repeated one would fail the test.
    expect(said).toEqual(['企业不存在'])
  })
})

/** The test's own looks at a page count as a touch. */
async function leaveUntouched(page: Page): Promise<void> {
  // Takes effect with the next load, so call it before the page is opened. The property set on
  // navigator itself hides the browser's own, which would report the test's clicks.
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'userActivation', { value: { hasBeenActive: false } }),
  )
}

/** The firm allows one device at a time. */
async function signInElsewhere(page: Page, account: string): Promise<void> {
  // The error code is what sets this apart from a session that has merely lapsed; the tests of a
  // lapse send the account alone.
  await page.request.post('/demo-backend/end-session', { data: { account, errorCode: 90901 } })
}

async function expectSignedOut(page: Page): Promise<void> {
  await expect(page.getByRole('dialog')).toContainText('您的账号已在其他设备登录')
  await expect(page).toHaveURL(/#\/login/)
}

/** As the app itself opens a screen: what it is told doesn't stand in the address. */
async function openWith(page: Page, name: string, values: object): Promise<void> {
  // The name serves both as the route and as the key for the values. replaceState fires no
  // hashchange, so the running app doesn't notice the new address yet.
  await page.evaluate(
    ([name, values]) => history.replaceState({ carried: { [name]: values } }, '', `#/${name}`),
    [name, values] as const,
  )
  // The history entry keeps its state through a reload, so the app starts on the named screen and
  // finds the values there.
  await page.reload()
}
