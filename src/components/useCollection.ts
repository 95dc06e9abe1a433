import { computed, type ComputedRef } from 'vue'
import { fetchCollectId, type CollectedItem } from '@/api/collections'
import { showFailure } from '@/commons/failure'
import { defineTexts } from '@/commons/texts'
import { useLoaded } from '@/commons/lists/useLoaded'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { cancelCollect, collect } from './collect'

const texts = defineTexts({
  zh: { collected: '收藏成功！', notCollected: '取消收藏成功！' },
  en: { collected: 'Successful collection!', notCollected: 'Cancelled' },
})

/** Whether a thing is among the learner's collection, and the task of the button that puts it there or takes it out. */
export function useCollection(
  item: CollectedItem,
  changed: (isCollected: boolean) => void = () => undefined,
): { isCollected: ComputedRef<boolean>; toggleCollect: () => Promise<void> } {
  const { value: collectId } = useLoaded(() => item.businessId, fetchCollectId)
  const { run: toggleCollect } = useOnce(async () => {
    try {
      if (collectId.value) {
        await cancelCollect(item.businessId)
        collectId.value = ''
      } else {
        collectId.value = await collect(item)
      }
      showToast(collectId.value ? texts.collected : texts.notCollected)
      changed(!!collectId.value)
    } catch (failure) {
      showFailure(failure)
    }
  })
  return { isCollected: computed(() => !!collectId.value), toggleCollect }
}
