import { hasShell, phoneShell } from '@/commons/plugin'
import { root } from '@/commons/root'

/** Asks the phone whether it has a network, and which. A browser tells by its own events. */
export function checkConnectNetwork(): void {
  if (!hasShell()) return
  const { type } = phoneShell().network
  root.isConnectNetwork = type !== 'none'
  root.isWifiNetwork = type === 'wifi'
}

/** Keeps the screen on while something plays, or lets it sleep again. */
export function controlDeviceAwake(isAwake: boolean): void {
  if (hasShell()) phoneShell().keepAwake(isAwake)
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
