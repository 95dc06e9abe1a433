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
 * What a learner goes on with: the first required item that is their turn, then the first elective one. What waits for
 * a review or for marks is out of their hands.
 */
export function nextItem(
  chapters: readonly SubjectChapter[],
  locks: ReadonlyMap<string, Lock>,
): SubjectItem | undefined {
  const toDo = chapters
    .flatMap(({ courseChapterSections }) => courseChapterSections)
    .filter((item) => canBeOpened(item) && !isFinished(item) && !isWaiting(item) && !locks.has(item.id))
  return toDo.find(({ required }) => required === 1) ?? toDo[0]
}

/** Handed in: a review or marks are still to come. */
export const isWaiting = ({ progress }: SubjectItem): boolean => [5, 7].includes(progress.finishStatus)
const canBeOpened = ({ sectionType }: SubjectItem): boolean =>
  Object.values<number>(itemTypes).includes(Number(sectionType))
