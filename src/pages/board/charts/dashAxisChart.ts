import { chosenOf, type BoardWidget } from '@/api/board'
import type { Figures, TimedTotal } from '@/api/boardFigures'
import { categoryName, columnTip, gradient, ink, lines, marked, smallText, type Chart } from './parts'

/** Lines and bars over the same months or days, on one or two value axes. */
type Series = Extract<Chart['series'], unknown[]>[number] & { type: 'line' | 'bar' }
type Axis = {
  name?: string
  minInterval?: number
  axisLabel?: typeof smallText & { formatter?: string }
  splitLine?: { show: boolean }
}
type AxisChart = {
  categories: string[]
  /** What the categories are. */
  axisName?: string
  series: Series[]
  left?: Axis
  right?: Axis
  /** Where it isn't the usual one. */
  grid?: Chart['grid']
  legend?: Chart['legend']
  tip?: Chart['tooltip']
}

function dashAxisChart({ categories, axisName, series, left, right, grid, legend, tip }: AxisChart): Chart {
  const valueAxis = {
    type: 'value' as const,
    axisTick: { show: false },
    axisLine: { show: false },
    axisLabel: smallText,
    nameTextStyle: { color: ink },
    splitLine: { lineStyle: { color: '#333' } },
    ...left,
  }
  return {
    grid: { top: '20%', left: '10%', right: '7%', bottom: 26, ...grid },
    legend: {
      right: '5%',
      top: '3%',
      itemWidth: 10,
      itemHeight: 10,
      textStyle: { color: '#FFF' },
      data: series.map(({ name, type }) => ({
        name: String(name),
        icon: type === 'line' ? lineMark : 'rect',
      })),
      ...legend,
    },
    tooltip: { ...columnTip, ...tip },
    xAxis: {
      type: 'category',
      data: categories,
      name: axisName,
      nameGap: 7,
      ...categoryName,
      // Bars need room beside the first and the last one, lines begin at the axis.
      boundaryGap: series.some(({ type }) => type === 'bar'),
      axisTick: { show: false },
      axisLabel: { ...smallText, interval: categories.length > 8 ? 'auto' : 0 },
    },
    yAxis: [valueAxis, { ...valueAxis, ...right }],
    series,
  }
}

export const lineMark = 'path://M0 4h10v2H0z'

const line = (name: string, color: string, data: (number | string)[]) => ({
  type: 'line' as const,
  name,
  data,
  ...marked(data.length),
  lineStyle: { width: 1 },
  itemStyle: { color },
})

const bar = (
  name: string,
  color: string,
  data: (number | string)[],
  borderRadius: number | number[] = 2,
) => ({
  type: 'bar' as const,
  name,
  data,
  barMaxWidth: 10,
  itemStyle: { color, borderRadius },
})
const upperCorners = [2, 2, 0, 0]
const lowerCorners = [0, 0, 2, 2]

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
  const minutes = genseeTime && totalsOf(genseeTime).map((seconds) => (seconds / 60).toFixed(2))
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

/** A tip that begins with the day or the month. */
function datedTip(unit: string): Chart['tooltip'] {
  return {
    formatter: (touched) => {
      const points = [touched].flat()
      const date = (points[0] as { name?: string } | undefined)?.name ?? ''
      return lines(
        date.replace(/^0/, '') + unit,
        ...points.map(({ seriesName, value }) => `${seriesName}: ${value}`),
      )
    },
  }
}

const unitOf = ({ type }: { type: 'day' | 'month' }): string => (type === 'day' ? '日' : '月')

export function monthlySumLogin(figures: Figures['MonthlySumLogin'], { extraParam }: BoardWidget): Chart {
  const { data } = figures
  const all = {
    1: line(
      '人数',
      '#44B0F8',
      data.map((row) => row.totalMemberNum),
    ),
    2: line(
      '人次',
      '#F88D32',
      data.map((row) => row.totalVisitors),
    ),
    3: line(
      'PC登录人次',
      '#05FFFF',
      data.map((row) => row.pcVisitors),
    ),
    4: line(
      'APP登录人次',
      '#638EFF',
      data.map((row) => row.appVisitors),
    ),
    5: line(
      'H5登录人次',
      '#F1B27F',
      data.map((row) => row.h5Visitors),
    ),
  }
  return dashAxisChart({
    categories: data.map(({ date }) => date),
    axisName: unitOf(figures),
    left: { minInterval: 1 },
    tip: datedTip(unitOf(figures)),
    series: chosenOf(extraParam.statIndex, [1]).flatMap((index) => all[index as keyof typeof all] ?? []),
  })
}

export function loginFrequency(figures: Figures['LoginFrequency']): Chart {
  const { data } = figures
  const part = (
    name: string,
    color: string,
    key: keyof (typeof data)[number],
    corners: number | number[] = 0,
  ) => ({
    ...bar(
      name,
      color,
      data.map((row) => row[key]),
      corners,
    ),
    stack: 'one',
  })
  return dashAxisChart({
    categories: data.map(({ date }) => date),
    axisName: unitOf(figures),
    left: { minInterval: 1 },
    tip: datedTip(unitOf(figures)),
    series: [
      part('1次', '#46D9FF', 'part1MemberNum', lowerCorners),
      part('2-3次', '#D3F6FF', 'part2MemberNum'),
      part('4-10次', '#0A80E2', 'part3MemberNum'),
      part('10次以上', '#3CFF9C', 'part4MemberNum', upperCorners),
    ],
  })
}

/** How people sign in, in percent. */
export function loginWay(figures: Figures['LoginWay'], { extraParam }: BoardWidget): Chart {
  const ways: Record<number, [string, number | undefined]> = {
    1: ['账号', figures.accountVisitors],
    2: ['手机', figures.mobileVisitors],
    3: ['邮箱', figures.emailVisitors],
    5: ['手机扫码', figures.qrcodeVisitors],
    6: ['人脸识别', figures.faceVisitors],
    7: ['其他', figures.otherVisitors],
  }
  const total = Object.values(figures).reduce((sum, count) => sum + (Number(count) || 0), 0)
  const percentOf = (count = 0): string | number =>
    count && total ? (Math.trunc((count * 10_000) / total) / 100).toFixed(2) : 0
  const chosen = chosenOf(extraParam.loginType, [1, 2, 3, 5, 6, 7]).flatMap((way) =>
    ways[way] ? [ways[way]] : [],
  )
  return dashAxisChart({
    categories: chosen.map(([name]) => name),
    grid: { top: '10%' },
    left: { axisLabel: { ...smallText, formatter: '{value}%' } },
    tip: { formatter: '{b}: {c}%' },
    series: [
      {
        ...bar(
          '',
          '#9BF396',
          chosen.map(([, count]) => percentOf(count)),
        ),
        barMaxWidth: 13,
        label: {
          show: true,
          position: 'top',
          color: '#FFF',
          fontSize: 10,
          formatter: ({ value }) => (value ? `${value as string}%` : '0'),
        },
      },
    ],
  })
}
