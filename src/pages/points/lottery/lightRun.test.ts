import { expect, it } from 'vitest'
import { lightRun } from './lightRun'

it.each([
  // The first run of a visit starts in the upper left.
  { from: 1, isFirst: true, end: 5, steps: 41, lasts: 2920 },
  { from: 1, isFirst: true, end: 4, steps: 52, lasts: 7100 },
  // Every later one goes on where the light stands.
  { from: 5, isFirst: false, end: 5, steps: 61, lasts: 3720 },
  { from: 5, isFirst: false, end: 4, steps: 72, lasts: 7900 },
])('from $from to $end the light takes $steps steps', ({ from, isFirst, end, steps, lasts }) => {
  const run = lightRun(from, end, isFirst)
  expect(run).toHaveLength(steps)
  expect(run.at(-1)).toEqual({ cell: end, at: lasts })
  const cells = run.map(({ cell }) => cell)
  expect(cells.slice(0, 13)).toEqual(Array.from({ length: 13 }, (_, step) => ((from - 1 + step) % 12) + 1))
})
