/*
 * Checks that placed words stay at distance 1 from the centre, sorted by z, and that a spin which
 * was held and dragged settles back to its own speed.
 */
import { expect, it } from 'vitest'
import { placeWords, Spin } from './wordSphere'

it('every word lies on the sphere, those behind first', () => {
  const placed = placeWords(['门店', '客服', '安全', '急救'], 1)
  for (const { x, y, z } of placed) expect(Math.hypot(x, y, z)).toBeCloseTo(1)
  const depths = placed.map(({ z }) => z)
  expect(depths).toEqual([...depths].sort((one, other) => one - other))
})

it.each([
  { released: 'at once', at: 1.02, isPushed: true },
  { released: 'after a rest', at: 2, isPushed: false },
])('a finger let go $released', ({ at, isPushed }) => {
  const spin = new Spin()
  spin.hold(1)
  spin.drag(0.04, 1.01)
  spin.pass(1)
  expect(spin.turn).toBe(0.04)
  // The drag made 0.04 / 0.01 = 4, capped at 3. At 1.02 that speed survives and adds 0.3 to the
  // turn; at 2 it is dropped to 0.
  spin.letGo(at)
  spin.pass(0.1)
  expect(spin.turn > 0.2).toBe(isPushed)
  // In the end it turns by itself again, the other way round.
  for (let second = 0; second < 10; second += 1) spin.pass(1)
  const { turn } = spin
  spin.pass(1)
  expect(spin.turn - turn).toBeCloseTo(-0.3)
})
