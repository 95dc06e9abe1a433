import { onScopeDispose, readonly, ref, type Ref } from 'vue'
import { doubleTapMilliseconds } from './openOnce'

/**
 * True for a moment after each `move`: something else stands now where the learner may just be tapping. It takes no tap
 * yet, for that was meant for what was there before.
 */
export function useJustMoved(): { isMoved: Readonly<Ref<boolean>>; move: () => void } {
  const isMoved = ref(false)
  let untilSeen: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(untilSeen))
  return {
    isMoved: readonly(isMoved),
    move: () => {
      isMoved.value = true
      clearTimeout(untilSeen)
      untilSeen = setTimeout(() => (isMoved.value = false), doubleTapMilliseconds)
    },
  }
}
