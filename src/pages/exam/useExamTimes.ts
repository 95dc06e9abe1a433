import { computed, type ComputedRef } from 'vue'
import { useAwaited } from '@/commons/lists/useAwaited'
import { useComeBack } from '@/commons/lists/useComeBack'
import type { Loaded } from '@/commons/lists/useLoaded'
import { platformTimeAt, usePlatformTime } from '@/commons/time/platformClock'
import type { ExamAsRead } from '@/store/exam/enterExam'
import { getUserStatusOfExam, isInProcess } from '@/store/exam/entryStatus'

const retryAfter = 5000

/**
 * For whoever waits until an exam or its sign-up begins, or for their result: the exam is read again at each of its
 * times, by the platform's clock, while the platform processes it, and when the learner comes back. Gives whether one
 * has passed and the exam is still as it was before.
 */
export function useExamTimes({ value: exam, failure, reload }: Loaded<ExamAsRead>): ComputedRef<boolean> {
  const times = computed(() => {
    const { startTime, endTime, applicantStartTime, applicantEndTime } = exam.value ?? {}
    return [startTime, endTime, applicantStartTime, applicantEndTime]
  })
  const now = usePlatformTime(() => times.value)
  const isOutdated = computed(() => {
    const readAt = platformTimeAt(exam.value?.readAt ?? Infinity)
    return times.value.some((time) => time && time >= readAt && time < now.value)
  })

  const isAwaited = computed(() => !!exam.value && isInProcess(getUserStatusOfExam(exam.value)))
  useAwaited(() => {
    if (isOutdated.value && !failure.value) return 0
    return isOutdated.value || isAwaited.value ? retryAfter : undefined
  }, reload)
  useComeBack(reload)
  return isOutdated
}
