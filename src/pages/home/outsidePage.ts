import type { RouteLocationNormalized, RouteLocationRaw } from 'vue-router'
import { mayOpen } from '@/commons/mayOpen'
import { mayReceiveSession } from '@/commons/outsideAddress'
import { startPlugin } from '@/commons/plugin'

/**
 * The web address in a text that comes with a link. Whatever stands before it is dropped: it could be a script.
 * A host without a dot is none that the world knows; only the platform's own may be called so.
 */
export function findWebAddress(text: unknown): string {
  const [address = ''] = /(https?|ftp):\/\/\S.*/is.exec(String(text ?? '')) ?? []
  const [, host = ''] = /^\w+:\/\/([\w-]+(\.[\w-]+)*)/.exec(address) ?? []
  return host.includes('.') || mayReceiveSession(address) ? address : ''
}

/** Links to outside pages have a route but no screen: the page opens over the one where the learner is. */
export function openOutsidePage(
  { params, query }: RouteLocationNormalized,
  from: RouteLocationNormalized,
): RouteLocationRaw | false {
  // The light-learning product's address is too long for a path.
  const [given] = String(params.address).split('?')
  const address = findWebAddress(given === 'pellow' ? query.url : params.address)
  if (mayOpen(address)) startPlugin('visitUrl', { params: [address, String(query.titleName ?? '')] })
  const staysPut = from.matched.length > 0 && !entrances.includes(String(from.name))
  return staysPut ? false : { path: '/home', replace: true }
}

/** Nobody is meant to stay there: a link that was followed through them leads on to the home page. */
const entrances = ['prestart', 'startAD', 'guide', 'login']
