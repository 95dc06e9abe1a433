import { savedSession } from '@/commons/session/sessionToken'
import { readText } from '@/commons/storage'
import type { Call } from './call'
import type { Table } from './row'
import { callObject, exec, phoneShell, whenReady, type ShareClients } from './shell'

const notOnPhone = '请使用手机'

/** Screen and shell, content protection, documents, voice, face, sharing, device. */
export const generalActions = {
  // Screen, status bar and shell
  statusbarColor: {
    android: 'AndUtilPlugin.statusbartext',
    ios: ({ params: [isDark] }: Call<[isDark: boolean]>) =>
      whenReady(() => phoneShell().statusBar.textColor(isDark ? 'dark' : 'light')),
  },
  iosStatusbarColor: {
    ios: ({ params: color }: Call<string>) =>
      whenReady(() => {
        phoneShell().statusBar.textColor('dark')
        phoneShell().statusBar.backgroundColor(color || '#FFFFFF')
      }),
  },
  fullScreen: { android: 'AndUtilPlugin.fullScreen', ios: hideStatusBar },
  iosFullScreen: { ios: hideStatusBar },
  splashHide: { android: () => phoneShell().splashScreen.hide(), dispensable: 'splash--error--' },
  resizeActivity: { android: 'AndUtilPlugin.resize' },
  androidInput: { android: 'AndUtilPlugin.inputState' },
  androidPermission: { android: 'AndUtilPlugin.permission' },
  androidEndUrl: { android: 'AndUtilPlugin.setBackendUrl' },
  setCookie: {
    android: ['AndUtilPlugin.setToken', () => [readText('save_cookie')]],
    ios: ['Utils.setToken', () => [savedSession()]],
    dispensable: notOnPhone,
  },
  isGoHomeDesktop: { android: 'AndUtilPlugin.getCurrentRunningForeground', ios: ({ done }) => done('1') },
  androidRegisterLife: { android: 'LifePlugin.lifeCycle' },
  androidJudgeNet: { android: 'AndUtilPlugin.netinfo' },
  androidSetLanguage: {
    android: 'AndUtilPlugin.setLanguage',
    ios: 'Utils.setLanguage',
    dispensable: 'android国际化:',
  },
  transColor: { android: 'AndUtilPlugin.transColor', ios: 'Utils.transPeeler', dispensable: notOnPhone },
  orientation: {
    android: 'AndUtilPlugin.orientation',
    ios: 'Gensee.orientation',
    dispensable: notOnPhone,
  },
  videoDisplay: { android: 'AndUtilPlugin.videoDisplay', ios: 'Videoplugin.videoDisplay' },
  iosVolumeChange: {
    ios: ['Utils.volumeControl', (volume: number) => [volume]],
    dispensable: '请大家用手机访问',
  },
  appTip: {
    android: 'AndUtilPlugin.popWindow',
    ios: ['Utils.viewPopUp', (texts: string[]) => [texts]],
    ignoresFailures: true,
  },

  // Content protection and watermark
  iosCaptureListnener: { ios: 'Utils.forbidCaptureListen', dispensable: notOnPhone },
  enablePrevent: { android: 'AndUtilPlugin.enablePrevent' },
  setWaterMask: {
    android: 'AndUtilPlugin.setWaterMask',
    ios: 'Utils.setWatermarkConfig',
    dispensable: notOnPhone,
  },
  setWaterMaskPath: {
    android: 'AndUtilPlugin.setWaterMaskPath',
    ios: 'Utils.setWatermarkConfigPath',
    dispensable: notOnPhone,
  },

  // Documents, pages and app download
  openPDF: {
    android: 'AndUtilPlugin.pdfTurnTo',
    ios: ({ params, done, failed }: Call<[path: string, name: string, ...rest: unknown[]]>) =>
      params.length > 2
        ? phoneShell().openFileWith(params, done, failed)
        : phoneShell().openFile(params[0], params[1], done, failed),
  },
  openEpub: { android: 'AndUtilPlugin.docTurnTo', ios: 'Utils.readEpub', dispensable: notOnPhone },
  openHtml: { android: 'AndUtilPlugin.openLocalHtml', ios: 'Utils.readLocalHtml' },
  /** Answers when the learner closes the page, perhaps with a link that the app is to follow. */
  visitUrl: {
    android: 'AndUtilPlugin.webUrl',
    ios: ['WebView.visitUrl', ([address, title]: [string, string]) => [address, title]],
  },
  colseNativePage: {
    android: ['AndUtilPlugin.closeActivity', () => []],
    ios: ['Utils.dismissOuterNetWebController', () => []],
  },
  versionDownload: {
    android: 'AndUtilPlugin.apkDownloader',
    ios: ({ params: storeAddress }: Call<string>) => location.assign(storeAddress),
  },

  // Voice, face, sharing, device and storage
  voiceAs: {
    android: ({ params, done, failed }: Call<[command: string]>) =>
      exec('VoiceAsPlugin', params[0], params, done, failed),
    ios: ({ params, done, failed }: Call<[command: string]>) =>
      whenReady(() => callObject('Utils', params[0], params, done, failed)),
  },
  faceDetectLogin: {
    android: ({ done, failed }) => phoneShell().FaceDetectPlugin?.login(done, failed),
    ios: ['Utils.faceDetectLogin', () => []],
  },
  faceDetectRegister: {
    android: ({ done, failed }) => phoneShell().FaceDetectPlugin?.register(done, failed),
    ios: ['Utils.faceDetectRegister', () => []],
  },
  getSocialShareItem: {
    both: ({ params: client }: Call<keyof ShareClients>) => phoneShell().share[client] ?? null,
    sameForBoth: true,
  },
  pasteboardSet: { ios: 'Utils.pasteboardSet' },
  saveImageDataToLibrary: { both: savePhoto, sameForBoth: true },
  saveImageByUrl: { both: savePhoto, sameForBoth: true },
  iosStartShareFunc: { ios: 'Camera.getUniversalLinks', ignoresFailures: true, dispensable: notOnPhone },
  iosClearShareFunc: { ios: 'Camera.clearUniversalLinks', ignoresFailures: true, dispensable: notOnPhone },
  androidStartShareFunc: { android: 'ShareUtils.getIntent' },
  getDeviceItem: { both: () => phoneShell().device },
  androidGetSDSize: { android: 'AndUtilPlugin.sdSize' },
  iosGetFreeSize: { ios: ({ done, failed }) => phoneShell().device.freeSpace(done, failed) },
  storageSaveNativeCache: { both: copyStorageSoon },
} satisfies Table

function hideStatusBar({ params: isHidden }: Call<boolean>): void {
  whenReady(() => phoneShell().statusBar[isHidden ? 'hide' : 'show']())
}

function savePhoto({ params: picture, done, failed }: Call<unknown>): void {
  whenReady(() => phoneShell().savePhoto(picture, done, failed))
}

let storageTimer: ReturnType<typeof setTimeout> | undefined

/** Each copy holds the whole storage: one is enough for several changes in a row. */
function copyStorageSoon(): void {
  storageTimer ??= setTimeout(() => {
    storageTimer = undefined
    try {
      phoneShell().NativeCache!.saveStorage([JSON.stringify(localStorage)])
    } catch (error) {
      console.error('storageNativeCache--error--', error)
    }
  })
}
