/*
 * Answers the requests of the library pages from lists that are taken once, when the area is set
 * up. A list request is narrowed by one filter after another, cut to a page, and reduced to the
 * fields a row shows. Choices of category and organization go through isIn, where no choice, an
 * exact match, the firm itself or a category above the item's own all let it pass. The create
 * functions are handed to `of`, which lets teachers and courses be reached from several places.
 * Opening a document changes the shared list, since its views are counted there.
 */
import type { CourseRow } from '@/api/course'
import { eachAs, itemsOf, oneOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import type { DemoMember } from '../../company.ts'
import type { Area, Demo } from '../../index.ts'
import { refuse } from '../../refusal.ts'
import { createClasses } from '../class/classes.ts'
import { createCourses, type DemoCourse } from '../course/courses.ts'
import { createLecturers } from '../centre/manage/lecturer.ts'
import { withThoseBelow } from './categories.ts'
import { createKnowledge, recordOf, rowOf } from './items.ts'
import { area as projectPages } from './projects.ts'
import {
  catalogueOf,
  organizationsOf,
  projectsOf,
  suppliers,
  teacherLevels,
  teachersOf,
  waresOf,
  type DemoTeacher,
  type DemoWares,
} from './libraries.ts'

/** What the four libraries of documents hold. */
export function createWares({ company, of }: Demo): DemoWares[] {
  return waresOf(company, of(createKnowledge).items)
}

export const createTeachers = ({ company }: Demo): DemoTeacher[] => teachersOf(company)

/** Who teaches a course. Where a colleague does, somebody from outside helps. */
export function createTeaching({ of }: Demo): (course: DemoCourse) => DemoTeacher[] {
  const teachers = of(createTeachers)
  // At least nine teachers are outsiders, in the order of the teacher list. A course's place among
  // the courses picks its guest, so the same course has the same helper each time.
  const guests = teachers.filter(({ lecturerType }) => lecturerType === 1)
  const { courses } = of(createCourses)
  return (course) => {
    // Matched by full name, so the first teacher of that name is taken. Without a match the result
    // is empty, and no guest is added either. A course whose place lies beyond the last guest has
    // its own teacher alone; flatMap removes the gaps.
    const own = teachers.find(({ lecturerName }) => lecturerName === course.lecturer)
    return [own, own && guests[courses.indexOf(course)]].flatMap((teacher) => teacher ?? [])
  }
}

/** The firm's libraries: documents, teachers and projects. */
export const area: Area = (app, demo) => {
  const { company, of, sessions } = demo
  projectPages(app, demo)
  const wares = of(createWares)
  const teachers = of(createTeachers)
  // Made anew here, while projectPages has built its own list from the same classes. The ids
  // agree, so a row of this list opens the right detail page.
  const projects = projectsOf(company, of(createClasses))

  /* What the lists are narrowed by */

  app.get<{ Querystring: { libraryType: string } }>('/api/v1/custom/library-category', (request) =>
    catalogueOf(request.query.libraryType),
  )
  app.get('/api/v1/system/organization/company-orgs', () => organizationsOf(company))
  app.get('/api/v1/custom/teaching-scope/supplier', () => suppliers)
  app.get('/api/v1/training/lecturerLevel/front/parents', () => teacherLevels)

  /** A choice may have others below it; the firm itself stands for all. */
  const isIn = (wanted: string | undefined, id: string | undefined, catalogue = ''): boolean =>
    !wanted ||
    wanted === id ||
    wanted === company.organization.id ||
    withThoseBelow(catalogueOf(catalogue), wanted).has(id ?? '')

  /* Documents */

  type Filter = Paged & {
    Querystring: Record<'libraryType' | 'categoryId' | 'organizationId' | 'type' | 'orderType', string>
  }
  app.get<Filter>('/api/v1/custom/library-info/front-list', (request) => {
    const { libraryType, categoryId, organizationId, type, orderType } = request.query
    // Turns library_case into lib_case_category. The request must carry a libraryType. Under the
    // same query name, the category route above expects the finished catalogue name instead.
    const catalogue = libraryType.replace('library_', 'lib_') + '_category'
    // The query is text, so the numeric type is turned into text before comparing. Filtering
    // yields a new array, so sorting leaves wares as it is. For any orderType but 1 the comparison
    // gives 0, and the stable sort keeps the order from newest to oldest.
    const found = wares
      .filter((item) => item.libraryType === libraryType)
      .filter((item) => isIn(categoryId, item.categoryId, catalogue))
      .filter((item) => isIn(organizationId, item.organizationId))
      .filter((item) => !type || String(item.type) === type)
      .sort((one, other) => (orderType === '1' ? (other.browseCount ?? 0) - (one.browseCount ?? 0) : 0))
    const page = eachAs(pageOf(found, request.query), (item) => ({
      ...only(rowOf(item), 'id', 'name', 'type', 'uploadMember', 'downloadMemberCount', 'browseCount'),
      ...only(item, 'organizationName', 'releaseTime'),
    }))
    // The page number goes back as text.
    return { ...page, index: String(request.query.page) }
  })
  app.get<ById>('/api/v1/custom/library-info/:id', (request) => {
    const item = oneOf(wares, request.params.id)
    // Written to the stored item before the record is made, so the next list shows the new count
    // and sorts by it.
    item.browseCount = (item.browseCount ?? 0) + 1
    return recordOf(item)
  })

  /* Teachers and projects are not open to the customer service centre. */

  const mayBrowse = ({ organization }: DemoMember): boolean => organization.id !== 'dept-service'
  // The answer is the bare text true or false, by the same rule that the teacher and project lists
  // apply.
  app.get('/api/v1/custom/library-audience/super-admin', (request) =>
    JSON.stringify(mayBrowse(sessions.memberOf(request))),
  )

  app.get<Paged & { Querystring: Partial<Record<string, string>> }>(
    '/api/v1/custom/lecturer/front-list',
    (request) => {
      // Checked here as well, because a client can ask for the list without having asked for the
      // flag above.
      if (!mayBrowse(sessions.memberOf(request))) refuse(3, 403)
      const { joinLibraryType, organizationId, lecturerCategoryId, lecturerlevel } = request.query
      // Worked out once for all teachers. Asking for level-senior takes in the two levels below it
      // too. Outsiders have no level, so they drop out as soon as one is asked for.
      const levels = lecturerlevel ? withThoseBelow(teacherLevels, lecturerlevel) : undefined
      // Unlike the other choices, joinLibraryType has no fallback: a request without it finds
      // nobody.
      const found = teachers
        .filter((teacher) => teacher.joinLibraryType === joinLibraryType)
        .filter((teacher) => isIn(organizationId, teacher.organizationId))
        .filter((teacher) => isIn(lecturerCategoryId, teacher.lecturerCategoryId, 'lib_lecturer_category'))
        .filter((teacher) => !levels || levels.has(teacher.lecturerlevel ?? ''))
      const told = ['id', 'lecturerName', 'headPortraitPath', 'lecturerType', 'teacherOrg'] as const
      return eachAs(pageOf(found, request.query), (teacher) => only(teacher, ...told, 'levelName'))
    },
  )
  app.get<{ Querystring: { memberId: string } }>('/api/v1/training/lecturer/find-by-member', (request) => {
    // The memberId is a teacher's id: for a colleague the member's own, for others one such as
    // outsider-5. levelName is taken out because this page expects it as the name inside
    // lectureLevel.
    const { levelName, ...known } = oneOf(teachers, request.query.memberId)
    const told = ['id', 'lecturerName', 'headPortraitPath', 'jobName', 'companyName'] as const
    const teacher = { ...only(known, ...told), lectureLevel: { name: levelName } }
    // A member with the role lecturer gets the text of their lecturer card, read at each request.
    // For all others the text made with the teacher is used, which is empty for most of them.
    const lecturer = company.members.find(({ id, roles }) => id === known.id && roles.includes('lecturer'))
    // Those write their introduction themselves.
    const introduced = lecturer ? of(createLecturers).cardOf(lecturer) : known
    return { ...teacher, ...only(introduced, 'content', 'contentRich') }
  })
  type OfTeacher = Paged & { Querystring: { lecturerId: string } }
  app.get<OfTeacher>('/api/v1/custom/library/lecturer-course', (request) =>
    itemsOf(oneOf(teachers, request.query.lecturerId).courses, request.query),
  )
  app.get<OfTeacher>('/api/v1/course-study/course-front/lecturer-course', (request) => {
    const teacher = oneOf(teachers, request.query.lecturerId)
    // includes compares objects, not ids. It finds a teacher only because createTeaching works on
    // the very objects that `teachers` holds here, so neither side may copy them.
    const taught = of(createCourses).courses.filter((course) => of(createTeaching)(course).includes(teacher))
    return eachAs(
      pageOf(taught, request.query),
      ({ id, name, coverPath, courseHour, credit, visits, avgScore }): CourseRow => ({
        id,
        name,
        coverPath,
        courseHour,
        credit,
        visits,
        avgScore,
      }),
    )
  })

  app.get<Paged & { Querystring: Partial<Record<string, string>> }>(
    '/api/v1/custom/library-project/front-list',
    (request) => {
      if (!mayBrowse(sessions.memberOf(request))) refuse(3, 403)
      const { categoryId, implementDept, supplierIds } = request.query
      // A category also finds the projects filed below it. Departments and suppliers have no
      // catalogue to search, so they match by id, except that the firm's id lets every project
      // through.
      const found = projects
        .filter((project) => isIn(categoryId, project.categoryId, 'lib_project_category'))
        .filter((project) => isIn(implementDept, project.implementDept))
        .filter((project) => isIn(supplierIds, project.supplierIds))
      // The ids used for filtering stay out of the rows; only the names of department and supplier
      // are sent.
      const told = ['classId', 'className', 'coverPath', 'startTime', 'endTime'] as const
      return eachAs(pageOf(found, request.query), (project) =>
        only(project, ...told, 'implementOrganization', 'supplierName'),
      )
    },
  )
}
