/*
 * Plays the platform's side of the course page's socket and checks when the line is open, and what
 * a message does to the learner's screen. `visit` builds a router with kept-alive screens and
 * opens them in turn; the mocked socket notes in `platform` whether the line stands and lets a
 * test send messages by number. The rules must be set before `visit`, as the course page starts
 * the hook. Time is fake, so that waits of up to a minute pass at once.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h, KeepAlive } from 'vue'
import { createMemoryHistory, createRouter, RouterView, type Router } from 'vue-router'
import { showMessageBox } from '@/commons/messageBox'
import { connectRouter } from '@/commons/navigation/screens'
import { forgetAsked } from '@/commons/session/askOnce'
import { showToast } from '@/commons/toast'
import { useStudySocket } from './useStudySocket'

/**
 * Vitest lifts `vi.mock` above the imports, and the factories below use this object; without
 * `vi.hoisted` it might not exist yet when they run.
 */
const platform = vi.hoisted(() => ({
  rules: {} as Record<string, { value: unknown }>,
  isOpen: false,
  say: (_type: number): void => undefined,
  /** The line stands, for the first time or again. */
  connect: (): void => undefined,
}))
vi.mock('@/commons/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(), closeMessageBox: vi.fn() }))
// Only the rule for the socket is replaced, the rest of the module stays real. It reads
// `platform.rules` at each call, so a test can change them after the mock is set up.
vi.mock('@/api/rules', async (original) => ({
  ...(await original<object>()),
  getRuleForSocket: async () => platform.rules,
}))
vi.mock('@/commons/socket', () => ({
  useSocketIo: (_address: unknown, listen: (socket: object) => void) => {
    const open = (): void => {
      // Connecting twice does nothing while the line is open. After a disconnect, a new opening
      // starts with an empty map, and `say` reaches only the handlers registered for that opening.
      if (platform.isOpen) return
      platform.isOpen = true
      const hears = new Map<string, (message: object) => void>()
      listen({ on: (event: string, hear: (message: object) => void) => hears.set(event, hear) })
      // Hanging up doesn't disable `say` or `connect`: they still reach the last handlers, as late
      // messages would.
      platform.say = (type) => hears.get('message')!({ type })
      platform.connect = () => hears.get('connect')!({})
      platform.connect()
    }
    return { connect: open, disconnect: () => (platform.isOpen = false) }
  },
}))

let router: Router
let socket: ReturnType<typeof useStudySocket>
const stop = vi.fn()

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  forgetAsked()
  platform.isOpen = false
  // By default the firm is one whose course pages are watched; the cases about other rules
  // overwrite this before they call `visit`.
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
  // A memory history leaves the browser's own history state alone, so the entry to go back to has
  // to be faked.
  vi.spyOn(window.history, 'state', 'get').mockReturnValue({ back: '/' })
  // With `KeepAlive` the course page is deactivated, not unmounted, when another screen opens over
  // it. Its socket and state live on, which the cases about documents and exams depend on.
  const kept = ({ Component }: { Component?: never }) => h(KeepAlive, () => Component && h(Component))
  mount({ render: () => h(RouterView, null, { default: kept }) }, { global: { plugins: [router] } })
  for (const name of names) {
    await router.push({ name })
    // Lets the rules arrive and the screen settle before the next one is opened.
    await flushPromises()
  }
}

it.each([
  { rules: {}, isWatched: false },
  { rules: { ANTI_BRUSH_COURSE_MECHANISM: { value: '{"enableUnique":"0"}' } }, isWatched: false },
  { rules: { ANTI_BRUSH_COURSE_MECHANISM: { value: '{"enableUnique":"1"}' } }, isWatched: true },
  { rules: { ONLINE_USER_NUMBER_CONTROL: { value: '{"courseDetailMaxNumber":"abc"}' } }, isWatched: false },
  { rules: { ONLINE_USER_NUMBER_CONTROL: { value: '{"courseDetailMaxNumber":"50"}' } }, isWatched: true },
  { rules: { ONLINE_USER_NUMBER_CONTROL: { value: { courseDetailMaxNumber: 50 } } }, isWatched: true },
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
  // One of the two rules is enough. The value may be JSON text or an object already, "abc" is no
  // number to watch for, and a rule that reads "null" must not keep the other from being heard.
  expect(platform.isOpen).toBe(isWatched)
})

it.each([
  { on: ['CoursePDF'], staysOpen: true },
  { on: ['activity-exam'], staysOpen: true },
  { on: ['topicDetails'], staysOpen: false },
  { on: ['CoursePDF', 'feedBack'], staysOpen: false },
])('the platform hears of a learner on $on: $staysOpen', async ({ on, staysOpen }) => {
  await visit('home', 'course-detail-index', ...on)
  // The screen on top decides: with the feedback over a document the line is closed, although the
  // document alone would have kept it open.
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
  // Leaves time for more than one step back: from two stacked documents the learner must reach the
  // course page too. An exam is left standing, though `stop` is called there as well.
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
  // `waitFor` moves the fake clock on in small steps and so stops soon after the course page is
  // back. Whatever the call back still had planned is then pending, and must not close the
  // document opened next.
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('course-detail-index'))
  socket.takeOver()
  await router.push({ name: 'CoursePDF' })
  await vi.advanceTimersByTimeAsync(5000)
  expect(router.currentRoute.value.name).toBe('CoursePDF')
})

it('a platform that has not noticed yet that a line was lost leads nobody out of the course', async () => {
  const [displacing, full] = [1003, 1004]
  platform.rules = { ONLINE_USER_NUMBER_CONTROL: { value: '{"courseDetailMaxNumber":"50"}' } }
  await visit('home', 'course-detail-index')
  platform.say(displacing)
  expect(showToast).toHaveBeenCalledOnce()

  // Calls the connect handler a second time on the same line, as after a reconnection. The first
  // 1003 did show a toast; the same message after this must not add another.
  platform.connect()
  platform.say(displacing)
  platform.say(full)
  expect(showToast).toHaveBeenCalledOnce()
  await router.push({ name: 'CoursePDF' })
  await router.push({ name: 'course-detail-index' })
  // Going to a document and back within the minute must not open the line early. `isOpen` turns
  // false only through `disconnect`, so the hook itself has hung up.
  await vi.advanceTimersByTimeAsync(59_000)
  expect(platform.isOpen).toBe(false)
  expect(stop).not.toHaveBeenCalled()

  // Completes the 60 seconds: 59,000 ms were too few, 1,000 more open the line again.
  await vi.advanceTimersByTimeAsync(1000)
  expect(platform.isOpen).toBe(true)
  expect(showMessageBox).not.toHaveBeenCalled()
  // The line was opened afresh, so the same 1004 that was passed over before is now taken at its
  // word: playing stops and the message box appears.
  platform.say(full)
  expect(stop).toHaveBeenCalled()
  expect(showMessageBox).toHaveBeenCalled()
})
