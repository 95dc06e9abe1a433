import { expect, it } from 'vitest'
import { exchangeRule } from '@/api/points/flow'
import { useDemoBackend } from '../../../../tests/demoBackend'
import { firstKind, pointsFor } from './exchanged'

const { backend } = useDemoBackend()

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

it('the rule for class hours stands for nothing else where the firm has none for credits', async () => {
  const ofHours = { status: 1, integral: 50 }
  backend().controls.trouble({ path: 'exchangeRule', body: JSON.stringify([null, ofHours]) })
  const rules = await exchangeRule(0)
  expect(firstKind(rules)).toBe(1)
  expect(rules[1]).toEqual(ofHours)
})
