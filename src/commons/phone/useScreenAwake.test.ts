import { afterEach, expect, it } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import type { PhoneShell } from '@/commons/plugin/shell'
import { controlDeviceAwake } from './deviceState'
import { useScreenAwake } from './useScreenAwake'

afterEach(() => delete window.phoneShell)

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
