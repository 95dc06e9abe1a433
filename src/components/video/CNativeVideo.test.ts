import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import CNativeVideo from './CNativeVideo.vue'

const send = vi.hoisted(() => vi.fn())
vi.mock('@/commons/phone/playerLine', () => ({ usePlayerLine: () => send }))
vi.mock('@/commons/navigation/history', async (original) => ({
  ...(await original<object>()),
  currentRoute: () => ({}),
}))

it('the phone’s own player plays nothing while the learner is asked about mobile data', async () => {
  const src = 'http://files/a.mp4'
  const props = { options: { sources: [{ src }] }, src, start: 0, isStream: false }
  const film = mount(CNativeVideo, { props })
  const playAfter = async (src: string): Promise<void> => {
    await film.setProps({ src })
    send.mockClear()
    film.vm.play()
  }
  await playAfter('')
  expect(send).not.toHaveBeenCalled()
  await playAfter(src)
  expect(send).toHaveBeenCalledOnce()
})
