import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createRouter, createWebHashHistory } from 'vue-router'
import { currentRoute, goBack } from '@/commons/navigation/history'
import { connectRouter, openPath } from '@/commons/navigation/screens'
import { noteTouch } from '@/commons/navigation/untouched'
import { changeUser } from '@/commons/session/currentUser'
import { useLoginStore } from './account/login'
import { comeBackAfterSignIn, openAfterSignIn } from './openAfterSignIn'

/** Where a course's entry check leads. */
const entered = '/entered/fire-safety'
vi.mock('./openItem', () => ({ openItem: ({ id }: { id: string }) => openPath(`/entered/${id}`) }))

const course = '/study/course/detail/fire-safety'
const lentCourse = '/study/course/outDetail/0/fire-safety/0'
const list = '/study/course/index'

const login = (redirect: string, replace = true): Promise<unknown> =>
  openPath('/login', { query: { redirect }, replace })

/** The login page comes in place of the screen. */
async function lapse(): Promise<void> {
  const { fullPath } = currentRoute()
  comeBackAfterSignIn('anna', undefined)
  changeUser(null)
  await login(fullPath)
}

async function stepBack(): Promise<void> {
  const { fullPath } = currentRoute()
  goBack()
  await vi.waitFor(() => expect(currentRoute().fullPath).not.toBe(fullPath))
}

beforeEach(async () => {
  // Anna has tapped her way: no link has just opened the page.
  noteTouch()
  setActivePinia(createPinia())
  sessionStorage.clear()
  history.replaceState(null, '', '#/home')
  const component = { render: () => null }
  const routes = [
    { path: '/home', name: 'home-index', component },
    { path: '/login', name: 'login', component },
    { path: '/:screen(.*)', component },
  ]
  const router = createRouter({ history: createWebHashHistory(), routes })
  connectRouter(router)
  changeUser({ id: 'anna' })
  await router.push('/home')
})
afterEach(() => changeUser(null))

it.each([
  { what: 'Anna’s course', road: [course, lapse], wanted: course, finds: '/home' },
  { what: 'her course from a partner', road: [lentCourse, lapse], wanted: lentCourse, finds: '/home' },
  {
    what: 'her course, below what she had open',
    road: [course, '/reply', lapse, stepBack, () => login(course)],
    wanted: course,
    finds: '/home',
  },
  { what: 'her course, by face', road: [course, lapse, '/recognitionLogin'], wanted: course, finds: '/home' },
  {
    what: 'her course, by password after his face was refused',
    road: [course, lapse, '/recognitionLogin', () => login(course)],
    wanted: course,
    finds: '/home',
  },
  {
    what: 'the same course, which he has tapped himself',
    road: [course, lapse, stepBack, () => login(course, false)],
    wanted: course,
    finds: entered,
  },
  { what: 'her list', road: [list, lapse], wanted: list, finds: list },
])('Ben, who signs in for $what, finds $finds', async ({ road, wanted, finds }) => {
  for (const step of road) await (typeof step === 'string' ? openPath(step) : step())
  vi.useFakeTimers()
  changeUser({ id: 'ben' })
  await openAfterSignIn(wanted)
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  await vi.dynamicImportSettled()
  expect(currentRoute().path).toBe(finds)
})

it('who is signed out again as soon as the home page stands keeps the login page', async () => {
  vi.useFakeTimers()
  await openAfterSignIn('/home')
  vi.runAllTimers()
  vi.useRealTimers()
  await openPath('/login', { replace: true })
  await vi.dynamicImportSettled()
  expect(currentRoute().path).toBe('/login')
})

it('an invitation that has opened after one sign-in doesn’t open after the next', async () => {
  useLoginStore().CHANGE_AFTER_ROUTER_PATH('/activity/gensee-share/live')
  sessionStorage.setItem('goBackPageLogger', '{"entered":false,"page":0,"params":{"id":"live"}}')
  await openAfterSignIn('')
  expect(currentRoute().path).toBe('/entered/live')
  expect(useLoginStore().afterRouterPath).toBe('')
})
