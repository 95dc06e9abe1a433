/*
 * Checks what the web page does for an action when no native shell is around it. Each test starts
 * an action through `startPlugin`, plays the browser's or the learner's part with spies and
 * clicks, and waits for the answer. The waiting is needed because the web side is loaded on
 * demand. The object `phone` decides which browser the code believes it runs in, and is set back
 * after each test.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { startPlugin } from './index'

/**
 * Vitest moves `vi.mock` above the imports, so its factory can use only what is hoisted as well.
 */
const phone = vi.hoisted(() => ({ isPhoneMessenger: false, isWechat: false, isChromeOnAndroid: false }))
vi.mock('../env', async (original) => ({
  ...(await original<object>()),
  // A getter reads `phone` at each access, so a test can switch the browser after the modules have
  // loaded. A plain value would stay as it was at loading.
  get isPhoneMessenger() {
    return phone.isPhoneMessenger
  },
  get isWechat() {
    return phone.isWechat
  },
  get isChromeOnAndroid() {
    return phone.isChromeOnAndroid
  },
}))

/** Milliseconds: a busy machine takes its time to load what the page loads on demand. */
const patience = 20_000

useDemoBackend()
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  // Changes the object in place, because the getters hold on to this very one.
  Object.assign(phone, { isPhoneMessenger: false, isWechat: false, isChromeOnAndroid: false })
})

it('a web page opens in a tab, cut off from the app', async () => {
  // Starts with `opener` set, so the test can see it cut: with null there, the opened page has no
  // way back to the app's window.
  const tab = { opener: window, location: { href: '' } }
  vi.spyOn(window, 'open').mockReturnValue(tab as never)
  const done = vi.fn()
  startPlugin('visitUrl', { params: ['https://partner.example/a', 'A'], done })
  await vi.waitFor(() => expect(done).toHaveBeenCalledWith(''), patience)
  expect(tab).toEqual({ opener: null, location: { href: 'https://partner.example/a' } })
})

it.each([
  { gives: 'no tab', tab: null },
  { gives: 'the page itself for a tab', tab: window },
])('in WeChat, which gives $gives, the page takes the place of the app at once', async ({ tab }) => {
  // Both outcomes of `window.open` mean that there is no separate tab, so the address must go to
  // `location.assign` without a dialog.
  Object.assign(phone, { isPhoneMessenger: true, isWechat: true })
  vi.spyOn(window, 'open').mockReturnValue(tab)
  const assign = vi.spyOn(window.location, 'assign').mockReturnValue()
  const done = vi.fn()
  startPlugin('visitUrl', { params: ['https://partner.example/a', 'A'], done })
  await vi.waitFor(() => expect(assign).toHaveBeenCalledWith('https://partner.example/a'), patience)
  // The app goes, and can't answer any more.
  expect(done).toHaveBeenCalledBefore(assign)
})

it('a browser that opens no tab so late is asked for one by another tap', async () => {
  // Outside a messenger the same null leads to a dialog first. Its confirm button gives a fresh
  // tap, and as `open` still yields null, the page itself moves on.
  vi.spyOn(window, 'open').mockReturnValue(null)
  const assign = vi.spyOn(window.location, 'assign').mockReturnValue()
  startPlugin('visitUrl', { params: ['https://partner.example/a', 'A'] })
  const confirm = await vi.waitUntil(
    () => document.querySelector<HTMLElement>('.van-dialog__confirm'),
    patience,
  )
  confirm.click()
  await vi.waitFor(() => expect(assign).toHaveBeenCalledWith('https://partner.example/a'), patience)
})

it('a script address opens nothing', async () => {
  const open = vi.spyOn(window, 'open')
  const failed = vi.fn()
  startPlugin('visitUrl', { params: ['javascript:alert(1)', 'A'], failed })
  // Waits for the refusal first; checked earlier, `open` would be unused merely because the web
  // side hadn't loaded.
  await vi.waitFor(() => expect(failed).toHaveBeenCalled(), patience)
  expect(open).not.toHaveBeenCalled()
})

it.each([
  { where: 'at a computer', messenger: false, way: '请用手机相机扫描' },
  { where: 'in WeChat without its script', messenger: true, way: '请用聊天应用自带的“扫一扫”' },
])('without a scanner $where, the learner reads what scans the code', async ({ messenger, way }) => {
  Object.assign(phone, { isPhoneMessenger: messenger, isWechat: messenger })
  const done = vi.fn()
  startPlugin('scanner', { done })
  await vi.waitFor(() => expect(document.body.textContent).toContain(way), patience)
  // The caller is answered although nothing was scanned, so it doesn't wait for ever.
  expect(done).toHaveBeenCalledWith({ text: '' })
})

it('where nobody listens, the learner types what they would say', async () => {
  const done = vi.fn()
  startPlugin('voiceAs', { params: 'startAsr', done })
  const field = await vi.waitUntil(
    () => document.querySelector<HTMLInputElement>('.van-dialog input'),
    patience,
  )
  field.value = ' 灭火器 '
  // Setting `value` from code fires no event, so the dialog would not notice the text without this
  // one.
  field.dispatchEvent(new Event('input'))
  document.querySelector<HTMLElement>('.van-dialog__confirm')?.click()
  await vi.waitFor(() => expect(done).toHaveBeenCalled(), patience)
  // The answer is JSON text, and the spaces around the typed word are gone.
  expect(JSON.parse(done.mock.calls[0]![0] as string)).toMatchObject({ data: { content: '灭火器' } })
})

it('chosen pictures are uploaded, and no more of them than were asked for', async () => {
  phone.isChromeOnAndroid = true
  // Four files are offered and `canSelNum` is 2: the PDF falls out by its type, then a.png and
  // b.png are taken and c.png is left.
  const files = ['notes.pdf', 'a.png', 'b.png', 'c.png'].map((name) => {
    const type = name.endsWith('png') ? 'image/png' : 'application/pdf'
    return new File(['x'], name, { type })
  })
  // Takes the place of the file chooser. It is a `function`, not an arrow, because `this` must be
  // the input that was clicked.
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    // Without the second word, that browser offers no camera.
    expect(this.accept).toBe('image/*,android/allowCamera')
    // The real `files` setter accepts only a FileList, so the property is defined anew on this one
    // input.
    Object.defineProperty(this, 'files', { value: files })
    this.dispatchEvent(new Event('change'))
  })
  const answers: unknown[] = []
  startPlugin('openMedia', {
    iosParams: [{ type: 'photo', canSelNum: 2, mode: 'multiple' }],
    done: (answer) => answers.push(answer),
  })
  await vi.waitFor(() => expect(answers).toHaveLength(2), patience)
  // '0' comes before the files and tells, as the iOS shell does, that uploading has begun.
  expect(answers[0]).toBe('0')
  const pathTo = (name: string): object => ({ path: expect.stringMatching(`/${name}$`) })
  expect(answers[1]).toMatchObject([pathTo('a.png'), pathTo('b.png')])
})
