import { isDone, isMedia, sectionTypes, type Chapter, type Section } from '@/api/course'

type Order = { addType: number; learnSequence: number }

/** What has to be done before a section may be opened, a chapter or this very section; nothing when it is its turn. */
export function whatComesFirst(
  course: Order,
  chapters: Chapter[],
  chapter: Chapter,
  section: Section,
): 'chapter' | Section | undefined {
  const isInChapterOrder = course.addType === 2 && course.learnSequence === 1
  const earlierChapters = chapters.slice(0, placeOf(chapter, chapters))
  if (isInChapterOrder && earlierChapters.some(isUnfinished)) return 'chapter'

  const sections = chapter.courseChapterSections
  const earlierSections = sections.slice(0, placeOf(section, sections))
  return chapter.learnSequence === 1 ? earlierSections.find(isToDo) : undefined
}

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

const isToDo = (section: Section): boolean => section.required === 1 && !isDone(section)
const isUnfinished = (chapter: Chapter): boolean => chapter.courseChapterSections.some(isToDo)

function placeOf({ id }: { id: string }, list: { id: string }[]): number {
  return list.findIndex((each) => each.id === id)
}
