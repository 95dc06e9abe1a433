import { watch } from 'vue'
import { controlDeviceAwake } from './deviceState'

/** The phone doesn't go dark while this stands; with `isNeeded`, only while that holds. */
export function useScreenAwake(isNeeded: () => boolean = () => true): void {
  watch(isNeeded, (isNow, _, onEnd) => isNow && onEnd(keepScreenOn()), { immediate: true })
}

/** Until the function is called that it gives. */
function keepScreenOn(): () => void {
  const need = Symbol('screen')
  let lock: WakeLockSentinel | undefined
  let isOver = false

  /** Browsers drop it whenever the page is hidden. */
  async function hold(): Promise<void> {
    if (document.visibilityState !== 'visible') return
    try {
      lock = await navigator.wakeLock?.request('screen')
      if (isOver) await lock?.release()
    } catch (refusal) {
      console.warn(refusal)
    }
  }

  controlDeviceAwake(true, need)
  void hold()
  document.addEventListener('visibilitychange', hold)
  return () => {
    isOver = true
    controlDeviceAwake(false, need)
    void lock?.release()
    document.removeEventListener('visibilitychange', hold)
  }
}
