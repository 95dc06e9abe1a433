import { afterEach, expect, it } from 'vitest'
import { root } from '@/commons/root'
import { soundNow } from './video'

const main = { def: 0, name: '', path: 'film.mp4', size: 0 }
const sound = { def: 4, name: '', path: 'sound.mp3', size: 0 }

afterEach(() => {
  root.isConnectNetwork = true
})

it.each([
  { film: 'on the platform', isOnPhone: false, files: [main, sound], heard: sound },
  { film: 'on the platform, without a sound', isOnPhone: false, files: [main], heard: undefined },
  { film: 'on the phone', isOnPhone: true, files: [main, sound], heard: sound },
  { film: 'on the phone, before the platform has answered', isOnPhone: true, files: [], heard: main },
  { film: 'on the phone, in a tunnel', isOnPhone: true, files: [main, sound], isCut: true, heard: main },
])('a film $film', ({ isOnPhone, files, isCut, heard }) => {
  root.isConnectNetwork = !isCut
  expect(soundNow({ main, files, isOnPhone })).toBe(heard)
})
