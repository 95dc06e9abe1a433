import { isWechat } from '../env'
import { isUntouched } from '../navigation/untouched'

declare global {
  interface Window {
    WeixinJSBridge?: { invoke: (action: string, options: object, done: () => void) => void }
  }
}

/** WeChat leaves a file aside, though the player has its address. */
export const isHeldBack = (player: HTMLMediaElement): boolean =>
  isWechat && !!player.src && player.networkState === player.NETWORK_EMPTY

/**
 * On iPhones, WeChat loads a film or sound only within a tap that plays it, or while its own bridge calls the page, as
 * it does here. That lets sound begin, too: what somebody has forwarded waits for a touch. Tells whether a file that was
 * held back comes now.
 */
export function letLoad(player: HTMLMediaElement): boolean {
  const bridge = window.WeixinJSBridge
  if (!bridge || !isHeldBack(player) || isUntouched()) return false
  bridge.invoke('getNetworkType', {}, () => isHeldBack(player) && player.load())
  return true
}
