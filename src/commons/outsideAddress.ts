import { getLocalBackendUrl } from './platformAddress'
import { settings } from './settings'
import { isOnSite, trustedSites } from './trustedSites'

/**
 * The one judgement on addresses that come from outside: messages, scanned codes, banners, page queries.
 */

const openableSchemes = ['http:', 'https:', 'ftp:']

/**
 * What may be opened or framed at all: web addresses and the app's own files. A script address would run with
 * the learner's session at hand.
 */
export function isOpenableAddress(address: string | null | undefined): boolean {
  const parsed = parse(address)
  if (!parsed) return false
  return openableSchemes.includes(parsed.protocol) || isOwnFile(parsed)
}

/** Pages and downloads of the app lie in the phone's file system. */
function isOwnFile(address: URL): boolean {
  return address.protocol === 'file:' || address.protocol === 'cdvfile:'
}

/** The platform itself and the partner sites that the edition trusts: nobody else receives the session. */
export function mayReceiveSession(address: string | null | undefined): boolean {
  const parsed = parse(address)
  return (
    !!parsed && isOnSite(parsed.href, [settings().global.hostName, getLocalBackendUrl(), ...trustedSites()])
  )
}

function parse(address: string | null | undefined): URL | null {
  const trimmed = address?.trim()
  if (!trimmed) return null
  try {
    return new URL(trimmed, location.href)
  } catch {
    return null
  }
}
