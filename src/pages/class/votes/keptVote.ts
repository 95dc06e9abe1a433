import { createVote, getAllVotes, getVoteDetail, updateVote, type ClassVote } from '@/api/class/votes'
import { Setback } from '@/commons/failure'
import { root } from '@/commons/root'
import { findArrived, sendForGood, type Attempt } from '@/commons/sendOnce'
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
  const { fields, begin, end } = draft
  if (!voteId && (await findArrived(creation(classId, fields.value)).catch(() => undefined))) {
    await end()
    return beginVote(classId, voteId)
  }
  if (fields.value.basis !== basis) begin({ ...(stored ? draftOf(stored) : newVote()), basis })
  return draft
}

/** False: the vote has been published as it stood at an earlier try, and can't be changed any more. */
export async function publishVote(
  { fields, send }: KeptDraft<KeptVote>,
  classId: string,
  id: string,
): Promise<boolean> {
  const vote = fields.value
  return send(() => (id ? sendForGood(publication(classId, id, vote)) : sendForGood(creation(classId, vote))))
}

type Publishing<Found> = Attempt<void, Found> & { content: unknown }

/** Its author may have corrected anything in it since an earlier try: that one is known by whose it is. */
function creation(classId: string, vote: VoteDraft): Publishing<ClassVote> {
  const { fullName } = root.global.currentUser ?? {}
  return {
    place: `new vote ${classId}`,
    content: formOf(vote),
    send: () => createVote(classId, formOf(vote)),
    findAlike: async () =>
      (await getAllVotes(classId)).filter(
        ({ publishMember }) => !publishMember || publishMember.fullName === fullName,
      ),
  }
}

function publication(classId: string, id: string, vote: VoteDraft): Publishing<true> {
  const isPublished = async (): Promise<boolean> =>
    (await getAllVotes(classId)).some((known) => known.id === id && known.status !== notPublished)
  return {
    place: `published vote ${id}`,
    content: formOf(vote),
    hasArrived: isPublished,
    async send() {
      // Somebody else was faster: learners have begun to vote.
      if (await isPublished()) throw new Setback(voteFormStrings.isPublished)
      await updateVote(classId, { ...formOf(vote), id })
    },
  }
}
const notPublished = 1
