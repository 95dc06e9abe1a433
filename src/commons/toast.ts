/** What differs from the usual: above the bottom bar, for two seconds. */
type Manner = {
  position?: 'top' | 'middle' | 'bottom'
  /** Milliseconds. */
  duration?: number
}

/** A short message that needs no answer. The kit's part for it stays out of the first screen. */
export function showToast(words: string, manner?: Manner): void {
  import('./dialog').then((kit) => kit.showToast({ message: words, ...manner })).catch(console.error)
}

/** Says that something is under way, over a page that waits for it, until the returned function is called. */
export function showWaiting(words: string): () => void {
  const toast = import('./dialog').then((kit) =>
    kit.showLoadingToast({ message: words, duration: 0, forbidClick: true }),
  )
  return () => void toast.then((shown) => shown.close()).catch(console.error)
}
