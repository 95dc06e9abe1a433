/**
 * One exchange over HTTP. The browser's older interface, for it alone tells of uploads on phones of 2020: clients that
 * stand on `fetch` don't, and some of them wait for ever where an answer stops halfway.
 */
export type Exchange = {
  method: string
  url: string
  headers: Record<string, string>
  body?: FormData | URLSearchParams | string
  /** Milliseconds for all of it. */
  timeout: number
  signal?: AbortSignal
  /** Hears what part of the body has left the phone, from 0 to 1. */
  onUpload?: (part: number) => void
  /** It only reads, or does no harm a second time: `readAgain` may send it again. */
  isReading?: boolean
}

export type Answer = { status: number; text: string }

/** What can come between a request and its answer. */
type Mishap =
  | 'lost' // No network, or the connection broke.
  | 'timed out'
  | 'cancelled'
  | 'refused' // The platform has answered that it won't.
  | 'unreadable' // Somebody else has answered: a hotel's sign-in page, a firewall.
  | 'missing' // The platform has nothing there, or has it no more.
  | 'unanswered' // The platform has said nothing where its word was needed.

/** Any request that has not brought what was asked for. */
export class RequestFailure extends Error {
  constructor(
    readonly mishap: Mishap,
    /** 0 without an answer. */
    readonly status = 0,
    /** What the platform has said, where it was JSON. */
    readonly reason?: unknown,
  ) {
    super(`Request ${mishap}${status ? ` with ${status}` : ''}`)
  }
}

/** What is being read, each with the way to ask for it again. */
const readings = new Set<() => void>()

/** Whatever is still being read is asked for again. Whoever waits for it notices nothing. */
export function readAgain(): void {
  for (const ask of readings) ask()
}

export function exchange(asked: Exchange): Promise<Answer> {
  const { method, url, headers, body, timeout, signal, onUpload, isReading } = asked
  return new Promise((resolve, reject) => {
    const fail = (mishap: Mishap) => (): void => reject(new RequestFailure(mishap))
    if (signal?.aborted) return fail('cancelled')()
    const http = new XMLHttpRequest()
    const cancel = (): void => http.abort()
    // A second time, `open` ends what was under way, without a word.
    const ask = (): void => {
      http.open(method, url)
      for (const [name, value] of Object.entries(headers)) http.setRequestHeader(name, value)
      http.timeout = timeout
      http.send(body)
    }
    http.onload = () => resolve({ status: http.status, text: http.responseText })
    http.onerror = fail('lost')
    http.ontimeout = fail('timed out')
    http.onabort = fail('cancelled')
    http.onloadend = () => {
      readings.delete(ask)
      signal?.removeEventListener('abort', cancel)
    }
    // Only where somebody wants to know: with this listener, the browser first asks another host whether it may send.
    if (onUpload) http.upload.onprogress = ({ loaded, total }) => total && onUpload(loaded / total)
    signal?.addEventListener('abort', cancel)
    if (isReading) readings.add(ask)
    ask()
  })
}

/** Browsers refuse to carry more than this beyond the page, of all requests together. */
const mostBeyondPage = 60_000

/**
 * Like `exchange`, for what must arrive even if the page is closed meanwhile: only a long body ends with the page.
 * There is no word of an upload's progress.
 */
export async function exchangeBeyondPage(asked: Exchange): Promise<Answer> {
  const { method, url, headers, body, timeout, signal } = asked
  const keepalive = new Blob([String(body ?? '')]).size < mostBeyondPage
  const stopper = new AbortController()
  const cancel = (): void => stopper.abort()
  if (signal?.aborted) cancel()
  signal?.addEventListener('abort', cancel)
  const patience = setTimeout(cancel, timeout)
  try {
    const answer = await fetch(url, { method, headers, body, signal: stopper.signal, keepalive })
    return { status: answer.status, text: await answer.text() }
  } catch {
    throw new RequestFailure(signal?.aborted ? 'cancelled' : stopper.signal.aborted ? 'timed out' : 'lost')
  } finally {
    clearTimeout(patience)
    signal?.removeEventListener('abort', cancel)
  }
}
