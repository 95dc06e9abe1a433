/*
 * Checks that the same failing question rejects for a learner who waits, but resolves to null once
 * leave has voided it.
 */
import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useAssistant } from './useAssistant'

const { backend, signInColleague } = useDemoBackend()

it('whoever has left hears no more of a question that fails', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'assistant', status: 500 })
  const { ask, leave } = useAssistant()
  await expect(ask('你好')).rejects.toThrow()
  const late = ask('你好')
  leave()
  expect(await late).toBeNull()
})
