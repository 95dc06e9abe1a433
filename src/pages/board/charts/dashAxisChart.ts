import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts'
import { categoryName, columnTip, ink, marked, smallText, type Chart } from './parts'

type Line = LineSeriesOption & { type: 'line' }
type Bar = BarSeriesOption & { type: 'bar' }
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
  series: (Line | Bar)[]
  left?: Axis
  right?: Axis
  /** Where it isn't the usual one. */
  grid?: Chart['grid']
  legend?: Chart['legend']
  tip?: Chart['tooltip']
}

/** Lines and bars over the same months or days, on one or two value axes. */
export function dashAxisChart({
  categories,
  axisName,
  series,
  left,
  right,
  grid,
  legend,
  tip,
}: AxisChart): Chart {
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
    // Five names take two lines.
    grid: { top: series.length > 4 ? '26%' : '20%', left: '10%', right: '7%', bottom: 26, ...grid },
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

type Values = (number | string)[]

export const line = (name: string, color: string, data: Values): Line => ({
  type: 'line',
  name,
  data,
  ...marked(data.length),
  lineStyle: { width: 1 },
  itemStyle: { color },
})

export const bar = (name: string, color: string, data: Values, borderRadius: number | number[] = 2): Bar => ({
  type: 'bar',
  name,
  data,
  barMaxWidth: 10,
  itemStyle: { color, borderRadius },
})

/** Of bars that stand on each other. */
export const upperCorners = [2, 2, 0, 0]
export const lowerCorners = [0, 0, 2, 2]
