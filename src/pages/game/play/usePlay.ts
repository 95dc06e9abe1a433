import {
  computed,
  onScopeDispose,
  reactive,
  readonly,
  ref,
  shallowRef,
  type ComputedRef,
  type Ref,
} from 'vue'
import { postQuestion, skipQuestion, type GameQuestion, type Play, type PlayAnswer } from '@/api/game'
import { MASK, UNMASK } from '@/commons/loadingMask'
import { backFromHere } from '@/commons/navigation'
import { asksToLeave } from '@/store/game/gameFailure'
import { usePointsStore } from '@/store/points/points'
import { useAnswerClock, type AnswerClock } from './useAnswerClock'

/** How a question went; missing: it is still to come. */
export type Mark = 'right' | 'wrong' | undefined

/** How long marks stand before the game goes on, in milliseconds. */
const beforeNext = 200
const beforeResult = 1000
const comboShown = 1500
/** Most answers are there at once: the app's loader would only flash. */
const patience = 800

export type RunningPlay = {
  question: ComputedRef<GameQuestion | undefined>
  /** The one before it, with its marks, where it went wrong. */
  missed: ComputedRef<GameQuestion | undefined>
  /** The place of the question, from 0. */
  at: Readonly<Ref<number>>
  marks: readonly Mark[]
  clock: AnswerClock
  /** What is chosen, as it travels: names of options, joined by commas. */
  choice: Ref<string>
  canPost: ComputedRef<boolean>
  /** From an answer to the next question. */
  isBusy: Readonly<Ref<boolean>>
  isOver: Readonly<Ref<boolean>>
  errorCount: Readonly<Ref<number>>
  /** Right answers in a row, while the badge tells of them. */
  combo: Readonly<Ref<number>>
  post: () => Promise<void>
}

/** Deals the questions of a play one by one, and sends each answer until the platform says that it is over. */
export function usePlay(play: Play, showResult: (answer: PlayAnswer) => void): RunningPlay {
  const questions = reactive([...play.questions])
  const marks = reactive<Mark[]>(play.questions.map(() => undefined))
  const at = ref(0)
  const choice = ref('')
  const isBusy = ref(false)
  const isOver = ref(false)
  /** Time was up, or an answer got lost: it may be sent (again), also without a choice. */
  const mayPostNothing = ref(false)
  /** The answer to a skip got lost: the platform may have counted what the learner still sees. */
  let mayBeAhead = false
  const errorCount = ref(0)
  const combo = shallowRef(0)

  const timers: ReturnType<typeof setTimeout>[] = []
  let hasLeft = false
  onScopeDispose(() => {
    hasLeft = true
    for (const timer of timers) clearTimeout(timer)
  })
  function later(milliseconds: number, task: () => void): ReturnType<typeof setTimeout> {
    const timer = setTimeout(task, milliseconds)
    timers.push(timer)
    return timer
  }

  const clock = useAnswerClock(play.answerTime, {
    timeUp: () => void post(),
    missed: (count) => void skip(count),
  })

  /** The shown question's answer. It may be sent again: the platform keeps its first result. */
  async function post(): Promise<void> {
    const question = questions[at.value]
    if (isBusy.value || !question) return
    const answer = await send(() =>
      postQuestion({ gameRecordId: play.id, questionId: question.id, answer: choice.value }),
    )
    if (!answer) return
    const { question: marked, increaseCount, rightCount, errorCount } = answer
    const isRight = marked?.isRight === 1
    if (marked) questions[at.value] = { ...question, questionAttrCopys: marked.questionAttrCopys }
    marks[at.value] = isRight ? 'right' : 'wrong'
    if (isRight) showCombo(increaseCount)
    const count = mayBeAhead ? Math.max(1, rightCount + errorCount - at.value) : 1
    mayBeAhead = false
    marks.fill('wrong', at.value + 1, at.value + count)
    goOn(answer, count, beforeResult)
  }

  /** Time was up for some while the app was put aside. */
  async function skip(count: number): Promise<void> {
    if (isBusy.value) return
    const skipNum = Math.min(count, questions.length - at.value)
    const answer = await send(() => skipQuestion({ gameRecordId: play.id, skipNum }))
    mayBeAhead = !answer
    if (!answer) return
    marks.fill('wrong', at.value, at.value + skipNum)
    goOn(answer, skipNum, 0)
  }

  /** Nothing, where it didn't arrive or nobody waits for it any more. */
  async function send(request: () => Promise<PlayAnswer>): Promise<PlayAnswer | undefined> {
    clock.stop()
    isBusy.value = true
    const loader = later(patience, MASK)
    try {
      const answer = await request()
      if (answer.status && answer.integral) usePointsStore().haveChanged()
      return hasLeft ? undefined : answer
    } catch (failure) {
      if (hasLeft) return undefined
      isBusy.value = false
      mayPostNothing.value = true
      const goBack = backFromHere()
      void asksToLeave(failure).then((isLeaving) => {
        if (!isLeaving) return
        isOver.value = true
        goBack()
      })
      return undefined
    } finally {
      clearTimeout(loader)
      if (!hasLeft) UNMASK()
    }
  }

  function goOn(answer: PlayAnswer, count: number, untilResult: number): void {
    errorCount.value = answer.errorCount
    // The platform ends the play with its last question, if not before.
    if (answer.status || at.value + count >= questions.length) {
      isOver.value = true
      later(untilResult, () => showResult(answer))
      return
    }
    later(beforeNext, () => {
      at.value += count
      choice.value = ''
      mayPostNothing.value = false
      isBusy.value = false
      clock.reset()
    })
  }

  let hideCombo: ReturnType<typeof setTimeout> | undefined
  function showCombo(count: number): void {
    combo.value = count
    clearTimeout(hideCombo)
    hideCombo = later(comboShown, () => (combo.value = 0))
  }

  return {
    question: computed(() => questions[at.value]),
    missed: computed(() => (marks[at.value - 1] === 'wrong' ? questions[at.value - 1] : undefined)),
    at: readonly(at),
    marks,
    clock,
    choice,
    canPost: computed(() => !isBusy.value && (!!choice.value || mayPostNothing.value)),
    isBusy: readonly(isBusy),
    isOver: readonly(isOver),
    errorCount: readonly(errorCount),
    combo: readonly(combo),
    post,
  }
}
