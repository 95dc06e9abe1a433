/*
 * Runs tables of addresses through the judgements on opening, on passing the session and on
 * uploads. One domain and one phone shell hold for all tables, while the lists of folders and
 * sites are stubbed inside single tests and undone after each. A yes to opening says nothing about
 * the session, so the first table asks both.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { isOpenableAddress, isUploadedPage, mayReceiveSession } from './outsideAddress'
import type { PhoneShell } from '@/commons/plugin/shell'

const ownDomain = window._domain_
// The `file:` rows need a storage folder: without a shell only the app's own folder counts, and
// downloads would be refused.
beforeAll(() => {
  window._domain_ = 'https://learn.example/app/share'
  window.phoneShell = { files: { storageDirectory: 'file:///app/' } } as PhoneShell
})
afterAll(() => {
  window._domain_ = ownDomain
  delete window.phoneShell
})

afterEach(() => vi.unstubAllEnvs())

it.each([
  { address: 'https://other.example/a', opens: true, session: false },
  { address: 'https://learn.example/link-pc/x?a=1', opens: true, session: true },
  { address: 'https://learn.example/app/files/7/link-pc?a=1', opens: true, session: false },
  { address: 'https://learn.example/v1021//App/x%2f..%5C%66iles;a/7/a.html', opens: true, session: false },
  { address: 'https://learn.example/api/v1/human/file/download?id=7', opens: true, session: false },
  { address: 'https://learn.example.evil.example/x', opens: true, session: false },
  { address: 'https://learn.example@evil.example/x', opens: true, session: false },
  { address: 'http://learn.example/x', opens: true, session: false },
  { address: 'ftp://files.example/x.pdf', opens: true, session: false },
  { address: 'file:///app/download_files/7/a.pdf', opens: true, session: false },
  { address: 'file:///app/download_files_7/a.pdf', opens: true, session: false },
  { address: 'file:///app/databases/a.db', opens: false, session: false },
  { address: 'file:///app/download_files/7/../../databases/a.db', opens: false, session: false },
  { address: 'file:///app/download_files/..%2Fdatabases/a.db', opens: false, session: false },
  { address: '  javascript:alert(1)', opens: false, session: false },
  { address: 'java\nscript:alert(1)', opens: false, session: false },
  { address: 'data:text/html,<script>1</script>', opens: false, session: false },
  { address: '', opens: false, session: false },
])('"$address": opens $opens, receives the session $session', ({ address, opens, session }) => {
  expect(isOpenableAddress(address)).toBe(opens)
  expect(mayReceiveSession(address)).toBe(session)
})

// The path decides, not the query: `a.html?b.pdf` still ends in `.html`. A `;` or `%3F` rules the
// name out despite its last letters, while a blank becomes `%20` and passes.
it.each([
  { address: '/app/files/7/a.html', isPage: true },
  { address: '/app/files/7/a.svg', isPage: true },
  { address: '/api/v1/human/file/preview/7', isPage: true },
  { address: '/app/files/7/a.html;b.pdf', isPage: true },
  { address: '/app/files/7/a.html%3Fb.pdf', isPage: true },
  { address: '/app/files/7/a.html?b.pdf', isPage: true },
  { address: '/app/files/7/%E5%AE%89 2.PDF', isPage: false },
  { address: '/app/files/7/%E5%AE%89%26%2B%2C.docx', isPage: false },
  { address: '/app/pages/a.html', isPage: false },
  { address: 'https://other.example/app/files/7/a.html', isPage: false },
])('$address is a page that somebody has uploaded here: $isPage', ({ address, isPage }) => {
  expect(isUploadedPage(address)).toBe(isPage)
})

// Blanks around an entry don't count, and a bare `/`, with which every path begins, must not turn
// all pages into uploads.
it.each([
  { folders: ' /app/files/ , ', address: '/app/files/7/a.html', isPage: true },
  { folders: '/', address: '/app/pages/a.html', isPage: false },
])('with uploads below $folders, $address is one: $isPage', ({ folders, address, isPage }) => {
  vi.stubEnv('VITE_UPLOAD_PATHS', folders)
  expect(isUploadedPage(address)).toBe(isPage)
})

it.each([
  { address: 'https://light.example/course/7', session: true },
  { address: 'http://light.example/course/7', session: false },
  { address: 'https://h5.light.example/course/7', session: false },
])('$address of the light-learning site receives the session: $session', ({ address, session }) => {
  for (const site of ['light.example', 'http://light.example/']) {
    vi.stubEnv('VITE_LIGHT_LEARNING_SITE', site)
    expect(mayReceiveSession(address)).toBe(session)
  }
})
