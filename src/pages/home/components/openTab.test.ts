import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { openPath } from '@/commons/navigation/screens'
import { useHomeStore } from '@/store/home/home'
import { useLoginStore } from '@/store/account/login'
import { openTab } from './openTab'

vi.mock('@/commons/navigation/screens')

const entryOf = (url: string, more = {}) => ({
  id: '1',
  name: 'Tab',
  url,
  sort: 1,
  show: 1,
  img: '',
  ...more,
})

beforeEach(() => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
  useHomeStore().$patch({ homeConfig: 'config', homeNewId: 'firm', homeSelectCompony: 'unit' })
})

it.each([
  { entry: entryOf('/home/course'), path: '/home/course', query: { comeFrom: 'home', name: 'Tab' } },
  { entry: entryOf('/business-home'), path: '/business-home', query: { id: 'unit' } },
  { entry: entryOf('/home/new'), path: '/home/new/firm', query: { title: 'Tab' } },
  { entry: entryOf('/home/new', { businessId: 'b' }), path: '/home/new/b', query: { title: 'Tab' } },
  { entry: entryOf('/home/discovery'), path: '/home/discovery', query: { name: 'Tab' } },
])('the tab $entry.url opens $path', async ({ entry, path, query }) => {
  useLoginStore().isLogin = true
  await openTab(entry)
  expect(openPath).toHaveBeenCalledExactlyOnceWith(path, { query: expect.objectContaining(query) })
})

it.each([
  { url: '/home/profile', path: '/home/profile' },
  { url: '/home/course', path: '/login', query: { redirect: '/home/course' } },
  { url: '/business-home', path: '/business-home' },
])('the tab $url leads a visitor to $path', async ({ url, path, query = {} }) => {
  await openTab(entryOf(url))
  expect(openPath).toHaveBeenCalledExactlyOnceWith(path, { query: expect.objectContaining(query) })
})
