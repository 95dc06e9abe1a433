import type { Lecture, LecturerCard } from '@/api/centre/lecturer'
import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { perMember } from '../../../perMember.ts'
import { day } from '../../../time.ts'
import { createClasses } from '../../class/classes.ts'

export type Lecturers = {
  cardOf: (member: DemoMember) => LecturerCard
  coming: () => Lecture[]
  past: () => Lecture[]
}

export function createLecturers({ of }: Demo): Lecturers {
  const classes = of(createClasses)
  const lecture = (id: string, classId: string, businessName: string, inDays: number): Lecture => {
    const { className, status = 1, organization } = classes.find(({ id }) => id === classId)!
    return {
      id,
      classActivity: { businessName, startTime: Date.now() + inDays * day },
      classInfo: {
        id: classId,
        className,
        status,
        organization,
        implementOrganization: { name: '培训中心' },
      },
      classRoomInfo: inDays > 2 ? { classroomAddress: '总部三楼 302 教室' } : null,
    }
  }
  const taught = (past: Lecture, cost: number, satisfaction: number): Lecture => ({
    ...past,
    classActivity: { ...past.classActivity, satisfaction },
    cost,
  })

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
    coming: () => [
      lecture('lecture-1', 'class-lead', '第一次一对一谈话', 1),
      lecture('lecture-2', 'class-first-aid', '心肺复苏实操', 6),
      lecture('lecture-3', 'class-lead', '把反馈说到点子上', 9),
    ],
    past: () => [
      taught(lecture('lecture-4', 'class-autumn', '团队目标怎么定', -70), 120_050, 9410),
      taught(lecture('lecture-5', 'class-autumn', '排班与公平', -64), 80_000, 8950),
      taught(lecture('lecture-6', 'class-autumn', '结业分享', -61), 0, 0),
    ],
  }
}
