import type {
  BusinessSurvey,
  GivenAnswer,
  RelatedSurvey,
  SurveyAnswerRecord,
  SurveyDimension,
  SurveyInfo,
  SurveyLecturer,
  SurveyRecord,
} from '@/api/survey'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, someOf, type ById, type ByIds } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createSurveys, type Survey } from './surveys.ts'

export { createSurveys }

const lecturers: SurveyLecturer[] = ['周敏', '陈志强', '吴佳怡'].map((lecturerName, index) => ({
  id: `lecturer-${index + 1}`,
  lecturerName,
}))

type Entry = SurveyRecord & { survey: Survey; answers?: GivenAnswer[] }

/** Surveys and evaluations. Each is answered once. */
export const area: Area = (app, { of, sessions }) => {
  const activity = '/api/v1/exam/research-activity'
  const records = '/api/v1/exam/research-record'
  const surveys = of(createSurveys)
  /** By id: one for each survey, and for an evaluation one for each lecturer. */
  const entriesOf = perMember(() => new Map<string, Entry>())

  function entryOf(member: DemoMember, survey: Survey, lecturerId = ''): Entry {
    const entries = entriesOf(member)
    const id = `record-${survey.id}-${lecturerId || 'own'}`
    const entry = entries.get(id) ?? {
      id,
      status: survey.past ? 1 : 0,
      researchQuestionaryId: survey.id,
      researchQuestionary: { status: survey.status },
      ...(lecturerId && { businessId: lecturerId }),
      survey,
      answers: survey.past,
    }
    entries.set(id, entry)
    return entry
  }

  const recordIn = ({ survey: _survey, answers: _answers, ...record }: Entry): SurveyRecord => record

  /** The paper as the learner gets it; once answered, with the answers and what the others chose. */
  function paperIn({ survey, answers }: Entry): object {
    const { dimensions, ...rest } = survey
    return {
      researchQuestionary: {
        ...rest,
        dimensions: answers ? withShares(dimensions) : dimensions,
        ...(answers && { researchAnswerRecordMaps: [{ researchAnswerRecords: answers }] }),
      },
    }
  }

  app.get<ByIds>(`${activity}/front/find-by-ids`, (request) => someOf(surveys, request.query.ids))
  app.get<ById>(`${activity}/front/simple-data/:id`, (request): SurveyInfo => {
    const survey = oneOf(surveys, request.params.id)
    const { answers } = entryOf(sessions.memberOf(request), survey)
    return { ...survey, joinNumber: survey.viewNumber + (answers ? 1 : 0) }
  })
  app.get<{ Querystring: { researchId: string; limit: string } }>(
    `${activity}/relative-researchs`,
    (request): RelatedSurvey[] => {
      const { researchId, limit } = request.query
      const member = sessions.memberOf(request)
      return surveys
        .filter(({ id, status, isForOthers }) => id !== researchId && status === 3 && !isForOthers)
        .filter((survey) => !survey.isForLecturers && !entryOf(member, survey).answers)
        .slice(0, Number(limit))
    },
  )
  app.post<{ Querystring: { researchQuestionaryId: string } }>(`${activity}/access`, (request) => {
    const survey = oneOf(surveys, request.query.researchQuestionaryId)
    if (survey.isForOthers) refuse(80100)
    return recordIn(entryOf(sessions.memberOf(request), survey))
  })

  app.get<{ Querystring: { researchId: string } }>(
    `${records}/get-by-research`,
    (request): Partial<SurveyRecord> => {
      const survey = oneOf(surveys, request.query.researchId)
      return survey.isForOthers ? {} : recordIn(entryOf(sessions.memberOf(request), survey))
    },
  )
  app.get<{ Querystring: { researchId: string; businessIds: string } }>(
    `${records}/research`,
    (request): BusinessSurvey => {
      const { researchId, businessIds } = request.query
      const member = sessions.memberOf(request)
      const survey = oneOf(surveys, researchId)
      const isBatch = !!survey.isForLecturers && !!businessIds
      return {
        id: survey.id,
        batch: isBatch ? 1 : 0,
        researchRecord: isBatch ? null : recordIn(entryOf(member, survey)),
        researchRecords: isBatch
          ? businessIds.split(',').map((id) => recordIn(entryOf(member, survey, id)))
          : [],
      }
    },
  )
  app.get<{ Querystring: { activityId: string } }>(
    '/api/v1/training/student/lecture-activity/find-lectures-by-activity-id',
    (request) => (request.query.activityId.startsWith('class') ? lecturers : []),
  )

  app.get<{ Querystring: { researchQuestionaryId: string; businessId?: string } }>(
    `${records}/front/research-detail`,
    (request) => {
      const { researchQuestionaryId, businessId } = request.query
      const survey = oneOf(surveys, researchQuestionaryId)
      const lecturer = lecturers.find(({ id }) => id === businessId)
      return paperIn(entryOf(sessions.memberOf(request), survey, lecturer?.id))
    },
  )
  app.get<{ Querystring: { researchRecordId: string } }>(`${records}/front/detail`, (request) => {
    const member = sessions.memberOf(request)
    const { researchRecordId } = request.query
    // A link may come before anything else.
    for (const survey of surveys) entryOf(member, survey)
    return paperIn(entriesOf(member).get(researchRecordId) ?? refuse(900005, 404))
  })

  type Submission = { researchQuestionaryId: string; businessId?: string; researchAnswerRecords: string }

  function take(member: DemoMember, { researchQuestionaryId, researchAnswerRecords }: Submission): object[] {
    const survey = oneOf(surveys, researchQuestionaryId)
    const answers = JSON.parse(researchAnswerRecords) as SurveyAnswerRecord[]
    const own = entryOf(member, survey)
    const entryFor = ({ researchRecordId = '' }: SurveyAnswerRecord): Entry =>
      entriesOf(member).get(researchRecordId) ?? own
    const entries = [...new Set(answers.map(entryFor))]
    if (entries.some((entry) => entry.answers)) refuse(900005)
    for (const entry of entries) {
      entry.answers = answers.filter((answer) => entryFor(answer) === entry)
      entry.status = 1
    }
    // It may be a section of a course.
    of(createStudyRecords).setStatus(member.id, survey.id, 2)
    return entries.map(({ id }) => ({ researchRecordId: id }))
  }
  for (const path of ['submit', 'front/batch-submit']) {
    app.post<{ Body: Submission }>(`/api/v1/exam/research-answer-record/${path}`, (request) =>
      take(sessions.memberOf(request), request.body),
    )
  }
}

/** What the others chose: fewer for each further option. */
function withShares(dimensions: SurveyDimension[]): SurveyDimension[] {
  const shared = <T extends { questionAttrs?: object[] }>(place: T): T => ({
    ...place,
    questionAttrs: place.questionAttrs?.map((option, index) => ({
      ...option,
      selectPercent: [52, 27, 15][index],
    })),
  })
  return dimensions.map(({ questions = [], ...dimension }) => ({
    ...dimension,
    questions: questions.map((question) => ({ ...shared(question), subs: question.subs?.map(shared) })),
  }))
}
