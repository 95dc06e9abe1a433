/*
 * Builds the classrooms in which learners and teachers meet and keeps their state in memory. Each
 * pair of accounts gets its own set of rooms on first use, filled with invented colleagues, and
 * the learner is added to the classes marked isOurs when they come in. Every lookup by member
 * passes through building, which does both. Sessions are made only when somebody first reads them.
 * The rooms are handed out as live objects, so a caller's change to a student or an entry is the
 * stored state.
 */
import type { SignSession } from '@/api/class/attendance'
import {
  attendanceStates,
  isThere,
  leaveStates,
  type Attendance,
  type LeaveState,
} from '@/api/class/attendanceStates'
import type { ClassGroup } from '@/api/class/people'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { refuse } from '../../refusal.ts'
import { dayStart, hour, minute } from '../../time.ts'
import { createTitles } from '../../titles.ts'
import type { DeedBook } from '../record/deeds.ts'
import { isLearner, isOldHand } from '../record/past.ts'
import { createClasses, type DemoClass } from './classes.ts'
import { activitiesOf, type DemoActivity, type DemoStage } from './timetable.ts'

/** Somebody who has asked to come to a class. */
export type Student = {
  /** Of the entry. */
  id: string
  /**
   * The key that ties a student to the entries of a session; id above is only the enrolment's.
   */
  memberId: string
  /** 1 waits, 2 accepted, 3 refused. */
  status: 1 | 2 | 3
  auditReason?: string
  registerReason?: string
  companyName: string
  organizationName: string
  sourceType: number
  /**
   * Points to a group of the same room. Undefined means that the student stands alone.
   */
  groupId?: string
  /** 2: has arrived. */
  isReport: 1 | 2
  reportTime?: number
  /** How much they have done. */
  activityFinishNum: number
  member: {
    fullName: string
    name: string
    sex: 0 | 1
    phoneNumber: string
    organization: { id: string; name: string }
    jobName: string
  }
  /** By which their department has put them forward. */
  nominationId?: string
}

/** A colleague whom nobody signs in as. */
export type Stranger = { id: string; member: Student['member'] }

/** What those who learn together see of each other. */
export const personOf = ({
  fullName,
  organization,
}: Student['member']): { fullName: string; organization: { name: string } } => ({
  fullName,
  organization: { name: organization.name },
})

/** How somebody stands in a session. */
export type SignEntry = {
  /**
   * Session id and member id joined, so it is unique across sessions and can identify a leave
   * request by itself.
   */
  id: string
  memberId: string
  /**
   * Missing as long as nobody has signed in or been marked, also when leave has been asked for;
   * standingIn decides what that means.
   */
  status?: Attendance
  signTime?: number
  /**
   * Kept apart from status: a waiting or refused request doesn't change the standing, a granted
   * one also sets it to onLeave.
   */
  leaveStatus?: LeaveState
  leaveReason?: string
  leaveTime?: number
  refuseReason?: string
}

export type Session = Omit<SignSession, 'classSignDetail' | 'classInfo'> & {
  classId: string
  name: string
  place: string
  /** The only stamp that counts. */
  timeStamp: string
  /**
   * Keyed by member id, so there is at most one entry for each person.
   */
  entries: Map<string, SignEntry>
}

/** All that happens in one class. */
export type Classroom = {
  info: DemoClass
  students: Student[]
  /**
   * A group never stores its size; it is counted from the students when the list is read.
   */
  groups: (ClassGroup & { studentNum?: never })[]
  sessions: Session[]
  activities: DemoActivity[]
  stages: DemoStage[]
  readNotices: Set<string>
}

export type Classrooms = DeedBook<DemoClass> & {
  /** The class as that member and their teacher have it. */
  open: (member: DemoMember, classId: string) => Classroom
  all: (member: DemoMember) => Classroom[]
  /** Where a session, or a request for leave, belongs. */
  find: (member: DemoMember, isThere: (room: Classroom) => boolean) => Classroom
  strangers: readonly Stranger[]
  join: (room: Classroom, member: DemoMember, enrolment: Partial<Student>) => Student
  /** Whoever is put forward is in the class, also if they have asked themselves before. */
  nominate: (room: Classroom, stranger: Stranger, nominationId: string) => void
  studentOf: (room: Classroom, member: DemoMember) => Student | undefined
  /** When they first came to a lesson, or to one of that day. */
  attendedAt: (room: Classroom, member: DemoMember, day?: number) => number | undefined
}

const closed = 7

/**
 * One character for each surname, picked by index. With 45 surnames and 14 given names, stepped by
 * 7 and 5, a pair would repeat only after 630 people, so the 520 strangers all have different full
 * names.
 */
const families = '赵钱孙李周吴郑王冯陈褚卫蒋沈韩杨朱秦尤许何吕施张孔曹严华金魏陶姜谢邹喻柏窦章苏潘葛范彭郎鲁'
const givenNames = [
  '子墨',
  '雨桐',
  '浩然',
  '诗涵',
  '宇轩',
  '欣怡',
  '俊杰',
  '梦瑶',
  '一诺',
  '思远',
  '静',
  '伟',
  '芳',
  '磊',
]
const jobs = ['门店组长', '副店长', '客服组长', '仓库主管', '收银主管']

/**
 * `learner+anna` and `teacher+anna` meet in classes of their own, and so do `learner` and `teacher`: each pair works
 * undisturbed. The others in the room are strangers.
 */
export function createClassrooms({ of, company }: Demo): Classrooms {
  const classes = of(createClasses)
  const titles = of(createTitles)
  // From the key of a pair to its rooms by class id. Two pairs never share a room, though they
  // share the class records and the strangers' data.
  const buildings = new Map<string, Map<string, Classroom>>()
  // 'learner+anna' and 'teacher+anna' both give 'anna', and names without a plus share one key. A
  // name that begins with a digit is its own key.
  const keyOf = ({ name }: DemoMember): string => (/^\d/.test(name) ? name : (name.split('+')[1] ?? ''))

  /** As many as the largest class has room for. */
  const strangers = Array.from({ length: 520 }, (_, index): Stranger => {
    const organization = company.departments[index % company.departments.length]!
    return {
      id: `stranger-${index}`,
      member: {
        fullName: families[(index * 7) % families.length]! + givenNames[(index * 5) % givenNames.length]!,
        name: `u${String(index).padStart(5, '0')}`,
        sex: index % 2 ? 1 : 0,
        phoneNumber: `1380001${String(index).padStart(4, '0')}`,
        organization,
        jobName: jobs[index % jobs.length]!,
      },
    }
  })

  // Everything follows from the index, so the same stranger looks the same in each pair's rooms.
  // Number 10 in a class of ours is in group 2 and arrived 50 minutes before the start; numbers 0,
  // 9 and 18 haven't arrived.
  function studentFrom(info: DemoClass, { id: memberId, member }: Stranger, index: number): Student {
    // In a reviewed class numbers 0 to 2 wait and number 3 is refused; all others are accepted, as
    // is everybody elsewhere.
    const isWaiting = info.isReviewed && index < 3
    return {
      id: `${info.id}-student-${index}`,
      memberId,
      status: isWaiting ? 1 : info.isReviewed && index === 3 ? 3 : 2,
      registerReason: info.isRegisterReason
        ? index % 3
          ? '门店还没有持证的急救员。'
          : '去年的证书快到期了。'
        : '',
      companyName: company.organization.name,
      organizationName: member.organization.name,
      sourceType: index % 2,
      // Some stand alone.
      groupId: info.isOurs && index % 6 ? `${info.id}-group-${index % 4}` : undefined,
      isReport: index % 9 ? 2 : 1,
      reportTime: index % 9 ? info.startTime - hour + index * minute : undefined,
      activityFinishNum: Math.max(0, 14 - Math.floor(index / 3)),
      member,
    }
  }

  function furnish(info: DemoClass): Classroom {
    const { activities, stages } = activitiesOf(info, titles)
    const others = strangers.slice(0, info.studentNum)
    // Holds the sessions once they are made. Undefined means not yet read, which is different from
    // an empty list.
    let sessions: Session[] | undefined
    const room: Classroom = {
      info,
      students: others.map((stranger, index) => studentFrom(info, stranger, index)),
      groups: info.isOurs
        ? ['晨光组', '破浪组', '青松组', '远山组'].map((name, index) => ({
            id: `${info.id}-group-${index}`,
            name,
          }))
        : [],
      // A year of attendance. Most colleagues never look at it, and a test has one of its own.
      get sessions() {
        // The times around now are fixed at this first read and don't move on later ones.
        return (sessions ??= info.isOurs ? sessionsOf(info, activities, others) : [])
      },
      // Adding or deleting a session assigns a new list. With the getter alone that assignment
      // would throw.
      set sessions(changed) {
        sessions = changed
      },
      activities,
      stages,
      readNotices: new Set(),
    }
    // Needs the finished room, because nominate searches and extends its students.
    for (const [place, nominationId] of info.nominated ?? []) nominate(room, strangers[place]!, nominationId)
    return room
  }

  const nominate: Classrooms['nominate'] = (room, stranger, nominationId) => {
    const known = room.students.find(({ memberId }) => memberId === stranger.id)
    // The stranger must be the very object from the strangers list, since its place there decides
    // the generated details.
    const student = known ?? studentFrom(room.info, stranger, strangers.indexOf(stranger))
    // Being put forward also accepts somebody who was waiting or had been refused.
    Object.assign(student, { status: 2, nominationId } satisfies Partial<Student>)
    if (!known) room.students.push(student)
  }

  const join: Classrooms['join'] = (room, member, enrolment) => {
    const student: Student = {
      id: `${room.info.id}-${member.id}`,
      memberId: member.id,
      status: 2,
      companyName: company.organization.name,
      organizationName: member.organization.name,
      sourceType: 1,
      isReport: 1,
      activityFinishNum: 9,
      member: {
        fullName: member.fullName,
        name: member.name,
        sex: 1,
        phoneNumber: member.phone,
        organization: member.organization,
        jobName: jobs[0]!,
      },
      ...enrolment,
    }
    // Joining again replaces the old enrolment, so its group and arrival time are gone unless
    // passed in. The newcomer stands first in the list.
    room.students = [student, ...room.students.filter(({ memberId }) => memberId !== member.id)]
    return student
  }
  const studentOf: Classrooms['studentOf'] = (room, member) =>
    room.students.find(({ memberId }) => memberId === member.id)

  function building(member: DemoMember): Map<string, Classroom> {
    const key = keyOf(member)
    const rooms = buildings.get(key) ?? new Map(classes.map((info) => [info.id, furnish(info)]))
    buildings.set(key, rooms)
    // Runs on every call, not just the first: the teacher may have opened the rooms before the
    // learner came. The check for an existing student keeps it from enrolling anybody twice.
    for (const room of rooms.values()) {
      if (!isLearner(member) || !room.info.isOurs || studentOf(room, member)) continue
      join(room, member, {})
      // Only on first joining, so it can't overwrite what a teacher marks afterwards.
      if (isOldHand(member)) attendAll(room, member)
    }
    return rooms
  }

  function attendAll(room: Classroom, member: DemoMember): void {
    for (const { id, startTime, endTime, entries } of room.sessions) {
      // Only sessions that are over are filled in; the running one is left for the learner to sign
      // in to.
      if (endTime > Date.now()) continue
      const signTime = startTime + 2 * minute
      entries.set(member.id, {
        id: `${id}-${member.id}`,
        memberId: member.id,
        status: attendanceStates.present,
        signTime,
      })
    }
  }

  const open: Classrooms['open'] = (member, classId) => building(member).get(classId) ?? refuse(900005, 404)
  // Takes the first matching entry in session order, which is by start time when the list is
  // built. day must be the start of a day, as it is compared exactly.
  const attendedAt: Classrooms['attendedAt'] = ({ sessions }, member, day) =>
    sessions
      .filter(({ startTime }) => day === undefined || dayStart(startTime) === day)
      .flatMap(({ entries }) => entries.get(member.id) ?? [])
      .find(isThere)?.signTime

  return {
    open,
    attendedAt,
    all: (member) => [...building(member).values()],
    find: (member, isThere) => [...building(member).values()].find(isThere) ?? refuse(900005, 404),
    strangers,
    join,
    nominate,
    studentOf,
    // Gives 0 for somebody who isn't accepted, 1 for a class under way or closed without
    // attendance, and 2 for a closed one they came to at least once.
    deedOf: (member, info) => {
      const room = open(member, info.id)
      if (studentOf(room, member)?.status !== 2) return { finishStatus: 0 }
      const isClosed = info.status === closed
      const isFinished = isClosed && !!attendedAt(room, member)
      return {
        finishStatus: isFinished ? 2 : 1,
        begunAt: info.startTime,
        lastAt: isClosed ? info.endTime : Date.now(),
        finishedAt: isFinished ? info.endTime : undefined,
      }
    },
    finish: (member, info) => {
      const room = open(member, info.id)
      // An enrolment that still waits or was refused is replaced by an accepted one, as deedOf
      // would otherwise go on answering 0.
      if (studentOf(room, member)?.status !== 2) join(room, member, {})
      attendAll(room, member)
    },
  }
}

/** Morning and afternoon of each day with lessons; today one is always open, and the next is near. */
function sessionsOf(info: DemoClass, activities: DemoActivity[], students: Stranger[]): Session[] {
  const now = Date.now()
  // Drops everything up to the house number, so the place of class-lead becomes '3 楼培训中心'. A place
  // without that mark stays whole.
  const place = info.trainPlace?.replace(/^.*号 /, '') ?? ''
  // The open session of class-lead gets the id 'sign-lead-now'; signing in refuses ids that don't
  // begin with 'sign-'. The stamp stays empty until the teacher draws a code.
  const session = (id: string, name: string, startTime: number, endTime: number): Session => ({
    id: `sign-${info.id.replace('class-', '')}-${id}`,
    classId: info.id,
    name,
    place,
    startTime,
    endTime,
    timeStamp: '',
    entries: new Map(),
  })
  const today = dayStart(now)
  // Several lessons on one day collapse into one start of day. Today is left out, since a running
  // class gets its sessions around the present moment instead.
  const lessonDays = [
    ...new Set(
      activities.filter(({ businessType }) => businessType === 0).map(({ startTime }) => dayStart(startTime)),
    ),
  ].filter((start) => start !== today)
  // Each lesson day has one session from 08:30 to 09:10. A class with status 5 adds one from ten
  // minutes ago to 50 minutes ahead, and another that opens five minutes after that.
  const sessions = [
    ...lessonDays.map((start, index) =>
      session(`day-${index}`, '上午签到', start + 8.5 * hour, start + 9 * hour + 10 * minute),
    ),
    ...(info.status === 5
      ? [
          session('now', '今日签到', now - 10 * minute, now + 50 * minute),
          session('next', '课后签到', now + 55 * minute, now + 2 * hour),
        ]
      : []),
  ].sort((one, other) => one.startTime - other.startTime)
  const { present, late, absent, onLeave } = attendanceStates
  // Repeats every nine students: number 3 is late, 6 absent and 8 on leave, then again 12, 15 and
  // 17.
  const usual = [present, present, present, late, present, present, absent, present, onLeave]
  for (const past of sessions.filter(({ endTime }) => endTime < now)) {
    for (const [index, { id: memberId }] of students.entries()) {
      const status = usual[index % usual.length]!
      // People come one minute apart, so number 10 of a session from 08:30 signs in at 08:40.
      const signTime = isThere({ status }) ? past.startTime + index * minute : undefined
      past.entries.set(memberId, { id: `${past.id}-${memberId}`, memberId, status, signTime })
    }
  }
  const asked = sessions.find(({ id }) => id.endsWith('-next'))
  // Students 4 and 5 ask for leave from the coming session, which gives the teacher something to
  // decide. Without such a session the loop has nothing to run over.
  for (const { id: memberId } of asked ? students.slice(4, 6) : []) {
    asked!.entries.set(memberId, {
      id: `${asked!.id}-${memberId}`,
      memberId,
      leaveStatus: leaveStates.waiting,
      leaveReason: '下午要去新店交接，改期补课可以吗？',
      leaveTime: now - 2 * hour,
    })
  }
  return sessions
}

/** Who hasn't signed in is absent once the session is over. */
export function standingIn({ entries, endTime }: Session, memberId: string): Attendance | undefined {
  // An entered status always wins. An entry that holds just a leave request has none, so once the
  // session has ended it counts as absent too; before that the answer is undefined.
  return entries.get(memberId)?.status ?? (endTime < Date.now() ? attendanceStates.absent : undefined)
}
