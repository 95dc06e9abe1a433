import { effectScope, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useLoaded } from '@/commons/lists/useLoaded'
import { setPlatformClock } from '@/commons/time/platformClock'
import { wait } from '@/commons/time/wait'
import { readExam } from '@/store/exam/enterExam'
import { useExamTimes } from './useExamTimes'

const fetchIt = vi.hoisted(() => vi.fn())
const getServiceTime = vi.hoisted(() => vi.fn())
vi.mock('@/api/serviceTime', () => ({ getServiceTime }))
vi.mock('@/api/exam', async (original) => ({ ...(await original<object>()), fetchUserRecord: fetchIt }))
vi.mock('@/commons/lists/useComeBack', () => ({ useComeBack: () => undefined }))
vi.mock('@/commons/navigation/useIsShown', () => ({ useIsShown: () => ref(true) }))

const minute = 60_000
const begins = new Date(2026, 0, 5, 9).getTime()
let scope: EffectScope
beforeEach(() => {
  vi.useFakeTimers({ now: begins - 12 * minute })
  setPlatformClock(Date.now())
  fetchIt.mockReset()
  scope = effectScope()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it.each([
  {
    clock: 'late',
    lead: 10,
    named: 'the attempt',
    time: (now: number) => ({ examRecord: { currentTime: now } }),
  },
  { clock: 'late', lead: 10, named: 'the exam', time: (now: number) => ({ currentTime: now }) },
  { clock: 'late', lead: 10, named: 'no record', time: () => ({}) },
  { clock: 'early', lead: -10, named: 'no record', time: () => ({}) },
])(
  'an exam is read again when it begins, until the platform answers, though the phone’s clock is $clock and $named names the time',
  async ({ lead, time }) => {
    vi.setSystemTime(begins - (2 + lead) * minute)
    setPlatformClock(Date.now())
    const now = (): number => Date.now() + lead * minute
    // On a slow line.
    getServiceTime.mockImplementation(async () => wait(3000).then(now))
    fetchIt.mockImplementation(async () => {
      if (fetchIt.mock.calls.length === 2) throw new Error('A rush')
      return { startTime: begins, endTime: begins + 100 * 24 * 60 * minute, ...time(now()) }
    })
    scope.run(() => useExamTimes(useLoaded(() => 'exam', readExam)))
    await vi.advanceTimersByTimeAsync(2 * minute - 1000)
    expect(fetchIt).toHaveBeenCalledTimes(1)
    await vi.advanceTimersByTimeAsync(5100)
    expect(fetchIt).toHaveBeenCalledTimes(2)
    await vi.advanceTimersByTimeAsync(9100)
    expect(fetchIt).toHaveBeenCalledTimes(3)
    await vi.advanceTimersByTimeAsync(60 * minute)
    expect(fetchIt).toHaveBeenCalledTimes(3)
  },
)

it('a paper that is being processed is read again until its result is there, while somebody looks', async () => {
  const handedIn = { status: 3, submitTime: begins, currentTime: begins + minute }
  fetchIt.mockImplementation(async () => {
    const examRecord = fetchIt.mock.calls.length < 3 ? handedIn : { ...handedIn, status: 6 }
    return { startTime: begins, endTime: begins + 60 * minute, paperClass: {}, examRecord }
  })
  scope.run(() => useExamTimes(useLoaded(() => 'exam', readExam)))
  await vi.advanceTimersByTimeAsync(9100)
  expect(fetchIt).toHaveBeenCalledTimes(2)

  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  await vi.advanceTimersByTimeAsync(minute)
  expect(fetchIt).toHaveBeenCalledTimes(2)
  isHidden.mockRestore()
  await vi.advanceTimersByTimeAsync(10 * minute)
  expect(fetchIt).toHaveBeenCalledTimes(3)
})
