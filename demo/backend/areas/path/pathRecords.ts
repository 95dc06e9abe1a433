import { randomUUID } from 'node:crypto'
import type { FinishStatus } from '@/api/course'
import type { ItemProgress } from '@/api/path'
import { itemTypes } from '@/api/sectionTypes'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { createClassrooms } from '../class/classrooms.ts'
import { isAssigned } from '../record/assignments.ts'
import { createDeeds, isDone, type Deed, type DeedBook } from '../record/deeds.ts'
import type { DemoItem, DemoPath } from './paths.ts'

export type PathRecords = DeedBook<DemoPath> & {
  register: (member: DemoMember, path: DemoPath, at?: number) => void
  /** Missing until the member is registered. */
  registrationOf: (member: DemoMember, path: DemoPath) => { id: string; studyTotalTime: number } | undefined
  /** Missing while the member hasn't begun the item. */
  progressOf: (member: DemoMember, item: DemoItem) => ItemProgress | undefined
  /** Of a link, or of a path that is nothing else: the app tells when it was opened. */
  setStatus: (member: DemoMember, item: { id: string }, finishStatus: FinishStatus, at?: number) => void
  /** Whatever the item is: it is done wherever it stands. */
  finishItem: (member: DemoMember, item: DemoItem, at?: number) => void
}

/** How far members are on their paths. What isn't a link is done in its own area. */
export function createPathRecords({ of }: Demo): PathRecords {
  const registrationsOf = perMember(() => new Map<string, { id: string; at: number }>())
  const linksOf = perMember(() => new Map<string, Deed>())

  const register: PathRecords['register'] = (member, { id }, at = Date.now()) => {
    const registrations = registrationsOf(member)
    if (!registrations.has(id)) registrations.set(id, { id: randomUUID(), at })
  }
  const setStatus: PathRecords['setStatus'] = (member, { id }, finishStatus, at = Date.now()) =>
    void linksOf(member).set(id, { finishStatus, begunAt: at, lastAt: at, finishedAt: at })

  const deedWith = (member: DemoMember, { id, sectionType, resourceId }: DemoItem): Deed => {
    const known = linksOf(member).get(id)
    if (known || !resourceId) return known ?? { finishStatus: 0 }
    return sectionType === itemTypes.class
      ? lessonOf(member, resourceId)
      : of(createDeeds).of(member, resourceId)
  }
  /** A path asks for the lesson, not for the whole class around it. */
  function lessonOf(member: DemoMember, classId: string): Deed {
    const rooms = of(createClassrooms)
    const room = rooms.open(member, classId)
    const attendedAt = rooms.attendedAt(room, member)
    if (attendedAt)
      return { finishStatus: 2, begunAt: attendedAt, lastAt: attendedAt, finishedAt: attendedAt }
    return { finishStatus: rooms.studentOf(room, member)?.status === 2 ? 1 : 0 }
  }

  const itemsOf = ({ chapters }: DemoPath): DemoItem[] =>
    chapters.flatMap(({ courseChapterSections }) => courseChapterSections)
  const finishItem: PathRecords['finishItem'] = (member, item, at) => {
    const { sectionType, resourceId } = item
    if (!resourceId || sectionType === itemTypes.class) setStatus(member, item, 2, at)
    else of(createDeeds).finish(member, resourceId, at)
  }

  const deedOf: PathRecords['deedOf'] = (member, path) => {
    const opened = linksOf(member).get(path.id)
    if (opened) return opened
    const registration = registrationsOf(member).get(path.id)
    if (!registration && !isAssigned(path.id)) return { finishStatus: 0 }
    const items = itemsOf(path)
    const begun = items.map((item) => deedWith(member, item))
    // Whoever was told to study it has begun with the first thing that stands in it, wherever they did that.
    const begunAt = registration?.at ?? Math.min(...begun.map(({ begunAt = Infinity }) => begunAt))
    if (begunAt === Infinity) return { finishStatus: 0 }
    const required = begun.filter((_, index) => items[index]!.required === 1)
    const isFinished = required.length > 0 && required.every(isDone)
    return {
      finishStatus: isFinished ? 2 : 1,
      begunAt,
      lastAt: Math.max(begunAt, ...begun.map(({ lastAt = 0 }) => lastAt)),
      finishedAt: isFinished
        ? Math.max(begunAt, ...required.map(({ finishedAt = 0 }) => finishedAt))
        : undefined,
      seconds: begun.reduce((sum, { seconds = 0 }) => sum + seconds, 0),
    }
  }

  return {
    register,
    setStatus,
    finishItem,
    deedOf,
    registrationOf: (member, path) => {
      const registration = registrationsOf(member).get(path.id)
      return registration && { id: registration.id, studyTotalTime: deedOf(member, path).seconds ?? 0 }
    },
    progressOf: (member, item) => {
      const { finishStatus } = deedWith(member, item)
      return finishStatus ? { finishStatus, sectionType: item.sectionType } : undefined
    },
    finish: (member, path, at) => {
      register(member, path, at)
      for (const item of itemsOf(path))
        if (item.required === 1 && !isDone(deedWith(member, item))) finishItem(member, item, at)
    },
  }
}
