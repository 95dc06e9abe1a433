/*
 * Maps each media action to the native call that carries it out, with separate ways for Android
 * and iOS where they differ. A plain name passes the caller's parameters on, a pair first reshapes
 * them with its function, and a function standing alone takes the whole call and does the work
 * itself. Under `commands`, the last parameter picks the row, so those numbers are a contract with
 * the callers. The two functions at the end supply upload addresses to the picker rows; as
 * function declarations they are hoisted, so the table can name them before they appear.
 */
import { uploadPaths } from '@/api/uploadPaths'
import { requestAddress } from '@/commons/address/platformAddress'
import type { Call } from './call'
import type { Table } from './row'
import { exec, phoneShell } from './shell'

/** Live rooms, native players, photos and videos, the scanner, the course page's status bar. */
export const mediaActions = {
  qnrtcBusiness: {
    commands: {
      0: { android: 'QNrtcPlugin.start', ios: 'Utils.openLive' },
      1: { android: 'QNrtcPlugin.leave', ios: ['Utils.closeLive', () => []] },
      2: {
        android: 'QNrtcPlugin.sendChatmsg',
        ios: ['Utils.execLiveFunctions', (message: unknown[]) => [...message, 'sendMessage:']],
        ignoresFailures: 'android',
      },
      3: {
        android: 'QNrtcPlugin.display',
        ios: ['Utils.execLiveFunctions', (isShown: unknown[]) => [...isShown, 'setPCViewShow:']],
        ignoresFailures: 'android',
      },
      4: {
        android: 'QNrtcPlugin.qnrtcShare',
        ios: 'Utils.showShareBottomPopView',
        ignoresFailures: 'android',
      },
      20: { android: 'QNrtcPlugin.startAppBusiness', ios: 'Utils.loadLive', ignoresFailures: 'android' },
    },
  },
  genseeBusiness: {
    commands: {
      0: { android: 'LivePlugin.startLive', ios: 'Gensee.openGensee', ignoresFailures: 'android' },
      1: { android: 'LivePlugin.leaveLive', ios: 'Gensee.openGensee', ignoresFailures: 'android' },
      2: { android: 'LivePlugin.chatLive', ios: 'Gensee.sendMessageForAll', ignoresFailures: 'android' },
      3: { android: 'LivePlugin.qaLive', ios: 'Gensee.sendQA', ignoresFailures: 'android' },
      4: { ios: 'Gensee.receivceMessage' },
      5: { ios: 'Gensee.receivceQA' },
      6: { ios: 'Gensee.backwardAction' },
      7: { ios: 'Gensee.shareAction' },
      8: { android: 'LivePlugin.getCollect', ios: 'Gensee.collectionAction', ignoresFailures: 'android' },
      9: { android: 'LivePlugin.toast', ignoresFailures: 'android' },
      10: { ios: 'Gensee.listenHandup' },
      11: {
        android: ['LivePlugin.hideDoc', ([isDocumentShown]: [boolean]) => [!isDocumentShown]],
        ios: 'Gensee.toggleDocView',
        ignoresFailures: 'android',
      },
      12: { ios: 'Gensee.collectToast' },
      13: { android: 'LivePlugin.vod', ios: 'Gensee.openGensee', ignoresFailures: 'android' },
    },
  },
  androidVideoBusiness: {
    commands: {
      0: { android: 'VideoPlugin.startup' },
      1: { android: 'VideoPlugin.play' },
      2: { android: 'VideoPlugin.pause' },
      5: { android: 'VideoPlugin.seekTo' },
      6: { android: 'VideoPlugin.wifiTip' },
      24: { android: 'VideoPlugin.release' },
      33: { android: ['VideoPlugin.display', () => [0]] },
      34: { android: ['VideoPlugin.display', () => [1]] },
      35: { android: ['VideoPlugin.courseTimeTip', () => []] },
    },
  },
  iosVideoBusiness: {
    commands: {
      0: { ios: 'Videoplugin.startup' },
      1: { ios: 'Videoplugin.play' },
      2: { ios: 'Videoplugin.pause' },
      5: { ios: 'Videoplugin.seekTo' },
      6: { ios: 'Videoplugin.wifiTip' },
      24: { ios: 'Videoplugin.release' },
      33: { ios: ['Videoplugin.display', () => [0]] },
      34: { ios: ['Videoplugin.display', () => [1]] },
      35: { ios: 'Videoplugin.courseTimeTip' },
    },
  },

  /** The learner picks or shoots photos and videos; the phone uploads them and tells how that goes. */
  openMedia: {
    android: ['MediaPlugin.initUi', withUploadAddresses],
    ios: ['Camera.openCamera', withIosUploadAddresses],
  },
  androidOpenMedia: { android: ['MediaPlugin.initUi', withUploadAddresses] },
  openShortVideo: {
    android: [
      'MediaPlugin.openShortVideo',
      ([item]: [object]) => [
        { ...item, picUrl: requestAddress(uploadPaths.file), vUrl: requestAddress(uploadPaths.uploadVideo) },
      ],
    ],
    ios: [
      'Camera.openCamera',
      ([item]: [object]) => [
        {
          ...item,
          picUrl: requestAddress(uploadPaths.uploadPhoto),
          url: requestAddress(uploadPaths.uploadVideo),
        },
      ],
    ],
  },
  androidSVMask: { android: 'SVPlugin.maskOption' },

  scanner: {
    // Two native calls in a row: the permission comes first, and the scanner starts only from its
    // success callback. Started side by side, the scanner could open before the learner has
    // agreed.
    android: ({ done, failed }) => {
      const scan = (): void => exec('AndUtilPlugin', 'scanner', [], done, failed)
      // The caller's `done` is not given to the permission call, or it would take the consent for
      // a scanned code. A refusal reaches `failed` without the native answer, so the caller gets
      // no reason.
      exec('AndUtilPlugin', 'permission', [], scan, () => failed())
    },
    // The options are one object here, not a list of parameters, and go to the shell as they are.
    // Unlike `exec`, this doesn't wait for `deviceready`.
    ios: ({ params: options, done, failed }: Call<object>) => phoneShell().scanBarcode(options, done, failed),
  },
  /** On the course page the video begins below a black status bar. */
  statusBarShowsHide: {
    // The parameter is a list with one number: 1 on the course page, 0 elsewhere. [0] sets the
    // class `under-status-bar`, [1] removes it.
    android: ({ params, done, failed }: Call<[0 | 1]>) => {
      exec('AndUtilPlugin', 'statusBarShowsHide', params, done, failed)
      // The second argument makes `toggle` set or remove the class outright, so repeating a call
      // changes nothing. This runs at once, whereas `exec` may still be waiting for the shell.
      document.documentElement.classList.toggle('under-status-bar', !params[0])
    },
    ios: ({ params: [isOnCoursePage] }: Call<[0 | 1]>) => {
      const { statusBar } = phoneShell()
      // Black is needed only while the page begins below the bar. For [1] the calls are black,
      // 'light', false; for [0] they are 'dark' and true, and the background colour is left as it
      // was.
      if (isOnCoursePage) statusBar.backgroundColor('#000000')
      statusBar.textColor(isOnCoursePage ? 'light' : 'dark')
      statusBar.overlaysPage(!isOnCoursePage)
    },
  },
} satisfies Table

/** One kind of medium that the picker offers, with what the platform's picker wants to know beside it. */
export type MediaItem = { type: 'photo' | 'video'; url?: string }

/**
 * For Android, photos go to `uploadPaths.file` and everything else to `uploadPaths.uploadVideo`.
 * Order and number of the items stay, and an empty list stays empty.
 */
function withUploadAddresses(items: MediaItem[]): MediaItem[] {
  // The item is spread before `url`, so the address set here replaces one that the caller gave.
  // Each item is copied, and the caller's list stays unchanged.
  return items.map((item) => ({
    ...item,
    url: requestAddress(item.type === 'photo' ? uploadPaths.file : uploadPaths.uploadVideo),
  }))
}

/**
 * Differs from the Android function in the photo address alone: iOS uploads to
 * `uploadPaths.uploadPhoto`. Merging the two would send the photos of one platform to the other's
 * address.
 */
function withIosUploadAddresses(items: MediaItem[]): MediaItem[] {
  return items.map((item) => ({
    ...item,
    url: requestAddress(item.type === 'photo' ? uploadPaths.uploadPhoto : uploadPaths.uploadVideo),
  }))
}
