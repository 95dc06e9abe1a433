import { beforeEach, expect, it, vi } from 'vitest'
import { cacheValue, getCacheValue, removeCacheById } from './cacheData'
import { setGlobal, type GlobalRecord } from '@/commons/root'
import { showToast } from '@/commons/toast'

// Slow like a phone's storage.
const store = vi.hoisted(() => new Map<string, string>())
/** What a full phone refuses. */
const refuses = vi.hoisted(() => ({ reading: false, writing: false, storing: false }))
vi.mock('@/commons/toast')
vi.mock('@/commons/storage/keptValues', () => ({
  keptValue: async (key: string) => {
    if (refuses.reading) throw new DOMException('', 'UnknownError')
    const text = store.get(key)
    await new Promise((done) => setTimeout(done, 2))
    return text && JSON.parse(text)
  },
  changeKept: async (key: string, change: (value: unknown) => unknown) => {
    await new Promise((done) => setTimeout(done, 2))
    if (refuses.writing) throw new DOMException('', 'QuotaExceededError')
    store.set(key, JSON.stringify(change(JSON.parse(store.get(key) ?? 'null') ?? undefined)))
  },
}))

const setItem = Storage.prototype.setItem
vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, ...entry) {
  if (refuses.storing) throw new DOMException('', 'QuotaExceededError')
  setItem.apply(this, entry)
})

const signIn = (id: string) => setGlobal({ currentUser: { id } as GlobalRecord['currentUser'] })

beforeEach(() => {
  store.clear()
  localStorage.clear()
  Object.assign(refuses, { reading: false, writing: false, storing: false })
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

it.each([{ reading: false }, { reading: true }])(
  'while the database keeps nothing (reading fails: $reading), drafts lie elsewhere, and what was sent never comes back',
  async ({ reading }) => {
    vi.useFakeTimers({ toFake: ['Date'] })
    const later = () => vi.setSystemTime(Date.now() + 1000)
    await cacheValue('title', 'old', 'question')
    await cacheValue('text', 'old', 'question')
    later()
    Object.assign(refuses, { reading, writing: true })
    await cacheValue('title', 'new', 'question')
    expect(await getCacheValue('question')).toMatchObject({ title: 'new' })
    // A full phone has no room for copies.
    expect(localStorage.getItem('cache_ask_data')).not.toContain('old')
    refuses.reading = false
    expect(await getCacheValue('question')).toEqual({ title: 'new', text: 'old' })

    later()
    refuses.reading = reading
    await removeCacheById('question')
    expect(await getCacheValue('question')).toEqual({})
    later()
    await cacheValue('title', 'next', 'question')
    refuses.reading = refuses.writing = false
    expect(await getCacheValue('question')).toEqual({ title: 'next' })
    await cacheValue('title', 'other', 'article')
    expect(localStorage).toHaveLength(0)
    expect(await getCacheValue('question')).toEqual({ title: 'next' })
    vi.useRealTimers()
  },
)

it('a phone that has no room at all is told of once, and the page remembers the draft', async () => {
  Object.assign(refuses, { reading: true, writing: true, storing: true })
  await cacheValue('title', 'on this page', 'question')
  await cacheValue('text', 'too', 'question')
  expect(await getCacheValue('question')).toEqual({ title: 'on this page', text: 'too' })
  expect(vi.mocked(showToast).mock.calls).toEqual([['本机存储已满，文字只在本页，请尽快提交']])
})
