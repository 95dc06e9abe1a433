import { Setback } from '@/commons/failure'
import { showWaiting } from '@/commons/toast'
import { genseeStrings } from '../i18n'

const longest = 10_000
/** What arrives sooner needs no word. */
const untilShown = 300

/**
 * Sends what a learner has written in a room. They see that it is under way, and after ten seconds without a word that
 * it failed. `isLate` tells a `send` of several steps that it shall take no more of them.
 */
export async function sendInTime<Answer>(send: (isLate: () => boolean) => Promise<Answer>): Promise<Answer> {
  let isOver = false
  let endWaiting = (): void => undefined
  const sign = setTimeout(() => (endWaiting = showWaiting(genseeStrings.sending)), untilShown)
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Setback(genseeStrings.notSent)), longest)
  })
  try {
    return await Promise.race([send(() => isOver), tooLate])
  } finally {
    isOver = true
    clearTimeout(timer)
    clearTimeout(sign)
    endWaiting()
  }
}
