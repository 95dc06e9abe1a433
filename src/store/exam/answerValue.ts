import type { QuestionAttr } from '@/api/exam'
import type { Question } from './paper'

/**
 * What an answer's text means by type of question. Texts travel and are kept as they are. Choices: `commons/choice`.
 *
 *     single choice "2", multiple choice "2,0" (names of options), true or false "1" and "0",
 *     fill-in "first@answer@second", ordering "2|0|1|" (names of options), essay the text itself
 */

/* Blanks to fill in */

const blankMark = '()'
const blankSeparator = '@answer@'

/** One text for each blank of the question. */
export function blanksOf({ content, answerRecord }: Question): string[] {
  const texts = answerRecord.answer.split(blankSeparator)
  return Array.from({ length: content.split(blankMark).length - 1 }, (_, index) => texts[index] ?? '')
}

export function answerOfBlanks(blanks: string[]): string {
  return blanks.some(Boolean) ? blanks.join(blankSeparator) : ''
}

/* Ordering: learners see and type letters, the platform knows names. */

export type OrderOption = { code: string; name: string; value: string }

const isAnswerKey = ({ type }: QuestionAttr): boolean => String(type) === '0'

export function orderOptions({ questionAttrCopys }: Question): OrderOption[] {
  return questionAttrCopys
    .filter((attr) => !isAnswerKey(attr))
    .map(({ name, value }, index) => ({ code: String.fromCharCode(65 + index), name: String(name), value }))
}

/** The letters of an order, as a learner has typed them. */
export function lettersOf(question: Question, order = question.answerRecord.answer): string {
  const options = orderOptions(question)
  return order
    .split('|')
    .filter(Boolean)
    .map((known) => options.find(({ name }) => name === known)?.code ?? '')
    .join('')
}

/** The right order in letters; empty where the paper doesn't tell it. */
export function rightLettersOf(question: Question): string {
  return lettersOf(question, question.questionAttrCopys.find(isAnswerKey)?.value ?? '')
}

/** The answer for typed letters, or what is wrong with them. */
export function orderOfLetters(
  question: Question,
  letters: string,
): { answer: string } | { problem: 'unknown' | 'repeated' } {
  const options = orderOptions(question)
  // Phone keyboards write full-width letters, too.
  const codes = [...letters.normalize('NFKC').toUpperCase().replace(/\s/g, '')]
  const names = codes.map((letter) => options.find(({ code }) => code === letter)?.name)
  if (names.includes(undefined)) return { problem: 'unknown' }
  if (new Set(codes).size < codes.length) return { problem: 'repeated' }
  return { answer: names.map((name) => `${name}|`).join('') }
}
