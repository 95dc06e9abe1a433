import type { QaRecord } from './channel'

/** A question or an answer to it. On Android it stands there once it is let through. */
export type NativeQuestion = QaRecord & { id: string; isShown: boolean }

/** As Android's player tells it. Times are seconds. */
export type AndroidQuestion = {
  strQuestionId: string
  strQuestionOwnerName: string
  strQuestionContent: string
  dwQuestionTime: number | string
  strAnswerOwnerName?: string
  strAnswerContent?: string
  /** "0" or nothing: nobody has answered. */
  dwAnswerTime?: number | string
}

/** As the player of iPhones tells it. */
export type IosQuestion = {
  question: {
    questionId: string
    isCanceled: number | string
    isQuestion: number | string
    time: number | string
    ownerName: string
    resName?: string
    qContent: string
    rContent?: string
    /** "1": it is the learner's own, which has arrived. */
    sendSuc?: string
  }
}

export function ofAndroid(told: AndroidQuestion): NativeQuestion {
  const answerTime = Number(told.dwAnswerTime) || 0
  return {
    id: told.strQuestionId,
    submitor: told.strQuestionOwnerName,
    question: told.strQuestionContent,
    submitTime: Number(told.dwQuestionTime),
    ...(answerTime && { answerTime, answer: told.strAnswerContent, answerBy: told.strAnswerOwnerName }),
    isShown: false,
  }
}

export function ofIos({ question: told }: IosQuestion): NativeQuestion {
  const time = Number(told.time)
  const isAnswer = !Number(told.isQuestion)
  return {
    id: told.questionId,
    submitor: told.ownerName,
    question: told.qContent,
    submitTime: time,
    ...(isAnswer && { answerTime: time, answer: told.rContent, answerBy: told.resName }),
    isCanceled: !!Number(told.isCanceled),
    isShown: true,
  }
}

/**
 * The list with what has just arrived. A question may be taken back, with its answers; a broken line may bring the same
 * twice.
 */
export function withNews(list: readonly NativeQuestion[], news: NativeQuestion): readonly NativeQuestion[] {
  const { id, answer, isCanceled } = news
  const isKnown = list.some((other) => other.id === id && other.answer === answer)
  const updated = list.map((other) => (other.id === id ? { ...other, isCanceled } : other))
  return isKnown || isCanceled ? updated : [...updated, news]
}
