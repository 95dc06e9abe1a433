import { afterEach, expect, it, vi } from 'vitest'
import { fetchFirmPicture } from '@/api/appConfig'
import type { PhoneShell } from '@/commons/plugin/shell'
import { startApp } from '../../../tests/demoBackend'
import { keepStartPicture } from './startPicture'

vi.mock('@/commons/env', async (original) => ({ ...(await original<object>()), isAndroid: true }))
vi.mock('@/api/appConfig', async (original) => ({
  ...(await original<object>()),
  fetchFirmPicture: vi.fn(),
}))

afterEach(() => delete window.phoneShell)

it('a start picture with an encoded name is fetched once and found at its address', async () => {
  // The phone decodes every address that it is given.
  const files = new Set<string>()
  const entry = { localURL: '' }
  const download = vi.fn((_source: string, target: string, done: (file: object) => void) => {
    files.add(decodeURI(target))
    done(entry)
  })
  window.phoneShell = {
    files: {
      storageDirectory: 'file:///docs/',
      resolve: (path: string, done: (file: object) => void, failed: () => void) =>
        files.has(decodeURI(path))
          ? done({ ...entry, file: (size: (f: object) => void) => size({}) })
          : failed(),
    },
    createFileTransfer: () => ({ download }),
    network: { type: 'wifi' },
  } as unknown as PhoneShell
  startApp()
  vi.mocked(fetchFirmPicture).mockResolvedValue('https://learn.example/%E6%96%B0%E5%B9%B4.png')

  await keepStartPicture('u1')
  await keepStartPicture('u1')
  expect(download).toHaveBeenCalledOnce()
  const address = localStorage.getItem('start_img') ?? ''
  expect(address).toMatch(/%E6%96%B0%E5%B9%B4\.png$/)
  expect([...files]).toEqual([decodeURI(address)])
})

it('without a native shell, the start picture comes from the web', async () => {
  startApp()
  vi.mocked(fetchFirmPicture).mockResolvedValue('pictures/new-year.png')
  await keepStartPicture('u1')
  expect(localStorage.getItem('start_img')).toBe(`${location.origin}/pictures/new-year.png`)
})
