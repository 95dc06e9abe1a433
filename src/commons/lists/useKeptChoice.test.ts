import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { ownHistory } from '../navigation/history'
import { useKeptChoice } from './useKeptChoice'

function chosenOnScreen(usual: unknown, name: string): unknown {
  const choice = ref(usual)
  mount({ setup: () => (useKeptChoice(choice, name), () => null) })
  return choice.value
}

it.each([
  { what: 'a tab', kept: 2, usual: 0, stands: 2 },
  { what: 'nothing', kept: null, usual: { id: 'first' }, stands: null },
  {
    what: 'an order, from before there were topics',
    kept: { order: 'hot' },
    usual: { order: 'new', topics: [] },
    stands: { order: 'hot', topics: [] },
  },
])('whoever comes back finds what they had chosen: $what', ({ what, kept, usual, stands }) => {
  window.history.replaceState({}, '')
  ownHistory()
  chosenOnScreen(kept, what)
  expect(chosenOnScreen(usual, what)).toEqual(stands)
})
