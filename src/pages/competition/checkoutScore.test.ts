import { expect, it } from 'vitest'
import { checkoutScore } from './checkoutScore'

it.each([
  [8500, '85'],
  [8550, '85.5'],
  [1234, '12.3'],
  [0, '0'],
  [null, '0'],
])('%s hundredths read %s', (hundredths, text) => {
  expect(checkoutScore(hundredths)).toBe(text)
})
