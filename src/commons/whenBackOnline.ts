import { watch } from 'vue'
import { root } from './root'

/**
 * Runs the task each time the network comes back, for as long as the screen stands that asks for it. Whoever is no
 * screen ends it with the function that it gives.
 */
export function whenBackOnline(task: () => unknown): () => void {
  return watch(
    () => root.isConnectNetwork,
    (isConnected) => {
      if (isConnected) void task()
    },
  )
}

/** Waits until the network comes back, or for that long at most. */
export function waitForNetwork(milliseconds?: number): Promise<void> {
  return new Promise((resolve) => {
    const end = (): void => {
      clearTimeout(timer)
      stopListening()
      resolve()
    }
    const timer = milliseconds === undefined ? undefined : setTimeout(end, milliseconds)
    const stopListening = whenBackOnline(end)
  })
}
