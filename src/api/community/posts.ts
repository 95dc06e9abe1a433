import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import type { ReportReason } from '../comment'
import {
  asSaid,
  entriesOf,
  entryOf,
  withMarks,
  type AskDiscussRecord,
  type AskFeedItem,
  type AskKind,
  type AskQuestionRecord,
  type AuditStatus,
  type PageNumber,
  type Slice,
} from './records'

const bar = 'api/v1/ask-bar'

const paths = {
  allDynamicUrl: `${bar}/trend/scroll/recommend`,
  relateToMeUrl: `${bar}/trend/scroll/trends-mine`,
  questionDetailsUrl: (id: string) => `${bar}/question/new/${inPath(id)}`,
  getJFPowerUrl: (id: string) => `${bar}/question/access/${inPath(id)}`,
  deleteQuestionUrl: (id: string) => `${bar}/question/${inPath(id)}`,
  askCloseSomeOneMessageUrl: (id: string) => `${bar}/question/close/${inPath(id)}`,
  askActionSomeOneMessageUrl: (id: string) => `${bar}/question/active/${inPath(id)}`,
  updateShare: (id: string) => `${bar}/question/update-share/${inPath(id)}`,
  submit: `${bar}/question/question`,
  submitArticle: `${bar}/question/article`,
  shareAsk: `${bar}/question/share`,
  editQuestion: `${bar}/question/update-question-app`,
  editArticle: `${bar}/question/update-article-app`,
  relateQuestion: `${bar}/question/find-releated`,

  questionReplyUrl: `${bar}/discuss`,
  discussDatasUrl: `${bar}/discuss/reply`,
  discuss: (id: string) => `${bar}/discuss/${inPath(id)}`,
  editDiscuss: `${bar}/discuss/update-discuss-app`,
  topReplyUrl: (id: string) => `${bar}/discuss/top/${inPath(id)}`,
  untopReplyUrl: (id: string) => `${bar}/discuss/untop/${inPath(id)}`,
  essence: (place: 'question' | 'discuss', id: string) => `${bar}/${place}/essence/${inPath(id)}`,
  unessence: (place: 'question' | 'discuss', id: string) => `${bar}/${place}/unessence/${inPath(id)}`,

  praise: `${bar}/praise`,
  reportUrl: `${bar}/accuse`,
}

/* Feeds */

/** What everybody reads, reported posts included. */
export function allDynamic(slice: Slice): Promise<Page<AskFeedItem>> {
  return entriesOf(paths.allDynamicUrl, slice, entryOf)
}

/** What the learner follows. Colleagues add to it all day: asked for from the top, their posts would stand in the middle. */
export function relateToMe({ start, pageSize }: Slice): Promise<Page<AskFeedItem>> {
  return entriesOf(paths.relateToMeUrl, { start, pageSize }, entryOf)
}

/* Posts, discussions and replies */

/** On a post's own page, the platform leaves out what isn't so. Lists leave it out in any case. */
const usualPost = { status: 0, essenceStatus: 0, needSubscription: 0 }

/** Screens read it through the store `ask`, whose records all of them share. */
export async function getQuestionDetailsUrl(id: string): Promise<AskQuestionRecord> {
  const post = await request.record<AskQuestionRecord>(paths.questionDetailsUrl(id), undefined, asSaid)
  return withMarks({ ...usualPost, ...post })
}

/** The discussions of a post. */
export function getQuestionReplyUrl(
  query: PageNumber & { questionId: string },
): Promise<Page<AskDiscussRecord>> {
  return request.page(paths.questionReplyUrl, query, withMarks<AskDiscussRecord>, asSaid)
}

export async function getReplyDatas(id: string): Promise<AskDiscussRecord> {
  return withMarks(await request.record<AskDiscussRecord>(paths.discuss(id), undefined, asSaid))
}

/** The replies to a discussion. */
export function getDiscussDatasUrl(query: Slice & { discussId: string }): Promise<Page<AskDiscussRecord>> {
  return request.page(paths.discussDatasUrl, query, withMarks<AskDiscussRecord>, asSaid)
}

/** The learner has opened a post. */
export async function getJFPower(id: string): Promise<void> {
  await request.put(paths.getJFPowerUrl(id), { id })
}

/* Writing. With `auditStatus` 0 in the answer, a review comes first. */

/** What went through may be answered with nothing. */
async function taken<Answer>(sending: Promise<Answer | null>): Promise<Partial<Answer>> {
  return (await sending) ?? {}
}

export type Published = {
  auditStatus?: AuditStatus
  /** Experts who were asked. */ intergerAnswer?: number
}

/** What was said, as far as the platform tells. */
export type Said = Partial<Pick<AskDiscussRecord, 'id' | 'auditStatus'>>

/** A discussion of a post. */
export function askSendMessage(form: {
  questionId: string
  content: string
  contentText: string
  img?: string
}): Promise<Said> {
  return taken(request.post(paths.questionReplyUrl, form))
}

/** A reply, to a discussion or to another reply: `discussId` is the id of what it answers. */
export function askSendDiscussDatasUrl(form: { discussId: string; contentText: string }): Promise<Said> {
  return taken(request.post(paths.discussDatasUrl, form))
}

/** What the composer sends. */
export type PostForm = {
  /** Of the post that is edited. */
  id?: string
  title?: string
  content: string
  contentTxt: string
  topics: { topicId: string }[]
  /** The ids of `topics` for a new post, joined by commas. */
  topicIds?: string
  img?: string
  imgPath?: string
  videoId?: string
  videoPath?: string
  videoCoverPath?: string
  shareObjectId?: string
  shareType?: number
  shareTitle?: string
}

export const setQuestion = (form: PostForm): Promise<Published> => taken(request.post(paths.submit, form))
export const setArticle = (form: PostForm): Promise<Published> =>
  taken(request.post(paths.submitArticle, form))
export const sharwAskbar = (form: PostForm): Promise<Published> => taken(request.post(paths.shareAsk, form))
export const editQuestion = (form: PostForm): Promise<Published> =>
  taken(request.post(paths.editQuestion, form))
export const editArticle = (form: PostForm): Promise<Published> =>
  taken(request.post(paths.editArticle, form))

export function editDiscuss(form: {
  id: string
  questionId: string
  content: string
  contentText: string
}): Promise<Published> {
  const { contentText: contentTxt, ...rest } = form
  return taken(request.post(paths.editDiscuss, { ...rest, discussId: form.id, contentTxt }))
}

export function updateShare(form: {
  id: string
  title: string
  content: string
  img?: string
  /** Joined by commas. */
  topicIds: string
  shareObjectId: string
  shareTitle: string
  shareType: number
}): Promise<Published> {
  return taken(request.put(paths.updateShare(form.id), form))
}

/** Questions that may have answered this one already. */
export function relateQuestionQuery(title: string): Promise<AskQuestionRecord[]> {
  return request.list(paths.relateQuestion, { title })
}

/* Likes and reports. Screens use `reactions.ts` of the community's pages. */

/** Gives the id by which the like is taken back. `objectType` is one of `praiseCodes`. */
export async function setPraise(objectId: string, objectType: number): Promise<string> {
  return (await promised(request.post<{ id: string }>(paths.praise, { objectId, objectType }))).id
}

export async function deletePraise(praiseId: string): Promise<void> {
  await request.delete(`${paths.praise}/${inPath(praiseId)}`)
}

export async function postReport(report: {
  businessId: string
  businessType: AskKind
  type: ReportReason
  accuseNote: string
}): Promise<void> {
  await request.post(paths.reportUrl, report)
}

/*
 * Keeping order. Screens do it through the store `ask`, so that every list knows. Where the platform closes, reopens or
 * deletes something, it says so, be it with a mere word.
 */

export async function closePost(id: string): Promise<void> {
  await promised(request.put(paths.askCloseSomeOneMessageUrl(id), { id }, { text: true }))
}

export async function reopenPost(id: string): Promise<void> {
  await promised(request.put(paths.askActionSomeOneMessageUrl(id), { id }, { text: true }))
}

export async function deleteSaid(id: string, kind: AskKind): Promise<void> {
  const path = kind > 3 ? paths.discuss(id) : paths.deleteQuestionUrl(id)
  await promised(request.delete(path, undefined, { text: true }))
}

export async function setEssence(id: string, kind: AskKind, isEssence: boolean): Promise<void> {
  const pathOf = isEssence ? paths.essence : paths.unessence
  await request.put(pathOf(kind > 3 ? 'discuss' : 'question', id), { id })
}

/** Discussions alone can stand on top. */
export async function topReply(id: string, isOnTop: boolean): Promise<void> {
  await request.put(isOnTop ? paths.topReplyUrl(id) : paths.untopReplyUrl(id), { id })
}
