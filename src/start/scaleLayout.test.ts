import { expect, it, vi } from 'vitest'
import { rootFontSize, scaleLayout } from './scaleLayout'

it.each([
  { screen: 'a small phone', width: 320, height: 568, size: 20 },
  { screen: 'a usual phone', width: 375, height: 812, size: 23.4375 },
  { screen: 'a wide phone', width: 416, height: 900, size: 25.025 },
  { screen: 'a tablet', width: 768, height: 1024, size: 38.5 },
  { screen: 'a turned phone', width: 812, height: 375, size: 25 },
  { screen: 'a hidden page', width: 0, height: 0, size: 0 },
])('$screen has a root size of $size px', ({ width, height, size }) => {
  expect(rootFontSize(width, height)).toBeCloseTo(size)
})

it('the keyboard of an unfolded phone makes the page lower, but nothing smaller', () => {
  vi.useFakeTimers()
  const field = document.body.appendChild(document.createElement('input'))
  const sizeIn = (innerWidth: number, innerHeight: number): string => {
    Object.assign(window, { innerWidth, innerHeight })
    window.dispatchEvent(new Event('resize'))
    vi.runAllTimers()
    return document.documentElement.style.fontSize
  }
  scaleLayout()
  const large = sizeIn(700, 840)
  field.focus()
  expect(sizeIn(700, 460)).toBe(large)
  // Turned while somebody writes.
  expect(sizeIn(840, 360)).toBe('25px')
  // Turned back, and the keyboard closes though the field keeps the focus.
  sizeIn(700, 460)
  expect(sizeIn(700, 840)).toBe(large)
  field.blur()
  expect(sizeIn(700, 840)).toBe(large)
})
