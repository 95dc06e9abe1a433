import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ChoiceOptions from './ChoiceOptions.vue'

it('a tap on an option chooses it, one on its sound only plays that', async () => {
  const view = mount(ChoiceOptions, {
    props: { id: 'q', options: [{ name: '1', letter: 'A', text: '', isChosen: false }] },
    global: { stubs: { QuestionText: { template: '<p><b>ship</b><audio controls /></p>' } } },
    attachTo: document.body,
  })
  const tap = new MouseEvent('click', { bubbles: true, cancelable: true })
  view.get('audio').element.dispatchEvent(tap)
  // Left to the browser, which knows that a player in a label is none of its words.
  expect(tap.defaultPrevented).toBe(false)
  await view.get('b').trigger('click')
  expect(view.emitted('choose')).toEqual([['1']])
})
