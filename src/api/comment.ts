import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'
import { forSameLearner } from '@/commons/session/sameLearner'
import type { Page } from '@/commons/lists/usePagedList'
import { recordOf, type Rule } from './rules'

const paths = {
  forbidden: 'api/v1/system/forbidden',
  commentListUrl: 'api/v1/system/comment/front',
  judgeUrl: 'api/v1/system/sensitive/judge-str',
  commitCommentUrl: 'api/v1/system/comment',
  commitCommentReplyUrl: 'api/v1/system/comment/reply',
  praiseUrl: 'api/v1/system/comment/praise',
  cancelPraiseUrl: (praiseId: string) => `api/v1/system/comment/cancel-praise/${inPath(praiseId)}`,
  submitTipoffUrl: (id: string) => `api/v1/system/comment-accuse/save/${inPath(id)}`,
  delComment: (id: string) => `api/v1/system/comment/${inPath(id)}`,
  delReply: (id: string) => `api/v1/system/comment/del-reply/${inPath(id)}`,
}

/** Areas in which a firm can stop people from writing. */
export const speechAreas = {
  course: 1,
  subject: 2,
  classDiscussion: 4,
  goods: 6,
  community: 7,
  competition: 9,
} as const

type SpeechArea = (typeof speechAreas)[keyof typeof speechAreas]

/** `estoppelBool`: nobody may write here now. `showHistory`: what was written before stays to be read. */
export type SpeechBan = { estoppelBool?: boolean; showHistory?: boolean }

export async function forbiddenKeyApi(area: SpeechArea): Promise<SpeechBan> {
  type Rules = SpeechBan & { open?: boolean; modules?: (string | number)[] }
  const ban = recordOf<Rules>((await request.get<Rule>(paths.forbidden)) ?? {})
  const isBanned = ban?.open && ban.modules?.some((banned) => Number(banned) === area)
  return isBanned ? { ...ban, estoppelBool: true } : { showHistory: true }
}

/**
 * 1 course, 2 subject, 4 class, 6 goods (their comments are listed under 8), 9 competition or work. 3 comes with older
 * comments only.
 */
export type CommentBusinessType = 1 | 2 | 3 | 4 | 6 | 8 | 9

/** What people talk about. */
export type Discussed = {
  businessId: string
  businessType: CommentBusinessType
  title: string
  /** 0 a competition, 1 a work. */
  ext?: 0 | 1
}

/** What somebody has said: a comment or a reply. */
export type Remark = {
  id: string
  memberId: string
  memberName: string
  /** Path of the author's portrait. */
  avatarId: string
  /** HTML. */
  content: string
  createTime: number
  praiseCount: number
  /** The learner's own praise of it; empty without one. */
  praiseId: string
}

export type Comment = Remark & {
  /** Replies, as the backend counts them. */
  commentCount: number
  replies: Reply[]
  /** 1: stays on top. */
  topStatus?: number
  /** 1: marked as worth reading. */
  essenceStatus?: number
}

export type Reply = Remark & {
  /** Author of the reply that is answered; empty where the comment itself is. */
  parentId: string
  toMemberId: string
  toMemberName: string
}

/** 1 comment, 2 reply. */
export type RemarkType = 1 | 2

/**
 * A remark as the backend took it, as far as it tells. With `auditStatus` 0 nobody sees it before an administrator has
 * agreed.
 */
export type Posted = Partial<Reply> & { auditStatus?: number }

export function fetchComments(businessId: string, page: number, pageSize: number): Promise<Page<Comment>> {
  return request.page(paths.commentListUrl, { businessId, page, pageSize }, commentOf)
}

export function commentOf(comment: Partial<Comment>): Comment {
  return {
    ...comment,
    ...remarkOf(comment),
    commentCount: comment.commentCount ?? 0,
    replies: (comment.replies ?? []).map(replyOf),
  }
}

export function replyOf(reply: Partial<Reply>): Reply {
  return {
    ...remarkOf(reply),
    parentId: reply.parentId ?? '',
    toMemberId: reply.toMemberId ?? '',
    toMemberName: reply.toMemberName ?? '',
  }
}

function remarkOf(remark: Partial<Remark>): Remark {
  return {
    // Some platforms number them, and addresses hold text.
    id: String(remark.id ?? ''),
    memberId: remark.memberId ?? '',
    memberName: remark.memberName ?? '',
    avatarId: remark.avatarId ?? '',
    content: remark.content ?? '',
    createTime: remark.createTime ?? Date.now(),
    praiseCount: remark.praiseCount ?? 0,
    praiseId: remark.praiseId ?? '',
  }
}

/** The words in a text that the firm doesn't want to read. Whoever has asked is about to send it. */
export async function findSensitiveWords(text: string): Promise<string[]> {
  const words = request.post<string[]>(paths.judgeUrl, { text }, { isReading: true })
  return (await forSameLearner(words)) ?? []
}

export async function postComment(comment: Discussed & { content: string }): Promise<Posted> {
  return (await request.post<Posted>(paths.commitCommentUrl, { ...comment, available: true })) ?? {}
}

export type ReplyForm = Discussed & {
  content: string
  commentId: string
  parentId: string
  /** 1 answers the comment, 2 a reply. */
  level: 1 | 2
  toMemberId: string
}

export async function postReply(reply: ReplyForm): Promise<Posted> {
  return (await request.post<Posted>(paths.commitCommentReplyUrl, reply)) ?? {}
}

export async function deleteRemark(id: string, type: RemarkType): Promise<void> {
  await request.delete(type === 1 ? paths.delComment(id) : paths.delReply(id))
}

/** Gives the id under which the praise can be taken back. */
export async function componentsCanPraise(
  praise: Discussed & { toMemberId: string; objectId: string; objectType: RemarkType },
): Promise<string> {
  return (await promised(request.post<{ id: string }>(paths.praiseUrl, praise))).id
}

export async function componentsCancelPraise(praiseId: string): Promise<void> {
  await request.delete(paths.cancelPraiseUrl(praiseId))
}

/** Why something is reported: 1 against the law, 2 wrong, 3 spam, 4 something else. */
export type ReportReason = '1' | '2' | '3' | '4'

/** What is reported. */
export type Reported = {
  businessId: string
  businessName: string
  /** Where it stands, as reports count it: `reportSourceOf`. */
  businessType: string
  /** "1" comment, "2" reply. */
  objectType: string
  commentId: string
  commentUserId: string
  commentContent: string
  ext?: 0 | 1
}

/** Reports have a count of their own for what comments call `businessType`. */
export const reportSourceOf: Record<CommentBusinessType, string> = {
  1: '3',
  2: '4',
  3: '2',
  4: '5',
  6: '6',
  8: '8',
  9: '9',
}

export async function componentsSubmitTipoffUrl(
  reported: Reported,
  reason: { type: ReportReason; accuseNote: string },
): Promise<void> {
  await request.put(paths.submitTipoffUrl(reported.commentId), {
    ...reason,
    objectType: reported.objectType,
    sourceId: reported.businessId,
    sourceType: reported.businessType,
    sourceTitle: reported.businessName,
    id: reported.commentId,
    beUserId: reported.commentUserId,
    content: reported.commentContent,
    ext: reported.ext,
  })
}
