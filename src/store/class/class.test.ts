import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { root } from '@/commons/root'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useClassStore, type ClassVisit } from './class'

vi.mock('@/commons/navigation/screens', () => ({ openScreen: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(true)) }))

const { signInColleague } = useDemoBackend()

it.each<{ visit: ClassVisit; opens: unknown }>([
  { visit: { id: 'class-lead' }, opens: ['classDetails', { id: 'class-lead' }] },
  { visit: { id: 'class-first-aid' }, opens: ['signup', { id: 'class-first-aid' }] },
  { visit: { id: 'class-first-aid', isTeacher: true }, opens: ['classDetails', { id: 'class-first-aid' }] },
  { visit: { id: 'class-spring' }, opens: '当前培训班报名尚未开始!' },
])('$visit opens $opens', async ({ visit, opens }) => {
  vi.clearAllMocks()
  root.global.currentUser = signInColleague()
  await useClassStore().before_goto_class(visit)
  expect(vi.mocked(openScreen).mock.calls[0] ?? vi.mocked(showMessageBox).mock.calls[0]?.[0].message).toEqual(
    opens,
  )
  expect(useClassStore().refusesTeacher(visit.id)).toBe(!!visit.isTeacher)

  // The page begins anew, and then a colleague takes the phone.
  setActivePinia(createPinia())
  expect(useClassStore().refusesTeacher(visit.id)).toBe(!!visit.isTeacher)
  root.global.currentUser = signInColleague()
  expect(useClassStore().refusesTeacher(visit.id)).toBe(false)
})
