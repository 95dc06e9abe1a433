/** Pages that other systems open with a token of their own, which signs the visitor in. */

const resourceLinks = ['/train-new/class/out-resource/', '/study/course/out-resource/']
const platformLinks = ['/study/subject/out-detail', '/train-new/class/out-detail']
const outsideScreens = [
  '/study/course/outDetail',
  '/study/subject/outDetail',
  '/train-new/class/outDetail',
  '/train-new/class/outSign',
].map((path) => path.toLowerCase())

/** The address carries organisation, resource and token in its path. */
export function isResourceSide(address = location.hash): boolean {
  return resourceLinks.some((path) => routeOf(address).startsWith(path))
}

/** The address carries them in its query. */
export function isResourcePlatform(address = location.hash): boolean {
  return platformLinks.some((path) => routeOf(address).startsWith(path))
}

/** The link itself, which signs its visitor in. */
export function isEntranceLink(address = location.hash): boolean {
  return isResourceSide(address) || isResourcePlatform(address)
}

/** While such a link signs its visitor in, the start page stays: only the link knows where to go next. */
export const outsideSignIn = { isUnderWay: false }

/** An outside link, or the screen that it led to. */
export function isOutsideVisit(address = location.hash): boolean {
  return (
    outsideSignIn.isUnderWay ||
    isEntranceLink(address) ||
    outsideScreens.some((path) => routeOf(address).toLowerCase().startsWith(path))
  )
}

/** Any link may hold one of these paths further on, in a value. */
function routeOf(address: string): string {
  return address.slice(address.indexOf('#') + 1)
}

/** A link to a screen of this very app, which doesn't start in a frame of its own; empty for all others. */
export function ownPathOf(link: string): string {
  try {
    const [page, target] = [new URL(location.href), new URL(link, location.href)]
    const isOwn = target.origin === page.origin && target.pathname === page.pathname
    return isOwn && target.hash.startsWith('#/') ? target.hash.slice(1) : ''
  } catch {
    return ''
  }
}
