import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { defineComponent, ref, type Ref } from 'vue'
import { keepPlace, takePlace, useKeptPlace } from './keptPlace'

const visit = vi.hoisted(() => ({ isReturn: true }))
vi.mock('@/commons/navigation/history', () => ({ hasComeBack: () => visit.isReturn }))

it('a kept place belongs to its own file, whatever signs its address, and counts once', () => {
  keepPlace('https://files/a.mp4', 300)
  expect(takePlace('https://files/b.mp4')).toBe(0)
  expect(takePlace('https://files/a.mp4')).toBe(0)

  keepPlace('https://files/a.mp4?sign=1', 300)
  expect(takePlace('https://files/a.mp4?sign=2')).toBe(300)
  expect(takePlace('https://files/a.mp4')).toBe(0)
})

function open(file: string, second: Ref<number> = ref(0)): number {
  let start = -1
  const setup = (): (() => null) => {
    start = useKeptPlace(`https://files/${file}`, () => second.value)
    return () => null
  }
  mount(defineComponent({ setup }))
  return start
}

function turnPage(hidden: boolean): void {
  Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}

afterEach(() => turnPage(false))

it('where the phone ends the page in the pocket, each player on it finds its place, a new visit none', () => {
  const sound = ref(0)
  open('a.mp3', sound)
  open('b.mp4')
  sound.value = 40.7
  turnPage(true)
  sound.value = 1840.2
  expect(open('b.mp4')).toBe(0)
  expect(open('a.mp3')).toBe(1840)

  sound.value = 1900
  visit.isReturn = false
  expect(open('a.mp3')).toBe(0)
  visit.isReturn = true
})

it('once the page is seen again, only the player knows the place', () => {
  open('a.mp4', ref(40))
  turnPage(true)
  turnPage(false)
  expect(open('a.mp4')).toBe(0)
})
