import { defineStore } from 'pinia'
import { markRaw, reactive } from 'vue'
import { getPracticeEnter, practiceSubmit, type PracticeFrom, type PracticeRecord } from '@/api/practice'
import { mayHaveArrived } from '@/commons/failure'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { sendOnce } from '@/commons/sendOnce'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { answersOf, changesBook, hasTaken, paperOf, reopened, type PracticePaper } from './paper'

/** 1 answers a practice, 4 does so once more, 2 looks at what went wrong, 3 at everything. */
export type PracticeMode = '1' | '2' | '3' | '4'

export type PracticeWay = { from: PracticeFrom; id: string; type: PracticeMode }

/** A practice that was handed in. */
export type PracticeResult = PracticePaper & { seconds: number }

type PracticeState = {
  /** Being answered. It waits here while a learner whose session has ended signs in again. */
  practiceWriteData: PracticePaper | null
  /** The last one. A copy in session storage survives a reload. */
  result: PracticeResult | null
}

const keyOf = ({ practiceId, memberId }: Pick<PracticeResult, 'practiceId' | 'memberId'>): string =>
  `PracticeResult-${practiceId}-${memberId}`

const papers = new LatestAnswer()

export const usePracticeStore = defineStore('practice', {
  state: (): PracticeState => ({ practiceWriteData: null, result: null }),
  actions: {
    /** Asks the platform first: where it refuses, the learner stays where they are. */
    async openPractice(way: PracticeWay): Promise<void> {
      await askHere(() => this.enter(way))
      await openScreen('exam-practice-write', way, { replace: way.type === '4' })
    },

    /** Gives the paper, and keeps it unless another one has been asked for since. */
    async enter({ from, id, type }: PracticeWay): Promise<PracticePaper> {
      const isLatest = papers.ask()
      const screens = { list: 'exam-practice-index', wrong: 'exam-practice-wrong' }
      const screen = type === '4' ? 'exam-practice-dashboard' : screens[from]
      const paper = reactive(paperOf(await getPracticeEnter(from, id, screen), from))
      if (isLatest()) {
        this.practiceWriteData = paper
        removeStored(keptKey, 'sessionStorage')
      }
      return paper
    },

    /** The paper to answer. After a reload of the page it stands there with its answers, also where it was handed in. */
    async findPaper(way: PracticeWay): Promise<PracticePaper> {
      this.practiceWriteData ??= findKept()
      const paper = this.practiceWriteData
      return paper && String(paper.practiceId) === way.id && paper.from === way.from ? paper : this.enter(way)
    },

    async submit(paper: PracticePaper): Promise<void> {
      const seconds = Math.floor((Date.now() - paper.startedAt) / 1000)
      this.keepAnswers(paper)
      await deliver(paper)
      // Who has left may be answering another one by now.
      if (this.practiceWriteData?.id === paper.id) {
        this.practiceWriteData = null
        removeStored(keptKey, 'sessionStorage')
      }
      // What was chosen and never confirmed is no answer.
      for (const { progress } of paper.questions) if (!progress.isConfirm) progress.answer = ''
      // Whole papers fill the storage soon: the last one is enough.
      if (this.result) removeStored(keyOf(this.result), 'sessionStorage')
      this.result = markRaw({ ...paper, seconds })
      writeJson(keyOf(paper), this.result, 'sessionStorage')
    },

    /** Phones load a page anew that has lain in the background. */
    keepAnswers(paper: PracticePaper): void {
      writeJson(keptKey, paper, 'sessionStorage')
    },

    /** What the learner has handed in last, if it is this practice. */
    findResult(practiceId: string, memberId: string): PracticeResult | null {
      const key = keyOf({ practiceId, memberId })
      if (!this.result || keyOf(this.result) !== key) {
        const kept = readJson<PracticeResult>(key, 'sessionStorage')
        this.result = kept && markRaw(kept)
      }
      return this.result
    },
  },
})

/** A copy of the paper that is being answered or on its way, for a reload. */
const keptKey = 'PracticeKept'

function findKept(): PracticePaper | null {
  const paper = readJson<PracticePaper>(keptKey, 'sessionStorage')
  return paper?.memberId === ownId() ? reopened(paper) : null
}

async function deliver(paper: PracticePaper): Promise<void> {
  const { id, practiceId, from, questions } = paper
  const answers = answersOf(questions)
  const send = (): Promise<void> => practiceSubmit(from, paper, answers)
  const enterAnew = (): Promise<PracticeRecord> => getPracticeEnter('list', practiceId, 'exam-practice-index')
  // `sendOnce` spares the platform a second hand-in where the book of wrong questions shows that the first has arrived.
  const sending = changesBook(questions)
    ? sendOnce({
        place: `practice ${id} ${answers.map(({ answer }) => answer).join(';')}`,
        send,
        hasArrived: async () => hasTaken(await enterAnew(), questions),
      })
    : send()
  // Nobody can see whether they have arrived, or still will. The attempt has an id, though: it may be sent again.
  await sending.catch((failure: unknown) => (mayHaveArrived(failure) ? send() : Promise.reject(failure)))
}
