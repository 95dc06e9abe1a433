import { computed, onBeforeUnmount, ref, watch, type ComputedRef } from 'vue'

const firstCount = 6
const step = 5
/** In between, a tap is heard. */
const pause = 32

/** A long page is drawn from its top while the learner reads: the first questions can be answered at once. */
export function useGradualDrawing<Question>(questionsOf: () => readonly Question[]): {
  drawn: ComputedRef<readonly Question[]>
  /** Draws what a jump to that question needs. */
  drawTo: (index: number) => void
} {
  const count = ref(firstCount)
  let timer: ReturnType<typeof setTimeout> | undefined

  function drawMore(): void {
    clearTimeout(timer)
    if (count.value >= questionsOf().length) return
    timer = setTimeout(() => {
      count.value += step
      drawMore()
    }, pause)
  }
  watch(() => questionsOf().length, drawMore, { immediate: true })
  onBeforeUnmount(() => clearTimeout(timer))

  return {
    drawn: computed(() => questionsOf().slice(0, count.value)),
    drawTo: (index) => void (count.value = Math.max(count.value, index + firstCount)),
  }
}
