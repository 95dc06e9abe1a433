import { expect, it } from 'vitest'
import { hasRisen, standingOf } from './levels'

const levels = [
  { name: 'L3', exp: '300' },
  { name: 'L1', exp: 0 },
  { name: 'L2', exp: '100' },
]

it.each([
  { experience: 0, level: 'L1', next: 'L2', share: 0, text: '0/100' },
  { experience: 99, level: 'L1', next: 'L2', share: 0.99, text: '99/100' },
  { experience: 100, level: 'L2', next: 'L3', share: 1 / 3, text: '100/300' },
  { experience: 300, level: 'L3', next: undefined, share: 1, text: '300' },
])('who has $experience stands at $level', ({ experience, level, next, ...rest }) => {
  const standing = standingOf(levels, experience)
  expect(standing).toMatchObject(rest)
  expect([standing.level?.name, standing.next?.name]).toEqual([level, next])
})

it('below the lowest level there is none yet, and without any the experience stands alone', () => {
  expect(standingOf(levels.slice(2), 50)).toMatchObject({
    level: undefined,
    next: { name: 'L2' },
    text: '50/100',
  })
  expect(standingOf([], 40)).toEqual({ level: undefined, next: undefined, share: 1, text: '40' })
  expect(standingOf([])).toMatchObject({ share: 0, text: '0' })
})

it.each([
  { experience: 120, earned: 30, risen: true },
  // They had it before.
  { experience: 120, earned: 20, risen: false },
  { experience: 120, earned: 10, risen: false },
  { experience: 100, earned: 0, risen: false },
  { experience: 0, earned: 30, risen: false },
  { experience: 310, earned: 50, risen: false },
])('$earned of $experience just earned: a new level, $risen', ({ experience, earned, risen }) => {
  expect(hasRisen(standingOf(levels, experience), experience, earned)).toBe(risen)
})
