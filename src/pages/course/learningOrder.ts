import { isDone, isMedia, sectionTypes, type Chapter, type Section } from '@/api/course'

type Order = { addType: number; learnSequence: number }

/** What keeps a section closed: the order of the chapters, or that of the sections in its own. */
export type Lock = {
  order: 'chapters' | 'sections'
  /** Has to be done first. One that waits for its marks only where the learner has nothing else left to do. */
  first: Section
}

/** Nothing when it is the section's turn. */
export function whatComesFirst(
  course: Order,
  chapters: Chapter[],
  chapter: Chapter,
  section: Section,
): Lock | undefined {
  const isInChapterOrder = course.addType === 2 && course.learnSequence === 1
  const earlierChapters = isInChapterOrder ? chapters.slice(0, placeOf(chapter, chapters)) : []
  const before = firstToDo(earlierChapters.flatMap((earlier) => earlier.courseChapterSections))
  if (before) return { order: 'chapters', first: before }

  const sections = chapter.courseChapterSections
  const first = chapter.learnSequence === 1 && firstToDo(sections.slice(0, placeOf(section, sections)))
  return first ? { order: 'sections', first } : undefined
}

function firstToDo(sections: Section[]): Section | undefined {
  const left = sections.filter((section) => section.required === 1 && !isDone(section))
  return left.find((section) => !isAwaited(section)) ?? left[0]
}

/** The learner has done their part: somebody has yet to mark it. */
export const isAwaited = ({ finishStatus }: Section): boolean => finishStatus === 5 || finishStatus === 7

export type Place = { chapter: Chapter; section: Section }

/**
 * The video or audio that plays by itself when a section has ended: the next section of the chapter, or the first of
 * the next chapter. Where that one is of another kind, such as a document, nothing plays until the learner opens
 * something. Within a chapter, a film that another platform holds follows for visitors alone.
 */
export function whatFollows(
  chapters: Chapter[],
  { chapter, section }: Place,
  isVisitor = false,
): Place | undefined {
  const sections = chapter.courseChapterSections
  const next = sections[placeOf(section, sections) + 1]
  if (next) {
    const plays = isMedia(next) && (isVisitor || next.sectionType !== sectionTypes.onlineVideo)
    return plays ? { chapter, section: next } : undefined
  }

  const nextChapter = chapters[placeOf(chapter, chapters) + 1]
  const first = nextChapter?.courseChapterSections.find(isMedia)
  return nextChapter && first && { chapter: nextChapter, section: first }
}

export function findPlace(chapters: Chapter[], isWanted: (section: Section) => boolean): Place | undefined {
  for (const chapter of chapters) {
    const section = chapter.courseChapterSections.find(isWanted)
    if (section) return { chapter, section }
  }
  return undefined
}

function placeOf({ id }: { id: string }, list: { id: string }[]): number {
  return list.findIndex((each) => each.id === id)
}
