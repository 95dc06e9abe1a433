/*
 * Reads the people of a class: its groups, the members of one group, those without a group, and
 * the ranking by finished activities. The group ids from the first call are what the second one
 * needs. The two member lists come back as plain arrays, the ranking as a page, so its caller does
 * the paging.
 */
import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import { classPaths as paths } from './paths'

/* Those who learn together */

export type ClassGroup = { id: string; name: string; studentNum?: number }

export type Classmate = {
  id?: string
  groupId?: string
  organizationName?: string
  member: { fullName: string; headPortraitPath?: string; organization?: { name: string } }
}

export function getClassBookGroup(classId: string): Promise<ClassGroup[]> {
  return request.list(paths.classBookGroup, { classId })
}

export async function getClassBook(classId: string, groupId: string): Promise<Classmate[]> {
  // The group is asked for as a single page; members beyond the first 500 aren't in the result.
  const query = { classId, page: 1, pageSize: 500, groupId }
  return (await request.page<Classmate>(paths.classBook, query)).items
}

/** Those in no group. */
export async function getClassBookUngroup(classId: string): Promise<Classmate[]> {
  // No group is named here, and the single page is larger: up to 1000 people.
  const query = { classId, page: 1, pageSize: 1000 }
  return (await request.page<Classmate>(paths.classBookUngroup, query)).items
}

export type RankedClassmate = {
  id?: string
  member: { fullName: string; headPortraitPath?: string; organization?: { name: string } }
  activityFinishNum: number
}

/** The most active first. */
export function getClassRankList(
  classId: string,
  page: number,
  pageSize: number,
): Promise<Page<RankedClassmate>> {
  // Whoever has finished nothing may have no number.
  const withNumber = (row: RankedClassmate): RankedClassmate => ({
    ...row,
    activityFinishNum: row.activityFinishNum ?? 0,
  })
  // `withNumber` is applied to the rows: null or a missing number becomes 0, while a real 0 stays.
  // The order is left as the platform sent it.
  return request.page(paths.rankList, { page, classId, pageSize }, withNumber)
}
