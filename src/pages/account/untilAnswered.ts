import { onUnmounted } from 'vue'
import { isRefusal } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { showToast } from '@/commons/toast'
import { waitForNetwork } from '@/commons/whenBackOnline'

const firstPatience = 10_000
/** Milliseconds; each further pause is longer by as much. */
const pauseBetweenTries = 3000

/**
 * For what a screen can do without for a while: it is asked for until there is an answer. Where the learner has left, or
 * the platform refuses, there is none. They hear of a slow network once, a little later.
 */
export function useUntilAnswered(): <Answer>(
  ask: (timeout?: number) => Promise<Answer>,
) => Promise<Answer | undefined> {
  let isLeft = false
  let unanswered = 0
  let slowNetworkTimer: ReturnType<typeof setTimeout> | undefined
  const tellLater = (): void => {
    clearTimeout(slowNetworkTimer)
    const tell = (): unknown => unanswered && showToast(commonsStrings.wifiSlowSpeed, { duration: 3000 })
    slowNetworkTimer = setTimeout(tell, 10_000)
  }
  onUnmounted(() => {
    isLeft = true
    clearTimeout(slowNetworkTimer)
  })

  return async (ask) => {
    unanswered += 1
    try {
      for (let tries = 1; !isLeft; tries += 1) {
        try {
          return await ask(tries === 1 ? firstPatience : undefined)
        } catch (failure) {
          console.warn(String(failure))
          if (tries === 1 && !isLeft) tellLater()
          if (isRefusal(failure)) return undefined
        }
        await waitForNetwork(pauseBetweenTries * tries)
      }
    } finally {
      unanswered -= 1
    }
  }
}
