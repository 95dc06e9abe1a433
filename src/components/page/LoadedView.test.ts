import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, type Component } from 'vue'
import { usePagedList } from '@/commons/lists/usePagedList'
import { useLoaded } from '@/commons/lists/useLoaded'
import { root } from '@/commons/root'
import ListScroll from '../list/ListScroll.vue'
import LoadedView from './LoadedView.vue'

it('what has failed is asked for once when the network is back', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe(): void {}
      disconnect(): void {}
    },
  )
  const fetchIt = vi.fn().mockRejectedValue(new Error('no network'))
  const fetchPage = vi.fn().mockRejectedValue(new Error('no network'))
  const screen = mount(
    defineComponent(() => {
      const thing = useLoaded(() => 'id', fetchIt)
      const list = usePagedList(fetchPage)
      void list.reload()
      return () => [h(LoadedView as Component, { of: thing }), h(ListScroll as Component, { list })]
    }),
  )
  await vi.waitFor(() => expect(screen.findAll('button')).toHaveLength(2))

  root.isConnectNetwork = false
  await nextTick()
  root.isConnectNetwork = true
  await vi.waitFor(() => expect(fetchPage).toHaveBeenCalledTimes(2))
  await vi.waitFor(() => expect(screen.findAll('button')).toHaveLength(2))
  expect([fetchIt, fetchPage].map(({ mock }) => mock.calls.length)).toEqual([2, 2])
})
