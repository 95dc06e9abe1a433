/*
 * Feeds rows to a fresh chat log on fake timers and compares the texts that are drawn once the
 * pending timers have run.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createChatLog, type ChatLog } from './chatLog'

let log: ChatLog
const texts = (): string[] => {
  vi.runAllTimers()
  return log.rows.value.map(({ text }) => text)
}

beforeEach(() => {
  vi.useFakeTimers()
  log = createChatLog()
})

it('drops what a broken line brings a second time', () => {
  log.hear({ name: '沈佳怡', text: '大家好' }, 'a')
  log.hear({ name: '沈佳怡', text: '大家好' }, 'a')
  log.hear({ name: '沈佳怡', text: '大家好' }, 'b')
  expect(texts()).toEqual(['大家好', '大家好'])
})

it("takes one echo for each own message, and hears the same words from the learner's other phone", () => {
  const own = { name: '我', text: '1', isOwn: true }
  log.say(own, true)
  log.hear(own, 'a')
  log.say(own, true)
  log.hear(own, 'b')
  expect(texts()).toEqual(['1', '1'])
  log.hear(own, 'c')
  expect(texts()).toHaveLength(3)
  // Not every message comes back.
  log.say(own)
  log.hear(own, 'd')
  // This makes row six. Its echo is awaited only while the limit lies after the present: at
  // exactly 10,000 ms it has run out, so `e` becomes row seven.
  log.say(own, true)
  vi.advanceTimersByTime(10_000)
  log.hear(own, 'e')
  expect(texts()).toHaveLength(7)
})
