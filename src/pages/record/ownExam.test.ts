import { beforeEach, expect, it } from 'vitest'
import type { ExamRegistration, MyExam } from '@/api/record/activities'
import { root } from '@/commons/root'
import { examAction, examState } from './ownExam'

const exam = (rules: Partial<MyExam> = {}, registration: ExamRegistration = {}): MyExam => ({
  id: 'exam',
  name: 'Exam',
  type: 1,
  startTime: 1000,
  endTime: 3000,
  currentTime: 2000,
  allowExamTimes: 0,
  isRepeat: 0,
  paperClass: {},
  ...rules,
  examRegist: { memberId: 'me', status: 5, passStatus: 1, ...registration },
})

beforeEach(() => {
  root.global.currentUser = { id: 'me' } as typeof root.global.currentUser
})

it.each([
  { what: 'a sign-up under review', exam: exam({}, { status: 1 }), action: 'cancelSignUp' },
  { what: 'one that was not passed', exam: exam(), action: 'retake' },
  { what: 'one that was passed', exam: exam({}, { passStatus: 0 }), action: undefined },
  { what: 'one that may be repeated from its page', exam: exam({ isRepeat: 1 }), action: undefined },
  { what: 'one whose result stands', exam: exam({}, { status: 6 }), action: undefined },
  { what: 'one without a paper', exam: exam({ paperClass: undefined }), action: undefined },
  { what: 'one that is over', exam: exam({ currentTime: 3001 }), action: undefined },
  {
    what: 'one without attempts left',
    exam: exam({ allowExamTimes: 2 }, { examTimes: 2 }),
    action: undefined,
  },
  {
    what: 'a given one that was reset, though it is over and used up',
    exam: exam({ type: 3, currentTime: 3001, allowExamTimes: 1 }, { examTimes: 1, isReset: 1 }),
    action: 'retake',
  },
  { what: "somebody else's", exam: exam({}, { memberId: 'other', status: 1 }), action: undefined },
])('$what offers $action', ({ exam, action }) => {
  expect(examAction(exam)).toBe(action)
})

it.each([
  { exam: exam({}, { status: 1 }), state: 2 },
  { exam: exam({ currentTime: 999 }, { status: 3 }), state: 1 },
  { exam: exam({}, { status: 3 }), state: 0 },
  { exam: exam({}, { status: 7 }), state: 3 },
  { exam: exam({}, { status: 7, examTimes: 1 }), state: 5 },
  { exam: exam({}, { status: 8 }), state: 4 },
  { exam: exam({}, { status: 5 }), state: undefined },
])(
  'with registration $exam.examRegist.status at $exam.currentTime its state is $state',
  ({ exam, state }) => {
    expect(examState(exam)).toBe(state)
  },
)
