import { deliverWaiting } from '@/dao/studyDelivery'
import { useLoginStore } from './account/login'
import { useExamStore } from './exam/exam'

/** Sends what waits on the phone: study time, and the answers of exams. */
export async function uploadOfflineInfo(): Promise<void> {
  if (!useLoginStore().isLogin) return
  useExamStore().sendLeftPapers().catch(console.warn)
  try {
    await deliverWaiting()
  } catch (failure) {
    console.warn('The study time waits for the next delivery.', String(failure))
  }
}
