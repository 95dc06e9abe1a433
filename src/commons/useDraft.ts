import { onScopeDispose, watch } from 'vue'
import { cacheValue, getCacheValue, removeCacheById, type Draft } from './cacheData'

/** Long enough to gather what is typed in one go. */
const pauseMilliseconds = 300

/**
 * Keeps what a learner has written and not sent: it is there again after a reload, a lapsed session or a slip on the
 * back key, for this learner alone.
 *
 *     const draft = useDraft('feedback', () => ({ content: content.value }), (kept) => (content.value = kept.content ?? ''))
 *     await send(...)
 *     await draft.forget()
 */
export function useDraft<Fields extends Draft>(
  draftId: string,
  written: () => Fields,
  bringBack: (kept: Partial<Fields>) => void,
): { forget: () => Promise<void> } {
  let latest: Fields | undefined

  function keep(): void {
    for (const [field, value] of Object.entries(latest ?? {})) void cacheValue(field, value, draftId)
    latest = undefined
  }
  watch(written, (fields) => {
    if (!latest) setTimeout(keep, pauseMilliseconds)
    latest = fields
  })
  onScopeDispose(keep)
  void getCacheValue<Fields>(draftId).then(bringBack)

  return {
    forget() {
      latest = undefined
      return removeCacheById(draftId)
    },
  }
}
