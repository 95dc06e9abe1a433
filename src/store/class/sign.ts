import { defineStore } from 'pinia'
import { showToast } from 'vant/es/toast'
import { reportToClass, signInToSession, type SignDetail, type SignSession } from '@/api/class'
import { errorCodeStrings } from '@/commons/errorCode'
import { errorCodeOf } from '@/commons/failure'
import { defineTexts } from '@/commons/texts'
import { masked } from '../community/ask'

const texts = defineTexts({
  zh: { signInFailed: '签到失败', reportFailed: '报到失败' },
  en: { signInFailed: 'You could not be signed in', reportFailed: 'You could not be checked in' },
})

/** Attendance in classes. A failure is told here; the caller gets an answer only when the platform gave one. */
export const useSignStore = defineStore('sign', {
  actions: {
    qrSign(session: SignSession): Promise<SignDetail | undefined> {
      return answerOf(() => signInToSession(session), texts.signInFailed)
    },
    qrReport({ classId }: { classId: string }): Promise<number | undefined> {
      return answerOf(() => reportToClass(classId), texts.reportFailed)
    },
  },
})

async function answerOf<T>(task: () => Promise<T>, failedText: string): Promise<T | undefined> {
  try {
    return await masked(task)
  } catch (failure) {
    const refusals: Partial<Record<string, string>> = errorCodeStrings
    showToast(refusals[errorCodeOf(failure)] ?? failedText)
    return undefined
  }
}
