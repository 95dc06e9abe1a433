import { isPhoneMessenger } from '@/commons/env'

/** What pages from elsewhere may do inside the app's own screens. */
export const outsidePageRights =
  'allow-scripts allow-top-navigation allow-same-origin allow-forms allow-modals'
/**
 * What a page may do that only a link has named: it may take the app's place when the learner taps in it, not by
 * itself. In a phone's messenger it never may: there, it could pass itself off as the sign-in.
 */
export const linkedPageRights = outsidePageRights.replace(
  'allow-top-navigation',
  isPhoneMessenger ? '' : 'allow-top-navigation-by-user-activation',
)

/** A phone's messenger opens no tab for a file that is to be saved: it lies in the frame, too. */
const ownPageRights = `allow-scripts allow-forms allow-modals${isPhoneMessenger ? ' allow-downloads' : ''}`

/**
 * The `sandbox` of a frame. A page on the app's own origin may be anybody's upload, and its scripts could read the
 * session there: it runs apart from the app, and may not open itself in the whole window.
 */
export function frameSandbox<Usual>(address: string, usual: Usual): Usual | string {
  return isOnOwnOrigin(address) ? ownPageRights : usual
}

export function isOnOwnOrigin(address: string): boolean {
  try {
    // Browsers disagree on how the origin of a phone's own files is called: both go the same way.
    return new URL(address, location.href).origin === new URL(location.href).origin
  } catch {
    return true
  }
}
