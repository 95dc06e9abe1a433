import { expect, it } from 'vitest'
import type { AttemptRules, ExamAttempt, ExamUserRecord } from '@/api/exam'
import { setPlatformClock } from '@/commons/time/platformClock'
import { attemptScoreText, hasNoneLeft, mayReview, nextAttempt, topScoreText } from './attempts'

const past = Date.now() - 1000
const future = Date.now() + 100_000
const passed = { passStatus: 0, examTimes: 1, status: 5 }
const failed = { passStatus: 1, examTimes: 1, status: 5 }

it.each<{ exam: AttemptRules; score?: number; status?: ExamAttempt['status']; text: string }>([
  { exam: {}, score: 8550, text: '85.5' },
  { exam: {}, score: 8000, text: '80' },
  { exam: {}, text: '-' },
  { exam: { sourceType: 2 }, text: '-' },
  { exam: { showAnswerRule: -1 }, score: 8000, text: '-' },
  { exam: {}, score: 8000, status: 5, text: '-' },
  { exam: { isShowAnswerImmed: 0, endTime: future }, score: 8000, text: '-' },
  { exam: { isShowAnswerImmed: 0, endTime: past }, score: 8000, text: '80' },
  { exam: { isShowAnswerImmed: 2, examRegist: failed }, score: 4000, text: '-' },
  { exam: { isShowAnswerImmed: 2, examRegist: passed }, score: 8000, text: '80' },
  { exam: { isShowAnswerImmed: 0, endTime: future, sourceType: 2 }, score: 8000, text: '80' },
])('a score of $score with $exam reads "$text"', ({ exam, score, status = 6, text }) => {
  expect(attemptScoreText({ id: 'one', exam, score, status })).toBe(text)
})

it.each<{ exam: Partial<ExamUserRecord>; text: string }>([
  { exam: {}, text: '85.5' },
  { exam: { examedTimes: 0 }, text: '' },
  { exam: { examedTimes: 2 }, text: '' },
  { exam: { examRecord: { id: 'next', startTime: past, status: 2 } }, text: '' },
  { exam: { examRecord: { id: 'one', status: 5 } }, text: '' },
  { exam: { isShowAnswerImmed: 0, endTime: future }, text: '-' },
])('the page of an exam with $exam tells the score "$text"', ({ exam, text }) => {
  const usual = { id: 'exam', name: '', examedTimes: 1, examRegist: { ...passed, topScore: 8550 } }
  expect(topScoreText({ ...usual, ...exam })).toBe(text)
})

const ofCourse = { sourceType: 2, allowExamTimes: 0 }

it.each<{ exam: AttemptRules; isAllowed: boolean }>([
  { exam: { paperViewRule: 0, endTime: future }, isAllowed: true },
  { exam: { ...ofCourse, paperViewRule: 0, endTime: future }, isAllowed: false },
  { exam: { ...ofCourse, paperViewRule: 0, endTime: past }, isAllowed: true },
  { exam: { ...ofCourse, paperViewRule: 1, examRegist: failed }, isAllowed: true },
  { exam: { ...ofCourse, paperViewRule: 2, examRegist: failed }, isAllowed: false },
  { exam: { ...ofCourse, paperViewRule: 2, examRegist: passed }, isAllowed: true },
  { exam: { ...ofCourse, paperViewRule: 3, examRegist: passed }, isAllowed: false },
])('papers with $exam may be seen: $isAllowed', ({ exam, isAllowed }) => {
  expect(mayReview(exam)).toBe(isAllowed)
})

it.each<{ exam: AttemptRules; next?: string }>([
  { exam: { sourceType: 1, allowExamTimes: 0 } },
  { exam: { allowExamTimes: 0 }, next: 'start' },
  { exam: ofCourse, next: 'start' },
  { exam: { ...ofCourse, examRegist: { status: 4 } }, next: 'goOn' },
  { exam: { ...ofCourse, examRegist: failed }, next: 'retake' },
  { exam: { ...ofCourse, examRegist: { status: 7 } } },
  { exam: { ...ofCourse, allowExamTimes: 2, examRegist: failed }, next: 'retake' },
  { exam: { ...ofCourse, allowExamTimes: 1, examRegist: failed } },
])('after attempts with $exam comes: $next', ({ exam, next }) => {
  expect(nextAttempt(exam)).toBe(next)
})

const usedUp = { ...ofCourse, allowExamTimes: 1, examRegist: failed }
it.each<{ exam: AttemptRules; status?: ExamAttempt['status']; isOver: boolean }>([
  { exam: usedUp, isOver: true },
  { exam: usedUp, status: 5, isOver: false },
  { exam: { ...usedUp, allowExamTimes: 2 }, isOver: false },
  { exam: { ...usedUp, examRegist: passed }, isOver: false },
  { exam: { ...usedUp, sourceType: 1 }, isOver: false },
])('after an attempt with status $status at $exam none is left: $isOver', ({ exam, status = 7, isOver }) => {
  expect(hasNoneLeft(exam, [{ status }])).toBe(isOver)
})

it('papers may be seen once the platform’s clock says so, not the phone’s', () => {
  const exam = { ...ofCourse, paperViewRule: 0, endTime: future }
  setPlatformClock(future + 1000)
  expect(mayReview(exam)).toBe(true)
})
