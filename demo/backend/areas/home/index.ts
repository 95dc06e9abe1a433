/*
 * Serves the home page, its blocks, rankings, news and the canvases of business units over HTTP.
 * The portal and the list of studied items are built once at registration, and the handlers read
 * them by the ids and page numbers of each request. A few routes change state: reading a news item
 * raises its visitor count, the first sign-in marks the member, and feedback is collected per
 * member. The English version of a home is told by the ending of its id, which the footer and
 * canvas routes rely on.
 */
import type { FastifyRequest } from 'fastify'
import type { Summary } from '@/api/summaries'
import type { HomeConfig, RankedCourse, RankItem } from '@/api/home'
import type { NewsItem } from '@/api/news'
import { drawBanner } from '../../banners.ts'
import type { Area } from '../../index.ts'
import { eachAs, itemsOf, oneOf, only, pageOf, someOf, type ById, type Paged } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { createCommunity } from '../community/community.ts'
import { createCourses } from '../course/courses.ts'
import { createPaths } from '../path/paths.ts'
import { storesCanvas } from './canvas.ts'
import { createPortal, newsCategories } from './portal.ts'
import { skins } from './skins.ts'

const root = '/api/v1/system'
const notThere = 900005
/** The versions of homes in English are named so. */
const inEnglish = /-en$/

type OfHome = { Querystring: { homeConfigId: string } }
type OfModule = { Querystring: { moduleHomeConfigId: string; size?: string } }
type Sized = { Querystring: { size: string } }

/** The home pages with their blocks, the news, and what a first sign-in asks. */
export const area: Area = (app, demo) => {
  const { company, of, sessions } = demo
  const portal = createPortal(demo)
  const modules = portal.homes.flatMap((known) => known.modules)

  /* Which home */

  app.get(`${root}/home-config/organization`, () => portal.organizations)
  app.get(`${root}/business-home-config/organization`, () => portal.businessHomes)
  app.get<{ Querystring: { orgId?: string; configId?: string; language: string } }>(
    `${root}/home-config/config`,
    (request): HomeConfig => {
      const { orgId, configId, language } = request.query
      // A home named by id is echoed without a lookup, so ids that are not among `portal.homes`
      // pass too; the footer and skin routes cope with them.
      if (configId) return { id: configId, organizationId: company.organization.id }
      const homes = portal.homes.filter(({ organizationId }) => organizationId === orgId)
      // `language` counts from 1. The portal lists Chinese homes before English ones, so for the
      // firm '1' gives 'home-firm' and '2' gives 'home-firm-en'; '3' or an unknown organization is
      // refused.
      const { id, organizationId } = homes[Number(language) - 1] ?? refuse(notThere, 404)
      return { id, organizationId }
    },
  )
  app.get<OfHome>(`${root}/home-module`, (request) =>
    oneOf(portal.homes, request.query.homeConfigId).modules.map(
      ({ adverts: _adverts, content: _content, ...module }) => module,
    ),
  )
  app.get<OfHome>(`${root}/home-footer`, (request) => {
    const { homeConfigId } = request.query
    const firmsOwn = inEnglish.test(homeConfigId) ? 'home-firm-en' : 'home-firm'
    // Homes of business units have no footer of their own and borrow the firm's in the same
    // language: 'business-stores-en' is not in the list, so it gets that of 'home-firm-en'.
    const { footer } = portal.homes.find(({ id }) => id === homeConfigId) ?? oneOf(portal.homes, firmsOwn)
    // The footer is JSON text inside the JSON answer, so the client has to parse `content` a
    // second time.
    return { content: JSON.stringify([{ bottom: footer }]) }
  })
  app.get<OfHome>(`${root}/skin-config`, (request) => {
    // A home without an entry gets `{}`, since JSON leaves out the undefined `styles`.
    const skin = skins[request.query.homeConfigId]
    return { styles: skin && JSON.stringify(skin) }
  })

  /* Its blocks */

  app.get<OfModule>(`${root}/home-advertisement`, (request) => {
    const module = modules.find(({ id }) => id === request.query.moduleHomeConfigId)
    return module?.adverts ?? []
  })
  app.get<ById>(`${root}/home-advertisement/:id`, (request) => {
    const adverts = modules.flatMap(({ adverts = [] }) => adverts)
    return { ...oneOf(adverts, request.params.id), content: '<p>详情请看海报。</p>' }
  })
  app.get<OfModule>(`${root}/home-content`, (request) => {
    const module = modules.find(({ id }) => id === request.query.moduleHomeConfigId)
    return (module?.content ?? []).slice(0, Number(request.query.size))
  })
  app.get<OfModule>('/api/v1/training/home-lecturer', (request) =>
    portal.lecturers.slice(0, Number(request.query.size)),
  )

  /* Rankings */

  const knownPaths = 'subject-newcomer,subject-manager,subject-safety-page,subject-partner'
  // Copied at registration, courses first. The order matters: the slices from index 9 below count
  // positions in this list.
  const studied = [...of(createCourses).courses, ...someOf(of(createPaths), knownPaths)]
  app.get<Paged & { Querystring: { orderBy: string } }>(
    '/api/v1/course-study/rank-study/cached',
    (request): RankedCourse[] => {
      // `map` makes a new array, so the in-place sort below does not reorder `studied`.
      const all = studied.map(ranked)
      // The newest are those that came last into the story: paths among them, one of which is gone.
      const list =
        request.query.orderBy === '1'
          ? all.sort((one, other) => other.visits - one.visits)
          : [...newest, ...all.slice(9)]
      return pageOf(list, request.query).items
    },
  )
  const ranked = ({ id, name = '', coverPath, visits = 0 }: Summary) => ({
    id,
    name,
    coverPath,
    visits,
    businessType: id.startsWith('subject-') ? 2 : 0,
  })
  // Looked up at registration, after `ranked` is defined. 'subject-partner' and 'subject-manager'
  // are found only because `knownPaths` names them, so they must not be dropped there.
  const newest = ['short-5', 'subject-partner', 'customer-talk', 'short-12', 'subject-manager']
    .map((id) => ranked(oneOf<Summary>(studied, id)))
    .concat({ id: 'subject-gone', name: '年终盘点专题', coverPath: undefined, visits: 12, businessType: 2 })
  app.get('/api/v1/course-study/course-info/front/recommend', (request) => {
    sessions.memberOf(request)
    return studied.slice(9, 19).map(ranked)
  })

  const { topics, watchersOf, topicCovers } = of(createCommunity)
  // Watchers are counted anew on each request. The sort has to come before the cut, or `size`
  // would keep the first topics instead of the most watched.
  app.get<Sized>(`${root}/topic/rank-watch`, (request): RankItem[] =>
    topics()
      .map(({ id, name }) => ({
        id,
        name,
        attachmentIdPath: topicCovers.get(id),
        watchedCount: watchersOf(id),
      }))
      .sort((one, other) => other.watchedCount - one.watchedCount)
      .slice(0, Number(request.query.size)),
  )

  /* News */

  const inBlock = (news: NewsItem): NewsItem =>
    only(news, 'id', 'title', 'summary', 'createTime', 'visitors', 'cover', 'coverPath')
  app.get<{ Querystring: { organizationId: string; size: string } }>(`${root}/home-news`, (request) =>
    portal.news
      .filter(({ organizationId }) => organizationId === request.query.organizationId)
      .slice(0, Number(request.query.size))
      .map(inBlock),
  )
  app.get<Paged>(`${root}/home-news/homePages`, (request) => {
    // The filter reads `organizationId`, which `inBlock` then drops, so filtering has to come
    // first.
    const news = portal.news.filter(({ organizationId }) => organizationId === company.organization.id)
    return eachAs(itemsOf(news, request.query), inBlock)
  })
  app.get(`${root}/news-category/list`, () => newsCategories)
  type OfNews = Paged & { Querystring: { organizationId?: string; categoryId?: string } }
  // Without an organization the firm's news is shown; a missing or empty category lets every item
  // through. 'news-people' leaves two of the firm's six stories, 'news-firm-2' and 'news-firm-5'.
  const newsPage = (request: FastifyRequest<OfNews>) => {
    const { organizationId = company.organization.id, categoryId } = request.query
    const news = portal.news.filter(
      (item) => item.organizationId === organizationId && (!categoryId || item.categoryId === categoryId),
    )
    return eachAs(pageOf(news, request.query), (item) =>
      only(item, 'id', 'title', 'coverPath', 'createTime', 'visitors'),
    )
  }
  app.get<OfNews>(`${root}/home-news/home-pages`, newsPage)
  app.get<OfNews>(`${root}/home-news/business-home-home-pages`, newsPage)
  app.get<Sized>(`${root}/home-news/business-home`, (request) =>
    portal.news.slice(0, Number(request.query.size)).map(inBlock),
  )
  app.get<{ Querystring: { id: string } }>(`${root}/home-news/detail`, (request) => {
    const news = oneOf(portal.news, request.query.id)
    // Counts the visit on the portal's own item, so the lists show the new number as well:
    // 'news-firm-1' starts at 320 and its first reader sees 321. An item without a count starts
    // from 0.
    news.visitors = (news.visitors ?? 0) + 1
    const { organizationId: _organizationId, categoryId: _categoryId, cover: _cover, ...told } = news
    return told
  })

  /* Homes of business units, each designed on a canvas */

  app.get<ById>(`${root}/business-home-config/:id`, (request) => {
    // The portal lists a business home once, without an English twin, so the ending is cut off
    // before the lookup.
    oneOf(portal.businessHomes, request.params.id.replace(inEnglish, ''))
    // The ending stays in the canvas id, because the canvas route has nothing else to tell the
    // language by: 'canvas-business-stores-en' gives the English wording.
    return { pcCanvasJson: `canvas-${request.params.id}` }
  })
  app.get<OfHome>(`${root}/home-config/findByParentId`, (request) => [
    { id: `${request.query.homeConfigId}-en` },
  ])
  app.get<ById>('/api/v1/canvas/canvas/:id', (request) => ({
    containers: JSON.stringify(storesCanvas(inEnglish.test(request.params.id) ? 1 : 0)),
  }))

  app.post<{ Body: { captcha?: string; phone?: string } }>(`${root}/partyschool/send`, (request) =>
    request.body.captcha ? {} : refuse(90118),
  )

  /* The first sign-in, feedback */

  app.get<Paged>(`${root}/topic/select/pages`, (request) => {
    const topics = company.topicTypes.flatMap((type) => type.topics)
    return itemsOf(topics, request.query)
  })
  app.post('/api/v1/human/member/topic', () => ({}))
  app.post('/api/v1/human/member/init-setting', (request) => {
    sessions.memberOf(request).initSetting = 1
    return {}
  })
  // The function makes the empty list a member starts with; the feedback route adds to it and the
  // test route reads it back.
  const feedbackOf = perMember((): { content: string; attachmentIds: string }[] => [])
  app.post<{ Body: { content: string; attachmentIds: string } }>(`${root}/feedback`, (request) => {
    feedbackOf(sessions.memberOf(request)).push(request.body)
    return {}
  })
  /** For tests: what a member has told the platform. */
  app.get<{ Querystring: { account: string } }>('/demo-backend/feedback', (request) =>
    feedbackOf(company.findMember(request.query.account) ?? refuse(notThere, 404)),
  )
  app.get('/api/v1/security-center/third-platform/get-pellow-access-url', () => ({}))

  // The type is set by hand, as Fastify cannot tell from the payload that it is an SVG picture.
  app.get<{ Params: { file: string } }>('/app/banners/:file', (request, reply) =>
    reply.type('image/svg+xml').send(drawBanner(request.params.file) ?? refuse(notThere, 404)),
  )
}
