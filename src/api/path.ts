import { getModuleCoverUrl } from '@/commons/address/addresses'
import { inPath } from '@/commons/address/inPath'
import type { Page } from '@/commons/lists/usePagedList'
import { platformJson } from '@/commons/platformJson'
import { promised, request } from '@/commons/request'
import { date } from '@/commons/time'
import { withFinishStatus, type Attachment, type FinishStatus } from './course'
import { inPortions } from './inPortions'
import { saysDone } from './saysDone'
import { summaryPaths } from './summaries'
import { itemTypes } from './sectionTypes'

/** Learning paths, which the platform calls subjects. */

const root = 'api/v1/course-study'

const paths = {
  subject: (id: string) => `${root}/subject/${inPath(id)}`,
  info: (id: string) => `${root}/course-front/subject-info/${inPath(id)}`,
  gameInfo: (id: string) => `${root}/course-front/subject-info-game/${inPath(id)}`,
  register: `${root}/course-front/subject-register`,
  registerAndRead: `${root}/course-front/register-pc`,
  chapters: `${root}/subject/chapter-progress`,
  linkProgress: `${root}/new/course-front/url-progress`,
  tasks: `${root}/study-task/find-by-ids`,
  related: `${root}/course-info/related`,
  ranking: `${root}/course-study-progress/list`,
  subjects: `${root}/subject/front`,
  recommended: `${root}/subject/front-subject-recommend`,
}

/* What kind of path it is */

export type OutsideSubject = {
  /** 2: a way through levels, as in a game. 3: it lies on another site. */
  subjectType?: number
  /** 1: to be studied at a computer only. */
  publishClient?: number
  url?: string
}

export function fetchOutsideSubject(id: string): Promise<OutsideSubject> {
  return request.record(paths.subject(id))
}

/* A path with what it is about */

/** As the platform sends it. What a firm didn't fill in is missing. */
export type SubjectAnswer = {
  id: string
  name: string
  /** HTML. */
  description?: string
  coverPath?: string
  avgScore?: number
  courseScore?: unknown
  courseHour?: number
  credit?: number
  learnSequence?: number
  versionId?: string
  register?: boolean
  registerMemberCount?: number
  publishClient?: number
  url?: string
  businessTopics?: { topicId: string }[]
  courseAttachments?: Attachment[]
  photos?: { path?: string; name?: string; createTime?: number; attachmentId?: string }[]
  releaseOrg?: { name: string }
  /** Milliseconds. */
  releaseTime?: number
  /** Missing until the learner is registered. */
  studyProgress?: { id: string; studyTotalTime?: number }
  /** JSON: the parts of the page that the firm shows. */
  styles?: string
}

export type Subject = {
  id: string
  name: string
  description: string
  /** Path of the cover picture; empty: the default cover. */
  cover: string
  /** Average of all learners' scores, 0 to 100. */
  avgScore: number
  /** The learner has scored it. */
  courseScore: boolean
  courseHour: number | null
  credit: number | null
  /** 1: its chapters are studied in order. */
  learnSequence: number
  versionId: string
  isRegister: boolean
  hasStudied: boolean
  studyPerson: number
  publishClient: number
  /** Where the path is a page of its own. */
  url: string
  topicIds: string[]
  courseAttachments: Attachment[]
  photos: SubjectPhoto[]
  releaseOrgName: string
  /** "2026-12-22", or empty. */
  releaseTime: string
  regions: Regions
}

export type SubjectPhoto = {
  /** Where the picture can be seen. */
  src: string
  name: string
  createTime?: number
  attachmentId?: string
  /** Taken for granted until the picture is there. */
  w: number
  h: number
}

/** A part of the page, under the name that the firm gave it. Only those that the firm shows are there. */
export type Region = { name: string; enName: string; contentValue?: string }
export type RegionName =
  'content' | 'announcement' | 'photo' | 'discuss' | 'download' | 'related-subject' | 'list'
export type Regions = Partial<Record<RegionName, Region>>

/** The page's layout as administrators compose it. */
export type SubjectStyles = {
  regions?: { regionModule?: Partial<Region> & { code: RegionName; display?: boolean | number | string } }[]
}

export async function fetchSubject(id: string): Promise<Subject> {
  return subjectOf(await request.record<SubjectAnswer>(paths.info(id)))
}

/** Like `fetchSubject`, for paths that a list opens without a page of their own: the learner is registered, too. */
export async function registerAndFetchSubject(id: string): Promise<Subject> {
  // Whoever opens it again is registered again: it may arrive twice.
  const answer = request.post<SubjectAnswer>(paths.registerAndRead, { courseId: id }, { isReading: true })
  return subjectOf(await promised(answer))
}

function subjectOf(answer: SubjectAnswer): Subject {
  return {
    id: String(answer.id),
    name: answer.name,
    description: answer.description ?? '',
    cover: answer.coverPath ?? '',
    avgScore: answer.avgScore ?? 0,
    courseScore: !!answer.courseScore,
    courseHour: answer.courseHour ?? null,
    credit: answer.credit ?? null,
    learnSequence: answer.learnSequence ?? 0,
    versionId: answer.versionId ?? '',
    isRegister: !!answer.register,
    hasStudied: !!answer.studyProgress?.id,
    studyPerson: answer.registerMemberCount ?? 0,
    publishClient: answer.publishClient ?? 0,
    url: answer.url ?? '',
    topicIds: (answer.businessTopics ?? []).map(({ topicId }) => topicId),
    courseAttachments: answer.courseAttachments ?? [],
    photos: (answer.photos ?? []).map(({ path, name, ...photo }) => ({
      ...photo,
      src: getModuleCoverUrl(path, 'subject'),
      name: name ?? '',
      w: 600,
      h: 400,
    })),
    releaseOrgName: answer.releaseOrg?.name ?? '',
    releaseTime: date(answer.releaseTime),
    regions: regionsOf(answer.styles),
  }
}

function regionsOf(styles: string | undefined): Regions {
  const modules = (layoutOf(styles).regions ?? []).flatMap(({ regionModule }) => regionModule ?? [])
  const shown = modules.filter(({ display }) => display && display !== '0' && display !== 'false')
  return Object.fromEntries(
    shown.map(({ code, name, enName, contentValue }) => [
      code,
      { name: name ?? '', enName: enName || name || '', contentValue },
    ]),
  )
}

/** Where the layout can't be read, the page shows the chapters: the path is still of use. */
function layoutOf(styles: string | undefined): SubjectStyles {
  try {
    return platformJson<SubjectStyles | null>(styles || '{}') ?? {}
  } catch (failure) {
    console.warn(String(failure))
    return { regions: [{ regionModule: { code: 'content', display: true } }] }
  }
}

/** True when the platform has registered the learner for the path. */
export async function registerForSubject(subjectId: string): Promise<boolean> {
  return saysDone((await request.post(paths.register, { subjectId }, { text: true })) ?? {})
}

/** Of a path in the style of a game. */
export async function isRegisteredForGame(subjectId: string): Promise<boolean> {
  return !!(await request.get<{ registerFlag?: boolean }>(paths.gameInfo(subjectId)))?.registerFlag
}

/* Its chapters and items */

export type SubjectChapter = {
  id: string
  name: string
  /** 1: its items are studied in order. */
  learnSequence?: number
  courseChapterSections: SubjectItem[]
}

/** A course, class, link ... as a step of a path. */
export type SubjectItem = {
  /** Its own within the path: whatever it stands for may be there twice. */
  id: string
  name: string
  /** One of `itemTypes`; others can't be opened. */
  sectionType: number
  /** The course, class, exam ... that it stands for. Links have none. */
  resourceId?: string
  /** 1 required, 0 elective. */
  required?: number
  url?: string
  /** The path. */
  courseId?: string
  referenceId?: string
  /** Picture of a tile, where the path is a page of pictures. */
  thumbPath?: string
  progress: ItemProgress
} & Partial<ItemDetails>

export type ItemProgress = { finishStatus: FinishStatus; sectionType?: number }

/** What the item's own area knows of it. */
export type ItemDetails = {
  coverId: string
  des: string
  avgScore: number
  genseeStatus: number
  /** Of an exam: attempts made, best score in hundredths of a point. */
  examTimes: number
  topScore: number
  passStatus: number
  allowExamTimes: number
  isOverByPassExam: number
}

export type SubjectChapterAnswer = Omit<SubjectChapter, 'courseChapterSections'> & {
  courseChapterSections?: (Omit<SubjectItem, 'progress'> & {
    progress?: { finishStatus?: FinishStatus; sectionType?: number }
  })[]
}

/** The chapters with the learner's marks. A path whose record nobody has read goes by its id alone. */
export async function fetchSubjectChapters(
  subject: Pick<Subject, 'id'> & Partial<Pick<Subject, 'versionId' | 'isRegister'>>,
): Promise<SubjectChapter[]> {
  const { id, versionId = id, isRegister } = subject
  const params = { courseId: id, versionId, isRegister, cache: Date.now() }
  const chapters = await request.list<SubjectChapterAnswer>(paths.chapters, params)
  return chapters.map((chapter) => ({
    ...chapter,
    courseChapterSections: (chapter.courseChapterSections ?? []).map((item) => ({
      ...item,
      // Some platforms send it as text.
      sectionType: Number(item.sectionType),
      progress: item.progress
        ? { ...item.progress, finishStatus: withFinishStatus(item.progress).finishStatus ?? 1 }
        : { finishStatus: 0 },
    })),
  }))
}

/** A link or a broadcast is done as soon as it is opened; so is a path that is nothing but a link. */
export async function commitSubjectUrl(sectionId: string): Promise<void> {
  const body = { sectionId, beginTime: Date.now(), clientType: 0, finishStatus: 2, completedRate: 100 }
  await request.post(paths.linkProgress, body, { json: true })
}

/** Any area's record of something that is an item of a path. */
type DetailRecord = {
  id: string
  coverPath?: string
  coverIdPath?: string
  description?: string
  examNotes?: string
  questionaryDetail?: string
  genseeDesc?: string
  genseeStatus?: number
  avgScore?: number
  examRegist?: { examTimes?: number; topScore?: number; passStatus?: number }
  allowExamTimes?: number
  isOverByPassExam?: number
}

type DetailSource = {
  path: string
  /** The ids travel in the body. */
  isPosted?: boolean
  detailsOf: (record: DetailRecord) => Partial<ItemDetails>
}

const { task, exam, course, survey, live } = itemTypes

const detailSources: Partial<Record<number, DetailSource>> = {
  [task]: {
    path: paths.tasks,
    detailsOf: ({ coverPath, description = '' }) => ({ coverId: coverPath, des: description }),
  },
  [exam]: {
    path: summaryPaths.exam,
    detailsOf: ({ coverIdPath, examNotes = '', examRegist, allowExamTimes, isOverByPassExam }) => ({
      coverId: coverIdPath,
      des: examNotes,
      examTimes: examRegist?.examTimes,
      topScore: examRegist?.topScore,
      passStatus: examRegist?.passStatus,
      allowExamTimes,
      isOverByPassExam,
    }),
  },
  [course]: {
    path: summaryPaths.course,
    isPosted: true,
    detailsOf: ({ coverPath, avgScore = 0, description = '' }) => ({
      coverId: coverPath,
      avgScore,
      des: description,
    }),
  },
  [survey]: {
    path: summaryPaths.survey,
    detailsOf: ({ coverPath, questionaryDetail = '' }) => ({ coverId: coverPath, des: questionaryDetail }),
  },
  [live]: {
    path: summaryPaths.live,
    detailsOf: ({ coverPath, avgScore = 0, genseeDesc = '', genseeStatus }) => ({
      coverId: coverPath,
      avgScore,
      des: genseeDesc,
      genseeStatus,
    }),
  },
}

/** An address holds no more of them. */
const idsAtOnce = 100

/** What the platform knows of several items, all of one type: by `resourceId`. */
export async function fetchItemDetails(
  type: number,
  resourceIds: string[],
): Promise<Map<string, Partial<ItemDetails>>> {
  const source = detailSources[type]
  const ids = [...new Set(resourceIds.filter(Boolean))]
  if (!source) return new Map()
  const ask = async (portion: string[]): Promise<DetailRecord[]> => {
    const query = { ids: portion.join() }
    if (!source.isPosted) return request.list(source.path, query)
    return (await request.post<DetailRecord[]>(source.path, query, { isReading: true })) ?? []
  }
  const records = await inPortions(ids, ask, idsAtOnce)
  return new Map(records.map((record) => [String(record.id), source.detailsOf(record)]))
}

/* What stands beside it */

export type SubjectRow = {
  id: string
  name: string
  coverPath?: string
  /** HTML. */
  description?: string
  /** 0 ordinary, 1 made for somebody, 2 a way through levels, 3 on another site. */
  subjectType?: number
  /** Where the path is a page of its own. */
  url?: string
  courseHour?: number
  credit?: number
  visits?: number
  /** 0 to 100. */
  avgScore?: number
  /** The learner's own, from the list's progress. */
  finishStatus?: FinishStatus
}

export async function fetchRelatedSubjects(subjectId: string, topicIds: string[]): Promise<SubjectRow[]> {
  if (!topicIds.length) return []
  const params = { page: 1, pageSize: 5, topicIds: topicIds.join(), courseId: subjectId, businessType: 2 }
  return (await request.page<SubjectRow>(paths.related, params)).items
}

export type RankedLearner = {
  /** Seconds. */
  studyTotalTime?: number
  member: { fullName: string; headPortraitPath?: string; organization?: { name: string } }
}

/** Who has studied the path longest. */
export function fetchSubjectRanking(subjectId: string): Promise<RankedLearner[]> {
  return request.list(paths.ranking, { limitCount: 11, businessId: subjectId })
}

/* Lists of paths */

export type SubjectFilter = {
  page: number
  pageSize: number
  companyId: 1
  publishClient: 2
  order: 2
  /** "0" newest, 1 hottest, 2 best rated. */
  orderBy: '0' | 1 | 2
  /** "0" all, 1 group, 2 own company, 3 others. */
  companyType: '0' | 1 | 2 | 3
  topicTypeId: string
  topicId: string
}

export function fetchSubjects(filter: SubjectFilter): Promise<Page<SubjectRow>> {
  return request.page(paths.subjects, filter)
}

export function fetchRecommendedSubjects(): Promise<SubjectRow[]> {
  return request.list(paths.recommended, { limit: 5, publishClient: 2 })
}
