import { fetchQuestionType, type Mention } from '@/api/message'
import { beginningOf } from '@/commons/filters'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { openItem } from '@/store/openItem'
import { messageStrings } from './i18n'

/** What happened, by the code of the mention. Whatever is neither an answer nor a reply is a like. */
const answers = [
  'bar_question_reply',
  'bar_article_praise',
  'bar_article_reply',
  'bar_share_reply',
  'knowledge_discuss',
]
const replies = [
  'bar_discuss_reply',
  'course_reply',
  'knowledge_discuss_reply',
  'mooc_reply',
  'subject_reply',
  'class_reply',
  'exam_network_reply',
  'mall_comment_reply',
  'microclass_work_comment_reply',
  'microclass_comment_reply',
]
const withoutDetails = [
  'knowledge_discuss_parise',
  'knowledge_discuss',
  'knowledge_discuss_reply',
  'bar_discuss_reply',
  'mooc_reply',
  'exam_network_reply',
]

export function isLike({ code }: Mention): boolean {
  return !answers.includes(code) && !replies.includes(code)
}

export function offersDetails({ code }: Mention): boolean {
  return !withoutDetails.includes(code)
}

/** "replied to you" */
export function deedOf(mention: Mention): string {
  if (isLike(mention)) return messageStrings.liked
  return replies.includes(mention.code) ? messageStrings.replied : messageStrings.answered
}

/** Which part of the thing it is about: a discussion, a reply ... */
export function partOf({ code, level, type }: Mention): string {
  const { parts } = messageStrings
  if (replies.includes(code)) return level === 2 ? parts.reply : parts.discussion
  if (code === 'bar_share_reply') return parts.share
  if (code === 'knowledge_discuss') return parts.discussion
  if (answers.includes(code) || !type) return parts.content
  return type === 1 ? parts.discussion : parts.reply
}

/** A like tells little of the thing: a long title would be all of it. */
export function titleOfSource(mention: Mention): string {
  const title = mention.sourceTitle ?? ''
  const isWhole = !isLike(mention) || !!mention.textContent || title.length <= 40
  return isWhole ? title : `${beginningOf(title, 40)}...`
}

type Opener = (id: string, mention: Mention) => Promise<unknown>

/** The first word that the code contains tells what to open. */
const openers: [word: RegExp, open: Opener][] = [
  [
    /bar_(question|article|share|discuss)/,
    async (id) => {
      const type = await askHere(() => fetchQuestionType(id))
      await openItem({ kind: 'question', id, type: String(type) })
    },
  ],
  [/microclass_work/, (id) => openItem({ kind: 'work', id, isEntry: true })],
  [/microclass/, (id) => openItem({ kind: 'competition', id })],
  [/course/, (id) => openItem({ kind: 'course', id })],
  [/subject/, (id) => openItem({ kind: 'subject', id })],
  [/mall/, (id) => openItem({ kind: 'goods', id })],
  [/class/, (id, { sourceTitle }) => openScreen('classDiscuss', { id }, { query: { title: sourceTitle } })],
]

/** Opens the thing that the mention is about. Some kinds have no page to open. */
export async function openMention(mention: Mention): Promise<void> {
  const open = openers.find(([word]) => word.test(mention.code))?.[1]
  if (mention.businessId) await open?.(mention.businessId, mention)
}
