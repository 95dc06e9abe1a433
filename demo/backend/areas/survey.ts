/*
 * Serves the demo's survey routes from a fixed list and keeps one record in memory for each
 * member, survey and lecturer. A handler finds the survey by id, takes the member from the session
 * and lets `recordOf` return the record, which is made at the first request. Its answer state is
 * set at that moment from `isAnswered`; no route here takes answers. The lecturers route gives ids
 * that the research route accepts in `businessIds`.
 */
import type { BusinessRecord } from '@/api/records'
import type { BusinessSurvey, SurveyLecturer, SurveyRecord, SurveyStatus } from '@/api/survey'
import type { DemoMember } from '../company.ts'
import type { Area } from '../index.ts'
import { oneOf, someOf, type ByIds } from '../lists.ts'
import { perMember } from '../perMember.ts'
import { refuse } from '../refusal.ts'

type Survey = BusinessRecord & {
  name: string
  status: SurveyStatus
  /** Not for this learner. */
  isForOthers?: boolean
  /** Answered already. */
  isAnswered?: boolean
}

/** One in each state that the way in knows, and one that evaluates lecturers. */
export function createSurveys(): Survey[] {
  // The research route compares the id `survey-lecturers` literally, so renaming it here alone
  // would end the evaluation with one record per lecturer.
  return [
    { id: 'survey-first-week', name: '第一周感受调研', viewNumber: 73, status: 3 },
    { id: 'survey-answered', name: '门店班次满意度', viewNumber: 212, status: 3, isAnswered: true },
    { id: 'survey-next-month', name: '年度培训需求调研', viewNumber: 8, status: 2 },
    { id: 'survey-last-year', name: '去年的年会反馈', viewNumber: 431, status: 4 },
    { id: 'survey-last-year-answered', name: '去年的培训反馈', viewNumber: 96, status: 4, isAnswered: true },
    { id: 'survey-withdrawn', name: '旧版制服意见征集', viewNumber: 12, status: 5 },
    { id: 'survey-managers', name: '管理者访谈', viewNumber: 5, status: 3, isForOthers: true },
    { id: 'survey-lecturers', name: '讲师评估', viewNumber: 30, status: 3 },
  ]
}

/**
 * Ids follow the order of the names, from `lecturer-1` to `lecturer-3`.
 */
const lecturers: SurveyLecturer[] = ['周敏', '陈志强', '吴佳怡'].map((name, index) => ({
  id: `lecturer-${index + 1}`,
  name,
}))

export const area: Area = (app, { of, sessions }) => {
  const surveys = of(createSurveys)
  /** By survey, and for an evaluation by lecturer. */
  const recordsOf = perMember(() => new Map<string, SurveyRecord>())

  function recordOf(member: DemoMember, survey: Survey, lecturerId = ''): SurveyRecord {
    const records = recordsOf(member)
    // Without a lecturer the key ends in the space, which keeps a member's own record apart from
    // those about lecturers.
    const key = `${survey.id} ${lecturerId}`
    const record = records.get(key) ?? {
      id: `record-${survey.id}-${lecturerId || 'own'}`,
      status: survey.isAnswered ? 1 : 0,
      researchQuestionaryId: survey.id,
      researchQuestionary: { status: survey.status },
    }
    // Stored at once, so that later requests get the same record; writing back one that was found
    // changes nothing.
    records.set(key, record)
    return record
  }

  app.get<ByIds>('/api/v1/exam/research-activity/front/find-by-ids', (request) =>
    someOf(surveys, request.query.ids),
  )
  app.post<{ Querystring: { researchQuestionaryId: string } }>(
    '/api/v1/exam/research-activity/access',
    (request) => {
      const survey = oneOf(surveys, request.query.researchQuestionaryId)
      // Comes before `recordOf`, so that no record is made for a survey meant for others.
      if (survey.isForOthers) refuse(80100)
      return recordOf(sessions.memberOf(request), survey)
    },
  )
  app.get<{ Querystring: { researchId: string } }>(
    '/api/v1/exam/research-record/get-by-research',
    (request): Partial<SurveyRecord> => {
      const survey = oneOf(surveys, request.query.researchId)
      return survey.isForOthers ? {} : recordOf(sessions.memberOf(request), survey)
    },
  )
  app.get<{ Querystring: { researchId: string; businessIds: string } }>(
    '/api/v1/exam/research-record/research',
    (request): BusinessSurvey => {
      const { researchId, businessIds } = request.query
      const member = sessions.memberOf(request)
      const survey = oneOf(surveys, researchId)
      // An evaluation has one record for each id in `businessIds`: `lecturer-1,lecturer-2` gives
      // `record-survey-lecturers-lecturer-1` and `record-survey-lecturers-lecturer-2`. Other
      // surveys have the member's own record and an empty list.
      const isBatch = survey.id === 'survey-lecturers'
      return {
        id: survey.id,
        batch: isBatch ? 1 : 0,
        researchRecord: isBatch ? null : recordOf(member, survey),
        researchRecords: isBatch ? businessIds.split(',').map((id) => recordOf(member, survey, id)) : [],
      }
    },
  )
  app.get<{ Querystring: { activityId: string } }>(
    '/api/v1/training/student/lecture-activity/find-lectures-by-activity-id',
    (request) => (request.query.activityId.startsWith('class') ? lecturers : []),
  )
}
