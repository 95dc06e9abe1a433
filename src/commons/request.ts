import { exchangeBeyondPage, RequestFailure, type Answer } from './httpClient'
import { exchangeWithSecondTry } from './secondTry'
import { encrypt } from './session/crypto'
import type { Page } from './lists/usePagedList'
import { isPlatformAddress, requestAddress } from './address/platformAddress'
import { platformJson } from './platformJson'
import { accessTokenOf, linkSession } from './session/sessionToken'

/**
 * The one way to the backend. Every request passes the same rules: the chosen site, form bodies, protected
 * fields, the session token, what a refused session means, and that `null` is a missing field or entry.
 */
export const request = {
  /** What the answer is, or nothing: some have no body. */
  get: <T>(url: string, params?: Params, options?: RequestOptions): Promise<T | null> =>
    send<T>({ ...options, method: 'get', url, params }),
  /** A record that is always there. Where a reading is answered with nothing, the platform has it no more. */
  record: <T>(url: string, params?: Params, options?: RequestOptions): Promise<T> =>
    promised(request.get<T>(url, params, options), options?.isReading === false ? 'unanswered' : 'missing'),
  /** A list, without empty entries, also among plain values. With nothing to list, some answers have no body. */
  list: async <Row>(url: string, params?: Params, options?: RequestOptions): Promise<Row[]> =>
    ((await request.get<Row[]>(url, params, options)) ?? []).filter((row) => row !== null),
  /** A page of a list. `rowOf` puts each row right. */
  page: fetchPage,
  /** What has gone through may be answered with nothing at all. Where the answer is what counts, it is `promised`. */
  post: <T>(url: string, body?: Body, options?: RequestOptions): Promise<T | null> =>
    send<T>({ ...options, method: 'post', url, body }),
  put: <T>(url: string, body?: Body, options?: RequestOptions): Promise<T | null> =>
    send<T>({ ...options, method: 'put', url, body }),
  delete: <T>(url: string, body?: Body, options?: RequestOptions): Promise<T | null> =>
    send<T>({ ...options, method: 'delete', url, body }),
}

/** For what can't go on without an answer: none is a failure. */
export async function promised<T>(
  asked: Promise<T | null>,
  instead: 'unanswered' | 'missing' = 'unanswered',
): Promise<T> {
  const answer = await asked
  if (answer === null) throw new RequestFailure(instead, 200)
  return answer
}

/** With nothing to list, the platform leaves parts out. Some pages are the bare list of their rows. */
function fetchPage<Row>(url: string, params: Params): Promise<Page<Row>>
function fetchPage<Sent, Row>(
  url: string,
  params: Params,
  rowOf: (sent: Sent, at: number) => Row,
  options?: RequestOptions,
): Promise<Page<Row>>
async function fetchPage<Sent, Row>(
  url: string,
  params: Params,
  rowOf = (sent: Sent, _at: number): Row => sent as unknown as Row,
  options?: RequestOptions,
): Promise<Page<Row>> {
  // An empty entry counts: without it, a full page would pass for the last one.
  const telling = [...(options?.telling ?? []), 'items']
  const answer = await request.get<Partial<Page<Sent>> | Sent[]>(url, params, { ...options, telling })
  const { items, recordCount, index } = Array.isArray(answer) ? { items: answer } : (answer ?? {})
  const sent = items ?? []
  const end = endIfRepeated(url, params, sent, recordCount)
  if (end !== undefined) return { items: [], delivered: 0, recordCount: end, index }
  return {
    items: soundRows(sent, rowOf),
    delivered: sent.length,
    recordCount: countOf(sent.length, recordCount, params),
    index,
  }
}

/**
 * How many rows all pages have. The platform doesn't count every list: it then says 0 or nothing. A page that isn't full
 * is the last one, and tells as well; before it comes, nobody knows.
 */
function countOf(delivered: number, recordCount = 0, params: Params): number | undefined {
  const passed = rowsBefore(params) + delivered
  if (recordCount >= passed || (recordCount && !delivered)) return recordCount
  return delivered < Number(params.pageSize ?? Infinity) ? passed : undefined
}

function rowsBefore({ page = 1, pageSize = Infinity, start }: Params): number {
  return Number(start ?? (page === 1 ? 0 : (Number(page) - 1) * Number(pageSize)))
}

/** The page of each list that has come last: where the next one begins, how many rows there were by then, and which it holds. */
const lastPages = new Map<string, { next: number; end: number; ids: string }>()

/**
 * Some platforms give the last page again for each one behind it, others all rows whatever page is asked for. Such a list
 * would have no end: where a page brings what has come already, this tells how many rows there are. What the platform
 * counts is no repetition, though it may look the same.
 */
function endIfRepeated(url: string, params: Params, rows: unknown[], recordCount = 0): number | undefined {
  const { page: _page, pageSize: _pageSize, start: _start, currentTime: _now, ...which } = params
  const list = withQuery(url, which)
  const before = rowsBefore(params)
  const end = before + rows.length
  // Withdrawn rows are empty, and all alike.
  const known = rows.filter((row) => row !== null) as { id?: unknown }[]
  const ids = known.map((row) => row.id || JSON.stringify(row)).join()
  const last = lastPages.get(list)
  // The last one may have been longer: whoever comes back to a list reads its pages as one. What lies within it comes
  // rightly again.
  const isKnown = !!ids && !!last && last.next <= before && `,${last.ids}`.endsWith(`,${ids}`)
  if (isKnown && recordCount < end) return last.end
  lastPages.set(list, { next: before + Number(params.pageSize ?? Infinity), end, ids })
  return undefined
}

/** A record without its inner part costs the list that one row. Where none is sound, there is more wrong. */
function soundRows<Sent, Row>(all: Sent[], rowOf: (sent: Sent, at: number) => Row): Row[] {
  const rows: Row[] = []
  for (const [at, sent] of all.entries()) {
    if (sent === null) continue
    try {
      rows.push(rowOf(sent, at))
    } catch (failure) {
      if (at === all.length - 1 && !rows.length) throw failure
      console.error(failure)
    }
  }
  return rows
}

type Params = Record<string, string | number | boolean | null | undefined>

/** A body travels as a form. With `encrypt` true, the value of every field is protected. */
export type Body = FormData | object

export type RequestOptions = {
  /** The body travels as JSON instead of as a form. */
  json?: boolean
  /** Milliseconds. */
  timeout?: number
  signal?: AbortSignal
  /** Hears what part of the body has left the phone, from 0 to 1. */
  onUpload?: (part: number) => void
  /**
   * A mere word ("success") is an answer, and comes as it stands: for what the platform has done only if it says so. One
   * that says no ("fail", `false`, 0) is none. Without this, no word is an answer, and any fails what is `isReading`.
   */
  text?: boolean
  /** Fields in which `null` says something: see `platformJson`. Everywhere else, it is a missing field or entry. */
  telling?: readonly string[]
  /**
   * It only reads, or does no harm a second time: it is sent again where its answer is lost, or where it still hangs when
   * the network comes back. So is every GET that doesn't say otherwise. One that costs something, counts once or would be
   * refused then must say so.
   */
  isReading?: boolean
  /** The request reaches the backend even if the page is closed meanwhile. */
  outlivesPage?: boolean
}

/** Who holds the session: it gives the token and hears when the backend refuses it. */
export type SessionHolder = {
  token: () => string
  refused: (refusal: { errorCode: string }) => void
}

let session: SessionHolder = { token: () => '', refused: () => undefined }

export function connectSession(holder: SessionHolder): void {
  session = holder
}

/** Somebody has signed in here. A visitor whose link has brought a session hasn't. */
export function isSignedIn(): boolean {
  return !!session.token()
}

/** What is read in somebody else's name, and with their session. */
let readAs: { session: string; paths: readonly string[] } | undefined

/**
 * An editor looks at a page as one of its readers: what the page reads under these paths is asked for with the
 * reader's session, until the given function is called. Everything else stays the learner's own.
 */
export function readWithSession(session: string, paths: readonly string[]): () => void {
  const reading = { session, paths }
  readAs = reading
  return () => {
    if (readAs === reading) readAs = undefined
  }
}

async function send<T>({
  method,
  url,
  params,
  body,
  json,
  text,
  telling,
  outlivesPage,
  timeout = usualTimeout(url),
  isReading = method === 'get',
  ...rest
}: RequestOptions & { method: string; url: string; params?: Params; body?: Body }): Promise<T | null> {
  const address = requestAddress(url)
  const authorization = authorizationFor(address, method)
  const answer = await (outlivesPage ? exchangeBeyondPage : exchangeWithSecondTry)({
    ...rest,
    method: method.toUpperCase(),
    url: withQuery(address, params),
    headers: {
      Accept: 'application/json, text/plain, */*',
      ...(authorization !== undefined && { Authorization: authorization }),
      ...(json && { 'Content-Type': 'application/json' }),
    },
    body: method === 'get' ? undefined : wireBody(body, json),
    timeout,
    isReading,
  })
  if (answer.status >= 300) throw refusalOf(answer, authorization)
  const data = answer.text ? jsonOf(answer.text, telling) : null
  if (data === undefined) {
    // Not the platform's word, but somebody's page (a hotel's, a gateway's). And no reading may end in an empty screen.
    const isPage = answer.text.trimStart().startsWith('<')
    if (isPage || (isReading && !text)) throw new RequestFailure('unreadable', answer.status)
  }
  const said = data === undefined && text ? answer.text : data
  // Some answers have no body where others bring a record: callers test for null alone.
  return said === undefined || said === '' || (text && saysNo(said)) ? null : (said as T)
}

function saysNo(said: unknown): boolean {
  return !said || (typeof said === 'string' && /^\s*(fail|error|false)/i.test(said))
}

/** Undefined where the text is none. */
function jsonOf(text: string, telling?: readonly string[]): unknown {
  try {
    return platformJson(text, telling)
  } catch {
    return undefined
  }
}

function usualTimeout(url: string): number {
  if (url.includes('/human/file')) return 480_000
  if (url.includes('exam/game-section/front/enter')) return 20_000
  return 30_000
}

function wireBody(body: Body = {}, asJson?: boolean): FormData | URLSearchParams | string {
  if (body instanceof FormData) return body
  const fields = protectedFields(body)
  return asJson ? JSON.stringify(fields) : formOf(fields)
}

/** The marker `encrypt` itself never travels. */
function protectedFields(body: object): object {
  if (!('encrypt' in body)) return body
  const { encrypt: isProtected, ...fields } = body
  if (isProtected !== true) return fields
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, encrypt(asText(value))]))
}

/** Missing values do not travel. */
function formOf(fields: object): URLSearchParams {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value != null) form.append(name, String(asText(value)))
  }
  return form
}

/** Lists and records travel as JSON text inside a form or a protected field. */
function asText<T>(value: T): T | string {
  return value && typeof value === 'object' ? JSON.stringify(value) : value
}

function withQuery(address: string, params: Params = {}): string {
  const query = formOf(params).toString()
  return query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address
}

/** Nothing for foreign hosts, and where the session begins. */
function authorizationFor(address: string, method: string): string | undefined {
  if (!isPlatformAddress(address) || address.includes('api/v1/auth')) return undefined
  const isReadAs = method === 'get' && readAs?.paths.some((path) => address.includes(path))
  return isReadAs ? readAs!.session : currentToken()
}

/** What a refusal means. Callers log it: the token and what a form held must not stand in it. */
function refusalOf({ status, text }: Answer, authorization?: string): RequestFailure {
  const reason = jsonOf(text)
  // A firewall, or what guards the platform from a rush, has a page of its own. The platform itself has said nothing.
  if (status === 403 && text && reason === undefined) return new RequestFailure('unreadable', status)
  if (status !== 401) return new RequestFailure('refused', status, reason)
  const errorCode = String((reason as { errorCode?: string | number } | undefined)?.errorCode ?? '')
  // A late answer to the former session must not end the present one, nor may a foreign host.
  if (authorization === currentToken()) session.refused({ errorCode })
  // The learner reads the reason in a box: callers find nothing more to tell.
  return new RequestFailure('refused', status, isForcedSignOut(errorCode) ? {} : reason)
}

/** The firm allows one device at a time. */
export const signedInElsewhere = '90901'
const takenOutByAdministrator = '90902'

/** Refusals that end the session with a message. */
export function isForcedSignOut(errorCode: string): boolean {
  return errorCode === signedInElsewhere || errorCode === takenOutByAdministrator
}

function currentToken(): string {
  return session.token() || linkSession()
}

/** The session's access token, for addresses that must carry it themselves. */
export function accessToken(): string {
  return accessTokenOf(currentToken())
}
