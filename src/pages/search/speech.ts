import { fetchSpeech, fetchSpeechToken, refusedSpeechToken } from '@/api/search'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { askOnce } from '@/commons/session/askOnce'

const volume = 0.3
const replies = new LatestAnswer()
let reply: HTMLAudioElement | undefined

/**
 * Reads a reply aloud, in place of the one before. It rejects when the speech service is out of reach or refuses.
 * Without a token from the platform the reply stays silent: the learner can read it.
 */
export async function speak(words: string): Promise<void> {
  stopSpeaking()
  if (!import.meta.env.VITE_SPEECH_SERVICE) return
  const isLatest = replies.ask()
  const sound = await soundOf(words)
  if (!sound || !isLatest()) return
  reply = new Audio(URL.createObjectURL(sound))
  reply.volume = volume
  // A phone may forbid sounds that follow no tap.
  await reply.play().catch((refusal: unknown) => console.warn(String(refusal)))
}

export function stopSpeaking(): void {
  replies.void()
  reply?.pause()
  if (reply) URL.revokeObjectURL(reply.src)
  reply = undefined
}

/** A token may have run out since the last reply: then a new one gets one try. */
async function soundOf(words: string, hasNewToken = false): Promise<Blob | null> {
  const token = await askOnce('token of the speech service', fetchSpeechToken, hasNewToken).catch(
    (failure: unknown) => console.warn('The reply stays silent.', String(failure)),
  )
  if (!token) return null
  const answer = await fetchSpeech(words, token)
  if (typeof answer !== 'number') return answer
  if (answer === refusedSpeechToken && !hasNewToken) return soundOf(words, true)
  throw new Error(`The speech service refuses: ${answer}`)
}
