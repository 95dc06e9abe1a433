import { watch } from 'vue'
import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { mayOpen } from '@/commons/address/mayOpen'
import { currentRoute } from '@/commons/navigation/history'
import { stayAt } from '@/commons/navigation/screens'
import { findWebAddress, showOutsidePage } from '@/commons/address/showOutsidePage'
import { isTrustedSite } from '@/commons/address/trustedSites'
import { ownPathOf, showLinkedPage } from '@/store/openLink'

/** Links to outside pages have a route but no screen: the page opens over the one where the learner is. */
export function openOutsidePage(
  { params, query }: RouteLocationNormalized,
  from: RouteLocationNormalized,
): RouteLocationRaw | false {
  // The light-learning product's address is too long for a path.
  const [given] = String(params.address).split('?')
  const address = findWebAddress(given === 'pellow' ? query.url : params.address)
  const open = (): void => {
    if (!mayOpen(address)) return
    // Anybody may write such a link, with any name in it: only a partner's page is shown under that name.
    if (isTrustedSite(address)) showOutsidePage(address, String(query.titleName ?? ''))
    else if (ownPathOf(address)) showOutsidePage(address)
    else void showLinkedPage(address)
  }
  const home = stayAt(from)
  if (home) watch(currentRoute, open, { once: true })
  else open()
  return home
}
