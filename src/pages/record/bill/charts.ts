/*
 * Turns study figures into chart options for the yearly bill. Each chart takes its colours from
 * the skin through `colorsOf`, and the month and hour charts share `hoursAxis`, which keeps a
 * scale when there are no hours. The functions only build and return options; the two palettes are
 * shared between calls and must not be changed by them.
 */
import type { HoursOfDay } from '@/api/record/bill'
import { gradient } from '@/components/chart/gradient'
import type { ChartOption } from '@/components/chart/library'
import { figure, fromOneToMidnight } from './figures'

/** The year in three charts, each in the dark skin (`skinNum` true) and in the light one. */

const cyan = (opacity: number): string => `rgba(0,255,255,${opacity})`
const blue = (opacity: number): string => `rgba(20,162,224,${opacity})`
const white = (opacity: number): string => `rgba(255,255,255,${opacity})`

const darkColors = {
  text: '#fff',
  radarValue: '#fff',
  radarName: '#00ffff',
  radarLine: cyan(0.5),
  radarAxis: cyan(0.24),
  radarAreas: [cyan(0.15)],
  radarFill: [cyan(1), cyan(0)],
  bars: [cyan(1), cyan(0.5), cyan(0)],
  pc: '#00ffff',
  pcFill: [cyan(1), cyan(0)],
  // The light skin's violet can't be read by night.
  app: '#b48cff',
  appFill: ['rgba(150,84,255,1)', 'rgba(106,3,235,0)'],
  grid: white(0.2),
  axis: white(0.6),
}
/**
 * The type makes the compiler ask for the same keys as in the dark skin, so a new colour has to be
 * added to both. The lists may differ in length: `radarAreas` has four colours here and one there.
 */
const lightColors: typeof darkColors = {
  text: '#999',
  radarValue: '#14a2e0',
  radarName: '#14a2e0',
  radarLine: blue(0.18),
  radarAxis: blue(1),
  radarAreas: [blue(0.1), blue(0.3), blue(0.5), blue(0.7)],
  radarFill: ['rgba(254,213,5,1)', 'rgba(254,210,3,0)'],
  bars: [blue(1), blue(0.5), blue(0.2)],
  pc: '#14a2e0',
  pcFill: [cyan(1), cyan(0)],
  app: '#6a03eb',
  // Not the whole way down: the computer's hours stand behind.
  appFill: ['rgba(124,0,255,1)', 'rgba(124,0,255,0)'],
  grid: '#e6e6e6',
  axis: '#e6e6e6',
}
const colorsOf = (skinNum: boolean): typeof darkColors => (skinNum ? darkColors : lightColors)

/**
 * The order is that of the scores, which are matched by position: `考试` is at index 2 and reads
 * `scores[2]`. The names also serve to find that position, so no two may be the same.
 */
export const radarNames = ['课程', '专题', '考试', '社交', '培训']

export function radarChart(scores: number[], skinNum: boolean): ChartOption {
  const colors = colorsOf(skinNum)
  // One or two scores span no area: their lines must be seen by themselves.
  const isThin = scores.filter((score) => score > 0).length < 3
  // `reverse` works in place, so the list is copied first; otherwise each call would turn the
  // shared palette round. The line's gradient runs against that of the area.
  const line = isThin ? colors.radarFill[0] : gradient(...[...colors.radarFill].reverse())
  return {
    radar: {
      shape: 'circle',
      // Of a ring as wide as its place, by night; a card is as low as it can be.
      radius: skinNum ? '60%' : '64%',
      center: ['50%', skinNum ? '50%' : '54%'],
      axisNameGap: 10,
      indicator: radarNames.map((name) => ({ name, max: 100 })),
      axisName: {
        formatter: (name = '') => {
          const score = scores[radarNames.indexOf(name)]
          // The test is for undefined, so a score of 0 is still written above its name. Only a
          // name without a score stands alone. `value` and `name` before the bars pick the styles
          // under `rich`.
          return score === undefined ? `{name|${name}}` : `{value|${figure(score)}}\n{name|${name}}`
        },
        rich: {
          value: { color: colors.radarValue, fontSize: 18, fontWeight: 'bold', align: 'center' },
          name: { color: colors.radarName, fontSize: 12.6, lineHeight: 15, align: 'center' },
        },
      },
      splitLine: { lineStyle: { color: colors.radarLine } },
      splitArea: { areaStyle: { color: colors.radarAreas } },
      axisLine: { lineStyle: { color: colors.radarAxis, type: 'dashed' } },
    },
    series: {
      type: 'radar',
      data: scores.length ? [{ value: scores }] : [],
      symbol: 'none',
      areaStyle: { opacity: 1, color: gradient(...colors.radarFill) as never },
      lineStyle: { width: isThin ? 3 : 0.5, color: line as never },
    },
  }
}

/**
 * Expects the hours from January on, to fit the labels `01` to `12`. With `[0, 3, 5, 5]` the best
 * is 5, and both months that reach it get a label.
 */
export function monthChart(studyMonth: number[], skinNum: boolean): ChartOption {
  const { text, bars } = colorsOf(skinNum)
  // The leading 0 covers an empty list, for which `Math.max` alone would give minus infinity. A
  // best of 0 makes `hoursAxis` run from 0 to 1.
  const best = Math.max(0, ...studyMonth)
  return {
    grid: { top: '12%', bottom: '20%', right: '8%', left: '13%' },
    xAxis: {
      data: Array.from({ length: 12 }, (_, month) => String(month + 1).padStart(2, '0')),
      name: '月',
      nameGap: 6,
      nameTextStyle: { color: text, fontSize: 10 },
      axisTick: { show: false },
      axisLine: { show: false },
      axisLabel: { color: text, fontSize: 10, interval: 0 },
    },
    yAxis: {
      ...hoursAxis(best),
      axisLine: { show: false },
      axisLabel: { color: text, fontSize: 10, formatter: '{value}h' },
    },
    series: {
      type: 'bar',
      // The best month says how much it was.
      data: studyMonth.map((value) => ({
        value,
        label: { show: value > 0 && value === best, formatter: `${figure(value)}h` },
      })),
      label: { position: 'top', distance: 4, color: text, fontSize: 11, fontWeight: 'bold' },
      barMaxWidth: 8,
      itemStyle: { borderRadius: 8, color: gradient(...bars) as never },
      animationDuration: 1400,
      animationEasing: 'linear',
    },
  }
}

/**
 * Both lines share one scale, taken from the higher of the two peaks. The app's area comes second
 * in `series` and so is drawn over the computer's. The names `PC` and `APP` must be the same in
 * the legend and the series, as the legend finds its lines by name.
 */
export function hourChart({ pc, app }: HoursOfDay, skinNum: boolean): ChartOption {
  const colors = colorsOf(skinNum)
  // `fromOneToMidnight` moves the first hour to the end, so that `[5, 1, 2]` becomes `[1, 2, 5]`.
  // The axis labels run from `01:00` to `24:00` to match; changing only one of the two would shift
  // the curve by an hour.
  const area = (name: string, hours: number[], line: string, fill: string[], duration: number) => ({
    type: 'line' as const,
    name,
    data: fromOneToMidnight(hours),
    symbol: 'none',
    lineStyle: { width: 1, color: line },
    areaStyle: { color: gradient(...fill) as never },
    // In the legend, a line has no other colour.
    itemStyle: { color: line, borderColor: line },
    animationDuration: duration,
    animationEasing: 'linear' as const,
  })
  const axisLine = { show: true, lineStyle: { width: 0.5, color: colors.axis } }
  return {
    legend: {
      top: 0,
      right: skinNum ? 0 : 15,
      orient: skinNum ? 'vertical' : 'horizontal',
      itemGap: skinNum ? 5 : 30,
      itemWidth: 18,
      itemStyle: { borderWidth: 2 },
      selectedMode: false,
      data: [
        { name: 'PC', icon: 'line', textStyle: { color: colors.pc } },
        { name: 'APP', icon: 'line', textStyle: { color: colors.app } },
      ],
      textStyle: { fontSize: 12, fontWeight: 'bold' },
    },
    grid: {
      top: 36,
      left: '5%',
      right: '5%',
      bottom: '10%',
      outerBoundsMode: 'same',
      outerBoundsContain: 'axisLabel',
    },
    xAxis: {
      data: Array.from({ length: 24 }, (_, hour) => `${String(hour + 1).padStart(2, '0')}:00`),
      boundaryGap: false,
      axisTick: { show: false },
      axisLine,
      axisLabel: { color: colors.text, fontSize: 10, interval: 2 },
      splitLine: { show: true, lineStyle: { width: 0.5, color: colors.grid } },
    },
    yAxis: {
      ...hoursAxis(Math.max(0, ...pc, ...app)),
      axisLine,
      axisLabel: { color: colors.text, fontSize: 10, formatter: '{value}h' },
    },
    series: [
      area('PC', pc, colors.pc, colors.pcFill, 1400),
      area('APP', app, colors.app, colors.appFill, 1000),
    ],
  }
}

/** Without any study, the axis has its hours all the same. */
const hoursAxis = (most: number) => ({
  type: 'value' as const,
  splitNumber: 2,
  splitLine: { show: false },
  axisTick: { show: false },
  ...(!most && { min: 0, max: 1 }),
})
