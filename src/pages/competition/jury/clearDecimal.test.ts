import { expect, it } from 'vitest'
import { clearDecimal } from './clearDecimal'

it.each([
  { typed: '8.5', most: 10, score: '8.5' },
  { typed: '8.', most: 10, score: '8.' },
  { typed: '.5', most: 10, score: '.5' },
  { typed: '8.56', most: 10, score: '8.5' },
  { typed: '10.5', most: 10, score: '10' },
  { typed: '100.5', most: 100, score: '100' },
  { typed: '05', most: 10, score: '5' },
  { typed: '0', most: 10, score: '0' },
  { typed: '0.', most: 10, score: '0.' },
  { typed: '00', most: 10, score: '' },
  { typed: '8.5.', most: 10, score: '' },
  { typed: '-5', most: 10, score: '5' },
  { typed: '-15', most: 10, score: '10' },
  { typed: 'abc', most: 10, score: '' },
])('of "$typed" up to $most points, "$score" stays', ({ typed, most, score }) => {
  expect(clearDecimal(typed, most)).toBe(score)
})
