import { h, ref } from 'vue'
import { Field } from 'vant/es/field'
import 'vant/es/field/style'
import { isAndroid, isPhoneMessenger, isWechat } from '../env'
import { askInMessageBox, showMessageBox } from '../messageBox'
import { Setback } from '../failure'
import { isOpenableAddress } from '../address/outsideAddress'
import { defineTexts } from '../texts'
import { showToast } from '../toast'
import { callOn, type Call, type PluginCall } from './call'
import type { MediaItem } from './mediaActions'
import type { WebAction } from './webActions'
import { pickAndUpload } from './webMedia'

/**
 * What the web page does in place of a native shell: in a desktop browser and inside a messenger. Answers look as
 * on the phone that the learner holds, and as on iOS at a desktop.
 */
export function answerByWeb(action: WebAction, call: PluginCall): void {
  const isAndroidCall = isAndroid || action === 'androidOpenMedia'
  void answers[action](callOn(isAndroidCall ? 'android' : 'ios', call) as Call)
}

const texts = defineTexts({
  zh: {
    scanByCamera: '这里不能扫码，请用手机相机扫描',
    scanByMessenger: '这里不能扫码，请用聊天应用自带的“扫一扫”',
    say: '请输入您想说的话',
    openPage: '是否打开页面？',
  },
  en: {
    scanByCamera: 'Codes can’t be scanned here. Please use your phone’s camera.',
    scanByMessenger: 'Codes can’t be scanned here. Please use the messenger’s own scanner.',
    say: 'Enter what you want to say',
    openPage: 'Open the page?',
  },
})

const answers: Record<WebAction, (call: Call) => void | Promise<void>> = {
  async appTip({ params: [message, cancelText, confirmText], done }: Call<string[]>) {
    done(await askInMessageBox({ message: message ?? '', cancelText, confirmText, cancel: true }))
  },
  visitUrl: openTab,
  openPDF: openTab,
  openEpub: openTab,
  openMedia: ({ params: items, ...heard }: Call<MediaItem[]>) => pickAndUpload(items, heard, isAndroid),
  androidOpenMedia: ({ params: items, ...heard }: Call<MediaItem[]>) => pickAndUpload(items, heard, true),
  openShortVideo: (heard) => pickAndUpload([{ type: 'video' }], heard, isAndroid),
  async scanner({ done }) {
    const text = await scanInWeChat()
    if (text === undefined) showToast(isPhoneMessenger ? texts.scanByMessenger : texts.scanByCamera)
    // Without a text there was no scan, which an Android phone doesn't tell.
    if (!isAndroid) done({ text: text ?? '' })
    else if (text) done(JSON.stringify({ code: '1', text }))
  },
  async voiceAs({ done }) {
    const content = await askForText(texts.say)
    if (content) done(JSON.stringify({ type: 'asr', data: { content } }))
  },
  // A chosen picture proves nothing about who sits at the computer.
  faceDetectLogin: ({ done }) => done('error'),
  faceDetectRegister: ({ failed }) => failed(),
  saveImageDataToLibrary: savePicture,
  saveImageByUrl: savePicture,
}

/** Opens the page in a tab of its own. When that is closed, nobody knows: many sites cut the line to who has opened them. */
async function openTab({ params: [address], done, failed }: Call<string[]>): Promise<void> {
  if (!isOpenableAddress(address)) return failed()
  let page = window.open('', '_blank')
  // Browsers open a tab only right after a tap: the answer to a question is one.
  if (!page && !isPhoneMessenger) {
    if (!(await showMessageBox({ message: texts.openPage, cancel: true }))) return failed(new Setback())
    page = window.open('', '_blank')
  }
  // The "back" of browser or messenger then leads to the app. Some web views on Android give the page itself for a tab.
  if (!page || page === window) {
    done('')
    return window.location.assign(String(address))
  }

  page.opener = null // The page must not steer the app.
  page.location.href = String(address)
  done('')
}

/** Undefined where there is no scanner. */
async function scanInWeChat(): Promise<string | undefined> {
  if (!isWechat) return undefined
  try {
    const { wechatScanQRCode } = await import('../phone/jweixinConfig')
    return await wechatScanQRCode()
  } catch (failure) {
    console.warn('wx.scanQRCode:', failure)
    return undefined
  }
}

/** What the learner typed; null when the question was turned down. */
async function askForText(question: string): Promise<string | null> {
  const text = ref('')
  const isConfirmed = await showMessageBox({
    title: question,
    message: () =>
      h(Field, {
        modelValue: text.value,
        'onUpdate:modelValue': (typed: string) => (text.value = typed),
        'aria-label': question,
        autofocus: true,
        style: { border: '1px solid var(--ink-faint)', borderRadius: 'var(--radius)' },
      }),
    cancel: true,
  })
  return isConfirmed ? text.value.trim() : null
}

/** A picture is an address, Base64 data, or the canvas that it was drawn on. */
async function savePicture({
  params: picture,
  done,
  failed,
}: Call<string | HTMLCanvasElement>): Promise<void> {
  const link = document.createElement('a')
  link.download = `${Date.now()}.png`
  try {
    link.href = await addressToSave(picture)
  } catch (failure) {
    console.warn(String(failure))
    return failed()
  }
  link.click()
  if (link.href.startsWith('blob:')) setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  done()
}

/** Browsers save nothing from another host: its address would open in the app's place, and be any page by then. */
async function addressToSave(picture: string | HTMLCanvasElement): Promise<string> {
  if (picture instanceof HTMLCanvasElement) return picture.toDataURL('image/png')
  if (!/^(https?|blob):/.test(picture)) {
    return picture.startsWith('data:') ? picture : `data:image/png;base64,${picture}`
  }
  const file = await (await fetch(picture)).blob()
  if (!file.type.startsWith('image/')) throw new Error(`No picture, but "${file.type}", lies at ${picture}`)
  return URL.createObjectURL(file)
}
