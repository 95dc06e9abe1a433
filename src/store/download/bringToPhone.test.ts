/*
 * Follows one book through `bringToPhone` when its transfer breaks off after 400 of 1000 bytes.
 * With a tunnel, the same waiting promise must survive the loss and resolve after a second
 * transfer; without one, it must reject. The fake phone plays both the transfers and the
 * connection.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, it, vi } from 'vitest'
import type { Member } from '@/api/settings'
import { setGlobal } from '@/commons/root'
import { bringToPhone } from './bringToPhone'
import { queue } from './download'
import { FakePhone } from './fakePhone'

afterEach(async () => {
  vi.useRealTimers()
  // The queue belongs to the module and outlives a test, so it is stopped before the next case
  // starts.
  await queue.stop()
  localStorage.clear()
  delete window.phoneShell
})

it.each([
  { what: 'a tunnel has cut off comes after it', hasTunnel: true },
  { what: 'the server has cut off is told as a failure', hasTunnel: false },
])('a book that $what', async ({ hasTunnel }) => {
  setActivePinia(createPinia())
  setGlobal({ currentUser: { id: 'lin' } as Member })
  const phone = new FakePhone()
  phone.start()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const book = { type: 'course', itemId: 'c', childId: 'b', childName: '', resourceId: '' } as const
  const file = { url: 'https://a.bc/book.epub', extention: 'epub', total: 1000 }
  // Both outcomes become plain words at once, so a rejection that comes while the clock is being
  // moved is already handled.
  const end = bringToPhone(book, async () => file).then(
    () => 'here',
    () => 'failed',
  )
  await expect.poll(() => phone.transfers.length).toBe(1)
  phone.last.arrive(400)
  phone.last.fail()
  // The phone tells of it afterwards.
  await vi.advanceTimersByTimeAsync(1500)
  if (hasTunnel) {
    phone.connection = 'none'
    await vi.advanceTimersByTimeAsync(60_000)
    phone.connection = 'wifi'
    queue.goOn()
    await expect.poll(() => phone.transfers.length).toBe(2)
    // 400 and 600 bytes make up the total of 1000.
    phone.last.arrive(600)
    phone.last.succeed()
  }
  await vi.advanceTimersByTimeAsync(5000)
  expect(await end).toBe(hasTunnel ? 'here' : 'failed')
})
