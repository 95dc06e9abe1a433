import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { request } from '@/commons/request'
import { root } from '@/commons/root'
import { useDemoBackend } from '../../tests/demoBackend'
import { followNetwork } from './network'

vi.mock('@/commons/time/wait', async (load) => ({ ...(await load<object>()), roughly: () => 10 }))
const { backend } = useDemoBackend()
followNetwork()

const path = 'api/v1/system/setting/config'
const cutOff = (times: number): void => backend().controls.trouble({ path, cut: true, times })
const outcome = (asked: Promise<unknown>): Promise<string> =>
  asked.then(
    () => 'there',
    () => 'lost',
  )
const tries = (): number => backend().controls.received().length

function putAside(isHidden: boolean): void {
  Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}

beforeEach(async () => {
  // An answer: what was lost before counts no more.
  await request.get(path)
  backend().controls.received().length = 0
})
afterEach(async () => {
  root.isConnectNetwork = true
  await nextTick()
})

it.each([
  { what: 'a reading that is lost once', cuts: 1, comes: 'there', tries: 2 },
  { what: 'a reading that is lost twice', cuts: 2, comes: 'lost', tries: 2 },
  { what: 'one that counts each time', cuts: 1, options: { isReading: false }, comes: 'lost', tries: 1 },
  { what: 'a reading without a network', cuts: 1, isOffline: true, comes: 'lost', tries: 1 },
])('$what goes out $tries times', async ({ cuts, options, isOffline, ...expected }) => {
  root.isConnectNetwork = !isOffline
  cutOff(cuts)
  expect({ comes: await outcome(request.get(path, {}, options)), tries: tries() }).toMatchObject({
    comes: expected.comes,
    tries: expected.tries,
  })
})

async function loseNetwork(): Promise<void> {
  root.isConnectNetwork = false
  await nextTick()
  root.isConnectNetwork = true
  await nextTick()
}

it.each([
  { until: 'anything is answered', comes: () => request.get(path) },
  { until: 'the network comes back', comes: loseNetwork },
])('after a second try in vain there is none, until $until', async ({ comes }) => {
  cutOff(3)
  expect(await outcome(request.get(path))).toBe('lost')
  expect(await outcome(request.get(path))).toBe('lost')
  expect(tries()).toBe(3)
  await comes()
  cutOff(1)
  expect(await outcome(request.get(path))).toBe('there')
})

it.each([
  { platform: 'is down', cuts: 99, comes: 'lost', tries: 6 },
  { platform: 'answers again', cuts: 5, comes: 'there', tries: 10 },
])('of five readings that are lost together, one asks first whether the platform $platform', async (row) => {
  cutOff(row.cuts)
  const outcomes = await Promise.all(Array.from({ length: 5 }, () => outcome(request.get(path))))
  expect({ outcomes: new Set(outcomes), tries: tries() }).toEqual({
    outcomes: new Set([row.comes]),
    tries: row.tries,
  })
})

it('what the phone has cut while it lay aside goes out again once it is taken up', async () => {
  cutOff(1)
  const reading = outcome(request.get(path))
  putAside(true)
  await expect.poll(tries).toBe(1)
  const soon = new Promise((resolve) => setTimeout(resolve, 200, 'still waiting'))
  expect(await Promise.race([reading, soon])).toBe('still waiting')
  putAside(false)
  expect(await reading).toBe('there')
})

it('on a locked phone, what was lost goes out again as soon as its network is back', async () => {
  cutOff(1)
  putAside(true)
  const reading = outcome(request.get(path))
  await expect.poll(tries).toBe(1)
  await loseNetwork()
  expect(await reading).toBe('there')
  putAside(false)
})

it.each([
  { isAside: true, what: 'time that ran out while the phone lay aside', comes: 'there' },
  { isAside: false, what: 'a platform that is slow', comes: 'lost' },
])('$what: $comes', async ({ isAside, comes }) => {
  // The test's own browser knows no time-outs.
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send')
  send.mockImplementationOnce(function (this: XMLHttpRequest) {
    setTimeout(() => this.ontimeout?.(new ProgressEvent('timeout')))
  })
  const reading = outcome(request.get(path))
  putAside(isAside)
  putAside(false)
  expect(await reading).toBe(comes)
})
