import { onMounted, type Ref } from 'vue'
import { useJustMoved } from '@/commons/useJustMoved'

/** True for a moment: the second half of a double tap was meant for what stood here before. */
export function useJustShown(): Readonly<Ref<boolean>> {
  const { isMoved, move } = useJustMoved()
  move()
  onMounted(move)
  return isMoved
}
