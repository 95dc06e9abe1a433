import { expect, it } from 'vitest'
import type { Chapter, FinishStatus, Section } from '@/api/course'
import { findPlace, whatComesFirst, whatFollows } from './learningOrder'

/**
 * "*a!2 b | c": two chapters, the first with an order of its own; a is required and has the status 2. Capitals are
 * videos, H is a hosted one, the others documents.
 */
function chaptersOf(text: string): Chapter[] {
  return text.split(' | ').map((chapter, index) => ({
    id: `chapter-${index}`,
    name: '',
    learnSequence: chapter.startsWith('*') ? 1 : 0,
    courseChapterSections: [...chapter.matchAll(/(\w)(!?)(\d?)/g)].map(
      ([, name = '', isRequired, status]): Section => ({
        id: name,
        resourceId: name,
        name,
        sectionType: name === 'H' ? 16 : /[A-Z]/.test(name) ? 6 : 1,
        required: isRequired ? 1 : 0,
        finishStatus: Number(status) as FinishStatus,
      }),
    ),
  }))
}

const inOrder = { addType: 2, learnSequence: 1 }
const free = { addType: 2, learnSequence: 0 }

it.each([
  { course: free, chapters: '*a! b!', open: 'a', first: undefined },
  { course: free, chapters: '*a! b!', open: 'b', first: 'sections a' },
  { course: free, chapters: '*a!4 b!', open: 'b', first: undefined },
  { course: free, chapters: '*a!6 b!', open: 'b', first: 'sections a' },
  { course: free, chapters: '*a!5 b!', open: 'b', first: 'sections a' },
  { course: free, chapters: '*a!7 b! c', open: 'c', first: 'sections b' },
  { course: free, chapters: '*a b!', open: 'b', first: undefined },
  { course: free, chapters: 'a! b!', open: 'b', first: undefined },
  { course: inOrder, chapters: 'a! | b!2 | *c! d', open: 'd', first: 'chapters a' },
  { course: inOrder, chapters: 'a!5 | b!1 | c', open: 'c', first: 'chapters b' },
  { course: inOrder, chapters: 'a b!2 | *c! d', open: 'd', first: 'sections c' },
  { course: { addType: 1, learnSequence: 1 }, chapters: 'a! | b!', open: 'b', first: undefined },
])('$chapters: before $open comes $first', ({ course, chapters: text, open, first }) => {
  const chapters = chaptersOf(text)
  const { chapter, section } = findPlace(chapters, ({ id }) => id === open)!
  const lock = whatComesFirst(course, chapters, chapter, section)
  expect(lock && `${lock.order} ${lock.first.id}`).toBe(first)
})

it.each([
  { chapters: 'A B | C', after: 'A', next: 'B' },
  { chapters: 'A b C', after: 'A', next: undefined },
  { chapters: 'A | b H C', after: 'A', next: 'H' },
  { chapters: 'A | b | C', after: 'A', next: undefined },
  { chapters: 'A', after: 'A', next: undefined },
  { chapters: 'A H', after: 'A', next: undefined },
  { chapters: 'A H', after: 'A', next: 'H', isVisitor: true },
])('$chapters: after $after plays $next', ({ chapters: text, after, next, isVisitor }) => {
  const chapters = chaptersOf(text)
  const place = findPlace(chapters, ({ id }) => id === after)!
  expect(whatFollows(chapters, place, isVisitor)?.section.id).toBe(next)
})
