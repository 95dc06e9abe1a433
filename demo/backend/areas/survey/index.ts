/*
 * Answers the survey routes from two stores: the list of surveys, and the entries that tell how
 * each member stands with them. The lookup routes give status and record ids, the two detail
 * routes turn an entry into a paper through `paperIn`, and `take` writes submitted answers into
 * the entries. Since these are shared, a paper that has been submitted comes back from the same
 * detail routes with answers and percentages.
 */
import type {
  BusinessRecord,
  BusinessSurvey,
  RelatedSurvey,
  SurveyAnswerRecord,
  SurveyInfo,
  SurveyLecturer,
  SurveyRecord,
} from '@/api/survey'
import type { Summary } from '@/api/summaries'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, only, someOf, type ById, type ByIds } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createClassrooms } from '../class/classrooms.ts'
import { createSurveyRecords, withShares, type Entry } from './surveyRecords.ts'
import { createSurveys } from './surveys.ts'

/** Surveys and evaluations. Each is answered once. */
export const area: Area = (app, { company, of, sessions }) => {
  const activity = '/api/v1/exam/research-activity'
  const records = '/api/v1/exam/research-record'
  const surveys = of(createSurveys)
  const answered = of(createSurveyRecords)

  /** The paper as the learner gets it; once answered, with the answers and what the others chose. */
  function paperIn({ survey, answers }: Entry): object {
    // The part that depends on `answers` is spread last, so its `dimensions` with percentages
    // replace the plain ones. Without answers it spreads undefined, which adds nothing.
    return {
      researchQuestionary: {
        ...only(survey, 'name', 'type', 'answerPaperRule', 'permitViewCount', 'dimensions'),
        ...only(survey, 'questionaryDetail', 'questionaryDetailRich'),
        ...(answers && {
          dimensions: withShares(survey, answers),
          researchAnswerRecordMaps: [
            { researchAnswerRecords: answers.map((one) => only(one, 'questionId', 'answer', 'remark')) },
          ],
        }),
      },
    }
  }

  app.get<ByIds>(`${activity}/front/find-by-ids`, (request): Summary[] =>
    someOf(surveys, request.query.ids).map((one) =>
      only(one, 'id', 'name', 'viewNumber', 'questionaryDetail'),
    ),
  )
  app.get<ById>(`${activity}/front/simple-data/:id`, (request): SurveyInfo => {
    const survey = oneOf(surveys, request.params.id)
    return {
      ...only(survey, 'id', 'name', 'description', 'coverIdPath', 'startTime', 'endTime', 'topics'),
      ...only(survey, 'publishOrganization', 'questionNumber', 'questionaryDetail', 'questionaryDetailRich'),
      joinNumber: answered.joinNumberOf(sessions.memberOf(request), survey),
    }
  })
  app.get<{ Querystring: { researchId: string; limit: string } }>(
    `${activity}/relative-researchs`,
    (request): RelatedSurvey[] => {
      const { researchId, limit } = request.query
      const member = sessions.memberOf(request)
      // Parts of a class are dropped before `entryOf` is asked, so no entry is made for them here.
      // `limit` arrives as text; a missing one becomes NaN, for which `slice` gives an empty list.
      return surveys
        .filter(({ id, status, isForOthers }) => id !== researchId && status === 3 && !isForOthers)
        .filter((survey) => !survey.isPart && !answered.entryOf(member, survey).answers)
        .slice(0, Number(limit))
        .map((survey) => only(survey, 'id', 'name', 'coverIdPath'))
    },
  )
  app.post<{ Querystring: { researchQuestionaryId: string } }>(`${activity}/access`, (request) => {
    const survey = oneOf(surveys, request.query.researchQuestionaryId)
    if (survey.isForOthers) refuse(80100)
    return only(answered.entryOf(sessions.memberOf(request), survey), 'status', 'researchQuestionary')
  })

  app.get<{ Querystring: { researchId: string } }>(
    `${records}/get-by-research`,
    (request): SurveyRecord | null => {
      const survey = oneOf(surveys, request.query.researchId)
      if (survey.isForOthers) return null
      const entry = answered.entryOf(sessions.memberOf(request), survey)
      return only(entry, 'id', 'status', 'researchQuestionaryId', 'researchQuestionary')
    },
  )
  app.get<{ Querystring: { researchId: string; businessIds: string } }>(
    `${records}/research`,
    (request): Partial<BusinessSurvey> => {
      const { researchId: id, businessIds } = request.query
      const member = sessions.memberOf(request)
      const survey = oneOf(surveys, id)
      // Takes one argument, so the index that `map` passes along is ignored. Without a lecturer it
      // gives the member's own record.
      const recordOf = (lecturerId?: string): BusinessRecord =>
        only(answered.entryOf(member, survey, lecturerId), 'id', 'status', 'businessId')
      if (!survey.isForLecturers) return { id, researchRecord: recordOf() }
      // Splitting an empty text yields one empty id, which would stand for the member's own
      // record; hence the test first.
      return { id, batch: 1, researchRecords: businessIds ? businessIds.split(',').map(recordOf) : [] }
    },
  )
  /** Those who teach in a class, or in one of its activities. */
  app.get<{ Querystring: { activityId: string } }>(
    '/api/v1/training/student/lecture-activity/find-lectures-by-activity-id',
    (request): SurveyLecturer[] => {
      const { activityId } = request.query
      // A class id matches all activities of that class, an activity id just the one.
      const names = of(createClassrooms)
        .all(sessions.memberOf(request))
        .flatMap(({ info, activities }) =>
          activities.filter(({ id }) => activityId === info.id || activityId === id),
        )
        .flatMap(({ activityLectures = [] }) => activityLectures.map(({ lecturerName }) => lecturerName))
      // A name is looked up once, however many activities it stands in, and one that no member
      // bears is dropped by the empty array. The detail route below tests for the `lecturer-`
      // prefix.
      return [...new Set(names)]
        .flatMap((name) => company.members.find(({ fullName }) => fullName === name) ?? [])
        .map(({ id, fullName }) => ({ id: `lecturer-${id}`, lecturerName: fullName }))
    },
  )

  app.get<{ Querystring: { researchQuestionaryId: string; businessId?: string } }>(
    `${records}/front/research-detail`,
    (request) => {
      const { researchQuestionaryId, businessId } = request.query
      const survey = oneOf(surveys, researchQuestionaryId)
      // Any other business, such as the id of a class, leads to the member's own paper:
      // `class-lead` becomes undefined, while `lecturer-7` is passed on.
      const lecturerId = businessId?.startsWith('lecturer-') ? businessId : undefined
      return paperIn(answered.entryOf(sessions.memberOf(request), survey, lecturerId))
    },
  )
  app.get<{ Querystring: { researchRecordId: string } }>(`${records}/front/detail`, (request) => {
    const { researchRecordId } = request.query
    return paperIn(answered.find(sessions.memberOf(request), researchRecordId) ?? refuse(900005, 404))
  })

  type Submission = { researchQuestionaryId: string; businessId?: string; researchAnswerRecords: string }

  // Stores a submission, which may cover several papers. Each answer goes to the record it names,
  // or to the member's own if it names none or an unknown one. Six answers, three for each of two
  // lecturers, become two entries with three answers each, returned in the order in which they
  // first appear.
  function take(member: DemoMember, { researchQuestionaryId, researchAnswerRecords }: Submission): object[] {
    const survey = oneOf(surveys, researchQuestionaryId)
    const answers = JSON.parse(researchAnswerRecords) as SurveyAnswerRecord[]
    const own = answered.entryOf(member, survey)
    const entryFor = ({ researchRecordId = '' }: SurveyAnswerRecord): Entry =>
      answered.find(member, researchRecordId) ?? own
    // The set compares by identity, which works because the stored entry itself is handed out, not
    // a copy.
    const entries = [...new Set(answers.map(entryFor))]
    // All entries are checked before the first is written, so a batch with one paper already
    // answered stores nothing.
    if (entries.some((entry) => entry.answers)) refuse(900005)
    for (const entry of entries)
      answered.answer(
        entry,
        answers.filter((answer) => entryFor(answer) === entry),
      )
    return entries.map(({ id }) => ({ researchRecordId: id }))
  }
  for (const path of ['submit', 'front/batch-submit']) {
    app.post<{ Body: Submission }>(`/api/v1/exam/research-answer-record/${path}`, (request) =>
      take(sessions.memberOf(request), request.body),
    )
  }
}
