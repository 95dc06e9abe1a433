import { getActivePinia } from 'pinia'
import { watch } from 'vue'
import { listenCaptureHandle } from '@/commons/phone/deviceShield'
import { checkConnectNetwork } from '@/commons/phone/deviceState'
import { followDownloads } from '@/store/download/followDownloads'
import { loadAnew } from '@/commons/loadAnew'
import { isAnswering } from '@/commons/loadingMask'
import { currentRoute, firstScreenReady, isHomePage } from '@/commons/navigation/history'
import { presentWish } from '@/commons/navigation/wishes'
import { liesOnTop } from '@/commons/onTop'
import { ownSetting } from '@/commons/storage/ownSetting'
import { startPlugin } from '@/commons/plugin'
import { runningTransfer } from '@/commons/plugin/runningTransfer'
import { jPushInitial, pushMsghander } from '@/store/pushManager'
import { cleanJpushService } from '@/store/pushReceiver'
import { ownId, root } from '@/commons/root'
import { removeStored, writeJson } from '@/commons/storage'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { takeUpReading } from '@/dao/readElsewhere'
import { deliverWaiting } from '@/dao/studyDelivery'
import { clearSchemeURL, getSchemeURL } from '@/store/deepLinks'
import { useExamStore } from '@/store/exam/exam'
import { sitsExam } from '@/store/exam/sitsExam'
import { useHomeStore } from '@/store/home/home'
import { useLoginStore } from '@/store/account/login'
import { voiceAsBusiness } from '@/store/search/voice'
import { uploadOfflineInfo } from '@/store/uploadOfflineInfo'
import { ignoreBrowserWakes } from './browserWakes'
import { listenAtDesk } from './desk'
import { hearNativeRefusals } from './nativeRequests'
import { followOtherPages } from './otherPages'
import { tidyPhoneNumbers } from './phoneNumbers'
import { letSheetsScroll } from './sheetScroll'
import { closeTypedGaps } from './typedGaps'
import { tellWhatIsCut } from './whatIsCut'

/** Android's life-cycle code for an app that was put aside: its native side may then want to know where the learner was. */
const leftApp = '0'
const stateKey = 'appStoreDatas'

const longAbsence = 6 * 3600_000
/** A look into another app, a call, the scanner: whoever comes back from there goes on with what they were doing. */
const shortAbsence = 10 * 60_000
const patienceMilliseconds = 3000

/** Follows what the phone tells for as long as the page lives: ready, put aside, taken up, network lost and found. */
export function followDevice(): void {
  const login = useLoginStore()
  const home = useHomeStore()
  ignoreBrowserWakes()
  hearNativeRefusals()

  document.addEventListener('deviceready', () => {
    jPushInitial()
    if (!login.isLogin) cleanJpushService()
    getSchemeURL()
    listenCaptureHandle()
  })

  document.addEventListener('pause', () => {
    root.isResume = false
    if (isVoiceWakeUpOn()) {
      startPlugin('isGoHomeDesktop', {
        done: (hasLeft: string) => {
          if (hasLeft === '1' && !root.isResume) voiceAsBusiness({ params: 'stopWakeup' })
        },
      })
    }
    clearSchemeURL()
  })

  document.addEventListener('resume', () => {
    root.isResume = true
    getSchemeURL()
    startPlugin('androidJudgeNet', {
      androidSuc: (isReachable: string) => {
        root.isConnectNetwork = isReachable === 'true'
      },
    })
    import('@/store/message/message')
      .then(({ useMessageStore }) => useMessageStore().countWaiting())
      .catch(console.warn)
    if (login.isLogin && isVoiceWakeUpOn()) voiceAsBusiness({ params: 'startWakeup' })
  })

  let leftAt = Infinity
  /** Stays so where nothing came of it: the next time will do. */
  let isFreshPageDue = false
  document.addEventListener('visibilitychange', () => {
    const absence = Date.now() - leftAt
    leftAt = document.hidden ? Date.now() : Infinity
    if (absence > longAbsence) isFreshPageDue = true
    if (isFreshPageDue && absence > shortAbsence) void beginAnew()
  })

  for (const teller of [document, window]) teller.addEventListener('online', checkConnectNetwork)
  checkConnectNetwork()

  startPlugin('androidRegisterLife', {
    params: [],
    androidSuc: (step: string) => {
      if (step === leftApp) writeJson(stateKey, getActivePinia()?.state.value)
    },
  })
  watch(
    () => login.isLogin,
    (isLogin) => {
      if (!isLogin) removeStored(stateKey)
    },
  )

  takeUpReading()
  // What has waited on the phone goes out, whatever screen its learner opens: a film goes on where they left it.
  watch(
    ownId,
    (id) => {
      if (!id) return
      deliverWaiting().catch(console.warn)
      sendLeftPapers().catch(console.warn)
    },
    { immediate: true },
  )
  followDownloads()
  followOtherPages()
  // Nobody fills a field or scrolls before the first screen stands.
  tellWhatIsCut()
  tidyPhoneNumbers()
  closeTypedGaps()
  letSheetsScroll()
  listenAtDesk()
  whenBackOnline(uploadOfflineInfo)
  whenBackOnline(() => {
    // The start had asked who is signed in, and the answer was lost.
    if (login.isLogin && !root.global.currentUser) login.refreshSettings().catch(console.warn)
  })
  watch(
    () => home.pushCacheMsg,
    (notification) => {
      if (!notification) return
      // Start and login pages are left at once: the home page takes the message up.
      if (/start|guide|login/i.test(currentRoute().path)) root.pushCacheFlag = true
      else void pushMsghander(notification)
    },
  )
}

/**
 * Phones and messengers keep a page for days, while new releases and announcements come with a start. Whoever comes back
 * after hours, and does nothing yet, gets a fresh page. Place, drafts and way back stay.
 */
async function beginAnew(): Promise<void> {
  const cameAt = Date.now()
  // On a slow network, the fresh page would take away what they are reading by then.
  const isSoon = (): boolean => Date.now() - cameAt < patienceMilliseconds
  const isUndisturbed = presentWish()
  // The other tabs hold what the learner was doing there.
  const isIdle = (): boolean =>
    isUndisturbed() &&
    isHomePage(currentRoute().name) &&
    !isAnswering.value &&
    !liesOnTop() &&
    !runningTransfer.value
  await loadAnew(() => isSoon() && isIdle(), { hasAllFiles: true })
}

/** Of exams. Whoever has come back to one goes on with its paper, and leaves the rest to the end of that. */
async function sendLeftPapers(): Promise<void> {
  await firstScreenReady()
  if (useLoginStore().isLogin && !sitsExam()) await useExamStore().sendLeftPapers()
}

function isVoiceWakeUpOn(): boolean {
  return !!root.global.currentUser && ownSetting('wakesByVoice')
}
