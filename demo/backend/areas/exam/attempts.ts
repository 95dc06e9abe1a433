import { randomUUID } from 'node:crypto'
import type { ExamRecordStatus, ExamUserRecord, SavedAnswer, Submission, SubmitAnswer } from '@/api/exam'
import { isWritten } from '@/api/questionTypes'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { oneOf, only } from '../../lists.ts'
import { hour, minute } from '../../time.ts'
import type { DeedBook } from '../record/deeds.ts'
import { isNewcomer } from '../record/past.ts'
import { createExams, type DemoExam } from './exams.ts'
import { rightAnswerTo, scoreOf, wrongAnswerTo, type DemoQuestion } from './questions.ts'

export type Attempt = {
  id: string
  memberId: string
  exam: DemoExam
  status: ExamRecordStatus
  startTime: number
  endTime: number
  /** When the paper was last given out: questions changed later have to be answered anew. */
  loadedAt: number
  answers: Map<string, SavedAnswer>
  /** Hundredths of a point by question, as a person has marked them. */
  marks: Map<string, number>
  /** What arrived, in its order: tests look here. */
  saves: Submission[]
  lastSubmitTime?: number
  lastCacheTime?: number
  submitTime?: number
  /** When a person has judged what the platform can't. */
  markedAt?: number
  /** Hundredths of a point. */
  score?: number
  switchTimes: number
  isReset?: boolean
  /** Since when it waits for a face check. */
  pausedAt?: number
}

export type Attempts = DeedBook<DemoExam> & {
  exams: DemoExam[]
  findExam: (id: string) => DemoExam
  find: (recordId: string) => Attempt
  /** Of a member in an exam, the oldest first. */
  of: (member: DemoMember, exam: DemoExam) => Attempt[]
  /** What the member may do with the exam is worked out from this. */
  standingOf: (member: DemoMember, exam: DemoExam) => ExamUserRecord
  signUp: (member: DemoMember, exam: DemoExam) => void
  cancelSignUp: (signUpId: string) => void
  /** An attempt that was reset is given back. */
  mayBegin: (member: DemoMember, exam: DemoExam) => boolean
  /** The attempt under way, or a new one. */
  enter: (member: DemoMember, exam: DemoExam) => Attempt
  submit: (attempt: Attempt, submission: Submission) => SubmitAnswer
  mark: (attempt: Attempt, marks: { questionId: string; score: string }[]) => void
  /** From now on, paths and courses don't hear of what the member hands in, until they are told. */
  keepBack: (member: DemoMember, isKept: boolean) => void
  /** Papers of a member that a person has to judge, or has judged; the latest first. */
  judgedOf: (member: DemoMember) => Attempt[]
  /** Of a question in an attempt; null while nobody has judged it. */
  scoreIn: (attempt: Attempt, question: DemoQuestion) => number | null
}

type SignUp = { id: string; status: number }

const attemptIsOver = 30149

/** A mishap may have closed it, too: then it goes on. */
const isHandedIn = ({ submitTime, status }: Attempt): boolean => !!submitTime && status !== 4

/** Everything that learners do in exams: attempts, answers, saves and scores. */
export function createAttempts({ of, company }: Demo): Attempts {
  const exams = of(createExams)
  /** By member and exam: points ask for all of them, again and again. */
  const attempts = new Map<string, Attempt[]>()
  const signUps = new Map<string, SignUp>()
  const keyOf = (member: DemoMember, exam: DemoExam): string => `${exam.id} ${member.id}`
  const known = new Set<string>()
  const keptBack = perMember(() => ({ since: Infinity }))

  const scoreIn = (attempt: Attempt, question: DemoQuestion): number | null => {
    if (!question.subs) {
      const answer = attempt.answers.get(question.id)
      const text = answer?.answer || (answer?.answerImageList?.length ? 'photos' : '')
      return attempt.marks.get(question.id) ?? scoreOf(question, text)
    }
    const scores = question.subs.map((sub) => scoreIn(attempt, sub))
    return scores.includes(null) ? null : scores.reduce<number>((sum, score) => sum + (score ?? 0), 0)
  }

  function finish(attempt: Attempt): void {
    const { exam } = attempt
    const scores = exam.questions.map((question) => scoreIn(attempt, question))
    attempt.submitTime = attempt.status === 4 ? Date.now() : (attempt.submitTime ?? Date.now())
    if (scores.includes(null)) {
      attempt.status = 5
      return
    }
    attempt.score = scores.reduce<number>((sum, score) => sum + (score ?? 0), 0)
    attempt.status = attempt.score >= (exam.passScore ?? 60) * 100 ? 6 : 7
  }

  function begin(
    member: DemoMember,
    exam: DemoExam,
    id = `record-${randomUUID()}`,
    now = Date.now(),
  ): Attempt {
    const attempt: Attempt = {
      id,
      memberId: member.id,
      exam,
      status: 2,
      startTime: now,
      endTime: Math.min(now + exam.duration * minute, exam.endTime ?? Infinity),
      loadedAt: now,
      answers: new Map(),
      marks: new Map(),
      saves: [],
      switchTimes: 0,
    }
    const key = keyOf(member, exam)
    attempts.set(key, [...(attempts.get(key) ?? []), attempt])
    return attempt
  }

  /** Answers a paper that was sat long ago: the first questions wrong, the others right. */
  function answer(attempt: Attempt, mistakes: number): void {
    for (const [index, question] of attempt.exam.questions.entries())
      for (const part of question.subs ?? [question]) {
        const isRight = index >= mistakes
        const answer = isRight ? rightAnswerTo(part) : wrongAnswerTo(part)
        attempt.answers.set(part.id, { questionId: part.id, answer })
        if (isWritten(part)) attempt.marks.set(part.id, isRight ? part.score : 0)
      }
  }

  /** Every learner finds the past that belongs to the exam's story, but nobody on their first day. */
  function tellPast(member: DemoMember, exam: DemoExam): void {
    const key = keyOf(member, exam)
    if (known.has(key) || isNewcomer(member)) return
    known.add(key)
    const { signUpStatus, attempts: past = [] } = exam.past ?? {}
    if (signUpStatus) signUps.set(key, { id: `sign-${randomUUID()}`, status: signUpStatus })
    for (const [index, { mistakes, isUnderWay, isInProcess, isReset, answers }] of past.entries()) {
      const id = `${exam.id}-${member.name}-${index + 1}`
      const startTime = isUnderWay ? Date.now() : (exam.startTime ?? Date.now()) + (index + 1) * hour
      const attempt = begin(member, exam, id, startTime)
      if (isUnderWay) continue
      if (isReset) {
        Object.assign(attempt, { isReset, status: 1 })
        continue
      }
      attempt.submitTime = startTime + (exam.duration * minute) / 2
      if (isInProcess) continue
      if (mistakes !== undefined) answer(attempt, mistakes)
      for (const [place, text] of Object.entries(answers ?? {})) {
        const questionId = `${exam.id}-${place}`
        attempt.answers.set(questionId, { questionId, answer: text })
      }
      finish(attempt)
    }
  }

  const mayBegin = (member: DemoMember, exam: DemoExam): boolean => {
    const all = attemptsOf(member, exam)
    const { allowExamTimes } = exam
    return !allowExamTimes || all.filter(isHandedIn).length < allowExamTimes || !!all.at(-1)?.isReset
  }

  const attemptsOf = (member: DemoMember, exam: DemoExam): Attempt[] => {
    tellPast(member, exam)
    return [...(attempts.get(keyOf(member, exam)) ?? [])]
  }

  // A teacher may follow a link to the paper before anybody else has looked.
  attemptsOf(company.findMember('learner')!, oneOf(exams, 'exam-to-mark'))

  /** 1 awaits marking, 4 under way, 5 done. */
  const registrationStatus = (latest: Attempt): number => {
    if (latest.status === 5) return 1
    return latest.status > 5 || latest.submitTime ? 5 : 4
  }

  return {
    exams,
    scoreIn,
    of: attemptsOf,
    mayBegin,
    findExam: (id) => oneOf(exams, id),
    find: (recordId) => oneOf([...attempts.values()].flat(), recordId),
    standingOf: (member, exam) => {
      const all = attemptsOf(member, exam)
      const latest = all.at(-1)
      const finished = all.filter(({ submitTime }) => submitTime)
      const scores = finished.map(({ score }) => score ?? 0)
      const best = finished[scores.indexOf(Math.max(...scores))]
      return {
        ...only(exam, 'id', 'name', 'coverIdPath', 'credit', 'topic', 'examNotes'),
        ...only(exam, 'clientType', 'sourceType', 'status', 'type', 'startTime', 'endTime', 'duration'),
        ...only(exam, 'needApplicant', 'applicantStartTime', 'applicantEndTime', 'applicantNeedAudit'),
        ...only(
          exam,
          'needFillOutInfo',
          'allowExamTimes',
          'isRepeat',
          'sendToCenter',
          'paperClass',
          'hasCert',
        ),
        ...only(exam, 'paperViewRule', 'showAnswerRule', 'isShowAnswerImmed'),
        ...only(exam, 'isSetAccessSecret', 'isSetPersonalCode'),
        ...only(exam, 'faceMode', 'faceFailedRule', 'faceLimitTimes', 'companySupport'),
        examedTimes: finished.length,
        currentTime: Date.now(),
        signUp: signUps.get(keyOf(member, exam)),
        // Of somebody who has never begun, there is nothing to tell.
        examRegist: latest && {
          passStatus: finished.some(({ status }) => status === 6) ? 0 : 1,
          status: registrationStatus(latest),
          examTimes: finished.length,
          topScore: best?.score,
        },
        examRecord: latest && {
          ...only(latest, 'id', 'status', 'startTime', 'submitTime', 'score'),
          isReset: latest.isReset ? 1 : 0,
          topScoreRecordId: best?.id,
          currentTime: Date.now(),
        },
      }
    },
    signUp: (member, exam) => {
      const status = exam.applicantNeedAudit ? 1 : 2
      signUps.set(keyOf(member, exam), { id: `sign-${randomUUID()}`, status })
    },
    cancelSignUp: (signUpId) => {
      const signUp = oneOf([...signUps.values()], signUpId)
      signUp.status = 4
    },
    enter: (member, exam) => {
      const all = attemptsOf(member, exam)
      const latest = all.at(-1)
      if (latest && !isHandedIn(latest) && !latest.isReset) return latest
      return mayBegin(member, exam) ? begin(member, exam) : refuse(attemptIsOver)
    },
    submit: (attempt, submission) => {
      if (isHandedIn(attempt)) return submission.submitType === 'Hand' ? { status: 2 } : refuse(attemptIsOver)
      attempt.saves.push(submission)
      for (const answer of submission.answerRecords) attempt.answers.set(answer.questionId, answer)
      attempt.lastSubmitTime = Date.now()
      // Kept in whole seconds.
      const { lastCacheTime } = submission
      if (lastCacheTime) attempt.lastCacheTime = Math.round(lastCacheTime / 1000) * 1000

      const changed = attempt.exam.questions
        .flatMap((question) => [question, ...(question.subs ?? [])])
        .filter(({ changedAt = 0 }) => changedAt > attempt.loadedAt)
      for (const { id } of changed) attempt.answers.delete(id)
      const isAskedAnew = changed.length > 0 && submission.submitDetailType <= 2
      if (submission.submitType === 'Hand' && !isAskedAnew) finish(attempt)
      return isAskedAnew ? { status: 3, content: JSON.stringify(changed.map(({ id }) => id)) } : { status: 1 }
    },
    mark: (attempt, marks) => {
      for (const { questionId, score } of marks) attempt.marks.set(questionId, Number(score))
      attempt.markedAt = Date.now()
      finish(attempt)
    },
    keepBack: (member, isKept) => {
      keptBack(member).since = isKept ? Date.now() : Infinity
    },
    judgedOf: (member) =>
      exams
        .flatMap((exam) => attemptsOf(member, exam))
        .filter(({ status, markedAt }) => status === 5 || markedAt)
        .sort((one, other) => (other.submitTime ?? 0) - (one.submitTime ?? 0)),
    deedOf: (member, exam) => {
      const { since } = keptBack(member)
      const all = attemptsOf(member, exam).filter(
        ({ isReset, submitTime = 0 }) => !isReset && submitTime < since,
      )
      const [first, latest] = [all[0], all.at(-1)]
      if (!first || !latest) return { finishStatus: 0 }
      const passed = all.find(({ status }) => status === 6)
      const waits = !!latest.submitTime && latest.status <= 5
      return {
        finishStatus: passed ? 2 : waits ? 5 : latest.submitTime ? 6 : 1,
        begunAt: first.startTime,
        lastAt: latest.submitTime ?? latest.startTime,
        // What a person has to judge is passed no sooner.
        finishedAt: passed?.markedAt ?? passed?.submitTime,
        score:
          latest.submitTime || all.length > 1 ? Math.max(...all.map(({ score = 0 }) => score)) : undefined,
      }
    },
    finish: (member, exam, at, minutes = exam.duration / 2) => {
      const attempt = begin(member, exam, undefined, at - minutes * minute)
      attempt.submitTime = at
      answer(attempt, 1)
      finish(attempt)
    },
  }
}
