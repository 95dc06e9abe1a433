/*
 * Checks what writing, reading and removing do once the phone's storage is full. Each test sets
 * the limit through `room`, and a write beyond it throws as browsers do.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { readText, removeStored, writeText } from '.'

/** So many characters fit on the phone. */
let room = Infinity

beforeEach(() => {
  localStorage.clear()
  room = Infinity
  // Taken before the spy is in place, or the mock would call itself without end.
  const write = Storage.prototype.setItem
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, text) {
    // A new text replaces the one under its own key, so that one takes no room.
    const others = Object.keys(localStorage).filter((name) => name !== key)
    const taken = others.map((name) => this.getItem(name)).join('').length
    if (taken + text.length > room) throw new DOMException('', 'QuotaExceededError')
    write.call(this, key, text)
  })
})

afterEach(() => vi.restoreAllMocks())

it('on a full phone, what can be loaded again makes room for the rest, and for nothing of its own kind', () => {
  room = 100
  writeText('app_store', 'home page '.repeat(9))
  expect(writeText('appStoreDatas', 'all stores '.repeat(5))).toBe(false)
  expect(localStorage.getItem('app_store')).not.toBeNull()

  // 90 characters lie there. 23 more exceed 100, as the 55 before did, but this time `app_store`
  // gives way.
  expect(writeText('save_cookie', 'authorization=Bearer__1')).toBe(true)
  expect(localStorage.getItem('save_cookie')).toBe('authorization=Bearer__1')
})

it('where nothing can be stored, the page remembers it until another page writes there', () => {
  writeText('answers', 'old')
  room = 0
  expect(writeText('answers', 'new')).toBe(false)
  expect(readText('answers')).toBe('new')

  room = 100
  localStorage.setItem('answers', 'from another page')
  expect(readText('answers')).toBe('from another page')

  room = 0
  writeText('answers', 'newer')
  // The text remembered by the page has to go as well, or "newer" would still be read.
  removeStored('answers')
  expect(readText('answers')).toBe('')
})
