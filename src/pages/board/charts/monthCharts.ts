/*
 * Builds charts over months or days from lists of a time and a total. `timesOf` gives the
 * categories from one list, `totalsOf` the values of each. Values meet categories by position
 * only, so the lists of one chart must cover the same times in the same order.
 */
import type { Figures, TimedTotal } from '@/api/boardFigures'
import { bar, dashAxisChart, line, lowerCorners, upperCorners } from './dashAxisChart'
import { gradient } from '@/components/chart/gradient'
import { smallText, type Chart } from './parts'

/** What has happened in each month, or on each day. */

const timesOf = (rows: TimedTotal<unknown>[]): string[] => rows.map(({ time }) => time)
const totalsOf = <Total>(rows: TimedTotal<Total>[]): Total[] => rows.map(({ total }) => total)

export function courseJoin({ studyMember, personTimes }: Figures['CourseJoin']): Chart {
  return dashAxisChart({
    categories: timesOf(studyMember),
    left: { minInterval: 1 },
    series: [
      {
        ...line('学习人数', '#0CD1E4', totalsOf(studyMember)),
        areaStyle: { color: gradient('rgba(12, 209, 228, 1)', 'rgba(12, 209, 228, 0.2)') },
      },
      {
        ...line('学习人次', '#34CE98', totalsOf(personTimes)),
        areaStyle: { color: gradient('#66E3A1', 'rgba(51, 205, 152, 0.1)') },
      },
    ],
  })
}

export function monthlyClass({ graduatePersonTimes, trainPersonTimes }: Figures['MonthlyClass']): Chart {
  // The bars are piled, so the height is the sum: 30 graduations and 50 trainings reach 80. The
  // first series lies at the bottom and therefore gets the lower corners.
  return dashAxisChart({
    categories: timesOf(trainPersonTimes),
    left: { minInterval: 1 },
    series: [
      { ...bar('结业人次', '#0CD1E4', totalsOf(graduatePersonTimes), lowerCorners), stack: 'one' },
      { ...bar('培训人次', '#0A80E2', totalsOf(trainPersonTimes), upperCorners), stack: 'one' },
    ],
  })
}

export function monthlyExam({ examMember, examPassRate }: Figures['MonthlyExam']): Chart {
  // People are counted on the left axis, and the rate uses the right one through `yAxisIndex`.
  // `parseFloat` takes a rate as a number or as text with a percent sign: "85.5%" becomes 85.5.
  return dashAxisChart({
    categories: timesOf(examMember),
    left: { minInterval: 1 },
    right: { splitLine: { show: false }, axisLabel: { ...smallText, formatter: '{value}%' } },
    legend: { top: '6%' },
    series: [
      bar('考试人次', '#0A80E2', totalsOf(examMember)),
      {
        ...line(
          '通过率',
          '#24895B',
          totalsOf(examPassRate).map((rate) => parseFloat(String(rate))),
        ),
        yAxisIndex: 1,
      },
    ],
  })
}

/** How many broadcasts there were, and for how many minutes they went on. */
export function genseeing({ genseeNum, genseeTime }: Figures['Genseeing']): Chart {
  // Seconds become minutes with two decimals: 90 gives "1.50". Without `genseeTime` this stays
  // undefined, which later leaves out both the name of the right axis and the bars.
  const minutes = genseeTime && totalsOf(genseeTime).map((seconds) => (seconds / 60).toFixed(2))
  // Either list may be absent, so the times come from the first one that is there.
  const times = timesOf(genseeNum ?? genseeTime ?? [])
  return dashAxisChart({
    categories: times,
    // There is no thirteenth month.
    axisName: times.some((time) => Number(time) > 12) ? '日' : '月',
    grid: { top: '33%', right: '10%' },
    left: { name: genseeNum && '场数', minInterval: 1 },
    right: { name: minutes && '总时长 (分)', splitLine: { show: false } },
    series: [
      ...(genseeNum ? [line('场数', '#0CD1E4', totalsOf(genseeNum))] : []),
      ...(minutes ? [{ ...bar('总时长', '#46D9FF', minutes), yAxisIndex: 1 }] : []),
    ],
  })
}
