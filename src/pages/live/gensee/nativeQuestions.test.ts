/*
 * Checks how questions told by both phone players become one kind of record, and how `withNews`
 * builds the list from them. The iPhone cases feed news in one by one and compare the answers
 * left; the Android cases look at a single converted question.
 */
import { expect, it } from 'vitest'
import { ofAndroid, ofIos, withNews, type IosQuestion, type NativeQuestion } from './nativeQuestions'

const ios = (told: Partial<IosQuestion['question']>): NativeQuestion => {
  const question = {
    questionId: 'q1',
    isCanceled: 0,
    isQuestion: 1,
    time: 10,
    ownerName: '李雪',
    qContent: '几点？',
  }
  return ofIos({ question: { ...question, ...told } })
}
const asked = ios({})
/**
 * With `isQuestion: 0` the `time` of 20 is the answer's, and the answer's text and name are taken
 * over.
 */
const answered = ios({ isQuestion: 0, time: 20, resName: '周启明', rContent: '八点' })

it.each<{ name: string; news: NativeQuestion[]; shown: (string | undefined)[] }>([
  { name: 'an answer has a row of its own', news: [asked, answered], shown: [undefined, '八点'] },
  {
    name: 'what arrives twice stands there once',
    news: [asked, answered, asked, answered],
    shown: [undefined, '八点'],
  },
  {
    name: 'a question is taken back with its answer',
    news: [asked, answered, ios({ isCanceled: 1 })],
    shown: [],
  },
  { name: 'a question that never arrived is taken back', news: [ios({ isCanceled: '1' })], shown: [] },
])('$name', ({ news, shown }) => {
  const list = news.reduce<readonly NativeQuestion[]>(withNews, [])
  // `withNews` marks what was taken back but leaves it in the list, so it is filtered out before
  // comparing.
  expect(list.filter(({ isCanceled }) => !isCanceled).map(({ answer }) => answer)).toEqual(shown)
})

it.each([
  { dwAnswerTime: '0', answerBy: undefined },
  { dwAnswerTime: '', answerBy: undefined },
  { dwAnswerTime: '20', answerBy: '周启明' },
])(
  'on Android, "$dwAnswerTime" as the time of the answer tells who answered: $answerBy',
  ({ dwAnswerTime, answerBy }) => {
    const told = {
      strQuestionId: 'q1',
      strQuestionOwnerName: '李雪',
      strQuestionContent: '几点？',
      dwQuestionTime: '10',
    }
    const question = ofAndroid({
      ...told,
      dwAnswerTime,
      strAnswerOwnerName: '周启明',
      strAnswerContent: '八点',
    })
    // `'0'` and `''` both become 0, so no answer fields are added.
    expect(question.answerBy).toBe(answerBy)
    expect(question.isShown).toBe(false)
  },
)
