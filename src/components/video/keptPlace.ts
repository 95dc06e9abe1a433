import { readText, removeStored, writeText } from '@/commons/storage'
import { localforageKeys } from '@/commons/storage/localforageKeys'

/** Where a video was left without a network, and which: no other begins there. */
const placeKey = localforageKeys.traces.FILM_PLACE
const addressKey = 'localCurrentTimeOf'

export function keepPlace(address: string, second: number): void {
  writeText(placeKey, String(second))
  writeText(addressKey, address)
}

/** The second at which this video was left; 0 for any other. What was kept counts once. */
export function takePlace(address: string): number {
  const second = readText(addressKey) === address ? Number(readText(placeKey)) || 0 : 0
  removeStored(placeKey)
  removeStored(addressKey)
  return second
}
