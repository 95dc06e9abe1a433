/*
 * Runs the navigation helpers with a real vue-router on the page's own `window.history`, so that
 * values pass through true history entries. `start` builds a router and hands it to
 * `connectRouter`, and the helpers then work with the router connected last. A second `start`
 * within a test stands for a reload: the route objects are new, while the entry keeps its state.
 * Steps back finish later, so their results are polled.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createRouter, createWebHashHistory, type Router } from 'vue-router'
import { currentRoute, goBack, previousScreen, stepBackOnce } from './history'
import {
  connectRouter,
  openAgain,
  openPath,
  openScreen,
  presentScreen,
  screenProps,
  titleOf,
} from './screens'
import { stillHere } from './stillHere'
import { newWish } from './wishes'
import { putOnTop } from '../onTop'
import { changeUser } from '../session/currentUser'
import { language } from '../texts'

const component = { render: () => null }
const routes = [
  { path: '/home', name: 'home', component },
  {
    path: '/study/course/index',
    name: 'course-list',
    component,
    meta: { title: { zh: '课程', en: 'Courses' } },
  },
  {
    path: '/study/course/detail/:id/:isRequired?',
    name: 'course-detail-index',
    component,
    meta: { flags: ['isRequired'] },
  },
]

/** The app as it starts on the address that the page has, with the history that the phone has kept. */
async function start(): Promise<Router> {
  const router = createRouter({ history: createWebHashHistory(), routes })
  connectRouter(router)
  // A router's first navigation replaces the present entry and keeps its state, so `carried` is
  // still there after a second start. '#/home' becomes '/home', and an empty hash leads there too.
  await router.push(location.hash.slice(1) || '/home')
  return router
}

let router: Router
beforeEach(async () => {
  language.value = 'zh'
  // The null state drops what the test before has left on this entry, such as `carried` and
  // `openedBy`. It has to be gone before the new router reads the history.
  history.replaceState(null, '', '#/home')
  router = await start()
})

it('a screen gets what it was opened with: from its path, as flags, and what the path does not hold', async () => {
  // `id` and `isRequired` become text in the path, and `flagOf` turns 'false' back into a flag.
  // `type` is dropped as undefined; `sourceId`, which the path doesn't declare, goes into
  // `carried`.
  await openScreen('course-detail-index', { id: 'a/b', isRequired: false, type: undefined, sourceId: 'plan' })
  expect(currentRoute().path).toBe('/study/course/detail/a%2Fb/false')
  expect(screenProps(currentRoute())).toEqual({ id: 'a/b', isRequired: false, sourceId: 'plan' })

  await openPath('/study/course/detail/7')
  // `toEqual` would not notice if the key `isRequired` were missing; the strict comparison does.
  expect(screenProps(currentRoute())).toStrictEqual({ id: '7', isRequired: undefined })
})

it('a hidden page leaves its history alone: Edge would bring back the window that was put aside', () => {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  const write = vi.spyOn(history, 'replaceState')
  document.dispatchEvent(new Event('visibilitychange'))
  expect(write).not.toHaveBeenCalled()
  vi.restoreAllMocks()
})

it('the way back to a screen brings all its values, also the query', async () => {
  const opened = { sourceId: 'plan', isRequired: true }
  await openScreen('course-detail-index', { id: '7', ...opened }, { query: { classId: 'c 1' } })
  const { fullPath } = currentRoute()
  const left = presentScreen()
  await openPath('/home')
  await openAgain(left)
  expect(currentRoute()).toMatchObject({ fullPath, query: { classId: 'c 1' } })
  expect(screenProps(currentRoute())).toEqual({ id: '7', ...opened })
})

it('what travels with the history entry survives a reload', async () => {
  await openScreen('course-detail-index', { id: '7', sourceId: 'plan' })
  await start()
  expect(screenProps(currentRoute())).toMatchObject({ id: '7', sourceId: 'plan' })
})

it('whoever goes back to a screen of somebody else finds what its address says', async () => {
  changeUser({ id: 'lin' })
  await openScreen('course-detail-index', { id: '7', sourceId: 'plan' })
  await openScreen('course-list')
  goBack()
  await expect.poll(() => screenProps(currentRoute())).toMatchObject({ id: '7', sourceId: 'plan' })
  await openScreen('course-list')
  changeUser(null)
  // `keepFromOthers` has marked the entry as opened by 'lin'. On the way back it meets 'zhou' and
  // drops `carried`, so just the values of the path are left.
  changeUser({ id: 'zhou' })
  goBack()
  await expect.poll(() => screenProps(currentRoute())).toEqual({ id: '7', isRequired: undefined })
  changeUser(null)
})

it('back leads to where the learner came from, and home from a link that opened the app', async () => {
  await openScreen('course-list')
  await openScreen('course-detail-index', { id: '7' })
  expect(previousScreen()).toBe('course-list')
  // A double tap.
  goBack()
  // Called before the first step has arrived. Two real steps would pass the course list and end at
  // home.
  goBack()
  await expect.poll(() => currentRoute().name).toBe('course-list')

  history.replaceState(null, '', '#/study/course/detail/7')
  await start()
  expect(previousScreen()).toBe('')
  goBack()
  await expect.poll(() => currentRoute().name).toBe('home')
  expect(previousScreen()).toBe('')
})

it('a busy phone tells of all taps at once: each is a step back, and a double tap is one', async () => {
  await openScreen('course-list')
  for (const id of ['1', '2', '3']) await openScreen('course-detail-index', { id })
  // The second tap comes 150 ms after the first and counts as its double. The other three lead
  // from '3' over '2' and '1' to the list.
  for (const timeStamp of [1000, 1150, 1400, 1750]) stepBackOnce({ timeStamp } as Event, goBack)
  await expect.poll(() => currentRoute().name).toBe('course-list')
  // The poll ends as soon as the list shows; a fourth step would arrive after that, at home.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(currentRoute().name).toBe('course-list')
})

it('whoever returns from a screen further on is still here, whoever comes anew is not', async () => {
  await openScreen('course-list')
  const isHere = stillHere()
  await openScreen('course-detail-index', { id: '7' })
  expect(isHere()).toBe(false)
  goBack()
  await expect.poll(isHere).toBe(true)

  goBack()
  await expect.poll(() => currentRoute().name).toBe('home')
  // The address is the same as before, so `fullPath` alone would say yes: the visit makes the
  // difference.
  await openScreen('course-list')
  expect(isHere()).toBe(false)
})

function tap(task: () => void): void {
  const button = document.body.appendChild(document.createElement('button'))
  button.onclick = task
  button.click()
}

it.each([
  { since: 'nothing else', happens: () => undefined, opened: 'late' },
  { since: 'a film', happens: newWish, opened: 'home' },
  { since: 'a sheet', happens: () => tap(() => putOnTop(vi.fn())), opened: 'home' },
  { since: 'nothing, and gets an announcement', happens: () => putOnTop(vi.fn()), opened: 'late' },
])('a screen whose files are late opens for whoever has wished for $since', async ({ happens, opened }) => {
  let arrive = (_: typeof component): void => undefined
  const files = new Promise<typeof component>((resolve) => (arrive = resolve))
  const load = vi.fn(() => files)
  router.addRoute({ path: '/late', name: 'late', component: load })
  const opening = openPath('/late')
  // `beforeEach` notes the wish behind the way before the loader is called. Whatever happened
  // sooner could count as part of that wish.
  await vi.waitUntil(() => load.mock.calls.length)
  happens()
  arrive(component)
  // A navigation that `beforeResolve` refuses resolves with a failure and doesn't throw, so the
  // rows that end at home get past this, too.
  await opening
  expect(currentRoute().name).toBe(opened)
})

it('a screen is titled in the language of the learner, or by the link that opened it', async () => {
  await openScreen('course-list')
  expect(titleOf(currentRoute())).toBe('课程')
  // `titleOf` reads the language at each call: the same route gets another title without a
  // navigation.
  language.value = 'en'
  expect(titleOf(currentRoute())).toBe('Courses')
  await openPath('/study/course/index', { query: { routeTitle: 'Safety' } })
  expect(titleOf(currentRoute())).toBe('Safety')
})
