import { isScoringOver } from '@/api/scores'
import { showFailure } from '@/commons/failure'
import { backFromHere } from '@/commons/navigation/stillHere'
import { showToast } from '@/commons/toast'
import { useOnce, type Once } from '@/commons/useOnce'

/**
 * What the judge's button does: `send` gives the words for a score that the platform has taken, and nothing where there
 * was none to send. After that, or when the time is over, the screen has served.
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
