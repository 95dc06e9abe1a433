/*
 * Builds two line charts over a light area: learning by day or month, and completion of courses by
 * day. Each exported function gives its points and colours to `dashEchartLine`, then adds the
 * value axis that suits its figures, counts or percentages. The shared part leaves that axis out,
 * so a new chart must bring its own.
 */
import type { NamedFigure, TimedTotal } from '@/api/boardFigures'
import { gradient } from '@/components/chart/gradient'
import {
  categoryName,
  columnTip,
  countAxis,
  firstPart,
  marked,
  percentAxis,
  smallText,
  thinAxis,
  zoomWindow,
  type Chart,
} from './parts'

/** One line over a light area. */
type Line = {
  points: NamedFigure[]
  /** What its categories are: "日", "月". */
  metering: string
  /**
   * Distance between the axis and the name at its end.
   */
  nameGap: number
  lineColor: string
  /**
   * `gradient` gets `areaColorEnd` first and this one second. Both charts make this one fully
   * transparent.
   */
  areaColorStart: string
  areaColorEnd: string
}

export function monthlyLearning(figures: TimedTotal[]): Chart {
  // Dates such as "20240305" are days, and only those are told.
  const areDays = figures[0]?.time.length === 8
  // "20240305" is cut to "05", and going through a number drops the zero: "5". The first figure
  // decides for all, so days and months must not be mixed; an empty list counts as months.
  const points = figures.map(({ time, total }) => ({
    name: areDays ? String(Number(time.slice(6))) : time,
    value: total,
  }))
  return {
    ...dashEchartLine({
      points,
      metering: areDays ? '日' : '月',
      nameGap: 20,
      lineColor: '#BCED7A',
      areaColorStart: 'rgba(110, 255, 0, 0)',
      areaColorEnd: 'rgba(189, 236, 123, 0.2)',
    }),
    yAxis: { ...thinAxis, ...countAxis(Math.max(...points.map(({ value }) => value))) },
  }
}

/**
 * The names are used as they come, so they must already be days: the tooltip puts "日" behind them.
 */
export function courseComplete(points: NamedFigure[]): Chart {
  return {
    ...dashEchartLine({
      points,
      metering: '日',
      nameGap: 7,
      lineColor: '#0CD0E3',
      areaColorStart: 'rgba(0, 234, 255, 0)',
      areaColorEnd: 'rgba(33, 248, 255, 0.2)',
    }),
    yAxis: { ...thinAxis, ...percentAxis },
    tooltip: { ...columnTip, formatter: '{b}日: {c}%' },
  }
}

/**
 * `look` gathers what is left of the line: the axis name, its gap and the two area colours.
 */
function dashEchartLine({ points, lineColor, ...look }: Line): Chart {
  return {
    grid: { top: 32, left: 38, bottom: 26, right: 30 },
    tooltip: columnTip,
    dataZoom: zoomWindow(firstPart(45, 5, points.length)),
    xAxis: {
      type: 'category',
      data: points.map(({ name }) => name),
      boundaryGap: false,
      name: look.metering,
      nameGap: look.nameGap,
      ...categoryName,
      axisTick: { show: false },
      axisLabel: { ...smallText, interval: 0, hideOverlap: true },
    },
    series: {
      type: 'line',
      ...marked(points.length),
      data: points.map(({ value }) => value),
      itemStyle: { color: lineColor },
      areaStyle: { color: gradient(look.areaColorEnd, look.areaColorStart) },
    },
  }
}
