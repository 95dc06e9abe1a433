import { onBeforeUnmount, ref, type Ref } from 'vue'
import { removeCountDown, startCountDown } from '@/commons/time/countDown'
import { isUndecided } from '@/commons/failure'
import { readText, writeText } from '@/commons/storage'
import { defineTexts } from '@/commons/texts'
import { useOnce, type Once } from '@/commons/useOnce'

const texts = defineTexts({
  zh: { maybeUsed: '验证码可能已失效，如提示错误请重新获取' },
  en: { maybeUsed: 'Your code may be used up. If it is refused, get a new one.' },
})

const secondsBetweenCodes = 120
/** What a code is good for. Nobody waits for one because of another kind. */
type CodeKind = 'signIn' | 'registration' | 'lostPassword' | 'contact' | 'editPhone' | 'editMail'

/** When the next code of a kind may be sent. Leaving the screen and coming back is no way to a second message. */
const nextCodeAt: Partial<Record<CodeKind, number>> = {}
const keyOf = (kind: CodeKind): string => `app.nextCodeAt.${kind}`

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

/** For each button that sends a code by SMS or e-mail. `request` gives the words for where it went. */
export function useSentCode<Values extends unknown[]>(
  kind: CodeKind,
  request: (...values: Values) => Promise<string>,
): SentCode<Values> {
  const secondsLeft = ref(0)
  const phoneNumberTips = ref('')
  // Once it is unmounted, the next screen may count already.
  onBeforeUnmount(removeCountDown)

  const countDown = (): void => {
    removeCountDown()
    startCountDown(Math.ceil((nextCodeAt[kind]! - Date.now()) / 1000), (seconds) => {
      secondsLeft.value = Math.max(0, seconds)
      if (!secondsLeft.value) phoneNumberTips.value = ''
    })
  }
  nextCodeAt[kind] ??= Number(readText(keyOf(kind), 'sessionStorage'))
  if (nextCodeAt[kind] > Date.now()) countDown()

  const wait = (until: number): void => {
    nextCodeAt[kind] = until
    writeText(keyOf(kind), String(until), 'sessionStorage')
    countDown()
  }

  const { run: send, isRunning: isSending } = useOnce(async (...values: Values) => {
    if (secondsLeft.value > 0) return
    phoneNumberTips.value = await request(...values)
    wait(Date.now() + secondsBetweenCodes * 1000)
  })

  const release = (): void => wait(0)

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
