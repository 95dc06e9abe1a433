/*
 * Checks `readable`: dark colours keep their value in lower case, light ones get darker, and a
 * name such as orange passes unchanged.
 */
import { expect, it } from 'vitest'
import { readable } from './skin'

it.each([
  { colour: '#2A70C9', shown: '#2a70c9' },
  { colour: '#CA2532', shown: '#ca2532' },
  { colour: '#43d2ad', shown: '#29816b' },
  { colour: '#F08B2F', shown: '#aa6321' },
  { colour: '#ffffff', shown: '#747474' },
  { colour: 'orange', shown: 'orange' },
])('words in the firm’s colour $colour are written in $shown', ({ colour, shown }) => {
  expect(readable(colour)).toBe(shown)
})
