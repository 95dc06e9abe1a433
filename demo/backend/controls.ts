import type { FastifyInstance, FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import type { Demo } from './index.ts'
import { controlPage } from './controlPage.ts'

/** What shall happen to requests whose address contains `path`. */
export type Trouble = {
  path: string
  /** Milliseconds to wait before anything else. */
  delay?: number
  /** The connection ends without an answer. */
  cut?: boolean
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

export type Controls = {
  /** For unit tests, which have the backend for themselves. */
  trouble: (trouble: Trouble) => void
  calm: () => void
  received: () => ReceivedRequest[]
}

type Visitor = { troubles: Trouble[]; received: ReceivedRequest[] }

const remembered = 500

/**
 * Makes the platform slow, rude or deaf on demand, and shows what it received. What a browser asks for at
 * /demo-backend holds for that browser alone, so tests can run side by side.
 */
export function createControls(app: FastifyInstance, demo: Demo): Controls {
  const everybody: Visitor = { troubles: [], received: [] }
  const visitors = new Map<string, Visitor>()
  const visitorOf = (request: FastifyRequest): Visitor =>
    visitors.get(/demo-visitor=([\w-]+)/.exec(request.headers.cookie ?? '')?.[1] ?? '') ?? everybody

  app.addHook('preHandler', async (request, reply) => {
    if (request.url.startsWith('/demo-backend')) return
    const visitor = visitorOf(request)
    visitor.received.push({
      method: request.method,
      url: request.url,
      authorization: request.headers.authorization ?? '',
      body: inClear(request.body, demo),
    })
    visitor.received.splice(0, visitor.received.length - remembered)

    const trouble = visitor.troubles.find(({ path, times }) => request.url.includes(path) && times !== 0)
    if (!trouble) return
    if (trouble.times) trouble.times -= 1
    if (trouble.delay) await new Promise((resolve) => setTimeout(resolve, trouble.delay))
    if (trouble.cut) {
      reply.hijack()
      request.raw.socket.destroy()
    } else if (trouble.body !== undefined) {
      return reply.code(trouble.status ?? 200).send(trouble.body)
    } else if (trouble.status || trouble.errorCode) {
      return reply.code(trouble.status ?? 400).send({ errorCode: trouble.errorCode })
    }
  })

  /** From the first word with the controls on, a browser has troubles and a log of its own. */
  function ownVisitor(request: FastifyRequest, setCookie: (cookie: string) => void): Visitor {
    const known = visitorOf(request)
    if (known !== everybody) return known
    const id = randomUUID()
    const visitor: Visitor = { troubles: [], received: [] }
    visitors.set(id, visitor)
    setCookie(`demo-visitor=${id}; Path=/`)
    return visitor
  }

  app.get('/demo-backend', (_request, reply) => reply.type('text/html').send(controlPage))
  app.get('/demo-backend/troubles', (request) => visitorOf(request).troubles)
  app.get(
    '/demo-backend/requests',
    (request, reply) => ownVisitor(request, (cookie) => reply.header('Set-Cookie', cookie)).received,
  )
  app.post<{ Body: Trouble }>('/demo-backend/troubles', (request, reply) => {
    const visitor = ownVisitor(request, (cookie) => reply.header('Set-Cookie', cookie))
    visitor.troubles.push(request.body)
    return visitor.troubles
  })
  app.delete('/demo-backend/troubles', (request) => {
    visitorOf(request).troubles.length = 0
    return []
  })
  app.post<{ Body: { account: string; errorCode?: number } }>('/demo-backend/end-session', (request) => {
    const member = demo.company.findMember(request.body.account)
    if (member) demo.sessions.endAllOf(member.id, request.body.errorCode)
    return { ended: !!member }
  })

  return {
    trouble: (trouble) => void everybody.troubles.push(trouble),
    calm: () => void (everybody.troubles.length = 0),
    received: () => everybody.received,
  }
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
