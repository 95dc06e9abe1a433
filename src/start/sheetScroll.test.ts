/*
 * Plays fingers on a page with vant's real popup, to check which touches `letSheetsScroll` keeps
 * from the document. Its listeners are added once and serve both tests: the first has an open
 * sheet, the second none.
 */
import { mount } from '@vue/test-utils'
import { beforeAll, expect, it, vi } from 'vitest'
import { Popup } from 'vant'
import { h } from 'vue'
import { letSheetsScroll } from './sheetScroll'

beforeAll(letSheetsScroll)

it('a sheet stops what would move the page behind it, but no first pixel', () => {
  const sheet = mount(Popup, {
    props: { show: true },
    slots: { default: () => h('p', '消防安全') },
    attachTo: document.body,
  })
  const words = document.querySelector('p')!
  // Plain events carry no `touches`, so they are put on by hand. Whether the kit heard a move
  // shows in `defaultPrevented`: from y 100, a move to 101 is held back at the body, one to 110
  // gets through.
  const isStopped = (type: string, clientY: number): boolean => {
    const event = new Event(type, { bubbles: true, cancelable: true })
    words.dispatchEvent(Object.assign(event, { touches: [{ clientX: 100, clientY }] }))
    return event.defaultPrevented
  }
  isStopped('touchstart', 100)
  expect(isStopped('touchmove', 101)).toBe(false)
  expect(isStopped('touchmove', 110)).toBe(true)
  sheet.unmount()
})

it('without a sheet, whoever listens to the whole page hears of the first pixel, too', () => {
  const hear = vi.fn()
  document.addEventListener('touchmove', hear)
  for (const type of ['touchstart', 'touchmove'])
    document.body.dispatchEvent(
      Object.assign(new Event(type, { bubbles: true }), { touches: [{ clientX: 100, clientY: 100 }] }),
    )
  expect(hear).toHaveBeenCalledOnce()
})
