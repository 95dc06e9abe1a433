import { inPath } from '@/commons/address/inPath'
import type { Page } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'
import type { FinishStatus } from './course'

/* What belongs to a learner, and what belongs to that: courses, people, posts, groups. */

const human = 'api/v1/human'
const study = 'api/v1/course-study'
const training = 'api/v1/training'

const paths = {
  basicInfo: (memberId: string) => `${human}/member/edit-detail/${inPath(memberId)}`,
  myCourseList: `${study}/course-study-progress/my-course-list`,
  getCourseDetails: `${study}/course-study-progress/my-course-statistics`,
  subordinateList: `${study}/course-study-progress/my-subordinate`,
  subStudySituation: `${study}/course-study-progress/subordinate-statistics`,
  courseLecturers: `${study}/course-front/get-lecturers-by-course-id`,
  lecturersInfo: `${training}/lecturer/find-lecturers-by-ids`,
  studentsLevel: `${training}/lecturer/find-by-member`,
  courseTopic: (id: string) => `${study}/topic/${inPath(id)}`,
  topicLinkedCourse: `${study}/course-info/topic-related`,
  tagsEmit: `${human}/member/get-member-tags`,
  tagRelated: (id: string) => `${human}/tag/${inPath(id)}`,
  postRelatedCourse: `${study}/course-front/course-info-progress`,
  positionDetails: (id: string) => `${human}/job/${inPath(id)}`,
  courseRecommnd: `${study}/course-info/front/recommend-course`,
  lectuerRelatedCourse: `${study}/course-front/lecturer-course`,
  postRelatedInfo: (id: string) => `${human}/position/${inPath(id)}`,
  subjectRelatedInfo: `${study}/course-info/ids`,
}

export type PageParams = { page: number; pageSize: number }
type Named = { id: string; name: string }

/* The learner */

export type BasicInfo = { majoyPosition?: Partial<Named>; job?: Partial<Named> }

export async function getBasicInfo(memberId: string): Promise<BasicInfo> {
  return (await request.get<BasicInfo>(paths.basicInfo(memberId))) ?? {}
}

/** How many courses there are for the learner, and how many they have finished. */
export type CourseStatistics = Partial<
  Record<'requiredNum' | 'requiredFinishNum' | 'electiveNum' | 'electiveFinishNum', number>
>

export async function getCourseDetails(): Promise<CourseStatistics> {
  return (await request.get<CourseStatistics>(paths.getCourseDetails)) ?? {}
}

/* Courses and learning paths */

export type ContentItem = {
  /** That of the course or path, too. */
  id: string
  courseId: string
  courseName: string
  /** 0 or none: a course. Others: a learning path. */
  businessType?: number
  courseHour?: number
  credit?: number
  finishStatus?: FinishStatus
  /** 1 required, 0 elective; missing where nobody has said. */
  isRequired?: number
  /** 3: a path on another site. */
  subjectType?: number
  /** Where the path is a page of its own. */
  subjectUrl?: string
}

export type CourseProgress = Pick<ContentItem, 'courseId' | 'finishStatus' | 'isRequired'> & {
  courseInfo?: Pick<ContentItem, 'businessType' | 'courseHour' | 'credit' | 'subjectType'> & {
    name?: string
    url?: string
  }
}

export function myCourseList(query: PageParams): Promise<Page<ContentItem>> {
  return request.page(
    paths.myCourseList,
    query,
    ({ courseId, finishStatus, isRequired, courseInfo }: CourseProgress): ContentItem => {
      const { name, url: subjectUrl, ...info } = courseInfo ?? {}
      return { id: courseId, courseId, courseName: name ?? '', finishStatus, isRequired, ...info, subjectUrl }
    },
  )
}

/** A course or path as lists name it. */
export type ContentRow = Named &
  Pick<ContentItem, 'businessType' | 'courseHour' | 'credit' | 'finishStatus' | 'subjectType'> & {
    url?: string
  }

function contentOf({ name, url, ...row }: ContentRow): ContentItem {
  return { ...row, courseId: row.id, courseName: name, subjectUrl: url }
}

/** Courses that share a topic with a course or path. */
export async function relatedTopic(id: string, query: PageParams): Promise<Page<ContentItem>> {
  const topics = await request.list<{ topicId: string }>(paths.courseTopic(id))
  if (!topics.length) return { items: [], recordCount: 0 }
  const topicIds = topics.map(({ topicId }) => topicId).join()
  return request.page(
    paths.topicLinkedCourse,
    { ...query, courseId: id, topicIds, businessType: 0 },
    contentOf,
  )
}

export async function interestedContent(): Promise<ContentItem[]> {
  const publishClient = 2
  return (await request.list<ContentRow>(paths.courseRecommnd, { publishClient })).map(contentOf)
}

export function lecturerCourses(lecturerId: string, query: PageParams): Promise<Page<ContentItem>> {
  return request.page(paths.lectuerRelatedCourse, { ...query, lecturerId }, contentOf)
}

export type RequiredCourse = Omit<ContentItem, 'id'>

/** What a post, a job or a group asks for, with how far the learner is. */
export async function postRelatedCourse(configs: readonly StudyConfig[]): Promise<ContentItem[]> {
  if (!configs.length) return []
  const ids = configs.map(({ businessId }) => businessId).join()
  const options = { isReading: true }
  const courses = await request.post<Partial<RequiredCourse>[]>(paths.postRelatedCourse, { ids }, options)
  return (courses ?? []).flatMap((course) => {
    const { courseId, courseName = '' } = course
    return courseId ? [{ ...course, id: courseId, courseId, courseName }] : []
  })
}

export type SubjectRecord = Pick<ContentItem, 'id' | 'businessType' | 'subjectType'> & { url?: string }

/** How a learning path is to be opened. */
export async function subjectRelatedInfo(ids: string): Promise<SubjectRecord[]> {
  return (await request.post<SubjectRecord[]>(paths.subjectRelatedInfo, { ids }, { isReading: true })) ?? []
}

/* Lecturers */

export type Lecturer = { lecturerId: string; lecturerName: string; lecturerType?: number }

export function courseLecturers(courseId: string): Promise<Lecturer[]> {
  return request.list(paths.courseLecturers, { courseId })
}

export type LecturerLevel = { id: string; lectureLevel?: { name?: string } }

/** Lecturers of type 1 are known as members. */
export async function lecturerLevel(id: string, lecturerType?: number): Promise<LecturerLevel | undefined> {
  if (lecturerType === 1)
    return (await request.get<LecturerLevel>(paths.studentsLevel, { memberId: id })) ?? undefined
  return (await request.list<LecturerLevel>(paths.lecturersInfo, { ids: id }))[0]
}

/* Posts, jobs and groups */

export type StudyConfig = { businessId: string }

export type PostInfo = { studyConfigs: StudyConfig[]; devPositions: Named[] }

async function postInfoOf(path: string): Promise<PostInfo> {
  const answer = await request.get<Partial<Record<keyof PostInfo, unknown[] | null>>>(path)
  return { studyConfigs: answer?.studyConfigs ?? [], devPositions: answer?.devPositions ?? [] } as PostInfo
}

export const postRelatedInfo = (id: string): Promise<PostInfo> => postInfoOf(paths.postRelatedInfo(id))
export const positionDetails = (id: string): Promise<PostInfo> => postInfoOf(paths.positionDetails(id))
export const tagRelated = (id: string): Promise<PostInfo> => postInfoOf(paths.tagRelated(id))

export function tagsEmit(): Promise<Named[]> {
  return request.list(paths.tagsEmit)
}

/* Those who report to the learner */

export type Subordinate = {
  id: string
  memberId: string
  memberName: string
  headPortrait?: string
  organizationName?: string
  /** Milliseconds. */
  lastAccessTime?: number
  finishNum?: number
  totalNum?: number
}

/** What they have to study counts, on every page: else the figures of one list couldn't be compared. */
const isRequired = 1

export function subordinateList(query: PageParams): Promise<Page<Subordinate>> {
  return request.page(paths.subordinateList, { ...query, isRequired }, (person: Omit<Subordinate, 'id'>) => ({
    ...person,
    id: person.memberId,
  }))
}

export type StudySituation = Partial<Omit<Subordinate, 'id' | 'memberId'>> & {
  totalCourseHourScore?: number
  totalCreditScore?: number
  /** Seconds. */
  studyTotalTime?: number
}

export async function subStudySituation(memberId: string): Promise<StudySituation> {
  return (await request.get<StudySituation>(paths.subStudySituation, { memberId, isRequired })) ?? {}
}
