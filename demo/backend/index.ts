import formBody from '@fastify/formbody'
import multipart from '@fastify/multipart'
import fastify, { type FastifyInstance } from 'fastify'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { createFieldCipher, type FieldCipher } from '../../src/commons/fieldCipher.ts'
import { attendance } from './areas/attendance.ts'
import { entrance } from './areas/entrance.ts'
import { files } from './areas/files.ts'
import { home } from './areas/home.ts'
import { offline } from './areas/offline.ts'
import { signIn } from './areas/signIn.ts'
import { study } from './areas/study.ts'
import { system } from './areas/system.ts'
import { createCaptchas, type Captchas } from './captchas.ts'
import { createCompany, type Company } from './company.ts'
import { createControls, type Controls } from './controls.ts'
import { createCourses, type DemoCourse } from './courses.ts'
import { createFiles, type Files } from './files.ts'
import { createMessages, type Messages } from './messages.ts'
import { Refusal } from './refusal.ts'
import { createRules, type Rules } from './rules.ts'
import { createSessions, type Sessions } from './sessions.ts'
import { createStudyRecords, type StudyRecords } from './studyRecords.ts'

/** What every area of the demo backend works with. */
export type Demo = {
  company: Company
  sessions: Sessions
  cipher: FieldCipher
  rules: Rules
  files: Files
  courses: DemoCourse[]
  /** Courses of earlier years, which stand in no list but that of their category. */
  archive: DemoCourse[]
  /** What members have studied: areas that carry out a section set its mark here. */
  studyRecords: StudyRecords
  /** Codes by SMS and e-mail: tests and developers read them here. */
  messages: Messages
  captchas: Captchas
  /** Tells the developer something in the server's log. */
  say: (text: string) => void
}

export type Backend = {
  /** Answers a request if it is the platform's; false leaves it to the web server. */
  handle: (request: IncomingMessage, response: ServerResponse) => boolean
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
  const files = createFiles()
  const { courses, archive } = createCourses(company, files)
  const demo: Demo = {
    company,
    sessions: createSessions(company),
    cipher: createFieldCipher(options.fieldKey),
    rules: createRules(),
    files,
    courses,
    archive,
    studyRecords: createStudyRecords([...courses, ...archive]),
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
  for (const area of areas) area(app, demo)
  await app.ready()

  return {
    handle: (request, response) => {
      // Joined addresses may begin with more than one slash.
      const url = request.url?.replace(/^\/+/, '/')
      const isOwn = ownPaths.some((path) => url?.startsWith(path))
      if (isOwn) app.routing(request, response)
      return isOwn
    },
    listen: () => app.listen({ port: 0 }),
    close: () => app.close(),
    controls,
    demo,
  }
}

export type Area = (app: FastifyInstance, demo: Demo) => void

/** One file an area. */
const areas: Area[] = [attendance, entrance, files, home, offline, signIn, study, system]
