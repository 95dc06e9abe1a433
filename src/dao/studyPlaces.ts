import { fetchSectionProgress, type SectionProgress } from '@/api/course'
import { ownId } from '@/commons/root'
import { moveOffcsInfo, selectAllOffcsInfo } from './offlineCourses'
import {
  commitsOf,
  moveCommits,
  noteTold,
  placesFromHere,
  toldPlace,
  wasJustLeft,
  type OwnSection,
} from './studyCommits'

/*
 * Where the learner is in a section, while study of it still waits on this phone. What arrives late takes nobody back:
 * neither from where they have gone on here, nor from where they are since by another device.
 */

export type UnsentPlace = {
  courseId: string
  resourceId: string
  place: number
  /** Where the platform may have the learner from this phone. */
  fromHere: number[]
}

/** The learner has come to this place. */
export function notePlace({ userId, resourceId }: OwnSection, place: number): void {
  moveCommits({ userId, resourceId }, place)
  moveOffcsInfo(resourceId, place, userId)
}

export function unsentPlaces(userId: string): UnsentPlace[] {
  const records = selectAllOffcsInfo(userId)
    .filter(({ studyTime }) => studyTime > 0)
    .map(({ courseId, resourceId, lessonLocation, placesBefore = [] }) => {
      const place = Number(lessonLocation) || 0
      return { courseId, resourceId, place, fromHere: [...placesBefore, place] }
    })
  const commits = commitsOf(userId).map((waiting) => ({
    courseId: waiting.courseId,
    resourceId: waiting.resourceId,
    place: waiting.placeSince ?? (Number(waiting.commit.lessonLocation) || 0),
    fromHere: placesFromHere(waiting),
  }))
  return [...records, ...commits]
}

/** How far the learner is in these sections, by the platform and by what it doesn't know yet: the last record counts. */
export async function fetchProgress(courseId: string, resourceIds: string[]): Promise<SectionProgress[]> {
  if (!resourceIds.length) return []
  const userId = ownId()
  const before = unsentPlaces(userId)
  const toldBefore = new Map(resourceIds.map((id) => [id, toldPlace({ userId, resourceId: id })]))
  const askedAt = Date.now()
  const answer = await fetchSectionProgress(courseId, resourceIds)
  // The platform may be quicker with its answer than with what was on its way to it before, or has come to it since.
  const progress = answer.map((record) => {
    const section = { userId, resourceId: record.resourceId }
    const place = toldPlace(section)
    const isOld =
      place !== toldBefore.get(record.resourceId) ||
      wasJustLeft(section, Number(record.lessonLocation) || 0, askedAt)
    return isOld ? { ...record, lessonLocation: place } : record
  })
  const unsent = [...before, ...unsentPlaces(userId)]
  noteFound(progress, unsent, userId)
  return [...progress, ...newerPlaces(progress, unsent, userId)]
}

/**
 * The learner goes on from where the platform has them: what they study next must not look as if it came from elsewhere. A
 * place that the platform has had before is no news: they may be further here, with a log that is still being opened.
 */
function noteFound(progress: SectionProgress[], unsent: UnsentPlace[], userId: string): void {
  for (const { resourceId, lessonLocation } of progress) {
    if (lessonLocation === undefined) continue
    const section = { userId, resourceId }
    const place = Number(lessonLocation) || 0
    const isKnown = place === toldPlace(section) || unsent.some((each) => each.resourceId === resourceId)
    noteTold(section, place)
    if (!isKnown) notePlace(section, place)
  }
}

function newerPlaces(progress: SectionProgress[], unsent: UnsentPlace[], userId: string): SectionProgress[] {
  const told = new Map(progress.map((record) => [record.resourceId, Number(record.lessonLocation) || 0]))
  return unsent.flatMap(({ resourceId, place }) => {
    const known = told.get(resourceId)
    const isFromHere = unsent.some((each) => each.resourceId === resourceId && each.fromHere.includes(known!))
    if (!known || isFromHere) return place ? { resourceId, lessonLocation: place } : []
    notePlace({ userId, resourceId }, known)
    return []
  })
}
