import { expect, it } from 'vitest'
import type { SubjectChapter, SubjectItem } from '@/api/path'
import { itemTypes } from '@/api/sectionTypes'
import { isPassed, locksOf, nextItem } from './unlockOrder'

/**
 * Chapters as texts, an item a word: "r" required, "e" elective, its status, "c" for a class, and "x" for an exam whose
 * only attempt was made. Items are numbered through; links have no `resourceId`.
 */
function chaptersOf(...texts: string[]): SubjectChapter[] {
  let count = 0
  return texts.map((text, index) => ({
    id: `chapter-${index}`,
    name: '',
    learnSequence: text.startsWith('ordered') ? 1 : 0,
    courseChapterSections: text
      .split(' ')
      .filter((word) => word && word !== 'ordered')
      .map((word): SubjectItem => ({
        id: String((count += 1)),
        name: '',
        sectionType: word.endsWith('c') ? itemTypes.class : itemTypes.link,
        required: word.startsWith('r') ? 1 : 0,
        ...(word.endsWith('x') && { sectionType: itemTypes.exam, examTimes: 1, allowExamTimes: 1 }),
        progress: { finishStatus: Number(word[1]) as SubjectItem['progress']['finishStatus'] },
      })),
  }))
}

it.each([
  { rule: 'without an order everything is open', chapters: ['r0 r0', 'r0'], locked: '', next: '1' },
  {
    rule: 'an unfinished chapter holds all later ones back',
    isOrdered: true,
    chapters: ['r2 r1', 'r2', 'r0'],
    locked: '3 by 2, 4 by 2',
    next: '2',
  },
  {
    rule: 'electives and empty chapters hold nothing back',
    isOrdered: true,
    chapters: ['r4 e0', '', 'r0'],
    locked: '',
    next: '3',
  },
  {
    rule: 'links lock one another by their own ids',
    chapters: ['ordered r2 r0 e0 r0 r0', 'r0'],
    locked: '3 by 2, 4 by 2, 5 by 2',
    next: '2',
  },
  {
    rule: 'the order of the chapters is told first',
    isOrdered: true,
    chapters: ['r0', 'ordered r0 r0'],
    locked: '2 by 1, 3 by 1',
    next: '1',
  },
  {
    rule: 'a task under review holds back, and is not what comes next',
    chapters: ['ordered e0 r5 r0', 'r0'],
    locked: '3 by 2',
    next: '4',
  },
  { rule: 'electives come last', chapters: ['e0 r2', 'r4 e2'], locked: '', next: '1' },
  {
    rule: 'a class waits for its day, and what can be done at once comes before it',
    chapters: ['r1c e0', 'r0'],
    locked: '',
    next: '3',
  },
  { rule: 'a required class comes before electives', chapters: ['e0 r2', 'r0c'], locked: '', next: '3' },
  {
    rule: 'an exam that can’t be sat again comes after all else that is required',
    chapters: ['r6x e0', 'r0c'],
    locked: '',
    next: '3',
  },
  { rule: 'it stands before electives all the same', chapters: ['e0 r6x'], locked: '', next: '2' },
  { rule: 'all is done', chapters: ['r2 e2', 'r4'], locked: '', next: undefined },
])('$rule', ({ isOrdered = false, chapters, locked, next }) => {
  const path = chaptersOf(...chapters)
  const locks = locksOf(isOrdered, path)
  expect([...locks].map(([id, { first }]) => `${id} by ${first.id}`).join(', ')).toBe(locked)
  expect(nextItem(path, locks)?.id).toBe(next)
})

it.each([
  { items: 'r2 r4 e0', passed: true },
  { items: 'r2 r5', passed: false },
  { items: 'e2 e0', passed: false },
  { items: '', passed: false },
])('"$items" is passed: $passed', ({ items, passed }) => {
  expect(isPassed(chaptersOf(items)[0]!.courseChapterSections)).toBe(passed)
})
