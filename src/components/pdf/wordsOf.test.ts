/*
 * Checks both ways of replacing radicals: ⻚ and ⻔ come from the table, ⽆, ⽤ and ⼿ from NFKC.
 */
import { expect, it } from 'vitest'
import { withSigns } from './wordsOf'

it('radicals are read as the signs that they stand for', () => {
  expect(withSigns('第 1 ⻚：⻔窗⽆损，⽤⼿推')).toBe('第 1 页：门窗无损，用手推')
})
