import { computed, shallowRef, type ComputedRef } from 'vue'
import { getCollect, type CollectedItem } from '@/api/collections'
import { defineTexts } from '@/commons/texts'
import { useLoaded } from '@/commons/lists/useLoaded'
import { showToast } from '@/commons/toast'
import { toggleCollected } from './collect'

const texts = defineTexts({
  zh: { added: '收藏成功！', removed: '取消收藏成功！' },
  en: { added: 'Successful collection!', removed: 'Cancelled' },
})

/** Whether a thing is among the learner's collection, and the task of the button that puts it there or takes it out. */
export function useCollection(
  item: CollectedItem,
  changed: (isCollected: boolean) => void = () => undefined,
): { isCollected: ComputedRef<boolean>; toggleCollect: () => Promise<void> } {
  const { value: known } = useLoaded(() => item.businessId, getCollect)
  /** Since the learner has tapped: what was read may be older. */
  const own = shallowRef<string>()
  const collectId = computed(() => own.value ?? known.value)
  const isCollected = computed(() => !!collectId.value)

  async function toggleCollect(): Promise<void> {
    const before = isCollected.value
    const done = await toggleCollected(item, {
      idNow: () => collectId.value,
      show: (id) => (own.value = id ?? ''),
    })
    if (!done) return
    showToast(texts[done])
    if (isCollected.value !== before) changed(isCollected.value)
  }
  return { isCollected, toggleCollect }
}
