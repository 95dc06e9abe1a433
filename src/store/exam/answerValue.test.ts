import { expect, it } from 'vitest'
import { questionTypes, type QuestionType } from '@/api/questionTypes'
import { answerOfBlanks, blanksOf, lettersOf, orderOfLetters, rightLettersOf } from './answerValue'
import { paperOf, type Question } from './paper'

/** Its options stand in the learner's own order: the one named 2 comes first. */
const ordering = questionOf(questionTypes.ordering, '', '2|0|1|', [2, 0, 1])

it.each([
  { typed: 'cab', gives: { answer: '1|2|0|' } },
  { typed: 'ＣＡ', gives: { answer: '1|2|' } },
  { typed: '', gives: { answer: '' } },
  { typed: 'CAC', gives: { problem: 'repeated' } },
  { typed: 'AD', gives: { problem: 'unknown' } },
])('an order typed as "$typed" gives $gives', ({ typed, gives }) => {
  expect(orderOfLetters(ordering, typed)).toEqual(gives)
})

it('a stored order shows the letters that stand before its options, without the answer key, too', () => {
  expect(lettersOf(ordering)).toBe('ABC')
  expect(rightLettersOf(ordering)).toBe('')
})

it.each(['0', 0])('an answer key of type %o is no option, and tells the right order', (type) => {
  const key = { id: 'key', name: 3, type, value: '1|0|' }
  const marked = { ...ordering, questionAttrCopys: [...ordering.questionAttrCopys, key] }
  expect(orderOfLetters(marked, 'D')).toEqual({ problem: 'unknown' })
  expect(rightLettersOf(marked)).toBe('CB')
})

it('a blank keeps its place, and empty ones alone are no answer', () => {
  expect(blanksOf(questionOf(questionTypes.blanks, '从 () 到 ()', '@answer@东门'))).toEqual(['', '东门'])
  expect([answerOfBlanks(['', '东门']), answerOfBlanks(['', ''])]).toEqual(['@answer@东门', ''])
})

function questionOf(type: QuestionType, content: string, answer: string, order: number[] = []): Question {
  const questionAttrCopys = [0, 1, 2].map((name) => ({ id: `o${name}`, name, value: `option ${name}` }))
  const attrOrder = order.map((name, place) => ({ attrId: `o${name}`, order: place }))
  const question = { id: 'q', type, score: 100, content, questionAttrCopys, answerRecord: { answer } }
  const orderContent = JSON.stringify([{ questionId: 'q', order: 0, attrOrder }])
  return paperOf({
    id: 'e',
    name: '',
    paper: { questions: [question] },
    examRecord: { id: 'r', orderContent: order.length ? orderContent : undefined },
  }).questions[0]!
}
