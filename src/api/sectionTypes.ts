/** What a course section or a subject's item can be. The demo backend reads this table, too. */
export const sectionTypes = {
  pdf: 1,
  image: 2,
  url: 3,
  scorm: 4,
  mp3: 5,
  mp4: 6,
  epub: 7,
  task: 8,
  exam: 9,
  other: 10,
  survey: 12,
  assessment: 13,
  /** A short lesson made of several pages, shown by its own address. */
  kj: 15,
  /** A video that another platform hosts. */
  onlineVideo: 16,
} as const

export type SectionType = (typeof sectionTypes)[keyof typeof sectionTypes]

/** What a type means for its study. Each row tells it all: a wrong one records wrong time. */
type SectionTraits = {
  /** Its time counts while it plays, that of all others while they are open. */
  plays: 'film' | 'sound' | false
  /** It can be studied without a network. */
  isKept: boolean
  /** Who doesn't touch the page while it plays is asked whether they are there. */
  isWatched: boolean
}

const sectionTraits: Record<SectionType, SectionTraits> = {
  [sectionTypes.pdf]: { plays: false, isKept: true, isWatched: false },
  [sectionTypes.image]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.url]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.scorm]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.mp3]: { plays: 'sound', isKept: true, isWatched: true },
  [sectionTypes.mp4]: { plays: 'film', isKept: true, isWatched: true },
  [sectionTypes.epub]: { plays: false, isKept: true, isWatched: false },
  [sectionTypes.task]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.exam]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.other]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.survey]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.assessment]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.kj]: { plays: false, isKept: false, isWatched: false },
  [sectionTypes.onlineVideo]: { plays: 'film', isKept: false, isWatched: false },
}

/** The platform may know types that the app doesn't. */
export function traitsOf({ sectionType }: { sectionType: SectionType }): SectionTraits {
  return (sectionTraits as Partial<typeof sectionTraits>)[sectionType] ?? sectionTraits[sectionTypes.other]
}

export const isMedia = (section: { sectionType: SectionType }): boolean => !!traitsOf(section).plays

/** What an item of a learning path can be. The numbers are those of sections, but for courses, classes and broadcasts. */
export const itemTypes = {
  link: 3,
  task: 8,
  exam: 9,
  course: 10,
  class: 11,
  survey: 12,
  assessment: 13,
  live: 14,
} as const
