/*
 * On fake time, each case runs `withExtras` with a main answer and one extra, and `seen` keeps the
 * order in which they come.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { withExtras } from './withExtras'

afterEach(() => vi.useRealTimers())

it.each([
  { extra: 'arrives soon', after: 300, isThere: true },
  { extra: 'fails', after: 300, fails: true, isThere: false },
  { extra: 'hangs', after: 60_000, isThere: false },
])('an extra that $extra holds nothing back', async ({ after, fails, isThere }) => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  const later = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))
  const seen: string[] = []
  // The main answer takes longer than anybody waits for an extra: that time doesn't count.
  const main = later(5000).then(() => 'main')
  const extra = later(5000 + after).then(() => {
    if (fails) throw new Error('refused')
    seen.push('extra')
  })
  void withExtras(main, extra).then((answer) => seen.push(answer))

  // The main answer comes at 5000 and extras have 1000 more, so all must be over by 6000. The
  // extra due at 5300 is in `seen` before the answer; the one that hangs would come at 65000.
  await vi.advanceTimersByTimeAsync(6000)
  expect(seen).toEqual(isThere ? ['extra', 'main'] : ['main'])
})
