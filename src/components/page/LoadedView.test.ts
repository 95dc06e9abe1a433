import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { usePagedList } from '@/commons/lists/usePagedList'
import { useLoaded } from '@/commons/lists/useLoaded'
import { root } from '@/commons/root'
import ListScroll from '../list/ListScroll.vue'
import LoadedView from './LoadedView.vue'

afterEach(() => vi.unstubAllGlobals())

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
  const thing = useLoaded(() => 'id', fetchIt)
  const list = usePagedList<{ id: string }>(fetchIt)
  void list.reload()
  const slots = { default: () => 'there' }
  const places = [
    mount(LoadedView, { props: { of: thing }, slots }),
    mount(ListScroll<{ id: string }>, { props: { list }, slots }),
  ]
  const areFailed = () => vi.waitFor(() => places.forEach((place) => place.get('button')))
  await areFailed()
  expect(fetchIt).toHaveBeenCalledTimes(2)

  root.isConnectNetwork = false
  await nextTick()
  root.isConnectNetwork = true
  await nextTick()
  await areFailed()
  expect(fetchIt).toHaveBeenCalledTimes(4)
})
