/*
 * Draws one filled line for each terminal it is given, over the rows of `loginTimeBucket`. An
 * entry of `terminals` names the field to read from a row, the name of the series and the two ends
 * of its gradient. The caller picks the entries; with none, the axes stay without lines.
 */
import type { Figures } from '@/api/boardFigures'
import { gradient } from '@/components/chart/gradient'
import { columnTip, ink, lines, marked, smallText, zoomWindow, type Chart } from './parts'

/** Where people sign in, by the numbers that boards are set up with. */
export const terminals = {
  1: { key: 'pcVisitors', label: 'PC登录总人次', line: 'PC登录人次', color: '#05ECFF', end: '#0D131B' },
  2: { key: 'appVisitors', label: 'APP登录总人次', line: 'APP登录人次', color: '#638EFF', end: '#0D131B' },
  3: {
    key: 'h5Visitors',
    label: 'H5登录总人次',
    line: 'H5登录人次',
    color: '#F1B27F',
    end: 'rgba(241, 178, 127, 0)',
  },
} as const
/**
 * Because the table is `as const`, `key` is one of three literal names, and reading it from a row
 * is checked by the compiler.
 */
export type Terminal = (typeof terminals)[keyof typeof terminals]

/** Sign-ins by the hour of the day. */
export function loginHours({ loginTimeBucket }: Figures['LoginTime'], shown: Terminal[]): Chart {
  return {
    grid: { top: '8%', left: '10%', right: '5%', bottom: 60 },
    dataZoom: zoomWindow(50, 30),
    xAxis: {
      type: 'category',
      data: loginTimeBucket.map(({ date }) => date),
      boundaryGap: false,
      axisTick: { show: false },
      axisLabel: { ...smallText, interval: 0 },
      axisLine: { lineStyle: { color: ink } },
    },
    yAxis: {
      type: 'value',
      minInterval: 1,
      axisTick: { show: false },
      axisLabel: smallText,
      splitLine: { lineStyle: { color: '#333' } },
    },
    tooltip: {
      ...columnTip,
      formatter: (touched) => {
        const points = [touched].flat()
        // The hour is taken before missing values are filtered out, so the heading stays even if
        // no line follows it.
        const hour = (points[0] as { name?: string } | undefined)?.name ?? ''
        // Only null and undefined are left out; a count of 0 is still told.
        const told = points.filter(({ value }) => value != null)
        return lines(`${hour}:00`, ...told.map(({ seriesName, value }) => `${seriesName}: ${value}`))
      },
    },
    series: shown.map(({ key, line, color, end }) => ({
      type: 'line',
      name: line,
      data: loginTimeBucket.map((hour) => hour[key]),
      ...marked(loginTimeBucket.length),
      lineStyle: { width: 1 },
      itemStyle: { color },
      areaStyle: { color: gradient(color, end) },
    })),
  }
}
