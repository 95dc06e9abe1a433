import type { UnsentAnswer } from './answerCache'

/** A request that was never answered may still be carried out; after so long it won't. */
const afterlife = 60_000

export type SentAnswers = {
  answers: UnsentAnswer[]
  begun: number
  /** From then on, the platform does nothing more with it. */
  over: number
}

/**
 * Requests may overtake each other: an answer that was sent first could arrive last, and stand in place of the newer
 * one. This knows which answers surely stand.
 */
export class Sends {
  private sends: SentAnswers[] = []

  begin(answers: UnsentAnswer[]): SentAnswers {
    const now = Date.now()
    const begun = { answers, begun: now, over: Infinity }
    this.sends = [...this.sends.filter(({ over }) => over > now), begun]
    return begun
  }

  end(send: SentAnswers, { wasAnswered }: { wasAnswered: boolean }): void {
    send.over = Date.now() + (wasAnswered ? 0 : afterlife)
  }

  /** Of a request that was accepted: the answers that no earlier request can undo. */
  settledBy(send: SentAnswers): UnsentAnswer[] {
    const rivals = this.sends.filter((other) => other !== send && other.over > send.begun)
    const mayBeUndone = (answer: UnsentAnswer): boolean =>
      rivals.some(({ answers }) =>
        answers.some((each) => each !== answer && each.questionId === answer.questionId),
      )
    return send.answers.filter((answer) => !mayBeUndone(answer))
  }
}
