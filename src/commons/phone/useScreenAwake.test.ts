import { afterEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import type { PhoneShell } from '@/commons/plugin/shell'
import { controlDeviceAwake } from './deviceState'
import { useScreenAwake } from './useScreenAwake'

afterEach(() => {
  delete window.phoneShell
  Reflect.deleteProperty(navigator, 'wakeLock')
})

it('the screen stays on until nothing needs it any more, whatever ends first', async () => {
  let isOn = false
  window.phoneShell = { keepAwake: (isAwake: boolean) => (isOn = isAwake) } as unknown as PhoneShell
  const exam = effectScope()
  exam.run(() => useScreenAwake())
  const isUploading = ref(true)
  const uploads = effectScope()
  uploads.run(() => useScreenAwake(() => isUploading.value))

  controlDeviceAwake(true)
  controlDeviceAwake(false)
  expect(isOn, 'a sound has paused').toBe(true)
  exam.stop()
  expect(isOn, 'the exam is over').toBe(true)
  isUploading.value = false
  await nextTick()
  expect(isOn, 'the photo has arrived').toBe(false)
  uploads.stop()
})

it.each(['click', 'visibilitychange'])(
  'what a phone refuses before a tap, it gives once with %s',
  async (next) => {
    const locks = new Set<object>()
    let isTapped = false
    const request = vi.fn(async () => {
      if (!isTapped) throw new DOMException('No tap yet', 'NotAllowedError')
      const lock = { release: async () => locks.delete(lock) }
      locks.add(lock)
      return lock
    })
    Object.defineProperty(navigator, 'wakeLock', { value: { request }, configurable: true })
    const [gone, exam] = [effectScope(), effectScope()]
    for (const scope of [gone, exam]) scope.run(() => useScreenAwake())
    await vi.waitUntil(() => request.mock.settledResults.every(({ type }) => type === 'rejected'))
    gone.stop()
    isTapped = true
    for (const type of [next, 'click']) {
      document.dispatchEvent(new Event(type))
      await nextTick()
    }
    expect(locks.size).toBe(1)
    exam.stop()
    expect(locks.size).toBe(0)
  },
)
