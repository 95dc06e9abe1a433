/*
 * Writes learning paths as short strings, one per chapter and one letter per item, and checks the
 * levels, counts and steps that `gameOf` derives from them.
 */
import { expect, it } from 'vitest'
import type { FinishStatus } from '@/api/course'
import type { SubjectChapter } from '@/api/path'
import { gameOf, twoDigits } from './levels'

/** Letters are items: P passed, M marked as passed by an administrator, b begun, e elective. */
const statusOf: Record<string, FinishStatus> = { P: 2, M: 4, b: 1 }
/**
 * A sign that `statusOf` lacks, such as `-`, becomes status 0, an item not yet begun. Only `e` is
 * not required.
 */
function chapterOf(items: string, index: number): SubjectChapter {
  const courseChapterSections = [...items].map((item, place) => ({
    id: `${index}-${place}`,
    name: '',
    sectionType: 10,
    required: item === 'e' ? 0 : 1,
    progress: { finishStatus: statusOf[item] ?? 0 },
  }))
  return { id: String(index), name: '', courseChapterSections }
}

// In `PM`, `eb`, `-` two required items are passed before the first open one. The first chapter
// has 2 + 1 = 3 steps, the second starts right there and has 0 + 1, and the third starts after 3
// levels, beyond the 2 passed, so it has 0. In `P-P` the last item is done but stays locked behind
// the second.
it.each([
  { path: ['P-P'], levels: '1:passed 2:current 3:locked', passed: 1, active: [true], steps: [2] },
  {
    path: ['PM', 'eb', '-'],
    levels: '1:passed 2:passed 3:current 4:locked',
    passed: 2,
    active: [true, true, false],
    steps: [3, 1, 0],
  },
  {
    path: ['P', 'e', 'P'],
    levels: '1:passed 2:passed',
    passed: 2,
    active: [true, false, true],
    steps: [2, 1, 2],
  },
  { path: ['-', 'e'], levels: '1:current', passed: 0, active: [true, false], steps: [1, 0] },
  { path: [], levels: '', passed: 0, active: [], steps: [] },
])('$path: the levels open one after the other', ({ path, levels, passed, active, steps }) => {
  // `map` also passes the index, which keeps the ids of chapters and items distinct.
  const { chapters, levelCount, passedCount } = gameOf(path.map(chapterOf))
  const all = chapters.flatMap((chapter) => chapter.levels)
  expect(all.map(({ number, state }) => `${number}:${state}`).join(' ')).toBe(levels)
  expect([levelCount, passedCount]).toEqual([all.length, passed])
  expect(chapters.map(({ isActive }) => isActive)).toEqual(active)
  expect(chapters.map((chapter) => chapter.steps)).toEqual(steps)
})

it.each([
  [1, '01'],
  [10, '10'],
  [123, '123'],
])('%i is written %s', (number, text) => expect(twoDigits(number)).toBe(text))
