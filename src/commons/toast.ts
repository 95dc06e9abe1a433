import type * as Kit from './dialog'
import { sayPlainly } from './plainWords'

/** What differs from the usual: above the bottom bar, for two seconds. */
type Manner = {
  position?: 'top' | 'middle' | 'bottom'
  /** Milliseconds. */
  duration?: number
}

/** The kit's part for it stays out of the first screen. */
const fetchKit = (): Promise<typeof Kit> => import('./dialog')

/** A short message that needs no answer. */
export function showToast(words: string, manner?: Manner): void {
  fetchKit().then(
    (kit) => kit.showToast({ message: words, ...manner }),
    () => sayPlainly(words),
  )
}

/** Says that something is under way, over a page that waits for it, until the returned function is called. */
export function showWaiting(words: string): () => void {
  const toast = fetchKit().then(
    (kit) => kit.showLoadingToast({ message: words, duration: 0, forbidClick: true }),
    console.error,
  )
  return () => void toast.then((shown) => shown?.close())
}
