import { fetchUserRecord, signUpForExam } from '@/api/exam'
import { sendOnce } from '@/commons/sendOnce'
import { needSignUp } from './entryStatus'

/* Where an answer gets lost, the learner may have signed up, or withdrawn, all the same: the exam itself tells. */

/** `form` holds what the exam asks of those who sign up. */
export async function signUpOnce(examId: string, organizationId?: string, form?: object): Promise<void> {
  await sendOnce({
    place: `exam sign-up ${examId}`,
    send: () => signUpForExam(examId, organizationId, form),
    hasArrived: async () => !needSignUp(await fetchUserRecord(examId)),
  })
}

export async function withdrawOnce(examId: string, send: () => Promise<void>): Promise<void> {
  await sendOnce({
    place: `exam withdrawal ${examId}`,
    send,
    hasArrived: async () => needSignUp(await fetchUserRecord(examId)),
  })
}
