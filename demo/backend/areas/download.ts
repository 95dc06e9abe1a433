/*
 * Accepts a batch of offline study, keeps it as delivered for tests to read, and replays each
 * entry through the study records as an opening followed by one closing commit.
 */
import type { OfflineStudy } from '../../../src/api/download.ts'
import type { Area } from '../index.ts'
import { refuse } from '../refusal.ts'
import { completionFor, createStudyRecords } from './course/studyRecords.ts'

/** Takes the study time that phones recorded without a network. */
export const area: Area = (app, { company, of, rules, sessions }) => {
  const studyRecords = of(createStudyRecords)
  // By member id, in order of arrival. Repeated deliveries and entries for unknown sections stay
  // in here, too.
  const taken = new Map<string, OfflineStudy[]>()

  app.post<{ Body: { data: string; organizationId: string } }>(
    '/api/v1/course-study/course-front/batch-study-progress',
    (request) => {
      const member = sessions.memberOf(request)
      const study = JSON.parse(request.body.data) as OfflineStudy[]
      // The whole batch is checked before any of it is kept or booked.
      if (!study.every(({ sectionId, studyTime }) => sectionId && studyTime >= 0)) refuse(3)
      taken.set(member.id, [...(taken.get(member.id) ?? []), ...study])
      for (const { sectionId, createTime, studyTime, lessonLocation, resourcesTime } of study) {
        const section = studyRecords.findSection(sectionId)
        if (!section) continue
        // The same createTime leads back to the same log, where commit takes the larger time: 300
        // seconds delivered twice remain 300.
        const log = studyRecords.open(member.id, section, createTime)
        const commit = { studyTime, lessonLocation, resourceTotalTime: resourcesTime, flush: true as const }
        studyRecords.commit(log, commit, completionFor(rules, request))
      }
      return {}
    },
  )

  /** For tests: what a learner's phone has delivered. */
  app.get<{ Querystring: { account: string } }>(
    '/demo-backend/offline-study',
    (request) => taken.get(company.findMember(request.query.account)?.id ?? '') ?? [],
  )
}
