import { root } from '@/commons/root'

/**
 * Whose homework the learner's screens show. Addresses name a member, too, but people share them: whoever opens a
 * colleague's sees their own. Empty until the platform has said who is signed in.
 */
export function ownId(): string {
  return root.global.currentUser?.id ?? ''
}
