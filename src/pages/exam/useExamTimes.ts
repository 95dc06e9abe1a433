import { computed, onScopeDispose, ref, watch } from 'vue'
import type { ExamUserRecord } from '@/api/exam'
import { useComeBack } from '@/commons/lists/useComeBack'
import type { Loaded } from '@/commons/lists/useLoaded'
import { platformNow, setPlatformClock, usePlatformTime } from '@/commons/time/platformClock'

/** Everybody waits for the same moment: their phones ask one after the other. */
const spread = 4000
const retryAfter = 5000

/**
 * For whoever waits until an exam or its sign-up begins: it is read again at each of its times, by the platform's clock,
 * and when the learner comes back.
 */
export function useExamTimes({ value: exam, failure, isLoading, reload }: Loaded<ExamUserRecord>): void {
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

  let timer: ReturnType<typeof setTimeout> | undefined
  watch([isOutdated, isLoading, failure], () => {
    clearTimeout(timer)
    if (!isOutdated.value || isLoading.value) return
    const wait = failure.value ? retryAfter : 0
    timer = setTimeout(() => void reload(), wait + Math.random() * spread)
  })
  onScopeDispose(() => clearTimeout(timer))
  useComeBack(reload)
}
