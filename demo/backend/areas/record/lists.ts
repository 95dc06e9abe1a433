/*
 * Answers the learner's own lists: tasks, courses, paths, knowledge, broadcasts, exams, surveys,
 * classes, outside activities and light lessons. Each route finds the member by the session,
 * gathers what other areas hold about them, reshapes it, filters by the query and cuts out a page
 * last, so that filters and order apply to the whole list. A few routes also change things: giving
 * up a course, deleting knowledge, cancelling or releasing a broadcast, and withdrawing an exam
 * sign-up.
 */
import type {
  MyExam,
  MyOutsideActivity,
  MyClass,
  OwnLive,
  OwnLiveStatus,
  WatchedLive,
} from '@/api/record/activities'
import type { StudiedCourse, SubjectProgress } from '@/api/record/study'
import type { FastifyRequest } from 'fastify'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, itemsOf, oneOf, only, pageOf, someOf, type ById, type ByIds } from '../../lists.ts'
import { createCourses } from '../course/courses.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createAttempts } from '../exam/attempts.ts'
import { totalOf } from '../exam/questions.ts'
import { createKnowledge } from '../knowledge/items.ts'
import { createBroadcasts, type Broadcast } from '../live/broadcasts.ts'
import { createLiveRooms, platformStatus } from '../live/rooms.ts'
import { createPathRecords } from '../path/pathRecords.ts'
import { createPaths } from '../path/paths.ts'
import { createSurveyRecords } from '../survey/surveyRecords.ts'
import { createSurveys } from '../survey/surveys.ts'
import { createAssignments, createTasksOf } from './assignments.ts'
import { createDeeds, isDone, type Deed } from './deeds.ts'
import { createLightLessons } from './lightLessons.ts'
import { isOldHand } from './past.ts'

const root = '/api/v1/profile'

type Query = { Querystring: Record<string, string> }

/** The learner's own lists: they show what the other areas know of them. */
export const lists: Area = (app, demo) => {
  const { of, sessions } = demo
  const deeds = of(createDeeds)
  const tasksOf = of(createTasksOf)
  // Built once, with the routes. Being in this map is what makes a thing required in the study
  // lists, and its start time stands in where a member hasn't begun.
  const givenAt = new Map(of(createAssignments).map(({ businessId, startTime }) => [businessId, startTime]))

  // Both paths give the same answer.
  for (const path of ['task', 'myTask'])
    app.get<Query>(`${root}/${path}`, (request) =>
      itemsOf(tasksOf(sessions.memberOf(request), request.query.status), request.query),
    )

  /* Study */

  type Thing = { id: string; name: string; coverPath?: string; url?: string }
  // The id gets a prefix to tell the record from the course it is about; giving up a course takes
  // the prefix off again.
  const recordOf = (member: DemoMember, thing: Thing, deed: Deed): StudiedCourse => ({
    id: `study-${thing.id}`,
    courseId: thing.id,
    courseInfo: { name: thing.name, coverPath: thing.coverPath, url: thing.url },
    isRequired: givenAt.has(thing.id) ? 1 : 0,
    finishStatus: deed.finishStatus,
    type: givenAt.has(thing.id) ? 2 : 1,
    memberId: member.id,
    registerTime: deed.begunAt ?? givenAt.get(thing.id),
    lastAccessTime: deed.lastAt,
    finishTime: deed.finishedAt,
  })
  /** Begun, or given to everybody. */
  const studied = (member: DemoMember, things: readonly Thing[]): StudiedCourse[] =>
    things
      .map((thing) => recordOf(member, thing, deeds.of(member, thing.id)))
      .filter(({ courseId, finishStatus }) => finishStatus || givenAt.has(courseId))

  // An empty filter lets everything pass. Both finished states, 2 and 4, are asked for as '2', so
  // a record with 4 is found under '2' and never under '4'.
  const wanted =
    ({ finishStatus = '', isRequired = '' }: Record<string, string>) =>
    (record: StudiedCourse): boolean =>
      (!isRequired || String(record.isRequired) === isRequired) &&
      (!finishStatus || (isDone(record) ? '2' : String(record.finishStatus)) === finishStatus)
  // Latest first unless 'asc' is asked for. timeOf is declared below, which works because the
  // comparison runs only when a request comes in.
  const byTime = (order: string | undefined) => (one: StudiedCourse, other: StudiedCourse) =>
    (order === 'asc' ? -1 : 1) * (timeOf(other) - timeOf(one))
  const timeOf = ({ lastAccessTime, registerTime = 0 }: StudiedCourse): number =>
    lastAccessTime ?? registerTime

  const { courses, archive } = of(createCourses)
  const allCourses = [...courses, ...archive]
  // Sorting in place is fine here, as the filter has just made a new array. It has to come before
  // pageOf, or only the rows within a page would be in order.
  const studyPage = (request: FastifyRequest<Query>, things: readonly Thing[]) => {
    const { query } = request
    const records = studied(sessions.memberOf(request), things).filter(wanted(query))
    return pageOf(records.sort(byTime(query.studyTimeOrder)), query)
  }
  app.get<Query>(`${root}/course/list`, (request) => studyPage(request, allCourses))
  app.get<Query>(`${root}/subject`, (request) =>
    eachAs(studyPage(request, of(createPaths)), ({ id: _id, memberId: _memberId, ...record }) => record),
  )
  // Takes the record's id or the bare course id: 'study-short-2' and 'short-2' both end up as
  // 'short-2'. The lookup in allCourses comes before anything is given up.
  app.put<ById>(`${root}/course/giveupStudyUrl/:id`, (request) => {
    const courseId = request.params.id.replace('study-', '')
    of(createStudyRecords).giveUp(sessions.memberOf(request).id, oneOf(allCourses, courseId).id)
    return {}
  })
  // Counts the sections over all chapters of each path. One without progress becomes `{}`, which
  // isDone takes as not done, so a path with 5 sections and 2 of them finished gives finishNum 2
  // and allNumber 5.
  app.get<ByIds>(`${root}/studyNumber`, (request): SubjectProgress[] => {
    const member = sessions.memberOf(request)
    return someOf(of(createPaths), request.query.ids).map(({ id, chapters }) => {
      const items = chapters.flatMap(({ courseChapterSections }) => courseChapterSections)
      const done = items.filter((item) => isDone(of(createPathRecords).progressOf(member, item) ?? {}))
      return { id, finishNum: done.length, allNumber: items.length }
    })
  })

  /* What members have published */

  const { items } = of(createKnowledge)
  app.get<Query>(`${root}/knowledge`, (request) => {
    const { id: memberId } = sessions.memberOf(request)
    const { auditStatus, timeOrder } = request.query
    // Filtering and mapping make a new array, so the sort and the reverse below leave the shared
    // `items` in their order.
    const own = items
      .filter(({ uploadMember }) => uploadMember.id === memberId)
      .filter((item) => !auditStatus || String(item.auditStatus) === auditStatus)
      .map((item) => ({
        ...only(
          item,
          'id',
          'resourceId',
          'name',
          'type',
          'auditStatus',
          'browseCount',
          'downloadMemberCount',
        ),
        uploadMemberId: item.uploadMember.id,
        uploadTime: item.createTime,
      }))
      .sort((one, other) => other.uploadTime - one.uploadTime)
    return pageOf(timeOrder === 'asc' ? own.reverse() : own, request.query)
  })
  app.put<ById>(`${root}/myKnowledgeDel/:id`, (request) => {
    sessions.memberOf(request)
    // Removes it from the shared array itself, so the list above no longer has it. indexOf needs
    // the very object that is in `items`; with a copy it would give -1, and splice would take the
    // last item instead.
    items.splice(items.indexOf(oneOf(items, request.params.id)), 1)
    return {}
  })

  /* Live broadcasts */

  const rooms = of(createLiveRooms)
  // The status comes from the room, not from the broadcast, and is translated into the platform's
  // numbers. Both broadcast lists use this, so they agree on it.
  const listed = ({ id, subject, startTime, coverPath }: Broadcast) => ({
    id,
    subject,
    startTime,
    coverPath,
    status: platformStatus[rooms.find(id).status()] as OwnLiveStatus,
  })
  app.get<Query>(`${root}/gensee`, (request) => {
    const member = sessions.memberOf(request)
    // Turns the number of the filter into a status: 1 asks for status 2 and 2 for status 1, while
    // 3 and 4 stay as they are. The empty first entry only fills index 0.
    const codes = ['', 2, 1, 3, 4]
    const { searchStatus } = request.query
    // listOf leaves out what the member hasn't begun and puts the latest first, an order that the
    // steps after it keep.
    const watched = deeds
      .listOf(member, 'live')
      .map(({ thing }): Omit<WatchedLive, 'userId'> => ({
        ...listed(thing),
        lecturerNames: thing.lecturers?.map(({ lecturerName }) => lecturerName).join('、'),
      }))
      .filter(({ status }) => !searchStatus || status === codes[Number(searchStatus)])
      .map((genseeWebCast) => ({ userId: member.id, genseeWebCast }))
    return pageOf(watched, request.query)
  })
  app.get<Query>(`${root}/genseeRecord`, (request) => {
    const { id, fullName } = sessions.memberOf(request)
    // A broadcast is the member's own if they released it. One without a releaser goes by name
    // instead: it belongs to whoever has the full name of one of its lecturers.
    const own = of(createBroadcasts)
      .filter(
        ({ releaseMemberId, lecturers }) =>
          releaseMemberId === id ||
          (!releaseMemberId && lecturers?.some(({ lecturerName }) => lecturerName === fullName)),
      )
      .map((live): OwnLive => ({
        ...listed(live),
        releaseMemberId: live.releaseMemberId,
        createTerminal: live.releaseMemberId ? 2 : 1,
        liveType: live.liveType,
        viewPerson: live.viewPerson,
        viewPersonExternal: live.viewPersonExternal,
      }))
      .filter(({ status }) => !request.query.status || String(status) === request.query.status)
    // Turns round the order in which the broadcasts are kept. The array is a new one, so the
    // shared list stays as it is.
    return pageOf(own.reverse(), request.query)
  })
  // The two routes differ only in what they tell the room: 2 to cancel, undefined to release.
  for (const [path, status] of [
    ['genseeCancel', 2],
    ['genseeRelease', undefined],
  ] as const)
    app.put<ById>(`${root}/${path}/:id`, (request) => {
      sessions.memberOf(request)
      rooms.find(request.params.id).tell(status)
      return {}
    })

  /* Exams */

  const attempts = of(createAttempts)
  /** A sign-up that was not accepted. A paper that waits for its marks has the same number. */
  const refused = 7
  // The status is settled in this order: a sign-up with status 1 gives 1, one with status 3 gives
  // 7, then a record with an id gives `sat`, and whoever has none of these gets 3. A sign-up
  // therefore outweighs a record, and both are needed from the same standing.
  const examOf = (member: DemoMember, exam: (typeof attempts.exams)[number]): MyExam => {
    const { examRegist, examRecord, signUp } = attempts.standingOf(member, exam)
    const { id, name, type = 1, startTime, endTime, credit, allowExamTimes, isRepeat, passScore } = exam
    const sat = examRecord?.status === 5 ? refused : 5
    return {
      id,
      name,
      type,
      startTime,
      endTime,
      currentTime: Date.now(),
      credit,
      paperClass: exam.paperClass && { totalScore: totalOf(exam.questions) },
      passScore,
      allowExamTimes,
      isRepeat,
      paperViewRule: exam.paperViewRule as MyExam['paperViewRule'],
      examRegist: {
        ...examRegist,
        memberId: member.id,
        status: signUp?.status === 1 ? 1 : signUp?.status === 3 ? refused : examRecord?.id ? sat : 3,
        topScore: examRegist?.topScore ?? null,
        isReset: examRecord?.isReset,
      },
    }
  }
  app.get<Query>(`${root}/myExam/list`, (request) => {
    const member = sessions.memberOf(request)
    const { searchStatus = '', type, startTimeOrderBy } = request.query
    // Gives the number of the filter an exam falls under, or '' for none, in which case it shows
    // only in the unfiltered list. The order matters: a sign-up with status 1 is '3' even if the
    // exam hasn't started, and only then do the times count. An exam not yet sat is '1' until its
    // end and '' afterwards.
    const stateOf = ({ examRegist, startTime = 0, endTime = Infinity, currentTime = 0 }: MyExam): string => {
      const { status, topScore, examTimes } = examRegist
      if (status === 1) return '3'
      // As 7 has two meanings, the number of sittings decides: with at least one it is a paper
      // under '5', without any it is a refused sign-up.
      if (status === refused) return examTimes ? '5' : ''
      if (startTime > currentTime) return '2'
      if (status === 3) return endTime > currentTime ? '1' : ''
      // Only exams with status 5 get here. Without a top score they stand with the papers under
      // '5', otherwise under '4'; a top score of 0 counts as a score, since the test is for null.
      return topScore === null ? '5' : '4'
    }
    const tasks = new Set(tasksOf(member).map(({ businessId }) => businessId))
    const own = attempts.exams
      .filter(({ sourceType }) => sourceType === 1)
      .filter((exam) => {
        const { signUp, examRecord } = attempts.standingOf(member, exam)
        // An exam is listed for any one of three reasons: it has a record, it has a sign-up whose
        // status isn't 4, or it is among the member's tasks.
        return examRecord?.id || (signUp && signUp.status !== 4) || tasks.has(exam.id)
      })
      .map((exam) => examOf(member, exam))
      .filter((exam) => !searchStatus || stateOf(exam) === searchStatus)
      .filter((exam) => !type || String(exam.type) === type)
      .sort((one, other) => (one.startTime ?? 0) - (other.startTime ?? 0))
    // Sorted by start with the earliest first, so '1' asks for the latest first here. The survey
    // list below is the other way round.
    return pageOf(startTimeOrderBy === '1' ? own.reverse() : own, request.query)
  })
  app.post<{ Body: { examId: string } }>(`${root}/myExam/cancelSign`, (request) => {
    const exam = attempts.findExam(request.body.examId)
    // The request names the exam, but a sign-up is cancelled by its own id, which is why the
    // member's standing is looked up first.
    attempts.cancelSignUp(attempts.standingOf(sessions.memberOf(request), exam).signUp?.id ?? '')
    return {}
  })

  /* Surveys, classes, outside activities */

  const surveyRecords = of(createSurveyRecords)
  app.get<Query>(`${root}/research`, (request) => {
    const member = sessions.memberOf(request)
    const { status, joinTimeOrderBy } = request.query
    // Surveys that are part of something else or meant for others don't belong in a member's own
    // list.
    const own = of(createSurveys)
      .filter(({ isPart, isForOthers }) => !isPart && !isForOthers)
      .map((survey) => ({ survey, answered: surveyRecords.entryOf(member, survey).status === 1 }))
      .filter(({ survey, answered }) => {
        // 'finished' takes answered surveys whatever their own status. 'wait-join' and
        // 'wait-start' take unanswered ones with status 3 and 2, and any other value takes them
        // all.
        if (status === 'finished') return answered
        if (status === 'wait-join') return !answered && survey.status === 3
        return status !== 'wait-start' || (!answered && survey.status === 2)
      })
      .map(({ survey: { id, name, startTime, endTime, status }, answered }) => ({
        memberId: member.id,
        status: answered ? 1 : 0,
        researchQuestionary: { id, name, startTime, endTime, status },
      }))
      .sort((one, other) => other.researchQuestionary.startTime - one.researchQuestionary.startTime)
    // The latest start comes first, and '1' turns that into the earliest first.
    return pageOf(joinTimeOrderBy === '1' ? own.reverse() : own, request.query)
  })
  app.get<Query>(`${root}/myClass`, (request) => {
    // Only classes the member has begun, the latest first, as listOf gives them.
    const own = deeds.listOf(sessions.memberOf(request), 'class').map(({ thing, finishStatus }) => {
      const { id, className, startTime, endTime, trainType, organization } = thing
      const times = { startTime, endTime }
      const classInfo: Omit<MyClass, 'id'> = {
        className,
        ...times,
        trainType,
        organization: only(organization, 'name'),
      }
      // Both finished states become 2 and everything else 1, so a class that was begun but not
      // finished shows as 1.
      return { classId: id, graduateStatus: isDone({ finishStatus }) ? 2 : 1, classInfo }
    })
    return pageOf(own, request.query)
  })
  app.get<Query>(`${root}/memberList`, (request) => {
    // releseTime carries the time the member began, not one of the activity itself. The same id
    // goes out three times, as id, targetId and courseId.
    const own = deeds
      .listOf(sessions.memberOf(request), 'outside')
      .map(({ thing, finishStatus, begunAt }) => {
        const { id, name = '', url = '' } = thing
        const activity: MyOutsideActivity = {
          id,
          targetId: id,
          name,
          url,
          releseTime: begunAt,
          progress: { studyStatus: isDone({ finishStatus }) ? 2 : 1 },
        }
        return { ...activity, courseId: id }
      })
    return pageOf(own, request.query)
  })
  app.get<Query>(`${root}/getPellowList`, (request) => {
    const { finishStatus } = request.query
    const lessons = of(createLightLessons).filter(
      (lesson) => !finishStatus || String(lesson.finishStatus) === finishStatus,
    )
    // Everybody else gets an empty list rather than an error.
    const own = isOldHand(sessions.memberOf(request)) ? lessons : []
    // startTime is taken out at the end, so it doesn't reach the client.
    return eachAs(itemsOf(own, request.query), ({ startTime: _startTime, ...lesson }) => lesson)
  })
}
