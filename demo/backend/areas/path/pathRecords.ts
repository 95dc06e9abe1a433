import { randomUUID } from 'node:crypto'
import type { FinishStatus } from '@/api/course'
import type { ItemProgress } from '@/api/path'
import { itemTypes } from '@/api/sectionTypes'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { createCourses } from '../course/courses.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import type { DemoItem, DemoPath } from './paths.ts'

export type PathRecords = {
  register: (member: DemoMember, path: DemoPath) => void
  /** Missing until the member is registered. */
  registrationOf: (member: DemoMember, path: DemoPath) => { id: string; studyTotalTime: number } | undefined
  /** Missing while the member hasn't begun the item. */
  progressOf: (member: DemoMember, item: DemoItem) => ItemProgress | undefined
  /** Of an item, or of a path that is nothing but a link. */
  setStatus: (member: DemoMember, item: DemoItem | { id: string }, finishStatus: FinishStatus) => void
  statusOf: (member: DemoMember, path: DemoPath) => FinishStatus
}

/** How far members are on their paths. Courses and exams are done where they are done. */
export function createPathRecords({ of }: Demo): PathRecords {
  const { courses, archive } = of(createCourses)
  const coursesById = new Map([...courses, ...archive].map((course) => [course.id, course]))
  const studied = of(createStudyRecords)
  const registrationsOf = perMember(() => new Map<string, { id: string; studyTotalTime: number }>())
  const statusesOf = perMember(() => new Map<string, FinishStatus>())

  const statusOfItem = (member: DemoMember, { id, sectionType, resourceId }: DemoItem): FinishStatus => {
    const known = statusesOf(member).get(id)
    if (known || !resourceId) return known ?? 0
    const course = sectionType === itemTypes.course && coursesById.get(resourceId)
    return course
      ? studied.courseStatusOf(member.id, course)
      : (studied.progressOf(member.id, resourceId).finishStatus ?? 0)
  }

  const records: PathRecords = {
    register: (member, { id }) => {
      const registrations = registrationsOf(member)
      if (!registrations.has(id)) registrations.set(id, { id: randomUUID(), studyTotalTime: 0 })
    },
    registrationOf: (member, { id }) => registrationsOf(member).get(id),
    progressOf: (member, item) => {
      const finishStatus = statusOfItem(member, item)
      return finishStatus ? { finishStatus, sectionType: item.sectionType } : undefined
    },
    setStatus: (member, item, finishStatus) => void statusesOf(member).set(item.id, finishStatus),
    statusOf: (member, path) => {
      const own = statusesOf(member).get(path.id)
      if (own) return own
      const items = path.chapters.flatMap(({ courseChapterSections }) => courseChapterSections)
      const isDone = (item: DemoItem): boolean => [2, 4].includes(statusOfItem(member, item))
      if (items.length && items.filter(({ required }) => required === 1).every(isDone)) return 2
      return records.registrationOf(member, path) ? 1 : 0
    },
  }
  return records
}
