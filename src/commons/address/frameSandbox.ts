/** What pages from elsewhere may do inside the app's own screens. */
export const outsidePageRights =
  'allow-scripts allow-top-navigation allow-same-origin allow-forms allow-modals'
/** The same for one that only a link has named: it takes the app's place when the learner taps there, not by itself. */
export const linkedPageRights = outsidePageRights.replace(
  'top-navigation',
  'top-navigation-by-user-activation',
)

/**
 * The `sandbox` of a frame. Anybody's upload may lie on the app's own origin, where scripts can read the session:
 * such a page runs apart from it, and may not lead the whole window to itself either.
 */
export function frameSandbox<Usual>(address: string, usual: Usual): Usual | string {
  return isOnOwnOrigin(address) ? 'allow-scripts allow-forms allow-modals' : usual
}

export function isOnOwnOrigin(address: string): boolean {
  try {
    // Browsers disagree on how the origin of a phone's own files is called: both go the same way.
    return new URL(address, location.href).origin === new URL(location.href).origin
  } catch {
    return true
  }
}
