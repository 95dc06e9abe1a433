/*
 * Each test holds tasks open or runs them in a row, and looks at `isMasked` meanwhile. The mask is
 * one state for all of them, so each test ends with it down.
 */
import { expect, it } from 'vitest'
import { isMasked, leaveMaskBehind, masked, maskHere } from './loadingMask'

it('the mask covers the screen on which somebody waits, and no other', async () => {
  let [answerEarly, answer] = [(): void => undefined, (): void => undefined]
  const early = masked(() => new Promise<void>((resolve) => (answerEarly = resolve)))
  expect(isMasked.value).toBe(true)
  leaveMaskBehind()
  expect(isMasked.value).toBe(false)

  const late = masked(() => new Promise<void>((resolve) => (answer = resolve)))
  // The early task ends on a screen that was left, so its lowering does nothing and the late
  // task's mask stays.
  answerEarly()
  await early
  expect(isMasked.value).toBe(true)
  answer()
  await late
  expect(isMasked.value).toBe(false)
})

it('who has left during the first of several tasks waits for none of the others', async () => {
  // Taken once for all three tasks: a new `maskHere` after leaving would belong to the next screen
  // and raise the mask again.
  const underMask = maskHere()
  const isMaskedDuring = (): Promise<boolean> => underMask(() => Promise.resolve(isMasked.value))
  expect(await isMaskedDuring()).toBe(true)
  expect(await isMaskedDuring()).toBe(true)
  leaveMaskBehind()
  expect(await isMaskedDuring()).toBe(false)
})

it('between two tasks of a longer one, the mask stays', async () => {
  await masked(async () => {
    await masked(() => Promise.resolve())
    expect(isMasked.value).toBe(true)
  })
  expect(isMasked.value).toBe(false)
})
