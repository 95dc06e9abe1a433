import type { SubjectChapter, SubjectItem } from '@/api/path'
import { itemTypes } from '@/api/sectionTypes'

/** What keeps an item closed: the order of the chapters, or that of the items in its own. */
export type Lock = {
  order: 'chapters' | 'items'
  /** Has to be finished first. */
  first: SubjectItem
}

export function isFinished({ progress }: Pick<SubjectItem, 'progress'>): boolean {
  return progress.finishStatus === 2 || progress.finishStatus === 4
}

/** Nothing required is left to do. Where everything is elective, all of it counts. */
export function isPassed(items: readonly SubjectItem[]): boolean {
  const required = items.filter((item) => item.required === 1)
  const counting = required.length ? required : items
  return counting.length > 0 && counting.every(isFinished)
}

/** Every item that is not the learner's turn yet, by its id. Only required items hold others back. */
export function locksOf(hasChapterOrder: boolean, chapters: readonly SubjectChapter[]): Map<string, Lock> {
  const locks = new Map<string, Lock>()
  let openBefore: SubjectItem | undefined
  for (const { learnSequence, courseChapterSections } of chapters) {
    let openHere: SubjectItem | undefined
    for (const item of courseChapterSections) {
      if (hasChapterOrder && openBefore) locks.set(item.id, { order: 'chapters', first: openBefore })
      else if (learnSequence === 1 && openHere) locks.set(item.id, { order: 'items', first: openHere })
      if (item.required === 1 && !isFinished(item)) openHere ??= item
    }
    openBefore ??= openHere
  }
  return locks
}

/**
 * What a learner goes on with: the first required item that is their turn, then the first elective one. A class has its
 * day: what can be done at once comes before it, and whatever can be done at all before an exam that was failed for the
 * last time. What waits for a review or for marks is out of their hands.
 */
export function nextItem(
  chapters: readonly SubjectChapter[],
  locks: ReadonlyMap<string, Lock>,
): SubjectItem | undefined {
  return chapters
    .flatMap(({ courseChapterSections }) => courseChapterSections)
    .filter((item) => canBeOpened(item) && !isFinished(item) && !isWaiting(item) && !locks.has(item.id))
    .sort((one, other) => placeOf(one) - placeOf(other))[0]
}

function placeOf(item: SubjectItem): number {
  const place = item.required === 1 ? 0 : 3
  if (hasNoAttemptLeft(item)) return place + 2
  return item.sectionType === itemTypes.class ? place + 1 : place
}

const hasNoAttemptLeft = ({ progress, examTimes = 0, allowExamTimes = 0 }: SubjectItem): boolean =>
  progress.finishStatus === 6 && allowExamTimes > 0 && examTimes >= allowExamTimes

/** Handed in: a review or marks are still to come. */
export const isWaiting = ({ progress }: SubjectItem): boolean => [5, 7].includes(progress.finishStatus)
const canBeOpened = ({ sectionType }: SubjectItem): boolean =>
  Object.values<number>(itemTypes).includes(sectionType)
