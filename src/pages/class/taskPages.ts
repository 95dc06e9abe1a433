import { getMySectionTasks, getMyTasks, type ClassTask, type SectionType } from '@/api/class/tasks'
import type { Page } from '@/commons/lists/usePagedList'

export type TaskFilter = { /** Empty: all. */ type: number | ''; status: number | '' }

/** Parts have codes of their own. Of the other types, there are no parts. */
const sectionTypes: Partial<Record<number | '', SectionType | ''>> = { '': '', 1: 1, 2: 3, 5: 2 }

/**
 * A page of a learner's tasks: first the activities, then the parts of activities. Where the list goes on stands in
 * its `index`.
 */
export async function fetchTasks(
  classId: string,
  { type, status: activityStatus }: TaskFilter,
  pageSize: number,
  index: string,
): Promise<Page<ClassTask>> {
  const [phase, number] = (index || 'activities 1').split(' ')
  const page = Number(number)
  const isInParts = phase === 'parts'
  const query = { page, pageSize, activityStatus }
  const { items, recordCount = Infinity } = isInParts
    ? await getMySectionTasks(classId, { ...query, activityType: sectionTypes[type] })
    : await getMyTasks(classId, { ...query, activityType: type })

  const hasMore = page * pageSize < recordCount
  const next = hasMore ? `${phase} ${page + 1}` : isInParts || !(type in sectionTypes) ? '' : 'parts 1'
  return { items, index: next, delivered: pageSize, recordCount: next ? undefined : 0 }
}
