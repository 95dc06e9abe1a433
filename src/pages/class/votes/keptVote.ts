import { createVote, getVoteDetail, getVoteList, updateVote } from '@/api/class/votes'
import { isOffline } from '@/commons/failure'
import { useKeptDraft, type KeptDraft } from '@/commons/useKeptDraft'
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
  if (draft.fields.value.basis !== basis) {
    draft.begin({ ...(stored ? draftOf(stored) : newVote()), basis, isSent: false })
  }
  return draft
}

/** A vote is published once, whichever answer was lost. */
export async function publishVote(
  { fields, change, end }: KeptDraft<KeptVote>,
  classId: string,
  id: string,
): Promise<void> {
  const form = formOf(fields.value)
  const hasArrived = async (): Promise<boolean> =>
    (await getVoteList(classId, 1)).items.some(
      ({ name, endTime }) => name === form.name && endTime === form.endTime,
    )

  if (id) await updateVote(classId, { ...form, id })
  else if (!fields.value.isSent || !(await hasArrived())) {
    change({ isSent: true })
    try {
      await createVote(classId, form)
    } catch (failure) {
      if (!isOffline(failure) || !(await hasArrived().catch(() => false))) throw failure
    }
  }
  void end()
}
