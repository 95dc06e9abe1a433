/*
 * Checks the bridge from `startPlugin` down to the native side, with a fake shell that writes down
 * each call instead of carrying it out. A test first awaits `bridgeOn`, which sets the platform
 * and loads the bridge afresh, then starts actions and compares `calls`. Where the native answer
 * matters, the test gives it by hand through `answer` or through a callback that its own fake has
 * kept. The table of cases covers the parameters for both platforms; the tests after it cover
 * callbacks, downloads and shells that lack something.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type * as Bridge from './index'
import type { PluginAction, PluginCall } from './index'
import type { Listener, PhoneShell } from './shell'

const agents = { android: 'Mozilla/5.0 (Linux; Android 11)', ios: 'Mozilla/5.0 (iPhone; iPhone OS 14_0)' }

/** What reached the native side: service or object, action, parameters. */
let calls: unknown[][]
/**
 * The callbacks of the latest recorded call; each new call overwrites them. Nothing empties this
 * between tests, so use it only after a call has been recorded.
 */
let answer: { done: Listener; failed: Listener }

function record(
  owner: string,
): (action: string, params: unknown[], done: Listener, failed: Listener) => void {
  return (action, params, done, failed) => {
    calls.push([owner, action, ...params])
    answer = { done, failed }
  }
}

/**
 * Must run before the bridge is used. `shell` is spread last and so replaces parts of the fake,
 * and an explicit `undefined` takes a part away.
 */
async function bridgeOn(platform: 'android' | 'ios', shell: object = {}): Promise<typeof Bridge> {
  vi.stubGlobal('navigator', { ...navigator, userAgent: agents[platform] })
  window.phoneShell = {
    // Android names the service in the call itself, whereas each iOS object is a function of its
    // own; this brings both to the form that `record` returns.
    exec: (service, action, params, done, failed) => record(service)(action, params, done, failed),
    objects: {
      Utils: record('Utils'),
      Gensee: record('Gensee'),
      Camera: record('Camera'),
      Videoplugin: record('Videoplugin'),
      WebView: record('WebView'),
    },
    ...shell,
  } as PhoneShell
  // Without the reset, the second test would get the modules already loaded, with whatever they
  // worked out for the first platform.
  vi.resetModules()
  return import('./index')
}

beforeEach(() => {
  calls = []
  setActivePinia(createPinia())
  // The phone is ready: a listener runs at once.
  const listen = document.addEventListener.bind(document)
  // `listen` was bound before the spy took the method's place; calling `document.addEventListener`
  // in here would reach the mock again without end. As `deviceready` runs its work synchronously,
  // Android calls are recorded before `startPlugin` returns.
  vi.spyOn(document, 'addEventListener').mockImplementation((type: string, work: unknown) => {
    if (type === 'deviceready') (work as () => void)()
    else listen(type, work as EventListener)
  })
})
afterEach(() => {
  // `hasShell` looks at this property alone, so a leftover would give the next test a shell.
  delete window.phoneShell
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const address = 'https://learn.example/a'
/**
 * Written out rather than built from `uploadPaths`, so that a changed path shows up as a failing
 * case.
 */
const upload = `${location.origin}/api/v1/human/file`

/**
 * `params` is a function so that each run gets its own list. A missing platform key means that the
 * case doesn't run there, unless both are missing: then it runs on both and expects no native
 * call.
 */
type Case = { action: PluginAction; params: () => unknown; android?: unknown[]; ios?: unknown[] }

const cases: Case[] = [
  {
    action: 'visitUrl',
    // Three parameters go in; Android gets all of them, iOS only the first two.
    params: () => [address, 'A', 'session'],
    android: ['AndUtilPlugin', 'webUrl', address, 'A', 'session'],
    ios: ['WebView', 'visitUrl', address, 'A'],
  },
  {
    action: 'appTip',
    // iOS expects the three texts as one parameter, hence the list within the list.
    params: () => ['Leave?', 'No', 'Yes'],
    android: ['AndUtilPlugin', 'popWindow', 'Leave?', 'No', 'Yes'],
    ios: ['Utils', 'viewPopUp', ['Leave?', 'No', 'Yes']],
  },
  {
    action: 'genseeBusiness',
    // The 11 picks the command and is taken off. Android is told whether to hide, so true becomes
    // false; iOS gets the true unchanged.
    params: () => [true, 11],
    android: ['LivePlugin', 'hideDoc', false],
    ios: ['Gensee', 'toggleDocView', true],
  },
  { action: 'genseeBusiness', params: () => ['Saved', 9], android: ['LivePlugin', 'toast', 'Saved'] },
  { action: 'genseeBusiness', params: () => ['Saved', 12], ios: ['Gensee', 'collectToast', 'Saved'] },
  {
    action: 'qnrtcBusiness',
    // The 2 is taken off, then iOS gets the name of the live room's function appended: one
    // parameter in, two out.
    params: () => ['{"msg":"Hi"}', 2],
    android: ['QNrtcPlugin', 'sendChatmsg', '{"msg":"Hi"}'],
    ios: ['Utils', 'execLiveFunctions', '{"msg":"Hi"}', 'sendMessage:'],
  },
  { action: 'qnrtcBusiness', params: () => [5] },
  { action: 'androidVideoBusiness', params: () => [33], android: ['VideoPlugin', 'display', 0] },
  { action: 'iosVideoBusiness', params: () => [34], ios: ['Videoplugin', 'display', 1] },
  {
    action: 'openMedia',
    params: () => [{ type: 'photo' }, { type: 'video' }],
    android: [
      'MediaPlugin',
      'initUi',
      { type: 'photo', url: `${upload}/upload` },
      { type: 'video', url: `${upload}/upload-video` },
    ],
    ios: [
      'Camera',
      'openCamera',
      { type: 'photo', url: `${upload}/upload-photo` },
      { type: 'video', url: `${upload}/upload-video` },
    ],
  },
  { action: 'voiceAs', params: () => ['startAsr'], android: ['VoiceAsPlugin', 'startAsr', 'startAsr'] },
]

describe.each(['android', 'ios'] as const)('on %s', (platform) => {
  it.each(cases.filter((row) => platform in row || !('ios' in row || 'android' in row)))(
    '$action reaches the native side in its own form',
    async ({ action, params, [platform]: expected }) => {
      const { startPlugin } = await bridgeOn(platform)
      startPlugin(action, { params: params() })
      // Compares the whole record, so a second, unwanted call fails the case too.
      expect(calls).toEqual(expected ? [expected] : [])
    },
  )

  it('an answer goes to the callbacks of this platform, also when one of them fails', async () => {
    const { startPlugin } = await bridgeOn(platform)
    const heard: string[] = []
    const call: PluginCall = {
      androidSuc: () => heard.push('android'),
      iosSuc: () => heard.push('ios'),
      failed: () => {
        throw new Error('a mistake of the caller')
      },
    }
    // Keeps the mistake thrown on purpose out of the test output.
    vi.spyOn(console, 'error').mockImplementation(() => undefined)
    startPlugin('visitUrl', { ...call, params: [address, ''] })
    answer.done('')
    // The native side calls this function, so the caller's exception must not travel back into it.
    expect(() => answer.failed()).not.toThrow()
    expect(heard).toEqual([platform])
  })
})

it('a share client is given only when both platforms ask for the same', async () => {
  const wechat = { Type: { WEBPAGE: 7 } }
  const { startPlugin, shareClient } = await bridgeOn('ios', { share: { WECHAT: wechat } })
  expect(shareClient('WECHAT')).toBe(wechat)
  // The page runs on iOS and its shell has WECHAT, yet the differing names alone lead to null.
  expect(startPlugin('getSocialShareItem', { androidParams: 'QQ', iosParams: 'WECHAT' })).toBeNull()
})

it('one download runs at a time, and the next may start as soon as the last has ended', async () => {
  const transfers: { source: string; range: string; done: Listener }[] = []
  const { startPlugin } = await bridgeOn('android', {
    createFileTransfer: () => ({
      download(
        source: string,
        _target: string,
        done: Listener,
        _failed: Listener,
        options: { headers: { Range: string } },
      ) {
        // Only keeps `done`: the download counts as running until the test calls it.
        transfers.push({ source, range: options.headers.Range, done })
      },
    }),
  })
  const fetchFile = (source: string, done?: () => void): void =>
    startPlugin('download_createDownloadTask', {
      params: { uriData: source, fileURL: '/a', start: 1000 },
      done,
    })

  fetchFile('before there is a transfer')
  startPlugin('download_initFileTransfer')
  // 'third' is requested from within the callback of 'first', so the bridge must release the
  // finished transfer before it tells the caller. 'second' is dropped, not queued.
  fetchFile('first', () => fetchFile('third'))
  fetchFile('second, while the first runs')
  transfers[0]?.done()

  expect(transfers.map(({ source, range }) => `${source} ${range}`)).toEqual([
    'first bytes=1000-',
    'third bytes=1000-',
  ])
})

it('an older shell stops nobody: what it lacks is left out, and who waits for it hears so', async () => {
  const { startPlugin } = await bridgeOn('ios', { push: undefined, objects: {} })
  const log = vi.spyOn(console, 'warn').mockReturnValue()
  startPlugin('pushPlugin_stopPush')
  startPlugin('clearNotificationsAndIconBadges')
  startPlugin('iosStartShareFunc')
  // One warning for each of the three actions above, and none of them throws.
  expect(log).toHaveBeenCalledTimes(3)

  const failed = vi.fn()
  startPlugin('openEpub', { params: ['book.epub'], failed })
  expect(failed).toHaveBeenCalledOnce()
})

it('without a native shell nothing is called and the loader that the caller raised goes down', async () => {
  const { startPlugin } = await bridgeOn('android')
  // Imported after `bridgeOn` has reset the modules, so this is the same `root` that the bridge
  // uses. An import at the top of the file would be another copy.
  const { root } = await import('../root')
  delete window.phoneShell
  root.loaded = true
  expect(startPlugin('getDeviceItem')).toBeUndefined()
  startPlugin('pushPlugin_resumePush')
  expect(root.loaded).toBe(false)
})
