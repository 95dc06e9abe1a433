import { mount } from '@vue/test-utils'
import { defineComponent, h, KeepAlive, nextTick, ref, shallowRef } from 'vue'
import { expect, it } from 'vitest'
import { closeTopmost, liesOnTop, useOnTop } from './onTop'

it.each(['its sheet opens late', 'the file of its sheet is late'])(
  'nothing lies on top of a screen that waits behind another one: %s',
  async (late) => {
    const isOpen = ref(false)
    const hasFile = ref(late === 'its sheet opens late')
    const Sheet = defineComponent(() => {
      useOnTop(isOpen)
      return () => h('p')
    })
    const Home = defineComponent(() => () => h('main', [hasFile.value && h(Sheet)]))
    const Search = defineComponent(() => () => h('main'))
    const screen = shallowRef(Home)
    const app = mount(() => h(KeepAlive, () => h(screen.value)))

    screen.value = Search
    await nextTick()
    isOpen.value = hasFile.value = true
    await nextTick()
    expect(isOpen.value).toBe(false)
    expect(liesOnTop()).toBe(false)

    screen.value = Home
    await expect.poll(() => isOpen.value).toBe(true)
    closeTopmost()
    expect(isOpen.value).toBe(false)
    app.unmount()
  },
)
