import { watch, type Ref } from 'vue'

/**
 * For a sheet that sends something and then closes: by the time of the answer, it may stand open for something else.
 * What this gives, called before anything is sent, closes only the sheet that it was sent from.
 */
export function useOwnClosing(isOpen: Ref<boolean>): () => () => void {
  let openings = 0
  watch(isOpen, () => (openings += 1), { flush: 'sync' })
  return () => {
    const opening = openings
    return () => {
      if (openings === opening) isOpen.value = false
    }
  }
}
