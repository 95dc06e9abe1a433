/*
 * Pins down how the bill's raw figures become text, books, radar scores, days and labels. Most
 * cases sit at a limit, where a changed comparison would show first.
 */
import { describe, expect, it } from 'vitest'
import type { LearningTags } from '@/api/record/bill'
import { bookOf, figure, fromOneToMidnight, getInterval, radarData, rateOf } from './figures'
import { learningLabels } from './learningLabels'

it.each([
  [12.333333333333334, '12.3'],
  [12.33, '12.33'],
  ['8.0001', '8'],
  [7, '7'],
])('%s reads %s', (value, text) => {
  expect(figure(value)).toBe(text)
})

// An upper limit still belongs to its book: 7 hours give one title and 7.5 the next, as do 500 and
// 501.
it.each([
  [1, '三字经'],
  [7, '论语'],
  [7.5, '小王子'],
  [500, '莎翁全集/一千零一夜'],
  [501, '大英百科全书'],
])('%s hours are as long as %s', (hours, book) => {
  expect(bookOf(hours)).toBe(book)
})

it('beats everybody only with 100', () => {
  expect([99.9, 100].map(rateOf)).toEqual(['99.9%', '全部'])
})

// Scores above zero are lifted to at least 10, so 0.5 and 3 both become 10, while 0 stays 0.
it('shows a little on the radar, and nothing where there is nothing', () => {
  const scores = { courseScore: 3, subjectScore: 0, examScore: 10, socialScore: 85, trainScore: 0.5 }
  expect(radarData(scores)).toEqual([10, 0, 10, 85, 10])
  expect(radarData(undefined)).toEqual([])
})

// Both ends count: 30 to 31 December makes 2 days. A start on the 31st itself, a later one or an
// unreadable one gives 0.
it.each([
  ['2025-01-01', 365],
  ['2020-3-8', 2125],
  ['2025-12-30', 2],
  ['2025-12-31', 0],
  ['2026-01-02', 0],
  ['soon', 0],
  [undefined, 0],
])('from %s on, %s days have passed at the end of 2025', (first, days) => {
  expect(getInterval(first, 2025)).toBe(days)
})

it('draws the first hour of the day at midnight', () => {
  expect(fromOneToMidnight([5, 1, 2])).toEqual([1, 2, 5])
  expect(fromOneToMidnight([])).toEqual([])
})

describe('labels', () => {
  const read = (tags: LearningTags): string[] =>
    learningLabels(tags).map(({ name, text }) => `${name}：${text.map(({ words }) => words).join('')}`)

  it.each<[LearningTags, string[]]>([
    [{ neglectSleepMeals: 80, fedexExpress: 2, everyExamPass: 99, debrisManiac: '50' }, []],
    [
      { singleDayBullying: '1', maxStudyDate: '2025-03-08', maxStudyTime: 6.6666667 },
      ['单日霸榜：您于03月08日学习6.7小时,全公司第1大记录'],
    ],
    [{ straightAStudent: 81, equipmentType: 1 }, ['掌上学霸：81%的学习在手机端完成']],
    [{ straightAStudent: 81 }, ['桌上学霸：81%的学习在电脑端完成']],
  ])('%j earns %j', (tags, labels) => {
    expect(read(tags)).toEqual(labels)
  })

  it('shows six different ones out of eight, and all of six in their order', () => {
    // Each value is just past its limit: 80 and 99 earn nothing in the cases above, 81 and 100 do.
    const six = {
      neglectSleepMeals: 81,
      debrisManiac: 51,
      fabulouslyRich: 81,
      fedexExpress: 3,
      everyExamPass: 100,
      videoMan: 71,
    }
    const names = (tags: LearningTags): string[] => learningLabels(tags).map(({ name }) => name)
    expect(names(six)).toEqual(['废寝忘食', '碎片狂魔', '富可敌国', '使命必达', '逢考必过', '视频达人'])
    // With eight earned, only the number of different names is checked, not which ones were
    // picked.
    expect(new Set(names({ ...six, knowAll: 1, liveBroadcastMustBe: 90 })).size).toBe(6)
  })
})
