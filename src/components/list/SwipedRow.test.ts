import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import SwipedRow from './SwipedRow.vue'

it.each([
  { name: 'a first pixel to the side', by: { x: -1, y: 0 }, isSwipe: false },
  { name: 'a finger that goes to the side', by: { x: -20, y: 5 }, isSwipe: true },
])('$name stops the list from scrolling: $isSwipe', async ({ by, isSwipe }) => {
  const row = mount(SwipedRow, {
    props: { actions: [{ text: '删除', color: 'red', run: () => undefined }] },
    slots: { default: () => h('p', '消防安全') },
    attachTo: document.body,
  })
  const words = row.get('p')
  // Some iPhones use the same one for all events.
  const finger = { clientX: 100, clientY: 100 }
  await words.trigger('touchstart', { touches: [finger] })
  Object.assign(finger, { clientX: 100 + by.x, clientY: 100 + by.y })
  const move = new Event('touchmove', { bubbles: true, cancelable: true })
  words.element.dispatchEvent(Object.assign(move, { touches: [finger] }))
  expect(move.defaultPrevented).toBe(isSwipe)
  row.unmount()
})

it('a tap on an open row closes it, and opens nothing', async () => {
  const opened = vi.fn()
  const row = mount(SwipedRow, {
    props: { actions: [{ text: '删除', color: 'red', run: () => undefined }] },
    slots: { default: () => h('button', { onClick: opened }, '消防安全') },
  })
  await row.get('.more').trigger('click')
  await row.get('.body button').trigger('click')
  expect(opened).not.toHaveBeenCalled()
  await row.get('.body button').trigger('click')
  expect(opened).toHaveBeenCalledOnce()
})
