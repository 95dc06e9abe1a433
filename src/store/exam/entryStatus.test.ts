import { expect, it } from 'vitest'
import type { ExamUserRecord } from '@/api/exam'
import { entryStatuses } from './entryOffers'
import { entryPrompt } from './entryPrompt'
import { getUserStatusOfExam } from './entryStatus'

const [before, start, inside, end, after] = [50, 100, 150, 200, 250]
const exam = { id: 'e', name: '', type: 1, startTime: start, endTime: end, allowExamTimes: 3, paperClass: {} }
const signUp = { needApplicant: 1, applicantStartTime: start, applicantEndTime: end }
const notPassed = { examRegist: { passStatus: 1 } }
const passed = { examRegist: { passStatus: 0 } }

type Case = {
  is: string
  now?: number
  status: number
  /** The same learner, from the list of their own exams. */
  inMyExams?: number
  record?: ExamUserRecord['examRecord']
} & Partial<Omit<ExamUserRecord, 'status'>> & { examStatus?: number }

const cases: Case[] = [
  { is: 'without a time window', startTime: undefined, endTime: undefined, status: 0 },
  { is: 'sign-up open', ...signUp, status: 1 },
  { is: 'sign-up not open yet', ...signUp, now: before, status: 10 },
  { is: 'sign-up closed', ...signUp, applicantEndTime: 120, status: 15 },
  { is: 'sign-up awaits approval', ...signUp, signUp: { id: 's', status: 1 }, status: 2 },
  { is: 'sign-up rejected', ...signUp, signUp: { id: 's', status: 3 }, status: 22 },
  { is: 'sign-up withdrawn', ...signUp, signUp: { id: 's', status: 4 }, status: 1 },
  { is: 'signed up, too early', ...signUp, signUp: { id: 's' }, now: before, status: 3 },
  { is: 'signed up, at its time', ...signUp, signUp: { id: 's' }, status: 5 },
  { is: 'too early', now: before, status: 4 },
  { is: 'at its first moment', now: start, status: 5 },
  { is: 'at its last moment', now: end, status: 5 },
  { is: 'too late', now: end + 1, status: 13 },
  { is: 'withdrawn', examStatus: 1, record: { status: 6 }, status: 12, inMyExams: 19 },
  { is: 'being copied', examStatus: 7, status: 28 },
  { is: 'without a paper', paperClass: undefined, status: 29 },
  { is: 'given to the learner, without a record', sendToCenter: 1, status: 21 },
  { is: 'under way', record: { id: 'r', status: 2, startTime: 110 }, status: 14 },
  { is: 'under way beyond its end', now: after, record: { id: 'r', status: 2, startTime: 110 }, status: 25 },
  {
    is: 'failed, with results',
    ...notPassed,
    examedTimes: 1,
    paperViewRule: 1,
    record: { status: 7 },
    status: 6,
  },
  {
    is: 'failed twice',
    ...notPassed,
    examedTimes: 2,
    paperViewRule: 1,
    record: { status: 7 },
    status: 23,
    inMyExams: 6,
  },
  {
    is: 'failed, results later',
    ...notPassed,
    examedTimes: 1,
    paperViewRule: 0,
    record: { status: 7 },
    status: 20,
  },
  {
    is: 'passed, no retake',
    ...passed,
    isRepeat: 0,
    examedTimes: 1,
    paperViewRule: 2,
    record: { status: 6 },
    status: 7,
  },
  { is: 'used up, results later', ...notPassed, examedTimes: 3, record: { status: 7 }, status: 24 },
  {
    is: 'handed in just now',
    ...notPassed,
    examedTimes: 1,
    record: { status: 2, submitTime: 140 },
    status: 17,
  },
  {
    is: 'handed in just now, kind 3',
    type: 3,
    examedTimes: 1,
    record: { status: 2, submitTime: 140 },
    status: 16,
  },
  { is: 'reset before any attempt', record: { status: 1, isReset: 1 }, status: 18 },
  {
    is: 'reset after one',
    ...notPassed,
    examedTimes: 1,
    paperViewRule: 1,
    record: { isReset: 1 },
    status: 33,
  },
  { is: 'over, with a certificate', now: after, hasCert: true, record: { status: 6 }, status: 11 },
  { is: 'over and done', now: after, examedTimes: 1, record: { status: 6 }, status: 26 },
]

it.each(cases)(
  'an exam $is has the status $status',
  ({ is: _, now = inside, record, examStatus, ...rest }) => {
    const { status, inMyExams = status, ...rules } = rest
    const standing = { ...exam, ...rules, status: examStatus, examRecord: { ...record, currentTime: now } }
    expect(getUserStatusOfExam(standing)).toBe(status)
    expect(getUserStatusOfExam(standing, { isMyExams: true })).toBe(inMyExams)
  },
)

it('where results may never be seen, a retake is offered without them, and with a way out', () => {
  const prompt = entryPrompt({ ...exam, paperViewRule: 3 }, 6)
  expect([prompt?.confirm.does, prompt?.cancel?.does]).toEqual(['close', 'retake'])
})

const statuses = Object.values(entryStatuses)

it('where papers are never shown, no prompt promises one', () => {
  const messages = statuses.map((status) => entryPrompt({ ...exam, paperViewRule: 3 }, status)?.message)
  expect(messages.filter((message) => message?.includes('查看'))).toEqual([])
})

it('where nothing can be done, the prompt says why', () => {
  const silent = statuses.filter((status) => {
    const prompt = entryPrompt(exam, status)
    return prompt?.confirm.does === 'close' && !prompt.cancel && !prompt.message
  })
  expect(silent).toEqual([])
})
