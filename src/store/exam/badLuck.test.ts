import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { root } from '@/commons/root'
import { startApp, useDemoBackend } from '../../../tests/demoBackend'
import { createAttempts, type Attempt, type Attempts } from '../../../demo/backend/areas/exam/attempts'
import type { DemoMember } from '../../../demo/backend/company'
import { useLoginStore } from '../account/login'
import { givePass } from './entryPass'
import { ExamSitting } from './examSitting'

/*
 * Two exams in turn, with all the bad luck that a phone and its network can have, in an order of its own for each
 * number. `BAD_LUCK=500 npx vitest run badLuck` tries many more than the usual ones.
 */

const orders = Array.from({ length: Number(process.env.BAD_LUCK) || 12 }, (_, index) => index + 1)
const examIds = ['exam-safety', 'exam-service']

vi.mock('@/commons/navigation/history', async (load) => ({
  ...(await load<object>()),
  firstScreenReady: () => Promise.resolve(),
  currentRoute: () => ({ name: 'login', params: {}, query: {}, meta: {} }),
}))

const { backend, signInColleague } = useDemoBackend()
const { setTimeout: wait } = globalThis
let learner: DemoMember
let sitting: ExamSitting
/** To be read where something goes wrong. */
let story: string[]

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance'] })
  learner = signInColleague()
  root.global.currentUser = learner
  story = []
  // Long enough for all that happens.
  for (const examId of examIds) attempts().enter(learner, attempts().findExam(examId)).endTime += 7_200_000
})
afterEach(async () => {
  sitting.close()
  // What is slow ends by the toy clock, and the backend waits for it.
  await pass(30)
  vi.useRealTimers()
})

const attempts = (): Attempts => backend().demo.of(createAttempts)
const attemptsAt = (examId: string): Attempt[] => attempts().of(learner, attempts().findExam(examId))

async function pass(seconds: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  for (let turn = 0; turn < 5; turn += 1) {
    await fetch('/demo-backend/troubles')
    await new Promise((resolve) => wait(resolve, 2))
  }
}

async function sit(examId: string): Promise<void> {
  givePass(examId)
  sitting = new ExamSitting(examId, {
    tell: ({ kind }) => story.push(`(${kind})`),
    confirmHandIn: () => Promise.resolve(true),
    photosArrive: () => Promise.resolve(0),
    endTyping: () => undefined,
    checkFace: () => undefined,
    enterAnew: () => undefined,
    close: () => undefined,
  })
  await sitting.open()
  if (sitting.state.paper) return
  sitting.close()
  backend().controls.calm()
  await sit(examId)
}

/** As when the phone has ended the app: what the platform hasn't answered is never heard of. */
function restart(): void {
  sitting.close()
  startApp()
  useLoginStore().authorization = `Bearer__${backend().demo.sessions.open(learner)}`
  root.global.currentUser = learner
}

it.each(orders)(
  'each answer arrives, and each paper once, whatever happens: %i',
  async (order) => {
    const pick = picker(order)
    const given: Record<string, Record<string, string>> = {}
    const { controls, demo } = backend()

    const answer = async (): Promise<void> => {
      const question = pick(sitting.state.paper!.questions)
      const text = pick(['0', '1', '2', ''])
      if (!sitting.mayAnswer || text === question.answerRecord.answer) return
      story.push(`${question.id}: ${text}`)
      given[sitting.examId] = { ...given[sitting.examId], [question.id]: text }
      sitting.answer(question, text)
      await vi.advanceTimersByTimeAsync(150)
    }
    const trouble = (of: object) => (): void => {
      controls.calm()
      controls.trouble({ path: 'submitPaper', ...of })
    }
    const luck: Record<string, () => unknown> = {
      'no save arrives': trouble({ cut: true }),
      'no answer comes back': trouble({ cut: 'answer' }),
      'a slow save': trouble({ delay: 30_000, times: 1 }),
      'no network': trouble({ path: '/api/v1/exam', cut: true }),
      'a good network': () => controls.calm(),
      'some seconds': () => pass(pick([1, 20, 70])),
      'another app': async () => {
        document.dispatchEvent(new Event('pause'))
        await pass(pick([1, 30]))
        document.dispatchEvent(new Event('resume'))
      },
      'a face check': async () => {
        sitting.cover()
        await pass(pick([1, 30]))
        await sitting.goOn()
      },
      'a restart': () => {
        restart()
        return sit(sitting.examId)
      },
      'the session ends': async () => {
        demo.sessions.endAllOf(learner.id)
        await pass(pick([1, 200]))
        await sitting.leave()
        restart()
        await sit(sitting.examId)
      },
      'the other exam': async () => {
        await sitting.leave()
        await pass(pick([1, 20]))
        await sit(examIds.find((id) => id !== sitting.examId)!)
      },
    }

    await sit(examIds[0]!)
    for (let step = 0; step < 16; step += 1) {
      await answer()
      const name = pick(Object.keys(luck))
      story.push(name)
      await luck[name]!()
    }

    await sitting.leave()
    for (const examId of Object.keys(given)) {
      await sit(examId)
      trouble({ cut: pick([false, true, 'answer']), times: 1 })()
      while (sitting.state.phase !== 'over') {
        await sitting.handIn()
        await pass(20)
      }
      const [attempt, ...others] = attemptsAt(examId)
      const answers = [...attempt!.answers].map(([id, { answer }]) => [id, answer])
      expect(filled(Object.fromEntries(answers)), story.join('\n')).toEqual(filled(given[examId]!))
      expect(others).toHaveLength(0)
      expect(
        attempt!.saves.filter(({ submitType }) => submitType === 'Hand'),
        story.join('\n'),
      ).toHaveLength(1)
    }
    expect(localStorage.getItem('increment_answers'), story.join('\n')).toBeNull()
  },
  // Hundreds of requests, one after the other.
  120_000,
)

const filled = (answers: Record<string, string>): object =>
  Object.fromEntries(Object.entries(answers).filter(([, answer]) => answer))

/** Chance that is the same each time. */
function picker(seed: number): <T>(from: T[]) => T {
  let state = seed
  return (from) => {
    state = (state * 48_271) % 2_147_483_647
    return from[Math.floor((state / 2_147_483_647) * from.length)]!
  }
}
