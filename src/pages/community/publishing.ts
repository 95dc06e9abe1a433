/*
 * Turns what somebody has written into what the platform takes, and sends it as something new or
 * as a change. The id of the task decides. Without one, the attempt comes with a search through
 * the author's newest entries, so that a lost answer doesn't lead to a second copy; with one,
 * edits of the same thing share a key that keeps their order. Sending doesn't ask again whether
 * the writing is complete: callers have to do that beforehand.
 */
import {
  editArticle,
  editDiscuss,
  editQuestion,
  relateToMe,
  setArticle,
  setQuestion,
  sharwAskbar,
  updateShare,
  type PostForm,
  type Published,
} from '@/api/community/posts'
import { getFollowMyArticleDatas, getFollowMyQuestionDatas } from '@/api/community/mine'
import type { AskFeedItem } from '@/api/community/records'
import { getModuleCoverUrl, pcDefaultCover } from '@/commons/address/addresses'
import type { CoverType } from '@/commons/look/covers'
import { filterImgInfo } from '@/commons/filters'
import validators from '@/commons/validators'
import { findArrived, sendInOrder, sendOnce, type Attempt } from '@/commons/sendOnce'
import { isOwnText } from '@/components/comment/isOwnText'
import { askStrings } from './i18n'
import { writingStrings as texts } from './i18n/writing'
import { refuseSensitiveWords } from './refuseWords'
import type { Begun, Writing, WritingTask } from './writing'

/**
 * The limit itself still passes: 5000 characters are accepted, 5001 refused.
 */
const mostCharacters = 5000
const fewestOfExpert = 10

/** Why it can't be posted as it is; empty when it can. */
export function problemOf(
  { title, textareaArray: [html, text], videoDataArray }: Writing,
  { kind, isExpert, needsFilm }: Pick<WritingTask, 'kind'> & { isExpert?: boolean; needsFilm?: boolean },
): string {
  // Shares come from other places, too, with less than what is asked for here.
  if (kind === 'postedShare') return ''
  // Blanks around the text count for neither limit.
  const words = text.trim()
  const isDiscuss = kind === 'discuss'
  if (words.length > mostCharacters) return askStrings.askWriteAritclTips19
  // A discussion has no title to ask for. Its html is what mustn't be blank, so a picture without
  // any words passes.
  if (isDiscuss && !html.trim()) return askStrings.askWriteAritclTips17
  if (!isDiscuss && !title.trim()) return askStrings.askWriteAritclTips18
  if (!validators.checkEmoji.fn(isDiscuss ? words : title + words)) return validators.checkEmoji.message
  // A share is held to the length, the title and the emoji rule above, but not to the film or the
  // minimum below.
  if (kind === 'share') return ''
  // Where a film is asked for, it settles the matter: the minimum for experts is not looked at.
  if (needsFilm) return videoDataArray.length ? '' : texts.needsFilm
  // Nine characters from an expert are too few, ten will do.
  return isExpert && words.length < fewestOfExpert ? texts.tooShortForExpert : ''
}

/** The cover of a share: the chosen one, or what belongs to the thing that is shared. */
export function coverOf(
  { coverImg }: Writing,
  { shared }: WritingTask,
  record?: Begun['record'],
): { src: string; type: CoverType } {
  if (coverImg) return { src: getModuleCoverUrl(coverImg, 'topic'), type: 'topic' }
  if (record) {
    const src = record.img ?? ''
    // With shareType 3, an img without "http" in it is not used as a picture: src stays empty and
    // the type alone tells what to show.
    const isKnowledge = record.shareType === 3 && !src.includes('http')
    return isKnowledge ? { src: '', type: 'knowledge' } : { src, type: 'course' }
  }
  const standard = shared?.defaultCoverImg ?? ''
  return {
    src: !standard || /^https?:/i.test(standard) ? standard : pcDefaultCover(standard),
    type: 'course',
  }
}

/** What the platform gets. */
export function formOf(writing: Writing, task: WritingTask): PostForm {
  const { title, textareaArray, videoDataArray, tabelItems, coverImg } = writing
  const [content, contentTxt] = textareaArray
  // Without a film these become empty strings, so the form still carries all three fields.
  const [videoId = '', videoPath = '', videoCoverPath = ''] = videoDataArray
  const { shareObjectId, shareType, shareTitle } = task.shared ?? {}
  const topicIds = tabelItems.map(({ id }) => id)
  // The compiler demands a line for each key of PostForm here, optional ones too, so a new field
  // can't be forgotten. For img the first that isn't empty wins. Only something new gets topicIds,
  // "a" and "b" as "a,b".
  return {
    content,
    contentTxt,
    topics: topicIds.map((topicId) => ({ topicId })),
    title: title || undefined,
    img: coverImg || coverOf(writing, task).src || filterImgInfo(content).firstImg || undefined,
    imgPath: coverImg || undefined,
    ...{ videoId, videoPath, videoCoverPath },
    ...{ shareObjectId, shareType, shareTitle },
    id: task.id,
    topicIds: (!task.id && topicIds.join()) || undefined,
  } satisfies Record<keyof PostForm, unknown>
}

/**
 * Sends what holds no forbidden word. Something new arrives once, also when the first answer got lost, and changes in the
 * order in which they were made.
 */
export async function publish(
  writing: Writing,
  task: WritingTask,
  record: Begun['record'],
): Promise<Published> {
  const { kind, id } = task
  // A function, for sendOnce is handed the check itself, while an edit runs it right away.
  const allow = (): Promise<void> => refuseSensitiveWords(writing.title + writing.textareaArray[1])
  if (!id) return sendOnce({ ...publication(task, formOf(writing, task)), allow })
  await allow()
  return sendInOrder(`${kind} ${id}`, writing, () => edit(writing, { ...task, id }, record))
}

/** A new post that is still a draft, for the answer to it got lost, may stand on the platform. */
export async function hasArrived(writing: Writing, task: WritingTask): Promise<boolean> {
  if (task.id) return false
  // A failed search counts as not arrived, so false doesn't prove that the post is missing.
  return !!(await findArrived(publication(task, formOf(writing, task))).catch(() => undefined))
}

function edit(
  writing: Writing,
  task: WritingTask & { id: string },
  record: Begun['record'],
): Promise<Published> {
  const { kind, id } = task
  const form = formOf(writing, task)
  if (kind === 'question') return editQuestion(form)
  if (kind === 'discuss') {
    const { content, contentTxt: contentText } = form
    return editDiscuss({ id, questionId: record?.questionId ?? '', content, contentText })
  }
  if (kind !== 'postedShare') return editArticle(form)
  // A posted share can't do without its record: this line throws if there is none.
  const { shareObjectId, shareTitle, shareType, img } = record!
  // What was shared comes from the record, what was written from the writing. Without a chosen or
  // standard cover the old img stays.
  return updateShare({
    id,
    title: writing.title,
    content: form.content,
    img: coverOf(writing, task).src || (img ?? ''),
    topicIds: writing.tabelItems.map((topic) => topic.id).join(),
    shareObjectId: shareObjectId ?? '',
    shareTitle: shareTitle ?? '',
    shareType: shareType ?? 0,
  })
}

const newest = { start: 0, pageSize: 20 }
/** How something new is sent, and where its author finds it again. */
const waysOut = {
  question: [setQuestion, () => getFollowMyQuestionDatas(newest)],
  article: [setArticle, () => getFollowMyArticleDatas({ page: 1, pageSize: 20 })],
  // Shares have no list of their own.
  share: [sharwAskbar, () => relateToMe(newest)],
} as const

/**
 * Sending and searching both build their attempt here, so they compare the same words.
 */
function publication({ kind }: WritingTask, form: PostForm): Attempt<Published, Published & { id: string }> {
  const [post, fetchOwn] = waysOut[kind === 'question' || kind === 'share' ? kind : 'article']
  // join writes null and undefined as nothing, so a title missing here equals one that is null
  // there: the text "a" alone becomes a line break, "a" and a line break on both sides.
  const wordsOf = (...words: (string | null | undefined)[]): string => words.join('\n')
  const words = wordsOf(form.title, form.contentTxt, form.shareObjectId)
  return {
    place: `${kind} ${words}`,
    send: () => post(form),
    // Looks no further than the 20 newest entries; an older twin isn't found.
    findAlike: async () =>
      (await fetchOwn()).items
        .map(({ question }: AskFeedItem) => ({
          id: question.id,
          auditStatus: question.auditStatus,
          memberId: question.createMember?.id ?? '',
          content: wordsOf(question.title, question.contentTxt, question.shareObjectId),
        }))
        .filter(isOwnText(words)),
  }
}
