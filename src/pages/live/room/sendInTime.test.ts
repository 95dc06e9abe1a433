/*
 * Lets a send that never settles run into its limit.
 */
import { expect, it, vi } from 'vitest'
import { sendInTime } from './sendInTime'

it('what nobody confirms within ten seconds was not sent', async () => {
  vi.useFakeTimers()
  // Attached before the clock moves, or the rejection would go unhandled.
  const sending = expect(sendInTime(() => new Promise(() => undefined))).rejects.toThrow(
    '内容发布失败，请稍后再试',
  )
  await vi.advanceTimersByTimeAsync(10_000)
  await sending
})
