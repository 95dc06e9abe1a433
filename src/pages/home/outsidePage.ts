import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { showOutsidePage } from '@/commons/address/showOutsidePage'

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
