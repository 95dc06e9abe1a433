import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import { Readable } from 'node:stream'
import { buffer } from 'node:stream/consumers'
import { setImmediate } from 'node:timers/promises'
import type { Demo } from './index.ts'
import { controlPage } from './controlPage.ts'
import { refuse } from './refusal.ts'
import type { RuleValue } from './rules.ts'
import { cookieOf, visitorIdOf } from './visitor.ts'

/** What shall happen to requests whose address contains `path`. */
export type Trouble = {
  path: string
  /** Without it, requests of every method. */
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  /** Milliseconds to wait before anything else. */
  delay?: number
  /** For unit tests: waits for this. */
  until?: Promise<void>
  /** Waits until the browser's troubles are taken back. "half": half of the answer comes before. */
  holds?: true | 'half'
  /**
   * The connection ends without an answer: before the request has arrived, or only after it was carried out. "body": the
   * answer comes, but with nothing in it.
   */
  cut?: boolean | 'answer' | 'body'
  /** Answers with this instead of the real thing. */
  status?: number
  errorCode?: number | string
  /** Answers with this text, JSON or not. */
  body?: string
  /** How many requests it meets; without it, all. */
  times?: number
}

export type ReceivedRequest = {
  method: string
  url: string
  authorization: string
  /** Protected fields in clear. */
  body: unknown
}

/** Something that happens on the platform when a developer says so. */
export type Command = {
  /** What its button says. */
  says: string
  /** What it needs to know, with the values that stand there at first. */
  asks?: Record<string, string>
  does: (values: Record<string, string>) => void
}

export type Controls = {
  /** For unit tests, which have the backend for themselves. */
  trouble: (trouble: Trouble) => void
  calm: () => void
  received: () => ReceivedRequest[]
}

type Visitor = { troubles: Trouble[]; received: ReceivedRequest[]; held: (() => void)[] }

const remembered = 500

/** By the global clock, which tests may turn. */
const wait = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds))

/** With `SLOW=600 npx playwright test` each request takes its own while, up to so many milliseconds: tests that race fail. */
const slowest = Number(process.env.SLOW) || 0

/**
 * Makes the platform slow, rude or deaf on demand, and shows what it received. What a browser asks for at
 * /demo-backend holds for that browser alone, so tests can run side by side.
 */
export function createControls(app: FastifyInstance, demo: Demo): Controls {
  const everybody: Visitor = { troubles: [], received: [], held: [] }
  const visitors = new Map<string, Visitor>()
  const visitorOf = (request: FastifyRequest): Visitor => visitors.get(visitorIdOf(request)) ?? everybody

  app.addHook('preHandler', async (request, reply) => {
    if (request.url.startsWith('/demo-backend')) return
    if (slowest) await wait(slowest * Math.random())
    const visitor = visitorOf(request)
    visitor.received.push({
      method: request.method,
      url: request.url,
      authorization: request.headers.authorization ?? '',
      body: inClear(request.body, demo),
    })
    visitor.received.splice(0, visitor.received.length - remembered)

    const trouble = visitor.troubles.find(
      ({ path, method = request.method, times }) =>
        request.url.includes(path) && request.method === method && times !== 0,
    )
    if (!trouble) return
    if (trouble.times) trouble.times -= 1
    await trouble.until
    const release = (): Promise<void> => new Promise((goOn) => visitor.held.push(goOn))
    if (trouble.holds === 'half') heldHalves.set(request, release)
    else if (trouble.holds) await release()
    // By the clock that a unit test may have made a toy of.
    if (trouble.delay) await new Promise((resolve) => setTimeout(resolve, trouble.delay))
    if (trouble.cut === 'answer' || trouble.cut === 'body') {
      spoiltAnswers.set(request, trouble.cut)
    } else if (trouble.cut) {
      reply.hijack()
      request.raw.socket.destroy()
    } else if (trouble.body !== undefined) {
      return reply.code(trouble.status ?? 200).send(trouble.body)
    } else if (trouble.status || trouble.errorCode) {
      return reply.code(trouble.status ?? 400).send({ errorCode: trouble.errorCode })
    }
  })

  const heldHalves = new WeakMap<FastifyRequest, () => Promise<void>>()
  app.addHook('onSend', async (request, _reply, answer) => {
    const release = heldHalves.get(request)
    return release ? Readable.from(inHalves(await wholeOf(answer), release)) : answer
  })

  const spoiltAnswers = new WeakMap<FastifyRequest, 'answer' | 'body'>()
  app.addHook('onSend', async (request, reply, answer) => {
    const lost = spoiltAnswers.get(request)
    if (lost !== 'answer') return lost ? '' : answer
    // Compressed, the first byte would wait for more.
    void reply.header('Cache-Control', 'no-transform')
    return Readable.from(beginningOf(request))
  })

  /** From the first word with the controls on, a browser has troubles and a log of its own. */
  function ownId(request: FastifyRequest, reply: FastifyReply): string {
    const known = visitorIdOf(request)
    if (visitors.has(known)) return known
    const id = randomUUID()
    visitors.set(id, { troubles: [], received: [], held: [] })
    void reply.header('Set-Cookie', `demo-visitor=${id}; Path=/`)
    return id
  }

  app.get('/demo-backend', (_request, reply) => reply.type('text/html').send(controlPage))
  app.get('/demo-backend/troubles', (request) => visitorOf(request).troubles)
  app.get('/demo-backend/requests', (request, reply) => visitors.get(ownId(request, reply))!.received)
  app.post<{ Body: Trouble }>('/demo-backend/troubles', (request, reply) => {
    const { troubles } = visitors.get(ownId(request, reply))!
    troubles.push(request.body)
    return troubles
  })
  app.delete('/demo-backend/troubles', (request) => {
    const { troubles, held } = visitorOf(request)
    troubles.length = 0
    for (const goOn of held.splice(0)) goOn()
    return []
  })
  /** Who is nobody's colleague yet becomes one; the answer is what the phone keeps of a session. */
  app.post<{ Body: { account: string } }>('/demo-backend/open-session', (request) => {
    const member = demo.company.findMember(request.body.account)
    return { token: member && `Bearer__${demo.sessions.open(member)}` }
  })
  app.post<{ Body: { account: string; errorCode?: number } }>('/demo-backend/end-session', (request) => {
    const member = demo.company.findMember(request.body.account)
    if (member) demo.sessions.endAllOf(member.id, request.body.errorCode)
    return { ended: !!member }
  })
  app.post<{ Body: { key: string; value: RuleValue } }>('/demo-backend/rules', (request, reply) => {
    demo.rules.set(request.body.key, request.body.value, ownId(request, reply))
    return {}
  })

  app.get('/demo-backend/commands', () =>
    [...demo.commands].map(([name, { says, asks = {} }]) => ({ name, says, asks })),
  )
  app.post<{ Params: { name: string }; Body: Record<string, string> | null }>(
    '/demo-backend/commands/:name',
    (request) => {
      const command = demo.commands.get(request.params.name) ?? refuse(3, 404)
      command.does({ ...command.asks, ...request.body })
      return {}
    },
  )

  /** What a phone number or e-mail address was sent, the newest last. */
  app.get<{ Querystring: { to: string } }>('/demo-backend/messages', (request) =>
    demo.messages.sentTo(request.query.to),
  )
  /** What the captcha says that this browser sees. */
  app.get('/demo-backend/captcha', (request) => ({
    text: demo.captchas.textOf(cookieOf(request, 'demo-captcha')) ?? '',
  }))

  return {
    trouble: (trouble) => void everybody.troubles.push(trouble),
    calm: () => void (everybody.troubles.length = 0),
    received: () => everybody.received,
  }
}

async function wholeOf(answer: unknown): Promise<Buffer> {
  return answer instanceof Readable ? buffer(answer) : Buffer.from(answer as string | Buffer)
}

async function* inHalves(answer: Buffer, release: () => Promise<void>): AsyncGenerator<Buffer> {
  yield answer.subarray(0, answer.length / 2)
  await release()
  yield answer.subarray(answer.length / 2)
}

/**
 * An answer that breaks off after its first byte: where nothing at all comes back, browsers send the request again by
 * themselves.
 */
async function* beginningOf(request: FastifyRequest): AsyncGenerator<string> {
  yield ' '
  await setImmediate()
  request.raw.socket.destroy()
}

function inClear(body: unknown, demo: Demo): unknown {
  if (!body || typeof body !== 'object') return body
  return Object.fromEntries(
    Object.entries(body).map(([name, value]) => [
      name,
      typeof value === 'string' ? open(value, demo) : value,
    ]),
  )
}

/** The text behind a protected value; any other text as it is. */
function open(value: string, demo: Demo): string {
  if (!/^[\w+/]{22,}={0,2}$/.test(value)) return value
  try {
    return demo.cipher.decrypt(value) || value
  } catch {
    return value
  }
}
