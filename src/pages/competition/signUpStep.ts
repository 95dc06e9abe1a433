import type { CompetitionDetail } from '@/api/competition/competitions'

/** What the learner can do about taking part. */
export type SignUpStep = 'ended' | 'upload' | 'signUp' | 'cancel' | 'again'

type Rules = Pick<
  CompetitionDetail,
  'requireRegist' | 'registBegin' | 'registEnd' | 'uploadWorksLimit' | 'competitionRegist'
>

/** Undefined where there is nothing to do, or not yet. */
export function signUpStep(competition: Rules, now: number): SignUpStep | undefined {
  const { requireRegist, registBegin, registEnd, uploadWorksLimit, competitionRegist } = competition
  const review = competitionRegist?.reviewStatus
  if (registEnd && registEnd < now) return 'ended'
  if (uploadWorksLimit && review === 1) return 'upload'
  if (requireRegist !== 1) return undefined
  if (!competitionRegist) return registBegin && registBegin < now ? 'signUp' : undefined
  return review === 0 || review === 1 ? 'cancel' : 'again'
}

/** How the sign-up stands is told as long as something may still change. */
export function showsSignUp({ requireRegist, registEnd, competitionRegist }: Rules, now: number): boolean {
  const isOpen = !registEnd || registEnd >= now
  return isOpen && requireRegist === 1 && !!competitionRegist && competitionRegist.reviewStatus !== 3
}
