/*
 * Works out the figures on classes, broadcasts and exams for one board. What the demo really holds
 * is cut to the board's time and added to invented numbers from a wave, so that older spans aren't
 * empty. The series per span are computed first, and the answers returned at the end only sum or
 * combine them, which keeps totals and charts in agreement.
 */
import type { Figures, SentRankRow } from '@/api/boardFigures'
import type { Demo } from '../../index.ts'
import { minute } from '../../time.ts'
import { createClasses } from '../class/classes.ts'
import { createBroadcasts } from '../live/broadcasts.ts'
import type { Span } from './boards.ts'
import { percentOf, pointsOf, sumOf, type Counted } from './counted.ts'

/** Of a broadcast that nobody has kept, in seconds. */
const usualTime = 3000
const usualViewers = 146

/**
 * Classes, broadcasts and exams, by the key in the widget's address. The demo has only the latest of them: those before
 * come and go like waves.
 */
export function eventFigures({ board, spans }: Counted, { of }: Demo) {
  // A month gets twenty times the people of a day.
  const size = board.type === 'month' ? 20 : 1
  // Depends on the index alone, so a chart looks the same on each call, and stays between least
  // and most. wave(0, 4, 18) is 4 + 14 * (1 + sin 1) / 2, rounded to 17; on a monthly board that
  // makes 340 people.
  const wave = (index: number, least: number, most: number): number =>
    Math.round(least + ((most - least) * (1 + Math.sin(index * 1.7 + Math.cos(index * 0.9)))) / 2)
  const totalOf = (list: { total: number }[]): number => sumOf(list.map(({ total }) => total))

  // Leaves out what is still to come, even when the present span ends later than now.
  const begunIn = <Event extends { startTime: number }>(
    events: Event[],
    { from, to }: Pick<Span, 'from' | 'to'>,
  ) => events.filter(({ startTime }) => startTime >= from && startTime < Math.min(to, Date.now()))
  const whole = { from: spans[0]!.from, to: spans.at(-1)!.to }
  const classes = begunIn(of(createClasses), whole)
  const broadcasts = begunIn(of(createBroadcasts), whole)

  const trained = pointsOf(
    spans,
    (span, index) =>
      wave(index, 4, 18) * size + sumOf(begunIn(classes, span).map(({ joinNumber = 0 }) => joinNumber)),
  )
  // Between 60% and 87% of those trained, by the place in the chart: 17 trained at index 0 give 10
  // graduates.
  const graduated = trained.map(({ time, total }, index) => ({
    time,
    total: Math.round(total * (0.6 + (index % 10) * 0.03)),
  }))

  // Daily boards show only the demo's own broadcasts; monthly ones get one to six invented ones
  // more per month.
  const formerCount = (index: number): number => (board.type === 'month' ? wave(index, 1, 6) : 0)
  const genseeNum = pointsOf(spans, (span, index) => begunIn(broadcasts, span).length + formerCount(index))
  // In seconds: the planned minutes of real broadcasts are converted, and each invented one adds
  // usualTime.
  const genseeTime = pointsOf(spans, (span, index) => {
    const minutes = sumOf(begunIn(broadcasts, span).map(({ estimateDuration }) => estimateDuration))
    return (minutes * minute) / 1000 + formerCount(index) * usualTime
  })
  // Invented broadcasts must count here as well, since they are part of genseeNum.
  const viewers =
    sumOf(broadcasts.map(({ viewNumber = 0 }) => viewNumber)) +
    sumOf(spans.map((_, index) => formerCount(index))) * usualViewers

  const examined = pointsOf(spans, (_, index) => wave(index + 3, 6, 30) * size)
  // Another offset than for the number of examinees, so that the two curves don't rise and fall
  // together.
  const passRates = spans.map((_, index) => wave(index + 5, 68, 96))
  // Weighted by examinees, so a span with many of them moves the overall pass rate more than a
  // small one.
  const passed = sumOf(examined.map(({ total }, index) => (total * passRates[index]!) / 100))

  return {
    train: (): Figures['Class'] => ({
      graduatePersonTimes: totalOf(graduated),
      trainPersonTimes: totalOf(trained),
    }),
    trainCase: (): Figures['MonthlyClass'] => ({ graduatePersonTimes: graduated, trainPersonTimes: trained }),

    // With no broadcasts the average is 0, as the divisor falls back to 1.
    gensee: (): Figures['Gensee'] => ({
      genseeNum: totalOf(genseeNum),
      genseePersonTimes: viewers,
      averageTime: totalOf(genseeTime) / (totalOf(genseeNum) || 1),
    }),
    /** 1 how many, 2 how long, 3 both. */
    genseeCase: (type: number) => [genseeNum, genseeTime, { genseeNum, genseeTime }][type - 1],

    exam: (): Figures['Exam'] => ({
      examMember: totalOf(examined),
      examPassRate: percentOf(passed, totalOf(examined)),
    }),
    examCase: (): Figures['MonthlyExam'] => ({
      examMember: examined,
      examPassRate: pointsOf(spans, (_, index) => `${passRates[index]}%`),
    }),

    // Names only the demo's own events, as the invented ones have no title.
    fansActivity: (): SentRankRow[] =>
      [
        ...classes.map(({ className, joinNumber = 0 }) => ({ name: className, total: joinNumber })),
        ...broadcasts.map(({ subject, viewNumber = 0 }) => ({ name: subject, total: viewNumber })),
      ].sort((one, other) => other.total - one.total),
  }
}
