import { getFrontyVoteList, getUserRecord, postSubmitVote, type VoteAnswer } from '@/api/class/votes'
import { wholeList } from '@/api/wholeList'
import { isRefusal, Setback } from '@/commons/failure'
import { readUntil } from '@/commons/olderCopy'
import { sendForGood, untilSent } from '@/commons/sendOnce'
import { useClassStore } from '@/store/class/class'
import { voteStrings } from '../i18n/voteStrings'

const placeOf = (voteId: string): string => `vote ${voteId}`
/** When the platform took a vote from here. */
const castAt = new Map<string, number>()

/**
 * Leads to what the learner has voted; undefined: nothing yet. Right after their vote, an older copy of the platform's
 * data would lead them to an empty one: they wait until it knows.
 */
export async function ownRecordId(voteId: string, classId: string): Promise<string | undefined> {
  await untilSent(placeOf(voteId))
  return readUntil(
    () => recordId(voteId, classId),
    (id) => id !== undefined,
    castAt.get(voteId),
  )
}

/** False: what the learner had chosen at an earlier try has arrived, and counts. */
export async function castVote(voteId: string, classId: string, answers: VoteAnswer[]): Promise<boolean> {
  if (await useClassStore().teaches(classId)) throw new Setback(voteStrings.forLearners)
  try {
    const isAsChosen = await sendForGood({
      place: placeOf(voteId),
      content: answers,
      send: () => postSubmitVote(voteId, classId, answers),
      hasArrived: async () => (await recordId(voteId, classId)) !== undefined,
    })
    castAt.set(voteId, Date.now())
    return isAsChosen
  } catch (failure) {
    const isOver = isRefusal(failure) && (await hasEnded(voteId, classId).catch(() => false))
    throw isOver ? new Setback(voteStrings.ended) : failure
  }
}

/** While somebody was choosing. */
async function hasEnded(voteId: string, classId: string): Promise<boolean> {
  const votes = await wholeList((page, pageSize) => getFrontyVoteList(classId, page, pageSize))
  return votes.some(({ id, status }) => id === voteId && status === ended)
}
const ended = 4

async function recordId(voteId: string, classId: string): Promise<string | undefined> {
  const { status, id = '' } = await getUserRecord(voteId, classId)
  return status === hasVoted ? id : undefined
}
const hasVoted = 1
