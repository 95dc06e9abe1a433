import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, nextTick, ref, type Ref } from 'vue'
import { noteTouch } from '@/commons/navigation/untouched'
import { root } from '@/commons/root'
import { useMedia, type Media } from './useMedia'

const app = vi.hoisted(() => ({ isWechat: false }))
vi.mock('@/commons/env', async (original) => ({
  ...(await original<object>()),
  get isWechat() {
    return app.isWechat
  },
}))

function mediaFrom(start: number, src = ref('http://files/a.mp4')): Media {
  let media!: Media
  const host = defineComponent({
    setup: () => {
      media = useMedia({ src: () => src.value, start, autoplay: false }, () => undefined)
      return () => null
    },
  })
  mount(host)
  return media
}

it.each([
  { movedTo: undefined, begins: 40 },
  { movedTo: 80, begins: 80 },
])('begins where the learner stopped or moves it ($movedTo), and stays there', ({ movedTo, begins }) => {
  const media = mediaFrom(40)
  const audio = Object.assign(new EventTarget(), { duration: 300, currentTime: 0 }) as HTMLMediaElement
  media.attach(audio)
  audio.dispatchEvent(new Event('loadedmetadata'))
  if (movedTo) media.seek(movedTo)
  // iPhones forget the place until there is something to play.
  audio.currentTime = 0
  audio.dispatchEvent(new Event('canplay'))
  expect(audio.currentTime).toBe(begins)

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

it('in the learner’s pocket, sound follows sound, but none begins because the question about mobile data has gone', async () => {
  const audioOf = async (src: Ref<string>): Promise<Media> => {
    const media = mediaFrom(0, src)
    media.play()
    const audio = Object.assign(new EventTarget(), { play: vi.fn(), removeAttribute: vi.fn(), load: vi.fn() })
    media.attach(audio as never)
    src.value = 'http://files/a.mp3'
    await nextTick()
    return media
  }
  root.isResume = false
  expect((await audioOf(ref('http://files/a.mp3'))).wantsToPlay).toBe(true)
  expect((await audioOf(ref(''))).wantsToPlay).toBe(false)
  root.isResume = true
  expect((await audioOf(ref(''))).wantsToPlay).toBe(true)
})

it('where WeChat holds a film back, its bridge lets it begin; not before a touch, nor after a pause', async () => {
  const answers: (() => void)[] = []
  app.isWechat = true
  window.WeixinJSBridge = { invoke: (_action, _options, done) => void answers.push(done) }
  const open = (wish?: 'wanted') => {
    const src = ref('http://files/a.mp4')
    const media = mediaFrom(0, src)
    if (wish) media.play()
    const film = Object.assign(new EventTarget(), {
      networkState: 0,
      NETWORK_EMPTY: 0,
      removeAttribute: vi.fn(),
      load: vi.fn(() => film.src && film.dispatchEvent(new Event('loadedmetadata'))),
      play: vi.fn(async () => {
        if (!film.load.mock.calls.length) throw new DOMException('', 'NotAllowedError')
      }),
      pause: vi.fn(),
      src: '',
    })
    media.attach(film as never)
    return { media, film }
  }
  const answer = (): void => answers.splice(0).forEach((done) => done())

  const forwarded = open('wanted')
  expect(forwarded.media.wantsToPlay).toBe(false)
  noteTouch()
  root.isConnectNetwork = false
  await nextTick()
  root.isConnectNetwork = true
  await nextTick()
  answer()
  expect(forwarded.film.play).not.toHaveBeenCalled()

  const [paused, wanted, asked] = [open('wanted'), open('wanted'), open()]
  paused.media.pause()
  answer()
  expect(paused.film.play).not.toHaveBeenCalled()
  expect(wanted.film.play).toHaveBeenCalledOnce()

  // The tap was too long ago for the browser, but not for its learner.
  asked.media.play()
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  answer()
  expect(asked.film.play).toHaveBeenCalledTimes(2)
  expect(asked.media.wantsToPlay).toBe(true)
})
