import type { Listener, PhoneShell } from '@/commons/plugin/shell'
import { fileControls } from './files'
import { calls, noted, type NativeCall } from './journal'

export type Platform = 'android' | 'ios'
type NetworkType = PhoneShell['network']['type']

/** A restart of the app changes nothing of the phone's network. */
const networkKey = 'demo-phone-network'

/** What the phone knows about itself while the page lives. */
export const device = {
  platform: 'android' as Platform,
  network: (sessionStorage.getItem(networkKey) ?? (navigator.onLine ? 'wifi' : 'none')) as NetworkType,
  isPutAside: false,
  isPushStopped: false,
  /** A link that waits until the app asks for it. */
  universalLink: '',
  /** Other firms' apps that the learner has on the phone. */
  installed: { WECHAT: true, QQ: true, WEIBO: true },
}

/** Who hears what the phone tells again and again. */
export const listeners = {
  lifeCycle: silence,
  notification: silence,
  recording: silence,
  wakePhrase: silence,
}

function silence(_answer?: unknown): void {}

const notificationKey = 'demo-phone-notification'

/** The notification that has started the app: an iPhone tells of it at once, Android when the app asks. */
export function tellStartNotification(): void {
  const notification = sessionStorage.getItem(notificationKey)
  sessionStorage.removeItem(notificationKey)
  if (notification) deviceControls.fireNotification(JSON.parse(notification))
}

const shareIntentKey = 'demo-phone-share'

/** As long as the app runs, Android names what was shared to start it. */
export function shareIntent(): string {
  return sessionStorage.getItem(shareIntentKey) ?? JSON.stringify({ id: '', type: '', resourceID: '0' })
}

/** Things that happen to a phone, for tests and for the control panel: `window.demoPhone`. */
export type DeviceControls = {
  calls: NativeCall[]
  firePause: () => void
  fireResume: () => void
  fireOnline: (type?: 'wifi' | 'cellular') => void
  fireOffline: () => void
  /** The learner opens a notification, which may start the app. False while push is stopped: none arrives then. */
  fireNotification: (notification: {
    text: string
    title?: string
    link?: string
    startsApp?: boolean
  }) => boolean
  /** iOS: a link outside the app brings it to the front. */
  fireUniversalLink: (link: { id: string; type: string }) => void
  /** Android: something is shared to the app, which starts anew. */
  fireShareIntent: (share: { id: string; type: string; resourceID?: string }) => void
  /** Puts another firm's app on the phone, or takes it off. What was shared with it stands in `calls`. */
  install: (client: keyof typeof device.installed, isInstalled: boolean) => void
  /** iOS: a recording of the screen begins or ends. */
  fireRecording: (isRecording: boolean) => void
  /** The learner says the wake phrase. */
  fireWakePhrase: () => void
}

export const deviceControls: DeviceControls = {
  calls,
  firePause() {
    device.isPutAside = true
    listeners.lifeCycle('0')
    fire('pause')
  },
  fireResume() {
    device.isPutAside = false
    listeners.lifeCycle('1')
    fire('resume')
  },
  fireOnline(type = 'wifi') {
    changeNetwork(type)
    fire('online')
  },
  fireOffline() {
    changeNetwork('none')
    fire('offline')
  },
  fireNotification({ text, title = '', link = '', startsApp }) {
    if (device.isPushStopped) return false
    if (startsApp) {
      startAnew(notificationKey, { text, title, link })
    } else if (device.platform === 'android') {
      listeners.notification({ title, alert: text, extras: link ? { url: link } : {} })
    } else {
      const event = new Event('jpush.openNotification')
      document.dispatchEvent(Object.assign(event, { aps: { alert: text }, url: link }))
    }
    return true
  },
  fireUniversalLink({ id, type }) {
    deviceControls.firePause()
    // Before the app went, it said last that earlier links are to be forgotten: the phone does that first.
    setTimeout(() => {
      device.universalLink = `${location.origin}/open?id=${encodeURIComponent(id)}&type=${type}`
      deviceControls.fireResume()
    })
  },
  fireShareIntent({ id, type, resourceID = '' }) {
    startAnew(shareIntentKey, { id, type, resourceID })
  },
  install(client, isInstalled) {
    device.installed[client] = isInstalled
  },
  fireRecording: (isRecording) => listeners.recording(isRecording),
  fireWakePhrase: () => listeners.wakePhrase(JSON.stringify({ type: 'wp', data: { content: '你好小学' } })),
}

/** On Android, a page of the phone's own pauses the app that it covers. Gives the function that brings the app back. */
export function coverApp(): () => void {
  if (device.platform !== 'android') return () => undefined
  fire('pause')
  return () => fire('resume')
}

/** The app had ended, and with it what its page had kept for the visit. The phone itself remembers what starts it. */
function startAnew(key: string, reason: object): void {
  for (const kept of Object.keys(sessionStorage)) {
    if (!kept.startsWith('demo-phone') || kept === shareIntentKey) sessionStorage.removeItem(kept)
  }
  sessionStorage.setItem(key, JSON.stringify(reason))
  location.reload()
}

function changeNetwork(type: NetworkType): void {
  device.network = type
  sessionStorage.setItem(networkKey, type)
}

function fire(event: string): void {
  document.dispatchEvent(new Event(event))
}

/** The event `deviceready` comes once; whoever asks for it later is served at once. */
export function becomeReady(): void {
  const listen = document.addEventListener.bind(document) as typeof document.addEventListener
  let isReady = false
  document.addEventListener = (...[type, listener, options]: Parameters<typeof listen>): void => {
    if (type !== 'deviceready' || !isReady) return listen(type, listener, options)
    const event = new Event('deviceready')
    if (typeof listener === 'function') listener.call(document, event)
    else listener?.handleEvent(event)
  }
  addEventListener('load', () => {
    isReady = true
    fire('deviceready')
  })
}

const weChatCode = 'demo-wechat-code'

/** Published plugins that only do their work and say yes. */
export const plugins: Pick<
  PhoneShell,
  'device' | 'network' | 'keepAwake' | 'splashScreen' | 'statusBar' | 'savePhoto' | 'share' | 'push'
> = {
  device: {
    model: 'Demo Phone',
    version: '11',
    manufacturer: 'Demo',
    freeSpace: (done) => done(fileControls.freeBytes),
  },
  network: {
    get type() {
      return navigator.onLine ? device.network : 'none'
    },
  },
  ...noted('phone', {
    keepAwake: () => undefined,
    savePhoto: (_picture: unknown, done: Listener) => done(),
  }),
  splashScreen: noted('splashScreen', { hide: () => undefined }),
  statusBar: noted('statusBar', {
    show: () => undefined,
    hide: () => undefined,
    textColor: () => undefined,
    backgroundColor: () => undefined,
    overlaysPage: () => undefined,
  }),
  share: {
    WECHAT: noted('share.WECHAT', {
      Type: { WEBPAGE: 7 },
      Scene: { SESSION: 0, TIMELINE: 1 },
      isInstalled: (done) => done(device.installed.WECHAT),
      share: (_share, done) => done?.(),
      auth: (_scope, _state, done) => done({ code: weChatCode }),
    }),
    QQ: noted('share.QQ', {
      ClientType: { QQ: 0 },
      Scene: { QQZone: 0 },
      checkClientInstalled: (installed, missing) => (device.installed.QQ ? installed() : missing()),
      shareNews: (done) => done(),
    }),
    WEIBO: noted('share.WEIBO', {
      checkClientInstalled: (installed, missing) => (device.installed.WEIBO ? installed() : missing()),
      shareToWeibo: (done) => done(),
    }),
    SMS: noted('share.SMS', { share: (_message, done) => done?.() }),
  },
  push: noted('push', {
    init: () => undefined,
    setDebugMode: () => undefined,
    setStatisticsOpen: () => undefined,
    setApplicationIconBadgeNumber: () => undefined,
    setBadge: () => undefined,
    clearLocalNotifications: () => undefined,
    getRegistrationID: (done) => done('demo-registration'),
    setTagsWithAlias: (_names, done) => done(),
    openNotification: (listener) => {
      listeners.notification = listener
      tellStartNotification()
    },
    stopPush: () => (device.isPushStopped = true),
    resumePush: () => (device.isPushStopped = false),
  }),
}
