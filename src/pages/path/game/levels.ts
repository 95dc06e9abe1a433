import type { SubjectChapter, SubjectItem } from '@/api/path'
import { isFinished } from '@/store/path/unlockOrder'

export type Level = {
  item: SubjectItem
  /** Its place on the whole way, from 1. */
  number: number
  state: 'passed' | 'current' | 'locked'
}

export type GameChapter = {
  id: string
  name: string
  number: number
  levels: Level[]
  electives: SubjectItem[]
  /** One of its levels is open, and with it its elective items. */
  isActive: boolean
  /** How far the learner has walked here: to that many levels, and then on to the next chapter. */
  steps: number
}

export type Game = { chapters: GameChapter[]; levelCount: number; passedCount: number }

/**
 * A learning path as a game: its required items are levels, passed one after the other over all chapters. What is done
 * beyond the current level stays locked until the learner gets there.
 */
export function gameOf(chapters: readonly SubjectChapter[]): Game {
  const required = chapters
    .flatMap(({ courseChapterSections }) => courseChapterSections)
    .filter((item) => item.required === 1)
  const firstOpen = required.findIndex((item) => !isFinished(item))
  const passedCount = firstOpen < 0 ? required.length : firstOpen
  const stateOf = (number: number): Level['state'] =>
    number <= passedCount ? 'passed' : number === passedCount + 1 ? 'current' : 'locked'

  let before = 0
  return {
    levelCount: required.length,
    passedCount,
    chapters: chapters.map(({ id, name, courseChapterSections: items }, index) => {
      const start = before
      const levels = items
        .filter((item) => item.required === 1)
        .map((item, place) => ({ item, number: start + place + 1, state: stateOf(start + place + 1) }))
      before += levels.length
      const passedHere = levels.filter(({ state }) => state === 'passed').length
      return {
        id,
        name,
        number: index + 1,
        levels,
        electives: items.filter((item) => item.required === 0),
        isActive: levels.some(({ state }) => state !== 'locked'),
        steps: start > passedCount ? 0 : passedHere + 1,
      }
    }),
  }
}

/** "07": places on the way have two digits at least. */
export const twoDigits = (number: number): string => String(number).padStart(2, '0')
