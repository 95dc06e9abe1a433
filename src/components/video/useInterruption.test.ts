import { mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { ref } from 'vue'
import { root } from '@/commons/root'
import { useInterruption } from './useInterruption'

function film(begins: boolean): { isPlaying: () => boolean; play: () => void; pause: () => void } {
  const isPlaying = ref(begins)
  const play = (): boolean => (isPlaying.value = true)
  const pause = (): boolean => (isPlaying.value = false)
  let controls!: ReturnType<typeof useInterruption>
  mount({
    setup: () => {
      controls = useInterruption({ isPlaying: () => isPlaying.value, play, pause })
      return () => null
    },
  })
  return { isPlaying: () => isPlaying.value, ...controls }
}

afterEach(() => (root.isResume = true))

it('a film is silent while the app is put aside, also one that begins meanwhile, and goes on afterwards', () => {
  const begun = film(true)
  const late = film(false)
  root.isResume = false
  const opened = film(true)
  late.play()
  const films = [begun, late, opened]
  expect(films.map(({ isPlaying }) => isPlaying())).toEqual([false, false, false])
  root.isResume = true
  expect(films.map(({ isPlaying }) => isPlaying())).toEqual([true, true, true])
})

it('a film that the page has paused meanwhile, behind a question, stays so', () => {
  const { isPlaying, pause } = film(true)
  root.isResume = false
  pause()
  root.isResume = true
  expect(isPlaying()).toBe(false)
})
