import type { LocationQuery } from 'vue-router'

/**
 * The in-app path to open after the sign-in. A link brings it in the login page's own address, where the path's
 * parameters come apart from it: those that links are known to carry are joined on again.
 */
export function loginPathOf({ loginPath, baodao, signId, timeStamp }: LocationQuery): string {
  if (!loginPath) return ''
  if (baodao) return `${loginPath}&baodao=${baodao}`
  if (signId && timeStamp) return `${loginPath}&signId=${signId}&timeStamp=${timeStamp}`
  return String(loginPath)
}

/** Where the login page leads on: to the screen in whose place it came, or where a link has said. */
export function wantedPathOf({ redirect, ...query }: LocationQuery): string {
  return redirect ? String(redirect) : loginPathOf(query)
}
