import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import type { Category } from './categories'
import type { CourseRow } from './course'
import type { Knowledge, KnowledgeRow } from './knowledge'

/* What the firm keeps for its people: four libraries of documents, one of teachers and one of projects. */

const root = 'api/v1'

const paths = {
  applyWaresList: `${root}/custom/library-info/front-list`,
  applyWaresInfo: (id: string) => `${root}/custom/library-info/${inPath(id)}`,
  libraryCategory: `${root}/custom/library-category`,
  companyOrgs: `${root}/system/organization/company-orgs`,
  projectList: `${root}/custom/library-project/front-list`,
  supplierList: `${root}/custom/teaching-scope/supplier`,
  teacherList: `${root}/custom/lecturer/front-list`,
  teacherLevel: `${root}/training/lecturerLevel/front/parents`,
  teacherDetail: `${root}/training/lecturer/find-by-member`,
  lecturerCourse: `${root}/custom/library/lecturer-course`,
  lecturerOnlineCourse: `${root}/course-study/course-front/lecturer-course`,
  librarySuperAdmin: `${root}/custom/library-audience/super-admin`,
}

type PageQuery = { page: number; pageSize: number }
/** What a list is asked with: an id for each of its filters, or an empty text. */
type Query<Filter extends string> = PageQuery & Record<Filter, string>

/** Whether the learner may look into a library that isn't open to everybody. */
export async function gitLibrarySuperAdmin(source: string): Promise<boolean> {
  return !!(await request.get<boolean>(paths.librarySuperAdmin, { source }))
}

/* Documents */

export type WaresRow = KnowledgeRow & {
  organizationName?: string
  /** Milliseconds. */
  releaseTime?: number
}

export type WaresFilter = 'categoryId' | 'organizationId' | 'type' | 'orderType'
export type WaresQuery = Query<WaresFilter>

export function getApplyWaresList(
  query: WaresQuery & { libraryType: string; index: string },
): Promise<Page<WaresRow>> {
  return request.page(paths.applyWaresList, query)
}

export async function getApplyWaresInfo(id: string): Promise<Knowledge> {
  return { ...(await request.record<Knowledge>(paths.applyWaresInfo(id))), isOfLibrary: true }
}

/* What the lists are narrowed by */

/** The whole catalogue of a library, in one list. */
export function getLibraryCategory(libraryType: string, organizationId: string): Promise<Category[]> {
  const query = { state: '', organizationId, libraryType }
  return request.list(paths.libraryCategory, query)
}

export type CompanyOrg = {
  id: string
  name: string
  /** 1: the firm itself. */
  depth: number
}

export function getCompanyOrgs(rootId: string): Promise<CompanyOrg[]> {
  const query = { supportMore: true, rootId, depthLimit: '' }
  return request.list(paths.companyOrgs, query)
}

export function getSupplierList(): Promise<Category[]> {
  const query = { source: 'lib_supplier', state: '' }
  return request.list(paths.supplierList, query)
}

export function getTeacherLevel(organizationId: string): Promise<Category[]> {
  return request.list(paths.teacherLevel, { organizationId })
}

/* Teachers */

export type TeacherRow = {
  /** Of the member. */
  id: string
  lecturerName?: string
  /** 0: one of the firm's own people. */
  lecturerType?: number
  teacherOrg?: string
  levelName?: string
  headPortraitPath?: string
}

/** `joinLibraryType`: 2 teachers of the group, 1 those of its companies. */
export type TeacherFilter = 'joinLibraryType' | 'organizationId' | 'lecturerCategoryId' | 'lecturerlevel'

export function getTeacherList(query: Query<TeacherFilter>): Promise<Page<TeacherRow>> {
  const everyType = { lecturerType: '' }
  return request.page(paths.teacherList, { ...query, ...everyType })
}

export type Teacher = {
  headPortraitPath?: string
  lecturerName?: string
  jobName?: string
  companyName?: string
  /** The introduction as plain text, and as HTML. */
  content?: string
  contentRich?: string
}

/** Of whom the platform knows no more, the courses still stand. */
export async function getTeacherDetail(memberId: string): Promise<Teacher> {
  return (await request.get<Teacher>(paths.teacherDetail, { memberId })) ?? {}
}

/** All at once. */
const everyOne: PageQuery = { page: 1, pageSize: 10_000 }

export async function getLecturerOnlineCourse(lecturerId: string): Promise<CourseRow[]> {
  const query = { ...everyOne, lecturerId }
  return (await request.page<CourseRow>(paths.lecturerOnlineCourse, query)).items
}

/** What a teacher can be asked to teach. */
export type TeachableCourse = {
  /** Its place in the list. */
  id: string
  name?: string
  libraryCategory?: { name?: string } | null
  libraryLecturerScopeNames?: string
  /** HTML. */
  contentRich?: string
}

export async function getLecturerCourse(lecturerId: string): Promise<TeachableCourse[]> {
  const query = { ...everyOne, lecturerId }
  return (await request.page<TeachableCourse>(paths.lecturerCourse, query)).items.map((course, at) => ({
    ...course,
    id: String(at),
  }))
}

/* Projects: classes that can be held again */

export type ProjectRow = {
  id: string
  classId: string
  className: string
  coverPath?: string
  /** Milliseconds, both of them. */
  startTime?: number
  endTime?: number
  implementOrganization?: { name?: string } | null
  supplierName?: string
}

export type ProjectFilter = 'categoryId' | 'implementDept' | 'supplierIds'

export function getProjectList(query: Query<ProjectFilter>): Promise<Page<ProjectRow>> {
  // Where the platform names no id, the class tells them apart.
  const withId = (project: ProjectRow): ProjectRow => ({ ...project, id: project.id ?? project.classId })
  return request.page(paths.projectList, query, withId)
}
