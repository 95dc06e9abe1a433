import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { usePullToReload } from './usePullToReload'

type Course = { scrolled?: number; marks?: 'before' | 'meanwhile'; reachesTop?: boolean; losesRow?: boolean }

/** A finger that comes down on a row of a list, whose head is 40 px high, and moves. */
async function drag(way: { across: number; down: number }, course: Course) {
  const reload = vi.fn(async () => ({ tellMilliseconds: 0 }))
  const area = ref<HTMLElement | null>(null)
  const list = mount(
    {
      setup() {
        const pull = usePullToReload(area, area, () => 40, reload)
        return () =>
          h('div', { ref: area, onTouchstart: pull.touch, onScroll: pull.follow }, h('p', '消防安全'))
      },
    },
    { attachTo: document.body },
  )
  const row = list.get('p')
  // Some iPhones use the same one for all events.
  const finger = {}
  const at = (clientX: number, clientY: number) => ({
    touches: [Object.assign(finger, { clientX, clientY })],
  })
  const scrollTo = async (top: number): Promise<void> => {
    area.value!.scrollTop = top
    await list.trigger('scroll')
  }
  await scrollTo(course.scrolled ?? 0)
  const mark = (): void => getSelection()!.selectAllChildren(area.value!)
  if (course.marks === 'before') mark()
  await row.trigger('pointerdown')
  await row.trigger('touchstart', at(100, 100))
  for (const part of [0.01, 0.1, 0.5, 0.6, 1]) {
    // The first pixel goes anywhere.
    await row.trigger('touchmove', at(100 + (part === 0.01 ? -2 : way.across * part), 100 + way.down * part))
    if (course.marks === 'meanwhile') mark()
    if (course.reachesTop && part === 0.5) await scrollTo(0)
  }
  if (course.losesRow) row.element.remove()
  await row.trigger('touchend')
  getSelection()!.removeAllRanges()
  if (!reload.mock.calls.length) expect(area.value!.style.transform).toBe('')
  return reload.mock.calls.length
}

it.each([
  { name: 'a short pull', way: { across: 0, down: 100 }, reloads: 0 },
  { name: 'a long pull', way: { across: 10, down: 130 }, reloads: 1 },
  { name: 'a swipe sideways', way: { across: 200, down: 130 }, reloads: 0 },
  { name: 'a pull further down the list', way: { across: 0, down: 300 }, scrolled: 500, reloads: 0 },
  {
    name: 'the way back to the top',
    way: { across: 0, down: 200 },
    scrolled: 100,
    reachesTop: true,
    reloads: 0,
  },
  {
    name: 'a pull far beyond it',
    way: { across: 0, down: 300 },
    scrolled: 150,
    reachesTop: true,
    reloads: 1,
  },
  { name: 'a short pull at a row that goes', way: { across: 0, down: 100 }, losesRow: true, reloads: 0 },
  { name: 'a finger that marks text', way: { across: 0, down: 300 }, marks: 'meanwhile', reloads: 0 },
  { name: 'a pull after text was marked', way: { across: 0, down: 300 }, marks: 'before', reloads: 1 },
] as const)('$name reloads $reloads times', async ({ way, reloads, ...course }) => {
  expect(await drag(way, course)).toBe(reloads)
})
