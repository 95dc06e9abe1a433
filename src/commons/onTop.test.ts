import { mount } from '@vue/test-utils'
import { defineComponent, h, KeepAlive, nextTick, ref, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { closeTopmost, liesOnTop, putOnTop, useOnTop } from './onTop'

it.each(['its sheet opens late', 'the file of its sheet is late'])(
  'nothing lies on top of a screen that waits behind another one: %s',
  async (late) => {
    const isOpen = ref(false)
    const hasFile = ref(late === 'its sheet opens late')
    const Sheet = defineComponent(() => {
      useOnTop(isOpen)
      return () => h('p')
    })
    const Home = defineComponent(() => () => h('main', [hasFile.value && h(Sheet)]))
    const Search = defineComponent(() => () => h('main'))
    const screen = shallowRef(Home)
    const app = mount(() => h(KeepAlive, () => h(screen.value)))

    screen.value = Search
    await nextTick()
    isOpen.value = hasFile.value = true
    await nextTick()
    expect(isOpen.value).toBe(false)
    expect(liesOnTop()).toBe(false)

    screen.value = Home
    await expect.poll(() => isOpen.value).toBe(true)
    closeTopmost()
    expect(isOpen.value).toBe(false)
    app.unmount()
  },
)

it.each([
  { what: 'the second tap of a double tap', press: () => clickAt(120), counts: false },
  { what: 'a later tap', press: () => clickAt(300), counts: true },
  { what: 'a tap elsewhere', press: () => clickAt(120, { clientY: 60 }), counts: true },
  { what: 'a button that a key presses', press: () => clickAt(120, { detail: 0 }), counts: true },
  { what: 'a key that is still held down', press: () => pressEnter(true), counts: false },
  { what: 'a key', press: () => pressEnter(false), counts: true },
])('what has opened a sheet does nothing in it: $what', ({ press, counts }) => {
  const choose = vi.fn()
  document.body.onclick = document.body.onkeydown = choose
  clickAt(0)
  const takeAway = putOnTop(() => undefined)
  choose.mockClear()
  press()
  expect(choose).toHaveBeenCalledTimes(counts ? 1 : 0)
  takeAway()
})

function clickAt(timeStamp: number, how: MouseEventInit = {}): void {
  const click = new MouseEvent('click', { bubbles: true, detail: 1, ...how })
  document.body.dispatchEvent(Object.defineProperty(click, 'timeStamp', { value: timeStamp }))
}

function pressEnter(repeat: boolean): void {
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', repeat, bubbles: true }))
}
