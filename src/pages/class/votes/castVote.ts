import { getFrontyVoteList, getUserRecord, postSubmitVote, type VoteAnswer } from '@/api/class/votes'
import { wholeList } from '@/api/wholeList'
import { isRefusal, Setback } from '@/commons/failure'
import { sendForGood, untilSent } from '@/commons/sendOnce'
import { useClassStore } from '@/store/class/class'
import { voteStrings } from '../i18n/voteStrings'

const placeOf = (voteId: string): string => `vote ${voteId}`

/** Leads to what the learner has voted; undefined: nothing yet. */
export async function ownRecordId(voteId: string, classId: string): Promise<string | undefined> {
  await untilSent(placeOf(voteId))
  return recordId(voteId, classId)
}

/** False: what the learner had chosen at an earlier try has arrived, and counts. */
export async function castVote(voteId: string, classId: string, answers: VoteAnswer[]): Promise<boolean> {
  if (await useClassStore().teaches(classId)) throw new Setback(voteStrings.forLearners)
  try {
    return await sendForGood({
      place: placeOf(voteId),
      content: answers,
      send: () => postSubmitVote(voteId, classId, answers),
      hasArrived: async () => (await recordId(voteId, classId)) !== undefined,
      isReadNext: true,
    })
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
