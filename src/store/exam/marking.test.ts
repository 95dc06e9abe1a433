import { beforeEach, expect, it, vi } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { createAttempts, type Attempt } from '../../../demo/backend/areas/exam/attempts'
import { markedPapers } from './markedPapers'
import { Marking } from './marking'
import { openReview } from './review'

const { backend, signInColleague } = useDemoBackend()
const examId = 'exam-every-type'
let attempt: Attempt

/** A right and a wrong choice, one fill-in question and one essay below the reading question. */
const answers = { 1: '1', 2: '0', 8: '5@answer@月', '10-3': '感谢来电' }

beforeEach(() => {
  const attempts = backend().demo.of(createAttempts)
  attempt = attempts.enter(signInColleague(), attempts.findExam(examId))
  const answerRecords = Object.entries(answers).map(([place, answer]) => ({
    questionId: `${examId}-${place}`,
    answer,
  }))
  attempts.submit(attempt, {
    answerRecords,
    examId,
    examRecordId: attempt.id,
    submitType: 'Hand',
    submitDetailType: 2,
    clientType: 2,
    clientVersion: '',
    noAnswerCount: '',
    answeredCount: '',
  })
})

it('a teacher marks what needs a person, and the learner sees it in the result', async () => {
  expect(await openReview('score-detail', examId)).toMatchObject({
    score: 5,
    counts: { correct: 1, wrong: 1, unanswered: 6, unmarked: 2 },
  })

  const marking = new Marking(attempt.id)
  await marking.open()
  const [fillIn, essay, reading] = marking.state.paper!.questions
  expect(marking.unmarkedCount).toBe(3)
  expect(marking.mark(fillIn!, '11')).toBe('tooMuch')
  expect(marking.mark(fillIn!, '3.')).toBeUndefined()
  expect(marking.mark(fillIn!, '3.55')).toBe('noNumber')
  expect(marking.mark(fillIn!, '-1')).toBe('negative')
  marking.mark(fillIn!, '3.5')
  marking.mark(essay!, '0')
  expect(await marking.send()).toEqual({ outcome: 'notAccepted' })

  // The phone may end the app before the last question.
  sessionStorage.clear()
  const opened = new Marking(attempt.id)
  await opened.open()
  expect(opened.state.paper!.questions[0]!.answerRecord.markpaper).toBe('3.5')

  marking.mark(reading!.subs[0]!, '8')
  backend().controls.trouble({ path: 'mark-paper-info', status: 500, times: 1 })
  await expect(marking.send()).rejects.toThrow()
  const sending = marking.send()
  const arrived = (): number =>
    backend()
      .controls.received()
      .filter(({ url }) => url.includes('mark-paper-info')).length
  await vi.waitUntil(() => arrived() === 2, { interval: 1 })
  marking.mark(essay!, '1')
  // Only what was sent first counts.
  expect(await Promise.all([sending, marking.send()])).toEqual([
    { outcome: 'marked', score: 1150 },
    { outcome: 'markedBefore' },
  ])
  expect(Object.keys(localStorage).join()).not.toContain(attempt.id)
  // The list that led here was read before.
  const exam = { sourceType: 1, name: '' }
  const row = { createTime: 0, targetId: attempt.id, askedAt: 1, examRecord: { exam } }
  expect(markedPapers.upToDate(attempt.id, row)).toMatchObject({
    submitTime: expect.any(Number) as number,
    examRecord: { score: 1150, exam },
  })
  expect(await openReview('answer-records', attempt.id)).toMatchObject({
    counts: { correct: 3, wrong: 1, unanswered: 6, unmarked: 0 },
  })
})

it.each([
  // What it reads then may be an older copy.
  { answer: 'a mere word', as: { body: 'success' } },
  { answer: 'nothing', as: { cut: 'body' } as const },
])('marks are accepted, also where the platform answers with $answer', async ({ as }) => {
  const marking = new Marking(attempt.id)
  await marking.open()
  for (const question of marking.state.paper!.questions.flatMap((each) => [each, ...each.subs]))
    marking.mark(question, '1')
  backend().controls.trouble({ path: 'mark-paper-info', ...as })
  expect(await marking.send()).toEqual({ outcome: 'marked', score: 300 })
})
