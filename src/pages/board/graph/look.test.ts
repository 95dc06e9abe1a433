/*
 * Pins down how names, counts and hours are shortened to fit the little room they have in the
 * graph.
 */
import { expect, it } from 'vitest'
import { categories, cut, nodeKinds } from '@/store/board/graphNode'
import { filterNum } from './filterNum'
import { circleText, inTwoLines } from './look'

it.each([
  ['高远', '高远'],
  ['张雨桐', '张雨桐'],
  ['欧阳静怡', '欧阳\n静怡'],
  ['猜你感兴趣', '猜你感\n兴趣'],
  ['义务消防队员', '义务消\n防队员'],
  ['资深门店顾问一组', '资深门\n店顾问...'],
  ['Priya Nair', 'Priya\nNair'],
  ['Daniel Brown', 'Daniel\nBrown'],
  ['Regional Operations Supervisor', 'Regional\nOperat...'],
  ['2026 届新同事', '2026\n届新同事'],
])('%s stands in a circle in at most two lines', (name, text) => {
  // Wide signs break after three, or two and two when there are four. Other names are measured at
  // 10 or 6 px a sign: "Regional" just fills 48, and the rest is cut to 36, six letters, before
  // the dots.
  expect(inTwoLines(name)).toBe(text)
})

it.each([
  ['十个字的课程名称真好', '十个字的课程名称真好'],
  ['十一个字的课程名称真好', '十一个字的课程名称真...'],
  ['Occupational health and safety', 'Occupational health...'],
])('%s has room for %s', (name, text) => {
  expect(cut(name, 10)).toBe(text)
})

it.each([
  {
    statistics: { requiredNum: 4, requiredFinishNum: 2, electiveNum: 6, electiveFinishNum: 1 },
    text: '学习内容\n3/10',
  },
  { statistics: { requiredNum: 0, electiveNum: 0 }, text: '学习\n内容' },
  { statistics: {}, text: '学习\n内容' },
])('what the learner studies reads $text', ({ statistics, text }) => {
  const name = '学习内容'
  const node = {
    name,
    originalName: name,
    showName: name,
    category: categories.content,
    disType: nodeKinds.content,
  }
  // Finished ones are added up over both sorts, 2 + 1 of 4 + 6. With a total of 0 there is no
  // count, and the name takes both lines.
  expect(circleText(node, statistics)).toBe(text)
})

it.each([
  [undefined, '-'],
  [0, '-'],
  [12.5, '12.5'],
  [999, '999'],
  [1000, '1k'],
  [1234, '1.23k'],
  [99_999, '9.99w'],
])('%s hours read %s', (hours, text) => {
  // Digits are cut off, not rounded: 99,999 stays at 9.99w and doesn't become 10w.
  expect(filterNum(hours)).toBe(text)
})
