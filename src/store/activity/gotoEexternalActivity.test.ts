import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { showPageOnTop } from '@/components/outsidePage/showPageOnTop'
import { createCourses } from '../../../demo/backend/areas/course/courses'
import { createStudyRecords } from '../../../demo/backend/areas/course/studyRecords'
import { useDemoBackend } from '../../../tests/demoBackend'
import { gotoEexternalActivity, type OutsideLink } from './gotoEexternalActivity'

vi.mock('@/components/outsidePage/showPageOnTop', () => ({ showPageOnTop: vi.fn(() => Promise.resolve()) }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))

const { backend, signInColleague } = useDemoBackend()
beforeEach(() => vi.clearAllMocks())
afterEach(() => vi.restoreAllMocks())

const shown = (): string | undefined => vi.mocked(showPageOnTop).mock.calls[0]?.[0].address

it.each<{ link: OutsideLink; opens: RegExp | undefined }>([
  { link: { what: 'activity', id: 'a', url: 'https://fair.example/?t={token}' }, opens: /t=\{token\}$/ },
  { link: { what: 'subject', id: 's', url: 'https://foreign.example/?t={token}' }, opens: /t=\{token\}$/ },
  { link: { what: 'subject', id: 's', url: ' /own?t={token}' }, opens: undefined },
  { link: { what: 'subject', id: 's', url: 'javascript:alert(1)//http://a.example' }, opens: undefined },
  { link: { what: 'activity', id: 'a', url: 'http://intranet/' }, opens: undefined },
])('$link.url opens $opens', async ({ link, opens }) => {
  signInColleague()
  await gotoEexternalActivity(link)
  if (opens) expect(shown()).toMatch(opens)
  else expect([shown(), backend().controls.received()]).toEqual([undefined, []])
})

it.each<OutsideLink>([
  { what: 'subject', id: 's', url: '/lesson?t={token}' },
  { what: 'activity', id: 'a', url: '/fair?t={token}', getsSession: true },
])("the platform's own $url gets the session where it asks for it", async (link) => {
  signInColleague()
  await gotoEexternalActivity({ ...link, url: location.origin + link.url })
  expect(shown()).toMatch(/t=[\w-]{36}$/)
})

it('a page of this very app has a tab of its own: in a frame, it doesn’t start', async () => {
  signInColleague()
  const open = vi.spyOn(window, 'open').mockReturnValue({ location: {} } as Window)
  await gotoEexternalActivity({ what: 'activity', id: 'a', url: `${location.origin}/#/home` })
  expect(shown()).toBeUndefined()
  expect(open).toHaveBeenCalled()
})

it('an outside course is studied in a tab of its own, too, while the app sleeps', async () => {
  const { id: memberId } = signInColleague()
  vi.mocked(showPageOnTop).mockImplementationOnce(({ loaded, openedOutside }) => {
    loaded?.()
    openedOutside?.()
    const awake = performance.now.bind(performance)
    vi.spyOn(performance, 'now').mockImplementation(() => awake() + 45_000)
    document.dispatchEvent(new Event('visibilitychange'))
    return Promise.resolve()
  })
  const { demo } = backend()
  const course = demo.of(createCourses).courses.find(({ source }) => source === 10)!
  const section = { ...course.courseChapters[0]!.courseChapterSections[0]!, courseId: course.id }
  await gotoEexternalActivity({ what: 'course', id: course.id, url: 'https://a.example', section })
  const booked = (): number[] =>
    demo
      .of(createStudyRecords)
      .logs.filter((log) => log.memberId === memberId)
      .map(({ seconds }) => seconds)
  await vi.waitFor(() => expect(booked()).toContain(45), 5000)
})

it('whoever may not take part stays where they are', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'student/registering', status: 403, errorCode: 80100 })
  await gotoEexternalActivity({ what: 'activity', id: 'a', url: 'https://fair.example' })
  expect(shown()).toBeUndefined()
  await vi.waitFor(() => expect(document.body.textContent).toContain('您没有权限查看该内容'), 5000)
})
