import { tellTrouble } from './trouble'

/**
 * What the native shell offers. It puts one object, `window.phoneShell`, on the page before the app's first
 * script runs, and tells the document by the event `deviceready` that its services answer; a listener that
 * comes later runs at once. Inside a messenger and in a desktop browser there is no such object.
 *
 * iOS: how the phone is held turns films and documents. The system forgets at each start that the learner has allowed
 * the page to know it, and they are asked anew, unless the shell grants it by itself, as the delegate of the web view.
 */
export type PhoneShell = {
  /** Android: calls an action of one of the shell's services. */
  exec?: (
    service: AndroidService,
    action: string,
    params: unknown[],
    done: Listener,
    failed: Listener,
  ) => void
  /** iOS: the shell's own objects, each called with the name of a method. */
  objects?: Record<IosObject, (method: string, params: unknown[], done: Listener, failed: Listener) => void>
  /** Android: takes the learner's face with the camera and answers it as a Base64 JPEG, or "error". */
  FaceDetectPlugin?: Record<'login' | 'register', (done: Listener, failed: Listener) => void>
  /** Keeps a copy of the page's local storage, given as JSON text, for the native screens. */
  NativeCache?: { saveStorage: (params: [string]) => void }

  device: Device
  network: { readonly type: 'none' | 'wifi' | 'cellular' | 'unknown' }
  /** Keeps the screen on, or lets it sleep again. */
  keepAwake: (isAwake: boolean) => void
  splashScreen: { hide: () => void }
  statusBar: StatusBar
  files: Files
  /** A fresh transfer: one object serves one download. */
  createFileTransfer: () => FileTransfer
  openFile: (path: string, name: string, done: Listener, failed: Listener) => void
  /** Opens a file with everything that the viewer can show beside it. */
  openFileWith: (options: unknown[], done: Listener, failed: Listener) => void
  scanBarcode: (options: object, done: Listener, failed: Listener) => void
  /** Stores a picture, given by its data or by its address, among the learner's photos. */
  savePhoto: (picture: unknown, done: Listener, failed: Listener) => void
  share: ShareClients
  push: PushService
}

export type Listener = (answer?: unknown) => void

export type AndroidService =
  | 'AndUtilPlugin'
  | 'LifePlugin'
  | 'LivePlugin'
  | 'MediaPlugin'
  | 'QNrtcPlugin'
  | 'ShareUtils'
  | 'SVPlugin'
  | 'VideoPlugin'
  | 'VoiceAsPlugin'

export type IosObject = 'Camera' | 'Gensee' | 'Utils' | 'Videoplugin' | 'WebView'

export type Device = {
  model: string
  version: string
  manufacturer: string
  /** iOS: free bytes. */
  freeSpace: (done: Listener, failed: Listener) => void
}

export type StatusBar = {
  show: () => void
  hide: () => void
  textColor: (color: 'dark' | 'light') => void
  backgroundColor: (color: string) => void
  /** The page reaches under the status bar, or begins below it. */
  overlaysPage: (isOver: boolean) => void
}

export type Files = {
  /** Where the app may keep files; ends with a slash. */
  storageDirectory: string
  resolve: (path: string, done: (entry: LocalEntry) => void, failed: Listener) => void
}

/** A file or folder on the phone. */
export type LocalEntry = {
  isFile: boolean
  isDirectory: boolean
  name: string
  fullPath: string
  /** The address under which a page can show the file. */
  localURL: string
  file: (done: (file: File) => void, failed?: Listener) => void
  remove: (done: () => void, failed?: Listener) => void
  createReader: () => { readEntries: (done: (entries: LocalEntry[]) => void, failed?: Listener) => void }
}

export type FileTransfer = {
  onprogress: ((progress: TransferProgress) => void) | null
  /** `source` is JSON text: the file's `source` address and the byte `startPos` at which the transfer goes on. */
  download: (
    source: string,
    target: string,
    done: (entry: LocalEntry) => void,
    failed: (error: TransferError) => void,
    options: { headers: Record<string, string> },
  ) => void
  abort: () => void
}

export type TransferProgress = { lengthComputable: boolean; loaded: number; total?: number }
export type TransferError = { source: string; target: string; code: number }

export type ShareClients = {
  WECHAT: {
    Type: { WEBPAGE: number }
    Scene: { SESSION: number; TIMELINE: number }
    isInstalled: (done: (isInstalled: boolean) => void, failed?: Listener) => void
    share: (share: { message: object; scene: number }, done?: Listener, failed?: Listener) => void
    /** Asks WeChat for the code with which the platform signs the learner in. */
    auth: (scope: string, state: string, done: (answer: { code: string }) => void, failed?: Listener) => void
  }
  QQ: {
    ClientType: { QQ: number }
    Scene: { QQZone: number }
    checkClientInstalled: (installed: () => void, missing: () => void) => void
    shareNews: (done: Listener, failed: Listener, news: object) => void
  }
  WEIBO: {
    checkClientInstalled: (installed: () => void, missing: () => void) => void
    shareToWeibo: (done: Listener, failed: Listener, post: object) => void
  }
  SMS: { share: (message: string, done?: Listener, failed?: Listener) => void }
}

export type PushService = {
  init: () => void
  setDebugMode: (isOn: boolean) => void
  setStatisticsOpen: (isOn: boolean) => void
  setApplicationIconBadgeNumber: (count: number) => void
  setBadge: (count: number) => void
  getRegistrationID: (done: Listener) => void
  setTagsWithAlias: (names: { tags: string[]; alias: string }, done: Listener, failed: Listener) => void
  /** Android: hears each notification that the learner opens. On iOS the document event `jpush.openNotification` tells it. */
  openNotification: (listener: Listener) => void
  clearLocalNotifications: () => void
  stopPush: () => void
  resumePush: () => void
}

declare global {
  interface Window {
    phoneShell?: PhoneShell
  }
}

/** The native shell around the page. Only for code that runs where `hasShell` holds. */
export function phoneShell(): PhoneShell {
  if (!window.phoneShell) throw new Error('There is no native shell around this page.')
  return window.phoneShell
}

export function hasShell(): boolean {
  return !!window.phoneShell
}

/** Runs the work once the shell's services answer: at once if they already do. */
export function whenReady(work: () => void): void {
  document.addEventListener('deviceready', work, { once: true })
}

/** Calls an action of an Android service as soon as it can answer. */
export function exec(
  service: AndroidService,
  action: string,
  params: unknown[],
  done: Listener,
  failed: Listener,
): void {
  whenReady(() => {
    try {
      phoneShell().exec!(service, action, params, done, failed)
    } catch (error) {
      tellTrouble('exec:', error)
    }
  })
}

/** Calls a method of one of the shell's iOS objects. */
export function callObject(
  object: IosObject,
  method: string,
  params: unknown[],
  done: Listener,
  failed: Listener,
): void {
  phoneShell().objects![object](method, params, done, failed)
}
