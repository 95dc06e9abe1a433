import type { JobProgress, Position, StudyConfig } from '@/api/centre/positions'
import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { only, someOf } from '../../../lists.ts'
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
  /** What there is of these courses and paths. */
  named: (ids: string[]) => { id: string; name: string }[]
  /** Nothing of what the member hasn't begun. */
  progressOf: (member: DemoMember, ids: string[]) => JobProgress[]
}

export function createPositions({ of }: Demo): Positions {
  const { courses } = of(createCourses)
  const paths = of(createPaths)
  return {
    find: (id) => positions.find((position) => position.id === id),
    ofMember: ({ initSetting }) => (initSetting ? positions[0] : undefined),
    named: (ids) =>
      someOf<{ id: string; name: string }>([...courses, ...paths], ids.join()).map((one) =>
        only(one, 'id', 'name'),
      ),
    progressOf: (member, ids) =>
      ids.flatMap((courseId) => {
        const { finishStatus } = of(createDeeds).of(member, courseId)
        if (!finishStatus) return []
        const { subjectType, url: subjectUrl } = paths.find(({ id }) => id === courseId) ?? {}
        return { courseId, finishStatus, subjectType, subjectUrl }
      }),
  }
}
