import {
  isDone,
  sectionTypes,
  type Chapter,
  type ExamResult,
  type Section,
  type SectionExam,
  type SectionProgress,
} from '@/api/course'

/**
 * Lays the learner's progress over the sections and marks what the catalogue shows as locked. Records change in
 * place and only where something is new: a commit's answer redraws one line of a long catalogue, not all.
 */
export function mergeProgress(
  chapters: Chapter[],
  isInCourseOrder: boolean,
  progress: SectionProgress[],
  exams: SectionExam[] = [],
): void {
  // Some platforms number their exams.
  const examOf = new Map(exams.map((exam) => [String(exam.id), exam]))
  const recordsOf = new Map<string, SectionProgress[]>()
  for (const record of progress)
    recordsOf.set(record.resourceId, [...(recordsOf.get(record.resourceId) ?? []), record])
  for (const section of chapters.flatMap((chapter) => chapter.courseChapterSections)) {
    const { resourceId } = section
    for (const record of recordsOf.get(resourceId) ?? []) assignKnown(section, progressIn(record, section))
    assignKnown(section, resultOf(examOf.get(String(resourceId))))
  }
  markLocks(chapters, isInCourseOrder)
}

/** What a record doesn't tell stays as it was: best scores survive an answer without exams. */
function assignKnown(section: Section, news: Partial<Section>): void {
  const known = Object.entries(news).filter(([, value]) => value != null)
  Object.assign(section, Object.fromEntries(known))
}

function progressIn(record: SectionProgress, section: Section): Partial<Section> {
  const { finishStatus, lessonLocation, examStatus, examScore } = record
  // An older answer may come last. Only an exam can be under way again.
  const isOutdated = isDone(section) && (finishStatus ?? 2) < 2 && section.sectionType !== sectionTypes.exam
  return { finishStatus: isOutdated ? undefined : finishStatus, lessonLocation, examStatus, examScore }
}

function resultOf(exam: Partial<SectionExam> = {}): Partial<ExamResult> {
  const { examRegist, isOverByPassExam, allowExamTimes } = exam
  const { examTimes, topScore, passStatus } = examRegist ?? {}
  return { examTimes, topScore, passStatus, isOverByPassExam, allowExamTimes }
}

/**
 * Opens all sections up to the first required one that isn't done: of the whole course where that is studied in order,
 * else of each chapter. After that section, only chapters with an order of their own are locked.
 */
function markLocks(chapters: Chapter[], isInCourseOrder: boolean): void {
  let isBehind = false
  for (const chapter of chapters) {
    if (!isInCourseOrder) isBehind = false
    const sections = chapter.courseChapterSections
    chapter.lockIcon = isInCourseOrder && (isBehind || !sections.length)
    for (const section of sections) {
      section.lockIcon = isBehind && chapter.learnSequence === 1
      isBehind ||= section.required === 1 && !isDone(section)
    }
  }
}
