/*
 * Builds two column charts: completion by length of course, and forms of courseware. Both take the
 * bars and the category axis from `dashEchartColumn`, then lay their own margins and value axis
 * over it, which is why the shared part is spread first. The largest figure decides both the scale
 * of a count axis and the room to its left.
 */
import type { BoardWidget } from '@/api/board'
import type { NamedFigure } from '@/api/boardFigures'
import {
  categoryName,
  columnTip,
  countAxis,
  percentAxis,
  smallText,
  thinAxis,
  zoomWindow,
  type Chart,
} from './parts'

/** How many have finished courses of each length. */
export function timeFrameRate(figures: NamedFigure[], { moniType }: BoardWidget): Chart {
  // The unit already stands at the axis, so "0-5分钟" becomes "0-5" and "60分钟以上" becomes "60+".
  const bars = figures.map(({ name, value }) => ({
    name: name.replace('分钟', '').replace('以上', '+'),
    value,
  }))
  // Percentages have a fixed scale and margin; counts take theirs from the largest bar.
  const isPercentage = moniType === 1
  return {
    ...dashEchartColumn(bars, '#0CD0E3', 4.5, '分钟'),
    grid: { top: 30, left: isPercentage ? 40 : leftFor(bars), right: 30, bottom: 26 },
    yAxis: { ...thinAxis, ...(isPercentage ? percentAxis : countAxis(mostOf(bars))) },
    tooltip: { ...columnTip, formatter: '{b}分钟课件完成百分比: {c}%' },
  }
}

export function coursewareForms(bars: NamedFigure[]): Chart {
  const areMany = bars.length > 8
  return {
    ...dashEchartColumn(bars, '#9BF396', Math.max(7, bars.length - 1)),
    grid: { top: 30, left: leftFor(bars), right: 0, bottom: areMany ? 44 : 26 },
    yAxis: { ...thinAxis, ...countAxis(mostOf(bars)) },
    ...(areMany && { dataZoom: zoomWindow(50) }),
  }
}

const mostOf = (bars: NamedFigure[]): number => Math.max(...bars.map(({ value }) => value))

/** Room for the longest figure at the axis. */
const leftFor = (bars: NamedFigure[]): number => 30 + 6 * (String(mostOf(bars)).length - 2)

/** `lastSlot`: with few bars, they stand at the left, as wide apart as many. */
function dashEchartColumn(bars: NamedFigure[], lineColor: string, lastSlot: number, metering = ''): Chart {
  // Has neither `grid` nor `yAxis`: whoever calls this must add both.
  return {
    tooltip: columnTip,
    xAxis: {
      type: 'category',
      data: bars.map(({ name }) => name),
      max: lastSlot,
      name: metering,
      nameGap: -8,
      ...categoryName,
      axisTick: { show: false },
      // A long name goes on in the next line.
      axisLabel: { ...smallText, interval: 0, width: 36, overflow: 'break' },
    },
    series: {
      type: 'bar',
      barWidth: 10,
      data: bars.map(({ value }) => value),
      itemStyle: { color: lineColor, borderRadius: 3 },
    },
  }
}
