import type { Figures, SentRankRow } from '@/api/boardFigures'
import type { Demo } from '../../index.ts'
import { createClasses } from '../class/classes.ts'
import { createExams } from '../exam/exams.ts'
import { createBroadcasts } from '../live/broadcasts.ts'
import { pointsOf, sumOf, type Counted } from './counted.ts'

/**
 * Classes, broadcasts and exams, by the key in the widget's address. The demo has only the latest of them: those before
 * come and go like waves.
 */
export function eventFigures({ board, spans }: Counted, { of }: Demo) {
  const size = board.type === 'month' ? 20 : 1
  const wave = (index: number, least: number, most: number): number =>
    Math.round(least + ((most - least) * (1 + Math.sin(index * 1.7 + Math.cos(index * 0.9)))) / 2)
  const points = <Value>(totalOf: (index: number) => Value) => pointsOf(spans, (_, index) => totalOf(index))
  const totalOf = (list: { total: number }[]): number => sumOf(list.map(({ total }) => total))

  const trained = points((index) => wave(index, 4, 18) * size)
  const graduated = points((index) => Math.round(trained[index]!.total * (0.6 + (index % 10) * 0.03)))
  const examined = points((index) => wave(index + 3, 6, 30) * size)
  const broadcasts = of(createBroadcasts)
  const genseeNum = pointsOf(spans, ({ from, to }, index) => {
    const own = broadcasts.filter(({ startTime }) => startTime >= from && startTime < to)
    return own.length + (board.type === 'month' ? wave(index, 1, 6) : 0)
  })

  return {
    train: (): Figures['Class'] => ({
      graduatePersonTimes: totalOf(graduated),
      trainPersonTimes: totalOf(trained),
    }),
    trainCase: (): Figures['MonthlyClass'] => ({ graduatePersonTimes: graduated, trainPersonTimes: trained }),

    gensee: (): Figures['Gensee'] => ({
      genseeNum: totalOf(genseeNum),
      genseePersonTimes: totalOf(genseeNum) * 146,
      averageTime: 3010,
    }),
    /** 1 how many, 2 how long, 3 both. */
    genseeCase: (type: number) => {
      const genseeTime = genseeNum.map(({ time, total }, index) => ({
        time,
        total: total * (2400 + index * 90),
      }))
      return [genseeNum, genseeTime, { genseeNum, genseeTime }][type - 1]
    },

    exam: (): Figures['Exam'] => ({
      examMember: totalOf(examined) + of(createExams).length,
      examPassRate: '86.4%',
    }),
    examCase: (): Figures['MonthlyExam'] => ({
      examMember: examined,
      examPassRate: points((index) => `${wave(index + 5, 68, 96)}%`),
    }),

    fansActivity: (): SentRankRow[] =>
      [
        ...of(createClasses).map(({ className, joinNumber = 0 }) => ({ name: className, total: joinNumber })),
        ...broadcasts.map(({ subject, viewNumber = 0 }) => ({ name: subject, total: viewNumber })),
      ].sort((one, other) => other.total - one.total),
  }
}
