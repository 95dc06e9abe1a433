import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import CShortVideo from './CShortVideo.vue'

it('a film that an iPhone doesn’t begin by itself plays with a tap; only the next one closes it', async () => {
  const refusal = new DOMException('', 'NotAllowedError')
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValueOnce(refusal).mockResolvedValue()
  const film = mount(CShortVideo, { props: { src: 'http://files/a.mp4' } })
  const video = film.get('video')
  // To save power, the phone fetches no more than this.
  await video.trigger('loadedmetadata')
  await flushPromises()
  await video.trigger('click')
  expect(play).toHaveBeenCalledTimes(2)
  expect(film.emitted('tapCallback')).toBeUndefined()
  await video.trigger('click')
  expect(film.emitted('tapCallback')).toHaveLength(1)
})
