/*
 * Answers the HTTP calls around courses: details, registration, study progress, files of sections,
 * SCORM items, filtered lists, covers and small HTML pages. The handlers share the courses, study
 * records and deeds taken from the demo when the area is set up, so a visit counted in one call
 * shows in a later list. Studying a document or video has an order: the member registers for the
 * course, opens a log for one of its sections, then sends commits that name this log. A failed
 * look-up ends in refuse, which the code counts on not to return. Answers about a course name the
 * fields they carry, so its other fields stay behind.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Summary } from '@/api/summaries'
import type { Category, CourseAnswer, CourseFilter, CourseRow, ProgressCommit, ScormItem } from '@/api/course'
import type { CourseFile, VideoFile } from '@/api/files'
import { pathOf } from '../../files.ts'
import type { Area } from '../../index.ts'
import { eachOf, oneOf, only, pageOf, someOf, type ById, type ByIds, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createPaths, rowOf } from '../path/paths.ts'
import { createDeeds, isDone } from '../record/deeds.ts'
import { courseCategories, courseCompanies, createCourses, type DemoCourse } from './courses.ts'
import { drawCover } from './covers.ts'
import { completionFor, createStudyRecords } from './studyRecords.ts'
import { watchStudyPages } from './studySocket.ts'

const root = '/api/v1/course-study'
/**
 * Goes to refuse together with 404 at each of its uses here.
 */
const notThere = 900005

/** Courses, the study of their sections, and what learners think of them. */
export const area: Area = (app, demo) => {
  const { company, files, inClear, of, rules, sessions } = demo
  const { courses, archive } = of(createCourses)
  const records = of(createStudyRecords)
  const deeds = of(createDeeds)
  // Look-ups by id cover the archive too, while the list, the related courses and the covers
  // choose between the two sets themselves.
  const allCourses = [...courses, ...archive]
  // A withdrawn course is refused with the same code as other things that aren't found. Routes
  // that call someOf on allCourses go past this check and have to filter withdrawn courses
  // themselves where it matters.
  const findCourse = (id: string): DemoCourse => {
    const course = oneOf(allCourses, id)
    return course.isWithdrawn ? refuse(notThere, 404) : course
  }

  watchStudyPages(demo)

  /* A course */

  app.get<ById>(`${root}/course-front/info/:id`, (request): CourseAnswer => {
    const member = sessions.memberOf(request)
    const course = findCourse(request.params.id)
    // Counted on the shared course object, after both the member and the course are found, so a
    // refused request leaves the number alone. The summaries, the rows and the order by visits
    // read the same field.
    course.visits += 1
    // A member may look at a course before registering. Then there is no registration, and
    // studyProgress carries no ids.
    const registration = records.registrationOf(member.id, course.id)
    return {
      ...answerOf(course),
      studyProgress: registration && only(registration, 'id', 'currentResourceId'),
    }
  })
  // Unlike the info route, a preview neither counts a visit nor tells the progress of the member.
  app.get<ById>(`${root}/course-front/preview/:id`, (request): CourseAnswer => {
    sessions.memberOf(request)
    return answerOf(findCourse(request.params.id))
  })
  app.get<ByIds>(`${root}/course-info/ids`, (request) =>
    someOf(allCourses, request.query.ids).map((course) => only(course, 'publishClient')),
  )
  /** Courses and paths as the blocks of a home page show them. */
  const recordsOf = (ids: string | undefined): (Summary | null)[] => {
    // Withdrawn courses drop out before eachOf lines the results up with the ids, and the return
    // type leaves room for null. The field releaseOrg is renamed to organization here.
    const found = someOf(allCourses, ids)
      .filter(({ isWithdrawn }) => !isWithdrawn)
      .map((course) => ({
        ...only(course, 'id', 'name', 'coverPath', 'visits', 'avgScore', 'description'),
        organization: course.releaseOrg,
      }))
    // Paths are looked up with the same ids as courses, so one block can mix both kinds.
    return eachOf([...found, ...someOf(of(createPaths), ids).map(rowOf)], ids)
  }
  app.get<ByIds>(`${root}/course-info/front/find-by-ids`, (request) => recordsOf(request.query.ids))
  app.post<{ Body: { ids?: string } }>(`${root}/course-info/front/find-by-ids`, (request) =>
    recordsOf(request.body.ids),
  )
  type Registration = { courseId: string; isRequired?: string }
  app.post<{ Body: Registration }>(`${root}/course-front/course-register`, (request) => {
    const member = sessions.memberOf(request)
    // The flag is checked but not stored. The comparison is strict: '1' passes, the number 1
    // doesn't. It comes before register, so a refused request registers nobody.
    if (!['0', '1', undefined].includes(request.body.isRequired)) refuse(3)
    records.register(member.id, findCourse(request.body.courseId).id)
    return noBody
  })
  // Takes ids joined by commas and leaves out those without a finishStatus. Asked for 'a,b' when
  // only a has a status, it answers with one entry, so callers match by resourceId and not by
  // position.
  app.post<{ Body: { resourceIds: string } }>(`${root}/course-front/course-section-progress`, (request) => {
    const member = sessions.memberOf(request)
    return request.body.resourceIds
      .split(',')
      .map((id) => records.progressOf(member, id))
      .filter(({ finishStatus }) => finishStatus)
      .map((progress) => only(progress, ...progressFields))
  })
  // This call and the next are acknowledged with an empty body, and nothing is recorded.
  app.post(`${root}/course-front/start-study`, () => noBody)
  app.put(`${root}/course-front/offline-count/:id`, () => noBody)

  /* Study logs: their commits arrive with protected fields and are kept in clear. */

  app.get<ById & { Querystring: { createTime?: string } }>(
    `${root}/new/course-front/start-progress/:id`,
    (request) => {
      const member = sessions.memberOf(request)
      const section = records.findSection(request.params.id) ?? refuse(notThere, 404)
      // Registration has to come before the log: without one for the section's course, no log is
      // opened.
      if (!records.registrationOf(member.id, section.courseId ?? '')) refuse(3)
      // The id returned here is what later commits must send as logId. A missing createTime gives
      // NaN, which falls back to 0, as does text that isn't a number.
      return { id: records.open(member.id, section, Number(request.query.createTime) || 0).id }
    },
  )
  // Documents and videos share one handler, and the kind matters for the address alone.
  for (const kind of ['doc', 'video']) {
    app.post<{ Body: Record<string, string> }>(`${root}/new/course-front/${kind}-progress`, (request) => {
      const member = sessions.memberOf(request)
      const commit = commitOf(request.body)
      // The log must belong to the member of the session as well as carry the right id, so the log
      // of another member counts as not found.
      const log = records.logs.find(({ id, memberId }) => id === commit.logId && memberId === member.id)
      const progress = records.commit(log ?? refuse(notThere, 404), commit, completionFor(rules, request))
      // The platform has news of what is done alone.
      return isDone(progress) ? only(progress, 'resourceId', 'finishStatus', 'lessonLocation') : noBody
    })
  }
  // Turns the text fields of a commit into typed values after inClear has read them. The handlers
  // above may use it although it is declared later, because they run only once a request arrives.
  // Log ids must not consist of digits alone: such a logId would become a number and fail the
  // strict comparison with the ids of the logs.
  const commitOf = (body: Record<string, string>): Partial<ProgressCommit> =>
    Object.fromEntries(
      Object.entries(inClear(body)).map(([name, text]) => {
        if (text === 'true') return [name, true]
        // Plain digits with an optional fraction become numbers: '90' gives 90 and '12.5' gives
        // 12.5. Text such as '-1', '1e3' or '5.' doesn't match and stays text.
        return [name, /^\d+(\.\d+)?$/.test(text) ? Number(text) : text]
      }),
    )

  /** For tests: every log of a member with its commits, the oldest first. */
  app.get<{ Querystring: { account: string } }>('/demo-backend/study-commits', (request) => {
    // An unknown account gives an undefined member, which matches no log, so the answer is an
    // empty list and not a refusal.
    const member = company.findMember(request.query.account)
    return records.logs.filter(({ memberId }) => memberId === member?.id)
  })

  /* Files of sections */

  const fileOf = (id: string): CourseFile & { name: string; size: number } => {
    // A copy has no entry of its own: the prefix is taken off and the original is found. For
    // 'pdf-of-x', where x is named plan.docx, the answer has x's bytes and type under the name
    // plan.docx.pdf.
    const original = files.find(id.replace(copyForReading, '')) ?? refuse(notThere, 404)
    const file = id.startsWith(copyForReading) ? { ...original, name: `${original.name}.pdf` } : original
    // Players take the address of video and audio as it is.
    const isMedia = /^(video|audio)/.test(file.type)
    // The text {origin} is sent as it stands, since it has no dollar sign before it. The ending is
    // what follows the last dot, so plan.docx.pdf gives pdf. A translateId is offered when the
    // stored type is PDF but the name says otherwise: plan.docx gets one, while its copy, already
    // ending in .pdf, doesn't.
    return {
      name: file.name,
      path: isMedia ? `{origin}/${pathOf(file)}` : pathOf(file),
      configId: 'default',
      size: file.bytes.length,
      contentType: file.type,
      extention: file.name.slice(file.name.lastIndexOf('.') + 1),
      translateId:
        file.type === 'application/pdf' && !file.name.endsWith('.pdf') ? copyForReading + file.id : undefined,
    }
  }
  app.get<ById>(`${root}/file/safe/:id`, (request): CourseFile => {
    const { id } = request.params
    // The package is answered before fileOf is asked, because this answer is fixed and needs no
    // entry among the files.
    if (id === scormPackage) {
      return {
        path: `app/scorm/${scormPackage}.zip`,
        configId: 'default',
        contentType: 'application/zip',
        extention: 'zip',
        translateFlag: 1,
      }
    }
    const { size, ...file } = fileOf(id)
    const told = only(file, 'path', 'configId', 'contentType', 'extention', 'translateId')
    // How large its own copies are, the platform doesn't tell.
    return id.startsWith(copyForReading) ? told : { ...told, size }
  })
  app.get<ById>(`${root}/file/info-app/:id`, (request): VideoFile[] => {
    const definition = (def: number, name: string, fileId: string): VideoFile => ({
      ...only(fileOf(fileId), 'path', 'size'),
      def,
      name,
    })
    const main = definition(0, '高清', request.params.id)
    // Videos whose name starts with these characters get three versions, others just the main one.
    // The two extra versions are fixed files and must exist, or fileOf refuses the whole answer.
    if (!fileOf(request.params.id).name.startsWith('灭火器')) return [main]
    return [main, definition(1, '流畅', 'file-low-definition'), definition(4, '音频', 'file-sound-only')]
  })
  // Any id gets an address here. Whether a page stands behind it shows when it is opened:
  // 'ware-listening' is among the pages, an unknown name is refused there.
  app.get<ById>(`${root}/course-ware/front/:id`, (request) => ({
    viewUrl: `{origin}/app/pages/${request.params.id}`,
  }))

  /* SCORM: packages lie unpacked on the file server, beside the pages that play them. */

  app.get<ById>(`${root}/course-file/scorm/tree/:id`, (): ScormItem[] => [
    { id: 'read', parentId: scormPackage, title: '先读一读', href: 'read.html', scormtype: 'asset' },
    { id: 'quiz', parentId: scormPackage, title: '再试一试', href: 'quiz.html', scormtype: 'sco' },
  ])
  // Opens a log for a SCORM section. Unlike start-progress for documents and videos, it asks for
  // no registration and passes 0 as the time.
  app.get<{ Querystring: { sectionId: string } }>(`${root}/course-file/start-progress`, (request) => {
    const member = sessions.memberOf(request)
    const section = records.findSection(request.query.sectionId) ?? refuse(notThere, 404)
    return { id: records.open(member.id, section, 0).id }
  })
  app.get<{ Params: { file: string } }>(`/app/scorm/${scormPackage}/:file`, (request, reply) => {
    const { file } = request.params
    // Lets through one run of word characters and one of three endings, so the joined path stays
    // in the package folder and the type below is always found. 'quiz.html' passes, '../quiz.html'
    // and 'quiz.min.css' don't.
    if (!/^\w+\.(html|css|xml)$/.test(file)) return refuse(notThere, 404)
    const type = { html: 'text/html', css: 'text/css', xml: 'text/xml' }[file.split('.')[1]!]!
    // The file is read anew on each request, so a changed file shows without a restart.
    return reply
      .type(`${type}; charset=utf-8`)
      .send(readFileSync(join(import.meta.dirname, '../../files/scorm', scormPackage, file)))
  })
  // Both addresses serve the same player. It sets window.API before it gives the frame its
  // address, so the item finds the API when it loads. Values live in the page's memory, and a
  // commit reaches the server only when the lesson status is completed or passed.
  for (const page of ['url_api.jsp', 'scorm_api.jsp']) {
    app.get(`/app/scorm/${page}`, (_request, reply) =>
      reply.type('text/html; charset=utf-8').send(scormPlayer),
    )
  }
  /** The player names the log it was opened with. */
  app.post<{ Querystring: { log: string } }>('/app/scorm/completed', (request) => {
    // The player takes this log id from the companyId parameter of its own address. The member and
    // the section then come from the log.
    const log = records.logs.find(({ id }) => id === request.query.log) ?? refuse(notThere, 404)
    records.setStatus(log.memberId, records.findSection(log.sectionId)!.resourceId, 2)
    return {}
  })

  /* Lists */

  app.get<{ Querystring: Partial<Record<keyof CourseFilter, string>> }>(`${root}/course-front`, (request) => {
    const filter = request.query
    // '1' orders by visits and '2' by avgScore. Anything else gives undefined, and the courses
    // keep their stored order.
    const order = { 1: 'visits', 2: 'avgScore' }[filter.orderBy ?? ''] as 'visits' | 'avgScore' | undefined
    // An unknown topic type gives undefined and switches this filter off. An unknown category
    // instead gives an empty list, which lets no course through.
    const topics = company.topicTypes.find(({ id }) => id === filter.topicTypeId)?.topics.map(({ id }) => id)
    const categories = filter.categoryId && belowOf(filter.categoryId).map(({ id }) => id)
    const own = company.organization.id
    // The filters add up: companyId 'other' keeps courses of other companies, companyType '1' or
    // '2' keeps our own, so together they find nothing. The category filter runs on the archive as
    // well. Sorting in place is harmless to the shared arrays because filter has made a new one.
    // The highest value comes first, and a missing score counts as 0.
    const found = (filter.categoryId === 'cat-archive' ? archive : courses)
      .filter(({ companyId }) =>
        filter.companyId === 'other'
          ? companyId !== own
          : !filter.companyId || companyId === filter.companyId,
      )
      .filter(({ companyId }) => !['1', '2'].includes(filter.companyType ?? '') || companyId === own)
      .filter(({ companyId }) => filter.companyType !== '3' || companyId !== own)
      .filter(({ categoryId }) => !categories || categories.includes(categoryId))
      .filter(({ topicIds }) => !topics || topicIds.some((id) => topics.includes(id)))
      .filter(({ topicIds }) => !filter.topicId || topicIds.includes(filter.topicId))
      .sort((one, other) => (order ? (other[order] ?? 0) - (one[order] ?? 0) : 0))
    return rowsOf(found, filter)
  })
  app.get<Paged & { Querystring: { courseId: string; topicIds?: string; businessType?: string } }>(
    `${root}/course-info/related`,
    (request) => {
      const { courseId, topicIds = '', businessType } = request.query
      const wanted = topicIds.split(',')
      const isRelated = (other: { id: string; topicIds: string[] }): boolean =>
        other.id !== courseId && other.topicIds.some((id) => wanted.includes(id))
      // With businessType '2', paths are searched in place of courses. The archive isn't searched.
      const found = (businessType === '2' ? of(createPaths) : courses).filter(isRelated)
      const page = pageOf(found, request.query)
      // Behind its end, a list begins anew.
      const isBehindEnd = !page.items.length
      // With five hits in pages of two, page 4 is empty, so page 1 is sent and currentPage says 1.
      // If nothing is related, the first page is empty too, and the answer is an empty list with
      // currentPage 1.
      const { items } = isBehindEnd ? pageOf(found, { ...request.query, page: '1' }) : page
      return {
        items: items.map(({ id, name, coverPath }) => ({ id, name, coverPath })),
        currentPage: isBehindEnd ? 1 : Number(request.query.page ?? 1),
      }
    },
  )
  app.get<ByIds>(`${root}/course-front/course-info-progress`, (request) => {
    const member = sessions.memberOf(request)
    // Paths are answered beside courses, so courseId may hold the id of a path. The status comes
    // from the deeds, not from the study records.
    return someOf([...allCourses, ...of(createPaths)], request.query.ids).map(({ id }) => ({
      courseId: id,
      finishStatus: deeds.of(member, id).finishStatus,
    }))
  })
  app.get(`${root}/course-front/member-company`, () => courseCompanies)
  app.get(`${root}/course-category/front/first`, () => courseCategories.filter(({ parentId }) => !parentId))
  // Gives the categories of all levels below the parent, not just the next one. belowOf includes
  // the parent itself, so it is taken out again.
  app.get<{ Querystring: { parentId: string } }>(`${root}/course-category/front/children`, (request) =>
    belowOf(request.query.parentId).filter(({ id }) => id !== request.query.parentId),
  )

  /* Topics */

  app.get<ById>(`${root}/topic/:id`, (request) =>
    [...allCourses, ...of(createPaths)]
      .filter(({ id }) => id === request.params.id)
      .flatMap(({ topicIds }) => topicIds)
      .map((topicId) => ({ topicId })),
  )

  /* Covers and linked pages, drawn on the spot */

  app.get<{ Params: { file: string } }>('/app/covers/:file', (request, reply) => {
    // Only courses outside the archive have a cover here. The whole file name is compared, so the
    // id must be followed by exactly '.svg'.
    const course = courses.find(({ id }) => `${id}.svg` === request.params.file) ?? refuse(notThere, 404)
    return reply.type('image/svg+xml').send(drawCover(course))
  })
  app.get<{ Params: { name: string } }>('/app/pages/:name', (request, reply) =>
    reply.type('text/html; charset=utf-8').send(linkedPage(request.params.name)),
  )
}

const noBody = ''
/**
 * The const assertion keeps the names as literal types, so the compiler can check them as keys of
 * a progress.
 */
const progressFields = ['resourceId', 'finishStatus', 'examStatus', 'examScore', 'lessonLocation'] as const
/**
 * Serves as file id, parent of the two items, folder name on disk and part of the address, so the
 * folder has to be renamed along with it.
 */
const scormPackage = 'fire-quiz'
/** Begins the id of the PDF that the platform makes of a Word, Excel or PPT file. */
const copyForReading = 'pdf-of-'

/**
 * Copies listed fields at each level: course, chapter and section. A field added to DemoCourse,
 * such as visits or isWithdrawn today, doesn't reach the client until it is named here.
 */
function answerOf(course: DemoCourse): CourseAnswer {
  return {
    ...only(
      course,
      'id',
      'name',
      'description',
      'avgScore',
      'coverPath',
      'lecturer',
      'releaseOrg',
      'shelveTime',
    ),
    ...only(course, 'addType', 'learnSequence', 'credit', 'courseHour', 'source', 'publishClient'),
    ...only(course, 'courseAttachments'),
    courseChapters: course.courseChapters.map((chapter) => ({
      ...only(chapter, 'id', 'name', 'learnSequence'),
      courseChapterSections: chapter.courseChapterSections.map((section) => ({
        ...only(section, 'id', 'courseId', 'resourceId', 'sectionType', 'name', 'required', 'finishStatus'),
        ...only(section, 'url', 'body', 'fileType', 'attachmentId', 'referenceId', 'isCloud'),
      })),
    })),
  }
}

function rowsOf(
  found: DemoCourse[],
  query: Paged['Querystring'],
): { items: CourseRow[]; recordCount: number } {
  const { items, recordCount } = pageOf(found, query)
  return {
    items: items.map((course) =>
      only(course, 'id', 'name', 'coverPath', 'courseHour', 'credit', 'visits', 'avgScore'),
    ),
    recordCount,
  }
}

/** A category with all those below it. */
function belowOf(categoryId: string): Category[] {
  // Works depth first, and each call adds its own category in front. If A has the children B and
  // C, and B has D, the result is A, B, D, C. The parents must not form a circle, or the calls
  // never end. An id that no category has or names as parent gives an empty list.
  const below = courseCategories.filter(({ parentId }) => parentId === categoryId)
  const own = courseCategories.filter(({ id }) => id === categoryId)
  return [...own, ...below.flatMap(({ id }) => belowOf(id))]
}

/**
 * The keys are the last part of the addresses under /app/pages/, and each body is put into the
 * page as raw HTML. In 'claims-table' the body is hidden first: where the browser denies storage,
 * localStorage throws, the script stops, and the line that shows the body again isn't reached.
 */
const pages: Record<string, { title: string; body: string }> = {
  'service-standard': {
    title: '门店服务标准',
    body: '<ol><li>三十秒内问候进店顾客。</li><li>先听完，再推荐。</li><li>送客至门口。</li></ol>',
  },
  'phrase-table': {
    title: '话术对照表',
    body: '<table><tr><th>少说</th><th>多说</th></tr><tr><td>不知道</td><td>我帮您问一下</td></tr><tr><td>没有了</td><td>我查一下其他门店</td></tr></table>',
  },
  // Like many viewers, it keeps the reader's place: where it can't, it shows nothing.
  'claims-table': {
    title: '退换货流程表',
    body: '<script>document.body.hidden = true; localStorage.getItem("viewer-place"); document.body.hidden = false</script><table><tr><th>顾客说</th><th>先看</th><th>怎么办</th></tr><tr><td>尺码不对</td><td>吊牌在，七天内</td><td>同款换码，或退款</td></tr><tr><td>有瑕疵</td><td>九十天内</td><td>当场换新，拍照登记</td></tr><tr><td>没有小票</td><td>会员记录</td><td>查到就办，查不到请店长</td></tr></table>',
  },
  'group-table': {
    title: '小组名单',
    body: '<table><tr><th>小组</th><th>组长</th></tr><tr><td>晨光组</td><td>林晓雯</td></tr><tr><td>远山组</td><td>赵子墨</td></tr></table>',
  },
  'industry-fair': {
    title: '秋季行业交流会',
    body: '<p>五天，四十家品牌，每天下午两点有公开分享。</p><p>凭工牌在南门领取参观证，交通费由所在门店报销。</p>',
  },
  'ware-listening': { title: '三分钟微课：倾听', body: '<p>放下手里的事，看着对方，复述你听到的重点。</p>' },
  'retail-college': { title: '零售管理', body: '<p>合作院校的十二讲，从选址到盘点，每周三晚上更新。</p>' },
  'partner-lecture': { title: '服务心理学', body: '<p>合作院校公开课，第一讲：第一印象。</p>' },
  'annual-meeting': {
    title: '年度培训总结会：回顾',
    body: '<video src="/app/live/film.mp4" controls playsinline style="width:100%"></video><p>这一年学了什么、改变了什么，三家门店的店长各讲十分钟。</p>',
  },
}

/**
 * The name serves only as a key and isn't written into the page. Title and body come from the
 * table above and are inserted without escaping, so entries there must be valid HTML.
 */
function linkedPage(name: string): string {
  const { title, body } = pages[name] ?? refuse(notThere, 404)
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title><style>body{margin:0;padding:24px 16px;font:16px/1.7 system-ui;color:#1f2329}h1{font-size:20px}table{border-collapse:collapse;width:100%}td,th{border:1px solid #c9cdd4;padding:8px}</style>
<h1>${title}</h1>${body}</html>`
}

/** Shows an item of a package and passes its reports on. The address is joined without encoding. */
const scormPlayer = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>SCORM</title>
<style>body{margin:0}iframe{display:block;width:100%;height:100vh;border:0}</style><iframe title="SCORM"></iframe>
<script>
  const query = new URLSearchParams(location.search)
  const values = {}
  window.API = {
    LMSInitialize: () => 'true', LMSFinish: () => 'true', LMSGetLastError: () => '0',
    LMSGetValue: (name) => values[name] ?? '',
    LMSSetValue: (name, value) => { values[name] = value; return 'true' },
    LMSCommit: () => {
      const isDone = ['completed', 'passed'].includes(values['cmi.core.lesson_status'])
      if (isDone) fetch('/app/scorm/completed?log=' + query.get('companyId'), { method: 'POST' })
      return 'true'
    },
  }
  const address = new URL(query.get('scoUrl'), location.href)
  if (address.origin === location.origin) document.querySelector('iframe').src = address
</script></html>`
