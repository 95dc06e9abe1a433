import type { Page } from '@/commons/lists/usePagedList'
import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { inPortions } from './inPortions'

const notices = 'api/v1/message-cloud/message-notice'
const mentions = 'api/v1/message-cloud/message-at-me'

const paths = {
  notices,
  notice: (id: string) => `${notices}/${inPath(id)}`,
  noticeCount: `${notices}/getCount`,
  readNotices: `${notices}/markRead`,
  deleteNotices: `${notices}/removeAll`,
  mentions,
  mentionCount: `${mentions}/get-count`,
  todoCount: 'api/v1/system/msg-count',
  question: (id: string) => `api/v1/ask-bar/question/${inPath(id)}`,
}

/** What the platform sends to the learner; its text is HTML. */
export type Message = {
  id: string
  /** Milliseconds. */
  createTime: number
  /** 1: read. */
  readStatus: 0 | 1
  textContent?: string
  /** The thing that it is about. */
  businessId?: string
}

export type Notice = Message & {
  subject: string
  businessType?: number
  /** A page of the platform: its words tell what kind of thing the notice is about. */
  link?: string
}

/** `content` is the whole text, as HTML. */
export type NoticeDetails = Notice & { content?: string }

/** Somebody has answered the learner, or liked what they wrote. */
export type Mention = Message & {
  /** What has happened, for example "course_reply". */
  code: string
  senderName: string
  senderHeadPortrait?: string
  /** The title of the thing that it is about. */
  sourceTitle?: string
  /** 2: an answer to an answer. */
  level?: number
  /** 1: it is about a discussion. */
  type?: number
}

export function fetchNotices(page: number, pageSize: number): Promise<Page<Notice>> {
  return request.page(paths.notices, { page, pageSize })
}

export function fetchNotice(id: string): Promise<NoticeDetails> {
  return request.record(paths.notice(id))
}

export function readNotices(ids: string[]): Promise<unknown> {
  return changeAll(request.put, paths.readNotices, ids)
}

export function deleteNotices(ids: string[]): Promise<unknown> {
  return changeAll(request.put, paths.deleteNotices, ids)
}

export function fetchMentions(page: number, pageSize: number): Promise<Page<Mention>> {
  return request.page(paths.mentions, { page, pageSize })
}

export function readMentions(ids: string[]): Promise<unknown> {
  return changeAll(request.put, paths.mentions, ids)
}

export function deleteMentions(ids: string[]): Promise<unknown> {
  return changeAll(request.delete, paths.mentions, ids)
}

/** The ids travel in the address, joined by commas that stay commas. An empty list goes out, too. */
function changeAll(
  send: (address: string) => Promise<unknown>,
  path: string,
  ids: string[],
): Promise<unknown> {
  return inPortions(ids.length ? ids : [''], async (some) => [
    await send(`${path}?ids=${some.map(encodeURIComponent).join(',')}`),
  ])
}

/* How much waits. Some of these counts come as texts, and none at all means nothing. */

export async function fetchNoticeCount(): Promise<number> {
  return wholeNumber((await request.get<{ count?: Count }>(paths.noticeCount, { readStatus: 0 }))?.count)
}

export async function fetchMentionCount(): Promise<number> {
  return wholeNumber((await request.get<{ num?: Count }>(paths.mentionCount))?.num)
}

export async function fetchTodoCount(): Promise<number> {
  return wholeNumber((await request.get<{ todoCount?: Count }>(paths.todoCount))?.todoCount)
}

type Count = number | string

function wholeNumber(count: Count | undefined): number {
  return parseInt(String(count), 10) || 0
}

/* What a message is about */

/** 1 a question, 2 an article, 3 a share. */
export async function fetchQuestionType(questionId: string): Promise<number> {
  return (await request.record<{ type: number }>(paths.question(questionId))).type
}
