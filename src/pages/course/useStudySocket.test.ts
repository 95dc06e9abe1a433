import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h, KeepAlive } from 'vue'
import { createMemoryHistory, createRouter, RouterView, type Router } from 'vue-router'
import { connectRouter } from '@/commons/navigation/screens'
import { forgetAsked } from '@/commons/session/askOnce'
import { useStudySocket } from './useStudySocket'

const platform = vi.hoisted(() => ({
  rules: {} as Record<string, { value: string }>,
  isOpen: false,
  say: (_type: number): void => undefined,
}))
vi.mock('@/commons/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/api/rules', () => ({ getRuleForSocket: async () => platform.rules }))
vi.mock('@/commons/socket', () => ({
  useSocketIo: (_address: unknown, listen: (socket: object) => void) => {
    listen({
      on: (_event: string, hear: (message: object) => void) => (platform.say = (type) => hear({ type })),
    })
    return { connect: () => (platform.isOpen = true), disconnect: () => (platform.isOpen = false) }
  },
}))

let router: Router
let socket: ReturnType<typeof useStudySocket>
const stop = vi.fn()

beforeEach(async () => {
  vi.useFakeTimers()
  forgetAsked()
  platform.isOpen = false
  platform.rules = { ANTI_BRUSH_COURSE_MECHANISM: { value: '{"enableUnique":"1"}' } }
})
afterEach(() => vi.useRealTimers())

/** The learner has opened these screens, one from the other. */
async function visit(...names: string[]): Promise<void> {
  const CoursePage = {
    setup: () => {
      socket = useStudySocket(stop)
      return () => null
    },
  }
  const others = ['home', 'CoursePDF', 'CourseUrl', 'activity-exam', 'topicDetails', 'feedBack']
  const Other = { render: () => null }
  router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'start', component: Other },
      { path: '/course-detail-index', name: 'course-detail-index', component: CoursePage },
      ...others.map((name) => ({ path: `/${name}`, name, component: Other })),
    ],
  })
  connectRouter(router)
  vi.spyOn(window.history, 'state', 'get').mockReturnValue({ back: '/' })
  const kept = ({ Component }: { Component?: never }) => h(KeepAlive, () => Component && h(Component))
  mount({ render: () => h(RouterView, null, { default: kept }) }, { global: { plugins: [router] } })
  for (const name of names) {
    await router.push({ name })
    await flushPromises()
  }
}

it.each([
  { rules: {}, isWatched: false },
  { rules: { ANTI_BRUSH_COURSE_MECHANISM: { value: '{"enableUnique":"0"}' } }, isWatched: false },
  { rules: { ANTI_BRUSH_COURSE_MECHANISM: { value: '{"enableUnique":"1"}' } }, isWatched: true },
  { rules: { ONLINE_USER_NUMBER_CONTROL: { value: '{"courseDetailMaxNumber":"abc"}' } }, isWatched: false },
  { rules: { ONLINE_USER_NUMBER_CONTROL: { value: '{"courseDetailMaxNumber":"50"}' } }, isWatched: true },
  {
    rules: {
      ANTI_BRUSH_COURSE_MECHANISM: { value: 'null' },
      ONLINE_USER_NUMBER_CONTROL: { value: '{"courseDetailMaxNumber":"50"}' },
    },
    isWatched: true,
  },
])('a firm with $rules watches its course pages: $isWatched', async ({ rules, isWatched }) => {
  platform.rules = rules as typeof platform.rules
  await visit('home', 'course-detail-index')
  expect(platform.isOpen).toBe(isWatched)
})

it.each([
  { on: ['CoursePDF'], staysOpen: true },
  { on: ['activity-exam'], staysOpen: true },
  { on: ['topicDetails'], staysOpen: false },
  { on: ['CoursePDF', 'feedBack'], staysOpen: false },
])('the platform hears of a learner on $on: $staysOpen', async ({ on, staysOpen }) => {
  await visit('home', 'course-detail-index', ...on)
  expect(platform.isOpen).toBe(staysOpen)
})

it.each([
  { on: ['CoursePDF'], endsOn: 'course-detail-index' },
  { on: ['CourseUrl', 'CoursePDF'], endsOn: 'course-detail-index' },
  { on: [], endsOn: 'course-detail-index' },
  { on: ['activity-exam'], endsOn: 'activity-exam' },
])('studying elsewhere calls a learner on $on to $endsOn', async ({ on, endsOn }) => {
  await visit('home', 'course-detail-index', ...on)
  platform.say(1002)
  await vi.advanceTimersByTimeAsync(5000)
  expect(router.currentRoute.value.name).toBe(endsOn)
  expect(stop).toHaveBeenCalled()
  expect(socket.isDisplaced.value).toBe(true)
  expect(platform.isOpen).toBe(false)

  socket.takeOver()
  await flushPromises()
  expect(socket.isDisplaced.value).toBe(false)
  expect(platform.isOpen).toBe(true)
})

it('whoever studies here again keeps the document that they open', async () => {
  await visit('home', 'course-detail-index', 'CoursePDF')
  platform.say(1002)
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('course-detail-index'))
  socket.takeOver()
  await router.push({ name: 'CoursePDF' })
  await vi.advanceTimersByTimeAsync(5000)
  expect(router.currentRoute.value.name).toBe('CoursePDF')
})
