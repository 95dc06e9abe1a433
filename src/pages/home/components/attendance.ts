import { showToast } from 'vant/es/toast'
import { errorCodeStrings } from '@/commons/errorCode'
import { errorCodeOf } from '@/commons/failure'
import { homeGetLottery } from '@/store/home/services'
import { useSignStore } from '@/store/class/sign'
import { homeStrings } from '../i18n'

/** What a scanned code or a link to the home page has the learner take part in; the first that is there counts. */
export type Attendance = {
  lotteryId?: string
  /** Sign-in to a session of the class. */
  signId?: string
  timeStamp?: string
  /** Arrival at the class. */
  baodao?: string
  classId?: string
}

export async function attend(to: Attendance): Promise<void> {
  const { lotteryId, signId, timeStamp = '', classId = '' } = to
  if (lotteryId) return joinLottery(lotteryId)
  if (signId) {
    const detail = await useSignStore().qrSign({ signId, classId, timeStamp })
    if (detail) showToast(detail.id ? homeStrings.homeSignInSuccess : homeStrings.homeSignInError)
    return
  }
  const answer = await useSignStore().qrReport({ classId })
  if (answer !== undefined) {
    showToast(answer === 1 ? homeStrings.homeReportSuccess : homeStrings.homeReportError)
  }
}

async function joinLottery(activityId: string): Promise<void> {
  try {
    await homeGetLottery({ activityId })
    showToast(homeStrings.homeJoinSuccess)
  } catch (failure) {
    const refusals: Partial<Record<string, string>> = errorCodeStrings
    showToast(refusals[errorCodeOf(failure)] ?? homeStrings.homeJoinError)
  }
}
