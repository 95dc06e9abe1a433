import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { usePracticeStore } from './practice'

const { backend, signInColleague } = useDemoBackend()

it('a paper that comes late takes the place of none that was asked for since', async () => {
  signInColleague()
  const practice = usePracticeStore()
  let arrive = (): void => undefined
  const until = new Promise<void>((resolve) => (arrive = resolve))
  backend().controls.trouble({ path: 'front/enter', until, times: 1 })
  const enter = (id: string) => practice.enter({ from: 'list', id, type: '1' })
  const late = enter('practice-safety')
  const paper = await enter('practice-service')
  arrive()
  expect((await late).practiceId).toBe('practice-safety')
  expect(practice.practiceWriteData).toBe(paper)
})
