import type { Lecture, LecturerCard } from '@/api/centre/lecturer'
import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { perMember } from '../../../perMember.ts'
import type { DemoClass } from '../../class/classes.ts'
import { createClassrooms } from '../../class/classrooms.ts'
import type { DemoActivity } from '../../class/timetable.ts'

export type Lecturers = {
  cardOf: (member: DemoMember) => LecturerCard
  /** What stands in the timetables of classes under their name, the next one first. */
  coming: (member: DemoMember) => Lecture[]
  /** The latest first. */
  past: (member: DemoMember) => Lecture[]
}

type Lesson = Lecture & { endTime: number }

const [fee, satisfactions] = [80_000, [9410, 8950, 9630]]

function lessonOf(
  info: DemoClass,
  { id, businessName, startTime, endTime, classroom }: DemoActivity,
): Lesson {
  const { id: classId, className, status, organization, implementOrganization } = info
  return {
    id,
    endTime,
    classActivity: { businessName, startTime },
    classInfo: { id: classId, className, status, organization, implementOrganization },
    classRoomInfo: { classroomAddress: classroom ?? info.trainPlace },
  }
}

export function createLecturers({ of }: Demo): Lecturers {
  function lessonsOf(member: DemoMember): Lesson[] {
    const isTheirs = ({ activityLectures = [] }: DemoActivity): boolean =>
      activityLectures.some(({ lecturerName }) => lecturerName === member.fullName)
    return of(createClassrooms)
      .all(member)
      .flatMap(({ info, activities }) => activities.filter(isTheirs).map((lesson) => lessonOf(info, lesson)))
      .sort((one, other) => one.endTime - other.endTime)
  }

  return {
    cardOf: perMember(({ id, fullName }) => ({
      id: `lecturer-${id}`,
      member: { fullName },
      lectureLevel: { name: '高级讲师' },
      content: '十二年门店经验，带过六届店长班。',
      contentRich: '<p>十二年门店经验，带过<strong>六届店长班</strong>。</p>',
      times: 365,
      score: 9240,
    })),
    coming: (member) => lessonsOf(member).filter(({ endTime }) => endTime > Date.now()),
    past: (member) =>
      lessonsOf(member)
        .filter(({ endTime }) => endTime <= Date.now())
        .map(({ classActivity, ...lesson }, at) => ({
          ...lesson,
          classActivity: { ...classActivity, satisfaction: satisfactions[at % satisfactions.length] },
          cost: fee,
        }))
        .reverse(),
  }
}
