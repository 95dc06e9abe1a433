/*
 * Asks the platform for the notices of a class, asks whether unread ones are left, and reports
 * notices as read. Each function is one request that holds no state, so a caller that wants the
 * hint after reporting has to ask again.
 */
import { request } from '@/commons/request'
import { classPaths as paths } from './paths'

export type ClassNotice = {
  id: string
  title: string
  /** HTML. */
  content?: string
  /** Who wrote it. */
  memberName: string
  createTime: number
}

export async function getNoticeAction(classId: string): Promise<ClassNotice[]> {
  // One page of 30 is asked for and its envelope dropped, so older or further notices beyond those
  // 30 don't reach the caller.
  return (await request.page<ClassNotice>(paths.classNotice, { classId, pageSize: 30, page: 1 })).items
}

const noticesHint = '8'

export async function hasUnreadNotices(classId: string): Promise<boolean> {
  const hints = await request.get<Record<string, boolean>>(paths.activityNoticeHint, { classId })
  // The answer is a table of flags by code. No answer, or none under this code, counts as nothing
  // unread.
  return !!hints?.[noticesHint]
}

export async function afterReadAction(classId: string, noticeIds: string[]): Promise<void> {
  await request.post(paths.batchNotice, { classId, noticeIds: JSON.stringify(noticeIds) })
}
