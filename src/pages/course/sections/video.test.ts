import { afterEach, expect, it } from 'vitest'
import { root } from '@/commons/root'
import { soundNow } from './video'

const main = { def: 0, name: '', path: 'film.mp4', size: 0 }
const sound = { def: 4, name: '', path: 'sound.mp3', size: 0 }
const heardInPage = { ...main, path: 'https://phone/film.mp4' }

afterEach(() => {
  root.isConnectNetwork = true
})

it.each([
  { film: 'on the platform', files: [main, sound], heard: sound },
  { film: 'on the platform, without a sound', files: [main], heard: undefined },
  { film: 'on the phone', heardInPage, files: [main, sound], heard: sound },
  { film: 'on the phone, before the platform has answered', heardInPage, files: [], heard: heardInPage },
  { film: 'on the phone, in a tunnel', heardInPage, files: [main, sound], isCut: true, heard: heardInPage },
])('a film $film', ({ heardInPage, files, isCut, heard }) => {
  root.isConnectNetwork = !isCut
  expect(soundNow({ main, files, heardInPage })).toBe(heard)
})
