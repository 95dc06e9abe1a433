import type { MyTask, TaskStatus } from '@/api/record/tasks'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { day } from '../../time.ts'
import { createNames } from '../../titles.ts'
import { createDeeds, isDone } from './deeds.ts'

/** The kinds of things that somebody can be told to do. */
const [course, path, exam, survey, trainingClass, live, quiz] = [1, 2, 3, 4, 5, 6, 7]

/** Given to everybody. Days from now. */
const assignments: [kind: number, id: string, from: number, to: number, of?: string][] = [
  [course, 'fire-safety', -3, 14],
  [exam, 'exam-safety', -1, 30],
  [path, 'subject-newcomer', -3, 30],
  // Given to somebody else in the same team.
  [trainingClass, 'class-first-aid', -1, 8, 'member-newcomer'],
  [survey, 'survey-first-week', -3, 14],
  [quiz, 'exam-quiz-20', -21, 9],
  [live, 'live-leaders', 1, 1],
  [exam, 'exam-entry-13', -9, -2],
]

export type TasksOf = (member: DemoMember, status?: string) => MyTask[]

/** What members have to do, and how far it is. */
export function createTasksOf({ of }: Demo): TasksOf {
  const deeds = of(createDeeds)
  const nameOf = of(createNames)
  return (member, status) => {
    const now = Date.now()
    const tasks = assignments.map(([businessType, businessId, from, to, memberId = member.id]): MyTask => {
      const [startTime, endTime] = [now + from * day, now + to * day]
      const isFinished = memberId === member.id && isDone(deeds.of(member, businessId))
      return {
        id: `task-${businessId}`,
        businessType,
        businessId,
        name: nameOf(businessId),
        memberId,
        startTime,
        endTime,
        status: isFinished ? 3 : endTime < now ? 4 : startTime > now ? 2 : 1,
        expired: !isFinished && endTime < now,
      }
    })
    return status ? tasks.filter((task) => task.status === (Number(status) as TaskStatus)) : tasks
  }
}

/** Whoever was told to study something has to. */
export const isAssigned = (id: string): boolean => assignments.some(([, assigned]) => assigned === id)
