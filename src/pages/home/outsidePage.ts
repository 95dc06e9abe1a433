import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { replaceToken } from '@/commons/addresses'
import { showOutsidePage } from '@/commons/showOutsidePage'

/**
 * Partner pages of one kind know the learner by a token in their address. It goes straight there: a route would
 * bring it into the app's own address, which learners share.
 */
export function openPartnerPage(address: string): void {
  const asksForToken = address.includes('resource-auth/third-party/h5')
  showOutsidePage(asksForToken ? replaceToken(address) : address)
}

/** Links to outside pages have a route but no screen: the page opens over the one where the learner is. */
export function openOutsidePage(
  { params, query }: RouteLocationNormalized,
  from: RouteLocationNormalized,
): RouteLocationRaw | false {
  // The light-learning product's address is too long for a path.
  const [given] = String(params.address).split('?')
  showOutsidePage(given === 'pellow' ? query.url : params.address, String(query.titleName ?? ''))
  const staysPut = from.matched.length > 0 && !entrances.includes(String(from.name))
  return staysPut ? false : { path: '/home', replace: true }
}

/** Nobody is meant to stay there: a link that was followed through them leads on to the home page. */
const entrances = ['prestart', 'startAD', 'guide', 'login']
