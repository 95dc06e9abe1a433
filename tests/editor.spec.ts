/*
 * Bundles the RichEditor component into a single script and drives it on an otherwise empty page,
 * comparing the text and HTML it reports with what was typed, pasted or inserted. The bundle is
 * built before the tests run and kept in a shared variable; opening the editor serves a bare page
 * and injects that script. From then on the tests talk to the editor through the keyboard and
 * through objects the script puts on the window: writing a text value into the page state opens a
 * text, and the last reported content is read back from the same state. Reports may lag behind the
 * keys, so most expectations poll for them.
 */
import vue from '@vitejs/plugin-vue'
import { build, type Rollup } from 'vite'
import type { Locator, Page } from '@playwright/test'
import { expect, visitorTest as test } from './learner'

/** The editor alone on a page: the tests type into it as a phone's keyboard does. */
let script: string
// Runs before the first test of a worker, since a build for each test would be slow. The tests
// share nothing but the finished string.
test.beforeAll(async () => {
  const entry = 'virtual:editor-page'
  // The page object is reactive, so a test that assigns textValue makes Vue render the editor with
  // the new text. The two functions look up editor.value when they are called, because the ref is
  // filled only once the component is mounted.
  const source = `
    import { createApp, h, reactive, ref } from 'vue'
    import RichEditor from '/src/components/editor/RichEditor.vue'
    const editor = ref()
    const page = reactive({ textValue: '', said: { text: '', html: '' } })
    const onContentChange = (said) => (page.said = said)
    createApp({
      render: () => h(RichEditor, { ref: editor, placeholder: '写点什么', textValue: page.textValue, onContentChange }),
    }).mount('#editor')
    Object.assign(window, {
      page,
      holdPlace: () => editor.value.holdPlace(),
      insertEmbed: (...given) => editor.value.insertEmbed(...given),
    })`
  // With configFile off, no project settings reach this build, so the alias and the Vue plugin
  // have to be given here. With write off, the result comes back in memory and no file is left on
  // the disk.
  const output = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': '/src' } },
    plugins: [
      vue(),
      {
        name: 'editor-page',
        // The entry has no file on the disk: this hook claims its name and the next one supplies
        // its source. Returning undefined hands every other import on to Vite's usual resolution.
        resolveId: (id) => (id === entry ? id : undefined),
        load: (id) => (id === entry ? source : undefined),
      },
    ],
    build: {
      write: false,
      minify: false,
      rolldownOptions: { input: entry, output: { format: 'iife', codeSplitting: false } },
    },
  })) as Rollup.RollupOutput
  // The output may list assets such as styles beside the code, hence the search for the chunk.
  // Without code splitting there is one chunk, which can be injected as a plain script.
  script = output.output.find((file) => file.type === 'chunk')!.code
})

type Content = { text: string; html: string }
/**
 * Describes by hand what the page source assigns to window. That source is a string the type
 * checker can't see into, so a change there has to be repeated here.
 */
type Tools = {
  page: { textValue: string; said: Content }
  holdPlace: () => void
  insertEmbed: (kind: string, address: string) => void
}

/**
 * The route has to stand before the page is asked for. The served HTML sets its global and the
 * mount point first, and the bundle follows after loading. The returned box is found by the
 * placeholder, which serves as its accessible name. Each call loads a new page, so an editor
 * opened this way starts empty.
 */
async function openEditor(page: Page): Promise<Locator> {
  await page.route('/editor', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<!doctype html><script>_domain_ = origin + "/app/share"</script><div id="editor"></div>',
    }),
  )
  await page.goto('/editor')
  await page.addScriptTag({ content: script })
  return page.getByRole('textbox', { name: '写点什么' })
}

const said = (page: Page): Promise<Content> => page.evaluate(() => (window as unknown as Tools).page.said)
const insert = (page: Page, kind: string, address: string): Promise<void> =>
  page.evaluate(
    ([kind, address]) => (window as unknown as Tools).insertEmbed(kind!, address!),
    [kind, address],
  )

/**
 * Keys of the record are MIME types. The event is made by script, so the browser inserts nothing
 * by itself: whatever appears was put there by the editor's own handler.
 */
const paste = (box: Locator, given: Record<string, string>): Promise<void> =>
  box.evaluate((element, given) => {
    const data = new DataTransfer()
    for (const [type, words] of Object.entries(given)) data.setData(type, words)
    element.dispatchEvent(
      new ClipboardEvent('paste', { clipboardData: data, bubbles: true, cancelable: true }),
    )
  }, given)

test('pictures come to the end until the learner has put the cursor somewhere, then to the cursor', async ({
  page,
}) => {
  const box = await openEditor(page)
  await insert(page, 'image', '/a.png')
  await insert(page, 'image', '/b.png')
  await expect.poll(async () => (await said(page)).html).toMatch(/a\.png.*b\.png/)

  // The new text must be on the page before the click, or Home and the typing would act on the old
  // content. The cursor has to end up behind the inserted picture, so "!" lands between c.png and
  // the old words.
  await page.evaluate(() => ((window as unknown as Tools).page.textValue = '<p>灭火器</p>'))
  await expect(box).toHaveText('灭火器')
  await box.click()
  await page.keyboard.press('Home')
  await page.keyboard.type('小')
  await insert(page, 'image', '/c.png')
  await page.keyboard.type('!')
  await expect.poll(async () => (await said(page)).html).toMatch(/小<img[^>]*c\.png[^>]*>!灭火器/)
  await insert(page, 'video', 'javascript:alert(1)//http://a.example')
  expect((await said(page)).html).not.toContain('iframe')
})

test('pictures that take their time come where the cursor stood at the tap, and leave what is typed alone', async ({
  page,
}) => {
  const box = await openEditor(page)
  await box.click()
  await page.keyboard.type('ab')
  await page.keyboard.press('ArrowLeft')
  // Marks the spot between a and b. Typing makes "acd|b", the first picture goes to the mark, and
  // "e" still follows "d". The second picture goes behind the first and not before it, and "f"
  // closes the typing: a, 1.png, 2.png, cdef, b.
  await page.evaluate(() => (window as unknown as Tools).holdPlace())
  await page.keyboard.type('cd')
  await insert(page, 'image', '/1.png')
  await page.keyboard.type('e')
  await insert(page, 'image', '/2.png')
  await page.keyboard.type('f')
  await expect
    .poll(async () => (await said(page)).html)
    .toMatch(/^<p>a<img[^>]*1\.png[^>]*><img[^>]*2\.png[^>]*>cdefb<\/p>$/)
})

test('a word that is being composed counts, and hides the hint', async ({ page }) => {
  const box = await openEditor(page)
  await box.click()
  const hint = page.getByText('写点什么')
  await expect(hint).toBeVisible()
  // Playwright's keyboard can't leave a word half composed, so the composition is sent through the
  // DevTools protocol, which Chromium offers.
  const phone = await page.context().newCDPSession(page)
  await phone.send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 })
  await expect(hint).toBeHidden()
  // Apple's keyboard parts the syllables of "ok".
  await phone.send('Input.imeSetComposition', { text: 'o\u2006k', selectionStart: 3, selectionEnd: 3 })
  await expect.poll(() => said(page)).toEqual({ text: 'ok', html: '<p>ok</p>' })
  await phone.send('Input.insertText', { text: '你' })
  await expect.poll(async () => (await said(page)).text.trim()).toBe('你')
  await page.keyboard.press('Backspace')
  await expect(hint).toBeVisible()
  // An emptied editor has to report two empty strings, not the markup of an empty paragraph.
  expect(await said(page)).toEqual({ text: '', html: '' })
})

test('what is pasted brings its words, lists and links, no scripts and no looks', async ({ page }) => {
  const box = await openEditor(page)
  await box.click()
  await page.keyboard.type('ab')
  await page.keyboard.press('ArrowLeft')
  // The heading's words join the paragraph at the cursor, bold and colour go, the list and its
  // link stay, and the table cell becomes a paragraph. The cursor ends behind the last pasted
  // word, so "!" follows 四 and the old "b" comes after it.
  await paste(box, {
    'text/html':
      '<h1 style="color:red">一二三<img src=x onerror="document.title=1"></h1><script>1</script>' +
      '<ol><li>关<b>阀</b></li><li><a href="https://help.example/a">说明</a></li></ol><table><tr><td>四</td></tr></table>',
    'text/plain': '一二三',
  })
  await page.keyboard.type('!')
  await expect
    .poll(async () => (await said(page)).html)
    .toMatch(
      /^<p>a一二三<\/p><ol><li>关阀<\/li><li><a href="https:\/\/help\.example\/a"[^>]*>说明<\/a><\/li><\/ol><p>四!b<\/p>$/,
    )
  // The picture's error handler would have set this title, so the check shows that it did not run,
  // which the reported HTML alone can't tell.
  await expect(page).not.toHaveTitle('1')
})

test('what comes from Word, a table or Windows reads as it did there, and the learner writes on behind it', async ({
  page,
}) => {
  // Builds a list item as Word puts it on the clipboard: a plain paragraph whose number or bullet
  // sits in a span marked to be ignored. The mark "l" is expected to come out as "•", the others
  // as they are, each followed by one blank.
  const marked = (mark: string, words: string): string =>
    `<p style="text-indent:-18pt;mso-list:l0 level1 lfo1"><span style="mso-list:Ignore">${mark}<i>&nbsp;</i></span>${words}</p>`
  const word = `<p style="text-indent:24pt">起火时</p>${marked('一、', '关阀')}${marked('二、', '报警')}${marked('l', '119')}`
  const table = '<tr><th>班次</th><th>值班</th></tr><tr><th>早</th><td>周宁</td></tr>'
  // Each case holds the type, the pasted content and the text it must read as. Cells of a row are
  // parted by a full-width space, rows by a line break, and a Windows line end counts as one
  // break.
  const cases = [
    [
      'text/html',
      `<html xmlns:w="urn:schemas-microsoft-com:office:word">${word}</html>`,
      '起火时\n一、 关阀\n二、 报警\n• 119',
    ],
    ['text/html', `<table>${table}</table>`, '班次　值班\n早　周宁'],
    ['text/plain', '关阀\r\n报警', '关阀\n报警'],
  ] as const
  for (const [type, given, shown] of cases) {
    const box = await openEditor(page)
    await box.click()
    await page.keyboard.type('ab')
    await page.keyboard.press('ArrowLeft')
    await paste(box, { [type]: given })
    await page.keyboard.type('!')
    await expect.poll(async () => (await said(page)).text).toBe(`a${shown}!b\n`)
  }
})

test('a pasted screenshot stays out, and says so', async ({ page }) => {
  const box = await openEditor(page)
  await box.click()
  await page.keyboard.type('ab')
  // The paste helper sets strings only, so a file has to be added to the transfer's items here.
  await box.evaluate((element) => {
    const data = new DataTransfer()
    data.items.add(new File(['x'], 'a.png', { type: 'image/png' }))
    element.dispatchEvent(
      new ClipboardEvent('paste', { clipboardData: data, bubbles: true, cancelable: true }),
    )
  })
  await expect(page.getByText('图片不能直接粘贴或拖入')).toBeVisible()
  expect((await said(page)).html).toBe('<p>ab</p>')
})

test('a text that was written elsewhere keeps its emoji, films, lists and small figures', async ({
  page,
}) => {
  const box = await openEditor(page)
  const text =
    '<p>CO<sub>2</sub> &#xemoji7;</p><ul><li>A<ul><li>B</li></ul></li></ul>' +
    '<video src="https://films.example/a.mp4"></video><p>Ende</p>'
  await page.evaluate((text) => ((window as unknown as Tools).page.textValue = text), text)
  await box.getByText('Ende').click()
  await page.keyboard.press('End')
  await page.keyboard.type('!')
  await page.keyboard.press('Enter')
  // "3. " at the start of a line must stay typed text: the expected HTML has a paragraph there,
  // not a numbered list.
  await page.keyboard.type('3. 打开')
  // Tab leads on.
  await page.keyboard.press('Tab')
  await expect(box).not.toBeFocused()
  await expect
    .poll(async () => (await said(page)).html)
    .toMatch(
      /CO<sub>2<\/sub> &#xemoji7;<\/p><ul><li>A<ul><li>B<\/li><\/ul><\/li><\/ul>.*films\.example\/a\.mp4.*<p>Ende!<\/p><p>3. 打开<\/p>/,
    )
})

test('a text from a desk stays as it was until somebody changes it, and keeps its tables then', async ({
  page,
}) => {
  const box = await openEditor(page)
  const table =
    '<table width="300"><tbody><tr><td colspan="2">班次 &#xemoji7;</td></tr><tr><td><p>早</p><p>7:30</p></td><td>周宁</td></tr></tbody></table>'
  // The double blank in the tag, the class and the trailing space are details that parsing and
  // writing anew would lose. Until an edit, the reported HTML has to equal this string to the
  // character.
  const text = `<p  class="a"><span style="font-size: 17px">排\u2006班</span> </p>${table}<pre>a  b</pre><hr><p>完</p>`
  await page.evaluate((text) => ((window as unknown as Tools).page.textValue = text), text)
  await expect.poll(async () => (await said(page)).html).toBe(text)
  expect((await said(page)).text).toContain('周宁')

  await box.getByText('完').click()
  await page.keyboard.press('End')
  await page.keyboard.type('!')
  // One edit and the tidied form is reported, yet the table keeps its width, colspan and inner
  // paragraphs. Taking the edit back must bring the original string again.
  await expect
    .poll(async () => (await said(page)).html)
    .toBe(`<p><span style="font-size: 17px;">排 班</span></p>${table}<pre>a  b</pre><hr><p>完!</p>`)
  await page.keyboard.press('Backspace')
  await expect.poll(async () => (await said(page)).html).toBe(text)
})

test('indents stay as they were typed, also when a text is opened again', async ({ page }) => {
  const box = await openEditor(page)
  const text =
    '<p>　　一</p><p>&nbsp;&nbsp; 二&nbsp; 三 四</p><p>&nbsp;五</p><table><tbody><tr><td>　六</td></tr></tbody></table>'
  // The second round gives another text to an editor that already holds one. The differing last
  // word makes the value change and shows when the new text has arrived.
  for (const end of ['七', '八']) {
    await page.evaluate(
      (text) => ((window as unknown as Tools).page.textValue = text),
      `${text}<p>${end}</p>`,
    )
    await box.getByText(end).click()
    await page.keyboard.press('End')
    await page.keyboard.type('  !')
    await expect.poll(async () => (await said(page)).html).toBe(`${text}<p>${end}&nbsp; !</p>`)
  }
})

test('whoever taps a picture goes on writing behind it', async ({ page }) => {
  const box = await openEditor(page)
  // A data address needs no request, and the fixed size gives the finger something to hit.
  const picture = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40"/>'
  await page.evaluate(
    (html) => ((window as unknown as Tools).page.textValue = html),
    `<p>前面</p><p><img src='${picture}'></p>`,
  )
  await box.locator('img').tap()
  await page.keyboard.type('后面')
  await expect.poll(async () => (await said(page)).html).toMatch(/前面<\/p><p><img[^>]*>后面<\/p>$/)
})
