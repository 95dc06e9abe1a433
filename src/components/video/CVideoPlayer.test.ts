import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import CHostedVideo from './CHostedVideo.vue'
import CVideo from './CVideo.vue'
import CVideoPlayer from './CVideoPlayer.vue'

it.each([
  { setting: 'https://host.example/player.js sha384-a', player: CHostedVideo },
  { setting: '', player: CVideo },
])(
  'a stream plays in the player of its host, or without one ("$setting") in the page',
  ({ setting, player }) => {
    vi.stubEnv('VITE_HOSTED_PLAYER', setting)
    const film = mount(CVideoPlayer, {
      props: { playerOptions: { sources: [{ src: 'https://files/a.m3u8' }] }, streamPlayer: 'hosted' },
      global: { stubs: { CHostedVideo: true, CVideo: true } },
    })
    expect(film.findComponent(player).exists()).toBe(true)
  },
)
