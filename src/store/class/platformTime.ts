import { shallowRef } from 'vue'

/** Milliseconds by which the platform's clock is ahead of the phone's. */
export const platformAhead = shallowRef(0)

export function setPlatformTime(serverTime: number | undefined): void {
  if (serverTime) platformAhead.value = serverTime - Date.now()
}

/** For what begins and ends: a phone's own clock may be minutes off. */
export function platformNow(): number {
  return Date.now() + platformAhead.value
}
