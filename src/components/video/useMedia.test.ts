import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { useMedia, type Media } from './useMedia'

it('begins where the learner stopped, and stays where the learner moves it', () => {
  let media!: Media
  const host = defineComponent({
    setup: () => {
      media = useMedia({ src: () => 'http://files/a.mp3', start: 40, autoplay: false }, () => undefined)
      return () => null
    },
  })
  mount(host)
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
