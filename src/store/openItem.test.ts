/*
 * Checks when openItem opens the course page on the screen anew and when it runs the course's
 * entry check instead. The faked route and props stand for course 7 of type 6 and source 12, with
 * which each row's link is compared.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { openPath } from '@/commons/navigation/screens'
import { useStudyStore } from './course/study'
import { openItem } from './openItem'
import { useDemoBackend } from '../../tests/demoBackend'

const page = vi.hoisted(() => ({ name: 'course-detail-index', fullPath: '/study/course/detail/7/6' }))
vi.mock('@/commons/navigation/history', async (original) => ({
  ...(await original<object>()),
  currentRoute: () => page,
}))
vi.mock('@/commons/navigation/screens', async (original) => ({
  ...(await original<object>()),
  openPath: vi.fn(() => Promise.resolve()),
  // The number 12 still matches the row's '12', because both sides are turned into strings first.
  screenProps: () => ({ id: '7', type: '6', sourceId: 12 }),
}))

const { signInColleague } = useDemoBackend()
beforeEach(() => vi.clearAllMocks())

it.each([
  { named: {}, staysAsItIs: true },
  { named: { type: '6' }, staysAsItIs: true },
  { named: { type: '6', sourceId: '12' }, staysAsItIs: true },
  { named: { type: '6', sourceId: '13' }, staysAsItIs: false },
  { named: { type: '5' }, staysAsItIs: false },
])(
  'the course that somebody studies for path 12 stays as it is for a link with $named: $staysAsItIs',
  async (row) => {
    // Without a session, openItem would go to openScreen before it compares the link with the
    // page.
    signInColleague()
    const enter = vi.spyOn(useStudyStore(), 'validateCourseInfo').mockResolvedValue(true)
    await openItem({ kind: 'course', id: '7', ...row.named })
    expect([vi.mocked(openPath).mock.calls.length, enter.mock.calls.length]).toEqual(
      row.staysAsItIs ? [1, 0] : [0, 1],
    )
  },
)
