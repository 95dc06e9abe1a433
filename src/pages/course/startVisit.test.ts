import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { entrances } from '@/api/entrances'
import { useCourseStore } from '@/store/course/course'
import { startVisit } from './startVisit'

let below = ''
vi.mock('@/commons/navigation/history', () => ({ previousScreen: () => below }))

it.each([
  { from: 'course-list', booked: 9 },
  { from: 'home', inAddress: '5', booked: 5 },
  { from: 'course-list', inAddress: String(entrances.related), booked: null },
  { from: 'home', booked: null },
  // The phone has closed the app on the course page.
  { from: '', lastTime: 'message-details-id', booked: 16 },
])('a visit from "$from" with $inAddress in its address is booked as $booked', (visit) => {
  setActivePinia(createPinia())
  localStorage.setItem('COURSE_FROM_NAME', visit.lastTime ?? '')
  below = visit.from
  startVisit(visit.inAddress)
  expect(useCourseStore().entrance).toBe(visit.booked)
})
