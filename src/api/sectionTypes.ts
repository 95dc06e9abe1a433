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
