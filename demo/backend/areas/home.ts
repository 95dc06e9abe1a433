/*
 * Answers the HTTP requests behind the home page: which home to open, its modules and their
 * blocks, rankings, news, message counts and the first sign-in. One portal is built when the area
 * is registered, and the handlers look things up in it by the ids a request carries. Adverts,
 * block content and records pass through `withOrigin` on the way out, because their links may hold
 * a placeholder for the host. Handlers that depend on the person ask `sessions` for the member.
 */
import type { FastifyRequest } from 'fastify'
import type {
  BusinessRecord,
  HomeConfig,
  MemberDetail,
  RankedCourse,
  RankItem,
  RecordKind,
} from '../../../src/api/home.ts'
import { drawBanner } from '../banners.ts'
import type { Area } from '../index.ts'
import { createPortal, type DemoHome } from '../portal.ts'
import { refuse } from '../refusal.ts'

const root = '/api/v1/system'
const notThere = 900005

type ById = { Params: { id: string } }
type OfHome = { Querystring: { homeConfigId: string } }
/**
 * `size` arrives as text and may be missing. `Number(undefined)` is NaN and `slice(0, NaN)` is
 * empty, so content asked for without a size comes back empty.
 */
type OfModule = { Querystring: { moduleHomeConfigId: string; size?: string } }
type Sized = { Querystring: { size: string } }

/** The home pages with their blocks, unread messages, and what a first sign-in asks. */
export const home: Area = (app, { company, courses, sessions }) => {
  const portal = createPortal(company, courses)
  const findHome = (id: string): DemoHome =>
    portal.homes.find((known) => known.id === id) ?? refuse(notThere, 404)
  // Blocks are looked up by module id alone, with no home given, so ids have to be unique across
  // the homes; `find` takes the first match.
  const modules = portal.homes.flatMap((known) => known.modules)
  // Works on the JSON text, so a placeholder is replaced at any depth. The parsed result is a
  // fresh copy: the shared portal keeps `{origin}` for the next request, which may come in under
  // another host. `undefined` has no JSON text and would throw at `replaceAll`, hence the `?? []`
  // of the callers.
  const withOrigin = <T>(record: T, request: FastifyRequest): T =>
    JSON.parse(JSON.stringify(record).replaceAll('{origin}', `${request.protocol}://${request.host}`)) as T

  /* Which home */

  app.get(`${root}/home-config/organization`, () => portal.organizations)
  app.get(`${root}/business-home-config/organization`, () => portal.businessHomes)
  app.get<{ Querystring: { orgId?: string; configId?: string; language: string } }>(
    `${root}/home-config/config`,
    (request): HomeConfig => {
      const { orgId, configId, language } = request.query
      if (configId) return { id: configId, organizationId: company.organization.id }
      const homes = portal.homes.filter(({ organizationId }) => organizationId === orgId)
      // `language` counts from 1, the array from 0. An unknown organization, or a language without
      // a home, finds `undefined` and ends in the refusal.
      const { id, organizationId } = homes[Number(language) - 1] ?? refuse(notThere, 404)
      return { id, organizationId }
    },
  )
  app.get<OfHome>(`${root}/home-module`, (request) =>
    findHome(request.query.homeConfigId).modules.map(
      ({ adverts: _adverts, content: _content, ...module }) => module,
    ),
  )
  app.get<OfHome>(`${root}/home-footer`, (request) => {
    const { homeConfigId } = request.query
    // An id without a home falls back to the first one; the `!` holds only while the portal has at
    // least one home.
    const { footer } = portal.homes.find(({ id }) => id === homeConfigId) ?? portal.homes[0]!
    return { content: JSON.stringify([{ bottom: footer }]) }
  })
  app.get<OfHome>(`${root}/skin-config`, (request) => {
    const skin = portal.homes.find(({ id }) => id === request.query.homeConfigId)?.skin
    return { styles: skin && JSON.stringify(skin) }
  })

  /* Its blocks */

  app.get<OfModule>(`${root}/home-advertisement`, (request) => {
    const module = modules.find(({ id }) => id === request.query.moduleHomeConfigId)
    return withOrigin(module?.adverts ?? [], request)
  })
  app.get<ById>(`${root}/home-advertisement/:id`, (request) => {
    const advert = modules.flatMap(({ adverts = [] }) => adverts).find(({ id }) => id === request.params.id)
    return { ...withOrigin(advert ?? refuse(notThere, 404), request), content: '<p>详情请看海报。</p>' }
  })
  app.get<OfModule>(`${root}/home-content`, (request) => {
    const module = modules.find(({ id }) => id === request.query.moduleHomeConfigId)
    return withOrigin((module?.content ?? []).slice(0, Number(request.query.size)), request)
  })
  app.get<OfModule>('/api/v1/training/home-lecturer', (request) =>
    portal.lecturers.slice(0, Number(request.query.size)),
  )

  // Takes the kind at registration and returns the handler, so one lookup serves several routes.
  // Query and body are merged with the body winning, which lets GET and POST share it; a missing
  // body spreads to nothing.
  const findRecords =
    (kind: RecordKind) =>
    (request: FastifyRequest): BusinessRecord[] => {
      const { ids } = { ...(request.query as object), ...(request.body as object) } as { ids?: string }
      const isWithdrawn = (id: string): boolean =>
        courses.some((course) => course.id === id && course.isWithdrawn)
      // Answers in the portal's order, not in that of `ids`, and skips unknown ids. With 'a,b,a'
      // and `b` withdrawn, `a` comes back once. Without `ids` the condition is undefined and
      // nothing is found.
      const found = portal.records[kind].filter(({ id }) => ids?.split(',').includes(id) && !isWithdrawn(id))
      return withOrigin(found, request)
    }
  app.get('/api/v1/course-study/course-info/front/find-by-ids', findRecords('course'))
  app.post('/api/v1/course-study/course-info/front/find-by-ids', findRecords('course'))
  app.get('/api/v1/course-study/gensee/front/find-by-ids', findRecords('live'))
  app.get('/api/v1/training/student/class-info/front/find-by-ids', findRecords('class'))
  app.get('/api/v1/exam/exam/front/find-by-ids-old', findRecords('examOfGuest'))
  app.get('/api/v1/exam/research-activity/front/find-by-ids', findRecords('survey'))
  app.get('/api/v1/training/external-activity/list', findRecords('outside'))

  /* Rankings */

  app.get<{ Querystring: { orderBy: string; page: string; pageSize: string } }>(
    '/api/v1/course-study/rank-study/cached',
    (request): RankedCourse[] => {
      const { orderBy, page, pageSize } = request.query
      // `map` makes a new array, so the sort below, which works in place, leaves the portal's own
      // order alone. In the other order six entries stand before the records from the tenth on:
      // page 1 of 10 holds those six and up to four records.
      const all = portal.records.course.map(ranked)
      // The newest are those that came last into the story: paths among them, one of which is gone.
      const list =
        orderBy === '1' ? all.sort((one, other) => other.visits - one.visits) : [...newest, ...all.slice(9)]
      return list.slice((Number(page) - 1) * Number(pageSize), Number(page) * Number(pageSize))
    },
  )
  // `visits` defaults to 0 so that the sort does not subtract undefined and get NaN. The id prefix
  // decides the type: 'subject-partner' gives 2, 'short-5' gives 0.
  const ranked = ({ id, name = '', coverPath, visits = 0 }: BusinessRecord) => ({
    id,
    name,
    coverPath,
    visits,
    businessType: id.startsWith('subject-') ? 2 : 0,
  })
  // Runs at registration, so `ranked` has to stand above it, and each id needs a course record, or
  // `ranked` would fail on undefined. The last entry is written out by hand, without a lookup.
  const newest = ['short-5', 'subject-partner', 'customer-talk', 'short-12', 'subject-manager']
    .map((id) => ranked(portal.records.course.find((record) => record.id === id)!))
    .concat({ id: 'subject-gone', name: '年终盘点专题', coverPath: undefined, visits: 12, businessType: 2 })
  app.get('/api/v1/course-study/course-info/front/recommend', (request) => {
    sessions.memberOf(request)
    return portal.records.course.slice(9, 19).map(ranked)
  })

  const rank =
    (items: RankItem[]) =>
    (request: FastifyRequest<Sized>): RankItem[] =>
      items.slice(0, Number(request.query.size))
  app.get<Sized>('/api/v1/course-study/knowledge/rank-browse-count', rank(portal.knowledge))
  app.get<Sized>(`${root}/topic/rank-watch`, rank(portal.topics))
  app.get<Sized>('/api/v1/ask-bar/question/home-hot', rank(portal.questions))
  app.get('/api/v1/ask-bar/attention/is-attention-by-topics', () => [
    { id: 'follow-store', businessId: 'topic-store' },
  ])

  /* News */

  app.get<{ Querystring: { organizationId: string; size: string } }>(`${root}/home-news`, (request) =>
    portal.news
      .filter(({ organizationId }) => organizationId === request.query.organizationId)
      .slice(0, Number(request.query.size)),
  )
  app.get<{ Querystring: { page: string; pageSize: string } }>(`${root}/home-news/homePages`, (request) => {
    const [page, pageSize] = [Number(request.query.page), Number(request.query.pageSize)]
    const news = portal.news.filter(({ organizationId }) => organizationId === company.organization.id)
    // `recordCount` is taken before the cut, so the client can work out the number of pages: page
    // 2 of 10 sends items 11 to 20 and still the full count.
    return { items: news.slice((page - 1) * pageSize, page * pageSize), recordCount: news.length }
  })
  app.get<{ Querystring: { id: string } }>(
    `${root}/home-news/detail`,
    (request) => portal.news.find(({ id }) => id === request.query.id) ?? refuse(notThere, 404),
  )

  /* Unread messages. Announcements go to managers: they lie over the page until they are read. */

  app.get(`${root}/msg-count`, () => ({ todoCount: 2 }))
  app.get('/api/v1/message-cloud/message-notice/getCount', () => ({ count: 3 }))
  app.get('/api/v1/message-cloud/message-at-me/get-count', () => ({ num: 1 }))
  app.get(`${root}/operation/announcement/person-list-all`, (request) =>
    sessions.memberOf(request).name.startsWith('manager') ? portal.announcements : [],
  )

  app.get('/api/v1/training/lecturer/is-lecturer', (request) => {
    const { fullName } = sessions.memberOf(request)
    return portal.lecturers.some(({ lecturerName }) => lecturerName === fullName)
  })

  /* The first sign-in, feedback, lotteries */

  app.get('/api/v1/human/member/edit-detail', (request): MemberDetail => {
    const { id, fullName, name, phone, email, organization } = sessions.memberOf(request)
    return { id, memberDetail: { fullName, name, phoneNumber: phone, email, organization }, sex: 1 }
  })
  app.get<{ Querystring: { group: string; page: string; pageSize: string } }>(
    `${root}/topic/select/pages`,
    (request) => {
      const [page, pageSize] = [Number(request.query.page), Number(request.query.pageSize)]
      const items = company.topicTypes.flatMap((type) => type.topics)
      return { items: items.slice((page - 1) * pageSize, page * pageSize), recordCount: items.length }
    },
  )
  app.post('/api/v1/human/member/topic', () => ({}))
  app.post('/api/v1/human/member/init-setting', (request) => {
    // Marks the member object itself, which outlasts this request only as long as `sessions` hands
    // out the object it keeps.
    sessions.memberOf(request).initSetting = 1
    return {}
  })
  app.post(`${root}/feedback`, () => ({}))
  app.post<{ Body: { activityId: string } }>(
    '/api/v1/microclass/front/lottery-activity/scan-code',
    (request) => (request.body.activityId.startsWith('lottery-') ? {} : refuse(notThere)),
  )
  app.get('/api/v1/security-center/third-platform/get-pellow-access-url', () => ({}))

  app.get<{ Params: { file: string } }>('/app/banners/:file', (request, reply) =>
    reply.type('image/svg+xml').send(drawBanner(request.params.file) ?? refuse(notThere, 404)),
  )
}
