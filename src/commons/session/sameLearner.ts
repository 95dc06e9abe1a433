import { ownId } from '../root'

/**
 * Waits for an answer on which more requests follow. They go out in the name of whoever is signed in: where that is
 * somebody else by then, it rejects.
 */
export async function forSameLearner<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const learnerId = ownId()
  await answer.catch(() => undefined)
  if (learnerId && ownId() !== learnerId) throw new Error('The learner has signed out.')
  return answer
}
