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
import {
  notePassed,
  postQuestion,
  skipQuestion,
  type GameQuestion,
  type Play,
  type PlayAnswer,
} from '@/api/game'
import { showComing } from '@/commons/loadingMask'
import { carryAlong } from '@/commons/navigation/screens'
import { backFromHere, stillHere } from '@/commons/navigation/stillHere'
import { noteChange } from '@/commons/olderCopy'
import { isSignedIn } from '@/commons/request'
import { asksToLeave } from '@/store/game/gameFailure'
import { usePointsStore } from '@/store/points/points'
import { useClosedPlay, type ClosedPlay } from './closedPlay'
import { useAnswerClock, type AnswerClock } from './useAnswerClock'

/** How a question went; missing: it is still to come. */
export type Mark = 'right' | 'wrong' | undefined

/** How long marks stand before the game goes on, in milliseconds. */
const beforeNext = 200
const beforeResult = 1000
const comboShown = 1500
/** Most answers are there at once: a sign would only flash. */
const patience = 800

export type RunningPlay = {
  question: ComputedRef<GameQuestion | undefined>
  /** The question before, with its marks, where the learner got it wrong. */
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

/**
 * Deals the questions of a play one by one, and sends each answer until the platform says that it is over. A play that a
 * lapsed session has closed goes on where it stood.
 */
export function usePlay(play: Play | ClosedPlay, showResult: (answer: PlayAnswer) => void): RunningPlay {
  const before = 'at' in play ? play : undefined
  const questions = reactive([...play.questions])
  const marks = reactive<Mark[]>(play.questions.map((_, index) => before?.marks[index]))
  const at = ref(before?.at ?? 0)
  const choice = ref(before?.choice ?? '')
  const isBusy = ref(false)
  const isOver = ref(false)
  /** Time was up, or an answer got lost: it may be sent (again), also without a choice. */
  const mayPostNothing = ref(false)
  /** An answer of the platform got lost: it may have counted what the learner still sees. */
  let mayBeAhead = !!before
  /** The shown question's answer was sent. */
  let isAnswered = false
  const errorCount = ref(before?.errorCount ?? 0)
  const combo = shallowRef(0)

  const timers: ReturnType<typeof setTimeout>[] = []
  let hasLeft = false
  const closed = useClosedPlay()
  // The way back from a sign-in, and no other, knows which play it was.
  carryAlong('gameQuestion', { playId: play.id })
  onScopeDispose(() => {
    hasLeft = true
    for (const timer of timers) clearTimeout(timer)
    if (isSignedIn()) return
    const progress = { at: at.value, marks: marks.slice(0, at.value), errorCount: errorCount.value }
    closed.value = { ...play, ...progress, questions: [...questions], choice: choice.value, isAnswered }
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
    isAnswered = true
    const answer = await send(() =>
      postQuestion({ gameRecordId: play.id, questionId: question.id, answer: choice.value }),
    )
    if (!answer) return
    const { question: marked, increaseCount } = answer
    const isRight = marked?.isRight === 1
    if (marked) questions[at.value] = { ...question, questionAttrCopys: marked.questionAttrCopys }
    marks[at.value] = isRight ? 'right' : 'wrong'
    if (isRight) showCombo(increaseCount)
    const count = countOf(answer, 1)
    marks.fill('wrong', at.value + 1, at.value + count)
    goOn(answer, count, beforeResult)
  }

  /** Time was up for some while the app was put aside. */
  async function skip(count: number): Promise<void> {
    if (isBusy.value) return
    const skipNum = Math.min(count, questions.length - at.value)
    const answer = await send(() => skipQuestion({ gameRecordId: play.id, skipNum }))
    if (!answer) return
    const gone = countOf(answer, skipNum)
    const rightBefore = marks.filter((mark) => mark === 'right').length
    marks.fill('wrong', at.value, at.value + gone)
    // Its answer had arrived, though nothing came back.
    if (answer.rightCount > rightBefore) marks[at.value] = 'right'
    goOn(answer, gone, 0)
  }

  /** How many questions are over with this answer, the shown one among them. */
  function countOf({ rightCount, errorCount }: PlayAnswer, expected: number): number {
    const count = mayBeAhead ? Math.max(expected, rightCount + errorCount - at.value) : expected
    mayBeAhead = false
    return count
  }

  /** Gives nothing where the answer didn't arrive, or where nobody waits for it any more. */
  async function send(request: () => Promise<PlayAnswer>): Promise<PlayAnswer | undefined> {
    clock.stop()
    isBusy.value = true
    let hasCome = (): void => undefined
    const sign = later(patience, () => (hasCome = showComing(stillHere())))
    try {
      const answer = await request()
      if (answer.status) noteEnd(answer)
      return hasLeft ? undefined : answer
    } catch (failure) {
      if (hasLeft) return undefined
      isBusy.value = false
      mayPostNothing.value = true
      mayBeAhead = true
      const goBack = backFromHere()
      void asksToLeave(failure).then((isLeaving) => {
        if (!isLeaving) return
        isOver.value = true
        goBack()
      })
      return undefined
    } finally {
      clearTimeout(sign)
      hasCome()
    }
  }

  /** Other screens tell what the play has brought, also where nobody waits for its result. */
  function noteEnd({ status, integral }: PlayAnswer): void {
    if (status === 2) notePassed(play)
    else noteChange()
    if (integral) usePointsStore().haveChanged()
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
      isAnswered = false
      clock.reset()
    })
  }

  let hideCombo: ReturnType<typeof setTimeout> | undefined
  function showCombo(count: number): void {
    combo.value = count
    clearTimeout(hideCombo)
    hideCombo = later(comboShown, () => (combo.value = 0))
  }

  if (before?.isAnswered) void post()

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
