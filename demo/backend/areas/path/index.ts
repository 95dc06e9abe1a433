/*
 * Serves learning paths over HTTP: detail, registration, progress per item, a ranking and filtered
 * lists. Each route finds its path or item by id and leaves the state of a member to the path
 * records, so the answers are put together anew per request. The paths themselves are shared by
 * all members, and the visit count on them changes as details are fetched. Chapters travel apart
 * from the detail, because only they carry the member's progress.
 */
import type { FinishStatus } from '@/api/course'
import type {
  OutsideSubject,
  RankedLearner,
  SubjectAnswer,
  SubjectChapterAnswer,
  SubjectFilter,
} from '@/api/path'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, type ById } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { hour } from '../../time.ts'
import { createPathRecords } from './pathRecords.ts'
import { createPaths, lumera, rowOf, type DemoPath } from './paths.ts'

const root = '/api/v1/course-study'

/** Learning paths, from the list to the mark on the last item. */
export const area: Area = (app, { company, of, sessions, commands }) => {
  const paths = of(createPaths)
  const records = of(createPathRecords)
  // The same objects as in the chapters, flattened once at start-up, so that an item can be found
  // by its id without knowing its path.
  const items = paths
    .flatMap(({ chapters }) => chapters)
    .flatMap(({ courseChapterSections }) => courseChapterSections)

  /* A path */

  app.get<ById>(`${root}/subject/:id`, (request): OutsideSubject => {
    const { subjectType, publishClient, url } = oneOf(paths, request.params.id)
    return { subjectType, publishClient, url }
  })
  app.get<ById>(`${root}/course-front/subject-info/:id`, (request) =>
    answerFor(sessions.memberOf(request), oneOf(paths, request.params.id)),
  )
  app.get<ById>(`${root}/course-front/subject-info-game/:id`, (request) => {
    const path = oneOf(paths, request.params.id)
    // Registration alone sets the flag. An assigned path that the member hasn't registered for
    // still gives false.
    return { registerFlag: !!records.registrationOf(sessions.memberOf(request), path) }
  })
  app.post<{ Body: { courseId: string } }>(`${root}/course-front/register-pc`, (request) => {
    const member = sessions.memberOf(request)
    const path = oneOf(paths, request.body.courseId)
    // Registering twice is harmless to the record: the first id and date stay. It has to come
    // before answerFor, which reads the registration back.
    records.register(member, path)
    return answerFor(member, path)
  })
  app.post<{ Body: { subjectId: string } }>(`${root}/course-front/subject-register`, (request) => {
    records.register(sessions.memberOf(request), oneOf(paths, request.body.subjectId))
    return { result: 'success' }
  })
  function answerFor(member: DemoMember, path: DemoPath): SubjectAnswer {
    // What is pulled out by name stays out of the answer. The rest goes along, so a new field on
    // DemoPath reaches the app unless it is named here.
    const { chapters: _chapters, companyId: _company, subjectType: _type, visits, topicIds, ...answer } = path
    // Written to the shared path, so both routes that answer with a detail move it up in lists
    // ordered by visits.
    path.visits = visits + 1
    const studyProgress = records.registrationOf(member, path)
    return {
      ...answer,
      businessTopics: topicIds.map((topicId) => ({ topicId })),
      register: !!studyProgress,
      registerMemberCount: ranked.length,
      studyProgress,
    }
  }

  app.get<{ Querystring: { courseId: string } }>(
    `${root}/subject/chapter-progress`,
    (request): SubjectChapterAnswer[] => {
      const member = sessions.memberOf(request)
      return oneOf(paths, request.query.courseId).chapters.map((chapter) => ({
        ...chapter,
        courseChapterSections: chapter.courseChapterSections.map((item) => ({
          ...item,
          progress: records.progressOf(member, item),
        })),
      }))
    },
  )
  app.post<{ Body: { sectionId: string; finishStatus: FinishStatus } }>(
    `${root}/new/course-front/url-progress`,
    { config: { takesJson: true } },
    (request) => {
      const { sectionId, finishStatus } = request.body
      const member = sessions.memberOf(request)
      const item = items.find(({ id }) => id === sectionId)
      // An item with a resource is finished whatever status was sent. A link keeps the sent
      // status, and an id that is no item is taken for that of a path which is opened as a whole.
      if (item?.resourceId) records.finishItem(member, item)
      else records.setStatus(member, item ?? oneOf(paths, sectionId), finishStatus)
      return {}
    },
  )
  commands.set('finishPathItem', {
    says: 'Finish an item of a learning path for',
    asks: { account: 'learner', item: 'subject-newcomer-1-4' },
    does: ({ account = '', item }) =>
      records.finishItem(company.findMember(account) ?? refuse(900005, 404), oneOf(items, item)),
  })

  /* Who has studied it longest */

  const ranked: RankedLearner[] = company.members.map((member, index) => ({
    studyTotalTime: Math.round((9.6 * hour) / 1000 / (index + 1)),
    member: {
      fullName: member.fullName ?? member.name,
      headPortraitPath: member.headPortraitPath,
      organization: only(member.organization, 'name'),
    },
  }))
  // Needs no sorting: the time is divided by the member's place, so the second has half of the
  // first's and the third a third.
  app.get<{ Querystring: { limitCount: string } }>(`${root}/course-study-progress/list`, (request) =>
    ranked.slice(0, Number(request.query.limitCount)),
  )

  /* Lists */

  app.get<{ Querystring: Partial<Record<keyof SubjectFilter, string>> }>(
    `${root}/subject/front`,
    (request) => {
      const { companyType, orderBy, topicTypeId, topicId } = request.query
      // '1' sorts by visits and '2' by score, highest first. Anything else leaves order undefined,
      // and the paths stay as they stand.
      const order = { 1: 'visits', 2: 'avgScore' }[orderBy ?? ''] as 'visits' | 'avgScore' | undefined
      // Stays undefined for a missing or unknown topic type, which switches that filter off.
      const topics = company.topicTypes.find(({ id }) => id === topicTypeId)?.topics.map(({ id }) => id)
      // The filters make a new array, so the sort below doesn't reorder the shared paths. Company
      // types '1' and '2' leave out the paths of lumera, '3' keeps only those, and other values
      // keep both.
      const found = paths
        .filter(({ publishClient }) => publishClient !== 1)
        .filter(({ companyId }) => !['1', '2'].includes(companyType ?? '') || companyId !== lumera)
        .filter(({ companyId }) => companyType !== '3' || companyId === lumera)
        .filter(({ topicIds }) => !topics || topicIds.some((id) => topics.includes(id)))
        .filter(({ topicIds }) => !topicId || topicIds.includes(topicId))
        .sort((one, other) => (order ? (other[order] ?? 0) - (one[order] ?? 0) : 0))
      return eachAs(pageOf(found, request.query), rowOf)
    },
  )
  app.get<{ Querystring: { limit: string } }>(`${root}/subject/front-subject-recommend`, (request) =>
    paths.slice(0, Number(request.query.limit)).map(rowOf),
  )
}
