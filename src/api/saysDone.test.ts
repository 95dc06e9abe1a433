import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { confirmDesktop } from './accountSetup'
import { saveTopicAndExpertUrl } from './community/mine'

const { backend } = useDemoBackend()

it.each([
  { says: '{"result":"success"}', isDone: true },
  { says: '{"result":1}', isDone: true },
  { says: '{"result":"1"}', isDone: true },
  { says: 'success', isDone: true },
  { says: 'true', isDone: true },
  { says: '{"result":0}', isDone: false },
  { says: '{"result":"fail"}', isDone: false },
])('a platform that says $says has done it: $isDone', async ({ says, isDone }) => {
  backend().controls.trouble({ path: '', body: says })
  const answers = [saveTopicAndExpertUrl(['topic'], []), confirmDesktop('key')]
  expect(await Promise.all(answers)).toEqual([isDone, isDone])
})
