import { onBeforeUnmount, onMounted, readonly, ref, watch, type Ref } from 'vue'
import { doubleTapMilliseconds } from './openOnce'

/**
 * True for a moment after the part has shown, and after `what` has changed there: the second half of a double tap was
 * meant for what stood here before.
 */
export function useJustShown(what: () => unknown = () => undefined): Readonly<Ref<boolean>> {
  const isNew = ref(true)
  let timer: ReturnType<typeof setTimeout> | undefined
  function begin(): void {
    isNew.value = true
    clearTimeout(timer)
    timer = setTimeout(() => (isNew.value = false), doubleTapMilliseconds)
  }
  onMounted(begin)
  watch(what, begin)
  onBeforeUnmount(() => clearTimeout(timer))
  return readonly(isNew)
}
