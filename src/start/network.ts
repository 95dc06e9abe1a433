import { root } from '@/commons/root'

/** From the first moment: a network that goes before anybody listens would be taken for one that is there. */
export function followNetwork(): void {
  // A browser tells these to the window, a phone's shell to the document.
  for (const teller of [document, window]) {
    teller.addEventListener('online', () => (root.isConnectNetwork = true))
    teller.addEventListener('offline', () => (root.isConnectNetwork = false))
  }
}
