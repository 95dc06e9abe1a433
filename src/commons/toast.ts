import type * as Kit from './dialog'
import { sayPlainly } from './plainWords'

/** What differs from the usual: above the bottom bar, for two seconds, or as long as it takes to read it. */
type Manner = {
  position?: 'top' | 'middle' | 'bottom'
  /** Milliseconds, at least. */
  duration?: number
  /** It explains what nobody else does: whatever there is to say meanwhile is told afterwards. */
  keepsPlace?: boolean
}

let kit: Promise<typeof Kit> | undefined

/**
 * The kit's part for it stays out of the first screen. All messages wait for the same answer: a second request would be
 * quicker than the first, which also loads the styles, and the older message would take the newer one's place.
 */
function fetchKit(): Promise<typeof Kit> {
  kit ??= import('./dialog').catch((failure: unknown) => {
    kit = undefined
    throw failure
  })
  return kit
}

const mostMilliseconds = 5000
/** Chinese says as much with one sign as others do with three. */
const readingTime = (words: string): number =>
  [...words].reduce((sum, sign) => sum + (sign > '\u2e80' ? 160 : 55), 0)

/** Resolves once nothing stands that keeps its place. */
let isFree: Promise<unknown> = Promise.resolve()
/** Each message takes the place of the one before; this counts them. */
let told = 0

/** A short message that needs no answer. */
export function showToast(
  words: string,
  { keepsPlace, duration = 2000, position = 'bottom' }: Manner = {},
): void {
  const milliseconds = Math.max(duration, Math.min(readingTime(words), mostMilliseconds))
  const isTold = isFree.then(fetchKit).then(
    (kit) => {
      told += 1
      kit.showToast(words, { duration: milliseconds, position })
    },
    () => sayPlainly(words),
  )
  if (keepsPlace) isFree = isTold.then(() => new Promise((read) => setTimeout(read, milliseconds)))
}

/** Says that something is under way, until the returned function is called. `locksPage`: nothing takes a tap meanwhile. */
export function showWaiting(words: string, { locksPage = false } = {}): () => void {
  let end = (): void => undefined
  let isOver = false
  isFree.then(fetchKit).then((kit) => {
    if (isOver) return
    const own = (told += 1)
    const sign = kit.showToast(words, {
      type: 'loading',
      duration: 0,
      position: 'bottom',
      forbidClick: locksPage,
    })
    end = () => own === told && sign.close()
  }, console.error)
  return () => {
    isOver = true
    end()
  }
}
