import { expect, it, vi } from 'vitest'
import type { ClassTask, TaskProgress } from '@/api/class/tasks'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { useDemoBackend } from '../../../tests/demoBackend'
import { openFromStage } from './openFromTimetable'

vi.mock('@/commons/navigation/screens', () => ({ openScreen: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(true)) }))

const { signInColleague } = useDemoBackend()

const [running, closed] = [5, 7] as const
const handedIn: TaskProgress = { finishStatus: 0, status: 1 }
const homework = { businessType: 5, businessName: '自查记录', businessId: 'task-inspection' }
const evaluation = {
  businessType: 3,
  name: '小评估',
  businessId: 'survey-first-week',
  ascriptionActivityName: '布置任务',
}

it.each<[string, 5 | 7, object, TaskProgress | undefined, string]>([
  ['homework that waits for its mark', closed, homework, handedIn, 'workDetails, as it is'],
  ['homework that was never begun', closed, homework, undefined, '班级已结项，不允许参与活动！'],
  ['homework that is over', running, homework, undefined, '作业提交时间已结束！'],
  ['homework that was handed in before it was over', running, homework, handedIn, 'workDetails, as it is'],
  [
    'homework that waits for its mark and has time left',
    running,
    { ...homework, endTime: Infinity },
    handedIn,
    'workDetails',
  ],
  ['a part that is finished', closed, evaluation, { finishStatus: 1 }, 'activity-research'],
  ['a part that isn’t', closed, evaluation, undefined, '班级已结项，不允许参与活动！'],
])('%s, in a class of status %i', async (_name, status, task, progress, opens) => {
  signInColleague()
  vi.clearAllMocks()
  const activity = {
    id: 'activity',
    activityId: 'activity',
    required: true,
    startTime: 1,
    endTime: 2,
    classStudentActivityProgress: progress,
    ...task,
  } as ClassTask
  const classInfo = { id: 'class-autumn', startTime: 1, status }
  await openFromStage({ task: activity, activity: activity as never, classInfo })
  const [screen, , options] = vi.mocked(openScreen).mock.calls[0] ?? []
  const opened = screen && screen + (options?.query?.edit === 'false' ? ', as it is' : '')
  expect(opened ?? vi.mocked(showMessageBox).mock.calls[0]?.[0].message).toBe(opens)
})
