/*
 * Drives the app through writing, editing and sending posts, answers and shares, and judges it by
 * what stands on the screen and by the requests that went out. The small locators and
 * `choosePictures` do the learner's part, while `sent` reads back what the backend was asked to
 * change. Where a test needs a bad moment, `hold` or `troubleOnce` is set up before the press that
 * sends the request, since a request already under way can't be caught. Held requests wait for
 * `isAsked`, let the test act in the meantime, and go on with `release`. Titles often carry the
 * learner's name, by which the post is found again.
 */
import type { Locator, Page } from '@playwright/test'
import {
  expect,
  hold,
  keptByPhone,
  openHome,
  readOldCopy,
  received,
  test,
  trouble,
  type ReceivedRequest,
} from './learner'
import { publish } from './posts'

/**
 * `exact` matters: Playwright otherwise matches parts of a name, so 发布 would also find 发布内容, and a
 * click on two matches fails.
 */
const button = (page: Page, name: string): Locator => page.getByRole('button', { name, exact: true })
/**
 * Title and text are told apart by position alone: the first text box and the last. On a screen
 * with a single box both locators mean the same one.
 */
const titleField = (page: Page): Locator => page.getByRole('textbox').first()
const textField = (page: Page): Locator => page.getByRole('textbox').last()
/**
 * The text may be any part of the card, so a card is still found by its old title after something
 * was added behind it.
 */
const card = (page: Page, text: string): Locator => page.getByRole('article').filter({ hasText: text })

/**
 * Reading a list can use the same path as posting to it. Without the GETs, the length of the
 * result is the number of attempts to change something.
 */
const sent = async (page: Page, path: string) =>
  (await received(page, path)).filter(({ method }) => method !== 'GET')
/**
 * `data` is spread last, so a caller could still set its own `times`.
 */
const troubleOnce = (page: Page, data: object) => trouble(page, { times: 1, ...data })

/**
 * The name is also written into the SVG, so two pictures differ in content and not just in file
 * name.
 */
const picture = (name: string): { name: string; mimeType: string; buffer: Buffer } => ({
  name: `${name}.svg`,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40"><title>${name}</title></svg>`,
  ),
})

async function choosePictures(page: Page, names: string[]): Promise<void> {
  // Listening starts before the click, or the event could pass unheard. It is awaited only
  // afterwards, as nothing opens the chooser until the button is pressed.
  const chooser = page.waitForEvent('filechooser')
  await button(page, '添加图片').click()
  await (await chooser).setFiles(names.map(picture))
}

test('a question goes from a draft to everybody, once, over a bad network', async ({ page, learner }) => {
  const title = `${learner}：小票丢了怎么退货？`
  await page.goto('/#/writeArticl/new/question')
  await titleField(page).fill(title)
  // Typed rather than filled in, so that the caret stays behind the words. The pictures go in
  // there, and the content is later expected to have three of them right after the text.
  await textField(page).click()
  await page.keyboard.type('先查会员记录')
  await choosePictures(page, ['a', 'b', 'c'])
  await expect(textField(page).locator('img')).toHaveCount(3)

  await button(page, '选择标签，最多添加5个').click()
  await button(page, '门店销售').click()
  await button(page, '自定义标签').click()
  // Eleven characters go in and ten stay: the last one, 呢, is cut off. The tag is looked for by
  // its ten characters from here on.
  await page.getByLabel('自定义标签').fill('退货与换货怎么办才好呢')
  await expect(page.getByLabel('自定义标签')).toHaveValue('退货与换货怎么办才好')
  const added = await hold(page, /topic\/quick-add/)
  await button(page, '提交').click()
  await added.isAsked
  // The author leaves the tags while the new one is still being added. The ready-made tag shows at
  // once, the author's own only after `release`.
  await page.goBack()
  await expect(button(page, '移除门店销售')).toBeVisible()
  added.release()
  await expect(button(page, '移除退货与换货怎么办才好')).toBeVisible()
  // Reloading sooner could lose the tag: showing it and keeping it on the phone are two steps, so
  // this polls for the second.
  await expect.poll(() => keptByPhone(page)).toContain('退货与换货怎么办才好')
  // Somebody calls, and the phone has closed the app.
  await page.reload()
  // The reload comes up on the tag screen again. Title, text and tags must therefore have come
  // from what the phone kept, not from the page's memory.
  await button(page, '提交').click()
  await expect(titleField(page)).toHaveValue(title)
  await expect(textField(page)).toContainText('先查会员记录')
  await expect(button(page, '移除门店销售')).toBeVisible()

  // A title with a forbidden word is stopped before it is posted: the count of two further down
  // has no room for this press.
  await titleField(page).fill('谁能代刷课程？')
  await button(page, '发布').click()
  await expect(page.getByText(/敏感词.*代刷/)).toBeVisible()
  await titleField(page).fill(title)

  await troubleOnce(page, { path: 'question/question', status: 400 })
  await button(page, '发布').click()
  await expect(page.getByText('发布失败')).toBeVisible()
  // It arrives, and the answer doesn't. Nor can the app look at once, as it could before.
  await troubleOnce(page, { path: 'question/question', cut: 'answer' })
  // Two troubles for the same path, each good for one request, so the app can't learn from the
  // learner's own questions straight away whether the post arrived.
  await troubleOnce(page, { path: 'question/my-question' })
  await troubleOnce(page, { path: 'question/my-question', status: 500 })
  await button(page, '发布').click()
  // Two so far: the one refused with 400 and the one whose answer was cut off.
  await expect.poll(async () => (await sent(page, 'question/question')).length).toBe(2)
  // While the outcome is unknown the draft has to stay, or a post that really was lost would be
  // gone for good.
  await expect(titleField(page)).toHaveValue(title)
  // The third press reports success without a third request, as the count below is still two.
  // Sending again here would put the question into the feed twice.
  await button(page, '发布').click()
  await expect(page.getByText('发布成功')).toBeVisible()

  const posts = await sent(page, 'question/question')
  expect(posts).toHaveLength(2)
  const { content, topicIds } = posts[1]!.body
  expect(content).toMatch(/先查会员记录(<img[^>]*>){3}/)
  // The ready-made tag has a fixed id and comes first. The id of the new tag is made on the way,
  // so only its beginning is checked.
  expect(topicIds).toMatch(/^topic-store,topic-./)

  await page.goto('/#/ask')
  await expect(card(page, title)).toHaveCount(1)
  // Success is what ends the draft: the next new question starts empty.
  await page.goto('/#/writeArticl/new/question')
  await expect(titleField(page)).toHaveValue('')
  await expect(textField(page)).toHaveText('')
})

test('in a long post, no new line stands below the bar with the picture button', async ({ page }) => {
  await page.goto('/#/writeArticl/new/article')
  await textField(page).click()
  // Pixels between the lower edge of the last line and the upper edge of the picture button. With
  // the button at 700 and a line of height 24 at 660, that is 700 - 660 - 24 = 16; a line at 690
  // gives -14 and lies behind the bar.
  const room = async (): Promise<number> => {
    const line = (await textField(page).locator('p').last().boundingBox())!
    return (await button(page, '添加图片').boundingBox())!.y - line.y - line.height
  }
  for (let lines = 1; lines < 25; lines++) {
    await page.keyboard.press('Enter')
    // Checked after each of the 24 new lines, not just at the end, and polled because scrolling
    // may follow the key a little later.
    await expect.poll(room).toBeGreaterThan(0)
  }
  // A paste event made by a script inserts nothing by itself, so the text can only get in through
  // the field's own handler. `cancelable` lets that handler call `preventDefault`, as with a real
  // paste.
  await textField(page).evaluate((field) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/plain', '一、带伞\n二、关灯')
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  })
  await expect(textField(page)).toContainText('关灯')
  await expect.poll(room).toBeGreaterThan(0)
})

test('an edit keeps its topics, waits for its author, and is nobody else’s', async ({ page, learner }) => {
  await sent(page, '')
  const title = `${learner}：样品能借出去吗`
  const id = await publish(page, 'question', { title })
  await publish(page, 'question', { title: `${learner}：另一个问题` })
  await page.goto('/#/ask')
  await page.getByRole('tab', { name: '推荐' }).click()
  const edit = async (of: string): Promise<void> => {
    await card(page, of).getByRole('button', { name: '更多操作' }).click()
    await page.getByRole('button', { name: '编辑', exact: true }).click()
  }
  await edit(title)
  await expect(titleField(page)).toHaveValue(title)
  // Changed but not sent. The other question must then open with its own title, and this one with
  // the added question mark: an unfinished edit belongs to one post.
  await titleField(page).fill(`${title}？`)
  await page.goBack()
  await edit('另一个问题')
  await expect(titleField(page)).toHaveValue(`${learner}：另一个问题`)
  await page.goBack()
  await edit(title)
  await expect(titleField(page)).toHaveValue(`${title}？`)
  await button(page, '发布').click()
  await expect(page.getByText('编辑成功')).toBeVisible()

  // The tuple type only tells TypeScript that there is a first request. Had none gone out, taking
  // `body` from it would throw.
  const [{ body }] = (await sent(page, 'update-question-app')) as [ReceivedRequest]
  // The text was never touched here, so it has to come back just as it was published.
  expect(body).toMatchObject({ id, title: `${title}？`, content: '<p>请教大家</p>' })
  // An edited question sends its topics as JSON text with one object per topic, unlike a new one,
  // which sends ids joined by commas.
  expect(JSON.parse(body.topics!)).toEqual([{ topicId: 'topic-store' }, { topicId: 'topic-customer' }])
  await expect(card(page, `${title}？`)).toBeVisible()
})

test('a new post is found again behind another one that was changed on the way', async ({
  page,
  learner,
}) => {
  const old = `${learner}：旧问题`
  await publish(page, 'question', { title: old })
  await page.goto('/#/writeArticl/new/article')
  await titleField(page).fill('新文章')
  await page.goto('/#/writeArticl/new/question')
  // The article's draft must not turn up in the question form: each kind of post has its own.
  await expect(titleField(page)).toHaveValue('')
  await titleField(page).fill(learner)
  // The old question's title begins with the learner's name, so the new title leads to a button
  // for it.
  await page.getByRole('button', { name: old }).click()
  await page.getByRole('button', { name: '更多操作' }).first().click()
  await button(page, '编辑').click()
  await expect(titleField(page)).toHaveValue(old)
  await page.goBack()
  // The second step back may only start once the first has landed on the question's page.
  await page.waitForURL(/qDetails/)
  await page.goBack()
  await expect(titleField(page)).toHaveValue(learner)
})

test('a post that arrives after its author has gone back stands in the feed', async ({ page, learner }) => {
  await page.goto('/#/ask')
  await button(page, '发布内容').click()
  await page.getByRole('dialog').getByRole('button', { name: '发布内容' }).click()
  await titleField(page).fill(`${learner}：等不及了`)
  const sending = await hold(page, /question\/article$/)
  await button(page, '发布').click()
  await sending.isAsked
  await page.goBack()
  // The feed is already on the screen while the post is held up. The card must therefore join a
  // feed that was there before it.
  await expect(page.getByRole('article').first()).toBeVisible()
  sending.release()
  await expect(card(page, `${learner}：等不及了`)).toBeVisible()
})

test('a new post comes into the feed, also where the platform is slow to know of it', async ({
  page,
  learner,
}) => {
  await readOldCopy(page, /question\/article$/)
  await page.goto('/#/ask')
  // The feed is loaded before the post is written, so the new card can't be owed to that first
  // load.
  await expect(page.getByRole('article').first()).toBeVisible()
  await button(page, '发布内容').click()
  await page.getByRole('dialog').getByRole('button', { name: '发布内容' }).click()
  await titleField(page).fill(`${learner}：新的`)
  await button(page, '发布').click()
  await expect(card(page, `${learner}：新的`)).toBeVisible()
})

test('whoever leaves before a picture has arrived is asked', async ({ page }) => {
  await page.goto('/#/ask')
  await button(page, '发布内容').click()
  await page.getByRole('dialog').getByRole('button', { name: '发布内容' }).click()
  await textField(page).fill('货架怎么摆')
  await troubleOnce(page, { path: 'upload-photo', status: 500 })
  await choosePictures(page, ['a'])
  await button(page, '重试').waitFor()
  // The tags don't end an upload.
  await button(page, '选择标签，最多添加5个').click()
  await button(page, '提交').click()
  await page.goBack()
  // 取消 in the dialog means staying. The failed picture must still be there to be tried again.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  // The trouble was good for one upload, so this one gets through. With nothing left on its way,
  // going back then leads straight to the feed.
  await button(page, '重试').click()
  await expect(textField(page).locator('img')).toHaveCount(1)
  await page.goBack()
  await expect(page.getByRole('article').first()).toBeVisible()
})

test('an answer that is only a picture goes out once that has arrived', async ({ page }) => {
  await page.goto('/#/sendMessage/question-2/1/qDetails')
  const upload = await hold(page, /upload-photo/)
  await choosePictures(page, ['a'])
  await upload.isAsked
  await button(page, '发布').click()
  // With the upload still held, the answer would be empty. The press is turned down and isn't made
  // up for later: the author presses again.
  await expect(page.getByText('图片还在上传')).toBeVisible()
  upload.release()
  await expect(textField(page).locator('img')).toHaveCount(1)
  await button(page, '发布').click()
  await expect(page.getByText('回复成功')).toBeVisible()
})

const pictures = [
  { of: 'a person', screen: '/profile/center/own', add: '更换头像' },
  { of: 'new knowledge', screen: '/knowledge/add-knowledge', add: '图片或视频' },
  { of: 'some feedback', screen: '/feedBack', add: '添加图片' },
]
// Makes one test per row, so each screen starts with a fresh page and fails under its own name.
for (const { of, screen, add } of pictures)
  test(`the picture of ${of} isn’t lost without a question`, async ({ page }) => {
    await openHome(page)
    await page.goto(`/#${screen}`)
    const sending = await hold(page, /upload-photo/)
    const chooser = page.waitForEvent('filechooser')
    await button(page, add).click()
    await (await chooser).setFiles(picture('a'))
    await sending.isAsked
    await button(page, '返回').click()
    await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
    sending.release()
    // A screen may show the picture from the address it was uploaded to or from the phone's own
    // copy; either proves that it wasn't lost.
    await expect(page.locator('img[src*="a.svg"], img[src^="blob:"]')).toBeVisible()
  })

test('an edit outlives its session', async ({ page, learner }) => {
  const title = `${learner}：请审核`
  await publish(page, 'question', { title })
  await page.goto('/#/profile/myAskQuestion')
  await card(page, title).getByRole('button', { name: '编辑' }).click()
  await titleField(page).fill(`${title}，改过`)
  // Ends the session behind the app's back. The page learns of it only when the next press sends
  // something.
  await page.request.post('/demo-backend/end-session', { data: { account: learner } })
  await button(page, '发布').click()

  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await button(page, '登录').click()
  // Signing in leads back to the edit with its change, but doesn't send it: that takes another
  // press.
  await expect(titleField(page)).toHaveValue(`${title}，改过`)
  await button(page, '发布').click()
  await expect(page.getByText('编辑成功')).toBeVisible()
  await expect(page).toHaveURL(/myAskQuestion/)
})

test('whoever changes the topics of a share loses nothing else, and the next post has none of them', async ({
  page,
  learner,
}) => {
  const title = `${learner}：推荐一门课`
  // Spread into the published share and again into what the update must contain, so a field lost
  // in between shows.
  const shared = { shareObjectId: 'fire-safety', shareType: '1', shareTitle: '消防安全入门' }
  const id = await publish(page, 'share', { title, ...shared })
  await page.goto(`/#/share/edit/${id}/1`)
  await titleField(page).fill(`${title}，值得学`)
  await textField(page).click()
  await page.keyboard.press('End')
  await page.keyboard.type('！')
  await button(page, '选择标签，最多添加5个').click()
  await button(page, '搜索标签').click()
  await page.getByRole('searchbox').fill('急救')
  await page.keyboard.press('Enter')
  await button(page, '急救知识').click()
  // The share had store and customer. First aid is added and store removed, which leaves customer
  // and first aid, in that order.
  await button(page, '移除门店销售').click()
  await button(page, '提交').click()
  await expect(titleField(page)).toHaveValue(`${title}，值得学`)

  // For one request the check of words objects to a harmless one. The same title passes at the
  // next press, so the refusal must not stick.
  await troubleOnce(page, { path: 'judge-str', body: '["值得"]' })
  await button(page, '发布').click()
  await expect(page.getByText('敏感词“值得”')).toBeVisible()
  await button(page, '发布').click()
  await expect(page.getByText('分享成功')).toBeVisible()
  const [{ body }] = (await sent(page, 'update-share')) as [ReceivedRequest]
  expect(body).toMatchObject({ title: `${title}，值得学`, content: '<p>请教大家！</p>', ...shared })
  expect(body.topicIds).toBe('topic-customer,topic-first-aid')

  await page.goto('/#/writeArticl/new/article')
  await expect(page.getByText('选择标签，最多添加5个')).toBeVisible()
  await expect(titleField(page)).toHaveValue('')
})

test('a shared course counts once its post stands, and a film belongs to its post', async ({
  page,
  learner,
}) => {
  // The film is on its way for longer than other requests to the file service may take.
  await page.addInitScript(() => {
    // The film is slowed to 1500 ms, and a limit of 480,000 ms is turned into 1000 ms. A film sent
    // under that common limit would be cut off after a second, so it needs a limit of its own.
    // Other values pass unchanged, and `call` hands the native setter the request it belongs to.
    const { set } = Object.getOwnPropertyDescriptor(XMLHttpRequest.prototype, 'timeout')!
    Object.defineProperty(XMLHttpRequest.prototype, 'timeout', {
      set(milliseconds: number) {
        set!.call(this, milliseconds === 480_000 ? 1000 : milliseconds)
      },
    })
  })
  await page.goto('/#/study/course/detail/fire-safety/6/true')
  await button(page, '分享').click()
  await button(page, 'Murmel').click()
  await page.getByPlaceholder('填写你的分享标题').fill(`${learner}：一起学`)
  await troubleOnce(page, { path: 'question/share', status: 400 })
  await button(page, '发布').click()
  await expect(page.getByText('发布失败')).toBeVisible()
  // A share that failed must not count. After success the count is polled, as it may go out later
  // than the message.
  expect(await sent(page, 'count-share')).toEqual([])
  await button(page, '发布').click()
  await expect(page.getByText('发布成功')).toBeVisible()
  await expect.poll(async () => (await sent(page, 'count-share')).length).toBe(1)

  await page.goto('/#/writeArticl/new/article')
  await titleField(page).fill(`${learner}：橱窗怎么布置`)
  await troubleOnce(page, { path: 'upload-video', delay: 1500 })
  // A film whose cover gets lost need not travel again.
  await troubleOnce(page, { path: 'upload-photo', status: 503 })
  const upload = await hold(page, /upload-video/)
  const chooser = page.waitForEvent('filechooser')
  await button(page, '添加视频').click()
  // The path is relative to the directory the tests are started from.
  await (await chooser).setFiles('demo/backend/files/works-fold.mp4')
  await button(page, '发布').click()
  await expect(page.getByText('视频还在上传')).toBeVisible()
  await expect(button(page, '添加视频')).toBeHidden()
  upload.release()
  // Given more time, because the film is delayed and its cover fails once on the way.
  await expect(button(page, '播放视频')).toBeVisible({ timeout: 20_000 })
  await button(page, '发布').click()
  await expect(page.getByText('发布成功')).toBeVisible()
  const [{ body }] = (await sent(page, 'question/article')) as [ReceivedRequest]
  expect(body.videoPath).toMatch(/^http.*\.mp4$/)
})

test('who records a film begins with the phone’s recorder, and posts nothing without one', async ({
  page,
  learner,
}) => {
  await page.goto('/?phone=android#/ask')
  await button(page, '发布内容').click()
  const recorder = page.waitForEvent('filechooser')
  await button(page, '录视频').click()
  await recorder
  // The list of calls lives in the page, so a reload starts it anew. The later `false` thus says
  // that the reloaded screen didn't open the recorder a second time.
  const opensRecorder = (): Promise<boolean> =>
    page.evaluate(() => JSON.stringify(window.demoPhone!.calls).includes('openShortVideo'))
  expect(await opensRecorder()).toBe(true)
  // The phone has ended the page behind it.
  await page.reload()
  await expect(page.getByText('刚才的图片或视频没有传上去')).toBeVisible()
  await titleField(page).fill(`${learner}：三分钟叠好样衣`)
  await button(page, '发布').click()
  await expect(page.getByText('视频上传后才能进行发布')).toBeVisible()
  expect(await opensRecorder()).toBe(false)
  const film = page.waitForEvent('filechooser')
  await button(page, '添加视频').click()
  // Four bytes that no player could show: only name and type make this a film, and that is enough
  // to post it.
  await (await film).setFiles({ name: 'a.mp4', mimeType: 'video/mp4', buffer: Buffer.from('film') })
  await button(page, '播放视频').waitFor()
  await button(page, '发布').click()
  await expect(page.getByText('发布成功')).toBeVisible()
})
