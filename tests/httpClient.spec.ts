/*
 * Runs the HTTP client in a real page against a small local server whose paths echo, refuse, hang
 * up or stall. The client's source is turned into JavaScript text once, and each test hands that
 * text to the page, which imports it from a data URL. Each test gets a new server on a free port,
 * and the page is opened there first so that relative URLs such as /echo reach it. Outcomes travel
 * back as plain values and are compared in Node.
 */
import { readFileSync } from 'node:fs'
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, test } from '@playwright/test'
import ts from 'typescript'
import type * as Client from '../src/commons/httpClient'

/** Time-outs, cancelled requests and uploads are the browser's own work: unit tests have none that does it. */
const client = ts.transpileModule(readFileSync('src/commons/httpClient.ts', 'utf8'), {
  compilerOptions: { target: ts.ScriptTarget.ES2020, module: ts.ModuleKind.ES2020 },
}).outputText

const answers: Record<string, (asked: IncomingMessage, answer: ServerResponse) => void> = {
  '/': (_, answer) => void answer.setHeader('Content-Type', 'text/html').end(),
  '/echo': (asked, answer) => void asked.pipe(answer),
  '/refuses': (_, answer) => void answer.writeHead(403).end('{"errorCode":7}'),
  '/hangs-up': (asked) => void asked.socket.destroy(),
  '/says-nothing': () => undefined,
  '/stops-halfway': (_, answer) => void answer.write('{"name":'),
}
let server: Server

test.beforeEach(async ({ page }) => {
  // A path without an entry gets no answer, because the optional call does nothing; the request
  // stays open until the connections are closed.
  server = createServer((asked, answer) => answers[asked.url!]?.(asked, answer))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}`)
})
test.afterEach(() => {
  // Some paths leave their requests open on purpose, and close() alone would wait for them to end.
  server.closeAllConnections()
  server.close()
})

/**
 * A 403 resolves with its text like any answer, while the mishaps reject with status 0.
 * /stops-halfway has already sent a 200 when it stalls, and must still give 0. The long body is
 * 30,000 characters of three bytes each, so 90,000 bytes go each way.
 */
const cases = [
  { path: '/echo', comes: { status: 200, text: '问=1' } },
  { path: '/echo', body: '长'.repeat(30_000), comes: { status: 200, text: '长'.repeat(30_000) } },
  { path: '/refuses', comes: { status: 403, text: '{"errorCode":7}' } },
  { path: '/hangs-up', comes: { mishap: 'lost', status: 0 } },
  { path: '/says-nothing', timeout: 100, comes: { mishap: 'timed out', status: 0 } },
  { path: '/stops-halfway', timeout: 500, comes: { mishap: 'timed out', status: 0 } },
  { path: '/says-nothing', cancelled: 'later', comes: { mishap: 'cancelled', status: 0 } },
  { path: '/stops-halfway', cancelled: 'later', comes: { mishap: 'cancelled', status: 0 } },
  { path: '/echo', cancelled: 'before', comes: { mishap: 'cancelled', status: 0 } },
]

test('the HTTP client tells what came of a request', async ({ page }) => {
  for (const way of ['exchange', 'exchangeBeyondPage'] as const) {
    for (const { path, body = '问=1', timeout = 20_000, cancelled = '', comes } of cases) {
      const outcome = await page.evaluate(
        async ([client, way, path, body, timeout, cancelled]) => {
          const { [way]: send }: typeof Client = await import(`data:text/javascript,${client}`)
          const stopper = new AbortController()
          if (cancelled === 'before') stopper.abort()
          const { signal } = stopper
          const coming = send({ method: 'POST', url: path, headers: {}, body, timeout, signal })
          // The timer starts after the request is sent, so this cancels one under way; 'before'
          // hands over a signal that is already aborted.
          if (cancelled === 'later') setTimeout(() => stopper.abort(), 100)
          return coming.catch(({ mishap, status }: Client.RequestFailure) => ({ mishap, status }))
        },
        [encodeURIComponent(client), way, path, body, timeout, cancelled] as const,
      )
      expect(outcome, `${way} ${path} ${cancelled}`).toEqual(comes)
    }
  }
})

test('the HTTP client tells how far an upload is', async ({ page }) => {
  const parts = await page.evaluate(async (client) => {
    const { exchange }: typeof Client = await import(`data:text/javascript,${client}`)
    const parts: number[] = []
    const body = new FormData()
    body.append('file', new Blob([new Uint8Array(5_000_000)]))
    const onUpload = (part: number): void => void parts.push(part)
    await exchange({ method: 'POST', url: '/echo', headers: {}, body, timeout: 20_000, onUpload })
    return parts
  }, encodeURIComponent(client))
  expect(parts.at(-1)).toBe(1)
  // The copy keeps sort from reordering parts itself, and the comparator compares numbers, where
  // the default would compare their text.
  expect(parts).toEqual([...parts].sort((a, b) => a - b))
})

test('what is still being read can be asked for again, without a word to whoever waits', async ({ page }) => {
  const received: string[] = []
  answers['/reading'] = answers['/order'] = ({ url }, answer) => {
    // The first request for a URL is noted and left hanging; a second one finds it in the list and
    // gets its answer.
    if (received.includes(url!)) answer.end('there')
    received.push(url!)
  }
  const reading = page.evaluate(async (client) => {
    const { exchange }: typeof Client = await import(`data:text/javascript,${client}`)
    const usual = { method: 'GET', headers: {}, timeout: 20_000 }
    void exchange({ ...usual, url: '/order' })
    return exchange({ ...usual, url: '/reading', isReading: true })
  }, encodeURIComponent(client))
  await expect.poll(() => received.length).toBe(2)
  await page.evaluate(async (client) => {
    // Within one page the same data URL gives the same module instance, so readAgain finds the
    // requests that were started above.
    const { readAgain }: typeof Client = await import(`data:text/javascript,${client}`)
    readAgain()
  }, encodeURIComponent(client))
  expect(await reading).toEqual({ status: 200, text: 'there' })
  expect(received.filter((url) => url === '/order')).toHaveLength(1)
})
