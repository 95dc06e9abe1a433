import { existsSync } from 'node:fs'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import {
  convertFileURL,
  convertShareUrlURL,
  getFilePreviewUrl,
  getModuleCoverUrl,
  getQueryStringByUrl,
  getResourceUrl,
  replaceToken,
  withoutSession,
} from './addresses'
import { drawingOf, getCoverUrl, type CoverType } from '@/commons/look/covers'
import { connectSession } from '@/commons/request'
import { root } from '@/commons/root'

const device = vi.hoisted(() => ({ isBrowser: false }))
vi.mock('@/commons/env', async (original) => ({
  ...(await original<object>()),
  get isBrowser() {
    return device.isBrowser
  },
}))

const ownDomain = window._domain_
beforeEach(() => {
  device.isBrowser = false
  window._domain_ = 'https://learn.example/app/share'
  connectSession({ token: () => 'Bearer__t0$&ken', refused: () => undefined })
})
afterEach(() => {
  window._domain_ = ownDomain
  history.replaceState(null, '', '/')
})

it.each([
  {
    cover: () => getModuleCoverUrl('http://other.example/a.png', 'course'),
    is: 'http://other.example/a.png',
  },
  { cover: () => getModuleCoverUrl('files/a.png', 'course'), is: 'https://learn.example/files/a.png' },
  ...['https://learn.example/', ''].map((site) => ({
    cover: () => getModuleCoverUrl(`${site}api/v1/human/file/..%2\tf../draw`, 'course'),
    is: '/src/assets/covers/course.svg?no-inline',
  })),
  { cover: () => getModuleCoverUrl('', 'course'), is: '/src/assets/covers/course.svg?no-inline' },
  {
    cover: () => getModuleCoverUrl(null, 'course', true),
    is: 'https://learn.example/app/wechat/static/covers/course.png',
  },
])('a cover lies at $is', ({ cover, is }) => {
  expect(cover()).toBe(is)
})

it('each drawing is there for messengers, too', () => {
  const missing = Object.values(drawingOf).filter((name) => !existsSync(`public/static/covers/${name}.png`))
  expect(missing).toEqual([])
})

it('has no default cover for an id or an unknown kind', () => {
  expect(() => getCoverUrl('7', 'course')).toThrow('禁止通过id访问封面图')
  expect(() => getCoverUrl('', 'foo' as CoverType)).toThrow('[foo],the bussiness is not default coverImage')
})

it('a stored file lies on the platform, at a computer, too', () => {
  device.isBrowser = true
  expect(convertFileURL('files/a.mp4')).toBe('files/a.mp4')
  expect(convertFileURL('files/a.png')).toBe('https://learn.example/files/a.png')
})

it('takes a learning file from the server that holds it', () => {
  const server = (id: string) => ({
    id,
    name: id,
    viewUrl: `https://${id}.example`,
    cdnViewUrl: '',
    courseScormFileUrl: '',
    courseScormWebUrl: `https://${id}.example/scorm`,
  })
  root.global.resourceConfigs = [server('default'), server('second')]
  root.global.cloudCdnPreviewAddress = 'https://cloud.example'

  expect(getResourceUrl(undefined, 'viewUrl', ' a b.pdf ')).toBe('https://default.example/ab.pdf')
  expect(getResourceUrl('second', 'courseScormWebUrl')).toBe('https://second.example/scorm')
  expect(getResourceUrl('removed', 'viewUrl', 'a.pdf')).toBe('https://default.example/a.pdf')
  expect(getResourceUrl('second', 'viewUrl', 'a.pdf', 1)).toBe('https://cloud.example/a.pdf')
  expect(getResourceUrl('second', 'viewUrl', 'a.pdf', true)).toBe('https://second.example/a.pdf')
})

it('shares a page of the app under its public address', () => {
  const path = '/#/knowledgeDetail?id=7'
  expect(convertShareUrlURL(path)).toBe(`https://learn.example/app/share/${path}`)
  window._domain_ = 'https://firm.saas.example/app/share'
  expect(convertShareUrlURL(path)).toBe(
    `https://firm.saas.example/saas/share/?domain=https://firm.saas.example&key=firm${path}`,
  )
  device.isBrowser = true
  expect(convertShareUrlURL(path)).toBe(path)
})

it('hands the token over as it is, and once, to sites that may have it', () => {
  const address = 'https://x.example/{token}/{token}'
  expect(replaceToken(address)).toBe(address)
  vi.stubEnv('VITE_TRUSTED_SITES', 'https://x.example')
  expect(replaceToken(address)).toBe('https://x.example/t0$&ken/%7Btoken%7D')
  expect(replaceToken('https://x.example\\@evil.example/?t={token}')).toBe(
    'https://x.example/@evil.example/?t=t0$&ken',
  )
  expect(getFilePreviewUrl('7')).toBe(
    'https://learn.example/api/v1/human/file/preview/7?access_token=t0%24%26ken',
  )
})

it.each([
  {
    page: 'https://learn.example/app/discover/#/discover?code=o1&name=%E5%AD%A6%20%E4%B9%A0&token=',
    gets: 't0$&ken',
  },
  { page: 'https://learn.example/app/wechat/help.html?from=2026-01-01%2009:00&t=', gets: 't0$&ken' },
  { page: `${location.origin}/help/index.html?t=`, gets: 't0$&ken' },
  { page: 'https://partner.example/a.html?back=https%3A%2F%2Fother.example%2F&t=', gets: 't0$&ken' },
  { page: 'https://a@learn.example/help.html?t=' },
  { page: 'https://learn.example:8443/help.html?t=' },
  // This app would hand it on to the address that its own names, wherever it lies.
  { page: `${location.origin}/#/home/discovery?address=https://other.example/` },
  { page: `${location.origin}/app/share/#/home/discovery?address=https%3A%2F%2Fother.example%2F%3Ft=` },
  { page: `${location.origin}/nowhere/#/jumpOut/https%253A%252F%252Fother.example%252F%253Ft=` },
  { page: `${location.origin}/index%252ehtml#/jumpOut/https:` },
  { page: 'https://learn.example/#/study/courseUrl?url=other.example%3Ft=' },
  { page: 'https://learn.example/#/study/courseUrl?url=other%2Eexample%3Ft=' },
  { page: 'https://learn.example/#/resourcesUrl?address=%5C%5Cintranet%3Ft=' },
  { page: 'https://learn.example/#/resourcesUrl?address=%2Fapp%2Ffiles%2F7%3Ft=' },
  { page: 'https://learn.example/#/login?loginPath=/jumpOut/https%3A%2F%2Fother.example%2F%3Fa&baodao=' },
  { page: `${location.origin}/help/../dingtalk-auth.html?code=x&state=F,/x@redirect=` },
  { page: 'https://learn.example/?routerPath=%u002fjumpOut%u002f' },
])('$page receives the token: $gets', ({ page, gets = '{token}' }) => {
  vi.stubEnv('VITE_TRUSTED_SITES', `${location.origin},https://partner.example`)
  expect(replaceToken(`${page}{token}`)).toBe(page + gets)
})

it('takes the session out of what others get to see, however it is written', () => {
  const address = 'https://learn.example/file/7'
  expect(withoutSession(address)).toBe(address)
  expect(withoutSession(`${address}?access_token=t0$&ken`)).toBe(`${address}?access_token=`)
  expect(withoutSession(`${address}/t0%24%26ken`)).toBe(`${address}/`)
})

it.each([
  { address: 'learn.example', value: null },
  { address: 'https://learn.example/?id=%u5B66%E4%B9%A0&idx=1', value: '学习' },
  { address: 'https://learn.example/?idx=1', value: null },
  { address: 'https://learn.example/?a=/b?c&id=/x%E5', value: '/x%E5' },
])('the id in $address is $value', ({ address, value }) => {
  expect(getQueryStringByUrl('id', address)).toBe(value)
})
