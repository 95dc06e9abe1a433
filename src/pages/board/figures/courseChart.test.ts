/*
 * Checks the option that `courseChart` returns, without drawing a chart. The tip is a real
 * element, so the tests need a DOM.
 */
import { expect, it } from 'vitest'
import { courseChart } from './courseChart'

const course = (name: string, hours = 1, personTimes = 1) => ({
  name,
  personTimes,
  studyTime: hours * 3600,
  averageStudyTime: 1800,
})

it('a course name is text, whatever stands in it, and comes in lines of ten', () => {
  const { tooltip } = courseChart([]) as { tooltip: { formatter: (touched: object[]) => HTMLElement } }
  const tell = (name: string) => tooltip.formatter([{ name, seriesName: '学习时长', value: '1.50' }])
  expect(tell('<b>A</b>').textContent).toBe('<b>A</b>\n学习时长: 1.50')
  // No child elements means that the markup was not parsed.
  expect(tell('<b>A</b>').children).toHaveLength(0)
  expect(tell('一二三四五六七八九十一二').textContent).toBe('一二三四五六七八九十\n一二\n学习时长: 1.50')
})

// Tops go up to a multiple of ten: 23.5 to 30, 41 to 50. An exact 40 stays, and zero still gets
// 10.
it.each([
  { hours: 23.5, times: 40, tops: [30, 40] },
  { hours: 40, times: 41, tops: [40, 50] },
  { hours: 0, times: 0, tops: [10, 10] },
])('$hours hours and $times visits fit below $tops', ({ hours, times, tops }) => {
  const { yAxis } = courseChart([course('消防安全入门', hours, times)])
  expect([yAxis].flat().map((axis) => axis!.max)).toEqual(tops)
})
