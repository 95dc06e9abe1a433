import { deliverWaiting } from '@/dao/studyDelivery'
import { useLoginStore } from './account/login'
import { useExamStore } from './exam/exam'

/** Sends what waits on the phone: study time, and the answers of exams. Ends when each has had its answer. */
export async function uploadOfflineInfo(): Promise<void> {
  if (!useLoginStore().isLogin) return
  const sent = [deliverWaiting(), useExamStore().sendLeftPapers()]
  await Promise.all(sent.map((each) => each.catch(console.warn)))
}
