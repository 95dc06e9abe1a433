/*
 * Checks that a draft outlives a page load, belongs to one person, and empties once what was sent
 * has arrived. A page load is played by importing the modules afresh: what they hold in memory is
 * lost, sessionStorage stays. Storage is therefore cleared between tests, but not between two
 * loads within one.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { GlobalRecord } from '@/commons/root'

/** The page begins anew: only the phone's storage remains. */
async function reload() {
  // Without this, the second import would return the same modules, with drafts and user still in
  // memory, and nothing would have to come from storage.
  vi.resetModules()
  const { useDraft } = await import('./useDraft')
  // Imported after the reset as well, so that it is the instance `useDraft` reads; a static import
  // would sign in on another copy.
  const { setGlobal } = await import('@/commons/root')
  const signIn = (id: string) => setGlobal({ currentUser: { id } as GlobalRecord['currentUser'] })
  return { useDraft, signIn }
}

beforeEach(() => sessionStorage.clear())

it('what was begun before the phone knew who is signed in outlives a reload', async () => {
  const start = await reload()
  const text = start.useDraft('feedback', '')
  text.value = 'The video'
  // The watcher runs synchronously: the text has moved to anna's name in storage before the next
  // load.
  start.signIn('anna')

  const next = await reload()
  next.signIn('anna')
  expect(next.useDraft('feedback', '').value).toBe('The video')
  next.signIn('bert')
  expect(next.useDraft('feedback', '').value).toBe('')
})

it('a page that learns late who is signed in finds what they had begun', async () => {
  const start = await reload()
  start.signIn('anna')
  start.useDraft('feedback', '').value = 'The video'

  const next = await reload()
  const text = next.useDraft('feedback', '')
  // The text lies under anna's name, while this draft still has nobody's.
  expect(text.value).toBe('')
  next.signIn('anna')
  expect(text.value).toBe('The video')
})

it('a later visit begins anew once the text has arrived, and keeps what was typed since', async () => {
  const { useDraft } = await reload()
  for (const typedSince of ['', 'Another one']) {
    const text = useDraft('feedback', '')
    text.value = 'The video'
    let arrive = (): void => undefined
    // `send` calls the task at once, so `arrive` is already the real resolver here.
    const sending = text.send(() => new Promise<void>((resolve) => (arrive = resolve)))
    const next = useDraft('feedback', '')
    expect(next.isFree).toBeInstanceOf(Promise)
    if (typedSince) next.value = typedSince
    arrive()
    // `send` hung its own clean-up on `isFree` first, so the mark is gone when this wait ends.
    await Promise.all([sending, next.isFree])
    expect(next.value).toBe(typedSince)
    expect(useDraft('feedback', '').isFree).toBeUndefined()
  }
})

it('while nobody has typed, the newest record shows, also after a change that was saved', async () => {
  const { useDraft } = await reload()
  const before = useDraft('broadcast', { name: 'Old' })
  before.value = { name: 'New' }
  await before.send(() => Promise.resolve())
  expect(useDraft('broadcast', { name: 'New' }).value).toEqual({ name: 'New' })
})
