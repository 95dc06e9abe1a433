import { beforeEach, expect, it, vi } from 'vitest'
import type { GlobalRecord } from '@/commons/root'

/** The page begins anew: only the phone's storage remains. */
async function reload() {
  vi.resetModules()
  const { useDraft } = await import('./useDraft')
  const { setGlobal } = await import('@/commons/root')
  const signIn = (id: string) => setGlobal({ currentUser: { id } as GlobalRecord['currentUser'] })
  return { useDraft, signIn }
}

beforeEach(() => sessionStorage.clear())

it('what was begun before the phone knew who is signed in outlives a reload', async () => {
  const start = await reload()
  const text = start.useDraft('feedback', '')
  text.value = 'The video'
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
  expect(text.value).toBe('')
  next.signIn('anna')
  expect(text.value).toBe('The video')
})
