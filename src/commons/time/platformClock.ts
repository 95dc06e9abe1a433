import { onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { getServiceTime } from '@/api/serviceTime'
import { withExtras } from '@/commons/lists/withExtras'
import { readText, writeText } from '@/commons/storage'

/** In session storage: a page that begins anew finds what it shows there, too, and asks for no clock. */
const leadKey = 'platform_clock_lead'

/** Milliseconds by which the platform's clock is ahead: phones are set wrong, and classes begin all the same. */
const lead = shallowRef(Number(readText(leadKey, 'sessionStorage')) || 0)

/** What the platform's clock showed a moment ago. */
export function setPlatformClock(serverTime?: number): void {
  if (!serverTime) return
  lead.value = serverTime - Date.now()
  writeText(leadKey, String(lead.value), 'sessionStorage')
}

/** Asks the platform for the time. Without an answer, the last known lead holds. */
export function readPlatformClock(): Promise<void> {
  return getServiceTime().then(setPlatformClock, console.warn)
}

/** What is read comes with the platform's clock: phones are set wrong, and things begin all the same. */
export function withPlatformClock<Answer>(reading: Promise<Answer>): Promise<Answer> {
  return withExtras(reading, readPlatformClock())
}

export function platformNow(): number {
  return platformTimeAt(Date.now())
}

/** What the platform's clock showed when the phone's showed that. */
export function platformTimeAt(phoneTime: number): number {
  return phoneTime + lead.value
}

/** The platform's time, which changes with each of the given moments: what begins or ends then needs no request. */
export function usePlatformTime(moments: () => (number | undefined)[]): Readonly<Ref<number>> {
  const now = ref(platformNow())
  let timer: ReturnType<typeof setTimeout> | undefined

  function look(): void {
    clearTimeout(timer)
    now.value = platformNow()
    const next = Math.min(...moments().map((moment) => (moment && moment >= now.value ? moment : Infinity)))
    // A millisecond later: at the very end of its time, a thing is still open.
    if (next < Infinity) timer = setTimeout(look, Math.min(next - now.value + 1, longestWait))
  }

  watch([moments, lead], look, { immediate: true })
  // Phones stop timers while the screen is dark.
  document.addEventListener('visibilitychange', look)
  onScopeDispose(() => {
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', look)
  })
  return now
}

const longestWait = 3_600_000
