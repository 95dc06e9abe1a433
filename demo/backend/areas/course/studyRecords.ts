import type { FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import type { FinishStatus, ProgressCommit, Section, SectionProgress } from '@/api/course'
import type { Demo } from '../../index.ts'
import type { Rules } from '../../rules.ts'
import { createCourses, type DemoCourse } from './courses.ts'

/** One opening of a section by one member, with everything that was committed to it. */
export type StudyLog = {
  id: string
  memberId: string
  sectionId: string
  /** Milliseconds; the time of the study where the log was opened for earlier, offline study. */
  startedAt: number
  isDated: boolean
  hasEnded: boolean
  /** Seconds of study that the log stands for. */
  seconds: number
  commits: (Partial<ProgressCommit> & { at: number })[]
}

/** When a section counts as done; times in seconds, parts from 0 to 1. */
export type Completion = { documentSeconds: number; playedPart: number; reachedPart: number }

export type StudyRecords = {
  logs: StudyLog[]
  register: (memberId: string, courseId: string) => void
  registrationOf: (
    memberId: string,
    courseId: string,
  ) => { id: string; currentResourceId?: string } | undefined
  open: (memberId: string, section: Section, createTime: number) => StudyLog
  commit: (log: StudyLog, commit: Partial<ProgressCommit>, rule: Completion) => SectionProgress
  progressOf: (memberId: string, resourceId: string) => SectionProgress
  /** For areas that carry out a section: an exam, a survey, a task, a SCORM package. */
  setStatus: (memberId: string, resourceId: string, finishStatus: FinishStatus) => void
  courseStatusOf: (memberId: string, course: DemoCourse) => FinishStatus
  findSection: (sectionId: string) => Section | undefined
}

/** What members have studied. */
export function createStudyRecords({ of }: Demo): StudyRecords {
  const { courses, archive } = of(createCourses)
  const sections = new Map(
    [...courses, ...archive]
      .flatMap(({ courseChapters }) => courseChapters)
      .flatMap(({ courseChapterSections }) => courseChapterSections)
      .map((section) => [section.id, section]),
  )
  const logs: StudyLog[] = []
  const registrations = new Map<string, { id: string; currentResourceId?: string }>()
  const progress = new Map<string, SectionProgress>()

  function progressOf(memberId: string, resourceId: string): SectionProgress {
    const key = `${memberId} ${resourceId}`
    const known = progress.get(key) ?? { resourceId, finishStatus: 0 }
    progress.set(key, known)
    return known
  }

  const registrationOf: StudyRecords['registrationOf'] = (memberId, courseId) =>
    registrations.get(`${memberId} ${courseId}`)

  const records: StudyRecords = {
    logs,
    progressOf,
    registrationOf,
    findSection: (id) => sections.get(id),
    register: (memberId, courseId) => {
      if (!registrationOf(memberId, courseId))
        registrations.set(`${memberId} ${courseId}`, { id: randomUUID() })
    },
    open: (memberId, section, createTime) => {
      const registration = registrationOf(memberId, section.courseId ?? '')
      if (registration) registration.currentResourceId = section.resourceId
      const own = progressOf(memberId, section.resourceId)
      own.finishStatus ||= 1
      // Offline study may arrive twice. Its time tells which one it is.
      const known = logs.find(
        (log) =>
          log.isDated &&
          log.startedAt === createTime &&
          log.sectionId === section.id &&
          log.memberId === memberId,
      )
      if (known) return known
      const log: StudyLog = {
        id: randomUUID(),
        memberId,
        sectionId: section.id,
        startedAt: createTime || Date.now(),
        isDated: !!createTime,
        hasEnded: false,
        seconds: 0,
        commits: [],
      }
      logs.push(log)
      return log
    },
    commit: (log, commit, rule) => {
      log.commits.push({ at: Date.now(), ...commit })
      // Who tells no seconds is timed here, from the opening to the last word.
      const seconds = commit.studyTime ?? Math.round((Date.now() - log.startedAt) / 1000)
      log.seconds = Math.max(log.seconds, seconds)
      if (commit.flush) log.hasEnded = true

      const section = sections.get(log.sectionId)!
      const own = progressOf(log.memberId, section.resourceId)
      if (commit.lessonLocation != null) own.lessonLocation = commit.lessonLocation
      if (own.finishStatus !== 2 && own.finishStatus !== 4) {
        const studied = logs
          .filter(({ memberId, sectionId }) => memberId === log.memberId && sectionId === log.sectionId)
          .reduce((sum, { seconds }) => sum + seconds, 0)
        const length = commit.resourceTotalTime
        const isDone = length
          ? studied >= length * rule.playedPart && Number(commit.lessonLocation) >= length * rule.reachedPart
          : studied >= rule.documentSeconds
        if (isDone) own.finishStatus = 2
      }
      return own
    },
    setStatus: (memberId, resourceId, finishStatus) => {
      progressOf(memberId, resourceId).finishStatus = finishStatus
    },
    courseStatusOf: (memberId, course) => {
      if (!registrationOf(memberId, course.id)) return 0
      const isOpen = course.courseChapters
        .flatMap(({ courseChapterSections }) => courseChapterSections)
        .some(({ required, resourceId }) => {
          const { finishStatus } = progressOf(memberId, resourceId)
          return required === 1 && finishStatus !== 2 && finishStatus !== 4
        })
      return isOpen ? 1 : 2
    },
  }

  // Lin Xiaowen has begun her first week and finished a short course.
  const studied = [
    ['first-week', 'first-week-1-1'],
    ['short-2', 'short-2-1-1'],
  ] as const
  for (const [courseId, sectionId] of studied) {
    const { resourceId } = sections.get(sectionId)!
    records.register('member-learner', courseId)
    registrationOf('member-learner', courseId)!.currentResourceId = resourceId
    records.setStatus('member-learner', resourceId, 2)
  }
  return records
}

/** As the firm's rules have it for whoever asks. */
export function completionFor(rules: Rules, request: FastifyRequest): Completion {
  const ruleOf = (key: string): Record<string, string> => JSON.parse(rules.textOf(key, request) ?? '{}')
  const media = ruleOf('COURSE_COMPLETE_RULE')
  return {
    playedPart: Number(media.VIDEO_PALY_THRESHOLD ?? 90) / 100,
    reachedPart: Number(media.VIDEO_PROCESS_THRESHOLD ?? 90) / 100,
    documentSeconds: Number(ruleOf('COURSE_STUDY_TIME_STATISTICS_RULE').courseCompletionRules ?? 30),
  }
}
