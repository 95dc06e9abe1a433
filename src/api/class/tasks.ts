import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import { classPaths as paths } from './paths'

/**
 * 0 lesson, 1 exam, 2 evaluation, 3 survey, 4 live broadcast, 5 homework, 6 something else, 7 final exam, 8 online
 * course, 9 make-up exam.
 */
export type ActivityType = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9
/** Of a part of an activity: 1 exam, 2 homework, 3 evaluation, 4 make-up exam. */
export type SectionType = 1 | 2 | 3 | 4

export type TaskProgress = {
  /** 1 finished. */
  finishStatus: number
  /** Of homework: 1 and 2 handed in. */
  status?: number
  activityScore?: number
}

/** What an activity and its parts have in common. Times are milliseconds. */
type Task = {
  id: string
  /** Of the exam, survey, broadcast, homework or course behind it. */
  businessId: string
  startTime?: number
  endTime?: number
  /** 1: it was taken over from elsewhere, and there is nothing to open. */
  importType?: number
  /** In lists of tasks. 1 not begun, 2 not finished, 3 finished. */
  activityStatus?: 1 | 2 | 3
}

/** Something that a class has its learners do. */
export type ClassActivity = Task & {
  businessType: ActivityType
  businessName: string
  required: boolean
  /** Hundredths. */
  courseHour?: number
  /** Cover of a course or a broadcast. */
  headPortraitPath?: string
  /** In timetables. */
  classroomAddress?: string
  /** In stages. */
  classroomInfo?: { classroomName?: string } | null
  activityLectures?: { lecturerName: string }[]
  businessAttachments?: Courseware[]
  activitySections?: ClassSection[]
  /** Missing: not begun. */
  classStudentActivityProgress?: TaskProgress
}

/** A part of an activity with a task of its own. */
export type ClassSection = Task & {
  businessType: SectionType
  name: string
  activityId: string
  /** The activity's name. */
  ascriptionActivityName: string
  classStudentSectionProgress?: TaskProgress
}

export type ClassTask = ClassActivity | ClassSection

export function isSection(task: ClassTask): task is ClassSection {
  return 'activityId' in task
}

/** What there is to do, in words: activities and their parts have codes of their own. */
export type TaskKind = 'lesson' | 'exam' | 'evaluation' | 'survey' | 'live' | 'homework' | 'course' | 'other'

const activityKinds: Record<ActivityType, TaskKind> = {
  0: 'lesson',
  1: 'exam',
  2: 'evaluation',
  3: 'survey',
  4: 'live',
  5: 'homework',
  6: 'other',
  7: 'exam',
  8: 'course',
  9: 'exam',
}
const sectionKinds: Record<SectionType, TaskKind> = { 1: 'exam', 2: 'homework', 3: 'evaluation', 4: 'exam' }

export function kindOf(task: ClassTask): TaskKind {
  return isSection(task) ? sectionKinds[task.businessType] : activityKinds[task.businessType]
}

export function progressOf(task: ClassTask): TaskProgress | undefined {
  return isSection(task) ? task.classStudentSectionProgress : task.classStudentActivityProgress
}

export type Courseware = { attachId: string; attachmentId: string; name: string; attachName?: string }

/** What stands in the timetable, all or that of one day ("YYYY-MM-DD"). */
export function getBusinessList(classId: string, memberId: string, time?: string): Promise<ClassActivity[]> {
  const query = { memberId, classId, appCourses: 1, time }
  return request.list(paths.businessList, query)
}

/** What comes next, for days without anything. */
export function activityForecast(classId: string, memberId: string): Promise<ClassActivity[]> {
  return request.list(paths.activityForecast, { classId, memberId })
}

/** The days with activities, "YYYY-MM-DD" like the period that is asked for. */
export function getClassTimeByIdFn(id: string, startTime: string, endTime: string): Promise<string[]> {
  return request.list(paths.getClassTimeById(id), { startTime, endTime })
}

/* Tasks */

export type TaskQuery = {
  page: number
  pageSize: number
  /** Empty: all. */
  activityType?: number | ''
  activityStatus?: number | ''
  /** 1: without those that are over. */
  isExpired?: 1
}

export async function getNotFinishNum(id: string): Promise<number> {
  const counts = await request.get<Record<string, number>>(paths.classNotFinishNum(id))
  return Object.values(counts ?? {}).reduce((sum, count) => sum + Number(count), 0)
}

export function getMyTasks(id: string, query: TaskQuery): Promise<Page<ClassActivity>> {
  return request.page(paths.classMyTasks(id), { id, ...query })
}

export function getMySectionTasks(id: string, query: TaskQuery): Promise<Page<ClassSection>> {
  return request.page(paths.classMySectionTasks(id), { id, ...query })
}

/** False: the stage of this activity isn't open yet. */
export async function getClassCheck(classId: string, activityId: string): Promise<boolean> {
  const answer = await request.get<{ success?: number }>(paths.classCheck, { classId, activityId })
  return Number(answer?.success ?? 1) !== 0
}

/** What a survey says before it begins: HTML, or nothing. */
export async function getSurveyNote(surveyId: string): Promise<string> {
  const survey = await request.get<{ questionaryDetail?: string }>(paths.beforeResearch(surveyId))
  return survey?.questionaryDetail ?? ''
}

/* How far the learner is */

/** What has to be reached, and what has been; hours are hundredths. */
export type Achievements = Partial<
  Record<
    'mustNum' | 'chooseNum' | 'mustCourseHour' | 'chooseCourseHour' | 'academicMustNum' | 'academicChooseNum',
    number
  >
>
/** `assessment`: 1 passed, 2 excellent. */
export type Requirement = Achievements & { assessment: number }
export type OverallProgress = Achievements & { upgradeRequirement: Requirement[] }

/** Over the whole class, or in one stage. */
export async function getAssessment(classId: string, chapterId?: string): Promise<OverallProgress> {
  const answer = await request.get<Partial<OverallProgress>>(paths.classAssessment, {
    classId,
    chapterId,
  })
  return { ...answer, upgradeRequirement: answer?.upgradeRequirement ?? [] }
}

export type StageProgress = {
  /** 1: stages are passed; 2: some with excellence; 0: nothing is shown. */
  progressFlag: number
  chapterNum: number
  excellentChapterNum: number
  chapterAllNum: number
}

export async function getStepAssessment(classId: string): Promise<StageProgress> {
  const answer = await request.get<Partial<StageProgress>>(paths.classStepAssessment, { classId })
  return { progressFlag: 0, chapterNum: 0, excellentChapterNum: 0, chapterAllNum: 0, ...answer }
}

export type ClassStage = {
  id: string
  name: string
  /** 0 not assessed, 1 passed, 2 excellent. */
  studentAssessment: number
}

export function getStepAssessmentList(classId: string, memberId: string): Promise<ClassStage[]> {
  return request.list(paths.classStepAssessmentList, { classId, memberId })
}

export function getStepChapterActivitys(query: {
  classId: string
  chapterId: string
  page: number
  pageSize: number
}): Promise<Page<ClassActivity>> {
  return request.page(paths.classStepChapterActivitys, query)
}
