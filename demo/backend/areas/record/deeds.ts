import type { FinishStatus } from '@/api/course'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { createOutsideActivities, createVisits, type DemoActivity } from '../activity.ts'
import { createClasses, type DemoClass } from '../class/classes.ts'
import { createClassrooms } from '../class/classrooms.ts'
import { createCourses, type DemoCourse } from '../course/courses.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createAttempts } from '../exam/attempts.ts'
import { createExams, type DemoExam } from '../exam/exams.ts'
import { createTasks, type DemoTask } from '../homework/tasks.ts'
import { createWorks } from '../homework/works.ts'
import { createAudience } from '../live/audience.ts'
import { createBroadcasts, type Broadcast } from '../live/broadcasts.ts'
import { createPathRecords } from '../path/pathRecords.ts'
import { createPaths, type DemoPath } from '../path/paths.ts'
import { createSurveyRecords } from '../survey/surveyRecords.ts'
import { createSurveys, type Survey } from '../survey/surveys.ts'

/** What somebody has done with a thing. Times are milliseconds; before the beginning there are none. */
export type Deed = {
  finishStatus: FinishStatus
  begunAt?: number
  /** When they were busy with it last. */
  lastAt?: number
  finishedAt?: number
  /** Of study. */
  seconds?: number
  /** The best one, in hundredths of a point. */
  score?: number
}

export const isDone = ({ finishStatus }: { finishStatus?: FinishStatus }): boolean =>
  finishStatus === 2 || finishStatus === 4

/** Where an area keeps what members do in it. */
export type DeedBook<Thing> = {
  deedOf: (member: DemoMember, thing: Thing) => Deed
  /** Writes it down as done at that time, after so many minutes. */
  finish: (member: DemoMember, thing: Thing, at: number, minutes?: number) => void
}

type Things = {
  course: DemoCourse
  path: DemoPath
  exam: DemoExam
  survey: Survey
  homework: DemoTask
  live: Broadcast
  class: DemoClass
  outside: DemoActivity
}
export type DeedKind = keyof Things

export type Deeds = {
  /** With anything that can be done, by its id: courses, paths, classes and lists all ask here. */
  of: (member: DemoMember, id: string) => Deed
  finish: (member: DemoMember, id: string, at?: number, minutes?: number) => void
  /** All things of a kind that a member has begun, the latest first. */
  listOf: <Kind extends DeedKind>(member: DemoMember, kind: Kind) => (Deed & { thing: Things[Kind] })[]
}

/**
 * What members have done, over all areas. Each thing is done once, in its own area, and so it is done wherever else it
 * stands: an exam in its class, a course in its paths.
 */
export function createDeeds({ of }: Demo): Deeds {
  const { courses, archive } = of(createCourses)
  const shelves: { [Kind in DeedKind]: Shelf<Things[Kind]> } = {
    course: shelf([...courses, ...archive], of(createStudyRecords)),
    path: shelf(of(createPaths), of(createPathRecords)),
    exam: shelf(of(createExams), of(createAttempts)),
    survey: shelf(of(createSurveys), of(createSurveyRecords)),
    homework: shelf(of(createTasks), of(createWorks)),
    live: shelf(of(createBroadcasts), of(createAudience)),
    class: shelf(of(createClasses), of(createClassrooms)),
    outside: shelf(of(createOutsideActivities), of(createVisits)),
  }
  const all = Object.values(shelves)

  return {
    of: (member, id) => {
      for (const { deedWith } of all) {
        const deed = deedWith(member, id)
        if (deed) return deed
      }
      return { finishStatus: 0 }
    },
    finish: (member, id, at = Date.now(), minutes) => {
      if (!all.some(({ finish }) => finish(member, id, at, minutes)))
        throw new Error(`Nothing has the id ${id}.`)
    },
    listOf: <Kind extends DeedKind>(member: DemoMember, kind: Kind) => {
      const { things, book }: Shelf<Things[Kind]> = shelves[kind]
      return things
        .map((thing) => ({ thing, ...book.deedOf(member, thing) }))
        .filter(({ begunAt }) => begunAt)
        .sort((one, other) => (other.lastAt ?? 0) - (one.lastAt ?? 0))
    },
  }
}

type Shelf<Thing> = {
  things: readonly Thing[]
  book: DeedBook<Thing>
  /** Undefined, or false, where the id belongs to something else. */
  deedWith: (member: DemoMember, id: string) => Deed | undefined
  finish: (member: DemoMember, id: string, at: number, minutes?: number) => boolean
}

function shelf<Thing extends { id: string }>(things: readonly Thing[], book: DeedBook<Thing>): Shelf<Thing> {
  const find = (id: string): Thing | undefined => things.find((thing) => thing.id === id)
  return {
    things,
    book,
    deedWith: (member, id) => {
      const thing = find(id)
      return thing && book.deedOf(member, thing)
    },
    finish: (member, id, at, minutes) => {
      const thing = find(id)
      if (thing) book.finish(member, thing, at, minutes)
      return !!thing
    },
  }
}
