import type { FinishStatus } from '@/api/course'
import type { JobProgress, Position, StudyConfig } from '@/api/centre/positions'
import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { createCourses } from '../../course/courses.ts'
import { createPaths } from '../../path/paths.ts'
import { createDeeds } from '../../record/deeds.ts'

type DemoPosition = Position & { id: string }

const asks = (businessId: string, isRequired = 1): StudyConfig => ({
  businessId,
  businessType: businessId.startsWith('subject-') ? 2 : 1,
  isRequired,
})

const positions: DemoPosition[] = [
  {
    id: 'position-adviser',
    name: '门店顾问',
    desc: '能听懂顾客没有说出口的需要，用三句话说清方案的差别；熟悉本季全部商品，遇到投诉先处理情绪、再处理问题。\n每月参加一次门店安全自查，会使用灭火器，能带新同事熟悉第一周的工作。',
    instructionId: 'file-guide',
    studyConfigs: [
      asks('first-week'),
      asks('fire-safety'),
      asks('customer-talk'),
      asks('subject-newcomer'),
      asks('subject-standard', 0),
      asks('course-of-last-year', 0),
    ],
    devPositions: [
      { id: 'position-manager', name: '门店店长' },
      { id: 'position-trainer', name: '内训师' },
      { id: 'position-new', name: '区域督导' },
    ],
  },
  {
    id: 'position-manager',
    name: '门店店长',
    desc: '带好八到十二人的团队，排班公平，业绩透明。',
    instructionId: 'file-guide',
    studyConfigs: [asks('subject-manager'), asks('check-handbook'), asks('subject-partner', 0)],
    devPositions: [],
  },
  {
    id: 'position-trainer',
    name: '内训师',
    desc: '把自己会的变成别人也会的。',
    studyConfigs: [asks('subject-service'), asks('customer-talk')],
    devPositions: [],
  },
  { id: 'position-new', name: '区域督导', studyConfigs: [], devPositions: [] },
]

export type Positions = {
  /** Who has just begun has none. */
  ofMember: (member: DemoMember) => DemoPosition | undefined
  find: (id: string) => DemoPosition | undefined
  progressOf: (member: DemoMember, ids: string[]) => (JobProgress & { id: string; name: string })[]
}

export function createPositions({ of }: Demo): Positions {
  const { courses } = of(createCourses)
  const paths = of(createPaths)
  return {
    find: (id) => positions.find((position) => position.id === id),
    ofMember: ({ initSetting }) => (initSetting ? positions[0] : undefined),
    progressOf: (member, ids) =>
      ids.flatMap((id) => {
        const answer = (name: string, finishStatus: FinishStatus, link: object = {}) => ({
          id,
          courseId: id,
          name,
          courseName: name,
          finishStatus,
          ...link,
        })
        const { finishStatus } = of(createDeeds).of(member, id)
        const course = courses.find((course) => course.id === id)
        if (course) return answer(course.name, finishStatus)
        const path = paths.find((path) => path.id === id)
        if (!path) return []
        const { name, subjectType, url: subjectUrl } = path
        return answer(name, finishStatus, { subjectType, subjectUrl })
      }),
  }
}
