import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { usePullToReload } from './usePullToReload'

/** A finger that moves over a list whose head is 40 px high. */
async function drag(way: { across: number; down: number }, { scrolled = 0, marks = '' } = {}) {
  const reload = vi.fn(async () => ({ tellMilliseconds: 0 }))
  const area = ref<HTMLElement | null>(null)
  const list = mount(
    {
      setup() {
        const pull = usePullToReload(area, area, () => 40, reload)
        return () =>
          h(
            'div',
            { ref: area, onTouchstart: pull.touch, onTouchend: pull.letGo, onScroll: pull.follow },
            '消防安全',
          )
      },
    },
    { attachTo: document.body },
  )
  const at = (clientX: number, clientY: number) => ({ touches: [{ clientX, clientY }] })
  area.value!.scrollTop = scrolled
  await list.trigger('scroll')
  const mark = (): void => getSelection()!.selectAllChildren(area.value!)
  if (marks === 'before') mark()
  await list.trigger('pointerdown')
  await list.trigger('touchstart', at(100, 100))
  for (const part of [0.1, 0.5, 1]) {
    await list.trigger('touchmove', at(100 + way.across * part, 100 + way.down * part))
    if (marks === 'meanwhile') mark()
  }
  await list.trigger('touchend')
  getSelection()!.removeAllRanges()
  if (!reload.mock.calls.length) expect(area.value!.style.transform).toBe('')
  return reload.mock.calls.length
}

it.each([
  { name: 'a short pull', way: { across: 0, down: 100 }, reloads: 0 },
  { name: 'a long pull', way: { across: 10, down: 130 }, reloads: 1 },
  { name: 'a swipe sideways', way: { across: 200, down: 130 }, reloads: 0 },
  { name: 'a pull further down the list', way: { across: 0, down: 300 }, scrolled: 500, reloads: 0 },
  { name: 'a finger that marks text', way: { across: 0, down: 300 }, marks: 'meanwhile', reloads: 0 },
  { name: 'a pull after text was marked', way: { across: 0, down: 300 }, marks: 'before', reloads: 1 },
])('$name reloads $reloads times', async ({ way, reloads, ...more }) => {
  expect(await drag(way, more)).toBe(reloads)
})
