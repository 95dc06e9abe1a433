import { onScopeDispose, readonly, ref, type Ref } from 'vue'
import { listenAppStateToggle } from '@/commons/phone/deviceState'

export type AnswerClock = {
  secondsLeft: Readonly<Ref<number>>
  isRunning: Readonly<Ref<boolean>>
  /** Counts down from the whole time again. */
  reset: () => void
  /** Nothing more is told until the next `reset`. */
  stop: () => void
}

/** Between the 0 that the learner sees and the end. */
const graceMilliseconds = 400

/**
 * The seconds for one question. They stand still while the app is put aside, but a whole answer time that goes by there
 * costs a question: `missed` tells how many.
 */
export function useAnswerClock(
  answerTime: number,
  tell: { timeUp: () => void; missed: (count: number) => void },
): AnswerClock {
  const secondsLeft = ref(answerTime)
  const isRunning = ref(false)
  let endsAt = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  /** The app is put aside since then. */
  let leftAt: number | undefined

  function stop(): void {
    clearTimeout(timer)
    isRunning.value = false
  }

  function run(seconds: number): void {
    stop()
    secondsLeft.value = seconds
    // A question that comes while nobody looks has its whole time from here on.
    if (leftAt !== undefined) return void (leftAt = Date.now())
    isRunning.value = true
    endsAt = Date.now() + seconds * 1000
    tick()
  }

  /** Ticks come late on a busy phone: the clock knows better. */
  function tick(): void {
    const millisecondsLeft = Math.max(0, endsAt - Date.now())
    secondsLeft.value = Math.ceil(millisecondsLeft / 1000)
    timer = secondsLeft.value
      ? setTimeout(tick, millisecondsLeft - (secondsLeft.value - 1) * 1000)
      : setTimeout(endTime, graceMilliseconds)
  }

  function endTime(): void {
    isRunning.value = false
    tell.timeUp()
  }

  // A phone's shell tells both that it puts the app aside and that the page is hidden: the first word counts.
  function pause(): void {
    if (leftAt !== undefined) return
    leftAt = Date.now()
    if (secondsLeft.value) stop()
  }
  function resume(): void {
    if (leftAt === undefined) return
    const secondsAway = Math.floor((Date.now() - leftAt) / 1000)
    leftAt = undefined
    const missed = Math.trunc((secondsAway - (answerTime - secondsLeft.value)) / answerTime)
    if (missed > 0) tell.missed(missed)
    else if (secondsLeft.value) run(secondsLeft.value)
  }
  const followPage = (): void => (document.hidden ? pause() : resume())

  const stopListening = listenAppStateToggle(resume, pause)
  document.addEventListener('visibilitychange', followPage)
  onScopeDispose(() => {
    stop()
    stopListening()
    document.removeEventListener('visibilitychange', followPage)
  })

  run(answerTime)
  return {
    secondsLeft: readonly(secondsLeft),
    isRunning: readonly(isRunning),
    reset: () => run(answerTime),
    stop,
  }
}
