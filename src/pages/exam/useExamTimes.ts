import { computed, ref, watch } from 'vue'
import type { ExamUserRecord } from '@/api/exam'
import { useAwaited } from '@/commons/lists/useAwaited'
import { useComeBack } from '@/commons/lists/useComeBack'
import type { Loaded } from '@/commons/lists/useLoaded'
import { platformNow, setPlatformClock, usePlatformTime } from '@/commons/time/platformClock'
import { getUserStatusOfExam, isInProcess } from '@/store/exam/entryStatus'

const retryAfter = 5000

/**
 * For whoever waits until an exam or its sign-up begins, or for their result: the exam is read again at each of its
 * times, by the platform's clock, while the platform processes it, and when the learner comes back.
 */
export function useExamTimes({ value: exam, failure, reload }: Loaded<ExamUserRecord>): void {
  const times = computed(() => {
    const { startTime, endTime, applicantStartTime, applicantEndTime } = exam.value ?? {}
    return [startTime, endTime, applicantStartTime, applicantEndTime]
  })
  const readAt = ref(0)
  watch(
    exam,
    (exam) => {
      setPlatformClock(exam?.examRecord?.currentTime)
      readAt.value = platformNow()
    },
    { immediate: true, flush: 'sync' },
  )
  const now = usePlatformTime(() => times.value)
  const isOutdated = computed(() =>
    times.value.some((time) => time && time >= readAt.value && time < now.value),
  )

  const isAwaited = computed(() => !!exam.value && isInProcess(getUserStatusOfExam(exam.value)))
  useAwaited(() => {
    if (isOutdated.value && !failure.value) return 0
    return isOutdated.value || isAwaited.value ? retryAfter : undefined
  }, reload)
  useComeBack(reload)
}
