import { expect, it } from 'vitest'
import { pullIndicator } from './pullIndicator'

it.each([
  { pulled: 40, looks: { isWhole: false, isEnough: false, size: 80, offset: 0 } },
  { pulled: 41, looks: { isWhole: true, isEnough: false, size: 90, offset: 0 } },
  { pulled: 60, looks: { isWhole: true, isEnough: false, size: 90, offset: 5 } },
  { pulled: 69, looks: { isWhole: true, isEnough: false, size: 90, offset: 14 } },
  { pulled: 70, looks: { isWhole: true, isEnough: true, size: 90, offset: 15 } },
])('a row pulled $pulled px beyond its end shows $looks', ({ pulled, looks }) => {
  expect(pullIndicator(pulled)).toEqual(looks)
})
