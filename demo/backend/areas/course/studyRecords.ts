/*
 * Keeps in memory what members have studied: registrations for courses, a log for each opening of
 * a section, and progress by resource. A study runs from open, which hands out the log, through
 * commit, which raises the log's seconds and weighs the member's logs of that section against a
 * Completion rule, to setStatus. Whether a course is done isn't stored but worked out from these
 * three on demand. Sections carried out in other areas take their state from the deeds instead.
 */
import type { FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import type { FinishStatus, ProgressCommit, Section, SectionProgress } from '@/api/course'
import { sectionTypes } from '@/api/sectionTypes'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import type { Rules } from '../../rules.ts'
import { minute } from '../../time.ts'
import { createDeeds, isDone, type DeedBook } from '../record/deeds.ts'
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
  /** Not in the app, but in the platform's web edition. */
  isAtComputer?: boolean
  /** Seconds of study that the log stands for. */
  seconds: number
  commits: (Partial<ProgressCommit> & { at: number })[]
}

/** When a section counts as done; times in seconds, parts from 0 to 1. */
export type Completion = { documentSeconds: number; playedPart: number; reachedPart: number }

type Registration = { id: string; at: number; currentResourceId?: string }
/**
 * finishedAt is in milliseconds and holds the first time the resource was done.
 */
type Kept = SectionProgress & { finishedAt?: number }

export type StudyRecords = DeedBook<DemoCourse> & {
  logs: StudyLog[]
  register: (memberId: string, courseId: string, at?: number) => void
  registrationOf: (memberId: string, courseId: string) => Registration | undefined
  /** What was studied stays booked. */
  giveUp: (memberId: string, courseId: string) => void
  open: (memberId: string, section: Section, createTime: number) => StudyLog
  commit: (log: StudyLog, commit: Partial<ProgressCommit>, rule: Completion) => SectionProgress
  progressOf: (member: DemoMember, resourceId: string) => SectionProgress
  /** For what reports by itself how far it is: a SCORM package. */
  setStatus: (memberId: string, resourceId: string, finishStatus: FinishStatus, at?: number) => void
  /** Writes down a section that was studied to its end at that time. */
  finishSection: (member: DemoMember, sectionId: string, at: number, minutes?: number) => void
  findSection: (sectionId: string) => Section | undefined
}

/** Sections that are carried out in other areas, which know how far they are. */
const carriedOutElsewhere: number[] = [
  sectionTypes.task,
  sectionTypes.exam,
  sectionTypes.survey,
  sectionTypes.assessment,
]
const isElsewhere = ({ sectionType }: Section): boolean => carriedOutElsewhere.includes(sectionType)

/** What members have studied. */
export function createStudyRecords({ of }: Demo): StudyRecords {
  const { courses, archive } = of(createCourses)
  const sectionsOf = ({ courseChapters }: DemoCourse): Section[] =>
    courseChapters.flatMap(({ courseChapterSections }) => courseChapterSections)
  // Archived courses count too, so that their sections can still be found by id.
  const allSections = [...courses, ...archive].flatMap(sectionsOf)
  const sections = new Map(allSections.map((section) => [section.id, section]))
  // Holds resource ids, not section ids, because progress is asked for by resource.
  const elsewhere = new Set(allSections.filter(isElsewhere).map(({ resourceId }) => resourceId))
  const logs: StudyLog[] = []
  const registrations = new Map<string, Registration>()
  const progress = new Map<string, Kept>()

  // Hands out the stored object itself, creating it on first asking: whatever a caller writes to
  // it is kept. Sections that share a resource share this progress.
  function keptOf(memberId: string, resourceId: string): Kept {
    const key = `${memberId} ${resourceId}`
    const known = progress.get(key) ?? { resourceId, finishStatus: 0 }
    progress.set(key, known)
    return known
  }

  const progressOf = (member: DemoMember, resourceId: string): Kept => {
    const kept = keptOf(member.id, resourceId)
    if (!elsewhere.has(resourceId)) return kept
    // The deeds are fetched when progress is asked for, not while these records are being created.
    // The result is a copy, so writing to it keeps nothing.
    const { finishStatus, finishedAt } = of(createDeeds).of(member, resourceId)
    return { ...kept, finishStatus, finishedAt }
  }

  const registrationOf: StudyRecords['registrationOf'] = (memberId, courseId) =>
    registrations.get(`${memberId} ${courseId}`)

  const register: StudyRecords['register'] = (memberId, courseId, at = Date.now()) => {
    // The first registration stands: a later call changes neither its id nor its time.
    if (!registrationOf(memberId, courseId))
      registrations.set(`${memberId} ${courseId}`, { id: randomUUID(), at })
  }

  const open: StudyRecords['open'] = (memberId, section, createTime) => {
    // Opening a section doesn't register anybody. Without a registration, only the place in the
    // course goes unrecorded.
    const registration = registrationOf(memberId, section.courseId ?? '')
    if (registration) registration.currentResourceId = section.resourceId
    const own = keptOf(memberId, section.resourceId)
    // Turns 0 into 1 and leaves any other status alone, so looking again into a finished section
    // doesn't undo it.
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
    // A createTime of 0 gives a log that starts now and isn't dated, so the search above never
    // picks it up again.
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
  }

  const setStatus: StudyRecords['setStatus'] = (memberId, resourceId, finishStatus, at = Date.now()) => {
    const kept = keptOf(memberId, resourceId)
    // A resource that is done twice keeps its first time, while the status below is always
    // replaced.
    if (isDone({ finishStatus })) kept.finishedAt ??= at
    kept.finishStatus = finishStatus
  }

  const finishSection: StudyRecords['finishSection'] = (member, sectionId, at, minutes = 10) => {
    const section = sections.get(sectionId)!
    if (isElsewhere(section)) return of(createDeeds).finish(member, section.resourceId, at)
    // With at 10:00 and the usual 10 minutes, the study begins at 9:50 and stands for 600 seconds.
    // Registering comes before opening, since open notes the current resource on the registration.
    const begunAt = at - minutes * minute
    register(member.id, section.courseId!, begunAt)
    Object.assign(open(member.id, section, begunAt), { seconds: minutes * 60, hasEnded: true })
    setStatus(member.id, section.resourceId, 2, at)
  }

  return {
    logs,
    progressOf,
    registrationOf,
    // Only the registration goes. Logs and progress stay, so whoever registers again finds their
    // sections as they left them.
    giveUp: (memberId, courseId) => void registrations.delete(`${memberId} ${courseId}`),
    register,
    open,
    setStatus,
    finishSection,
    findSection: (id) => sections.get(id),
    commit: (log, commit, rule) => {
      log.commits.push({ at: Date.now(), ...commit })
      // Who tells no seconds is timed here, from the opening to the last word.
      const seconds = commit.studyTime ?? Math.round((Date.now() - log.startedAt) / 1000)
      // Reported seconds are a total for the log, not an addition: after 40 and then 70 it holds
      // 70, and a belated 40 changes nothing.
      log.seconds = Math.max(log.seconds, seconds)
      if (commit.flush) log.hasEnded = true

      const section = sections.get(log.sectionId)!
      const own = keptOf(log.memberId, section.resourceId)
      if (commit.lessonLocation != null) own.lessonLocation = commit.lessonLocation
      // A finished section isn't weighed again, though its location above still follows the
      // learner.
      if (!isDone(own)) {
        // All openings of the section count together: 20 seconds in one log and 15 in another
        // satisfy a rule of 30.
        const studied = logs
          .filter(({ memberId, sectionId }) => memberId === log.memberId && sectionId === log.sectionId)
          .reduce((sum, { seconds }) => sum + seconds, 0)
        // With a length of 200 and both parts at 0.9, it takes 180 seconds of study and a location
        // of at least 180. A commit without a location can't finish such a section, as NaN fails
        // the comparison. Without a length, or with 0, only documentSeconds counts.
        const length = commit.resourceTotalTime
        const isFinished = length
          ? studied >= length * rule.playedPart && Number(commit.lessonLocation) >= length * rule.reachedPart
          : studied >= rule.documentSeconds
        if (isFinished) setStatus(log.memberId, section.resourceId, 2)
      }
      // The same object that setStatus has just written to, so the answer already shows a section
      // finished by this commit.
      return own
    },
    deedOf: (member, course) => {
      const registration = registrationOf(member.id, course.id)
      // Without a registration the course counts as not begun, whatever has been logged.
      if (!registration) return { finishStatus: 0 }
      const parts = sectionsOf(course)
        .filter(({ required }) => required === 1)
        .map(({ resourceId }) => progressOf(member, resourceId))
      // Holds for an empty list as well: a course without required sections is done from its
      // registration on.
      const isFinished = parts.every(isDone)
      // Optional sections count here, so their time is part of the course's seconds although they
      // don't decide whether it is done.
      const own = logs.filter(
        ({ memberId, sectionId }) =>
          memberId === member.id && sections.get(sectionId)?.courseId === course.id,
      )
      // The course is finished when its last required part was, but not before the registration:
      // parts done at 9:00 and 9:30 with a registration at 11:00 give 11:00.
      return {
        finishStatus: isFinished ? 2 : 1,
        begunAt: registration.at,
        lastAt: Math.max(registration.at, ...own.map(({ startedAt }) => startedAt)),
        finishedAt: isFinished
          ? Math.max(registration.at, ...parts.map(({ finishedAt = 0 }) => finishedAt))
          : undefined,
        seconds: own.reduce((sum, { seconds }) => sum + seconds, 0),
      }
    },
    finish: (member, course, at, minutes = 10) => {
      const open = sectionsOf(course).filter(
        ({ required, resourceId }) => required === 1 && !isDone(progressOf(member, resourceId)),
      )
      // The open sections are laid end to end so that the last one ends at the given time: three
      // of 10 minutes up to 12:00 begin at 11:30 and end at 11:40, 11:50 and 12:00.
      const begunAt = at - open.length * minutes * minute
      // Needed here although finishSection registers too: for sections carried out elsewhere it
      // returns before doing so.
      register(member.id, course.id, begunAt)
      for (const [index, { id }] of open.entries())
        finishSection(member, id, begunAt + (index + 1) * minutes * minute, minutes)
    },
  }
}

/** As the firm's rules have it for whoever asks. */
export function completionFor(rules: Rules, request: FastifyRequest): Completion {
  // A rule without text reads as an empty object, which leaves the defaults below in force.
  // Thresholds are percentages: 90 becomes 0.9, and a 0 that was set stays 0.
  const ruleOf = (key: string): Record<string, string> => JSON.parse(rules.textOf(key, request) ?? '{}')
  const media = ruleOf('COURSE_COMPLETE_RULE')
  return {
    playedPart: Number(media.VIDEO_PALY_THRESHOLD ?? 90) / 100,
    reachedPart: Number(media.VIDEO_PROCESS_THRESHOLD ?? 90) / 100,
    documentSeconds: Number(ruleOf('COURSE_STUDY_TIME_STATISTICS_RULE').courseCompletionRules ?? 30),
  }
}
