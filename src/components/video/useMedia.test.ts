import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { useMedia, type Media } from './useMedia'

function mediaFrom(start: number): Media {
  let media!: Media
  const host = defineComponent({
    setup: () => {
      media = useMedia({ src: () => 'http://files/a.mp4', start, autoplay: false }, () => undefined)
      return () => null
    },
  })
  mount(host)
  return media
}

it('begins where the learner stopped, and stays where the learner moves it', () => {
  const media = mediaFrom(40)
  const audio = Object.assign(new EventTarget(), { duration: 300, currentTime: 0 }) as HTMLMediaElement
  media.attach(audio)
  audio.dispatchEvent(new Event('loadedmetadata'))
  // iPhones forget the place until there is something to play.
  audio.currentTime = 0
  audio.dispatchEvent(new Event('canplay'))
  expect(audio.currentTime).toBe(40)

  media.seek(120)
  audio.dispatchEvent(new Event('canplay'))
  expect(audio.currentTime).toBe(120)
})

it('leaves the cover in its place where a film begins at its beginning', () => {
  const jump = vi.fn()
  const film = Object.defineProperty(new EventTarget(), 'currentTime', { get: () => 0, set: jump })
  mediaFrom(0).attach(film as HTMLMediaElement)
  film.dispatchEvent(new Event('loadedmetadata'))
  film.dispatchEvent(new Event('canplay'))
  expect(jump).not.toHaveBeenCalled()
})
