import type { OpenTask } from '@/api/centre/profile'
import { fetchSummaries } from '@/api/summaries'
import { findById } from '@/commons/lists/findById'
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
export type SentTask = Omit<MyTask, 'id' | 'subjectType' | 'url'>

/** Without a status, all of them. Learning paths come with what their entry check wants to know. */
export async function getMyTaskFn(query: PageQuery & { status: TaskStatus | '' }): Promise<Page<MyTask>> {
  const page = await request.page<SentTask>(path, { ...query, filterAuthExam: 1 })
  const paths = page.items.filter(({ businessType }) => Number(businessType) === 2)
  const ids = paths.map(({ businessId }) => businessId)
  const summaries = await fetchSummaries('course', ids)
  const items = page.items.map((task): MyTask => {
    const { businessType, businessId, memberId } = task
    const path = findById(summaries, businessId)
    return {
      ...task,
      // Codes may come as text.
      businessType: Number(businessType),
      status: Number(task.status) as TaskStatus,
      id: [businessType, businessId, memberId].join(' '),
      ...(path && { subjectType: path.subjectType, url: path.url }),
    }
  })
  return { ...page, items }
}
