import { sendLoginRecord } from '@/api/account'
import { deviceOf } from '@/commons/phone/device'
import { readText } from '@/commons/storage'
import { useLoginStore } from '@/store/account/login'

/** Survives a reload in the same web view, which is no new visit. */
const sentMark = 'isReload'

/** Tells the platform of the visit, once per web view. */
export function recordVisit(): void {
  if (window.name || !useLoginStore().isLogin) return
  window.name = sentMark
  void sendLoginRecord({ ...deviceOf(), method: readText('login-type') }).catch(console.warn)
}
