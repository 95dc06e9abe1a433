import { expect, it } from 'vitest'
import { pagesTurned } from './pageSwipe'

it.each([
  { x: -60, y: 0, milliseconds: 200, turned: 0 },
  { x: -61, y: 0, milliseconds: 200, turned: 1 },
  { x: 61, y: 0, milliseconds: 200, turned: -1 },
  { x: -61, y: 61, milliseconds: 200, turned: 1 },
  { x: -61, y: 62, milliseconds: 200, turned: 0 },
  { x: -61, y: 0, milliseconds: 10, turned: 0 },
])('a swipe of $x, $y in $milliseconds ms turns $turned pages', ({ turned, ...swipe }) => {
  expect(pagesTurned(swipe)).toBe(turned)
})
