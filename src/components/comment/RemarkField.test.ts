import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import RemarkField from './RemarkField.vue'

it('whoever looks at another window still answers the same person', async () => {
  const field = mount(RemarkField, {
    attachTo: document.body,
    props: { place: 'reply 1', answered: '李华', isBanned: false, post: () => Promise.resolve(true) },
  })
  const box = field.get('textarea')
  box.element.focus()
  // The field hears `blur`, and stays the page's active element.
  await box.trigger('blur')
  expect(box.attributes('placeholder')).toBe('回复：李华')
  expect(field.emitted('leaveEmpty')).toBeUndefined()

  box.element.blur()
  expect(field.emitted('leaveEmpty')).toHaveLength(1)
})
