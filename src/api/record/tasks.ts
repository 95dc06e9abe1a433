import type { OpenTask } from '@/api/centre/profile'
import { fetchSummaries } from '@/api/summaries'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'

const path = 'api/v1/profile/myTask'

/** Something that the learner has to do, or had to. Times are milliseconds. */
export type MyTask = OpenTask & {
  id: string
  /** 1 waits, 2 begins later, 3 done, 4 over. */
  status: TaskStatus
  /** Over, whatever the status says. */
  expired?: boolean
  startTime?: number
  endTime?: number
  /** 3: a learning path on another site. */
  subjectType?: number
}
export type TaskStatus = 1 | 2 | 3 | 4

/** Without a status, all of them. Learning paths come with what their entry check wants to know. */
export async function getMyTaskFn(query: PageQuery & { status: TaskStatus | '' }): Promise<Page<MyTask>> {
  const answer = await request.get<{ items?: Omit<MyTask, 'id'>[] | null } | null>(path, {
    ...query,
    filterAuthExam: 1,
  })
  const tasks = answer?.items ?? []
  const paths = tasks.filter(({ businessType }) => Number(businessType) === 2)
  const summaries = paths.length
    ? await fetchSummaries(
        'course',
        paths.map(({ businessId }) => businessId),
      )
    : []
  const items = tasks.map((task): MyTask => {
    const { businessType, businessId, memberId } = task
    const { subjectType, url } = summaries.find((summary) => String(summary?.id) === String(businessId)) ?? {}
    return { ...task, id: [businessType, businessId, memberId].join(' '), ...(url && { url }), subjectType }
  })
  // The platform doesn't count tasks: a short page is the last one.
  return { items, recordCount: items.length < query.pageSize ? 0 : Infinity }
}
