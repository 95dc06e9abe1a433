import { findById } from '@/commons/lists/findById'
import { request } from '@/commons/request'
import type { FinishStatus } from '@/api/course'

/* What a job asks for: the member's own, and those that they may grow into. */

const root = 'api/v1/profile/jobs'

const paths = {
  list: `${root}/list`,
  detail: `${root}/detail`,
  courseList: `${root}/courseList`,
  courseProgressList: `${root}/courseProgressList`,
}

export type Position = {
  id?: string
  name?: string
  /** The competency model, as plain text. */
  desc?: string
  /** File of the manual. */
  instructionId?: string
  studyConfigs: StudyConfig[]
  devPositions: { id: string; name: string }[]
}

/** Something to study for the job, in the order of the list. */
export type StudyConfig = {
  businessId: string
  /** 1 a course, others a learning path. */
  businessType: number
  /** 0 optional, 1 required. */
  isRequired?: number
}

/** With the record of its course or path, as far as there is one. */
export type LearningItem = StudyConfig & {
  courseName?: string
  finishStatus?: FinishStatus
  /** 3: a path on another site. */
  subjectType?: number
  /** Where the path is a page of its own. */
  subjectUrl?: string
}

type PositionAnswer = Partial<Position> | null

/** Null for a member without a position. */
export async function getJobsList(): Promise<Position | null> {
  return positionOf(await request.get<Partial<Position>>(paths.list))
}

export async function getJobDetail(id: string): Promise<Position | null> {
  return positionOf(await request.get<Partial<Position>>(paths.detail, { id }))
}

function positionOf(answer: PositionAnswer): Position | null {
  if (!answer) return null
  return { ...answer, studyConfigs: answer.studyConfigs ?? [], devPositions: answer.devPositions ?? [] }
}

export type JobProgress = Omit<LearningItem, keyof StudyConfig> & { courseId: string }

/** What a position asks for. What the member hasn't begun has no progress, what is gone has no name. */
export async function getLearningItems(configs: StudyConfig[]): Promise<LearningItem[]> {
  if (!configs.length) return []
  const form = { ids: configs.map(({ businessId }) => businessId).join() }
  const [courses, progress] = await Promise.all([
    request.post<{ id: string; name: string }[]>(paths.courseProgressList, form, { isReading: true }),
    request.post<JobProgress[]>(paths.courseList, form, { isReading: true }),
  ])
  return configs.map((config) => {
    const own = findById(progress, config.businessId, 'courseId')
    const course = findById(courses, config.businessId)
    return { ...own, courseName: course?.name ?? own?.courseName, ...config }
  })
}
