import { expect, it } from 'vitest'
import { passwordFraction } from './passwords'

it.each([
  ['abc123', 1],
  ['abC123', 1],
  ['Abcdefgh123', 2],
  ['Abcdefghijk1', 2],
  ['abcdefghijk1', 1],
  ['Abc12345!', 3],
  ['abc!?#123', 3],
  ['aB1!', 2],
  ['12345678901234567890123', 1],
] as const)('%s rates %i', (password, gear) => {
  expect(passwordFraction(password)).toBe(gear)
})
