/*
 * Gathers what a member still has to do from the stores of classes, exams, homework, nominations
 * and approvals. Three functions each turn one store's entries into list rows, computed afresh on
 * every call, so a row follows the state of its source. `countOf` runs the same functions and adds
 * the homework and approvals, keeping only what is still open.
 */
import type { ClassReport, PaperToMark, SatisfactionSurvey, WorkToReview } from '@/api/todos'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { only } from '../../lists.ts'
import { day } from '../../time.ts'
import { createClassrooms } from '../class/classrooms.ts'
import { createNominations } from '../class/nominations.ts'
import { createAttempts } from '../exam/attempts.ts'
import { createApprovals } from '../centre/manage/approvals.ts'
import { createDeeds, isDone } from '../record/deeds.ts'
import { createWorks } from './works.ts'

export type Todos = {
  surveysOf: (member: DemoMember) => SatisfactionSurvey[]
  papersOf: (member: DemoMember) => PaperToMark[]
  reportsOf: (member: DemoMember) => ClassReport[]
  /** What a member still has to do, all lists together. */
  countOf: (member: DemoMember) => number
}

/**
 * The `businessType` by which `surveysOf` picks evaluations out of a class's activities.
 */
const evaluation = 2

/** Somebody as a list of papers or homework names them. */
export const nameplateOf = ({ fullName, organization }: PersonOfWork): PersonOfWork => ({
  fullName,
  organization: organization && only(organization, 'name'),
})
type PersonOfWork = NonNullable<WorkToReview['member']>

/** What waits for a member: everybody is asked about their classes, teachers have papers, requests and places, too. */
export function createTodos({ of, company }: Demo): Todos {
  const attempts = of(createAttempts)
  const works = of(createWorks)
  const approvals = of(createApprovals)
  const rooms = of(createClassrooms)
  const nominations = of(createNominations)
  const deeds = of(createDeeds)
  // Taken once, when the store is created, and not moved on later; the surveys compare with the
  // current time instead.
  const yesterday = Date.now() - day
  const isTeacher = ({ name }: DemoMember): boolean => name.startsWith('teacher')

  // Asks only about classes in which the member's student status is 2, and only about evaluations
  // that have begun. The latest start comes first.
  const surveysOf: Todos['surveysOf'] = (member) =>
    rooms
      .all(member)
      .filter((room) => rooms.studentOf(room, member)?.status === 2)
      .flatMap(({ info: { id: ownerId, className, status }, activities }) =>
        activities
          .filter(({ businessType, startTime }) => businessType === evaluation && startTime <= Date.now())
          .map(({ businessId, businessName, startTime, endTime }) => {
            const isOver = endTime < Date.now()
            // A finished survey stays 1 even after its end. Otherwise 2 means that the time is
            // over and 0 that it is still open, and only 0 is counted by `countOf`.
            const finishStatus = isDone(deeds.of(member, businessId)) ? 1 : isOver ? 2 : 0
            const classInfo = { className, status }
            return {
              finishStatus,
              classActivity: {
                createTime: startTime,
                businessName,
                businessId,
                ownerId,
                classInfo,
                finishStatus,
                endTime,
              },
            }
          }),
      )
      .sort((one, other) => other.classActivity.createTime - one.classActivity.createTime)

  /** The papers of the learner whose homework the teacher reads, too. */
  const papersOf: Todos['papersOf'] = (member) => {
    // The partner is found by name: 'teacher+anna' reads the papers of 'learner+anna'. Someone who
    // is no teacher, or whose partner does not exist, gets an empty list.
    const learner = isTeacher(member) && company.findMember(member.name.replace('teacher', 'learner'))
    if (!learner) return []
    // Two times share a name here. The outer `submitTime` is when the paper was marked and is
    // missing until then; the one in `examRecord` is when the learner handed it in, with 0 if
    // unknown.
    return attempts
      .judgedOf(learner)
      .map(({ id, exam: { name, sourceType = 1 }, submitTime = 0, markedAt, score }) => ({
        createTime: submitTime,
        targetId: id,
        submitTime: markedAt,
        examRecord: {
          submitTime,
          score,
          exam: { sourceType, name },
          member: nameplateOf(learner),
        },
      }))
  }

  // A report is dated seven days before its end, but no later than `yesterday`. One that ends in
  // ten days would otherwise be dated three days ahead.
  const reportsOf: Todos['reportsOf'] = (member) =>
    isTeacher(member)
      ? nominations.listOf(member).map(({ id, classInfo, status, reportNum, reportNumFinish, endTime }) => ({
          id,
          createTime: Math.min(endTime - 7 * day, yesterday),
          classInfo: only(classInfo, 'className'),
          status,
          reportNum,
          reportNumFinish,
          endTime,
        }))
      : []

  return {
    surveysOf,
    papersOf,
    reportsOf,
    // Each list has its own sign of being open: a survey at 0, a paper without marking time, a
    // work at 3, a report below 2. Every unapproved request counts.
    countOf: (member) =>
      surveysOf(member).filter(({ finishStatus }) => !finishStatus).length +
      papersOf(member).filter(({ submitTime }) => !submitTime).length +
      works.toReview(member).filter(({ finishStatus }) => finishStatus === 3).length +
      reportsOf(member).filter(({ status }) => status < 2).length +
      approvals.listOf(member, 'unApproved').length,
  }
}
