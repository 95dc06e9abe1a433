/*
 * Sends links through jumpToUrl and checks the end that it reports or what reaches the phone by
 * the faked startPlugin. Each test begins with a stored session and with startPlugin and showToast
 * reset, while the domain is learn.example for all of them. As hasShell answers true, a web page
 * that closes ends as 'returned', unless isBrowser is switched on.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { startPlugin } from '@/commons/plugin'
import { showToast } from '@/commons/toast'
import { signInFirst } from './openAfterSignIn'
import { jumpToUrl } from './openLink'

const place = vi.hoisted(() => ({ isBrowser: false }))
vi.mock('@/commons/env', async (original) => ({
  ...(await original<object>()),
  // A getter is read at each use, so a test can switch the platform after openLink has been
  // imported.
  get isBrowser() {
    return place.isBrowser
  },
}))
vi.mock('@/commons/toast')
vi.mock('./openAfterSignIn', async (original) => ({ ...(await original<object>()), signInFirst: vi.fn() }))
vi.mock('@/commons/plugin', () => ({ startPlugin: vi.fn(), hasShell: () => true }))

const ownDomain = window._domain_
beforeAll(() => {
  window._domain_ = 'https://learn.example/app/share'
})
afterAll(() => {
  window._domain_ = ownDomain
})
beforeEach(() => {
  localStorage.setItem('save_cookie', 'authorization=Bearer__t1')
  // A reset also drops the implementations that a test has set, so they don't answer in the next
  // one.
  vi.mocked(startPlugin).mockReset()
  vi.mocked(showToast).mockReset()
})

// The first row ends before onlyInApp is looked at: "?subjectId=88&" gives the id, and
// "sectionType=3" has to be there too. Without a subjectId, the second goes on and is left to the
// caller.
it.each([
  { link: 'https://h/x?subjectId=88&sectionType=3', end: { end: 'returned', id: '88' } },
  { link: 'https://h/x?sectionType=3', end: { end: 'outside' } },
  // A subject that another site lends stays there; a page behind no "#" is none of the platform's.
  { link: 'https://h/?outTokenVal=1#/study/subject/detail/8', end: { end: 'outside' } },
  { link: 'https://h/classdetails/3', end: { end: 'outside' } },
])('$link ends $end.end', async ({ link, end }) => {
  expect(await jumpToUrl(link, { onlyInApp: true })).toEqual(end)
})

// With a query, the token goes into the path without "Bearer__": x?a=1 becomes x/t1?a=1. Without
// one, it is added whole as ?token=Bearer__t1. The id is appended before that, so "plan" ends up
// behind the query.
it.each([
  {
    link: 'https://learn.example/link-pc/x?a=1',
    page: 'https://learn.example/link-app/x/t1?a=1',
    session: 'authorization=Bearer__t1',
  },
  {
    link: 'https://learn.example/link-pc/x?a=1',
    id: 'plan',
    page: 'https://learn.example/link-app/x/t1?a=1/plan',
    session: 'authorization=Bearer__t1',
  },
  {
    link: 'https://learn.example/link-pc/x',
    page: 'https://learn.example/link-app/x?token=Bearer__t1',
    session: 'authorization=Bearer__t1',
  },
  {
    link: 'https://other.example/link-pc/x?a=1',
    page: 'https://other.example/link-app/x?a=1',
    session: '',
  },
  {
    link: 'https://learn.example/app/files/7/link-pc.html#/link-pc',
    page: 'https://learn.example/app/files/7/link-app.html#/link-pc',
    session: '',
  },
  // What people write and paste: read as they stand, both would be pages of our own, which may have the session.
  { link: 'www.other.example/link-pc/x', page: 'http://www.other.example/link-app/x', session: '' },
  { link: 'Meeting 7：https://other.example/7?a=1，PIN 5', page: 'https://other.example/7?a=1', session: '' },
  {
    link: '/app/pages/7?from=https://other.example/a b',
    page: `${location.origin}/app/pages/7?from=https://other.example/a%20b`,
    session: '',
  },
  {
    // A phone that read the raw text would go to other.example.
    link: 'https://learn.example\\@other.example/link-pc/x?a=1',
    page: 'https://learn.example/@other.example/link-app/x/t1?a=1',
    session: 'authorization=Bearer__t1',
  },
])('$link opens with the session only on a site that may have it', ({ link, id, page, session }) => {
  // This can't be awaited: the reset startPlugin never calls done. The check below therefore needs
  // the page to be opened before jumpToUrl first waits for anything.
  void jumpToUrl(link, { id, title: 'News', withSession: true })
  expect(startPlugin).toHaveBeenCalledWith(
    'visitUrl',
    expect.objectContaining({ params: [page, 'News', session] }),
  )
})

it('a visitor signs in before a page of the platform opens that asks for the token', async () => {
  localStorage.removeItem('save_cookie')
  await expect(jumpToUrl('https://learn.example/link-pc/x?a=1')).resolves.toEqual({ end: 'inApp' })
  expect(startPlugin).not.toHaveBeenCalled()
  // The mock keeps the callback instead of running it, so the test plays the sign-in itself: it
  // stores the session, then calls back. The callback hands on that the link was a desktop page,
  // which the rewritten address no longer shows.
  const [goOn] = vi.mocked(signInFirst).mock.lastCall!
  localStorage.setItem('save_cookie', 'authorization=Bearer__t1')
  void goOn()
  const params = ['https://learn.example/link-app/x/t1?a=1', '', '']
  expect(startPlugin).toHaveBeenCalledWith('visitUrl', expect.objectContaining({ params }))
})

it('opens what people write at a computer, too', async () => {
  place.isBrowser = true
  vi.mocked(startPlugin).mockImplementationOnce((_action, call) => call?.done?.('' as never))
  // The flag is shared by the whole file, so it is put back even if the call fails.
  const { end } = await jumpToUrl('www.other.example/7').finally(() => (place.isBrowser = false))
  expect(end).toBe('left')
  const visit = expect.objectContaining({ params: ['http://www.other.example/7', ''] })
  expect(startPlugin).toHaveBeenCalledWith('visitUrl', visit)
})

it.each(['tel:400-800-1234', 'MAILTO:hr@other.example?subject=7'])('leaves %s to the phone', async (link) => {
  const assign = vi.spyOn(location, 'assign').mockReturnValue()
  await expect(jumpToUrl(link)).resolves.toMatchObject({ end: 'returned' })
  expect(assign).toHaveBeenCalledWith(link)
  expect(showToast).not.toHaveBeenCalled()
})

it('says so where a link is missing', async () => {
  await expect(jumpToUrl('', { title: 'News' })).resolves.toEqual({ end: 'refused' })
  expect(showToast).toHaveBeenCalledWith('错误的链接地址')
})

it.each([
  { from: 'a', link: 'javascript://learn.example/%0aalert(1)' },
  // An uploaded page that the learner has downloaded.
  { from: 'b', link: 'file:///data/app/files/download_files/7/a.html' },
])('$link is not followed where the phone hands it back', async ({ from, link }) => {
  const links = [link]
  vi.mocked(startPlugin).mockImplementation((action, call) => {
    if (action === 'file_applicationStorageDirectory') return 'file:///data/app/files/' as never
    // The first call with a done callback uses up the link; later ones get undefined, so a link
    // that was followed would open one more page and stop there.
    call?.done?.(links.pop() as never)
  })
  await expect(jumpToUrl(`https://learn.example/${from}`, { id: '7' })).resolves.toEqual({
    end: 'returned',
    id: '7',
  })
  // The count is what proves it: jumpToUrl ignores the end of the handed-back link and would
  // report 'returned' with id 7 either way.
  expect(vi.mocked(startPlugin).mock.calls.filter(([action]) => action === 'visitUrl')).toHaveLength(1)
})
