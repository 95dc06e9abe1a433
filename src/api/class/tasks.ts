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
  /** Whose stage has to be open: this activity, or the one that it is a part of. */
  activityId: string
  /** Of the exam, survey, broadcast, homework or course behind it. */
  businessId: string
  startTime?: number
  endTime?: number
  /** 1: it was taken over from elsewhere, and there is nothing to open. */
  importType?: number
  /** In lists of tasks. 1 not begun, 2 not finished, 3 finished. */
  activityStatus?: 1 | 2 | 3
  /* How far the learner is. Parts have either of them; missing: not begun. */
  classStudentActivityProgress?: TaskProgress
  classStudentSectionProgress?: TaskProgress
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
  ascriptionActivityName?: undefined
}

/** A part of an activity with a task of its own. */
export type ClassSection = Task & {
  businessType: SectionType
  name: string
  /** The activity's name. */
  ascriptionActivityName: string
}

export type ClassTask = ClassActivity | ClassSection

export function isSection(task: ClassTask): task is ClassSection {
  return task.ascriptionActivityName !== undefined
}

type ToldByActivity = 'id' | 'activityId' | 'ascriptionActivityName'

/** As the platform sends it: what an activity tells of its parts, they don't repeat. */
export type SentActivity = Omit<ClassActivity, 'activityId' | 'required' | 'activitySections'> & {
  activityId?: string
  required?: 0 | 1 | boolean
  activitySections?: (Omit<ClassSection, ToldByActivity> & Partial<Pick<ClassSection, ToldByActivity>>)[]
}

export function activityOf({ activitySections, ...activity }: SentActivity): ClassActivity {
  const { id, activityId = id, businessName, required } = activity
  return {
    ...activity,
    activityId,
    required: !!required,
    activitySections: activitySections?.map((part, at) => ({
      ...part,
      id: `${id} ${at}`,
      activityId: id,
      ascriptionActivityName: businessName,
    })),
  }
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
  return task.classStudentActivityProgress ?? task.classStudentSectionProgress
}

export type Courseware = { attachId: string; attachmentId: string; name: string; attachName?: string }

/** What the class has its learners do, all or on one day ("YYYY-MM-DD"). */
export async function classSignupBusinessListAction(
  classId: string,
  memberId: string,
  time?: string,
  /** Only the timetable sends it. */
  appCourses?: 1,
): Promise<ClassActivity[]> {
  const query = { classId, memberId, time, appCourses }
  return (await request.list<SentActivity>(paths.businessList, query)).map(activityOf)
}

/** What the class has its learners do, for the timetable. */
export function getBusinessList(classId: string, memberId: string, time?: string): Promise<ClassActivity[]> {
  return classSignupBusinessListAction(classId, memberId, time, 1)
}

/** What comes next, for days without anything. */
export async function activityForecast(classId: string, memberId: string): Promise<ClassActivity[]> {
  return (await request.list<SentActivity>(paths.activityForecast, { classId, memberId })).map(activityOf)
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
  return request.page(paths.classMyTasks(id), { id, ...query }, activityOf)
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

const achievements = [
  'mustNum',
  'chooseNum',
  'mustCourseHour',
  'chooseCourseHour',
  'academicMustNum',
  'academicChooseNum',
] as const

/** What has to be reached, and what has been; hours are hundredths. */
export type Achievements = Partial<Record<(typeof achievements)[number], number>>
/** `assessment`: 1 passed, 2 excellent. */
export type Requirement = Achievements & { assessment: number }
export type OverallProgress = Achievements & { upgradeRequirement: Requirement[] }

/** Over the whole class, or in one stage. */
export async function getAssessment(classId: string, chapterId?: string): Promise<OverallProgress> {
  const answer = await request.get<Partial<OverallProgress>>(paths.classAssessment, { classId, chapterId })
  return { ...answer, upgradeRequirement: (answer?.upgradeRequirement ?? []).map(requirementOf) }
}

/** The platform may keep more with a level than what it asks for. */
function requirementOf({ assessment, ...level }: Requirement): Requirement {
  const isAskedFor = (field: string): boolean => (achievements as readonly string[]).includes(field)
  return { ...Object.fromEntries(Object.entries(level).filter(([field]) => isAskedFor(field))), assessment }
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
  return request.page(paths.classStepChapterActivitys, query, activityOf)
}
