import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, KeepAlive, nextTick, ref } from 'vue'
import { wechatConfig } from './jweixinConfig'
import { useWeChatShare } from './useWeChatShare'

vi.mock('./jweixinConfig')

it('a screen that somebody comes back to is shared by its own name again, and not while it is away', async () => {
  const title = ref<string>()
  const Screen = defineComponent(() => {
    useWeChatShare(() => (title.value ? { title: title.value, type: 'course' } : undefined))
    return () => null
  })
  const isShown = ref(true)
  mount(() => h(KeepAlive, () => (isShown.value ? h(Screen) : null)))
  const told = vi.mocked(wechatConfig).mock.calls
  const titles = (): unknown[] => told.map(([share]) => share?.title)

  title.value = 'Fire safety'
  await nextTick()
  expect(titles()).toEqual(['Fire safety'])

  isShown.value = false
  await nextTick()
  title.value = 'First aid'
  await nextTick()
  expect(titles()).toEqual(['Fire safety'])

  isShown.value = true
  await nextTick()
  expect(titles()).toEqual(['Fire safety', 'First aid'])
})
