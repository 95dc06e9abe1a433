import type { StudyTask, Submission, Work } from '@/api/homework'
import type { WorkToReview } from '@/api/todos'
import type { Area } from '../../index.ts'
import { eachAs, only, pageOf, someOf, type ById, type ByIds, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createAttempts } from '../exam/attempts.ts'
import { createApprovals } from '../centre/manage/approvals.ts'
import { createTasks } from './tasks.ts'
import { createTodos, nameplateOf } from './todos.ts'
import { createWorks, type DemoWork } from './works.ts'

const root = '/api/v1/course-study/study-task'

/** Homework, and the lists of what waits for a member. */
export const area: Area = (app, { of, sessions }) => {
  const works = of(createWorks)
  const todos = of(createTodos)

  /* Homework */

  app.get<ById>(`${root}/:id`, (request): Partial<StudyTask> =>
    only(works.findTask(request.params.id), 'name', 'description', 'attachments', 'members'),
  )
  app.get<ByIds>(`${root}/find-by-ids`, (request) =>
    someOf(of(createTasks), request.query.ids).map((task) => only(task, 'id', 'description')),
  )
  // `open` refuses a member who is neither author nor reviewer, so no check is needed here.
  app.get<{ Querystring: { progressId: string } }>(`${root}/find-progress`, (request): Submission =>
    answerOf(works.open(request.query.progressId, sessions.memberOf(request))),
  )
  app.get<{ Querystring: { taskId: string; memberId: string } }>(
    `${root}/find-people-progress`,
    (request): Partial<Submission> => {
      const { taskId, memberId } = request.query
      // The member id comes from the query here, so it must match the session before `find` is
      // asked.
      if (memberId !== sessions.memberOf(request).id) refuse(3, 403)
      const work = works.find(works.findTask(taskId).id, memberId)
      // A member who has handed in nothing gets an empty name instead of an error.
      return work ? answerOf(work) : { commitMemberName: '' }
    },
  )
  app.post<{ Body: Work & Record<'clientType' | 'contentType', string> }>(`${root}/submit`, (request) => {
    // `handIn` copies whatever remains of the body onto the stored work, so these two fields must
    // be taken off first.
    const { clientType: _client, contentType: _content, ...work } = request.body
    works.handIn(sessions.memberOf(request), work)
    return { id: work.taskId }
  })
  app.post<{ Body: Record<'progressId' | 'comments' | 'finishStatus' | 'score', string> }>(
    `${root}/audit`,
    (request) => {
      const { progressId, comments, finishStatus, score } = request.body
      // The form sends strings. A `finishStatus` of '1' passes the work, any other value sends it
      // back as 4, and a score of '880' becomes the number 880.
      works.review(sessions.memberOf(request), progressId, {
        comments,
        finishStatus: finishStatus === '1' ? 1 : 4,
        score: Number(score),
      })
      return {}
    },
  )
  app.get('/api/v1/profile/getServiceTime', () => Date.now())

  /* What waits */

  app.get<Paged>('/api/v1/training/activity-student-progress/evaluate-satisfaction', (request) =>
    pageOf(todos.surveysOf(sessions.memberOf(request)), request.query),
  )
  app.get<Paged>('/api/v1/exam/to-do/mark-papers/page', (request) =>
    pageOf(todos.papersOf(sessions.memberOf(request)), request.query),
  )
  app.get<{ Querystring: { examRecordId: string } }>(
    '/api/v1/exam/exam/front/validate-mark-paper',
    (request) => ({ status: of(createAttempts).find(request.query.examRecordId).status === 5 ? 1 : 0 }),
  )
  app.get<Paged>(`${root}/audit-works`, (request) =>
    pageOf(works.toReview(sessions.memberOf(request)).map(listed), request.query),
  )
  app.get<Paged>('/api/v1/training/class-student-report', (request) =>
    pageOf(todos.reportsOf(sessions.memberOf(request)), request.query),
  )
  // The rows go out without their `status`; the list has been narrowed to 'unApproved' already.
  app.get<Paged>('/api/v1/system/student-approved-record-like', (request) =>
    eachAs(
      pageOf(of(createApprovals).listOf(sessions.memberOf(request), 'unApproved'), request.query),
      ({ status: _status, ...approval }) => approval,
    ),
  )
}

function answerOf({ id: _id, memberId: _member, listed: _listed, ...work }: DemoWork): Submission {
  const { reviewerId: _reviewer, ...submission } = work
  return submission
}

/**
 * `id`, `taskId`, `finishStatus` and `score` are read from the work itself, since they are not
 * kept in its `listed` part. The task there is the whole one, with description and attachments, so
 * it is cut to two fields.
 */
function listed({ id, taskId, finishStatus, score, listed }: DemoWork): WorkToReview {
  const { studyTask, member } = listed
  return {
    ...listed,
    id,
    taskId,
    finishStatus,
    score,
    studyTask: studyTask && only(studyTask, 'businessType', 'name'),
    member: member && nameplateOf(member),
  }
}
