import { beforeEach, expect, it, vi } from 'vitest'
import { cacheValue, getCacheValue, removeCacheById } from './cacheData'
import { setGlobal, type GlobalRecord } from '@/commons/root'

// Slow like a phone's storage.
const store = vi.hoisted(() => new Map<string, string>())
vi.mock('@/commons/storage/keptValues', () => ({
  keptValue: async (key: string) => {
    const text = store.get(key)
    await new Promise((done) => setTimeout(done, 2))
    return text && JSON.parse(text)
  },
  changeKept: async (key: string, change: (value: unknown) => unknown) => {
    await new Promise((done) => setTimeout(done, 2))
    store.set(key, JSON.stringify(change(JSON.parse(store.get(key) ?? 'null') ?? undefined)))
  },
}))

const signIn = (id: string) => setGlobal({ currentUser: { id } as GlobalRecord['currentUser'] })

beforeEach(() => {
  store.clear()
  signIn('anna')
})

it('loses no field when several are kept at once, and removes one draft alone', async () => {
  void cacheValue('title', '如何使用灭火器', 'question')
  void cacheValue('tags', ['安全'], 'question')
  void cacheValue('text', undefined, 'article')
  expect(await getCacheValue('question')).toEqual({ title: '如何使用灭火器', tags: ['安全'] })

  void removeCacheById('question')
  expect(await getCacheValue('question')).toEqual({})
  expect(await getCacheValue('article')).toEqual({ text: '' })
})

it('shows nobody the drafts of a colleague on the same phone', async () => {
  void cacheValue('title', 'mine', 'question')
  signIn('bert')
  expect(await getCacheValue('question')).toEqual({})
  signIn('anna')
  expect(await getCacheValue('question')).toEqual({ title: 'mine' })
})

it('a draft that nobody has touched for three months goes, whoever has written it', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-01-01') })
  store.set('cache_ask_data', JSON.stringify({ bert: { article: { title: 'of an earlier release' } } }))
  await cacheValue('title', 'new', 'question')
  vi.setSystemTime(new Date('2027-03-15'))
  await cacheValue('text', 'newer', 'question')
  vi.setSystemTime(new Date('2027-05-15'))
  await cacheValue('text', 'newest', 'work')
  vi.useRealTimers()
  expect(await getCacheValue('question')).toEqual({ title: 'new', text: 'newer' })
  expect(store.get('cache_ask_data')).not.toContain('of an earlier release')
})
