import { randomUUID } from 'node:crypto'
import type { GameOption, GameQuestion, PlayAnswer } from '@/api/game'
import { refuse } from '../../refusal.ts'
import type { DemoGame, DemoSection } from './games.ts'
import type { Draft } from './questions.ts'

type SentQuestion = Omit<GameQuestion, 'mediaId' | 'mediaType'> & { isRight?: number }

/** One learner's play of one section: deals the questions, judges the answers and keeps the score. */
export class DemoPlay {
  readonly id = randomUUID()
  /** 0: it goes on; 1: over; 2: the section is passed. */
  status = 0
  /** Points and experience that it has brought, once it is over. */
  integral = 0
  experience = 0

  private readonly questions: { id: string; draft: Draft; answer?: string }[]
  private rightCount = 0
  private errorCount = 0
  private increaseCount = 0
  private maxIncreaseCount = 0
  private combos = 0

  constructor(
    readonly game: DemoGame,
    readonly section: DemoSection,
    drafts: Draft[],
    /** It is over: what has it brought? */
    private readonly reward: (play: DemoPlay) => void,
  ) {
    this.questions = drafts.map((draft, at) => ({ id: `${this.id}-${at + 1}`, draft }))
  }

  get isPerfect(): boolean {
    return this.errorCount === 0
  }

  /** For right answers, and more for those that follow one another. */
  get earned(): number {
    return this.rightCount * 10 + this.combos * 2
  }

  /** What is asked, and of what was answered its marks. */
  sent(): SentQuestion[] {
    return this.questions.map((question) => this.marked(question))
  }

  /** A repeated question keeps its first result: nobody loses two lives for one answer. */
  post(
    questionId: string,
    answer: string,
  ): Omit<PlayAnswer, 'question'> & { paper: { question?: SentQuestion } } {
    const question = this.questions.find(({ id }) => id === questionId) ?? refuse(900005, 404)
    if (question.answer === undefined) {
      if (this.status) refuse(33302)
      this.judge(question, answer)
    }
    const state = this.state()
    return { ...state, paper: { ...state.paper, question: this.marked(question) } }
  }

  skip(count: number): Omit<PlayAnswer, 'question'> {
    for (const question of this.questions.filter(({ answer }) => answer === undefined).slice(0, count))
      if (!this.status) this.judge(question, '')
    return this.state()
  }

  private judge(question: (typeof this.questions)[number], answer: string): void {
    question.answer = answer
    if (isRight(question.draft, answer)) {
      this.rightCount += 1
      this.increaseCount += 1
      this.combos += Math.min(this.increaseCount - 1, 5)
      this.maxIncreaseCount = Math.max(this.maxIncreaseCount, this.increaseCount)
    } else {
      this.errorCount += 1
      this.increaseCount = 0
    }
    const isChallenge = this.game.type === 1
    const isLost = isChallenge && this.errorCount >= this.section.errorTimes
    if (!isLost && this.questions.some(({ answer }) => answer === undefined)) return
    this.status = isChallenge && !isLost ? 2 : 1
    this.reward(this)
  }

  private state(): Omit<PlayAnswer, 'question'> {
    const { status, rightCount, errorCount, increaseCount, maxIncreaseCount, integral, experience } = this
    return {
      ...{ status, rightCount, errorCount, increaseCount, maxIncreaseCount, integral, experience },
      paper: { questionNum: this.questions.length },
    }
  }

  private marked({ id, draft, answer }: (typeof this.questions)[number]): SentQuestion {
    const chosen = answer?.split(',') ?? []
    const options = draft.options.map((value, name): GameOption => ({
      id: `${id}-${name}`,
      name: String(name),
      value,
      ...(answer !== undefined && {
        isRight: Number(draft.rights.includes(name)),
        isChoose: Number(chosen.includes(String(name))),
      }),
    }))
    return {
      ...{ id, type: draft.type, content: `<p>${draft.content}</p>`, questionAttrCopys: options },
      ...(answer !== undefined && { isRight: Number(isRight(draft, answer)) }),
    }
  }
}

const isRight = ({ rights }: Draft, answer: string): boolean =>
  answer.split(',').sort().join() === rights.map(String).sort().join()
