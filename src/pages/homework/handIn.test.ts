import { expect, it, vi } from 'vitest'
import { setGlobal } from '@/commons/root'
import { useDemoBackend } from '../../../tests/demoBackend'
import { handIn } from './handIn'
import type { KeptDraft } from './useWorkDraft'

const { backend, signInColleague } = useDemoBackend()

it('after a failure only the same pictures have arrived, wherever the platform keeps them', async () => {
  setGlobal({ currentUser: signInColleague() })
  const draft = { keepSent: vi.fn(), settle: vi.fn() } as unknown as KeptDraft
  const handInWith = (picture: string): Promise<void> =>
    handIn(
      { taskId: 'task-summary', title: '现场', content: `见图<img src="${picture}">`, contentTxt: '见图' },
      draft,
    )
  await handInWith('https://cdn.example/photos/1.jpg')

  backend().controls.trouble({ path: 'study-task/submit', status: 500 })
  await handInWith('/files/photos/1.jpg')
  await expect(handInWith('/files/photos/2.jpg')).rejects.toThrow()
})
