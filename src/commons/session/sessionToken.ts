import { fileServicePath } from '@/commons/address/uploads'
import { readText, removeStored, writeText } from '@/commons/storage'

/** The session token as the phone keeps it: its type, "__" and the access token. Empty while nobody is signed in. */
export function savedSession(): string {
  return behind('=', readText('save_cookie'))
}

/** Access tokens may hold "__" and end in "=". */
export function accessTokenOf(session: string): string {
  return behind('__', session)
}

/** Keeps a new session where every start of the app finds it. */
export function keepSession(session: string, seconds: number): void {
  setSessionCookie(session, seconds)
  forgetLinkToken()
  writeText('save_cookie', `authorization=${session}`)
  writeText('user_logout_state', 'false')
}

/**
 * Pictures of the file service come with the cookie. No other address may: a text of somebody else could hold a picture
 * whose address spends points or votes, in the name of whoever reads it.
 */
export function setSessionCookie(session: string, seconds: number): void {
  const isProtected = location.protocol === 'https:' ? '; Secure' : ''
  const write = (value: string, lifetime: number, path: string): void => {
    document.cookie = `authorization=${value}; max-age=${lifetime}; path=${path}; SameSite=Lax${isProtected}`
  }
  const fileService = fileServicePath()
  if (fileService) write(session, seconds, fileService)
  // Earlier releases sent it everywhere.
  write('', 0, '/')
}

/** The platform knows when the session ends: the cookie need not. */
const longEnoughSeconds = 30 * 24 * 60 * 60

/** For each start: iPhones drop a cookie that a page has written after seven days, though the session goes on. */
export function renewSessionCookie(): void {
  const session = savedSession()
  if (session) setSessionCookie(session, longEnoughSeconds)
}

function behind(mark: string, text: string): string {
  return text.includes(mark) ? text.slice(text.indexOf(mark) + mark.length) : ''
}

/*
 * Pages that a messenger opens bring the token of a sign-in made elsewhere. It serves this visit until somebody
 * signs in or the session ends.
 */

const linkKey = 'link_token'
let linkToken: string | undefined

/** Takes the token out of the page's address. It has to happen before the router reads that. */
export function takeLinkToken(): void {
  const [page = '', ...route] = location.href.split('#')
  const parts = [page, ...(route.length ? [route.join('#')] : [])].map(splitToken)
  const token = parts.find((part) => part.token)?.token
  if (!token) return
  linkToken = token
  writeText(linkKey, token, 'sessionStorage')
  cleanAddress(parts.map(({ rest }) => rest).join('#'))
}

/** Learners share the page's address: what a link has brought for the app alone must not stay in it. */
export function cleanAddress(address: string): void {
  try {
    history.replaceState(history.state, '', address)
  } catch (error) {
    // Pages in a phone's file system may be refused a new address. Nobody can open theirs elsewhere.
    console.warn(String(error))
  }
}

export function linkSession(): string {
  linkToken ??= readText(linkKey, 'sessionStorage')
  return linkToken && `Bearer__${linkToken}`
}

export function forgetLinkToken(): void {
  linkToken = ''
  removeStored(linkKey, 'sessionStorage')
}

function splitToken(address: string): { rest: string; token?: string } {
  const [path = '', ...query] = address.split('?')
  const values = query.join('?').split('&')
  const others = values.filter((value) => !value.startsWith('token=')).join('&')
  const token = values.find((value) => value.startsWith('token='))?.slice('token='.length)
  return { rest: others ? `${path}?${others}` : path, token }
}
