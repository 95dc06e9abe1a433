import { suitStatusBar } from '@/commons/firmRule'
import { checkOnlineUpdate } from '@/commons/phone/appUpdate'
import { ownSetting } from '@/commons/storage/ownSetting'
import { getLocalBackendUrl } from '@/commons/address/platformAddress'
import { hasShell, startPlugin } from '@/commons/plugin'
import { pushMsghander, type Notification } from '@/store/pushManager'
import { root } from '@/commons/root'
import { readText, writeText } from '@/commons/storage'
import { deepShare } from '@/store/deepLinks'
import { wait } from '@/commons/time/wait'
import { useHomeStore } from '@/store/home/home'
import { iosCheckOff } from '@/store/reviewVisit'
import { useLoginStore, wakeUpKey } from '@/store/account/login'
import { voiceAsBusiness } from '@/store/search/voice'

/** Once for each learner who comes to the home page. Resolves once they have answered what is asked of them. */
export async function startVisit(): Promise<void> {
  comeBack()
  tellPhone()
  void prepareNextStart()
  await checkOnlineUpdate()
}

/** Everybody comes at nine o'clock, and the next start has time. */
async function prepareNextStart(): Promise<void> {
  await wait(Math.random() * 60_000)
  if (useLoginStore().isLogin) await useLoginStore().sysSaveStartImg()
}

/** What the learner has opened the app with: something that was shared to it, or a push message. Each counts once. */
export function followArrival(): void {
  deepShare()
  showHeldMessage()
}

/** Each time the home page, or one of its tabs, shows again. */
export function comeBack(): void {
  void iosCheckOff()
  // The login page and courses have colours of their own.
  if (hasShell()) suitStatusBar().catch(console.warn)
  decideWakeUp()
}

function tellPhone(): void {
  startPlugin('androidInput', { params: ['0'] })
  startPlugin('androidPermission')
  startPlugin('resizeActivity')
  startPlugin('androidEndUrl', { androidParams: [getLocalBackendUrl()] })
  if (readText('save_cookie')) startPlugin('setCookie')
}

/** A push message that came before the learner was in. */
function showHeldMessage(): void {
  if (!root.pushCacheFlag) return
  root.pushCacheFlag = false
  void pushMsghander(useHomeStore().pushCacheMsg as Notification)
}

/** Once a run, and again after a change of the setting: does the phone listen for its wake phrase? */
function decideWakeUp(): void {
  if (readText(wakeUpKey, 'sessionStorage')) return
  if (root.global.currentUser) {
    voiceAsBusiness({ params: ownSetting('wakesByVoice') ? 'startWakeup' : 'stopWakeup' })
  }
  writeText(wakeUpKey, 'true', 'sessionStorage')
}
