import { isCut } from '@/commons/failure'
import { readAgain, RequestFailure } from '@/commons/httpClient'
import { root } from '@/commons/root'
import { giveSecondTries, hopeAgain } from '@/commons/secondTry'
import { roughly } from '@/commons/time/wait'
import { waitForNetwork, whenBackOnline } from '@/commons/whenBackOnline'

/** One for the whole visit: what was lost together is tried again together. */
const pause = roughly(1500)
/** When the page was last put aside. */
let leftAt = -Infinity

/** From the first moment: a network that goes before anybody listens would be taken for one that is there. */
export function followNetwork(): void {
  // A browser tells these to the window, a phone's shell to the document.
  for (const teller of [document, window]) {
    teller.addEventListener('online', () => (root.isConnectNetwork = true))
    teller.addEventListener('offline', () => (root.isConnectNetwork = false))
  }
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) leftAt = Date.now()
  })
  whenBackOnline(hopeAgain)
  // Phones say nothing of a request that was under way when the network went: it would hang until its time is over.
  whenBackOnline(readAgain)
  giveSecondTries(untilReachable)
}

/**
 * Phones cut the requests of an app that is put aside, and a VPN that reconnects or a change to mobile data cuts them while
 * the browser stays online: a moment later, all is well again.
 */
async function untilReachable(failure: unknown, askedAt: number): Promise<boolean> {
  if (!isCut(failure) && !(hasTimedOut(failure) && leftAt >= askedAt)) return false
  await untilSeenOrConnected()
  if (hasNetwork()) await waitForNetwork(pause)
  return hasNetwork()
}

/** While the learner looks on, time runs out because the platform is slow: it shall not have to answer twice. */
const hasTimedOut = (failure: unknown): boolean =>
  failure instanceof RequestFailure && failure.mishap === 'timed out'

/** At the start, the browser knows before the phone has told. */
const hasNetwork = (): boolean => root.isConnectNetwork && navigator.onLine

/** On a locked phone, the next lesson starts once there is a network: nobody has to look at it for that. */
function untilSeenOrConnected(): Promise<void> {
  return new Promise((resolve) => {
    const look = (): void => {
      if (!document.hidden) end()
    }
    const end = (): void => {
      document.removeEventListener('visibilitychange', look)
      stopListening()
      resolve()
    }
    const stopListening = whenBackOnline(end)
    document.addEventListener('visibilitychange', look)
    look()
  })
}
