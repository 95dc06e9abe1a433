import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { stayAt } from '@/commons/navigation'
import { showOutsidePage } from '@/commons/address/showOutsidePage'

/** Links to outside pages have a route but no screen: the page opens over the one where the learner is. */
export function openOutsidePage(
  { params, query }: RouteLocationNormalized,
  from: RouteLocationNormalized,
): RouteLocationRaw | false {
  // The light-learning product's address is too long for a path.
  const [given] = String(params.address).split('?')
  showOutsidePage(given === 'pellow' ? query.url : params.address, String(query.titleName ?? ''))
  return stayAt(from)
}
