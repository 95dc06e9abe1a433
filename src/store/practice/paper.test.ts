import { expect, it } from 'vitest'
import type { QuestionRecord } from '@/api/practice'
import { answersOf, choose, confirmAnswer, countsOf, paperOf, type PracticeQuestion } from './paper'

/** Options "0" to "3", of which these are right. */
function questionWith(rights: string[], given: Partial<QuestionRecord> = {}): PracticeQuestion {
  const record: QuestionRecord = {
    id: 'copy',
    originalQuestionId: 'original',
    type: rights.length > 1 ? 2 : 1,
    content: '',
    questionAttrCopys: ['2', '0', '3', '1'].map((name) => ({
      id: `option-${name}`,
      name,
      value: '',
      isRight: rights.includes(name) ? 1 : 0,
    })),
    ...given,
  }
  const paper = { questionNum: 1, questions: [record] }
  return paperOf({ id: 'r', practiceId: 'p', memberId: 'm', practiceName: '', paper }, 'list').questions[0]!
}

it.each([
  { rights: ['1'], taps: ['1'], answer: '1', verdict: 'right' },
  { rights: ['1'], taps: ['1', '2'], answer: '2', verdict: 'wrong' },
  { rights: ['0', '2'], taps: ['2', '0'], answer: '2,0', verdict: 'right' },
  { rights: ['0', '2'], taps: ['0'], answer: '0', verdict: 'wrong' },
  { rights: ['0', '2'], taps: ['0', '1', '2'], answer: '0,1,2', verdict: 'wrong' },
  { rights: ['0', '2'], taps: ['0', '1', '2', '1'], answer: '0,2', verdict: 'right' },
])('right are $rights; who taps $taps is $verdict', ({ rights, taps, answer, verdict }) => {
  const question = questionWith(rights)
  for (const name of taps) choose(question, name)
  expect(question.progress.answer).toBe(answer)
  expect(confirmAnswer(question)).toBe(verdict)
  expect(question.progress.isFavorite).toBe(verdict === 'wrong')
  choose(question, '3')
  expect(question.progress.answer).toBe(answer)
})

it('sends confirmed answers and what has come into the book of wrong questions or left it', () => {
  const [right, wrong, known, chosen, marked, out] = [
    questionWith(['1'], { id: 'right' }),
    questionWith(['1'], { id: 'wrong' }),
    questionWith(['1'], { id: 'known', isFavorite: 1 }),
    questionWith(['1'], { id: 'chosen' }),
    questionWith(['1'], { id: 'marked' }),
    questionWith(['1'], { id: 'out', isFavorite: 1 }),
  ] as const
  for (const question of [right, known, chosen, marked]) choose(question, '1')
  choose(wrong, '0')
  for (const question of [right, wrong, known]) confirmAnswer(question)
  marked.progress.isFavorite = true
  out.progress.isFavorite = false

  const questions = [right, wrong, known, chosen, marked, out]
  const sent = answersOf(questions).map((answer) => Object.values(answer).slice(1))
  expect(sent).toEqual([
    ['right', '1', 1, 0],
    ['wrong', '0', 0, 1],
    ['known', '1', 1, 1],
    ['marked', '', 0, 1],
    ['out', '', 0, 0],
  ])
  expect(countsOf(questions)).toEqual({ right: 2, wrong: 1, unanswered: 3 })
})
