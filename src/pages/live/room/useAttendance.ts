import { accessGensee, type GenseeInfo } from '@/api/live'
import { isRefusal } from '@/commons/failure'
import { useGenseeStore } from '@/store/live/gensee'
import { useUntilDone } from './useUntilDone'

/**
 * Whoever enters a broadcast while it is on air counts as having watched it. Who has waited for that enters once more, and
 * notices nothing: the entry check would cover the room, which begins anew with each state of its broadcast. The phone's
 * own players enter by themselves.
 */
export function useAttendance({ id, status }: GenseeInfo): void {
  const store = useGenseeStore()
  const untilDone = useUntilDone()
  if (status !== 2) store.enteredOffAir = true
  else if (store.enteredOffAir)
    untilDone(() => accessGensee(id), isRefusal).then(() => (store.enteredOffAir = false), console.warn)
}
