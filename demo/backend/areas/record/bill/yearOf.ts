/*
 * Works out what one member did in one year from the logs, deeds, remarks, points and broadcasts.
 * The year's logs come first: without one of the member's own there is no result, and the later
 * steps lean on that. Totals per day, person or topic go through `amounts`, and `days[0]` and the
 * topic list depend on its order, the largest first.
 */
import type { LearningTags, SentBill } from '@/api/record/bill'
import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { day, dayOf, dayStart, hour, timeOf } from '../../../time.ts'
import { createPosts } from '../../community/posts.ts'
import { createCourses } from '../../course/courses.ts'
import { createStudyRecords, type StudyLog } from '../../course/studyRecords.ts'
import { createBroadcasts, statusOf } from '../../live/broadcasts.ts'
import { createPurses } from '../../points/purses.ts'
import { createDeeds, isDone, type DeedKind } from '../deeds.ts'

type Year = SentBill & { firstDay: string }

/** What a member has done in that year; nothing for who hasn't studied in it. */
export function yearOf(member: DemoMember, year: string, demo: Demo): Year | undefined {
  const { of, company } = demo
  // The year is matched as the beginning of the day's text, so '2024' takes '2024-03-01'. A
  // missing time counts as 0, the start of the epoch.
  const isThen = (time = 0): boolean => dayOf(time).startsWith(year)
  const studies = of(createStudyRecords)
  const allLogs = studies.logs.filter(({ startedAt }) => isThen(startedAt))
  const logs = allLogs.filter(({ memberId }) => memberId === member.id)
  if (!logs.length) return undefined

  // A deed belongs to the year it was last touched in: one begun in December and last touched in
  // January counts for the new year only.
  const countOf = (kind: DeedKind, isWanted: (deed: { finishStatus: number }) => boolean): number =>
    of(createDeeds)
      .listOf(member, kind)
      .filter((deed) => isThen(deed.lastAt) && isWanted(deed)).length
  const begun = (kind: DeedKind): number => countOf(kind, () => true)
  const done = (kind: DeedKind): number => countOf(kind, (deed) => isDone(deed as never))

  const hours = sumOf(logs)
  // Only others with a log in that year are compared. With them at 2, 5 and 9 hours and the member
  // at 6, beatRate is 2 of 3, about 66.7.
  const ofOthers = amounts(allLogs, ({ memberId }) => memberId, hoursOf).filter(([id]) => id !== member.id)
  const beatRate = percentOf(ofOthers.filter(([, studied]) => studied < hours).length, ofOthers.length)
  const days = amounts(logs, dateOf, hoursOf)
  // `days` is sorted by hours, so the dates need a sort of their own: dates[0] has to be the first
  // day, and longestRun needs neighbours side by side.
  const dates = days.map(([date]) => date).sort()
  const examScore = percentOf(done('exam'), begun('exam'))
  const remarks = of(createPosts).remarks.filter(({ createTime }) => isThen(createTime))
  const speakers = amounts(remarks, ({ authorId }) => authorId)
  const said = speakers.find(([id]) => id === member.id)?.[1] ?? 0

  function labels(): LearningTags {
    // The longest day. It must exist, which holds because labels is called only with more than
    // five days.
    const [[bestDay, most]] = days as [[string, number]]
    const bestDays = amounts(allLogs, (log) => `${log.memberId} ${dateOf(log)}`, hoursOf)
    const tasks = done('exam') + done('homework') + done('survey')
    const pointsOf = (one: DemoMember): number => of(createPurses)(one).totalScore
    const poorer = company.members.filter((one) => pointsOf(one) < pointsOf(member))
    const over = of(createBroadcasts).filter(
      (broadcast) => isThen(broadcast.startTime) && statusOf(broadcast) === 3,
    )
    // knowAll stays 0 for who said nothing, as `said &&` stops before the ranking. integralValue
    // is the purse's total, not cut down to the year.
    return {
      weeklyStudyTime: hours / 52,
      neglectSleepMeals: beatRate,
      maxStudyDate: bestDay,
      maxStudyTime: most,
      singleDayBullying: rankOf(bestDays, most),
      straightAStudent: percentOf(logs.filter(({ isAtComputer }) => !isAtComputer).length, logs.length),
      equipmentType: 1,
      debrisManiac: percentOf(logs.filter((log) => hourOf(log) < 9 || hourOf(log) >= 18).length, logs.length),
      integralValue: pointsOf(member),
      fabulouslyRich: percentOf(poorer.length, company.members.length - 1),
      taskNum: tasks,
      fedexExpress: tasks,
      everyExamPass: examScore,
      answerTimes: said,
      knowAll: said && rankOf(speakers, said),
      liveBroadcastMustBe: percentOf(done('live'), over.length),
    }
  }

  // A log counts wholly for the hour it started in: one from 9:50 belongs to 9, however long it
  // ran. `!!` makes a missing flag count as not at the computer.
  const byHour = (wasAtComputer: boolean): number[] =>
    Array.from({ length: 24 }, (_, at) =>
      sumOf(logs.filter((log) => !!log.isAtComputer === wasAtComputer && hourOf(log) === at)),
    )
  const byMonth = Array.from({ length: 12 }, (_, at) =>
    sumOf(logs.filter((log) => Number(dateOf(log).slice(5, 7)) === at + 1)),
  )
  // Scores are capped: 30 finished courses give 60, 50 or more give 100. Dividing by days.length
  // and reading days[0] need at least one log, which the early return ensures.
  return {
    firstDay: dates[0]!,
    totaLearningTime: { studyTotalTime: hours, beatRate },
    learningRadar: {
      courseScore: Math.min(100, done('course') * 2),
      subjectScore: Math.min(100, begun('path') * 20),
      examScore,
      socialScore: Math.min(100, said * 10),
      trainScore: Math.min(100, (done('live') + begun('class')) * 15),
    },
    learningTrajectory: {
      courseTotal: begun('course'),
      courseDoneTotal: done('course'),
      avgStudyTime: hours / days.length,
      longestStudyTime: days[0]![1],
      continueStudyDay: longestRun(dates),
      studyMonthJson: JSON.stringify(byMonth),
    },
    interestPreference: JSON.stringify(topicsOf(logs, demo)),
    learningPeriod: { courseHourJSON: JSON.stringify({ pc: byHour(true), app: byHour(false) }) },
    // Who has just begun isn't known for anything yet.
    learningTags: days.length > 5 ? labels() : {},
  }
}

const hoursOf = ({ seconds }: StudyLog): number => seconds / 3600
const sumOf = (logs: StudyLog[]): number => logs.reduce((sum, log) => sum + hoursOf(log), 0)
const dateOf = ({ startedAt }: StudyLog): string => dayOf(startedAt)
const hourOf = ({ startedAt }: StudyLog): number => Math.floor((startedAt - dayStart(startedAt)) / hour)
/**
 * 0 for an empty whole, where the division would give NaN or Infinity.
 */
const percentOf = (part: number, whole: number): number => (whole ? (part / whole) * 100 : 0)

/** How much there is of each kind, the most first. */
function amounts<Item>(
  items: readonly Item[],
  kindOf: (item: Item) => string,
  amountOf: (item: Item) => number = () => 1,
): [kind: string, amount: number][] {
  const sums = new Map<string, number>()
  for (const item of items) sums.set(kindOf(item), (sums.get(kindOf(item)) ?? 0) + amountOf(item))
  return [...sums].sort(([, one], [, other]) => other - one)
}

/**
 * Counts only larger amounts, so ties share a rank: among 9, 7, 7 and 4, both sevens are second
 * and the four is fourth.
 */
const rankOf = (sorted: [string, number][], own: number): number =>
  1 + sorted.filter(([, amount]) => amount > own).length

/**
 * Needs distinct dates in ascending order, and at least one, since Math.max of nothing is
 * -Infinity. 03-01, 03-02 and 03-04 give the runs 1, 2 and 1, so the answer is 2.
 */
function longestRun(dates: string[]): number {
  let run = 0
  const follows = (date: string, at: number): boolean =>
    dates[at - 1] === dayOf(timeOf(`${date} 00:00`) - day)
  return Math.max(...dates.map((date, at) => (run = follows(date, at) ? run + 1 : 1)))
}

/** What the studied courses are about, the most frequent topic first. */
function topicsOf(logs: StudyLog[], { of, company }: Demo): string[] {
  const { courses, archive } = of(createCourses)
  const studies = of(createStudyRecords)
  const topics = new Map([...courses, ...archive].map(({ id, topicIds }) => [id, topicIds]))
  const names = new Map(company.topicTypes.flatMap(({ topics }) => topics).map(({ id, name }) => [id, name]))
  // One entry per log and topic, so a course studied in ten logs weighs ten times. Sections that
  // lead to no known course add nothing.
  const met = logs.flatMap(
    ({ sectionId }) => topics.get(studies.findSection(sectionId)?.courseId ?? '') ?? [],
  )
  return amounts(met, String).flatMap(([id]) => names.get(id) ?? [])
}
