import { onScopeDispose, shallowRef, type ShallowRef } from 'vue'
import { relateQuestionQuery } from '@/api/community/posts'
import type { AskQuestionRecord } from '@/api/community/records'
import { LatestAnswer } from '@/commons/lists/latestAnswer'

const pauseMilliseconds = 500

/** Questions that may have answered this one already: looked for when the learner pauses. */
export function useRelatedQuestions(): {
  questions: ShallowRef<AskQuestionRecord[]>
  lookFor: (title: string) => void
  hide: () => void
} {
  const questions = shallowRef<AskQuestionRecord[]>([])
  const answers = new LatestAnswer()
  let pause: ReturnType<typeof setTimeout> | undefined

  function hide(): void {
    clearTimeout(pause)
    answers.void()
    questions.value = []
  }

  function lookFor(title: string): void {
    if (!title) return hide()
    clearTimeout(pause)
    pause = setTimeout(() => {
      const isLatest = answers.ask()
      relateQuestionQuery(title).then((found) => {
        if (isLatest()) questions.value = found
      }, console.warn)
    }, pauseMilliseconds)
  }

  onScopeDispose(hide)
  return { questions, lookFor, hide }
}
