import type { GivenAnswer } from '@/api/survey'
import { readJson, writeJson } from '@/commons/storage'
import { ownPlace } from './ownPlace'

const storageKey = 'survey_answers'
/** Nobody comes back to a survey after that. */
const longestKept = 90 * 24 * 3600 * 1000

/** By lecturer; a paper that evaluates nobody stands under "". */
export type AnswersByPaper = Record<string, GivenAnswer[]>

type Kept = Record<string, { time: number; papers: AnswersByPaper }>

/**
 * What a learner has answered in one survey and not handed in: it waits on the phone, whatever happens to the page.
 */
export class KeptAnswers {
  private readonly place: string

  constructor(surveyId: string, businessId: string) {
    this.place = ownPlace(surveyId, businessId)
  }

  read(): AnswersByPaper {
    return readKept()[this.place]?.papers ?? {}
  }

  /** False: the phone is full, and the answers stand in the page alone. */
  write(papers: AnswersByPaper): boolean {
    return writeJson(storageKey, { ...this.others(), [this.place]: { time: Date.now(), papers } })
  }

  forget(): void {
    writeJson(storageKey, this.others())
  }

  private others(): Kept {
    const oldest = Date.now() - longestKept
    const entries = Object.entries(readKept())
    return Object.fromEntries(entries.filter(([place, { time }]) => place !== this.place && time > oldest))
  }
}

function readKept(): Kept {
  return readJson<Kept>(storageKey) ?? {}
}
