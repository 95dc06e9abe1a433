/*
 * Plays random stories of a learner against the demo backend and compares what was studied with
 * what the backend has booked. Each of the 16 steps studies a section for some seconds and then
 * lets one piece of bad luck happen. `studied` collects the expected seconds, while `second` and
 * `left` follow the film's place. Timers are faked but requests are real, so `pass` moves the
 * clock and `network` gives requests time to finish. In the end nothing may wait on the phone, and
 * seconds and place must agree.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isMedia, type Section } from '@/api/course'
import { root } from '@/commons/root'
import { selectAllOffcsInfo } from '@/dao/offlineCourses'
import { commitsOf } from '@/dao/studyCommits'
import { deliverWaiting } from '@/dao/studyDelivery'
import { startApp, useDemoBackend } from '../../../tests/demoBackend'
import { createStudyRecords } from '../../../demo/backend/areas/course/studyRecords'
import type { DemoMember } from '../../../demo/backend/company'
import { useLoginStore } from '../account/login'
import { useStudyStore } from './study'
import { StudyRecorder } from './studyRecorder'

/*
 * A film, a document and a picture are studied in turn, with all the bad luck that a phone and its network can have, in
 * an order of its own for each number. `BAD_LUCK=500 npx vitest run badLuck` tries many more than the usual ones.
 */

const orders = Array.from({ length: Number(process.env.BAD_LUCK) || 8 }, (_, index) => index + 1)

// An ended session asks where the learner is.
vi.mock('@/commons/navigation/history', async (load) => ({
  ...(await load<object>()),
  firstScreenReady: () => Promise.resolve(),
  currentRoute: () => ({ name: 'login', query: {}, meta: {} }),
}))
// Nobody is there to press a button, so each question is answered with yes at once.
vi.mock('@/commons/messageBox', () => ({ showMessageBox: () => Promise.resolve(true) }))

const { backend, signInColleague } = useDemoBackend()
/**
 * Taken before the timers are faked, so that `network` can still wait in real time.
 */
const { setTimeout: wait } = globalThis
const film = 'fire-safety-1-1'
let learner: DemoMember
let recorder: StudyRecorder | undefined
/** Of the film, while it plays. */
let second: number | undefined
/** Where the learner has left it. */
let left: number

beforeEach(() => {
  // Only these are faked. Whatever else the requests need to get their answers keeps running by
  // itself.
  const toFake = [
    'setInterval',
    'clearInterval',
    'setTimeout',
    'clearTimeout',
    'Date',
    'performance',
  ] as const
  vi.useFakeTimers({ toFake: [...toFake] })
  learner = signInColleague()
  root.global.currentUser = learner
})
afterEach(async () => {
  await recorder?.end()
  recorder = undefined
  vi.useRealTimers()
})

async function pass(seconds: number): Promise<void> {
  // Goes in quarters of a second and lets the network catch up after every 40 of them, which is 10
  // s. With 25 seconds that is after 10 and 20 s, and once more at the end.
  for (let quarter = 1; quarter <= seconds * 4; quarter += 1) {
    await vi.advanceTimersByTimeAsync(250)
    if (second !== undefined) recorder?.moved((second += 0.25), 6000)
    if (quarter % 40 === 0) await network()
  }
  await network()
}

async function network(): Promise<void> {
  for (let turn = 0; turn < 4; turn += 1) {
    // A real round trip to the backend, followed by a short real wait, gives requests sent earlier
    // the chance to be answered while the faked clock stands still.
    await fetch('/demo-backend/troubles')
    await new Promise((resolve) => wait(resolve, 2))
  }
}

/** Without anybody studying. */
async function deliver(): Promise<void> {
  let isOver = false
  void deliverWaiting().finally(() => (isOver = true))
  // The delivery may wait for faked timers, so awaiting it without moving the clock could hang.
  while (!isOver) await pass(1)
}

function play(): void {
  if (!recorder || !isMedia(recorder.section)) return
  // A film that is playing already keeps its place; otherwise it goes on from where it was left.
  second ??= left
  recorder.playing()
  recorder.moved(second, 6000)
}

function pause(): void {
  if (second === undefined) return
  recorder?.paused()
  leave()
}

function leave(): void {
  left = Math.floor(second ?? left)
  second = undefined
}

/** The phone ends the app, and somebody opens it again. */
async function restart(): Promise<void> {
  window.dispatchEvent(new Event('pagehide'))
  // Not awaited, since a phone that ends the app doesn't wait for it either.
  void recorder?.end()
  recorder = undefined
  leave()
  await network()
  startApp()
  useLoginStore().authorization = `Bearer__${backend().demo.sessions.open(learner)}`
  root.global.currentUser = learner
}

it.each(orders)(
  'each second is booked once, and a film goes on where it was left, whatever happens: %i',
  async (order) => {
    const pick = picker(order)
    const { controls, demo } = backend()
    /** To be read where something goes wrong. */
    const story: string[] = []
    const studied: Record<string, number> = {}
    left = 0

    const open = async (): Promise<void> => {
      if (!useStudyStore().courseSections.length) {
        // The course has to load, so any trouble still going on ends here.
        controls.calm()
        await restart()
        await useStudyStore().getCourseInfo({ courseId: 'fire-safety' })
      }
      const section: Section = pick(useStudyStore().courseSections.slice(0, 3))
      void recorder?.end()
      // Must come before the check below, which compares the section's place with where the film
      // has just stopped.
      leave()
      if (isMedia(section)) expect(section.lessonLocation ?? 0, story.join('\n')).toBe(left)
      recorder = new StudyRecorder(section)
      play()
    }
    const study = async (): Promise<void> => {
      if (!recorder) await open()
      const { id } = recorder!.section
      const seconds = pick([1, 3, 9, 25, 64])
      story.push(`${id}: ${seconds} s`)
      // Counted whatever the network does: late seconds are fine, lost or doubled ones are not.
      studied[id] = (studied[id] ?? 0) + seconds
      await pass(seconds)
    }
    const trouble = (of: object) => (): void => {
      // Picked when the trouble strikes, not when the table of luck is built, so each strike can
      // hit another path.
      const path = pick(['start-progress', 'doc-progress', 'video-progress', 'course-front', 'batch-study'])
      story.push(`at ${path}`)
      controls.trouble({ path, ...of })
    }
    const luck: Record<string, () => unknown> = {
      'nothing arrives': trouble({ cut: true }),
      'no answer comes back': trouble({ cut: 'answer' }),
      'one answer gets lost': trouble({ cut: 'answer', times: 1 }),
      'a slow request': trouble({ delay: 20_000, times: 1 }),
      'a platform in trouble': trouble({ status: 503 }),
      'a gateway without a way': trouble({ status: 404 }),
      'a good network': () => controls.calm(),
      'another section': open,
      'a pause': async () => {
        if (second === undefined) return
        pause()
        // This time isn't added to `studied`, so booking it would fail the test.
        await pass(pick([1, 10]))
        play()
      },
      'another app': async () => {
        pause()
        document.dispatchEvent(new Event('pause'))
        await pass(pick([1, 40]))
        document.dispatchEvent(new Event('resume'))
        // Two hours back, 20 seconds ahead or one day ahead. Only the date jumps; no timers fire
        // for it.
        play()
      },
      'a clock that jumps': () => vi.setSystemTime(Date.now() + pick([-7_200_000, 20_000, 86_400_000])),
      'a restart': restart,
      'the session ends': async () => {
        if (!recorder) await open()
        demo.sessions.endAllOf(learner.id)
        // As soon as the app hears of it, the sign-in takes the section's place.
        await restart()
      },
      'another phone of the learner': async () => {
        await restart()
        // What is on its way arrives first.
        await pass(20)
        // The story only grows, so each such visit sets another place: with 7 entries it is 700.
        left = 100 * story.length
        const records = demo.of(createStudyRecords)
        const log = records.open(learner.id, records.findSection(film)!, 0)
        records.commit(
          log,
          { studyTime: 0, lessonLocation: left },
          { documentSeconds: 30, playedPart: 1, reachedPart: 1 },
        )
      },
      'a colleague on the same phone': async () => {
        await restart()
        root.global.currentUser = signInColleague()
        // What the learner left waiting must not be booked for the colleague; it would be missing
        // from the learner's sum below.
        await deliver()
        await restart()
      },
    }
    for (let step = 0; step < 16; step += 1) {
      await study()
      const name = pick(Object.keys(luck))
      // Written down first, so that a check failing inside the step already shows its name.
      story.push(name)
      await luck[name]!()
    }

    await restart()
    controls.calm()
    await pass(40)
    await deliver()
    const booked: Record<string, number> = {}
    // Logs without seconds, such as those of the other phone, are left out, because a section with
    // 0 would differ from one missing in `studied`.
    for (const { memberId, sectionId, seconds } of demo.of(createStudyRecords).logs)
      if (memberId === learner.id && seconds) booked[sectionId] = (booked[sectionId] ?? 0) + seconds
    expect([...commitsOf(learner.id), ...selectAllOffcsInfo(learner.id)], story.join('\n')).toEqual([])
    expect(booked, story.join('\n')).toEqual(studied)
    const { lessonLocation = 0 } = demo.of(createStudyRecords).progressOf(learner, `file-${film}`)
    expect(lessonLocation, story.join('\n')).toBe(left)
  },
  // Hundreds of requests, one after the other.
  120_000,
)

/** Chance that is the same each time. */
function picker(seed: number): <T>(from: T[]) => T {
  let state = seed
  return (from) => {
    // The product stays far below 2^53 and is therefore exact. A seed must not be 0, which would
    // stay 0 for ever. Seed 1 gives 48271, a fraction of about 0.00002, so the first pick is the
    // first entry.
    state = (state * 48_271) % 2_147_483_647
    return from[Math.floor((state / 2_147_483_647) * from.length)]!
  }
}
