/*
 * Checks the turns of useListening with fake timers and a replaced phone. The commands sent to the
 * phone are recorded, and say plays the phone's part by answering the latest turn that was
 * started.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { root } from '@/commons/root'
import { voiceAsBusiness } from '@/store/search/voice'
import { useListening, type Listening } from './useListening'

vi.mock('@/store/search/voice')

const heard = vi.fn<(words: string) => void>()
const commands = vi.fn<(command: string) => void>()
let ear: Listening
let say: (code: '0' | '1', content: string) => void

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  root.isConnectNetwork = true
  vi.mocked(voiceAsBusiness).mockImplementation(({ params, resolve }) => {
    commands(params)
    // Stopping passes no resolve, so say keeps the callback of the last turn and can still speak
    // for one that is over.
    if (resolve) say = (code, content) => resolve({ type: 'asr', data: { code, content } })
  })
  ear = useListening(heard)
})
afterEach(() => vi.useRealTimers())

it('a turn without a word fails after six seconds, its delay included', () => {
  // The patience runs from the call of listen: of the 6000 milliseconds, 1200 pass before the
  // phone is asked, which leaves 4800 for speaking.
  ear.listen(1200)
  expect(commands).not.toHaveBeenCalledWith('startAsr')
  vi.advanceTimersByTime(5999)
  expect(commands).toHaveBeenCalledWith('startAsr')
  expect(ear.state.value).toBe('listening')
  vi.advanceTimersByTime(1)
  expect([ear.state.value, ear.hasFailed.value]).toEqual(['stopped', true])
  expect(heard).not.toHaveBeenCalled()
})

it('a learner who speaks has all the time they need', () => {
  ear.listen()
  // Code '1' is an interim text. Its arrival clears the timer that would give up, so the turn
  // lasts until finish.
  say('1', '消防')
  vi.advanceTimersByTime(60_000)
  expect(ear.state.value).toBe('listening')
  ear.finish()
  expect(heard.mock.calls).toEqual([['消防']])
})

it('words that arrive while the button is held end the turn once, and letting go listens to nobody', () => {
  ear.listen()
  ear.hold()
  say('0', '消防课程')
  ear.letGo()
  expect(ear.state.value).toBe('stopped')
  // The turn number has moved on since, so this late message is ignored and heard isn't called
  // twice.
  say('0', '消防课程')
  expect(heard.mock.calls).toEqual([['消防课程']])
})

it('who leaves before the phone listens is not listened to', () => {
  ear.listen(1200)
  ear.stop()
  vi.advanceTimersByTime(10_000)
  expect(commands).not.toHaveBeenCalledWith('startAsr')
  expect(ear.hasFailed.value).toBe(false)
})

it('without a network it does not pretend to listen', () => {
  root.isConnectNetwork = false
  ear.listen()
  expect(ear.state.value).toBe('stopped')
  expect(commands).not.toHaveBeenCalledWith('startAsr')
})
