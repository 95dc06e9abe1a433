import { onBeforeUnmount, watch } from 'vue'
import { listenAppStateToggle } from '@/commons/phone/deviceState'
import { backFromHere } from '@/commons/navigation/stillHere'
import { root } from '@/commons/root'

const patience = 60_000

/**
 * On the way from one network to another a phone has none: the learner stays in the room for a minute. Nobody repeats
 * what has happened meanwhile, or while another app was in front: `askAnew` does, once the learner is back.
 */
export function useReturn(askAnew: () => unknown): void {
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(
    () => root.isConnectNetwork,
    (isConnected) => {
      clearTimeout(timer)
      if (isConnected) askAnew()
      else timer = setTimeout(backFromHere(), patience)
    },
  )
  const endListening = listenAppStateToggle(askAnew, () => undefined)
  onBeforeUnmount(() => {
    clearTimeout(timer)
    endListening()
  })
}
