import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { GlobalRecord } from './root'

type Order = { id: string; goods: string; buyer: string }
/** What happens to the next order: whether the platform takes it, and how it answers. */
type Trouble = { isTaken: boolean; status?: number; isCutOff?: boolean }

let orders: Order[]
let trouble: Trouble | undefined
let isCutOff: boolean
let buyer: string

beforeEach(() => {
  localStorage.clear()
  buyer = 'anna'
  orders = [{ id: 'before', goods: 'tea', buyer }]
  trouble = undefined
  isCutOff = false
})
afterEach(() => void vi.useRealTimers())

/** Of the app that has been opened last. */
async function failure(status?: number): Promise<Error> {
  const { RequestFailure } = await import('./httpClient')
  return new RequestFailure(status ? 'refused' : 'lost', status)
}

async function send(goods: string): Promise<Order> {
  const [met, order] = [trouble, { id: String(orders.length), goods, buyer }]
  trouble = undefined
  isCutOff = !!met?.isCutOff
  if (!met || met.isTaken) orders.push(order)
  if (met) throw await failure(met.status)
  return order
}

async function findAlike(goods: string): Promise<Order[]> {
  if (isCutOff) throw await failure()
  return orders.filter((order) => order.goods === goods && order.buyer === buyer)
}

/** Opens the app and taps the button. Gives the order's id, or nothing where the learner is told of a failure. */
async function order(goods = 'tea', taps = 1): Promise<string | undefined> {
  vi.resetModules()
  const { setGlobal } = await import('./root')
  const { sendOnce } = await import('./sendOnce')
  setGlobal({ currentUser: { id: buyer } as GlobalRecord['currentUser'] })
  const attempt = { place: `order ${goods}`, send: () => send(goods), findAlike: () => findAlike(goods) }
  const tapped = Array.from({ length: taps }, () => sendOnce(attempt))
  const results = await Promise.all(tapped).catch(() => [])
  isCutOff = false
  return results.at(-1)?.id
}

it.each<[string, Trouble, told: (string | undefined)[]]>([
  ['its answer is lost', { isTaken: true }, ['1']],
  ['its answer is lost, and the network with it', { isTaken: true, isCutOff: true }, [undefined, '1']],
  ['a server on the way fails', { isTaken: true, status: 502 }, ['1']],
  ['the platform says that it has it', { isTaken: true, status: 409 }, ['1']],
  ['it is lost itself', { isTaken: false }, [undefined, '1']],
  ['it is refused', { isTaken: false, status: 400 }, [undefined, '1']],
  ['too many order at once', { isTaken: false, status: 429, isCutOff: true }, [undefined, '1']],
])('an order arrives once where %s, and the next one is another', async (_, met, told) => {
  trouble = met
  for (const id of told) expect(await order()).toBe(id)
  expect(await order()).toBe('2')
  expect(orders).toHaveLength(3)
})

it('a doubt is about one thing, of one learner, for a day', async () => {
  const inDoubt = { isTaken: true, isCutOff: true }
  trouble = inDoubt
  await order('tea')
  expect(await order('milk')).toBe('2')
  buyer = 'ben'
  expect(await order('tea')).toBe('3')
  buyer = 'anna'
  expect(await order('tea')).toBe('1')

  trouble = inDoubt
  await order('tea')
  vi.useFakeTimers({ now: Date.now() + 23 * 60 * 60 * 1000, toFake: ['Date'] })
  expect(await order('tea')).toBe('5')
})

it('what is tapped twice, also on a screen opened anew, is sent once', async () => {
  expect(await order('tea', 2)).toBe('1')
  expect(orders).toHaveLength(2)
})

it('a vote that was cast on another phone counts, though this one is refused', async () => {
  const { sendOnce } = await import('./sendOnce')
  const vote = {
    place: 'vote',
    send: async () => Promise.reject(await failure(400)),
    hasArrived: async () => 'theirs',
  }
  expect(await sendOnce(vote)).toBe('theirs')
  await expect(sendOnce({ ...vote, hasArrived: async () => undefined })).rejects.toThrow()
})
