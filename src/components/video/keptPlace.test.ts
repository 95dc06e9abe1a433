import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { keepPlace, takePlace, useKeptPlace } from './keptPlace'

it('a kept place belongs to its own file, whatever signs its address, and counts once', () => {
  keepPlace('https://files/a.mp4', 300)
  expect(takePlace('https://files/b.mp4')).toBe(0)
  expect(takePlace('https://files/a.mp4')).toBe(0)

  keepPlace('https://files/a.mp4?sign=1', 300)
  expect(takePlace('https://files/a.mp4?sign=2')).toBe(300)
  expect(takePlace('https://files/a.mp4')).toBe(0)
})

it('of a page that the phone ends behind a call, the place is known; once it is seen again, only the player knows', () => {
  let second = 0
  const open = (): number => {
    let start = -1
    const setup = (): (() => null) => {
      start = useKeptPlace('https://files/a.mp4', () => second)
      return () => null
    }
    mount(defineComponent({ setup }))
    return start
  }
  const turn = (hidden: boolean): void => {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  expect(open()).toBe(0)
  second = 40
  turn(true)
  expect(open()).toBe(40)
  turn(true)
  turn(false)
  expect(open()).toBe(0)
})
