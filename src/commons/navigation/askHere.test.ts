/*
 * Checks what `askHere` hands on when the learner stays and when they leave before the answer
 * comes. The mask and `showFailure` are the real ones, while the toast and the check of presence
 * are replaced. One shared flag steers that check and is set back after each test.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { askHere } from './askHere'
import { showFailure } from '../failure'
import { isMasked, leaveMaskBehind } from '../loadingMask'
import { showToast } from '../toast'

let isHere = true
// The flag is read at each check, so a test can let the learner leave midway.
vi.mock('./stillHere', () => ({ stillHere: () => () => isHere }))
vi.mock('../toast')
afterEach(() => {
  isHere = true
  vi.clearAllMocks()
  vi.restoreAllMocks()
})

it('the mask stands until the answer is there, and whoever stays gets it', async () => {
  // Replaced once `ask` runs, which must happen before `askHere` first waits: otherwise
  // `answer('open')` would reach this empty function.
  let answer = (_: string): void => undefined
  const asked = askHere(() => new Promise<string>((resolve) => (answer = resolve)))
  expect(isMasked.value).toBe(true)
  answer('open')
  expect(await asked).toBe('open')
  expect(isMasked.value).toBe(false)
})

it('whoever stays hears of a failure', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await askHere(() => Promise.reject(new Error('no'))).catch((failure) => showFailure(failure, '打不开'))
  expect(showToast).toHaveBeenCalledExactlyOnceWith('打不开')
})

it.each([
  { late: 'answer', ask: () => Promise.resolve('open') },
  { late: 'failure', ask: () => Promise.reject(new Error('no')) },
])('whoever has left hears nothing of a late $late, and nothing goes on', async ({ ask }) => {
  const complain = vi.spyOn(console, 'error')
  vi.spyOn(console, 'warn').mockReturnValue()
  const open = vi.fn()
  const asked = askHere(async () => {
    isHere = false
    leaveMaskBehind()
    return ask()
  })
  // Both cases end in a `Setback`, so `open` is skipped and `showFailure` stays silent.
  await asked.then(open).catch((failure) => showFailure(failure, '打不开'))
  expect(open).not.toHaveBeenCalled()
  expect(showToast).not.toHaveBeenCalled()
  expect(complain).not.toHaveBeenCalled()
})
