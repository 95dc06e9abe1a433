import { onMounted, watch, type Ref } from 'vue'
import { useJustMoved } from './useJustMoved'

/**
 * True for a moment after the part has shown, and after `what` has changed there: the second half of a double tap was
 * meant for what stood here before.
 */
export function useJustShown(what: () => unknown = () => undefined): Readonly<Ref<boolean>> {
  const { isMoved, move } = useJustMoved()
  move()
  onMounted(move)
  watch(what, move)
  return isMoved
}
