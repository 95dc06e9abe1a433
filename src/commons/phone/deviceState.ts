import { hasShell, phoneShell } from '@/commons/plugin'
import { root } from '@/commons/root'

/** Asks the phone whether it has a network, and which. A browser tells by its own events. */
export function checkConnectNetwork(): void {
  if (!hasShell()) return
  const { type } = phoneShell().network
  root.isConnectNetwork = type !== 'none'
  root.isWifiNetwork = type === 'wifi'
}

/** Whatever needs the screen at present. A sound that pauses leaves it on for whoever reads an exam. */
const needs = new Set<symbol>()
const player = Symbol('player')

/** Keeps the screen on while something plays, or for another need. Once there is none left, it may sleep again. */
export function controlDeviceAwake(isAwake: boolean, need = player): void {
  if (isAwake) needs.add(need)
  else needs.delete(need)
  if (hasShell()) phoneShell().keepAwake(needs.size > 0)
}

/** Hears when the learner puts the app aside and takes it up again; the returned function ends it. */
export function listenAppStateToggle(resumed: () => void, paused: () => void): () => void {
  document.addEventListener('resume', resumed)
  document.addEventListener('pause', paused)
  return () => {
    document.removeEventListener('resume', resumed)
    document.removeEventListener('pause', paused)
  }
}
