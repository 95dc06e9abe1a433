/*
 * Drives FaceCheck through a check that falls due in the middle of a paper, with a hand-made
 * sitting, a mocked phone and the demo backend. answerFour leads to the open popup; a test then
 * chooses what the backend says to face/front/collect, takes a face, waits until it is uploaded
 * and starts the check. The last cases refuse a check whose page is already gone.
 */
import { effectScope, nextTick, shallowReactive, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startPlugin, type PluginCall } from '@/commons/plugin'
import { showMessageBox } from '@/commons/messageBox'
import { goBack } from '@/commons/navigation/history'
import { writeJson } from '@/commons/storage'
import { useExamStore } from '@/store/exam/exam'
import type { ExamSitting } from '@/store/exam/examSitting'
import { useDemoBackend } from '../../../../tests/demoBackend'
import { FaceCheck } from './faceCheck'

vi.mock('@/commons/plugin', async (load) => ({
  ...(await load<object>()),
  // Without a shell, capture would end at 'failed' before it asks the phone.
  hasShell: () => true,
  startPlugin: vi.fn(),
}))
vi.mock('@/commons/navigation/history', async (load) => ({
  ...(await load<object>()),
  goBack: vi.fn(),
}))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(true)) }))

const { backend, signInColleague } = useDemoBackend()

let scope: EffectScope
beforeEach(() => {
  localStorage.clear()
  signInColleague()
  scope = effectScope()
  // The phone answers at once. This is set before each test because one of them makes the phone
  // fail instead.
  vi.mocked(startPlugin).mockImplementation((_action, call?: PluginCall) => call?.done?.('RkFDRQ==' as never))
})
afterEach(() => scope.stop())

/** Three of ten questions are answered; the fourth answer brings the second of three checks. */
async function answerFour(faceFailedRule: number) {
  // Tests replace whole fields, the paper included, so shallow reactivity is enough to set off
  // FaceCheck's watchers.
  const state = shallowReactive({
    paper: null as object | null,
    answeredCount: 3,
    isCovered: false,
    phase: '',
  })
  // Without examFaceStatistics no check would be active. cover sets isCovered as the popup opens,
  // so that a test can later turn it back and be noticed.
  const sitting = {
    examId: 'exam-guarded',
    state,
    given: {
      ...{ faceMode: 1, faceFailedRule },
      examRecord: { id: 'record', examFaceStatistics: { count: 1 } },
    },
    cover: vi.fn(() => (state.isCovered = true)),
    goOn: vi.fn(() => Promise.resolve()),
    endByFaceCheck: vi.fn(() => Promise.resolve()),
  }
  const rules = { faceMode: 1, faceFailedRule, faceLimitTimes: 3, companySupport: true }
  // The constructor reads these rules, so they must be stored before FaceCheck is created.
  writeJson('app.exam.face.data-exam-guarded', rules, 'sessionStorage')
  const check = scope.run(() => new FaceCheck(sitting as unknown as ExamSitting))!
  // Ten questions and three checks give the points 0, 4 and 7: nothing opens at three answers, and
  // the popup opens at four.
  state.paper = { questions: Array(10) }
  await nextTick()
  expect(check.state.isOpen).toBe(false)
  state.answeredCount = 4
  await nextTick()
  expect(check.state.isOpen).toBe(true)
  return { check, sitting }
}

const answer = (body: object): object => ({
  status: 200,
  body: JSON.stringify({ companySupport: true, ...body }),
})
/**
 * What follows depends on faceFailedRule: 0 lets the learner go on, 1 waits for an administrator,
 * 2 hands the paper in.
 */
const tooOften = answer({ result: 0, examFaceStatistics: { count: 2, overLimit: true } })

it.each([
  { says: answer({ result: 1 }), rule: 0, step: 'passed' },
  { says: answer({ result: 0 }), rule: 0, step: 'failed' },
  { says: answer({ companySupport: false }), rule: 0, step: 'switchedOff' },
  { says: tooOften, rule: 0, step: 'mayStop' },
  { says: tooOften, rule: 1, step: 'review' },
  { says: { status: 422, errorCode: 130004 }, rule: 0, step: 'failed' },
  { says: { status: 422, errorCode: 130005 }, rule: 0, step: 'closed' },
  { says: { status: 422, errorCode: 130007 }, rule: 1, step: 'review' },
  { says: { status: 500 }, rule: 0, step: 'busy' },
  { says: { cut: true }, rule: 0, step: 'offline' },
])('when the platform says $says under rule $rule, the check is $step', async ({ says, rule, step }) => {
  const { check } = await answerFour(rule)
  backend().controls.trouble({ path: 'face/front/collect', ...says })
  check.capture()
  // capture returns before the upload ends, and until then there is no image for start to send.
  await expect.poll(() => check.state.step).toBe('taken')
  await check.start()
  expect(check.state).toMatchObject({ isOpen: true, step })
})

it('a phone that gives no face says why, and the learner can try again', async () => {
  const { check } = await answerFour(0)
  vi.mocked(startPlugin).mockImplementation((_action, call?: PluginCall) =>
    call?.failed?.('相机被占用' as never),
  )
  check.capture()
  expect(check.state).toMatchObject({ step: 'failed', message: '相机被占用' })
})

it('too many failures hand the paper in where the exam says so', async () => {
  const { check, sitting } = await answerFour(2)
  backend().controls.trouble({ path: 'face/front/collect', ...tooOften })
  check.capture()
  await expect.poll(() => check.state.step).toBe('taken')
  await check.start()
  expect(sitting.endByFaceCheck).toHaveBeenCalledOnce()
})

it('an administrator lets the learner go on', async () => {
  const { check, sitting } = await answerFour(1)
  backend().controls.trouble({ path: 'face/front/collect', ...tooOften })
  check.capture()
  await expect.poll(() => check.state.step).toBe('taken')
  await check.start()
  // During a review at a point of the paper, FaceCheck takes the uncovering as the administrator's
  // consent.
  sitting.state.isCovered = false
  await nextTick()
  expect(check.state.isOpen).toBe(false)
  expect(showMessageBox).toHaveBeenLastCalledWith({ message: '复核通过继续考试' })
})

it.each(['130002', '130005', '130007'])(
  'an answer that comes after the learner has left leads them nowhere: %s',
  async (errorCode) => {
    const { check } = await answerFour(0)
    sessionStorage.clear()
    // Disposing of the scope marks the check as gone, which refused looks at before it acts on the
    // code.
    scope.stop()
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
    await check.refused(errorCode)
    // Had the check acted, 130002 would have gone back at once and 130005 after five ticks of a
    // second; six seconds reach past both.
    vi.advanceTimersByTime(6000)
    vi.useRealTimers()
    expect(useExamStore().examStatus).not.toBe(4)
    expect(goBack).not.toHaveBeenCalled()
  },
)
