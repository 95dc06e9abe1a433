import { expect, it } from 'vitest'
import { rootFontSize } from './scaleLayout'

it.each([
  { screen: 'a small phone', width: 320, height: 568, size: 20 },
  { screen: 'a usual phone', width: 375, height: 812, size: 23.4375 },
  { screen: 'a wide phone', width: 416, height: 900, size: 25.025 },
  { screen: 'a tablet', width: 768, height: 1024, size: 38.5 },
  { screen: 'a turned phone', width: 812, height: 375, size: 25 },
  { screen: 'a hidden page', width: 0, height: 0, size: 0 },
])('$screen has a root size of $size px', ({ width, height, size }) => {
  expect(rootFontSize(width, height)).toBeCloseTo(size)
})
