import { expect, it } from 'vitest'
import { keepPlace, takePlace } from './keptPlace'

it('a place kept without a network belongs to its own video, and counts once', () => {
  keepPlace('https://files/a.mp4', 300)
  expect(takePlace('https://files/b.mp4')).toBe(0)
  expect(takePlace('https://files/a.mp4')).toBe(0)

  keepPlace('https://files/a.mp4', 300)
  expect(takePlace('https://files/a.mp4')).toBe(300)
  expect(takePlace('https://files/a.mp4')).toBe(0)
})
