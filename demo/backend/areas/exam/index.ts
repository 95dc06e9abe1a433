/*
 * Answers the HTTP requests around an exam: lists, the way in, the paper, answers, face checks and
 * marking. Routes find out who asks through sessions and leave the rules about attempts to the
 * attempts store, while they shape its results for the app. A learner's way leads from signing up
 * and the checks before the start to exam-paper, which enters an attempt; later requests name that
 * attempt by its record id. The end of a face check goes through the exam room, so that open
 * sockets hear of the time given back.
 */
import type { FastifyRequest } from 'fastify'
import type {
  ExamAttempt,
  ExamUserRecord,
  FaceAnswer,
  PaperAnswer,
  QuestionAnswer,
  SavedAnswer,
  Submission,
} from '@/api/exam'
import { isWritten } from '@/api/questionTypes'
import type { Summary } from '@/api/summaries'
import type { SectionExam } from '@/api/course'
import type { Area } from '../../index.ts'
import { only, pageOf, someOf, type ById, type ByIds } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createAttempts, type Attempt } from './attempts.ts'
import type { DemoExam } from './exams.ts'
import { createExamRoom } from './examRoom.ts'
import { totalOf, withoutSolution, type DemoQuestion } from './questions.ts'

const root = '/api/v1/exam'
const noFaceFound = 130004
const notOnList = 30120

/**
 * Form values arrive as text, so numbers are converted and answerRecords, itself JSON, is parsed
 * in the routes below.
 */
type Form = { Body: Record<string, string> }
type Query = { Querystring: Record<string, string> }

/** Exams, from the way in to the marks. */
export const area: Area = (app, demo) => {
  const { sessions } = demo
  const attempts = demo.of(createAttempts)
  // Making the room also opens its socket and registers the administrators' commands, though only
  // resume is called from here.
  const room = demo.of(createExamRoom)

  /* In lists, and as a section of a course */

  app.get<ByIds>(`${root}/exam/front/find-by-ids`, (request): (SectionExam & Summary)[] => {
    // A visitor may have no member; the exams are then still listed, but without an examRegist
    // from a standing.
    const member = sessions.visitorOf(request)
    return someOf(attempts.exams, request.query.ids).map((exam) => ({
      ...listed(exam),
      ...only(exam, 'examNotes', 'sourceType', 'duration', 'allowExamTimes', 'paperViewRule'),
      examRegist: member && attempts.standingOf(member, exam).examRegist,
      isOverByPassExam: 1,
    }))
  })
  app.get<ByIds>(`${root}/exam/front/find-by-ids-old`, (request) =>
    someOf(attempts.exams, request.query.ids).map(listed),
  )

  /* The way in */

  app.get<ById>(`${root}/exam/front/user-record/:id`, (request): ExamUserRecord => {
    const member = sessions.memberOf(request)
    return attempts.standingOf(member, attempts.findExam(request.params.id))
  })
  const standing = (request: FastifyRequest, examId: string): ExamUserRecord =>
    attempts.standingOf(sessions.memberOf(request), attempts.findExam(examId))

  app.post<Form>(`${root}/exam/front/over-exam-time`, (request) => {
    const exam = attempts.findExam(request.body.examId!)
    return { status: attempts.mayBegin(sessions.memberOf(request), exam) ? 1 : 0 }
  })
  app.post<Form>(`${root}/exam/front/valiate-exam`, (request) => {
    const { isRepeat, examRegist } = standing(request, request.body.examId!)
    // Status 0 needs both values to be exactly 0. A learner without an examRegist gets 1, and so
    // does everyone in an exam with the default isRepeat of 1.
    return { status: isRepeat === 0 && examRegist?.passStatus === 0 ? 0 : 1 }
  })
  app.post<Form>(`${root}/exam/front/check-code`, ({ body }) => {
    const exam = attempts.findExam(body.examId!)
    const isSecretRight = !exam.accessSecret || exam.accessSecret === body.accessSecret
    // An exam without a personal code compares undefined here, so this holds only if the request
    // sends no code or says that none is to be checked. The secret is more lenient: where the exam
    // has none, whatever is sent counts as right.
    const isCodeRight = body.needCheckPersonalCode === '0' || exam.personalCode === body.personalCode
    // The four outcomes are 1 for both right, 2 for a wrong secret, 3 for a wrong personal code
    // and 4 for both wrong.
    if (!isSecretRight) return { type: isCodeRight ? 2 : 4 }
    return { type: isCodeRight ? 1 : 3 }
  })
  app.post<Form>(`${root}/sign-auth`, (request) => {
    attempts.signUp(sessions.memberOf(request), attempts.findExam(request.body.examId!))
    return {}
  })
  app.put<ById>(`${root}/sign-auth/cancel-sign/:id`, (request) => {
    sessions.memberOf(request)
    attempts.cancelSignUp(request.params.id)
    return {}
  })
  app.get<Query>(`${root}/exam-record/front/page`, (request) => {
    const { examId } = request.query
    const exam = only(
      standing(request, examId!),
      ...(['sourceType', 'showAnswerRule', 'isShowAnswerImmed', 'endTime', 'paperViewRule'] as const),
      ...(['allowExamTimes', 'duration', 'examRegist'] as const),
    )
    // Elsewhere the last attempt is taken as the current one; turned round, it heads the first
    // page.
    const all = attempts.of(sessions.memberOf(request), attempts.findExam(examId!)).reverse()
    const items = all.map(({ id, startTime, submitTime, status, score }): ExamAttempt => ({
      id,
      startTime,
      submitTime,
      status,
      score,
      currentTime: Date.now(),
      exam,
    }))
    return pageOf(items, request.query)
  })

  /* The paper */

  const paperOf = (exam: DemoExam, questions: QuestionAnswer[], attempt?: Attempt): PaperAnswer => {
    // The caller decides what the questions reveal: exam-paper passes them without solutions,
    // score-detail with results. Number, total and isSubjective are taken from the exam's full
    // questions instead, so they are the same either way.
    const { questions: all, personalCode } = exam
    // One written question is enough, even if it is only a part of a reading.
    const isSubjective = all.some((question) => [question, ...(question.subs ?? [])].some(isWritten))
    const { id, name, faceMode, faceFailedRule, showAnswerRule, paperShowRule, paperSortRule } = exam
    const { isAllowSwitch, allowSwitchTimes, examNotes, passScore, isPermitViewCode } = exam
    // The total counts top-level questions only, because a reading's score already holds its
    // parts. Without an attempt, examRecord stays undefined.
    return {
      ...{ id, name, faceMode, faceFailedRule, showAnswerRule, paperShowRule, paperSortRule },
      ...{ isAllowSwitch, allowSwitchTimes, examNotes, passScore, isPermitViewCode },
      paper: {
        questions,
        questionNum: all.length,
        totalScore: totalOf(all),
        isSubjective: isSubjective ? 1 : 0,
      },
      examRecord: attempt && {
        id: attempt.id,
        score: attempt.score ?? null,
        switchTimes: attempt.switchTimes,
        personalCode,
        orderContent: exam.isShuffled ? JSON.stringify(ownOrder(all)) : undefined,
        currentTime: Date.now(),
        endTime: attempt.endTime,
        isPause: attempt.pausedAt ? 1 : 0,
        lastSubmitTime: attempt.lastSubmitTime,
        lastCacheTime: attempt.lastCacheTime,
        examFaceStatistics: exam.faceMode ? { count: 1, status: 1 } : undefined,
      },
    }
  }
  app.get<Query>(`${root}/exam/front/exam-paper`, (request) => {
    const member = sessions.memberOf(request)
    const exam = attempts.findExam(request.query.examId!)
    const { imageType, image = '' } = request.query
    // An exam with a faceMode wants imageType 1 and a stored path: default//a.jpg passes, while
    // default///a.jpg or a web address is refused. The check stands before enter, so a refused
    // photo doesn't get that far.
    if (exam.faceMode && (imageType !== '1' || !/^default\/\/[^/]/.test(image))) refuse(noFaceFound, 422)
    const attempt = attempts.enter(member, exam)
    // Set anew at each load, to be held against a question's changedAt: loading the paper again
    // after a change counts as having seen it.
    attempt.loadedAt = Date.now()
    return paperOf(exam, exam.questions.map(withoutSolution), attempt)
  })
  app.get<Query>(`${root}/exam/front/score-detail`, (request) => {
    const member = sessions.memberOf(request)
    const { examId, examRecordId } = request.query
    // A record id goes first and must be the learner's own. Otherwise the latest attempt that was
    // handed in is shown, so one still running is passed over.
    const attempt = examRecordId
      ? ownAttempt(request, examRecordId)
      : attempts.of(member, attempts.findExam(examId!)).findLast(({ submitTime }) => submitTime)
    // Whoever decides about a course looks at its exams, too.
    if (!attempt && !member.roles.length) refuse(notOnList, 403)
    // A request with only a record id has no examId, so the attempt's own exam is preferred.
    const exam = attempt?.exam ?? attempts.findExam(examId!)
    // Someone with a role but no attempt gets the questions as they are, right answers included.
    return paperOf(exam, attempt ? withResults(attempt) : exam.questions, attempt)
  })
  const withResults = (attempt: Attempt): QuestionAnswer[] => {
    // Calls itself for the parts of a reading, and each part then names the reading as its
    // parentId.
    const withResult = (question: DemoQuestion): QuestionAnswer => {
      const given = attempt.answers.get(question.id)
      // May be null while a person still has to judge the answer; isRight is then false, as null
      // isn't the full score.
      const score = attempts.scoreIn(attempt, question)
      return {
        ...only(question, 'id', 'type', 'score', 'content', 'parsing', 'questionAttrCopys'),
        subs: question.subs?.map((sub) => ({ ...withResult(sub), parentId: question.id })),
        // What nobody has answered has no record.
        answerRecord: given && {
          id: `${attempt.id}-${question.id}`,
          ...only(given, 'answer', 'answerImageList'),
          score,
          isRight: score === question.score,
        },
      }
    }
    return attempt.exam.questions.map(withResult)
  }
  // Every route that changes or shows a learner's record by its id asks here first, except those
  // for marking, which look the attempt up directly.
  const ownAttempt = (request: FastifyRequest, recordId: string): Attempt => {
    const attempt = attempts.find(recordId)
    // Another member's record is refused with a 404.
    return attempt.memberId === sessions.memberOf(request).id ? attempt : refuse(900005, 404)
  }

  /* Answers */

  app.get<Query>(`${root}/exam/front/answer-record`, (request): SavedAnswer[] => {
    const exam = attempts.findExam(request.query.examId!)
    // Taken whether it was handed in or not; a learner without attempts gets an empty list.
    const attempt = attempts.of(sessions.memberOf(request), exam).at(-1)
    return [...(attempt?.answers.values() ?? [])]
  })
  app.post<Form>(`${root}/exam-record/front/submitPaper`, (request) => {
    const { body } = request
    // The raw body is spread first so that the converted fields replace their text versions. A
    // lastCacheTime that is missing, 0 or not a number becomes undefined.
    const submission = {
      ...body,
      answerRecords: JSON.parse(body.answerRecords!) as Submission['answerRecords'],
      lastCacheTime: Number(body.lastCacheTime) || undefined,
      submitDetailType: Number(body.submitDetailType),
    } as Submission
    return attempts.submit(ownAttempt(request, body.examRecordId!), submission)
  })
  app.post<Form>(`${root}/exam-record/front/switch-screen`, (request) => {
    const attempt = ownAttempt(request, request.body.examRecordId!)
    // The count can't go down: if 2 is stored and a late request says 1, it stays 2 and the app is
    // told 2.
    attempt.switchTimes = Math.max(attempt.switchTimes, Number(request.body.times))
    return { status: attempt.switchTimes }
  })

  /* Face checks: whoever shows a face passes. */

  app.post<Form>(`${root}/exam-record/front/pause`, (request) => {
    // Only the first request sets the time. With pauses asked for at second 0 and 20 and a resume
    // at 30, the learner gets back 30 seconds, not 10.
    ownAttempt(request, request.body.examRecordId!).pausedAt ??= Date.now()
    return {}
  })
  app.post<Form>(`${root}/face/front/collect`, (request): FaceAnswer => {
    const attempt = ownAttempt(request, request.body.examRecordId!)
    // Here, the photo's whole address is wanted.
    if (!request.body.image?.startsWith('http')) refuse(noFaceFound, 422)
    // Reached only with a usable photo; after a refusal the attempt stays paused and the lost time
    // goes on growing.
    room.resume(attempt)
    const count = Number(request.body.currentCount) + 1
    return { companySupport: true, result: 1, examFaceStatistics: { count, status: 1 } }
  })

  /* Marking */

  app.get<Query>(`${root}/exam/exam-mark-paper/front`, (request) => {
    // Everybody finds a paper of their own to mark: it belongs to the exam's story.
    attempts.of(sessions.memberOf(request), attempts.findExam('exam-to-mark'))
    // Has to follow the call above, whose result is dropped: it is made for its effect on the
    // store, which this lookup builds on.
    const attempt = attempts.find(request.query.examRecordId!)
    const { exam, id, score } = attempt
    return {
      ...only(exam, 'id', 'name', 'showAnswerRule', 'paperShowRule'),
      examRecord: { id, score },
      paper: { questions: withResults(attempt) },
    }
  })
  app.post<Form>(`${root}/exam/front/mark-paper-info`, (request) => {
    sessions.memberOf(request)
    const attempt = attempts.find(request.body.examRecordId!)
    // Only an attempt with status 5 takes marks; for others the answerRecords aren't even parsed.
    if (attempt.status !== 5) return { msg: 0 }
    attempts.mark(attempt, JSON.parse(request.body.answerRecords!))
    return { msg: 1 }
  })
  app.post(`${root}/to-do/remove`, () => ({}))
}

const listed = (exam: DemoExam): Summary => only(exam, 'id', 'name', 'coverIdPath', 'joinPersonTime')

/** Last questions and options first. */
function ownOrder(questions: DemoQuestion[]): object[] {
  // Orders count down from the length: of four options, the first gets 4 and the last gets 1. They
  // follow from the paper alone, so loading it again gives the same order.
  const attrOrder = ({ questionAttrCopys }: DemoQuestion): object[] =>
    questionAttrCopys.map(({ id: attrId }, index) => ({ attrId, order: questionAttrCopys.length - index }))
  // Parts of a reading are turned round among themselves and stay under their question; without
  // parts, subsOrder is an empty list.
  const entries = (all: DemoQuestion[]): object[] =>
    all.map((question, index) => ({
      questionId: question.id,
      order: all.length - index,
      attrOrder: attrOrder(question),
      subsOrder: entries(question.subs ?? []),
    }))
  return entries(questions)
}
