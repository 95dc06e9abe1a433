import { Setback } from '../failure'
import { masked } from '../loadingMask'
import { stillWanted } from './stillWanted'

/**
 * For a tap that waits for an answer before it opens or says something. The loading mask stands meanwhile. Whoever has
 * left by then, or has tapped something else, is left in peace: they get neither answer nor failure, but an end of which
 * `showFailure` says nothing.
 *
 *     const lecture = await askHere(() => fetchLecture(id))
 *     await openScreen('lecture', { id: lecture.id })
 */
export async function askHere<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const isWanted = stillWanted()
  try {
    const answer = await masked(ask)
    if (isWanted()) return answer
  } catch (failure) {
    if (isWanted()) throw failure
    console.warn(failure)
  }
  throw new Setback()
}
