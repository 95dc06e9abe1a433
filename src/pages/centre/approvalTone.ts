import type { FactStatus } from '@/components/list/factCard'

/** The colour of a verdict, and of a request as a whole. */
export function toneOfApproval(status: number): FactStatus['tone'] {
  const tones: Partial<Record<number, FactStatus['tone']>> = { 0: 'red', 1: 'green', 2: 'grey' }
  return tones[status] ?? 'orange'
}
