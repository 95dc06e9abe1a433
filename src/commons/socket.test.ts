/*
 * Runs useSocketIo and useWebSocket against the demo backend and checks when a line opens, comes
 * back or stays closed. Each entry of kinds pairs the screen's end with the backend's, so that the
 * same test can run over both. The lines are made within an effect scope that stands for the
 * screen, and what the tests listen for gathers in one list; both are new for each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { useLoginStore } from '@/store/account/login'
import type { DemoMember } from '../../demo/backend/company'
import { useDemoBackend } from '../../tests/demoBackend'
import { accessToken } from './request'
import { settings } from './settings'
import { useSocketIo, useWebSocket, type Line } from './socket'

const { backend, signInColleague } = useDemoBackend()
const examSocket = '/api/v1/exam/ws/exam'
let screen: EffectScope
let learner: DemoMember
let heard: string[]

beforeEach(() => {
  // Only the pauses are faked: sockets, fetch and setImmediate run in real time, so the tests poll
  // for their effects.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  learner = signInColleague()
  heard = []
  screen = effectScope()
})
afterEach(() => {
  screen.stop()
  vi.useRealTimers()
})

const coursePages = () => backend().demo.sockets.namespace('/api/v1/ws', '/course-study')
const exams = () => backend().demo.sockets.plain(examSocket)

/** The two kinds of lines as screens use them, and the backend's end of each. */
const kinds = [
  {
    kind: 'Socket.IO',
    set: (): Line =>
      useSocketIo(
        () => ({
          address: `${settings().global.hostName}/course-study`,
          path: '/api/v1/ws',
          transports: ['websocket'],
          query: { token: accessToken() },
        }),
        (socket) => socket.on('message', ({ type }) => heard.push(String(type))),
      ),
    speak: () => coursePages().to(learner.id).emit('message', { type: 1004 }),
    count: () => coursePages().sockets.size,
    close: () => void coursePages().disconnectSockets(),
    // No farewell is sent, so the app takes the line for lost and tries again, unlike after close.
    cut: () => coursePages().sockets.forEach(({ request }) => request.socket.destroy()),
  },
  {
    kind: 'a plain socket',
    set: (): Line => {
      const line = useWebSocket(() => settings().global.hostName + examSocket, {
        // Runs at each opening, so the headers go out again after a reconnection.
        opened: () => {
          const headers = { Authorization: useLoginStore().authorization }
          line.send(JSON.stringify({ headers, data: { examId: 'exam-safety' } }))
        },
        heard: (text) => heard.push(text),
      })
      return line
    },
    speak: () =>
      void fetch('/demo-backend/commands/submitPaper', {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ account: learner.name }),
      }),
    count: () => exams().clients.size,
    close: () => exams().clients.forEach((client) => client.close(1000)),
    cut: () => exams().clients.forEach((client) => client.terminate()),
  },
]

/** The backend speaks until somebody hears it; meanwhile the app's pauses go by. */
const expectToHear = ({ speak }: { speak: () => void }) =>
  expect
    .poll(() => {
      // A first pause lasts about 1000 ms, so a few rounds bring the retry about.
      vi.advanceTimersByTime(500)
      speak()
      // Emptied as it is counted, so that no message counts again for a later call.
      return heard.splice(0).length
    })
    .toBeGreaterThan(0)

it.each(kinds)('over $kind a screen hears the backend, also after a lost network', async (side) => {
  const line = screen.run(side.set)!

  line.connect()
  // The line holds a controller already, so this call does nothing and the count stays at 1.
  line.connect()
  await expectToHear(side)
  expect(side.count()).toBe(1)

  side.cut()
  await expect.poll(side.count).toBe(0)
  await expectToHear(side)
})

it.each(kinds)('$kind ends with the session and with its screen', async (side) => {
  const line = screen.run(side.set)!
  // The scope has to stop last: after that, connect returns at once and no further round could
  // open a line.
  for (const end of [() => (useLoginStore().authorization = ''), () => screen.stop()]) {
    signInColleague()
    line.connect()
    await expect.poll(side.count).toBe(1)
    end()
    await expect.poll(side.count).toBe(0)
  }

  line.connect() // An answer that the screen waited for comes too late.
  await new Promise((resolve) => setImmediate(resolve))
  await fetch('/demo-backend/troubles')
  expect(side.count()).toBe(0)
})

it.each(kinds)('$kind opens anew after the backend has closed it', async (side) => {
  const line = screen.run(side.set)!
  line.connect()
  await expectToHear(side)
  side.close()
  await expect.poll(side.count).toBe(0)
  // Until the app has noticed the closing, connect finds the old line and does nothing; hence the
  // call in each round.
  await expect.poll(() => (line.connect(), side.count())).toBe(1)
})

// After 1000 the line is ended and no timer is set. After 1011 or 1013 a retry follows in about a
// second, well within the minute.
it.each([
  { code: 1013, lines: 1 },
  { code: 1011, lines: 1 },
  { code: 1000, lines: 0 },
])('a minute after the backend closed a plain socket with $code: $lines', async ({ code, lines }) => {
  const exam = kinds[1]!
  screen.run(exam.set)!.connect()
  await expectToHear(exam)

  for (const client of exams().clients) client.close(code)
  await expect.poll(exam.count).toBe(0)
  await fetch('/demo-backend/troubles') // By now the app knows, too.
  vi.advanceTimersByTime(60_000)
  await fetch('/demo-backend/troubles')
  expect(exam.count()).toBe(lines)
})

it('a plain socket that can’t be opened at first comes later', async () => {
  const addresses = ['http://localhost:1/closed', settings().global.hostName + examSocket]
  // Each opening takes the next address: the first one fails, and the retry gets the one that
  // works.
  const line = screen.run(() => useWebSocket(() => addresses.splice(0, 1)[0]!, { heard: () => undefined }))!
  line.connect()
  await expect.poll(() => (vi.advanceTimersByTime(1000), kinds[1]!.count())).toBe(1)
})

it('a course page hears that its learner opened another one, where the firm allows one at a time', async () => {
  backend().demo.rules.set('ANTI_BRUSH_COURSE_MECHANISM', { enableUnique: '1' })
  const { set, count } = kinds[0]!
  screen.run(set)!.connect()
  await expect.poll(count).toBe(1)
  screen.run(set)!.connect()
  // Both screens write to the same list, in whichever order the messages come: hence the sort.
  await expect.poll(() => heard.sort()).toEqual(['1002', '1003'])
})
