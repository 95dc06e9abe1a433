/*
 * Tests the feedback form and its pictures, three at most, mainly while the network or the
 * platform fails. The helpers feed the file picker with generated files and read back from the
 * demo backend what is stored for one account, so the tests compare real entries and not only
 * messages on the screen. Troubles are set before the tap that should meet them, and lasting ones
 * are cleared before the retry. Text and pictures must survive a reload, and a feedback whose
 * answer is lost must still be stored once.
 */
import type { Page } from '@playwright/test'
import { expect, flickerNetwork, received as asked, test, trouble } from './learner'

/** One pixel, as often as wanted: the names tell them apart. */
const pictures = (...names: string[]) =>
  names.map((name) => ({
    name,
    mimeType: 'image/png',
    buffer: Buffer.from(
      'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
      'base64',
    ),
  }))

async function choose(page: Page, ...names: string[]): Promise<void> {
  // The wait begins before the tap, since an event that fires earlier would be missed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加图片' }).click()
  await (await chooser).setFiles(pictures(...names))
}

async function received(page: Page, account: string): Promise<{ content: string; pictures: string[] }[]> {
  const answer = await page.request.get('/demo-backend/feedback', { params: { account } })
  const all = (await answer.json()) as { content: string; attachmentIds: string }[]
  // The ids come as a JSON list inside a string. Only what follows the last slash is kept, so a
  // path such as x/y/a.png compares as a.png.
  return all.map(({ content, attachmentIds }) => ({
    content,
    pictures: (JSON.parse(attachmentIds) as string[]).map((path) => path.split('/').pop()!),
  }))
}

test('on a bad network nothing is lost, and the feedback arrives once', async ({ page, learner }) => {
  const box = page.getByRole('textbox')
  const submit = page.getByRole('button', { name: '提交' })
  await page.goto('/#/profile/setting')
  await page.getByRole('button', { name: '意见反馈' }).click()
  await box.fill('课程视频打不开')

  await trouble(page, { path: 'upload-photo', cut: true })
  await choose(page, 'a.png', 'b.png')
  await expect(page.getByRole('button', { name: '重试' })).toHaveCount(2)
  // While pictures are missing, the form must refuse with a message and not send the text without
  // them.
  await submit.click()
  await expect(page.getByText('有图片没有传上去')).toBeVisible()
  await page.request.delete('/demo-backend/troubles')
  // Two buttons match here, so the tap names the first. The next line has no first() and therefore
  // demands that only one is left.
  await page.getByRole('button', { name: '重试' }).first().click()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('button', { name: '重试' })).toBeHidden()
  await expect(page.getByRole('progressbar')).toHaveCount(0)

  // A refused submission must keep the draft: the pictures are looked for after leaving the
  // screen, and again with the text after a reload.
  await trouble(page, { path: 'system/feedback', status: 500, times: 1 })
  await submit.click()
  await expect(page.getByText('提交失败')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '意见反馈' }).click()
  await expect(page.getByRole('img')).toHaveCount(2)
  await page.reload()
  await expect(box).toHaveValue('课程视频打不开')
  await expect(page.getByRole('img')).toHaveCount(2)

  // Only the answer is cut, so the feedback may be stored already when the page reports a failure.
  // The double tap, the reload and the second submission must still end in one entry.
  await trouble(page, { path: 'system/feedback', cut: 'answer', times: 1 })
  await submit.dblclick()
  await expect(page.getByText('网络连接失败')).toBeVisible()
  await page.reload()
  await submit.click()
  await page.getByRole('button', { name: '不用了' }).click()
  await expect(page).toHaveURL(/profile\/setting/)
  expect(await received(page, learner)).toEqual([{ content: '课程视频打不开', pictures: ['a.png', 'b.png'] }])
  await page.goto('/#/feedBack')
  await expect(page.getByText('0/300')).toBeVisible()
})

test('a photo that the lost network has taken with it goes out again with the next one', async ({ page }) => {
  // The handler neither answers the request nor passes it on, so the first upload hangs. The limit
  // of one lets the next upload through.
  await page.route(/upload-photo/, () => undefined, { times: 1 })
  await page.goto('/#/feedBack')
  await choose(page, 'a.png')
  await expect(page.getByRole('progressbar')).toBeVisible()
  await flickerNetwork(page)
  await expect(page.getByRole('progressbar')).toBeHidden()
  await expect(page.getByRole('img')).toHaveCount(1)
})

test('an upload can be taken back, and no more than three photos stand there', async ({ page, learner }) => {
  // The first one never arrives.
  await page.route(/upload-photo/, () => undefined, { times: 1 })
  await page.goto('/#/feedBack')
  // Of the four files, d.png is turned away. Deleting the hanging slow.png then leaves b.png and
  // c.png, which is what the backend must hold at the end.
  await choose(page, 'slow.png', 'b.png', 'c.png', 'd.png')
  await expect(page.getByText('最多只能上传三张图片')).toBeVisible()
  await expect(page.getByRole('button', { name: '添加图片' })).toBeHidden()
  await page.getByRole('button', { name: '删除图片1' }).click()
  await expect(page.getByRole('progressbar')).toHaveCount(0)

  await page.getByRole('textbox').fill('建议')
  const submit = page.getByRole('button', { name: '提交' })
  // The platform is slow, and the page is loaded anew before it hears the answer.
  await trouble(page, { path: 'system/feedback', holds: true, times: 1 })
  await submit.click()
  // The reload has to wait until the platform has been asked; any earlier, there might be no first
  // submission for the second one to repeat.
  await expect.poll(() => asked(page, 'system/feedback')).toHaveLength(1)
  await page.reload()
  await page.request.delete('/demo-backend/troubles')
  await submit.click()
  await page.getByRole('button', { name: '不用了' }).click()
  await expect
    .poll(() => received(page, learner))
    .toEqual([{ content: '建议', pictures: ['b.png', 'c.png'] }])
})

for (const platform of ['android', 'ios']) {
  test(`the picker of an ${platform} phone serves, too`, async ({ page, learner }) => {
    await page.goto(`/?phone=${platform}#/feedBack`)
    await page.request.post('/demo-backend/troubles', { data: { path: 'file/upload', cut: true } })
    await choose(page, 'a.png')
    await expect(page.getByRole('button', { name: '重试' })).toBeVisible()
    await page.request.delete('/demo-backend/troubles')
    // Here the retry opens the picker again, so a second chooser is awaited. The two new files
    // take the place of the failed one: two pictures, not three.
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '重试' }).click()
    await (await chooser).setFiles(pictures('a.png', 'b.png'))
    await expect(page.getByRole('img')).toHaveCount(2)
    await page.getByRole('textbox').fill('建议')
    await page.getByRole('button', { name: '提交' }).click()
    await expect(page.getByText('提交成功')).toBeVisible()
    expect(await received(page, learner)).toEqual([{ content: '建议', pictures: ['a.png', 'b.png'] }])
  })
}

test('what would pass the limit changes nothing, and emoji are refused as they are typed', async ({
  page,
}) => {
  await page.goto('/#/feedBack')
  const box = page.getByRole('textbox')
  const submit = page.getByRole('button', { name: '提交' })
  await submit.click()
  await expect(page.getByText('内容不能为空')).toBeVisible()
  await box.fill('学'.repeat(299))
  // Two syllables are typed as letters first, which may pass the limit, and become one character.
  const phone = await page.context().newCDPSession(page)
  // With 299 characters in the box, the two letters make 301 while they are being composed; the
  // one character that replaces them makes 300, which is allowed.
  await phone.send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 })
  await phone.send('Input.insertText', { text: '你' })
  await expect(box).toHaveValue(`${'学'.repeat(299)}你`)
  await page.keyboard.type('a')
  await expect(page.getByText('最多 300 字')).toBeVisible()
  await expect(page.getByText('300/300')).toBeVisible()
  await box.fill('很好😀')
  await expect(page.getByText('暂不支持输入表情!')).toBeVisible()
})

test('whoever has forbidden the camera on Android reads where to allow it', async ({ page }) => {
  await page.goto('/?phone=android#/feedBack')
  const add = page.getByRole('button', { name: '添加图片' })
  await expect(add).toBeVisible()
  // Makes the phone bridge call its fifth argument, the failure callback, whatever it is asked
  // for. The visible button above shows that the app has started before the bridge is touched.
  await page.evaluate(() => (window.phoneShell!.exec = (...[, , , , failed]) => failed()))
  await add.click()
  await expect(page.getByText('请在手机设置中允许')).toBeVisible()
})
