/*
 * Serves the knowledge base: lists and categories, downloads paid with points, scores, collections
 * and publishing. Handlers change the item objects of the store in place, so a view, a score or an
 * approval shows in the next list. What members publish enters with `auditStatus` 0 and stays out
 * of the lists until the `approveKnowledge` command sets it to 1.
 */
import { randomUUID } from 'node:crypto'
import type { RankItem } from '@/api/home'
import type { PublishedKnowledge } from '@/api/knowledge'
import { personOf } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, only, type ById } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { createScores } from '../comment/index.ts'
import { createKnowledgeCategories, withThoseBelow } from './categories.ts'
import { createPurses } from '../points/purses.ts'
import { createKnowledge, recordOf, rowOf, type DemoKnowledge } from './items.ts'
import { area as library, createWares } from './library.ts'

const root = '/api/v1/course-study/knowledge'

type Filter = Record<'page' | 'pageSize' | 'index' | 'categoryId' | 'type' | 'orderType', string>

/** Documents, films and recordings that members share. */
export const area: Area = (app, demo) => {
  const { commands, of, sessions } = demo
  library(app, demo)
  const { items, daily } = of(createKnowledge)
  const categories = of(createKnowledgeCategories)
  // Looks through items, daily reports and wares alike. A withdrawn item still shows in the list,
  // which filters by `auditStatus`, and is refused with 404 once it is opened, downloaded, scored
  // or collected.
  const find = (id: string): DemoKnowledge => {
    const item = oneOf([...items, ...daily, ...of(createWares)], id)
    return item.isGone ? refuse(900005, 404) : item
  }

  /* Looking things up */

  const orders: Partial<Record<string, 'browseCount' | 'avgScore'>> = { 1: 'browseCount', 2: 'avgScore' }
  app.get<{ Querystring: Filter }>(`${root}/front-list`, (request) => {
    const { index, pageSize, categoryId, type, orderType } = request.query
    // Undefined means no filter by category; a chosen category takes in all those below it.
    const wanted = categoryId ? withThoseBelow(categories, categoryId) : undefined
    // An `orderType` other than 1 or 2 finds no field here, and the newest come first.
    const order = orders[orderType]
    // The daily reports show only when their own category is asked for. The filters make new
    // arrays, so the sorting does not disturb the stores.
    const found = (categoryId === 'k-daily' ? daily : items)
      .filter((item) => item.auditStatus === 1)
      .filter((item) => !wanted || wanted.has(item.categoryId))
      .filter((item) => !type || String(item.type) === type)
      .sort((one, other) =>
        order ? (other[order] ?? 0) - (one[order] ?? 0) : other.createTime - one.createTime,
      )
    // `index` is the offset of the first row, not a page number. With 45 found and a page size of
    // 20, index 20 gives rows 20 to 39 and the next index '40'; from there `hasNext` is left out,
    // since 60 is past the end.
    const first = Number(index)
    const next = first + Number(pageSize)
    const rows = found.slice(first, next).map(rowOf)
    return next < found.length ? { items: rows, index: String(next), hasNext: true } : { items: rows }
  })
  app.get<{ Querystring: { size: string } }>(`${root}/rank-browse-count`, (request): RankItem[] =>
    items
      .filter(({ auditStatus }) => auditStatus === 1)
      .sort((one, other) => (other.browseCount ?? 0) - (one.browseCount ?? 0))
      .slice(0, Number(request.query.size))
      .map((item) => only(item, 'id', 'name', 'type', 'downloadMemberCount', 'browseCount')),
  )
  app.get<ById>(`${root}/front/:id`, (request) => {
    const item = find(request.params.id)
    // Counted before the answer is built, so the number sent includes this view.
    item.browseCount = (item.browseCount ?? 0) + 1
    return recordOf(item)
  })

  app.get(`${root}-category/front/first`, () => categories.filter(({ parentId }) => !parentId))
  // Gives every level below the parent, not just the next one, and leaves out the parent itself.
  app.get<{ Querystring: { parentId: string } }>(`${root}-category/front/children`, (request) => {
    const below = withThoseBelow(categories, request.query.parentId)
    return categories.filter(({ id }) => id !== request.query.parentId && below.has(id))
  })
  /** Where something new may belong. What lies on top is told by its path: each level ends with a comma. */
  type Chooser = { Querystring: { companyId?: string; rootOrganizationId?: string } }
  app.get<Chooser>(`${root}-category/chooser`, (request) => {
    const { companyId, rootOrganizationId } = request.query
    if (!companyId || !rootOrganizationId) refuse(3)
    // The root has an empty path, so a top category gets 'k-安全生产,' and its child
    // 'k-安全生产,k-安全生产-消防,'. This needs parents to stand before their children in `categories`;
    // otherwise the path would begin with the word 'undefined'.
    const paths = new Map([[rootOrganizationId, '']])
    return categories.map(({ id, name, parentId = rootOrganizationId }) => {
      const path = `${paths.get(parentId!)}${id},`
      paths.set(id, path)
      return { id, name, parentId, path }
    })
  })

  /* Points: the first download of an item takes them, the others only count. */

  const purseOf = of(createPurses)
  const downloadsOf = perMember(() => new Set<string>())
  app.get<{ Querystring: { knowledgeId: string } }>(`${root}/is-member-downloaded`, (request) => ({
    success: downloadsOf(sessions.memberOf(request)).has(request.query.knowledgeId),
  }))
  app.get<ById>(`${root}/down/:id`, (request) => {
    const item = find(request.params.id)
    const member = sessions.memberOf(request)
    // Must be read before the id is added to the set below, or no download would count as new.
    const isNew = !downloadsOf(member).has(item.id)
    // An item without points, or with 0, books nothing; one with 20 books -20. Booking comes
    // before the download is noted, so if it throws, the item is neither remembered nor counted.
    if (isNew && item.integral) {
      const payment = { typeStr: '知识', score: -item.integral, businessId: item.id } as const
      purseOf(member).book({ ruleName: `下载《${item.name}》`, ...payment })
    }
    downloadsOf(member).add(item.id)
    item.downloadMemberCount = (item.downloadMemberCount ?? 0) + 1
    return {}
  })

  /* Scores and collections */

  const scores = of(createScores)
  /** As many as are taken to have scored an item before the demo begins. */
  const earlierVoters = 10
  app.put<ById & { Body: { score: number } }>(
    `${root}/score/:id`,
    { config: { takesJson: true } },
    (request) => {
      const item = find(request.params.id)
      const score = Number(request.body.score)
      // Counted before the new score is pushed, or that score would weigh twice. An item without
      // an average has no voters, so its first score becomes the average. With 9.2, ten earlier
      // voters and a new 6, the result is 98 / 11, rounded to 8.9.
      const voters = item.avgScore
        ? earlierVoters + scores.filter(({ businessId }) => businessId === item.id).length
        : 0
      scores.push({ businessId: item.id, memberId: sessions.memberOf(request).id, score })
      item.avgScore = Math.round((((item.avgScore ?? 0) * voters + score) / (voters + 1)) * 10) / 10
      return { avg: item.avgScore }
    },
  )
  // '0' adds one to the collections; any other value takes one away.
  app.put<ById & { Body: { updateType: string } }>(`${root}/collectCount/:id`, (request) => {
    const item = find(request.params.id)
    item.collectionMemberCount += request.body.updateType === '0' ? 1 : -1
    return {}
  })

  /* Publishing: what members send in shows after its review. */

  app.post<{ Body: PublishedKnowledge }>(root, (request) => {
    const publisher = sessions.memberOf(request)
    // `integral` and `type` are taken out because they arrive as strings and are stored as
    // numbers.
    const { integral, type, ...sent } = request.body
    // `fileType` is what follows the last dot of the file name; without a dot it is the whole
    // name.
    const item: DemoKnowledge = {
      ...sent,
      id: randomUUID(),
      type: Number(type) as DemoKnowledge['type'],
      fileType: sent.fileName.slice(sent.fileName.lastIndexOf('.') + 1),
      integral: Number(integral),
      uploadMember: personOf(publisher),
      auditStatus: 0,
      collectionMemberCount: 0,
      createTime: Date.now(),
    }
    items.push(item)
    return {}
  })
  commands.set('approveKnowledge', {
    says: 'Approve what members have published in the knowledge base',
    does: () => {
      // Only items at 0 change: `||=` leaves a refused one at 2.
      for (const item of items) item.auditStatus ||= 1
    },
  })
}
