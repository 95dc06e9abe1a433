/*
 * Shows the hours of each course as two bars on the left axis and its visits as a line on the
 * right one. Seconds pass through `hoursOf` first, and the bars, the tip and the top of the axis
 * all use the resulting texts. Only a part of a long table is in view at first, with names cut
 * short on the axis and told in full by the tip.
 */
import type { Figures } from '@/api/boardFigures'
import { lineMark } from '../charts/dashAxisChart'
import { broken, columnTip, firstPart, ink, lines, zoomWindow, type Chart } from '../charts/parts'

/** Hours with two decimals: "1.50". */
export const hoursOf = (seconds: number | undefined): string =>
  Number(seconds) ? (Number(seconds) / 3600).toFixed(2) : '0'

/** The next multiple of ten. */
const topOf = (values: (number | string)[]): number => Math.ceil(Math.max(1, ...values.map(Number)) / 10) * 10

const small = { color: ink, fontSize: 8 }

/** How long and how often each course is learned. */
export function courseChart(table: Figures['CourseLearning']['table']): Chart {
  // These are texts, so the tip keeps "1.50" for 5400 seconds instead of 1.5. `topOf` turns them
  // back into numbers.
  const hours = table.map(({ studyTime }) => hoursOf(studyTime))
  const hoursEach = table.map(({ averageStudyTime }) => hoursOf(averageStudyTime))
  const times = table.map(({ personTimes }) => personTimes)
  const axisTo = (max: number) => ({
    type: 'value' as const,
    min: 0,
    max,
    axisTick: { show: false },
    axisLabel: small,
    nameTextStyle: { color: ink },
  })
  const bar = (name: string, color: string, data: string[]) => ({
    type: 'bar' as const,
    name,
    data,
    barWidth: 13,
    itemStyle: { color, borderRadius: 3 },
  })

  // The window opens on 15 percent of the courses, but on at least four: of 40 courses it shows 15
  // percent, of 10 it shows 40 percent, and of two all.
  return {
    grid: { top: '25%', left: '10%', right: '10%', bottom: '13%' },
    legend: {
      top: '7%',
      itemWidth: 10,
      itemHeight: 10,
      textStyle: { color: '#FFF', fontSize: 12 },
      data: [
        { name: '学习时长', icon: 'rect' },
        { name: '人次学习时长', icon: 'rect' },
        { name: '学习人次', icon: lineMark },
      ],
    },
    dataZoom: zoomWindow(firstPart(15, 4, table.length), '4%'),
    tooltip: {
      ...columnTip,
      formatter: (touched) => {
        const points = [touched].flat()
        const { name = '' } = points[0] as { name?: string }
        return lines(broken(name, 10), ...points.map(({ seriesName, value }) => `${seriesName}: ${value}`))
      },
    },
    xAxis: {
      type: 'category',
      data: table.map(({ name }) => name),
      axisTick: { show: false },
      axisLabel: {
        ...small,
        interval: 0,
        // Labels keep five characters: 消防安全入门 has six and becomes 消防安全入...
        formatter: (name) => (name.length > 5 ? `${name.slice(0, 5)}...` : name),
      },
    },
    yAxis: [
      {
        ...axisTo(topOf([...hours, ...hoursEach])),
        name: '时长 (h)',
        splitLine: { lineStyle: { color: '#333' } },
      },
      { ...axisTo(topOf(times)), name: '学习人次', minInterval: 10, splitLine: { show: false } },
    ],
    series: [
      bar('学习时长', '#46D9FF', hours),
      bar('人次学习时长', '#0A80E2', hoursEach),
      {
        type: 'line',
        name: '学习人次',
        data: times,
        yAxisIndex: 1,
        smooth: true,
        smoothMonotone: 'x',
        symbol: 'circle',
        lineStyle: { width: 1 },
        itemStyle: { color: '#24895B' },
      },
    ],
  }
}
