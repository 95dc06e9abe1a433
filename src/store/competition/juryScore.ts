import { juryMarkScore } from '@/api/competition/jury'
import { getWorksId, worksDeatil } from '@/api/competition/works'
import { isScoringOver } from '@/api/scores'
import { ownId } from '@/commons/root'
import { sendOnce } from '@/commons/sendOnce'

type Mark = Parameters<typeof juryMarkScore>[0]

/** Gives the judge's score. Where the answer gets lost, the work itself tells whether it has arrived. */
export async function giveScore(mark: Mark): Promise<void> {
  const { processWorksId, score } = mark
  await sendOnce({
    place: `jury score ${processWorksId} ${score}`,
    replaces: `jury score ${processWorksId}`,
    send: async () => {
      await juryMarkScore(mark)
      return true
    },
    hasArrived: async () => {
      const { processWorks, worksJury } = await worksDeatil(await getWorksId(processWorksId))
      return String(processWorks?.id) === String(processWorksId) && worksJury?.score === score
    },
    isReadNext: true,
  })
}

/** Each judge on the phone has their own. */
const underWay = new Map<string, Promise<unknown>>()
const nameOf = (judgedId: string): string => `${ownId()} ${judgedId}`

/**
 * Sends what a judge has written about something. It stays on the phone until the platform has taken the score, or
 * takes none any more.
 */
export function deliverScore(
  judgedId: string,
  draft: { end: () => Promise<void> },
  send: () => Promise<void>,
): Promise<void> {
  async function sendAndEnd(): Promise<void> {
    try {
      await send()
    } catch (failure) {
      if (isScoringOver(failure)) await draft.end()
      throw failure
    }
    await draft.end()
  }
  const delivery = sendAndEnd()
  underWay.set(nameOf(judgedId), delivery)
  return delivery
}

/**
 * For a form that is opened again: what was sent a moment ago must not stand there as unsent. Tells whether the platform
 * has taken something.
 */
export async function untilScoreDelivered(judgedId: string): Promise<boolean> {
  const name = nameOf(judgedId)
  try {
    await underWay.get(name)
    return underWay.has(name)
  } catch {
    return false
  }
}
