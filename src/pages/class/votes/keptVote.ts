import { createVote, getAllVotes, getVoteDetail, updateVote, type ClassVote } from '@/api/class/votes'
import { Setback } from '@/commons/failure'
import { findArrived, sendOnce, type Attempt } from '@/commons/sendOnce'
import { useKeptDraft, type KeptDraft } from '@/commons/drafts/useKeptDraft'
import { voteFormStrings } from '../i18n/voteFormStrings'
import { draftOf, formOf, newVote, type VoteDraft } from './voteDraft'

/** A vote that is being written, as the phone keeps it. */
export type KeptVote = VoteDraft & {
  /** What it began with. Once the platform has something else there, it is outdated. */
  basis: string
}

const nothing: KeptVote = { name: '', endTime: 0, questions: [], basis: '' }

export function useKeptVote(classId: string, voteId: string): KeptDraft<KeptVote> {
  return useKeptDraft(voteId ? `vote-${voteId}` : `vote-of-class-${classId}`, nothing)
}

/** Goes on where it was left, or begins: a new vote of the class, or one that isn't published yet. */
export async function beginVote(classId: string, voteId: string): Promise<KeptDraft<KeptVote>> {
  const draft = useKeptVote(classId, voteId)
  // First: what an earlier visit is still sending changes the vote, too.
  await draft.isFound
  const stored = voteId ? await getVoteDetail(voteId) : undefined
  const basis = stored ? JSON.stringify(stored) : 'new'
  const { fields, begin } = draft
  const isDone = !voteId && (await findArrived(creation(classId, fields.value)).catch(() => undefined))
  if (isDone || fields.value.basis !== basis) begin({ ...(stored ? draftOf(stored) : newVote()), basis })
  return draft
}

export async function publishVote(
  { fields, send }: KeptDraft<KeptVote>,
  classId: string,
  id: string,
): Promise<void> {
  const vote = fields.value
  await send<unknown>(() =>
    id ? sendOnce(publication(classId, id, vote)) : sendOnce(creation(classId, vote)),
  )
}

function creation(classId: string, vote: VoteDraft): Attempt<void, ClassVote> {
  const { name, endTime } = vote
  return {
    place: `new vote ${classId} ${endTime} ${name}`,
    send: () => createVote(classId, formOf(vote)),
    findAlike: async () =>
      (await getAllVotes(classId)).filter((known) => known.name === name && known.endTime === endTime),
  }
}

function publication(classId: string, id: string, vote: VoteDraft): Attempt<void, boolean> {
  const isPublished = async (): Promise<boolean> =>
    (await getAllVotes(classId)).some((known) => known.id === id && known.status !== notPublished)
  return {
    place: `published vote ${id}`,
    hasArrived: isPublished,
    async send() {
      // Somebody else was faster: learners have begun to vote.
      if (await isPublished()) throw new Setback(voteFormStrings.isPublished)
      await updateVote(classId, { ...formOf(vote), id })
    },
  }
}
const notPublished = 1
