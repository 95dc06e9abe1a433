import type { Remark } from '@/api/comment'
import { filterHTMLTag } from '@/commons/filters'
import { ownId } from '@/commons/root'

/** Tells what the learner has said with these words. The platform may have tidied the markup. */
export function isOwnText(text: string): (said: Pick<Remark, 'memberId' | 'content'>) => boolean {
  const words = wordsOf(text)
  return ({ memberId, content }) => String(memberId) === String(ownId()) && wordsOf(content) === words
}

function wordsOf(html: string): string {
  return filterHTMLTag(html).trim()
}
