/*
 * Answers what a class has its members do and how far they are: timetable, tasks, stages, totals
 * and ranking. Nothing is stored here; progress is worked out at each request. `rooms.open` gives
 * the activities, `progressIn` looks up a member's progress with one of them, in `deeds` for work
 * done in other areas or in the attendance for lessons, and the rest builds on that. `isFinished`
 * feeds the stages, the totals and the ranking, `statusOf` the task lists, and `activityIn` shapes
 * an activity for sending.
 */
import { classPaths } from '@/api/class/paths'
import type { RankedClassmate } from '@/api/class/people'
import type {
  Achievements,
  ClassSection,
  ClassStage,
  OverallProgress,
  SentActivity,
  StageProgress,
  TaskProgress,
} from '@/api/class/tasks'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import { dayOf, dayStart } from '../../time.ts'
import { createDeeds, isDone } from '../record/deeds.ts'
import { createSurveys } from '../survey/surveys.ts'
import { createClassrooms, personOf, type Classroom, type Student } from './classrooms.ts'
import { at, path } from './routes.ts'
import type { DemoActivity } from './timetable.ts'

type OfClass = { Querystring: { classId: string } }
/**
 * Values from a query are text, which is why `isAsked` turns them into numbers before it compares.
 */
type Filters = { Querystring: { activityType?: string; activityStatus?: string; isExpired?: string } }

/**
 * The targets used when no stage is asked for or the stage has none of its own. `assessment` is
 * the level that a set of targets belongs to.
 */
const requirements = [
  { assessment: 1, mustNum: 6, mustCourseHour: 900, academicMustNum: 4 },
  { assessment: 2, mustNum: 12, mustCourseHour: 1800, academicMustNum: 8, chooseNum: 2 },
]

/** What a class has people do, and how far each of them is. */
export const area: Area = (app, demo) => {
  const { company, of, sessions } = demo
  const rooms = of(createClassrooms)
  const deeds = of(createDeeds)

  /** How far a member is with something that another area carries out; missing until they have begun. */
  function progressOf(member: DemoMember, businessId: string): TaskProgress | undefined {
    const deed = deeds.of(member, businessId)
    if (!deed.finishStatus) return undefined
    // The score goes out in either case; `finishStatus` is reduced to 1 or 0 by `isDone`, so the
    // checks for 1 below hold for deeds and lessons alike.
    return { finishStatus: isDone(deed) ? 1 : 0, status: 1, activityScore: deed.score }
  }

  // Type 0 is a lesson: it has no deed and is finished by attendance. Attendance is asked for by
  // day, so two lessons on one day get the same answer.
  function progressIn(room: Classroom, member: DemoMember, activity: DemoActivity): TaskProgress | undefined {
    if (activity.businessType !== 0) return progressOf(member, activity.businessId)
    return rooms.attendedAt(room, member, dayStart(activity.startTime)) ? { finishStatus: 1 } : undefined
  }
  // Missing progress, for something not begun, counts as not finished.
  const isFinished = (room: Classroom, member: DemoMember, activity: DemoActivity): boolean =>
    progressIn(room, member, activity)?.finishStatus === 1

  /** An activity has the id of its own activity, too. Its parts tell neither theirs nor where they belong. */
  function activityIn(room: Classroom, member: DemoMember, activity: DemoActivity): SentActivity {
    // `stageId` and `classroom` are held back here; the callers that need the room add it in the
    // form their address uses.
    const { stageId: _stage, classroom: _classroom, activitySections, ...rest } = activity
    // The parts of an activity take their progress from deeds by their own `businessId`,
    // independent of the activity around them. An activity without parts keeps `activitySections`
    // undefined.
    return {
      ...rest,
      activityId: activity.id,
      required: activity.required ? 1 : 0,
      classStudentActivityProgress: progressIn(room, member, activity),
      activitySections: activitySections?.map((part) => ({
        ...only(part, 'businessId', 'businessType', 'name', 'startTime', 'endTime'),
        classStudentActivityProgress: progressOf(member, part.businessId),
      })),
    }
  }
  const inTimetable = (member: DemoMember, classId: string): SentActivity[] => {
    const room = rooms.open(member, classId)
    return room.activities.map((activity) => ({
      ...activityIn(room, member, activity),
      classroomAddress: activity.classroom,
    }))
  }

  /* The timetable */

  app.get<{ Querystring: { classId: string; time?: string } }>(path(classPaths.businessList), (request) => {
    const { classId, time } = request.query
    // `time` is a day in the form `dayOf` gives, and days are compared as text. The millisecond
    // taken off keeps an end at midnight out of the next day: Monday 09:00 to Wednesday 00:00 is
    // on Monday and Tuesday. Without `time` everything stays.
    const isOn = ({ startTime, endTime }: SentActivity): boolean =>
      !time || (dayOf(startTime!) <= time && time <= dayOf(endTime! - 1))
    return inTimetable(sessions.memberOf(request), classId).filter(isOn)
  })
  app.get<OfClass>(path(classPaths.activityForecast), (request) => {
    const coming = inTimetable(sessions.memberOf(request), request.query.classId)
      .filter(({ startTime }) => startTime! > Date.now())
      .sort((one, other) => one.startTime! - other.startTime!)
    // Gives the next day that has something to come, with all that starts on it. `coming[0]` is
    // the earliest only because of the sort above; on an empty list the filter does not run, so it
    // is not read.
    return coming.filter(({ startTime }) => dayOf(startTime!) === dayOf(coming[0]!.startTime!))
  })
  app.get<ById & { Querystring: { startTime: string; endTime: string } }>(
    at(classPaths.getClassTimeById),
    (request) => {
      const { startTime, endTime } = request.query
      const { activities } = rooms.open(sessions.memberOf(request), request.params.id)
      // The set leaves one entry per day however many activities start on it. An activity that
      // lasts several days counts on its first.
      const days = new Set(activities.map((activity) => dayOf(activity.startTime)))
      // Both ends of the range are included, again by comparing days as text.
      return [...days].filter((day) => day >= startTime && day <= endTime).sort()
    },
  )

  /* Tasks. Lessons are attended, not done. */

  const isTask = ({ businessType }: DemoActivity): boolean => [1, 2, 3, 5, 7, 9].includes(businessType)
  // 3 is finished, 1 has yet to start, 2 is open. Finished is asked first, so something done ahead
  // of its start is 3. A missing start counts as 0, long past.
  const statusOf = (startTime = 0, progress?: TaskProgress): 1 | 2 | 3 =>
    progress?.finishStatus === 1 ? 3 : startTime > Date.now() ? 1 : 2
  // A filter that is not given lets everything through. `isExpired` works the other way round from
  // its name: when given, it drops what has ended. A task without an end does not expire.
  const isAsked = (
    task: { businessType: number; activityStatus?: number; endTime?: number },
    { activityType, activityStatus, isExpired }: Filters['Querystring'],
  ): boolean =>
    (!activityType || task.businessType === Number(activityType)) &&
    (!activityStatus || task.activityStatus === Number(activityStatus)) &&
    !(isExpired && (task.endTime ?? Infinity) < Date.now())

  function tasksOf(member: DemoMember, classId: string): SentActivity[] {
    const room = rooms.open(member, classId)
    return room.activities.filter(isTask).map((activity) => ({
      ...activityIn(room, member, activity),
      activityStatus: statusOf(activity.startTime, progressIn(room, member, activity)),
    }))
  }
  // Parts are listed on their own, whatever the type of the activity they belong to. Their
  // progress is sent as `classStudentSectionProgress`, unlike that of activities.
  function sectionsOf(member: DemoMember, classId: string): ClassSection[] {
    return rooms.open(member, classId).activities.flatMap(({ activitySections = [] }) =>
      activitySections.map((section) => {
        const progress = progressOf(member, section.businessId)
        return {
          ...section,
          activityStatus: statusOf(section.startTime, progress),
          classStudentSectionProgress: progress,
        }
      }),
    )
  }
  // Written as a query would send it, so the count uses the same filter as the lists: begun,
  // unfinished and not past its end.
  const isLeft = { activityStatus: '2', isExpired: '1' }
  app.get<ById>(at(classPaths.classNotFinishNum), (request) => {
    const member = sessions.memberOf(request)
    // Of four tasks, one finished, one starting tomorrow, one open and one that ended yesterday
    // undone, this counts one.
    const count = (tasks: Parameters<typeof isAsked>[0][]): number =>
      tasks.filter((task) => isAsked(task, isLeft)).length
    const { id } = request.params
    return { activityNum: count(tasksOf(member, id)), sectionNum: count(sectionsOf(member, id)) }
  })
  app.get<ById & Filters & Paged>(at(classPaths.classMyTasks), (request) => {
    const tasks = tasksOf(sessions.memberOf(request), request.params.id)
    // Filtered before it is cut into pages, so the pages hold matching tasks alone.
    return pageOf(
      tasks.filter((task) => isAsked(task, request.query)),
      request.query,
    )
  })
  app.get<ById & Filters & Paged>(at(classPaths.classMySectionTasks), (request) => {
    const tasks = sectionsOf(sessions.memberOf(request), request.params.id)
    return pageOf(
      tasks.filter((task) => isAsked(task, request.query)),
      request.query,
    )
  })

  app.get<ById>(at(classPaths.beforeResearch), (request) =>
    only(oneOf(of(createSurveys), request.params.id), 'questionaryDetail'),
  )

  /* Stages. Each is passed when its compulsory exams and homework are done. */

  const required = [1, 5, 7]
  function stagesOf(member: DemoMember, room: Classroom): ClassStage[] {
    const { info, stages, activities } = room
    return stages.map(({ id, name }) => {
      // What is left of the compulsory work in this stage; lessons and other types do not hold it
      // up.
      const left = activities
        .filter(({ stageId, businessType }) => stageId === id && required.includes(businessType))
        .filter((activity) => !isFinished(room, member, activity))
      // Anything left gives 0. Otherwise it is 1, or 2 once the class has status 7. With two of
      // three compulsory tasks done the stage is at 0; a stage without compulsory tasks is passed
      // from the start.
      return { id, name, studentAssessment: left.length ? 0 : info.status === 7 ? 2 : 1 }
    })
  }
  app.get<OfClass>(path(classPaths.classStepAssessmentList), (request) => {
    const member = sessions.memberOf(request)
    return stagesOf(member, rooms.open(member, request.query.classId))
  })
  app.get<OfClass>(path(classPaths.classStepAssessment), (request): StageProgress => {
    const member = sessions.memberOf(request)
    const stages = stagesOf(member, rooms.open(member, request.query.classId))
    // `chapterNum` includes the excellent stages. Three stages at 1, 1 and 0 give 2 passed, 0
    // excellent and 3 altogether.
    return {
      progressFlag: stages.length ? 2 : 0,
      chapterNum: stages.filter(({ studentAssessment }) => studentAssessment > 0).length,
      excellentChapterNum: stages.filter(({ studentAssessment }) => studentAssessment > 1).length,
      chapterAllNum: stages.length,
    }
  })
  app.get<{ Querystring: { classId: string; chapterId: string } } & Paged>(
    path(classPaths.classStepChapterActivitys),
    (request) => {
      const member = sessions.memberOf(request)
      const { classId, chapterId } = request.query
      const room = rooms.open(member, classId)
      const ofStage = room.activities.filter(({ stageId }) => stageId === chapterId)
      return pageOf(
        ofStage.map((activity) => ({
          ...activityIn(room, member, activity),
          classroomInfo: { classroomName: activity.classroom },
        })),
        request.query,
      )
    },
  )
  app.get<{ Querystring: { classId: string; activityId: string } }>(
    path(classPaths.classCheck),
    (request) => {
      const member = sessions.memberOf(request)
      const room = rooms.open(member, request.query.classId)
      // An unknown activity leaves `stageId` undefined, so `place` becomes -1 and the check below
      // lets it through.
      const { stageId } = room.activities.find(({ id }) => id === request.query.activityId) ?? {}
      const stages = stagesOf(member, room)
      const open = stages.findIndex(({ studentAssessment }) => !studentAssessment)
      const place = stages.findIndex(({ id }) => id === stageId)
      // Applies to classes whose stages go in order. With stages at 1, 0 and 0, `open` is 1: an
      // activity of the second stage is allowed, one of the third (2 > 1) gives 0. If every stage
      // is passed, `open` is -1 and nothing is held back.
      return { success: room.info.chapterSortStudy === 1 && open >= 0 && place > open ? 0 : 1 }
    },
  )
  app.get<{ Querystring: { classId: string; chapterId?: string } }>(
    path(classPaths.classAssessment),
    (request): OverallProgress => {
      const member = sessions.memberOf(request)
      const { classId, chapterId } = request.query
      const room = rooms.open(member, classId)
      const { activities, stages } = room
      // Without a `chapterId` the whole class counts.
      const done = activities
        .filter(({ stageId }) => !chapterId || stageId === chapterId)
        .filter((activity) => isFinished(room, member, activity))
      // Four finished activities, one of them of type 8, give `mustNum` 4, `mustCourseHour` 600
      // and `academicMustNum` 3.
      const reached: Achievements = {
        mustNum: done.length,
        chooseNum: 0,
        mustCourseHour: done.length * 150,
        academicMustNum: done.filter(({ businessType }) => businessType !== 8).length,
      }
      const asked = stages.find(({ id }) => id === chapterId)?.requirements ?? requirements
      // Who has reached a level of a stage has done what it asks for.
      const level = stagesOf(member, room).find(({ id }) => id === chapterId)?.studentAssessment ?? 0
      // Raises the counts to the targets of the levels reached and does not lower them. At level 1
      // with two activities done and the default targets, `mustNum` goes from 2 to 6,
      // `mustCourseHour` from 300 to 900 and `academicMustNum` from 2 to 4. Without a `chapterId`
      // the level is 0 and the counts stay as they are.
      for (const { assessment: _level, ...targets } of asked.filter(({ assessment }) => assessment <= level))
        for (const [field, target] of Object.entries(targets) as [keyof Achievements, number][])
          reached[field] = Math.max(reached[field] ?? 0, target)
      return { ...reached, upgradeRequirement: asked }
    },
  )
  app.get<OfClass & Paged>(path(classPaths.rankList), (request) => {
    const room = rooms.open(sessions.memberOf(request), request.query.classId)
    // A student who is one of the company's members is counted from real progress; for others the
    // number kept with the student stands in. Lessons attended count too, not just tasks.
    const doneBy = ({ memberId, activityFinishNum }: Student): number => {
      const member = company.members.find(({ id }) => id === memberId)
      return member
        ? room.activities.filter((activity) => isFinished(room, member, activity)).length
        : activityFinishNum
    }
    // Sorted before paging, so the first page holds the top of the whole class. Equal counts keep
    // the order of the room.
    const ranked = room.students
      .filter(({ status }) => status === 2)
      .map((student): RankedClassmate => {
        return { member: personOf(student.member), activityFinishNum: doneBy(student) }
      })
      .sort((one, other) => other.activityFinishNum - one.activityFinishNum)
    return pageOf(ranked, request.query)
  })
}
