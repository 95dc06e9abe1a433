/*
 * Registers the addresses through which a member looks at a class, asks to join it and finds its
 * teachers, notices, files, photos and classmates. Most handlers take the same path:
 * `sessions.memberOf` tells who asks, `rooms.open` gives that member's view of the class as a
 * `Classroom`, and a small helper shapes the answer. Enrolment and read notices are the two things
 * changed here, both through the room, so later requests see them. The class list comes from
 * `createClasses`, people and groups from `createClassrooms`. Tasks, attendance, desk, nominations
 * and votes register their own addresses on the same `app` and `demo`.
 */
import type { ClassEntry, ClassInfo, ClassTeacher, Enrolment } from '@/api/class/classInfo'
import type { FileAccess } from '@/api/class/files'
import type { ClassNotice } from '@/api/class/notices'
import { classPaths } from '@/api/class/paths'
import type { Classmate } from '@/api/class/people'
import type { Summary } from '@/api/summaries'
import type { DemoMember } from '../../company.ts'
import { pathOf } from '../../files.ts'
import type { Area } from '../../index.ts'
import { itemsOf, oneOf, only, someOf, type ById, type ByIds, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { day, hour } from '../../time.ts'
import { area as attendance } from './attendance.ts'
import { createClasses, infoOf } from './classes.ts'
import { createClassrooms, personOf, type Classroom, type Student } from './classrooms.ts'
import { area as desk } from './desk.ts'
import { area as nominations } from './nominations.ts'
import { at, path } from './routes.ts'
import { area as tasks } from './tasks.ts'
import { area as votes } from './votes.ts'

type OfClass = { Querystring: { classId: string } }

/** Classes, from both sides of the desk. */
export const area: Area = (app, demo) => {
  const { company, files, of, sessions } = demo
  const classes = of(createClasses)
  const rooms = of(createClassrooms)
  for (const part of [tasks, attendance, desk, nominations, votes]) part(app, demo)

  app.get<ByIds>('/api/v1/training/student/class-info/front/find-by-ids', (request): Summary[] =>
    someOf(classes, request.query.ids).map((info) =>
      only(info, 'id', 'className', 'coverPath', 'joinNumber'),
    ),
  )
  // `serverTime` is read anew for this answer, so it comes after the spread and wins over a field
  // of that name in the class data.
  app.get<ById>(at(classPaths.basic), (request): ClassInfo => ({
    ...infoOf(oneOf(classes, request.params.id)),
    serverTime: Date.now(),
  }))

  /* The way in */

  const enrolmentOf = (room: Classroom, member: DemoMember): { classStudent?: Enrolment } => {
    // Someone without a student record yields an empty object, so `classStudent` is absent from
    // the answer rather than sent with empty fields.
    const student = rooms.studentOf(room, member)
    return student ? { classStudent: { status: student.status, auditReason: student.auditReason } } : {}
  }
  // The start of enrolment and the current time go out together, so the reader can tell from one
  // answer whether enrolment has begun without relying on its own clock.
  const entryOf = (room: Classroom, member: DemoMember): ClassEntry => ({
    ...enrolmentOf(room, member),
    registerStartTime: room.info.registerTime,
    currentTime: Date.now(),
  })
  // Both ways of signing up end here, and the order of the checks decides the answer: a passed
  // deadline refuses, a full class answers 4, an existing request answers its own status, and what
  // remains is joined. Nothing is written before the last step.
  function enrol(room: Classroom, member: DemoMember, registerReason: string): { status: number } {
    // A class without a limit or a deadline gets `Infinity`, so the two comparisons below need no
    // special case: no count reaches it and no time passes it.
    const { places = Infinity, isReviewed, registerEndTime = Infinity } = room.info
    if (Date.now() > registerEndTime) refuse(900005)
    // Status 2 alone takes up a place; requests still waiting do not. With 30 places, 29 accepted
    // and 5 waiting, the next person still gets through, while 30 accepted gives 4.
    const accepted = room.students.filter(({ status }) => status === 2)
    if (accepted.length >= places) return { status: 4 }
    const known = rooms.studentOf(room, member)
    // A second request changes nothing and reports the standing one. Status 3 is the exception:
    // that person may ask again and goes on to `rooms.join`.
    if (known && known.status !== 3) return { status: known.status }
    // A reviewed class starts a student at status 1, any other at 2, which counts as accepted in
    // `membersOf` and takes up a place at once.
    return { status: rooms.join(room, member, { registerReason, status: isReviewed ? 1 : 2 }).status }
  }

  // Two addresses share one answer: the member's enrolment alone, without the times that `entryOf`
  // adds.
  for (const check of [classPaths.studentPlusCheck, classPaths.getSignUpInfo]) {
    app.get<ById>(at(check), (request) => {
      const member = sessions.memberOf(request)
      return enrolmentOf(rooms.open(member, request.params.id), member)
    })
  }
  app.get<ById>(at(classPaths.frontCheck), (request) => {
    const member = sessions.memberOf(request)
    return entryOf(rooms.open(member, request.params.id), member)
  })
  /** "enrolled": the visitor is a member; "later": enrolment opens tomorrow; a class that is none is open. */
  app.get<ById>(at(classPaths.classInfoOutside), (request): ClassEntry => {
    const member = sessions.memberOf(request)
    const { id } = request.params
    // An id from the class list gets the real state of its room; the fixed answers below are for
    // ids outside that list.
    if (classes.some((info) => info.id === id)) return entryOf(rooms.open(member, id), member)
    // Spreading `false` adds nothing, so `classStudent` appears for 'enrolled' alone. For 'later'
    // the start lies one day ahead; for other ids it lies one day back, which makes enrolment
    // open.
    return {
      ...(id === 'enrolled' && { classStudent: { status: 2 } }),
      registerStartTime: Date.now() + (id === 'later' ? day : -day),
      currentTime: Date.now(),
    }
  })
  app.post<{ Body: { classId: string; registerReason: string } }>(
    path(classPaths.classStudent),
    (request) => {
      const member = sessions.memberOf(request)
      return enrol(rooms.open(member, request.body.classId), member, request.body.registerReason)
    },
  )
  // The same rules as for the address above; here the class id stands in the path and the reason
  // is called `reason` in the body.
  app.post<ById & { Body: { reason: string } }>(at(classPaths.classStudentOutside), (request) => {
    const member = sessions.memberOf(request)
    return enrol(rooms.open(member, request.params.id), member, request.body.reason)
  })

  /* Who teaches: `teacher` heads the class, `manager` gives lessons */

  const colleagueOf = (member: DemoMember, role: string): DemoMember =>
    company.findMember(member.name.replace(/^[a-z]+/, role)) ?? company.findMember(role)!
  // `colleagueOf` swaps the leading lower-case letters of the asker's name for the role, so a name
  // like 'abc2' looks for 'teacher2'. If nobody has that name it takes the member called plainly
  // 'teacher' or 'manager', and those two must therefore exist in the company.
  app.get<ById>(at(classPaths.isBanzhuren), (request) => [
    colleagueOf(sessions.memberOf(request), 'teacher').id,
  ])
  app.get<ById>(at(classPaths.teachList), (request) => [
    colleagueOf(sessions.memberOf(request), 'manager').id,
  ])
  app.get<OfClass & Paged>(path(classPaths.classTeacher), (request) => {
    const teachers = ['teacher', 'manager'].map((role): ClassTeacher => {
      const { id, fullName, phone } = colleagueOf(sessions.memberOf(request), role)
      // An empty phone number falls back to a fixed one for the teacher and to an empty text for
      // the manager, so `phoneNumber` is a string in both cases.
      return { id, member: { fullName, phoneNumber: phone || (role === 'teacher' ? '13800000066' : '') } }
    })
    return itemsOf(teachers, request.query)
  })

  /* Notices */

  const beginning = Date.now()

  // The list is built afresh at each call, yet its ids depend on the class id alone. That keeps
  // them equal between calls, which `readNotices` needs to recognise a notice. Two of the times
  // count back from `beginning`, fixed when the area is set up, so they do not move from request
  // to request.
  const noticesOf = ({ info }: Classroom): ClassNotice[] =>
    info.isOurs
      ? [
          {
            id: `${info.id}-notice-parking`,
            title: '周四换教室',
            content: '<p>周四下午的课改在 3 楼 <strong>305 教室</strong>，时间不变。</p>',
            memberName: '周启明',
            createTime: beginning - 5 * hour,
          },
          {
            id: `${info.id}-notice-photo`,
            title: '明早八点五十在门口合影',
            memberName: '周启明',
            createTime: beginning - 20 * hour,
          },
          {
            id: `${info.id}-notice-start`,
            title: '开班须知',
            content: '<p>请提前十分钟到教室签到，带上笔记本。午餐由培训中心提供，有忌口请告诉班主任。</p>',
            memberName: '周启明',
            createTime: info.startTime - day,
          },
        ]
      : []
  app.get<OfClass & Paged>(path(classPaths.classNotice), (request) =>
    itemsOf(noticesOf(rooms.open(sessions.memberOf(request), request.query.classId)), request.query),
  )
  app.get<OfClass>(path(classPaths.activityNoticeHint), (request) => {
    const room = rooms.open(sessions.memberOf(request), request.query.classId)
    // True as long as one notice is not in `readNotices`. A class without notices gives false,
    // because `some` finds nothing in an empty list.
    return { 8: noticesOf(room).some(({ id }) => !room.readNotices.has(id)) }
  })
  app.post<{ Body: { classId: string; noticeIds: string } }>(path(classPaths.batchNotice), (request) => {
    const room = rooms.open(sessions.memberOf(request), request.body.classId)
    // `noticeIds` is an array written as JSON text, not a list with commas. `readNotices` is a
    // set, so marking a notice twice does no harm.
    for (const id of JSON.parse(request.body.noticeIds) as string[]) room.readNotices.add(id)
    return {}
  })

  /* Files and photos */

  const groups = files.add({
    id: 'file-groups',
    name: '小组名单.xlsx',
    type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    bytes: Buffer.from(''),
    viewer: '{origin}/app/pages/group-table',
    isOfClass: true,
  })
  // `attachmentId` is the id that `trainfileUrl` looks up in `files`; `attachId` names the entry
  // within this list. The last entry takes its id and name from the file added above, so the two
  // stay in step.
  const classFiles = [
    {
      attachmentId: 'file-guide',
      attachId: 'class-1',
      name: 'safety-guide.pdf',
      attachName: '学员手册',
      attachType: 1,
    },
    {
      attachmentId: 'file-map',
      attachId: 'class-2',
      name: '教室路线.jpg',
      attachName: '教室路线',
      attachType: 2,
    },
    {
      attachmentId: 'file-low-definition',
      attachId: 'class-3',
      name: 'briefing.mp4',
      attachName: '班前会示范',
      attachType: 6,
    },
    {
      attachmentId: 'file-templates',
      attachId: 'class-4',
      name: '排班模板.zip',
      attachName: '',
      attachType: 10,
    },
    {
      attachmentId: groups.id,
      attachId: 'class-5',
      name: groups.name,
      attachName: '小组名单',
      attachType: 1,
    },
  ]
  app.get<ById>(at(classPaths.classFiles), (request) =>
    rooms.open(sessions.memberOf(request), request.params.id).info.isOurs ? classFiles : [],
  )
  // Takes what follows the last dot of the stored file name: '小组名单.xlsx' gives 'xlsx'. An unknown
  // id, or a name without such an ending, gives an empty text instead of failing.
  const extentionOf = (id: string): string => /\.(\w+)$/.exec(files.find(id)?.name ?? '')?.[1] ?? ''
  app.get<ByIds>(path(classPaths.filesType), (request) =>
    request.query.ids.split(',').map((id) => ({ id, extention: extentionOf(id) })),
  )
  app.get<{ Querystring: { attachmentId: string; translateId?: string } }>(
    path(classPaths.trainfileUrl),
    (request): Partial<FileAccess> => {
      sessions.memberOf(request)
      // `refuse` does not return, so from here on `file` is known to exist.
      const file = files.find(request.query.attachmentId) ?? refuse(900005, 404)
      const size = file.bytes.length
      // With a `translateId` the same path goes out as `thumbPath`, and no `extention` is sent.
      if (request.query.translateId) return { thumbPath: pathOf(file), size }
      return { extention: extentionOf(file.id), path: pathOf(file), size }
    },
  )
  app.get<OfClass>(path(classPaths.classPhotos), (request) => {
    const { info } = rooms.open(sessions.memberOf(request), request.query.classId)
    const covers = ['first-week', 'fire-safety', 'customer-talk', 'daily-lessons']
    // Four covers and one stored photo make five pictures, which the fourteen photos below use in
    // turn. 'file-map' has to be among the files, as its absence is not handled.
    const pictures = [...covers.map((name) => `app/covers/${name}.svg`), pathOf(files.find('file-map')!)]
    // Photo 7, for example, shows `pictures[2]`, is named '第 2 天 3' (five to a day, both counts
    // from 1) and dates from seven hours after the class began.
    return info.isOurs
      ? Array.from({ length: 14 }, (_, index) => ({
          attachmentId: `photo-${index}`,
          path: pictures[index % pictures.length],
          name: `第 ${Math.floor(index / 5) + 1} 天 ${(index % 5) + 1}`,
          createTime: info.startTime + index * hour,
        }))
      : []
  })

  /* Those who learn together */

  const mateOf = ({ groupId, organizationName, member }: Student): Classmate => ({
    groupId,
    organizationName,
    member: personOf(member),
  })
  // Accepted students only, so people who wait for an answer appear in neither of the two lists of
  // classmates below.
  const membersOf = (member: DemoMember, classId: string): Student[] =>
    rooms.open(member, classId).students.filter(({ status }) => status === 2)
  app.get<OfClass>(path(classPaths.classBookGroup), (request) => {
    const { groups } = rooms.open(sessions.memberOf(request), request.query.classId)
    return groups
  })
  app.get<{ Querystring: { classId: string; groupId: string } } & Paged>(
    path(classPaths.classBook),
    (request) => {
      const { classId, groupId } = request.query
      const members = membersOf(sessions.memberOf(request), classId)
      return itemsOf(members.filter((student) => student.groupId === groupId).map(mateOf), request.query)
    },
  )
  app.get<OfClass & Paged>(path(classPaths.classBookUngroup), (request) => {
    const members = membersOf(sessions.memberOf(request), request.query.classId)
    // The counterpart of the list by group: an accepted student without a `groupId` is found here.
    return itemsOf(members.filter(({ groupId }) => !groupId).map(mateOf), request.query)
  })
}
