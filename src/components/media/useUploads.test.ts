import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { RequestFailure } from '@/commons/httpClient'
import { openPhonePicker } from '@/commons/plugin/phonePicker'
import type { PhoneShell } from '@/commons/plugin/shell'
import { chooseFiles, isVideo, sendMedia } from '@/commons/plugin/webMedia'
import { smallerPhoto } from './smallerPhoto'
import { useUploads, type UploadWish } from './useUploads'

vi.mock('@/commons/plugin/phonePicker')
vi.mock('@/commons/plugin/webMedia')
vi.mock('./smallerPhoto')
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

it('a photo is drawn once, however often it is sent', async () => {
  const smaller = new File(['small'], 'shelf.jpg')
  vi.mocked(chooseFiles).mockResolvedValue([new File(['large photo'], 'shelf.jpg')])
  vi.mocked(smallerPhoto).mockResolvedValue(smaller)
  vi.mocked(sendMedia).mockRejectedValueOnce(new Error('The network has gone.'))
  vi.mocked(sendMedia).mockResolvedValue({ file: { id: 'a', path: 'a.jpg', size: 5 } })
  const scope = effectScope()
  const { list, choose, retry } = scope.run(() => useUploads({ most: 3 }))!
  choose()
  await vi.waitUntil(() => list.value[0]?.state === 'failed')
  retry(list.value[0]!.id)
  await vi.waitUntil(() => list.value[0]?.state === 'done')
  expect(vi.mocked(sendMedia).mock.calls.map(([file]) => file)).toEqual([smaller, smaller])
  expect(smallerPhoto).toHaveBeenCalledTimes(1)
  scope.stop()
})

it('an iPhone is asked to stay on before the album uses up the tap', () => {
  const request = vi.fn(async () => ({ release: async () => undefined }))
  Object.defineProperty(navigator, 'wakeLock', { value: { request }, configurable: true })
  vi.mocked(chooseFiles).mockReset().mockResolvedValue([])
  const scope = effectScope()
  scope.run(() => useUploads({ most: 3 }))!.choose()
  expect(request).toHaveBeenCalledBefore(vi.mocked(chooseFiles))
  scope.stop()
  Reflect.deleteProperty(navigator, 'wakeLock')
})

it('the next page hears of a photo for as long as it is to come', async () => {
  const isNoted = () => sessionStorage.length > 0
  const scope = effectScope()
  const { list, choose } = scope.run(() => useUploads({ most: 3 }))!
  vi.mocked(chooseFiles).mockResolvedValue([])
  choose()
  expect(isNoted()).toBe(true)
  document.dispatchEvent(new Event('pointerdown'))
  expect(isNoted()).toBe(false)

  let arrive = (): void => undefined
  vi.mocked(chooseFiles).mockResolvedValue([new File(['photo'], 'shelf.jpg')])
  vi.mocked(sendMedia).mockImplementation(
    () => new Promise((done) => (arrive = () => done({ file: { id: 'a', path: 'a.jpg', size: 5 } }))),
  )
  choose()
  await vi.waitUntil(() => list.value[0]?.state === 'sending')
  document.dispatchEvent(new Event('pointerdown'))
  // Another one is taken while the first is sent.
  choose()
  await vi.waitUntil(() => list.value.length === 2)
  expect(isNoted()).toBe(true)
  for (const photo of list.value) {
    await vi.waitUntil(() => photo.state === 'sending')
    arrive()
    await vi.waitUntil(() => photo.state === 'done')
  }
  expect(isNoted()).toBe(false)

  choose()
  scope.stop()
  expect(isNoted()).toBe(false)
})

it.each([
  { what: 'photo', type: 'image/jpeg', sends: 6 },
  // Each time it would begin anew.
  { what: 'film', type: 'video/mp4', sends: 2 },
])('a $what that the network breaks off goes out $sends times by itself', async ({ type, sends }) => {
  vi.useFakeTimers()
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  vi.mocked(isVideo).mockReturnValue(type.startsWith('video'))
  vi.mocked(chooseFiles).mockResolvedValue([new File(['file'], 'shelf', { type })])
  vi.mocked(sendMedia).mockReset()
  vi.mocked(sendMedia).mockImplementation(async (_file, { progress }) => {
    progress!(0.5)
    throw new RequestFailure('lost')
  })
  const scope = effectScope()
  const { list, choose, retry } = scope.run(() => useUploads({ most: 3, kinds: ['photo', 'video'] }))!
  choose()
  await vi.advanceTimersByTimeAsync(170_000)
  expect(sendMedia).toHaveBeenCalledTimes(sends)

  vi.mocked(sendMedia).mockResolvedValue({ file: { id: 'a', path: 'a', size: 5 } })
  retry(list.value[0]!.id)
  await vi.advanceTimersByTimeAsync(0)
  expect(list.value[0]!.state).toBe('done')
  scope.stop()
  vi.useRealTimers()
})
