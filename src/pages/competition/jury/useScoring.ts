import { isScoringOver } from '@/api/scores'
import { showFailure } from '@/commons/failure'
import { backFromHere } from '@/commons/navigation/stillHere'
import { showToast } from '@/commons/toast'
import { useOnce, type Once } from '@/commons/useOnce'

/**
 * The task of a judge's button: it sends a score and goes back. `send` gives the words for a score that the platform
 * has taken, and nothing where there was none to send. When the time for scores is over, the judge comes back, too.
 */
export function useScoring(send: () => Promise<string | undefined>): Once<[], void> {
  return useOnce(async () => {
    const leave = backFromHere()
    try {
      const success = await send()
      if (!success) return
      showToast(success)
      leave()
    } catch (failure) {
      showFailure(failure)
      if (isScoringOver(failure)) leave()
    }
  })
}
