import { onBeforeUnmount } from 'vue'
import { readText, removeStored, writeText } from '@/commons/storage'
import { localforageKeys } from '@/commons/storage/localforageKeys'

/** Where a film or sound was left, and which: no other begins there. */
const placeKey = localforageKeys.traces.FILM_PLACE
const addressKey = 'localCurrentTimeOf'

/** The same file may get a new address, which differs behind the "?". */
const fileAt = (address: string): string => address.split('?')[0]!

export function keepPlace(address: string, second: number): void {
  writeText(placeKey, String(second))
  writeText(addressKey, fileAt(address))
}

/** The second at which this file was left; 0 for any other. What was kept counts once. */
export function takePlace(address: string): number {
  const second = readText(addressKey) === fileAt(address) ? Number(readText(placeKey)) || 0 : 0
  removeStored(placeKey)
  removeStored(addressKey)
  return second
}

/**
 * For a player whose host doesn't note where the learner stops: the second at which it begins. The phone may end the
 * page behind a call, and the learner still finds their place.
 */
export function useKeptPlace(address: string, place: () => number): number {
  const start = takePlace(address)
  const follow = (): void => {
    if (!document.hidden) takePlace(address)
    else if (place()) keepPlace(address, place())
  }
  document.addEventListener('visibilitychange', follow)
  onBeforeUnmount(() => document.removeEventListener('visibilitychange', follow))
  return start
}
