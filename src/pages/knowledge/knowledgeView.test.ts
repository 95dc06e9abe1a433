/*
 * Runs `readKnowledge` and `readerOptions` against a demo backend whose answers can be held back.
 * It shows which requests an item has to wait for and which it can do without.
 */
import { beforeEach, expect, it } from 'vitest'
import { setGlobal } from '@/commons/root'
import { atMost } from '@/commons/time/wait'
import { useDemoBackend } from '../../../tests/demoBackend'
import { readKnowledge } from './knowledgeView'
import { readerOptions } from './readerOptions'

const { backend, signInColleague } = useDemoBackend()
beforeEach(() => setGlobal({ currentUser: signInColleague() }))

/** Answers at this address hang until the function is called. */
function hang(path: string): () => void {
  // A promise runs its function at once, so `release` is already the real one when it is returned.
  let release = (): void => undefined
  backend().controls.trouble({ path, until: new Promise<void>((resolve) => (release = resolve)) })
  return release
}

it('an item opens though the firm’s rules hang, but never without the firm’s mark', async () => {
  // The phone has no mark yet, so the item waits for the rule: after 1500 ms there is still
  // nothing.
  const release = hang('rule-config')
  const first = readKnowledge('knowledge-phrases')
  expect(await atMost(1500, first)).toBeUndefined()
  release()
  expect(await first).toMatchObject({ view: { as: 'document' } })
  expect(localStorage.getItem('COURSE_WATERMAKING')).toContain('knowledge')

  backend().controls.calm()
  // Now the mark of the first reading is stored, and the item opens while the rule still hangs.
  const releaseAgain = hang('rule-config')
  expect(await readKnowledge('knowledge-phrases')).toMatchObject({ view: { as: 'document' } })
  releaseAgain()
})

it('a document on the phone opens though nobody tells whether it is collected', async () => {
  const { item } = await readKnowledge('knowledge-phrases')
  // Held back only after the item was read; the options then come with an empty `collectId`.
  const release = hang('system/collect')
  expect(await readerOptions(item)).toMatchObject([{}, {}, { collectId: '' }, {}])
  release()
})
