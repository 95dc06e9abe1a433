import { watch, type ShallowRef } from 'vue'
import { useVisibleHeight } from '@/commons/look/useVisibleHeight'

/** The height that the keyboard leaves, as a CSS value; empty: all of it. What is being written stays in sight. */
export function useAboveKeyboard(): Readonly<ShallowRef<string>> {
  const height = useVisibleHeight()
  watch(height, () => document.activeElement?.scrollIntoView({ block: 'nearest' }), { flush: 'post' })
  return height
}
