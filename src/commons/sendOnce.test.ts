import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type * as http from './httpClient'
import type { GlobalRecord } from './root'

type Order = { id: string; goods: string; buyer: string }
/** What happens to the next order: whether and after how many seconds the platform takes it, and how it answers. */
type Trouble = {
  isTaken?: boolean
  seconds?: number
  status?: number
  isCutOff?: boolean
  /** The page is loaded anew before it hears anything. */
  isLeft?: boolean
}

let orders: Order[]
let trouble: Trouble | undefined
let isCutOff: boolean
let buyer: string
/** Of the app that has been opened last. */
let RequestFailure: typeof http.RequestFailure

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  buyer = 'anna'
  orders = [{ id: 'before', goods: 'tea', buyer }]
  trouble = undefined
  isCutOff = false
})
afterEach(() => void vi.useRealTimers())

const sleep = (seconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, seconds * 1000))

async function send(goods: string): Promise<Order> {
  const {
    isTaken = true,
    seconds = 0,
    status = 0,
    isCutOff: isLeftAlone,
    isLeft,
  } = trouble ?? { status: 200 }
  trouble = undefined
  isCutOff = !!isLeftAlone
  const taking = sleep(seconds).then(() => {
    const order = { id: String(orders.length), goods, buyer }
    if (isTaken) orders.push(order)
    return order
  })
  if (isLeft) return new Promise(() => undefined)
  const longest = 30
  if (seconds > longest) {
    await sleep(longest)
    throw new RequestFailure('timed out')
  }
  const order = await taking
  if (status === 200) return order
  throw new RequestFailure(status ? 'refused' : 'lost', status)
}

async function findAlike(goods: string): Promise<Order[]> {
  if (isCutOff) throw new RequestFailure('lost')
  return orders.filter((order) => order.goods === goods && order.buyer === buyer)
}

/** Opens the app, in another tab or after a reload, and taps the button. */
async function tap(goods = 'tea', taps = 1): Promise<{ sent: Promise<Order[]> }> {
  vi.resetModules()
  ;({ RequestFailure } = await import('./httpClient'))
  const { setGlobal } = await import('./root')
  const { sendOnce } = await import('./sendOnce')
  setGlobal({ currentUser: { id: buyer } as GlobalRecord['currentUser'] })
  const attempt = { place: `order ${goods}`, send: () => send(goods), findAlike: () => findAlike(goods) }
  return { sent: Promise.all(Array.from({ length: taps }, () => sendOnce(attempt))) }
}

/** Gives the order's id, or nothing where the learner is told of a failure. */
async function order(goods = 'tea', taps = 1): Promise<string | undefined> {
  const { sent } = await tap(goods, taps)
  let results: Order[] | undefined
  void sent.catch(() => []).then((all) => (results = all))
  while (!results) await vi.advanceTimersByTimeAsync(100)
  isCutOff = false
  return results.at(-1)?.id
}

it.each<[string, Trouble, told: (string | undefined)[]]>([
  ['its answer is lost', {}, ['1']],
  ['its answer is lost, and the network with it', { isCutOff: true }, [undefined, '1']],
  ['a server on the way fails', { status: 502 }, ['1']],
  ['the platform says that it has it', { status: 409 }, ['1']],
  ['it is lost itself', { isTaken: false }, [undefined, '1']],
  ['it is refused', { isTaken: false, status: 400 }, [undefined, '1']],
  ['too many order at once', { isTaken: false, status: 429, isCutOff: true }, [undefined, '1']],
  ['the platform takes it long after the phone has given up', { seconds: 45 }, [undefined, '1']],
])('an order arrives once where %s, and the next one is another', async (_, met, told) => {
  trouble = met
  for (const id of told) expect(await order()).toBe(id)
  expect(await order()).toBe('2')
  await vi.runAllTimersAsync()
  expect(orders).toHaveLength(3)
})

it('what was put right arrives after what it replaces, however slow that is', async () => {
  const { sendOnce } = await import('./sendOnce')
  const arrived: string[] = []
  const handIn = (words: string, seconds: number): Promise<unknown> =>
    sendOnce({
      place: `homework 1 ${words}`,
      replaces: 'homework 1',
      send: () => sleep(seconds).then(() => arrived.push(words)),
      hasArrived: () => Promise.resolve(arrived.includes(words)),
    })
  const both = Promise.all([handIn('wrong', 8), handIn('right', 0)])
  await vi.runAllTimersAsync()
  await both
  expect(arrived).toEqual(['wrong', 'right'])
})

it('a broken connection holds the next try up for three seconds', async () => {
  trouble = { isTaken: false }
  await order()
  const brokenAt = Date.now()
  expect(await order()).toBe('1')
  expect(Date.now() - brokenAt).toBeLessThan(3200)
})

it('a doubt is about one thing, of one learner, for a day', async () => {
  const inDoubt = { isCutOff: true }
  trouble = inDoubt
  await order('tea')
  expect(await order('milk')).toBe('2')
  buyer = 'ben'
  expect(await order('tea')).toBe('3')
  buyer = 'anna'
  expect(await order('tea')).toBe('1')

  trouble = inDoubt
  await order('tea')
  vi.setSystemTime(Date.now() + 23 * 60 * 60 * 1000)
  expect(await order('tea')).toBe('5')
})

it.each<[string, Trouble]>([
  ['another tab', { seconds: 5, status: 200 }],
  ['before a reload, with a slow platform', { seconds: 45, isLeft: true }],
])('what is on its way from %s is waited for', async (_, met) => {
  trouble = met
  await tap()
  await vi.advanceTimersByTimeAsync(100)
  expect(await order()).toBe('1')
  await vi.runAllTimersAsync()
  expect(orders).toHaveLength(2)
})

it('what is tapped twice, also on a screen opened anew, is sent once', async () => {
  expect(await order('tea', 2)).toBe('1')
  expect(orders).toHaveLength(2)
})

it('a vote that was cast on another phone counts, though this one is refused', async () => {
  vi.resetModules()
  ;({ RequestFailure } = await import('./httpClient'))
  const { sendOnce } = await import('./sendOnce')
  const vote = {
    place: 'vote',
    send: () => Promise.reject(new RequestFailure('refused', 400)),
    hasArrived: async () => 'theirs',
  }
  expect(await sendOnce(vote)).toBe('theirs')
  await expect(sendOnce({ ...vote, hasArrived: async () => undefined })).rejects.toThrow()
})

it('what there is once only keeps nobody waiting, though it may still be on its way', async () => {
  vi.resetModules()
  ;({ RequestFailure } = await import('./httpClient'))
  const { sendOnce, untilKnown } = await import('./sendOnce')
  const send = (): Promise<string> => Promise.reject(new RequestFailure('lost'))
  const download = { place: 'download', send, hasArrived: async () => false as const }
  await expect(sendOnce(download)).rejects.toThrow()
  // The clock stands still: a wait would never end.
  expect(await untilKnown(download)).toBeUndefined()
})
