import { onActivated, onDeactivated, onMounted, onUnmounted, ref, type Ref } from 'vue'

const secondsBetween = 10

/** The minute that it is, for a screen that tells what is on now. */
export function useNow(): Readonly<Ref<number>> {
  const now = ref(thisMinute())
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = (): void => clearInterval(timer)

  function start(): void {
    stop() // The first visit to a kept screen both mounts and activates it.
    now.value = thisMinute()
    timer = setInterval(() => (now.value = thisMinute()), secondsBetween * 1000)
  }
  onMounted(start)
  onActivated(start)
  onDeactivated(stop)
  onUnmounted(stop)
  return now
}

function thisMinute(): number {
  return Math.floor(Date.now() / 60_000) * 60_000
}
