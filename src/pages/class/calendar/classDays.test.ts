/*
 * Checks that weeksOf widens a span to whole weeks from Monday to Sunday. A Sunday and the Monday
 * after it already take two weeks, and a last day before the first still gives one.
 */
import { expect, it } from 'vitest'
import { weeksOf } from './classDays'

it.each([
  { first: '2024-05-01', last: '2024-05-14', from: '2024-04-29', to: '2024-05-19', weeks: 3 },
  { first: '2024-04-29', last: '2024-05-05', from: '2024-04-29', to: '2024-05-05', weeks: 1 },
  { first: '2024-05-05', last: '2024-05-06', from: '2024-04-29', to: '2024-05-12', weeks: 2 },
  // Over both changes of the clocks, and the same date twice.
  { first: '2024-01-01', last: '2025-01-05', from: '2024-01-01', to: '2025-01-05', weeks: 53 },
  { first: '2024-05-14', last: '2024-05-01', from: '2024-05-13', to: '2024-05-19', weeks: 1 },
])('a class from $first to $last takes $weeks whole weeks', ({ first, last, from, to, weeks }) => {
  const days = weeksOf(first, last).flat()
  expect([days[0], days.at(-1), days.length]).toEqual([from, to, weeks * 7])
  // The right length could hide a day that comes twice in place of another.
  expect(new Set(days).size).toBe(days.length)
})
