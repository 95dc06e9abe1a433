import { onBeforeUnmount, ref, watch, type Ref } from 'vue'
import { removeCountDown, startCountDown } from '@/commons/time/countDown'
import { isUndecided } from '@/commons/failure'
import { readJson, writeJson } from '@/commons/storage'
import { defineTexts } from '@/commons/texts'
import { useOnce, type Once } from '@/commons/useOnce'

const texts = defineTexts({
  zh: { maybeUsed: '验证码可能已失效，如提示错误请重新获取' },
  en: { maybeUsed: 'Your code may be used up. If it is refused, get a new one.' },
})

const secondsBetweenCodes = 120
/** What a code is good for. Nobody waits for one because of another kind. */
type CodeKind = 'signIn' | 'registration' | 'lostPassword' | 'contact' | 'editPhone' | 'editMail'

export type SentCode<Values extends unknown[]> = {
  /** Sends a code, unless one is under way. It rejects when the platform refuses. */
  send: Once<Values, void>['run']
  isSending: Readonly<Ref<boolean>>
  /** Until the next code may be sent; 0: at once. */
  secondsLeft: Readonly<Ref<number>>
  /** Where the last code went, while the next one has to wait; or that it may be used up. */
  phoneNumberTips: Readonly<Ref<string>>
  /** Sends the code in. It counts once: whoever may have used theirs up need not wait for the next one. */
  redeem: <Answer>(task: () => Promise<Answer>) => Promise<Answer>
  /** The last code has served: the next one need not wait. */
  release: () => void
}

/**
 * For each button that sends a code by SMS or e-mail. `receiver` is the number or address that stands there now: after a
 * slip, the right one need not wait. `request` gives the words for where the code went.
 */
export function useSentCode<Values extends unknown[]>(
  kind: CodeKind,
  receiver: () => string,
  request: (...values: Values) => Promise<string>,
): SentCode<Values> {
  const secondsLeft = ref(0)
  const phoneNumberTips = ref('')
  // Once it is unmounted, the next screen may count already.
  onBeforeUnmount(removeCountDown)

  /** When each receiver may get the next one. Leaving the screen and coming back is no way to a second message. */
  const place = `app.nextCodeAt.${kind}`
  const nextCodeAt = (): Record<string, number> => readJson(place, 'sessionStorage') ?? {}
  const countDown = (): void => {
    removeCountDown()
    startCountDown(Math.ceil(((nextCodeAt()[receiver()] ?? 0) - Date.now()) / 1000), (seconds) => {
      secondsLeft.value = Math.max(0, seconds)
      if (!secondsLeft.value) phoneNumberTips.value = ''
    })
  }
  const wait = (times: Record<string, number>): void => {
    writeJson(place, times, 'sessionStorage')
    countDown()
  }
  watch(
    receiver,
    () => {
      phoneNumberTips.value = ''
      countDown()
    },
    { immediate: true },
  )

  const { run: send, isRunning: isSending } = useOnce(async (...values: Values) => {
    if (secondsLeft.value > 0) return
    const to = receiver()
    phoneNumberTips.value = await request(...values)
    wait({ ...nextCodeAt(), [to]: Date.now() + secondsBetweenCodes * 1000 })
  })

  const release = (): void => wait({})

  async function redeem<Answer>(task: () => Promise<Answer>): Promise<Answer> {
    try {
      const answer = await task()
      release()
      return answer
    } catch (failure) {
      if (isUndecided(failure)) {
        release()
        phoneNumberTips.value = texts.maybeUsed
      }
      throw failure
    }
  }

  return { send, isSending, secondsLeft, phoneNumberTips, redeem, release }
}
