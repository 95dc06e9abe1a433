import formBody from '@fastify/formbody'
import multipart from '@fastify/multipart'
import fastify, { type FastifyInstance } from 'fastify'
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { createFieldCipher, type FieldCipher } from '@/commons/session/fieldCipher'
import { createCaptchas, type Captchas } from './captchas.ts'
import { createCompany, type Company } from './company.ts'
import { createControls, type Command, type Controls } from './controls.ts'
import { createFiles, type Files } from './files.ts'
import { createMessages, type Messages } from './messages.ts'
import { Refusal, refuse } from './refusal.ts'
import { createRules, type Rules } from './rules.ts'
import { createSessions, type Sessions } from './sessions.ts'
import { createSockets, type Sockets } from './sockets.ts'
import { originOf } from './visitor.ts'

/** What every area of the demo backend works with. */
export type Demo = {
  /**
   * The records of an area, its own or another's: `of(createExams)`. They are made when somebody first asks for them,
   * once for each backend.
   */
  of: <T>(create: (demo: Demo) => T) => T
  company: Company
  sessions: Sessions
  rules: Rules
  files: Files
  sockets: Sockets
  /** Buttons of the page /demo-backend, by name; a test presses one with a POST to /demo-backend/commands/name. */
  commands: Map<string, Command>
  cipher: FieldCipher
  /** The fields of a form that the app protects. */
  inClear: (form: Record<string, string>) => Record<string, string>
  /** A value that travels protected. */
  hidden: (text: string) => string
  /** Codes by SMS and e-mail: tests and developers read them here. */
  messages: Messages
  captchas: Captchas
  /** Tells the developer something in the server's log. */
  say: (text: string) => void
}

declare module 'fastify' {
  interface FastifyContextConfig {
    /** The platform reads forms. Where a body has to be JSON, its route says so. */
    takesJson?: true
  }
}

export type Backend = {
  /** Answers a request if it is the platform's; false leaves it to the web server. */
  handle: (request: IncomingMessage, response: ServerResponse) => boolean
  /** Answers on the web server's sockets, too. */
  attach: (server: Server) => void
  /** Opens a port of its own and gives the address: for unit tests. */
  listen: () => Promise<string>
  close: () => Promise<void>
  controls: Controls
  demo: Demo
}

const ownPaths = ['/api/', '/oauth/', '/app/', '/demo-backend']

/** A stand-in for the platform: the same addresses and codes, and a demo company whose state changes. */
export async function createBackend(options: {
  fieldKey: string
  say?: (text: string) => void
}): Promise<Backend> {
  const company = createCompany()
  const say = options.say ?? (() => undefined)
  const cipher = createFieldCipher(options.fieldKey)
  const records = new Map<unknown, unknown>()
  const demo: Demo = {
    of: <T>(create: (demo: Demo) => T): T => {
      if (!records.has(create)) records.set(create, create(demo))
      return records.get(create) as T
    },
    company,
    sessions: createSessions(company),
    rules: createRules(),
    files: createFiles(),
    sockets: createSockets(),
    commands: new Map(),
    cipher,
    inClear: (form) => {
      // These two travel as they are.
      const open = (value: string): string => (/^(0|false)$/.test(value) ? value : cipher.decrypt(value))
      return Object.fromEntries(Object.entries(form).map(([name, value]) => [name, open(value)]))
    },
    hidden: (text) => String(cipher.encrypt(text)),
    messages: createMessages(say),
    captchas: createCaptchas(),
    say,
  }
  const app = fastify({ bodyLimit: 50 * 1024 * 1024, routerOptions: { ignoreDuplicateSlashes: true } })
  await app.register(formBody)
  await app.register(multipart)
  const controls = createControls(app, demo)
  app.setErrorHandler((error, _request, reply) => {
    if (error instanceof Refusal) return reply.code(error.status).send(error.answer)
    console.error(error)
    return reply.code(500).send({ errorCode: 3, message: String(error) })
  })
  // Records name the platform's own address so, wherever it stands.
  app.addHook('onSend', async (request, _reply, answer) =>
    typeof answer === 'string' ? answer.replaceAll('{origin}', originOf(request)) : answer,
  )
  app.addHook('preSerialization', async (request, reply, answer) => {
    if (!request.url.startsWith('/demo-backend')) reply.serializer(asPlatform)
    return answer
  })
  app.addHook('preValidation', async ({ headers, routeOptions, url }) => {
    const isJson = !!headers['content-type']?.startsWith('application/json')
    if (url.startsWith('/api/') && isJson !== !!routeOptions.config.takesJson && headers['content-type'])
      refuse(3, 415)
  })
  for (const { area } of Object.values(areas)) area(app, demo)
  await app.ready()

  return {
    handle: (request, response) => {
      // Joined addresses may begin with more than one slash.
      const url = request.url?.replace(/^\/+/, '/')
      const isOwn = ownPaths.some((path) => url?.startsWith(path))
      if (isOwn) app.routing(request, response)
      return isOwn
    },
    attach: demo.sockets.attach,
    listen: () => {
      demo.sockets.attach(app.server)
      return app.listen({ port: 0, host: '127.0.0.1' })
    },
    close: () => {
      demo.sockets.close()
      return app.close()
    },
    controls,
    demo,
  }
}

/** Where there is nothing, the platform says so: it sends `null` for an empty text or list, and no body for no answer. */
function asPlatform(answer: unknown): string {
  if (isEmpty(answer)) return ''
  return JSON.stringify(answer, (name, value: unknown) => (name && isEmpty(value) ? null : value))
}

function isEmpty(value: unknown): boolean {
  if (value === undefined || value === null || value === '') return true
  return typeof value === 'object' && !(value instanceof Date) && !Object.keys(value).length
}

export type Area = (app: FastifyInstance, demo: Demo) => void

/** Every file in `areas`, and every folder with an `index.ts`, exports its `area`. */
const areas = import.meta.glob<{ area: Area }>(['./areas/*.ts', './areas/*/index.ts', '!**/*.test.ts'], {
  eager: true,
})
