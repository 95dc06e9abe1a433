/*
 * Turns a list of courses into a scatter chart with a diagonal line for comparison. Clicks and
 * completion rates are made numeric once, in `points`, and the scales, the dots, the line and the
 * tip are derived from that one list. The tip finds its course again by position, so the dots must
 * keep the order of `points`.
 */
import type { CourseQuality } from '@/api/boardFigures'
import { date } from '@/commons/time'
import { broken, countAxis, lines, smallText, thinAxis, tip, type Chart } from './parts'

const blue = '#46D9FF'
const blueAt = (opacity: number): string => `rgba(70, 217, 255, ${opacity})`

/** Courses by how often they are opened and how far people get. Good ones stand above the line. */
export function courseQuality(courses: CourseQuality[]): Chart {
  const points = courses.map((course) => {
    // Whatever doesn't read as a number counts as 0, since a single NaN would make both maxima
    // NaN.
    const rate = Number(course.studyCompleteRate) || 0
    return { course, rate, clicks: Number(course.studyPersonTimeCount) || 0 }
  })
  // The line runs from the origin to the most clicks and the best rate, which may belong to
  // different courses. With 200 and 80, it stands at 40 for 100 clicks, so a course with 100
  // clicks and a rate of 50 lies above it.
  const mostClicks = Math.max(...points.map(({ clicks }) => clicks))
  const bestRate = Math.max(...points.map(({ rate }) => rate))
  const axis = { ...thinAxis, splitLine: { show: false } }
  return {
    grid: { top: 30, left: String(bestRate).length > 3 ? 48 : 43, right: 20, bottom: 20 },
    xAxis: { ...axis, ...countAxis(mostClicks) },
    yAxis: { ...axis, min: 0, axisLabel: smallText },
    tooltip: tip,
    visualMap: {
      type: 'continuous',
      show: false,
      seriesIndex: 0,
      dimension: 1,
      inRange: { color: [0.1, 1, 0.3, 0.8, 0.4].map(blueAt) },
    },
    series: [
      {
        type: 'scatter',
        data: points.map(({ course, clicks, rate }) => ({
          name: course.name,
          value: [clicks, rate],
          symbolSize: 5 + 10 * Math.random(),
        })),
        itemStyle: { color: blue, borderColor: blueAt(0.6), borderWidth: 0.5 },
        tooltip: {
          formatter: (point) => {
            const { course, clicks, rate } = points[(point as { dataIndex: number }).dataIndex]!
            return lines(
              broken(course.name, 15),
              `课程点击量: ${clicks}`,
              `平均学习时长/课程时长: ${rate}`,
              `发布时间: ${date(course.releaseTime)}`,
            )
          },
        },
      },
      {
        type: 'line',
        data: [
          [0, 0],
          [mostClicks, bestRate],
        ],
        symbol: 'none',
        lineStyle: { color: blue, width: 1 },
        silent: true,
        animation: false,
        tooltip: { show: false },
      },
    ],
  }
}
