import { watch } from 'vue'
import { root } from './root'

/** Runs the task each time the network comes back, for as long as the screen stands that asks for it. */
export function whenBackOnline(task: () => unknown): void {
  watch(
    () => root.isConnectNetwork,
    (isConnected) => {
      if (isConnected) void task()
    },
  )
}
