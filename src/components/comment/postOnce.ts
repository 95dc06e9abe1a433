import { isAxiosError } from 'axios'
import type { Posted, Remark } from '@/api/comment'
import { filterHTMLTag } from '@/commons/filters'
import { root } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'

type Said = Pick<Remark, 'id' | 'memberId' | 'content'>
/** What the platform has, with what it would have answered. */
type Found<Answer> = Said & Partial<Answer>

/** A text that was sent, while nobody knows whether it has arrived. `known` said the same before. */
type Attempt = { text: string; known: string[] }

/**
 * Posts a text, but never the same one twice because an answer was lost: then it looks whether the platform has the
 * text, at once and again before the learner's next try, also after a reload. What waits for an administrator can't
 * be found so.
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

  const earlier = readJson<Attempt>(key, 'sessionStorage')
  const isInDoubt = earlier?.text === text
  const attempt = isInDoubt ? earlier : { text, known: before.filter(isTheSame).map(({ id }) => id) }
  let posted: Answer | Found<Answer> | undefined = isInDoubt ? await findArrived(attempt) : undefined
  if (!posted) {
    writeJson(key, attempt, 'sessionStorage')
    try {
      posted = await post()
    } catch (failure) {
      if (isRefusal(failure)) removeStored(key, 'sessionStorage')
      else posted = await findArrived(attempt).catch(() => undefined)
      if (!posted) throw failure
    }
  }
  removeStored(key, 'sessionStorage')
  return posted
}

/** The platform has said no. Any other failure leaves open what became of the request. */
function isRefusal(failure: unknown): boolean {
  return isAxiosError(failure) && !!failure.response && failure.response.status < 500
}

function plain(html: string): string {
  return filterHTMLTag(html).trim()
}
