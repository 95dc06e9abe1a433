import { replaceToken } from './addresses'
import { showOutsidePage } from './showOutsidePage'

/**
 * Partner pages of one kind know the learner by a token in their address. It goes straight there: a route would
 * bring it into the app's own address, which learners share.
 */
export function openPartnerPage(address: string): void {
  const asksForToken = address.includes('resource-auth/third-party/h5')
  showOutsidePage(asksForToken ? replaceToken(address) : address)
}
