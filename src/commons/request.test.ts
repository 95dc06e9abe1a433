import { createServer, type IncomingMessage } from 'node:http'
import type { AddressInfo } from 'node:net'
import { inspect } from 'node:util'
import { afterEach, expect, it } from 'vitest'
import { fetchCourse } from '@/api/course'
import { useLoginStore } from '@/store/account/login'
import { useDemoBackend } from '../../tests/demoBackend'
import { requestAddress } from './address/platformAddress'
import { usePagedList, type Page } from './lists/usePagedList'
import { connectSession, request, type RequestOptions } from './request'
import { takeLinkToken } from './session/sessionToken'

const { backend } = useDemoBackend()
const received = () => backend().controls.received().at(-1)!

afterEach(() => history.replaceState(null, '', '/'))

it.each([
  { protect: true, sent: { name: '林晓雯', empty: '', number: 999, zero: 0, no: false } },
  { protect: false, sent: { name: '林晓雯', list: [1, 'b'], record: { a: 1 }, missing: undefined } },
])('a form arrives whole (protected: $protect)', async ({ protect, sent }) => {
  await request.post('api/v1/echo', { ...sent, encrypt: protect }).catch(() => undefined)
  const asText = Object.entries(sent)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)])
  expect(received().body).toEqual(Object.fromEntries(asText))
})

it.each([
  { link: '/?token=abc==&x=1', left: '/?x=1' },
  { link: '/?x=1&token=abc==#/home', left: '/?x=1#/home' },
  { link: '/#/home?token=abc==', left: '/#/home' },
])('the token in $link serves until the session ends, and leaves the address at once', async (address) => {
  history.replaceState(null, '', address.link)
  takeLinkToken()
  expect(location.href).toBe(location.origin + address.left)
  await request.get('api/v1/system/forbidden')
  expect(received().authorization).toBe('Bearer__abc==')
  useLoginStore().USER_SIGNOUT()
  await request.get('api/v1/system/forbidden')
  expect(received().authorization).toBe('')
})

it('an id from a link reaches no other endpoint', async () => {
  connectSession({ token: () => '', refused: () => undefined })
  for (const id of ['../../../human/member/center?x=', '..']) {
    await fetchCourse(id).catch(() => undefined)
    expect(received().url).toMatch(/^\/api\/v1\/course-study\/course-front\/info\/[^/?]+(\?|$)/)
  }
})

it('no foreign host receives the token', async () => {
  const received: IncomingMessage[] = []
  const foreign = createServer((message, answer) => {
    received.push(message)
    answer
      .setHeader('Access-Control-Allow-Origin', '*')
      .setHeader('Access-Control-Allow-Headers', '*')
      .end('{}')
  })
  await new Promise<void>((resolve) => foreign.listen(0, '127.0.0.1', resolve))
  useLoginStore().authorization = 'Bearer__secret'

  await request.get(`http://127.0.0.1:${(foreign.address() as AddressInfo).port}/collect`)
  expect(received.at(-1)).toMatchObject({ method: 'GET', url: '/collect' })
  expect(JSON.stringify(received.map(({ headers }) => headers))).not.toMatch(/authorization|secret/i)
  foreign.close()
})

it.each([{ status: 500 }, { cut: true }])('a logged failure ($status) keeps the secrets', async (trouble) => {
  useLoginStore().authorization = 'Bearer__secret'
  backend().controls.trouble({ path: 'echo', ...trouble })
  const failure: unknown = await request.post('api/v1/echo', { pword: 'secret' }).catch((reason) => reason)
  expect(failure).toBeInstanceOf(Error)
  expect(inspect(failure, { depth: 6 })).not.toContain('secret')
})

it.each<{ to: 'get' | 'post'; options?: RequestOptions; says: string; gives: string | null | undefined }>([
  { to: 'post', says: 'success', gives: null },
  { to: 'post', says: '\n<!DOCTYPE html>Hotel WiFi', gives: undefined },
  { to: 'post', options: { text: true }, says: 'success', gives: 'success' },
  { to: 'post', options: { text: true }, says: 'Failed', gives: null },
  { to: 'post', options: { text: true }, says: 'false', gives: null },
  { to: 'post', options: { text: true }, says: '<html>Hotel WiFi</html>', gives: undefined },
  { to: 'post', options: { isReading: true }, says: 'success', gives: undefined },
  { to: 'post', options: { isReading: true, text: true }, says: 'success', gives: 'success' },
  { to: 'get', says: 'success', gives: undefined },
  { to: 'get', options: { isReading: false }, says: 'success', gives: null },
])('$to with $options, answered with $says, gives $gives', async ({ to, options, says, gives }) => {
  backend().controls.trouble({ path: 'setting/config', body: says })
  const answer = request[to]('api/v1/system/setting/config', {}, options).catch(() => undefined)
  expect(await answer).toBe(gives)
})

it('a record without its inner part costs the page that row, and no other one', async () => {
  const body = JSON.stringify({
    items: [{ course: { id: '1' } }, {}, { course: { id: '3' } }],
    recordCount: 9,
  })
  backend().controls.trouble({ path: 'setting/config', body })
  const page = await request.page('api/v1/system/setting/config', {}, (sent: { course: { id: string } }) => ({
    id: sent.course.id,
  }))
  expect(page).toMatchObject({ items: [{ id: '1' }, { id: '3' }], delivered: 3, recordCount: 9 })
})

it('a list of ids has no empty ones', async () => {
  backend().controls.trouble({ path: 'setting/config', body: '["7", null]' })
  expect(await request.list('api/v1/system/setting/config')).toEqual(['7'])
})

it('a page may be the bare list of its rows: an empty entry is no end', async () => {
  backend().controls.trouble({ path: 'setting/config', body: '[{ "id": "1" }, null]' })
  const page = await request.page('api/v1/system/setting/config', { page: 1, pageSize: 2 })
  expect(page).toMatchObject({ items: [{ id: '1' }], delivered: 2, recordCount: undefined })
})

it('null is a missing field or entry, but where the call says otherwise, and between plain values', async () => {
  const sent = [
    { id: '7', endTime: null, result: { score: null }, parts: [null, { id: '8' }], days: [1, null] },
    null,
  ]
  backend().controls.trouble({ path: 'setting/config', body: JSON.stringify(sent) })
  const ask = (telling?: string[]) => request.get('api/v1/system/setting/config', {}, { telling })
  expect(await ask()).toEqual([{ id: '7', result: {}, parts: [{ id: '8' }], days: [1, null] }])
  expect(await ask(['score', 'parts', 'items'])).toEqual([
    { id: '7', result: { score: null }, parts: [null, { id: '8' }], days: [1, null] },
    null,
  ])
})

it.each([
  { body: '', what: 'nothing' },
  { body: 'null', what: 'null' },
])('where a record is needed, $what is a failure', async ({ body }) => {
  backend().controls.trouble({ path: 'setting/config', body })
  expect(await request.get('api/v1/system/setting/config')).toBeNull()
  await expect(request.record('api/v1/system/setting/config')).rejects.toThrow()
})

/** What the platform says of a list, and how many rows it then has on all pages; undefined while nobody knows. */
it.each([
  { says: 25, page: 1, rows: 10, has: 25 },
  { page: 1, rows: 10 },
  { says: 0, page: 2, rows: 10 },
  { says: 10, page: 2, rows: 10 },
  { says: 0, page: 2, rows: 4, has: 14 },
  { page: 3, rows: 0, has: 20 },
  { says: 15, page: 3, rows: 0, has: 15 },
  { start: 10, rows: 4, has: 14 },
  { page: 1, rows: 0, has: 0 },
])(
  'a list with $rows rows on page $page, counted as $says, has $has',
  async ({ says, rows, has, ...from }) => {
    const items = Array.from({ length: rows }, (_, at) => `${from.page} ${at}`)
    const body = JSON.stringify({ items, recordCount: says })
    backend().controls.trouble({ path: 'setting/config', body })
    const page = await request.page('api/v1/system/setting/config', { ...from, pageSize: 10 })
    expect(page.recordCount).toBe(has)
  },
)

/** Numbers stand for records, letters for rows without an id, and a dash for what was withdrawn. */
const rowsOf = (page: string) =>
  [...page].map((row) => (row === '-' ? null : Number(row) ? { id: Number(row) } : { name: row }))

it.each([
  { pages: ['12', '34'], has: 4 },
  { pages: ['12', '3'], has: 3 },
  { pages: ['ab', 'ac'], has: 4 },
  { pages: ['12', '--', '--', '3-'], has: 8 },
  // All rows, whatever page is asked for.
  { pages: ['123'], has: 3 },
  // Three rows of one kind, as the platform itself says.
  { pages: ['aa', 'a'], says: 3, has: 3 },
])('a list of the pages $pages ends where the last one comes again', async ({ pages, says, has }) => {
  const ask = (
    page: number,
    pageSize = 2,
    rows = pages[page - 1] ?? pages.at(-1)!,
  ): Promise<Page<unknown>> => {
    const body = JSON.stringify({ items: rowsOf(rows), recordCount: says })
    backend().controls.trouble({ path: 'setting/config', body, times: 1 })
    // Some lists are asked for as they are at the moment.
    return request.page('api/v1/system/setting/config', { page, pageSize, currentTime: Math.random() })
  }
  const last = pages.length
  const end = { items: [], delivered: 0, recordCount: has }
  for (const [at, { length }] of pages.entries())
    expect(await ask(at + 1)).toMatchObject({ delivered: length })
  expect(await ask(last + 1)).toMatchObject(end)
  expect(await ask(last + 2)).toMatchObject(end)
  // Read again, it stands there again: also where all pages are asked for as one.
  expect(await ask(last)).toMatchObject({ delivered: pages.at(-1)!.length })
  expect(await ask(1, last * 2, pages.join(''))).toMatchObject({ delivered: pages.join('').length })
  expect(await ask(last + 1)).toMatchObject(end)
})

it('an uncounted list is read to its end, though its rows come in longer pages, too', async () => {
  const rows = Array.from({ length: 35 }, (_, at) => ({ id: `row-${at + 1}` }))
  const fetchPage = (page: number, pageSize: number): Promise<Page<{ id: string }>> => {
    const body = JSON.stringify(rows.slice((page - 1) * pageSize, page * pageSize))
    backend().controls.trouble({ path: 'setting/config', body, times: 1 })
    return request.page('api/v1/system/setting/config', { page, pageSize })
  }
  const list = usePagedList(fetchPage)
  await list.loadMore()
  // Something else reads more of them at once.
  await fetchPage(1, 20)
  await list.loadMore()
  expect(list.rows.value).toHaveLength(20)

  await list.refresh()
  list.remove('row-19')
  for (let reads = 0; reads < 4 && !list.isAtEnd.value; reads += 1) await list.loadMore()
  expect(list.rows.value).toEqual(rows.filter(({ id }) => id !== 'row-19'))
})

it.each([
  {
    url: 'https://edition.example/oauth//api/v1/x?u=a//b',
    address: 'https://site.example/oauth/api/v1/x?u=a//b',
  },
  { url: 'api/v1/x?link=shop.com/y', address: 'https://site.example/api/v1/x?link=shop.com/y' },
  { url: 'https://other.com/collect', address: 'https://other.com/collect' },
  { url: 'https://edition.example/cloud-center/z', address: 'https://edition.example/cloud-center/z' },
  { url: 'api/v1/x', found: '0', address: 'https://edition.example/api/v1/x' },
  { url: 'api/v1/x', hasSwitch: false, address: 'https://edition.example/api/v1/x' },
])('on a chosen site $url goes to $address', ({ url, address, found = '1', hasSwitch = true }) => {
  window._isOpenChangeSite_ = hasSwitch
  const ownDomain = window._domain_
  window._domain_ = 'https://edition.example/app/share'
  localStorage.setItem('_app_url_temp_root', 'https://site.example')
  localStorage.setItem('_app_url_temp_changeCompanyName', found)
  expect(requestAddress(url)).toBe(address)
  window._domain_ = ownDomain
  window._isOpenChangeSite_ = false
})
