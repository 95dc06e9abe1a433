import { expect, it } from 'vitest'
import { firstKind, pointsFor } from './exchanged'

it.each([
  { rate: 10, count: 3, points: '30.00' },
  { rate: 1.5, count: 3, points: '4.50' },
  { rate: 0.125, count: 1, points: '0.13' },
  { rate: 0.145, count: 1, points: '0.15' },
  { rate: 0.145, count: 3, points: '0.44' },
])('$count at $rate are worth $points', ({ rate, count, points }) => {
  expect(pointsFor(rate, count)).toBe(points)
})

it.each([
  { statuses: [1, 1], kind: 0 },
  { statuses: [0, 1], kind: 1 },
  { statuses: [0, 0], kind: undefined },
  { statuses: [], kind: undefined },
])('with $statuses the screen begins with $kind', ({ statuses, kind }) => {
  expect(firstKind(statuses.map((status) => ({ status, integral: 1 })))).toBe(kind)
})
