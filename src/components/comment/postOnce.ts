import { isAxiosError } from 'axios'
import type { Posted, Remark } from '@/api/comment'
import { filterHTMLTag } from '@/commons/filters'
import { root } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'

type Said = Pick<Remark, 'id' | 'memberId' | 'content'>
/** What the platform has, with what it would have answered. */
type Found<Answer> = Said & Partial<Answer>

/** A text that was sent, while nobody knows whether it has arrived. `known` said the same before. */
type Attempt = { text: string; known: string[]; sentAt: number }

/** Whoever writes the same words days later means them anew. */
const longestDoubt = 24 * 60 * 60 * 1000

/**
 * Posts a text, but never the same one twice because an answer was lost: then it looks whether the platform has the
 * text, at once and again before the learner's next try, also after the app was closed. Only what `fetchNow` tells of
 * can be found so.
 */
export async function postOnce<Answer = Posted>({
  place,
  text,
  before,
  fetchNow,
  post,
}: {
  /** Where it is said. */
  place: string
  text: string
  /** What has been said there so far. */
  before: readonly Said[]
  /** The same, as the platform has it now. */
  fetchNow: () => Promise<Found<NoInfer<Answer>>[]>
  post: () => Promise<Answer>
}): Promise<Answer | Found<Answer>> {
  const memberId = root.global.currentUser?.id ?? ''
  const key = `attempt ${memberId} ${place}`
  const isTheSame = (remark: Said): boolean =>
    remark.memberId === memberId && plain(remark.content) === plain(text)
  const findArrived = async ({ known }: Attempt): Promise<Found<Answer> | undefined> =>
    (await fetchNow()).find((remark) => isTheSame(remark) && !known.includes(remark.id))

  const earlier = readJson<Attempt>(key)
  const isInDoubt = earlier?.text === text && Date.now() - earlier.sentAt < longestDoubt
  const known = isInDoubt ? earlier.known : before.filter(isTheSame).map(({ id }) => id)
  const attempt = { text, known, sentAt: Date.now() }
  let posted: Answer | Found<Answer> | undefined = isInDoubt ? await findArrived(attempt) : undefined
  if (!posted) {
    writeJson(key, attempt)
    try {
      posted = await post()
    } catch (failure) {
      if (isRefusal(failure)) removeStored(key)
      else posted = await findArrived(attempt).catch(() => undefined)
      if (!posted) throw failure
    }
  }
  removeStored(key)
  return posted
}

/** The platform has said no. Any other failure leaves open what became of the request. */
function isRefusal(failure: unknown): boolean {
  return isAxiosError(failure) && !!failure.response && failure.response.status < 500
}

function plain(html: string): string {
  return filterHTMLTag(html).trim()
}
