import { computed, watch, type ComputedRef } from 'vue'
import { isGone } from '@/commons/failure'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import { useAskStore } from '@/store/community/ask'

type SaidOnScreen<Record> = {
  loaded: Loaded<Record>
  /** Nothing while it loads, and once it has gone. */
  said: ComputedRef<Record | undefined>
  hasGone: ComputedRef<boolean>
}

/** A post or a discussion on a screen of its own. Whoever deletes it meanwhile: it is gone here, too. */
export function useSaid<Record>(
  id: () => string,
  fetchIt: (id: string) => Promise<Record>,
): SaidOnScreen<Record> {
  const ask = useAskStore()
  const loaded = useLoaded(id, fetchIt)
  const hasGone = computed(() => isGone(loaded.failure.value))
  const said = computed(() => (hasGone.value ? undefined : loaded.value.value))
  // A like or an answer may have been the first to learn of it.
  watch(
    () => !!said.value && ask.deleted[id()],
    (isDeleted) => isDeleted && void loaded.reload(),
  )
  return { loaded, said, hasGone }
}
