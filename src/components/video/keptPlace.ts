import { onBeforeUnmount, onMounted, ref, watch } from 'vue'
import { hasComeBack } from '@/commons/navigation/history'
import { ownId } from '@/commons/root'
import { readText, removeStored, writeText } from '@/commons/storage'
import { localforageKeys } from '@/commons/storage/localforageKeys'

/** Where a film was left without a network, and which: no other begins there. */
const placeKey = localforageKeys.traces.FILM_PLACE
const addressKey = 'localCurrentTimeOf'

/** The same file may get a new address, which differs behind the "?". */
const fileAt = (address: string): string => address.split('?')[0]!

export function keepPlace(address: string, second: number): void {
  writeText(placeKey, String(Math.floor(second)))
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
 * page behind a call, and the learner still finds their place. A new visit begins anew.
 */
export function useKeptPlace(address: string, place: () => number): number {
  const key = `app.filmPlace.${ownId()}.${fileAt(address)}`
  const start = hasComeBack() ? Number(readText(key, 'sessionStorage')) || 0 : 0

  const isHidden = ref(false)
  const look = (): void => void (isHidden.value = document.hidden)
  // A sound plays on behind a locked screen. Once the page is seen again, only the player knows.
  watch(
    () => isHidden.value && Math.floor(place()),
    (second) => {
      if (second) writeText(key, String(second), 'sessionStorage')
      else removeStored(key, 'sessionStorage')
    },
    { immediate: true, flush: 'sync' },
  )
  document.addEventListener('visibilitychange', look)
  onMounted(look)
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', look)
    isHidden.value = false
  })
  return start
}
