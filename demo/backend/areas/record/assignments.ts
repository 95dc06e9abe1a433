import type { SentTask, TaskStatus } from '@/api/record/tasks'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { day, minute } from '../../time.ts'
import { createNames } from '../../titles.ts'
import { createClasses } from '../class/classes.ts'
import { createExams } from '../exam/exams.ts'
import { createBroadcasts } from '../live/broadcasts.ts'
import { createSurveys } from '../survey/surveys.ts'
import { createDeeds, isDone } from './deeds.ts'
import { isNewcomer } from './past.ts'

/** The kinds of things that somebody can be told to do. */
const [course, path, exam, survey, trainingClass, live, quiz] = [1, 2, 3, 4, 5, 6, 7]

type Period = { startTime: number; endTime: number }
type Assignment = { businessType: number; businessId: string }

/**
 * Given to everybody. What can be studied at any time has days for it, counted from the demo's beginning; all else
 * begins and ends by itself.
 */
const given: (Assignment & { days?: [from: number, to: number] })[] = [
  { businessType: course, businessId: 'fire-safety', days: [-3, 14] },
  { businessType: exam, businessId: 'exam-safety' },
  { businessType: path, businessId: 'subject-newcomer', days: [-2, 28] },
  { businessType: trainingClass, businessId: 'class-first-aid' },
  { businessType: survey, businessId: 'survey-first-week' },
  { businessType: quiz, businessId: 'exam-quiz-20' },
  { businessType: live, businessId: 'live-leaders' },
  { businessType: exam, businessId: 'exam-entry-13' },
]

/** What has to be done, and when: every screen that tells a deadline asks here, or the thing itself. */
export function createAssignments({ of }: Demo): (Assignment & Period)[] {
  const beginning = Date.now()
  const broadcasts = of(createBroadcasts).map(({ id, startTime, estimateDuration }) => ({
    id,
    startTime,
    endTime: startTime + estimateDuration * minute,
  }))
  const events = [...of(createExams), ...of(createSurveys), ...of(createClasses), ...broadcasts]
  const periods = new Map(events.map(({ id, ...period }) => [id, period as Period]))
  return given.map(({ days: [from, to] = [0, 0], ...assignment }) => {
    const days = { startTime: beginning + from * day, endTime: beginning + to * day }
    const { startTime, endTime } = periods.get(assignment.businessId) ?? days
    return { ...assignment, startTime, endTime }
  })
}

export type TasksOf = (member: DemoMember, status?: string) => SentTask[]

/** What members have to do, and how far it is. */
export function createTasksOf({ of }: Demo): TasksOf {
  const deeds = of(createDeeds)
  const nameOf = of(createNames)
  const assignments = of(createAssignments)
  const beginning = Date.now()
  return (member, status) => {
    const now = Date.now()
    // Nobody is late for what was over before they came.
    const own = assignments.filter(({ endTime }) => endTime > beginning || !isNewcomer(member))
    const tasks = own.map((assignment): SentTask => {
      const { businessId, startTime, endTime } = assignment
      const isFinished = isDone(deeds.of(member, businessId))
      const isOver = endTime < now
      return {
        ...assignment,
        name: nameOf(businessId),
        memberId: member.id,
        status: isFinished ? 3 : isOver ? 4 : startTime > now ? 2 : 1,
        expired: !isFinished && isOver,
      }
    })
    return status ? tasks.filter((task) => task.status === (Number(status) as TaskStatus)) : tasks
  }
}

/** Whoever was told to study something has to. */
export const isAssigned = (id: string): boolean => given.some(({ businessId }) => businessId === id)
