/*
 * Keeps a list of collected things for each member and serves it: whether something is collected,
 * adding, removing, and paging through one kind. The lists start from the demo's courses, paths,
 * broadcasts and documents, and handlers then change them in place, so collectionOf has to give a
 * member the same array each time. A last route looks up documents by their ids.
 */
import { randomUUID } from 'node:crypto'
import type { CollectedItem, CollectedKind } from '@/api/collections'
import type { DemoMember } from '../company.ts'
import type { Area } from '../index.ts'
import { eachAs, eachOf, only, pageOf, type ById, type ByIds, type Paged } from '../lists.ts'
import { perMember } from '../perMember.ts'
import { refuse } from '../refusal.ts'
import { day } from '../time.ts'
import { createCourses } from './course/courses.ts'
import { createKnowledge } from './knowledge/items.ts'
import { createBroadcasts } from './live/broadcasts.ts'
import { createPaths } from './path/paths.ts'
import { isOldHand } from './record/past.ts'

const root = '/api/v1/system/collect'

/** What members collect: courses, learning paths, live broadcasts, documents. */
export const area: Area = (app, { of, sessions }) => {
  const { courses } = of(createCourses)
  const { items: documents } = of(createKnowledge)
  type Collected = CollectedItem & { id: string; createTime: number }
  // Spaces the entries 2.4 days apart, the first 2.4 days ago and the second 4.8, so each kind
  // begins newest first. Things without a name go by their subject.
  const collected = (kind: CollectedKind, things: { id: string; name?: string; subject?: string }[]) =>
    things.map(({ id, name, subject = '' }, index): Collected => ({
      id: `collected-${id}`,
      businessId: id,
      businessType: kind,
      collectName: name ?? subject,
      createTime: Date.now() - (index + 1) * 2.4 * day,
    }))

  // Only old hands start with a collection. The withdrawn entry is written by hand between the
  // courses, as the fourth of its kind.
  function beginningOf(member: DemoMember): Collected[] {
    if (!isOldHand(member)) return []
    return [
      ...collected('1', [
        ...courses.slice(0, 3),
        { id: 'course-withdrawn', name: '2024年版收银系统操作（已下架）' },
        ...courses.slice(3, 24),
      ]),
      ...collected('2', of(createPaths).slice(0, 10)),
      ...collected('5', of(createBroadcasts).slice(0, 4)),
      ...collected('7', documents.slice(1, 9)),
    ]
  }
  const collectionOf = perMember(beginningOf)

  app.get<{ Querystring: { businessId: string } }>(root, (request) => {
    const { businessId } = request.query
    const item = collectionOf(sessions.memberOf(request)).find((one) => one.businessId === businessId)
    return item ? only(item, 'id', 'businessId') : null
  })
  app.post<{ Body: CollectedItem }>(root, (request) => {
    const { businessType, uploadMemberId, collectionMemberCount, fileType } = request.body
    const ofKnowledge = [uploadMemberId, collectionMemberCount, fileType]
    // Documents must come with these three fields. Only undefined counts as left out, so 0 or an
    // empty string is accepted.
    if (businessType === '7' && ofKnowledge.some((sent) => sent === undefined)) refuse(3)
    // The id and createTime follow the body, so values sent under those names are overwritten.
    const item = { ...request.body, id: randomUUID(), createTime: Date.now() }
    collectionOf(sessions.memberOf(request)).unshift(item)
    return only(item, 'id')
  })
  app.delete<ById>(`${root}/:id`, (request) => {
    const items = collectionOf(sessions.memberOf(request))
    const place = items.findIndex(({ id }) => id === request.params.id)
    // This has to come before the splice: with a place of -1 it would remove the last item of the
    // list.
    if (place < 0) refuse(900005, 404)
    items.splice(place, 1)
    return {}
  })

  app.get<Paged & { Querystring: { businessType: string } }>(`${root}/front-list`, (request) => {
    const items = collectionOf(sessions.memberOf(request))
    // Filtered before paging, so pages are cut from the one kind asked for.
    const ofKind = items.filter(({ businessType }) => businessType === request.query.businessType)
    return eachAs(pageOf(ofKind, request.query), (item) =>
      only(item, 'businessId', 'collectName', 'createTime'),
    )
  })
  // An id with no document behind it passes through as an empty entry instead of failing on its
  // fields.
  app.get<ByIds>('/api/v1/course-study/knowledge/front/find-by-ids', (request) =>
    eachOf(documents, request.query.ids).map((item) => item && only(item, 'id', 'type')),
  )
}
