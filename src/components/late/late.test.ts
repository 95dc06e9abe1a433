import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { lateExtra } from './late'

it('what a late part offers reaches the screen that asks for it', async () => {
  const pause = vi.fn()
  const Player = defineComponent({
    setup(_, { expose }) {
      expose({ pause })
      return () => h('video')
    },
  })
  const LatePlayer = lateExtra(() => Promise.resolve({ default: Player }))
  const player = ref<{ pause?: () => void }>()
  mount({ render: () => h(LatePlayer, { ref: player }) })
  expect(player.value?.pause).toBeUndefined()
  await flushPromises()
  player.value?.pause?.()
  expect(pause).toHaveBeenCalledOnce()
})
