import { createVote, getVoteDetail, getVoteList, updateVote } from '@/api/class/votes'
import { wholeList } from '@/api/wholeList'
import { isRefusal, Setback } from '@/commons/failure'
import { useKeptDraft, type KeptDraft } from '@/commons/drafts/useKeptDraft'
import { voteFormStrings } from '../i18n/voteFormStrings'
import { draftOf, formOf, newVote, type VoteDraft } from './voteDraft'

/** A vote that is being written, as the phone keeps it. */
export type KeptVote = VoteDraft & {
  /** What it began with. Once the platform has something else there, it is outdated. */
  basis: string
  /** It was sent, and the answer is missing: it may have arrived all the same. */
  isSent: boolean
}

const nothing: KeptVote = { name: '', endTime: 0, questions: [], basis: '', isSent: false }

/** Goes on where it was left, or begins: a new vote of the class, or one that isn't published yet. */
export async function beginVote(classId: string, voteId: string): Promise<KeptDraft<KeptVote>> {
  const draft = useKeptDraft(voteId ? `vote-${voteId}` : `vote-of-class-${classId}`, nothing)
  const stored = voteId ? await getVoteDetail(voteId) : undefined
  await draft.isFound
  const basis = stored ? JSON.stringify(stored) : 'new'
  const { fields, begin } = draft
  const isNewOneSent = fields.value.isSent && !voteId
  const isDone = isNewOneSent && (await isPublished(fields.value, classId).catch(() => false))
  if (isDone || fields.value.basis !== basis) {
    begin({ ...(stored ? draftOf(stored) : newVote()), basis, isSent: false })
  }
  return draft
}

/** A vote is published once, whichever answer was lost. */
export async function publishVote(
  { fields, change, end }: KeptDraft<KeptVote>,
  classId: string,
  id: string,
): Promise<void> {
  const { isSent } = fields.value
  const hasArrived = (): Promise<boolean> => isPublished(fields.value, classId, id)
  // A stored one may also have been published by somebody else: learners have begun to vote.
  const isThere = (isSent || !!id) && (await hasArrived())
  if (isThere && !isSent) throw new Setback(voteFormStrings.isPublished)
  if (!isThere) {
    const form = formOf(fields.value)
    change({ isSent: true })
    try {
      await (id ? updateVote(classId, { ...form, id }) : createVote(classId, form))
    } catch (failure) {
      if (isRefusal(failure)) change({ isSent: false })
      if (isRefusal(failure) || !(await hasArrived().catch(() => false))) throw failure
    }
  }
  void end()
}

async function isPublished({ name, endTime }: VoteDraft, classId: string, id?: string): Promise<boolean> {
  const votes = await wholeList((page, pageSize) => getVoteList(classId, page, pageSize))
  return votes.some((vote) =>
    id ? vote.id === id && vote.status !== notPublished : vote.name === name && vote.endTime === endTime,
  )
}
const notPublished = 1
