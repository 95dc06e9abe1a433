import { expect, it } from 'vitest'
import { getAllVotes } from '@/api/class/votes'
import { setGlobal } from '@/commons/root'
import { useDemoBackend } from '../../../../tests/demoBackend'
import { beginVote, publishVote } from './keptVote'

const { backend, signInColleague } = useDemoBackend()

it('a vote whose name and end were corrected after a lost answer is published once', async () => {
  setGlobal({ currentUser: signInColleague('teacher') })
  const classId = 'class-lead'
  const names = async () => (await getAllVotes(classId)).map(({ name }) => name)
  const before = await names()
  const draft = await beginVote(classId, '')
  draft.change({ name: 'Fruit', endTime: Date.now() + 60_000 })
  const { trouble } = backend().controls
  trouble({ method: 'POST', path: 'vote/front/app', cut: 'answer', times: 1 })
  // Before it is sent, the list can be read; afterwards, it can't.
  trouble({ method: 'GET', path: 'vote/front', delay: 1, times: 1 })
  trouble({ method: 'GET', path: 'vote/front', status: 500 })
  await expect(publishVote(draft, classId, '')).rejects.toThrow()
  backend().controls.calm()

  draft.change({ name: 'Fruits', endTime: Date.now() + 120_000 })
  expect(await publishVote(draft, classId, '')).toBe(false)
  expect(await names()).toEqual(['Fruit', ...before])
})
