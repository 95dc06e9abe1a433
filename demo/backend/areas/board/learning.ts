/*
 * Turns the studies counted for a board into the figures of its learning widgets. The studies are
 * grouped once by course and once by length, and the answers, keyed by the last name in the
 * address, read from these groups or cut the studies by span. Since the studies are already
 * limited to the board's members and time, nothing here checks either again. All answers are
 * functions, so only the one asked for is computed.
 */
import type { Figures, SentFigure, SentRankRow } from '@/api/boardFigures'
import { sectionTypes } from '@/api/sectionTypes'
import type { Company } from '../../company.ts'
import {
  grouped,
  peopleOf,
  percentOf,
  pointsOf,
  secondsOf,
  shortDate,
  within,
  type Counted,
} from './counted.ts'
import type { Study } from './firmYear.ts'

/**
 * The names are sent as labels; each stands for one section type.
 */
const forms: Record<string, number> = {
  视频: sectionTypes.mp4,
  文档: sectionTypes.pdf,
  音频: sectionTypes.mp3,
  图片: sectionTypes.image,
  电子书: sectionTypes.epub,
  链接: sectionTypes.url,
  课件包: sectionTypes.scorm,
  作业: sectionTypes.task,
  考试: sectionTypes.exam,
  调研: sectionTypes.survey,
}

/** Minutes of study. */
const lengths: [name: string, least: number, most: number][] = [
  ['0-5分钟', 0, 5],
  ['5-10分钟', 5, 10],
  ['10-20分钟', 10, 20],
  ['20-30分钟', 20, 30],
  ['30分钟以上', 30, Infinity],
]

const isFinished = (study: Study): boolean => study.isFinished
/**
 * "0%" where nobody has studied.
 */
const finishedPart = (studies: Study[]): string =>
  percentOf(studies.filter(isFinished).length, studies.length)

/** What is learned, and how it is liked; by the key in the widget's address. */
export function learningFigures({ board, spans, studies }: Counted, { topicTypes, organizations }: Company) {
  // The most studied course comes first. Each entry has the fields of its group's first study, of
  // which course is the one used, and all studies of the group as own. A group is never empty, so
  // the first one exists.
  const courses = grouped(studies, ({ course }) => course.id).map(([, own]) => ({ ...own[0]!, own }))
  // For each course the types of its sections in all chapters, with repeats.
  const formsOf = courses.map(({ course }) =>
    course.courseChapters.flatMap(({ courseChapterSections }) =>
      courseChapterSections.map(({ sectionType }) => sectionType),
    ),
  )
  // The lower limit belongs to the group, the upper one to the next: exactly 300 seconds count as
  // 5 to 10 minutes.
  const byLength = lengths.map(([name, least, most]) => ({
    name,
    own: studies.filter(({ seconds }) => seconds >= least * 60 && seconds < most * 60),
  }))

  return {
    dashTextLearn: (): Figures['LearningCount'] => ({ total: studies.length }),
    dashTextCoursse: (): Figures['CourseGross'] => ({ total: courses.length }),
    dashHot: (): Figures['HotTopics'] => {
      const topics = topicTypes.flatMap((type) => type.topics)
      // A study adds heat to each topic of its course, so the sum over the topics can exceed the
      // number of studies.
      const heatOf = (id: string): number =>
        studies.filter(({ course }) => course.topicIds.includes(id)).length
      // The heat only decides the order and isn't sent.
      return topics
        .map(({ id, name }) => ({ name, heat: heatOf(id) }))
        .sort((one, other) => other.heat - one.heat)
        .map(({ name }) => ({ name }))
    },
    course: (): Figures['Course'] => ({ studyMember: peopleOf(studies), personTimes: studies.length }),

    // The overall average is per person, those in the table are per study. Two people with 600
    // seconds in four studies average 300 overall, while a course with those four studies shows
    // 150.
    courseStudyData: (): Figures['CourseLearning'] => ({
      studyMember: peopleOf(studies),
      personTimes: studies.length,
      studyTime: secondsOf(studies),
      averageStudyTime: secondsOf(studies) / (peopleOf(studies) || 1),
      table: courses.slice(0, 30).map(({ course, own }) => ({
        name: course.name,
        studyTime: secondsOf(own),
        averageStudyTime: secondsOf(own) / own.length,
        personTimes: own.length,
      })),
    }),

    // People are distinct within each span only. Somebody who studies in three spans counts in
    // each, so the points can add up to more than studyMember.
    courseJoinCase: (): Figures['CourseJoin'] => ({
      studyMember: pointsOf(spans, (span) => peopleOf(within(studies, span))),
      personTimes: pointsOf(spans, (span) => within(studies, span).length),
    }),

    /** 1 how often, 2 by how many. */
    dashLineLearn: (type: number): Figures['MonthlyLearning'] =>
      spans.map((span) => {
        const own = within(studies, span)
        // A day is sent as "20261224", a month as "2026-12".
        const time = board.type === 'day' ? span.date.replaceAll('-', '') : span.date
        return { time, total: type === 1 ? own.length : peopleOf(own) }
      }),

    // The number drops a leading zero: "08" becomes the key 8. Each span has an object of its own,
    // so a day number that occurs twice in thirty days, as around February, loses nothing.
    dashColumnCourse: () =>
      spans.map((span): SentFigure => ({ [Number(shortDate(span))]: finishedPart(within(studies, span)) })),
    dashLineCourse: () => byLength.map(({ name, own }): SentFigure => ({ [name]: finishedPart(own) })),
    dashCourseTime: () => byLength.map(({ name, own }): SentFigure => ({ [name]: own.length })),
    dashCourseSatisfaction: () =>
      Object.entries(forms).map(([name, form]): SentFigure => {
        // Counts courses, not sections: three videos in one course add 1, and a course with a
        // video and a document adds 1 to both.
        return { [name]: formsOf.filter((types) => types.some((type) => type === form)).length }
      }),
    dashColumnLearn: () =>
      [1, 2, 3, 4, 5].map((stars): SentFigure => {
        // Scores go up to 100 and twenty points make a star, rounded up: 80 gives 4 and 81 gives
        // 5. A course without a score counts as 80; a score of 0 falls into no group.
        const liked = courses.filter(({ course }) => Math.ceil((course.avgScore ?? 80) / 20) === stars)
        return { [`${stars}星`]: liked.length }
      }),
    // The rate is needed as a number here, so "33.3%" is read back as 33.3.
    dashMatrix: (): Figures['CourseQuality'] =>
      courses.map(({ course, own }) => ({
        name: course.name,
        studyPersonTimeCount: own.length,
        studyCompleteRate: parseFloat(finishedPart(own)),
        releaseTime: course.shelveTime ?? Date.now(),
      })),

    /** The larger part of the courses comes from a few. */
    dashRank: (): SentRankRow[] =>
      grouped([...courses.keys()], (index) => organizations[Math.ceil(Math.sqrt(2 * index + 1))]!.name).map(
        ([orgName, own]) => ({ orgName, total: own.length }),
      ),
    /** 1 how often, 2 by how many. */
    fansCourse: (type: number): SentRankRow[] =>
      courses
        .map(({ course, own }) => ({ name: course.name, total: type === 1 ? own.length : peopleOf(own) }))
        .sort((one, other) => other.total - one.total),

    // These three are fixed shares of the studies, as nothing records such deeds here: 1000
    // studies give 310, 220 and 70.
    shareDownload: () => ({ total: Math.round(studies.length * 0.31) }),
    shareCollection: () => ({ total: Math.round(studies.length * 0.22) }),
    shareShare: () => ({ total: Math.round(studies.length * 0.07) }),
  }
}
