/*
 * Lets learners work through practices and keeps a book of the questions they got wrong. Entering
 * hands out a record id, submitting accepts no other, and the answers then change the book. The
 * book in turn decides what the list of wrong questions counts and which questions a second round
 * asks. Books and record ids are held in memory, separately for each member.
 */
import type { PracticeAnswer, PracticeRecord, PracticeRow, WrongPracticeRow } from '@/api/practice'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, pageOf, type Paged } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { createPractices, type DemoPractice } from './practices.ts'

const root = '/api/v1/exam/practice/front'

type Enter = { Querystring: { id: string } }
type Submission = { Body: { practiceRecordId: string; practiceId: string; answerRecords: string } }

/** Practices, and each learner's book of wrong questions. */
export const area: Area = (app, { of, sessions }) => {
  const practices = of(createPractices)
  /** Ids of questions. */
  const bookOf = perMember(() => new Set<string>())
  // Ids of the records that `enter` has handed out.
  const recordsOf = perMember(() => new Set<string>())

  const wrongOnes = (member: DemoMember, { questions }: DemoPractice): DemoPractice['questions'] =>
    questions.filter(({ originalQuestionId }) => bookOf(member).has(originalQuestionId))

  function enter(member: DemoMember, practice: DemoPractice, questions = practice.questions): PracticeRecord {
    if (practice.isClosed) refuse(900005)
    const records = recordsOf(member)
    // The number runs across all practices of the member: after `practice-service-record-1` comes
    // `practice-safety-record-2`. Ids are never taken out of the set, so none comes twice.
    const id = `${practice.id}-record-${records.size + 1}`
    records.add(id)
    return {
      id,
      practiceId: practice.id,
      memberId: member.id,
      practiceName: practice.name,
      paper: {
        questionNum: questions.length,
        questions: questions.map((question) => ({
          ...question,
          isFavorite: bookOf(member).has(question.originalQuestionId) ? 1 : undefined,
        })),
      },
    }
  }

  // Closed practices are listed as well; they are refused when somebody enters.
  app.get<Paged>(`${root}/list`, (request) => {
    const rows = practices.map(({ id, name }): PracticeRow => ({ id, name }))
    return pageOf(rows, request.query)
  })
  app.get<Paged>(`${root}/error/list`, (request) => {
    const member = sessions.memberOf(request)
    const rows = practices.map((practice): WrongPracticeRow => {
      const { id, name } = practice
      return { id, name, errorCount: wrongOnes(member, practice).length }
    })
    // Practices without mistakes go before the page is cut, so pages hold just rows with something
    // to repeat.
    return pageOf(
      rows.filter(({ errorCount }) => errorCount),
      request.query,
    )
  })

  app.get<Enter>(`${root}/enter`, (request) =>
    enter(sessions.memberOf(request), oneOf(practices, request.query.id)),
  )
  // Asks what is in the book at this moment; if that is nothing, the paper has no questions.
  app.get<Enter>(`${root}/enter-error`, (request) => {
    const member = sessions.memberOf(request)
    const practice = oneOf(practices, request.query.id)
    return enter(member, practice, wrongOnes(member, practice))
  })

  for (const path of ['submit', 'submit-error']) {
    app.post<Submission>(`${root}/${path}`, (request) => {
      const member = sessions.memberOf(request)
      const { practiceRecordId, answerRecords } = request.body
      // Must come before the book is touched: a record counts just for the member who entered.
      if (!recordsOf(member).has(practiceRecordId)) refuse(900005, 404)
      const book = bookOf(member)
      // The answers arrive as a JSON string inside the body. If a question comes twice, its last
      // answer decides.
      for (const { originalQuestionId, errorRule } of JSON.parse(answerRecords) as PracticeAnswer[]) {
        // A right answer takes the question out again, in either kind of round. Questions that
        // were not sent stay as they were.
        if (errorRule) book.add(originalQuestionId)
        else book.delete(originalQuestionId)
      }
      return {}
    })
  }
}
