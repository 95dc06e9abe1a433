import { inPath } from '@/commons/address/inPath'
import { errorCodeOf } from '@/commons/failure'
import { promised, request } from '@/commons/request'

const paths = {
  getScoreUrl: (businessId: string) => `api/v1/course-study/score/${inPath(businessId)}`,
  submitScoreUrl: 'api/v1/course-study/course-front/score',
  submitScoreMatchUrl: 'api/v1/microclass/works/member-mark-score',
}

/** What the learner has given, of ten points; undefined before they have. */
export async function componentsScore(businessId: string): Promise<number | undefined> {
  const own = await request.get<{ score?: number }>(paths.getScoreUrl(businessId))
  return own?.score ?? undefined
}

/** 1 course, 2 subject, 5 live broadcast. */
export type ScoredType = 1 | 2 | 5

/** Gives up to ten points, and tells the new average in tenths. */
export async function componentsScoreSubmit(score: {
  businessId: string
  score: number
  businessType: ScoredType
}): Promise<number> {
  return (await promised(request.post<{ avgScore: number }>(paths.submitScoreUrl, score))).avgScore
}

/** The platform takes no scores for this stage of a competition any more: from nobody, judges or others. */
export const isScoringOver = (failure: unknown): boolean => errorCodeOf(failure) === '80019'

/** Scores a competition's work on the competition's own scale, and gives the new average. */
export async function componentsScoreSubmitMatch(score: {
  processWorksId: string
  score: number
}): Promise<number> {
  // A GET, though it changes something: the phone may not answer it from its cache.
  const query = { ...score, cache: Date.now() }
  const options = { isReading: false }
  return (await request.record<{ memberAvgScore: number }>(paths.submitScoreMatchUrl, query, options))
    .memberAvgScore
}
