import { firmId } from '@/commons/root'
import { settings } from '@/commons/settings'

/* What the codes at the door say. Scanners take the values as they stand: nothing is encoded. */

export function signInCode(classId: string, signId: string, timeStamp: string): string {
  return `${landingPage()}signId=${signId}&timeStamp=${timeStamp}&businessId=${classId}&businessType=8&organization=${firmId()}`
}

/** For the arrival at the class. */
export function arrivalCode(classId: string): string {
  return `${landingPage()}&businessId=${classId}&businessType=9&organization=${firmId()}`
}

function landingPage(): string {
  return `${settings().global.backendUrl}/app/wechat/#/qrScan?`
}
