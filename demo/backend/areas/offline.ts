/*
 * Takes batches of offline study time, sent as JSON text inside the body, and piles them up per
 * member in memory. A second route hands a member's pile back by account name, or an empty list.
 */
import type { OfflineStudy } from '../../../src/api/offline.ts'
import type { Area } from '../index.ts'
import { refuse } from '../refusal.ts'

/** Takes the study time that phones recorded without a network. */
export const offline: Area = (app, { company, sessions }) => {
  const taken = new Map<string, OfflineStudy[]>()

  app.post<{ Body: { data: string; organizationId: string } }>(
    '/api/v1/course-study/course-front/batch-study-progress',
    (request) => {
      const member = sessions.memberOf(request)
      const study = JSON.parse(request.body.data) as OfflineStudy[]
      // One bad entry refuses the whole batch before anything is stored.
      if (!study.every(({ sectionId, studyTime }) => sectionId && studyTime >= 0)) refuse(3)
      taken.set(member.id, [...(taken.get(member.id) ?? []), ...study])
      return {}
    },
  )

  /** For tests: what a learner's phone has delivered. */
  app.get<{ Querystring: { account: string } }>(
    '/demo-backend/offline-study',
    (request) => taken.get(company.findMember(request.query.account)?.id ?? '') ?? [],
  )
}
