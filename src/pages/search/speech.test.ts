/*
 * Checks how speak handles a token that is refused and a reply that comes too late. The speech
 * service and the browser's playing are replaced, so the tests count requests and sounds.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fetchSpeech, fetchSpeechToken } from '@/api/search'
import { forgetAsked } from '@/commons/session/askOnce'
import { speak, stopSpeaking } from './speech'

vi.mock('@/api/search', () => ({
  fetchSpeech: vi.fn(),
  fetchSpeechToken: vi.fn(),
  refusedSpeechToken: 502,
}))
const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
const sound = new Blob(['sound'], { type: 'audio/mpeg' })

beforeEach(() => {
  vi.clearAllMocks()
  // askOnce keeps the token between calls; without this a test would start with the token of the
  // one before.
  forgetAsked()
  vi.mocked(fetchSpeechToken).mockResolvedValueOnce('old').mockResolvedValue('new')
})

it('a token that has run out is replaced once, and serves from then on', async () => {
  vi.mocked(fetchSpeech).mockResolvedValueOnce(502).mockResolvedValue(sound)
  await speak('你好')
  await speak('再见')
  expect(vi.mocked(fetchSpeech).mock.calls).toEqual([
    ['你好', 'old'],
    ['你好', 'new'],
    ['再见', 'new'],
  ])
  expect(play).toHaveBeenCalledTimes(2)
})

// Two tokens are fetched, 'old' and 'new'. The second refusal finds hasNewToken set and throws
// instead of asking again.
it('a service that refuses the new token, too, is not asked for ever', async () => {
  vi.mocked(fetchSpeech).mockResolvedValue(502)
  await expect(speak('你好')).rejects.toThrow('502')
  expect(fetchSpeechToken).toHaveBeenCalledTimes(2)
})

it('a reply that comes after the learner has gone on stays silent', async () => {
  vi.mocked(fetchSpeech).mockResolvedValue(sound)
  const reply = speak('你好')
  // Called while the token is still awaited: it voids the question, so the sound is dropped on
  // arrival.
  stopSpeaking()
  await reply
  expect(play).not.toHaveBeenCalled()
})
