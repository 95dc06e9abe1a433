import { readText, removeStored, writeText } from '@/commons/storage'
import { isTrustedSite } from './trustedSites'

/**
 * A partner site may ask who is signed in: the page `oauth2-center.html` sends the learner back to it with the
 * session's token. Without a session, the way back waits here until the learner has signed in. It waits for this visit
 * only: the session of somebody who signs in later must not go there unasked.
 */
const waitingKey = 'Pellow'

/** The way back with the token in it; null for a site that the edition does not trust. */
export function partnerReturn(
  redirectUri: string,
  token: string | null,
  state: string | null,
): string | null {
  // Some partners encode their address twice. It is judged in the form in which it is opened.
  const address = decoded(redirectUri)
  const query = `${address.includes('?') ? '' : '?'}&code=${token}`
  const target = address + query + (state === null ? '' : `&state=${encodeURIComponent(state)}`)
  return isTrustedSite(target) ? target : null
}

export function keepPartnerReturn(address: string): void {
  writeText(waitingKey, address, 'sessionStorage')
}

/** The way back that waited for this sign-in, once. */
export function takePartnerReturn(accessToken: string): string | null {
  const address = readText(waitingKey, 'sessionStorage')
  removeStored(waitingKey, 'sessionStorage')
  if (!address || !isTrustedSite(address)) return null
  return address.replace('code=null', `code=${accessToken}`)
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
