import type { ChoiceType } from './questionTypes'
import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'

const root = 'api/v1/exam/practice/front'
const paths = {
  list: `${root}/list`,
  wrongList: `${root}/error/list`,
  enter: `${root}/enter`,
  enterWrong: `${root}/enter-error`,
  submit: `${root}/submit`,
  submitWrong: `${root}/submit-error`,
}

export type PracticeRow = { id: string; name: string }

/** A practice with questions in the learner's book of wrong ones. */
export type WrongPracticeRow = PracticeRow & { errorCount: number }

export function getPracticeList(page: number, pageSize: number): Promise<Page<PracticeRow>> {
  return request.page(paths.list, { page, pageSize })
}

export function getPracticeWrongList(page: number, pageSize: number): Promise<Page<WrongPracticeRow>> {
  return request.page(paths.wrongList, { page, pageSize })
}

/* One attempt */

/** "list": the whole practice; "wrong": what the book of wrong questions holds of it. */
export type PracticeFrom = 'list' | 'wrong'

/** A learner's attempt at a practice. */
export type PracticeRecord = {
  id: string
  practiceId: string
  memberId: string
  practiceName: string
  paper: { questionNum: number; questions: QuestionRecord[] }
}

export type QuestionRecord = {
  /** Of its copy on this paper. */
  id: string
  originalQuestionId: string
  type: ChoiceType
  /** HTML. A picture in it may stand for sound or film. */
  content: string
  questionAttrCopys: PracticeOption[]
  /** HTML. */
  parsing?: string
  answerAnalysis?: AnswerAnalysis | null
  /** 1: in the learner's book of wrong questions. */
  isFavorite?: number | boolean
}

export type PracticeOption = {
  id: string
  /** What answers carry. */
  name: string
  /** HTML; of true or false, "1" and "0". */
  value: string
  isRight?: number
}

/** How all learners did on a question. */
export type AnswerAnalysis = {
  answerTimes: number
  /** 1,000,000 are 100 %. */
  rightRate: number
  /** The place of the option that most fall for; empty where there is none. */
  errorOptional: string
}

/** `screen`: the name of the one that the learner comes from. */
export async function getPracticeEnter(
  from: PracticeFrom,
  id: string,
  screen: string,
): Promise<PracticeRecord> {
  const path = from === 'wrong' ? paths.enterWrong : paths.enter
  type Sent = Omit<PracticeRecord, 'paper'> & { paper?: Partial<PracticeRecord['paper']> }
  const record = await request.record<Sent>(path, { from: screen, id })
  const questions = record.paper?.questions ?? []
  return { ...record, paper: { questions, questionNum: record.paper?.questionNum ?? questions.length } }
}

export type PracticeAnswer = {
  originalQuestionId: string
  questionCopyId: string
  /** Names of options, joined by commas; empty where the question has no confirmed answer. */
  answer: string
  isRight: 0 | 1
  /** 1 puts the question into the book of wrong ones, 0 takes it out. */
  errorRule: 0 | 1
}

export async function practiceSubmit(
  from: PracticeFrom,
  { id, practiceId }: Pick<PracticeRecord, 'id' | 'practiceId'>,
  answers: PracticeAnswer[],
): Promise<void> {
  await request.post(from === 'wrong' ? paths.submitWrong : paths.submit, {
    practiceRecordId: id,
    practiceId,
    answerRecords: JSON.stringify(answers),
    time: '',
  })
}
