import axios, { type AxiosProgressEvent, type InternalAxiosRequestConfig } from 'axios'
import { encrypt } from './crypto'
import { isPlatformAddress, requestAddress } from './platformAddress'

/**
 * The one way to the backend. Every request passes the same rules: the chosen site, form bodies, protected
 * fields, the session token, and what a refused session means.
 */
export const request = {
  get: <T>(url: string, params?: Params, options?: RequestOptions): Promise<T> =>
    send<T>({ ...options, method: 'get', url, params: withoutMissing(params) }),
  post: <T>(url: string, body?: Body, options?: RequestOptions): Promise<T> =>
    send<T>({ ...options, method: 'post', url, body }),
  put: <T>(url: string, body?: Body, options?: RequestOptions): Promise<T> =>
    send<T>({ ...options, method: 'put', url, body }),
  delete: <T>(url: string, body?: Body, options?: RequestOptions): Promise<T> =>
    send<T>({ ...options, method: 'delete', url, body }),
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
  onUploadProgress?: (progress: AxiosProgressEvent) => void
  /** The answer is a plain text, not JSON. */
  text?: boolean
}

/** Who holds the session: it gives the token and hears when the backend refuses it. */
export type SessionHolder = {
  token: () => string
  refused: (refusal: { token: string; errorCode: string }) => void
}

let session: SessionHolder = { token: () => '', refused: () => undefined }

export function connectSession(holder: SessionHolder): void {
  session = holder
}

const http = axios.create({
  timeout: 30_000,
  responseType: 'json',
  // An answer that should be JSON and is not (a hotel's sign-in page, say) is a failure, not an empty screen.
  transitional: { silentJSONParsing: false },
})

async function send<T>(
  options: RequestOptions & { method: string; url: string; params?: object; body?: Body },
): Promise<T> {
  const { json, text, body, url, timeout = usualTimeout(url), ...rest } = options
  const answer = await http.request<T>({
    ...rest,
    url: requestAddress(url),
    timeout,
    data: json || body instanceof FormData ? body : formBody(body),
    ...(text && { responseType: 'text', transitional: { silentJSONParsing: true } }),
  })
  return answer.data
}

function usualTimeout(url: string): number | undefined {
  if (url.includes('/human/file')) return 480_000
  if (url.includes('exam/game-section/front/enter')) return 20_000
  return undefined
}

/** Lists and records travel as JSON text inside the form; missing values do not travel. */
function formBody(body: object = {}): URLSearchParams {
  const { encrypt: isProtected, ...fields } = body as { encrypt?: boolean } & Record<string, unknown>
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value == null) continue
    const plain = typeof value === 'object' ? JSON.stringify(value) : value
    form.append(name, String(isProtected ? encrypt(plain) : plain))
  }
  return form
}

function withoutMissing(params: Params = {}): Params {
  return Object.fromEntries(Object.entries(params).filter(([, value]) => value != null))
}

http.interceptors.request.use((config: InternalAxiosRequestConfig) => {
  const url = config.url ?? ''
  const takesToken = isPlatformAddress(url) && !url.includes('api/v1/auth')
  if (takesToken) config.headers.set('Authorization', session.token() || tokenInPageAddress())
  return config
})

http.interceptors.response.use(undefined, (failure: unknown) => {
  if (axios.isAxiosError<{ errorCode?: string | number }>(failure) && failure.response?.status === 401) {
    session.refused({
      token: String(failure.config?.headers.get('Authorization') ?? ''),
      errorCode: String(failure.response.data?.errorCode ?? ''),
    })
  }
  throw failure
})

/** Pages that a messenger opens bring the token of a sign-in made elsewhere. */
function tokenInPageAddress(): string {
  const token = /token=([^&#]*)/.exec(location.href)?.[1]
  return token ? `Bearer__${token}` : ''
}
