import { expect, it } from 'vitest'
import type { SurveyDimension, SurveyPaperQuestion, SurveyPaperRecord } from '@/api/survey'
import { afterTap, paperOf, takesNote, type SurveyPaper, type SurveyQuestion } from './paper'
import { answerRecords, problemOf, unansweredCount } from './submission'

const options = [
  { name: 0, value: '好', score: 60 },
  { name: 1, value: '一般', score: 40 },
  { name: 2, value: '其他', score: 20, type: 11 },
]

function paper(
  record: Partial<SurveyPaperRecord>,
  ...questions: Partial<SurveyPaperQuestion>[]
): SurveyPaper {
  const drafts = questions.map((question, index): SurveyPaperQuestion => ({
    id: `q${index}`,
    type: 1,
    content: '',
    questionAttrs: options,
    dimensionId: 'part',
    ...question,
  }))
  return paperOf({ name: '', type: 1, dimensions: [{ name: '一', questions: drafts }], ...record })
}

const rows = ['r1', 'r2'].map((id) => ({ id, content: id, questionAttrs: options }))
const given = (...answers: string[]): Partial<SurveyPaperRecord> => ({
  answers: answers.map((answer, index) => ({ questionId: `q${index}`, answer })),
})

it.each<{ dimension: SurveyDimension; type?: number; satisfaction?: number }>([
  { dimension: { avgScorePercent: 8550 }, type: 3, satisfaction: 85.5 },
  { dimension: { avgScorePercent: null }, type: 3, satisfaction: 0 },
  { dimension: {}, type: 3 },
  { dimension: { avgScorePercent: 8550 }, type: 2 },
])('$dimension of a paper of type $type is rated $satisfaction', ({ dimension, type, satisfaction }) => {
  const question: SurveyPaperQuestion = { id: 'q', type: 1, content: '' }
  const { questions } = paper({ type, dimensions: [{ name: '授课', questions: [question], ...dimension }] })
  expect(questions[0]!.dimension!.satisfaction).toBe(satisfaction)
})

it('ticks stand in their order, a new choice takes the note away, and the most is the most', () => {
  const { questions } = paper({}, { type: 2, maxChoice: 2 })
  const question: SurveyQuestion = { ...questions[0]!, answer: '2', remark: '因为' }
  expect(afterTap(question, '0')).toEqual({ answer: '2,0', remark: '' })
  expect(afterTap({ ...question, answer: '2,0' }, '2')).toEqual({ answer: '0', remark: '' })
  expect(afterTap({ ...question, answer: '2,0' }, '1')).toBeUndefined()
})

it.each([
  { type: 4, answer: '0,2', takes: true },
  { type: 4, answer: '0,1', takes: false },
  { type: 5, answer: '2', takes: false },
])('a paper of type $type with "$answer" asks for a note: $takes', ({ type, answer, takes }) => {
  const asked = paper({ type, ...given(answer) }, { type: 2 })
  expect(takesNote(asked, asked.questions[0]!)).toBe(takes)
})

it.each<{ question: Partial<SurveyPaperQuestion>; answer: string; problem?: string }>([
  { question: { required: 1 }, answer: '', problem: 'required' },
  { question: { required: 1, type: 2, minChoice: 2 }, answer: '', problem: 'required' },
  { question: { required: 1, type: 2, minChoice: 2 }, answer: '1', problem: 'minimum' },
  { question: { type: 2, minChoice: 2 }, answer: '1', problem: 'minimum' },
  { question: { type: 2, minChoice: 2 }, answer: '0,1' },
  { question: { type: 2, minChoice: 2 }, answer: '' },
  { question: { type: 5, required: 1 }, answer: ' ' },
  { question: { type: 5 }, answer: '很好👍', problem: 'emoji' },
  { question: { type: 9, required: 1, subs: rows }, answer: '', problem: 'required' },
])('$question answered with "$answer" has the problem $problem', ({ question, answer, problem }) => {
  expect(problemOf(paper(given(answer), question))?.kind).toBe(problem)
})

it('a matrix counts as answered with its first row', () => {
  const answers = [{ questionId: 'r2', answer: '1' }]
  const matrix = paper({ answers }, { type: 9, required: 1, subs: rows }, { type: 5 })
  expect(problemOf(matrix)).toBeUndefined()
  expect(unansweredCount(matrix)).toBe(1)
  expect(answerRecords(matrix).slice(0, 2)).toEqual([
    { questionId: 'r1', score: 0, parentId: 'q0', type: 9, researchRecordId: 'part' },
    { questionId: 'r2', answer: '1', score: 40, parentId: 'q0', type: 9, researchRecordId: 'part' },
  ])
})

it('a choice of an evaluation has a score and belongs to the lecturer', () => {
  const evaluation = paper({ type: 3, ...given('2', '0,1') }, {}, { type: 2 })
  expect(answerRecords(evaluation, 'record-9')).toEqual([
    { questionId: 'q0', answer: '2', remark: '', score: 20, researchRecordId: 'record-9' },
    { questionId: 'q1', answer: '0,1', type: 2, remark: '', researchRecordId: 'record-9' },
  ])
})
