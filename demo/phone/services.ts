/*
 * Answers the calls that the app makes to its phone shell, with pages, dialogs and browser
 * features in place of native ones. `serve` takes a name such as "Utils.readEpub", sends the video
 * player's actions straight to `player` and looks up the rest in the `services` table. Results
 * travel back through the callbacks `done` and `failed`, not through return values. Closing a page
 * and stopping the microphone are calls of their own, so `closePage` and `stopHearing` remember
 * how to end what an earlier call opened. Some functions are exported as well and can be called
 * without going through `serve`.
 */
import type { Listener } from '@/commons/plugin/shell'
import { coverApp, device, listeners, shareIntent } from './device'
import { bytesOfFiles, fileControls, openedByPhone, pathOf } from './files'
import { liveRoom } from './liveRoom'
import { player, turnPlayer } from './player'
import { rtcRoom } from './rtcRoom'
import { ask, draw, screen, showPage, showStatusBar } from './screen'

/**
 * `serve` ignores what a service returns, promises included. A service may answer many times, as
 * `hear` does with each key, or store `done` in `listeners` for later events.
 */
type Service = (params: unknown[], done: Listener, failed: Listener) => unknown

/** The shell's own services, by the names that the app calls on Android and on iOS. What is missing says yes. */
const services: Record<string, Service> = {
  // Shell and device
  'AndUtilPlugin.getCurrentRunningForeground': (_, done) => done(device.isPutAside ? '1' : '0'),
  'AndUtilPlugin.netinfo': (_, done) => done(String(device.network !== 'none')),
  'AndUtilPlugin.sdSize': async (_, done) => {
    // Stored files count as downloads and also add to a fixed 4 GB of used space. With 0.5 GB of
    // files, `sdUsedSize` reads "4.5GB" and `downloadSize` "0.5GB".
    const taken = await bytesOfFiles()
    const sizes = {
      sdUsefulSize: fileControls.freeBytes,
      sdUsedSize: 4 * 1024 ** 3 + taken,
      downloadSize: taken,
    }
    // The replacer first receives the whole object, which must pass unchanged; only then does it
    // see the sizes and turn them into text.
    done(
      JSON.stringify(sizes, (_key, size: unknown) =>
        typeof size === 'number' ? `${(size / 1024 ** 3).toFixed(1)}GB` : size,
      ),
    )
  },
  'AndUtilPlugin.statusBarShowsHide': ([isBesidePage]) => showStatusBar(!isBesidePage),
  'AndUtilPlugin.orientation': turn,
  'Gensee.orientation': turn,
  'AndUtilPlugin.videoDisplay': player.makeRoom,
  'Videoplugin.videoDisplay': player.makeRoom,
  'AndUtilPlugin.popWindow': (texts, done) => popUp(texts as string[], done),
  'Utils.viewPopUp': ([texts], done) => popUp(texts as string[], done),
  'LifePlugin.lifeCycle': (_, done) => (listeners.lifeCycle = done),
  'Utils.forbidCaptureListen': (_, done) => (listeners.recording = done),

  'Utils.pasteboardSet': ([text], done, failed) =>
    navigator.clipboard.writeText(String(text)).then(() => done(), failed),

  // Pages and documents
  'AndUtilPlugin.webUrl': openPage,
  'WebView.visitUrl': openPage,
  'AndUtilPlugin.closeActivity': () => closePage(),
  'Utils.dismissOuterNetWebController': () => closePage(),
  'AndUtilPlugin.pdfTurnTo': openDocument,
  // Android's reader of books also finds them by their address for pages.
  'AndUtilPlugin.docTurnTo': ([address], done, failed) =>
    openDocument([pathOf(String(address)), 'Book'], done, failed),
  // It finds a book only where the files of that owner lie.
  'Utils.readEpub': ([address, owner], done, failed) =>
    String(address).includes(`_${String(owner)}/`) ? openDocument([address, 'Book'], done, failed) : failed(),
  'AndUtilPlugin.openLocalHtml': openDocument,
  'Utils.readLocalHtml': openDocument,
  'AndUtilPlugin.apkDownloader': ([address]) => ask(`The phone installs the app from ${address}.`, ['OK']),

  // Links and shared things that opened the app
  'Camera.getUniversalLinks': (_, done) => device.universalLink && done(device.universalLink),
  'Camera.clearUniversalLinks': () => (device.universalLink = ''),
  'ShareUtils.getIntent': (_, done) => done(shareIntent()),

  // Camera, microphone, media
  'AndUtilPlugin.scanner': async (_, done) => {
    const field = draw('input', { ariaLabel: 'Text of the code' })
    const way = await ask('What does the camera see?', ['Cancel', 'Typed', 'Scanned'], field)
    // A typed text is answered with code "0", a scanned one with "1". After Cancel the app hears
    // nothing, unlike in `scanBarcode`, which answers an empty text.
    if (way !== 'Cancel') done(JSON.stringify({ code: way === 'Scanned' ? '1' : '0', text: field.value }))
  },
  'MediaPlugin.initUi': (items, done, failed) => pick(items, done, failed),
  'MediaPlugin.openShortVideo': (_, done, failed) => pick([{ type: 'video' }], done, failed),
  'Camera.openCamera': (items, done, failed) => pick(items, done, failed),
  'VoiceAsPlugin.startAsr': hear,
  'VoiceAsPlugin.stopAsr': () => stopHearing(),
  'VoiceAsPlugin.startWakeup': (_, done) => (listeners.wakePhrase = done),
  'Utils.startAsr': hear,
  'Utils.stopAsr': () => stopHearing(),
  'Utils.startWakeup': (_, done) => (listeners.wakePhrase = done),
  'Utils.faceDetectLogin': takeFace,
  'Utils.faceDetectRegister': takeFace,

  // Live rooms
  'LivePlugin.startLive': liveRoom.enterGensee,
  'LivePlugin.vod': liveRoom.enterGensee,
  'LivePlugin.leaveLive': liveRoom.leave,
  'LivePlugin.chatLive': liveRoom.chatInGensee,
  'LivePlugin.qaLive': liveRoom.ask,
  'LivePlugin.hideDoc': ([isHidden]) => liveRoom.showFiles(!isHidden),
  'Gensee.openGensee': liveRoom.enterGensee,
  'Gensee.sendMessageForAll': liveRoom.chatInGensee,
  'Gensee.sendQA': liveRoom.ask,
  'Gensee.toggleDocView': ([isShown]) => liveRoom.showFiles(isShown),
  'Gensee.backwardAction': ([what]) => what === 'leave' && liveRoom.leave(),
  'QNrtcPlugin.start': rtcRoom.enter,
  'QNrtcPlugin.leave': liveRoom.leave,
  'QNrtcPlugin.sendChatmsg': rtcRoom.chat,
  'QNrtcPlugin.startAppBusiness': rtcRoom.hold,
  'QNrtcPlugin.display': ([isBoardAlone]) => liveRoom.showPicture(!isBoardAlone),
  'Utils.openLive': rtcRoom.enter,
  'Utils.closeLive': liveRoom.leave,
  'Utils.loadLive': rtcRoom.hold,
  'Utils.execLiveFunctions': ([message, what]) => {
    // What `message` means depends on `what`, whose trailing colon is part of the name. Here it is
    // a flag, and a truthy one hides the picture. It is parsed as JSON only for "sendMessage:".
    if (what === 'setPCViewShow:') liveRoom.showPicture(!message)
    if (what !== 'sendMessage:') return
    const { msg, nickName } = JSON.parse(String(message)) as { msg: string; nickName: string }
    rtcRoom.chat([msg, nickName])
  },
}

export function serve(name: string, params: unknown[], done: Listener, failed: Listener): void {
  const [owner, action = ''] = name.split('.')
  // Both spellings of the owner reach the player. "VideoPlugin.play" calls `player.play`, while
  // "Videoplugin.videoDisplay" is no method of the player and falls through to its entry in the
  // table.
  if (owner === 'VideoPlugin' || owner === 'Videoplugin') {
    if (action in player) return void player[action as keyof typeof player](params, done, failed)
  }
  const service = services[name]
  if (service) service(params, done, failed)
  else done()
}

/**
 * Holds only the page opened last, so the app's call to close can't reach an older page beneath
 * it; that one needs its own button. Calling it again after the page has gone does nothing.
 */
let closePage: () => void = () => undefined

/** Answers when the page is closed. */
export function openPage([address, title]: unknown[], done: Listener): void {
  const frame = draw('iframe', { src: String(address), title: String(title) })
  const uncover = coverApp()
  closePage = showPage(String(title || address), frame, () => {
    done('')
    uncover()
  })
}

/** The phone's own reader: the learner may put it aside, and a document may turn out to be unreadable. */
export function openDocument([path, title]: unknown[], done: Listener, failed: Listener): void {
  const address = openedByPhone(path)
  // Without an address the call fails before anything is drawn or the app is covered, so there is
  // nothing to undo.
  if (!address) return failed()
  const button = (textContent: string, onclick: () => void): HTMLButtonElement =>
    draw('button', { type: 'button', textContent, onclick })
  // Closing reports to whatever `hear` holds, so it is swapped first: the app then gets `failed`
  // alone. The other way round, it would be told `done`.
  const refuse = (): void => {
    hear = failed
    close()
  }
  let hear = done
  const actions = draw(
    'nav',
    {},
    button('Pause', () => window.docPauseCallBack?.()),
    button('Resume', () => window.docResumeCallBack?.()),
    button('Cannot open', refuse),
  )
  const frame = draw('iframe', { src: address, title: String(title) })
  const page = draw('div', { className: 'document' }, actions, frame)
  const uncover = coverApp()
  // The Close button, "Cannot open" and the app's own call all run this one function, and so end
  // in the same callback.
  const close = (closePage = showPage(String(title || path), page, () => {
    hear('')
    uncover()
  }))
}

export async function scanBarcode(_options: object, done: Listener): Promise<void> {
  const field = draw('input', { ariaLabel: 'Text of the code' })
  const way = await ask('What does the camera see?', ['Cancel', 'Scanned'], field)
  done({ text: way === 'Scanned' ? field.value : '' })
}

async function popUp([message = '', cancel = '', confirm = '']: string[], done: Listener): Promise<void> {
  // With the texts "Leave?", "Stay" and "Go", a tap on "Go" answers "confirm" and one on "Stay"
  // answers "cancel".
  done((await ask(message, [cancel, confirm])) === confirm ? 'confirm' : 'cancel')
}

let stopHearing: () => void = () => undefined

/** Whoever speaks to this phone types: each key is heard at once, Enter ends the sentence. */
function hear(_params: unknown[], done: Listener): void {
  // An earlier microphone is taken away first, so that one field at most stands open. Its listener
  // gets no closing "0".
  stopHearing()
  // The whole text so far is sent, not just the new letter: typing "hi" and Enter gives code "1"
  // with "h", "1" with "hi", then "0" with "hi". The field keeps its text and stays until
  // `stopHearing`.
  const tell = (code: '0' | '1') =>
    done(JSON.stringify({ type: 'asr', data: { code, content: field.value } }))
  const field = draw('input', { ariaLabel: 'Speech', placeholder: 'Speak by typing, then Enter' })
  field.oninput = () => tell('1')
  field.onkeydown = ({ key, isComposing }) => {
    // While an input method is composing, Enter only accepts the suggested characters and must not
    // end the sentence.
    if (key === 'Enter' && !isComposing) tell('0')
  }
  // Enter in a form's only field submits the form, which would load a new page; returning false
  // prevents that.
  const microphone = draw('form', { className: 'microphone', onsubmit: () => false }, field)
  screen().append(microphone)
  field.focus()
  stopHearing = () => microphone.remove()
}

function turn([isLandscape]: unknown[], done: Listener): void {
  turnPlayer(!!isLandscape)
  // iOS gets its own parameter back for both directions. Otherwise only the return to upright is
  // answered, with "por".
  if (device.platform === 'ios') done(isLandscape)
  else if (!isLandscape) done('por')
}

/** The learner chooses files as in a browser, which are really uploaded. */
async function pick(items: unknown[], done: Listener, failed: Listener): Promise<void> {
  const { pickAndUpload } = await import('@/commons/plugin/webMedia')
  // First, the phone asks whether the app may use camera and album.
  coverApp()()
  // This comes before the choice of files and doesn't replace it: the result follows later through
  // the same `done`.
  if ((items as { screenSwitch?: boolean }[]).some(({ screenSwitch }) => screenSwitch)) done('-2')
  let uncover = coverApp()
  // Runs at the first answer and again once picking is over, which also covers a choice that ends
  // without an answer. The emptied `uncover` keeps the app from being uncovered twice.
  const comeBack = (): void => {
    uncover()
    uncover = () => undefined
  }
  const tell: Listener = (answer) => {
    // The app is uncovered before it hears the answer.
    comeBack()
    done(answer)
  }
  await pickAndUpload(items as never, { done: tell, failed }, device.platform === 'android')
  comeBack()
}

const hairKey = 'demo-phone-hair'

/** A drawn face, as the Base64 text of a JPEG. Its hair tells whose phone it is: everybody has a face of their own. */
export function takeFace(_params: unknown, done: Listener): void {
  const canvas = draw('canvas', { width: 240, height: 320 })
  const pen = canvas.getContext('2d')
  if (!pen) return done('error')
  const circle = (x: number, y: number, radius: number, color: string): void => {
    pen.fillStyle = color
    pen.beginPath()
    pen.arc(x, y, radius, 0, 2 * Math.PI)
    pen.fill()
  }
  pen.fillStyle = '#dfe6ee'
  pen.fillRect(0, 0, 240, 320)
  // Hue and saturation are drawn by lot once and then kept in the browser's storage, so later
  // pictures show the same face. The lightness stays at 30% for everyone.
  const hair = localStorage.getItem(hairKey) ?? `hsl(${Math.random() * 360}, ${Math.random() * 100}%, 30%)`
  localStorage.setItem(hairKey, hair)
  // Later circles paint over earlier ones. The hair reaches up to y = 130 - 90 = 40 and the face
  // to 150 - 80 = 70, which leaves 30 pixels of hair on top. Painted last, the hair would hide the
  // face.
  circle(120, 130, 90, hair)
  circle(120, 150, 80, '#e8b894')
  circle(90, 130, 8, '#333')
  circle(150, 130, 8, '#333')
  // The mouth has no colour of its own: it takes the one that the last eye left in the pen.
  pen.fillRect(90, 190, 60, 6)
  // A data URL is a header, a comma and the data. Base64 contains no comma, so the second part is
  // the whole picture.
  done(canvas.toDataURL('image/jpeg').split(',')[1])
}
