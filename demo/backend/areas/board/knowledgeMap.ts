/*
 * Answers what the knowledge graph asks about a learner, their subordinates, courses and the
 * demands of posts, jobs and groups. Nearly everything is put together from the stores of other
 * areas: courses and paths are merged into one list, and the learner's deeds tell how far each has
 * got. studied joins the two and feeds the course list, the statistics and the views of
 * subordinates, so their numbers agree. While the routes are registered, some subordinates also
 * get finished courses.
 */
import type {
  BasicInfo,
  ContentRow,
  CourseProgress,
  CourseStatistics,
  Lecturer,
  LecturerLevel,
  Subordinate,
  PostInfo,
  RequiredCourse,
  StudySituation,
  SubjectRecord,
} from '@/api/knowledgeMap'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, someOf, type ById, type ByIds, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { day } from '../../time.ts'
import { createCourses, type DemoCourse } from '../course/courses.ts'
import { createTeachers, createTeaching } from '../knowledge/library.ts'
import { createPositions } from '../centre/manage/positions.ts'
import { createSubordinates } from '../centre/manage/subordinates.ts'
import { createPaths, type DemoPath } from '../path/paths.ts'
import { createEarnings } from '../points/earnings.ts'
import { isAssigned } from '../record/assignments.ts'
import { createDeeds, isDone } from '../record/deeds.ts'

const human = '/api/v1/human'
const study = '/api/v1/course-study'

/**
 * Only ids are kept here. Names and progress come from the course-info-progress route, which looks
 * ids up among all courses and paths, so an id has to exist there.
 */
const asks = (...ids: string[]) => ids.map((businessId) => ({ businessId }))

/** What somebody's rank asks for, whatever their post. */
const job = {
  id: 'job-staff',
  name: '员工',
  studyConfigs: asks('fire-safety', 'first-week', 'subject-standard'),
}

/** Groups cross the departments. Some have nothing to study. */
const groups = [
  { id: 'group-first-aid', name: '急救员', studyConfigs: asks('short-1', 'short-2', 'short-3') },
  { id: 'group-mentors', name: '带教导师', studyConfigs: asks('short-18', 'short-17', 'subject-short-11') },
  { id: 'group-windows', name: '橱窗小组', studyConfigs: asks('short-5', 'short-9') },
  { id: 'group-fire', name: '义务消防队', studyConfigs: asks('fire-safety', 'check-handbook', 'short-4') },
  { id: 'group-2026', name: '2026 届新同事', studyConfigs: asks('first-week', 'subject-newcomer') },
  { id: 'group-live', name: '直播支持', studyConfigs: [] },
  { id: 'group-green', name: '绿色办公志愿者', studyConfigs: [] },
  { id: 'group-readers', name: '周五读书会', studyConfigs: asks('customer-talk') },
]

/** What belongs to a learner, and to each of those things in turn, as the other areas know it. */
export const knowledgeMap: Area = (app, { company, of, sessions }) => {
  const { courses, archive } = of(createCourses)
  const paths = of(createPaths)
  // Courses, archived ones and paths share one list, so ids must be distinct across all three.
  const things = [...courses, ...archive, ...paths]
  const deeds = of(createDeeds)
  const positions = of(createPositions)
  const teachers = of(createTeachers)
  const subordinatesOf = of(createSubordinates)

  // Tells the two apart by the presence of the key, whatever its value.
  const isPath = (thing: DemoCourse | DemoPath): thing is DemoPath => 'subjectType' in thing
  // The path's fields are spread last, so that their businessType 2 replaces the 0 of a course.
  const rowOf = (thing: DemoCourse | DemoPath): ContentRow => {
    const { id, name, courseHour, credit } = thing
    const path = isPath(thing) ? { businessType: 2, subjectType: thing.subjectType, url: thing.url } : {}
    return { id, name, courseHour, credit, businessType: 0, ...path }
  }

  /* The learner */

  app.get<ById>(`${human}/member/edit-detail/:id`, (request): BasicInfo => {
    const member = sessions.memberOf(request)
    // Details are given only to the member they are about; the id in the address must be their
    // own.
    if (member.id !== request.params.id) refuse(3, 403)
    const majoyPosition = positions.ofMember(member)
    // Without a position the answer is empty, and the job is left out too.
    return majoyPosition
      ? { majoyPosition: only(majoyPosition, 'id', 'name'), job: only(job, 'id', 'name') }
      : {}
  })

  /** What they have begun, the latest first, after what they still have to. */
  const studied = (member: DemoMember) => {
    // A new array, so the sorting below doesn't disturb the lists of the deeds.
    const begun = [...deeds.listOf(member, 'course'), ...deeds.listOf(member, 'path')]
    // Only assigned things can wait. An elective one appears once it has been begun.
    const waiting = things.filter(({ id }) => isAssigned(id) && !deeds.of(member, id).begunAt)
    return [
      ...waiting.map((thing) => ({ thing, ...deeds.of(member, thing.id) })),
      ...begun.sort((one, other) => (other.lastAt ?? 0) - (one.lastAt ?? 0)),
    ]
  }

  // Cuts out the page first, so rows are built only for what is sent.
  app.get<Paged>(`${study}/course-study-progress/my-course-list`, (request) =>
    eachAs(
      pageOf(studied(sessions.memberOf(request)), request.query),
      ({ thing, finishStatus }): CourseProgress => {
        // The id moves out of the row and becomes courseId; the rest of the row travels as
        // courseInfo.
        const { id: courseId, ...courseInfo } = rowOf(thing)
        return { courseId, isRequired: isAssigned(courseId) ? 1 : 0, finishStatus, courseInfo }
      },
    ),
  )
  app.get(`${study}/course-study-progress/my-course-statistics`, (request): CourseStatistics => {
    const own = studied(sessions.memberOf(request))
    // Required and elective split the same list by one test, so the two numbers add up to the
    // length of the course list.
    const required = own.filter(({ thing }) => isAssigned(thing.id))
    const elective = own.filter(({ thing }) => !isAssigned(thing.id))
    return {
      requiredNum: required.length,
      requiredFinishNum: required.filter(isDone).length,
      electiveNum: elective.length,
      electiveFinishNum: elective.filter(isDone).length,
    }
  })

  /* Those who report to them: most have begun with what everybody has to study. */

  const weekly = (place: number) => `weekly-${place + 1}`
  // Runs once, while the area is set up, and needs a member with the id "manager".
  for (const [place, member] of subordinatesOf(company.findMember('manager')!).entries()) {
    // Nobody has studied before their first day.
    if (place % 7 === 6 || !member.initSetting) continue
    // Place 4 finished fire-safety 6 days ago and weekly-5 5 days ago. Places divisible by 3 skip
    // fire-safety, so that somebody still has it to do.
    if (place % 3) deeds.finish(member, 'fire-safety', Date.now() - (place + 2) * day, 6)
    deeds.finish(member, weekly(place), Date.now() - ((place % 9) + 1) * day, 18)
  }

  // One row about a subordinate, used by the list and, without the memberId, by the statistics of
  // a single one.
  const progressOf = (member: DemoMember, isRequired: boolean): Omit<Subordinate, 'id'> => {
    const all = studied(member)
    // Limits only finishNum and totalNum. The last access is still taken from everything studied,
    // so it doesn't change with the filter.
    const counted = isRequired ? all.filter(({ thing }) => isAssigned(thing.id)) : all
    return {
      memberId: member.id,
      memberName: member.fullName,
      headPortrait: member.headPortraitPath,
      organizationName: member.organization.name,
      lastAccessTime: Math.max(...all.map(({ lastAt = 0 }) => lastAt)) || undefined,
      finishNum: counted.filter(isDone).length,
      totalNum: counted.length,
    }
  }
  // The flag arrives as text, and only "1" asks for required things alone.
  app.get<Paged & { Querystring: { isRequired?: string } }>(
    `${study}/course-study-progress/my-subordinate`,
    (request) =>
      eachAs(pageOf(subordinatesOf(sessions.memberOf(request)), request.query), (member) =>
        progressOf(member, request.query.isRequired === '1'),
      ),
  )
  app.get<{ Querystring: { memberId: string; isRequired?: string } }>(
    `${study}/course-study-progress/subordinate-statistics`,
    (request): StudySituation => {
      const { memberId, isRequired } = request.query
      // Searches among the asker's own subordinates, not the whole firm.
      const member = oneOf(subordinatesOf(sessions.memberOf(request)), memberId)
      // The order of the kinds decides the names: 0 is credit, 1 is course hours.
      const [totalCreditScore, totalCourseHourScore] = ([0, 1] as const).map((kind) =>
        of(createEarnings).of(member, kind),
      )
      // Sums up required and elective things alike, whatever isRequired says. What has no seconds
      // yet adds 0.
      const studyTotalTime = studied(member).reduce((sum, { seconds = 0 }) => sum + seconds, 0)
      // Taken out because the statistics, unlike the rows of the list, don't carry the id.
      const { memberId: _memberId, ...progress } = progressOf(member, isRequired === '1')
      return {
        ...progress,
        totalCreditScore,
        totalCourseHourScore,
        studyTotalTime,
      }
    },
  )

  /* What belongs to a course */

  app.get<{ Querystring: { courseId: string } }>(
    `${study}/course-front/get-lecturers-by-course-id`,
    (request): Lecturer[] => {
      // Unlike the related courses below, this finds archived courses as well.
      const course = oneOf([...courses, ...archive], request.query.courseId)
      return of(createTeaching)(course).map(({ id: lecturerId, lecturerName = '', lecturerType }) => ({
        lecturerId,
        lecturerName,
        lecturerType,
      }))
    },
  )
  // A teacher without a level gets an undefined lectureLevel, which JSON leaves out.
  app.get<ByIds>('/api/v1/training/lecturer/find-lecturers-by-ids', (request): LecturerLevel[] =>
    someOf(teachers, request.query.ids).map(({ id, levelName }) => ({
      id,
      lectureLevel: levelName ? { name: levelName } : undefined,
    })),
  )
  app.get<Paged & { Querystring: { courseId: string; topicIds?: string } }>(
    `${study}/course-info/topic-related`,
    (request) => {
      const { courseId, topicIds = '' } = request.query
      // The topics arrive as one text with commas; "a,b" becomes two ids.
      const wanted = topicIds.split(',')
      // One shared topic is enough, and the course itself is left out. The topicIds inside the
      // filter are those of each candidate, not those of the query.
      const related = courses.filter(
        ({ id, topicIds }) => id !== courseId && topicIds.some((topic) => wanted.includes(topic)),
      )
      return eachAs(pageOf(related, request.query), rowOf)
    },
  )

  /** What the learner hasn't begun yet, of every kind something. */
  app.get(`${study}/course-info/front/recommend-course`, (request) => {
    const member = sessions.memberOf(request)
    // At most five paths come first, then every third course, at places 2, 5, 8 and so on.
    // Filtering happens after this choice, so something begun isn't replaced by its neighbour.
    const fresh = [...paths.slice(0, 5), ...courses.filter((_, place) => place % 3 === 2)].filter(
      ({ id, publishClient }) => publishClient !== 1 && !deeds.of(member, id).begunAt,
    )
    // With all five paths still fresh, five places remain for courses.
    return fresh.slice(0, 10).map(rowOf)
  })

  /* What a post, a job or a group asks for */

  app.get<ById>(`${human}/position/:id`, (request): PostInfo =>
    only(positions.find(request.params.id) ?? refuse(900005, 404), 'studyConfigs', 'devPositions'),
  )
  app.get<ById>(`${human}/job/:id`, (request) => only(oneOf([job], request.params.id), 'studyConfigs'))
  // Unlike a member's list of groups, this gives what a single group asks for.
  app.get<ById>(`${human}/tag/:id`, (request) => only(oneOf(groups, request.params.id), 'studyConfigs'))
  // Whoever has set up their account belongs to all the groups, anybody else to none.
  app.get(`${human}/member/get-member-tags`, (request) =>
    sessions.memberOf(request).initSetting ? groups.map(({ id, name }) => ({ id, name })) : [],
  )
  app.post<{ Body: { ids?: string } }>(
    `${study}/course-front/course-info-progress`,
    (request): RequiredCourse[] => {
      const member = sessions.memberOf(request)
      return someOf(things, request.body.ids).map((thing) => {
        // Renames the fields to those of a required course. A course has no url, so its subjectUrl
        // stays undefined.
        const { id: courseId, name: courseName, url: subjectUrl, ...row } = rowOf(thing)
        const { finishStatus } = deeds.of(member, courseId)
        // Marked as required without asking isAssigned, since here a post, job or group does the
        // asking.
        return { ...row, courseId, courseName, subjectUrl, isRequired: 1, finishStatus }
      })
    },
  )
  // Searches the paths alone, hence the fixed businessType.
  app.post<{ Body: { ids?: string } }>(`${study}/course-info/ids`, (request): SubjectRecord[] =>
    someOf(paths, request.body.ids).map(({ id, subjectType, url }) => ({
      id,
      subjectType,
      url,
      businessType: 2,
    })),
  )
}
