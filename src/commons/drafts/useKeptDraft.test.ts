/*
 * Checks how a draft is written to slow storage, shared between screens, sent and ended. A map
 * stands in for the phone's storage and, like the open drafts, lasts for the whole run, so tests
 * use draft ids of their own. One entry holds everything, by user id and then by draft id.
 */
import { expect, it, vi } from 'vitest'
import { setGlobal, type GlobalRecord } from '@/commons/root'
import { useKeptDraft } from './useKeptDraft'

// Slow like a phone's storage.
const store = vi.hoisted(() => new Map<string, string>())
// Vitest lifts this above the imports, which is why the map is made in `vi.hoisted`.
vi.mock('@/commons/storage/keptValues', () => ({
  keptValue: async (key: string) => {
    await new Promise((done) => setTimeout(done, 2))
    return JSON.parse(store.get(key) ?? 'null') ?? undefined
  },
  changeKept: async (key: string, change: (value: unknown) => unknown) => {
    await new Promise((done) => setTimeout(done, 2))
    // Read and write happen in one step after the delay, so overlapping changes don't undo each
    // other.
    store.set(key, JSON.stringify(change(JSON.parse(store.get(key) ?? 'null') ?? undefined)))
  },
}))

const nothing = { title: '', text: '' }
const kept = (): unknown => JSON.parse(store.get('cache_ask_data') ?? '{}')
setGlobal({ currentUser: { id: 'anna' } as GlobalRecord['currentUser'] })

it('keeps what was typed last, and with the first change all that it began with', async () => {
  const draft = useKeptDraft('post-7', nothing)
  await draft.isFound
  draft.begin({ title: 'Stored', text: 'stored' })
  // `begin` only lays its fields aside; the first `change` starts the writing.
  expect(kept()).toEqual({})
  // Writing waits for `isFound` first, so the three titles merge and only 'Sto' is written, along
  // with the text from `begin`.
  for (const title of ['S', 'St', 'Sto']) draft.change({ title })
  expect(useKeptDraft('post-7', nothing)).toBe(draft)
  await vi.waitFor(() =>
    expect(kept()).toMatchObject({ anna: { 'post-7': { title: 'Sto', text: 'stored' } } }),
  )
})

it('what was sent never comes back, however late a change arrives', async () => {
  const draft = useKeptDraft('new', nothing)
  // Not awaiting `isFound` is deliberate: the write is still pending when `end` drops it.
  draft.change({ title: 'Sent', text: 'at once' })
  const ending = draft.end()
  draft.change({ text: 'a late picture' })
  await ending
  const next = useKeptDraft('new', nothing)
  await next.isFound
  expect(next.fields.value).toEqual(nothing)
})

it.each([
  { what: 'arrived', fails: false, typedSince: false, found: '' },
  { what: 'not arrived', fails: true, typedSince: false, found: 'Sent' },
  { what: 'arrived while more was typed', fails: false, typedSince: true, found: 'Sent and more' },
])('a later visit begins once the text has $what', async ({ fails, typedSince, found }) => {
  const first = useKeptDraft('composer', nothing)
  await first.isFound
  first.change({ title: 'Sent' })
  let answer = (): void => undefined
  const sending = first.send(
    () => new Promise<void>((resolve, reject) => (answer = fails ? () => reject(new Error()) : resolve)),
  )
  // During a sending the draft isn't shared: this one is new, and reads storage only once the
  // outcome is known.
  const next = useKeptDraft('composer', nothing)
  expect(next).not.toBe(first)
  // Nothing has been awaited since the first change, so storage receives 'Sent and more' alone. It
  // differs from what was sent, so the draft isn't ended.
  if (typedSince) first.change({ title: 'Sent and more' })
  answer()
  await sending.catch(() => undefined)
  await next.isFound
  expect(next.fields.value.title).toBe(found)
  next.change({ title: 'Next' })
  // The rows share one draft id, so each leaves it empty for the next.
  await next.end()
})

it('a draft that nobody has touched follows the newest record', async () => {
  await useKeptDraft('verdict', { agrees: true }).isFound
  // Nothing was found or typed, so the first draft isn't shared and this one starts from its own
  // record.
  expect(useKeptDraft('verdict', { agrees: false }).fields.value.agrees).toBe(false)
})
