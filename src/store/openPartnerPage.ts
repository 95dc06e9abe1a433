import { replaceToken } from '@/commons/address/addresses'
import { showOutsidePage } from '@/commons/address/showOutsidePage'
import { openAsLearner } from './openAfterSignIn'

/**
 * Partner pages of one kind know the learner by a token in their address, and refuse visitors: those sign in first. It
 * goes straight there: a route would bring it into the app's own address, which learners share.
 */
export async function openPartnerPage(address: string): Promise<void> {
  const asksForToken = address.includes('resource-auth/third-party/h5')
  if (!asksForToken) return showOutsidePage(address)
  await openAsLearner(async () => showOutsidePage(replaceToken(address)))
}
