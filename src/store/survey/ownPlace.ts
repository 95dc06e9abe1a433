import { ownId } from '@/commons/root'

/** Names what the phone keeps of a survey. Each person on it has their own. */
export function ownPlace(paperId: string, businessId: string): string {
  return [ownId(), paperId, businessId].join(' ')
}
