import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { openPhonePicker } from '@/commons/plugin/phonePicker'
import type { PhoneShell } from '@/commons/plugin/shell'
import { useUploads, type UploadWish } from './useUploads'

vi.mock('@/commons/plugin/phonePicker')
afterEach(() => delete window.phoneShell)

it.each<{ of: string; most: UploadWish['most']; isSingle: boolean }>([
  { of: 'a portrait', most: 1, isSingle: true },
  { of: 'the last photo that a text has room for', most: () => 1, isSingle: false },
])('the phone knows whether a screen ever wants more than $of', ({ most, isSingle }) => {
  window.phoneShell = {} as PhoneShell
  const scope = effectScope()
  scope.run(() => useUploads({ most }))!.choose()
  const [wish] = vi.mocked(openPhonePicker).mock.lastCall!
  expect(wish).toMatchObject({ most: 1, isSingle })
  scope.stop()
})
