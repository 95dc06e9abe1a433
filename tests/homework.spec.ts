/*
 * Follows homework from the first typed word to its mark: drafts, pictures, handing in, review,
 * and the to-do lists that point to it. The helpers open the task, write and submit, while the
 * demo backend is told to delay, fail or lose answers; `handedIn` then shows what really reached
 * it. Several tests use a second page of the same context, which shares its storage, or a second
 * context for another person with a sign-in of their own. Troubles and holds are set before the
 * step they should disturb, and drafts are awaited before a reload.
 */
import type { BrowserContext, FileChooser, Locator, Page } from '@playwright/test'
import { expect, flickerNetwork, hold, keptByPhone, received, signInPhone, test, trouble } from './learner'

const task = '/#/workDetails/null/task-summary'
const submitPath = 'study-task/submit'

const titleOf = (page: Page): Locator => page.getByPlaceholder('请输入作业标题')
const textOf = (page: Page): Locator => page.getByRole('textbox', { name: '请输入作业内容' })
/**
 * Names match by part unless told otherwise, and 提交 is also part of 提交作业, the button that opens
 * the form.
 */
const submitOf = (page: Page): Locator => page.getByRole('button', { name: '提交', exact: true })
const back = (page: Page): Promise<void> => page.getByRole('button', { name: '返回' }).click()

async function openToWrite(page: Page): Promise<void> {
  await page.goto(task)
  await page.getByRole('button', { name: '提交作业' }).click()
  await expect(textOf(page)).toBeVisible()
}

/**
 * The text is typed key by key into whatever has the focus after the click, and adds to what
 * stands there; fill replaces the title.
 */
async function write(page: Page, title: string, text: string): Promise<void> {
  await titleOf(page).fill(title)
  await textOf(page).click()
  await page.keyboard.type(text)
}

async function addPicture(
  page: Page,
  picture: Parameters<FileChooser['setFiles']>[0] = 'demo/backend/files/escape-map.jpg',
): Promise<void> {
  // The wait starts before the click, since the chooser may open at once. The promise is awaited
  // after it.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加图片' }).click()
  await (await chooser).setFiles(picture)
}

/** As cameras take it: large, and full of detail. */
async function takePhoto(page: Page, width: number, height: number): Promise<Buffer> {
  const address = await page.evaluate(
    ([width, height]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height })
      // Noise hardly compresses, so the JPEG stays large. Each 32-bit number fills the four bytes
      // of one pixel: 2500 by 2400 gives 6,000,000 numbers and 24,000,000 bytes.
      const pixels = new Uint32Array(width * height).map(() => Math.random() * 2 ** 32)
      const picture = new ImageData(new Uint8ClampedArray(pixels.buffer), width, height)
      canvas.getContext('2d')!.putImageData(picture, 0, 0)
      return canvas.toDataURL('image/jpeg')
    },
    [width, height] as const,
  )
  // A data address has its base64 content after the comma.
  return Buffer.from(address.split(',')[1]!, 'base64')
}

/** What the platform was sent to be handed in, also where it never answered. */
async function handedIn({ request }: Page): Promise<{ title: string; content: string }[]> {
  const received = (await (await request.get('/demo-backend/requests')).json()) as {
    url: string
    body: { title: string; content: string }
  }[]
  // Counts requests, not successes, so a submission whose answer was lost is included, and one
  // that was sent twice appears twice.
  return received.filter(({ url }) => url.includes(submitPath)).map(({ body }) => body)
}

test('homework goes from one phone to the other until it has passed', async ({ page, learner, browser }) => {
  // A context of its own has separate storage, so teacher and learner stay signed in side by side.
  const desk: BrowserContext = await browser.newContext()
  // The teacher's name comes from the learner's by replacing that one word, so both keep the rest
  // in common.
  await signInPhone(desk, learner.replace('learner', 'teacher'))
  const reviewer = await desk.newPage()

  await openToWrite(page)
  await write(page, '我的第一周', '学会了使用灭火器')
  await addPicture(page)
  // The picture has to stand in the text before the homework is handed in.
  await expect(textOf(page).getByRole('img')).toBeVisible()
  await submitOf(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByText('待评审')).toBeVisible()

  await reviewer.goto('/#/agency')
  await reviewer.getByRole('tab', { name: '作业批阅' }).click()
  const row = reviewer.getByRole('listitem').filter({ hasText: '林晓雯' })
  await row.getByRole('button').click()
  // Whoever has read a document is still the reviewer.
  await reviewer.getByRole('button', { name: '消防安全手册.pdf' }).click()
  await expect(reviewer).toHaveURL(/pdfPreview/)
  await back(reviewer)
  await expect(reviewer.getByText('学会了使用灭火器')).toBeAttached()
  // Its author, whom the reviewer has sent the address, can't mark it.
  const author = await page.context().newPage()
  await author.goto(reviewer.url())
  await expect(author.getByText('待评审')).toBeVisible()
  // Checked after the state 待评审 has appeared: on a page that is still loading, a missing button
  // would prove nothing.
  await expect(author.getByRole('button', { name: '作业批阅' })).toHaveCount(0)
  await author.close()
  await reviewer.getByRole('button', { name: '作业批阅' }).click()
  await reviewer.getByPlaceholder('请对本次作业做出评价').fill('请补充集合地点')
  // A review begins as passed, so this tap takes the pass away, and the row later says 打回重新提交.
  await reviewer.getByText('通过', { exact: true }).click()
  // Whoever opens the review again while it is being sent finds no empty one, which would pass the homework.
  const sending = await hold(reviewer, /study-task\/audit/)
  await submitOf(reviewer).click()
  // Going back makes sense only once the review is on its way. Before that, nothing would be
  // sending when it is opened again.
  await sending.isAsked
  await reviewer.goBack()
  await reviewer.getByRole('button', { name: '作业批阅' }).click()
  await expect(reviewer.getByText('上次提交的内容还在发送')).toBeVisible()
  sending.release()
  await expect(reviewer).toHaveURL(/agency/)
  await expect(row).toContainText('打回重新提交')

  await page.reload()
  await expect(page.getByText('请补充集合地点')).toBeAttached()
  await page.getByRole('button', { name: '提交作业' }).click()
  await expect(textOf(page)).toContainText('学会了使用灭火器')
  await textOf(page).click()
  // The click may set the cursor anywhere in the text; this moves it to the end, so the addition
  // follows the old words.
  await page.keyboard.press('Control+End')
  await page.keyboard.type('，集合地点在停车场')
  await submitOf(page).click()
  await expect(page.getByText('待评审')).toBeVisible()

  await reviewer.reload()
  await reviewer.getByRole('tab', { name: '作业批阅' }).click()
  await row.getByRole('button').click()
  await expect(reviewer.getByText('集合地点在停车场')).toBeAttached()
  await reviewer.getByRole('button', { name: '作业批阅' }).click()
  const mark = reviewer.getByLabel('作业评分')
  // 0 and 101 lie just outside the range, 05 has a leading zero, 12.5 isn't whole, and the last
  // one begins with a space.
  for (const wrong of ['0', '05', '101', '12.5', ' 7']) {
    await mark.fill(wrong)
    await submitOf(reviewer).click()
    await expect(reviewer.getByText('只能填整数，必须在1 ~ 100之间')).toBeVisible()
  }
  await mark.fill('85')
  // The mark reaches the platform, but its answer is lost once. The row must show 85 all the same.
  await trouble(reviewer, { path: 'study-task/audit', cut: 'answer', times: 1 })
  await submitOf(reviewer).click()
  await expect(row).toContainText('85 分')
  await page.reload()
  await expect(page.getByText('得分：85')).toBeVisible()
  await desk.close()
})

test('what was handed in arrives once, whatever becomes of the answer', async ({ page }) => {
  await openToWrite(page)
  await write(page, '我的第一周', '答案会丢')
  // The delay keeps the first submission under way while the second click of the double tap lands;
  // then its answer is lost.
  await trouble(page, { path: submitPath, delay: 1000, cut: 'answer', times: 1 })
  // The question whether the homework has arrived fails once as well, so the app can't settle the
  // matter by itself and reports the network.
  await trouble(page, { path: 'find-people-progress', status: 500, times: 1 })
  await submitOf(page).dblclick({ force: true })
  await expect(page.getByText('网络连接失败')).toBeVisible()

  // Nobody could say whether it has arrived: the next try asks, also after a restart.
  await page.reload()
  await submitOf(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByText('待评审')).toBeVisible()
  // One request in spite of the double tap and the later try: that try found the homework already
  // there and didn't send it again.
  expect(await handedIn(page)).toHaveLength(1)
})

test('who goes on writing while nobody knows what has arrived loses nothing', async ({ page }) => {
  await openToWrite(page)
  await write(page, '我的第一周', '先写一句')
  await trouble(page, { path: submitPath, cut: 'answer', times: 1 })
  await trouble(page, { path: 'find-people-progress', status: 500, times: 1 })
  await submitOf(page).click()
  await expect(page.getByText('网络连接失败')).toBeVisible()
  await textOf(page).click()
  await page.keyboard.press('Control+End')
  await page.keyboard.type('，再补一句')
  await back(page)
  // The first version had arrived although its answer was lost, so the task already waits for
  // review.
  await expect(page.getByText('待评审')).toBeVisible()
  await page.getByRole('button', { name: '编辑' }).click()
  // The form opens with the longer draft and not with 先写一句, the version the platform holds.
  await expect(textOf(page)).toHaveText('先写一句，再补一句')
  await submitOf(page).click()
  await expect(page.getByText('待评审')).toBeVisible()
  await expect(page.getByText('先写一句，再补一句')).toBeAttached()
  // Two are right here: the first version, and the one with the added sentence.
  expect(await handedIn(page)).toHaveLength(2)
})

test('a double tap on the way to change homework doesn’t hand it in again', async ({ page }) => {
  // The clock has to be in place before the app loads, so that its timers and dates run on it.
  await page.clock.install()
  await openToWrite(page)
  await write(page, '我的第一周', '学会了使用灭火器')
  await submitOf(page).click()
  const edit = page.getByRole('button', { name: '编辑' })
  await expect(edit).toBeVisible()
  // Without a clock, the loading mask would stay and take the tap itself.
  await page.addStyleTag({ content: '#eLoading { display: none }' })
  // Moves the page's time ahead and stops it there, so no time passes for the app between the tap
  // on 编辑 and the next one, as with a double tap.
  await page.clock.pauseAt(Date.now() + 5000)
  await edit.click()
  await expect(submitOf(page)).toBeVisible()

  // A bare mouse click at these coordinates hits whatever lies there, like a finger, and skips the
  // checks that a locator's click makes first.
  const { x, y } = (await submitOf(page).boundingBox())!
  await page.mouse.click(x + 20, y + 20)
  // While it sends, the button has no words.
  expect(await submitOf(page).isVisible()).toBe(true)
})

test("the platform's clock says when homework can be handed in", async ({ page }) => {
  const minute = 60_000
  // Both limits are minutes from now: (1, 2) starts in 60,000 ms and is too early, (-2, -1) ended
  // 60,000 ms ago, and (-1, 1) lies around the present.
  const open = async (start: number, end: number): Promise<void> => {
    const now = Date.now()
    await page.goto(`${task}?startTime=${now + start * minute}&endTime=${now + end * minute}`)
    await page.getByRole('button', { name: '提交作业' }).click()
  }
  await open(1, 2)
  await expect(page.getByText('尚未到提交作业的时间')).toBeVisible()
  await open(-2, -1)
  await expect(page.getByText('已超过作业提交的时间')).toBeVisible()
  await open(-1, 1)
  await expect(textOf(page)).toBeVisible()
})

test('of the files of a task, a picture opens after a tunnel, and an e-book in the reader of the phone', async ({
  page,
}) => {
  // Requests carry the name in its encoded form, so the path to match needs it, too.
  const picture = `file-map/${encodeURIComponent('三楼疏散路线')}`
  await trouble(page, { path: picture, holds: true, times: 1 })
  await page.goto('/?phone=android#/workDetails/null/task-summary')
  await page.getByRole('button', { name: '三楼疏散路线.jpg' }).click()
  // The network may flicker only after the first request has arrived. That one alone is held, so a
  // request sent afterwards gets the picture.
  await expect.poll(() => received(page, picture)).toHaveLength(1)
  await flickerNetwork(page)
  await expect(page.locator('.pswp img').first()).toBeVisible()
  await page.goBack()

  await page.getByRole('button', { name: '新人手记.epub' }).click()
  await expect(page.getByTitle('Book')).toBeVisible()
})

test('a picture on its way is waited for, and one that fails keeps the homework here', async ({ page }) => {
  // Nor does it need a database: on full phones, none opens.
  await page.addInitScript(() => {
    // Replaced before the app's scripts run, and again after each reload, so opening any database
    // through this method throws at once.
    IDBFactory.prototype.open = () => {
      throw new DOMException('Internal error opening backing store for indexedDB.open.', 'UnknownError')
    }
  })
  await openToWrite(page)
  await write(page, '现场照片', '见图')
  // Waits until the draft has reached localStorage; a reload before that could lose it.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('cache_ask_data'))).toContain('见图')
  await page.reload()
  await openToWrite(page)
  await expect(textOf(page)).toHaveText('见图')
  // Fails the first upload, so submitting must stop at the message instead of sending text without
  // its picture.
  await trouble(page, { path: 'upload-photo', status: 500, times: 1 })
  await addPicture(page)
  await submitOf(page).click()
  await expect(page.getByText('有图片没有传上去')).toBeVisible()

  // Held before the retry, so that the picture is still on its way when 提交 is tapped.
  const photo = await hold(page, /upload-photo/)
  await page.getByRole('button', { name: '重试' }).click()
  await submitOf(page).click()
  // The way back stays free meanwhile, and asks.
  await page.getByRole('button', { name: '返回' }).click()
  // Cancelling the question keeps the writer here, and the submission goes through once the
  // picture is released.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  photo.release()
  await expect(page.getByText('待评审')).toBeVisible()
  const sent = await handedIn(page)
  // The attempt with the failed picture sent nothing, so the single entry is the later one, with
  // the image after the text.
  expect(sent).toHaveLength(1)
  expect(sent[0]!.content).toMatch(/见图.*<img/)
})

test('nobody waits for a picture for ever, and a late one still gets in', async ({ page }) => {
  await page.clock.install()
  await openToWrite(page)
  await write(page, '现场照片', '见图')
  await trouble(page, { path: 'upload-photo', holds: true, times: 1 })
  await addPicture(page)
  // It has left the phone, and the platform takes its time.
  await expect(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '100')
  await submitOf(page).click()
  // Advances the page's clock by half a minute, firing the timers due in it, without the test
  // waiting that long.
  await page.clock.runFor(30_000)
  await expect(page.getByText('图片还在上传')).toBeVisible()
  // Ends the hold on the upload, which can now finish after the submission was given up.
  await page.request.delete('/demo-backend/troubles')
  await expect(textOf(page).getByRole('img')).toBeVisible()
  // The late picture joins the text but doesn't set off the submission that was given up.
  expect(await handedIn(page)).toHaveLength(0)
})

test.describe('in WeChat', () => {
  // Applies to this group alone. The app is meant to find MicroMessenger in the user agent and
  // take itself to be inside WeChat.
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/100.0 MicroMessenger/8.0' })
  test('homework takes photos, too, and large ones go as smaller ones', async ({ page }) => {
    await openToWrite(page)
    const buffer = await takePhoto(page, 2500, 2400)
    await addPicture(page, { name: 'shelf.jpg', mimeType: 'image/jpeg', buffer })
    const picture = textOf(page).getByRole('img')
    // Both sides shrink by the same factor, 0.8: 2500 becomes 2000 and 2400 becomes 1920. Polled,
    // since the size is known only after the picture has loaded.
    await expect
      .poll(() => picture.evaluate((shown: HTMLImageElement) => [shown.naturalWidth, shown.naturalHeight]))
      .toEqual([2000, 1920])
  })
})

test('what was typed outlives the app, and gives way only to what another phone has handed in', async ({
  page,
  context,
}) => {
  const text = '今天学到的第一件事'.repeat(20)
  await openToWrite(page)
  await write(page, '草稿', text)
  // The chooser opens but gets no file, as when the camera is still in front while the page behind
  // it is closed.
  const camera = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加图片' }).click()
  await camera
  // The draft has to be stored before the reload, or the test would depend on how fast it is kept.
  await expect.poll(() => keptByPhone(page)).toContain(text)
  // Phones close pages and apps that lie behind the camera.
  await page.reload()
  await expect(page.getByText('刚才的图片或视频没有传上去')).toBeVisible()
  await page.close()
  // A new page of the same context shares localStorage and databases with the closed one, so the
  // draft is still there.
  const next = await context.newPage()
  await openToWrite(next)
  await expect(textOf(next)).toHaveText(text)

  await textOf(next).click()
  await next.keyboard.press('Control+End')
  await next.keyboard.type(text)
  await back(next)
  await next.getByRole('button', { name: '提交作业' }).click()
  // Leaving by the back button keeps the draft as well: 180 characters from before and 180 new
  // ones.
  await expect(textOf(next)).toHaveText(text + text)
  await submitOf(next).click()

  const edit = next.getByRole('button', { name: '编辑' })
  await edit.click()
  await titleOf(next).fill('改到一半')
  await back(next)
  await edit.click()
  // A change to homework that is already handed in is kept as a draft, too, until something newer
  // arrives.
  await expect(titleOf(next)).toHaveValue('改到一半')
  await back(next)

  const fields = { taskId: 'task-summary', title: '在电脑上改好了', content: '<p>新</p>', contentTxt: '新' }
  // Hands in past the app's own form, with the sign-in it keeps in localStorage, so the app learns
  // nothing of it before the reload. URLSearchParams sends the fields as a form.
  await next.evaluate(
    ([path, fields]) =>
      fetch(`/api/v1/course-study/${path as string}`, {
        method: 'POST',
        headers: { Authorization: localStorage.getItem('save_cookie')!.replace('authorization=', '') },
        body: new URLSearchParams(fields as Record<string, string>),
      }),
    [submitPath, fields] as const,
  )
  await next.reload()
  await edit.click()
  // The version handed in elsewhere wins over the older draft 改到一半.
  await expect(titleOf(next)).toHaveValue('在电脑上改好了')
})

test('a new title in one window leaves the text that another one has kept', async ({ page, context }) => {
  await openToWrite(page)
  await write(page, '草稿', '开头')
  const reader = await context.newPage()
  // Opens the form afresh on each attempt, because the other window may need a moment to store its
  // draft. The short timeouts let a failed attempt end and the next one start.
  const expectKept = (title: string, text: string): Promise<void> =>
    expect(async () => {
      await openToWrite(reader)
      await expect(titleOf(reader)).toHaveValue(title, { timeout: 500 })
      await expect(textOf(reader)).toHaveText(text, { timeout: 500 })
    }).toPass()
  await expectKept('草稿', '开头')

  const other = await context.newPage()
  await openToWrite(other)
  await textOf(other).fill('写完了')
  await expectKept('草稿', '写完了')
  // This window still shows 开头 as its text. Storing its whole form with the new title would
  // overwrite 写完了 from the other window.
  await titleOf(page).fill('周报')
  await expectKept('周报', '写完了')
})

test('a tab that is chosen while another one loads shows its entries, on the next visit, too', async ({
  learner,
  browser,
}) => {
  const desk = await browser.newContext()
  await signInPhone(desk, learner.replace('learner', 'teacher'))
  const todos = await desk.newPage()
  // The delay keeps the satisfaction list loading while 提报 is chosen, so its late answer arrives
  // under another tab.
  await trouble(todos, { path: 'evaluate-satisfaction', delay: 2000 })
  await todos.goto('/#/agency')
  await todos.getByRole('tab', { name: '提报' }).click()
  const nomination = todos.getByText('内训师认证（春季班）')
  await expect(nomination).toBeVisible()
  await back(todos)
  await todos.getByRole('button', { name: '待办' }).click()
  // After leaving and coming back, the entry of the chosen tab is visible without tapping that tab
  // again.
  await expect(nomination).toBeVisible()
  await desk.close()
})

test('what is answered once waits nowhere any more', async ({ page }) => {
  await page.goto('/#/class/todo/class-lead')
  const evaluation = page.getByRole('listitem').filter({ hasText: '开班满意度评估' })
  await expect(evaluation).toContainText('未完成')

  // Fetches the real answer and turns the given finish status into 0, so a finished entry looks
  // open again: with 2, "finishStatus":2 becomes "finishStatus":0 and other states stay as they
  // are.
  const listsAsNew = (status: number): Promise<unknown> =>
    page.route(/evaluate-satisfaction/, async (route) => {
      const response = await route.fetch()
      const body = (await response.text()).replaceAll(`"finishStatus":${status}`, '"finishStatus":0')
      await route.fulfill({ response, body })
    })
  // The platform has made this list before the class was closed.
  await listsAsNew(2)
  await page.goto('/#/agency')
  await page.getByText('结业满意度评估').click()
  await expect(page.getByText('班级已结项，不允许参与评估！')).toBeVisible()
  // Takes the rewriting away, so that the evaluation below works with the platform's real answers.
  await page.unroute(/evaluate-satisfaction/)
  await evaluation.getByRole('button').click()
  await page.getByText('合适', { exact: true }).click()
  await page.getByText('马上能用').click()
  await page.getByRole('button', { name: '交卷' }).click()
  // Two boxes follow each other: the first warns of one unanswered question, the second reports
  // success. Filtering by text keeps the second tap off the first box.
  for (const said of ['您有1题未答', '您的评估已成功提交']) {
    const box = page.getByRole('dialog').filter({ hasText: said })
    await box.getByRole('button', { name: '确认' }).click()
  }
  // The platform still counts.
  await listsAsNew(1)
  await page.goto('/#/agency')
  // The list now claims that the evaluation is open, so 已提交 has to come from what the app knows
  // itself.
  await expect(evaluation).toContainText('已提交')
  await page.goto('/#/class/todo/class-lead')
  // The other entry shows that the list has loaded. Without this wait, the hidden check would
  // already pass on an empty page.
  await expect(page.getByText('班组安全考试')).toBeVisible()
  await expect(evaluation).toBeHidden()
})
