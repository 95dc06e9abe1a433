import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { root } from '@/commons/root'

/**
 * Whose homework the screen shows. Addresses name the member, too, but people share them: whoever opens a colleague's
 * sees their own.
 */
export function ownId({ query }: Pick<RouteLocationNormalizedLoaded, 'query'>): string {
  return root.global.currentUser?.id ?? String(query.memberId ?? '')
}
