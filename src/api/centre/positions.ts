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
  desc?: string | null
  /** File of the manual. */
  instructionId?: string | null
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
  subjectType?: number | null
  /** Where the path is a page of its own. */
  subjectUrl?: string | null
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

/** How far the member is with what their own position asks for. */
export async function getJobCourseList(configs: StudyConfig[]): Promise<LearningItem[]> {
  return joined(configs, await fetchProgress(configs))
}

/** The same for another position: of what the member hasn't begun there is no progress, but a name. */
export async function getProgressCourseList(configs: StudyConfig[]): Promise<LearningItem[]> {
  const [courses, progress] = await Promise.all([fetchNames(configs), fetchProgress(configs)])
  const records = courses.flatMap((course) => {
    if (!course) return []
    const own = progress.find(({ courseId }) => String(courseId) === String(course.id))
    return { ...own, courseId: course.id, courseName: course.name }
  })
  return joined(configs, records)
}

function joined(configs: StudyConfig[], records: JobProgress[]): LearningItem[] {
  return configs.map((config) => ({
    ...records.find(({ courseId }) => String(courseId) === String(config.businessId)),
    ...config,
  }))
}

const idsOf = (configs: StudyConfig[]): { ids: string } => ({
  ids: configs.map(({ businessId }) => businessId).join(),
})

async function fetchProgress(configs: StudyConfig[]): Promise<JobProgress[]> {
  if (!configs.length) return []
  return (await request.post<JobProgress[]>(paths.courseList, idsOf(configs))) ?? []
}

async function fetchNames(configs: StudyConfig[]): Promise<({ id: string; name: string } | null)[]> {
  if (!configs.length) return []
  return (
    (await request.post<({ id: string; name: string } | null)[]>(paths.courseProgressList, idsOf(configs))) ??
    []
  )
}
