import { readAgain } from '@/commons/httpClient'
import { root } from '@/commons/root'
import { whenBackOnline } from '@/commons/whenBackOnline'

/** From the first moment: a network that goes before anybody listens would be taken for one that is there. */
export function followNetwork(): void {
  // A browser tells these to the window, a phone's shell to the document.
  for (const teller of [document, window]) {
    teller.addEventListener('online', () => (root.isConnectNetwork = true))
    teller.addEventListener('offline', () => (root.isConnectNetwork = false))
  }
  // Phones say nothing of a request that was under way when the network went: it would hang until its time is over.
  whenBackOnline(readAgain)
}
