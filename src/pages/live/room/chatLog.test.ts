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

it('takes one echo for each own message: what was said twice stands there twice', () => {
  log.say({ name: '我', text: '1', isOwn: true })
  log.hear({ name: '我', text: '1', isOwn: true }, 'a')
  log.say({ name: '我', text: '1', isOwn: true })
  log.hear({ name: '我', text: '1', isOwn: true }, 'b')
  expect(texts()).toEqual(['1', '1'])
  // From the learner's other phone.
  log.hear({ name: '我', text: '1', isOwn: true }, 'c')
  expect(texts()).toHaveLength(3)
})
