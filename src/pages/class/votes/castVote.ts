import { getFrontyVoteList, getUserRecord, postSubmitVote, type VoteAnswer } from '@/api/class/votes'
import { wholeList } from '@/api/wholeList'
import { isRefusal, Setback } from '@/commons/failure'
import { voteStrings } from '../i18n/voteStrings'

/** Votes on their way to the platform: they outlive their page. */
const underWay = new Map<string, Promise<void>>()

/** Leads to what the learner has voted; undefined: nothing yet. */
export async function ownRecordId(voteId: string, classId: string): Promise<string | undefined> {
  await underWay.get(voteId)?.catch(() => undefined)
  return recordId(voteId, classId)
}

/** The vote counts once, however often it is sent and whichever answer was lost. */
export function castVote(voteId: string, classId: string, answers: VoteAnswer[]): Promise<void> {
  const casting =
    underWay.get(voteId) ?? cast(voteId, classId, answers).finally(() => underWay.delete(voteId))
  underWay.set(voteId, casting)
  return casting
}

async function cast(voteId: string, classId: string, answers: VoteAnswer[]): Promise<void> {
  const hasArrived = async (): Promise<boolean> => (await recordId(voteId, classId)) !== undefined
  // An earlier try may have arrived, also before a reload.
  if (await hasArrived()) return
  try {
    await postSubmitVote(voteId, classId, answers)
  } catch (failure) {
    if (await hasArrived().catch(() => false)) return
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
