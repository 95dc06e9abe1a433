import type { IosObject, Listener, PhoneShell } from '@/commons/plugin/shell'
import {
  becomeReady,
  device,
  deviceControls,
  plugins,
  tellStartNotification,
  type DeviceControls,
  type Platform,
} from './device'
import { createFileTransfer, fileControls, files, serveFiles } from './files'
import { note } from './journal'
import { tellRoom } from './liveRoom'
import { showPanel } from './panel'
import { tell } from './player'
import { showStatusBar } from './screen'
import { openDocument, scanBarcode, serve, takeFace } from './services'

/**
 * The demo phone: stands in for the native shell while the app is developed and tested. It sleeps unless the
 * address asked for it with `?phone=android` or `?phone=ios`.
 */
export type DemoPhone = DeviceControls & {
  /** An event of the native player, by its number. */
  firePlayerEvent: typeof tell
  /** An event of the live room, by its number. */
  fireRoomEvent: typeof tellRoom
  files: typeof fileControls
  /** Shows the tab of the control panel, which is hidden from automated browsers. */
  showPanel: () => void
}

declare global {
  interface Window {
    demoPhone?: DemoPhone
  }
}

const chosen = sessionStorage.getItem('demo-phone')
if (chosen === 'android' || chosen === 'ios') switchOn(chosen)

function switchOn(platform: Platform): void {
  device.platform = platform
  window.phoneShell = shellOf(platform)
  window.demoPhone = {
    ...deviceControls,
    firePlayerEvent: tell,
    fireRoomEvent: tellRoom,
    files: fileControls,
    showPanel,
  }
  serveFiles()
  becomeReady()
  if (platform === 'ios') tellStartNotification()
  else showStatusBar(true)
  if (!navigator.webdriver) showPanel()
}

function shellOf(platform: Platform): PhoneShell {
  const call = (name: string, params: unknown[], done: Listener, failed: Listener): void => {
    note(name, params)
    // A phone answers later, never within the call.
    setTimeout(() => serve(name, params, done, failed))
  }
  const object =
    (name: IosObject) =>
    (method: string, params: unknown[], done: Listener, failed: Listener): void =>
      call(`${name}.${method}`, params, done, failed)

  return {
    ...plugins,
    files,
    createFileTransfer,
    openFile: (path, name, done, failed) => openDocument([path, name], done, failed),
    openFileWith: (options, done, failed) => openDocument(options, done, failed),
    scanBarcode: (options, done) => void scanBarcode(options, done),
    NativeCache: { saveStorage: (params) => note('NativeCache.saveStorage', params) },
    ...(platform === 'android'
      ? {
          exec: (service, action, params, done, failed) => call(`${service}.${action}`, params, done, failed),
          FaceDetectPlugin: {
            login: (done) => takeFace([], done),
            register: (done) => takeFace([], done),
          },
        }
      : {
          objects: {
            Camera: object('Camera'),
            Gensee: object('Gensee'),
            Utils: object('Utils'),
            Videoplugin: object('Videoplugin'),
            WebView: object('WebView'),
          },
        }),
  }
}
