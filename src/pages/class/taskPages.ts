import { getMySectionTasks, getMyTasks, type ClassTask, type SectionType } from '@/api/class/tasks'
import type { Page } from '@/commons/lists/usePagedList'

export type TaskFilter = { /** Empty: all. */ type: number | ''; status: number | '' }

/** Parts have codes of their own. Of the other types, there are no parts. */
const sectionTypes: Partial<Record<number | '', SectionType | ''>> = { '': '', 1: 1, 2: 3, 5: 2 }

export const tasksOfPage = 10

/**
 * A page of a learner's tasks: first the activities, then the parts of activities. Its `index` tells where the list goes
 * on: in which of the two, and behind how many rows. Somebody who comes back asks for all that they have seen at once.
 */
export async function fetchTasks(
  classId: string,
  filter: TaskFilter,
  pageSize: number,
  index: string,
): Promise<Page<ClassTask>> {
  const { type, status: activityStatus } = filter
  const [phase, passed] = (index || 'activities 0').split(' ')
  const page = Math.floor(Number(passed) / pageSize) + 1
  const isInParts = phase === 'parts'
  const query = { page, pageSize, activityStatus }
  const { items, recordCount = Infinity } = isInParts
    ? await getMySectionTasks(classId, { ...query, activityType: sectionTypes[type] })
    : await getMyTasks(classId, { ...query, activityType: type })

  const hasMore = page * pageSize < recordCount
  const hasParts = !isInParts && type in sectionTypes
  if (!hasMore && hasParts && pageSize > tasksOfPage) {
    const parts = await fetchTasks(classId, filter, pageSize, 'parts 0')
    return { ...parts, items: [...items, ...parts.items] }
  }
  const next = hasMore ? `${phase} ${page * pageSize}` : hasParts ? 'parts 0' : ''
  return { items, index: next, delivered: pageSize, recordCount: next ? undefined : 0 }
}
