import { onBeforeUnmount, onMounted, readonly, ref, type Ref } from 'vue'
import { doubleTapMilliseconds } from '@/commons/openOnce'

/** True for a moment: the second half of a double tap was meant for what stood here before. */
export function useJustShown(): Readonly<Ref<boolean>> {
  const isNew = ref(true)
  let timer: ReturnType<typeof setTimeout> | undefined
  onMounted(() => (timer = setTimeout(() => (isNew.value = false), doubleTapMilliseconds)))
  onBeforeUnmount(() => clearTimeout(timer))
  return readonly(isNew)
}
