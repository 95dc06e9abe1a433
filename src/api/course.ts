import { inPath } from '@/commons/address/inPath'
import type { Page } from '@/commons/lists/usePagedList'
import { request, type RequestOptions } from '@/commons/request'
import { date } from '@/commons/time'
import { listByIds } from './inPortions'
import { treeBelow, type Category, type CategoryTree } from './categories'
import type { SectionType } from './sectionTypes'
import type { VideoFile } from './files'

export type { Category, CategoryTree }

const root = 'api/v1/course-study'

const paths = {
  course: (id: string) => `${root}/course-front/info/${inPath(id)}`,
  preview: (id: string) => `${root}/course-front/preview/${inPath(id)}`,
  publishClients: `${root}/course-info/ids`,
  register: `${root}/course-front/course-register`,
  sectionProgress: `${root}/course-front/course-section-progress`,
  exams: 'api/v1/exam/exam/front/find-by-ids',
  startProgress: (sectionId: string) => `${root}/new/course-front/start-progress/${inPath(sectionId)}`,
  docProgress: `${root}/new/course-front/doc-progress`,
  videoProgress: `${root}/new/course-front/video-progress`,
  related: `${root}/course-info/related`,
  scormTree: (fileId: string) => `${root}/course-file/scorm/tree/${inPath(fileId)}`,
  scormProgress: `${root}/course-file/start-progress`,
  courseWare: (id: string) => `${root}/course-ware/front/${inPath(id)}`,
  startStudy: `${root}/course-front/start-study`,
  offlineCount: (courseId: string) => `${root}/course-front/offline-count/${inPath(courseId)}`,
  courses: `${root}/course-front`,
  courseProgress: `${root}/course-front/course-info-progress`,
  companies: `${root}/course-front/member-company`,
  firstCategories: `${root}/course-category/front/first`,
  childCategories: `${root}/course-category/front/children`,
}

export { isMedia, sectionTypes, traitsOf, type SectionType } from './sectionTypes'

/* A course with its chapters and sections */

/** A course as the platform sends it. What a firm didn't fill in is missing. */
export type CourseAnswer = {
  id: string
  name: string
  description?: string
  /** Average of all learners' scores, 0 to 100. */
  avgScore?: number
  coverPath?: string
  lecturer?: string
  releaseOrg?: { name: string }
  /** Milliseconds. */
  shelveTime?: number
  /** 2: in titled chapters; else one list of sections. */
  addType?: number
  learnSequence?: 0 | 1
  credit?: number
  courseHour?: number
  source?: number
  /** 1: to be studied at a computer only. */
  publishClient?: number
  /** Missing until the learner is registered. */
  studyProgress?: { id: string; currentResourceId?: string }
  courseChapters?: (Omit<Chapter, 'courseChapterSections'> & { courseChapterSections?: Section[] })[]
  courseAttachments?: Attachment[]
}

export type Course = {
  id: string
  name: string
  /** HTML. */
  description: string
  avgScore: number
  /** Path of the cover picture; empty: the default cover. */
  cover: string
  lecturer: string
  releaseOrg: string
  /** "2026-12-22", or empty. */
  releaseTime: string
  /** 2: in titled chapters; else one list of sections. */
  addType: number
  /** 1: the whole course is studied in order. */
  learnSequence: number
  credit: number
  courseHour: number
  /** 10: the course lies on another site; its first section holds the address. */
  source: number
  publishClient: number
  /** The learner has begun it before. */
  isRegisterCourse: boolean
  /** The resource studied last. */
  currentResourceId: string
  courseChapters: Chapter[]
  courseAttachments: Attachment[]
}

export type Chapter = {
  id: string
  name: string
  /** 1: its sections are studied in order. */
  learnSequence?: 0 | 1
  courseChapterSections: Section[]
  /** The catalogue shows it as locked. */
  lockIcon?: boolean
}

export type Section = {
  id: string
  courseId?: string
  /** What it shows: a file, an exam, a survey, a task. Progress is told by this id. */
  resourceId: string
  sectionType: SectionType
  name: string
  /** 1 required, 0 elective. */
  required: 0 | 1
  finishStatus?: FinishStatus
  /** Where the study stopped: second of a video or audio, page of a document. */
  lessonLocation?: number | string
  /** Address of a link or a hosted video. */
  url?: string
  /** Definitions of a hosted video. */
  body?: VideoFile[]
  /** What a link leads to, for example "xlsx". */
  fileType?: string
  /** File of a SCORM package. */
  attachmentId?: string
  /** Task that it belongs to. */
  referenceId?: string
  /** 1: the file lies in the cloud store. */
  isCloud?: number
  /** The catalogue shows it as locked. */
  lockIcon?: boolean
} & Partial<ExamResult>

/** 0 not begun, 1 under way, 2 and 4 done, 3 given up, 5 awaits a review, 6 review failed, 7 awaits marking. */
export type FinishStatus = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7

/** What the learner reached in the exam of a section. */
export type ExamResult = {
  examStatus: number
  examScore: number
  examTimes: number
  topScore: number
  passStatus: number
  isOverByPassExam: number
  allowExamTimes: number
}

export type Attachment = { id: string; name: string; attachmentId: string; attachmentType: SectionType }

export function isDone(section: Pick<Section, 'finishStatus'>): boolean {
  return section.finishStatus === 2 || section.finishStatus === 4
}

/** Some services send the code as text. Nothing: they don't tell. */
export function withFinishStatus<Sent extends { finishStatus?: FinishStatus | null }>(
  sent: Sent,
): Sent & { finishStatus?: FinishStatus } {
  const { finishStatus } = sent
  return { ...sent, finishStatus: finishStatus == null ? undefined : (Number(finishStatus) as FinishStatus) }
}

/** `type` tells the container that the course is studied in: "5" a class, "6" a subject. */
export async function fetchCourse(id: string, type?: string): Promise<Course> {
  return courseOf(await request.record<CourseAnswer>(paths.course(id), { type }))
}

/** The course as its makers see it before anybody studies it. */
export async function fetchCoursePreview(id: string, type?: string): Promise<Course> {
  return courseOf(await request.record<CourseAnswer>(paths.preview(id), { type }))
}

function courseOf(answer: CourseAnswer): Course {
  // Some platforms count their records: screens know them by the text in their address.
  const id = String(answer.id)
  const sectionOf = (section: Section): Section => ({
    ...withFinishStatus(section),
    courseId: String(section.courseId ?? id),
  })
  return {
    id,
    name: answer.name,
    description: answer.description ?? '',
    avgScore: answer.avgScore ?? 0,
    cover: answer.coverPath ?? '',
    lecturer: answer.lecturer ?? '',
    releaseOrg: answer.releaseOrg?.name ?? '',
    releaseTime: date(answer.shelveTime),
    addType: answer.addType ?? 1,
    learnSequence: answer.learnSequence ?? 0,
    credit: answer.credit ?? 0,
    courseHour: answer.courseHour ?? 0,
    source: answer.source ?? 0,
    publishClient: answer.publishClient ?? 0,
    isRegisterCourse: !!answer.studyProgress?.id,
    currentResourceId: answer.studyProgress?.currentResourceId ?? '',
    courseChapters: (answer.courseChapters ?? []).map((chapter) => ({
      ...chapter,
      courseChapterSections: (chapter.courseChapterSections ?? []).map(sectionOf),
    })),
    courseAttachments: answer.courseAttachments ?? [],
  }
}

/** True when the course was published for computers only. */
export async function isForComputersOnly(courseId: string): Promise<boolean> {
  const courses = await request.list<{ publishClient?: number }>(paths.publishClients, {
    ids: courseId,
  })
  return courses[0]?.publishClient === 1
}

/** What a course is studied in, where it is not studied for itself. */
export type CourseContainer = { type?: string; isRequired?: boolean; sourceId?: string }

export async function registerForCourse(
  courseId: string,
  { isRequired, ...container }: CourseContainer = {},
): Promise<void> {
  const required = isRequired === undefined ? undefined : Number(isRequired)
  const registration = { courseId, ...container, isRequired: required }
  // Whoever comes by a path or a class is registered each time: it may arrive twice.
  await request.post(paths.register, registration, { isReading: true, text: true })
}

/** How the firm counts study: what completes a section, and how often progress is committed. */
export type CourseRule = { processRule: ProcessRule; courseTime: CourseTimeRule }

export type ProcessRule = {
  /** Percentages. */
  VIDEO_PALY_THRESHOLD?: string | number
  VIDEO_PROCESS_THRESHOLD?: string | number
  /** Other than 0: the learner may change the speed of videos. */
  TIME_PLAY?: string | number
}

export type CourseTimeRule = {
  /** Milliseconds between two commits. */
  submitInterval?: number
  /** Seconds after which an opened document is done. */
  courseCompletionRules?: string | number
}

/* Progress */

export type SectionProgress = {
  resourceId: string
  finishStatus?: FinishStatus
  lessonLocation?: number | string
  examStatus?: number
  examScore?: number
}

export async function fetchSectionProgress(
  courseId: string,
  resourceIds: string[],
): Promise<SectionProgress[]> {
  const body = { courseId, resourceIds: resourceIds.join() }
  const progress = await request.post<SectionProgress[]>(paths.sectionProgress, body, { isReading: true })
  return (progress ?? []).map(withFinishStatus)
}

export type SectionExam = {
  /** `resourceId` of the exam's section. */
  id: string
  examRegist?: { examTimes?: number; topScore?: number; passStatus?: number }
  isOverByPassExam?: number
  allowExamTimes?: number
}

export function fetchSectionExams(resourceIds: string[]): Promise<SectionExam[]> {
  return listByIds(paths.exams, resourceIds)
}

/**
 * Opens a study log of a section and gives its id; empty where the platform wants none. `createTime`, in milliseconds,
 * dates a log whose time was studied earlier, without a network.
 */
export async function startStudyLog(sectionId: string, createTime?: number): Promise<string> {
  const log = await request.get<{ id?: string }>(
    paths.startProgress(sectionId),
    { clientType: 1, createTime: createTime || undefined },
    { isReading: false },
  )
  return log?.id ?? ''
}

export type ProgressCommit = {
  logId: string
  /** 1 browser, 2 Android, 3 iOS or another phone. */
  accessWay: 1 | 2 | 3
  /** On the last commit of a log. */
  flush?: true
  /** Seconds of this log so far. Without it, the platform takes all the time until the commit arrives for study. */
  studyTime: number
  /** Second of a video or audio, page of a document. */
  lessonLocation?: number | string
  /** Length of a video or audio in seconds. */
  resourceTotalTime?: number
  organizationId?: string
  /** Where the visit came from, and the visit's own id. */
  entrance?: number
  singleMark?: string
}

/** Of documents, pictures, links and e-books. */
export function commitDocProgress(
  commit: ProgressCommit,
  options?: RequestOptions,
): Promise<SectionProgress | null> {
  return commitProgress(paths.docProgress, commit, options)
}

/** Of video and audio. */
export function commitVideoProgress(
  commit: ProgressCommit,
  options?: RequestOptions,
): Promise<SectionProgress | null> {
  return commitProgress(paths.videoProgress, commit, options)
}

/** Empty where the platform has no news of the section. */
async function commitProgress(
  path: string,
  commit: ProgressCommit,
  options?: RequestOptions,
): Promise<SectionProgress | null> {
  const progress = await request.post<SectionProgress | null>(path, { encrypt: true, ...commit }, options)
  return progress && withFinishStatus(progress)
}

export type ScormItem = {
  id: string
  parentId: string
  title: string
  href?: string
  scormtype?: string
}

export function fetchScormTree(attachmentId: string): Promise<ScormItem[]> {
  return request.list(paths.scormTree(attachmentId))
}

/** Opens an item of a SCORM package; the package reports to the platform under this id. */
export function startScorm(item: {
  sectionId: string
  courseId: string
  scormId: string
}): Promise<{ id: string }> {
  return request.record(paths.scormProgress, { ...item, clientType: 1 }, { isReading: false })
}

export function fetchCourseWare(resourceId: string): Promise<{ viewUrl: string }> {
  return request.record(paths.courseWare(resourceId))
}

/** Told before a task is opened from its section. */
export async function startTask(referenceId: string): Promise<void> {
  await request.post(paths.startStudy, { sectionId: referenceId, clientType: 1 })
}

/** Counts a download for studying offline. */
export async function countOffline(courseId: string): Promise<void> {
  await request.put(paths.offlineCount(courseId))
}

/* Lists of courses */

export type CourseRow = {
  id: string
  name: string
  coverPath?: string
  courseHour?: number
  credit?: number
  visits?: number
  /** 0 to 100. */
  avgScore?: number
  /** The learner's own, from the list's progress. */
  finishStatus?: FinishStatus
}

export type CourseFilter = {
  page: number
  pageSize: number
  type: 0
  publishClient: 2
  order: 2
  /** "0" newest, 1 hottest, 2 best rated. */
  orderBy: '0' | 1 | 2
  companyId: string
  /** "0" all, "1" group, "2" own company, "3" others; empty before any choice. */
  companyType: '' | '0' | '1' | '2' | '3'
  categoryId?: string
  topicTypeId: string
  topicId: string
}

export function fetchCourses(filter: CourseFilter): Promise<Page<CourseRow>> {
  return request.page(paths.courses, filter)
}

export type RelatedCourses = {
  items: Pick<CourseRow, 'id' | 'name' | 'coverPath'>[]
  /** Another one than was asked for: that lay behind the last. */
  currentPage?: number
}

export async function fetchRelatedCourses(
  courseId: string,
  topicIds: string[],
  page: number,
  pageSize: number,
): Promise<RelatedCourses> {
  const params = { businessType: 0, courseId, topicIds: topicIds.join(), page, pageSize }
  const answer = await request.get<Partial<RelatedCourses>>(paths.related, params)
  return { ...answer, items: answer?.items ?? [] }
}

/** The learner's progress of the listed courses or subjects. */
export async function fetchCourseProgress(
  ids: string[],
): Promise<{ courseId: string; finishStatus: FinishStatus }[]> {
  type Progress = { courseId: string; finishStatus: FinishStatus }
  return (await listByIds<Progress>(paths.courseProgress, ids)).map(withFinishStatus)
}

/** A firm of the group whose courses the learner may see; "other" stands for all the others. */
export type CourseCompany = { id: string; name: string; shortName?: string }

export function fetchCourseCompanies(): Promise<CourseCompany[]> {
  return request.list(paths.companies)
}

export function fetchFirstCategories(organizationId?: string): Promise<Category[]> {
  return request.list(paths.firstCategories, { organizationId })
}

export async function fetchCategoriesBelow(parentId: string): Promise<CategoryTree[]> {
  return treeBelow(parentId, await request.list<Category>(paths.childCategories, { parentId }))
}
