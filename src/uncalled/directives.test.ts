/*
 * Mounts small elements with the directives on them and checks the text, HTML or scrolling that
 * results. Fake timers stand in for the clock, so counting and repeated scrolling can be run to
 * their end at once.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h, nextTick, withDirectives, type Directive } from 'vue'
import { vHourMin, vIncrementByAnimate, vScrollToView, vSimpleText } from './directives'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/**
 * The text is a prop, so that `setProps` makes Vue update the element and run the directive's
 * update hook.
 */
function shown(directive: Directive, text: string, tag = 'p') {
  return mount(
    { props: ['text'], render: ({ text }: { text: string }) => withDirectives(h(tag, text), [[directive]]) },
    { props: { text }, attachTo: document.body },
  )
}

it.each([
  { minutes: '59', text: '0h59min' },
  { minutes: '125', text: '2h5min' },
  { minutes: '', text: '0h0min' },
  { minutes: 'all day', text: 'all day' },
])('"$minutes" minutes are $text', ({ minutes, text }) => {
  expect(shown(vHourMin, minutes).text()).toBe(text)
})

// A directive written as a plain function runs on mount and on update; 60 minutes then read
// 1h0min.
it('follows a duration that changes', async () => {
  const page = shown(vHourMin, '59')
  await page.setProps({ text: '60' })
  expect(page.text()).toBe('1h0min')
})

it('strips tags', () => {
  const html = mount({
    render: () => withDirectives(h('p', { innerHTML: '<b>a</b> &lt;b' }), [[vSimpleText]]),
  })
  // The escaped `&lt;` must stay text and not turn into a tag.
  expect(html.element.innerHTML).toBe('a &lt;b')
})

// Up to 50 the count starts at 1 and grows by 1 each 100 ms: after 3800 ms it is 39. Above 220000
// the number stands there at once.
it.each([
  { number: '40', after: 38 * 100, half: '39', end: '40' },
  { number: '300000', after: 0, half: '300000', end: '300000' },
  { number: 'many', after: 0, half: '0', end: '0' },
])('counts up to $number', ({ number, after, half, end }) => {
  const page = shown(vIncrementByAnimate, number)
  vi.advanceTimersByTime(after)
  expect(page.text()).toBe(half)
  vi.advanceTimersByTime(60_000)
  expect(page.text()).toBe(end)
})

it('does not scroll for ever to a field that never fits', async () => {
  const field = shown(vScrollToView, '', 'textarea')
  const scroll = vi.fn()
  field.element.scrollIntoView = scroll
  field.element.dispatchEvent(new Event('focus'))
  await nextTick()
  vi.advanceTimersByTime(60_000)
  // 60 seconds hold 200 ticks of 300 ms, but the tenth try is the last.
  expect(scroll).toHaveBeenCalledTimes(10)
})
