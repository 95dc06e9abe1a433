import { expect, it } from 'vitest'
import type { Chapter, FinishStatus, SectionProgress } from '@/api/course'
import { mergeProgress } from './progressMerge'

/** "a!" is required, "*" in front of a chapter: its sections are studied in order. */
function chaptersOf(text: string): Chapter[] {
  return text.split(' | ').map((chapter, index) => ({
    id: `chapter-${index}`,
    name: '',
    learnSequence: chapter.startsWith('*') ? 1 : 0,
    courseChapterSections: [...chapter.matchAll(/(\w)(!?)/g)].map(([, name, required]) => ({
      id: name!,
      resourceId: name!,
      name: name!,
      sectionType: 6,
      required: required ? 1 : 0,
    })),
  }))
}

it.each([
  { order: 'course', chapters: '*a! b! | *c!', done: '', locked: 'b c', lockedChapters: [1] },
  { order: 'course', chapters: '*a! b! | *c!', done: 'a', locked: 'c', lockedChapters: [1] },
  { order: 'course', chapters: '*a! b! | *c!', done: 'abc', locked: '', lockedChapters: [] },
  { order: 'course', chapters: 'a! b! | c!', done: '', locked: '', lockedChapters: [1] },
  { order: 'course', chapters: '*a b! | *c!', done: '', locked: 'c', lockedChapters: [1] },
  { order: 'chapter', chapters: '*a! b! | *c! d', done: '', locked: 'b d', lockedChapters: [] },
  { order: 'chapter', chapters: '*a b! c | d! e', done: '', locked: 'c', lockedChapters: [] },
])('in $order order, $chapters with "$done" done locks "$locked"', (course) => {
  const chapters = chaptersOf(course.chapters)
  const progress = [...course.done].map((resourceId) => ({ resourceId, finishStatus: 4 as FinishStatus }))
  mergeProgress(chapters, course.order === 'course', progress)

  const sections = chapters.flatMap((chapter) => chapter.courseChapterSections)
  const locked = sections.filter(({ lockIcon }) => lockIcon).map(({ name }) => name)
  expect(locked.join(' ')).toBe(course.locked)
  expect(chapters.flatMap(({ lockIcon }, index) => (lockIcon ? index : []))).toEqual(course.lockedChapters)
})

it('the answer to a commit keeps what it does not tell', () => {
  const chapters = chaptersOf('a! b!')
  const exam = { id: 'a', examRegist: { topScore: 9000, passStatus: 1 }, allowExamTimes: 3 }
  mergeProgress(chapters, false, [{ resourceId: 'a', examScore: 9000 }], [exam])
  mergeProgress(chapters, false, [{ resourceId: 'a', finishStatus: 2, lessonLocation: 12 }])
  expect(chapters[0]!.courseChapterSections[0]).toMatchObject({
    finishStatus: 2,
    lessonLocation: 12,
    topScore: 9000,
    examScore: 9000,
    allowExamTimes: 3,
  })
})

it('a progress record brings no more than progress, and an older one takes no mark back', () => {
  const chapters = chaptersOf('a!')
  const record = { resourceId: 'a', finishStatus: 2 as FinishStatus }
  mergeProgress(chapters, false, [{ id: 'progress-1', ...record } as SectionProgress])
  mergeProgress(chapters, false, [{ ...record, finishStatus: 1 }])
  expect(chapters[0]!.courseChapterSections[0]).toMatchObject({ id: 'a', finishStatus: 2 })
})
