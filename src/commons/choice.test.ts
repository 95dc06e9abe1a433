import { expect, it } from 'vitest'
import { withToggled } from './choice'

it('options of a multiple choice are ticked and unticked by name', () => {
  expect([withToggled('', 0), withToggled('2', 0), withToggled('2,0', 2)]).toEqual(['0', '2,0', '0'])
})
